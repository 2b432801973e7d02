import { getLanguage } from '@/foundation/device';
import { getUserIdFromToken } from '@/foundation/requests';
import { Session } from '@/models/accounts/Session';
import { User } from '@/models/accounts/User';
import { backend } from '@/platform/backend';
import { ApiCore, type Id } from './core/ApiCore';
import { one } from './core/answers';
import { buildException } from './core/failures';

/** Opens the API session and reads who it belongs to. */
export class SessionApi extends ApiCore {
  /** Trades the ID token of the identity service for an API session; answers whose it is. */
  establishSession(idToken: string) {
    const body = { token: idToken, language: getLanguage() };
    return this.call('AUTHORIZE', {}, { method: 'POST', body, anonymous: true }, one(Session)).then(session =>
      this.begin(session),
    );
  }

  async login(idToken: string): Promise<User> {
    return this.retrieveUserSummary(await this.establishSession(idToken));
  }

  async loginWithSerial(serialNumber: string): Promise<User> {
    const call = { method: 'POST', body: { serialNumber }, anonymous: true } as const;
    const answer = await this.call('SERIAL_LOGIN', {}, call, body => body ?? {});
    if (answer.firebaseToken) await backend.auth.signInWithCustomToken(answer.firebaseToken);
    const userId = await this.begin(new Session().deserialize(answer));
    try {
      return await this.retrieveUserSummary(userId);
    } catch (failure) {
      throw buildException(failure);
    }
  }

  retrieveUserExtended(userId?: Id, businessId?: Id) {
    return this.call('USER_EXTENDED', { userId: userId || 'me' }, { query: scoped(businessId) }, one(User));
  }

  retrieveUserSummary(userId?: Id, businessId?: Id) {
    return this.call('USER_SUMMARY', { userId: userId || 'me' }, { query: scoped(businessId) }, one(User));
  }

  private async begin(session: Session) {
    await this.setSession(session);
    return getUserIdFromToken(session.token);
  }
}

const scoped = (businessId: Id) => ({ hydrate: 'scoped', ...(businessId ? { businessId } : {}) });

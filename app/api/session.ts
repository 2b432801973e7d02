/*
 * Signs a person in and reads who they are. Both ways in, by ID token and by serial number, get a
 * Session from the server, store it through `begin`, take the user id out of its token and then
 * fetch the summary of that user. The order matters: the session is stored before the summary is
 * asked for.
 */
import { within } from '@/foundation/attempts';
import { getLanguage } from '@/foundation/device';
import { hasNoAnswer } from '@/foundation/logs/errorTitles';
import { ServerError } from '@/foundation/logs/ServerError';
import { getUserIdFromToken } from '@/foundation/requests';
import { Session } from '@/models/accounts/Session';
import { User } from '@/models/accounts/User';
import { backend } from '@/platform/backend';
import { ApiCore, type Id } from './core/ApiCore';
import { at } from './core/address';
import { nothing, one } from './core/answers';
import { buildException } from './core/failures';
import { url } from './urls/session';

/** Opens the API session and reads who it belongs to. */
export class SessionApi extends ApiCore {
  /** Trades the ID token of the identity service for an API session; answers whose it is. */
  establishSession(idToken: string) {
    const body = { token: idToken, language: getLanguage() };
    return this.post(at(url.AUTHORIZE, {}), body, one(Session), { anonymous: true }).then(session =>
      this.begin(session),
    );
  }

  async login(idToken: string): Promise<User> {
    return this.retrieveUserSummary(await this.establishSession(idToken));
  }

  async loginWithSerial(serialNumber: string): Promise<User> {
    const answer = await this.post(at(url.SERIAL_LOGIN, {}), { serialNumber }, body => body ?? {}, { anonymous: true });
    // Awaited before the session is stored, so a failed sign-in here stops the login at this
    // point.
    if (answer.firebaseToken) await backend.auth.signInWithCustomToken(answer.firebaseToken);
    const userId = await this.begin(new Session().deserialize(answer));
    try {
      return await this.retrieveUserSummary(userId);
    } catch (failure) {
      // Only the summary stands inside the try; failures of the steps before it leave as they
      // came.
      throw buildException(failure);
    }
  }

  retrieveUserExtended(userId?: Id, businessId?: Id) {
    // Any empty id, 0 included, is replaced by 'me'.
    return this.get(at(url.USER_EXTENDED, { userId: userId || 'me' }), one(User), { query: scoped(businessId) });
  }

  retrieveUserSummary(userId?: Id, businessId?: Id) {
    const details = { query: scoped(businessId), keep: 'user' };
    return this.get(at(url.USER_SUMMARY, { userId: userId || 'me' }), one(User), details);
  }

  /** Whether the server could let in the next one now. Whoever asks stands at the till and wants to leave. */
  async answersNow(): Promise<boolean> {
    const ask = () => this.get(at(url.USER_SUMMARY, { userId: 'me' }), nothing);
    // A refusal is an answer too: a ServerError counts as true unless hasNoAnswer says otherwise.
    // Other failures give false, so the caller gets a boolean and need not catch.
    return within('SessionApi/answersNow', 2_000, ask).then(
      () => true,
      failure => failure instanceof ServerError && !hasNoAnswer(failure),
    );
  }

  private async begin(session: Session) {
    await this.setSession(session);
    return getUserIdFromToken(session.token);
  }
}

/**
 * scoped(5) adds businessId 5, while scoped(null) gives only `hydrate`. It may stand below the
 * class because it is first called when a method runs.
 */
const scoped = (businessId: Id) => ({ hydrate: 'scoped', ...(businessId ? { businessId } : {}) });

/*
 * Carries out each way of signing in against the authentication backend.
 * `signInOrLinkWithProvider` picks the flow; Google, Apple and Facebook differ in how they obtain
 * a proof and then share `signInWithProof`, while a password has its own path that may also create
 * the account. Either path can end in `link`, which adds a credential refused earlier and
 * therefore needs somebody to be signed in already. Nothing about a request is kept between calls,
 * so the caller has to hold a refused credential and pass it back as `previous`.
 */
import { CryptoDigestAlgorithm, digestStringAsync, randomUUID } from 'expo-crypto';
import { error } from '@/foundation/logs/errors';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { CredentialError } from '@/foundation/logs/ServerError';
import { backend } from '@/platform/backend';
import type { Credential, ProviderId } from '@/platform/backend/contract';
import { identity } from '@/platform/identity';
import { type HeldCredential, type LinkingCredentials, LoginError, LoginProvider } from './LoginProvider';

const PASSWORD_LENGTH = 8;
const FACEBOOK_PERMISSIONS = ['public_profile', 'email'];

/**
 * Accepts whatever was thrown, null included. A bare code is a string without a `code` property,
 * so this gives undefined for it; the callers that may meet one compare the failure itself.
 */
const codeOf = (failure: unknown) => (failure as { code?: string } | null)?.code;
/**
 * Refusals that mean the e-mail already has an account, so that the refused credential is worth
 * keeping.
 */
const collisions: (string | undefined)[] = [
  LoginError.EXISTS_WITH_DIFFERENT_CREDENTIALS,
  LoginError.EMAIL_ALREADY_IN_USE,
];
const log = (event: string, data?: object) => opsLog(LogAction.AUTH, event, data);

/**
 * Signs people in at the identity service; the sign-in screen makes a session of that. A flow fails with a bare code, or
 * with a `CredentialError` whose credential can be added to the account that stood in its way.
 */
export class LoginManager {
  private static instance: LoginManager | null = null;
  static getInstance() {
    return (LoginManager.instance ??= new LoginManager());
  }

  private constructor() {
    log('initialized');
  }

  async signInOrLinkWithProvider(request: LinkingCredentials) {
    const { provider } = request;
    if (provider === LoginProvider.APPLE) await this.signInOrLinkWithApple(request);
    else if (provider === LoginProvider.GOOGLE) await this.signInOrLinkWithGoogle(request);
    else if (provider === LoginProvider.FACEBOOK) await this.signInOrLinkWithFacebook(request);
    else if (provider === LoginProvider.CREDENTIAL) await this.signInWithEmailPassword(request);
  }

  /**
   * Trimming serves the measuring only; the password goes to the backend as it was typed. Ten
   * characters with five blanks around the word count as five and fail.
   */
  isCredentialValid = (email?: string, password?: string) =>
    !!email?.trim() && (password ?? '').trim().length >= PASSWORD_LENGTH;

  credentialEmailPassword = (email: string, password: string) => backend.auth.credential('password', email, password);

  async fetchMultipleAccountWithCredential(email: string) {
    log('fetch_multiple_account_with_credential');
    const accounts = await backend.auth.signInMethods(email);
    log('fetch_accounts_result', { accounts });
    return accounts;
  }

  // E-mail and password --------------------------------------------------------------------------------------------------

  /** When asked to, makes the account of an e-mail that has none. */
  async signInWithEmailPassword(request: LinkingCredentials) {
    const { email = '', password = '', createUserIfNotExists, previous } = request;
    log('sign_in_with_email_password', { provider: request.provider });
    if (!this.isCredentialValid(email, password)) throw LoginError.INVALID_CREDENTIALS;
    try {
      await backend.auth.signInWithPassword(email, password);
    } catch (failure) {
      error('signInWithEmailPassword', failure);
      // The methods are looked up only if an account was asked for. An empty list means that none
      // is known for this e-mail, which is also the answer of a service that does not tell. If the
      // lookup itself fails, its failure is the one that leaves this method.
      const isNew = createUserIfNotExists && !(await this.fetchMultipleAccountWithCredential(email)).length;
      if (!isNew) throw this.passwordFailure(failure, email, password);
      await this.signUpWithEmailPassword(request).catch(refused => {
        // A service that keeps e-mail addresses to itself tells only now that there is an account: the password was wrong.
        throw codeOf(refused) === LoginError.EMAIL_ALREADY_IN_USE ? codeOf(failure) : refused;
      });
      // A new account ends the flow here, so `previous` is added only after the password of an
      // existing account.
      return;
    }
    log('sign_in_with_email_password_success');
    if (previous) await this.linkIfPossible(previous);
  }

  /** Whoever has given her password is in, also if nothing can be added to her account now. */
  private async linkIfPossible(previous: HeldCredential) {
    try {
      await this.link(previous);
    } catch (failure) {
      error('signInWithEmailPassword-link', failure);
      // By then `link` has signed the person out. Swallowing this one too would report a success
      // with nobody signed in.
      if (failure === LoginError.LINK_TO_ANOTHER) throw failure;
    }
  }

  async signUpWithEmailPassword({ provider, email = '', password = '' }: LinkingCredentials) {
    log('sign_up_with_email_password', { provider });
    if (!this.isCredentialValid(email, password)) return;
    try {
      await backend.auth.createUser(email, password);
    } catch (failure) {
      error('createUserWithEmailAndPassword', failure);
      throw this.passwordFailure(failure, email, password);
    }
    log('sign_up_with_email_password_success');
  }

  /**
   * Reduces a failure to its code, or leaves it as it is if it has none. An address in use becomes
   * a `CredentialError` that carries the e-mail and password as a credential, so that they can be
   * added once the owner is in by another way.
   */
  private passwordFailure(failure: unknown, email: string, password: string) {
    const code = codeOf(failure);
    if (code !== LoginError.EMAIL_ALREADY_IN_USE) return code ?? failure;
    return new CredentialError(code, this.credentialEmailPassword(email, password), email);
  }

  // Google and Apple -----------------------------------------------------------------------------------------------------

  async signInOrLinkWithGoogle(request: LinkingCredentials) {
    log('sign_in_or_link_with_google', { provider: request.provider });
    await this.signInWithKit('google', request, LoginError.SIGN_IN_GOOGLE);
    log('sign_in_or_link_with_google_success');
  }

  async signInOrLinkWithApple(request: LinkingCredentials) {
    log('sign_in_or_link_with_apple', { provider: request.provider });
    // Checked before the shared path, which would report a missing kit as the general
    // `SIGN_IN_APPLE`.
    if (!identity.apple) throw LoginError.APPLE_NOT_AUTHORIZED;
    await this.signInWithKit('apple', request, LoginError.SIGN_IN_APPLE);
    log('sign_in_or_link_with_apple_success');
  }

  private signInWithKit(provider: 'google' | 'apple', request: LinkingCredentials, otherwise: LoginError) {
    // The kit is asked inside this function, not before it, so that its failures fall into the
    // `try` of `signInWithProof` and are logged and translated there.
    return this.signInWithProof(provider, request, otherwise, async () => {
      const identification = await identity[provider]?.signIn();
      // Covers both a kit that is not set up and one that answers with nothing.
      if (!identification) throw otherwise;
      const { token, nonce, email } = identification;
      return { credential: backend.auth.credential(provider, token, nonce), email };
    });
  }

  /** Asks the provider, signs in with its proof, and adds the credential that was refused before. */
  private async signInWithProof(
    provider: ProviderId,
    { previous }: LinkingCredentials,
    otherwise: LoginError,
    prove: () => Promise<{ credential: Credential; email: string | null }>,
    signedIn?: (email: string | null) => Promise<void>,
  ) {
    // Stays null until the provider has answered. The `catch` uses that to tell a failed proof
    // from one that the backend refused.
    let proof: { credential: Credential; email: string | null } | null = null;
    try {
      proof = await prove();
      await backend.auth.signInWithCredential(proof.credential);
      // Comes before `link`, which compares the e-mail of the signed-in account: a Facebook
      // account without one may get it here first.
      await signedIn?.(proof.email);
      if (previous) await this.link(previous);
    } catch (failure) {
      error(`signInOrLinkWith${provider[0].toUpperCase()}${provider.slice(1)}`, failure);
      const code = codeOf(failure);
      // Has to be tested ahead of the rest. As a bare string it has no `code`, so it would
      // otherwise end as the general failure.
      if (failure === LoginError.LINK_TO_ANOTHER) throw failure;
      // If Google's proof is refused because the address belongs to a password account, the error
      // carries that Google credential and address. A closed window leaves `proof` null and ends
      // in `otherwise`.
      if (proof && code && collisions.includes(code)) throw new CredentialError(code, proof.credential, proof.email);
      throw otherwise;
    }
  }

  /** What was refused for one account must not open another. */
  private async link({ credential, email }: HeldCredential) {
    const signedIn = backend.auth.currentUser()?.email;
    if (!email || signedIn?.toLowerCase() !== email.toLowerCase()) {
      // The sign-in has already happened when this is found out, so it must be undone before the
      // failure is reported.
      await backend.auth.signOut();
      throw LoginError.LINK_TO_ANOTHER;
    }
    log('link_previous_credential', { provider: credential.providerId });
    await backend.auth.link(credential);
  }

  // Facebook -------------------------------------------------------------------------------------------------------------

  async signInOrLinkWithFacebook(request: LinkingCredentials) {
    log('sign_in_or_link_with_facebook', { provider: request.provider });
    // Facebook alone passes a last step, as its accounts may arrive without an e-mail.
    await this.signInWithProof(
      'facebook',
      request,
      LoginError.SIGN_IN_FACEBOOK,
      () => this.proveWithFacebook(),
      email => this.completeEmail(email),
    );
    log('sign_in_or_link_with_facebook_success');
  }

  private async proveWithFacebook() {
    const { facebook } = identity;
    if (!facebook) throw LoginError.SIGN_IN_FACEBOOK;
    const { result, rawNonce } = await this.logInWithFacebookPermissions();
    log('facebook_login_result', { isCancelled: result.isCancelled });
    // The token is not asked for after a cancelled login. Cancelling and a missing token then end
    // in the same failure.
    const token = result.isCancelled ? null : await facebook.token();
    if (!token) throw LoginError.SIGN_IN_FACEBOOK;
    log('facebook_credential', { kind: facebook.limited ? 'limited' : 'access_token' });
    // Blanks alone become null, which `completeEmail` skips and a `CredentialError` may carry.
    const email = (await facebook.email())?.trim() || null;
    return { credential: backend.auth.credential('facebook', token, rawNonce ?? undefined), email };
  }

  /** The kit may remember somebody else who used this device; then it is asked once more, afresh. */
  async logInWithFacebookPermissions() {
    const { facebook } = identity;
    if (!facebook) throw LoginError.SIGN_IN_FACEBOOK;
    // Logs out whoever the kit still holds before it is asked.
    facebook.logOut();
    // Used in limited mode only. The kit gets the SHA-256 digest and the credential gets the raw
    // value, so both must come from this one nonce; otherwise both are null.
    const rawNonce = facebook.limited ? randomUUID() : null;
    const digest = rawNonce && (await digestStringAsync(CryptoDigestAlgorithm.SHA256, rawNonce));
    const logIn = () => facebook.logIn(FACEBOOK_PERMISSIONS, digest);
    try {
      // The `await` inside the `try` matters: a returned promise would reject outside it, and the
      // retry would never run.
      return { result: await logIn(), rawNonce };
    } catch (failure) {
      if (!this.isDifferentFacebookUserError(failure)) throw failure;
      log('facebook_login_retry_after_user_mismatch');
      facebook.logOut();
      // Not caught again, so a second mismatch goes to the caller and there is no loop. The digest
      // is the same, so `rawNonce` still fits it.
      return { result: await logIn(), rawNonce };
    }
  }

  /**
   * Goes by the wording of the message. A part of it is enough, so a full stop or more text around
   * it does no harm.
   */
  isDifferentFacebookUserError = (failure: unknown) => {
    const message = (failure as { message?: unknown } | null)?.message;
    return typeof message === 'string' && message.includes('User logged in as different Facebook user');
  };

  /** The identity service may not know the e-mail of a Facebook account. Without it the sign-in is still good. */
  private async completeEmail(email: string | null) {
    // An address that the account already has is left alone, even if Facebook knows a different
    // one.
    if (!email || backend.auth.currentUser()?.email) return;
    try {
      await backend.auth.updateEmail(email);
      await backend.auth.idToken(true);
    } catch (failure) {
      error('signInOrLinkWithFacebook-updateEmail', failure);
    }
  }
}

import type { Credential } from '@/platform/backend/contract';

/** The ways to sign in. */
export const LoginProvider = {
  FACEBOOK: 'facebook',
  GOOGLE: 'google',
  APPLE: 'apple',
  ANONYMOUS: 'anonymous',
  CREDENTIAL: 'credential',
} as const;
export type LoginProvider = (typeof LoginProvider)[keyof typeof LoginProvider];

/** Why a sign-in failed: the identity service's own codes, and those that are found before it is asked. */
export const LoginError = {
  SIGN_IN_GOOGLE: 'auth/google-sign-in-error',
  SIGN_IN_APPLE: 'auth/apple-sign-in-error',
  APPLE_NOT_AUTHORIZED: 'auth/apple-not-authorized',
  SIGN_IN_FACEBOOK: 'auth/facebook-sign-in-error',
  EXISTS_WITH_DIFFERENT_CREDENTIALS: 'auth/account-exists-with-different-credential',
  EMAIL_ALREADY_IN_USE: 'auth/email-already-in-use',
  EMAIL_PASSWORD: 'error/email-password',
  EMAIL_AUTH_PASSWORD: 'auth/email-password',
  PASSWORD_LENGTH_INCORRECT: 'error/password-length',
  PASSWORD_AUTH_LENGTH_INCORRECT: 'auth/password-length',
  INVALID_CREDENTIALS: 'error/invalid-credentials',
  INVALID_AUTH_CREDENTIALS: 'auth/invalid-credential',
  USER_NOT_FOUND: 'auth/user-not-found',
  INVALID_EMAIL: 'auth/invalid-email',
  INVALID_LOGIN: 'auth/invalid-login',
  USER_DISABLED: 'auth/user-disabled',
  OPERATION_NOT_ALLOWED: 'auth/operation-not-allowed',
  WEAK_PASSWORD: 'auth/weak-password',
  WRONG_PASSWORD: 'auth/wrong-password',
  /** A way to sign in was to be added to one account, and the person signed in to another. */
  LINK_TO_ANOTHER: 'error/link-to-another',
} as const;
export type LoginError = (typeof LoginError)[keyof typeof LoginError];

/** Refused earlier, because its e-mail has an account: it is added to that account once the person is in. */
export interface HeldCredential {
  credential: Credential;
  email: string | null;
}

export interface LinkingCredentials {
  provider: LoginProvider;
  /** As typed; for `CREDENTIAL` only, as are the next two. */
  email?: string;
  password?: string;
  createUserIfNotExists?: boolean;
  previous?: HeldCredential | null;
}

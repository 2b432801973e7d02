import { textsOf } from '@/foundation/texts/Localization';
import { login } from '@/foundation/texts/login';
import { device } from '@/platform/device';
import { LoginError } from './LoginProvider';

const texts = textsOf(login);

type Key = Extract<keyof typeof texts, `login_error_${string}`>;

const keys: Record<string, Key> = {
  [LoginError.INVALID_EMAIL]: 'login_error_email',
  [LoginError.PASSWORD_LENGTH_INCORRECT]: 'login_error_password_length',
  [LoginError.WEAK_PASSWORD]: 'login_error_password_weak',
  [LoginError.INVALID_CREDENTIALS]: 'login_error_credentials',
  [LoginError.INVALID_AUTH_CREDENTIALS]: 'login_error_credentials',
  [LoginError.USER_NOT_FOUND]: 'login_error_credentials',
  [LoginError.INVALID_LOGIN]: 'login_error_credentials',
  [LoginError.WRONG_PASSWORD]: 'login_error_credentials',
  [LoginError.USER_DISABLED]: 'login_error_disabled',
  [LoginError.SIGN_IN_GOOGLE]: 'login_error_provider',
  [LoginError.SIGN_IN_APPLE]: 'login_error_provider',
  [LoginError.APPLE_NOT_AUTHORIZED]: 'login_error_provider',
  [LoginError.SIGN_IN_FACEBOOK]: 'login_error_provider',
  [LoginError.OPERATION_NOT_ALLOWED]: 'login_error_provider',
  [LoginError.LINK_TO_ANOTHER]: 'login_error_link',
  'auth/too-many-requests': 'login_error_many_tries',
};

const codeOf = (failure: unknown): string =>
  typeof failure === 'string' ? failure : ((failure as { code?: string } | null)?.code ?? '');

const FIELDS: Partial<Record<Key, readonly ('email' | 'password')[]>> = {
  login_error_email: ['email'],
  login_error_password_length: ['password'],
  login_error_password_weak: ['password'],
  // Nobody learns which of the two it was.
  login_error_credentials: ['password', 'email'],
};

/** The fields in which something else must stand, the likeliest first. */
export const fieldsToChange = (failure: unknown) => FIELDS[keys[codeOf(failure)]] ?? [];

/** Says in words why somebody is not signed in. What is not known here is taken for a bad connection. */
export function loginErrorText(failure: unknown, signup = false) {
  const key = keys[codeOf(failure)];
  // An e-mail without an account would have got one now.
  if (signup && key === 'login_error_credentials') return texts.login_error_account_exists;
  if (key) return texts[key];
  return device.profile().online ? texts.connection_generic_error : texts.login_error_offline;
}

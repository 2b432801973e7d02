import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { ApplicationMode } from '@/models/accounts/ApplicationMode';
import { type User, UserType } from '@/models/accounts/User';
import { setApplicationMode } from './preferences';
import { state } from './state';
import { read } from './stored';

// On which side of the counter somebody stands.

/** Whoever has never worked for anybody is a customer. */
export const isOnlyCustomer = (user: User) => user.type === UserType.CONSUMER && !user.hasBusinessUsers(true);

/** Each sign-in writes it down. A device that has lost its preferences since must not take a customer for a shop. */
export async function recogniseCustomer(user: User) {
  if (state.mode === ApplicationMode.CUSTOMER || !isOnlyCustomer(user)) return;
  if (!(await read(ApplicationPreference.MODE_TYPE))) await setApplicationMode(ApplicationMode.CUSTOMER);
}

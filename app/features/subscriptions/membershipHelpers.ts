import { addDays } from 'date-fns/addDays';
import { getInitialsFromName } from '@/foundation/format/names';
import { texts } from '@/foundation/texts/Localization';
import type { User } from '@/models/accounts/User';
import { toAmount } from '@/models/amounts';
import type { Customer } from '@/models/customers/Customer';
import type { SubscriptionSubscriber } from '@/models/subscriptions/SubscriptionSubscriber';

// The same rules wherever memberships are listed, scanned, sold and paid.

export interface SubscriberDisplayIdentity {
  name: string;
  image: string | null;
  /** Only without a picture. */
  initials: string | null;
  /** Under which lists group the subscriber. */
  sortInitial: string;
  source: 'user' | 'customer' | 'none';
  user: User | null;
  customer: Customer | null;
}

const getPresentText = (value: unknown) => String(value ?? '').trim() || null;

/** Somebody who has signed up without a name is known by what the business calls her. */
const getUserIdentityName = (user: User | null) => {
  if (!user) return null;
  const shown = getPresentText(user.getDisplayName());
  if (user.hasBrand()) return shown;
  const names = [user.firstName, user.lastName].map(getPresentText).filter(Boolean);
  return names.length ? (shown ?? names.join(' ')) : null;
};

export const getSubscriberDisplayIdentity = (subscriber: SubscriptionSubscriber): SubscriberDisplayIdentity => {
  const { user = null, requestCustomer: customer = null } = subscriber;
  const describe = (
    source: SubscriberDisplayIdentity['source'],
    name: string,
    image: string | null,
    [first, last]: (string | null)[] = [name],
  ) => ({
    name,
    image,
    initials: image ? null : getInitialsFromName(first, last),
    sortInitial: name.trim().charAt(0).toUpperCase(),
    source,
    user,
    customer,
  });
  const name = getUserIdentityName(user);
  if (user && name)
    return describe('user', name, user.getDisplayImage() || null, [user.firstName ?? name, user.lastName]);
  if (customer) return describe('customer', customer.getFullName(), customer.getImage());
  return describe('none', texts.word_general, null);
};

/** What is proposed when staff enrol a customer: the first payment comes after the trial. */
export const getOperatorMembershipDefaults = (
  price: number | null | undefined,
  trialDays: number | null | undefined,
  now = new Date(),
) => ({ amount: toAmount(price), nextPaymentAt: addDays(now, Math.max(0, trialDays ?? 0)) });

/*
 * Creates each membership plan, then requests to carry a membership over, then the members
 * themselves. Items, taxes, customers, their cars and their saved cards are looked up, so they
 * have to exist before. A request brings its own new user and vehicle, while a member is an
 * existing customer of the shop whose cars are enrolled with him.
 */
import { addDays } from 'date-fns/addDays';
import { max } from 'date-fns/max';
import { SubscriptionRecoveryStatus } from '@/models/subscriptions/SubscriptionRecovery';
import { categoryOf } from '../../families/business/categories';
import { cardsOf } from '../../families/savedCards/cards';
import { join } from '../../families/subscriptions/enrolment';
import { type OwnerPath, ownerFields, type Records } from '../../rest/records';
import type { Shop } from '../Shop';
import { adder } from './adder';

interface Asking {
  name: string;
  reference: string;
  daysAgo: number;
}

/** Somebody with the customers' application, who has driven to another wash until now. */
function askToGoOn(records: Records, owner: OwnerPath, subscriptionId: number, { name, reference, daysAgo }: Asking) {
  // The name should be two words: a third would be lost here, and only the first space becomes a
  // hyphen in the code.
  const [firstName, lastName] = name.split(' ');
  const createdAt = addDays(new Date(), -daysAgo).toISOString();
  const code = name.toLowerCase().replace(' ', '-');
  const { id: userId } = records.insert('users', 'system', {
    ...{ firstName, lastName, code, email: `${code}@mail.example` },
    ...{ type: 'client', role: 'client', status: 'active', state: 'normal', createdAt },
  });
  // "Ana Ruiz", asking one day ago, drives VA ANA 71.
  const car = {
    brand: 'Mazda',
    model: 'CX-5',
    color: 'Red',
    year: 2021,
    licensePlate: `VA ${code.slice(0, 3).toUpperCase()} 7${daysAgo}`,
  };
  // Stored under the user and not under the shop, since this person is no customer there yet; the
  // request carries the vehicle's id.
  const { id: vehicleId } = records.insert('vehicles', `users/${userId}`, { ...car, userId });
  const about = { userId, requesterId: userId, subscriptionId, reference, vehicleIds: [vehicleId] };
  const asked = { ...ownerFields(owner), ...about, status: SubscriptionRecoveryStatus.REQUESTED, createdAt };
  records.insert('subscription-recoveries', owner, asked);
}

/** The membership plans of the shop, and who has joined them. */
export function createMemberships(records: Records, owner: OwnerPath, shop: Shop) {
  const { add, find } = adder(records, owner);
  const vehicleRequired = categoryOf(shop.trade).vehicleRequired === true;
  for (const { gives, members, recoveries = {}, tax, ...terms } of shop.memberships ?? []) {
    // Ids count from 1 within the plan.
    const items = gives.map(([item, quantity, rate], at) => ({
      id: at + 1,
      itemId: find('items', item).id,
      quantity,
      rate,
      value: 0,
      maxDailyUse: null,
      dailyChoice: false,
    }));
    // The terms come first, so the fixed values below win over a field of the same name.
    const id = add('subscriptions', {
      ...terms,
      type: 'user',
      currency: shop.currency,
      frequency: 'monthly',
      trialDays: 0,
      maxUse: 0,
      vehicleRequired,
      allowedTaxes: !!tax,
      items,
      specials: [],
      taxIds: tax ? [find('taxes', tax).id] : [],
      tagIds: [],
    });
    // Joining takes the whole plan, while adding returns its id.
    const plan = records.get('subscriptions', id)!;
    // The outer entries number the requests, so the first was made one day ago and the second two.
    for (const [at, [name, reference]] of Object.entries(recoveries).entries())
      askToGoOn(records, owner, id, { name, reference, daysAgo: at + 1 });
    // Both numbers are days: how long ago somebody joined, and how soon the next payment is due.
    for (const [name, [joined, paysIn]] of Object.entries(members)) {
      const customer = find('customers', name, 'fullName');
      const cars = records.list('customer-vehicles', owner, { customerId: customer.id });
      const startAt = addDays(new Date(), -joined);
      const nextPaymentAt = addDays(new Date(), paysIn);
      const details = cars.map(car => ({ vehicleId: car.id }));
      const member = join(records, owner, { plan, customer, details, startAt, nextPaymentAt });
      // Whoever has left a card pays with it.
      const [card] = cardsOf(records, { owner, customerId: customer.id });
      // A period starts 30 days before the next payment, but never before joining. Joined 100 days
      // ago and paying in 12, it began 18 days ago; joined 5 days ago and paying in 20, it began 5
      // days ago.
      const periodStartAt = max([startAt, addDays(nextPaymentAt, -30)]).toISOString();
      records.update(member, { periodStartAt, paymentMethodId: card?.id ?? null });
    }
  }
}

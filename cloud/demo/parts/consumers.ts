import { addMinutes } from 'date-fns/addMinutes';
import { addMonths } from 'date-fns/addMonths';
import { setHours } from 'date-fns/setHours';
import { startOfDay } from '@/foundation/format/dates';
import { countryOf } from '../../families/accounts/references';
import { addLoyaltyCard } from '../../families/customers';
import { customerOf } from '../../families/customers/ofUser';
import { insertGiftCard } from '../../families/orders/giftCards';
import { createOrder } from '../../families/orders/save';
import { bookingsOf, overlaps, slotOf } from '../../families/orders/schedule';
import { join } from '../../families/subscriptions/enrolment';
import { takeCars } from '../../families/subscriptions/own';
import type { Tools } from '../../rest/call';
import { inNameOf } from '../../rest/inNameOf';
import type { OwnerPath, Records } from '../../rest/records';
import type { Consumer } from '../consumers';
import { adder } from './adder';

/** People with an account as customers, with what they keep in it. */
export function createConsumer({ records }: Tools, consumer: Consumer, firebaseId: string) {
  const { firstName, lastName, email, phone, address, car } = consumer;
  const country = countryOf(consumer.country);
  const createdAt = new Date().toISOString();
  const user = records.insert('users', 'system', {
    ...{ firstName, lastName, email, firebaseId, createdAt },
    code: `${firstName}-${lastName}`.toLowerCase(),
    emailVerified: true,
    phoneVerified: true,
    type: 'consumer',
    role: 'client',
    status: 'active',
    state: 'normal',
    userDetail: { language: null, phoneNumber: { country, digits: phone } },
  });
  records.insert('addresses', `users/${user.id}`, { ...address, country, countryId: country?.id, createdAt });
  records.insert('vehicles', `users/${user.id}`, { ...car, userId: user.id, createdAt });
}

const shopOf = (records: Records, name: string): OwnerPath =>
  `businesses/${records.list('businesses', 'system', { name })[0].id}`;

/** When somebody has so many minutes without another visit, from the given time on. */
function freeFrom(records: Records, userId: number, start: Date, minutes: number): Date {
  const slot = { startAt: start, endAt: addMinutes(start, minutes) };
  const other = bookingsOf(records, userId)
    .map(slotOf)
    .find(busy => busy && overlaps(slot, busy));
  return other ? freeFrom(records, userId, other.endAt, minutes) : start;
}

/** What they have with the shops: a visit to come, a membership for the car, a gift card. */
export function createDealings(tools: Tools, { email, visit, membership, giftCard }: Consumer) {
  const { records } = tools;
  const [user] = records.list('users', 'system', { email });
  const at = (shop: string) => {
    const owner = shopOf(records, shop);
    const call = inNameOf(tools, owner);
    return { owner, call, customer: customerOf(call, owner, user), ...adder(records, owner) };
  };

  const cafe = at(visit.shop);
  const [professional] = records.list('users', 'system', { firstName: visit.by });
  const item = cafe.find('items', visit.item);
  const wanted = setHours(startOfDay(new Date(), visit.inDays), visit.hour);
  createOrder(cafe.call, {
    businessId: Number(cafe.owner.split('/')[1]),
    behavior: 'appointment',
    orderStatus: 'in-progress',
    sourceEntity: 'customer',
    requestUserId: user.id,
    requestCustomerId: cafe.customer.id,
    products: [],
    services: [
      {
        reference: 'visit',
        status: 'scheduled',
        professionalUserId: professional.id,
        customerId: cafe.customer.id,
        requestUserId: user.id,
        reservationDate: freeFrom(records, professional.id, wanted, item.duration).toISOString(),
        serviceItems: [{ itemId: item.id, quantity: 1 }],
      },
    ],
  });

  const club = at(membership.shop);
  const plan = club.find('subscriptions', membership.plan);
  const cars = records.list('vehicles', `users/${user.id}`).map(({ id }) => id);
  const details = takeCars(club.call, club.owner, club.customer, cars, user.id);
  // She has paid for this month.
  const nextPaymentAt = addMonths(new Date(), 1);
  join(records, club.owner, { plan, customer: club.customer, details, nextPaymentAt });

  const giver = at(giftCard.shop);
  const currency = records.get('businesses', Number(giver.owner.split('/')[1]))!.businessDetail.currency;
  const given = { customerId: giver.customer.id, userId: user.id };
  insertGiftCard(records, giver.owner, giftCard.amount, currency, given);
  addLoyaltyCard({ ...giver.call, body: given });
}

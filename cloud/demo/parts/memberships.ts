import { addDays } from 'date-fns/addDays';
import { max } from 'date-fns/max';
import { categoryOf } from '../../families/business/categories';
import { cardsOf } from '../../families/savedCards/cards';
import { join } from '../../families/subscriptions/enrolment';
import type { OwnerPath, Records } from '../../rest/records';
import type { Shop } from '../Shop';
import { adder } from './adder';

/** The membership plans of the shop, and who has joined them. */
export function createMemberships(records: Records, owner: OwnerPath, shop: Shop) {
  const { add, find } = adder(records, owner);
  const vehicleRequired = categoryOf(shop.trade).vehicleRequired === true;
  for (const { gives, members, tax, ...terms } of shop.memberships ?? []) {
    const items = gives.map(([item, quantity, rate], at) => ({
      id: at + 1,
      itemId: find('items', item).id,
      quantity,
      rate,
      value: 0,
      maxDailyUse: null,
      dailyChoice: false,
    }));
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
    const plan = records.get('subscriptions', id)!;
    for (const [name, [joined, paysIn]] of Object.entries(members)) {
      const customer = find('customers', name, 'fullName');
      const cars = records.list('customer-vehicles', owner, { customerId: customer.id });
      const startAt = addDays(new Date(), -joined);
      const nextPaymentAt = addDays(new Date(), paysIn);
      const details = cars.map(car => ({ vehicleId: car.id }));
      const member = join(records, owner, { plan, customer, details, startAt, nextPaymentAt });
      // Whoever has left a card pays with it.
      const [card] = cardsOf(records, { owner, customerId: customer.id });
      const periodStartAt = max([startAt, addDays(nextPaymentAt, -30)]).toISOString();
      records.update(member, { periodStartAt, paymentMethodId: card?.id ?? null });
    }
  }
}

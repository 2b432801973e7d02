/*
 * Stores what the café needs to take payments and grant discounts, all under the owner path it is
 * given. Ids tie the records together and set the order: the merchant precedes the terminals and
 * the card collector, and the Welcome discount precedes its coupon. The café's items and
 * categories must exist already, since two discounts refer to them.
 */
import type { OwnerPath, Records } from '../rest/records';

/** How the café takes money and what it gives away: collectors, terminals, tips, discounts and a coupon. */
export function createTill(records: Records, owner: OwnerPath, categories: Map<string, number>) {
  const createdAt = new Date().toISOString();
  // The id is the second part of the path: `businesses/12` gives 12.
  const account = { businessId: Number(owner.split('/')[1]), createdAt };
  // `account` is spread last, so no record can replace its business or its creation time.
  const add = (collection: string, data: object) => records.insert(collection, owner, { ...data, ...account }).id;

  const merchantId = add('merchants', { processor: 'tsys', mid: '887000003191', description: 'Harbor Café' });
  const terminal = { merchantId, processingStrategy: 'default', batchMode: 'normal', batchType: 'manual' };
  // The serial number of the simulated terminal, so that it works at once.
  add('terminals', { ...terminal, name: 'Counter', type: 'sunmi-p3-mix', serialNumber: 'SIM-SUNMI-1', tid: '01' });
  add('terminals', { ...terminal, name: 'Card Reader', type: 'magtek-dynaflex', tid: '02' });

  const collector = { mode: 'present', currency: 'usd', status: 'active', state: 'approved' };
  add('payment-collectors', { ...collector, type: 'cash', priority: 0 });
  add('payment-collectors', { ...collector, type: 'card', priority: 1, merchantId });
  add('tip-settings', { rate1: 0.15, rate2: 0.18, rate3: 0.2, rate4: 0.25 });
  for (const name of ['Counter', 'Terrace', 'Events']) add('revenue-centers', { name, archived: false });

  // `days` has a bit for each weekday: 127 is all seven, and 62 = 2 + 4 + 8 + 16 + 32 leaves out
  // the two bits of the weekend.
  const discount = { type: 'manual', value: 0, rate: 0, days: 127, scheduled: false, general: true, details: [] };
  // Spread after `discount`, this turns `general` off and ties the discount to one category. The
  // terms come last, so `{ rate: 0.5 }` replaces the zero rate and leaves the value at 0.
  const limitedTo = (category: string, terms: object) => {
    const detail = { type: 'category', itemCategoryId: categories.get(category), quantity: 1, applyAll: true };
    return { general: false, details: [{ value: 0, rate: 0, ...detail, ...terms }] };
  };
  const welcomeId = add('discounts', { ...discount, name: 'Welcome', rate: 0.1 });
  add('discounts', { ...discount, name: 'Neighbours', rate: 0.15 });
  add('discounts', { ...discount, name: 'Our Mistake', value: 5 });
  add('discounts', { ...discount, name: 'Yesterday’s Bakery', ...limitedTo('Bakery', { rate: 0.5 }) });
  // Without this item `tart` would be undefined and reading its id would throw.
  const [tart] = records.list('items', owner, { name: 'Lemon Tart' });
  add('discounts', {
    ...discount,
    name: 'Last Tarts',
    type: 'assign',
    general: false,
    details: [{ type: 'item', itemId: tart.id, quantity: 1, applyAll: true, value: 0, rate: 0.3 }],
    scheduled: true,
    // Monday to Friday.
    days: 62,
    dayStartHour: '16:00',
    dayEndHour: '18:00',
  });
  add('coupons', {
    name: 'First Visit',
    type: 'order',
    behavior: 'manual',
    code: 'WELCOME10',
    discountId: welcomeId,
    maxUse: 500,
    maxUserUse: 1,
    trialDays: 0,
  });
}

import type { OwnerPath, Records } from '../../rest/records';
import type { Shop } from '../Shop';
import { adder } from './adder';

const always = { type: 'manual', value: 0, rate: 0, days: 127, scheduled: false, general: true, details: [] };

/** How the shop takes money and what it gives away: collectors, terminals, tips, discounts and coupons. */
export function createTill(
  records: Records,
  owner: OwnerPath,
  { name, currency, till, discounts, coupons = [] }: Shop,
) {
  const { add, find } = adder(records, owner);
  const merchantId = add('merchants', { ...till.merchant, description: name, isPractice: true });
  const processing = { merchantId, processingStrategy: 'default', batchMode: 'normal', batchType: 'manual' };
  for (const terminal of till.terminals) add('terminals', { ...processing, ...terminal });
  const collector = { mode: 'present', currency, status: 'active', state: 'approved' };
  add('payment-collectors', { ...collector, type: 'cash', priority: 0 });
  add('payment-collectors', { ...collector, type: 'card', priority: 1, merchantId });
  add('payment-collectors', { ...collector, type: 'card', mode: 'online', priority: 2, merchantId });
  const [rate1, rate2, rate3, rate4] = till.tips;
  add('tip-settings', { rate1, rate2, rate3, rate4 });
  for (const center of till.revenueCenters) add('revenue-centers', { name: center, archived: false });

  for (const { only, ...discount } of discounts) {
    const itemCategoryId = only?.category ? find('item-categories', only.category).id : null;
    const itemId = only?.item ? find('items', only.item).id : null;
    const limit = { type: itemId ? 'item' : 'category', itemId, itemCategoryId, quantity: 1, applyAll: true };
    const limited = only ? { general: false, details: [{ value: 0, rate: only.rate, ...limit }] } : {};
    add('discounts', { ...always, ...limited, ...discount });
  }
  for (const { discount, ...coupon } of coupons)
    add('coupons', { type: 'order', behavior: 'manual', discountId: find('discounts', discount).id, ...coupon });
}

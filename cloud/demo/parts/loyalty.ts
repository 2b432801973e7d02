/*
 * Adds a loyalty program with its rewards, then gives points to named customers; a shop without
 * one is skipped. Discounts and customers are found by name and must exist.
 */
import { addDays } from 'date-fns/addDays';
import { givePoints } from '../../families/loyalty/points';
import type { OwnerPath, Records } from '../../rest/records';
import type { Shop } from '../Shop';
import { adder } from './adder';

/** What the shop gives its regulars, and what some of them have collected. */
export function createLoyalty(records: Records, owner: OwnerPath, { loyalty }: Shop) {
  if (!loyalty) return;
  const { add, find } = adder(records, owner);
  // What remains after rewards and points is stored as the program itself.
  const { rewards, points, ...terms } = loyalty;
  const loyaltyId = add('loyalties', terms);
  for (const { discount, ...reward } of rewards)
    add('loyalty-rewards', { type: 'discount', loyaltyId, discountId: find('discounts', discount).id, ...reward });
  // Spaces the gifts five days apart: 2, 7 and 12 days ago for the first three.
  Object.entries(points).forEach(([name, collected], at) => {
    const createdAt = addDays(new Date(), -5 * at - 2).toISOString();
    givePoints(records, owner, find('customers', name, 'fullName').id, 'pointsTotal', collected, { createdAt });
  });
}

import type { OwnerPath, Records } from '../../rest/records';
import type { Shop } from '../Shop';
import { adder } from './adder';

/** What members of the team earn with each sale. */
export function createCommissions(records: Records, owner: OwnerPath, { commissions }: Shop) {
  const { add, find } = adder(records, owner);
  for (const [firstName, rates] of Object.entries(commissions)) {
    const { id: userId } = records.list('users', 'system', { firstName })[0];
    const [member] = records.list('business-users', owner, { userId });
    records.update(member, { commission: true });
    for (const [category, rate] of Object.entries(rates)) {
      const itemCategoryId = category ? find('item-categories', category).id : null;
      add('commissions', { businessUserId: member.id, itemId: null, itemCategoryId, value: null, rate });
    }
  }
}

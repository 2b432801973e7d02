import type { OwnerPath, Records, Row } from '../../rest/records';
import { asOfNow, dueAmount, isHeld, isOwed, note } from './members';
import { termsOf } from './plans';

/** Those who pay what the plan costs: nobody has agreed on another price with them, and they pay as often as it says. */
const payersOf = ({ id, frequency }: Row) => ({ subscriptionId: id, frequency, isAgreed: { not: [true] } });

/** How many members a new price concerns. */
export const countPayers = (records: Records, owner: OwnerPath, plan: Row): number =>
  records.find('subscribers', owner, { where: payersOf(plan) }).filter(isHeld).length;

/** A new price holds from each member's next payment on. One that is due already stays, and so do promised offers. */
export function passOnPrice(records: Records, owner: OwnerPath, old: Row, plan: Row) {
  const costOf = (terms: Row, members: number) => termsOf(records, owner, terms, { members }).amount;
  for (const known of records.find('subscribers', owner, { where: payersOf(plan) })) {
    const member = asOfNow(records, known);
    const vehicles = member.details?.length ?? 0;
    const amount = costOf(plan, vehicles);
    if (!isHeld(member) || amount === costOf(old, vehicles)) continue;
    const isDue = isOwed(member) && !(member.special?.periods > 0);
    const special = isDue ? { amount: dueAmount(member), periods: 1 } : member.special;
    note(records, owner, records.update(member, { amount, special }), 'updated');
  }
}

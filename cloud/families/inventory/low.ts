/*
 * Tells those in charge when booking goods has pushed an item to or below its minimum, or to
 * nothing. watchLevels wraps the booking: it sums the stock of the items concerned, runs the work,
 * sums again and hands each known item that has crossed a threshold to tellOfLow. That one swaps
 * the earlier notices about the item for a new one from lowStockNotice, so that nobody collects a
 * pile of them.
 */
import { getUnitSign } from '@/foundation/captions/units';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { notice } from '@/foundation/texts/notifications/notice';
import { sumOf, toAmount } from '@/models/amounts';
import { MessageType } from '@/models/notifications/Message';
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { findsEntry, MANAGING } from '../../rest/call';
import { MESSAGES, type Notice, notify, peopleOf } from '../../rest/notices';
import { type OwnerPath, ownerFields, type Records, type Row } from '../../rest/records';

const texts = textsOf(notice);

/** What there is of an item, wherever it lies. */
export const levelOf = (records: Records, owner: OwnerPath, itemId: number) =>
  sumOf(records.list('stocks', owner, { itemId }), ({ quantity }) => quantity);

export function lowStockNotice(owner: OwnerPath, { id, name, minStock, units }: Row, left: number): Notice {
  const write = (amount: number) => [Number(amount.toFixed(3)), getUnitSign(units)].filter(Boolean).join(' ');
  const isOut = left <= 0;
  const least = toAmount(minStock);
  return {
    type: MessageType.INVENTORY_LOW_STOCK,
    entityId: id,
    businessId: ownerFields(owner).businessId,
    words: () => ({
      title: fillText(isOut ? texts.notice_stock_out : texts.notice_stock_low, { name }),
      content: fillText(isOut ? texts.notice_stock_out_text : texts.notice_stock_low_text, {
        left: write(left),
        least: write(least),
      }),
    }),
  };
}

/** Those who run the business and see its stock. */
const buyersOf = (records: Records, owner: OwnerPath) =>
  peopleOf(records, owner, member => {
    const person = { user: { id: member.userId }, memberships: [member] };
    return MANAGING.includes(member.role) && findsEntry(records, person, owner, Permission.LAUNCHER_INVENTORY);
  });

/** Each item stands behind the bell once, as it is now. */
function tellOfLow(records: Records, owner: OwnerPath, item: Row, left: number) {
  const people = buyersOf(records, owner);
  // Old notices go before the new one is sent; in the other order the loop would remove the new
  // one as well.
  for (const userId of people)
    for (const { id } of records.list(MESSAGES, `users/${userId}`, {
      type: MessageType.INVENTORY_LOW_STOCK,
      entityId: item.id,
    }))
      records.remove(id);
  notify(records, null, people, lowStockNotice(owner, item, left));
}

/** Says what has run low or out while something was booked. Without a minimum, only an empty shelf is too little. */
export function watchLevels<Result>(
  records: Records,
  owner: OwnerPath,
  lines: readonly { itemId: number }[],
  work: () => Result,
): Result {
  // Levels are read before the work runs, as it changes them. A map keeps an item once, so two
  // lines for the same item lead to one notice.
  const before = new Map(lines.map(({ itemId }) => [itemId, levelOf(records, owner, itemId)]));
  const result = work();
  for (const [itemId, had] of before) {
    const left = levelOf(records, owner, itemId);
    const item = left < had ? records.getOwn(owner, 'items', itemId) : null;
    // Only the step across a threshold counts. With a minimum of 3, going from 5 to 3 is told and
    // from 3 to 2 is not; from 2 to 0 is told again, as out.
    const hasFallenTo = (least: number) => had > least && left <= least;
    if (item && (hasFallenTo(0) || hasFallenTo(toAmount(item.minStock)))) tellOfLow(records, owner, item, left);
  }
  return result;
}

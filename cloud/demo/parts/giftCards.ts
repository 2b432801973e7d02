/*
 * Issues gift cards dated in the past and replays what was spent on them as negative changes of
 * the card's balance. A named customer must already exist; a card without one belongs to nobody.
 */
import { addDays } from 'date-fns/addDays';
import { BalanceOperationType } from '@/models/loyalty/Balance';
import { insertGiftCard } from '../../families/orders/giftCards';
import { changeBalance } from '../../families/orders/ledger';
import type { OwnerPath, Records } from '../../rest/records';
import type { Shop } from '../Shop';
import { adder } from './adder';

/** The gift cards that the shop has given out, with what they have paid since. */
export function createGiftCards(records: Records, owner: OwnerPath, { giftCards = [], currency }: Shop) {
  const { find } = adder(records, owner);
  const ago = (days: number) => addDays(new Date(), -days).toISOString();
  for (const { amount, since, customer, spent = {}, status } of giftCards) {
    const customerId = customer ? find('customers', customer, 'fullName').id : null;
    const card = insertGiftCard(records, owner, amount, currency, { customerId, createdAt: ago(since) });
    // Keys are days ago, and whole-number keys are listed in rising order, 5 before 30. Sorting
    // them downwards writes the oldest spending first.
    for (const [days, paid] of Object.entries(spent).sort(([one], [other]) => Number(other) - Number(one)))
      changeBalance(records, card.balance.id, -paid, {
        operationType: BalanceOperationType.GIFT_CARD,
        createdAt: ago(Number(days)),
      });
    // Comes last, so the spending is recorded while the card still has its first status.
    if (status) records.update(records.get('platform-cards', card.id)!, { status });
  }
}

import { endOfDay, startOfDay } from '@/foundation/format/dates';
import { synchronise } from '../../families/banking';
import { LINKS } from '../../families/banking/matching';
import { batchFor, countInBatch } from '../../families/orders/batches';
import type { Tools } from '../../rest/call';
import { type OwnerPath, ownerFields, type Row } from '../../rest/records';

const DAYS = 60;
/** So far back somebody has looked through the bank's lines. */
const LOOKED_THROUGH = 10;

/** The card payments of the last weeks, closed in the evening of each day, and the practice bank to which they went. */
export function createBank({ records, practice }: Tools, owner: OwnerPath) {
  const [terminal] = records.list('terminals', owner);
  if (!terminal || !practice.bank.serves(owner)) return;
  for (let ago = DAYS; ago > 0; ago--) {
    const day = startOfDay(new Date(), -ago);
    const closedAt = endOfDay(day).toISOString();
    const createdAt = { from: day.toISOString(), to: closedAt };
    const isCard = ({ tenders }: Row) => (tenders as Row[]).some(({ type }) => type === 'present');
    const payments = records.find('transactions', owner, { where: { type: 'sale', createdAt } }).filter(isCard);
    if (!payments.length) continue;
    const batch = batchFor(records, owner, terminal, payments[0].currency)!;
    for (const payment of payments) {
      const { amount, subtotal, tax, tips } = payment;
      records.update(payment, { batchId: batch.id, settled: true });
      const sums = { subtotalAmount: subtotal, taxAmount: tax, tipAmount: tips };
      countInBatch(records, batch.id, { salesCount: 1, grossSalesAmount: amount, ...sums, netAmount: amount });
    }
    const times = { openedAt: day.toISOString(), createdAt: day.toISOString(), closedAt, updatedAt: closedAt };
    records.update(records.get('batches', batch.id)!, { status: 'closed', ...times });
  }
  const { name: merchantName, mask, id: externalId } = practice.bank.account(owner);
  const link = { merchantName, mask, externalId, storeId: 'wow-partner', isPractice: true };
  records.insert('bank-connections', owner, { ...ownerFields(owner), ...link, createdAt: new Date().toISOString() });
  synchronise({ records, owner, practice });
  const since = startOfDay(new Date(), -LOOKED_THROUGH).toISOString();
  for (const one of records.list(LINKS, owner))
    if (records.get('bank-lines', one.lineId)!.transactionDate < since) records.update(one, { status: 'matched' });
}

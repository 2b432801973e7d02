import { fillText, textsOf } from '@/foundation/texts/Localization';
import { notice } from '@/foundation/texts/notifications/notice';
import { MessageType } from '@/models/notifications/Message';
import { Refusal } from '../../http';
import { type Call, ownRecord } from '../../rest/call';
import { noteOrder } from '../../rest/feed';
import { managersOf, tell } from '../../rest/notices';
import { type OwnerPath, ownerFields, type Row } from '../../rest/records';
import { openOrder } from './access';
import { assignWithOrder } from './assign';

const texts = textsOf(notice);

/** The numbers that a business was granted for its receipts, one record for each type. */
const COLLECTION = 'tax-receipt-sequences';

/** `do-01` is written B01 with eight digits, an electronic type E31 with ten. */
const isElectronic = (type: string) => /^do-[34]/.test(type);
function write(type: string, sequence: number) {
  const letter = isElectronic(type) ? 'E' : 'B';
  return `${letter}${type.slice(3).toUpperCase()}${String(sequence).padStart(letter === 'E' ? 10 : 8, '0')}`;
}

export const taxReceiptSequences = ({ records, owner }: Call) => ({
  taxReceipts: records
    .list(COLLECTION, owner)
    .map(row => ({ ...row, fullSequence: write(row.type, Number(row.sequence)) })),
});

export function setTaxReceiptSequence({ records, owner, body }: Call) {
  const { type, sequence, lastSequence = null, expiredAt = null } = body;
  if (!/^do-\w+$/.test(type) || !(Number(sequence) > 0))
    throw new Refusal(400, 'tax_receipt/sequence', 'A type of receipt and its next number are needed');
  const [known] = records.list(COLLECTION, owner, { type });
  const granted = { type, sequence: Number(sequence), lastSequence: Number(lastSequence) || null, expiredAt };
  if (known) records.update(known, granted);
  else records.insert(COLLECTION, owner, granted);
}

/** So many numbers are left when the managers hear of it: in time to ask for more, and again when it presses. */
const FEW = [100, 20, 0];

function tellOfLast(call: Call, owner: OwnerPath, { id, type, sequence, lastSequence }: Row) {
  const left = lastSequence ? lastSequence - sequence + 1 : null;
  if (left === null || !FEW.includes(left)) return;
  tell(call, managersOf(call.records, owner), {
    type: MessageType.ETAX_SEQUENCE_ALERT,
    entityId: id,
    businessId: ownerFields(owner).businessId,
    words: () => ({
      title: left ? fillText(texts.notice_receipts, { left }) : texts.notice_receipts_over,
      content: fillText(texts.notice_receipts_text, { type: write(type, sequence).slice(0, 3) }),
    }),
  });
}

/** Electronic receipts are signed and sent to the tax office, which is not connected here. */
function takeNumber(call: Call, owner: OwnerPath, type: string): string {
  const { records } = call;
  if (isElectronic(type)) throw new Refusal(501, 'server/not_available', 'The tax office is not connected here');
  const [granted] = records.list(COLLECTION, owner, { type });
  const { sequence, lastSequence, expiredAt } = granted ?? {};
  const isOver =
    !granted || (lastSequence && sequence > lastSequence) || (expiredAt && Date.parse(expiredAt) < Date.now());
  if (isOver) throw new Refusal(409, 'tax_receipt/no_number', 'There is no number left for this type of receipt');
  tellOfLast(call, owner, records.update(granted, { sequence: sequence + 1 }));
  return write(type, sequence);
}

/** Whoever asks again gets the number that the order has already: a number is given once. */
export function issueTaxReceipt(call: Call): Row {
  const { records, body, params } = call;
  const { order, owner } = openOrder(call, params.orderId);
  if (order.taxReceiptSequence) return order;
  if (order.orderStatus !== 'completed' || order.paymentStatus !== 'completed')
    throw new Refusal(409, 'tax_receipt/unpaid', 'Only a paid order gets a tax receipt');
  const customer = ownRecord({ ...call, owner }, 'customers', body.customerId);
  const taxReceiptSequence = takeNumber(call, owner, customer.taxReceiptType ?? 'do-02');
  noteOrder(records, order.id);
  const issued = records.update(order, { taxReceiptSequence, requestCustomerId: customer.id });
  assignWithOrder(records, order, issued);
  return issued;
}

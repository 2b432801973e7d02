import { fillText, inLanguage, textsOf } from '@/foundation/texts/Localization';
import { notice } from '@/foundation/texts/notifications/notice';
import type { TaxReceiptType } from '@/models/fiscal/values';
import { MessageType } from '@/models/notifications/Message';
import { Refusal } from '../../http';
import type { Call } from '../../rest/call';
import { managersOf, notify } from '../../rest/notices';
import { type OwnerPath, ownerFields, type Records, type Row } from '../../rest/records';
import { certificateOf } from './certificate';
import { requireOffice, taxAccountOf } from './document';

const texts = textsOf(notice);

/** The numbers that a business was granted for its receipts, one record for each type. */
export const RANGES = 'tax-receipt-sequences';

/** `do-01` is written B01 with eight digits, an electronic type E31 with ten. */
export const isElectronic = (type: string) => /^do-[34]/.test(type);
function write(type: string, sequence: number) {
  const letter = isElectronic(type) ? 'E' : 'B';
  return `${letter}${type.slice(3).toUpperCase()}${String(sequence).padStart(letter === 'E' ? 10 : 8, '0')}`;
}
/** Whether a number, if there is one, was written so for a receipt on paper. */
export const isOnPaper = (number: string | null | undefined) => number?.startsWith('B') === true;

export function taxReceiptSequences({ records, owner }: Call) {
  const isPractice = !!taxAccountOf(records, owner);
  const ecf = certificateOf(records, owner)?.ecf ?? null;
  const describe = (row: Row) => ({
    ...{ ...row, given: lastGiven(row), fullSequence: write(row.type, Number(row.sequence)) },
    isPractice: isPractice && isElectronic(row.type),
    ecf,
  });
  return { taxReceipts: records.list(RANGES, owner).map(describe) };
}

const refuse = (status: number, reason: string, message: string, details?: object) =>
  new Refusal(status, `tax_receipt/${reason}`, message, details);

/** A number as it is counted, or whole as the tax office writes it: then it has to be of this type. */
function readNumber(type: string, sent: unknown): number {
  const text = String(sent ?? '')
    .trim()
    .toUpperCase();
  const [, letter, digits] = /^([BE]\d\d)?(\d+)$/.exec(text) ?? [];
  if (letter && letter !== write(type, 0).slice(0, 3))
    throw refuse(400, 'other_type', 'This number belongs to another type of receipt');
  return Number(digits) || 0;
}

/** The last number that was given out. Ranges of the first releases did not keep it apart. */
const lastGiven = ({ given, sequence }: Row): number => given ?? sequence - 1;

/** No number comes again, so a new range begins beyond all that were given. */
export function setTaxReceiptSequence({ records, owner, body }: Call) {
  const { type, expiredAt = null } = body;
  const [sequence, lastSequence] = [body.sequence, body.lastSequence].map(one => readNumber(type, one));
  if (!/^do-\d\d$/.test(type) || !sequence)
    throw refuse(400, 'sequence', 'A type of receipt and its next number are needed');
  if (isElectronic(type)) requireOffice(records, owner);
  if (lastSequence && lastSequence < sequence) throw refuse(400, 'sequence_end', 'The range ends before it begins');
  const [known] = records.list(RANGES, owner, { type });
  const given = known ? lastGiven(known) : 0;
  if (sequence <= given) {
    const next = write(type, given + 1);
    throw refuse(409, 'number_given', `This number was given already. The next free one is ${next}`, { next });
  }
  const range = { type, sequence, lastSequence: lastSequence || null, expiredAt, given };
  if (known) records.update(known, range);
  else records.insert(RANGES, owner, range);
}

/** So many numbers are left when the managers hear of it: in time to ask for more, and again when it presses. */
const FEW = [100, 20, 0];

const leftIn = ({ sequence, lastSequence }: Row): number | null => (lastSequence ? lastSequence - sequence + 1 : null);

function tellOfLast(records: Records, owner: OwnerPath, range: Row) {
  const left = leftIn(range);
  if (left !== null && FEW.includes(left)) tellOfNumbers(records, owner, range, left);
}

/** A number of this type was wanted, and there is none. Where the last one was given, they have heard of it then. */
export function tellOfMissing(records: Records, owner: OwnerPath, type: string) {
  const [range] = records.list(RANGES, owner, { type });
  if (!range || leftIn(range) !== 0) tellOfNumbers(records, owner, range ?? { type }, 0);
}

/** How many numbers of a type are left. */
function tellOfNumbers(records: Records, owner: OwnerPath, { id, type }: Partial<Row>, left: number) {
  const words = () => ({
    title: left ? fillText(texts.notice_receipts, { left }) : texts.notice_receipts_over,
    content: fillText(texts.notice_receipts_text, { type: write(type, 0).slice(0, 3) }),
  });
  inLanguage('es', () =>
    notify(records, null, managersOf(records, owner), {
      ...{ type: MessageType.ETAX_SEQUENCE_ALERT, entityId: id ?? null },
      ...{ businessId: ownerFields(owner).businessId, words },
    }),
  );
}

/** Four hours behind the universal time, all year. */
const SANTO_DOMINGO_MS = -4 * 60 * 60 * 1000;
export const inSantoDomingo = (moment: Date) => new Date(moment.getTime() + SANTO_DOMINGO_MS).toISOString();

interface TaxNumber {
  number: string;
  expiredAt: string | null;
}

/** The next number of this type, in the transaction of what it is for. Null when there is none left. */
export function takeTaxNumber(records: Records, owner: OwnerPath, type: TaxReceiptType): TaxNumber | null {
  const [range] = records.list(RANGES, owner, { type });
  if (!range) return null;
  const { sequence, lastSequence, expiredAt } = range;
  // A range holds through its last day.
  const isOver = expiredAt && String(expiredAt).slice(0, 10) < inSantoDomingo(new Date()).slice(0, 10);
  if (isOver || (lastSequence && sequence > lastSequence)) return null;
  tellOfLast(records, owner, records.update(range, { sequence: sequence + 1, given: sequence }));
  return { number: write(type, sequence), expiredAt };
}

export const requireNumber = (taken: TaxNumber | null): TaxNumber => {
  if (taken) return taken;
  throw refuse(409, 'no_number', 'There is no number left for this type of receipt');
};

import { getDateFromFormat, validateDate, validateDateInput } from '@/foundation/format/dateFields';
import { formatDateYear, startOfDay } from '@/foundation/format/dates';
import { formatNumber, wrongInput } from '@/foundation/format/money';
import { readDay } from '@/foundation/format/readDate';
import { todayInShop } from '@/foundation/format/shopDays';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { ncf } from '@/foundation/texts/ncf';
import type { TaxReceipt } from '@/models/fiscal/TaxReceipt';
import { TaxReceiptType } from '@/models/fiscal/values';

const texts = textsOf(ncf);

const { DO_01, DO_02, DO_04, DO_14, DO_15, DO_31, DO_32, DO_34, DO_44, DO_45 } = TaxReceiptType;

/** What a shop gives its customers, electronic ones first. */
export const TYPES: TaxReceiptType[] = [DO_32, DO_31, DO_34, DO_44, DO_45, DO_02, DO_01, DO_04, DO_14, DO_15];

export const isElectronic = (type: TaxReceiptType | null) => /^do-[34]/.test(type ?? '');

/** `do-01` is written B01 with eight digits, an electronic type E31 with ten. */
export const prefixOf = (type: TaxReceiptType) => `${isElectronic(type) ? 'E' : 'B'}${type.slice(3)}`;
const writeNumber = (type: TaxReceiptType, number: number) =>
  prefixOf(type) + String(number).padStart(isElectronic(type) ? 10 : 8, '0');

/** A number as the tax office writes it says to which type it belongs. */
export const typeIn = (text: string) => TYPES.find(type => text.trim().toUpperCase().startsWith(prefixOf(type)));

/** A number as it is counted or as the tax office writes it, and what is wrong with it. */
export function readNumber(type: TaxReceiptType, text: string): { number: number; problem: string | null } {
  const [, prefix, digits] = /^([BE]\d\d)?(\d+)$/.exec(text.trim().toUpperCase()) ?? [];
  // Without its letter and type, a number has eight digits at the most, or ten.
  const number = Number(digits) || 0;
  if (prefix && prefix !== prefixOf(type)) return { number, problem: texts.ncf_other_type };
  return { number, problem: number ? null : texts.ncf_no_number };
}

/** No number is given twice, so a range begins beyond the last one that was. */
export function judgeFirst(type: TaxReceiptType, text: string, known: TaxReceipt | undefined): string | null {
  const { number, problem } = readNumber(type, text);
  const given = known?.given ?? 0;
  if (problem || number > given) return problem;
  return fillText(texts.ncf_given, { number: writeNumber(type, given + 1) });
}

/** With a day that is over, the numbers would never be given. */
export const judgeUntil = (text: string) =>
  validateDate(text) && getDateFromFormat(text) < todayInShop()
    ? wrongInput(texts.ncf_until_past)
    : validateDateInput(text);

export function judgeLast(type: TaxReceiptType, text: string, first: string): string | null {
  const { number, problem } = readNumber(type, text);
  return problem ?? (number < readNumber(type, first).number ? texts.ncf_last_before_first : null);
}

/** Why no number of this range is given any more, if so. */
export function whyOver({ sequence, lastSequence, expiredAt }: TaxReceipt): string | null {
  const lastDay = readDay(expiredAt);
  if (lastDay && lastDay < todayInShop()) return fillText(texts.ncf_expired, { day: formatDateYear(lastDay) });
  return lastSequence && Number(sequence) > Number(lastSequence) ? texts.ncf_over : null;
}

/** Numbers are asked for anew some weeks before they expire. */
const SOON_DAYS = 60;

/** The next number, and how long the others last. */
export function describeNumbers(range: TaxReceipt): string {
  const { fullSequence, sequence, lastSequence, expiredAt } = range;
  const left = lastSequence && Number(lastSequence) - Number(sequence) + 1;
  const lastDay = readDay(expiredAt);
  const isSoon = lastDay && lastDay < startOfDay(todayInShop(), SOON_DAYS);
  const parts = [
    fullSequence,
    left && fillText(texts.ncf_left, { count: formatNumber(left) }),
    isSoon && `${texts.ncf_until} ${formatDateYear(lastDay)}`,
  ];
  return whyOver(range) ?? parts.filter(Boolean).join(' · ');
}

import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { textsOf } from '@/foundation/texts/Localization';
import { report } from '@/foundation/texts/report';
import { VerifactuSource } from '@/models/fiscal/VerifactuRecord';
import { Refusal } from '../../http';
import type { Call } from '../../rest/call';
import type { Period } from '../../rest/KeptDays';
import { inLanguageOf } from '../../rest/language';
import type { Row } from '../../rest/records';
import { type Cell, money } from '../../table';
import { taxAccountOf } from '../fiscal/document';
import { byRate } from '../fiscal/rates';
import { CHAIN } from '../fiscal/spain';
import { dayInSpain } from '../fiscal/verifactu';

// The book of tickets and invoices that a Spanish accountant asks for, from the chain that the tax office has, too.
// Whatever ends a document is a line of its own on its day: what was handed over of a month changes no more.

const texts = textsOf(report);
const { CORRECTION, CANCELLATION } = VerifactuSource;

export function spanishBook(call: Call, { from, to }: Period): Cell[][] {
  const { records, owner } = call;
  const chain = records.list(CHAIN, owner);
  // An empty book would tell the accountant that nothing was sold.
  if (!chain.length && taxAccountOf(records, owner)?.activationStatus !== 'active')
    throw new Refusal(409, 'report/not_registered', 'The tax office is not told of these sales yet');
  // What was paid before the shop was registered is in no chain, and nobody may take the book for whole.
  const begun = chain[0]?.createdAt ?? to;
  const createdAt = { from, to: to < begun ? to : begun };
  const [paid] = records.find('transactions', owner, { where: { createdAt }, order: 'createdAt', limit: 1 });
  const isPaid = (link: Row) => (paid.orderId ? link.orderId === paid.orderId : link.invoiceId === paid.invoiceId);
  const isCut = paid && !chain.some(isPaid);
  const links = new Map(chain.map(link => [link.id, link]));
  /** Her tax number may have come later, and what was called off was hers all the same. */
  const buyers = new Map(
    chain.filter(link => link.sourceKind !== CANCELLATION).map(({ invoiceNumber, buyer }) => [invoiceNumber, buyer]),
  );
  const sortable = (day: string) => day.split('-').reverse().join('-');
  const [first, last] = [from, to].map(end => sortable(dayInSpain(new Date(end))));

  const write = (link: Row, written: string, sign = 1) => {
    const day = sortable(written);
    // The goods of all other days need not be read.
    if (day < first || day > last) return [];
    const buyer = buyers.get(link.invoiceNumber);
    return byRate(records, link).map(({ rate, net, tax }) => ({
      day,
      cells: [
        ...[{ day }, link.invoiceNumber, link.invoiceType, buyer?.taxId, buyer?.name],
        ...[round(rate * 100), money(sign * net), money(sign * tax), money(sign * round(net + tax))],
      ],
    }));
  };
  const rows = chain.flatMap(link => {
    if (link.sourceKind === CORRECTION) return [];
    if (link.sourceKind === CANCELLATION)
      return write(links.get(link.originalRecordId)!, dayInSpain(new Date(link.createdAt)), -1);
    const replaced: number[] = link.replacedRecordIds ?? [];
    return [...write(link, link.day), ...replaced.flatMap(id => write(links.get(id)!, link.day, -1))];
  });
  return [
    inLanguageOf(call, () => [
      ...[texts.word_date, texts.report_number, texts.report_kind, texts.report_tax_id, texts.report_customer],
      ...[texts.report_rate, texts.report_net, texts.report_tax, texts.word_total],
    ]),
    ...rows.sort((one, other) => one.day.localeCompare(other.day)).map(({ cells }) => cells),
    ...(isCut ? [inLanguageOf(call, () => [texts.report_registered_later])] : []),
  ];
}

import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { sumOf } from '@/models/amounts';
import { VerifactuSource } from '@/models/fiscal/VerifactuRecord';
import { Refusal } from '../../http';
import type { Records, Row } from '../../rest/records';
import { invoicesOfOrder } from '../collections/credit';
import {
  buyerOf,
  type FiscalDocument,
  type FiscalRefund,
  nameOf,
  type Register,
  sellerOf,
  toldWrong,
  type Worth,
} from './document';
import { post, UNSENT } from './outbox';
import {
  addressOfReceipt,
  dayInSpain,
  hashOfCancellation,
  hashOfSale,
  type Link,
  momentInSpain,
  type SaleLink,
} from './verifactu';

export const CHAIN = 'verifactu-records';

const { ORDER, INVOICE, CORRECTION, REFUND, CANCELLATION } = VerifactuSource;

/** How the numbers of each kind begin unless the shop has chosen otherwise. */
const SERIES = { sale: 'T', refund: 'R', rectification: 'X', summary: 'S' } as const;
type Kind = keyof typeof SERIES;

export const seriesOf = ({ series = [] }: Row): { kind: Kind; series: string; nextNumber: number }[] =>
  (Object.keys(SERIES) as Kind[]).map(kind => ({
    ...{ kind, series: SERIES[kind], nextNumber: 1 },
    ...series.find((one: Row) => one.kind === kind),
  }));

/** Each number is given once: the series stands in the account, and moves on in the transaction that takes one. */
function takeNumber({ records, account }: Register, kind: Kind): string {
  const known = seriesOf(records.get('tax-accounts', account.id)!);
  const own = known.find(one => one.kind === kind)!;
  const series = known.map(one => (one === own ? { ...one, nextNumber: one.nextNumber + 1 } : one));
  records.update(records.get('tax-accounts', account.id)!, { series });
  return `${own.series}-${String(own.nextNumber).padStart(6, '0')}`;
}

interface Entry {
  sourceKind: VerifactuSource;
  invoiceNumber: string;
  day: string;
  /** Where that is not now, as for what was sold without a network. */
  issueDate?: string;
  invoiceType: string;
  tax: number;
  total: number;
  customerId: number | null;
  transactionId?: number | null;
  originalRecordId?: number | null;
  /** The tickets whose place an invoice takes: the office counts it, and them no longer. */
  replacedRecordIds?: readonly number[];
  /** The sale that this ends without a refund of its money. */
  endedRecordId?: number;
}

/** Adds the next link, which no one ever changes again: only how far its sending has come is written to it later. */
function add({ records, owner, account }: Register, document: Pick<FiscalDocument, 'kind' | 'id'>, entry: Entry): Row {
  const [previous] = records.find(CHAIN, owner, { order: '-id', limit: 1 });
  const now = new Date();
  const { customerId, ...kept } = entry;
  const isCancellation = entry.sourceKind === CANCELLATION;
  const link: SaleLink & Link = {
    ...kept,
    issuerTaxId: sellerOf(records, owner).taxId ?? '',
    previousHash: previous?.hash ?? null,
    generatedAt: momentInSpain(now),
  };
  const record = records.insert(CHAIN, owner, {
    ...{ ...nameOf(document), ...link, ...UNSENT },
    recordKind: isCancellation ? 'anulacion' : 'alta',
    buyer: buyerOf(records, customerId),
    previousRecordId: previous?.id ?? null,
    chainPosition: (previous?.chainPosition ?? 0) + 1,
    hash: isCancellation ? hashOfCancellation(link) : hashOfSale(link),
    qrUrl: addressOfReceipt(link, account.isPractice),
    isPractice: account.isPractice,
    subsanacionReasons: [],
    issueDate: entry.issueDate ?? now.toISOString(),
    createdAt: now.toISOString(),
  });
  post(records, owner, record);
  return record;
}

export const chainOf = (records: Records, document: Pick<FiscalDocument, 'kind' | 'id'>): Row[] =>
  records.list(CHAIN, null, nameOf(document));

/** The sales among these records that nothing has called off, and whose place no other has taken. */
function standingIn(known: readonly Row[]) {
  const ended = known.flatMap(({ sourceKind, originalRecordId, endedRecordId, replacedRecordIds = [] }) => [
    sourceKind === CANCELLATION ? originalRecordId : endedRecordId,
    ...replacedRecordIds,
  ]);
  return known.filter(one => [ORDER, INVOICE].includes(one.sourceKind) && !ended.includes(one.id));
}

/** What a sale is to the office by now: F1 once its buyer was put right, though it began as a ticket. */
const typeOf = (known: readonly Row[], { invoiceNumber, invoiceType }: Row): string =>
  known.findLast(one => one.sourceKind === CORRECTION && one.invoiceNumber === invoiceNumber)?.invoiceType ??
  invoiceType;

/** The tickets of an order, with what went back on them. None where its buyer has an invoice already. */
export function ticketsOf(records: Records, orderId: number): Row[] {
  const known = chainOf(records, { kind: 'order', id: orderId });
  const standing = standingIn(known);
  if (!standing.length || standing.some(sale => typeOf(known, sale) !== 'F2')) return [];
  return [...standing, ...known.filter(one => one.sourceKind === REFUND && !one.endedRecordId)];
}

/** The invoice that has taken the place of a ticket: of its order, or for what was bought on credit. */
function invoiceInPlaceOf(records: Records, { id, orderId }: Row): Row | undefined {
  if (!orderId) return undefined;
  const invoices = invoicesOfOrder(records, orderId).map(invoiceId => ({ kind: 'invoice', id: invoiceId }) as const);
  return [{ kind: 'order', id: orderId } as const, ...invoices]
    .flatMap(document => standingIn(chainOf(records, document)))
    .find(({ replacedRecordIds }) => replacedRecordIds?.includes(id));
}

/** The tickets for which a customer can have an invoice in her name, until all has gone back. */
export function openTicketsOf(records: Records, orderId: number): Row[] {
  const tickets = ticketsOf(records, orderId);
  const isOpen = sumOf(tickets, ticket => ticket.total) > 0 && !tickets.some(one => invoiceInPlaceOf(records, one));
  return isOpen ? tickets : [];
}

/** Writes down what the chain does not say yet of a document: what it has come to, what went back, and that it is void. */
export function registerInSpain(register: Register, document: FiscalDocument): { verifactuRecordId?: number } {
  const { kind, customerId, total, tax, refunds } = document;
  const known = chainOf(register.records, document);
  const standing = standingIn(known);
  /** What had gone back before an invoice took the place of the tickets is not on it. */
  const backBefore = ({ replacedRecordIds }: Row) =>
    known.filter(({ id, transactionId }) => transactionId && replacedRecordIds?.includes(id));
  const told = (field: 'total' | 'tax') =>
    sumOf(standing, one => one[field] - sumOf(backBefore(one), refund => refund[field]));

  const giveBack = (sale: Row, entry: Pick<Entry, 'total' | 'tax' | 'transactionId' | 'endedRecordId'>) => {
    const original = invoiceInPlaceOf(register.records, sale);
    add(register, document, {
      ...{ sourceKind: REFUND, customerId, originalRecordId: (original ?? sale).id, ...entry },
      ...{ invoiceNumber: takeNumber(register, 'refund'), day: dayInSpain(new Date()) },
      invoiceType: original || typeOf(known, sale) !== 'F2' ? 'R1' : 'R5',
    });
  };

  const end = (sale: Row) => giveBack(sale, { total: -sale.total, tax: -sale.tax, endedRecordId: sale.id });

  const sell = (worth: Worth, issueDate: string, replacedRecordIds?: readonly number[]) => {
    const ofBuyer = replacedRecordIds ? 'F3' : 'F1';
    const number = document.number && !known.length ? document.number : takeNumber(register, 'sale');
    const sale = add(register, document, {
      ...{ sourceKind: kind === 'order' ? ORDER : INVOICE, customerId, ...worth },
      ...{ invoiceNumber: number, day: dayInSpain(new Date(issueDate)), issueDate },
      ...{ invoiceType: buyerOf(register.records, customerId) ? ofBuyer : 'F2', replacedRecordIds },
    });
    // Some of it may have gone back before the rest was paid.
    return { ...registerInSpain(register, document), verifactuRecordId: sale.id };
  };

  if (document.isCalledOff) {
    for (const sale of standing) {
      const { id: originalRecordId, invoiceNumber, day, invoiceType } = sale;
      // The tickets behind an invoice would count again if it had never been.
      const isInPlace = kind === 'order' && !!sale.replacedRecordIds;
      if (isInPlace || invoiceInPlaceOf(register.records, sale)) end(sale);
      else
        add(register, document, {
          ...{ sourceKind: CANCELLATION, originalRecordId, customerId: null },
          ...{ invoiceNumber, day, invoiceType, total: 0, tax: 0 },
        });
    }
    return {};
  }

  // Whoever has paid may want one thing more: that is a ticket of its own.
  const [more, moreTax] = [round(total - told('total')), round(tax - told('tax'))];
  if (document.isIssued && more > 0)
    return sell({ total: more, tax: moreTax }, document.issuedAt, document.replacedRecordIds);

  const [sale] = standing;
  const isNew = ({ transactionId }: FiscalRefund) => !known.some(one => one.transactionId === transactionId);
  for (const { transactionId, ...refund } of sale ? refunds.filter(isNew) : [])
    giveBack(sale, { transactionId, total: -refund.total, tax: -refund.tax });
  // A payment was undone and she took less in the end, or goods with other taxes for the same money.
  for (const { sale, left } of document.isIssued ? toldWrong(standing, { total: -more, tax: -moreTax }) : []) {
    end(sale);
    // Today, like the end of the other one: a month that an accountant has already stays as it was.
    if (left.total) return sell(left, new Date().toISOString(), sale.replacedRecordIds);
  }
  return {};
}

/** Whoever has paid and asks for an invoice in her name gets one in place of her tickets. */
function replaceTickets(register: Register, orderId: number, tickets: readonly Row[], customerId: number): Row {
  const [total, tax] = (['total', 'tax'] as const).map(field => round(sumOf(tickets, ticket => ticket[field])));
  return add(
    register,
    { kind: 'order', id: orderId },
    {
      ...{ sourceKind: ORDER, customerId, total, tax, replacedRecordIds: tickets.map(({ id }) => id) },
      ...{ invoiceNumber: takeNumber(register, 'summary'), day: dayInSpain(new Date()), invoiceType: 'F3' },
    },
  );
}

/** Says again to whom something was sold: under the number that it has, unless that is on a ticket, which names nobody. */
export function correctBuyer(register: Register, record: Row, customerId: number): Row {
  const { orderId, invoiceId, invoiceNumber, day, total, tax } = record;
  const document = orderId ? { kind: 'order' as const, id: orderId } : { kind: 'invoice' as const, id: invoiceId };
  const isNamed = !!buyerOf(register.records, customerId);
  const { replacedRecordIds } = record;
  const tickets = orderId && record.state !== 'rejected' ? openTicketsOf(register.records, orderId) : [];
  if (isNamed && tickets.some(({ id }) => id === record.id))
    return replaceTickets(register, orderId, tickets, customerId);
  if (invoiceInPlaceOf(register.records, record))
    throw new Refusal(409, 'verifactu/replaced', 'An invoice has taken the place of this ticket: correct that one');
  if ((replacedRecordIds || tickets.length) && !isNamed)
    throw new Refusal(409, 'verifactu/buyer', 'This invoice takes the place of tickets: its buyer needs a tax number');
  return add(register, document, {
    ...{ sourceKind: CORRECTION, originalRecordId: record.id, customerId, replacedRecordIds },
    ...{ invoiceNumber, day, total, tax, invoiceType: replacedRecordIds ? 'F3' : isNamed ? 'F1' : 'F2' },
  });
}

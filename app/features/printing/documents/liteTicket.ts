/*
 * Builds the papers of the simple till: the proforma or invoice of an order, the receipt of one
 * payment and the slip of the card terminal. Everything that must be awaited, such as the
 * registered record, the seller's identity, the buyer's address and the printer preferences, is
 * loaded first, because the frame calls the content function synchronously. That function then
 * lays out the lines from these values. The cart is calculated once per ticket and serves both the
 * tax rows and the item lines, so their rates agree.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { FiscalRecordsApi } from '@/api/fiscalRecords';
import { calculateLiteCart, fromMinor } from '@/features/draft/liteCart';
import { getTransactionTenderAttributes } from '@/foundation/captions/paymentAttributes';
import { formatPrintDate } from '@/foundation/format/dateFields';
import { formatAmount, formatPercent, roundToTwoDecimals } from '@/foundation/format/money';
import { textsOf } from '@/foundation/texts/Localization';
import { liteTicket } from '@/foundation/texts/lites/liteTicket';
import { transaction as transactionTexts } from '@/foundation/texts/transactions/transaction';
import { sumOf, toAmount } from '@/models/amounts';
import type { PrinterSize } from '@/models/devices/Printer';
import { getLatestRecords } from '@/models/fiscal/VerifactuRecord';
import type { Order } from '@/models/orders/Order';
import type { ModifierDetail } from '@/models/orders/OrderLine';
import { addPrintModifierQuantities, formatPrintQuantity, printModifiersGroupKey } from '@/models/orders/orderReceipt';
import type { Transaction } from '@/models/payments/Transaction';
import { TransactionTenderType } from '@/models/payments/TransactionTender';
import type { Address } from '@/models/places/Address';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { type Bytes, toUtf8 } from '../escpos/bytes';
import { PrinterCommand } from '../escpos/commands';
import { toPaper } from '../escpos/paperText';
import { drawHangingText } from '../escpos/text';
import { printPreferences } from '../preferences';
import { bold, centred, columnLine, factLine, INDENT, rule, textLine, titleOf } from './blocks';
import { buildCardSection } from './cardReceipt';
import { ask, buildVerifactuQr, buyerAddressLines, isFullInvoice, resolveBuyerAddress, SALE } from './fiscal';
import { frameDocument } from './frame';
import { taxIdLabel } from './header';

const texts = textsOf(liteTicket, transactionTexts);

const { LINE_FEED, TEXT_SIZE } = PrinterCommand;

// What the simple till prints: all that the law wants to read of a small sale, and nothing else.

/** Before the sale, and after it. */
export type LiteTicketKind = 'proforma' | 'invoice';

const app = () => ApplicationManager.getInstance();
const api = () => ConnectionManager.getInstance(FiscalRecordsApi);

// Who sells --------------------------------------------------------------------------------------------------------------

type Place = Partial<Pick<Address, 'firstLine' | 'secondLine' | 'postalCode' | 'city'>>;

/**
 * Street and town are each joined with blanks, then set apart by a dot. Blank or missing parts
 * leave no stray separator, and no address at all gives an empty text.
 */
export function liteAddressLine(address: Place | null | undefined): string {
  const join = (...parts: (string | null | undefined)[]) =>
    parts
      .map(part => part?.trim())
      .filter(Boolean)
      .join(' ');
  const { firstLine, secondLine, postalCode, city } = address ?? {};
  return [join(firstLine, secondLine), join(postalCode, city)].filter(Boolean).join(' · ');
}

async function loadLiteTicketIdentity(order: Order) {
  const name = order.getOwnerName() ?? '';
  // A missing or zero business id on the order falls back to the business of the session.
  const businessId = Number(order.businessId) || app().getBusiness()?.id;
  // The shop's name also serves as the legal name, so the identity block does not print it twice.
  if (!businessId) return { name, legalName: name, taxId: '', addressLine: '' };
  const known = await ask('loadLiteTicketIdentity', () => api().retrieveLiteVerifactuState(businessId));
  // Until the shop is registered, that is no more than what somebody has begun to say.
  const state = known?.activationStatus === 'active' ? known : null;
  // Loaded even for a registered shop, because its state may lack a tax id or an address and these
  // fill the gap.
  const extras = await app().resolveBusinessPrinterExtras(businessId);
  // Empty texts fall through like missing ones, so each field takes the first source that has
  // something to say.
  return {
    name,
    legalName: state?.legalName?.trim() || name,
    taxId: state?.taxId?.trim() || extras.taxId || '',
    addressLine: liteAddressLine(state?.address) || liteAddressLine(extras.address),
  };
}

// What the tax office knows of it ----------------------------------------------------------------------------------------

/** A registered sale whose number cannot be read now is not printed: without it the paper would only look like an invoice. */
async function loadLiteTicketFiscal({ id, userId, businessId, verifactuRecordId }: Order) {
  // An order that names no user is looked up under the one who is signed in.
  const user = userId ?? app().getUser()?.id;
  // No registration, no order id or no user means there is nothing to ask for. The null makes the
  // ticket a plain receipt instead of an invoice.
  if (!verifactuRecordId || !id || !user) return null;
  // The error is not caught here on purpose of the rule above: it rejects the whole document.
  const records = await api().retrieveOrderVerifactuRecords(user, businessId ?? null, id);
  const known = getLatestRecords(records ?? [], SALE);
  // A record with a code to scan is preferred; failing that, the first one still gives its number.
  return known.find(record => record.qrUrl) ?? known[0] ?? null;
}

// What was sold ----------------------------------------------------------------------------------------------------------

/** Base and tax of each rate, the lowest first. What rounding has left over belongs to the highest. */
export function liteIvaRows(order: Order) {
  const cart = calculateLiteCart(order.products ?? [], app().getEntityOption()?.taxSaleIncluded === true);
  // Rates are compared as whole percents, so 0.21 becomes 21 and tiny differences between
  // fractions do not split a row. The comparator is needed since a plain sort compares as text and
  // would put 10 before 5.
  const rates = [...new Set(cart.lines.map(({ taxRate }) => Math.round(taxRate * 100)))].sort((one, two) => one - two);
  const rows = rates.map(rate => {
    const lines = cart.lines.filter(({ taxRate }) => Math.round(taxRate * 100) === rate);
    // Summed in minor units and converted afterwards, so that no fractions add up on the way.
    const [base, cuota, total] = (['subtotalMinor', 'taxMinor', 'totalMinor'] as const).map(field =>
      fromMinor(sumOf(lines, line => line[field])),
    );
    return { rate, base, cuota, total };
  });
  // The rates are sorted, so the last row is the highest. An empty cart has none and nothing is
  // adjusted.
  const last = rows.at(-1);
  if (last) {
    // With 2.61 on the order and rows of 0.50 and 2.10, the rest is 0.01 and the highest row
    // becomes 2.11. The rest can be negative too, and then it is taken off.
    const rest = roundToTwoDecimals(toAmount(order.tax) - sumOf(rows, ({ cuota }) => cuota));
    last.cuota = roundToTwoDecimals(last.cuota + rest);
    // The total must be worked out again after the tax has changed, or base and tax would no
    // longer add up to it.
    last.total = roundToTwoDecimals(last.base + last.cuota);
  }
  return { cart, rows };
}

const RATE_WIDTH = 4;
/** Of the columns for name, rate and amount, with a blank between them. */
const liteItemWidths = (width: number) => {
  // On 48 characters the columns are 30, 4 and 12; on 32 they are 16, 4 and 10. The 2 taken off is
  // for the blanks between the three.
  const amount = width < 40 ? 10 : 12;
  return [width - 2 - RATE_WIDTH - amount, RATE_WIDTH, amount];
};

/** The first text keeps its beginning, all others their end. */
const liteColumns = (columns: readonly string[], widths: readonly (number | undefined)[]): Bytes =>
  toUtf8(
    columns
      .map((text, at) => {
        // A missing or negative width becomes 0, since slicing by a negative number would count
        // from the other end.
        const width = Math.max(0, widths[at] ?? 0);
        // Converted before it is cut and padded, so that the widths are measured on the text that
        // is sent.
        const written = toPaper(text);
        if (!at) return written.slice(0, width).padEnd(width);
        // A width of 0 needs its own case: slice(-0) would return the whole text.
        return (width ? written.slice(-width) : '').padStart(width);
      })
      .join(' '),
  );

/**
 * Collects products that are alike; quantity and modifiers grow while the order is read.
 */
interface TicketLine {
  quantity: number;
  name: string;
  /**
   * The price of one, without its modifiers, which are printed with their own amounts.
   */
  unit: number;
  /**
   * A fraction, 0.21 for 21%.
   */
  taxRate: number;
  modifiers: ModifierDetail[];
  notes: string | null;
}

/** What would print alike is one line. */
function linesOf(order: Order, cart: ReturnType<typeof calculateLiteCart>): TicketLine[] {
  // Cart lines are matched by position below, so this must keep the same products in the same
  // order as the cart calculation does.
  const sold = (order.products ?? []).filter(
    ({ quantity, itemId, customPricing }) => toAmount(quantity) > 0 && (itemId || customPricing === true),
  );
  const lines = new Map<string, TicketLine>();
  sold.forEach((product, at) => {
    const quantity = toAmount(product.quantity);
    // The product's price includes its modifiers. At 12 with 2 for modifiers, 10 is printed on the
    // product's line.
    const unit = toAmount(product.price) - product.getModifierDetailsTotal();
    const taxRate = cart.lines[at]?.taxRate ?? 0;
    // Notes of nothing but blanks become null, so they do not keep two equal products apart.
    const notes = product.notes?.trim() || null;
    // Copied because merging adds to the quantities, which would otherwise change the modifiers of
    // the order itself.
    const modifiers = (product.modifiersDetails ?? []).map(modifier => ({ ...modifier }));
    // Whatever tells two lines apart must be in this key. Price and rate are rounded to whole
    // numbers, 10 to 1000 and 0.21 to 210000, so that float noise does not split equal lines.
    const key = JSON.stringify([
      ...[product.itemId, product.name, Math.round(unit * 100), Math.round(taxRate * 1_000_000)],
      ...[notes, printModifiersGroupKey(modifiers)],
    ]);
    // The first product of a kind opens the line and later ones only add to it.
    const known = lines.get(key);
    if (known) {
      known.quantity += quantity;
      addPrintModifierQuantities(known.modifiers, modifiers);
    } else lines.set(key, { quantity, name: product.name ?? '', unit, taxRate, modifiers, notes });
  });
  // A map keeps the order of insertion, so lines stand where their first product was sold.
  return [...lines.values()];
}

function buildItemLines(order: Order, cart: ReturnType<typeof calculateLiteCart>, width: number): Bytes[] {
  const write = (amount: number) => formatAmount(order.currency, amount);
  return linesOf(order, cart).flatMap(({ quantity, name, unit, taxRate, modifiers, notes }) => [
    liteColumns(
      [`${formatPrintQuantity(quantity)} ${name}`, formatPercent(Math.round(taxRate * 100)), write(unit * quantity)],
      liteItemWidths(width),
    ),
    LINE_FEED,
    ...modifiers.flatMap(modifier => {
      // A modifier without a quantity counts once; a zero stays a zero.
      const count = toAmount(modifier.quantity ?? 1);
      const value = count * toAmount(modifier.price);
      const text = `${INDENT}${formatPrintQuantity(count)} ${modifier.name ?? ''}`;
      // A free modifier is named without an amount.
      return value > 0 ? columnLine(text, write(value), width, true) : textLine(text);
    }),
    ...(notes ? drawHangingText(INDENT, notes, width) : []),
  ]);
}

// How it was paid --------------------------------------------------------------------------------------------------------

const CARDS: readonly (string | null)[] = [TransactionTenderType.PRESENT, TransactionTenderType.ONLINE];

/**
 * Names each tender of one payment, then the authorization, the cash received and the change, each
 * only where there is something to tell.
 */
function buildLitePaymentLines(transaction: Transaction, width: number): Bytes[] {
  const write = (amount: unknown) => formatAmount(transaction.currency, toAmount(amount));
  const labels = transaction.tenders.map(tender => {
    if (tender.type === TransactionTenderType.CASH) return texts.lite_ticket_cash;
    // Tenders that are neither cash nor card go by their general caption.
    if (!CARDS.includes(tender.type)) return getTransactionTenderAttributes(tender.type).text;
    // Masking characters are dropped before the last four are taken, so "****1234" gives "1234".
    // If no digits remain, the label is just the word for card.
    const last4 = tender.getTerminalTransactionLast4()?.replace(/\D/g, '').slice(-4);
    return last4 ? `${texts.lite_ticket_card} ***${last4}` : texts.lite_ticket_card;
  });
  const hasCard = transaction.tenders.some(({ type }) => CARDS.includes(type));
  // What the terminal reported goes before the code kept with the transaction. It is printed only
  // when a card was used.
  const code = transaction.getTerminalTransactionInformation().approvalCode ?? transaction.authorizationCode;
  const received = transaction.getCashTotalReceived();
  return [
    ...labels.flatMap(label => textLine(`${texts.lite_ticket_payment}: ${label}`)),
    ...(hasCard && code ? textLine(`${texts.lite_ticket_authorization}: ${code}`) : []),
    ...(received > 0 ? columnLine(texts.word_received, write(received), width) : []),
    ...(toAmount(transaction.change) > 0 ? columnLine(texts.transaction_change, write(transaction.change), width) : []),
  ];
}

// The documents ----------------------------------------------------------------------------------------------------------

type Identity = Awaited<ReturnType<typeof loadLiteTicketIdentity>>;

/** Customers know the shop by its own name, the law by that of whoever sells. */
const buildIdentity = ({ name, legalName, taxId, addressLine }: Identity, width: number, emulate: boolean): Bytes[] => [
  ...bold(...centred(name || legalName, width, emulate)),
  LINE_FEED,
  ...[name && name !== legalName ? legalName : '', taxId && `${taxIdLabel()} ${taxId}`, addressLine]
    .filter(Boolean)
    .flatMap(line => [...centred(line, width, emulate), LINE_FEED]),
  LINE_FEED,
];

/**
 * A proforma never loads a record, so it has no number, code or payments. An invoice loads it
 * first, and a failed read rejects before anything is laid out.
 */
export async function buildLiteTicket(order: Order, width: PrinterSize, kind: LiteTicketKind): Promise<Bytes[]> {
  const isInvoice = kind === 'invoice';
  const record = isInvoice ? await loadLiteTicketFiscal(order) : null;
  const invoiceNumber = record?.invoiceNumber;
  const identity = await loadLiteTicketIdentity(order);
  // Awaited here because the function that builds the top cannot wait.
  const raster = await printPreferences.qrAsImage();
  const { cart, rows } = liteIvaRows(order);
  const write = (amount: unknown) => formatAmount(order.currency, toAmount(amount));
  // The buyer is named only when there is a number and the record counts as a full invoice.
  // Otherwise name, tax id and address are all left out.
  const buyer = invoiceNumber && isFullInvoice(record, order.requestCustomer) ? order.requestCustomer : null;
  const address = await resolveBuyerAddress(buyer);
  const registered = buyer ? texts.lite_ticket_full_invoice : texts.lite_ticket_invoice;
  // Without a number the sale is titled a receipt, so the paper does not claim to be an invoice.
  // Null stands for the proforma, whose title is filled in below.
  const title = isInvoice ? (invoiceNumber ? registered : texts.lite_ticket_receipt) : null;
  const content = (emulate: boolean) => [
    ...buildIdentity(identity, width, emulate),
    ...titleOf(title ?? texts.lite_ticket_proforma, width, emulate),
    ...(isInvoice ? [] : [...centred(texts.lite_ticket_proforma_text, width, emulate), LINE_FEED]),
    PrinterCommand.ALIGN.LEFT,
    ...(invoiceNumber ? factLine(texts.lite_ticket_number, invoiceNumber, width) : []),
    ...columnLine(texts.word_date, formatPrintDate(order.createdAt ?? new Date()), width),
    ...(buyer ? factLine(texts.word_customer, buyer.getFullName(), width) : []),
    ...(buyer ? columnLine(taxIdLabel(), buyer.taxId ?? '', width) : []),
    ...buyerAddressLines(address, width),
    ...rule(width),
    ...buildItemLines(order, cart, width),
    ...rule(width),
    ...rows.flatMap(({ rate, base, cuota }) => [
      ...columnLine(`${texts.lite_ticket_base} ${formatPercent(rate)}`, write(base), width),
      ...columnLine(texts.formatString(texts.lite_ticket_tax, rate), write(cuota), width),
    ]),
    TEXT_SIZE.DOUBLE_HEIGHT,
    ...bold(...columnLine(texts.word_total.toUpperCase(), write(order.total), width)),
    TEXT_SIZE.NORMAL,
    ...(isInvoice ? order.getPurchaseTransactions().flatMap(payment => buildLitePaymentLines(payment, width)) : []),
  ];
  // Goes through the frame's top, as the code has to stand above the shop's name.
  const top = (emulate: boolean) => buildVerifactuQr(record?.qrUrl ?? null, width, emulate, raster);
  // Head and foot of the frame are off, since the content prints its own identity.
  return frameDocument(width, content, { head: null, top, hasFoot: false });
}

/** Nothing of it was paid by card. */
export function isLiteCashTransaction(transaction: Transaction): boolean {
  const { tenders } = transaction;
  // Checked first, so cash together with a card is not a cash payment.
  if (tenders.some(({ type }) => CARDS.includes(type))) return false;
  // Cash received counts even when no tender is of the cash type.
  return tenders.some(({ type }) => type === TransactionTenderType.CASH) || transaction.getCashTotalReceived() > 0;
}

/**
 * Shared by the slip and the payment receipt. The slip passes neither title nor number, and both
 * lines are then left out.
 */
async function buildPayment(
  order: Order,
  transaction: Transaction,
  width: PrinterSize,
  title?: string,
  number?: string,
) {
  const identity = await loadLiteTicketIdentity(order);
  const content = (emulate: boolean) => [
    ...buildIdentity(identity, width, emulate),
    ...(title ? titleOf(title, width, emulate) : []),
    PrinterCommand.ALIGN.LEFT,
    ...(number ? factLine(texts.lite_ticket_number, number, width) : []),
    ...columnLine(texts.word_date, formatPrintDate(transaction.createdAt), width),
    TEXT_SIZE.DOUBLE_HEIGHT,
    ...bold(
      ...columnLine(texts.word_total.toUpperCase(), formatAmount(transaction.currency, transaction.amount), width),
    ),
    TEXT_SIZE.NORMAL,
    ...buildLitePaymentLines(transaction, width),
    ...(isLiteCashTransaction(transaction) ? [] : buildCardSection(transaction, width)),
  ];
  // The card section in the content is skipped for cash, which has no terminal data to show.
  return frameDocument(width, content, { head: null, hasFoot: false });
}

/** What the card terminal has said, for the customer or for the drawer. */
export const buildLiteSlip = (order: Order, transaction: Transaction, width: PrinterSize): Promise<Bytes[]> =>
  buildPayment(order, transaction, width);

/** One payment, in cash or by card, with the invoice that it has paid for. */
export async function buildLiteTransactionReceipt(order: Order, transaction: Transaction, width: PrinterSize) {
  // A sale without a record gives a receipt without a number, but a registered one whose record
  // cannot be read rejects here.
  const { invoiceNumber } = (await loadLiteTicketFiscal(order)) ?? {};
  return buildPayment(order, transaction, width, texts.lite_ticket_payment_receipt, invoiceNumber ?? undefined);
}

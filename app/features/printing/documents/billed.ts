/*
 * Lays out invoices and quotations as bytes for the printer. Each builder describes what is
 * particular to its document, such as title, second date, discount and closing blocks, and
 * buildBilled writes the common body around that. An invoice first fetches its tax records, the
 * buyer's address and the setting for codes, because the writing itself cannot wait. The layout is
 * handed to frameDocument as functions of emulate, which chooses between centring with spaces and
 * centring by the printer.
 */
import { getFormattedDate } from '@/foundation/format/dateFields';
import { formatAmount } from '@/foundation/format/money';
import type { DateInput } from '@/foundation/format/readDate';
import { inShop } from '@/foundation/format/shopDays';
import { textsOf } from '@/foundation/texts/Localization';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import { printer } from '@/foundation/texts/printers/printer';
import { tax } from '@/foundation/texts/tax';
import { toAmount } from '@/models/amounts';
import type { Customer } from '@/models/customers/Customer';
import type { PrinterSize } from '@/models/devices/Printer';
import { receivedFor } from '@/models/documents/Invoice';
import { formatPrintQuantity } from '@/models/orders/orderReceipt';
import type { Currency } from '@/models/places/Currency';
import type { Bytes } from '../escpos/bytes';
import { PrinterCommand } from '../escpos/commands';
import { drawHangingText } from '../escpos/text';
import { printPreferences } from '../preferences';
import { bold, columnLine, INDENT, rule, titleOf } from './blocks';
import {
  buildEcfFiscalBuffers,
  buildInvoiceFiscalInformation,
  buildVerifactuQr,
  buyerAddressLines,
  type RegisteredInvoice,
  resolveBuyerAddress,
  resolveInvoiceEcfReceipt,
  resolveInvoiceVerifactuQr,
} from './fiscal';
import { frameDocument } from './frame';
import { taxIdLabel } from './header';

const texts = textsOf(orderRecords, printer, tax);

const { LINE_FEED, TEXT_SIZE } = PrinterCommand;

interface BilledLine {
  title?: string | null;
  description?: string | null;
  quantity?: number | null;
  /** For one unit. */
  amount?: number | null;
}

/** What invoices and quotations have in common. */
interface BilledDocument {
  id: number | null;
  /**
   * Where this is missing or empty, the reference line shows # and the id.
   */
  sequence?: string | number | null;
  createdAt: DateInput;
  /** When its customer got it, where that was later. */
  issuedAt?: DateInput;
  currency: Currency | null;
  requestCustomer?: Customer | null;
  items?: BilledLine[] | null;
  subtotal?: number | null;
  tax?: number | null;
  total?: number | null;
  notes?: string | null;
}
export interface PrintedInvoice extends BilledDocument, RegisteredInvoice {
  dueDate?: DateInput;
  discount?: number | null;
  paid?: number | null;
  /** Of that, goods that came back, for which no money is due. */
  returned?: number | null;
  overpaid?: number | null;
}
export interface PrintedQuotation extends BilledDocument {
  validUntil?: DateInput;
  discountAmount?: number | null;
}

interface Particulars {
  title: string;
  /**
   * Without a date the whole line is left out, label included.
   */
  until: [label: string, date: DateInput];
  /**
   * Given as a positive amount: buildBilled sets the minus sign, and prints no line unless the
   * amount is above zero.
   */
  discount: number | null | undefined;
  /** Below the total. */
  rest?: [label: string, amount: number][];
  /** What stands below the customer: her tax number alone unless given. */
  fiscal?: Bytes[];
  end?: Bytes[];
}

function buildBilled(
  document: BilledDocument,
  width: PrinterSize,
  describe: (emulate: boolean) => Particulars,
  top?: (emulate: boolean) => Bytes[],
): Promise<Bytes[]> {
  const write = (emulate: boolean) => {
    // rest and end fall back to nothing, but fiscal has no default on purpose of the layout:
    // undefined prints the customer's tax number, while an empty list prints nothing in its place.
    const { title, until, discount, rest = [], fiscal, end = [] } = describe(emulate);
    const money = (amount: unknown) => formatAmount(document.currency, toAmount(amount));
    // A missing quantity counts as one, but a 0 stays 0 and makes the amount of the line zero.
    const quantityOf = (line: BilledLine) => line.quantity ?? 1;
    const customer = document.requestCustomer;
    // The order of the list is the order on paper, and commands hold until they are undone:
    // without TEXT_SIZE.NORMAL after the total, all that follows would be double height. A line of
    // 3 at 2.50 prints 7.50, worked out here, whereas subtotal, tax and total are printed as the
    // document gives them, not added up from the lines.
    return [
      ...titleOf(title, width, emulate),
      ...rule(width),
      ...columnLine(texts.word_reference, String(document.sequence || `#${document.id}`), width),
      ...columnLine(texts.word_date, getFormattedDate(inShop(document.issuedAt ?? document.createdAt)), width),
      ...(until[1] ? columnLine(until[0], getFormattedDate(until[1]), width) : []),
      ...columnLine(texts.word_customer, customer?.getFullName() || texts.word_general, width),
      ...(fiscal ?? (customer?.taxId ? columnLine(taxIdLabel(), customer.taxId, width) : [])),
      ...rule(width),
      ...(document.items ?? []).flatMap(line => [
        ...columnLine(
          `${formatPrintQuantity(quantityOf(line))} ${line.title ?? ''}`,
          money(quantityOf(line) * toAmount(line.amount)),
          width,
        ),
        ...(line.description?.trim() ? drawHangingText(INDENT, line.description.trim(), width) : []),
      ]),
      ...rule(width),
      ...columnLine(texts.word_subtotal, money(document.subtotal), width),
      ...(toAmount(discount) > 0 ? columnLine(texts.word_discount, `-${money(discount)}`, width) : []),
      ...columnLine(texts.word_tax, money(document.tax), width),
      TEXT_SIZE.DOUBLE_HEIGHT,
      ...bold(...columnLine(texts.word_total.toUpperCase(), money(document.total), width)),
      TEXT_SIZE.NORMAL,
      ...rest.flatMap(([label, amount]) => columnLine(label, money(amount), width)),
      ...rule(width),
      ...(document.notes?.trim() ? drawHangingText('', document.notes.trim(), width) : []),
      ...end,
      LINE_FEED,
    ];
  };
  return frameDocument(width, write, { top });
}

/** How it comes from the total to what is left. */
function settledOf(invoice: PrintedInvoice): [string, number][] {
  const { total, paid, returned } = invoice;
  // With nothing paid the total is itself what is due, so no line follows it.
  if (!(toAmount(paid) > 0)) return [];
  const received = receivedFor(invoice);
  // What is left is the total less all of paid, the returned goods included. With a total of 100
  // and 60 paid, of which 20 are returned goods, 40 is left. The lines for money received and for
  // returns appear just when they are above zero.
  return [
    ...(received > 0 ? [[texts.printer_paid, received] as [string, number]] : []),
    ...(toAmount(returned) > 0 ? [[texts.order_total_returned, toAmount(returned)] as [string, number]] : []),
    [texts.printer_left, toAmount(total) - toAmount(paid)],
  ];
}

export async function buildPrintInvoice(invoice: PrintedInvoice, width: PrinterSize): Promise<Bytes[]> {
  // The three are fetched side by side; if one rejects, no invoice is built.
  const [verifactu, ecf, address] = await Promise.all([
    resolveInvoiceVerifactuQr(invoice),
    resolveInvoiceEcfReceipt(invoice),
    resolveBuyerAddress(invoice.requestCustomer),
  ]);
  // Read before the layout starts, since both the code at the top and the fiscal block at the end
  // need it without waiting.
  const raster = await printPreferences.qrAsImage();
  // fiscal is set even when both its parts are empty, so buildBilled does not add its own tax
  // number line and the number has to come from the fiscal information.
  const describe = (emulate: boolean): Particulars => ({
    title: texts.printer_invoice,
    until: [texts.printer_due, invoice.dueDate],
    discount: invoice.discount,
    rest: settledOf(invoice),
    fiscal: [...buildInvoiceFiscalInformation(invoice, ecf, width), ...buyerAddressLines(address, width)],
    end: buildEcfFiscalBuffers(ecf, width, emulate, raster),
  });
  return buildBilled(invoice, width, describe, emulate => buildVerifactuQr(verifactu, width, emulate, raster));
}

/**
 * Passes no fiscal block, so the customer's tax number is printed by buildBilled itself; nothing
 * stands between the total and the rule, and nothing but a feed after the notes.
 */
export const buildPrintQuotation = (quotation: PrintedQuotation, width: PrinterSize) =>
  buildBilled(quotation, width, () => ({
    title: texts.printer_quotation,
    until: [texts.printer_valid_until, quotation.validUntil],
    discount: quotation.discountAmount,
  }));

/*
 * Builds the blocks that tell who sells, who buys, under which tax number and at which table. The
 * seller block is loaded asynchronously, with its logo and address, while the others are built at
 * once from the order or table session they are given. Each returns printer bytes for a caller to
 * spread into its document, and the customer, membership and table blocks return nothing or leave
 * lines out when their data is missing. The business of the session decides between Spanish and
 * Dominican labels.
 */
import { getTaxReceiptAttributes } from '@/foundation/captions/fiscalAttributes';
import { getTaxReceiptTypeFromSequence, isENFC } from '@/foundation/format/money';
import { dgii } from '@/foundation/texts/dgii';
import { textsOf } from '@/foundation/texts/Localization';
import { printer } from '@/foundation/texts/printers/printer';
import { tax } from '@/foundation/texts/tax';
import type { Order } from '@/models/orders/Order';
import type { RestaurantTableSession } from '@/models/tables/RestaurantTableSession';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { isSpainBusiness } from '@/shell/session/entity';
import type { Bytes } from '../escpos/bytes';
import { PrinterCommand } from '../escpos/commands';
import { inPrintLanguage } from '../escpos/paperText';
import { buildReceiptImageHeader } from '../escpos/receiptImage';
import type { Line } from '../escpos/text';
import { printPreferences } from '../preferences';
import { bold, centred, columnLine, rule, textLine } from './blocks';

const texts = textsOf(dgii, printer, tax);

const { ALIGN, LINE_FEED } = PrinterCommand;

/**
 * Absent and zero ids are treated alike, since the code below only asks whether they are truthy.
 */
type Id = number | null | undefined;

/** What a Dominican receipt tells of its electronic record. */
export interface EcfReceipt {
  encf: string;
  typeName: string | null;
  securityCode: string | null;
  consultaUrl: string | null;
  fechaFirma: string | null;
  fechaVencimiento: string | null;
  ncfModificado: string | null;
  modificationName: string | null;
}

/** Whoever sells has one on paper in Spain and in the Dominican Republic only. */
const taxLine = (taxId: string | null) => taxId && `${isSpainBusiness() ? 'NIF' : 'RNC'} ${taxId}`;

function personLines(userId: number) {
  // Read from the session without waiting, unlike the details of a business.
  const { address, taxId } = ApplicationManager.getInstance().resolveUserPrinterExtras(userId);
  return [taxLine(taxId), address];
}

async function businessLines(businessId: number) {
  const { address, phone, taxId } = await ApplicationManager.getInstance().resolveBusinessPrinterExtras(businessId);
  const { firstLine, secondLine, city, state, postalCode, country } = address ?? {};
  // The parts bring their own blanks and commas and are joined with nothing between. Madrid in the
  // state Madrid with 28013 gives "Madrid, 28013,"; a state of another name follows the city after
  // a blank.
  const place = [city, state && state !== city && ` ${state}`, postalCode && `, ${postalCode},`];
  return [
    taxLine(taxId),
    firstLine && [firstLine, secondLine].filter(Boolean).join(' '),
    city && place.filter(Boolean).join(''),
    country && inPrintLanguage(() => country.getName()),
    phone,
  ];
}

/** Logo, name and address of whoever sells. */
export async function buildHeaderInformation(userId: Id, businessId: Id, width: number, title: Line): Promise<Bytes[]> {
  const emulate = await printPreferences.emulateCenter();
  // A user id wins over a business id, and with neither only the logo part and the title are
  // built. Missing lines may stay in the list as null or empty, because they are filtered out
  // before printing.
  const lines: Line[] = userId ? personLines(userId) : businessId ? await businessLines(businessId) : [];
  return [
    ...(await buildReceiptImageHeader(userId, businessId, width, emulate)),
    ...bold(...centred(title, width, emulate)),
    LINE_FEED,
    ...lines.filter(Boolean).flatMap(line => [...centred(line, width, emulate), LINE_FEED]),
    ALIGN.LEFT,
  ];
}

/**
 * Each line stands on its own: without a sequence the expiry, the modified number and the kind of
 * modification are still printed if the receipt has them.
 */
export const sequenceLines = (
  sequence: string | null | undefined,
  receipt: Pick<EcfReceipt, 'fechaVencimiento' | 'ncfModificado' | 'modificationName'> | null,
  width: number,
) => [
  ...(sequence
    ? columnLine(isENFC(sequence) ? texts.dgii_encf : texts.tax_receipt_do_tax_sequence, sequence, width)
    : []),
  ...(receipt?.fechaVencimiento ? columnLine(texts.dgii_sequence_expiration, receipt.fechaVencimiento, width) : []),
  ...(receipt?.ncfModificado ? columnLine(texts.dgii_modified_encf, receipt.ncfModificado, width) : []),
  ...(receipt?.modificationName ? textLine(receipt.modificationName) : []),
];

/** What the country of the business calls the number of a taxpayer. */
export const taxIdLabel = () => (isSpainBusiness() ? 'NIF' : texts.tax_receipt_do_tax_id);

/** With it a Spanish customer can deduct the tax. */
const pushCustomerNifLine = (block: Bytes[], order: Order, width: number) => {
  // A tax id of blanks counts as none, so no empty line is printed.
  const taxId = order.requestCustomer?.taxId?.trim();
  if (taxId && isSpainBusiness()) block.push(...columnLine(taxIdLabel(), taxId, width));
};

/** Without a network or with all numbers used up, the paper must not look like a receipt that is good for taxes. */
const owedNumber = (order: Order) =>
  order.isPaid() && ApplicationManager.getInstance().getEntityOption()?.taxReceipt ? texts.tax_receipt_do_owed : null;

/**
 * A customer with a tax receipt type gets the full block, with a rule, tax id and type, and a text
 * in place of a number that is still owed. Anyone else gets the name, and the type and number only
 * where a sequence is known.
 */
export function buildCustomerInformation(order: Order, width: number, receipt: EcfReceipt | null): Bytes[] {
  const customer = order.requestCustomer;
  const typeOf = (type: string | null) => getTaxReceiptAttributes(type).text;
  if (customer?.taxReceiptType)
    return [
      ALIGN.LEFT,
      ...rule(width),
      ...columnLine(texts.word_customer, customer.getFullName(), width),
      ...columnLine(taxIdLabel(), customer.taxId, width),
      ...columnLine(texts.tax_receipt_do_tax_type, receipt?.typeName || typeOf(customer.taxReceiptType), width),
      ...sequenceLines(receipt?.encf || order.sentTaxReceiptNumber() || owedNumber(order), receipt, width),
    ];
  // The number on the receipt goes before the one kept with the order. No owed text is tried here,
  // so without either the line is left out.
  const sequence = (receipt?.encf || order.sentTaxReceiptNumber())?.trim();
  // Here the type read from the sequence goes first and the receipt's own name is the fallback,
  // the reverse of the block above.
  const type = sequence && (typeOf(getTaxReceiptTypeFromSequence(sequence)) || receipt?.typeName)?.trim();
  const block = [
    ALIGN.LEFT,
    ...columnLine(texts.word_customer, order.getCustomerName(), width),
    ...(type ? columnLine(texts.tax_receipt_do_tax_type, type, width) : []),
    ...sequenceLines(sequence, receipt, width),
  ];
  // Adds to the block in place, so it must run before the return; the block above has its tax id
  // line already.
  pushCustomerNifLine(block, order, width);
  return block;
}

export function buildSubscriptionInformation(order: Order, width: number): Bytes[] {
  // An order without a subscriber yields an empty list, which can be spread without a check.
  const subscriber = order.requestSubscriptionSubscriber;
  if (!subscriber) return [];
  return [ALIGN.LEFT, ...rule(width), ...columnLine(texts.word_membership, subscriber.subscription?.name, width)];
}

/** Where the guests sit. */
export function buildTableSessionHeader(session: RestaurantTableSession | null, width: number): Bytes[] {
  const table = session?.restaurantTable;
  const floor = table?.floorPlan?.name?.trim() ?? '';
  // A table without a label is named by its id.
  const place = table?.label || table?.id;
  const customer = session?.customerLabel?.trim() ?? '';
  // With neither floor nor table, the customer label is the one thing left to print, and without
  // it there is no line at all.
  if (!floor && !place) return customer ? [ALIGN.LEFT, ...textLine(customer)] : [];
  // Table 12 with the label Ana gives "#12 Ana" after the word for table. If only the floor is
  // known, the label takes the right column alone.
  const right = place ? `${texts.printer_table} #${place} ${customer}` : customer;
  return [ALIGN.LEFT, ...columnLine(floor, right, width)];
}

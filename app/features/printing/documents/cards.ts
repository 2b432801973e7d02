/*
 * Builds the printouts whose point is a code to scan: the slip for a new loyalty card, the sheet
 * with a link for bookings, and the gift cards and coupons of an order. The async builders read
 * the setting for codes first and then give frameDocument a function that writes for either way of
 * centring. buildPrintPlatformCards works without a frame and without waiting, so its blocks can
 * also stand inside another document.
 */
import { formatAmount } from '@/foundation/format/money';
import { formatPlatformCardNumber } from '@/foundation/format/names';
import { customer } from '@/foundation/texts/customers/customer';
import { textsOf } from '@/foundation/texts/Localization';
import { printer } from '@/foundation/texts/printers/printer';
import { transaction } from '@/foundation/texts/transactions/transaction';
import type { PrinterSize } from '@/models/devices/Printer';
import { type PlatformCard, PlatformCardType } from '@/models/loyalty/PlatformCard';
import type { Order } from '@/models/orders/Order';
import type { Bytes } from '../escpos/bytes';
import { PrinterCommand } from '../escpos/commands';
import { drawTextExtended } from '../escpos/text';
import { printPreferences } from '../preferences';
import { bold, centred, feed, rule } from './blocks';
import { frameDocument } from './frame';
import { buildReceiptQr, drawQr } from './receiptQr';

const texts = textsOf(customer, printer, transaction);

const { ALIGN, LINE_FEED } = PrinterCommand;

/** What a new member takes along: the code opens her card on any phone. */
export async function buildLoyaltyCardSlip(
  title: string,
  link: string,
  cardNumber: string | null | undefined,
  width: PrinterSize,
): Promise<Bytes[]> {
  // Awaited ahead, because write has to return its bytes at once.
  const raster = await printPreferences.qrAsImage();
  const caption = formatPlatformCardNumber(cardNumber).trim();
  // centred ends without a line feed, so each text needs one after it; without it the next text
  // would run on in the same line.
  const write = (emulate: boolean) => [
    ...bold(...centred(texts.customer_loyalty_card, width, emulate)),
    LINE_FEED,
    ...centred(title, width, emulate),
    LINE_FEED,
    ...buildReceiptQr(link, caption, width, emulate, raster, true, 2),
  ];
  return frameDocument(width, write, { head: null, hasFoot: false, feeds: 2 });
}

/** For the counter or the door: the code opens the page where customers book. */
export async function buildPrintWebPresenceQr(
  title: string,
  subtitle: string | null | undefined,
  link: string,
  width: PrinterSize,
): Promise<Bytes[]> {
  const raster = await printPreferences.qrAsImage();
  // For a printer that cannot centre, alignment stays left and the link is padded with spaces;
  // otherwise the printer centres and the text stays unpadded. Doing both would shift it twice. A
  // code that comes back empty is filtered out, and the last ALIGN.LEFT keeps the centring from
  // reaching what follows.
  const write = (emulate: boolean) => [
    ...bold(...centred(title, width, emulate)),
    LINE_FEED,
    ...(subtitle?.trim() ? [...centred(subtitle, width, emulate), LINE_FEED] : []),
    LINE_FEED,
    emulate ? ALIGN.LEFT : ALIGN.CENTER, // for the link and the code
    ...drawTextExtended(link, width, emulate ? 'center' : 'left'),
    ...feed(2),
    ...[drawQr(link, width, emulate, raster, { moduleDots: 10 })].filter(code => code.length),
    LINE_FEED,
    ALIGN.LEFT,
  ];
  return frameDocument(width, write, { head: null, feeds: 4 });
}

export function buildPrintPlatformCards(
  cards: readonly PlatformCard[],
  width: PrinterSize,
  emulate: boolean,
  raster: boolean,
  order: Order,
): Bytes[] {
  // Leaves the printer centring where it can, which is why each card ends with ALIGN.LEFT.
  const line = (text: string) => [...centred(text, width, emulate), LINE_FEED];
  const isCoupon = ({ type }: PlatformCard) => type === PlatformCardType.COUPON;
  // A card without a balance still needs a currency, and takes that of the order.
  const worthOf = (card: PlatformCard) =>
    `${texts.word_balance}: ${formatAmount(card.balance?.currency ?? order.currency, card.getBalanceAmount())}`;
  // A coupon shows its label, any other card its balance. A card without a code keeps its text and
  // number but gets no code to scan, and an empty list of cards gives no bytes.
  return cards.flatMap(card => [
    ...rule(width),
    ...bold(...line(isCoupon(card) ? texts.printer_coupon : texts.transaction_tender_gift_card)),
    ...line(isCoupon(card) ? (card.label ?? '') : worthOf(card)),
    LINE_FEED,
    ...(card.code ? buildReceiptQr(card.generateQuickLookLink(), '', width, emulate, raster, false, 1) : []),
    ...line(formatPlatformCardNumber(card.cardNumber)),
    ALIGN.LEFT,
  ]);
}

/** Gift cards and coupons that an order has issued, to be given away. */
export async function buildPrintOrderPlatformCards(
  order: Order,
  cards: readonly PlatformCard[],
  width: PrinterSize,
): Promise<Bytes[]> {
  const raster = await printPreferences.qrAsImage();
  const write = (emulate: boolean) => [...buildPrintPlatformCards(cards, width, emulate, raster, order), LINE_FEED];
  return frameDocument(width, write, { head: order });
}

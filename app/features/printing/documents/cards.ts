import { formatAmount } from '@/foundation/format/money';
import { formatPlatformCardNumber } from '@/foundation/format/names';
import { customer } from '@/foundation/texts/customer';
import { textsOf } from '@/foundation/texts/Localization';
import { printer } from '@/foundation/texts/printer';
import { transaction } from '@/foundation/texts/transaction';
import type { PrinterSize } from '@/models/devices/Printer';
import { type PlatformCard, PlatformCardType } from '@/models/loyalty/PlatformCard';
import type { Order } from '@/models/orders/Order';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { Bytes } from '../escpos/bytes';
import { PrinterCommand } from '../escpos/commands';
import { inPrintLanguage } from '../escpos/paperText';
import { drawText, drawTextExtended } from '../escpos/text';
import { printPreferences } from '../preferences';
import { bold, centred, closing, feed, opening, rule } from './blocks';
import { buildPrintUser } from './footer';
import { buildHeaderInformation } from './header';
import { buildReceiptQr, drawQr } from './receiptQr';

const texts = textsOf(customer, printer, transaction);

const { ALIGN, LINE_FEED } = PrinterCommand;

const readPreferences = () => Promise.all([printPreferences.emulateCenter(), printPreferences.qrAsImage()]);
const userName = () => ApplicationManager.getInstance().getUser()?.getFullName() ?? '';

/** What a new member takes along: the code opens her card on any phone. */
export async function buildLoyaltyCardSlip(
  title: string,
  link: string,
  cardNumber: string | null | undefined,
  width: PrinterSize,
): Promise<Bytes[]> {
  const [emulate, raster] = await readPreferences();
  const caption = formatPlatformCardNumber(cardNumber).trim();
  return inPrintLanguage(() => [
    ...opening,
    ALIGN.CENTER,
    ...bold(drawText(texts.customer_loyalty_card)),
    LINE_FEED,
    drawText(title),
    LINE_FEED,
    ...buildReceiptQr(link, caption, width, emulate, raster, true, 2),
    ...closing(2),
  ]);
}

/** For the counter or the door: the code opens the page where customers book. */
export async function buildPrintWebPresenceQr(
  title: string,
  subtitle: string | null | undefined,
  link: string,
  width: PrinterSize,
): Promise<Bytes[]> {
  const [emulate, raster] = await readPreferences();
  const align = emulate ? ALIGN.LEFT : ALIGN.CENTER;
  return inPrintLanguage(() => [
    ...opening,
    ...bold(...centred(title, width, emulate)),
    LINE_FEED,
    ...(subtitle?.trim() ? [...centred(subtitle, width, emulate), LINE_FEED] : []),
    LINE_FEED,
    align,
    ...drawTextExtended(link, width, emulate ? 'center' : 'left'),
    ...feed(2),
    align,
    ...[drawQr(link, width, emulate, raster, { moduleDots: 10 })].filter(code => code.length),
    LINE_FEED,
    ALIGN.LEFT,
    ...buildPrintUser(userName(), width, emulate),
    ...closing(4),
  ]);
}

export function buildPrintPlatformCards(
  cards: readonly PlatformCard[],
  width: PrinterSize,
  emulate: boolean,
  raster: boolean,
  order: Order,
): Bytes[] {
  const line = (text: string) => [...centred(text, width, emulate), LINE_FEED];
  return cards.flatMap(card => [
    ...rule(width),
    ...bold(...line(card.type === PlatformCardType.COUPON ? texts.printer_coupon : texts.transaction_tender_gift_card)),
    ...line(
      `${texts.word_balance}: ${formatAmount(card.balance?.currency ?? order.currency, card.getBalanceAmount())}`,
    ),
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
  const [emulate, raster] = await readPreferences();
  const header = await buildHeaderInformation(order.userId, order.businessId, width, order.getOwnerName());
  return inPrintLanguage(() => [
    ...opening,
    ...header,
    ...buildPrintPlatformCards(cards, width, emulate, raster, order),
    LINE_FEED,
    ...buildPrintUser(userName(), width, emulate),
    ...closing(5),
  ]);
}

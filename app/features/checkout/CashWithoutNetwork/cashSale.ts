import { type TipInput, tipEntries } from '@/api/tips';
import { toMinor } from '@/features/draft/liteCart';
import { PrinterManager } from '@/features/printing/PrinterManager';
import { roundToTwoDecimals } from '@/foundation/format/money';
import { error } from '@/foundation/logs/errors';
import { sumOf, toAmount } from '@/models/amounts';
import { type Order, OrderPaymentStatus, OrderStatus } from '@/models/orders/Order';
import { Transaction, TransactionType } from '@/models/payments/Transaction';
import { TransactionTenderType } from '@/models/payments/TransactionTender';
import { asWritten } from '../asWritten';
import { LiteCheckoutManager, type PaidBill } from '../LiteCheckoutManager/LiteCheckoutManager';

export interface CashRequest {
  /** With its totals as cash pays them. */
  order: Order;
  /** What the customer gives on top. */
  tips?: readonly TipInput[];
  /** What was begun with it before the network went, as a save or a payment. */
  lostAct: string | null;
  /** What the customer had handed over by then: she is not asked for it again. */
  given?: number;
  /** Where several share the order, the bill of whoever pays now. */
  bill?: PaidBill;
}

const LETTERS = 'ABCDEFGHJKLMNPQRSTUVWXYZ';

const NUMBERS = LETTERS.length * 1000;

/** Each till begins somewhere else, and no number comes twice on the same evening. */
let last = Math.floor(Math.random() * NUMBERS);

/** What the customer is called by, and finds on her receipt: the cloud keeps it. With a network nobody counts like this. */
function newNumber() {
  last = (last + 1) % NUMBERS;
  return LETTERS[Math.floor(last / 1000)] + String(last % 1000).padStart(3, '0');
}

/** All that the customer has to hand over. */
export const dueOf = ({ order, tips }: CashRequest) =>
  roundToTwoDecimals(toAmount(order.total) + sumOf(tips, ({ amount }) => amount));

export const changeFor = (due: number | null, given: number) => Math.max(0, roundToTwoDecimals(given - toAmount(due)));

const inBackground = (operation: string, work: Promise<unknown>) =>
  work.catch(failure => error(`CashWithoutNetwork/${operation}`, failure));

/** Keeps the sale on this device, and only then opens the drawer. Answers the order as its receipt tells of it. */
export async function sellForCash(request: CashRequest, given: number): Promise<Order> {
  const { order, tips = [], lostAct, bill } = request;
  const total = dueOf(request);
  const numbered = order.id ? order : order.copyWith({ sequence: newNumber() });
  const payment = { cashMinor: toMinor(total), tenderedMinor: toMinor(given), tips: tipEntries(tips) };
  const kept = await LiteCheckoutManager.getInstance().keepSale(numbered, payment, lostAct, bill);
  inBackground('openDrawer', PrinterManager.getInstance().openDrawer('cash taken'));
  const createdAt = new Date(kept.createdAt);
  const { currency } = order;
  const tip = roundToTwoDecimals(total - toAmount(order.total));
  const paid = new Transaction().deserialize({
    type: TransactionType.SALE,
    status: 'completed',
    state: 'processed',
    currency,
    amount: total,
    change: changeFor(total, given),
    tenders: [{ type: TransactionTenderType.CASH, currency, amount: total }],
    createdAt,
  });
  return (order.id ? order : asWritten(numbered)).copyWith({
    orderStatus: OrderStatus.COMPLETED,
    paymentStatus: OrderPaymentStatus.COMPLETED,
    ...{ total, paid: total, tip: roundToTwoDecimals(toAmount(order.tip) + tip) },
    createdAt: order.createdAt ?? createdAt,
    transactions: [paid],
    kitchenTickets: kept.kitchenTickets ?? null,
  });
}

/** The kitchen gets its ticket in any case. Answers how to print the receipt where people are asked for it. */
export async function printSold(order: Order): Promise<(() => Promise<void>) | null> {
  const printer = PrinterManager.getInstance();
  const isSaid = (ask: () => Promise<boolean>) => ask().catch(() => false);
  const canPrint = await isSaid(printer.canPrintAutomatic);
  const asks = canPrint && (await isSaid(printer.needPrintDialog));
  if (canPrint && !asks) {
    inBackground('printOrder', printer.printOrder(order));
    return null;
  }
  inBackground('printOrderItemsFromTags', printer.printOrderItemsFromTags(order));
  return asks ? () => printer.printOrder(order) : null;
}

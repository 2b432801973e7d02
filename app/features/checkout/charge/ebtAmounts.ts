import { truncateToTwoDecimals as cut, resolveTax } from '@/foundation/format/money';
import { isDue, sumOf, toAmount } from '@/models/amounts';
import type { Json } from '@/models/Model';
import type { Order } from '@/models/orders/Order';
import type { OrderPaymentBill } from '@/models/orders/OrderPaymentBill';

/** What the part that costs so much in cash costs by card. */
export function cashToCardAmount(cashAmount: unknown, { allowCashDiscount, calculations }: Order) {
  const amount = Math.max(0, toAmount(cashAmount));
  const totals = calculations?.[0];
  if (allowCashDiscount !== true || !totals) return cut(amount);
  const rate = toAmount(totals.cashDiscountSettingDetails?.rate);
  if (rate > 0) return cut(amount * (1 + rate));
  const [card, cash] = [toAmount(totals.totalCard ?? totals.total), toAmount(totals.cashTotal)];
  return cut(cash > 0 && isDue(card - cash) ? (amount * card) / cash : amount);
}

/** What food benefits can still pay: of one bill, or of the order. */
export function getSnapEligibleRemainder(order: Order, bill?: OrderPaymentBill | null, totals?: Json | null) {
  const sources = [bill?.calculations?.[0], totals, order.calculations?.[0]];
  const eligible = toAmount(sources.find(source => source?.snapTotal !== undefined)?.snapTotal);
  return cut(Math.max(0, eligible - (bill ? 0 : toAmount(order.snapPaidAmount))));
}

/** The tax on all that food benefits can pay, at cash prices. They do not pay it. */
export function getSnapEligibleCashTax(order: Order | null) {
  const totals = order?.calculations?.[0];
  const eligible = toAmount(totals?.snapTotal);
  const tax = toAmount(totals?.taxCash ?? totals?.tax);
  const subtotal = toAmount(totals?.subtotalCash ?? totals?.subtotal);
  if (eligible > 0 && tax > 0) {
    const isPart = isDue(subtotal) && Math.abs(eligible - subtotal) > 0.02;
    return cut(isPart ? (tax * eligible) / subtotal : tax);
  }
  const food = (order?.products ?? []).filter(({ snapEligible }) => snapEligible === true);
  const rebuilt = sumOf(food, ({ price, taxRate, taxFixed, quantity, snapTaxExempted }) => {
    const each = resolveTax(price, taxRate, false, taxFixed).tax;
    return Math.max(0, each * toAmount(quantity) - toAmount(snapTaxExempted));
  });
  const rate = order?.allowCashDiscount === true ? toAmount(totals?.cashDiscountSettingDetails?.rate) : 0;
  return cut(rebuilt / (1 + Math.max(0, rate)));
}

/** What the customer saves in tax when food benefits pay so much. */
export function getSnapTaxForCashAmount(order: Order, cashAmount: unknown) {
  const [amount, most, tax] = [toAmount(cashAmount), getSnapEligibleRemainder(order), getSnapEligibleCashTax(order)];
  return amount > 0 && most > 0 && tax > 0 ? cut((Math.min(amount, most) / most) * tax) : 0;
}

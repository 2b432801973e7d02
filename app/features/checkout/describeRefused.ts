import { fromMinor } from '@/features/draft/liteCart';
import { formatDateHour } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import { inShop } from '@/foundation/format/shopDays';
import type { Json } from '@/models/Model';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import {
  chargedOf,
  elsewhereMinorOf,
  type LiteFailedCheckout,
  liteCheckoutErrorMessage,
} from './LiteCheckoutManager/LiteCheckoutManager';

const app = () => ApplicationManager.getInstance();

function sellerOf({ order, userId }: LiteFailedCheckout) {
  const id = order.sellerUserId ?? userId;
  return [app().getUser(), ...app().getProfessionalUsers()].find(user => user?.id === id)?.getFullName();
}

/** By what people tell a sale from others: its receipt's number, who sold it and when, and what. */
export function describeRefused(refused: LiteFailedCheckout) {
  const { order, totals, createdAt, failure } = refused;
  const write = (value: number) => formatAmount(order.currency ?? app().getCurrency(), value);
  const { cashMinor } = refused.payment;
  const elsewhereMinor = elsewhereMinorOf(refused);
  const onCard = chargedOf(refused).amount;
  const visits = (order.services ?? []).flatMap(({ serviceItems }: Json) => serviceItems ?? []);
  const lines: Json[] = [...(order.products ?? []), ...visits];
  const sold = lines.map(({ name, quantity = 1 }) => (Number(quantity) === 1 ? name : `${quantity} × ${name}`));
  return {
    amount: write(fromMinor(totals.totalMinor)),
    /** What its card has paid, if one has, and what of the rest lies in the drawer. */
    onCard: refused.paymentPayload && onCard ? write(onCard) : null,
    inCash: cashMinor > 0 ? write(fromMinor(cashMinor)) : null,
    /** What a terminal has taken that only people can ask to give it back. */
    elsewhere: elsewhereMinor > 0 ? write(fromMinor(elsewhereMinor)) : null,
    receipt: [order.sequence, sellerOf(refused), formatDateHour(inShop(createdAt))].filter(Boolean).join(' · '),
    sold: sold.join(', '),
    reason: liteCheckoutErrorMessage(failure),
  };
}

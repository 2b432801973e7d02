import { fromMinor } from '@/features/draft/liteCart';
import { formatDateHour } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import type { Json } from '@/models/Model';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { type LiteFailedCheckout, liteCheckoutErrorMessage } from './LiteCheckoutManager/LiteCheckoutManager';

const app = () => ApplicationManager.getInstance();

function sellerOf({ order, userId }: LiteFailedCheckout) {
  const id = order.sellerUserId ?? userId;
  return [app().getUser(), ...app().getProfessionalUsers()].find(user => user?.id === id)?.getFullName();
}

/** By what people tell a sale from others: its receipt's number, who sold it and when, and what. */
export function describeRefused(refused: LiteFailedCheckout) {
  const { order, totals, createdAt, failure } = refused;
  const amount = formatAmount(order.currency ?? app().getCurrency(), fromMinor(totals.totalMinor));
  const visits = (order.services ?? []).flatMap(({ serviceItems }: Json) => serviceItems ?? []);
  const lines: Json[] = [...(order.products ?? []), ...visits];
  const sold = lines.map(({ name, quantity = 1 }) => (Number(quantity) === 1 ? name : `${quantity} × ${name}`));
  return {
    amount,
    receipt: [order.sequence, sellerOf(refused), formatDateHour(createdAt)].filter(Boolean).join(' · '),
    sold: sold.join(', '),
    reason: liteCheckoutErrorMessage(failure),
  };
}

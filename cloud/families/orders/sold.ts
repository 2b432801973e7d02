import { sumOf, toAmount } from '@/models/amounts';
import { OrderPaymentStatus } from '@/models/orders/Order';
import { ServiceStatus } from '@/models/orders/Service';
import { shareOut } from '@/models/orders/shareOut';
import type { Records, Row } from '../../rest/records';
import { wantedLines } from './lines';
import { servicesOf, transactionsOf } from './refresh';

type Fields = Record<string, any>;

interface SoldLine {
  /** A visit counts on its day, the rest when it was ordered. */
  at: string;
  line: Fields;
  quantity: number;
  /** What it has come to, tips aside: less for whoever paid the price for cash. */
  amount: number;
  /** Who holds the appointment, or has sold the rest; where nobody is named, who has cashed it. */
  userId: number | null;
}

/** Orders of these states have sold something. */
export const SELLING = ['in-progress', 'completed'];

/** A visit may have a tip of its own that its total does not know. */
const withoutTip = ({ subtotal, discount, tax }: Fields) => toAmount(subtotal) - toAmount(discount) + toAmount(tax);

/** Lines cost what a card pays for them: who has paid the price for cash was asked for less. */
function chargedPart({ priced, ...order }: Row) {
  const asked = priced ? withoutTip(priced.card) : 0;
  return asked > 0 ? withoutTip(order) / asked : 1;
}

/** What was sold with an order: all that was ordered, less what came back. Visits that are only booked are not sold yet. */
export function soldLines(records: Records, order: Row): SoldLine[] {
  if (order.isGivenBack) return [];
  const isPaid = order.paymentStatus === OrderPaymentStatus.COMPLETED;
  const services = servicesOf(records, order.id).filter(
    ({ status }) => status === ServiceStatus.COMPLETED || (isPaid && status !== ServiceStatus.CANCELED),
  );
  const cashedBy = () => transactionsOf(records, order.id)[0]?.collectorUserId ?? null;
  const seller: number | null = order.sellerUserId ?? order.userId ?? cashedBy();
  const goods = (order.products ?? []).map((line: Fields) => ({
    at: order.createdAt,
    worth: withoutTip(line),
    userId: seller,
  }));
  const visits = services.flatMap(visit => {
    const prices = visit.serviceItems.map(({ price }: Fields) => toAmount(price));
    const [at, userId] = [visit.reservationDate ?? order.createdAt, visit.professionalUserId ?? seller];
    return shareOut(withoutTip(visit), prices).map(worth => ({ at, worth, userId }));
  });
  const sold = [...goods, ...visits];
  const charged = chargedPart(order);
  return wantedLines(records, order, services).flatMap(({ line, left }, place) => {
    const { worth, ...about } = sold[place];
    const amount = (worth * charged * left) / Number(line.quantity ?? 1);
    return left > 0 ? [{ ...about, line, quantity: left, amount }] : [];
  });
}

export const countUnits = (lines: readonly { quantity: number }[]) => sumOf(lines, ({ quantity }) => quantity);

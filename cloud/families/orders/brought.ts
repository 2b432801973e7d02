import { sumOf, toAmount } from '@/models/amounts';
import { shareOut } from '@/models/orders/shareOut';
import { groupBy } from '../../rest/groupBy';
import type { OwnerPath, Records, Row } from '../../rest/records';

type Fields = Record<string, any>;

/** The part of a payment that somebody has brought in. */
interface Brought {
  userId: number | null;
  part: Row;
}

const totalOf = (lines: readonly Fields[]) => sumOf(lines, ({ total }) => total);

/**
 * Who has brought in what of these payments, so that the team's parts add up to the whole: services count for whoever did
 * them, whoever took the money, and the rest for who has sold it.
 */
export function broughtIn(records: Records, owner: OwnerPath, moved: readonly Row[]): Brought[] {
  const paid = [...new Set(moved.flatMap(({ orderId }) => orderId ?? []))];
  const orders = new Map(records.find('orders', owner, { where: { id: paid } }).map(order => [order.id, order]));
  const visits = groupBy(
    records.find('services', owner, { where: { orderId: paid, status: { not: ['canceled'] } } }),
    ({ orderId }) => orderId,
  );
  return moved.flatMap(row => {
    const order = orders.get(row.orderId);
    const services = visits.get(row.orderId) ?? [];
    const seller: number | null = order?.sellerUserId ?? row.takenBack?.userId ?? row.collectorUserId ?? null;
    if (!totalOf(services)) return [{ userId: seller, part: row }];
    const done = groupBy(services, ({ professionalUserId }): number | null => professionalUserId ?? seller);
    const people = [...new Set([seller, ...done.keys()])];
    const weights = people.map(
      userId => totalOf(done.get(userId) ?? []) + (userId === seller ? totalOf(order?.products ?? []) : 0),
    );
    const amounts = shareOut(toAmount(row.amount), weights);
    const tenders = (row.tenders as Fields[]).map(tender => shareOut(toAmount(tender.amount), weights));
    return people.flatMap((userId, at) => {
      const own = row.tenders.map((tender: Fields, place: number) => ({ ...tender, amount: tenders[place][at] }));
      return weights[at] ? [{ userId, part: { ...row, amount: amounts[at], tenders: own } }] : [];
    });
  });
}

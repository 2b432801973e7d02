import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { sumOf, toAmount } from '@/models/amounts';
import { BalanceOperationType, BalanceType } from '@/models/loyalty/Balance';
import { clockOf } from '../../rest/clocks';
import type { OwnerPath, Records, Row } from '../../rest/records';
import { changeBalance, openBalance } from '../orders/ledger';

// The points of customers: a balance for each way to earn them, which are spent as one.

/** By the field of the programme that says how many there are. */
const KINDS = {
  pointsVisit: [BalanceType.CUSTOMER_LOYALTY_VISIT_BALANCE, BalanceOperationType.LOYALTY_VISIT],
  pointsOrder: [BalanceType.CUSTOMER_LOYALTY_ORDER_COUNT_BALANCE, BalanceOperationType.LOYALTY_ORDER_COUNT],
  pointsTotal: [BalanceType.CUSTOMER_LOYALTY_ORDER_AMOUNT_BALANCE, BalanceOperationType.LOYALTY_ORDER_AMOUNT],
} as const;
export type PointKind = keyof typeof KINDS;
export const POINT_KINDS = Object.keys(KINDS) as PointKind[];

const USUAL_DAYS = 365;

/** A house has one. */
export const programmeOf = (records: Records, owner: OwnerPath): Row | null =>
  records.list('loyalties', owner)[0] ?? null;

/** Several where two records of one customer became one. */
const balancesOf = (records: Records, owner: OwnerPath, customerId: number, kind: PointKind): Row[] =>
  records.list('balances', owner, { businessCustomerId: customerId, type: KINDS[kind][0] });

/** What has been there for too long. Points are spent in the order in which they came. */
function expiredOf(records: Records, owner: OwnerPath, balance: Row): number {
  const days = programmeOf(records, owner)?.pointsExpirationDays ?? USUAL_DAYS;
  if (!days || balance.amount <= 0) return 0;
  const end = clockOf(records, owner).days(-days).from;
  if (balance.createdAt >= end) return 0;
  const movements = records.find('balance-details', owner, { where: { balanceId: balance.id } });
  const given = sumOf(movements, ({ amount, createdAt }) => (amount > 0 && createdAt < end ? amount : 0));
  const taken = sumOf(movements, ({ amount }) => Math.max(0, -amount));
  return Math.min(balance.amount, Math.max(0, round(given - taken)));
}

/** What a customer has of each kind, without what has expired. */
export const pointBalances = (records: Records, owner: OwnerPath, customerId: number): Row[] =>
  POINT_KINDS.flatMap(kind => balancesOf(records, owner, customerId, kind))
    .map(balance => ({ ...balance, amount: round(balance.amount - expiredOf(records, owner, balance)) }))
    .filter(({ amount }) => amount > 0);

/** What a customer can spend now. */
export const pointsOf = (records: Records, owner: OwnerPath, customerId: number): number =>
  round(sumOf(pointBalances(records, owner, customerId), ({ amount }) => amount));

/** Whether she has got points for a visit today, other than with this order: there are some once a day. */
export const hasVisitedToday = (
  records: Records,
  owner: OwnerPath,
  customerId: number,
  orderId: number | null = null,
): boolean =>
  balancesOf(records, owner, customerId, 'pointsVisit').some(({ id }) =>
    records
      .find('balance-details', owner, {
        where: { balanceId: id, createdAt: clockOf(records, owner).days() },
      })
      .some(movement => movement.amount > 0 && (!orderId || movement.orderId !== orderId)),
  );

interface Cause {
  orderId?: number | null;
  createdAt?: string;
}

export function givePoints(
  records: Records,
  owner: OwnerPath,
  customerId: number,
  kind: PointKind,
  points: number,
  cause: Cause,
) {
  const [type, operationType] = KINDS[kind];
  const { createdAt = new Date().toISOString() } = cause;
  const balance =
    balancesOf(records, owner, customerId, kind)[0] ??
    openBalance(records, owner, { type, businessCustomerId: customerId, createdAt });
  changeBalance(records, balance.id, points, { operationType, ...cause });
}

/** How many were taken of each kind. */
export type Taken = Partial<Record<PointKind, number>>;

/** Takes as many as there are, and no more: first of the given kind. */
export function takePoints(
  records: Records,
  owner: OwnerPath,
  customerId: number,
  points: number,
  cause: Cause,
  first?: PointKind,
): Taken {
  let rest = points;
  const taken: Taken = {};
  for (const kind of [...POINT_KINDS].sort((one, other) => Number(other === first) - Number(one === first))) {
    const [, operationType] = KINDS[kind];
    for (const balance of balancesOf(records, owner, customerId, kind)) {
      const left = changeBalance(records, balance.id, -expiredOf(records, owner, balance), { operationType });
      const part = Math.min(rest, left);
      if (part <= 0) continue;
      changeBalance(records, balance.id, -part, { operationType, ...cause });
      taken[kind] = round((taken[kind] ?? 0) + part);
      rest = round(rest - part);
    }
  }
  return taken;
}

export const sumTaken = (taken: Taken) => round(sumOf(Object.values(taken), points => points));

/** Everybody begins again at nothing. */
export function restartPoints(records: Records, owner: OwnerPath) {
  for (const [type, operationType] of Object.values(KINDS))
    for (const { id, amount } of records.list('balances', owner, { type }))
      changeBalance(records, id, -toAmount(amount), { operationType });
}

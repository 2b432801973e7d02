import { toAmount } from '@/models/amounts';
import { shareOut } from '@/models/orders/shareOut';
import { asEarned, directionOf, MONEY_BACK, MONEY_IN, UNMOVED } from '@/models/payments/earned';
import type { OwnerPath, Records, Row } from '../../rest/records';
import type { Where } from '../../rest/search';

type Fields = Record<string, any>;

/** Payments, and what was later done with them, as far as their money counts. */
const MOVED: Where = {
  status: 'completed',
  type: [...MONEY_IN, ...MONEY_BACK],
  state: { not: UNMOVED },
  historyRecoveredUnapplied: { not: [true] },
};

/** Whoever has taken a payment or got a part of it, and whoever loses that again. */
const EARNS = 'collectorUserId|transfers[].userId';
const LOSES = 'takenBack.userId|takenBack.tips[].userId|takenBack.commissions[].userId';
/** Payments and refunds that somebody has to do with. */
export const CONCERNS = `${EARNS}|${LOSES}`;

/** A search for what has moved; for what one person has earned it takes two: who gives back for others loses nothing. */
const searchesOf = (where: Where, userId: number | null): Where[] =>
  userId
    ? [
        { ...MOVED, ...where, type: MONEY_IN, [EARNS]: userId },
        { ...MOVED, ...where, type: MONEY_BACK, [LOSES]: userId },
      ]
    : [{ ...MOVED, ...where }];

/** What has moved, the first first: `earnedIn` adds it up. */
export const findMoved = (records: Records, owners: OwnerPath | OwnerPath[], where: Where, userId: number | null) =>
  searchesOf(where, userId)
    .flatMap(search => records.find('transactions', owners, { where: search, order: 'createdAt' }))
    .sort((one, other) => one.createdAt.localeCompare(other.createdAt));

/** The same as it was earned: once, whoever pays for it later, or has paid ahead. */
export const findEarnings = (...search: Parameters<typeof findMoved>) => findMoved(...search).map(asEarned);

/** The newest of them, the newest first. */
export const findLastMoved = (
  records: Records,
  owners: OwnerPath[],
  where: Where,
  userId: number | null,
  limit: number,
) =>
  searchesOf(where, userId)
    .flatMap(search => records.find('transactions', owners, { where: search, order: '-createdAt', limit }))
    .sort((one, other) => other.createdAt.localeCompare(one.createdAt))
    .slice(0, limit);

/** The way of paying that a tender belongs to, as figures name it. */
export const wayOf = ({ type, customTypeId = null, customTypeName = null, cardExternalTerminal }: Fields): Fields => ({
  tenderType: type,
  customTypeId,
  customTypeName,
  ...(cardExternalTerminal && { cardExternalTerminal }),
});
export const isSameWay = (one: Fields, other: Fields) =>
  ['tenderType', 'customTypeId', 'cardExternalTerminal'].every(field => one[field] === other[field]);

/**
 * What a refund or void takes back: from whoever has taken the payment, and from those who got its tip. For goods that come
 * back, that is the service charge alone.
 */
export function takenBackFrom({ collectorUserId: userId, transfers }: Fields, tips: number, isForGoods: boolean) {
  const given = (transfers as Fields[]).filter(({ type, isAsked }) => type === 'tip' && (isAsked || !isForGoods));
  const weights = given.map(({ amount }) => toAmount(amount));
  const shares = shareOut(tips, weights);
  return { userId, tips: given.map((tip, at) => ({ userId: tip.userId ?? null, amount: shares[at] })) };
}

/** The tips and commissions of a payment by who gets them; below zero, what they lose again. */
export function sharesOf(row: Row): Fields[] {
  if (directionOf(row) > 0) return row.transfers;
  const { tips = [], commissions = [] } = row.takenBack ?? {};
  const lost = (type: string) => (share: Fields) => ({
    userId: share.userId,
    type,
    status: 'pending',
    amount: -share.amount,
  });
  return [...tips.map(lost('tip')), ...commissions.map(lost('commission'))];
}

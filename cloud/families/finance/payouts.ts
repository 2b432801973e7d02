import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { sumOf, toAmount } from '@/models/amounts';
import { MovementKind } from '@/models/finance/FinancialMovement';
import { MONEY_IN } from '@/models/payments/earned';
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { Refusal } from '../../http';
import { fullNameOf, publicPerson } from '../../identity/people';
import { type Call, missing, ownRecord, requireManager } from '../../rest/call';
import { groupBy } from '../../rest/groupBy';
import type { Period } from '../../rest/KeptDays';
import { type OwnerPath, ownerFields, type Records, type Row } from '../../rest/records';
import type { Answer } from '../../rest/who';
import { withSequences } from '../orders/sequences';
import { book, MOVEMENTS, openAccountOf } from './accounts';
import { dayAround, isLoose, namesOfShare, paymentOfShare, type Share, sharesOfDay, sharesOfPayment } from './shares';

// Pays out what payments have given to the team and to the business, each share once.

type Fields = Record<string, any>;

const DAY_MS = 24 * 60 * 60 * 1000;

const PAYOUTS = 'payouts';
const PARTS = 'payout-parts';
const DEBTS = 'payout-debts';

const refuse = (reason: string, message: string) => new Refusal(409, `payout/${reason}`, message);

/** Whole days of the shop, whichever clock has asked. */
function periodOf({ records, owner, query }: Pick<Call, 'records' | 'owner' | 'query'>): Period {
  const [from, to] = ['dateFrom', 'dateTo'].map(end => new Date(query.get(end) ?? Date.now()));
  if (Number.isNaN(+from) || Number.isNaN(+to)) throw new Refusal(400, 'request/invalid_field', 'Which days?');
  return { from: dayAround(records, owner, +from).from, to: dayAround(records, owner, +to).to };
}

type Open = Share & { remainder: number };

/** What nobody has been paid yet of some days. */
async function openShares({ records, owner }: Pick<Call, 'records' | 'owner'>, period: Period): Promise<Open[]> {
  const days = await records.eachDay('transactions', [owner], 'what is left of each share', period, (one, day) =>
    sharesOfDay(records, one, day),
  );
  const parts = new Map<number, number>();
  for (const [share, amount] of records.fieldsOf(PARTS, owner, ['share', 'amount'], {
    where: { earnedAt: { ...period, from: new Date(Date.parse(period.from) - DAY_MS).toISOString() } },
    order: 'earnedAt',
  }))
    parts.set(share, (parts.get(share) ?? 0) + amount);
  // What went back of a share is owed by itself, and the same day may earn more.
  for (const { share, amount } of records.list(DEBTS, owner))
    if (parts.has(share)) parts.set(share, parts.get(share)! - amount);
  const shares = days.flat();
  const paid = new Map(
    shares.flatMap(({ id }) => {
      const known = namesOfShare(id).flatMap(name => parts.get(name) ?? []);
      return known.length ? [[id, sumOf(known, amount => amount)]] : [];
    }),
  );
  // What went back of a day that was paid out is owed by itself.
  const lost = shares.filter(({ id, amount }) => amount < 0 && !paid.has(id));
  return takeOff(
    lost,
    shares.map(share => ({ ...share, remainder: round(share.amount - (paid.get(share.id) ?? 0)) })),
  ).filter(({ remainder }) => remainder > 0);
}

/** On a quiet day more may go back than comes in: there is less left of the others. */
function takeOff(lost: readonly Share[], open: readonly Open[]): Open[] {
  const rests = lost.map(({ userId, currency, amount }) => ({ userId, currency, amount: -amount }));
  return open.map(share => {
    let { remainder } = share;
    for (const rest of rests) {
      if (rest.userId !== share.userId || rest.currency !== share.currency) continue;
      const part = Math.max(0, Math.min(rest.amount, remainder));
      rest.amount = round(rest.amount - part);
      remainder = round(remainder - part);
    }
    return { ...share, remainder };
  });
}

// What has gone back after it was paid out -----------------------------------------------------------------------------

const debtsOf = (records: Records, owner: OwnerPath, userId: number | null, currency: string) =>
  records
    .list(DEBTS, owner, { currency })
    .filter(({ memberUserId, amount, settled }) => memberUserId === userId && amount !== settled);

const owedBack = (debts: readonly Row[]) => sumOf(debts, ({ amount, settled }) => amount - settled);

/** Brings what people owe in line with their shares, after something has changed about a payment, or others of its order. */
export function noteLostShares(records: Records, { id, orderId }: { id: number; orderId: number | null }) {
  const payments = orderId ? records.list('transactions', null, { orderId }) : [records.get('transactions', id)!];
  for (const payment of payments.filter(one => MONEY_IN.includes(one.type) || isLoose(one))) {
    const owner = records.ownerOf(payment.id)!;
    const { createdAt: earnedAt } = payment;
    const day = dayAround(records, owner, earnedAt);
    // The team's of this payment, and the business's own of its day, which has one for each currency.
    const parts = records.find(PARTS, owner, {
      where: { earnedAt: [earnedAt, ...namesOfShare(Date.parse(day.from)).map(one => new Date(one).toISOString())] },
      order: 'earnedAt',
    });
    for (const [share, own] of groupBy(parts, (one): number => one.share)) {
      const now = paymentOfShare(share) ? sharesOfPayment(records, payment).team : sharesOfDay(records, owner, day);
      const due = now.find(({ id }) => namesOfShare(id).includes(share))?.amount ?? 0;
      const amount = Math.max(0, round(sumOf(own, part => part.amount) - due));
      const [known] = records.list(DEBTS, owner, { share });
      const { memberUserId, currency } = records.get(PAYOUTS, own[0].payoutId)!;
      if (known) records.update(known, { amount });
      else if (amount) records.insert(DEBTS, owner, { share, memberUserId, currency, amount, settled: 0 });
    }
  }
}

// Reading --------------------------------------------------------------------------------------------------------------

/** The business itself has none. */
function namesOf(records: Records, rows: readonly Fields[], idOf: (row: Fields) => number | null) {
  const ids = [...new Set(rows.flatMap(row => idOf(row) ?? []))];
  const people = new Map(records.find('users', 'system', { where: { id: ids } }).map(user => [user.id, user]));
  return (row: Fields) => {
    const person = publicPerson(people.get(idOf(row)!) ?? null);
    return { firstName: person?.firstName ?? null, lastName: person?.lastName ?? null };
  };
}
const nameOf = (records: Records, payout: Row) =>
  namesOf(records, [payout], ({ memberUserId }) => memberUserId)(payout);

/** Everybody who has something open, for each currency. */
export async function openPeople(call: Pick<Call, 'records' | 'owner'>, period: Period) {
  const { records, owner } = call;
  const people = groupBy(await openShares(call, period), ({ userId, currency }) => `${userId} ${currency}`);
  const open = [...people.values()].map(shares => ({ ...shares[0], remainder: sumOf(shares, one => one.remainder) }));
  const debts = groupBy(records.list(DEBTS, owner), ({ memberUserId, currency }) => `${memberUserId} ${currency}`);
  const nameOfPerson = namesOf(records, open, ({ userId }) => userId);
  return open
    .map(({ userId, currency, remainder }) => ({
      ...{ target: userId ? 'member' : 'business', userId, currency, ...nameOfPerson({ userId }) },
      remainder: round(remainder - owedBack(debts.get(`${userId} ${currency}`) ?? [])),
    }))
    .filter(({ remainder }) => remainder > 0)
    .sort((one, other) => Number(!one.userId) - Number(!other.userId) || other.remainder - one.remainder);
}

export const listOverview: Answer = async call => ({ people: await openPeople(call, periodOf(call)) });

const payeeOf = ({ target, memberUserId }: Fields) => (target === 'member' ? Number(memberUserId) : null);

/** What is open of one person, and what comes off it. */
export const listOpen: Answer = async call => {
  const { records, owner, query } = call;
  const userId = payeeOf(Object.fromEntries(query));
  const wanted = query.get('currency');
  const open = (await openShares(call, periodOf(call))).filter(
    one => one.userId === userId && (!wanted || one.currency === wanted),
  );
  const [{ currency } = { currency: wanted ?? '' }] = open;
  return {
    transfers: withSequences(
      records,
      owner,
      open
        .filter(one => one.currency === currency)
        .map(({ id, type, orderId, remainder, earnedAt }) => ({ id, type, orderId, remainder, currency, earnedAt })),
    ),
    takenBack: owedBack(debtsOf(records, owner, userId, currency)),
  };
};

export const listHistory: Answer = ({ records, owner, query }) => {
  const { from, to } = periodOf({ records, owner, query });
  const page = { from: Number(query.get('from')) || 0, limit: Math.min(100, Number(query.get('limit')) || 25) };
  const payouts = records.find(PAYOUTS, owner, { where: { paidAt: { from, to } }, order: '-paidAt', ...page });
  const nameOfPayout = namesOf(records, payouts, ({ memberUserId }) => memberUserId);
  return { payouts: payouts.map(payout => ({ ...payout, ...nameOfPayout(payout) })) };
};

// Paying ---------------------------------------------------------------------------------------------------------------

/** Those of the day that a share of the business is about, read once for all of that day. */
function sharesAround({ records, owner }: Pick<Call, 'records' | 'owner'>, id: number, days: Map<string, Share[]>) {
  const day = dayAround(records, owner, id);
  if (!days.has(day.from)) days.set(day.from, sharesOfDay(records, owner, day));
  return days.get(day.from)!;
}

/** The share as it is now, with what is still open of it. */
function readShare(call: Pick<Call, 'records' | 'owner'>, id: number, days: Map<string, Share[]>): Open {
  const { records, owner } = call;
  const paymentId = paymentOfShare(id);
  const payment = paymentId ? records.getOwn(owner, 'transactions', paymentId) : null;
  if (paymentId && payment?.status !== 'completed') throw missing();
  const known = payment ? sharesOfPayment(records, payment).team : sharesAround(call, id, days);
  const share = known.find(one => one.id === id);
  if (!share) throw missing();
  const [paid, lost] = [PARTS, DEBTS].map(collection =>
    sumOf(
      namesOfShare(id).flatMap(name => records.list(collection, owner, { share: name })),
      ({ amount }) => amount,
    ),
  );
  return { ...share, remainder: round(share.amount - paid + lost) };
}

export interface Settlement {
  userId: number | null;
  lines: { id: number; amount: number }[];
  account?: Row | null;
  paidAt?: string;
}

/** Settles shares of one person. Whoever has been paid by somebody else meanwhile is not paid again. */
export function settle(call: Pick<Call, 'records' | 'owner'>, { userId, lines, account, paidAt }: Settlement): Row {
  const { records, owner } = call;
  if (!lines.length) throw refuse('empty', 'There is nothing to pay out');
  if (new Set(lines.map(({ id }) => id)).size < lines.length) throw refuse('twice', 'Each share is paid out once');
  const days = new Map<string, Share[]>();
  const shares = lines.map(({ id, amount }) => {
    const share = readShare(call, id, days);
    if (share.userId !== userId) throw missing();
    if (!(amount > 0) || round(amount) > share.remainder)
      throw refuse('amount', 'More than what is open: somebody may have paid it out already');
    return { ...share, amount: round(amount) };
  });
  const [{ currency }] = shares;
  if (shares.some(one => one.currency !== currency) || (account && account.currency !== currency))
    throw refuse('currency', 'One payout is in one currency');
  const whole = sumOf(shares, ({ amount }) => amount);
  let rest = whole;
  for (const debt of debtsOf(records, owner, userId, currency)) {
    const part = Math.min(rest, round(debt.amount - debt.settled));
    rest = round(rest - part);
    records.update(debt, { settled: round(debt.settled + part) });
  }
  const now = paidAt ?? new Date().toISOString();
  const payout = records.insert(PAYOUTS, owner, {
    ...ownerFields(owner),
    ...{ kind: userId ? 'member' : 'business', memberUserId: userId, currency, status: 'paid', paidAt: now },
    ...{ amount: rest, takenBack: round(whole - rest), financialAccountId: account?.id ?? null },
  });
  for (const { id, amount, earnedAt } of shares)
    records.insert(PARTS, owner, { payoutId: payout.id, share: id, amount, earnedAt });
  // The team is paid from an account; what the business has earned arrives there.
  if (account && rest > 0)
    book(call, account, {
      ...{ payoutId: payout.id, amount: rest, transactionDate: now },
      description: userId ? fullNameOf(records.get('users', userId)) : null,
      ...(userId
        ? { type: MovementKind.EXPENSE, direction: 'debit' }
        : { type: MovementKind.INCOME, direction: 'credit' }),
    });
  return payout;
}

export const createPayout: Answer = call => {
  const { body } = call;
  if (body.financialAccountId) requireManager(call, Permission.LAUNCHER_FINANCIAL_ACCOUNTS);
  const lines = ((body.lines ?? []) as Fields[]).map(({ transactionTransferId, amount }) => ({
    id: Number(transactionTransferId),
    amount: toAmount(amount),
  }));
  const account = body.financialAccountId ? openAccountOf(call, body.financialAccountId) : null;
  const payout = settle(call, { userId: payeeOf(body), lines, account });
  return { ...payout, ...nameOf(call.records, payout) };
};

/** Nobody has got that money after all: its shares are open again, what came off it is owed again, and no account knows it. */
export const voidPayout: Answer = call => {
  const { records, owner } = call;
  const payout = ownRecord(call, PAYOUTS, call.params.payoutId);
  const named = { ...payout, ...nameOf(records, payout) };
  if (payout.status === 'void') return named;
  const { id: payoutId, memberUserId, currency } = payout;
  for (const movement of records.list(MOVEMENTS, owner, { payoutId })) {
    openAccountOf(call, movement.financialAccountId);
    records.remove(movement.id);
  }
  for (const { id, share, amount } of records.list(PARTS, owner, { payoutId })) {
    records.remove(id);
    // What went back of a share is owed only as far as it was paid out.
    const [debt] = records.list(DEBTS, owner, { share });
    if (debt) records.update(debt, { amount: Math.max(0, round(debt.amount - amount)) });
  }
  // On whichever of them: people read what they come to.
  const debt = records.list(DEBTS, owner, { currency }).find(one => one.memberUserId === memberUserId);
  if (debt) records.update(debt, { settled: round(debt.settled - toAmount(payout.takenBack)) });
  return { ...named, ...records.update(payout, { status: 'void' }) };
};

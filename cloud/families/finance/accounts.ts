/*
 * Keeps the accounts of a business and the movements on them, and works out balances from both. No
 * balance is stored: it is the opening amount plus the posted movements, added up whenever an
 * account is shown. Requests are checked before `book` writes a movement, and a transfer is two
 * movements that point at each other through `pairId`. Movements that come from a bill or a payout
 * can be read here, but not edited or deleted.
 */
import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { readDay, writeDay } from '@/foundation/format/readDate';
import { sumOf, toAmount } from '@/models/amounts';
import { FinancialAccount, FinancialAccountType } from '@/models/finance/FinancialAccount';
import { FinancialMovement, MovementKind } from '@/models/finance/FinancialMovement';
import { Currency } from '@/models/places/Currency';
import { Refusal } from '../../http';
import { type Call, missing, ownRecord } from '../../rest/call';
import { clockOf } from '../../rest/clocks';
import { readAs } from '../../rest/fields';
import { type OwnerPath, ownerFields, type Records, type Row } from '../../rest/records';
import { requireName } from '../../rest/resources';
import type { Where } from '../../rest/search';
import type { Answer } from '../../rest/who';

// The accounts in which a business keeps its money, and what has moved there.

type Fields = Record<string, any>;

export const ACCOUNTS = 'financial-accounts';
export const MOVEMENTS = 'financial-movements';
const PAGE = 20;

/**
 * Only builds the refusal, which the caller has to throw. All of them answer with 409 and differ
 * by their reason.
 */
const refuse = (reason: string, message: string) => new Refusal(409, `finance/${reason}`, message);

// Balances -------------------------------------------------------------------------------------------------------------

/** What is owed on a card counts below zero, like whatever is taken from an account. */
const opens = ({ type, openingBalance }: Row) =>
  (type === FinancialAccountType.CREDIT_CARD ? -1 : 1) * toAmount(openingBalance);

/**
 * Amounts are stored above zero, and the direction alone decides the sign: a debit of 30 counts as
 * -30.
 */
const signed = ([amount, direction]: [number, string]) => (direction === 'credit' ? 1 : -1) * amount;

export interface Booked {
  /**
   * ISO text, which sorts by time when compared as a string; `balanceOf` relies on that.
   */
  at: string;
  amount: number;
}

/** What has changed an account, above zero what came in. */
export const bookedIn = (records: Records, owner: OwnerPath, accountId: number): Booked[] =>
  records
    .fieldsOf(MOVEMENTS, owner, ['amount', 'direction', 'transactionDate'], {
      where: { financialAccountId: accountId, status: 'posted' },
      order: 'transactionDate',
    })
    .map(([amount, direction, at]) => ({ at, amount: signed([amount, direction]) }));

/**
 * Cut from the text without making a date of it, so no time zone can move it: '2026-01-31' gives
 * '2026-01'.
 */
export const firstMonthOf = ({ openingDate }: Row): string => openingDate.slice(0, 7);

/** What it holds now, or did at the end of a month. Before its first one nobody knows of it. */
export function balanceOf(account: Row, booked: readonly Booked[], { month, next } = { month: '9999', next: '9999' }) {
  // `next` is where the following month begins and no longer counts. The default '9999' sorts
  // after the dates in use, so that without a month everything is included.
  const moved = sumOf(booked, ({ at, amount }) => (at < next ? amount : 0));
  // A card opened with 200 owed starts at -200, and a credit of 200 brings it to 0. For months
  // before the first one the opening amount is left out.
  return round((month >= firstMonthOf(account) ? opens(account) : 0) + moved);
}

/**
 * Adds the balance to a copy, so it does not get into the stored row. The movements are read again
 * for each account.
 */
const accountView =
  ({ records, owner }: Pick<Call, 'records' | 'owner'>) =>
  (account: Row): Row => ({ ...account, balance: balanceOf(account, bookedIn(records, owner, account.id)) });

// Accounts -------------------------------------------------------------------------------------------------------------

const known = (table: Record<string, string>, value: unknown) => Object.values(table).includes(value as string);

/** Those that are closed come last. */
export const listAccounts: Answer = call => {
  const rows = call.records.list(ACCOUNTS, call.owner).map(accountView(call));
  // Sorting is stable, so within the open and the closed accounts the order of the records stays.
  const isClosed = ({ status }: Row) => Number(status === 'closed');
  return { accounts: rows.sort((one, other) => isClosed(one) - isClosed(other)) };
};

/**
 * Expects fields that have already been read, not a raw body. Without a readable opening day the
 * account begins today by the clock of the shop, and a credit limit is kept for cards only.
 */
export function openAccount({ records, owner }: Pick<Call, 'records' | 'owner'>, sent: Fields): Row {
  const { type, use, currency, openingBalance, openingDate, creditLimit, name } = sent;
  requireName({ name });
  if (!known(FinancialAccountType, type) || !known(Currency, currency) || !['business', 'personal'].includes(use))
    throw refuse('account', 'That is no kind of account');
  return records.insert(ACCOUNTS, owner, {
    ...ownerFields(owner),
    ...{ name: name.trim(), type, use, currency, openingBalance: round(toAmount(openingBalance)), status: 'active' },
    openingDate: writeDay(readDay(openingDate)) ?? clockOf(records, owner).dayOf(),
    creditLimit: type === FinancialAccountType.CREDIT_CARD ? (creditLimit ?? null) : null,
    createdAt: new Date().toISOString(),
  });
}

export const createAccount: Answer = call => accountView(call)(openAccount(call, readAs(FinancialAccount, call.body)));

const accountOf = (call: Call) => ownRecord(call, ACCOUNTS, call.params.accountId);

/** Its currency and where it began stay: all that has happened since builds upon them. */
export const updateAccount: Answer = call => {
  const account = accountOf(call);
  // What was not sent keeps its present value, so a request may name a single field.
  const {
    name = account.name,
    use = account.use,
    creditLimit = account.creditLimit,
  } = readAs(FinancialAccount, call.body);
  requireName({ name });
  if (!['business', 'personal'].includes(use)) throw refuse('account', 'That is no kind of account');
  const isCard = account.type === FinancialAccountType.CREDIT_CARD;
  const changes = { name: name.trim(), use, ...(isCard && { creditLimit }) };
  return accountView(call)(call.records.update(account, changes));
};

/**
 * The row and its movements stay, so the balance can still be read; from then on `openAccountOf`
 * refuses the account.
 */
export const closeAccount: Answer = call =>
  accountView(call)(call.records.update(accountOf(call), { status: 'closed' }));

/** What it held at the end of each of the last months, from its first one on. */
export const listMonths: Answer = call => {
  const account = accountOf(call);
  // Read once and used for all the months, each of which cuts it off at its own end.
  const booked = bookedIn(call.records, call.owner, account.id);
  const months = clockOf(call.records, call.owner)
    .months(6)
    .filter(({ month }) => month >= firstMonthOf(account));
  return { months: months.map(one => ({ month: one.month, balance: balanceOf(account, booked, one) })) };
};

// Movements ------------------------------------------------------------------------------------------------------------

/** An account in which something can still be booked. */
export function openAccountOf(call: Call, id: unknown): Row {
  // Ownership comes first, so a stranger's account is not reported as closed.
  const account = ownRecord(call, ACCOUNTS, id);
  if (account.status === 'closed') throw refuse('closed', 'This account is closed');
  return account;
}

/** Writes down money that has moved. */
export const book = ({ records, owner }: Pick<Call, 'records' | 'owner'>, account: Row, fields: Fields): Row =>
  records.insert(MOVEMENTS, owner, {
    ...ownerFields(owner),
    ...{ financialAccountId: account.id, currency: account.currency, status: 'posted' },
    transactionDate: new Date().toISOString(),
    ...fields,
    amount: round(fields.amount),
    createdAt: new Date().toISOString(),
  });

const movementView = ({ records, owner }: Pick<Call, 'records' | 'owner'>) => {
  // The names are loaded once for a whole list. `pairId` is left out of the answer, and a row
  // without a counter account gets `null` as its name.
  const names = new Map(records.list(ACCOUNTS, owner).map(({ id, name }) => [id, name]));
  return ({ pairId, ...row }: Row): Row =>
    ({ ...row, counterAccountName: names.get(row.counterAccountId) ?? null }) as Row;
};

/**
 * A missing or unreadable start becomes 0 and a missing limit 20; a limit of 500 is cut to 100.
 */
const pageOf = ({ query }: Call) => ({
  from: Math.max(0, Number(query.get('from')) || 0),
  limit: Math.min(100, Number(query.get('limit')) || PAGE),
});

export const movementsWhere = (call: Call, where: Where, page = pageOf(call)) =>
  call.records.find(MOVEMENTS, call.owner, { where, order: '-transactionDate', ...page }).map(movementView(call));

/** The newest first. */
export const listMovements: Answer = call => ({
  transactions: movementsWhere(call, { financialAccountId: accountOf(call).id }),
});

function readMovement(call: Call): Fields {
  const { amount, type, description, status, transactionDate, counterAccountId } = readAs(FinancialMovement, call.body);
  // Rounded before the test, so 0.004 counts as nothing and is refused. The negated comparison
  // also catches what is not a number.
  if (!(round(toAmount(amount)) > 0)) throw refuse('amount', 'How much was it?');
  if (!known(MovementKind, type)) throw refuse('movement', 'That is no kind of movement');
  return {
    ...{ amount: round(amount), type, description: description?.trim() || null },
    direction: type === MovementKind.INCOME ? 'credit' : 'debit',
    status: status === 'pending' ? 'pending' : 'posted',
    transactionDate: new Date(transactionDate ?? Date.now()).toISOString(),
    counterAccountId: type === MovementKind.TRANSFER ? counterAccountId : null,
  };
}

/** Money between two accounts of one's own is written down at both, or at none. */
export function transfer(call: Pick<Call, 'records' | 'owner'>, from: Row, to: Row, fields: Fields): Row {
  if (from.id === to.id) throw refuse('same_account', 'It has to go to another account');
  if (from.currency !== to.currency) throw refuse('currency', 'Both accounts need the same currency');
  const common = { ...fields, type: MovementKind.TRANSFER };
  // The first side needs an id before the second can point at it, and only then can the first be
  // told of its pair. `direction` comes after the common fields, so it replaces the one that
  // `readMovement` has set.
  const out = book(call, from, { ...common, direction: 'debit', counterAccountId: to.id });
  const into = book(call, to, { ...common, direction: 'credit', counterAccountId: from.id, pairId: out.id });
  return call.records.update(out, { pairId: into.id });
}

export const createMovement: Answer = call => {
  const account = openAccountOf(call, call.params.accountId);
  const fields = readMovement(call);
  if (fields.type !== MovementKind.TRANSFER) return movementView(call)(book(call, account, fields));
  // The other account has to pass the same test: it must belong to the owner and still be open.
  return movementView(call)(transfer(call, account, openAccountOf(call, fields.counterAccountId), fields));
};

function editableMovement(call: Call): Row {
  const account = openAccountOf(call, call.params.accountId);
  const row = ownRecord(call, MOVEMENTS, call.params.movementId);
  // A movement of another account is treated as not found, even if the same owner has it.
  if (row.financialAccountId !== account.id) throw missing();
  // Changing it here would leave the bill or the payout saying something else than the account.
  if (row.expenseId || row.payoutId) throw refuse('booked', 'This follows from a payment');
  return row;
}

/** Both sides of a transfer change together; from where to where it went stays. */
export const updateMovement: Answer = call => {
  const { records, owner } = call;
  const row = editableMovement(call);
  // Type, direction and counter account are taken out, so that what remains can be written to both
  // sides of a transfer unchanged.
  const { type, direction, counterAccountId, ...fields } = readMovement(call);
  const isTransfer = row.type === MovementKind.TRANSFER;
  // Refused both ways: a single movement has no pair, and a transfer turned into income would
  // leave one behind.
  if (isTransfer !== (type === MovementKind.TRANSFER)) throw refuse('movement', 'A transfer stays one');
  if (!isTransfer) return movementView(call)(records.update(row, { ...fields, type, direction }));
  const pair = records.getOwn(owner, MOVEMENTS, row.pairId);
  if (pair) records.update(pair, fields);
  return movementView(call)(records.update(row, fields));
};

export const deleteMovement: Answer = call => {
  const row = editableMovement(call);
  // The other side goes too, or its account would keep money that has not left anywhere.
  if (row.pairId) call.records.remove(row.pairId);
  call.records.remove(row.id);
  return { action: 'deleted' };
};

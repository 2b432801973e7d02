/*
 * Links a business to its practice bank, stores the bank's lines and ties them to expenses and
 * card batches. Connecting stores one connection and synchronises at once: lines not yet known are
 * stored, and matching then suggests links for them. A suggested link ends as matched or rejected,
 * and a person can also tie a line to an expense by hand. Both ways of matching an expense go
 * through payWith before the link is written as matched, so that the payment and the link agree.
 * What is read back are stored lines joined with their links, while account balances are asked of
 * the bank each time.
 */
import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { sumOf, toAmount } from '@/models/amounts';
import { ExpensePaymentType, ExpenseStatus } from '@/models/documents/values';
import { activeLink, DIZIZOV_PERIODS } from '@/models/finance/bankRecords';
import { FinancialAccountType, FinancialAccountUse } from '@/models/finance/FinancialAccount';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { Refusal } from '../http';
import { type Call, missing, ownRecord } from '../rest/call';
import { clockOf } from '../rest/clocks';
import type { Family } from '../rest/family';
import { groupBy } from '../rest/groupBy';
import { ownerFields, type Row } from '../rest/records';
import { type Answer, byManager } from '../rest/who';
import { LINES, LINKS, suggest } from './banking/matching';
import { addPayment, bookPayment } from './expenses/expense';
import { ACCOUNTS } from './finance/accounts';

// The partner bank of a business, as far as there is one to ask: shops that practise have one, all others none yet.

const CONNECTIONS = 'bank-connections';
/**
 * Caps a page of activity, the list of candidates and the items of the queue.
 */
const MOST = 200;

const notLinked = () => new Refusal(409, 'dizizov/invalid_credentials', 'No bank is linked');

// The link --------------------------------------------------------------------------------------------------------------

const connectionOf = ({ records, owner }: Call): Row | null => records.list(CONNECTIONS, owner)[0] ?? null;

/**
 * For answers that make no sense without a bank. The plain connection route doesn't use it and
 * answers with an empty object instead.
 */
function requireConnection(call: Call): Row {
  const connection = connectionOf(call);
  if (!connection) throw notLinked();
  return connection;
}

/** The link says an address, too, which anybody may have written there: it is compared, and never called. */
const connect: Answer = call => {
  const { records, owner, body, practice } = call;
  if (!practice.bank.accepts(owner, body))
    throw new Refusal(400, 'dizizov/wow_link_invalid', 'No bank knows this link');
  // Linking again returns the connection that is there, without a second record and without
  // fetching lines.
  const known = connectionOf(call);
  if (known) return known;
  const { name: merchantName, mask, id: externalId } = practice.bank.account(owner);
  const connection = records.insert(CONNECTIONS, owner, {
    ...ownerFields(owner),
    ...{ merchantName, mask, externalId, storeId: 'wow-partner', isPractice: true },
    createdAt: new Date().toISOString(),
  });
  // Must come after the insert, because each new line is stored with the id of the connection that
  // synchronise reads from the records.
  synchronise(call);
  return connection;
};

/** What was matched stays with the expenses; the lines go with the link. */
const disconnect: Answer = call => {
  const { records, owner } = call;
  // The review status goes with the lines. After linking again no externalId is known, so whatever
  // the bank tells comes in as new and pending.
  for (const collection of [CONNECTIONS, LINKS, LINES])
    for (const { id } of records.list(collection, owner)) records.remove(id);
  return { action: 'deleted' };
};

/** Takes over what the bank says now, and looks for what it belongs to. Known lines keep what people have said of them. */
export function synchronise(call: Pick<Call, 'records' | 'owner' | 'practice'>): number {
  const { records, owner, practice } = call;
  // A connection must exist before new lines arrive, since its id is read for each of them.
  const [connection] = records.list(CONNECTIONS, owner);
  const known = new Set(records.list(LINES, owner).map(({ externalId }) => externalId));
  // A line is recognised by its externalId alone. A known one is skipped whole, so neither its
  // amount nor its reviewStatus is written over, and running this twice adds nothing twice.
  const fresh = practice.bank.lines(owner).filter(({ externalId }) => !known.has(externalId));
  for (const line of fresh)
    records.insert(LINES, owner, {
      ...{ ...line, postedDate: line.transactionDate, status: 'posted', reviewStatus: 'pending' },
      financialAccountId: connection.id,
    });
  // Runs even when no line is new, because a bill or batch entered since the last time may belong
  // to an old line.
  suggest(records, owner);
  return fresh.length;
}

/** Whether the bank knows somebody else by this name. */
const findConflicts: Answer = ({ practice, owner, body }) => ({
  conflicts: practice.bank.serves(owner) ? practice.bank.conflictsOf(owner, String(body.nickName ?? '')) : [],
});

// Accounts and their lines ---------------------------------------------------------------------------------------------

/** Lines with what they belong to, by the names that people know: the number of a batch or bill, else whose bill it is. */
function lineViews({ records, owner }: Call, lines: readonly Row[]): Row[] {
  const own = new Set(lines.map(({ id }) => id));
  // Links, bills, batches and suppliers are each read once for the whole set of lines, not line by
  // line.
  const links = records.list(LINKS, owner).filter(({ lineId }) => own.has(lineId));
  const read = (collection: string, ids: number[]) => records.find(collection, owner, { where: { id: ids } });
  const idsOf = (type: string) => links.filter(one => one.entityType === type).map(({ entityId }) => entityId);
  const bills = read('expenses', idsOf('expense'));
  // A bill without a supplier yields an empty list, which flatMap drops, so no empty id is looked
  // up.
  const suppliers = new Map(
    read(
      'suppliers',
      bills.flatMap(({ supplierId }) => supplierId ?? []),
    ).map(({ id, name }) => [id, name]),
  );
  // Batches and bills share one map by id, so it counts on their ids being distinct; on a clash
  // the bill's name would win. An empty bill number falls through to the sequence, and that to the
  // supplier's name.
  const names = new Map<number, string | null>([
    ...read('batches', idsOf('batch')).map(({ id, sequenceNumber }) => [id, String(sequenceNumber)] as const),
    ...bills.map(one => [one.id, one.supplierBillNumber || one.sequence || suppliers.get(one.supplierId)] as const),
  ]);
  const byLine = groupBy(links, ({ lineId }) => lineId);
  // The lineId is dropped because the link is nested in its line. An entity that can't be found
  // gets the name null.
  const view = ({ lineId, ...link }: Row) => ({ ...link, entityName: names.get(link.entityId) ?? null });
  return lines.map(line => ({ ...line, links: (byLine.get(line.id) ?? []).map(view) }));
}
const lineView = (call: Call) => (line: Row) => lineViews(call, [line])[0];

const summary: Answer = call => {
  const { records, owner, query, practice } = call;
  const { id, externalReadAt, createdAt } = requireConnection(call);
  const account = practice.bank.account(owner);
  // Until somebody refreshes it, the outside account is shown as of the moment of linking.
  const outside = practice.bank.outsideAccount(owner, externalReadAt ?? createdAt);
  // The numbers stand in the order of DIZIZOV_PERIODS. An unknown or missing period gives index
  // -1, which is raised to 0 and so means one day.
  const days = [1, 7, 30, 365][Math.max(0, DIZIZOV_PERIODS.indexOf(query.get('period') as 'month'))];
  // The last day counts as one of the days: 1 gives days(0), and 30 gives days(-29).
  const from = clockOf(records, owner).days(1 - days).from;
  const moved = records.list(LINES, owner).filter(({ transactionDate }) => transactionDate >= from);
  // A line in the other direction adds 0, so both totals come from the same lines and are positive
  // sums of their amounts.
  const total = (wanted: string) =>
    round(sumOf(moved, ({ direction, amount }) => (direction === wanted ? toAmount(amount) : 0)));
  return {
    currency: account.currency,
    cashAvailable: round(account.availableBalance + outside.availableBalance),
    creditUsed: 0,
    moneyIn: total('credit'),
    moneyOut: total('debit'),
    accounts: [{ ...account, localId: id }, outside],
    pendingApplications: [],
  };
};

function activity(call: Call, { dateFrom, dateTo, page, limit }: Record<string, any>) {
  // The account is named by the id of the connection, which the summary gives out as localId; the
  // bank's own id isn't accepted here.
  if (Number(call.params.financialAccountId) !== requireConnection(call).id) throw missing();
  // A missing, zero or unreadable limit becomes 50 and one above 200 becomes 200; a page below 1
  // becomes 1.
  const [size, at] = [Math.min(MOST, Number(limit) || 50), Math.max(1, Number(page) || 1)];
  // Both bounds are inclusive and compared as text, and either may be left out.
  const found = call.records
    .list(LINES, call.owner)
    .filter(({ transactionDate: date }) => (!dateFrom || date >= dateFrom) && (!dateTo || date <= dateTo))
    .sort((one, other) => other.transactionDate.localeCompare(one.transactionDate));
  const data = lineViews(call, found.slice((at - 1) * size, at * size));
  return { data, total: found.length, page: at, limit: size };
}

/** What lies at other banks, the bank only asks about when somebody wants to know. */
const refreshBalance: Answer = call => {
  const { records, owner, params, practice } = call;
  const connection = requireConnection(call);
  const externalReadAt = new Date().toISOString();
  const account = practice.bank.outsideAccount(owner, externalReadAt);
  if (params.accountId !== account.id) throw missing();
  // Stored only once the id has proved right, so a wrong id leaves the old reading in place. From
  // here on the summary shows the account as of this moment.
  records.update(connection, { externalReadAt });
  return account;
};

const synchroniseActivity: Answer = call => {
  requireConnection(call);
  // Comes before the reading, so that the page returned already holds the new lines.
  const synced = synchronise(call);
  return { ...activity(call, call.body), synced };
};

// Matching -------------------------------------------------------------------------------------------------------------

const lineOf = (call: Call) => ownRecord(call, LINES, call.params.transactionId);

/**
 * A suggestion doesn't close a line; only a matched link does. The links have to be joined on
 * first, since the stored line doesn't carry them.
 */
function requireOpen(call: Call, line: Row) {
  if (activeLink(lineView(call)(line) as never)?.status === 'matched')
    throw new Refusal(409, 'dizizov/request_rejected', 'This line belongs to something already');
}

/**
 * The account of the business that the bank's lines are about, if it is kept here: its oldest current account in that
 * currency. What moved before its first day is part of what it began with.
 */
const accountOf = ({ records, owner }: Call, { currency, transactionDate }: Row): Row | null =>
  records
    .list(ACCOUNTS, owner, {
      type: FinancialAccountType.CHECKING,
      use: FinancialAccountUse.BUSINESS,
      status: 'active',
      currency,
    })
    .filter(({ openingDate }) => openingDate <= transactionDate)
    .sort((one, other) => one.id - other.id)[0] ?? null;

/**
 * What is still owed on a bill is paid with the line; whatever was paid by transfer before is that very payment. Either
 * way the money has left the account once.
 */
function payWith(call: Call, line: Row, expense: Row) {
  const { transactionDate: paymentDate, description: notes } = line;
  // With no fitting account the payment is still recorded, only without an account to take it
  // from.
  const financialAccountId = accountOf(call, line)?.id ?? null;
  const paymentType = ExpensePaymentType.BANK_TRANSFER;
  // The amount must be exactly that of the line: a transfer of 84 answers a line of 84, but not
  // one of 83.99.
  const payment = ((expense.transactions ?? []) as Row[]).find(
    one => one.paymentType === paymentType && one.amount === line.amount,
  );
  // A payment found here is never added again, and it is booked only if it has no account yet. An
  // expense that is not open and has no such payment is left unchanged.
  if (payment) {
    if (financialAccountId && !payment.financialAccountId) bookPayment(call, expense, payment, financialAccountId);
  } else if (expense.expenseStatus === ExpenseStatus.OPEN) {
    // Never more than is owed: a line of 100 pays 38.5 on a bill with 38.5 open, and a line of 30
    // pays 30 on it.
    const amount = Math.min(line.amount, round(expense.total - expense.paid));
    addPayment(call, expense, { amount, paymentType, paymentDate, notes, financialAccountId, isFromBank: true });
  }
}

const reconcileExpense: Answer = call => {
  const { records, owner, body } = call;
  const line = lineOf(call);
  requireOpen(call, line);
  // All refusals come before the first write, so a refused request leaves links and expense as
  // they were.
  const expense = ownRecord(call, 'expenses', body.expenseId);
  if (line.direction !== 'debit' || line.currency !== expense.currency)
    throw new Refusal(409, 'dizizov/request_rejected', 'This line cannot have paid that');
  // An expense takes one matched line by this way; suggested and rejected links don't stand
  // against it.
  const tied = records.list(LINKS, owner, { entityId: expense.id }).filter(({ status }) => status === 'matched');
  if (tied.length) throw new Refusal(409, 'dizizov/request_rejected', 'Another line has paid this expense');
  // The choice made by hand replaces open suggestions on both sides: those of this line for other
  // things, and those of other lines for this expense. Rejected links stay.
  for (const { id } of records.list(LINKS, owner, { lineId: line.id, status: 'suggested' })) records.remove(id);
  for (const { id } of records.list(LINKS, owner, { entityId: expense.id, status: 'suggested' })) records.remove(id);
  payWith(call, line, expense);
  // The difference is set to 0 even if the line and the bill differ, because the queue would
  // otherwise count the line as a discrepancy.
  records.insert(LINKS, owner, {
    ...{ lineId: line.id, entityType: 'expense', entityId: expense.id, expectedAmount: line.amount },
    ...{ amountDifference: 0, matchType: 'manual', status: 'matched' },
  });
  return lineView(call)(line);
};

const decide =
  (status: 'matched' | 'rejected'): Answer =>
  call => {
    const { records } = call;
    const link = ownRecord(call, LINKS, call.params.linkId);
    // Repeating a decision changes nothing. This stands before payWith, so confirming twice can't
    // pay twice.
    if (link.status === status) return link;
    // A decision is final here: a matched link can't be rejected, nor a rejected one confirmed.
    if (link.status !== 'suggested')
      throw new Refusal(409, 'dizizov/request_rejected', 'Somebody has decided that already');
    // Only expenses receive a payment; confirming a batch just changes the status of the link.
    if (status === 'matched' && link.entityType === 'expense')
      payWith(call, ownRecord(call, LINES, link.lineId), ownRecord(call, 'expenses', link.entityId));
    return records.update(link, { status });
  };

const ignore: Answer = call => {
  const line = lineOf(call);
  // A matched line can't be ignored. An ignored one leaves the queue but stays in the activity,
  // and later synchronising doesn't bring it back.
  requireOpen(call, line);
  return lineView(call)(call.records.update(line, { reviewStatus: 'ignored' }));
};

/** Bills that this line may have paid: those with as much open first. */
const listCandidates: Answer = call => {
  const { records, owner } = call;
  const line = lineOf(call);
  const open = records
    .list('expenses', owner, { expenseStatus: ExpenseStatus.OPEN })
    .filter(({ currency }) => currency === line.currency)
    .map(expense => {
      // With a total of 84 and 20 paid, 64 is pending; a line of 38.5 then differs by -25.5 and
      // would pay 38.5.
      const pendingAmount = round(toAmount(expense.total) - toAmount(expense.paid));
      return {
        expense,
        pendingAmount,
        amountDifference: round(line.amount - pendingAmount),
        paymentAmount: Math.min(line.amount, pendingAmount),
      };
    });
  // Sorted by distance, whichever side is larger, and cut only afterwards, so the nearest bills
  // are the ones kept.
  const nearest = open
    .sort((one, other) => Math.abs(one.amountDifference) - Math.abs(other.amountDifference))
    .slice(0, MOST);
  const supplierOf = ({ supplierId }: Row) => records.getOwn(owner, 'suppliers', supplierId);
  return {
    data: nearest.map(({ expense, ...one }) => ({ expense: { ...expense, supplier: supplierOf(expense) }, ...one })),
  };
};

const readQueue: Answer = call => {
  requireConnection(call);
  const lines = call.records
    .list(LINES, call.owner)
    .filter(({ reviewStatus }) => reviewStatus !== 'ignored')
    .sort((one, other) => other.transactionDate.localeCompare(one.transactionDate));
  const items = lineViews(call, lines).map(transaction => {
    const link = activeLink(transaction as never);
    // The difference is asked before the status, so even a matched link counts as a discrepancy if
    // its amounts differ.
    const state = !link
      ? 'unmatched'
      : link.amountDifference
        ? 'discrepancy'
        : link.status === 'matched'
          ? 'matched'
          : 'possible_match';
    return { transaction, link, state };
  });
  // Counted over all lines that aren't ignored, before the matched ones are taken out and the list
  // is cut, so the counts can add up to more than the items shown.
  const count = (state: string) => items.filter(one => one.state === state).length;
  const counts = {
    matched: count('matched'),
    possibleMatch: count('possible_match'),
    unmatched: count('unmatched'),
    discrepancy: count('discrepancy'),
  };
  // What is done needs nobody.
  return { counts, items: items.filter(({ link }) => link?.status !== 'matched').slice(0, MOST) };
};

const rescan: Answer = call => {
  requireConnection(call);
  // Also looks again for matches of old lines, which is why a bill entered after linking can turn
  // up in the queue.
  synchronise(call);
  return readQueue(call);
};

/**
 * Puts every route of this family behind the same permission, so a new route should be wrapped in
 * it too.
 */
const trusted = (answer: Answer) => byManager(BusinessRolePermissionsEnum.LAUNCHER_FINANCIAL_ACCOUNTS, answer);

/** The bank of a business, line by line, and what each has paid. */
export const banking: Family = {
  rules: {
    'GET DIZIZOV_BUSINESS_CONNECTION': trusted(call => connectionOf(call) ?? {}),
    // Shops that practise are handed the link that their bank would show them.
    'GET DIZIZOV_BUSINESS_PRACTICE_LINK': trusted(({ practice, owner }) => ({
      link: practice.bank.serves(owner) ? practice.bank.linkFor(owner) : null,
    })),
    'POST DIZIZOV_BUSINESS_CONNECTION': trusted(connect),
    'POST DIZIZOV_BUSINESS_CONNECT_CONFLICT_CHECK': trusted(findConflicts),
    'POST DIZIZOV_BUSINESS_BALANCE_REFRESH': trusted(refreshBalance),
    'DELETE DIZIZOV_BUSINESS_CONNECTION': trusted(disconnect),
    'GET DIZIZOV_BUSINESS_SUMMARY': trusted(summary),
    'GET DIZIZOV_BUSINESS_ACTIVITY': trusted(call => activity(call, Object.fromEntries(call.query))),
    'POST DIZIZOV_BUSINESS_ACTIVITY_SYNC': trusted(synchroniseActivity),
    'GET DIZIZOV_BUSINESS_TRANSACTION': trusted(call => lineView(call)(lineOf(call))),
    'GET DIZIZOV_BUSINESS_TRANSACTION_EXPENSE_CANDIDATES': trusted(listCandidates),
    'POST DIZIZOV_BUSINESS_TRANSACTION_IGNORE': trusted(ignore),
    'POST DIZIZOV_BUSINESS_TRANSACTION_RECONCILE_EXPENSE': trusted(reconcileExpense),
    'GET DIZIZOV_BUSINESS_RECONCILIATION': trusted(readQueue),
    'POST DIZIZOV_BUSINESS_RECONCILIATION_RESCAN': trusted(rescan),
    'POST DIZIZOV_BUSINESS_RECONCILIATION_CONFIRM': trusted(decide('matched')),
    'POST DIZIZOV_BUSINESS_RECONCILIATION_REJECT': trusted(decide('rejected')),
  },
};

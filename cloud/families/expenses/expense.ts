import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { readDay } from '@/foundation/format/readDate';
import { isDue, sumOf } from '@/models/amounts';
import { Expense, ExpensePayment } from '@/models/documents/Expense';
import { ExpensePaymentStatus, ExpensePaymentType, ExpenseStatus, ExpenseType } from '@/models/documents/values';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { Refusal } from '../../http';
import { type Call, missing, ownRecord, requireManager } from '../../rest/call';
import { clockOf } from '../../rest/clocks';
import { readAs } from '../../rest/fields';
import type { Row } from '../../rest/records';
import type { Answer } from '../../rest/who';
import { deviceProfileId } from '../deviceProfile';
import type { DocumentKind } from '../documents/document';
import { keepProducts } from '../documents/lines';
import { book, openAccountOf } from '../finance/accounts';
import { links } from '../orders/view';
import { bookGoods, returnGoods } from './stock';

type Fields = Record<string, any>;

const { DRAFT, OPEN, PAID } = ExpenseStatus;
const { PENDING, PARTIAL, COMPLETED } = ExpensePaymentStatus;

const refuse = (reason: string, message: string) => new Refusal(409, `expense/${reason}`, message);

/** The bin and the lot that a line names belong to its warehouse and its item. */
function requirePlace(call: Call, { itemId, warehouseId, inventoryBinId, inventoryLotId }: Fields) {
  if (itemId) ownRecord(call, 'items', itemId);
  if (warehouseId) ownRecord(call, 'warehouses', warehouseId);
  if (inventoryBinId && ownRecord(call, 'bins', inventoryBinId).warehouseId !== warehouseId) throw missing();
  if (inventoryLotId && ownRecord(call, 'lots', inventoryLotId).itemId !== itemId) throw missing();
}

/** What is left of a line whose item was deleted since: the bill stands as it was. */
const WITHOUT_ITEM = {
  ...{ itemId: null, trackInventory: false, allowedStock: false },
  ...{ warehouseId: null, inventoryBinId: null, inventoryLotId: null },
};

function readExpenseLines(call: Call, lines: Fields[], before: Row | null): Fields[] {
  return lines.map(line => {
    const known = before?.items?.find(({ lineKey }: Fields) => lineKey === line.lineKey);
    const { itemId } = line;
    const isGone = itemId && known?.itemId === itemId && !call.records.getOwn(call.owner, 'items', itemId);
    const read = { ...line, ...(isGone && WITHOUT_ITEM) };
    requirePlace(call, read);
    return { ...read, writtenTotal: line.writtenTotal ?? known?.writtenTotal ?? null };
  });
}

/** What it costs is known; for how much it is sold is not, so no till offers it until somebody has looked at it. */
function keepNewProducts(call: Call, row: Row): Row {
  const { records, owner } = call;
  const items = (row.items as Fields[]).map(line => {
    const [{ itemId }] = keepProducts(call, [line], row.currency);
    if (itemId && !line.itemId) {
      const product = records.getOwn(owner, 'items', itemId)!;
      records.update(product, { allowedPos: false, allowedOnline: false, allowedKiosk: false, costBaseMethod: 'last' });
    }
    return { ...line, itemId: itemId ?? null, addedToCatalog: !!itemId, addedToStock: line.trackInventory === true };
  });
  return records.update(row, { items });
}

/** Brings its state in line with what was paid. */
function settleExpense({ records }: Call, row: Row): Row {
  const paid = sumOf((row.transactions ?? []) as Row[], ({ amount }) => amount);
  const isPaid = !isDue(row.total - paid);
  if (paid > 0 && round(paid - row.total) > 0) throw refuse('paid_more', 'More than that has been paid already');
  return records.update(row, {
    paid,
    paymentStatus: isPaid ? COMPLETED : paid > 0 ? PARTIAL : PENDING,
    expenseStatus: isPaid ? PAID : OPEN,
    updatedAt: new Date().toISOString(),
  });
}

/** Its goods, their costs and its state follow from what it says. */
function follow(call: Call, row: Row): Row {
  if (!row.supplierId) throw refuse('supplier', 'Whose bill is it?');
  const kept = keepNewProducts(call, row);
  bookGoods(call, kept);
  return settleExpense(call, kept);
}

/** As lists show it. */
export const expenseRow = ({ records, owner }: Call) => {
  const link = links(records);
  return (row: Row): Row => ({ ...row, supplier: link('suppliers', row.supplierId, owner) });
};

/** What the business owes its suppliers. It begins to count once it is open, and ends when it is paid. */
export const expense: DocumentKind = {
  collection: 'expenses',
  model: Expense,
  numbers: 'expense-sequence',
  status: 'expenseStatus',
  fields: 'supplierId type supplierBillNumber ncf legalTipAmount invoiceDate dueDate notes revenueCenterId',
  amounts: ({ subtotal, tax, total }) => ({ subtotal, tax, total }),
  lines: readExpenseLines,
  prepare(call, fields, before) {
    if (fields.supplierId) ownRecord(call, 'suppliers', fields.supplierId);
    const since = {
      ...{ type: ExpenseType.SUPPLIES, paid: 0, paymentStatus: PENDING, transactions: [] },
      deviceProfileId: deviceProfileId(call, call.owner),
    };
    return { ...(!before && since), ...fields };
  },
  requireEditable(_, { expenseStatus }) {
    if (expenseStatus !== DRAFT && expenseStatus !== OPEN)
      throw refuse('not_editable', 'This expense can no longer be changed');
  },
  issued: follow,
  corrected: follow,
  requireCancelable(_, { expenseStatus, paid }) {
    if ((expenseStatus !== DRAFT && expenseStatus !== OPEN) || paid > 0)
      throw refuse('not_cancelable', 'What was paid can no longer be called off');
  },
  canceled(call, row) {
    returnGoods(call, row);
    return row;
  },
  view: call => {
    const read = expenseRow(call);
    const hasFiles = ({ id }: Row) =>
      call.records.list('expense-attachments', call.owner, { expenseId: id }).length > 0;
    return row => ({ ...read(row), attachments: hasFiles(row) });
  },
};

// Paying it -----------------------------------------------------------------------------------------------------------

/** People tell on which day they have paid, the bank also when. */
const momentOf = ({ records, owner }: Call, paidOn: string) =>
  paidOn.length > 10 ? new Date(paidOn).toISOString() : clockOf(records, owner).momentOf(readDay(paidOn)!);

/** What was paid from an account left it. */
function bookExpense(call: Call, { id: expenseId, currency, supplierId }: Row, { amount, ...payment }: Fields) {
  requireManager(call, BusinessRolePermissionsEnum.LAUNCHER_FINANCIAL_ACCOUNTS);
  const account = openAccountOf(call, payment.financialAccountId);
  if (account.currency !== currency) throw refuse('currency', 'The account is in another currency');
  book(call, account, {
    ...{ expenseId, amount, type: 'expense', direction: 'debit' },
    description: call.records.getOwn(call.owner, 'suppliers', supplierId)?.name ?? null,
    ...(payment.paymentDate && { transactionDate: momentOf(call, payment.paymentDate) }),
  });
}

/** Says afterwards which account a payment has left. */
export function bookPayment(call: Call, row: Row, payment: Fields, financialAccountId: number) {
  const booked = { ...payment, financialAccountId };
  bookExpense(call, row, booked);
  const transactions = (row.transactions as Row[]).map(one => (one.id === payment.id ? booked : one));
  call.records.update(row, { transactions });
}

/** One payment more. Whoever ties a line of a bank statement to an expense pays it with that, too. */
export function addPayment(call: Call, row: Row, sent: Fields): Row {
  const { amount, paymentType, paymentDate, notes, financialAccountId } = sent;
  if (row.expenseStatus !== OPEN) throw refuse('not_payable', 'Nothing is owed on this expense');
  if (!Object.values(ExpensePaymentType).includes(paymentType)) throw refuse('payment_type', 'How was it paid?');
  if (!(amount > 0) || isDue(amount - (row.total - row.paid)))
    throw new Refusal(409, 'payment/amount_exceeds_due', 'That is not what is due');
  const earlier: Row[] = row.transactions ?? [];
  const payment = {
    id: Math.max(0, ...earlier.map(({ id }) => id)) + 1,
    ...{ amount: round(amount), paymentType, paymentDate: paymentDate ?? null, notes: notes ?? null },
    financialAccountId: paymentType === ExpensePaymentType.BANK_TRANSFER ? (financialAccountId ?? null) : null,
    // The bank has told of it, and will not tell again.
    ...(sent.isFromBank && { isFromBank: true }),
    userId: call.caller.user.id,
    createdAt: new Date().toISOString(),
  };
  if (payment.financialAccountId) bookExpense(call, row, payment);
  return settleExpense(call, call.records.update(row, { transactions: [...earlier, payment] }));
}

export const payExpense: Answer = call => {
  const row = ownRecord(call, 'expenses', call.params.expenseId);
  return expense.view(call)(addPayment(call, row, readAs(ExpensePayment, call.body)));
};

/** What has counted keeps its number and is called off instead. */
export const deleteExpense: Answer = call => {
  const { records, owner } = call;
  const row = ownRecord(call, 'expenses', call.params.expenseId);
  if (row.expenseStatus !== DRAFT) throw refuse('not_deletable', 'Only a draft can be deleted');
  for (const { id } of records.list('expense-attachments', owner, { expenseId: row.id })) records.remove(id);
  records.remove(row.id);
  return { action: 'deleted' };
};

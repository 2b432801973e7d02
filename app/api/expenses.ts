/*
 * Handles what an owner buys: expenses with their lines, payments, numbering and attached papers,
 * and the suppliers behind them. Expenses and payments are turned into records first, which trims
 * texts, writes days and lists the fields that may travel, whereas suppliers and numbering
 * settings go out as given. Saving an expense and previewing its totals build their lines through
 * the same function, so the preview is worked out from what a save would send. Answers come back
 * as models, except for deletions, which answer nothing, and the preview, which gives totals and
 * arrived goods.
 */
import { writeDay } from '@/foundation/format/readDate';
import { Expense, type ExpenseLine, type ExpensePayment } from '@/models/documents/Expense';
import { Supplier } from '@/models/documents/Supplier';
import { SupplierInsights } from '@/models/documents/SupplierInsights';
import { ExpensePaymentType, type ExpenseStatus } from '@/models/documents/values';
import type { Json } from '@/models/Model';
import { ExpenseAttachment, ExpenseAttachmentType } from '@/models/orders/OrderAttachment';
import { ExpenseSequence } from '@/models/orders/OrderSequence';
import { ApiCore, type Id } from './core/ApiCore';
import { atOwner } from './core/address';
import { listOrNone, nothing, one, tolerantList } from './core/answers';
import { form, type Upload } from './core/forms';
import { pick } from './core/wire';
import { documentRecord, readTotals } from './documentRecord';
import { url } from './urls/expenses';

/** The server reads the whole paper. */
const READING_MS = 300_000;

/** What has come with a delivery note before its bill, in the unit of its stock. */
export interface ArrivedGoods {
  itemId: number;
  name: string;
  quantity: number;
}

/**
 * Takes the lines alone from documentRecord; its discounts are left behind.
 */
const itemsOf = (expense: Expense) => {
  // These fields are spread over the common line record, so this `trackInventory` wins. There it
  // also needs `addToInventory`: a line that is tracked but not added would be false, and goes out
  // as true here.
  const { items } = documentRecord(expense, (line: ExpenseLine) => ({
    ...pick(line, 'id', 'type', 'warehouseId', 'inventoryBinId', 'inventoryLotId'),
    trackInventory: line.trackInventory === true,
  }));
  return { items };
};

/**
 * " B-12 " becomes "B-12"; a text of nothing but spaces becomes null, because `||` also replaces
 * the empty text that trimming leaves.
 */
const textOrNone = (text: string | null) => text?.trim() || null;

/**
 * The status is part of the record, so saving an expense also sends the status that the given
 * object holds. An outdated object would send an outdated status.
 */
const expenseRecord = (expense: Expense) => ({
  ...pick(expense, 'supplierId', 'type', 'expenseStatus', 'currency', 'legalTipAmount', 'revenueCenterId'),
  supplierBillNumber: textOrNone(expense.supplierBillNumber),
  ncf: textOrNone(expense.ncf),
  invoiceDate: writeDay(expense.invoiceDate),
  dueDate: writeDay(expense.dueDate),
  notes: textOrNone(expense.notes),
  ...itemsOf(expense),
});

/**
 * The account is sent for a bank transfer only. A payment that still holds an account from an
 * earlier choice but is now of another type goes out with null.
 */
const paymentRecord = (payment: ExpensePayment) => ({
  ...pick(payment, 'amount', 'paymentType'),
  financialAccountId: payment.paymentType === ExpensePaymentType.BANK_TRANSFER ? payment.financialAccountId : null,
  paymentDate: writeDay(payment.paymentDate),
  notes: textOrNone(payment.notes),
});

/** What the business buys, and from whom. */
export class ExpensesApi extends ApiCore {
  searchExpenses(userId: Id, businessId: Id, filters: Json) {
    const address = atOwner(url.EXPENSE_USER_SEARCH, { userId, businessId });
    // The filters form the body, hence a POST for a search.
    return this.post(address, filters, tolerantList(Expense, 'expenses'));
  }

  retrieveExpense(userId: Id, businessId: Id, expenseId: Id) {
    return this.get(atOwner(url.EXPENSE_USER_RETRIEVE, { userId, businessId, expenseId }), one(Expense));
  }

  createExpense(userId: Id, businessId: Id, expense: Expense) {
    return this.post(atOwner(url.EXPENSE_USER_CREATE, { userId, businessId }), expenseRecord(expense), one(Expense));
  }

  updateExpense(userId: Id, businessId: Id, expenseId: Id, expense: Expense) {
    const address = atOwner(url.EXPENSE_USER_UPDATE, { userId, businessId, expenseId });
    // Sends the full record, lines included, and not just what has changed; the caller should
    // start from a complete expense.
    return this.put(address, expenseRecord(expense), one(Expense));
  }

  updateExpenseStatus(userId: Id, businessId: Id, expenseId: Id, expenseStatus: ExpenseStatus) {
    const address = atOwner(url.EXPENSE_USER_STATUS_UPDATE, { userId, businessId, expenseId });
    // Sends the status by itself, so the lines and other fields need not be at hand.
    return this.put(address, { expenseStatus }, one(Expense));
  }

  deleteExpense(userId: Id, businessId: Id, expenseId: Id) {
    return this.delete(atOwner(url.EXPENSE_USER_DELETE, { userId, businessId, expenseId }), nothing);
  }

  previewExpenseTotals(userId: Id, businessId: Id, expense: Expense) {
    const address = atOwner(url.EXPENSE_USER_PREVIEW_TOTALS, { userId, businessId });
    // Only the lines are sent, without supplier, currency or days. readTotals turns amounts into
    // numbers, so "12.50" becomes 12.5, and an empty answer gives zeros. Missing arrivals become
    // an empty list; the cast converts nothing, so their quantities stay as they came.
    return this.post(address, itemsOf(expense), body => ({
      ...readTotals(body),
      arrived: (body?.arrived ?? []) as ArrivedGoods[],
    }));
  }

  recordExpensePayment(userId: Id, businessId: Id, expenseId: Id, payment: ExpensePayment) {
    const address = atOwner(url.EXPENSE_USER_PAYMENT, { userId, businessId, expenseId });
    // Answers the whole expense instead of the payment, so the caller can replace the one it
    // holds.
    return this.post(address, paymentRecord(payment), one(Expense));
  }

  retrieveExpenseSequenceConfig(userId: Id, businessId: Id) {
    return this.get(atOwner(url.EXPENSE_USER_SEQUENCE, { userId, businessId }), one(ExpenseSequence));
  }

  updateExpenseSequenceConfig(userId: Id, businessId: Id, settings: Partial<ExpenseSequence>) {
    // Shares its address with the read above; PUT makes the difference, and the settings are sent
    // unfiltered.
    return this.put(atOwner(url.EXPENSE_USER_SEQUENCE, { userId, businessId }), settings, one(ExpenseSequence));
  }

  // Papers -------------------------------------------------------------------------------------------------------------

  /** Drafts an expense of what a photo or PDF says. */
  generateExpenseFromFile(userId: Id, businessId: Id, file: Upload) {
    const address = atOwner(url.EXPENSE_USER_FROM_FILE, { userId, businessId });
    // Waits up to 300,000 ms, which is five minutes, in place of the usual limit.
    return this.post(address, form({ file }), one(Expense), { timeout: READING_MS });
  }

  retrieveExpenseAttachments(userId: Id, businessId: Id, expenseId: Id) {
    const address = atOwner(url.EXPENSE_BUSINESS_ATTACHMENTS, { userId, businessId, expenseId });
    return this.get(address, listOrNone(ExpenseAttachment, 'attachments'));
  }

  createExpenseAttachment(
    userId: Id,
    businessId: Id,
    expenseId: Id,
    file: Upload,
    type: ExpenseAttachmentType = ExpenseAttachmentType.RECEIPT,
  ) {
    const address = atOwner(url.EXPENSE_BUSINESS_ATTACHMENTS, { userId, businessId, expenseId });
    // The type travels as a form field beside the file, and is a receipt unless the caller says
    // otherwise.
    return this.post(address, form({ file, type }), one(ExpenseAttachment));
  }

  deleteExpenseAttachment(userId: Id, businessId: Id, expenseId: Id, expenseAttachmentId: Id) {
    const values = { userId, businessId, expenseId, expenseAttachmentId };
    // The attachment is addressed through its expense, so both ids are needed.
    return this.delete(atOwner(url.EXPENSE_BUSINESS_ATTACHMENT_DELETE, values), nothing);
  }

  // Suppliers ----------------------------------------------------------------------------------------------------------

  searchSuppliers(userId: Id, businessId: Id, filters: Json) {
    const address = atOwner(url.SUPPLIER_USER_SEARCH, { userId, businessId });
    return this.post(address, filters, tolerantList(Supplier, 'suppliers'));
  }

  retrieveSupplier(userId: Id, businessId: Id, supplierId: Id) {
    return this.get(atOwner(url.SUPPLIER_USER_RETRIEVE, { userId, businessId, supplierId }), one(Supplier));
  }

  createSupplier(userId: Id, businessId: Id, supplier: Partial<Supplier>) {
    // No record is built here: what the object carries is sent, and texts are not trimmed as they
    // are for an expense.
    return this.post(atOwner(url.SUPPLIER_USER_CREATE, { userId, businessId }), supplier, one(Supplier));
  }

  updateSupplier(userId: Id, businessId: Id, supplierId: Id, supplier: Partial<Supplier>) {
    const address = atOwner(url.SUPPLIER_USER_UPDATE, { userId, businessId, supplierId });
    return this.put(address, supplier, one(Supplier));
  }

  deleteSupplier(userId: Id, businessId: Id, supplierId: Id) {
    return this.delete(atOwner(url.SUPPLIER_USER_DELETE, { userId, businessId, supplierId }), nothing);
  }

  retrieveSupplierInsights(userId: Id, businessId: Id) {
    // The address names no supplier, so the insights are asked for the owner as a whole.
    return this.get(atOwner(url.SUPPLIER_USER_INSIGHTS, { userId, businessId }), one(SupplierInsights));
  }
}

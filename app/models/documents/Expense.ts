import { Model } from '../Model';
import { DocumentLine, PayableDocument } from './BusinessDocument';
import { Supplier } from './Supplier';
import type { ExpensePaymentStatus, ExpensePaymentType, ExpenseStatus, ExpenseType } from './values';

/** A line of something bought, and where it went. */
export class ExpenseLine extends DocumentLine {
  type: string | null = null;
  addedToCatalog: boolean | null = null;
  addedToStock: boolean | null = null;
  allowedStock: boolean | null = null;
  /** What the supplier's paper says that it costs, where that was read. */
  writtenTotal: number | null = null;
  warehouseId: number | null = null;
  inventoryBinId: number | null = null;
  inventoryLotId: number | null = null;
}

/** What the business owes somebody else, often a supplier's bill. */
export class Expense extends PayableDocument<ExpenseLine> {
  static override nested = {
    supplier: () => Supplier,
    items: () => ExpenseLine,
    transactions: () => ExpensePayment,
  };
  static override wholeDays = ['dueDate', 'invoiceDate'];
  type: ExpenseType | null = null;
  expenseStatus: ExpenseStatus | null = null;
  paymentStatus: ExpensePaymentStatus | null = null;
  supplierId: number | null = null;
  supplier: Supplier | null = null;
  /** The number that the supplier gave the bill. */
  supplierBillNumber: string | null = null;
  /** The Dominican tax receipt of the bill. */
  ncf: string | null = null;
  legalTipAmount: number | null = null;
  invoiceDate: Date | null = null;
  /** What the supplier's paper says at its end, where that was read. */
  writtenTotal: number | null = null;
  /** Whom the paper names that nobody has written down yet. */
  writtenSupplier: { name: string | null; taxId: string | null } | null = null;
  transactions: ExpensePayment[] | null = null;
  /** The server keeps files with it. */
  attachments: boolean | null = null;
}

export class ExpensePayment extends Model {
  static override dates = ['createdAt'];
  static override wholeDays = ['paymentDate'];
  id: number | null = null;
  amount: number | null = null;
  paymentType: ExpensePaymentType | null = null;
  paymentDate: Date | null = null;
  notes: string | null = null;
  /** The account that a bank transfer left. */
  financialAccountId: number | null = null;
  createdAt: Date | null = null;
}

import {
  getExpensePaymentStatusAttributes,
  getExpenseStatusAttributes,
} from '@/foundation/captions/documentAttributes';
import { formatDateYear } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import { todayInShop } from '@/foundation/format/shopDays';
import type { Palette } from '@/foundation/palette';
import { expense as expenseTexts } from '@/foundation/texts/expense';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { isSameAmount, toAmount } from '@/models/amounts';
import type { Expense, ExpenseLine } from '@/models/documents/Expense';
import { type Supplier, SupplierType } from '@/models/documents/Supplier';
import { ExpensePaymentStatus, ExpenseStatus } from '@/models/documents/values';

const texts = textsOf(expenseTexts);

// What can be done with an expense, as the cloud holds it too ----------------------------------------------------------

const isOpen = ({ expenseStatus }: Expense) => expenseStatus === ExpenseStatus.OPEN;

export const canSubmit = ({ expenseStatus }: Expense) => expenseStatus === ExpenseStatus.DRAFT;
export const canEdit = (expense: Expense) => canSubmit(expense) || isOpen(expense);
export const canCancel = (expense: Expense) => canEdit(expense) && !(toAmount(expense.paid) > 0);
export const canPay = (expense: Expense) => isOpen(expense) && expense.getRemainingAmount() > 0;
export const canAttach = ({ expenseStatus }: Expense) =>
  expenseStatus !== ExpenseStatus.CANCELED && expenseStatus !== ExpenseStatus.VOID;

const isOverdue = (expense: Expense) => canPay(expense) && !!expense.dueDate && expense.dueDate < todayInShop();

/** Where it stands. What is open is told by what was paid of it. */
export function statesOf(expense: Expense, colors: Palette) {
  const { expenseStatus, paymentStatus } = expense;
  const state = isOpen(expense)
    ? getExpensePaymentStatusAttributes(paymentStatus ?? ExpensePaymentStatus.PENDING)
    : getExpenseStatusAttributes(expenseStatus);
  return [state, ...(isOverdue(expense) ? [{ text: texts.expense_overdue, color: colors.destructive }] : [])];
}

/** Until when it is to be paid, while that matters. */
export function describeDue(expense: Expense): { text: string; alert?: string } {
  const { dueDate } = expense;
  const date = formatDateYear(dueDate);
  if (isOverdue(expense)) return { text: '', alert: fillText(texts.expense_due_since, { date }) };
  if (dueDate && canPay(expense)) return { text: fillText(texts.expense_due_on, { date }) };
  const count = expense.getItemsCount();
  return { text: `${count} ${count === 1 ? texts.expense_item : texts.expense_items}` };
}

// What was read from a paper -------------------------------------------------------------------------------------------

/** What the paper says that a line costs, where that is something else. */
export function missOfLine({ writtenTotal, quantity, amount }: ExpenseLine, currency: Expense['currency']) {
  if (writtenTotal === null || isSameAmount(writtenTotal, toAmount(quantity) * toAmount(amount))) return null;
  return fillText(texts.expense_on_paper, { amount: formatAmount(currency, writtenTotal) });
}

/** What the paper says at its end, where the lines come to something else. */
export function missOfTotal({ writtenTotal, currency }: Expense, total: unknown) {
  if (writtenTotal === null || isSameAmount(writtenTotal, toAmount(total))) return null;
  const write = (amount: unknown) => formatAmount(currency, toAmount(amount));
  return fillText(texts.expense_misses_total, { written: write(writtenTotal), total: write(total) });
}

// What must be right before it is saved --------------------------------------------------------------------------------

const digitsOf = (text: string | null | undefined) => (text ?? '').replace(/\D/g, '').length;

/** As the tax office tells them apart: companies by nine digits, people by eleven. */
const hasTaxId = ({ type, taxId }: Supplier) =>
  (type === SupplierType.BUSINESS && digitsOf(taxId) === 9) || (type === SupplierType.PERSON && digitsOf(taxId) === 11);

/** Written as on the paper, with dashes and small letters. */
export const isNcf = (text: string) => /^[A-Z0-9]{11,19}$/.test(text.toUpperCase().replace(/[^A-Z0-9]/g, ''));

type Check = [isWrong: (expense: Expense, lines: readonly ExpenseLine[]) => unknown, text: () => string];

const CHECKS: Check[] = [
  [({ supplier }) => !supplier?.id, () => texts.expense_supplier_required],
  [(_, lines) => !lines.length, () => texts.expense_lines_required],
  [(_, lines) => lines.some(line => line.trackInventory && !line.warehouseId), () => texts.expense_select_warehouse],
  [
    (_, lines) => {
      const items = lines.flatMap(({ itemId }) => itemId ?? []);
      return new Set(items).size < items.length;
    },
    () => texts.expense_duplicate_item_line,
  ],
];

/** For businesses that tell the Dominican tax office what they buy. */
const DOMINICAN: Check[] = [
  [({ ncf }) => !isNcf(ncf!), () => texts.expense_ncf_invalid],
  [({ invoiceDate }) => !invoiceDate, () => texts.expense_invoice_date_required],
  [({ supplier }) => !hasTaxId(supplier!), () => texts.expense_supplier_tax_id_invalid],
];

/** The first thing that is wrong with it, in words. */
export function problemOf(expense: Expense, isDominican: boolean): string | null {
  const checks = isDominican && expense.ncf?.trim() ? [...CHECKS, ...DOMINICAN] : CHECKS;
  return checks.find(([isWrong]) => isWrong(expense, expense.items ?? []))?.[1]() ?? null;
}

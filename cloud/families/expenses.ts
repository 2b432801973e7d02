/*
 * Ties the requests about suppliers and expenses to the code that answers them, each behind
 * byManager and, except for the expense sequence, the trusted permission. Creating, updating,
 * changing status and retrieving go through the shared document functions, which get their expense
 * behaviour from the one expense object passed to them; previews, payments, deletion, drafts from
 * files and insights have answers of their own. The expenses resource is read-only, so an expense
 * is changed through the rules, where stock and payment state are kept in line. Attachments hang
 * on an expense by expenseId, and expenses refer to suppliers by supplierId.
 */
import { Expense } from '@/models/documents/Expense';
import { Supplier } from '@/models/documents/Supplier';
import { ExpenseAttachment } from '@/models/orders/OrderAttachment';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import type { Family } from '../rest/family';
import { byManager } from '../rest/who';
import { withCountries } from './accounts/references';
import { changeStatus, createDocument, retrieveDocument, updateDocument } from './documents/document';
import { issuedNumbers } from './documents/numbers';
import { previewExpense } from './expenses/arrived';
import { deleteExpense, expense, expenseRow, payExpense } from './expenses/expense';
import { draftFromFile } from './expenses/fromFile';
import { supplierInsights } from './expenses/insights';

/** Wages and rents are for those whom the business trusts with them. */
const trusted = BusinessRolePermissionsEnum.LAUNCHER_EXPENSES;

/** What the business buys, and from whom. */
export const expenses: Family = {
  rules: {
    'POST EXPENSE_BUSINESS_CREATE': byManager(trusted, createDocument(expense)),
    'PUT EXPENSE_BUSINESS_UPDATE': byManager(trusted, updateDocument(expense)),
    'PUT EXPENSE_BUSINESS_STATUS_UPDATE': byManager(trusted, changeStatus(expense)),
    'DELETE EXPENSE_BUSINESS_DELETE': byManager(trusted, deleteExpense),
    'GET EXPENSE_BUSINESS_RETRIEVE': byManager(trusted, retrieveDocument(expense)),
    'POST EXPENSE_BUSINESS_PREVIEW_TOTALS': byManager(trusted, previewExpense),
    'POST EXPENSE_BUSINESS_PAYMENT': byManager(trusted, payExpense),
    'POST EXPENSE_BUSINESS_FROM_FILE': byManager(trusted, draftFromFile),
    'GET SUPPLIER_BUSINESS_INSIGHTS': byManager(trusted, supplierInsights),
  },
  resources: {
    suppliers: byManager(trusted, {
      secret: true,
      model: Supplier,
      list: 'suppliers',
      search: ['name', 'email', 'taxId'],
      order: ['name', '-createdAt'],
      page: 50,
      neededBy: { expenses: 'supplierId' },
      // Suppliers share this helper with the accounts family, so a change to it there reaches them
      // too. The first argument is left unused because the supplier alone is enough here.
      prepare: (_, supplier) => withCountries(supplier),
    }),
    expenses: byManager(trusted, {
      secret: true,
      model: Expense,
      list: 'expenses',
      readOnly: true,
      search: ['sequence', 'supplierBillNumber', 'notes', 'supplierId>suppliers.name'],
      filters: [
        'paymentStatus',
        'expenseStatus',
        'type',
        'supplierId',
        'revenueCenterId',
        'deviceProfileId',
        'createdAt as date',
      ],
      asked: ['items[].itemId'],
      order: ['-createdAt'],
      page: 25,
      compose: expenseRow,
    }),
    'expense-attachments': byManager(trusted, {
      secret: true,
      model: ExpenseAttachment,
      list: 'attachments',
      unnamed: true,
      parent: 'expenseId',
      refs: { expenseId: 'expenses' },
      order: ['-createdAt'],
    }),
    'expense-sequence': byManager(issuedNumbers),
  },
};

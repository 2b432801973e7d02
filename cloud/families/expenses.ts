import { Expense } from '@/models/documents/Expense';
import { Quotation } from '@/models/documents/Quotation';
import { Supplier } from '@/models/documents/Supplier';
import { ExpenseAttachment } from '@/models/orders/OrderAttachment';
import type { Family } from '../rest/family';
import { byManager } from '../rest/who';
import { withCountries } from './accounts/references';
import { documentNumbers } from './entityOptions';

/** What the business buys and offers. Expenses and quotations themselves come with their totals. */
export const expenses: Family = {
  resources: {
    suppliers: byManager({
      model: Supplier,
      list: 'suppliers',
      search: ['name', 'email', 'taxId', 'contact'],
      order: ['name', '-createdAt'],
      page: 50,
      prepare: (_, supplier) => withCountries(supplier),
    }),
    expenses: byManager({
      model: Expense,
      list: 'expenses',
      secret: true,
      readOnly: true,
      search: ['reference', 'notes', 'supplierId>suppliers.name'],
      filters: ['paymentStatus', 'supplierId', 'revenueCenterId', 'createdAt as date'],
      order: ['-createdAt'],
      page: 25,
    }),
    'expense-attachments': byManager({
      model: ExpenseAttachment,
      list: 'attachments',
      unnamed: true,
      secret: true,
      parent: 'expenseId',
      refs: { expenseId: 'expenses' },
    }),
    quotations: byManager({
      model: Quotation,
      list: 'quotations',
      readOnly: true,
      filters: ['quotationStatus', 'requestCustomerId', 'createdAt as date'],
      order: ['-createdAt'],
      page: 25,
    }),
    'expense-sequence': byManager(documentNumbers),
    'quotation-sequence': byManager(documentNumbers),
  },
};

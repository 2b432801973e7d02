import { Invoice } from '@/models/documents/Invoice';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import type { Family } from '../rest/family';
import { byManager, inLauncher } from '../rest/who';
import { documentNumbers } from './entityOptions';

/** What customers owe in writing. Invoices are made by rules of their own. */
export const invoices: Family = {
  resources: {
    invoices: inLauncher(
      [BusinessRolePermissionsEnum.LAUNCHER_INVOICES],
      byManager({
        model: Invoice,
        list: 'invoices',
        readOnly: true,
        search: ['reference', 'requestCustomerId>customers.fullName'],
        filters: ['invoiceStatus', 'type', 'requestCustomerId', 'revenueCenterId', 'createdAt as date'],
        order: ['-createdAt'],
        page: 20,
      }),
    ),
    'invoice-sequence': byManager(documentNumbers),
  },
};

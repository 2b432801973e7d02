import type { Family } from '../rest/family';
import { byStaff } from '../rest/who';
import { orderComposer } from './orders/view';

/** Orders by the day and by what is asked for. */
export const orderLists: Family = {
  resources: {
    orders: byStaff({
      list: 'orders',
      readOnly: true,
      search: ['sequence', 'reference', 'requestCustomerId>fullName'],
      filters: [
        'id|sequence|reference as id',
        'createdAt',
        'orderStatus',
        'paymentStatus',
        'type',
        'total as amount',
        'revenueCenterId',
        'requestCustomerId',
        'sellerUserId',
      ],
      order: ['-createdAt'],
      page: 25,
      links: ['requestUserId', 'requestCustomerId'],
      views: { 'advanced-search': {} },
      compose: ({ records, owner }) => orderComposer(records, owner),
    }),
  },
};

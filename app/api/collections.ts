import { toAmount } from '@/models/amounts';
import { Customer } from '@/models/customers/Customer';
import { CollectionsInsights } from '@/models/documents/CollectionsInsights';
import { Invoice } from '@/models/documents/Invoice';
import type { Json } from '@/models/Model';
import { Order } from '@/models/orders/Order';
import { ApiCore, type Id } from './core/ApiCore';
import { atOwner } from './core/address';
import { one } from './core/answers';
import { url } from './urls/collections';

/** What one customer has bought on credit and finds on no invoice yet. */
export interface Uninvoiced {
  customer: Customer;
  orders: Order[];
  amount: number;
  /** What each order leaves to pay, by its number: a part of it may have been paid at once. */
  onCredit: Map<number, number>;
}

function readUninvoiced(body: Json): Uninvoiced {
  const { customer, orders, amount } = body.data ?? body;
  const entries: Json[] = Array.isArray(orders) ? orders : [];
  return {
    customer: new Customer().deserialize(customer ?? {}),
    orders: entries.map(one(Order)),
    amount: toAmount(amount),
    onCredit: new Map(entries.map(({ id, onCredit, total }) => [Number(id), toAmount(onCredit ?? total)])),
  };
}

/** What customers owe, and what is to be invoiced. */
export class CollectionsApi extends ApiCore {
  retrieveCollectionsInsights(userId: Id, businessId: Id) {
    return this.get(atOwner(url.COLLECTIONS_USER_INSIGHTS, { userId, businessId }), one(CollectionsInsights));
  }

  retrieveUninvoicedCollections(userId: Id, businessId: Id) {
    return this.get(atOwner(url.COLLECTIONS_USER_UNINVOICED, { userId, businessId }), one(CollectionsInsights));
  }

  retrieveUninvoicedCustomerOrders(userId: Id, businessId: Id, customerId: Id) {
    const address = atOwner(url.COLLECTIONS_USER_UNINVOICED_CUSTOMER, { userId, businessId, customerId });
    return this.get(address, readUninvoiced);
  }

  invoiceNow(userId: Id, businessId: Id, customerId: Id) {
    return this.post(atOwner(url.COLLECTIONS_USER_INVOICE_NOW, { userId, businessId }), { customerId }, one(Invoice));
  }
}

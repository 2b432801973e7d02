import { ConnectionManager } from '@/api/ConnectionManager';
import { OrdersApi } from '@/api/orders';
import { CustomerManager } from '@/features/draft/caches/CustomerManager/CustomerManager';
import { session } from '@/foundation/session';
import { Customer, CustomerType } from '@/models/customers/Customer';
import type { Order } from '@/models/orders/Order';
import type { PhoneNumber } from '@/models/places/PhoneNumber';

const SOME = 20;

/** Those who have this very number. Families share one. */
export async function findMembers(phoneNumber: PhoneNumber): Promise<Customer[]> {
  const digits = phoneNumber.getDigits();
  const found = await CustomerManager.getInstance().retrieveCustomers({ search: digits, limit: SOME });
  return found.filter(customer => customer.phoneNumber?.getDigits() === digits);
}

/** Somebody who collects points from now on. Nobody is asked whether she is somebody else with her number. */
export function addMember(fullName: string, phoneNumber: PhoneNumber): Promise<Customer> {
  const added = { fullName: fullName.trim(), phoneNumber, type: CustomerType.PERSON, default: false };
  return CustomerManager.getInstance().createCustomer(new Customer().copyWith(added), null, true);
}

export const mayCollect = ({ disableLoyalty, default: standsForMany }: Customer) =>
  disableLoyalty !== true && standsForMany !== true;

/** The order is hers from now on, and with it its points. */
export async function giveOrderTo(order: Order, customer: Customer): Promise<Order> {
  const client = ConnectionManager.getInstance(OrdersApi);
  const userId = session().getUser()?.id ?? null;
  const hers = await client.editOrderCustomerAtCheckout(userId, order.id, customer.referenceUserId, customer.id);
  return order.copyWith({
    requestCustomer: customer,
    requestCustomerId: customer.id,
    loyaltyReceiptPointsEarned: hers.loyaltyReceiptPointsEarned,
  });
}

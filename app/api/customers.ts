/*
 * Turns customers, vehicles and addresses into requests, and the answers back into models. A
 * writing method picks the fields that go out, fills an address template with ids, and hands both
 * to a verb inherited from `ApiCore` together with a reader for the answer. Customers travel as a
 * plain record, or as a form when a picture goes along. The one order that matters is in
 * `updateCustomer`, where the record has to be stored before the form is sent.
 */
import { writeDay } from '@/foundation/format/readDate';
import { Customer } from '@/models/customers/Customer';
import { UserVehicle } from '@/models/customers/UserVehicle';
import { CustomerSummary } from '@/models/insights/CustomerSummary';
import { Balance } from '@/models/loyalty/Balance';
import type { Json } from '@/models/Model';
import { Order } from '@/models/orders/Order';
import { Address } from '@/models/places/Address';
import { SubscriptionActivity } from '@/models/subscriptions/SubscriptionActivity';
import { SubscriptionSubscriber } from '@/models/subscriptions/SubscriptionSubscriber';
import { ApiCore, type Code, type Id } from './core/ApiCore';
import { at, atOwner } from './core/address';
import { list, listOrNone, nothing, one } from './core/answers';
import { form, type Upload } from './core/forms';
import { addressRecord, phoneRecord, pick } from './core/wire';
import { url } from './urls/customers';

/** `isForced`: it is meant, although the customer resembles another. */
const customerRecord = (customer: Customer, isForced: boolean) => ({
  ...pick(customer, 'referenceUserId', 'fullName', 'email', 'ownerType', 'taxReceiptType', 'type', 'taxId', 'notes'),
  ...pick(customer, 'disableLoyalty', 'creditProfileId', 'catalogMenuId', 'contact', 'sellerUserId'),
  phoneNumber: customer.phoneNumber && phoneRecord(customer.phoneNumber),
  dateOfBirth: writeDay(customer.dateOfBirth),
  default: customer.default === true,
  forceCreation: isForced,
});

/**
 * Builds on `customerRecord`, so a field added there reaches both ways of sending. Two fields are
 * taken out and put back in another shape: an email that is empty or missing becomes null, and
 * `disableLoyalty` becomes text, so true is sent as "true".
 */
const customerForm = (customer: Customer, file: Upload, isForced: boolean) => {
  const { disableLoyalty, email, ...fields } = customerRecord(customer, isForced);
  return form({ file, ...fields, email: email || null, disableLoyalty: String(disableLoyalty) });
};

const vehicleRecord = (vehicle: UserVehicle) => pick(vehicle, 'brand', 'model', 'year', 'licensePlate', 'color');
/**
 * Shared by the user's own, the public and the customer's vehicle lists, whose answers all use the
 * key `userVehicles`.
 */
const vehicles = list(UserVehicle, 'userVehicles');

/**
 * One answer carries the customer with everything around them, split here into models. The
 * vehicles come under `vehicles`, not `userVehicles`, so the reader above cannot serve here.
 */
const readExtended = (answer: Json) => ({
  customer: one(Customer)(answer.customer),
  summary: one(CustomerSummary)(answer.summary),
  orders: listOrNone(Order, 'orders')(answer),
  balances: listOrNone(Balance, 'balances')(answer),
  vehicles: listOrNone(UserVehicle, 'vehicles')(answer),
  subscriptions: listOrNone(SubscriptionSubscriber, 'subscriptions')(answer),
  subscriptionActivities: listOrNone(SubscriptionActivity, 'subscriptionActivities')(answer),
});

/** The people and companies that a business sells to, with their vehicles and addresses. */
export class CustomersApi extends ApiCore {
  /** Whom sales without a name belong to. */
  retrieveCustomerDefault(userId: Id, businessId: Id) {
    return this.get(atOwner(url.CUSTOMER_BUSINESS_RETRIEVE_DEFAULT, { userId, businessId }), one(Customer));
  }

  retrieveCustomerExtended(userId: Id, businessId: Id, customerId: Id) {
    return this.get(atOwner(url.CUSTOMER_BUSINESS_RETRIEVE_EXTENDED, { userId, businessId, customerId }), readExtended);
  }

  createCustomer(userId: Id, businessId: Id, customer: Customer, file?: Upload | null, isForced = false) {
    // A file switches to the form and its own address; null and undefined both stay with the plain
    // record. `isForced` is passed on, or a customer meant as a lookalike would lose that mark on
    // the way.
    if (file) return this.createCustomerExtended(userId, businessId, customer, file, isForced);
    const address = atOwner(url.CUSTOMER_BUSINESS_CREATE, { userId, businessId });
    return this.post(address, customerRecord(customer, isForced), one(Customer));
  }

  createCustomerExtended(userId: Id, businessId: Id, customer: Customer, file: Upload, isForced = false) {
    const address = atOwner(url.CUSTOMER_BUSINESS_CREATE_EXTENDED, { userId, businessId });
    return this.post(address, customerForm(customer, file, isForced), one(Customer));
  }

  /** A picture comes after the rest: a form cannot say what was emptied. */
  async updateCustomer(userId: Id, businessId: Id, customer: Customer, file?: Upload | null, isForced = false) {
    // The id is taken from the customer, who must therefore have one already; `customerRecord`
    // does not put it in the body.
    const address = atOwner(url.CUSTOMER_BUSINESS_UPDATE, { userId, businessId, customerId: customer.id });
    // Awaited before the form goes out: if this request fails, the method rejects and the picture
    // is not sent. If the form fails afterwards, this request has already succeeded, although the
    // caller sees a failure.
    const saved = await this.put(address, customerRecord(customer, isForced), one(Customer));
    // With a file, the caller gets the customer from the second answer and the first one is
    // dropped.
    return file ? this.updateCustomerExtended(userId, businessId, customer, file, isForced) : saved;
  }

  updateCustomerExtended(userId: Id, businessId: Id, customer: Customer, file: Upload, isForced = false) {
    const address = atOwner(url.CUSTOMER_BUSINESS_UPDATE_EXTENDED, { userId, businessId, customerId: customer.id });
    return this.put(address, customerForm(customer, file, isForced), one(Customer));
  }

  deleteCustomer(userId: Id, businessId: Id, customerId: Id) {
    // Shares its address template with updating; the HTTP verb alone tells the two apart.
    return this.delete(atOwner(url.CUSTOMER_BUSINESS_UPDATE, { userId, businessId, customerId }), nothing);
  }

  /** The others become one with the first, who stays. */
  mergeCustomers(userId: Id, businessId: Id, customerId: Id, customerIds: number[]) {
    // The customer who stays is named in the address, the ones to be absorbed in the body. With
    // `customerId` 5 and `customerIds` [8, 9], 5 remains.
    const address = atOwner(url.CUSTOMER_BUSINESS_MERGE, { userId, businessId, customerId });
    return this.post(address, { customerIds }, one(Customer));
  }

  // One's own vehicles -------------------------------------------------------------------------------------------------

  retrieveUserVehicles(userId: Id) {
    return this.get(at(url.USER_VEHICLE_RETRIEVE, { userId }), vehicles);
  }

  retrieveUserVehiclesPublic(userCode: Code) {
    // Finds the owner by code, so the caller needs no user id.
    return this.get(at(url.USER_VEHICLE_RETRIEVE_PUBLIC, { userCode }), vehicles);
  }

  createVehicle(userId: Id, vehicle: UserVehicle) {
    return this.post(at(url.USER_VEHICLE_CREATE, { userId }), vehicleRecord(vehicle), one(UserVehicle));
  }

  updateVehicle(userId: Id, vehicle: UserVehicle) {
    // The vehicle's id goes into the address, since `vehicleRecord` does not pick it for the body.
    const address = at(url.USER_VEHICLE_UPDATE, { userId, vehicleId: vehicle.id });
    return this.put(address, vehicleRecord(vehicle), one(UserVehicle));
  }

  deleteVehicle(userId: Id, vehicleId: Id) {
    return this.delete(at(url.USER_VEHICLE_DELETE, { userId, vehicleId }), nothing);
  }

  // A customer's vehicles ----------------------------------------------------------------------------------------------

  retrieveCustomerVehicles(userId: Id, businessId: Id, customerId: Id) {
    return this.get(atOwner(url.CUSTOMER_BUSINESS_VEHICLE_RETRIEVE, { userId, businessId, customerId }), vehicles);
  }

  createCustomerVehicle(userId: Id, businessId: Id, customerId: Id, vehicle: UserVehicle) {
    const address = atOwner(url.CUSTOMER_BUSINESS_VEHICLE_CREATE, { userId, businessId, customerId });
    return this.post(address, vehicleRecord(vehicle), one(UserVehicle));
  }

  updateCustomerVehicle(userId: Id, businessId: Id, customerId: Id, vehicle: UserVehicle) {
    const values = { userId, businessId, customerId, vehicleId: vehicle.id };
    return this.put(atOwner(url.CUSTOMER_BUSINESS_VEHICLE_UPDATE, values), vehicleRecord(vehicle), one(UserVehicle));
  }

  deleteCustomerVehicle(userId: Id, businessId: Id, customerId: Id, vehicleId: Id) {
    const values = { userId, businessId, customerId, vehicleId };
    return this.delete(atOwner(url.CUSTOMER_BUSINESS_VEHICLE_DELETE, values), nothing);
  }

  // Addresses: a customer's, or one's own without one ------------------------------------------------------------------

  retrieveCustomerAddresses(userId: Id, customerId: Id) {
    // Null and undefined both mean the user's own addresses. The test is against null rather than
    // for truth, so an id of 0 would still pick the customer's template. The three methods below
    // choose in the same way; if one differed, an address could be written to one place and looked
    // for in another.
    const template = customerId != null ? url.ADDRESS_CUSTOMER_RETRIEVE : url.ADDRESS_RETRIEVE;
    return this.get(at(template, { userId, customerId }), list(Address, 'addresses'));
  }

  createCustomerAddress(userId: Id, customerId: Id, address: Address) {
    const template = customerId != null ? url.ADDRESS_CUSTOMER_CREATE : url.ADDRESS_CREATE;
    return this.post(at(template, { userId, customerId }), addressRecord(address), one(Address));
  }

  updateCustomerAddress(userId: Id, customerId: Id, addressId: Id, address: Address) {
    const template = customerId != null ? url.ADDRESS_CUSTOMER_UPDATE : url.ADDRESS_UPDATE;
    return this.put(at(template, { userId, customerId, addressId }), addressRecord(address), one(Address));
  }

  deleteCustomerAddress(userId: Id, customerId: Id, addressId: Id) {
    const template = customerId != null ? url.ADDRESS_CUSTOMER_DELETE : url.ADDRESS_DELETE;
    return this.delete(at(template, { userId, customerId, addressId }), nothing);
  }
}

/*
 * These are the calls with which a shop keeps its customers, their cars, addresses, loyalty cards
 * and credit terms. A customer who is written passes `prepareCustomer`, which refuses duplicates
 * and then moves the default mark; once the change is made, `keepName` deals with those who are
 * gone. Changes to cars flow back into the customer as a list of plates. Calls for addresses that
 * name a person in their path take the owner from the customer instead, and the extended view
 * gathers all of it for reading.
 */
import { randomInt, randomUUID } from 'node:crypto';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { CreditProfile } from '@/models/customers/CreditProfile';
import { Customer, CustomerType } from '@/models/customers/Customer';
import { UserVehicle } from '@/models/customers/UserVehicle';
import { Address } from '@/models/places/Address';
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { Refusal } from '../http';
import { type Call, forbidden, hasRight, ownRecord, recordOf, requireManager } from '../rest/call';
import type { Family } from '../rest/family';
import { announce } from '../rest/feed';
import { readAs } from '../rest/fields';
import type { OwnerPath, Row } from '../rest/records';
import { addTo, type Resource } from '../rest/resources';
import { byManager, byStaff, inLauncher } from '../rest/who';
import { withCountries } from './accounts/references';
import { seenBy } from './balances/giftCardDesk';
import { balancesOn } from './balances/ownCards';
import { prepareProfile } from './collections/periods';
import { insightsOf, summaryOf } from './customers/figures';
import { mergeCustomers } from './customers/merge';
import { pointBalances } from './loyalty/points';
import { orderComposer } from './orders/view';
import { cardsOf, forgetCard } from './savedCards/cards';
import { activityComposer, asOfNow, isHeld, memberComposer } from './subscriptions/members';

/**
 * This limits the orders and activities that `readExtended` lists.
 */
const LAST = 10;

// Writing them down ----------------------------------------------------------------------------------------------------

/** Sales that name nobody go to one customer of each account. */
function keepOneDefault({ records, owner }: Call, customer: Record<string, any>) {
  // Taking the mark off a customer gives it to nobody else, so an account can be without a
  // default.
  if (customer.default !== true) return;
  for (const other of records.list('customers', owner, { default: 1 }))
    if (other.id !== customer.id) records.update(other, { default: false });
}

/** Whoever means it says so; families share a phone number. */
function refuseDuplicate({ records, owner }: Call, { id, taxId, email, phoneNumber }: Record<string, any>) {
  // Values are trimmed for the comparison alone; the customer is saved as sent. The keys also name
  // the field in the refusal.
  const told = { taxId: taxId?.trim(), email: email?.trim(), phone: phoneNumber?.digits };
  // The first match ends the search, so of a shared tax number and a shared email only the tax
  // number is reported.
  for (const [field, value] of Object.entries(told)) {
    // Without this, two customers who both have no email would count as duplicates.
    if (!value) continue;
    // A telephone is compared by its digits, without the country.
    const where = { [field === 'phone' ? 'phoneNumber.digits' : field]: value };
    // Whoever is being changed would otherwise be found as a duplicate of herself.
    const existingCustomer = records.find('customers', owner, { where }).find(other => other.id !== id);
    if (!existingCustomer) continue;
    const customerDuplication = { field, existingCustomerName: existingCustomer.fullName, existingCustomer };
    throw new Refusal(409, ErrorReferences.CUSTOMER_DUPLICATED, `Customer duplication on ${field}`, {
      customerDuplication,
    });
  }
}

/**
 * `forceCreation` is taken out here, so it steers the check and is not saved with the customer.
 */
function prepareCustomer(call: Call, { forceCreation, ...sent }: Record<string, any>) {
  // An owner such as `businesses/12` gives the kind `businesses` and the id 12. For any other kind
  // `ownerBusinessId` is null.
  const [kind, id] = call.owner.split('/');
  const ownerBusinessId = kind === 'businesses' ? Number(id) : null;
  const ownership = { ownerBusinessId, ownerUserId: sent.ownerUserId ?? call.caller.user.id };
  // For methods other than POST `origin` is false, and spreading that adds nothing, so a later
  // change leaves the key of the creation alone.
  const isNew = call.exchange.method === 'POST';
  // As with `announce`: whoever has missed the answer recognises her in any list.
  const origin = isNew && { creationKey: call.exchange.headers['x-tandrel-idempotency-key'] ?? null };
  // The order decides who wins: a sent `ownerType` replaces the default, while ownership and
  // origin replace whatever was sent for them.
  const customer = withCountries({ ownerType: 'professional', ...sent, ...ownership, ...origin });
  // `String` lets true and 'true' count alike; anything else, also nothing at all, leaves the
  // check on. It comes before `keepOneDefault`, so that a refusal is thrown before another
  // customer has lost the mark.
  if (String(forceCreation) !== 'true') refuseDuplicate(call, customer);
  keepOneDefault(call, customer);
  return customer;
}

/**
 * What a deleted customer has bought and booked still says her name; nothing else of her is kept. So only managers delete
 * one.
 */
function keepName(call: Call, { id, fullName }: Row) {
  const { records, owner } = call;
  // This also runs after changes that leave the customer in place, and then there is nothing to
  // keep.
  if (records.get('customers', id)) return;
  // The record is already gone at this point, so a refusal thrown here counts on the removal being
  // undone with it.
  requireManager(call);
  for (const card of cardsOf(records, { owner, customerId: id })) forgetCard(records, card);
  // The name is stored under the customer's own id, by which her orders still refer to her.
  records.place('former-customers', owner, id, { fullName });
}

/** Devices find customers by the plates of their cars. */
function keepPlates(call: Call, { customerId }: Row) {
  const { records, owner } = call;
  const customer = records.getOwn(owner, 'customers', customerId);
  // The customer may be gone, or belong to another owner; then there is no list to keep.
  if (!customer) return;
  // The plates are read anew from all her cars, so adding, changing and removing one need no
  // separate handling. A car with plate ABC 1234 and one without a plate give a list of one.
  const vehicles = records.list('customer-vehicles', owner, { customerId });
  const licensePlates = vehicles.map(vehicle => vehicle.licensePlate).filter(Boolean);
  // The call was about a vehicle, so the change to the customer has to be announced here. The
  // update runs first, and what it returns is what devices are told.
  announce(call, 'customer', 'updated', records.update(customer, { licensePlates }));
}

/** Without its car a membership would be good for any, and no camera would know the next one. */
function requireNoMembership({ records, owner }: Call, { id, customerId }: Row, isPart: boolean) {
  if (isPart) return;
  // A membership without details names no vehicle and does not stand in the way.
  const isNamed = ({ details }: Row) => details?.some((detail: Row) => detail.vehicleId === id);
  const members = records.list('subscribers', owner, { requestCustomerId: customerId });
  // The membership is brought up to the present before it is judged, so one that has run out by
  // now does not hold the car. Her other cars can go even while this one is held.
  if (members.some(member => isNamed(member) && isHeld(asOfNow(records, member))))
    throw new Refusal(409, 'vehicle/member', 'A membership is for this vehicle');
}

// Reading about them ---------------------------------------------------------------------------------------------------

/** Some members may choose customers and not read about them. */
function requireInsight({ records, caller, owner }: Call) {
  // This right takes something away from whoever has it. Those who also pass `hasRight` with no
  // permission named may read all the same.
  const isLimited = hasRight(records, caller, owner, Permission.LIMIT_CUSTOMER_INFORMATION);
  if (isLimited && !hasRight(records, caller, owner)) throw forbidden();
}

function readExtended(call: Call) {
  requireInsight(call);
  const { records, owner, params } = call;
  const customer = ownRecord(call, 'customers', params.customerId);
  const { id: customerId } = customer;
  // Shared by orders and activities, the newest first. The summary is not cut off in this way: a
  // customer with 14 orders has 14 in `totalOrders` and 10 in the list.
  const last = { where: { requestCustomerId: customerId }, order: '-createdAt', limit: LAST };
  return {
    customer,
    summary: summaryOf(call, customer),
    orders: records.find('orders', owner, last).map(orderComposer(records, owner)),
    balances: [
      ...balancesOn(records.list('platform-cards', owner, { customerId }).map(card => seenBy(call, card))),
      ...pointBalances(records, owner, customerId),
    ],
    vehicles: records.list('customer-vehicles', owner, { customerId }),
    subscriptions: records
      .list('subscribers', owner, { requestCustomerId: customerId })
      .map(memberComposer(records, owner)),
    subscriptionActivities: records.find('subscription-activities', owner, last).map(activityComposer(records, owner)),
  };
}

// Their addresses and cards --------------------------------------------------------------------------------------------

/** The address of such a call names a person, and the customer may be one of her business. */
function customerOf(call: Call): { customer: Row; owner: OwnerPath } {
  const customer = recordOf(call, 'customers', call.query.get('customerId'));
  // What hangs on a customer is stored under her owner, not under the person named in the path.
  return { customer, owner: call.records.ownerOf(customer.id)! };
}

function addressOf(call: Call): Row {
  const { customer, owner } = customerOf(call);
  const address = call.records.getOwn(owner, 'customer-addresses', call.params.addressId);
  // An address that does not exist and one of another customer get the same answer. Being of the
  // same owner is not enough.
  if (address?.customerId !== customer.id) throw new Refusal(404, 'request/not_found', 'There is no such address');
  return address;
}

function addAddress(call: Call) {
  const { customer, owner } = customerOf(call);
  // `customerId` comes after the body, so an address goes to the customer named in the query,
  // whatever the body says.
  return call.records.insert('customer-addresses', owner, {
    ...withCountries(readAs(Address, call.body)),
    customerId: customer.id,
  });
}

/** A customer has one card of her own, however often it is asked for; further ones belong to it. */
export function addLoyaltyCard(call: Call) {
  const { records, owner, body } = call;
  const { id: customerId } = ownRecord(call, 'customers', body.customerId);
  // Other kinds of cards lie in the same list, and must not be taken for her main one.
  const cards = records.list('platform-cards', owner, { customerId }).filter(({ type }) => type === 'loyalty');
  const main = cards.find(({ parentId }) => !parentId);
  // The first request makes the main card, and a second one returns it. With a `parentId` in the
  // body a further card is made even though there is a main one.
  if (main && !body.parentId) return main;
  // The sixteen digits stay a string: as a number, leading zeros would be lost and the last digits
  // could be rounded.
  const cardNumber = Array.from({ length: 16 }, () => randomInt(10)).join('');
  // The `parentId` that was sent serves as a sign alone. What is stored is the id of her main
  // card, or null if she has none, so cards do not form chains.
  return records.insert('platform-cards', owner, {
    type: 'loyalty',
    status: 'active',
    businessId: Number(owner.split('/')[1]),
    customerId,
    userId: body.userId ?? null,
    parentId: body.parentId ? (main?.id ?? null) : null,
    label: body.label ?? null,
    cardNumber,
    code: randomUUID(),
    createdAt: new Date().toISOString(),
  });
}

/** Everybody who is known by name, with their cars, addresses and terms. */
const customerRecords: Resource = {
  model: Customer,
  besides: { forceCreation: 'switch' },
  list: 'customers',
  copied: 'customer',
  search: ['fullName', 'email', 'phoneNumber.digits', 'taxId', 'contact'],
  filters: ['type', 'ownerType', 'createdAt', 'creditProfileId', 'catalogMenuId', 'sellerUserId'],
  order: ['fullName', '-createdAt'],
  asked: ['default'],
  page: 25,
  // Nobody is written down twice.
  links: ['default', 'taxId', 'email', 'phoneNumber.digits', 'referenceUserId'],
  refs: { creditProfileId: 'credit-profiles', catalogMenuId: 'menus' },
  ones: { default: { default: true } },
  prepare: prepareCustomer,
  changed: keepName,
};

/**
 * The sent values come last, so a caller may give another type than a person. It hands on the same
 * `customerRecords` that the customer calls use.
 */
export const addCustomer = (call: Call, sent: Record<string, unknown>): Row =>
  addTo(call, 'customers', customerRecords, { type: CustomerType.PERSON, ...sent });

/**
 * The wrapper around each entry decides who may call: merging, credit terms and the addresses that
 * belong to no customer take a manager, and the statistics name a launcher permission besides.
 */
export const customers: Family = {
  rules: {
    'GET CUSTOMER_BUSINESS_RETRIEVE_EXTENDED': byStaff(readExtended),
    'POST CUSTOMER_BUSINESS_MERGE': byManager(mergeCustomers),
    'GET BUSINESS_STATS_CUSTOMERS': inLauncher([Permission.LAUNCHER_CUSTOMERS], byStaff(insightsOf)),
    'GET ADDRESS_CUSTOMER_RETRIEVE': byStaff(call => {
      const { customer, owner } = customerOf(call);
      return { addresses: call.records.list('customer-addresses', owner, { customerId: customer.id }) };
    }),
    'POST ADDRESS_CUSTOMER_CREATE': byStaff(addAddress),
    'PUT ADDRESS_CUSTOMER_UPDATE': byStaff(call =>
      call.records.update(addressOf(call), withCountries(readAs(Address, call.body))),
    ),
    'DELETE ADDRESS_CUSTOMER_DELETE': byStaff(call => {
      // `addressOf` is evaluated first, so an address that is not this customer's is refused
      // before anything is removed.
      call.records.remove(addressOf(call).id);
      return { action: 'deleted' };
    }),
    'POST PLATFORM_CARD_LOYALTY_BUSINESS': byStaff(addLoyaltyCard),
  },
  resources: {
    customers: byStaff(customerRecords),
    'customer-vehicles': byStaff({
      model: UserVehicle,
      list: 'userVehicles',
      unnamed: true,
      parent: 'customerId',
      refs: { customerId: 'customers' },
      links: ['customerId'],
      requireRemovable: requireNoMembership,
      changed: keepPlates,
    }),
    'customer-addresses': byStaff({
      model: Address,
      list: 'addresses',
      unnamed: true,
      parent: 'customerId',
      refs: { customerId: 'customers' },
      links: ['customerId'],
      // `addAddress` treats countries in the same way, so an address is stored alike whichever
      // call brings it.
      prepare: (_, address) => withCountries(address),
    }),
    vehicles: byStaff({ model: UserVehicle, list: 'userVehicles', unnamed: true }),
    addresses: byManager({
      model: Address,
      list: 'addresses',
      unnamed: true,
      prepare: (_, address) => withCountries(address),
    }),
    'credit-profiles': byManager({
      model: CreditProfile,
      list: 'creditProfiles',
      prepare: prepareProfile,
      neededBy: { customers: 'creditProfileId' },
    }),
  },
};

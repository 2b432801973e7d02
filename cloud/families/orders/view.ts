/*
 * Builds the answers in which screens read orders, services and payments, joining stored rows with
 * the people, items, tables and totals that they refer to. A composer is made once for an owner
 * and then called for each row; the lookups it holds are shared between those calls, so a list
 * reads a person or an item once. Fields that serve only the bookkeeping are taken off on the way
 * out.
 */
import { publicPerson } from '../../identity/people';
import { timeZoneOf } from '../../rest/clocks';
import type { OwnerPath, Records, Row } from '../../rest/records';
import { itemComposer } from '../catalog/items';
import { collectorOf } from '../displays/handedPayments';
import { publicShop } from '../presence/storeTerms';
import { chosenCard } from '../savedCards/cards';
import { nameOfTable } from '../tables/tableRecords';
import { cashSettingOf, totalsRecord } from './price';
import { paymentStateOf, servicesOf, transactionsOf } from './refresh';

type Fields = Record<string, any>;
export type Composer = (row: Row) => Row;

/**
 * A collection without an entry here is passed on with its whole row, so one whose rows hold
 * private fields needs an entry.
 */
const shown: Record<string, (records: Records, row: Row | null) => Row | null> = {
  users: (_, user) => publicPerson(user),
  businesses: publicShop,
};

/** Reads each person, customer and business of an answer once. Customers are known to their own account only. */
export function links(records: Records) {
  const read = new Map<string, Row | null>();
  // A record that is gone from its collection is looked for among the former ones, so that old
  // orders still show their names. Without an owner no ownership is checked.
  return (collection: string, id: unknown, owner?: OwnerPath): Row | null => {
    if (!id) return null;
    const key = `${collection}/${id}`;
    // Asking with has rather than get also remembers a record that was not found, which is then
    // not read again.
    if (!read.has(key)) {
      const row = records.get(collection, Number(id)) ?? records.get(`former-${collection}`, Number(id));
      read.set(key, shown[collection]?.(records, row) ?? row);
    }
    // The owner is compared on every call, after the cache: a row read earlier without an owner is
    // still withheld from an account that does not own it.
    return owner && records.ownerOf(Number(id)) !== owner ? null : (read.get(key) ?? null);
  };
}

export function serviceComposer(records: Records, owner: OwnerPath): Composer {
  const link = links(records);
  const lines = linesComposer(records, owner);
  // Read with the first service and kept for the rest; an order without services never asks for
  // it.
  let timezone: string | undefined;
  return service => {
    const order = link('orders', service.orderId);
    return {
      ...service,
      // People come by the clocks there, wherever they book.
      timezone: (timezone ??= timeZoneOf(records, owner)),
      serviceItems: lines(service.serviceItems),
      paymentStatus: order?.paymentStatus === 'completed' ? 'completed' : null,
      // Whoever goes to a customer goes where the order is wanted.
      address: service.address ?? (service.type === 'on-site' ? order?.address : null) ?? null,
      professionalUser: link('users', service.professionalUserId),
      requestUser: link('users', service.requestUserId),
      customer: link('customers', service.customerId, owner),
      relatedPersonCustomer: link('customers', service.relatedPersonCustomerId, owner),
    };
  };
}

/** Gives lines their catalog items, with the tags that route them to printers and kitchens. */
function linesComposer(records: Records, owner: OwnerPath) {
  const compose = itemComposer(records, owner);
  const items = new Map<number, Row | null>();
  const itemOf = (id: number) => {
    if (!items.has(id)) {
      // Only an item of this owner is found. Anything else is kept as null, so the line remains
      // and merely lacks its item.
      const row = records.getOwn(owner, 'items', id);
      items.set(id, row && compose(row));
    }
    return items.get(id) ?? null;
  };
  // The three fields named here are dropped from each line, and a row without lines gives an empty
  // list.
  return (lines: Fields[] = []) =>
    lines.map(({ basePrice, agreed, madeElsewhere, ...line }) => ({
      ...line,
      item: line.itemId ? itemOf(line.itemId) : null,
    }));
}

/**
 * Only the label of a ticket goes out, and a line without tickets does not get the field at all.
 */
const withTickets = (line: Fields, tickets: Fields[] = []) => {
  const raffleTickets = tickets.filter(({ lineId }) => lineId === line.id).map(({ label }) => ({ label }));
  return raffleTickets.length ? { ...line, raffleTickets } : line;
};

/** An order as every screen reads it: whole, with its people and payments. */
export function orderComposer(records: Records, owner: OwnerPath): Composer {
  const link = links(records);
  const lines = linesComposer(records, owner);
  const service = serviceComposer(records, owner);
  // Both the member and the subscription must belong to the owner; without a member the answer is
  // null.
  const membership = (id: number | null) => {
    const member = link('subscribers', id, owner);
    return member && { ...member, subscription: link('subscriptions', member.subscriptionId, owner) };
  };
  return row => {
    // These fields and the two below are kept out of the answer. Everything else in the row goes
    // out, so a new internal field of an order has to be named here; priced and snapTotal are
    // still used for the totals.
    const { priced, snapTotal, snapTax, cashDiscountRefused, membershipUses, carriedTax, calledOff, ...fields } = row;
    const { raffleTickets, receiptFor, ...order } = fields;
    // This takes the stored row, not the shortened order. Where the order is split into bills,
    // each bill gets its own calculation below; otherwise there is one for the whole.
    const { settled, bills } = paymentStateOf(records, row);
    // Null means that no cash discount is allowed, which the answer shows as allowCashDiscount
    // false.
    const setting = cashSettingOf(records, owner, row);
    return {
      ...order,
      products: lines(order.products).map(line => withTickets(line, raffleTickets)),
      services: servicesOf(records, order.id).map(service),
      transactions: transactionsOf(records, order.id).map(transactionView),
      tableName: nameOfTable(records, order.restaurantTableSessionId),
      business: link('businesses', order.businessId),
      user: link('users', order.userId),
      requestUser: link('users', order.requestUserId),
      requestCustomer: link('customers', order.requestCustomerId, owner),
      paymentMethod: chosenCard(records, owner, order),
      requestSubscriptionSubscriber: membership(order.requestSubscriptionSubscriberId),
      allowCashDiscount: setting !== null,
      calculations: bills.length
        ? bills.map(({ bill, settled: own }) =>
            totalsRecord(bill.priced, own, { snapTotal: bill.snapTotal ?? 0, setting }),
          )
        : [totalsRecord(priced, settled, { snapTotal, setting })],
    } as Row;
  };
}

/**
 * Each call makes a new composer with empty lookups, which suits a single order; for a list, one
 * orderComposer should serve all the rows.
 */
export const orderView = (records: Records, owner: OwnerPath, order: Row): Row => ({
  ...orderComposer(records, owner)(order),
  collector: collectorOf(records, owner, order),
});

/** Payments without what only the cloud needs to recognise them. */
export const transactionView = ({
  onceKey,
  tipsToCome,
  takenBack,
  sharesGiven,
  calledOff,
  calledOffKinds,
  ...transaction
}: Row): Row => transaction as Row;

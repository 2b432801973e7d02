import type { Json } from '@/models/Model';
import type { Order } from '@/models/orders/Order';
import type { OrderDiscount } from '@/models/orders/OrderDiscount';
import type { OrderLine } from '@/models/orders/OrderLine';
import type { Service } from '@/models/orders/Service';

/** How far the server expands an order in its answer: with its lines, people and payments. */
export const ORDER_HYDRATE_MODE = 'full';
export const hydrated = { hydrate: ORDER_HYDRATE_MODE };

/** A record without the people, businesses and payments linked to it: the server knows them by their ids. */
const without = (record: { toJSON(): Json }, linked: readonly string[]): Json =>
  Object.fromEntries(Object.entries(record.toJSON()).filter(([field]) => !linked.includes(field)));

const ORDER_LINKS = [
  'business',
  'user',
  'requestUser',
  'requestCustomer',
  'requestSubscriptionSubscriber',
  'paymentMethod',
  'transactions',
  'orderStatusChanges',
  'orderPaymentChanges',
  'calculations',
  'kitchenTickets',
];
const SERVICE_LINKS = [
  'customer',
  'relatedPersonCustomer',
  'requestUser',
  'professionalUser',
  'serviceStatusChanges',
  'serviceOnsites',
];

const lineRecord = (line: OrderLine) => without(line, ['item']);

const serviceRecord = (service: Service) => ({
  ...without(service, SERVICE_LINKS),
  products: service.products?.map(lineRecord) ?? null,
  serviceItems: (service.serviceItems ?? []).map(lineRecord),
});

/** A discount typed at the counter exists nowhere else, so it travels whole. */
const discountRecord = (entry: OrderDiscount) => ({
  ...without(entry, ['coupon', 'loyaltyReward']),
  discount: entry.discount && {
    ...entry.discount.toJSON(),
    details: entry.discount.details?.map(detail => without(detail, ['item', 'itemCategory'])) ?? null,
  },
});

/** What the server needs of an order to total and to keep it. The order stays as it is. */
export const buildOrderPayload = (order: Order): Json => ({
  ...without(order, ORDER_LINKS),
  services: (order.services ?? []).map(serviceRecord),
  products: (order.products ?? []).map(lineRecord),
  relatedDiscounts: (order.relatedDiscounts ?? []).map(discountRecord),
});

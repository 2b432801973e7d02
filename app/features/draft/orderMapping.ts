import { newUuid } from '@/foundation/uuid';
import { toAmount } from '@/models/amounts';
import { Order, OrderStatus, SourceEntity } from '@/models/orders/Order';
import type { OrderTotals, ServiceTotals, TaxDetail } from '@/models/orders/OrderTotals';
import type { Service } from '@/models/orders/Service';
import { isRenewal } from './membership';
import { clearOrder, type OrderInProgress } from './OrderInProgress';

/** Fields that an order and the one in progress hold under the same name. */
const SHARED = [
  'id',
  'behavior',
  'business',
  'user',
  'requestUser',
  'requestCustomer',
  'requestSubscriptionSubscriber',
  'address',
  'paymentMethod',
  'currency',
  'paymentAcceptType',
  'sellerUserId',
  'commissionUserId',
  'revenueCenterId',
  'sourceEntity',
  'isPaidFirst',
  'notes',
  'paid',
  'transactions',
  'restaurantTableSessionId',
  'taxConfigurationOverride',
  'catalogMenuId',
  'loyaltyCreditApplyAmount',
  'loyaltyCreditApplyPoints',
] as const satisfies (keyof Order & keyof OrderInProgress)[];

/** The ids of linked records, for the server. */
const IDS = [
  'businessId',
  'userId',
  'requestUserId',
  'requestCustomerId',
  'requestSubscriptionSubscriberId',
  'addressId',
  'paymentMethodId',
] as const satisfies (keyof Order & keyof OrderInProgress)[];

const pick = <T extends object, Field extends keyof T>(from: T, fields: readonly Field[]) =>
  Object.fromEntries(fields.map(field => [field, from[field]])) as Pick<T, Field>;

const readServiceTotals = (service: Service): ServiceTotals => ({
  id: service.id && Number(service.id),
  reference: service.reference,
  totals: {
    subtotal: toAmount(service.subtotal),
    tax: toAmount(service.tax),
    discount: toAmount(service.discount),
    tip: toAmount(service.tip),
    total: toAmount(service.total),
  },
  serviceItems: (service.serviceItems ?? []).map(({ itemId, price }) => ({
    itemId: itemId && Number(itemId),
    price: toAmount(price),
  })),
});

/** A saved order does not tell its card and cash variants: until new totals arrive they count as the same. */
function readTotals(order: Order): OrderTotals {
  const [subtotal, tax, discount, total] = [order.subtotal, order.tax, order.discount, order.total].map(toAmount);
  return {
    ...{ subtotal, subtotalCash: subtotal, subtotalCard: subtotal },
    ...{ tax, taxCash: tax, taxCard: tax },
    ...{ discount, discountCash: discount, discountCard: discount },
    ...{ total, totalCard: total, cashTotal: toAmount(order.cashTotal) },
    tip: toAmount(order.tip),
    collectionFee: toAmount(order.collectionFee),
    platformFee: toAmount(order.platformFee),
    servicesTotals: (order.services ?? []).map(readServiceTotals),
    relatedDiscounts: order.relatedDiscounts ?? [],
    taxDetails: order.taxDetails as TaxDetail[] | null,
    cashDiscount: null,
    cashDiscountSettingDetails: null,
    skippedTotal: null,
    snapTotal: 0,
  };
}

const aboveZero = (value: unknown) => (toAmount(value) > 0 ? toAmount(value) : null);

/** Takes a copy of an order as the one in progress. */
export function setOrder(draft: OrderInProgress, given: Order | object, revenueCenterId: number | null) {
  const order = new Order().deserialize(given);
  clearOrder(draft, revenueCenterId);
  const { services, products, relatedDiscounts, metadata, excludedDiscountIds } = order;
  // The cart finds its lines by these names, and would take a line without one for a new line.
  for (const service of services ?? []) service.reference ??= newUuid();
  for (const product of products ?? []) product.orderReference ??= newUuid();
  for (const id of excludedDiscountIds ?? []) draft.excludedAssignDiscountIds.add(Number(id));
  for (const field of IDS) draft[field] = order[field] ?? order[field.slice(0, -2) as 'business']?.id ?? null;
  Object.assign(draft, pick(order, SHARED), {
    isOpen: true,
    loaded: order,
    orderType: order.type,
    services: services ?? [],
    products: products ?? [],
    currentService: services?.[0] ?? null,
    relatedDiscounts: relatedDiscounts ?? [],
    metadata: metadata ?? [],
    loyaltyCreditApplyAmount: aboveZero(order.loyaltyCreditApplyAmount),
    loyaltyCreditApplyPoints: aboveZero(order.loyaltyCreditApplyPoints),
    orderTotals: readTotals(order),
  });
}

/** The same for editing: lines lose the price of their modifiers, which is added again wherever it counts. */
export function setOrderForUpdate(draft: OrderInProgress, given: Order, revenueCenterId: number | null) {
  // The order in progress may come back to its own manager: its lines have lost it already.
  const own = new Set<unknown>([...draft.services, ...draft.products]);
  setOrder(draft, given, revenueCenterId);
  // At a kiosk she has only typed her number, and nobody has looked for her membership.
  const isFromKiosk = given.sourceEntity === SourceEntity.KIOSK && given.orderStatus === OrderStatus.REQUESTED;
  draft.isMembershipOpen = isFromKiosk && !given.requestSubscriptionSubscriberId;
  draft.services.forEach((service, at) => {
    if (!own.has(given.services?.[at])) service.normalizeForUpdate();
    if (service.customerId) return;
    service.customer = draft.requestCustomer;
    service.customerId = draft.requestCustomerId;
  });
  draft.products.forEach((product, at) => {
    if (!own.has(given.products?.[at])) product.normalizeForUpdate();
  });
}

const TOTALS = [
  'subtotal',
  'tax',
  'discount',
  'tip',
  'collectionFee',
  'platformFee',
  'total',
  'cashTotal',
  'taxDetails',
] as const satisfies (keyof Order & keyof OrderTotals)[];

/**
 * The order as screens show it, the server totals it and displays mirror it; null while there is none. The lists are new,
 * the lines in them are those of the order in progress: whoever wants to change one copies it first (`copyWith`).
 */
export function getOrder(draft: OrderInProgress): Order | null {
  if (!draft.isOpen) return null;
  const { orderTotals, products, ignoreRenewalPayment } = draft;
  return (draft.loaded ?? new Order()).copyWith({
    ...pick(draft, SHARED),
    ...pick(draft, IDS),
    ...(orderTotals && pick(orderTotals, TOTALS)),
    type: draft.orderType,
    services: [...draft.services],
    products: products.filter(line => !(ignoreRenewalPayment && isRenewal(line))),
    relatedDiscounts: [...draft.relatedDiscounts],
    excludedDiscountIds: [...draft.excludedAssignDiscountIds],
    metadata: [...draft.metadata],
    transactions: draft.transactions && [...draft.transactions],
  });
}

/** The server has the order: the next save changes it there, under the ids that it gave. */
export function setSavedOrder(draft: OrderInProgress, saved: Order, generation: number) {
  if (generation !== draft.generation) return;
  const products = new Map(saved.products?.map(({ orderReference, id }) => [orderReference, id]));
  const services = new Map(saved.services?.map(({ reference, id }) => [reference, id]));
  draft.id = saved.id;
  draft.loaded = saved;
  draft.isSaved = true;
  draft.products = draft.products.map(line => line.copyWith({ id: products.get(line.orderReference) ?? line.id }));
  draft.services = draft.services.map(line => line.copyWith({ id: services.get(line.reference) ?? line.id }));
}

import { truncateToTwoDecimals } from '@/foundation/format/money';
import { toAmount } from '@/models/amounts';
import type { OrderDiscount } from '@/models/orders/OrderDiscount';
import type { OrderLine } from '@/models/orders/OrderLine';
import type { OrderTotals, ProductTotals, ServiceTotals } from '@/models/orders/OrderTotals';
import type { Service } from '@/models/orders/Service';
import type { ServiceItem } from '@/models/orders/ServiceItem';
import { DiscountType } from '@/models/prices/Discount';
import { keepUnchanged } from './keepUnchanged';
import type { OrderInProgress } from './OrderInProgress';

/** Names a discount that the server applies by itself; null for those chosen at the sale, and a member's prices. */
const assignDiscountId = ({ discountId, discount }: OrderDiscount): number | null =>
  discount?.type === DiscountType.ASSIGN && !discount.lineKey ? Number(discountId ?? discount.id) || null : null;

/** Typed at the counter, it exists nowhere else and has no id. */
const isAdHoc = ({ discount, discountId, couponId, loyaltyRewardId }: OrderDiscount) =>
  !!discount && !discountId && !couponId && !loyaltyRewardId;

/** Recognises such a discount in the server's answer, which may write numbers as text. */
const quickKey = ({ discount }: OrderDiscount): string => {
  const [detail] = discount?.details ?? [];
  return [
    discount?.lineKey ?? '',
    discount?.name ?? '',
    toAmount(discount?.rate),
    toAmount(discount?.value),
    detail?.itemId ?? '',
    detail?.itemCategoryId ?? '',
  ].join('|');
};

/** Takes over what the server makes of the order, and keeps what the cashier did that the answer does not know. */
export function setOrderTotals(draft: OrderInProgress, totals: OrderTotals) {
  draft.orderTotals = totals;
  // What the order cost when it was loaded.
  if (draft.loaded?.calculations) draft.loaded = draft.loaded.copyWith({ calculations: null });
  const known = (totals.relatedDiscounts ?? []).filter(entry => {
    const id = assignDiscountId(entry);
    return id === null || !draft.excludedAssignDiscountIds.has(id);
  });
  const echoed = new Set(known.filter(isAdHoc).map(quickKey));
  const own = draft.relatedDiscounts.filter(entry => isAdHoc(entry) && !echoed.has(quickKey(entry)));
  draft.relatedDiscounts = [...known, ...own];
  capLoyaltyCreditApply(draft);
  mergeProductsTotals(draft, totals.productsTotals ?? []);
  mergeServicesTotals(draft, totals.servicesTotals ?? []);
}

/** The catalog may have changed since this device read it: what counts is the price that the server asks. */
function mergeProductsTotals(draft: OrderInProgress, entries: readonly ProductTotals[]) {
  const prices = new Map(entries.map(({ orderReference, price }) => [orderReference, price]));
  draft.products = draft.products.map(line => {
    const price = prices.get(line.orderReference);
    return price == null ? line : keepUnchanged(line, atPrice(line, price));
  });
}

const atPrice = <Line extends OrderLine>(line: Line, price: number | null): Line => {
  const next = line.copyWith({ price } as Partial<Line>);
  next.normalizeForUpdate();
  return next;
};

function mergeServicesTotals(draft: OrderInProgress, entries: readonly ServiceTotals[]) {
  if (!entries.length) return;
  draft.services = draft.services.map(service => {
    const entry = entries.find(
      ({ id, reference }) =>
        (reference !== null && reference === service.reference) || (service.id && Number(id) === Number(service.id)),
    );
    return entry ? withTotals(service, entry) : service;
  });
}

function withTotals(service: Service, { totals, serviceItems }: ServiceTotals): Service {
  const prices = [...(serviceItems ?? [])];
  const priced = (line: ServiceItem) => {
    // An item that stands twice in a service has two prices, in the same order.
    const at = prices.findIndex(({ itemId }) => Number(itemId) === Number(line.itemId));
    if (at < 0) return line;
    return atPrice(line, prices.splice(at, 1)[0].price);
  };
  const [subtotal, tax, discount, tip, total] = [
    totals.subtotal,
    totals.tax,
    totals.discount,
    totals.tip,
    totals.total,
  ].map(toAmount);
  const serviceItemsNow = service.serviceItems?.map(priced) ?? null;
  return service.copyWith({ subtotal, tax, discount, tip, total, serviceItems: serviceItemsNow });
}

/** The cashier's change: the whole new list. Automatic discounts that she took off stay off. */
export function setRelatedDiscounts(draft: OrderInProgress, discounts: readonly OrderDiscount[]) {
  const left = new Set(discounts.map(assignDiscountId));
  for (const id of draft.relatedDiscounts.map(assignDiscountId))
    if (id !== null && !left.has(id)) draft.excludedAssignDiscountIds.add(id);
  draft.relatedDiscounts = [...discounts];
  draft.relatedDiscountsVersion++;
}

// Loyalty credit ---------------------------------------------------------------------------------------------------------

export function setLoyaltyCreditApply(draft: OrderInProgress, amount: number | null, points: number | null) {
  draft.loyaltyCreditApplyAmount = amount;
  draft.loyaltyCreditApplyPoints = points;
}

/** An order that became cheaper takes less credit, for fewer points. */
function capLoyaltyCreditApply(draft: OrderInProgress) {
  const { loyaltyCreditApplyAmount: amount, loyaltyCreditApplyPoints: points, orderTotals } = draft;
  const total = Math.max(0, toAmount(orderTotals?.total));
  if (!amount || amount <= total) return;
  if (total === 0) return setLoyaltyCreditApply(draft, null, null);
  setLoyaltyCreditApply(
    draft,
    truncateToTwoDecimals(total),
    points && truncateToTwoDecimals((points * total) / amount),
  );
}

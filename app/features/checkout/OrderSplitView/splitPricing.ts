import { truncateToTwoDecimals as cut } from '@/foundation/format/money';
import { sumOf, toAmount } from '@/models/amounts';
import type { ModifierDetail } from '@/models/orders/OrderLine';
import type { OrderProduct } from '@/models/orders/OrderProduct';
import type { Service } from '@/models/orders/Service';
import type { ServiceItem } from '@/models/orders/ServiceItem';

// Lines as payers share them. Each part carries a price of its own, from which the server works out what it costs; where a
// card pays more than cash, that price is the one for cash. Parts are cut: whoever adds them up gives the last one the rest.

/** What a card pays on top of the price for cash, as a fraction; 0 where both pay the same. */
export type CardRate = number;

type Priced = Pick<ModifierDetail, 'price' | 'customPricing' | 'customPrice'>;
const hasOwnPrice = ({ customPricing, customPrice }: Priced) => customPricing === true && toAmount(customPrice) !== 0;

const atCash = (price: number, rate: CardRate) => (rate ? cut(price / (1 + rate)) : price);
const atCard = (price: number, rate: CardRate) => cut(price + price * rate);

// Parts ----------------------------------------------------------------------------------------------------------------

export function splitModifiersDetails(
  modifiers: readonly ModifierDetail[] | null,
  parts: number,
  rate: CardRate,
): ModifierDetail[] {
  return (modifiers ?? []).map(modifier => {
    const price = cut(toAmount(modifier.price) / parts);
    const isKept = rate && hasOwnPrice(modifier);
    const customPrice = isKept ? cut(toAmount(modifier.customPrice) / parts) : atCash(price, rate);
    return { ...modifier, price, customPricing: true, customPrice };
  });
}

/** One of so many equal parts of a line. */
function partOf(line: OrderProduct | ServiceItem, parts: number, rate: CardRate) {
  const price = cut(toAmount(line.price) / parts);
  return {
    price,
    customPricing: true,
    customPrice: hasOwnPrice(line) ? cut(toAmount(line.customPrice) / parts) : atCash(price, rate),
    modifiersDetails: splitModifiersDetails(line.modifiersDetails, parts, rate),
  };
}

export const cloneOrderProductWithPrice = (product: OrderProduct, parts: number, rate: CardRate): OrderProduct =>
  product.copyWith({ ...partOf(product, parts, rate), quantity: 1 });

export const cloneServiceItemWithPrice = (item: ServiceItem, parts: number, rate: CardRate): ServiceItem =>
  item.copyWith(partOf(item, parts, rate));

export function cloneServiceWithPrice(service: Service, parts: number, rate: CardRate): Service {
  const serviceItems = (service.serviceItems ?? []).map(item => cloneServiceItemWithPrice(item, parts, rate));
  return service.copyWith({ serviceItems, total: cut(sumOf(serviceItems, item => item.getTotalPrice())) });
}

// What the server makes of them ------------------------------------------------------------------------------------------

type Modifiers = readonly ModifierDetail[] | null;

/** Without a quantity a modifier counts once on a product, and not at all in an appointment. */
const modifiersAtCard = (modifiers: Modifiers, rate: CardRate, unsaid: 0 | 1) =>
  sumOf(modifiers, ({ customPricing, customPrice, price, quantity }) => {
    const asked = toAmount(customPricing === true ? (customPrice ?? price) : price);
    return atCard(asked, rate) * toAmount(quantity ?? unsaid);
  });

export const computeProductTotalWithBackendOrder = (
  customPrice: number,
  quantity: number,
  modifiers: Modifiers,
  rate: CardRate,
) => cut(atCard(customPrice, rate) * quantity + modifiersAtCard(modifiers, rate, 1));

export const computeServiceItemTotalWithBackendOrder = (customPrice: number, modifiers: Modifiers, rate: CardRate) =>
  cut(atCard(customPrice, rate) + modifiersAtCard(modifiers, rate, 0));

const isPricedHere = ({ customPricing, customPrice, modifiersDetails }: OrderProduct | ServiceItem) =>
  customPricing === true &&
  (customPrice !== null || (modifiersDetails ?? []).some(modifier => modifier.customPrice != null));

/** The price for cash, and the quantity, from which the server comes to what the line costs now. */
export function getCorrectedProductCustomPriceAndQuantity(product: OrderProduct, rate: CardRate) {
  const { modifiersDetails: modifiers } = product;
  const quantity = toAmount(product.quantity ?? 1);
  const own = cut(product.customPrice);
  const kept = { customPrice: product.customPrice === null ? null : own, quantity };
  if (!rate || !isPricedHere(product)) return kept;
  const total = product.getTotalPrice();
  const isRight = (price: number, units: number) =>
    price > 0 && computeProductTotalWithBackendOrder(price, units, modifiers, rate) === total;
  if (isRight(own, quantity)) return kept;
  const rest = sumOf([total, -modifiersAtCard(modifiers, rate, 1)], amount => amount);
  if (rest <= 0 || quantity <= 0) return kept;
  const customPrice = cut(rest / quantity / (1 + rate));
  if (isRight(customPrice, quantity)) return { customPrice, quantity };
  const units = cut(Math.max(0.01, rest / (atCard(customPrice, rate) || 0.01)));
  return isRight(customPrice, units) ? { customPrice, quantity: units } : kept;
}

export function getCorrectedServiceItemCustomPrice(item: ServiceItem, rate: CardRate): number | null {
  const kept = item.customPrice === null ? null : cut(item.customPrice);
  if (!rate || !isPricedHere(item)) return kept;
  const { modifiersDetails: modifiers } = item;
  const total = item.getTotalPrice();
  const customPrice = cut(sumOf([total, -modifiersAtCard(modifiers, rate, 0)], amount => amount) / (1 + rate));
  const isRight = customPrice > 0 && computeServiceItemTotalWithBackendOrder(customPrice, modifiers, rate) === total;
  return isRight ? customPrice : kept;
}

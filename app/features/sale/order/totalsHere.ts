import { toAmount } from '@/models/amounts';
import { Order } from '@/models/orders/Order';
import { OrderDiscount } from '@/models/orders/OrderDiscount';
import type { ModifierDetail } from '@/models/orders/OrderLine';
import type { OrderProduct } from '@/models/orders/OrderProduct';
import { type OrderTotals, readOrderTotals } from '@/models/orders/OrderTotals';
import { assignedDiscounts, readDiscount, taxesInForce } from '@/models/orders/saleTerms';
import { type SaleLine, totalOrder } from '@/models/orders/saleTotals';
import { DiscountType } from '@/models/prices/Discount';
import { isRenewal } from './membership';
import type { PriceBook } from './priceBook';

// What a sale costs when the cloud cannot be asked: the same calculation, with what this device knows.

/** What only the cloud can decide about a sale. */
export type CloudMatter = 'saved' | 'appointment' | 'benefit';

/** Whether the sale has to wait for the network, and for what: nobody is asked for a sum that may be wrong. */
export function findCloudMatter(order: Order): CloudMatter | null {
  if (order.id || order.restaurantTableSessionId) return 'saved';
  if (order.services?.length) return 'appointment';
  const products = order.products ?? [];
  const isGranted = ({ couponId, loyaltyRewardId, platformCardId }: OrderDiscount) =>
    !!(couponId || loyaltyRewardId || platformCardId);
  const hasBenefit =
    !!order.requestSubscriptionSubscriberId ||
    !!order.loyaltyCreditApplyAmount ||
    products.some(line => isRenewal(line) || line.generatesPlatformCard()) ||
    !!order.relatedDiscounts?.some(isGranted);
  return hasBenefit ? 'benefit' : null;
}

/** The one price of whole hundredths from which the card's was made. */
const beforeCardRate = (price: number, rate: number) =>
  rate ? Math.ceil(Number(((price * 100) / (1 + rate)).toFixed(6))) / 100 : price;

const isTyped = (price: unknown) => price !== null && price !== undefined;

/** What lines and their modifiers cost in the house's own prices, without what a card pays on top. */
function pricesOf(line: OrderProduct, { cashDiscount, catalogHasCardPrices }: PriceBook) {
  const cardRate = catalogHasCardPrices ? 0 : toAmount(cashDiscount?.rate);
  const isOpen = !line.itemId || line.item?.customPricing === true;
  const baseOf = ({ price, customPricing, customPrice }: ModifierDetail) =>
    isOpen && customPricing === true && isTyped(customPrice)
      ? toAmount(customPrice)
      : beforeCardRate(toAmount(price), cardRate);
  return { basePrice: baseOf(line), modifierPrices: (line.modifiersDetails ?? []).map(baseOf) };
}

/** The order with the prices that the customer was told: the cloud keeps to them, though the catalog may change. */
export function withAgreedPrices(order: Order, book: PriceBook): Order {
  const products = (order.products ?? []).map(line => {
    const { basePrice, modifierPrices } = pricesOf(line, book);
    const modifiersDetails = line.modifiersDetails?.map((one, at) => ({ ...one, basePrice: modifierPrices[at] }));
    return { ...line.toJSON(), basePrice, modifiersDetails: modifiersDetails ?? null };
  });
  return new Order().deserialize({ ...order.toJSON(), products });
}

/** The totals as the cloud would answer them, for an order without a matter for the cloud. */
export function totalHere(order: Order, book: PriceBook, at = new Date()): OrderTotals {
  const taxes = taxesInForce(book.taxes, order);
  const lines = (order.products ?? []).map((line): SaleLine => {
    const { item } = line;
    const { basePrice, modifierPrices } = pricesOf(line, book);
    const isTaxed = item?.allowedTaxes !== false;
    const own = item
      ? taxes.ofItem((item.itemTaxes ?? []).flatMap(({ taxId, taxSetting }) => taxId ?? taxSetting?.id ?? []))
      : taxes.ofTyped(line);
    return {
      key: line.orderReference ?? '',
      itemId: line.itemId,
      itemCategoryId: item?.itemCategoryId ?? line.itemCategoryId,
      price: basePrice,
      quantity: Math.max(0, toAmount(line.quantity ?? 1)),
      modifiers: (line.modifiersDetails ?? []).map(({ quantity }, at) => ({
        price: modifierPrices[at],
        quantity: toAmount(quantity ?? 1),
      })),
      taxes: isTaxed ? own.filter(tax => tax.rate || tax.fixed) : [],
      taxable: isTaxed,
      snapEligible: (item ?? line).snapEligible === true,
    };
  });

  const chosen = (order.relatedDiscounts ?? []).filter(({ discount }) => discount?.type !== DiscountType.ASSIGN);
  const assigned = assignedDiscounts(book.discounts, order.excludedDiscountIds ?? [], at, lines);
  const relatedDiscounts = [...assigned.map(one => new OrderDiscount().loadFromDiscount(one)), ...chosen];
  const rate = toAmount(book.cashDiscount?.rate);
  const { card, cash, snapTotal } = totalOrder({
    lines,
    discounts: relatedDiscounts.flatMap(({ discount }) => (discount ? [readDiscount(discount)] : [])),
    orderTaxes: taxes.ofOrder,
    taxIncluded: book.taxIncluded,
    cashDiscount: rate ? { rate, catalogHasCardPrices: book.catalogHasCardPrices, isOffered: true } : null,
  });
  const both = (name: 'subtotal' | 'discount' | 'tax' | 'total') => ({
    [name]: card[name],
    [`${name}Card`]: card[name],
    [`${name}Cash`]: cash[name],
  });
  return {
    ...readOrderTotals({
      ...both('subtotal'),
      ...both('discount'),
      ...both('tax'),
      ...both('total'),
      cashTotal: cash.total,
      tip: card.tip,
      taxDetails: card.taxDetails,
      productsTotals: card.lines.map(({ key, price }) => ({ orderReference: key, price })),
      cashDiscountSettingDetails: book.cashDiscount,
      snapTotal,
      cashDiscount: false,
      platformFee: 0,
      collectionFee: 0,
      skippedTotal: 0,
    }),
    relatedDiscounts,
  };
}

/*
 * Works out an order's totals on the device and names the orders that have to be left to the
 * cloud. Callers ask findCloudMatter first, since totalHere does not check and would give totals
 * for any order. Both totalHere and withAgreedPrices take their prices from pricesOf, so with the
 * same book the agreed prices are those behind the totals. For the totals, products and services
 * become one flat list of lines, which totalOrder prices for card and for cash, and the result is
 * cut apart again by position.
 */
import { cloudNow } from '@/foundation/cloudTime';
import { shownInShop } from '@/foundation/format/shopDays';
import { toAmount } from '@/models/amounts';
import { ItemType } from '@/models/catalog/Item';
import { Order } from '@/models/orders/Order';
import { OrderDiscount } from '@/models/orders/OrderDiscount';
import type { ModifierDetail, OrderLine } from '@/models/orders/OrderLine';
import type { OrderProduct } from '@/models/orders/OrderProduct';
import { type OrderTotals, readOrderTotals } from '@/models/orders/OrderTotals';
import { assignedDiscounts, readDiscount, taxesInForce } from '@/models/orders/saleTerms';
import { type SaleLine, sumOfLines, totalOrder } from '@/models/orders/saleTotals';
import { DiscountType } from '@/models/prices/Discount';
import { isRenewal } from './membership';
import { isVisit } from './orderServices';
import type { PriceBook } from './priceBook';

// What a sale costs when the cloud cannot be asked: the same calculation, with what this device knows.

/** What only the cloud can decide about a sale. */
export type CloudMatter = 'saved' | 'appointment' | 'benefit';

/** Whether the sale has to wait for the network, and for what: nobody is asked for a sum that may be wrong. */
export function findCloudMatter(order: Order): CloudMatter | null {
  // The checks run in this order and the first match is the answer: a saved order with a visit and
  // a coupon gives 'saved'.
  if (order.id) return 'saved';
  if (order.services?.some(isVisit)) return 'appointment';
  const products = order.products ?? [];
  const isGranted = ({ couponId, loyaltyRewardId, platformCardId }: OrderDiscount) =>
    !!(couponId || loyaltyRewardId || platformCardId);
  const hasBenefit =
    !!order.requestSubscriptionSubscriberId ||
    !!order.loyaltyCreditApplyAmount ||
    products.some(line => isRenewal(line) || line.generatesPlatformCard() || line.type === ItemType.RAFFLE) ||
    !!order.relatedDiscounts?.some(isGranted);
  return hasBenefit ? 'benefit' : null;
}

/** The one price of whole hundredths from which the card's was made. */
const beforeCardRate = (price: number, rate: number) =>
  rate ? Math.ceil(Number(((price * 100) / (1 + rate)).toFixed(6))) / 100 : price;

/** Appointments have no quantity, and hold nothing that is not in the catalog. */
type SoldLine = Partial<Pick<OrderProduct, 'item' | 'quantity' | 'itemCategoryId' | 'snapEligible'>>;

/**
 * A price of 0 counts as typed, which a plain truth test would miss.
 */
const isTyped = (price: unknown) => price !== null && price !== undefined;

/** What lines and their modifiers cost in the house's own prices, without what a card pays on top. */
function pricesOf(
  line: OrderLine,
  { cashDiscount, catalogHasCardPrices }: PriceBook,
  professionalUserId?: number | null,
) {
  // Prices that the catalog already states for cards are taken as they are: with a rate of 0,
  // beforeCardRate returns them unchanged. Otherwise a price of 4.65 at 0.035 gives 449.275362
  // hundredths, rounded up to 450, so 4.50. Cutting to six decimals first keeps a stray
  // 450.0000000001 from becoming 4.51.
  const cardRate = catalogHasCardPrices ? 0 : toAmount(cashDiscount?.rate);
  // Whether typed prices count is decided by the line, for its modifiers too. On a catalog item
  // without custom pricing, a customPrice is passed over and the price is used.
  const isOpen = !line.itemId || line.item?.customPricing === true;
  const baseOf = ({ price, customPricing, customPrice }: ModifierDetail) =>
    isOpen && customPricing === true && isTyped(customPrice)
      ? toAmount(customPrice)
      : beforeCardRate(toAmount(price), cardRate);
  const { item, customPricing } = line;
  // A price of one's own needs a professional, an item that allows it and a line whose price was
  // not typed. It is used without taking a card rate off; when it is null or missing, the line's
  // price applies, but an own price of 0 stands.
  const isOwnPrice = !!professionalUserId && item?.allowedCustomization === true && customPricing !== true;
  const ownPrice = isOwnPrice ? item.getItemAssignation(professionalUserId)?.price : null;
  return { basePrice: ownPrice ?? baseOf(line), modifierPrices: (line.modifiersDetails ?? []).map(baseOf) };
}

/** The order with the prices that the customer was told: the cloud keeps to them, though the catalog may change. */
export function withAgreedPrices(order: Order, book: PriceBook): Order {
  const withPrices = (line: OrderLine, professionalUserId?: number | null) => {
    const { basePrice, modifierPrices } = pricesOf(line, book, professionalUserId);
    // Modifier prices are matched by position, so pricesOf must keep the order of modifiersDetails
    // and leave none out.
    const modifiersDetails = line.modifiersDetails?.map((one, at) => ({ ...one, basePrice: modifierPrices[at] }));
    return { ...line.toJSON(), basePrice, modifiersDetails: modifiersDetails ?? null };
  };
  // The arrow passes the line alone. Handing withPrices to map directly would make the index of
  // the line its professionalUserId.
  const products = order.products?.map(line => withPrices(line));
  const services = order.services?.map(service => ({
    ...service.toJSON(),
    serviceItems: service.serviceItems?.map(line => withPrices(line, service.professionalUserId)),
  }));
  return new Order().deserialize({ ...order.toJSON(), products, services });
}

/** The totals as the cloud would answer them, for an order without a matter for the cloud. */
export function totalHere(order: Order, book: PriceBook, at = cloudNow()): OrderTotals {
  const taxes = taxesInForce(book.taxes, order);
  const readLine = (line: OrderLine, key: string | null, professionalUserId?: number | null): SaleLine => {
    // Read as a SoldLine because a service's line may lack these fields. A missing quantity then
    // counts as 1, and a negative one as 0.
    const { item, quantity, itemCategoryId, snapEligible }: SoldLine = line;
    const { basePrice, modifierPrices } = pricesOf(line, book, professionalUserId);
    // Only an explicit false frees an item from taxes; a typed line without an item is taxed.
    const isTaxed = item?.allowedTaxes !== false;
    // Taxes that name neither an id nor a setting drop out, since flatMap makes nothing of an
    // empty list.
    const own = item
      ? taxes.ofItem((item.itemTaxes ?? []).flatMap(({ taxId, taxSetting }) => taxId ?? taxSetting?.id ?? []))
      : taxes.ofTyped(line);
    return {
      key: key ?? '',
      itemId: line.itemId,
      itemCategoryId: item?.itemCategoryId ?? itemCategoryId ?? null,
      price: basePrice,
      quantity: Math.max(0, toAmount(quantity ?? 1)),
      modifiers: (line.modifiersDetails ?? []).map(({ quantity }, at) => ({
        price: modifierPrices[at],
        quantity: toAmount(quantity ?? 1),
      })),
      taxes: isTaxed ? own.filter(tax => tax.rate || tax.fixed) : [],
      taxable: isTaxed,
      snapEligible: (item ? item.snapEligible : snapEligible) === true,
    };
  };
  const products = (order.products ?? []).map(line => readLine(line, line.orderReference));
  const visits = (order.services ?? []).map(({ serviceItems, reference, professionalUserId }) =>
    (serviceItems ?? []).map(line => readLine(line, reference, professionalUserId)),
  );
  // Products first, then the visits in their order. The slices below rely on this.
  const lines = [...products, ...visits.flat()];

  // Assigned discounts already on the order are dropped and worked out anew for the shop's time,
  // so they neither count twice nor outlast their hours.
  const chosen = (order.relatedDiscounts ?? []).filter(({ discount }) => discount?.type !== DiscountType.ASSIGN);
  const assigned = assignedDiscounts(book.discounts, order.excludedDiscountIds ?? [], shownInShop(at), lines);
  const relatedDiscounts = [...assigned.map(one => new OrderDiscount().loadFromDiscount(one)), ...chosen];
  const rate = toAmount(book.cashDiscount?.rate);
  const { card, cash, snapTotal } = totalOrder({
    lines,
    discounts: relatedDiscounts.flatMap(({ discount }) => (discount ? [readDiscount(discount)] : [])),
    orderTaxes: taxes.ofOrder,
    taxIncluded: book.taxIncluded,
    cashDiscount: rate ? { rate, catalogHasCardPrices: book.catalogHasCardPrices, isOffered: true } : null,
  });
  // Runs through the card's lines behind the products. With two products and visits of one and two
  // lines, the visits get positions 2 to 3 and 3 to 5, ends excluded: slice reads the old place
  // before the second argument moves it on.
  let place = products.length;
  const servicesTotals = (order.services ?? []).map(({ id, reference }, at) => {
    const own = card.lines.slice(place, (place += visits[at].length));
    const serviceItems = own.map(({ price }, of) => ({ itemId: visits[at][of].itemId, price }));
    return { id, reference, totals: sumOfLines(own), serviceItems };
  });
  // The plain name carries the card's sum: 'tax' gives tax and taxCard from the card, and taxCash
  // from the cash totals.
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
      productsTotals: card.lines.slice(0, products.length).map(({ key, price }) => ({ orderReference: key, price })),
      servicesTotals,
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

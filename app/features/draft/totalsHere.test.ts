/** @jest-environment node */
import '@cloud/testPage';

import { addHours } from 'date-fns/addHours';
import { TaxSettingManager } from '@/features/draft/caches/TaxSettingManager';
import { openTestShop } from '@/features/draft/testing';
import { markServed } from '@/features/sale/walkIns';
import { shownIn } from '@/foundation/format/clock';
import { formatDate24Hour } from '@/foundation/format/dates';
import { User } from '@/models/accounts/User';
import { OrderDiscount } from '@/models/orders/OrderDiscount';
import { OrderProduct } from '@/models/orders/OrderProduct';
import { OrderType } from '@/models/orders/values';
import { Discount } from '@/models/prices/Discount';
import { renewAssignedDiscounts } from './caches/AssignedDiscounts';
import { CashDiscountSettingsManager } from './caches/CashDiscountSettingsManager';
import { atCardRate } from './cardRate';
import { readPriceBook } from './priceBook';
import { totalHere } from './totalsHere';

/**
 * One shop serves all the cases, so whatever a case changes in the records or the managers is
 * still there for the next. Each case therefore sets its options, card rate and own price anew,
 * also when it does not mention them.
 */
let shop: Awaited<ReturnType<typeof openTestShop>>;
beforeAll(async () => {
  shop = await openTestShop();
});
afterAll(() => shop.close());

const off = (discount: object) => new OrderDiscount().loadFromDiscount(new Discount().deserialize(discount));
/**
 * The price is the one in the cloud's records, before any card rate; atCards raises it later
 * together with the line's.
 */
const modifier = (name: string, quantity = 1) => {
  const { id, price } = shop.records.list('modifiers', null, { name })[0];
  return { itemModifierId: id, name, price, quantity };
};
/**
 * A function and not a list, because the table of cases is built while shop is still undefined;
 * the lines are made only when a case runs.
 */
type Lines = (line: typeof shop.line) => OrderProduct[];
const breakfast: Lines = line => [
  line('Latte', { modifiersDetails: [modifier('Oat Milk'), modifier('Extra Shot', 2)] }),
  line('Butter Croissant', { quantity: 3 }),
  line('Special Order', { customPricing: true, customPrice: 33.33, price: 33.33 }),
];

const visits: Lines = line => [line('Latte'), line('Coffee Tasting', { quantity: 2 })];

interface Terms {
  discounts?: object[];
  options?: object;
  /**
   * A fraction: 0.035 is 3.5 percent. Left out, it counts as 0, and the cash discount is switched
   * off as well.
   */
  cardRate?: number;
  type?: OrderType;
  /** What whoever has served takes for it herself. */
  ownPrice?: number;
  /**
   * The time zone that the shop is moved to.
   */
  happyHourIn?: string;
}
/**
 * The first entry completes the title of the test, the second makes the lines, and the third holds
 * only what differs from the defaults.
 */
const cases: [string, Lines, Terms][] = [
  ['with taxes on top', breakfast, {}],
  ['with taxes inside', breakfast, { options: { taxSaleIncluded: true } }],
  ['of a type that has a fee', breakfast, { type: OrderType.TAKE_OUT }],
  ['with a percentage off', breakfast, { discounts: [{ name: 'Regular', rate: 0.15 }] }],
  ['with an amount off and taxes inside', breakfast, { discounts: [{ value: 5 }], options: { taxSaleIncluded: true } }],
  ['where cards pay more', breakfast, { cardRate: 0.035 }],
  [
    'where the catalog has the price for cards',
    breakfast,
    { cardRate: 0.04, options: { creditCardPriceIncluded: true } },
  ],
  [
    'of something typed at the counter',
    line => [line('Latte', { quantity: 0.333 }), typed({ customPrice: 7.77, price: 7.77, taxRate: 0.21 })],
    {},
  ],
  ['of services that were just done', visits, { discounts: [{ name: 'Regular', rate: 0.15 }] }],
  ['of services at prices of their own', visits, { ownPrice: 41.5, cardRate: 0.035 }],
  ['in the happy hour of a shop in another country', breakfast, { happyHourIn: 'Asia/Tokyo' }],
];
/**
 * Defined below the table that uses it, which works because the call there sits inside a function.
 * Called directly in the table, it would be reached before it has a value.
 */
const typed = (fields: object) => new OrderProduct().deserialize({ customPricing: true, quantity: 1, ...fields });

/** A line as the till shows it where cards pay more. */
const atCards = (line: OrderProduct, rate: number) =>
  line.copyWith({
    price: line.customPricing ? line.price : atCardRate(line.price, rate),
    modifiersDetails: line.modifiersDetails?.map(one => ({ ...one, price: atCardRate(one.price ?? 0, rate) })) ?? null,
  });

/** Half off for an hour before and after now, by clocks that the shop has and this machine has not. */
function openHappyHour(timezone: string) {
  const { business, records } = shop;
  const owner = `businesses/${Number(business.id)}` as const;
  // The zone goes into the business that the app holds and into the schedule among the cloud's
  // records, as each side works out the shop's time for itself. Nothing here takes the zone or the
  // discount back, so a case placed after this one would still find them.
  business.timezone = timezone;
  records.update(records.list('schedules', owner).find(({ userId }) => !userId)!, { timezone });
  // Both ends are written in the shop's time: when it is 14:20 in Tokyo, the happy hour runs from
  // 13:20 to 15:20, whatever the clock of this machine says.
  const [dayStartHour, dayEndHour] = [-1, 1].map(by => formatDate24Hour(shownIn(timezone, addHours(new Date(), by))));
  const terms = { type: 'assign', general: true, rate: 0.5, scheduled: true, dayStartHour, dayEndHour };
  records.insert('discounts', owner, terms);
}

test.each(cases)(
  'a sale %s costs here what the cloud asks',
  async (_, lines, { discounts, options, cardRate = 0, type, ownPrice, happyHourIn }) => {
    const { orders, line, records, app, business, user } = shop;
    const owner = `businesses/${Number(business.id)}` as const;
    // The defaults come first and the case's options last, so an option that an earlier case
    // switched on is off again unless this one asks for it.
    const chosen = { taxSaleIncluded: false, creditCardPriceIncluded: false, cashDiscount: cardRate > 0, ...options };
    shop.choose(chosen);
    // The same options for the device, which would otherwise go on calculating with those of the
    // case before.
    app.applyEntityOptionsLocally(null, business.id, chosen);
    // Old settings are removed first so that the new rate is the only one on record.
    for (const { id } of records.list('cash-discount-settings', owner)) records.remove(id);
    records.insert('cash-discount-settings', owner, { rate: cardRate });
    // The cached setting belongs to the previous case. It is dropped and loaded again here because
    // readPriceBook answers at once and cannot wait for it.
    CashDiscountSettingsManager.getInstance().invalidateCache(null, business.id);
    await CashDiscountSettingsManager.getInstance().getCashDiscountSetting(null, business.id);
    if (happyHourIn) openHappyHour(happyHourIn);
    // Has to follow openHappyHour: the discount inserted there must exist when the assigned ones
    // are fetched.
    await Promise.all([TaxSettingManager.getInstance().ensureTaxSettingsLoaded(), renewAssignedDiscounts()]);

    orders.initializeForSale(user, business);
    // Where the catalog already has the prices for cards, the lines keep them. With 0.04 and
    // creditCardPriceIncluded the rate used here is 0, and nothing is raised a second time.
    const rate = chosen.creditCardPriceIncluded ? 0 : cardRate;
    orders.setProducts(
      'assigned',
      null,
      lines(line).map(one => atCards(one, rate)),
    );
    const [terms] = records.list('item-assignations', owner, { itemId: line('Coffee Tasting').itemId! });
    // Writing null matters as much as writing a price: it clears the 41.5 of an earlier case.
    records.update(terms, { price: ownPrice ?? null });
    // The items in the order carry assignations of their own, which the change in the records does
    // not touch.
    for (const { serviceItems } of orders.getServices())
      Object.assign(serviceItems![0].item!.getItemAssignation(terms.userId)!, { price: ownPrice ?? null });
    markServed(new User().deserialize({ id: terms.userId }));
    if (type) orders.setOrderType(type);
    orders.setRelatedDiscounts((discounts ?? []).map(off));
    // Calculated before the cloud is asked, so the cloud's totals are not yet on the order and
    // cannot help.
    const here = totalHere(orders.getOrder()!, readPriceBook()!);
    await shop.total();
    // The discounts are compared by number only, and the details of the cash discount not at all.
    // Every other field that the cloud sends must match, while the device's answer may hold more.
    const { relatedDiscounts, cashDiscountSettingDetails, ...asked } = orders.orderTotals!;
    expect(here).toMatchObject(asked);
    expect(here.relatedDiscounts).toHaveLength(relatedDiscounts.length);
  },
);

/** @jest-environment node */
import '@cloud/testPage';

import { TaxSettingManager } from '@/features/taxes/TaxSettingManager';
import { OrderDiscount } from '@/models/orders/OrderDiscount';
import { OrderProduct } from '@/models/orders/OrderProduct';
import { OrderType } from '@/models/orders/values';
import { Discount } from '@/models/prices/Discount';
import { renewAssignedDiscounts } from '../caches/AssignedDiscounts';
import { CashDiscountSettingsManager } from '../caches/CashDiscountSettingsManager';
import { openTestShop } from '../testing';
import { atCardRate } from './cardRate';
import { readPriceBook } from './priceBook';
import { totalHere } from './totalsHere';

/**
 * One shop serves all cases, so each test has to set again whatever an earlier one may have
 * changed.
 */
let shop: Awaited<ReturnType<typeof openTestShop>>;
beforeAll(async () => {
  shop = await openTestShop();
});
afterAll(() => shop.close());

const off = (discount: object) => new OrderDiscount().loadFromDiscount(new Discount().deserialize(discount));
/**
 * Takes id and price from the shop's own record, so both calculations start from the same price. A
 * name without a record fails at the destructuring.
 */
const modifier = (name: string, quantity = 1) => {
  const { id, price } = shop.records.list('modifiers', null, { name })[0];
  return { itemModifierId: id, name, price, quantity };
};
/**
 * A function, because the table of cases is built before beforeAll has opened the shop.
 */
type Lines = (line: typeof shop.line) => OrderProduct[];
const breakfast: Lines = line => [
  line('Latte', { modifiersDetails: [modifier('Oat Milk'), modifier('Extra Shot', 2)] }),
  line('Butter Croissant', { quantity: 3 }),
  line('Special Order', { customPricing: true, customPrice: 33.33, price: 33.33 }),
];

/**
 * Each entry holds the end of the test's title, the lines and what departs from a plain sale.
 * Discounts stay plain objects here and become order discounts inside the test.
 */
const cases: [string, Lines, { discounts?: object[]; options?: object; cardRate?: number; type?: OrderType }][] = [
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
];
/**
 * Has no itemId, so its customPrice is taken as it stands and its taxes come from the line itself,
 * not from an item.
 */
const typed = (fields: object) => new OrderProduct().deserialize({ customPricing: true, quantity: 1, ...fields });

/** A line as the till shows it where cards pay more. */
const atCards = (line: OrderProduct, rate: number) =>
  line.copyWith({
    price: line.customPricing ? line.price : atCardRate(line.price, rate),
    modifiersDetails: line.modifiersDetails?.map(one => ({ ...one, price: atCardRate(one.price ?? 0, rate) })) ?? null,
  });

test.each(cases)(
  'a sale %s costs here what the cloud asks',
  async (_, lines, { discounts, options, cardRate = 0, type }) => {
    const { orders, line, records, app, business, user } = shop;
    const owner = `businesses/${Number(business.id)}` as const;
    // The options come last and so win over the defaults. Shop and app get the same choice,
    // otherwise the two sums would follow different rules.
    const chosen = { taxSaleIncluded: false, creditCardPriceIncluded: false, cashDiscount: cardRate > 0, ...options };
    shop.choose(chosen);
    app.applyEntityOptionsLocally(null, business.id, chosen);
    // Leaves one setting for the business; a rate of 0.035 from an earlier case would otherwise
    // stay beside the new one.
    for (const { id } of records.list('cash-discount-settings', owner)) records.remove(id);
    records.insert('cash-discount-settings', owner, { rate: cardRate });
    // The manager may still hold the rate of the case before, so it is dropped and then fetched
    // anew.
    CashDiscountSettingsManager.getInstance().invalidateCache(null, business.id);
    await CashDiscountSettingsManager.getInstance().getCashDiscountSetting(null, business.id);
    // readPriceBook answers without waiting, so taxes and assigned discounts have to be there
    // beforehand.
    await Promise.all([TaxSettingManager.getInstance().ensureTaxSettingsLoaded(), renewAssignedDiscounts()]);

    orders.initializeForSale(user, business);
    // Where the catalog already has card prices, nothing is put on top. Otherwise a price of 4.00
    // at 0.035 is shown as 4.14, and totalHere works back to 4.00 from it.
    const rate = chosen.creditCardPriceIncluded ? 0 : cardRate;
    orders.setProducts(
      'unassigned',
      null,
      lines(line).map(one => atCards(one, rate)),
    );
    if (type) orders.setOrderType(type);
    orders.setRelatedDiscounts((discounts ?? []).map(off));
    // Reckoned before the shop is asked, from the order and the price book alone.
    const here = totalHere(orders.getOrder()!, readPriceBook()!);
    await shop.total();
    // The three fields named first are left out of the comparison; all the others that the cloud
    // answered must match.
    const { servicesTotals, relatedDiscounts, cashDiscountSettingDetails, ...asked } = orders.orderTotals!;
    expect(here).toMatchObject(asked);
    // Discounts are compared by number only, which still shows when an assigned one is missing or
    // applied twice.
    expect(here.relatedDiscounts).toHaveLength(relatedDiscounts.length);
  },
);

/*
 * Checks the draft of an edited line as plain values: a line or a service is opened with
 * openDraft, some typed fields are replaced, and the results of applyDraft and totalOfDraft are
 * compared. Nothing is rendered, and each case builds its own lines from catalog items. The cases
 * cover which unit price results, how the currency decides what a typed number means, whether the
 * total agrees with the cart's, and which item of a service takes the price.
 */
import { lineTotal } from '@/features/draft/lineTotal';
import { OrderInProgress } from '@/features/draft/OrderInProgress';
import { updateProduct } from '@/features/draft/orderLines';
import { sumOf } from '@/models/amounts';
import { Item } from '@/models/catalog/Item';
import { OrderProduct } from '@/models/orders/OrderProduct';
import { Service } from '@/models/orders/Service';
import { ServiceItem } from '@/models/orders/ServiceItem';
import type { Currency } from '@/models/places/Currency';
import { Discount } from '@/models/prices/Discount';
import {
  applyDraft,
  hasValidPrice,
  hasValidQuantity,
  type LineDraft,
  openDraft,
  readQuantity,
  totalOfDraft,
} from './LineDraft';

const item = new Item().deserialize({ id: 5, price: 10, currency: 'usd', duration: 30 });
const CARD = 0.04;

/**
 * Lays the changes over a freshly opened draft and applies it. openedPrice stays as openDraft set
 * it, so leaving price out stands for a field that nobody touched. Typing $8 gives 8 × 1.04 =
 * 8.32, with 8 kept as customPrice.
 */
const edit = (line: Partial<OrderProduct>, changes: Partial<LineDraft>) => {
  const product = Object.assign(new OrderProduct().loadFromItem(item), line);
  const draft = { ...openDraft(product, null)!, ...changes };
  const edited = applyDraft(draft, CARD).product!;
  expect(edited).not.toBe(product);
  return [edited.price, edited.customPricing, edited.customPrice, totalOfDraft(draft, CARD)];
};

/**
 * A typed 7 that a card pays at 7 × 1.04 = 7.28. Left untouched, the line must keep 7.28: applying
 * the rate once more would ask 7.57.
 */
const typedBefore = { price: 7.28, customPricing: true, customPrice: 7 };
// With customPricing true the usual price is the catalog's 10, so typing $10 or emptying the field
// drops the custom price. Without it the line's own 9 is usual, so $10 counts as new.
test.each<[string, Partial<OrderProduct>, string | undefined, unknown[]]>([
  ['typed', {}, '$8', [8.32, true, 8, 8.32]],
  ['typed as it was', {}, '$10.00', [10, null, null, 10]],
  ['typed as the catalog has it', typedBefore, '$10', [10, false, null, 10]],
  ['the catalog’s, where a menu asks less', { price: 9 }, '$10', [10.4, true, 10, 10.4]],
  ['emptied', typedBefore, '', [10, false, null, 10]],
  ['given away', {}, '$0', [0, true, 0, 0]],
  ['left alone, though the catalog has changed since', { price: 9 }, undefined, [9, null, null, 9]],
  ['left alone, after a card’s share was added to it', typedBefore, undefined, [7.28, true, 7, 7.28]],
])('a price that is %s', (_, line, price, expected) => {
  expect(edit(line, price === undefined ? {} : { price })).toEqual(expected);
});

it('takes quantities and prices that are numbers, in the notation of the currency', () => {
  const euro = new OrderProduct().loadFromItem(new Item().deserialize({ id: 1, price: 1234.5, currency: 'eur' }));
  const draft = openDraft(Object.assign(euro, { quantity: 1.5 }), null)!;
  expect([draft.quantity, draft.price, totalOfDraft(draft, 0)]).toEqual(['1,5', '1.234,50 €', 1851.75]);
  const valid = (quantity: string) => hasValidQuantity({ ...draft, quantity });
  expect(['0', '2,25', ' 3 ', '', '-1', 'two'].map(valid)).toEqual([true, true, true, false, false, false]);
  // An empty price is valid because it falls back to the usual one; an empty quantity has nothing
  // to fall back to.
  expect(['', '12,5', '-3', 'x'].map(price => hasValidPrice({ ...draft, price }))).toEqual([true, true, false, false]);
});

it.each([
  ['usd', { '1,200': 1200, '1,200.5': 1200.5, '0,25': 0.25, '1.5': 1.5 }],
  ['eur', { '1.200': 1200, '1,2': 1.2, '0.25': 0.25 }],
])('reads quantities as people write them who count in %s', (currency, quantities) => {
  const draft = openDraft(new OrderProduct().loadFromItem(item.copyWith({ currency: currency as Currency })), null)!;
  // A separator groups thousands only after a leading digit from 1 to 9 and before three digits.
  // In euros "1.200" is 1200, while "0.25" misses that pattern and is read as a decimal.
  expect(Object.keys(quantities).map(quantity => readQuantity({ ...draft, quantity }))).toEqual(
    Object.values(quantities),
  );
});

it.each([
  [0, 0],
  [1, 6.25],
  [3, 18.75],
])('announces for %d lattes with oat milk what the cart will say', (quantity, cost) => {
  const oatMilk = [{ itemModifierId: 9, price: 1.25, quantity: 1 }];
  const latte = Object.assign(new OrderProduct().loadFromItem(new Item().deserialize({ id: 6, price: 5 })), {
    orderReference: 'latte',
    modifiersDetails: oatMilk,
  });
  const draft = { ...openDraft(latte, null)!, quantity: String(quantity) };
  const order = Object.assign(new OrderInProgress(), { products: [latte] });
  updateProduct(order, applyDraft(draft, 0).product!);
  // (5 + 1.25) × 3 = 18.75, once from the draft and once from the order after the edited line was
  // put into it.
  expect([totalOfDraft(draft, 0), sumOf(order.products, lineTotal)]).toEqual([cost, cost]);
  const half = new Discount().deserialize({ lineKey: 'latte', rate: 0.5 });
  // Half of 18.75 is 9.375, which rounding to cents moves by up to half a cent, hence the loose
  // comparison.
  expect(totalOfDraft(draft, 0, [half])).toBeCloseTo(cost / 2, 1);
});

it('writes a service’s price and choices on the longest of its items', () => {
  const short = new ServiceItem().loadFromItem(new Item().deserialize({ id: 4, price: 3, duration: 10 }));
  // The second item lasts 30 against 10, so it becomes the draft's part and alone takes the
  // changes.
  const service = Object.assign(new Service(), { serviceItems: [short, new ServiceItem().loadFromItem(item)] });
  const draft = openDraft(null, service)!;
  const edited = applyDraft({ ...draft, price: '$12', note: ' by the window ' }, 0).service!;
  expect(edited.serviceItems!.map(({ price, notes }) => [price, notes])).toEqual([
    [3, null],
    [12, 'by the window'],
  ]);
  // The service that was opened keeps its 10, because applyDraft writes on copies.
  expect(service.serviceItems[1].price).toBe(10);
  expect(openDraft(null, new Service())).toBeNull();
});

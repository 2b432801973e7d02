/*
 * Checks the cost helpers with small numbers: the price that a margin asks for, the margin that a
 * price leaves, and how an item's copies of shared costs follow an edit.
 */
import { CostElement } from '@/models/catalog/CostElement';
import { Item } from '@/models/catalog/Item';
import { costFacts } from '../costFacts';
import { followElement, priceForMargin } from './costs';

const costs = (totalCost: number) => ({
  baseCost: totalCost,
  elementsCost: 0,
  recipesCost: 0,
  totalCost,
  ignoreRecipes: true,
  expectedProfitRate: 0,
});

// 4.8 / (1 − 0.2) is 6. A rate of 1 would divide by zero and a null rate asks for nothing, so both
// give null.
test.each([
  [4.8, 0.2, 6],
  [80, 0.2, 100],
  [10, 1, null],
  [10, null, null],
])('a cost of %d and a margin of %d ask for %d', (cost, rate, price) => {
  expect(priceForMargin(costs(cost), rate)).toBe(price);
});

// (100 − 62.5) / 100 is 37.50%. A price below its cost turns negative, and a price of 0 leaves
// nothing to divide by.
test.each([
  [100, 62.5, '37.50%'],
  [80, 100, '−25.00%'],
  [0, 5, '—'],
])('a price of %d over a cost of %d leaves %s', (price, cost, margin) => {
  const facts = costFacts(new Item().copyWith({ price, costCalculation: costs(cost) }));
  expect(facts.at(-1)?.value).toBe(margin);
});

test('an item follows the costs that it shares, and takes in a new one', () => {
  const cup = new CostElement().copyWith({ id: 1, name: 'Cup', cost: 0.2 });
  const lid = new CostElement().copyWith({ id: 2, name: 'Lid', cost: 0.1 });
  const held = followElement([], 'create', cup)!;
  expect(held).toEqual([{ id: 1, name: 'Cup', cost: 0.2 }]);
  expect(followElement(held, 'update', lid)).toBeNull();
  expect(followElement(held, 'update', cup.copyWith({ cost: 0.3 }))).toEqual([{ id: 1, name: 'Cup', cost: 0.3 }]);
  expect(followElement(held, 'delete', cup)).toEqual([]);
});

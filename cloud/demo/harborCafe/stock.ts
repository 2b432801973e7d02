import type { Stockroom } from '../Shop';

const each = { measure: 'general', units: 'each' };
const weighed = { measure: 'weight', units: 'kilogram' };
const poured = { measure: 'volume', units: 'liter' };

const coffee = (milk: number): [string, number, string][] => [
  ['Harbor Blend Beans', 18, 'gram'],
  ['Whole Milk', milk, 'milliliter'],
];

/** What Harbor Café counts: its pantry, and what it sells as it was bought. */
export const stockroom: Stockroom = {
  warehouses: { Cellar: ['Left Shelf', 'Cold Room'], Counter: [] },
  category: 'Pantry',
  pantry: [
    { name: 'Harbor Blend Beans', ...weighed, cost: 14.5, least: 10, left: { Cellar: 32, Counter: 4 } },
    { name: 'Whole Milk', ...poured, cost: 1.1, least: 20, left: { Cellar: 60, Counter: 12 } },
    { name: 'Oat Milk', ...poured, cost: 2.2, least: 12, left: {} },
    { name: 'Dark Chocolate', ...weighed, cost: 11, least: 2, left: { Cellar: 4.5 } },
    { name: 'Matcha', ...weighed, cost: 95, least: 0.5, left: { Counter: 0.08 } },
    { name: 'Maple Syrup', ...poured, cost: 18, least: 3, left: { Cellar: 2.25 } },
    { name: 'Paper Cups 12 oz', ...each, cost: 0.11, least: 200, left: { Counter: 35 } },
    { name: 'Napkins', ...each, cost: 0.01, least: 500, left: { Cellar: 2400, Counter: 150 } },
    { name: 'Lemons', ...each, cost: 0.35, least: 30, left: { Counter: 14 } },
    { name: 'Flour', ...weighed, cost: 0.9, least: 15, left: { Cellar: 40 } },
  ],
  goods: {
    'Sparkling Water': { least: 24, left: { Cellar: 96, Counter: 18 } },
    'Sourdough Loaf': { least: 4, left: { Counter: 30 } },
  },
  recipes: {
    Espresso: [['Harbor Blend Beans', 18, 'gram']],
    Cappuccino: coffee(150),
    Latte: coffee(220),
    'Flat White': coffee(130),
    Cortado: coffee(60),
    Mocha: [...coffee(200), ['Dark Chocolate', 25, 'gram']],
    'Maple Latte': [...coffee(220), ['Maple Syrup', 15, 'milliliter']],
  },
  delivered: { 'Harbor Blend Beans': 12, 'Whole Milk': 24, Flour: 10 },
  thrownAway: { Lemons: 3 },
};

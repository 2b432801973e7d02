import type { Shop } from '../Shop';

/** Companies that order in and pay by invoice. One has used up its credit, and one is late. */
export const credit: Shop['credit'] = [
  {
    name: 'Companies',
    limit: 1500,
    days: 30,
    customers: {
      'Casco Bay Rowing Club': [
        { ago: 128, items: { 'Harbor Egg Sandwich': 12, 'Filter Coffee': 12 }, invoiced: 124, paid: 100 },
        { ago: 66, items: { 'Granola Bowl': 12, 'Filter Coffee': 12 }, invoiced: 64 },
        { ago: 9, items: { 'Harbor Egg Sandwich': 12, 'Orange Juice': 12 } },
      ],
      'Lighthouse Design Studio': [
        { ago: 37, items: { Latte: 18, 'Butter Croissant': 18 } },
        { ago: 30, items: { Latte: 16, 'Blueberry Muffin': 16 }, invoiced: 24 },
        { ago: 6, items: { Cappuccino: 14, 'Butter Croissant': 14 } },
        { ago: 2, items: { 'Tomato Soup': 8, 'Sparkling Water': 8 } },
      ],
      'Old Port Books': [{ ago: 108, items: { 'Harbor Blend, 12 oz': 6 }, invoiced: 104 }],
    },
  },
  {
    name: 'Events',
    limit: 1300,
    days: 15,
    customers: {
      'Eastern Promenade Events': [
        { ago: 33, items: { 'Lobster Roll': 18 }, invoiced: 31 },
        { ago: 11, items: { 'Lemon Tart': 30 }, invoiced: 10 },
        { ago: 4, items: { 'Lobster Roll': 9 } },
      ],
    },
  },
];

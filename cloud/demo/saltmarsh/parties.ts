import type { Party } from '../Shop';

/** Who sits there when the shop is opened for the first time. */
export const parties: Party[] = [
  { table: '1', guests: 2, orders: [['Corn Soup', 'Garden Salad', 'White Wine, Glass']] },
  { table: '2', guests: 2, orders: [['Roast Chicken', 'Mushroom Pasta', 'Mineral Water']] },
  {
    table: '4',
    guests: 4,
    orders: [
      ['Shrimp and Grits', 'Catch of the Day'],
      ['Draft Lager', 'Iced Tea'],
    ],
  },
  { table: '6', guests: 3, orders: [['Strawberry Cake', 'Coffee']] },
  {
    table: '7',
    guests: 6,
    name: 'Haddad',
    orders: [['Half a Dozen Oysters', 'Shrimp Cocktail'], ['Red Wine, Bottle']],
  },
  { table: '9', guests: 4, orders: [] },
  { table: '11', guests: 4, orders: [['Mushroom Pasta', 'Roast Chicken', 'Fresh Lemonade']] },
  {
    ...{ table: '14', guests: 8, name: 'Whitcomb' },
    orders: [
      ['Strawberry Cake', 'Crème Caramel', 'Coffee'],
      ['Shrimp and Grits', 'Mushroom Pasta', 'Roast Chicken', 'Red Wine, Bottle'],
      ['Gin and Tonic', 'Marsh Spritz', 'Half a Dozen Oysters'],
    ],
  },
  {
    table: '21',
    guests: 4,
    orders: [
      ['Garden Salad', 'Bread and Butter'],
      ['Marsh Spritz', 'Iced Tea'],
    ],
  },
  { table: '23', guests: 6, orders: [['Catch of the Day', 'White Wine, Glass']] },
  { table: '25', guests: 2, orders: [['Two Scoops', 'Peach Pie']] },
  { table: '27', guests: 7, name: 'Rowing club', orders: [] },
  { table: '30', guests: 4, orders: [['Draft Lager', 'Bread and Butter']] },
];

import type { Purchases } from '../Shop';

/** From whom Harbor Café buys. */
export const suppliers: Purchases[] = [
  {
    ...{ name: 'Pier Nine Roasters', taxId: '84-2210031', phone: '(415) 555-0171', email: 'orders@piernine.example' },
    ...{ kind: 'cost-of-sales', what: 'Harbor Blend beans', amount: 684, every: 14, terms: 30, open: 2 },
  },
  {
    ...{ name: 'Marin Dairy', taxId: '84-2210032', phone: '(415) 555-0172' },
    ...{ kind: 'cost-of-sales', what: 'Milk and butter', amount: 246, every: 7, paidBy: 'card' },
  },
  {
    ...{ name: 'Wharf Street Properties', email: 'rent@wharfstreet.example', kind: 'rent', what: 'Rent of the shop' },
    ...{ amount: 2450, every: 30, paidBy: 'bank-transfer' },
  },
  {
    ...{ name: 'Bay Power & Water', kind: 'utilities', what: 'Power and water' },
    ...{ amount: 412, every: 30, terms: 10, open: 1 },
  },
  {
    ...{ name: 'Green Cup Packaging', taxId: '84-2210035', phone: '(415) 555-0175' },
    ...{ kind: 'supplies', what: 'Cups, lids and napkins', amount: 188, every: 21, terms: 14, open: 2 },
  },
  {
    ...{
      name: 'Lucía Ferrer',
      type: 'person',
      phone: '(415) 555-0176',
      kind: 'repairs',
      what: 'Espresso machine service',
    },
    ...{ amount: 220, every: 95, paidBy: 'cash' },
  },
  { name: 'Foghorn Print', kind: 'marketing', what: 'Menus and posters', amount: 135, every: 60, paidBy: 'card' },
];

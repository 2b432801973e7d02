import type { Billing } from '../Shop';

/** What companies order for their people, and pay by transfer. */
export const billing: Billing = {
  invoices: [
    {
      to: 'Casco Bay Rowing Club',
      lines: { 'Breakfast for the Crew': [12, 11.5], 'Filter Coffee, Large Pot': [2, 24] },
      every: 28,
      terms: 14,
      pays: 9,
    },
    { to: 'Lighthouse Design Studio', lines: { 'Monday Breakfast': [9, 8.75] }, every: 7, terms: 14, pays: 16 },
    {
      to: 'Old Port Books',
      lines: { 'Coffee for a Reading': [30, 2.5], 'Cookies, by the Dozen': [3, 21] },
      every: 21,
      terms: 21,
      pays: 48,
    },
    { to: 'Eastern Promenade Events', lines: { 'Coffee Bar with Barista': [4, 95] }, every: 45, terms: 30, pays: 12 },
  ],
  quotations: [
    { to: 'Eastern Promenade Events', lines: { 'Harbor Picnic Box': [60, 14.5] }, ago: 40, valid: 21 },
    { to: 'Old Port Books', lines: { 'Summer Reading Buffet': [45, 12.5] }, ago: 3, valid: 30 },
    {
      to: 'Casco Bay Rowing Club',
      lines: { 'Regatta Lunch': [80, 16], 'Lemonade Stand': [1, 180] },
      ago: 1,
      valid: 14,
    },
  ],
};

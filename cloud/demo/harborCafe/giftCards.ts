import type { GiftCard } from '../Shop';

/** Most are given before the holidays, and spent after them. */
export const giftCards: GiftCard[] = [
  { amount: 100, since: 338, customer: 'Olivia Bennett', spent: { 320: 24.5, 281: 38.75, 240: 36.75 } },
  { amount: 50, since: 301, customer: 'Noah Caldwell', spent: { 290: 18.2, 212: 31.8 } },
  { amount: 75, since: 262, customer: 'Grace Okafor', spent: { 250: 22, 171: 19.4 } },
  { amount: 150, since: 236, customer: 'Lighthouse Design Studio', spent: { 230: 42.6, 199: 37.25, 128: 28.4 } },
  { amount: 50, since: 204, customer: 'Wyatt Emerson', spent: { 190: 12.75 }, status: 'frozen' },
  { amount: 40, since: 176, customer: 'Evelyn Cho', spent: { 160: 21.3, 97: 18.7 } },
  { amount: 100, since: 141, customer: 'Henry Whitcomb', spent: { 122: 31.6, 88: 14.25 } },
  { amount: 25, since: 118, spent: { 102: 11.5 }, status: 'blocked' },
  { amount: 60, since: 92, customer: 'Hazel Dupont', spent: { 71: 16.4, 33: 9.8 } },
  { amount: 250, since: 63, customer: 'Casco Bay Rowing Club', spent: { 41: 84.2, 12: 46.5 } },
  { amount: 100, since: 58, customer: 'Nora Flaherty', spent: { 50: 6.1, 36: 12.5, 21: 14.25, 9: 5.4 } },
  { amount: 50, since: 37, customer: 'Ruby Castillo', spent: { 19: 23.9 } },
  { amount: 75, since: 24, customer: 'Theo Bishop', spent: { 4: 18.35 } },
  { amount: 50, since: 15, customer: 'Maya Desai' },
  { amount: 30, since: 8, customer: 'Leo Santoro', spent: { 1: 7.25 } },
  { amount: 25, since: 3 },
  { amount: 50, since: 2, status: 'inactive' },
];

import { daysInShop, todayInShop } from '@/foundation/format/shopDays';

const MONTHS = 6;

/** How far back a business looks for what it has and still owes: this month with those before it. */
export function financialPeriod() {
  const today = todayInShop();
  const first = new Date(today.getFullYear(), today.getMonth() - MONTHS + 1, 1);
  return [daysInShop({ from: first, to: today }).from, new Date()].map(date => date.toISOString());
}

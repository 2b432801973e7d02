/*
 * Checks how Summary fills figures when the server's answer is partial, null or of the wrong
 * shape. Real summaries and a small local subclass go through deserialize, and the results are
 * compared with the starting values.
 */
import { GiftCardSummary } from './loyalty/GiftCardSummary';
import { PlatformCard } from './loyalty/PlatformCard';
import { TransactionTenderSummary } from './payments/TransactionTenderSummary';
import { Summary } from './Summary';

test('gift-card figures start at zero and keep that for what the server leaves empty', () => {
  expect(new GiftCardSummary().deserialize(null)).toEqual(new GiftCardSummary());
  const summary = new GiftCardSummary().deserialize({ issuedCount: 2, topBalances: null, monthly: null });
  expect(summary).toMatchObject({ issuedCount: 2, blockedCount: 0, topBalances: [], monthly: [] });
  expect(new GiftCardSummary().deserialize({ topBalances: [{ id: 1 }] }).topBalances[0]).toBeInstanceOf(PlatformCard);
});

// When a nested summary exists it wins, even where its tax is null: the outer 9 is ignored and 0
// stays. Without one, the outer figures count.
test.each([
  [
    { summary: { salesCount: 3, tax: null }, tax: 9 },
    { salesCount: 3, tax: 0 },
  ],
  [
    { summary: null, tax: 1.5 },
    { salesCount: 0, tax: 1.5 },
  ],
  [undefined, { salesCount: 0, tax: 0 }],
])('a tender report reads %j', (json, expected) => {
  expect(new TransactionTenderSummary().deserialize(json)).toMatchObject(expected);
});

test('figures inside of figures start at zero too', () => {
  class Insights extends Summary {
    kpi = { total: 0, byChannel: { web: 0, till: 0 } };
  }
  const { kpi } = new Insights().deserialize({ kpi: { total: null, byChannel: { web: 3 }, visits: 2 } });
  // The null total falls back to 0, web takes 3, the absent till keeps 0, and visits, which has no
  // default, passes through.
  expect(kpi).toEqual({ total: 0, byChannel: { web: 3, till: 0 }, visits: 2 });
  expect(new Insights().deserialize({ kpi: 'none' }).kpi).toEqual({ total: 0, byChannel: { web: 0, till: 0 } });
});

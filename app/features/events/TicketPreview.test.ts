/*
 * Runs TicketPreview with a scripted `ask` and a `show` that records each state, to check how
 * questions are merged and which totals appear.
 */
import type { TicketTotals } from '@/api/events';
import { type PreviewState, TicketPreview } from './TicketPreview';

const costing = (total: number): TicketTotals => ({ subtotal: total, discount: 0, tax: 0, total });

it('asks twice for ten quick presses, the second time about all of them', async () => {
  let chosen = 0;
  const asked: number[] = [];
  const shown: PreviewState[] = [];
  const ask = async () => {
    asked.push(chosen);
    return costing(chosen);
  };
  const preview = new TicketPreview(ask, state => shown.push(state));
  // The first press asks at once, while the choice is 1. The other nine find a question under way
  // and just mark it stale, so one more question sees 10.
  const presses = Array.from({ length: 10 }, () => {
    chosen++;
    return preview.renew();
  });
  await Promise.all(presses);
  expect(asked).toEqual([1, 10]);
  expect(shown.at(-1)).toEqual({ totals: costing(10), pricing: false, unpriced: false });
});

it('shows no total that belongs to an earlier choice', async () => {
  const answers = [Promise.resolve(costing(40)), Promise.reject(new Error('No network'))];
  const shown: PreviewState[] = [];
  const preview = new TicketPreview(
    () => answers.shift()!,
    state => shown.push(state),
  );
  await preview.renew();
  await preview.renew();
  // Each renewal shows two states, the first without a total.
  expect(shown.map(({ totals }) => totals?.total ?? null)).toEqual([null, 40, null, null]);
  expect(shown.at(-1)).toMatchObject({ unpriced: true });
});

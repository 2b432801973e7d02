/*
 * Checks the plain functions behind the payment lists without rendering a screen: periods turned
 * into shop hours and back, search values turned into a query, and the choice of sections for a
 * printed report.
 */
import * as known from '@/foundation/session';
import { TransactionTenderSummary } from '@/models/payments/TransactionTenderSummary';
import { draftOf, momentsOf } from './moments';
import { toPaymentQuery } from './TransactionListView';
import { tenderSections } from './tenderSections';

test('whoever is away asks for the hours of her shop', () => {
  jest
    .spyOn(known, 'session')
    .mockReturnValue({ ...known.session(), getBusiness: () => ({ timezone: 'Asia/Tokyo' }) } as never);
  // Tokyo is nine hours ahead of UTC, so these are the first and the last millisecond of 7 May
  // there.
  const range = { from: new Date('2026-05-06T15:00:00.000Z'), to: new Date('2026-05-07T14:59:59.999Z') };
  const draft = draftOf(range);
  expect([draft.from.hour, draft.to.hour, momentsOf(draft)]).toEqual(['00:00', '23:59', range]);
  jest.restoreAllMocks();
});

test('a period ends with its last minute', () => {
  // Months count from zero, so 4 is May.
  const day = new Date(2026, 4, 7);
  const range = momentsOf({ from: { day, hour: '09:30' }, to: { day, hour: '23:59' } });
  expect(range).toEqual({ from: new Date(2026, 4, 7, 9, 30), to: new Date(2026, 4, 7, 23, 59, 59, 999) });
  expect(momentsOf(draftOf(range))).toEqual(range);
});

test('blanks look for nothing, and amounts go as they were typed', () => {
  expect(
    toPaymentQuery({ last4: ' ', startAmount: ' 10,50 ', statuses: ['pending', 'completed'], tenderTypes: [] }),
  ).toEqual({ startAmount: '10,50', statuses: 'pending,completed' });
});

describe('a printed report', () => {
  const sums = (salesCount: number) => new TransactionTenderSummary().deserialize({ salesCount });
  // Cash and ebt alone have a sale, so the other ways of paying must not get a section.
  const summaryOf = async (type: string) => sums(type === 'cash' || type === 'ebt' ? 1 : 0);
  const printed = async (tenderType: 'cash' | null, count: number) =>
    (await tenderSections({ tenderType, summary: sums(count) }, { summaryOf })).map(section => section.tenderType);

  // A single way is printed even with a count of 0, whereas a report on everything with 0 has no
  // sections.
  test.each([
    ['everything, then each way that was used', null, 2, [null, 'cash', 'ebt']],
    ['one way alone', 'cash', 0, ['cash']],
    ['nothing of a day without payments', null, 0, []],
  ] as const)('has %s', async (_, tenderType, count, expected) => {
    expect(await printed(tenderType, count)).toEqual(expected);
  });
});

/** @jest-environment ./tests/support/onTheMove.js */
import { sumOf } from '@/models/amounts';
import { readTable } from '../readTable';
import { openTestRest } from '../rest/testing';

/**
 * Nothing here defines it: it has to be a global of the test environment named at the top, and
 * without that environment the calls throw.
 */
declare const moveTo: (timeZone: string) => void;

/** Work goes on as ever, and only the clocks stand still. */
const doNotFake = 'nextTick setImmediate queueMicrotask setTimeout setInterval clearTimeout clearInterval performance';
/**
 * Freezes the date at the given instant and leaves the listed functions real, so that awaited
 * requests still finish. Time moves on only by another call.
 */
const standAt = (now: string) => {
  jest.useFakeTimers({ now: new Date(now), doNotFake: doNotFake.split(' ') as 'nextTick'[] });
};
afterEach(() => jest.useRealTimers());

test.each([
  ['Etc/UTC', '2031-07-08T00:00:00.000Z'],
  ['Asia/Tokyo', '2031-07-08T15:00:00.000Z'],
])('at midnight a day ends in Santo Domingo, and not in %s', async (machine, midnightThere) => {
  moveTo(machine);
  const { ask, records, owner, cafe, member, itemOf, store } = await openTestRest();
  const elena = member('Elena');
  // The schedule without a userId is the shop's own, and the time zone set on it decides the days
  // below; it is inserted if there is none.
  const own = records.list('schedules', owner).find(({ userId }) => !userId);
  records.update(own ?? records.insert('schedules', owner, { userId: null }), { timezone: 'America/Santo_Domingo' });
  const evening = { scheduled: true, dayStartHour: '20:00', dayEndHour: '23:59' };
  records.insert('discounts', owner, { ...evening, type: 'assign', general: true, name: 'Late', rate: 0.5, value: 0 });

  /** At that time there, and how much it was. */
  const sell = async (moment: string, name: string): Promise<number> => {
    // Santo Domingo keeps UTC-4, so 23:30 on 7 July is 03:30Z on 8 July, which UTC and Tokyo
    // already count as the 8th.
    standAt(`${moment}-04:00`);
    const order = { businessId: cafe.id, products: [itemOf(name)] };
    const { id, total, relatedDiscounts } = await ask(elena, 'POST', 'v1/users/me/orders', order);
    // Compares text: '23:30' and '22:15' sort after '20' and '00:15' before it, so the evening
    // discount is expected on the first and the last sale.
    expect(relatedDiscounts).toHaveLength(moment.slice(11) > '20' ? 1 : 0);
    await ask(elena, 'POST', `v1/users/me/orders/${id}/pay-cash`, { tenders: [{ type: 'cash', amount: total }] });
    return total;
  };
  const before = await sell('2031-07-07T23:30', 'Latte');
  // Awaited one after the other because both set the same clock. By the days of UTC or Tokyo the
  // second sale would fall on 9 July.
  const earned = [await sell('2031-07-08T00:15', 'Lemon Tart'), await sell('2031-07-08T22:15', 'Lemon Tart')];
  const today = sumOf(earned, amount => amount);

  const read = async () => {
    const home = await ask(elena, 'GET', `v1/${owner}/users/${elena.id}/home/dashboard`);
    const { summary, kpi } = await ask(elena, 'GET', `v1/${owner}/stats/operations?segment=today`);
    const { people } = await ask(elena, 'GET', `v1/${owner}/finance/payouts/overview`);
    return {
      orders: home.orderCounts.total,
      home: sumOf(home.transactionsChartData as { salesAmount: number }[], ({ salesAmount }) => salesAmount),
      statistics: [summary.yesterday, summary.today, kpi.revenue],
      payouts: sumOf(people as { remainder: number }[], ({ remainder }) => remainder),
    };
  };
  standAt('2031-07-08T23:59:30-04:00');
  expect(await read()).toEqual({ orders: 2, home: today, statistics: [before, today, today], payouts: today });

  // From midnight to midnight at UTC-4, thus the whole of 7 and 8 July in the shop.
  const days = 'dateFrom=2031-07-07T04:00:00.000Z&dateTo=2031-07-09T03:59:59.999Z';
  const { resourceUrl } = await ask(elena, 'GET', `v1/${owner}/reports/generate?${days}&reportType=taxes`);
  const file = store.prepare('SELECT body FROM files WHERE code = ?').pluck().get(resourceUrl.split('/').at(-1));
  // In days since 1900.
  const [first, second] = [48_036, 48_037];
  // 48,036 is 7 July 2031; both sales of the 8th share one row.
  expect(readTable(file as Buffer).map(line => [line[0], line.at(-1)])).toEqual([
    ['Date', 'Total'],
    [first, before],
    [second, today],
  ]);

  // So it was paid out while days still began by the clock of the machine.
  const paid = { share: Date.parse(midnightThere), earnedAt: midnightThere, amount: earned[0] };
  records.insert('payout-parts', owner, paid);
  // The part takes earned[0] off the remainder, though its midnight is none of the shop's: 00:00Z
  // is 20:00 there, and 15:00Z is 11:00.
  expect((await read()).payouts).toBeCloseTo(earned[1]);

  // One minute later the shop has a new day: what was today's revenue is yesterday's, and the rest
  // starts at zero.
  standAt('2031-07-09T00:00:30-04:00');
  expect(await read()).toEqual({ orders: 0, home: 0, statistics: [today, 0, 0], payouts: 0 });
  store.close();
});

test('what a shop has promised for this evening is due today, though it is tomorrow by then where the cloud stands', async () => {
  moveTo('Etc/UTC');
  const { ask, records, owner, cafe, member, itemOf, store } = await openTestRest();
  const elena = member('Elena');
  records.update(records.list('schedules', owner).find(({ userId }) => !userId)!, {
    timezone: 'America/Santo_Domingo',
  });
  standAt('2031-07-08T19:30-04:00');
  // 01:00Z on 9 July is 21:00 on the 8th in the shop. The order is placed at 23:30Z, so by days of
  // UTC it would be due tomorrow.
  const items = [{ index: 0, expectedCompletionAt: '2031-07-09T01:00:00.000Z' }];
  const order = { businessId: cafe.id, products: [itemOf('Latte')], type: 'delivery', fulfillmentSetup: { items } };
  await ask(elena, 'POST', 'v1/users/me/orders', order);
  const rows = await ask(elena, 'GET', `v1/${owner}/fulfillment-items`);
  expect(rows).toMatchObject([{ scheduling: 'due-today' }]);
  store.close();
});

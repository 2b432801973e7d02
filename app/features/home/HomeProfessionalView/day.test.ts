import type { HourSales } from '@/api/dashboards';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { ApplicationMode } from '@/models/accounts/ApplicationMode';
import { User } from '@/models/accounts/User';
import { BatchTransaction } from '@/models/payments/BatchTransaction';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { resetSession, state } from '@/shell/session/state';
import { buildBatchChartData } from './batchSeries';
import { isStale, resolveCanAddService } from './dayRules';
import { buildMultiSeriesChartData, buildSeriesMeta, totalOf } from './tenderSeries';

const at = (hour: number) => new Date(2026, 2, 3, hour);

it.each([
  ['available', 19, true],
  ['available', 12, false],
  ['unavailable', 12, true],
  ['unavailable', 20, false],
  ['unknown', 12, false],
] as const)('an answer that said "%s" from 9 to 18 is out of date at %d: %s', (status, hour, stale) =>
  expect(isStale({ today: { status, start: at(9), end: at(18) } }, at(hour), at(hour))).toBe(stale),
);

it('leaves no figures of yesterday on a till that stood open over night', () =>
  expect(isStale({ today: { status: 'unavailable', start: at(9), end: at(18) } }, at(23), at(24))).toBe(true));

const nothing = { categoriesCount: 0, localItemsCount: 0, onsiteItemsCount: 0, productItemsCount: 0 };
const hours = { status: 'available', start: null, end: null, workingDays: ['mon'] } as const;

/** Signs in somebody who works in one business, in this way. */
function signIn(membership: object, more: object = {}) {
  const businessUsers = [{ businessId: 3, userId: 7, status: 'active', ...membership }];
  const user = new User().deserialize({ id: 7, businessUsers, businesses: [{ id: 3, businessUsers }], ...more });
  resetSession();
  Object.assign(state, { mode: ApplicationMode.PROFESSIONAL, businessId: 3, user });
  return user;
}

it.each([
  ['sells products only', { ...nothing, productItemsCount: 3 }, hours, {}, [false, true]],
  ['performs services', { ...nothing, localItemsCount: 1 }, hours, {}, [true, true]],
  ['performs services but keeps no hours', { ...nothing, localItemsCount: 1 }, null, {}, [false, true]],
  ['manages a business without a catalog', nothing, hours, { role: 'manager' }, [true, true]],
  ['has still to be approved', { ...nothing, localItemsCount: 1 }, hours, { pending: true }, [false, true]],
])('tells this device what somebody who %s can add', async (_, catalog, today, person, [service, order]) => {
  const { role = 'professional', pending = false } = person as { role?: string; pending?: boolean };
  const onboardings = pending ? [{ id: 1, status: 'in-progress' }] : [];
  signIn({ role }, { onboardings, entityMeta: { allowedServiceTypeLocal: true } });
  const kept = jest.spyOn(DatabaseManager.getInstance(), 'setPreference').mockResolvedValue(undefined as never);
  const day = { catalog, today: today && { ...today, workingDays: [...today.workingDays] } };
  expect(await resolveCanAddService(day)).toEqual({ canAddService: service, canAddOrder: order });
  expect(kept.mock.calls.slice(-2)).toEqual([
    [ApplicationPreference.PROFESSIONAL_CAN_ADD_SERVICE, String(service)],
    [ApplicationPreference.PROFESSIONAL_CAN_ADD_ORDER, String(order)],
  ]);
});

it('learns where she performs her first services, whoever runs a business alone', async () => {
  const user = signIn({ role: 'administrator', provider: true });
  const load = jest.spyOn(ApplicationManager.getInstance(), 'loadUser').mockResolvedValue(user);
  await resolveCanAddService({
    catalog: { ...nothing, localItemsCount: 1 },
    today: { ...hours, workingDays: ['mon'] },
  });
  expect(load).toHaveBeenCalled();
});

it('shows the ways to pay by what they brought, each of the business by its own name, then what went back', () => {
  const sale = (tenderType: string, amount: number, customTypeId: number | null = null) => ({
    ...{ tenderType, amount, customTypeId },
    customTypeName: customTypeId && `Voucher ${customTypeId}`,
  });
  const hour = (hourFrom: number, sales: object[], refundAmount = 0) =>
    ({ date: '2026-03-03', hourFrom, hourTo: hourFrom + 1, sales, refundAmount, voidAmount: 0 }) as HourSales;
  const day = [
    hour(11, [sale('cash', 5), sale('custom', 7, 2), sale('custom', 9, 1)], -4),
    hour(9, [sale('cash', 20), sale('present', -3), sale('earned-before', -20)]),
  ];
  const series = buildSeriesMeta(day);
  expect(series.map(one => [one.label, totalOf(one, day)])).toEqual([
    ['Cash', 25],
    ['Voucher 1', 9],
    ['Voucher 2', 7],
    ['Card on terminal', 0],
    ['Earned before', -20],
    ['Refunds', 4],
    ['Voids', 0],
  ]);
  expect(buildMultiSeriesChartData(day, series.slice(0, 2)).map(({ values }) => values)).toEqual([
    [20, 0],
    [5, 9],
  ]);
});

it('lets a batch without known hours rise to its totals', () => {
  const batch = new BatchTransaction().deserialize({
    grossSalesAmount: 90,
    refundAmount: -30,
    salesCount: 2,
    refundCount: 1,
  });
  expect(buildBatchChartData(batch).map(({ values }) => values)).toEqual([
    [30, 10, 0],
    [60, 20, 0],
    [90, 30, 0],
  ]);
});

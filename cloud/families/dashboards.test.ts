/*
 * Checks the figures for staff, mostly through the API clients against one test cloud that is
 * opened before the first test and closed after the last. Records pile up in it: the revenue test
 * counts on the sales that the first test inserted for today, so the order of the tests matters.
 * Others keep apart by using days in 2023 and 2024, or by comparing figures before and after.
 * Whoever signed in last stays signed in for the next test, which is why several begin by signing
 * in.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { CustomerListsApi } from '@/api/customerLists';
import { DashboardsApi } from '@/api/dashboards';
import { startOfDay } from '@/foundation/format/dates';
import { sumOf } from '@/models/amounts';
import { ScheduleSegment } from '@/models/schedules/ScheduleSegment';
import type { Row } from '../rest/records';
import { openTestCloud } from '../testing';
import { todayOf } from './dashboards/openingHours';

const client = ConnectionManager.getInstance(DashboardsApi);

let cloud: Awaited<ReturnType<typeof openTestCloud>>;
let businessId: number;
beforeAll(async () => {
  cloud = await openTestCloud();
  businessId = cloud.user.businesses![0].id!;
});
afterAll(() => cloud.close());

const now = new Date();
const [yesterday, tomorrow] = [-1, 1].map(days => startOfDay(now, days).toISOString());
/**
 * `fields` is spread last, so a test can put a record on another day by giving its own
 * `createdAt`; otherwise it counts as made today.
 */
const insert = (collection: string, fields: object): Row =>
  cloud.records.insert(collection, `businesses/${businessId}`, { createdAt: now.toISOString(), ...fields });

it('tells managers how the day goes, and members how their own does', async () => {
  const wash = insert('items', { type: 'service', name: 'Wash', isWash: true });
  const ofElena = { sellerUserId: cloud.user.id, products: [{ itemId: wash.id, quantity: 2 }] };
  // Counts as completed, with two washes that no membership covers. The canceled visit further
  // down also belongs to this order, which must still be counted once.
  const order = insert('orders', { orderStatus: 'completed', ...ofElena });
  // A member has one wash left, and pays for the other.
  const membership = { requestSubscriptionSubscriberId: 1, membershipUses: [{ itemId: wash.id, quantity: 1 }] };
  // Two washes are sold and one is covered, so this order adds one to each of the two wash counts.
  // With the two of the order before, that makes 3 sold by themselves and 1 by membership.
  insert('orders', { orderStatus: 'in-progress', ...ofElena, ...membership });
  // A completed order that is paid only in part is expected as `pending-payment`, not as
  // `completed`.
  insert('orders', { orderStatus: 'completed', paymentStatus: 'partial', sellerUserId: cloud.user.id });
  // Made yesterday and without a visit today, so it must not appear in the counts.
  insert('orders', { orderStatus: 'completed', createdAt: yesterday });
  // Also made yesterday, but its visit is today, which brings it into the day as `requested`.
  const booked = insert('orders', { orderStatus: 'requested', createdAt: yesterday });
  const visit = { status: 'accepted', professionalUserId: cloud.user.id };
  insert('services', { ...visit, orderId: booked.id, reservationDate: now.toISOString() });
  // The opposite case: the order is made today, but its visit is tomorrow, so it belongs to that
  // day and leaves the total at 5.
  insert('services', { ...visit, orderId: insert('orders', ofElena).id, reservationDate: tomorrow });
  // In progress, without products, and with a single visit that is still `scheduled`: these
  // together make the order itself show as scheduled.
  const ahead = insert('orders', { orderStatus: 'in-progress', createdAt: yesterday });
  insert('services', { ...visit, status: 'scheduled', orderId: ahead.id, reservationDate: now.toISOString() });
  // The status alone says canceled; the reason in the status changes is what makes the visit show
  // as `absent`.
  const missed = { status: 'canceled', serviceStatusChanges: [{ reason: 'customer-absent' }] };
  insert('services', { ...visit, ...missed, orderId: order.id, reservationDate: now.toISOString() });

  const takenBack = { userId: cloud.user.id, tips: [] };
  const payment = { status: 'completed', orderId: order.id, collectorUserId: cloud.user.id, transfers: [] };
  const [card, cash] = [
    { type: 'present', amount: 20 },
    { type: 'cash', amount: 5.5 },
  ];
  // The payments share one `createdAt`, so they fall into a single hour. Present is 20 from this
  // sale and 10 from the voided one, which makes 30; the void does not lower that but stands
  // beside it as `voidAmount` 10.
  insert('transactions', { ...payment, type: 'sale', state: 'captured', amount: 25.5, tenders: [card, cash] });
  insert('transactions', { ...payment, type: 'sale', state: 'voided', amount: 10, tenders: [{ ...card, amount: 10 }] });
  insert('transactions', {
    ...payment,
    type: 'void',
    takenBack,
    state: 'processed',
    amount: 10,
    tenders: [{ ...card, amount: 10 }],
  });
  // Its `status` is completed like that of the others, so only the `state` tells that no money
  // came. The 99 must not show up.
  insert('transactions', { ...payment, type: 'sale', state: 'declined', amount: 99, tenders: [card] });

  const day = await client.retrieveUserProfessionalHomeDashboard(null, businessId);
  // The types are compared in order: orders with a visit today come first, by the time they were
  // made, and then the others made today.
  expect(day).toMatchObject({
    orderCounts: {
      total: 5,
      types: ['requested', 'scheduled', 'completed', 'in-progress', 'pending-payment'].map(status => ({
        status,
        quantity: 1,
      })),
    },
    serviceCounts: { total: 3, types: ['accepted', 'scheduled', 'absent'].map(status => ({ status, quantity: 1 })) },
    washes: { itemWashOrdersCount: 3, subscriptionWashOrdersCount: 1 },
    transactionsChartData: [
      {
        date: now.toISOString().slice(0, 10),
        hourFrom: now.getUTCHours(),
        sales: [
          { tenderType: 'present', amount: 30 },
          { tenderType: 'cash', amount: 5.5 },
        ],
        voidAmount: 10,
        refundAmount: 0,
      },
    ],
  });

  // The orders, visits and payments above are all Elena's, so a member who sees only her own work
  // gets an empty day from the same records.
  await cloud.signIn('aisha@harbor.example');
  expect(await client.retrieveUserProfessionalHomeDashboard(null, businessId)).toMatchObject({
    orderCounts: { total: 0, types: [] },
    serviceCounts: { total: 0 },
    transactionsChartData: [],
  });
});

it('tells what came in, by the way of paying, and to each member what is hers', async () => {
  // The test before has left Aisha signed in, and the breakdown of the whole business needs
  // Elena's rights.
  await cloud.signIn('elena@harbor.example');
  const [from, to] = [new Date('2024-05-01T00:00Z'), new Date('2024-05-31T23:59Z')];
  const [elena, aisha] = ['Elena', 'Aisha'].map(firstName => cloud.records.list('users', 'system', { firstName })[0]);
  const currency = 'usd';
  const order = insert('orders', { products: [] });
  // `tips` pairs a user with what she gets, and becomes the `transfers` of the payment. `more` is
  // spread last, so it can replace the type, state or date.
  const pay = (amount: number, type: string, tips: [Row, number][], more = {}) =>
    insert('transactions', {
      type: 'sale',
      status: 'completed',
      state: 'captured',
      ...{ amount, currency, orderId: order.id, businessId, collectorUserId: elena.id },
      tenders: [{ type, amount }],
      transfers: tips.map(([{ id: userId }, tip]) => ({ userId, type: 'tip', amount: tip, currency })),
      createdAt: '2024-05-10T12:00:00.000Z',
      ...more,
    });
  pay(20, 'cash', [[aisha, 2]]);
  pay(30.1, 'present', [
    [aisha, 1.5],
    [elena, 4],
  ]);
  // Elena gives back what Aisha has taken, each with its tip, and a part of a payment of the month before.
  const back = (type: string, tip: number) => ({
    type,
    takenBack: { userId: aisha.id, tips: [{ userId: aisha.id, amount: tip }] },
  });
  // A payment that was voided still counts as a sale, and the `void` after it takes off the same
  // 99 and the tip of 9. Both are needed for the pair to come to nothing.
  pay(99, 'present', [[aisha, 9]], { state: 'voided' });
  pay(99, 'present', [], back('void', 9));
  pay(5, 'cash', [[aisha, 2]], { state: 'refunded', refundedAmount: 5 });
  pay(5, 'cash', [], back('refund', 2));
  // Only the return lies in this month, so nothing offsets it: cash is 20 + 5 - 5 - 4 = 16.
  pay(4, 'cash', [], back('partial-refund', 0.5));
  // Lies in June, after `to`, and must change none of the figures.
  pay(99, 'present', [[aisha, 9]], { createdAt: '2024-06-10T12:00:00.000Z' });
  const served = { professionalUserId: aisha.id, orderId: order.id, reservationDate: '2024-05-10T11:00:00.000Z' };
  insert('services', { ...served, status: 'completed', total: 45 });
  // A canceled visit adds neither to the services provided nor to the orders handled, so both stay
  // at 1.
  insert('services', { ...served, status: 'canceled', total: 0 });

  // `quantity` counts payments and not returns: present has 30.1 and the voided 99, cash has 20
  // and the refunded 5. The `amount` is what remains after the returns.
  expect(await client.retrieveBusinessTransactionsBreakdown(businessId, from, to)).toEqual([
    { tenderType: 'present', customTypeId: null, customTypeName: null, currency, quantity: 2, amount: 30.1 },
    { tenderType: 'cash', customTypeId: null, customTypeName: null, currency, quantity: 2, amount: 16 },
  ]);
  const summaries = async () =>
    (await client.retrieveBusinessProfessionalSummary(businessId, from, to)).map(one => [
      one.user?.firstName,
      one.amount,
    ]);
  const tipsOf = async ({ id }: Row) =>
    (await client.retrievePaymentPayoutDetailProfessional(businessId, id, from, to)).map(({ amount }) => amount);
  // Aisha's tips are 2 + 1.5 + 9 + 2, less the 9, 2 and 0.5 given back, which leaves 3. That Elena
  // was the one who gave them back costs her nothing, so she keeps her 4.
  expect(await summaries()).toEqual([
    ['Elena', 4],
    ['Aisha', 3],
  ]);
  expect(await client.retrieveTransactionsBreakdownExtended(businessId, aisha.id, from, to)).toMatchObject({
    ...{ totalEarnings: 3, tipsReceived: 3, grossServicesTotal: 45, ordersHandled: 1, totalServicesProvided: 1 },
  });
  // What others got of the same payments is theirs, and what is kept of a manager's look tells nobody else.
  const { topProfessionals } = await ConnectionManager.getInstance(
    CustomerListsApi,
  ).retrieveBusinessProfessionalOperationsInsights(businessId, aisha.id, ScheduleSegment.TODAY, from, to);
  expect(topProfessionals).toMatchObject([{ user: { id: aisha.id }, amount: 3 }]);

  await cloud.signIn('aisha@harbor.example');
  expect(await summaries()).toEqual([['Aisha', 3]]);
  // Each tip is listed by itself, with those taken back as negative amounts after the others;
  // together they make the 3 of the summary. Asking for a colleague's tips gives a member an empty
  // list, not an error.
  expect([await tipsOf(aisha), await tipsOf(elena)]).toEqual([[2, 1.5, 9, 2, -9, -2, -0.5], []]);
});

it('tells customers when somebody is taken, and not by whom', async () => {
  const { code: businessCode } = cloud.records.get('businesses', businessId)!;
  const [aisha] = cloud.records.list('users', 'system', { firstName: 'Aisha' });
  const reservationDate = new Date(Date.now() + 86_400_000).toISOString();
  const visit = {
    professionalUserId: aisha.id,
    status: 'scheduled',
    reservationDate,
    serviceItems: [{ duration: 45 }],
  };
  // The customer and the notes are set here so that the test can see them held back: `customerId`
  // has to come out as null, and the text nowhere in the answer.
  insert('services', { ...visit, customerId: 5, notes: 'a secret' });
  const { services } = await client.retrieveUserProfessionalCalendarPublic(businessCode, aisha.code);
  expect(services).toHaveLength(1);
  expect(services[0]).toMatchObject({ reservationDate: new Date(reservationDate), customerId: null });
  expect(JSON.stringify(services)).not.toContain('a secret');
});

// Madrid is one hour ahead of universal time until the clocks change on 29 March 2026. So 17:30Z
// is 18:30 there, the very end of the day, and already unavailable. 00:30Z on the 29th is 01:30 on
// Sunday and still part of Saturday's shift. At 01:00Z the local clock jumps from 02:00 to 03:00,
// which ends that shift an hour sooner than its length by the clock suggests.
it.each([
  ['2026-03-03T08:00Z', 'unavailable', '2026-03-03T08:30:00.000Z'],
  ['2026-03-03T09:00Z', 'available', '2026-03-03T08:30:00.000Z'],
  ['2026-03-03T17:30Z', 'unavailable', '2026-03-03T08:30:00.000Z'],
  ['2026-03-01T09:00Z', 'unavailable', null],
  ['2026-03-27T23:30Z', 'available', '2026-03-27T19:00:00.000Z'],
  ['2026-03-28T22:30Z', 'available', '2026-03-28T19:00:00.000Z'],
  ['2026-03-29T00:30Z', 'available', '2026-03-28T19:00:00.000Z'],
  ['2026-03-29T01:00Z', 'unavailable', null],
])(
  'at %s somebody who works on weekdays in Madrid, and until late on Fridays and Saturdays, is %s',
  (moment, status, start) => {
    const weekdays = ['mon', 'tue', 'wed', 'thu', 'fri'].map(day => ({
      [`${day}Start`]: '09:30',
      [`${day}End`]: '18:30',
    }));
    // Has to come last in the `Object.assign`, since it replaces the hours that Friday got among
    // the weekdays.
    const late = { friStart: '20:00', friEnd: '03:00', satStart: '20:00', satEnd: '03:00' };
    const schedule = { userId: 5, timezone: 'Europe/Madrid', ...Object.assign({}, ...weekdays, late) };
    // The first row has no `userId` and only hours on Monday. Taking it instead of the row of user
    // 5 would leave the other days without hours.
    const records = { list: () => [{ monStart: '00:00', monEnd: '01:00' }, schedule] };
    expect(todayOf(records as never, 'businesses/1', 5, new Date(moment))).toMatchObject({ status, start });
  },
);

it('counts what came in for the business, a person and the accounts she has chosen', async () => {
  await cloud.signIn('elena@harbor.example');
  const lists = ConnectionManager.getInstance(CustomerListsApi);
  const { TODAY } = ScheduleSegment;
  const ofBusiness = await lists.retrieveBusinessOperationsInsights(businessId, TODAY);
  // Comes from the first test: 25.5 and 10 were taken, 10 went back with the void, and the
  // declined 99 never counts. Here the void does lower the way of paying, so present is 20 and not
  // 30.
  expect(ofBusiness.kpi).toMatchObject({ revenue: 25.5, revenueThisMonth: 25.5 });
  expect(ofBusiness.breakdown).toMatchObject([{ tenderType: 'present', amount: 20 }, { tenderType: 'cash' }]);
  const revenueOf = async (id: number, ...days: Date[]) =>
    (await lists.retrieveUserOperationsInsights(null, TODAY, id, ...days)).kpi.revenue;
  // Only the chosen account counts: the same day gives 25.5 for this business and 0 for another
  // id. The last case moves the period to before today.
  expect(await revenueOf(businessId)).toBe(25.5);
  expect(await revenueOf(businessId + 1)).toBe(0);
  expect(await revenueOf(businessId, startOfDay(now, -2), startOfDay(now, -1))).toBe(0);
});

it('counts each article with all its pieces or pounds, and a visit by what each part of it cost', async () => {
  const { id: drinks } = insert('item-categories', { name: 'Drinks' });
  const [cut, wash] = ['Cut', 'Rinse'].map(name => insert('items', { name }).id);
  const [latte, beans] = ['Latte', 'Beans'].map(name => insert('items', { name, itemCategoryId: drinks }).id);
  // In floating point 0.1 + 0.2 is slightly more than 0.3, so the exact 0.3 and 3.3 expected below
  // hold only if quantities are rounded.
  const weighed = [0.1, 0.2].map(quantity => ({ itemId: beans, quantity, subtotal: 2 }));
  const day = new Date(2024, 6, 10, 12);
  const sold = { orderStatus: 'completed', createdAt: day.toISOString() };
  // Nine lattes for 50 would change every figure of the drinks; an order marked `isGivenBack` must
  // be left out.
  insert('orders', { ...sold, isGivenBack: true, products: [{ itemId: latte, quantity: 9, subtotal: 50 }] });
  insert('orders', {
    ...sold,
    products: [
      { itemId: latte, quantity: 3, price: 5, subtotal: 15, tax: 1.2 },
      ...weighed,
      { name: 'Ticket', quantity: 2, subtotal: 3 },
      { name: 'Latte Club', type: 'renewal', quantity: 1, subtotal: 12 },
    ],
  });
  const serviceItems = [
    { itemId: cut, price: 30 },
    { itemId: wash, price: 10 },
  ];
  // Booked long before; another visit of that day is not over yet.
  const booked = insert('orders', {
    ...sold,
    createdAt: new Date(2024, 5, 20).toISOString(),
    orderStatus: 'in-progress',
  });
  // The parts cost 30 + 10 = 40, but the visit came to 36, so each part counts for nine tenths: 27
  // for the cut and 9 for the rinse. The tip of 2 is in neither.
  const visit = { orderId: booked.id, serviceItems, subtotal: 36, tip: 2, reservationDate: day.toISOString() };
  insert('services', { ...visit, status: 'completed' });
  insert('services', { ...visit, status: 'scheduled' });
  const period = [ScheduleSegment.TODAY, startOfDay(day), startOfDay(day, 1)] as const;
  const lists = ConnectionManager.getInstance(CustomerListsApi);
  const { orderItemSummaries, topCategories } = await lists.retrieveBusinessOperationsInsights(businessId, ...period);
  // Whatever has no category is gathered under null: cut, rinse and two tickets make 4 pieces and
  // 27 + 9 + 3 = 39. Drinks are 15 + 1.2 tax + 4 = 20.2, and the renewal goes under Memberships.
  expect(topCategories).toMatchObject([
    { name: null, quantity: 4, amount: 39 },
    { name: 'Drinks', quantity: 3.3, amount: 20.2 },
    { name: 'Memberships', quantity: 1, amount: 12 },
  ]);
  expect(orderItemSummaries.map(({ name, quantity, amount }) => [name, quantity, amount])).toEqual([
    ['Cut', 1, 27],
    ['Latte', 3, 16.2],
    ['Latte Club', 1, 12],
    ['Rinse', 1, 9],
    ['Beans', 0.3, 4],
    ['Ticket', 2, 3],
  ]);
});

it('tells those who see the expenses what is left of a time, once the team and the bills are paid', async () => {
  const [createdAt, currency] = ['2023-03-07T12:00:00.000Z', 'usd'];
  const [aisha] = cloud.records.list('users', 'system', { firstName: 'Aisha' });
  // Both tips lower what is left, also the one that names no user.
  const tips = [
    { userId: aisha.id, type: 'tip', amount: 6, currency },
    { userId: null, type: 'tip', amount: 4, currency },
  ];
  insert('transactions', {
    ...{ type: 'sale', status: 'completed', state: 'captured', amount: 200, currency, businessId, createdAt },
    ...{ orderId: insert('orders', { createdAt }).id, tenders: [{ type: 'cash', amount: 200 }], transfers: tips },
  });
  const bill = { type: 'rent', expenseStatus: 'open', createdAt, invoiceDate: '2023-03-07', currency };
  insert('expenses', { ...bill, total: 90, paid: 50 });
  const lists = ConnectionManager.getInstance(CustomerListsApi);
  const days = [new Date(2023, 2, 1), new Date(2023, 2, 31)] as const;
  const { kpi } = await lists.retrieveBusinessOperationsInsights(businessId, ScheduleSegment.MONTH, ...days);
  // Net is 200 - 10 of tips - 50 of paid bills = 140. The 40 still owed on the rent shows as
  // `openAp` and is not taken off.
  expect(kpi).toMatchObject({ revenue: 200, expensesPaid: 50, openAp: 40, net: 140 });
});

it('says that its clock is slow when something was sold later than that says', async () => {
  const isLate = async () => (await client.retrieveUserProfessionalHomeDashboard(null, businessId)).isClockLate;
  expect(await isLate()).toBe(false);
  // An order dated tomorrow stands for a sale later than the clock. The visits booked for tomorrow
  // did not count as such, as the check before shows.
  const { id } = insert('orders', { createdAt: tomorrow });
  expect(await isLate()).toBe(true);
  // Without this the clock would go on being late for whatever runs after.
  cloud.records.remove(id);
});

it('shares what was earned out among those who have brought it in, on home and among the figures alike', async () => {
  await cloud.signIn('elena@harbor.example');
  const lists = ConnectionManager.getInstance(CustomerListsApi);
  const users = cloud.records.list('users', 'system');
  const [elena, aisha] = ['Elena', 'Aisha'].map(name => users.find(({ firstName }) => firstName === name)!.id);
  const createdAt = new Date().toISOString();
  const order = { createdAt, orderStatus: 'completed', sellerUserId: elena, products: [{ name: 'Wax', total: 10 }] };
  const { id: orderId } = insert('orders', order);
  const visit = { orderId, status: 'completed', professionalUserId: aisha, serviceItems: [], total: 20 };
  insert('services', { ...visit, reservationDate: createdAt });
  // Gives the same revenue twice, from the insights and from the hours of home, so that the two
  // can be compared. Elena may ask for either person through `chartFocusUserId` because she is a
  // manager.
  const earned = async (id: number) => {
    const { TODAY } = ScheduleSegment;
    const { kpi } = await lists.retrieveBusinessProfessionalOperationsInsights(businessId, id, TODAY, null, null);
    const home = await client.retrieveUserProfessionalHomeDashboard(null, businessId, { chartFocusUserId: id });
    const hours = home.transactionsChartData!.flatMap(({ sales }) => sales);
    return [kpi.revenue, sumOf(hours, ({ amount }) => amount)];
  };
  // Payments of today from the first test are already in these figures, so only the growth is
  // compared.
  const before = [await earned(elena), await earned(aisha)];
  // Elena has taken all of it.
  const transfers = [{ type: 'tip', userId: aisha, amount: 1 }];
  const sale = { type: 'sale', status: 'completed', collectorUserId: elena, createdAt, transfers, currency: 'usd' };
  insert('transactions', { ...sale, orderId, amount: 31, tenders: [{ type: 'cash', amount: 31 }] });
  const after = [await earned(elena), await earned(aisha)];
  const gained = after.map((figures, who) =>
    figures.map((figure, at) => Math.round((figure - before[who][at]) * 100) / 100),
  );
  // The order is 10 of Elena's wax and 20 of Aisha's visit, so the 31 is shared one to two: 10.33
  // and 20.67. Who collected it plays no part.
  expect(gained).toEqual([
    [10.33, 10.33],
    [20.67, 20.67],
  ]);
  // The tip is Aisha's alone.
  const shares = async (id: number) => {
    const { TODAY } = ScheduleSegment;
    const figures = await lists.retrieveBusinessProfessionalOperationsInsights(businessId, id, TODAY, null, null);
    return figures.topProfessionals.map(({ user, amount }) => [user?.id, amount]);
  };
  expect([await shares(elena), await shares(aisha)]).toEqual([[], [[aisha, 1]]]);
});

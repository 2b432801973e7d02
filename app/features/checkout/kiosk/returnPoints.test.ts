/** @jest-environment node */
import { openTestTill } from '@/features/payments/testing';

/**
 * One till serves the whole file; afterAll closes it.
 */
let box: Awaited<ReturnType<typeof openTestTill>>;
beforeAll(async () => {
  box = await openTestTill();
});
afterAll(() => box.close());

test('whoever changes her order at a kiosk has her points back before, and what she has paid by card stays', async () => {
  const { records } = box;
  const till = await box.startNew();
  const { returnPoints } = await import('./returnPoints');
  const { pointsOf } = await import('@cloud/families/loyalty/points');
  const owner = `businesses/${till.app.getBusiness()!.id!}` as const;
  // 100 points are worth 5, so paying 2 with points takes 2 / 5 * 100 = 40 of them.
  const worth = { pointsCreditEnabled: true, pointsCreditPoints: 100, pointsCreditAmount: 5 };
  records.insert('loyalties', owner, { pointsOrder: 100, createdAt: new Date(0).toISOString(), ...worth });
  const { id: requestCustomerId } = records.insert('customers', owner, { type: 'person', fullName: 'Ida' });
  // Paying this first order earns the 100 points that the second one is partly paid with.
  await till.pay(await till.order({ requestCustomerId }));
  const order = await till.order({ requestCustomerId });
  await till.client.loyaltyCreditPaymentReceived(till.app.getUser()!.id, order.id, 2, false, 0, []);
  await till.pay(order, 1);
  const points = () => pointsOf(records, owner, requestCustomerId);
  // 100 earned less 40 spent.
  expect(points()).toBe(60);
  // Loaded again, because returnPoints goes by the paid amount and the order in hand was made
  // before its payments.
  await returnPoints(await till.reload(order));
  // The 40 points are back, and of the 3 paid only the 1 that did not come from points is left.
  expect([points(), (await till.reload(order)).paid]).toEqual([100, 1]);
});

import { User } from '@/models/accounts/User';
import { OrderType } from '@/models/orders/values';
import { type PlanDraft, planFulfillment } from './planFulfillment';

const now = new Date(2027, 0, 2, 12, 0);
const day = new Date(2027, 0, 3, 9, 15);
const [tom, aisha] = [4, 3].map(id => new User().copyWith({ id }));
const at = (hours: number, minutes = 0) => new Date(2027, 0, 3, hours, minutes).toISOString();

const draft = (change: Partial<PlanDraft> = {}): PlanDraft => ({
  applyAll: true,
  allImmediate: false,
  all: { date: day, hour: '17:30', user: tom },
  lines: [
    { name: 'Latte', quantity: 5, fulfilledText: '', date: day, hour: '18:00', user: null },
    { name: 'Tart', quantity: 1, fulfilledText: '', date: day, hour: '9:', user: aisha },
  ],
  delivery: { date: day, hour: '19:00', user: aisha, notes: '  ' },
  ...change,
});
const counter = { deliveryEnabled: true, orderType: OrderType.QUICK_ORDER, address: null };

test('goods that the customer takes along are done, and all others wait for their hour', () => {
  const later = planFulfillment(draft(), counter, [tom, aisha], now);
  expect(later).toMatchObject({ expectedCompletionAt: at(17, 30), completedAt: null, assignedToId: 4 });
  expect(later.items[0]).toMatchObject({ fulfilledQuantity: 0, status: 'pending', completedAt: null });
  const taken = planFulfillment(draft({ allImmediate: true }), counter, [tom, aisha], now);
  expect(taken.items[0]).toMatchObject({ fulfilledQuantity: 5, status: 'fulfilled', completedAt: at(17, 30) });
});

test.each([
  ['', null, null],
  ['0', 0, 'pending'],
  ['2', 2, 'partially-fulfilled'],
  ['1,5', 1.5, 'partially-fulfilled'],
  ['7', 5, 'fulfilled'],
])('%p of five are %p, %p', (fulfilledText, fulfilledQuantity, status) => {
  const { lines } = draft();
  const one = draft({ applyAll: false, lines: [{ ...lines[0], fulfilledText }, lines[1]] });
  const { items, expectedCompletionAt } = planFulfillment(one, counter, [tom, aisha], now);
  expect(expectedCompletionAt).toBeNull();
  expect(items[0]).toMatchObject({ fulfilledQuantity, status, expectedCompletionAt: at(18) });
  // A half-typed hour keeps the one that the day came with.
  expect(items[1]).toMatchObject({ expectedCompletionAt: at(9, 15), assignedToId: 3 });
});

test('only what is picked up or brought has a plan for that, and a person who works alone does it all', () => {
  const address = { id: 8, text: '', latitude: null, longitude: null };
  const about = { deliveryEnabled: true, orderType: OrderType.DELIVERY, address };
  expect(planFulfillment(draft(), about, [tom], now)).toMatchObject({
    expectedDeliveryAt: at(19),
    assignedDeliveryPersonId: 4,
    deliveryNotes: null,
    deliveryAddressId: 8,
  });
  expect(planFulfillment(draft(), { ...about, deliveryEnabled: false }, [tom], now)).toMatchObject({
    expectedDeliveryAt: null,
    assignedDeliveryPersonId: null,
    deliveryAddressId: 8,
  });
});

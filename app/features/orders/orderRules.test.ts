/*
 * Checks what people can do with an order in a given state, and how filters and search text become
 * queries for the server. The first table sends plain fields through one helper, which builds an
 * order, asks for its next step, runs the rules over it and joins the answers into a single
 * string. A separate check takes the rights away. The remaining ones turn filters into a query and
 * back, and sort search text into numbers, phones and words.
 */
import { DeviceProfile } from '@/models/devices/DeviceProfile';
import { Order, OrderPaymentStatus, OrderStatus, SourceEntity } from '@/models/orders/Order';
import { fromOrderQuery, searchQuery, toOrderQuery } from './orderQuery';
import { awaitsRider, canCancel, canLinkPayment, canReopen, canSplit, nextStepOf, paysAtCounter } from './orderRules';

/**
 * Everything is granted by default, so the rows of the table differ by the state of the order
 * alone.
 */
const rights = { cancel: true, reopen: true, payOnline: true, taxReceipt: true, correct: true };
const { COMPLETED, CANCELED, IN_PROGRESS, REQUESTED } = OrderStatus;
const paid = { paymentStatus: OrderPaymentStatus.COMPLETED };
/**
 * Spread with the state 'voided' it no longer counts as a purchase, which is why that row offers
 * cancel and link again.
 */
const payment = { type: 'sale', status: 'completed', state: 'captured', amount: 10 };
const can = (fields: object, granted = rights) => {
  // The fields come last, so a row can replace the total or the transactions, as the one with
  // '0.00' does.
  const order = new Order().deserialize({ total: 10, transactions: [], ...fields });
  // The order of these keys is the order of the words in the expected strings.
  const allowed = {
    cancel: canCancel,
    reopen: canReopen,
    link: canLinkPayment,
    split: canSplit,
    ready: awaitsRider,
    counter: paysAtCounter,
  };
  const names = Object.entries(allowed).flatMap(([name, rule]) => (rule(order, granted) ? [name] : []));
  // Printing is switched off here, so a finished order says 'share'. A next step of null reads as
  // 'answer'.
  return [nextStepOf(order, false) ?? 'answer', ...names].join(' ');
};

it.each([
  ['not accepted yet', { orderStatus: REQUESTED, orderState: 'pending-request-approval' }, 'answer cancel'],
  ['chosen at a kiosk', { orderStatus: REQUESTED }, 'pay cancel counter'],
  ['asked for as an appointment', { orderStatus: REQUESTED, services: [{ status: 'requested' }] }, 'edit cancel'],
  ['in progress', { orderStatus: IN_PROGRESS }, 'edit cancel'],
  ['in progress, with two coffees', { orderStatus: IN_PROGRESS, products: [{ quantity: 2 }] }, 'edit cancel split'],
  [
    'in progress, and paid in part',
    { orderStatus: IN_PROGRESS, products: [{ quantity: 2 }], transactions: [payment] },
    'edit',
  ],
  [
    'in progress, and fetched by a rider',
    { orderStatus: IN_PROGRESS, products: [{ quantity: 2 }], sourceEntity: SourceEntity.UBER_EATS },
    'share cancel ready',
  ],
  ['done and unpaid', { orderStatus: COMPLETED }, 'pay cancel reopen link'],
  ['paid', { orderStatus: COMPLETED, ...paid, transactions: [payment] }, 'share reopen'],
  ['paid and reported', { orderStatus: COMPLETED, ...paid, taxReceiptSequence: 'B0200000001' }, 'share'],
  [
    'paid, with the payment voided',
    { orderStatus: COMPLETED, transactions: [{ ...payment, state: 'voided' }] },
    'pay cancel reopen link',
  ],
  ['free of charge', { orderStatus: COMPLETED, ...paid, total: '0.00' }, 'share cancel reopen'],
  ['refunded and unpaid', { orderStatus: COMPLETED, orderRefunds: true }, 'pay cancel'],
  [
    'paid at a delivery service',
    { orderStatus: COMPLETED, ...paid, transactions: [payment], sourceEntity: SourceEntity.UBER_EATS },
    'share cancel',
  ],
  ['canceled', { orderStatus: CANCELED }, 'new'],
])('with an order that is %s people can: %j', (_, fields, expected) => {
  // Comparing the whole string also catches a rule that allows too much.
  expect(can(fields)).toBe(expected);
});

// 'pay' remains because the next step is worked out without looking at rights.
it('offers nothing that a role does not allow', () => {
  expect(
    can(
      { orderStatus: COMPLETED },
      { cancel: false, reopen: false, payOnline: false, taxReceipt: false, correct: true },
    ),
  ).toBe('pay');
});

it('shows the filters again that a query was made of', () => {
  // Months count from 0: this runs from 3 May to the last millisecond of 5 May.
  const dates = { from: new Date(2026, 4, 3), to: new Date(2026, 4, 5, 23, 59, 59, 999) };
  const device = new DeviceProfile().copyWith({ id: 7 });
  const chosen = { id: '#1042', orderStatuses: ['completed', 'requested'], startTotal: '5', dates };
  const query = toOrderQuery({ ...chosen, device, oldestFirst: true });
  expect(query).toMatchObject({
    id: '1042',
    orderStatuses: 'completed,requested',
    startCreatedAt: new Date(2026, 4, 3),
  });
  // JSON makes strings of the dates, which have to become dates again. The device comes back from
  // its id 7 alone, and that is all the query needs of it.
  expect(toOrderQuery(fromOrderQuery(JSON.parse(JSON.stringify(query))))).toEqual(query);
  expect(fromOrderQuery(JSON.parse('{"orderStatuses":"completed,,requested"}'))).toEqual({
    orderStatuses: ['completed', 'requested'],
  });
});

it.each([
  ['#1042 ', { id: '1042' }],
  ['VAF1003', { search: 'VAF1003' }],
  ['rosa', { search: 'rosa' }],
  ['(207) 555-0148', { customerPhone: '(207) 555-0148' }],
])('looks for %j by number, or by name and plate', (text, expected) => {
  // '#1042 ' loses its sign and space, and four digits are too few for a phone. '(207) 555-0148'
  // has ten, and at least seven are needed.
  expect(searchQuery(text)).toMatchObject(expected);
});

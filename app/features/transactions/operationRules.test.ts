/*
 * Checks the rules for voiding, refunding, changing a tip and choosing between server and
 * terminal, on plain model objects with no server or terminal at hand. Cases start from the
 * captured card sale that `payment` builds, override the few fields they are about, and compare
 * the rule's answer with a literal value.
 */
import { Order } from '@/models/orders/Order';
import { ProcessorMerchant } from '@/models/payments/ProcessorMerchant';
import { Transaction } from '@/models/payments/Transaction';
import * as rules from './operationRules';

/**
 * `fields` is spread last and replaces a default as a whole: a case that gives its own `tenders`
 * loses the card tender together with its terminal transaction.
 */
const payment = (fields: object = {}) =>
  new Transaction().deserialize({
    id: 1,
    type: 'sale',
    status: 'completed',
    state: 'captured',
    amount: 33,
    tips: 3,
    merchantId: 7,
    tenders: [{ type: 'present', amount: 33, processorTerminalTransaction: { providerReference: 'A1' } }],
    ...fields,
  });

it.each([
  ['the payment', null, 28],
  ['a refund by item, which leaves the tip', {}, 25],
  ['what the refund still owes', { cap: 12.5 }, 12.5],
  ['never more than is left', { cap: 30 }, 25],
  ['no cap at all', { cap: -1 }, 25],
])('gives back at most what is left of %s', (_, refund, most) => {
  // Of 33, 5 have gone back, so 28 are left. With a refund object the tip of 3 stays behind as
  // well, which leaves 25. A cap of 12.5 lowers that, a cap of 30 does not, and a negative cap
  // counts as none.
  expect(rules.getRefundable(payment({ refundedAmount: 5 }), refund)).toBe(most);
});

it('gives back a service charge with the goods, though it is for the team', () => {
  // Of the tip of 3, 2 were asked for as a service charge, so only 1 stays behind: 33 - 1 = 32.
  expect(rules.getRefundable(payment({ askedTips: 2 }), {})).toBe(32);
});

const cashier = { isRequested: false, mayCancel: true, isWithinPolicy: true };
it.each([
  ['a payment of an open batch', {}, cashier, [true, false, true]],
  ['one whose batch is closed', { batchId: 2, settled: true }, cashier, [false, true, false]],
  ['an old one', { batchId: 2, settled: true }, { ...cashier, isWithinPolicy: false }, [false, false, false]],
  ['one for whoever may not cancel', {}, { ...cashier, mayCancel: false }, [false, false, false]],
  ['a request of another device', {}, { ...cashier, mayCancel: false, isRequested: true }, [true, false, true]],
  ['an order of a delivery provider', { order: { sourceEntity: 'uber-eats' } }, cashier, [false, false, false]],
  ['cash', { tenders: [{ type: 'cash', amount: 33 }] }, cashier, [true, false, false]],
])('offers for %s what can be done with it', (_, fields, standing, offered) => {
  // The batch is open unless a row says otherwise, and the answers stand in the order void,
  // refund, tip. Cash can be voided, but with `isOnline` false and no terminal tender its tip
  // cannot change.
  const one = payment({ batchId: 2, settled: false, ...fields });
  expect([
    rules.canVoid(one, standing),
    rules.canRefund(one, standing),
    rules.canAdjustTip(one, standing, false),
  ]).toEqual(offered);
});

it.each([
  [{ processingStrategy: 'host' }, 'tsys', true],
  [{ processingStrategy: 'terminal', tenders: [{ type: 'online' }] }, 'magensa', false],
  [{ onlineActions: ['void'], processingStrategy: 'terminal' }, 'tsys', true],
  [{}, 'magensa', true],
  [{ paymentIntentId: ' ' }, 'tsys', false],
  [{ paymentIntentId: 'pi' }, 'tsys', true],
  [{ tenders: [] }, 'magensa', false],
])('knows which payments need no terminal: %j at %s', (fields, processor, isOnline) => {
  // The id has to equal the payment's `merchantId` of 7, or no processor is found. The action
  // decides only the row that lists it in `onlineActions`, where it outweighs the terminal
  // strategy.
  const merchants = [new ProcessorMerchant().deserialize({ id: 7, processor })];
  expect(rules.isProcessedOnline(payment(fields), merchants, 'void')).toBe(isOnline);
});

it('goes on giving back an order as it was begun', () => {
  // Ids count from 1, so `payment()`, whose id is 1, matches the first transaction of the order.
  const order = (...types: string[]) =>
    new Order().deserialize({ transactions: types.map((type, at) => payment({ id: at + 1, type })) });
  expect(rules.getPartialRefundMethod(order('sale'), [])).toBeNull();
  expect(rules.getPartialRefundMethod(order('sale', 'partial-refund'), [])).toBe('custom');
  expect(rules.isOnlyPayment(order('sale', 'partial-refund'), payment())).toBe(true);
  expect(rules.isOnlyPayment(order('sale', 'sale'), payment())).toBe(false);
});

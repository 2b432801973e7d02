/*
 * Checks the sorting and the waiting times of the board, and when an order leaves it. Times are
 * small numbers counted from the epoch, so each expectation can be worked out by hand.
 */
import type { OrderProgress } from '@/models/workstations/Workstation';
import { getInProgressOrders, getReadyOrders, getTimeElapsed } from './progress';
import { wasSeen } from './statusBoard';

const SECOND = 1000;
/**
 * One time serves as both start and completion, so the helper suits either sorting.
 */
const order = (orderId: number, orderStatus: string, time: number | null): OrderProgress => {
  const date = time === null ? null : new Date(time);
  return { orderId, sequence: null, customerName: null, orderStatus, startedAt: date, completedAt: date };
};

// Minutes are rounded down: 3599 seconds are 59, and 7500 are 125, or 2h 5min.
test.each([
  [-10, '<1min'],
  [30, '<1min'],
  [3599, '59min'],
  [3600, '1h'],
  [7500, '2h 5min'],
])('%d seconds read %s', (seconds, text) => {
  expect(getTimeElapsed(new Date(0), seconds * SECOND)).toBe(text);
});

test('the latest that is ready and the oldest that is made stand first', () => {
  const orders = [
    ...[order(1, 'completed', null), order(2, 'completed', 5), order(3, 'completed', 9)],
    ...[order(4, 'preparing', 9), order(5, 'preparing', 5), order(6, 'preparing', null)],
  ];
  // A null date counts as 0, so it comes last here and first among those being made.
  expect(getReadyOrders(orders).map(({ orderId }) => orderId)).toEqual([3, 2, 1]);
  expect(getInProgressOrders(orders).map(({ orderId }) => orderId)).toEqual([6, 5, 4]);
});

// The limit itself still stays: exactly 600 seconds after completion the order is shown, one
// millisecond later it is not.
test.each([
  ['completed', 600 * SECOND, false],
  ['completed', 600 * SECOND + 1, true],
  ['preparing', 9_000 * SECOND, false],
])('an order that is %s for %d ms leaves the board: %s', (status, now, leaves) => {
  expect(wasSeen(order(1, status, 0), now)).toBe(leaves);
});

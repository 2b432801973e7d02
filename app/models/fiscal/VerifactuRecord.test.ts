/*
 * Checks how a record cleans its lists on reading, and which records remain, in which order, when
 * the latest are asked for.
 */
import { getLatestRecords, VerifactuRecord, VerifactuSource } from './VerifactuRecord';

const { ORDER, CORRECTION, REFUND } = VerifactuSource;
const build = (json: object) => new VerifactuRecord().deserialize(json);

test('only what can be put right counts as a reason to correct', () => {
  const reasons = (subsanacionReasons?: unknown) => build({ subsanacionReasons }).subsanacionReasons;
  // 'amount' is dropped, but the repeated 'customer' stays: reasons are filtered, not made unique.
  expect(reasons(['customer', 'amount', 'customer'])).toEqual(['customer', 'customer']);
  expect([reasons(), reasons('customer'), build({ attempts: null }).attempts]).toEqual([[], [], []]);
});

test('a receipt takes the latest record about itself that still holds', () => {
  const records = [
    build({ id: 1, sourceKind: ORDER, chainPosition: 3 }),
    build({ id: 2, sourceKind: CORRECTION, chainPosition: 7 }),
    build({ id: 3, sourceKind: REFUND, chainPosition: 9, transactionId: '12' }),
    build({ id: 4, sourceKind: REFUND, transactionId: 13 }),
    build({ id: 5, sourceKind: ORDER, chainPosition: 10 }),
    build({ id: 6, sourceKind: REFUND, endedRecordId: 5 }),
  ];
  const ids = (sources: string[], transactionId?: number) =>
    getLatestRecords(records, sources, transactionId).map(({ id }) => id);
  // Record 5 has the highest order position but is ended by 6, so 2 leads. '12' matches 12 as a
  // number. Records 4 and 6 have no position, count as 0 and keep their given order.
  expect([ids([ORDER, CORRECTION]), ids([REFUND], 12), ids([REFUND])]).toEqual([[2, 1], [3], [3, 4, 6]]);
});

/*
 * Checks by table when a collector may be used, and which terminals count as empty.
 */
import { PaymentCollector } from './PaymentCollector';
import { ProcessorTerminal } from './ProcessorTerminal';

// Merchant 0 passes because only null counts as missing; the active cash row shows that a merchant
// id matters to cards alone.
test.each([
  ['card', 'active', null, false],
  ['card', 'active', 0, true],
  ['card', 'inactive', 4, false],
  ['cash', 'active', null, true],
  ['bank', 'inactive', null, false],
])('a collector of %s that is %s with merchant %p may be used: %p', (type, status, merchantId, allowed) => {
  expect(new PaymentCollector().deserialize({ type, status, merchantId }).isAllowed()).toBe(allowed);
});

test('a terminal without an id or a type is none', () => {
  const isEmpty = (json: object) => new ProcessorTerminal().deserialize(json).isEmpty();
  expect([{}, { id: 1 }, { type: 'online' }, { id: 1, type: 'online' }].map(isEmpty)).toEqual([
    true,
    true,
    true,
    false,
  ]);
});

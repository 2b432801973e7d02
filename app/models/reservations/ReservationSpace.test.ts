/*
 * Checks how a reservation space reads loose server values, rounds its deposit and hides the
 * marker line of its description.
 */
import { ReservationSpace, reservationDepositDue, reservationSpaceDescription } from './ReservationSpace';

const read = (json: object) => new ReservationSpace().deserialize(json);

test('reads switches and numbers as any server writes them', () => {
  const enabled = [undefined, null, true, 1, '1', 'true', 0, false];
  // An absent or null `enabled` falls back to true, while the text 'true' counts as no: of texts,
  // just '1' is a yes.
  expect(enabled.map(value => read(value === undefined ? {} : { enabled: value }).enabled)).toEqual([
    ...[true, true, true, true, true],
    ...[false, false, false],
  ]);
  expect([null, '1', 'true'].map(isDefault => read({ isDefault }).isDefault)).toEqual([false, true, false]);
  expect(['', 'abc', '12', 0].map(capacity => read({ capacity }).capacity)).toEqual([null, null, 12, 0]);
});

test.each([
  [{ depositAmount: 10.5 }, 4, 11],
  [{ depositAmount: 20, depositPercent: 10 }, 3, 6],
  [{ depositAmount: 2.5, depositPercent: 50 }, 1, 1],
  [{ depositAmount: 8.2, depositPercent: 50 }, 15, 62],
  [{ depositAmount: -3 }, 2, 0],
  [{ depositPercent: 10 }, 3, 0],
  [{ depositRequired: false, depositAmount: 20 }, 3, 0],
])('a space with %j asks %i guests for %i', (rule, guests, due) => {
  // The rule is spread last, so a row can switch the deposit off again. For 8.2 at 50 percent and
  // 15 guests, the product lands just under 61.5, and trimming it to fifteen digits makes it round
  // to 62.
  expect(reservationDepositDue(read({ depositRequired: '1', ...rule }), guests)).toBe(due);
});

test.each([
  ['TYPE: Table \r\nBy the window', 'By the window'],
  ['type:room\nUpstairs', 'type:room\nUpstairs'],
  ['Prototype: table', 'Prototype: table'],
  ['type:\ntable', 'type:\ntable'],
  [null, ''],
])('the description %j shows as %j', (description, shown) => {
  // Lines are split before the marker is matched, so "type:" with its kind on the next line stays
  // visible, as does a kind outside the list, like room.
  expect(reservationSpaceDescription(description)).toBe(shown);
});

/*
 * Checks which catalog discounts apply by themselves at a given time, and which tax a typed rate
 * stands for.
 */
import { assignedDiscounts, taxesInForce } from './saleTerms';

const discount = { id: 1, type: 'assign', general: true, scheduled: true };
const wholeDay = { ...discount, dayStartHour: '00:00', dayEndHour: '23:59' };
/**
 * Its hours run past midnight, so Saturday 01:59 still counts as Friday's night, while 02:00 is
 * already out.
 */
const night = { ...discount, days: 32, dayStartHour: '22:00', dayEndHour: '02:00' };

test.each([
  [wholeDay, '2027-01-01T23:59:30', 1],
  [night, '2027-01-01T23:00', 1], // a Friday
  [night, '2027-01-02T01:59', 1],
  [night, '2027-01-02T02:00', 0],
  [night, '2027-01-02T23:00', 0],
  [{ ...night, scheduled: false }, '2027-01-02T12:00', 1],
])('of %p a sale at %s gets %i', (terms, at, count) => {
  // A line without addedAt is judged at the given time.
  expect(assignedDiscounts([terms], [], new Date(at), [{} as never])).toHaveLength(count);
});

test('whoever types only the rate of a tax means that of the catalog', () => {
  const taxes = [
    { id: 1, name: 'Packaging', rate: 0.1, category: 'fee' },
    { id: 2, name: 'IVA', rate: 0.1 },
  ];
  const { ofTyped } = taxesInForce(taxes, {});
  // The fee has the same rate but is passed over; 0.3 matches nothing and stays nameless.
  expect([0.1, 0.3].map(taxRate => ofTyped({ taxRate })[0])).toMatchObject([
    { id: 2, name: 'IVA', rate: 0.1 },
    { id: null, name: '', rate: 0.3 },
  ]);
});

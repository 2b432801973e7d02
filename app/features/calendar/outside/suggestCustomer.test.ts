import { Customer } from '@/models/customers/Customer';
import { suggestCustomer } from './suggestCustomer';

/**
 * The stray capital and space in the first address show that both sides are normalised. In the
 * first case the name fits Anna, yet the guest's address decides for Ana.
 */
const [ana, anna] = [
  new Customer().copyWith({ fullName: 'Ana Soto', email: 'Ana@example.com ' }),
  new Customer().copyWith({ fullName: 'Anna Berg', email: null }),
];

test.each([
  ['the address of a guest', ['Somebody <ana@example.com>'], 'Anna', ana],
  ['a part of the name', ['Aisha'], ' anna ', anna],
  ['nothing that is known', ['x@example.com'], '', null],
])('finds whom an event means by %s', (_, attendees, clientName, found) => {
  expect(suggestCustomer([ana, anna], { attendees, clientName })).toBe(found);
});

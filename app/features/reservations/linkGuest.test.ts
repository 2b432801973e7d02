/*
 * Tests that linking a guest to another customer replaces details taken from the former one and
 * leaves typed ones alone.
 */
import { Customer } from '@/models/customers/Customer';
import { linkGuest } from './linkGuest';

const customer = (fullName: string, email: string) => new Customer().deserialize({ fullName, email });
const nobody = { guestName: null, guestPhone: null, guestEmail: null };

it('takes along what came from the customer before, and keeps what was typed', () => {
  const [ana, ben] = [customer('Ana', 'ana@mail.example'), customer('Ben', 'ben@mail.example')];
  const first = linkGuest({ ...nobody, guestEmail: 'desk@hotel.example' }, null, ana);
  expect(first).toMatchObject({ guestName: 'Ana', guestEmail: 'desk@hotel.example' });
  // The name still equals Ana's and becomes Ben's; the email never matched hers, so it stays.
  expect(linkGuest(first, ana, ben)).toMatchObject({ guestName: 'Ben', guestEmail: 'desk@hotel.example' });
});

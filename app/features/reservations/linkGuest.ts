import type { Customer } from '@/models/customers/Customer';
import type { Reservation } from '@/models/reservations/Reservation';

type Guest = Pick<Reservation, 'guestName' | 'guestPhone' | 'guestEmail'>;
const FIELDS = ['guestName', 'guestPhone', 'guestEmail'] as const;

const guestOf = (customer: Customer | null): Guest => ({
  guestName: customer?.getFullName() ?? null,
  guestPhone: customer?.phoneNumber?.getDigits() ?? null,
  guestEmail: customer?.email ?? null,
});

/** What was typed stays; what came from the customer before goes with her. */
export function linkGuest(typed: Guest, before: Customer | null, customer: Customer | null): Guest {
  const [old, known] = [guestOf(before), guestOf(customer)];
  const next = (field: (typeof FIELDS)[number]) => {
    const text = typed[field]?.trim();
    return text && text !== old[field] ? text : known[field];
  };
  return { guestName: next('guestName'), guestPhone: next('guestPhone'), guestEmail: next('guestEmail') };
}

import type { CalendarEventBlock } from '@/models/calendar/externalCalendar';
import type { Customer } from '@/models/customers/Customer';

const ADDRESS = /[\w.%+-]+@[a-z\d.-]+\.[a-z]{2,}/i;
const plain = (text: string | null | undefined) => (text ?? '').trim().toLowerCase();

/** Who is meant by an event: a guest by her address, else whoever has the name that it says. */
export function suggestCustomer(
  customers: readonly Customer[],
  { attendees, clientName }: Pick<CalendarEventBlock, 'attendees' | 'clientName'>,
): Customer | null {
  const addresses = attendees.flatMap(guest => ADDRESS.exec(guest)?.[0].toLowerCase() ?? []);
  const name = plain(clientName);
  return (
    customers.find(({ email }) => email && addresses.includes(plain(email))) ??
    customers.find(customer => name && plain(customer.getFullName()).includes(name)) ??
    null
  );
}

import { readPhone } from '@/foundation/format/phones';
import { Customer, CustomerType } from '@/models/customers/Customer';
import { PhoneNumber } from '@/models/places/PhoneNumber';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

/** Companies and people in Santo Domingo, and both in Spain. */
const TAX_ID = /^(\d{9}|[04]\d{10})$/;
const SPANISH_TAX_ID = /^([a-z]\d{7}[a-z\d]|\d{8}[a-z])$/i;

/** What was searched for in vain: mostly her name, else what she is taxed or reached by. */
function readTyped(typed: string): Partial<Customer> {
  const country = ApplicationManager.getInstance().getCountry();
  const isoCode2 = country?.isoCode2?.toLowerCase();
  const code = typed.replace(/[\s.-]/g, '');
  if (typed.includes('@')) return { email: typed };
  if ((isoCode2 === 'do' ? TAX_ID : SPANISH_TAX_ID).test(code)) return { taxId: typed };
  // "Studio 54" is a name; a plate, by which cars are looked for, has no word in it.
  if (!/\d/.test(typed) || /\p{L}{4}/u.test(typed)) return { fullName: typed || null };
  const { isPossible, digits } = readPhone(isoCode2 ?? null, typed);
  return isPossible ? { phoneNumber: new PhoneNumber().copyWith({ digits, country }) } : {};
}

export const customerFrom = (search: string) =>
  new Customer().copyWith({ type: CustomerType.PERSON, ...readTyped(search.trim()) });

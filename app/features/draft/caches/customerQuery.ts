import { sanitizeTerm } from '@/foundation/format/names';
import type { Owner } from '@/foundation/session';
import { type Customer, CustomerOwnerType } from '@/models/customers/Customer';
import type { SqlValue } from '@/platform/sqlite/contract';
import { compact } from './customerRecords';

export interface CustomerQuery {
  /** Part of a name, an e-mail address, a tax ID, a phone number or a licence plate. */
  search?: string;
  /** The one to whom sales without a name belong; false for everybody else. */
  default?: boolean;
  /** Everybody else whom the server knows: who can be merged with this customer. */
  besides?: number;
  from?: number;
  limit?: number;
}

/** A table of customers, by the conditions of its SQL. */
export interface Searchable {
  find(condition: string, values: SqlValue[], rest?: string): Promise<Customer[]>;
  count(condition: string, values: SqlValue[]): Promise<number>;
}

const LIMIT = 25;
/** A phone number or a licence plate, with all that people write between its parts. */
const NUMBER = /^[\p{L}\p{N}\s()+./-]+$/u;

/** The customers of a business, or a professional's own. */
const ownedBy = ({ businessId, userId }: Owner): [condition: string, value: SqlValue[]] =>
  businessId
    ? ['ownerBusinessId = ?', [businessId]]
    : ['ownerBusinessId IS NULL AND ownerUserId = ? AND ownerType = ?', [userId, CustomerOwnerType.PROFESSIONAL]];

/** By name, and namesakes always in the same order, so that none is missed between two pages. */
export function queryCustomers(table: Searchable, owner: Owner, query: CustomerQuery): Promise<Customer[]> {
  const [own, ownValues] = ownedBy(owner);
  const conditions = [own];
  const values = [...ownValues];
  if (query.default !== undefined) conditions.push(`COALESCE("default", 0) = ${Number(query.default)}`);
  if (query.besides) {
    // Nobody is the walk-in customer, who stands for many.
    conditions.push('id <> ?', 'COALESCE("default", 0) = 0');
    values.push(query.besides);
  }
  const text = sanitizeTerm(query.search);
  if (text) {
    // In whatever order people say the names.
    const words = text.split(/\s+/);
    const each = words.map(() => 'instr(words, ?) > 0').join(' AND ');
    const number = compact(text);
    // A digit or two would be found in everybody's phone number.
    const isNumber = /\d/.test(number) && number.length > 2 && number !== text && NUMBER.test(text);
    conditions.push(isNumber ? `(${each} OR instr(words, ?) > 0)` : each);
    values.push(...words, ...(isNumber ? [number] : []));
  }
  return table.find(
    conditions.join(' AND '),
    [...values, query.limit || LIMIT, query.from ?? 0],
    'ORDER BY sortName, localId LIMIT ? OFFSET ?',
  );
}

export const countCustomers = (table: Searchable, owner: Owner) => table.count(...ownedBy(owner));

const LONGEST_CALLING_CODE = 3;

/** The ways in which a number may be kept that was given with or without the code of its country. */
export const collectPhoneDigitSearchVariants = (digits: string) => {
  const given = digits.replace(/\D/g, '').replace(/^00/, '');
  return Array.from({ length: LONGEST_CALLING_CODE + 1 }, (_, length) => given.slice(length)).filter(Boolean);
};

/** Everybody with exactly this phone number. */
export async function findByPhone(table: Searchable, owner: Owner, digits: string): Promise<Customer[]> {
  const variants = collectPhoneDigitSearchVariants(digits);
  if (!variants.length) return [];
  const [own, ownValues] = ownedBy(owner);
  const places = variants.map(() => '?').join(', ');
  const found = await table.find(`phoneDigits IN (${places}) AND ${own}`, [...variants, ...ownValues]);
  // Some people write the zero that is dialled before a number within the country.
  const wanted = [variants[0], variants[0].replace(/^0/, '')];
  return found.filter(({ phoneNumber }) =>
    [phoneNumber?.getDigits(), phoneNumber?.getFullPhoneNumber()].some(number =>
      wanted.includes(compact(number ?? '')),
    ),
  );
}

const CLASHING = {
  taxId: "TRIM(COALESCE(taxId, '')) = ?",
  email: "LOWER(TRIM(COALESCE(email, ''))) = ?",
} as const;

export interface Duplicate {
  field: keyof typeof CLASHING | 'phone';
  customer: Customer;
}

/** Somebody else with the same tax ID, e-mail address or phone number. */
export async function findDuplicateCustomer(
  table: Searchable,
  owner: Owner,
  { taxId, email, phoneNumber, localId }: Customer,
): Promise<Duplicate | null> {
  const [own, ownValues] = ownedBy(owner);
  const others = (customers: Customer[]) => customers.find(customer => customer.localId !== localId);
  const given = { taxId: taxId?.trim(), email: email?.trim().toLowerCase() };
  for (const field of ['taxId', 'email'] as const) {
    const value = given[field];
    const customer = value && others(await table.find(`${CLASHING[field]} AND ${own}`, [value, ...ownValues]));
    if (customer) return { field, customer };
  }
  const customer = others(await findByPhone(table, owner, phoneNumber?.getDigits() ?? ''));
  return customer ? { field: 'phone', customer } : null;
}

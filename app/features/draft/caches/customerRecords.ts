import { sanitizeTerm } from '@/foundation/format/names';
import { writeDay } from '@/foundation/format/readDate';
import { Customer } from '@/models/customers/Customer';
import type { PhoneNumber } from '@/models/places/PhoneNumber';
import type { SqlValue } from '@/platform/sqlite/contract';

/** What the device's table holds of a customer, with the type of each column. */
export const COLUMNS = {
  localId: 'TEXT PRIMARY KEY',
  id: 'INTEGER UNIQUE',
  ownerBusinessId: 'INTEGER',
  ownerUserId: 'INTEGER',
  referenceUserId: 'INTEGER',
  phoneNumberId: 'INTEGER',
  phoneNumberText: 'TEXT',
  phoneDigits: 'TEXT',
  resourceId: 'INTEGER',
  resourceUrl: 'TEXT',
  fullName: 'TEXT',
  email: 'TEXT',
  ownerType: 'TEXT',
  taxReceiptType: 'TEXT',
  taxId: 'TEXT',
  type: 'TEXT',
  dateOfBirth: 'TEXT',
  default: 'INTEGER',
  notes: 'TEXT',
  disableLoyalty: 'INTEGER',
  creditProfileId: 'INTEGER',
  catalogMenuId: 'INTEGER',
  contact: 'TEXT',
  sellerUserId: 'INTEGER',
  licensePlates: 'TEXT',
  createdAt: 'TEXT',
  /** The name as lists sort it. */
  sortName: 'TEXT',
  /** Everything that she is found by. */
  words: 'TEXT',
  /** 0: the server does not have the latest change yet. */
  sync: 'INTEGER',
  /** Grows with each change made here, so that what was sent can be told from what was typed meanwhile. */
  revision: 'INTEGER NOT NULL DEFAULT 0',
  updatedAt: 'TEXT',
  deletedAt: 'TEXT',
} as const;
export type Column = keyof typeof COLUMNS;

/** `default` is a word of SQL. */
export const quoted = (column: string) => `"${column}"`;

const OWN: readonly string[] = ['phoneDigits', 'sortName', 'words', 'sync', 'revision', 'updatedAt', 'deletedAt'];
/** What a `Customer` is read from. */
export const READ = (Object.keys(COLUMNS) as Column[])
  .filter(column => !OWN.includes(column))
  .map(quoted)
  .join(', ');

const columns = Object.entries(COLUMNS).map(([name, type]) => `${quoted(name)} ${type}`);
export const CREATE = `CREATE TABLE IF NOT EXISTS customers (${columns.join(', ')});`;
/** Lists come by name, and end as soon as a page is full. */
export const INDEXES = [
  'CREATE INDEX IF NOT EXISTS customersByName ON customers (sortName, localId);',
  'CREATE INDEX IF NOT EXISTS customersByPhone ON customers (phoneDigits);',
  'CREATE INDEX IF NOT EXISTS customersToSend ON customers (createdAt) WHERE sync = 0;',
  // Every sale begins with the general customer, and every scanned card with a question.
  'CREATE INDEX IF NOT EXISTS customersByDefault ON customers (sortName, localId) WHERE "default" = 1;',
  'CREATE INDEX IF NOT EXISTS customersByUser ON customers (referenceUserId) WHERE referenceUserId IS NOT NULL;',
];

/** Those who were not deleted. `rest` follows the conditions: an order, a limit. */
export const select = (condition: string, rest = '') =>
  `SELECT ${READ} FROM customers WHERE deletedAt IS NULL AND ${condition} ${rest};`;

export const phoneNumberToStorageText = (phoneNumber: PhoneNumber | null) =>
  phoneNumber?.getDigits() ? JSON.stringify(phoneNumber) : null;

export const digitsFromPhoneNumber = (phoneNumber: PhoneNumber | null) =>
  phoneNumber?.getDigits().replace(/\D/g, '') || null;

/** Numbers and plates are found however people write them: 207-555 0148, ABC 1234. */
export const compact = (text: string) => sanitizeTerm(text).replace(/[^\p{L}\p{N}]/gu, '');

const wordsOf = ({ fullName, email, taxId, phoneNumber, licensePlates }: Customer) =>
  [
    sanitizeTerm(fullName),
    sanitizeTerm(email),
    sanitizeTerm(taxId),
    ...[taxId, phoneNumber?.getFullPhoneNumber(), ...(licensePlates ?? [])].map(text => compact(text ?? '')),
  ]
    .filter(Boolean)
    .join('\n');

const flag = (value: boolean | null) => (value === null ? null : Number(value));

/** What a customer's record says, as the table keeps it. */
export const valuesOf = (customer: Customer): Record<string, SqlValue> => ({
  id: customer.id || null,
  ownerBusinessId: customer.ownerBusinessId,
  ownerUserId: customer.ownerUserId,
  referenceUserId: customer.referenceUserId,
  phoneNumberId: customer.phoneNumberId,
  phoneNumberText: phoneNumberToStorageText(customer.phoneNumber),
  phoneDigits: digitsFromPhoneNumber(customer.phoneNumber),
  resourceId: customer.resourceId,
  resourceUrl: customer.getImage(),
  fullName: customer.fullName,
  email: customer.email,
  ownerType: customer.ownerType,
  taxReceiptType: customer.taxReceiptType,
  taxId: customer.taxId,
  type: customer.type,
  dateOfBirth: writeDay(customer.dateOfBirth) ?? null,
  default: Number(customer.default === true),
  notes: customer.notes,
  disableLoyalty: flag(customer.disableLoyalty),
  creditProfileId: customer.creditProfileId,
  catalogMenuId: customer.catalogMenuId,
  contact: customer.contact,
  sellerUserId: customer.sellerUserId,
  licensePlates: customer.licensePlates && JSON.stringify(customer.licensePlates),
  sortName: sanitizeTerm(customer.fullName),
  words: wordsOf(customer),
});

export const readRow = ({ licensePlates, ...row }: Record<string, SqlValue>) =>
  new Customer().deserialize({ ...row, licensePlates: licensePlates ? JSON.parse(String(licensePlates)) : null });

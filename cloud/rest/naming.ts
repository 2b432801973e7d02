import type { OwnerPath } from './records';

/**
 * No record names a record of another account: its number would lead whoever works with the one into the other. People may
 * be named by everybody; besides them only these, which are about a person's own things in several places.
 */
const ACROSS = new Set([
  // Hours at one of the businesses that she works for.
  'connected-calendars.businessId',
  'calendar-events.businessId',
  'calendar-events.matchItemId',
  'calendar-events.serviceId',
  // Her own cars, for which she asks a business to give her a membership back.
  'subscription-recoveries.vehicleIds',
  // Her own card pays in any shop.
  'orders.paymentMethodId',
  'subscribers.paymentMethodId',
  // Where she has been lately.
  'search-recents.visitedBusinessId',
  // What she is told of the businesses that she works for.
  'messages.businessId',
  'messages.entityId',
]);

/** The numbers in these fields are no records. */
const FOREIGN = new Set([
  // What terminals and processors have said is kept as it came.
  ...['processorTerminalTransaction', 'payload'],
  // Lists that are the same for everybody. In shops of the first releases, records have numbers as low as theirs.
  ...['countryId', 'bankId', 'permissionId', 'timezoneId', 'denominationId', 'badgeId'],
  ...['businessIndustryId', 'businessCategoryId'],
]);

/** The numbers below this belong to such lists. */
export const FIRST_NUMBER = 10_000;

/** All records that the fields of one name, however deep: `itemId: 7`, `details: [{ taxIds: [8, 9] }]`. */
export function namedIn(collection: string, fields: object, found = new Set<number>()): Set<number> {
  for (const [name, value] of Object.entries(fields)) {
    if (value === null || value === undefined || FOREIGN.has(name) || ACROSS.has(`${collection}.${name}`)) continue;
    if (/Ids?$/.test(name)) for (const id of [value].flat()) if (Number.isInteger(id)) found.add(id);
    if (typeof value === 'object') namedIn(collection, value, found);
  }
  return found;
}

/** The same fields, with one record named where another was. */
export function renamedIn(fields: unknown, from: number, to: number): unknown {
  if (Array.isArray(fields)) return fields.map(one => renamedIn(one, from, to));
  if (!fields || typeof fields !== 'object') return fields;
  const rename = ([name, value]: [string, unknown]) => {
    if (FOREIGN.has(name)) return [name, value];
    if (!/Ids?$/.test(name)) return [name, renamedIn(value, from, to)];
    return [name, Array.isArray(value) ? value.map(id => (id === from ? to : id)) : value === from ? to : value];
  };
  return Object.fromEntries(Object.entries(fields).map(rename));
}

/** Whether a record may name this one: its own account, what belongs to it, people, and what everybody shares. */
export const isNameable = (owner: OwnerPath, named: { id: number; collection: string; owner: OwnerPath }) =>
  named.owner === owner ||
  (named.owner === 'system' && (named.collection !== 'businesses' || owner === `businesses/${named.id}`));

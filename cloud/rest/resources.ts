import type { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { Refusal } from '../http';
import { type Call, JsonText, missing, requireManager } from './call';
import { ownerFields, type Row } from './records';

/** A collection that is only kept, not reasoned about: one line declares it. */
export interface Resource {
  /** The field of a list's answer that holds the records. */
  list: string;
  /** Fields that a list may be filtered by. */
  filters?: string[];
  /** The field that names the record these belong to; the address carries it in its query. */
  parent?: string;
  /** The field that a search reads. */
  search?: string;
  /** Its records have no name; all others need one. */
  unnamed?: true;
  /** Kept by every member of the team; else only administrators and managers change it. */
  everybody?: true;
  /** Members whose role has this permission change it too. */
  permission?: BusinessRolePermissionsEnum;
  /** Anybody may read it at its public address. */
  open?: true;
  /** One record for the whole account, made of these values until somebody changes it. */
  single?: object;
  /** What a new record has besides what was sent. */
  defaults?: object;
  /** The records have a place in their list, which the owner may change. */
  ordered?: true;
  /** Checks or completes what a create or an update is about to store. */
  prepare?(call: Call, row: Record<string, any>): Record<string, any>;
  /** Gives the records that are read what belongs to them. */
  compose?(call: Call): (row: Row) => Row;
}

const DEFAULT_LIMIT = 1000;

export const byPriority = (one: Row, other: Row) => {
  const [first, second] = [one.priority ?? Number.MAX_VALUE, other.priority ?? Number.MAX_VALUE];
  return first - second;
};

function list(call: Call, collection: string, resource: Resource) {
  const { records, query, owner } = call;
  const { compose, ordered } = resource;
  if (!query.size && !ordered && !compose)
    return new JsonText(`{"${resource.list}":${records.listText(collection, owner)}}`);
  const filters = [resource.parent ?? [], resource.filters ?? []].flat().filter(field => query.get(field));
  let rows = records.list(collection, owner);
  for (const field of filters) rows = rows.filter(row => String(row[field]) === query.get(field));
  const words = query.get('search')?.toLowerCase();
  if (words && resource.search) {
    const field = resource.search;
    rows = rows.filter(row => String(row[field]).toLowerCase().includes(words));
  }
  if (ordered) rows.sort(byPriority);
  const from = Number(query.get('from')) || 0;
  const page = rows.slice(from, from + (Number(query.get('limit')) || DEFAULT_LIMIT));
  return { [resource.list]: compose ? page.map(compose(call)) : page };
}

function single(call: Call, collection: string, { single: initial }: Resource): Row {
  const [row] = call.records.list(collection, call.owner);
  return row ?? call.records.insert(collection, call.owner, initial ?? {});
}

/** The last placeholder of a path names the record, the ones before it the owner. */
function named(call: Call, collection: string): Row | null {
  const id = Object.entries(call.params).findLast(([name]) => !/^(user|business)(Id|Code)$/.test(name))?.[1];
  return id === undefined ? null : ownRecord(call, collection, id);
}

/** A record of the account that the path names. */
export function ownRecord({ records, owner }: Call, collection: string, id: unknown): Row {
  const row = records.getOwn(owner, collection, id);
  if (!row) throw missing();
  return row;
}

/** A list sends all its records in their new order. */
function reorder(call: Call, collection: string) {
  const entries = Object.values(call.body).find(Array.isArray) ?? [];
  for (const { id, priority } of entries) call.records.update(ownRecord(call, collection, id), { priority });
  return { action: 'updated' };
}

/** Without a name nobody could tell it from the others. */
export function requireName({ name }: Record<string, any>) {
  if (!name?.trim()) throw new Refusal(400, 'request/name_missing', 'A name is needed');
}

export function answerResource(call: Call, collection: string, resource: Resource): unknown {
  const { exchange, records, owner, body } = call;
  const { method, path } = exchange;
  const shown = (row: Row) => resource.compose?.(call)(row) ?? row;
  const row = resource.single ? single(call, collection, resource) : named(call, collection);
  if (method === 'GET') return row ? shown(row) : list(call, collection, resource);
  if (!resource.everybody) requireManager(call, resource.permission);
  if (path.endsWith('/reorder') && resource.ordered) return reorder(call, collection);
  const prepare = (data: Record<string, any>) => {
    if (!resource.single && !resource.unnamed) requireName(data);
    return resource.prepare?.(call, data) ?? data;
  };
  if (row && method === 'DELETE') {
    records.remove(row.id);
    return { action: 'deleted' };
  }
  const account = ownerFields(owner);
  if (row) return shown(records.update(row, prepare({ ...row, ...body, ...account, createdAt: row.createdAt })));
  if (method === 'POST') {
    const createdAt = new Date().toISOString();
    const belongs = resource.parent ? { [resource.parent]: Number(call.query.get(resource.parent)) } : {};
    const data = prepare({ ...resource.defaults, ...body, ...belongs, ...account, createdAt });
    return shown(records.insert(collection, owner, data));
  }
  throw new Refusal(405, 'request/method', 'This address does not take that');
}

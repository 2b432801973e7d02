import { Refusal } from '../http';
import { type Call, JsonText, missing, requireManager } from './call';
import type { Row } from './records';

/** A collection that is only kept, not reasoned about: one line declares it. */
export interface Resource {
  /** The field of a list's answer that holds the records. */
  list: string;
  /** Fields that a list may be filtered by. */
  filters?: string[];
  /** The field that a search reads. */
  search?: string;
  /** Kept by every member of the team; else only administrators and managers change it. */
  everybody?: true;
  /** One record for the whole account, made of these values until somebody changes it. */
  single?: object;
  /** What a new record has besides what was sent. */
  defaults?: object;
  /** Checks or completes what a create or an update is about to store. */
  prepare?(call: Call, row: Record<string, any>): Record<string, any>;
}

const DEFAULT_LIMIT = 1000;

function list(call: Call, collection: string, resource: Resource) {
  const { records, query, owner } = call;
  if (!query.size) return new JsonText(`{"${resource.list}":${records.listText(collection, owner)}}`);
  const filters = (resource.filters ?? []).filter(field => query.get(field));
  let rows = records.list(collection, owner);
  for (const field of filters) rows = rows.filter(row => String(row[field]) === query.get(field));
  const words = query.get('search')?.toLowerCase();
  if (words && resource.search) {
    const field = resource.search;
    rows = rows.filter(row => String(row[field]).toLowerCase().includes(words));
  }
  const from = Number(query.get('from')) || 0;
  return { [resource.list]: rows.slice(from, from + (Number(query.get('limit')) || DEFAULT_LIMIT)) };
}

function single(call: Call, collection: string, { single: initial }: Resource): Row {
  const [row] = call.records.list(collection, call.owner);
  return row ?? call.records.insert(collection, call.owner, initial ?? {});
}

/** The last placeholder of a path names the record, the ones before it the owner. */
function named({ params, records, owner }: Call, collection: string): Row | null {
  const id = Object.entries(params).findLast(([name]) => !['userId', 'businessId'].includes(name))?.[1];
  if (id === undefined) return null;
  const row = records.get(collection, Number(id));
  if (!row || records.ownerOf(row.id) !== owner) throw missing();
  return row;
}

export function answerResource(call: Call, collection: string, resource: Resource): unknown {
  const { exchange, records, owner, body } = call;
  const row = resource.single ? single(call, collection, resource) : named(call, collection);
  if (exchange.method === 'GET') return row ?? list(call, collection, resource);
  if (!resource.everybody) requireManager(call);
  const prepare = (data: Record<string, any>) => resource.prepare?.(call, data) ?? data;
  if (row && exchange.method === 'DELETE') {
    records.remove(row.id);
    return { action: 'deleted' };
  }
  if (row) return records.update(row, prepare({ ...row, ...body }));
  if (exchange.method === 'POST')
    return records.insert(
      collection,
      owner,
      prepare({ ...resource.defaults, createdAt: new Date().toISOString(), ...body }),
    );
  throw new Refusal(405, 'request/method', 'This address does not take that');
}

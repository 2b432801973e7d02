import { Refusal } from '../http';
import { type Call, JsonText, missing, ownRecord, requireNamed, visible } from './call';
import type { Resources } from './family';
import { announce, type Entity } from './feed';
import { readAs, type Shape } from './fields';
import type { FieldType } from './modelTypes';
import { type OwnerPath, ownerFields, type Row, type Theirs } from './records';
import type { Place } from './routes';
import { type Listing, searchOf, type Where } from './search';
import type { Shown } from './shown';
import { type Answer, byCustomerToo, type Rule } from './who';

/**
 * A collection that is only kept, not reasoned about, for every account. Its team reads it; who changes it stands before
 * it: `byManager({ model: TaxSetting, list: 'taxes' })`.
 */
export interface Resource extends Listing {
  /** The record that these are. Its fields, with their types, are all that is taken from callers and that is kept. */
  model: Shape;
  /** What callers send besides, by type: `{ permissionsIds: 'numbers' }`. */
  besides?: Record<string, FieldType>;
  /** Fields that are written by one function only: by the one that knows this symbol. */
  guarded?: Record<string, symbol>;
  /** The field of a list's answer that holds the records; null where the answer is the bare list. */
  list: string | null;
  /** The fields that they may set, in one text, where those are not all. */
  fields?: string;
  /**
   * The field that names the record these belong to, with which they are deleted. The address carries it, perhaps under
   * another name: `catalogMenuCategoryId as categoryId`.
   */
  parent?: string;
  /** Fields that name records of the same account, and the collections of those. */
  refs?: Record<string, string>;
  /** Resources with the field by which they name one of these: what is named cannot be deleted. */
  neededBy?: Record<string, string>;
  /** Its records have no name; all others need one. */
  unnamed?: true;
  /** One record for the whole account, made of these values until somebody changes it. */
  single?: object;
  /** What a new record has besides what was sent. */
  defaults?: object;
  /** The records have a place in their list, which the owner may change. */
  ordered?: true;
  /**
   * Devices keep a copy of it, and hear of every change under this name. Without a query they read it whole; where that is
   * much, `after=` the last id that they have reads on from there.
   */
  copied?: Entity;
  /**
   * Members see only records that name them here, in lists and by their numbers, unless they have the right for all; without
   * one that is for managers.
   */
  theirs?: Theirs;
  /** Only those who may change it may read it. */
  secret?: true;
  /** It changes by rules alone. */
  readOnly?: true;
  /** What everybody reads at the public address, which there is not without. */
  public?: Shown;
  /** What a word after a record changes: fixed values, or the fields that it takes from what was sent. */
  steps?: Record<string, object | string>;
  /** Lists with a word of their own, and what they are limited to. */
  views?: Record<string, Where>;
  /** Single records that are found by a word. */
  ones?: Record<string, Where>;
  /** Checks or completes what a create or an update is about to store. */
  prepare?(call: Call, row: Record<string, any>): Record<string, any>;
  /** Refuses to let one go, also together with what it belongs to: then `isPart` is true. */
  requireRemovable?(call: Call, row: Row, isPart: boolean): void;
  /** One was stored or removed; `before` is what it was, and null for a new one. */
  changed?(call: Call, row: Row, before: Row | null): void;
  /** Gives the records that are read what belongs to them. */
  compose?(call: Call): (row: Row) => Row;
}

/** Without a name nobody could tell it from the others. */
export function requireName({ fullName, name = fullName }: Record<string, any>) {
  if (typeof name !== 'string' || !name.trim()) throw new Refusal(400, 'request/name_missing', 'A name is needed');
}

/** The parent's id, as the address or what was sent names it. */
function parentOf({ params, query, body, within }: Call, { parent }: Resource): Record<string, number> {
  if (!parent) return {};
  const [field, name = field] = parent.split(' as ');
  const id = Number(params[name] ?? query.get(name) ?? within ?? body[field]);
  return id ? { [field]: id } : {};
}

interface Limits {
  where?: Where;
  /** Searches several accounts as one. */
  owners?: OwnerPath[];
  query?: URLSearchParams;
}

/** The records as the query asks for them, within the limits of the rule that calls. */
export function listOf(call: Call, collection: string, resource: Resource, limits: Limits = {}) {
  const { where = {}, owners = call.owner, query = call.query } = limits;
  const { compose, list, copied, theirs, order = resource.ordered && ['priority'] } = resource;
  if (list && !query.size && !compose && !theirs && (copied || !order) && !Object.keys(limits).length)
    return new JsonText(`{"${list}":${call.records.listText(collection, call.owner)}}`);
  const search = searchOf(query, order ? { ...resource, order } : resource);
  if (copied && query.has('after')) {
    search.order = 'id';
    search.where = { ...search.where, id: { from: Number(query.get('after')) + 1 } };
  }
  const conditions = { ...search.where, ...parentOf(call, resource), ...where, ...visible(call, collection) };
  const rows = call.records.find(collection, owners, { ...search, where: conditions });
  const records = compose ? rows.map(compose(call)) : rows;
  return list ? { [list]: records } : records;
}

/** Long searches come in a body. */
const asQuery = ({ body }: Call) =>
  new URLSearchParams(Object.entries(body).flatMap(([name, value]) => (value == null ? [] : [[name, String(value)]])));

/** The one record of an account, made when it is first needed. */
export function singleOf({ records, owner }: Call, collection: string, initial?: object, of = {}): Row {
  const [row] = records.list(collection, owner, of);
  return row ?? records.insert(collection, owner, { ...initial, ...of, ...ownerFields(owner) });
}

function oneOf({ records, owner }: Call, collection: string, where: Where): Row {
  const [row] = records.find(collection, owner, { where, limit: 1 });
  if (!row) throw missing();
  return row;
}

const shown = (call: Call, { compose }: Resource, row: Row) => compose?.(call)(row) ?? row;

// Changing -----------------------------------------------------------------------------------------------------------

const pick = (body: Record<string, any>, fields: string) =>
  Object.fromEntries(fields.split(/\s+/).flatMap(field => (field in body ? [[field, body[field]]] : [])));

function requireRefs(call: Call, { refs = {} }: Resource, row: Record<string, any>, old: Row | null) {
  for (const [field, collection] of Object.entries(refs)) requireNamed(call, collection, row[field], old?.[field]);
}

/** Stores a new record, or what changes on a known one. */
function store(call: Call, collection: string, resource: Resource, old: Row | null, change: object): Row {
  const { records, owner } = call;
  const createdAt = old ? old.createdAt : new Date().toISOString();
  const known = old ?? resource.defaults;
  const data = { ...known, ...change, ...parentOf(call, resource), ...ownerFields(owner), createdAt };
  if (!resource.single && !resource.unnamed) requireName(data);
  requireRefs(call, resource, data, old);
  const row = resource.prepare?.(call, data) ?? data;
  const stored = old ? records.update(old, row) : records.insert(collection, owner, row);
  if (resource.copied) announce(call, resource.copied, old ? 'updated' : 'created', stored);
  resource.changed?.(call, stored, old);
  return shown(call, resource, stored);
}

/** For rules that write down a new record on the way, as if it had been sent to its own address. */
export const addTo = (call: Call, collection: string, resource: Resource, sent: Record<string, unknown>): Row =>
  store(call, collection, resource, null, readAs(resource.model, sent));

/** Takes what was sent, as far as callers decide it. A form brings a picture of the record. */
function save(call: Call, collection: string, resource: Resource, old: () => Row | null) {
  const { records, files, owner, file } = call;
  const body = { ...readAs(resource.model, call.body), ...readAs(resource.besides ?? {}, call.body) };
  const sent = resource.fields ? pick(body, resource.fields) : body;
  if (!file) return store(call, collection, resource, old(), sent);
  return files
    .keep(owner, file)
    .then(({ id: resourceId, url: resourceUrl }) =>
      records.atomically(() => store(call, collection, resource, old(), { ...sent, resourceId, resourceUrl })),
    );
}

/** A list sends all its records in their new order. */
function reorder(call: Call, collection: string) {
  const entries = Object.values(call.body).find(Array.isArray) ?? [];
  for (const { id, priority } of entries) call.records.update(ownRecord(call, collection, id), { priority });
  return { action: 'updated' };
}

/** Removes a record with all that belongs to it. */
function removeWhole(call: Call, resources: Resources, collection: string, row: Row, isPart = false) {
  const { records, owner } = call;
  resources[collection].resource.requireRemovable?.(call, row, isPart);
  for (const [other, field] of Object.entries(resources[collection].resource.neededBy ?? {}))
    if (records.list(other, owner, { [field]: row.id }).length)
      throw new Refusal(409, 'request/still_needed', 'Something else still needs this');
  for (const [other, { resource }] of Object.entries(resources)) {
    const field = resource.parent?.split(' as ')[0];
    if (!field || resource.refs?.[field] !== collection) continue;
    for (const part of records.list(other, owner, { [field]: row.id })) removeWhole(call, resources, other, part, true);
  }
  records.remove(row.id);
  const { copied, changed } = resources[collection].resource;
  if (copied) announce(call, copied, 'deleted', row);
  changed?.(call, row, row);
  return { action: 'deleted' };
}

// Addresses ----------------------------------------------------------------------------------------------------------

function answerFor(method: string, { collection, id, word }: Place, resources: Resources): Answer | null {
  const { resource } = resources[collection];
  const { single: isSingle, views = {}, ones = {}, steps = {} } = resource;
  const found = (call: Call) =>
    isSingle ? singleOf(call, collection, isSingle, parentOf(call, resource)) : ownRecord(call, collection, id);
  const isNamed = isSingle || id !== null;
  if (method === 'GET') {
    if (!word) return call => (isNamed ? shown(call, resource, found(call)) : listOf(call, collection, resource));
    if (id === null && word in views) return call => listOf(call, collection, resource, { where: views[word] });
    return id === null && word in ones ? call => shown(call, resource, oneOf(call, collection, ones[word])) : null;
  }
  if (method === 'POST' && word === 'search' && !id)
    return call => listOf(call, collection, resource, { query: asQuery(call) });
  if (resource.readOnly) return null;
  if (word && word in steps && isNamed) {
    const step = steps[word];
    return call =>
      store(call, collection, resource, found(call), typeof step === 'string' ? pick(call.body, step) : step);
  }
  if (word === 'reorder') return method === 'PUT' && resource.ordered ? call => reorder(call, collection) : null;
  // With its picture a record is sent to an address of its own.
  if (word && word !== 'extended') return null;
  if (method === 'DELETE')
    return id && !isSingle ? call => removeWhole(call, resources, collection, found(call)) : null;
  const isChange = method !== 'POST' || isSingle || word === 'extended';
  if (isNamed) return isChange ? call => save(call, collection, resource, () => found(call)) : null;
  return method === 'POST' ? call => save(call, collection, resource, () => null) : null;
}

/** What a collection answers at an address of its own, if anything. */
export function ruleOfResource(method: string, place: Place, isPublic: boolean, resources: Resources): Rule | null {
  const { resource, ...admission } = resources[place.collection];
  const answer = answerFor(method, place, resources);
  if (!answer) return null;
  const isReading = method === 'GET' || place.word === 'search';
  if (!isPublic)
    return { ...(isReading && !resource.secret ? { to: 'staff', entries: admission.entries } : admission), answer };
  if (!isReading || !resource.public) return null;
  const isList = !place.id && !resource.single && resource.list;
  return byCustomerToo(isList ? { [isList]: resource.public } : resource.public, answer);
}

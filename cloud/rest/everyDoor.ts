import { joinQuery } from '@/api/core/address';
import { ConnectionUrl } from '@/api/urls/ConnectionUrl';
import { kindOf } from '../backend/rules';
import { families } from '../families';
import { joinFamilies } from './family';
import type { Row } from './records';
import { findRoute, placeOf } from './routes';
import { openTestRest } from './testing';

// For tests that call every address as somebody, new ones too, and look at all that comes of it.

const METHODS = ['GET', 'POST', 'PUT', 'PATCH', 'DELETE'];
const REFUSED = [401, 403, 404, 501];
/** What stands in the texts of the café's records: in those that have something for everybody, and in all others. */
export const [OPEN_MARK, OWN_MARK] = ['⚓', '⚿'];
/** Whoever looks around or orders sees what is sold, and what it is taxed with. */
const FOR_EVERYBODY = ['businesses', 'items', 'item-categories', 'modifiers', 'taxes'];
/** A field that no list of fields names. */
export const HIDDEN = 'for the team only';
/** A field that no record has. */
const STRAY = { stray: 'kept by nobody' };
/** What nobody is to find anywhere. */
export const SECRETS = { pin: '8301746529', passcode: 'seven gulls at noon', password: 'nine crabs by night' };
/** What a colleague keeps of what she earns. */
export const SHARE = 73.31;

const { resources } = joinFamilies(families);

/** Rules stand at the addresses that the client knows, collections also at those that it will know. */
export const templates = [
  ...new Set([
    ...Object.values<string>(ConnectionUrl),
    ...Object.keys(resources).flatMap(collection =>
      ['', '/:id'].map(rest => `v1/businesses/:businessId/${collection}${rest}`),
    ),
  ]),
];

const TEXTS = /name|email|digits|notes?$|comment|description|line$|city|plate|title|text$/i;

/** The record with the mark in all that people have written there. */
function marked(value: any, mark: string): any {
  if (Array.isArray(value)) return value.map(one => marked(one, mark));
  if (!value || typeof value !== 'object') return value;
  const inner = Object.entries(value).map(([name, own]) => [
    name,
    typeof own === 'string' && TEXTS.test(name) ? `${own} ${mark}` : marked(own, mark),
  ]);
  return { ...Object.fromEntries(inner), hidden: HIDDEN };
}

/** The same as a form, with a picture. */
function formOf(fields: object): FormData {
  const form = new FormData();
  for (const [name, value] of Object.entries(fields))
    form.set(name, typeof value === 'string' ? value : JSON.stringify(value));
  form.set('file', new File(['a picture'], 'picture.png', { type: 'image/png' }));
  return form;
}

/** What came of a call that was not refused. */
export interface Reached {
  address: string;
  text: string;
  /** Collections of the café of which it has changed something, and live documents of the café. */
  changed: string[];
  /** What it has left elsewhere that names something of the café. */
  naming: string[];
  /** Whether the address names the café. */
  isNamed: boolean;
  /** For so long nobody else was served. */
  workMs: number;
  /** Whether anything has kept what no record has a field for, or a secret. */
  isStrayKept: boolean;
}

export const addressesOf = (found: Reached[]) => [...new Set(found.map(({ address }) => address))];

interface Told {
  path: string;
  data: string | null;
}

interface Visit {
  /** What the caller has herself, in place of the café's. */
  own?: Record<string, number>;
  /** Uploads a file with what she sends. */
  uploads?: boolean;
  /** Leaves what she has done, for those who come back to it. */
  stays?: boolean;
  /** How long a device may take that she waits for. */
  patience?: number;
  sends?: object;
  asks?: Record<string, string>;
}

/** A café in which everything has happened once, and the ways into it. */
export async function openEveryDoor() {
  const rest = await openTestRest();
  const { store, records, cafe, owner, ask, send, member, itemOf } = rest;
  const elena = member('Elena');
  const visit = { reference: 'visit', status: 'scheduled', professionalUserId: elena.id };
  const services = [{ ...visit, serviceItems: [itemOf('Coffee Tasting')] }];
  const latte = { ...itemOf('Latte'), orderReference: 'latte' };
  /** Sold by a colleague of Aisha's. */
  const order: Row = await ask(elena, 'POST', 'v1/users/me/orders', {
    businessId: cafe.id,
    products: [latte],
    services,
  });
  await ask(elena, 'POST', `v1/users/me/orders/${order.id}/pay-cash`, { tenders: [{ type: 'cash', amount: 5 }] });
  const passcode = { reference: 'settings-passcode-required', value: true, stringValue: SECRETS.passcode };
  await ask(elena, 'PUT', `v1/${owner}/entity-options`, passcode);
  for (const colleague of records.list('business-users', owner))
    if (colleague.userId !== member('Aisha').id) records.update(colleague, { businessPercent: SHARE });

  // Collections of families to come have at least one record, too.
  for (const collection of Object.keys(resources))
    if (!records.list(collection, owner).length) records.insert(collection, owner, { name: 'One' });
  const rows = store.prepare('SELECT id, collection, json FROM records WHERE owner = ? OR id = ?').all(owner, cafe.id);
  for (const { collection, json } of rows as { collection: string; json: string }[]) {
    const isOpen = FOR_EVERYBODY.includes(collection) || !!resources[collection]?.resource.public;
    records.update(JSON.parse(json), marked(JSON.parse(json), isOpen ? OPEN_MARK : OWN_MARK));
  }
  const ofCafe = new Set((rows as Row[]).map(({ id }) => id));
  store.exec(`
    CREATE TEMP TABLE touched (collection TEXT, owner TEXT, json TEXT);
    CREATE TEMP TRIGGER added AFTER INSERT ON records
      BEGIN INSERT INTO touched VALUES (new.collection, new.owner, new.json); END;
    CREATE TEMP TRIGGER edited AFTER UPDATE ON records
      BEGIN INSERT INTO touched VALUES (old.collection, old.owner, new.json); END;
    CREATE TEMP TRIGGER removed AFTER DELETE ON records
      BEGIN INSERT INTO touched VALUES (old.collection, old.owner, '{}'); END;`);

  /** What stands for a placeholder: something of the café. */
  function valueFor(name: string, template: string): string | number {
    const known: Record<string, string | number> = {
      businessId: cafe.id,
      businessCode: cafe.code,
      userCode: 'elena-harbor',
    };
    if (name in known) return known[name];
    if (name === 'userId') return elena.id;
    const path = template.split('?')[0];
    const place = placeOf(findRoute(`/${path.replace(/:\w+/g, '1')}`)!, collection => collection in resources);
    const isNamed = place?.id && path.split('/').findLast(step => step.startsWith(':')) === `:${name}`;
    const word = name.replace(/Id$/, '').replace(/[A-Z]/g, letter => `-${letter.toLowerCase()}`);
    const [row] = [...(isNamed ? records.list(place.collection, owner) : []), ...records.list(`${word}s`, owner)];
    return row?.id ?? 1;
  }

  const wordFor = (collection: string) =>
    collection
      .replace(/ies$/, 'y')
      .replace(/s$/, '')
      .replace(/-(\w)/g, (_, letter) => letter.toUpperCase());

  /** Records of the café by all the names under which somebody who guesses their numbers might send them. */
  const guessed = Object.fromEntries([
    ...Object.keys(resources).flatMap(collection => {
      const [{ id }] = records.list(collection, owner);
      return [
        [`${wordFor(collection)}Id`, id],
        [`${wordFor(collection)}Ids`, [id]],
      ];
    }),
    ['requestCustomerId', records.list('customers', owner)[0].id],
    ['taskIds', [records.list('workstation-tasks', owner)[0].id]],
  ]);

  /** Numbers are given once, so whoever holds one of the café's has named its record, under whatever name. */
  const names = (value: unknown): boolean =>
    typeof value === 'number'
      ? ofCafe.has(value)
      : !!value && typeof value === 'object' && Object.values(value).some(names);

  const isTold = (path: string, data: string | null) =>
    `${data}`.includes(`"businessId":${cafe.id}`) || path.split('/').some(step => ofCafe.has(Number(step)));

  /** What a call has done. */
  function look(since: number) {
    const touched = store.prepare('SELECT * FROM touched').all() as {
      collection: string;
      owner: string;
      json: string;
    }[];
    const told = store.prepare('SELECT path, data FROM shared WHERE id > ?').all(since) as Told[];
    const isCafe = (row: { owner: string; json: string }) =>
      row.owner === owner || row.json.includes(`"id":${cafe.id},`) || row.json.endsWith(`"id":${cafe.id}}`);
    const elsewhere = touched.filter(row => !isCafe(row));
    const collections = (rows: typeof touched) => [...new Set(rows.map(({ collection }) => collection))];
    return {
      changed: [
        ...collections(touched.filter(isCafe)),
        ...new Set(told.filter(({ path, data }) => isTold(path, data)).map(({ path }) => kindOf(path))),
      ],
      naming: collections(elsewhere.filter(({ json }) => names(JSON.parse(json)))),
      isStrayKept: [...touched.map(({ json }) => json), ...told.map(({ data }) => `${data}`)].some(text =>
        [STRAY.stray, ...Object.values(SECRETS)].some(one => text.includes(one)),
      ),
    };
  }

  /**
   * Calls every address with all that might be taken for a right. Tells what came of those that did not refuse, and which
   * of them have said that she may not.
   */
  async function tryAll(user: Row | null, { own = {}, uploads, stays, patience = 50, sends, asks }: Visit = {}) {
    const ofCafe = { businessId: cafe.id, userId: elena.id, name: 'Mine', products: [{ ...latte, ...STRAY }] };
    const body = { ...guessed, ...ofCafe, ...SECRETS, ...STRAY, order: { ...ofCafe, ...STRAY }, ...sends };
    const found: Reached[] = [];
    const forbidden = new Set<string>();
    store.exec('DELETE FROM touched');
    for (const template of templates) {
      // Nobody gets in under another's name: that would hide all other faults.
      const [path] = template.replace('v1/users/:userId', 'v1/users/me').split('?');
      const filled = template
        .replace('v1/users/:userId', 'v1/users/me')
        .replace(/:(\w+)/g, (_, name) => String(own[name] ?? valueFor(name, template)));
      const address = asks ? joinQuery(filled, new URLSearchParams(asks).toString()) : filled;
      for (const method of METHODS) {
        if (uploads && !['POST', 'PUT'].includes(method)) continue;
        store.exec('BEGIN');
        const since = store.prepare('SELECT coalesce(max(id), 0) FROM shared').pluck().get() as number;
        const late = new Promise<{ status: number; text: string }>(resolve => {
          setTimeout(resolve, patience, { status: 202, text: '' }).unref();
        });
        const before = process.cpuUsage();
        const called = send(user, method, address, method === 'GET' ? {} : uploads ? formOf(body) : body);
        const { status, text } = await Promise.race([called, late]);
        const work = process.cpuUsage(before);
        const seen = { ...look(since), workMs: (work.user + work.system) / 1000 };
        store.exec(stays ? 'COMMIT; DELETE FROM touched' : 'ROLLBACK');
        const isNamed = (/:business(Id|Code)/.test(path) && !own.businessId) || status === 202;
        const name = `${method} ${template.split('?')[0]}`;
        if (status === 403) forbidden.add(name);
        if (!REFUSED.includes(status)) found.push({ address: name, text, isNamed, ...seen });
      }
    }
    return { found, forbidden };
  }

  /** What an account has by now, under the names that stand for it in addresses. */
  const ownOf = (account: string): Record<string, number> =>
    Object.fromEntries(
      (store.prepare('SELECT id, collection FROM records WHERE owner = ?').all(account) as Row[]).map(
        ({ id, collection }) => [`${wordFor(collection)}Id`, id],
      ),
    );

  return { ...rest, elena, latte, order, tryAll, ownOf };
}

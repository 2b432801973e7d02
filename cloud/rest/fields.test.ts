/*
 * Holds what the models declare against what the client uses. One test compares the fields of new
 * instances with those parsed from the source; the other runs the client's create and update
 * methods with `call` mocked, and gathers the names in their bodies that the addressed collection
 * would drop. Both collect names, so that one failure lists them all.
 */
import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { ConnectionManager } from '@/api/ConnectionManager';
import { ApiCore } from '@/api/core/ApiCore';
import { Form } from '@/api/core/forms';
import { type Kind, Model } from '@/models/Model';
import { families } from '../families';
import { joinFamilies } from './family';
import { readAs } from './fields';
import { fieldsOf } from './modelTypes';
import { findRoute, placeOf } from './routes';

const filesOf = (folder: string) =>
  (readdirSync(join(__dirname, '../../app', folder), { recursive: true }) as string[])
    .filter(name => name.endsWith('.ts') && !name.includes('.test.'))
    .flatMap(name => Object.values(require(`@/${folder}/${name.slice(0, -3)}`)));

const models = filesOf('models').filter((one): one is Kind => (one as Kind)?.prototype instanceof Model);

test('each field of each record has a type that is read where it is written down', () => {
  const unread = models.flatMap(kind => {
    const types = fieldsOf(kind);
    // A field fails here when its line escapes the patterns in `modelTypes`; a type that has no
    // match there becomes `data` and passes.
    return Object.keys(new kind()).flatMap(name => (types.has(name) ? [] : [`${kind.name}.${name}`]));
  });
  expect(unread).toEqual([]);
});

/** Stands for any argument of the client: an id, a date, a record, a list. */
const anything: any = new Proxy(() => {}, {
  get: (_, name) => {
    if (name === Symbol.toPrimitive) return () => '7';
    if (name === Symbol.iterator) return [anything][Symbol.iterator];
    // With a callable `then`, `await` would take it for a promise and wait for ever.
    return name === 'then' ? undefined : anything;
  },
  apply: () => anything,
  set: () => true,
});

test('collections know every field that devices send them', async () => {
  const { rules, resources } = joinFamilies(families);
  const apis = filesOf('api').filter((one): one is new () => ApiCore => (one as Kind)?.prototype instanceof ApiCore);
  const client = ConnectionManager.getInstance(...apis) as any;
  const unknown = new Set<string>();
  jest.spyOn(client, 'call').mockImplementation(async (address: any, { method, body }: any) => {
    const route = findRoute(new URL(address.url, 'http://cloud').pathname);
    const place = route && placeOf(route, collection => collection in resources);
    if (!place || place.word || !['POST', 'PUT'].includes(method)) return anything;
    // Such an address is answered by its own rule, so the fields of the collection do not decide
    // what is read.
    if (route.keys.some(key => `${method} ${key}` in rules)) return anything;
    const { model, besides = {}, parent = '' } = resources[place.collection].resource as any;
    const sent = Object.keys(body instanceof Form ? (body as any).fields : body);
    // Null passes as every type, so names alone count here; a field with known parts also admits
    // its name with `Id` added.
    const known = model
      ? Object.keys({ ...readAs(model, Object.fromEntries(sent.map(name => [name, null]))), ...besides })
      : [];
    for (const name of sent)
      if (![...known, 'file', ...parent.split(' as ')].includes(name)) unknown.add(`${place.collection}.${name}`);
    return anything;
  });
  for (const { prototype } of apis)
    for (const name of Object.getOwnPropertyNames(prototype).filter(one => /^(create|update)/.test(one)))
      for (let missing = 0; missing < 4; missing++)
        try {
          // The two bits of `missing` blank the first two arguments: 2 makes only the second null,
          // 3 both, and the other seven stay filled.
          await client[name](...Array.from({ length: 9 }, (_, at) => (missing & (1 << at) ? null : anything)));
        } catch {
          // It cannot do without that.
        }
  expect([...unknown]).toEqual([]);
});

/*
 * Calls the operations of the API classes with made-up arguments, notes the requests they would
 * send, and compares these with the list in `operations.txt`. The classes are found by reading
 * this folder, so a new one takes part without being entered here. `call` is replaced by a mock
 * that fills `sent`, which is emptied before each test. A listed operation passes when it sends
 * nothing beyond its list and leaves nothing on it unsent.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { provideSession, session } from '@/foundation/session';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { ConnectionManager } from './ConnectionManager';
import { ApiCore } from './core/ApiCore';
import { ConnectionUrl, type UrlKey } from './urls/ConnectionUrl';

// What each operation asks the server, compared with the list of what the server answers.

type Operation = (...given: unknown[]) => unknown;
type Family = new () => ApiCore;

/** Stands for any argument: an id, a date, a record, a list. */
const anything: any = new Proxy(() => {}, {
  // As text it is '7', so any id in an address becomes 7; spread or looped over it is empty.
  // `then` must be undefined, or `await` would take it for a promise and never finish.
  get: (_, name) => {
    if (name === Symbol.toPrimitive) return () => '7';
    if (name === Symbol.iterator) return [][Symbol.iterator];
    return name === 'then' ? undefined : anything;
  },
  // Works because the target of the proxy is a function; another target could not be called.
  apply: () => anything,
});

/**
 * Takes names such as `media.ts`; a capital at the start or a second dot, as in this test's own
 * name, rules a file out.
 */
const families = readdirSync(__dirname)
  .filter(name => /^[a-z]\w+[.]ts$/.test(name))
  .flatMap(name => Object.values(require(`./${name}`)))
  .filter((one): one is Family => (one as Family)?.prototype instanceof ApiCore);
const client = ConnectionManager.getInstance(...families) as unknown as Record<string, Operation>;
/**
 * Methods declared by the families themselves, without those inherited from `ApiCore`.
 * `constructor` is among them.
 */
const operations = families.flatMap(({ prototype }) => Object.getOwnPropertyNames(prototype));

/** By operation, what the server answers: `GET ITEM_USER_DISCOUNT_GET ITEM_BUSINESS_DISCOUNT_GET`. */
const listed = new Map<string, RegExp[]>();
for (const line of readFileSync(`${__dirname}/operations.txt`, 'utf8').trim().split('\n')) {
  const [name, method, ...keys] = line.split(' ');
  const requests = keys.map(key => patternOf(method, ConnectionUrl[key as UrlKey] ?? ''));
  // An operation may stand on several lines, for instance one per method; their patterns add up.
  listed.set(name, [...(listed.get(name) ?? []), ...requests]);
}
function patternOf(method: string, template: string) {
  const pattern = template
    .replace('?', '[?]')
    .replace(/:query/, '.*')
    .replace(/:\w+/g, '[^/&]*');
  return new RegExp(`^${method} .*/${pattern}$`);
}

const sent = new Set<string>();
jest.spyOn(client as unknown as ApiCore, 'call').mockImplementation(async ({ url }, { method = 'GET' }) => {
  sent.add(`${method} ${url}`);
  return anything;
});
jest.spyOn(client as unknown as ApiCore, 'getSession').mockResolvedValue(anything);
beforeAll(async () => {
  provideSession({ ...session(), getUser: () => ({ id: 1 }) as never });
  await DatabaseManager.getInstance().setPreference(ApplicationPreference.KEEP_SCREEN_ON, 'true');
});
beforeEach(() => {
  sent.clear();
});

// All families are reached through one client, where a name can lead to one method only.
test('no two families give an operation the same name', () => {
  const own = operations.filter(name => name !== 'constructor');
  expect(own.filter((name, at) => own.indexOf(name) !== at)).toEqual([]);
});

test.each([...new Set(operations)].filter(name => listed.has(name)))('%s', async name => {
  // Whoever has a choice of addresses decides by what is missing, or by what a record lacks.
  for (const count of [15, 8, 7, 3])
    for (const missing of [0, 1, 2, 3, 4, 5, 6, 7, 1 << 7])
      for (const less of [null, {}])
        try {
          // Each bit of `missing` blanks one argument: 5 is binary 101, so the first and the third
          // become null or {}. `1 << 7` blanks the eighth. A smaller `count` leaves the later
          // arguments to their defaults. That makes 4 × 9 × 2 = 72 calls for an operation.
          await client[name](...Array.from({ length: count }, (_, at) => (missing & (1 << at) ? less : anything)));
        } catch {
          // It cannot do without that.
        }
  const requests = listed.get(name)!;
  // First what was sent without being listed, then what is listed but was never sent. Comparing
  // with [] makes a failure show the requests themselves.
  expect([...sent].filter(call => !requests.some(request => request.test(call)))).toEqual([]);
  expect(requests.filter(request => ![...sent].some(call => request.test(call)))).toEqual([]);
});

/*
 * Drives the cache with promises that the tests settle by hand, so each test decides how
 * overlapping requests end and then looks at what peek still holds. The table at the end needs no
 * server: it builds keys with ownerKey and filters them with isOfOwner.
 */
import { AnswerCache, isOfOwner, ownerKey } from './AnswerCache';

/** A server that answers when the test says so. */
const server = () => {
  const asked: { answer(value: string): void; fail(reason: Error): void }[] = [];
  const ask = jest.fn(() => new Promise<string>((answer, fail) => asked.push({ answer, fail })));
  return { ask, asked };
};
/**
 * A timer fires after the promise callbacks already queued, so the cache has stored its answer and
 * dropped its entry by then.
 */
const settled = () => new Promise(resolve => setTimeout(resolve));

test('one request answers all who wait, and a failure leaves nothing behind', async () => {
  const cache = new AnswerCache<string>();
  const { ask, asked } = server();
  const both = Promise.allSettled([cache.fetch('a', ask), cache.fetch('a', ask)]);
  asked[0].fail(new Error('No connection'));
  expect((await both).map(({ status }) => status)).toEqual(['rejected', 'rejected']);
  expect(cache.peek('a')).toBeNull();

  const again = cache.fetch('a', ask);
  asked[1].answer('menu');
  expect(await again).toBe('menu');
  expect([cache.peek('a'), ask.mock.calls.length]).toEqual(['menu', 2]);
});

test('a renewal runs once at a time, and the old answer outlives its failure', async () => {
  const cache = new AnswerCache<string>();
  await cache.fetch('a', async () => 'old');
  const { ask, asked } = server();
  cache.renew('a', ask);
  cache.renew('a', ask);
  expect(ask).toHaveBeenCalledTimes(1);
  asked[0].fail(new Error('No connection'));
  await settled();
  expect(cache.peek('a')).toBe('old');
  cache.renew('a', ask);
  asked[1].answer('new');
  await settled();
  expect(cache.peek('a')).toBe('new');
});

test('what was under way when the catalog changed is not kept', async () => {
  const cache = new AnswerCache<string>();
  const { ask, asked } = server();
  const first = cache.fetch('a', ask);
  // This empties the request map, so the second fetch asks anew. The first answers last, finds
  // another promise under 'a' and only hands its value to its own caller.
  cache.forget();
  const second = cache.fetch('a', ask);
  asked[1].answer('new');
  asked[0].answer('old');
  expect([await first, await second, cache.peek('a')]).toEqual(['old', 'new', 'new']);

  cache.renew('a', ask);
  cache.forget();
  asked[2].answer('older');
  await settled();
  expect(cache.peek('a')).toBeNull();
});

// The lists leave out the closing underscore, which the test adds. '_4' is there because parts are
// compared whole: business 42 must not find business 4.
test.each([
  [null, 42, ['7_42', '_42']],
  [7, null, ['7_42', '7_']],
  [7, 42, ['7_42']],
  [null, null, ['7_42', '_42', '7_', '_4']],
])('of user %s and business %s', (user, business, found) => {
  const keys = [ownerKey(7, 42), ownerKey(null, 42), ownerKey(7, null), ownerKey(null, 4)];
  expect(keys.filter(isOfOwner(user, business))).toEqual(found.map(key => `${key}_`));
});

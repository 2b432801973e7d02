/**
 * Runs the claim against a replaced `navigator.locks` and fake timers. Each row says what a lock
 * request does and what happens by the time the locks are queried, which is how a late grant is
 * played.
 */
type Grant = () => Promise<never>;

beforeEach(() => {
  // The claim keeps its answer in a module variable, so each row needs a fresh copy of the module.
  jest.resetModules();
  jest.useFakeTimers();
});
afterEach(() => jest.useRealTimers());

it.each<[string, string, (grant: Grant) => Promise<unknown>, (grant: Grant) => void]>([
  ['has them', 'as soon as they are free', grant => grant(), () => {}],
  ['has them', 'though it stood still for longer than it waits', () => new Promise(() => {}), grant => void grant()],
  ['is refused', 'while another one uses them', () => new Promise(() => {}), () => {}],
  ['is refused', 'where the browser keeps nothing for it', () => Promise.reject(new Error('denied')), () => {}],
])('a page %s %s', async (outcome, _, request, standStill) => {
  let grant: Grant;
  const locks = {
    request: (_: string, granted: Grant) => request((grant = granted)),
    query: async () => standStill(grant),
  };
  Object.defineProperty(navigator, 'locks', { value: locks, configurable: true });
  const { claimDatabases } = await import('./claim');
  const claimed = claimDatabases().then(
    () => 'has them',
    ({ name }) => name === 'DatabasesTakenError' && 'is refused',
  );
  // Longer than the 3,000 ms that the claim waits, so a refusal has come by then.
  await jest.advanceTimersByTimeAsync(4_000);
  expect(await claimed).toBe(outcome);
});

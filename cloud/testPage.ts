/**
 * The client finds its server at the address of the page, and reads that when it is first loaded: tests need one before
 * anything else, and another one than the tests beside them. Ports from 32768 on are handed out by the system. By
 * number, since Node gives up on one of the two addresses behind a name after 250 ms, which a busy machine may take.
 *
 * Each process has some ports of its own: a file that was stopped halfway may leave its cloud on one of them, and the
 * next files in that process are none the worse for it.
 */
const PORTS = 30;
const port = 20_000 + (process.pid % 400) * PORTS + Math.floor(Math.random() * PORTS);
if (!globalThis.location)
  Object.defineProperty(globalThis, 'location', {
    value: { origin: `http://127.0.0.1:${port}`, port },
    writable: true,
  });

const entries = new Map<string, string>();
const localStorage = {
  getItem: (key: string) => entries.get(key) ?? null,
  setItem: (key: string, value: string) => entries.set(key, value),
  removeItem: (key: string) => entries.delete(key),
};
const page = {
  localStorage,
  window: globalThis,
  navigator: { language: 'en-US', onLine: true, userAgent: '', vendor: '', platform: '' },
  screen: { width: 1280, height: 800 },
};
for (const [name, value] of Object.entries(page))
  Object.defineProperty(globalThis, name, { value, configurable: true });

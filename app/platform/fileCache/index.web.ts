/*
 * Keeps files in the browser's Cache Storage, each as a response under a made-up address.
 */
import type { FileCache } from './contract';

const open = () => caches.open('tandrel-files');
/**
 * Encoding keeps a name in one piece of the path: `a/b` becomes `/cached-files/a%2Fb`, and a
 * question mark starts no query.
 */
const addressOf = (name: string) => `/cached-files/${encodeURIComponent(name)}`;

export const fileCache: FileCache = {
  async read(name) {
    const kept = await (await open()).match(addressOf(name));
    return kept ? new Uint8Array(await kept.arrayBuffer()) : null;
  },
  async write(name, content) {
    await (await open()).put(addressOf(name), new Response(content));
  },
};

/** Where the engine keeps its files, and how many it makes at its very first start. */
const FOLDER = 'expo-sqlite';
const FILES = 6;

async function complete() {
  const root = await navigator.storage.getDirectory();
  const folder = await root.getDirectoryHandle(FOLDER, { create: true });
  let count = 0;
  for await (const _ of folder.keys()) count++;
  // Without any, the engine makes them all.
  if (count) for (; count < FILES; count++) await folder.getFileHandle(`more-${count}`, { create: true });
}

let answer: Promise<void> | null = null;

/**
 * Whoever closes the page in its first moments leaves the engine with fewer files than it needs. It never makes the rest,
 * and no database would open here again.
 */
export const completeFiles = () => (answer ??= complete().catch(() => {})); // the engine says what is wrong

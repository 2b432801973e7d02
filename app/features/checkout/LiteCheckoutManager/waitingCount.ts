import { secureStore } from '@/platform/secureStore';

// How many sales wait is also kept beside the session: that is still there when a browser has deleted its databases.

const [WAITING, LOST] = ['waiting-sales', 'lost-sales'];
const read = async (entry: string) => Number(await secureStore.read(entry));
const write = (entry: string, count: number) =>
  count ? secureStore.write(entry, String(count)) : secureStore.remove(entry);

/** A device that stops in between counts too few, and never tells of a lost sale that is not. */
export async function whileCounted(before: number, after: number, save: () => Promise<unknown>) {
  await countLost(before);
  if (after < before) await write(WAITING, after);
  await save();
  await write(WAITING, after);
}

/** How many have gone, until somebody has entered them anew. */
export async function countLost(waiting: number): Promise<number> {
  const gone = (await read(WAITING)) - waiting;
  if (gone > 0) {
    await write(LOST, (await read(LOST)) + gone);
    await write(WAITING, waiting);
  }
  return read(LOST);
}
export const settleLost = () => write(LOST, 0);

/**
 * Browsers write `localStorage` some seconds later, and one that is killed before has forgotten it. So each entry lies in a
 * small database, too, which is read only where the other has nothing.
 */
const NAME = 'tandrel.entries';
const TABLE = 'entries';

const answerOf = <T>(request: IDBRequest<T>) =>
  new Promise<T>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });

let opened: Promise<IDBDatabase> | null = null;
function open() {
  opened ??= new Promise((resolve, reject) => {
    const request = indexedDB.open(NAME, 1);
    request.onupgradeneeded = () => request.result.createObjectStore(TABLE);
    answerOf(request).then(resolve, reject);
  });
  return opened;
}

/** Done when it lies on the disk. */
async function change(edit: (table: IDBObjectStore) => unknown) {
  const turn = (await open()).transaction(TABLE, 'readwrite', { durability: 'strict' });
  edit(turn.objectStore(TABLE));
  await new Promise((resolve, reject) => {
    turn.oncomplete = resolve;
    turn.onabort = () => reject(turn.error);
  });
}

/** A browser that allows no databases has the one copy. */
const quietly = <T>(work: () => Promise<T>) => work().catch(() => null);

export const lasting = {
  /** What is known without a wait. */
  peek: (entry: string) => localStorage.getItem(entry),
  async read(entry: string): Promise<string | null> {
    const known = localStorage.getItem(entry);
    if (known !== null) return known;
    const copy = await quietly(async () =>
      answerOf<string | undefined>((await open()).transaction(TABLE).objectStore(TABLE).get(entry)),
    );
    // Somebody may have written it meanwhile.
    if (copy && localStorage.getItem(entry) === null) localStorage.setItem(entry, copy);
    return localStorage.getItem(entry);
  },
  async write(entry: string, text: string) {
    localStorage.setItem(entry, text);
    await quietly(() => change(table => table.put(text, entry)));
  },
  async remove(entry: string) {
    localStorage.removeItem(entry);
    await quietly(() => change(table => table.delete(entry)));
  },
};

import { statSync } from 'node:fs';
import { renewFeeds } from './rest/feed';
import type { Records } from './rest/records';
import type { Store } from './store';

/**
 * A copy that is put back takes the shop to an earlier day, but not its devices. What they have seen since must neither
 * pass for what the cloud has now, nor an order that they remember for the next one. A copy is another file, which its
 * number on the disk tells.
 */
export function noticeCopy(store: Store, records: Records) {
  if (store.memory) return;
  const { ino } = statSync(store.name);
  if (store.prepare('SELECT inode FROM whereabouts').pluck().get() === ino) return;
  records.atomically(() => {
    store.exec(`
      DELETE FROM whereabouts;
      UPDATE changes SET count = abs(random() % 1000000000000) WHERE collection = '';
      UPDATE sqlite_sequence SET seq = seq + 1000000 WHERE name = 'records' AND EXISTS (SELECT 1 FROM records);`);
    store.prepare('INSERT INTO whereabouts VALUES (?)').run(ino);
    renewFeeds(records);
  });
}

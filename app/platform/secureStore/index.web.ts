import type { SecureStore } from './contract';
import { lasting } from './lasting';

const entry = (key: string) => `tandrel.secure.${key}`;

/** A browser has no safe for secrets: an entry of its own that nothing copies anywhere is the best there is. */
export const secureStore: SecureStore = {
  read: key => lasting.read(entry(key)),
  write: (key, value) => lasting.write(entry(key), value),
  remove: key => lasting.remove(entry(key)),
};

import type { SecureStore } from './contract';

const entry = (key: string) => `tandrel.secure.${key}`;

/** A browser has no safe for secrets: an entry of its own that nothing copies anywhere is the best there is. */
export const secureStore: SecureStore = {
  read: async key => localStorage.getItem(entry(key)),
  write: async (key, value) => localStorage.setItem(entry(key), value),
  remove: async key => localStorage.removeItem(entry(key)),
};

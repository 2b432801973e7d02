/** Entries by what they have in common, groups and entries in the order in which they come. */
export function groupBy<Entry, Key>(entries: readonly Entry[], keyOf: (entry: Entry) => Key) {
  const groups = new Map<Key, Entry[]>();
  for (const entry of entries) {
    const key = keyOf(entry);
    groups.get(key)?.push(entry) ?? groups.set(key, [entry]);
  }
  return groups;
}

/** Reads no further than it has to. */
export function firstMatches<T>(list: Iterable<T>, matches: (entry: T) => boolean, most: number): T[] {
  const found: T[] = [];
  for (const entry of list) {
    if (found.length >= most) break;
    if (matches(entry)) found.push(entry);
  }
  return found;
}

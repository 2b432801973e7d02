const running = new Map<string, Promise<unknown>>();

/** Runs one operation at a time under a key; whoever asks meanwhile gets the same outcome. Nothing is kept afterwards. */
export function coalesceByKey<T>(key: string, operation: () => Promise<T>): Promise<T> {
  const shared = running.get(key) as Promise<T> | undefined;
  if (shared) return shared;
  const started = (async () => operation())().finally(() => running.delete(key));
  running.set(key, started);
  return started;
}

let nameOfNext: string | null = null;

/**
 * Runs something whose first write, if it sends that at once, gets this key. Whoever repeats it after a lost answer gets
 * that answer, and makes no second record.
 */
export function nameWrite<Result>(key: string, run: () => Result): Result {
  nameOfNext = key;
  try {
    return run();
  } finally {
    nameOfNext = null;
  }
}

/** For the write that is sent now, and for no other. */
export function takeName() {
  const name = nameOfNext;
  nameOfNext = null;
  return name;
}

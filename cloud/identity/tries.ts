import { Refusal } from '../http';

/** Bounds how often a secret may be guessed within a while. A restart forgives. */
export class Tries {
  private readonly counts = new Map<string, { count: number; until: number }>();

  constructor(
    private readonly most: number,
    private readonly whileMs: number,
  ) {}

  /** Counts a try before it is checked, or tries sent together would all pass. */
  count(key: string) {
    const now = Date.now();
    // The oldest stand first.
    for (const [old, { until }] of this.counts) {
      if (until > now) break;
      this.counts.delete(old);
    }
    const { count, until } = this.counts.get(key) ?? { count: 0, until: now + this.whileMs };
    if (count >= this.most) throw new Refusal(429, 'auth/too-many-requests', 'Too many tries: wait a while');
    this.counts.set(key, { count: count + 1, until });
  }

  /** A right try was no guess; the wrong ones before it stay, or one's own secret would buy new guesses. */
  forgive(key: string) {
    const known = this.counts.get(key);
    if (known) known.count--;
  }
}

interface Bounds {
  each: number;
  all: number;
  whileMs: number;
}

/**
 * Bounds how often strangers try at somebody's door without locking her out: each place has tries of its own, and all
 * together have more. A device that she has used before counts for itself.
 */
export class Guesses {
  private readonly each: Tries;
  private readonly all: Tries;

  constructor({ each, all, whileMs }: Bounds) {
    this.each = new Tries(each, whileMs);
    this.all = new Tries(all, whileMs);
  }

  /** Answers how a right try is taken back. */
  count(door: string, place: string, isHers = false): () => void {
    const counted: [Tries, string][] = isHers ? [] : [[this.all, door]];
    counted.push([this.each, `${door} ${place}`]);
    for (const [tries, key] of counted) tries.count(key);
    return () => {
      for (const [tries, key] of counted) tries.forgive(key);
    };
  }
}

const FREE = 5;
const FIRST_MS = 30_000;
const LONGEST_MS = 60 * 60_000;

interface Waiting {
  wrong: number;
  /** When the last try was. */
  at: number;
  until: number;
}

/**
 * Lets somebody mistype a few times, and then wait: twice as long after each further wrong try. Each hour forgives one, or a
 * till at which people mistype now and then would be shut some day.
 */
export class GrowingWaits {
  private readonly known = new Map<string, Waiting>();

  /** Counts a try before it is checked, or tries sent together would all pass. */
  count(key: string) {
    const now = Date.now();
    const { wrong, at, until } = this.known.get(key) ?? { wrong: 0, at: now, until: 0 };
    if (until > now) throw new Refusal(429, 'auth/too-many-requests', 'Too many tries: wait a while');
    const count = Math.max(0, wrong - (now - at) / LONGEST_MS) + 1;
    const over = Math.ceil(count) - FREE;
    const wait = over < 0 ? 0 : Math.min(LONGEST_MS, FIRST_MS * 2 ** over);
    this.known.set(key, { wrong: count, at: now, until: now + wait });
  }

  /** It was right. What was wrong before it still counts, or one's own secret would buy new guesses. */
  forgive(key: string) {
    const known = this.known.get(key);
    if (known) this.known.set(key, { ...known, wrong: known.wrong - 1, until: 0 });
  }
}

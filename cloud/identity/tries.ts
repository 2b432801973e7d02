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

import { sanitizeTerm } from '@/foundation/format/names';
import { sleep } from '@/foundation/requests';

/** How long the screen may wait for its next turn. */
const TURN_MS = 8;

/** What a search reads of each record, worked out once: with thousands of them that takes longer than a keystroke may. */
export class SearchWords<Item extends object> {
  private readonly known = new WeakMap<Item, string>();
  private preparing: readonly Item[] | null = null;

  constructor(private readonly read: (item: Item) => string) {}

  private of(item: Item) {
    let words = this.known.get(item);
    if (words === undefined) this.known.set(item, (words = sanitizeTerm(this.read(item))));
    return words;
  }

  /** Reads ahead in short steps, while the screen goes on answering. */
  async prepare(items: readonly Item[]) {
    this.preparing = items;
    let began = performance.now();
    for (const item of items) {
      this.of(item);
      if (performance.now() - began < TURN_MS) continue;
      await sleep(0);
      if (this.preparing !== items) return;
      began = performance.now();
    }
  }

  find(items: readonly Item[], text: string, most = Number.POSITIVE_INFINITY): Item[] {
    const wanted = sanitizeTerm(text);
    const found: Item[] = [];
    for (const item of items) {
      if (found.length >= most) break;
      if (this.of(item).includes(wanted)) found.push(item);
    }
    return found;
  }
}

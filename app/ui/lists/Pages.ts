/** Why records are awaited; each has a mark of its own on the screen. */
export type Wait = 'first' | 'search' | 'refresh' | 'next';

export interface Identified {
  id: unknown;
}

interface PagesHost<Item> {
  ask(from: number, limit: number): Promise<Item[]>;
  /** Something is to be drawn anew. */
  changed(): void;
  failed(failure: unknown, wait: Wait): void;
}

/** After a full page, so that a list that is flung to its end does not ask for everything at once. */
const PAUSE_MS = 1000;

/** Records as they arrive, all at once or page by page. Only the newest answer counts, and none after `release`. */
export class Pages<Item extends Identified> {
  /** None before the first answer. */
  items: Item[] | null = null;
  waiting: Wait | null = null;
  /** What could not be loaded last. */
  missing: Wait | null = null;
  /** There is no later page. */
  complete = false;

  private turn: object | null = null;
  private paused = false;
  /** The end was reached during the pause. */
  private wanted = false;
  private renewing = false;
  private stale = false;
  /** What has changed since the last question: its answer may be older. */
  private since: ((items: Item[]) => Item[])[] = [];
  private pause?: ReturnType<typeof setTimeout>;

  constructor(
    private readonly host: PagesHost<Item>,
    /** Everything comes in one answer unless given. */
    private readonly size = Number.POSITIVE_INFINITY,
  ) {}

  load = async (wait: Wait = 'first') => {
    const turn = {};
    this.turn = turn;
    this.endPause();
    this.waiting = wait;
    this.missing = null;
    this.since = [];
    this.host.changed();
    const isNext = wait === 'next';
    try {
      const page = await this.host.ask(isNext ? (this.items?.length ?? 0) : 0, this.size);
      if (this.turn !== turn) return;
      this.complete = page.length < this.size;
      const before = isNext ? (this.items ?? []) : [];
      // What was added meanwhile has pushed some into the next page that were here already.
      const known = new Set(before.map(({ id }) => id));
      const items = [...before, ...page.filter(({ id }) => !known.has(id))];
      this.items = this.since.reduce((edited, edit) => edit(edited), items);
      if (!this.complete) this.beginPause();
    } catch (failure) {
      if (this.turn !== turn) return;
      this.missing = wait;
      this.host.failed(failure, wait);
    }
    this.waiting = null;
    this.host.changed();
  };

  /** Something has changed that is not here: asks anew, once for however many changes come meanwhile. */
  renew = async () => {
    this.stale = true;
    if (this.renewing) return;
    this.renewing = true;
    while (this.stale) {
      this.stale = false;
      await this.load('refresh');
    }
    this.renewing = false;
  };

  /** More may have come that belongs here. A full page stays: somebody may be about to press a row. */
  fill = () => {
    if (this.items && this.items.length < this.size) this.renew();
  };

  /** Somebody has come near the end. */
  next = () => {
    if (this.complete || this.waiting || !this.items) return;
    if (this.paused) this.wanted = true;
    else this.load('next');
  };

  private beginPause() {
    this.paused = true;
    this.pause = setTimeout(() => {
      const { wanted } = this;
      this.endPause();
      if (wanted) this.next();
    }, PAUSE_MS);
  }

  private endPause() {
    clearTimeout(this.pause);
    this.paused = false;
    this.wanted = false;
  }

  has = ({ id }: Identified) => !!this.items?.some(item => item.id === id);

  /** Changes the records that are here, and those that are on their way. */
  change(edit: (items: Item[]) => Item[]) {
    if (this.waiting) this.since.push(edit);
    if (this.items) this.set(edit(this.items));
  }

  /** Replaces the record of that id. Where all records are here, a new one joins the end. */
  put(changed: Item) {
    const isWhole = this.size === Number.POSITIVE_INFINITY;
    this.change(items => {
      if (items.some(({ id }) => id === changed.id))
        return items.map(item => (item.id === changed.id ? changed : item));
      return isWhole ? [...items, changed] : items;
    });
  }

  drop({ id }: Identified) {
    this.change(items => items.filter(item => item.id !== id));
  }

  set(items: Item[]) {
    this.items = items;
    this.host.changed();
  }

  release() {
    this.turn = null;
    this.stale = false;
    this.endPause();
  }
}

import type { OrderProduct } from '@/models/orders/OrderProduct';
import { type Lines, quantitiesOf } from './lines';

type Change = (lines: Lines) => OrderProduct[];

/** A burst of taps reaches the caller once, this long after the last one. */
const SYNC_MS = 180;

/**
 * The lines that a picker shows: the caller's, with the changes made here and not handed over yet. When the caller's lines
 * change meanwhile, those changes are made again on the new ones, so neither side undoes the other.
 */
export class PickerLines {
  current: Lines = [];
  private pending: Change[] = [];
  private quantities = new Map<number, number>();
  private watchers = new Set<() => void>();
  private timer: ReturnType<typeof setTimeout> | undefined;

  /** `isLive` says whether changes are handed over by themselves, or wait for `flush`. */
  constructor(
    private readonly send: (lines: OrderProduct[]) => void,
    private readonly isLive: () => boolean,
  ) {}

  change(change: Change) {
    this.pending.push(change);
    this.show(change(this.current));
    if (!this.isLive()) return;
    clearTimeout(this.timer);
    this.timer = setTimeout(this.flush, SYNC_MS);
  }

  /** The caller's lines, as they are now. Nothing is sent back. */
  follow(lines: Lines) {
    this.show(this.pending.reduce((current, change) => change(current), lines));
  }

  /** The caller holds these lines, which include the changes made here. */
  settle(lines: Lines) {
    clearTimeout(this.timer);
    this.pending = [];
    this.show(lines);
  }

  hasChanges() {
    return this.pending.length > 0;
  }

  /** Hands over what has changed. */
  flush = () => {
    if (!this.pending.length) return;
    this.settle(this.current);
    this.send([...this.current]);
  };

  quantityOf(itemId: number | null) {
    return this.quantities.get(Number(itemId)) ?? 0;
  }

  /** Called after every change, so that a cell can redraw itself and no other. Returns how to stop. */
  watch = (watcher: () => void) => {
    this.watchers.add(watcher);
    return () => {
      this.watchers.delete(watcher);
    };
  };

  private show(lines: Lines) {
    this.current = lines;
    this.quantities = quantitiesOf(lines);
    for (const watcher of this.watchers) watcher();
  }
}

import type { Statement } from 'better-sqlite3';
import { dayIn, momentIn } from '@/foundation/format/clock';
import type { Store } from '../store';
import type { OwnerPath } from './records';

/** For which time somebody asks. Both ends count. */
export interface Period {
  from: string;
  to: string;
}

export const EVER: Period = { from: '', to: '9999' };

/** What the sums of a day are made of: by `createdAt`, by the order that a record belongs to, and by the visits of that. */
const SUMMED = ['orders', 'transactions', 'services', 'order-refunds', 'inventories'];
/** No clock moves by more than that within a day. */
const LONGEST_DAY_MS = 26 * 60 * 60 * 1000;
/** So long a till may wait for figures. */
const TURN_MS = 20;

const DAY_MS = 24 * 60 * 60 * 1000;
/** Engines take their time to tell when a day begins somewhere, and all figures ask for the same ones. */
const starts = new Map<string, string>();
function startOf(timeZone: string, day: number): string {
  const name = `${timeZone} ${day}`;
  let start = starts.get(name);
  if (!start) starts.set(name, (start = momentIn(timeZone, day * DAY_MS).toISOString()));
  return start;
}

/** What days come to, kept for each account until something changes about one of them. */
export class KeptDays {
  /** Of days that are not over, until anything is sold: one look at the figures needs them several times. */
  private readonly soFar = new Map<string, string>();

  constructor(
    private readonly store: Store,
    private readonly prepared: (sql: string) => Statement,
  ) {}

  /**
   * What `work` makes of each day of a period, as the clocks of a place count them. It works once for each, and the result is
   * kept under this name, which says all that it depends on; null keeps nothing. Between two days others have their turn.
   */
  async each<Sum>(
    owner: OwnerPath,
    name: string | null,
    { from, to }: Period,
    timeZone: string,
    work: (day: Period, date: string) => Sum,
  ) {
    const kept = this.read(owner, name, from, to);
    const today = startOf(timeZone, dayIn(timeZone, new Date()));
    const sums: Sum[] = [];
    let fresh: [Period, Sum][] = [];
    let turnEnds = performance.now() + TURN_MS;
    let count = dayIn(timeZone, new Date(from));
    for (let start = startOf(timeZone, count), next = start; start <= to; start = next, count++) {
      next = startOf(timeZone, count + 1);
      const day = { from: start, to: new Date(Date.parse(next) - 1).toISOString() };
      const isWhole = day.from >= from && day.to <= to;
      const key = `${owner} ${name} ${day.from}`;
      const known = isWhole && (kept.get(day.from + day.to) ?? this.soFar.get(key));
      if (known) sums.push(JSON.parse(known));
      else {
        const part = { from: day.from < from ? from : day.from, to: day.to > to ? to : day.to };
        const sum = work(part, new Date(count * DAY_MS).toISOString().slice(0, 10));
        sums.push(sum);
        if (name && isWhole && day.to < today) fresh.push([day, sum]);
        else if (name && isWhole) this.soFar.set(key, JSON.stringify(sum));
      }
      // Whoever has asked goes on with all days at once, so others come first.
      if (performance.now() < turnEnds && next <= to) continue;
      // Before others change anything.
      if (name && fresh.length) this.keep(owner, name, fresh);
      fresh = [];
      await new Promise(setImmediate);
      turnEnds = performance.now() + TURN_MS;
    }
    return sums;
  }

  /** What a record was part of is worked out anew. */
  forget(collection: string, owner: OwnerPath, row: Record<string, any>, before: Record<string, any> = {}) {
    if (!SUMMED.includes(collection)) return;
    this.soFar.clear();
    const orderId = collection === 'orders' ? row.id : row.orderId;
    const dates = [
      row.createdAt,
      row.reservationDate,
      before.reservationDate,
      ...(orderId ? this.datesOf(orderId) : []),
    ];
    for (const date of new Set(dates)) {
      const at = new Date(date as string);
      if (!date || Number.isNaN(at.getTime())) continue;
      const earliest = new Date(at.getTime() - LONGEST_DAY_MS).toISOString();
      const sql = 'DELETE FROM kept_days WHERE owner = ? AND start > ? AND start <= ? AND end >= ?';
      this.prepared(sql).run(owner, earliest, at.toISOString(), at.toISOString());
    }
  }

  /** When an order was made, and for when its visits are. */
  private datesOf(orderId: number): unknown[] {
    const sql = `
      SELECT json_extract(json, '$.createdAt') FROM records WHERE id = @orderId
      UNION ALL SELECT json_extract(json, '$.reservationDate') FROM records INDEXED BY records_by_order
        WHERE collection = 'services' AND json_extract(json, '$.orderId') = @orderId`;
    return this.prepared(sql).pluck().all({ orderId });
  }

  private read(owner: OwnerPath, name: string | null, from: string, to: string): Map<string, string> {
    // A shop that moves to another time zone has other days.
    const sql = 'SELECT start || end, json FROM kept_days WHERE owner = ? AND name = ? AND start >= ? AND start <= ?';
    return new Map(this.prepared(sql).raw().all(owner, name, from, to) as [string, string][]);
  }

  /** All at once: each write by itself takes as long as the work that it spares. */
  private keep(owner: OwnerPath, name: string, days: readonly [Period, unknown][]) {
    const sql = 'INSERT OR REPLACE INTO kept_days (owner, name, start, end, json) VALUES (?, ?, ?, ?, ?)';
    const write = this.prepared(sql);
    this.store.transaction(() => {
      for (const [{ from, to }, sum] of days) write.run(owner, name, from, to, JSON.stringify(sum));
    })();
  }
}

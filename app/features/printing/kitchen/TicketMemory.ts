import { error } from '@/foundation/logs/errors';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { readPrinter } from '../printers';
import type { TicketKey } from '../queue/Outbox';
import type { Detail } from './details';

/** More tickets than any kitchen has in hand. */
const KEPT = 200;

interface Told {
  order: number;
  printer: string;
  /** How to reach it again, should the order no longer say so. */
  record: object;
  details: Detail[];
  isCanceled: boolean;
}

const isOf =
  ({ orderId, printer }: TicketKey) =>
  (one: Told) =>
    one.order === orderId && one.printer === printer;

/** What each kitchen printer has been told of the latest orders, so that nothing is cooked twice. */
export class TicketMemory {
  /** A ticket after the other; the last one of an order and printer says what is known there. */
  private told: Told[] = [];
  private loading: Promise<void> | null = null;

  load = () => (this.loading ??= this.restore());

  private async restore() {
    try {
      const stored = await DatabaseManager.getInstance().getPreference(ApplicationPreference.KITCHEN_TICKETS);
      this.told = JSON.parse(stored ?? '[]');
    } catch (failure) {
      error('TicketMemory/restore', failure);
    }
  }

  find = (ticket: TicketKey) => this.told.findLast(isOf(ticket)) ?? null;

  /** Every printer that has a ticket of this order. */
  printersOf(orderId: number) {
    const last = new Map(this.told.filter(({ order }) => order === orderId).map(one => [one.printer, one]));
    return [...last.values()].flatMap(one => (one.details.length ? (readPrinter(one.record) ?? []) : []));
  }

  /** In mind only: it is written down once the ticket itself is, for a forgotten one is worse than one told twice. */
  keep({ orderId, printer }: TicketKey, news: Pick<Told, 'record' | 'details' | 'isCanceled'>) {
    this.told = [...this.told, { order: orderId, printer, ...news }].slice(-KEPT);
  }

  /** The last ticket was thrown away before anybody could read it; those before it still hold. */
  forget = (ticket: TicketKey) => {
    const at = this.told.findLastIndex(isOf(ticket));
    if (at >= 0) this.told.splice(at, 1);
    return this.save();
  };

  save = () =>
    DatabaseManager.getInstance().setPreference(ApplicationPreference.KITCHEN_TICKETS, JSON.stringify(this.told));
}

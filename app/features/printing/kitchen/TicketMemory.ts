import { ApplicationPreference } from '@/foundation/ApplicationPreference';
import { DatabaseManager } from '@/foundation/DatabaseManager';
import { error } from '@/foundation/errors';
import type { TicketKey } from '../Outbox';
import { readPrinter } from '../printers';
import type { Detail } from './details';

/** More orders than any kitchen has in hand. */
const KEPT_ORDERS = 200;

interface Told {
  order: number;
  printer: string;
  /** How to reach it again, should the order no longer say so. */
  record: object;
  details: Detail[];
  isCanceled: boolean;
}

/** What each kitchen printer has been told of the latest orders, so that nothing is cooked twice. */
export class TicketMemory {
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

  find = ({ orderId, printer }: TicketKey) =>
    this.told.find(one => one.order === orderId && one.printer === printer) ?? null;

  /** Every printer that has a ticket of this order. */
  printersOf = (orderId: number) =>
    this.told.flatMap(one => (one.order === orderId && one.details.length ? (readPrinter(one.record) ?? []) : []));

  /** In mind only: it is written down once the ticket itself is, for a forgotten one is worse than one told twice. */
  keep({ orderId, printer }: TicketKey, news: Pick<Told, 'record' | 'details' | 'isCanceled'>) {
    const others = this.told.filter(one => one.order !== orderId || one.printer !== printer);
    this.told = [...others, { order: orderId, printer, ...news }].slice(-KEPT_ORDERS);
  }

  /** The ticket was thrown away before anybody could read it. */
  forget = ({ orderId, printer }: TicketKey) => {
    this.told = this.told.filter(one => one.order !== orderId || one.printer !== printer);
    return this.save();
  };

  save = () =>
    DatabaseManager.getInstance().setPreference(ApplicationPreference.KITCHEN_TICKETS, JSON.stringify(this.told));
}

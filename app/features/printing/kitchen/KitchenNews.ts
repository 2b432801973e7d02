import { ConnectionManager } from '@/api/ConnectionManager';
import { KitchenApi, type TicketOutcome } from '@/api/kitchen';
import { isRefused } from '@/foundation/attempts';
import { error } from '@/foundation/logs/errors';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import type { KitchenTicket } from '@/models/orders/KitchenTicket';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { Turns } from '../queue/Turns';

/** What became of a ticket. Its order has no number while it waits for the network. */
interface News {
  orderId: number | null;
  ticket: KitchenTicket;
  outcome: TicketOutcome;
}

const KEPT = 200;

/** What became of the tickets that this device has printed, as long as their orders do not say so. */
export class KitchenNews {
  private unsaid: News[] = [];
  private loading: Promise<void> | null = null;
  private turns = new Turns();
  /** The orders that sales without a network have become, by their tickets. */
  private joined = new Map<string, number>();
  /** Hears of orders of which a printer has more to read by now. */
  onMore: (orderId: number) => void = () => {};

  load = () => (this.loading ??= this.restore());

  private async restore() {
    try {
      const stored = await DatabaseManager.getInstance().getPreference(ApplicationPreference.KITCHEN_MESSAGES);
      for (const { orderId = null, ticket, outcome = 'printed', after } of JSON.parse(stored ?? '[]'))
        if (ticket) this.unsaid.push({ orderId, ticket: { after, ...ticket }, outcome });
    } catch (failure) {
      error('KitchenNews/restore', failure);
    }
  }

  /** What this device knows better than the order says. */
  outcomeOf = ({ id }: KitchenTicket) => this.unsaid.find(({ ticket }) => ticket.id === id)?.outcome ?? null;

  /** Whether an order does not say of its tickets what this device knows. */
  isBehind = (orderId: number) => this.unsaid.some(one => one.orderId === orderId);

  orderOf = (ticket: KitchenTicket) => this.joined.get(ticket.id) ?? null;

  /** It is on the disk when this resolves, and the cloud hears it as soon as it can. */
  async tell(order: number | null, ticket: KitchenTicket, outcome: TicketOutcome) {
    await this.load();
    const orderId = order ?? this.orderOf(ticket);
    const others = this.unsaid.filter(one => one.ticket.id !== ticket.id);
    // What has failed without a network concerns nobody else.
    const isNews = orderId !== null || outcome !== 'failed';
    this.unsaid = isNews ? [...others, { orderId, ticket, outcome }].slice(-KEPT) : others;
    await this.save();
    await this.catchUp();
  }

  /** A sale without a network has become an order, which knows by now what was told before; without one nobody asks. */
  async join(tickets: readonly KitchenTicket[], orderId: number | null) {
    await this.load();
    if (orderId) for (const { id } of tickets) this.joined.set(id, orderId);
    const isOf = ({ ticket }: News) => tickets.some(({ id }) => id === ticket.id);
    this.unsaid = this.unsaid.flatMap(one => (!isOf(one) ? one : orderId ? { ...one, orderId } : []));
    await this.save();
    await this.catchUp();
  }

  catchUp = () =>
    this.turns.take('cloud', async () => {
      await this.load();
      for (const one of this.unsaid) {
        if (!one.orderId) continue;
        if (!(await this.send(one.orderId, one))) break;
        this.unsaid = this.unsaid.filter(other => other !== one);
        await this.save();
      }
    });

  /** Whether the cloud has heard it, or never will. */
  private async send(orderId: number, { ticket, outcome }: News): Promise<boolean> {
    const userId = ApplicationManager.getInstance().getUser()?.id;
    try {
      const client = ConnectionManager.getInstance(KitchenApi);
      const isDue = await client.settleKitchenTicket(userId, orderId, ticket, outcome);
      if (isDue && outcome === 'printed') this.onMore(orderId);
      return true;
    } catch (failure) {
      error('KitchenNews/send', failure);
      return isRefused(failure);
    }
  }

  private async save() {
    const store = DatabaseManager.getInstance();
    if (this.unsaid.length)
      await store.setPreference(ApplicationPreference.KITCHEN_MESSAGES, JSON.stringify(this.unsaid));
    else await store.removePreference(ApplicationPreference.KITCHEN_MESSAGES);
  }
}

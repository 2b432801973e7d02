import { ConnectionManager } from '@/api/ConnectionManager';
import { KitchenApi } from '@/api/kitchen';
import { isRefused } from '@/foundation/attempts';
import { error } from '@/foundation/logs/errors';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import type { KitchenTicket } from '@/models/orders/KitchenTicket';
import type { Order } from '@/models/orders/Order';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { TicketKey } from '../queue/Outbox';
import { Turns } from '../queue/Turns';

/** What the cloud has to hear of an order: a ticket after another one, or one that nobody will read. */
type Message = { orderId: number } & ({ ticket: KitchenTicket; after: string | null } | { dropped: string });

const KEPT = 200;

/**
 * What the kitchen's printers have been told. The order itself says so to every device; this one keeps what it has heard
 * last, and what the cloud could not be told yet.
 */
export class KitchenMemory {
  private heard = new Map<number, readonly KitchenTicket[]>();
  private unsaid: Message[] = [];
  private loading: Promise<void> | null = null;
  private turns = new Turns();

  private load = () => (this.loading ??= this.restore());

  private async restore() {
    try {
      const stored = await DatabaseManager.getInstance().getPreference(ApplicationPreference.KITCHEN_MESSAGES);
      this.unsaid = JSON.parse(stored ?? '[]');
    } catch (failure) {
      error('KitchenMemory/restore', failure);
    }
  }

  /** Everything that is known to have been told of an order, oldest first. */
  ticketsOf({ id, kitchenTickets }: Order): readonly KitchenTicket[] {
    const heard = this.heard.get(id ?? 0) ?? [];
    return [...heard, ...(kitchenTickets ?? []).filter(one => heard.every(other => other.id !== one.id))];
  }

  /**
   * Takes a ticket down before it is printed, and answers all of the order. When another device has told that printer
   * something since, it is not among them. Without the cloud it is: a kitchen that hears something twice is better off
   * than one that never does.
   */
  add = (orderId: number, ticket: KitchenTicket, after: string | null) => this.tell({ orderId, ticket, after });

  /** The ticket was thrown away before anybody could read it; those before it still hold. */
  remove = ({ orderId, id }: TicketKey) => this.tell({ orderId, dropped: id });

  private async tell(message: Message): Promise<readonly KitchenTicket[]> {
    await this.load();
    this.unsaid = [...this.unsaid, message].slice(-KEPT);
    await this.catchUp();
    return this.heard.get(message.orderId) ?? [];
  }

  /** Tells the cloud what it has not heard, in order. */
  catchUp = () =>
    this.turns.take('cloud', async () => {
      await this.load();
      const settled = new Set<Message>();
      let isReached = true;
      for (const message of this.unsaid) {
        if (isReached) isReached = await this.send(message);
        else this.assume(message);
        if (isReached) settled.add(message);
      }
      this.unsaid = this.unsaid.filter(message => !settled.has(message));
      await this.save();
    });

  /** Whether the cloud has heard it, or never will. */
  private async send(message: Message): Promise<boolean> {
    const { orderId } = message;
    const userId = ApplicationManager.getInstance().getUser()?.id;
    const client = ConnectionManager.getInstance(KitchenApi);
    try {
      const tickets =
        'ticket' in message
          ? await client.addKitchenTicket(userId, orderId, message.ticket, message.after)
          : await client.removeKitchenTicket(userId, orderId, message.dropped);
      this.heard.set(orderId, tickets);
      return true;
    } catch (failure) {
      error('KitchenMemory/send', failure);
      this.assume(message);
      return isRefused(failure);
    }
  }

  /** For as long as the cloud cannot say how it is. */
  private assume(message: Message) {
    const tickets = this.heard.get(message.orderId) ?? [];
    if ('dropped' in message)
      this.heard.set(
        message.orderId,
        tickets.filter(({ id }) => id !== message.dropped),
      );
    else if (!tickets.includes(message.ticket)) this.heard.set(message.orderId, [...tickets, message.ticket]);
  }

  private async save() {
    const store = DatabaseManager.getInstance();
    if (this.unsaid.length)
      await store.setPreference(ApplicationPreference.KITCHEN_MESSAGES, JSON.stringify(this.unsaid));
    else await store.removePreference(ApplicationPreference.KITCHEN_MESSAGES);
  }
}

import type { KitchenTicket } from '@/models/orders/KitchenTicket';
import { ApiCore, type Id } from './core/ApiCore';
import { at } from './core/address';
import { url } from './urls/orders';

/** The cooks wait meanwhile. */
const patience = { timeout: 3_000 };

const readTickets = (answer: any): KitchenTicket[] => answer?.kitchenTickets ?? [];

/** What the kitchen's printers have been told, for all devices that work on an order. */
export class KitchenApi extends ApiCore {
  /**
   * Takes down a ticket that follows the one with the id `after`. When another device has told that printer something
   * since, the ticket is not among those answered.
   */
  addKitchenTicket(userId: Id, orderId: Id, ticket: KitchenTicket, after: string | null) {
    return this.post(at(url.ORDER_KITCHEN_TICKETS, { userId, orderId }), { ticket, after }, readTickets, patience);
  }

  /** For a ticket that nobody will read. */
  removeKitchenTicket(userId: Id, orderId: Id, ticketId: string) {
    return this.delete(at(url.ORDER_KITCHEN_TICKET, { userId, orderId, ticketId }), readTickets, patience);
  }
}

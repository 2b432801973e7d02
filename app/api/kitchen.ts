import type { KitchenTicket } from '@/models/orders/KitchenTicket';
import { Order } from '@/models/orders/Order';
import { ApiCore, type Id } from './core/ApiCore';
import { at } from './core/address';
import { url } from './urls/orders';

/** The cooks wait meanwhile. */
const patience = { timeout: 3_000 };

/** What became of a ticket. `failed` also takes back that it was printed. */
export type TicketOutcome = 'printed' | 'failed' | 'dropped';

/** What a device may print now: nobody else does for a while. */
export interface TakenTickets {
  /** As it is now; null where nothing is left to print. */
  order: Order | null;
  tickets: KitchenTicket[];
  /** Another device is about to print something of it. */
  isBusy: boolean;
}

function readTaken({ order, printers = [], isBusy = false }: any): TakenTickets {
  const read = order ? new Order().deserialize(order) : null;
  const isMine = ({ dueSince, printer }: KitchenTicket) => !!dueSince && printers.includes(printer);
  return { order: read, tickets: read?.kitchenTickets?.filter(isMine) ?? [], isBusy };
}

/** What the kitchen's printers must still be told of an order, for all devices that work on it. */
export class KitchenApi extends ApiCore {
  /** What is due at all printers; or what has become of a ticket that this device holds. */
  takeKitchenTickets(userId: Id, orderId: Id, held?: KitchenTicket) {
    return this.post(at(url.ORDER_KITCHEN_TICKETS, { userId, orderId }), { held }, readTaken, patience);
  }

  /** Answers whether the printer has more to read by now. */
  settleKitchenTicket(userId: Id, orderId: Id, ticket: KitchenTicket, outcome: TicketOutcome): Promise<boolean> {
    const read = (answer: any) => answer?.isDue === true;
    return this.put(at(url.ORDER_KITCHEN_TICKETS, { userId, orderId }), { ticket, outcome }, read, patience);
  }
}

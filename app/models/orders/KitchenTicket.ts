interface NamedQuantity {
  name: string;
  quantity: number;
}

/** One line to produce, as the kitchen is told of it. */
export interface KitchenLine {
  /** Names the line wherever it goes, also before the server has seen it. */
  reference?: string | null;
  orderProductId?: number | null;
  serviceItemId?: number | null;
  subscriptionSubscriberId?: number | null;
  name: string;
  quantity: number;
  modifiers: NamedQuantity[];
  notes: string | null;
  /** For when it is wanted; null at once. Tickets of earlier releases do not say. */
  wantedAt?: string | null;
}

/**
 * What one printer has been told of an order, or must still be told. The order carries its tickets, so that whoever works
 * on it prints what is due, and nobody prints it twice.
 */
export interface KitchenTicket {
  id: string;
  /** The printer that the items' tags name, wherever it stands today. */
  printer: string;
  lines: KitchenLine[];
  /** The note of the whole order. */
  notes: string | null;
  /** The table to which it goes; none where guests don't sit, or nobody has taken it down. */
  place?: string | null;
  isCanceled: boolean;
  /** Since when it waits for its paper; none once that has been printed. */
  dueSince?: string | null;
  /** What the printer had been told before. */
  after?: string | null;
  /** When a device took it on: others leave it alone for as long as that may take. */
  takenAt?: string | null;
  /** Somebody wants no paper of it; what changes later is told all the same. */
  isDropped?: boolean | null;
  /** The device that was to print it has not turned to it: it comes out at the counter. */
  isReturned?: boolean | null;
  /** Its printer has stopped over it, as one without paper does. */
  isStuck?: boolean | null;
  /** The team has been told that its printer does not answer. */
  isReported?: boolean | null;
}

export interface NamedQuantity {
  name: string;
  quantity: number;
}

/** One line to produce, as the kitchen is told of it. */
export interface KitchenLine {
  orderProductId?: number | null;
  serviceItemId?: number | null;
  subscriptionSubscriberId?: number | null;
  name: string;
  quantity: number;
  modifiers: NamedQuantity[];
  notes: string | null;
}

/** What one printer was told of an order: the last ticket says what is known there. */
export interface KitchenTicket {
  /** Made once by the device that prints it, so that a repeated message is no second ticket. */
  id: string;
  /** The printer that the items' tags name, wherever it stands today. */
  printer: string;
  lines: KitchenLine[];
  /** The note of the whole order. */
  notes: string | null;
  isCanceled: boolean;
  /** When the order came to be as it is told here. */
  at: string | null;
}

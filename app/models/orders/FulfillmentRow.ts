type Moment = string | Date | null;
type Quantity = number | string | null;

/** A line of an order that is prepared or handed over later. */
export interface FulfillmentItem {
  id: number;
  name: string | null;
  quantity?: Quantity;
  fulfilledQuantity?: Quantity;
  status?: string | null;
  startedAt?: Moment;
  expectedCompletionAt?: Moment;
  completedAt?: Moment;
  assignedToId?: number | null;
  assignedName?: string | null;
}

/** How an order reaches its customer, who picks it up or gets it brought. */
export interface FulfillmentDelivery {
  id: number;
  method: 'delivery' | 'pickup';
  status?: string | null;
  scheduling?: string | null;
  expectedDeliveryAt?: Moment;
  assignedToId?: number | null;
  assignedName?: string | null;
  addressId?: number | null;
  address?: string | null;
  latitude?: number | null;
  longitude?: number | null;
  notes?: string | null;
}

/** An order on its way to the customer, as the lists of them show it. It is sent and kept as plain data. */
export interface FulfillmentRow {
  orderId: number;
  orderSequence?: string | number | null;
  /** Whose addresses can be chosen; none for somebody without a name. */
  customerId?: number | null;
  customerName?: string | null;
  createdAt?: Moment;
  /** Of the whole order. */
  status?: string | null;
  scheduling?: string | null;
  expectedCompletionAt?: Moment;
  items?: FulfillmentItem[] | null;
  delivery?: FulfillmentDelivery | null;
}

import { type CustomerDisplayRecord, CustomerDisplayState } from '@/models/devices/CustomerDisplay';

// When a display gives up an order that nobody goes on with.

export const CUSTOMER_DISPLAY_ORDERING_IDLE_DEFAULT_MINUTES = 10;
const MINUTE_MS = 60_000;

/** Null when the order stays for as long as the till wants. */
export function resolveCustomerDisplayOrderingIdleMs(value: unknown): number | null {
  const minutes = Number.parseInt(String(value ?? ''), 10);
  if (minutes === 0) return null;
  return (minutes > 0 ? minutes : CUSTOMER_DISPLAY_ORDERING_IDLE_DEFAULT_MINUTES) * MINUTE_MS;
}

interface Lines {
  products?: unknown[] | null;
  services?: unknown[] | null;
}

const { ORDERING, PAYMENT_SUCCESS } = CustomerDisplayState;

/** While the till takes the order, or thanks for its money, and there is something in it. */
export const isCustomerDisplayOrderingIdleEligible = ({ state, order }: Partial<CustomerDisplayRecord>) => {
  const { products, services } = (order ?? {}) as Lines;
  return (state === ORDERING || state === PAYMENT_SUCCESS) && !!(products?.length || services?.length);
};

import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import type { Order } from '@/models/Order';

export const log = (event: string, data?: unknown) => opsLog(LogAction.ORDER, event, data);

/** What the log needs of an order: whole ones are hundreds of kilobytes, full of people's data. */
export const outlineOf = (order: Order | null) =>
  order && {
    id: order.id,
    behavior: order.behavior,
    type: order.type,
    services: order.getServiceCount(),
    products: order.getProductsCount(),
    discounts: order.relatedDiscounts?.length ?? 0,
    total: order.total,
    currency: order.currency,
  };

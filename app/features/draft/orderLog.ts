import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import type { Order } from '@/models/orders/Order';
import type { OrderInProgress } from './OrderInProgress';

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

const nameOf = (record: { id: number | null } | null) => record && { id: record.id };

/** Writes to the log what the order in progress stands at. */
export function dump({ business, user, requestUser, services, orderType, currency, currentService }: OrderInProgress) {
  log('dump');
  log('dump_business', { business: nameOf(business) });
  log('dump_user', { user: nameOf(user) });
  log('dump_request_user', { requestUser: nameOf(requestUser) });
  log('dump_services', { services: services.map(({ id, reference, status }) => ({ id, reference, status })) });
  log('dump_order_type', { orderType });
  log('dump_currency', { currency });
  log('dump_current_service', { currentService: currentService?.reference ?? null });
}

/*
 * Turns each status change into an entry with the attributes of that status and the time of the
 * change, in the order given, and lists them.
 */
import { getOrderStatusAttributes } from '@/foundation/captions/orderAttributes';
import type { OrderStatusChange } from '@/models/orders/OrderStatusChange';
import HistoryList from '@/ui/lists/HistoryList';

/** How the order has come to where it stands. */
const OrderHistory = ({ changes }: { changes: readonly OrderStatusChange[] }) => (
  <HistoryList
    entries={changes.map(({ orderStatus, createdAt }) => ({ ...getOrderStatusAttributes(orderStatus), createdAt }))}
  />
);
export default OrderHistory;

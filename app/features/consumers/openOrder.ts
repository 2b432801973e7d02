import type { Order } from '@/models/orders/Order';
import { type Navigation, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';

/** All about an order, with what can still be done. */
export const openOrder = (navigation: Navigation, order: Order) =>
  navigate(navigation, Screens.ORDER_DETAIL, { orderId: order.id! });

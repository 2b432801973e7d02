/*
 * Gives the text, color and icon for the status of an order's refund. A status without a row of
 * its own gets the last argument, so it reads as no refund status yet, with an amber clock, and
 * not as a failure.
 */
import { order } from '@/foundation/texts/orders/order';
import { OrderRefundStatus } from '@/models/orders/OrderRefund';
import { refund } from '../texts/refund';
import { captionsOf } from './displayAttributes';

const { attributes } = captionsOf(order, refund);

/** Where a refund stands, on screen and on paper. */
export const getOrderRefundStatusAttributes = attributes(
  () => ({
    [OrderRefundStatus.COMPLETED]: ['order_refund_status_completed', 'positive', 'check'],
    [OrderRefundStatus.PARTIAL]: ['order_refund_status_partial', 'aux01', 'progress-clock'],
    [OrderRefundStatus.FAILED]: ['order_refund_status_failed', 'destructive', 'close'],
    [OrderRefundStatus.CANCELED]: ['refund_canceled', 'iconMuted', 'cancel'],
  }),
  ['order_refund_status_none', 'channelAmber', 'clock-outline'],
);

import { ConnectionManager } from '@/api/ConnectionManager';
import { findLost, isOpen } from '@/api/core/once';
import { DisplaysApi } from '@/api/displays';
import { nameOfHandOver } from '@/features/payments/displays/hostPayment';
import { PaymentManager } from '@/features/payments/PaymentManager';
import type { Order } from '@/models/orders/Order';

// An amount that was handed to another device belongs to that device, until it has said how it ended. The order says so to
// every till; while the answer of the cloud is missing, this one remembers that it has asked.

/** Whether a device may have been asked of which nobody here has heard; asks the cloud, and fails without it. */
export const findLostHandOver = async (order: Order) =>
  (await findLost(ConnectionManager.getInstance(DisplaysApi), nameOfHandOver(order))) !== null;

/** Whether another device takes the money of this order, as far as it is known here. */
export const isElsewhere = ({ collector }: Order) =>
  !!collector && !PaymentManager.getInstance().isServing(collector.request);
export const mayBeElsewhere = async (order: Order) => isElsewhere(order) || isOpen(nameOfHandOver(order));

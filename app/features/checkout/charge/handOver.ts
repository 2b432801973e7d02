import { ConnectionManager } from '@/api/ConnectionManager';
import { findLost, isOpen, once } from '@/api/core/once';
import { DisplaysApi, type PaymentDeviceRecord } from '@/api/displays';
import type { TipInput } from '@/api/tips';
import { PaymentManager } from '@/features/payments/PaymentManager';
import type { Order } from '@/models/orders/Order';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

// An amount that was handed to another device belongs to that device, until it has said how it ended. The order says so to
// every till; while the answer of the cloud is missing, this one remembers that it has asked.

const client = () => ConnectionManager.getInstance(DisplaysApi);
const nameOf = ({ id }: Order) => `handover of order ${id}`;

/** What is paid there: the order, or one bill of it, with the tips that the customer has given already. */
interface Handed {
  billId?: number | null;
  tips?: readonly TipInput[];
}

/** Resolves when the device has turned to it. */
export const handOver = (order: Order, { id, name, isDisplay }: PaymentDeviceRecord, { billId, tips }: Handed = {}) =>
  once(client(), nameOf(order), { name }, keyed => {
    const businessId = ApplicationManager.getInstance().getBusiness()?.id;
    return isDisplay
      ? keyed.processOrderAtDisplay(businessId, id, order.id, billId, tips)
      : keyed.processOrderRemote(businessId, id, order.id);
  });

/** Whether a device may have been asked of which nobody here has heard; asks the cloud, and fails without it. */
export const findLostHandOver = async (order: Order) => (await findLost(client(), nameOf(order))) !== null;

/** Whether another device takes the money of this order, as far as it is known here. */
export const isElsewhere = ({ collector }: Order) =>
  !!collector && !PaymentManager.getInstance().isServing(collector.request);
export const mayBeElsewhere = async (order: Order) => isElsewhere(order) || isOpen(nameOf(order));

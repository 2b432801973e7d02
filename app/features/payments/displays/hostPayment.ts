import { ConnectionManager } from '@/api/ConnectionManager';
import { once } from '@/api/core/once';
import { DisplaysApi, type PaymentDeviceRecord } from '@/api/displays';
import type { TipInput } from '@/api/tips';
import { error } from '@/foundation/logs/errors';
import { session } from '@/foundation/session';
import type { RemoteRequest } from '@/models/devices/CustomerDisplay';
import type { Collector } from '@/models/orders/Collector';
import type { Order } from '@/models/orders/Order';
import type { Workstation } from '@/models/workstations/Workstation';
import { backend } from '@/platform/backend';

// A payment that a till has handed to another device. The request in that device's document is the whole session: it says
// who takes the money, what the customer does, and how it ended, and outlasts a restart on either side.

export type HostProgress = Pick<RemoteRequest, 'status' | 'step' | 'isCharged' | 'isCalledOff'>;

interface Ends {
  onProgress(progress: HostProgress): void;
  /** `wantsCash`: the customer pays so at the till. */
  onCompleted(isPaid: boolean, wantsCash: boolean): void;
}

/** What is paid there: the order, or one bill of it, with the tips that the customer has given already. */
interface Handed {
  billId?: number | null;
  tips?: readonly TipInput[];
  /** What stays to be paid in another way. */
  leaves?: number;
}

const OPEN: unknown[] = ['none', 'pending'];

export const nameOfHandOver = ({ id }: Order) => `handover of order ${id}`;

/** Resolves when the device has turned to it. */
export const sendCustomerDisplayOrderForPayment = (
  order: Order,
  { id, name, isDisplay }: PaymentDeviceRecord,
  { billId, tips, leaves }: Handed = {},
) =>
  once(ConnectionManager.getInstance(DisplaysApi), nameOfHandOver(order), { name }, keyed => {
    const businessId = session().getOwner()?.businessId;
    return isDisplay
      ? keyed.processOrderAtDisplay(businessId, id, order.id, billId, tips, leaves)
      : keyed.processOrderRemote(businessId, id, order.id);
  });

/** A kiosk takes the money of its customer itself, in the same way. */
export const takeKioskPayment = async (order: Order, { id, name }: Workstation): Promise<RemoteRequest> => {
  const client = ConnectionManager.getInstance(DisplaysApi);
  const businessId = session().getOwner()?.businessId;
  const { answer } = await once(client, nameOfHandOver(order), { name }, keyed =>
    keyed.processOrderAtKiosk(businessId, Number(id), order.id),
  );
  return answer;
};

/** Hears of the payment until the answer is called, also of one that was handed over before a restart. */
export const followHostPayment = ({ request }: Collector, { onProgress, onCompleted }: Ends) =>
  backend.documents.listen(
    request,
    ({ data }) => {
      const { status, step, isCharged, isCalledOff } = (data ?? {}) as HostProgress;
      if (OPEN.includes(status)) onProgress({ status, step, isCharged, isCalledOff });
      else onCompleted(status === 'completed', step === 'cash');
    },
    failure => error('PaymentManager/followHostPayment', failure),
  );

/** Hears how it ends, also when whoever was to pay has gone. */
export function awaitHostPayment(collector: Collector, onEnded: (isPaid: boolean) => void) {
  const stop = followHostPayment(collector, {
    onProgress: () => {},
    onCompleted: isPaid => {
      // What has ended before may be told before there is anything to stop.
      setTimeout(() => stop());
      onEnded(isPaid);
    },
  });
}

/** Answers whether the device can hear of it. */
const tell = ({ request }: Collector, change: Partial<RemoteRequest>) =>
  backend.documents.update(request, { ...change }).then(
    () => true,
    failure => {
      error('PaymentManager/cancelHostPaymentSession', failure);
      return false;
    },
  );

/** Asks for it back. The device stops its terminal first: a card may be paying at this very moment. */
export const cancelHostPaymentSession = (collector: Collector) => tell(collector, { isCalledOff: true });

/** For a device whose terminal cannot say it. */
export const tellWhetherCharged = (collector: Collector, isCharged: boolean) => tell(collector, { isCharged });

/** For a device that never answers. Only somebody who has looked at it can know that nobody has paid there. */
export const endHostPaymentUnheard = (collector: Collector) => tell(collector, { status: 'canceled' });

import { error } from '@/foundation/logs/errors';
import { isForCashier, type RemoteRequest } from '@/models/devices/CustomerDisplay';

/** How soon it is looked at again while neither the terminal nor the cashier has said what became of the card. */
const LOOK_AGAIN_MS = 30_000;

/** Answers whether the order is paid; fails while a card may have paid for it. */
export type SettleLeft = (orderId: number, isCharged: boolean | null) => Promise<boolean>;

/**
 * Payments at a kiosk of which nobody there can say whether the card was charged. The customer waits at the counter with
 * her number, the cashier is asked, and the next one orders meanwhile.
 */
export class LeftPayments {
  /** By the request, with the next look at it. */
  private readonly known = new Map<string, { orderId: number; look?: ReturnType<typeof setTimeout> }>();
  settle: SettleLeft = async () => Promise.reject(new Error('Nobody settles payments here'));

  constructor(private readonly end: (request: RemoteRequest, isPaid: boolean) => Promise<unknown>) {}

  /** Also one of before a restart: its question stands there still. */
  has = ({ id, workstationId, step }: RemoteRequest) => this.known.has(id) || (!!workstationId && isForCashier(step));
  hasOrder = (orderId: number | null) => [...this.known.values()].some(one => one.orderId === orderId);

  async take(request: RemoteRequest) {
    const { id, orderId, isCharged = null } = request;
    if (!orderId) return;
    clearTimeout(this.known.get(id)?.look);
    const own = { orderId, look: setTimeout(() => this.take(request), LOOK_AGAIN_MS) };
    this.known.set(id, own);
    try {
      const isPaid = await this.settle(orderId, isCharged);
      if (this.known.get(id) !== own) return;
      clearTimeout(own.look);
      await this.end(request, isPaid);
      this.known.delete(id);
    } catch (failure) {
      error('PaymentManager/leftPayments', failure);
    }
  }

  release() {
    for (const { look } of this.known.values()) clearTimeout(look);
    this.known.clear();
  }
}

import type { TenderInput } from '@/api/payments';
import type { TipInput } from '@/api/tips';
import type { CustomerDisplayRecord, CustomerDisplayState } from '@/models/devices/CustomerDisplay';
import type { Order } from '@/models/orders/Order';
import type { OrderPaymentBill } from '@/models/orders/OrderPaymentBill';
import type { OrderTotals } from '@/models/orders/OrderTotals';

export interface CustomerDisplayUpdate {
  /** Null releases the display. */
  order: Order | null;
  state: CustomerDisplayState;
  orderPaymentBill?: OrderPaymentBill | null;
  orderTips?: readonly TipInput[] | null;
  orderTotals?: OrderTotals | null;
  tenders?: readonly TenderInput[] | null;
  allowPayAtCounter?: boolean | null;
  noInteractiveOptions?: object | null;
}

type Report = (display: Partial<CustomerDisplayRecord>) => void;

/**
 * The session between a till and the display that faces its customer. No display can be bound to a till yet, so there is
 * nobody to tell anything, and a payment cannot be handed over.
 */
export class DisplaySession {
  getCustomerDisplayState = (): CustomerDisplayState | null => null;

  sendCustomerDisplayOrderUpdate = async (_update: CustomerDisplayUpdate): Promise<void> => {};

  sendCustomerDisplayOrderForPayment = async (
    _order: Order,
    _state: CustomerDisplayState,
    _onProgress: Report,
    _onCompletion: Report,
    _orderPaymentBill?: OrderPaymentBill | null,
    _orderTips?: readonly TipInput[] | null,
    _orderTotals?: OrderTotals | null,
    _noInteractiveOptions?: object | null,
    _tenders?: readonly TenderInput[] | null,
    _allowPayAtCounter?: boolean | null,
  ): Promise<void> => {
    throw new Error('no customer display is bound to this device');
  };

  updateOrderFromCustomerAction = async (
    _order: Order | null,
    _state: CustomerDisplayState,
    _tenders: readonly TenderInput[],
    _noInteractiveOptions: object | null,
    _orderTips: readonly TipInput[] | null,
  ): Promise<void> => {};

  clearOrderResolvers = (): void => {};
}

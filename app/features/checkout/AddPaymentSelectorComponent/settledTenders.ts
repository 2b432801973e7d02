import { ConnectionManager } from '@/api/ConnectionManager';
import { PaymentsApi } from '@/api/payments';
import type { Order } from '@/models/orders/Order';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { TenderSheetRequest } from '../charge/tenderSheet';

const userId = () => ApplicationManager.getInstance().getUser()?.id;

export const payByGiftCard = (request: TenderSheetRequest, value: number): Promise<Order> =>
  ConnectionManager.getInstance(PaymentsApi).giftCardPaymentReceived(
    userId(),
    request.order.id,
    value,
    request.order.cashDiscount === true,
    request.skippedTotal,
    request.tips,
    request.platformCard?.id,
    request.paymentBillId,
  );

export const payByClientCredit = (
  request: TenderSheetRequest,
  value: number,
  signatureBase64: string | null,
): Promise<Order> =>
  ConnectionManager.getInstance(PaymentsApi).clientCreditPaymentReceived(
    userId(),
    request.order.id,
    value,
    request.order.cashDiscount === true,
    request.skippedTotal,
    request.tips,
    request.creditProfileId,
    request.paymentBillId,
    signatureBase64,
  );

/*
 * Pays an order by gift card or by client credit and returns the order as it stands afterwards.
 * Both functions describe the attempt to payOnce and leave it to call the client through the
 * callback they pass.
 */
import { PaymentManager } from '@/features/payments/PaymentManager';
import type { Order } from '@/models/orders/Order';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { payOnce } from '../charge/payOnce';
import type { OrderTenderRequest } from '../charge/tenderSheet';

const userId = () => ApplicationManager.getInstance().getUser()?.id;
/**
 * No change is ever given here: a value of 25 is described as 25 received and 0 change.
 */
const attemptOf = ({ paymentBillId }: OrderTenderRequest, amount: number) => ({
  billId: paymentBillId ?? null,
  received: { amount, change: 0 },
});

export async function payByGiftCard(request: OrderTenderRequest, value: number): Promise<Order> {
  // The request ID is read when the callback runs, not beforehand. Arguments go by position, and a
  // cash discount that is not set is sent as false.
  const paid = await payOnce(request.order, attemptOf(request, value), client =>
    client.giftCardPaymentReceived(
      userId(),
      request.order.id,
      value,
      request.order.cashDiscount === true,
      request.skippedTotal,
      request.tips,
      request.platformCard?.id,
      request.paymentBillId,
      PaymentManager.getInstance().getPaymentRequestId(),
    ),
  );
  return paid.order;
}

/**
 * Differs from the gift card in sending the credit profile and the signature, which is null when
 * there is none.
 */
export async function payByClientCredit(
  request: OrderTenderRequest,
  value: number,
  signatureBase64: string | null,
): Promise<Order> {
  const paid = await payOnce(request.order, attemptOf(request, value), client =>
    client.clientCreditPaymentReceived(
      userId(),
      request.order.id,
      value,
      request.order.cashDiscount === true,
      request.skippedTotal,
      request.tips,
      request.creditProfileId,
      request.paymentBillId,
      signatureBase64,
      PaymentManager.getInstance().getPaymentRequestId(),
    ),
  );
  return paid.order;
}

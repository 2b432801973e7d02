/*
 * Tells that an order has been overpaid and by how much. The order names the amount and the
 * payment to return it from, and pressing the notice opens that payment with a refund preselected.
 */
import { formatAmount } from '@/foundation/format/money';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import type { Order } from '@/models/orders/Order';
import { TransactionType } from '@/models/payments/Transaction';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { type Navigation, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import NoticeStrip from '@/ui/parts/NoticeStrip';

const texts = textsOf(orderRecords);

interface OverpaidNoticeProps {
  order: Order;
  navigation: Navigation;
}

/** More was paid than it costs by now: the payment that gives it back opens with that amount, for whoever may do so. */
export const OverpaidNotice = ({ order, navigation }: OverpaidNoticeProps) => {
  const { moneyBack, currency } = order;
  const payment = order.transactions?.find(({ id }) => id === moneyBack?.transactionId);
  // Both are needed: without the payment among the order's transactions there would be nothing to
  // open.
  if (!moneyBack || !payment) return null;
  // Whoever lacks the screen or the permission to cancel orders still sees the notice, but cannot
  // press it.
  const mayRefund =
    canOpen(Screens.TRANSACTION_DETAIL) &&
    ApplicationManager.getInstance().hasProfessionalPermission(BusinessRolePermissionsEnum.ORDER_CANCEL);
  // The payment travels in serialized form, together with the kind of transaction to begin.
  const refund = {
    transactionSerialized: payment.getSerialized(),
    requestedTransactionType: TransactionType.REFUND,
  };
  return (
    <NoticeStrip
      icon="cash-refund"
      text={fillText(texts.order_overpaid, { amount: formatAmount(currency, moneyBack.amount) })}
      onPress={mayRefund ? () => navigate(navigation, Screens.TRANSACTION_DETAIL, refund) : undefined}
      testID="order-detail-overpaid"
    />
  );
};

import { textsOf } from '@/foundation/texts/Localization';
import { refund as refundTexts } from '@/foundation/texts/refund';
import type { Order } from '@/models/orders/Order';
import type { OrderRefund } from '@/models/orders/OrderRefund';
import { type Navigation, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import Section from '@/ui/parts/Section';
import OrderRefundCellComponent from './OrderRefundCellComponent';
import { writeRefund } from './refundActs';

const texts = textsOf(refundTexts);

interface RefundsProps {
  order: Order;
  refunds: readonly OrderRefund[];
  navigation: Navigation;
}

const openRefund = ({ order, navigation }: RefundsProps, refund: OrderRefund) =>
  navigate(navigation, Screens.ORDER_REFUND_DETAIL, {
    orderRefundJson: writeRefund(refund),
    orderSerialized: order.getSerialized(),
  });

/** What has come back of an order, on its page. */
export const RefundsSection = (props: RefundsProps) => {
  const { refunds } = props;
  const open = (refund: OrderRefund) => openRefund(props, refund);
  const active = refunds.filter(refund => refund.isActive());
  if (!active.length) return null;
  return (
    <Section title={texts.refund_several}>
      {active.map(refund => (
        <OrderRefundCellComponent key={refund.id} orderRefund={refund} onPress={open} testID="order-refund" />
      ))}
    </Section>
  );
};

/** Where the page of the order is not at hand: what its customer still has to get back. */
export const owedRefundActions = (props: RefundsProps) =>
  props.refunds
    .filter(refund => refund.hasOutstanding())
    .map(refund => ({
      title: texts.refund_pay_out,
      icon: 'cash-refund',
      onPress: () => openRefund(props, refund),
    }));

/** In the menu of an order, for those who may give money back while something of it is left. */
export const refundItemsAction = ({ order, refunds, navigation }: RefundsProps) => ({
  title: texts.refund_items,
  icon: 'cash-refund',
  onPress: () =>
    navigate(navigation, Screens.REFUND_SELECT_PRODUCTS, {
      orderSerialized: order.getSerialized(),
      orderRefundsSerialized: JSON.stringify(refunds),
      currency: order.currency,
    }),
});

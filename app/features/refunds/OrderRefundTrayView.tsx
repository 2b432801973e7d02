/*
 * Lists the refunds of an owner page by page and leads to one of them or to a new one without a
 * sale. The base class is given the pieces: page fetches a slice, day makes the heading, and row
 * builds the cell. Everything that leaves the list goes through open, where null stands for a new
 * refund. An existing refund travels to its page as text in the params.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { TransactionsApi } from '@/api/transactions';
import { getPrettyDateForTitle } from '@/foundation/format/dates';
import { inShop } from '@/foundation/format/shopDays';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { refund } from '@/foundation/texts/refund';
import type { OrderRefund } from '@/models/orders/OrderRefund';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { PagedList } from '@/ui/archetypes/PagedList';
import { withAppearance } from '@/ui/base/BaseComponent';
import OrderRefundCellComponent from './OrderRefundCellComponent';
import { mayRefund, writeRefund } from './refundActs';

const texts = textsOf(refund);

/** All refunds by item, and the way to one that has no sale. */
class OrderRefundTrayView extends PagedList<OrderRefund> {
  about() {
    return {
      name: 'OrderRefundTrayView',
      title: texts.refund_several,
      testID: 'order-refund-tray',
      empty: texts.refund_none,
      emptyText: texts.refund_none_text,
      icon: 'cash-refund',
      add: texts.refund_without_sale,
      event: 'ORDER_REFUND_CHANGED',
      key: 'orderRefund',
      table: true,
    } as const;
  }

  /**
   * Whoever may not refund can still read the list, but is offered no way to start a refund from
   * it.
   */
  protected override canAdd() {
    return mayRefund();
  }
  protected override hasSearch() {
    return false;
  }

  page({ userId, businessId }: Owner, from: number, limit: number) {
    return ConnectionManager.getInstance(TransactionsApi).retrieveOwnerOrderRefunds(userId, businessId, from, limit);
  }

  protected override day({ createdAt }: OrderRefund) {
    // The creation date passes through inShop just as it does in the cell, so that heading and row
    // reckon the day alike.
    return getPrettyDateForTitle(inShop(createdAt));
  }

  row(orderRefund: OrderRefund) {
    // Hands back a constructed cell, not a JSX element, with its props given straight to the
    // constructor.
    return new OrderRefundCellComponent({ orderRefund, onPress: this.press, testID: 'order-refund-tray-refund' });
  }

  open(orderRefund: OrderRefund | null) {
    const { navigation } = this.props;
    // The screen for refunds without a sale is also where the detail page pays out an existing
    // one, passing it as orderRefundJson. The empty params in the other branch are what marks a
    // new refund.
    if (orderRefund) navigate(navigation, Screens.ORDER_REFUND_DETAIL, { orderRefundJson: writeRefund(orderRefund) });
    else navigate(navigation, Screens.UNREFERENCED_REFUND, {});
  }
}

export default withAppearance(OrderRefundTrayView);

/*
 * Lets somebody pick orders for a merge, or the single order that receives lines of another one.
 * PickerSheet gets its settings from about, its entries from fetch and their look from row. The
 * entries come either from the candidates handed in or, page by page, from the server.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { OrderListsApi } from '@/api/orderLists';
import { formatOrderDisplayLabel } from '@/foundation/format/names';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import { type Order, OrderStatus } from '@/models/orders/Order';
import { orderScope } from '@/shell/session/orderScope';
import { type PickerAbout, type PickerProps, PickerSheet } from '@/ui/archetypes/PickerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import PersonRow from '@/ui/lists/PersonRow';
import { everyOrder, searchQuery } from './orderQuery';
import { canRearrange } from './orderRules';

const texts = textsOf(orderRecords);

interface MergeProps extends PickerProps {
  /** The order that takes the others in. */
  target: Order;
  /** Those of its table, in place of all that are open. */
  candidates?: readonly Order[];
  /** Asks for the one order that gets lines of this one. */
  isDestination?: boolean;
}

/**
 * Limits the server query to these two statuses; candidates are not checked against them.
 */
const OPEN = [OrderStatus.REQUESTED, OrderStatus.IN_PROGRESS];

/** Chooses the open orders that become part of another one, or the one that takes some of its lines. */
class OrderMergeSelectorComponent extends PickerSheet<Order, MergeProps> {
  /**
   * isDestination switches the title, the test id and whether several orders can be chosen; where
   * the entries come from does not depend on it.
   */
  about(): PickerAbout {
    return {
      name: 'OrderMergeSelectorComponent',
      title: this.props.isDestination ? texts.order_send_target : texts.order_merge,
      empty: texts.order_merge_empty,
      icon: 'call-merge',
      event: 'ORDER_CHANGED',
      testID: this.props.isDestination ? 'order-send-target' : 'order-merge',
      several: !this.props.isDestination,
      pageSize: 25,
    };
  }

  async fetch(_owner: Owner, search: string, from: number, limit: number) {
    const { candidates } = this.props;
    // The candidates are given out whole as the first page, and any later page is empty so that
    // they do not appear twice. An empty search matches all of them. They skip the filter at the
    // end, so whoever passes them settles which orders may be chosen.
    if (candidates) return from ? [] : candidates.filter(order => this.words(order).includes(search.trim()));
    const { userId, businessId } = orderScope();
    // A blank search uses the query for every order. Status and page are spread last, so they hold
    // whatever the search query contains.
    const query = { ...(search.trim() ? searchQuery(search) : everyOrder), orderStatuses: OPEN, from, limit };
    const client = ConnectionManager.getInstance(OrderListsApi);
    const found = await (businessId
      ? client.retrieveBusinessOrders(businessId, query)
      : client.retrieveUserOrders(userId, query));
    // The target may be open itself and would then be found as well, so it is taken out here, as
    // are orders that canRearrange refuses. This happens after the page was fetched: 25 orders
    // with the target among them give at most 24 rows.
    return found.filter(order => order.id !== this.props.target.id && canRearrange(order));
  }

  row(order: Order, choice: { selected: boolean; onPress: () => void }) {
    return new PersonRow({
      id: order.id,
      name: order.getGuestName(),
      text: `${texts.word_order} ${formatOrderDisplayLabel(order)} · ${order.getPrettyAmount()}`,
      picture: order.getCustomerImage(),
      ...choice,
      testID: `${this.about().testID}-order`,
    });
  }

  /**
   * The text that a search among the candidates is matched against: the same guest name and order
   * label that the row shows.
   */
  words = (order: Order) => `${order.getGuestName()} ${formatOrderDisplayLabel(order)}`;
}

export default withAppearance(OrderMergeSelectorComponent);

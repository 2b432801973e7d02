/*
 * Lists the customer's open orders together with finished ones that still have something to pay.
 * fetch puts two questions at once, joins the answers, filters and sorts them, and sections draws
 * a ticket for each order. Changes by colleagues and changed services of a listed order make it
 * load again quietly.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { type OrderListQuery, OrderListsApi } from '@/api/orderLists';
import { followColleagues } from '@/features/orders/followColleagues';
import { EventType } from '@/foundation/EventManager';
import { finding } from '@/foundation/texts/consumers/finding';
import { textsOf } from '@/foundation/texts/Localization';
import { type Order, OrderPaymentStatus, OrderStatus } from '@/models/orders/Order';
import type { Service } from '@/models/orders/Service';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { Overview } from '@/ui/archetypes/Overview';
import { withAppearance } from '@/ui/base/BaseComponent';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import OrderCustomerComponent from './OrderCustomerComponent';
import { openOrder } from './openOrder';
import { isOngoing, soonestFirst } from './visit';

const texts = textsOf(finding);
/** Nobody awaits more at a time. */
const MOST = 50;
const TICKET = { marginTop: 24 };

/** All visits and orders that are not yet done and paid, the soonest first. */
class CustomerOngoingOrdersView extends Overview<Order[]> {
  about() {
    return {
      name: 'CustomerOngoingOrdersView',
      title: texts.ongoing_orders_title,
      testID: 'customer-ongoing-orders',
      event: EventType.ORDER_CHANGED,
    };
  }

  override componentDidMount() {
    super.componentDidMount();
    // The result of followColleagues goes into releases, next to what the base class set up just
    // before.
    this.releases.add(followColleagues(() => this.loadData(true)));
    this.listen(EventType.SERVICE_CHANGED, this.handleOnServiceChange);
  }

  async fetch() {
    // Null when nobody is signed in; the question is still put, with null for the user.
    const me = ApplicationManager.getInstance().getUser()?.id ?? null;
    // The limit stands after the spread, so it wins over one in the query. It counts for each
    // question, so two of them ask for up to 100 orders in all.
    const find = (query: OrderListQuery) =>
      ConnectionManager.getInstance(OrderListsApi).retrieveRequestedOrders(me, { ...query, limit: MOST });
    // Two questions are needed because the payment status matters only for completed orders; a
    // requested one belongs here whether paid or not.
    const [open, unpaid] = await Promise.all([
      find({ orderStatuses: [OrderStatus.REQUESTED, OrderStatus.IN_PROGRESS] }),
      find({
        orderStatuses: [OrderStatus.COMPLETED],
        paymentStatuses: [OrderPaymentStatus.PENDING, OrderPaymentStatus.PARTIAL],
      }),
    ]);
    // isOngoing has the last word over both answers, and the sorting comes after the joining, so
    // unpaid and open orders mix by time.
    return soonestFirst([...open, ...unpaid].filter(isOngoing));
  }

  private handleOnServiceChange = ({ orderId }: Service) => {
    // A service of an order that is not on the list is ignored, and so is one that comes before
    // the first answer.
    if (this.state.data?.some(({ id }) => id === orderId)) this.loadData(true);
  };

  sections(orders: Order[]) {
    if (!orders.length)
      return [
        {
          body: (
            <InfoCardComponent
              icon="format-list-text"
              title={texts.ongoing_orders_empty}
              subtitle={texts.ongoing_orders_empty_text}
              testID="customer-ongoing-orders-refresh"
            />
          ),
        },
      ];
    // The order's id is part of the testID, so each ticket can be told apart.
    return orders.map(order => ({
      body: (
        <OrderCustomerComponent
          order={order}
          onPress={one => openOrder(this.props.navigation, one)}
          style={TICKET}
          testID={`customer-ongoing-orders-${order.id}`}
        />
      ),
    }));
  }
}

export default withAppearance(CustomerOngoingOrdersView);

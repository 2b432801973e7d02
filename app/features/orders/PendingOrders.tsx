/*
 * Loads the orders that wait for a decision and shows them as a horizontal strip of cards, with a
 * link that turns the sort order. Pages holds the orders and gets them through ask, which reads
 * the scope and the direction at the time of the request. Events then keep the list current: a
 * decided or hidden order is dropped, a known one is updated, an unknown one leads to a reload.
 * When the strip appears or vanishes, the redraw goes through the move prop, because the rows
 * below shift with it.
 */
import { Text, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { OrderListsApi } from '@/api/orderLists';
import { EventType } from '@/foundation/EventManager';
import { formatOrderDateWithHour } from '@/foundation/format/dates';
import { formatOrderDisplayLabel } from '@/foundation/format/names';
import { error } from '@/foundation/logs/errors';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import { type Order, OrderState } from '@/models/orders/Order';
import { orderScope } from '@/shell/session/orderScope';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import { Touchable } from '@/ui/controls/Touchable';
import SectionActionHeaderComponent from '@/ui/headers/SectionActionHeaderComponent';
import { HorizontalStrip } from '@/ui/lists/HorizontalStrip';
import { Pages } from '@/ui/lists/Pages';
import { dateOf } from './OrderSimpleComponent';
import OrderTypeSourceBadgeComponent from './OrderTypeSourceBadgeComponent';

const texts = textsOf(orderRecords);

const CARD_WIDTH = 290;
/**
 * The strip is 12 higher than its cards, 144 in all, so both change together.
 */
const CARD_HEIGHT = 132;

const styles = (colors: Palette) => ({
  strip: { height: CARD_HEIGHT + 12 },
  content: { gap: 12, paddingHorizontal: 24 },
  card: {
    width: CARD_WIDTH,
    height: CARD_HEIGHT,
    gap: 4,
    padding: 16,
    backgroundColor: colors.secondaryContent,
    borderWidth: 1,
    borderColor: colors.borderContent,
    borderRadius: 8,
  },
  name: { fontFamily: FontFamily.bold, fontSize: 16, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
  end: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  /** By transfer, as the customer says: somebody has to look at it. */
  paid: { flexShrink: 1, fontFamily: FontFamily.medium, color: colors.secondaryAccent },
});

interface PendingOrdersProps {
  onPress: (order: Order) => void;
  /** Waits with what moves the rows below. */
  move: (run: () => void) => void;
}

interface State {
  direction: 'asc' | 'desc';
}

/** Orders that customers have sent, and that somebody has to accept or decline. Without any it takes no room. */
class PendingOrders extends ManagedComponent<PendingOrdersProps, State> {
  override state: State = { direction: 'desc' };
  /**
   * Whether the last render drew the strip. render writes it and the changed callback compares
   * with it.
   */
  private isShown = false;
  private pages = new Pages<Order>({
    ask: () => this.ask(),
    changed: () => {
      const hasOrders = !!this.pages.items?.length;
      // Going from one order to two keeps the height, so it is drawn at once. Going from none to
      // one, or back, changes the height and is left to move.
      if (hasOrders === this.isShown) this.forceUpdate();
      else this.props.move(() => this.forceUpdate());
    },
    failed: failure => error('OrderTrayListView/loadPendingActionOrders', failure),
  });

  override componentDidMount() {
    this.pages.load();
    this.listen(EventType.ORDER_CHANGED, this.handleOnOrderChange);
    this.listen(EventType.ORDER_HIDDEN, order => this.pages.drop(order));
  }

  /**
   * The pages are released before the base class cleans up.
   */
  override componentWillUnmount() {
    this.pages.release();
    super.componentWillUnmount();
  }

  /**
   * A business in the scope takes precedence, and the user's own orders are asked for just without
   * one.
   */
  private ask() {
    const { userId, businessId } = orderScope();
    const { direction } = this.state;
    const client = ConnectionManager.getInstance(OrderListsApi);
    return businessId
      ? client.retrieveBusinessPendingActionOrders(businessId, direction)
      : client.retrieveUserPendingActionOrders(userId, direction);
  }

  /** Once for however many orders arrive together. */
  reload = () => this.pages.renew();

  /** What has been decided goes at once. */
  handleOnOrderChange = (changed: Order) => {
    // A pending order that is not listed yet is not inserted here: the reload fetches the list
    // anew, and so its place follows the chosen direction.
    if (!changed.isPendingApproval()) this.pages.drop(changed);
    else if (this.pages.has(changed)) this.pages.put(changed);
    else this.reload();
  };

  /**
   * The reload waits for the setState callback, because ask reads the direction from the state.
   * Called right after setState it could still ask with the old one.
   */
  handleOnPressSort = () =>
    this.setState(({ direction }) => ({ direction: direction === 'desc' ? 'asc' : 'desc' }), this.reload);

  /**
   * An arrow function, so that map can call it and still find the styles and props.
   */
  renderCard = (order: Order) => (
    <Touchable
      key={order.id}
      style={this.styles.card}
      onPress={() => this.props.onPress(order)}
      testID="order-tray-pending"
    >
      <Text style={this.styles.name} numberOfLines={1}>
        {order.getGuestName()}
      </Text>
      <Text style={this.styles.text} numberOfLines={1}>
        {[`${texts.word_order} ${formatOrderDisplayLabel(order)}`, order.getPrettyAmount()].join(' · ')}
      </Text>
      <Text style={this.styles.text} numberOfLines={1}>
        {formatOrderDateWithHour(dateOf(order))}
      </Text>
      <View style={this.styles.end}>
        <OrderTypeSourceBadgeComponent type={order.type} source={order.sourceEntity} pos />
        {order.orderState === OrderState.PENDING_ATTACHMENT_APPROVAL && (
          <Text style={[this.styles.text, this.styles.paid]} numberOfLines={1}>
            {texts.order_attachments}
          </Text>
        )}
      </View>
    </Touchable>
  );

  override render() {
    const { direction } = this.state;
    const { items: orders } = this.pages;
    // Has to come before the early return, so that an empty strip is recorded too. Otherwise the
    // next order to arrive would look like a change without a shift.
    this.isShown = !!orders?.length;
    if (!orders?.length) return null;
    return (
      <View>
        <SectionActionHeaderComponent
          title={texts.order_tray_pending_action}
          link={direction === 'desc' ? texts.order_newest_first : texts.order_oldest_first}
          onPress={this.handleOnPressSort}
          style={this.theme.mh24}
          testID="order-tray-pending-sort"
        />
        <HorizontalStrip style={this.styles.strip} contentStyle={this.styles.content}>
          {orders.map(this.renderCard)}
        </HorizontalStrip>
      </View>
    );
  }
}

export default withAppearance(PendingOrders, styles);

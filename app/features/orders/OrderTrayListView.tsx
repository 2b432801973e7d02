/*
 * Shapes the inherited order board into the tray: it adds filters by type and source, a strip of
 * pending orders as the header, and ways to other screens. The two filters live together in the
 * state, where filters shows them and narrow turns them into query fields. An advanced search
 * leaves them alone and opens the order list screen instead. The pending strip loads its own
 * orders, so page has to pass a refresh on to it. Which shortcuts appear, and where, depends on
 * the application focus and the width.
 */
import React from 'react';
import { View } from 'react-native';
import type { Clocker } from '@/features/shifts/clock';
import ShiftPrompt from '@/features/shifts/ShiftPrompt';
import {
  getOrderTypeAttributes,
  getOrderTypeFilterAttributes,
  getSourceEntityFilterAttributes,
} from '@/foundation/captions/orderAttributes';
import { EventType } from '@/foundation/EventManager';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import { OrderType } from '@/models/orders/values';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { canSell } from '@/shell/session/canAdd';
import type { Action } from '@/ui/archetypes/ActionSheet';
import type { FilterValues } from '@/ui/archetypes/FilterSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import ChoicePill from '@/ui/controls/ChoicePill';
import IconButton from '@/ui/controls/IconButton';
import { isPinFocus } from '@/ui/headers/HeaderAvatar';
import { ChoiceChips } from '@/ui/lists/ChoiceChips';
import { OrderBoard, sources } from './OrderBoard';
import { toOrderQuery } from './orderQuery';
import PendingOrders from './PendingOrders';

const texts = textsOf(orderRecords);

const ROW = { flexDirection: 'row', alignItems: 'center', gap: 8, paddingRight: 24 } as const;

/**
 * In both fields null means that nothing was chosen, and noFilter returns just that.
 */
interface Filter {
  type: OrderType | null;
  source: string | null;
}

/** The orders of a working day: what waits for an answer first, then the newest. */
class OrderTrayListView extends OrderBoard<Filter> {
  /**
   * Reaches the strip that header draws, so that page can reload it.
   */
  private pending = React.createRef<InstanceType<typeof PendingOrders>>();

  about() {
    return this.aboutOrders('OrderTrayListView', 'order-tray');
  }

  override componentDidMount() {
    super.componentDidMount();
    // canAdd asks canSell afresh and keeps nothing in the state, so a changed permission needs a
    // forced render to be seen.
    this.listen(EventType.USER_PROFESSIONAL_CAN_ADD_SERVICE_CHANGED, () => this.forceUpdate());
  }

  protected override canAdd() {
    return canSell();
  }
  protected override hasWayBack() {
    return false;
  }
  protected override showsPerson() {
    return isPinFocus();
  }
  protected override noFilter() {
    return { type: null, source: null };
  }
  protected override narrow() {
    // A filter that is not set leaves its key out instead of sending null: type null with source
    // 'x' gives just sourceEntity 'x'.
    const { type, source } = this.state.filter;
    return { ...(type && { type }), ...(source && { sourceEntity: source }) };
  }

  /** What is looked for with several filters is mostly not of today. */
  protected override searchAdvanced(filters: FilterValues) {
    const advancedFilterCount = Object.keys(filters).length;
    // device comes after the spread, so the value from the filters replaces whatever toOrderQuery
    // gives under that key. If it is undefined, JSON.stringify drops it.
    const query = { ...toOrderQuery(filters), device: filters.device };
    const found = { advancedSearchQuerySerialized: JSON.stringify(query), advancedFilterCount };
    // Two filters open the list with a count of 2 and the serialized query. With none the
    // parameters stay empty, although a query was built.
    navigate(this.props.navigation, Screens.ORDER_LIST, advancedFilterCount ? found : {});
  }

  /**
   * The navigation is read once, at construction. The arrow function looks up act when it is
   * called.
   */
  private clocker: Clocker = { navigation: this.props.navigation, act: (tag, run) => this.act(tag, run) };

  /** A till opens here after each PIN. */
  override renderBoard() {
    // Narrower than isTill in getShortcuts: the OPERATION focus counts as a till there, but gets
    // no shift prompt here.
    const isTill = ApplicationManager.getInstance().getApplicationFocus() === ApplicationFocus.POS;
    return (
      <>
        {super.renderBoard()}
        {isTill && <ShiftPrompt from={this.clocker} />}
      </>
    );
  }

  // Where else a day leads -----------------------------------------------------------------------------------------------

  private getShortcuts(): (Action & { icon: string })[] {
    const { navigation } = this.props;
    const application = ApplicationManager.getInstance();
    const focus = application.getApplicationFocus();
    // A device that takes payments for others does nothing else.
    if (focus === ApplicationFocus.PAYMENT) return [];
    const isTill = focus === ApplicationFocus.POS || focus === ApplicationFocus.OPERATION;
    // Gives a list of one or none, so that the spreads below keep their order without gaps. A
    // shortcut needs both: to be meant for this focus, and a screen that can be opened.
    const lead = (isMeant: boolean, screen: Screens, title: string, icon: string) =>
      isMeant && canOpen(screen) ? [{ title, icon, onPress: () => navigate(navigation, screen) }] : [];
    return [
      ...lead(!isTill, Screens.MESSAGES_MANAGER, texts.order_tray_messages, 'message-text-outline'),
      ...lead(
        isTill && application.hasManagementMemberships(),
        Screens.SUBSCRIPTION_SUBSCRIBER_LIST,
        texts.order_tray_memberships,
        'wallet-membership',
      ),
      ...lead(isTill, Screens.CASH_RECONCILIATION_DETAIL, texts.order_tray_cash, 'cash-register'),
    ];
  }

  /** Wide tills have them at hand, everybody else under the dots. */
  protected override buttons() {
    return (
      this.wide &&
      this.getShortcuts().map(({ title, icon, onPress }) => (
        <IconButton key={icon} icon={icon} label={title} onPress={onPress} testID={`order-tray-${icon}`} />
      ))
    );
  }

  protected override menu() {
    const all = {
      title: texts.order_tray_all,
      icon: 'history',
      onPress: () => navigate(this.props.navigation, Screens.ORDER_LIST),
    };
    const isPaymentDevice = ApplicationManager.getInstance().getApplicationFocus() === ApplicationFocus.PAYMENT;
    // The payment focus gets an empty menu, without even the way to all orders. Elsewhere a narrow
    // screen lists the shortcuts before that entry, while a wide one already has them as buttons.
    return isPaymentDevice ? [] : [...(this.wide ? [] : this.getShortcuts()), all];
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  protected override filters() {
    // Built from the enum itself, so a new OrderType gets its chip here without a change, provided
    // getOrderTypeAttributes knows it.
    const choices = Object.values(OrderType).map(value => ({ value, text: getOrderTypeAttributes(value).text }));
    const { type, source } = this.state.filter;
    return (
      <View style={ROW}>
        <ChoiceChips<OrderType | null>
          choices={[{ value: null, text: getOrderTypeFilterAttributes().text }, ...choices]}
          value={type}
          onChange={chosen => this.choose({ type: chosen })}
          style={this.theme.flex_1}
          testID="order-tray-type"
        />
        <ChoicePill
          label={texts.order_search_source}
          choices={[{ value: null, title: getSourceEntityFilterAttributes().text }, ...sources()]}
          value={source}
          onChange={chosen => this.choose({ source: chosen })}
          testID="order-tray-source"
        />
      </View>
    );
  }

  protected override header() {
    return <PendingOrders ref={this.pending} onPress={this.press} move={this.move} />;
  }

  /** Whoever pulls the list down means the whole page. */
  override page(owner: Owner, from: number, limit: number) {
    // The strip has pages of its own and would keep its old orders while the list renews. The
    // check on 'refresh' keeps other page requests from reloading it too. The ref is null as long
    // as no strip is mounted.
    if (this.pages.waiting === 'refresh') this.pending.current?.reload();
    return super.page(owner, from, limit);
  }
}

export default withAppearance(OrderTrayListView);

import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { type OrderListQuery, OrderListsApi } from '@/api/orderLists';
import { type AskForDevices, deviceFilter } from '@/features/documents/deviceFilter';
import ShareLinkQRComponent from '@/features/documents/ShareLinkQRComponent';
import { OrderManager } from '@/features/draft/OrderManager';
import { saleScreen } from '@/features/draft/saleScreen';
import { PrinterManager } from '@/features/printing/PrinterManager';
import { getOrderStatusAttributes, getSourceEntityFilterAttributes } from '@/foundation/captions/orderAttributes';
import { type EventAction, EventType } from '@/foundation/EventManager';
import { getPrettyDateForTitle } from '@/foundation/format/dates';
import { formatOrderDisplayLabel } from '@/foundation/format/names';
import { inShop } from '@/foundation/format/shopDays';
import { type Owner, session } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import { tab } from '@/foundation/texts/tab';
import { type Order, OrderStatus, SOURCE_ENTITY_POS_FILTER, SourceEntity } from '@/models/orders/Order';
import { backend } from '@/platform/backend';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { orderScope } from '@/shell/session/orderScope';
import ActionSheet from '@/ui/archetypes/ActionSheet';
import type { FilterField } from '@/ui/archetypes/FilterSheet';
import type { ListAbout } from '@/ui/archetypes/ListScreen';
import { PagedList } from '@/ui/archetypes/PagedList';
import { isLiteFocus } from '@/ui/base/LitePalette';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import PillButton from '@/ui/controls/PillButton';
import { Steady } from '@/ui/lists/Steady';
import NoticeStrip from '@/ui/parts/NoticeStrip';
import { followColleagues } from './followColleagues';
import OrderSimpleComponent from './OrderSimpleComponent';
import { completeOrder } from './orderActions';
import { everyOrder, searchQuery, toOrderQuery } from './orderQuery';
import { type NextStep, nextStepOf } from './orderRules';

const texts = textsOf(orderRecords, tab);

const { MANAGER, CASHIER, PROFESSIONAL, ...channels } = SourceEntity;
/** Where orders come from: the counter, whoever stands there, and each other channel. */
export const sources = () =>
  [SOURCE_ENTITY_POS_FILTER, ...Object.values(channels)].map(value => ({
    value,
    title: getSourceEntityFilterAttributes(value).text,
  }));

/** Starts a sale, for a customer who is known already if there is one. From a sale that is not done it leads back there. */
export function startSale(navigation: ScreenProps['navigation'], order?: Order) {
  const application = ApplicationManager.getInstance();
  const manager = OrderManager.getInstance();
  const comesFromSale = navigation.getState?.()?.routes.some(({ name }) => name === Screens.ORDER_SALE);
  const isAtStake = comesFromSale && manager.products.length + manager.getServiceCount() > 0;
  if (!isAtStake) manager.initializeForSale(application.getUser(), application.getBusiness(), order?.requestCustomer);
  navigate(navigation, saleScreen(), {});
}

export const shareOrder = (order: Order) => ({
  title: `${texts.word_order} ${formatOrderDisplayLabel(order)}`,
  link: order.generateQuickLookLink(),
});

/** Orders day by day, searched and filtered, with the next step beside each where there is room. */
export abstract class OrderBoard<Filter extends object, Params extends object = object> extends PagedList<
  Order,
  Filter,
  ScreenProps<Params>
> {
  /** As the session knows it, until this device has looked again: no button changes under a finger. */
  private canPrint = ApplicationManager.getInstance().hasPrinterCapabilities();
  private isConnected = true;
  private steady = React.createRef<Steady>();
  private devices = React.createRef<InstanceType<typeof ActionSheet>>();
  protected share = React.createRef<InstanceType<typeof ShareLinkQRComponent>>();

  /** What is asked for besides search and filters of the sheet. */
  protected narrow(): OrderListQuery {
    return {};
  }

  /** Whoever may not see what her colleagues sell. */
  private isOwn() {
    return !orderScope().businessId && !!session().getOwner()?.businessId;
  }

  protected aboutOrders(name: string, testID: string): ListAbout {
    const isOwn = this.isOwn();
    return {
      name,
      testID,
      title: isOwn ? texts.order_list_own : texts.tab_orders,
      empty: texts.order_list_empty,
      emptyText: isOwn ? texts.order_list_empty_own : texts.order_list_empty_text,
      unsearched: isOwn ? texts.order_list_only_own : undefined,
      icon: 'receipt-text-outline',
      add: texts.order_tray_add,
      event: 'ORDER_CHANGED',
      table: true,
      lineFrom: 96,
    };
  }

  override componentDidMount() {
    super.componentDidMount();
    this.releases.add(followColleagues(this.readAnew));
    this.listen(EventType.ORDER_HIDDEN, order => this.move(() => this.pages.drop(order)));
    this.releases.add(backend.documents.watchConnection(this.handleOnConnection));
    void PrinterManager.getInstance()
      .hasPrinterCapabilities()
      .then(canPrint => {
        this.canPrint = canPrint;
        this.redrawRows();
      });
  }

  /**
   * An order that is not here yet goes among those of its hour, since a till without a network tells of it late. One that
   * is older than all of them stands on a later page, which brings it as it is then. Whose it is, the server knows.
   */
  protected override changed(order: Order, action: EventAction) {
    const { items } = this.pages;
    if (!items || this.pages.has(order)) return super.changed(order, action);
    if (this.isFiltered() || this.isOwn()) return this.move(() => super.changed(order, action));
    const isOlder = ({ createdAt }: Order) => Number(createdAt) <= Number(order.createdAt);
    if (!this.pages.complete && !items.some(isOlder)) return;
    this.move(() =>
      this.pages.change(all => {
        const others = all.filter(({ id }) => id !== order.id);
        return [...others.filter(one => !isOlder(one)), order, ...others.filter(isOlder)];
      }),
    );
  }

  /** What moves the rows waits for the hand of whoever looks at them. */
  protected move = (run: () => void) =>
    this.steady.current && this.props.navigation.isFocused() ? this.steady.current.move(run) : run();

  /** Whoever has read on keeps what she has: its changes come one by one. */
  private readAnew = () => {
    if ((this.pages.items?.length ?? 0) <= this.pageSize()) this.move(this.pages.renew);
  };

  private handleOnConnection = (isConnected: boolean) => {
    this.isConnected = isConnected;
    this.forceUpdate();
  };

  protected query(): OrderListQuery {
    const { search, advanced } = this.state;
    if (search.trim()) return { ...searchQuery(search), ...this.narrow() };
    return { ...(Object.keys(advanced).length ? toOrderQuery(advanced) : everyOrder), ...this.narrow() };
  }

  /** The plain list knows days and states only. */
  protected get isSearched() {
    const { search, advanced } = this.state;
    return !!search.trim() || Object.keys(advanced).length > 0;
  }

  page(_owner: Owner, from: number, limit: number) {
    const { userId, businessId } = orderScope();
    const client = ConnectionManager.getInstance(OrderListsApi);
    const query = { ...this.query(), from, limit };
    if (businessId)
      return this.isSearched
        ? client.advancedSearchBusinessOrders(businessId, query)
        : client.retrieveBusinessOrders(businessId, query);
    return this.isSearched ? client.advancedSearchUserOrders(userId, query) : client.retrieveUserOrders(userId, query);
  }

  protected override day({ createdAt }: Order) {
    return getPrettyDateForTitle(inShop(createdAt));
  }

  row(order: Order) {
    const { testID } = this.about();
    return new OrderSimpleComponent({ order, onPress: this.press, lite: isLiteFocus(), testIDPrefix: testID });
  }

  open(order: Order | null) {
    const { navigation } = this.props;
    if (order) navigate(navigation, Screens.ORDER_DETAIL, { orderSerialized: order.getSerialized() });
    else startSale(navigation);
  }

  // The next step ------------------------------------------------------------------------------------------------------

  private steps: Record<NextStep, { title: () => string; take: (order: Order) => void }> = {
    edit: {
      title: () => texts.word_edit,
      take: ({ id }) => navigate(this.props.navigation, Screens.ORDER_SALE, { orderId: id! }),
    },
    pay: {
      title: () => texts.word_pay,
      take: order =>
        this.act(
          `${this.about().name}/pay`,
          async () => (order.isEditable() ? completeOrder(order) : order),
          // A member may have nothing to pay, once she is seen.
          due =>
            due.needPayment()
              ? navigate(this.props.navigation, Screens.SERVICE_PAYMENT_ACTION, {
                  orderSerialized: due.getSerialized(),
                })
              : this.open(due),
        ),
    },
    new: { title: () => texts.order_new_short, take: order => startSale(this.props.navigation, order) },
    print: {
      title: () => texts.word_print,
      take: order =>
        this.act(`${this.about().name}/print`, () => PrinterManager.getInstance().printOrder(order, 'standby')),
    },
    share: { title: () => texts.order_share_short, take: order => this.share.current?.present(shareOrder(order)) },
  };

  protected override quickAction(order: Order) {
    if (!ApplicationManager.getInstance().isApplicationModeProfessional()) return null;
    const step = nextStepOf(order, this.canPrint);
    if (!step) return null;
    const { title, take } = this.steps[step];
    return (
      <PillButton
        title={title()}
        label={formatOrderDisplayLabel(order)}
        onPress={() => take(order)}
        testID={`${this.about().testID}-${step}`}
      />
    );
  }

  // Filters ------------------------------------------------------------------------------------------------------------

  private askForDevices: AskForDevices = (ask, show) => this.act(`${this.about().name}/loadDevices`, ask, show);

  protected override filterFields(): FilterField[] {
    const text = (name: string, label: string, isNumber = false): FilterField => ({
      kind: 'text',
      name,
      label,
      keyboardType: isNumber ? 'decimal-pad' : undefined,
    });
    const statuses = Object.values(OrderStatus);
    return [
      text('id', texts.order_search_number),
      text('customerName', texts.order_search_customer),
      text('customerPhone', texts.order_search_phone),
      {
        kind: 'choices',
        name: 'orderStatuses',
        label: texts.order_search_status,
        choices: statuses.map(value => ({ value, ...getOrderStatusAttributes(value) })),
      },
      {
        kind: 'choices',
        name: 'sourceEntity',
        label: texts.order_search_source,
        choices: sources().map(({ value, title }) => ({ value, text: title })),
      },
      { kind: 'dates', name: 'dates', label: texts.order_search_dates },
      text('startTotal', texts.order_search_total_from, true),
      text('endTotal', texts.order_search_total_to, true),
      text('last4', texts.order_search_last4, true),
      text('transactionId', texts.order_search_transaction, true),
      text('reference', texts.word_reference),
      text('requestCustomerId', texts.order_search_customer_number, true),
      ...deviceFilter(orderScope().businessId, this.devices, this.askForDevices),
      { kind: 'switch', name: 'oldestFirst', label: texts.order_oldest_first },
    ];
  }

  override renderBoard() {
    return (
      <>
        <Steady ref={this.steady}>{super.renderBoard()}</Steady>
        {/* Below the rows, which it would push away from a finger. */}
        {!this.isConnected && (
          <NoticeStrip icon="wifi-off" text={texts.order_list_offline} testID={`${this.about().testID}-offline`} />
        )}
        <ActionSheet ref={this.devices} testID={`${this.about().testID}-devices`} />
        <ShareLinkQRComponent ref={this.share} testIDPrefix={`${this.about().testID}-share`} />
      </>
    );
  }
}

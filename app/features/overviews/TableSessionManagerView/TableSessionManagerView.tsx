/*
 * Loads the party at a table, lays its orders side by side as pages and keeps them up to date
 * while colleagues work on them too. Reads go through loadSession, which adds the payments and
 * sales that this device still holds; between reads, order and session events patch the state and
 * raise heard, so that a read overtaken by news is repeated. Work on orders goes through run,
 * which reloads afterwards. Work on the party itself goes through actOnParty, which raises
 * isClosingSession so that the screen ignores the session events it causes.
 */
import React from 'react';
import { Dimensions, type NativeScrollEvent, type NativeSyntheticEvent, ScrollView, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { untilAnswered } from '@/api/core/untilAnswered';
import { TablesApi } from '@/api/tables';
import { LiteCheckoutManager } from '@/features/checkout/LiteCheckoutManager/LiteCheckoutManager';
import ShareLinkQRComponent from '@/features/documents/ShareLinkQRComponent';
import { OrderManager } from '@/features/draft/OrderManager';
import { tellKitchen } from '@/features/orders/cancelOrder';
import { followColleagues } from '@/features/orders/followColleagues';
import * as actions from '@/features/orders/orderActions';
import { canCompleteAtTable, isUnpaidAtTable } from '@/features/orders/orderRules';
import { PrinterManager } from '@/features/printing/PrinterManager';
import { owedRefundActions } from '@/features/refunds/RefundsSection';
import { type SessionChange, withOrder, withSessionChange } from '@/features/tables/sessionChange';
import { type KnownParty, TableManagementManager } from '@/features/tables/TableManagementManager';
import TableSelectorComponent from '@/features/tables/TableSelectorComponent';
import { getTableLabel, nameTable } from '@/features/tables/tableStates';
import { within } from '@/foundation/attempts';
import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import { EventManager, EventType } from '@/foundation/EventManager';
import { formatDateHour } from '@/foundation/format/dates';
import { inShop } from '@/foundation/format/shopDays';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { error } from '@/foundation/logs/errors';
import { inWords } from '@/foundation/logs/inWords';
import { hasReference, isOvertaken } from '@/foundation/logs/ServerError';
import type { Palette } from '@/foundation/palette';
import { session as appSession, type Owner } from '@/foundation/session';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { order as orderTexts } from '@/foundation/texts/orders/order';
import { table as tableTexts } from '@/foundation/texts/table';
import { Order, OrderPaymentStatus, OrderStatus } from '@/models/orders/Order';
import type { RestaurantTable } from '@/models/tables/RestaurantTable';
import type { RestaurantTableSession } from '@/models/tables/RestaurantTableSession';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import ActionSheet, { type Action } from '@/ui/archetypes/ActionSheet';
import type { RecordAction } from '@/ui/archetypes/RecordSummary';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import ActionBar from '@/ui/controls/ActionBar';
import IconButton from '@/ui/controls/IconButton';
import { MissingList } from '@/ui/lists/MissingList';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import NoticeStrip from '@/ui/parts/NoticeStrip';
import { OrderMenu } from '../order/OrderMenu';
import type { OrderPage } from '../order/OrderPage';
import { extraReaders, noExtras } from '../order/orderExtras';
import OrderColumn from './OrderColumn';

const texts = textsOf(orderTexts, tableTexts);

/**
 * The session id here takes precedence over the one in the state, so it has to be rewritten
 * whenever the party becomes part of another session.
 */
interface Params {
  restaurantTableSessionId: number;
  restaurantTable?: RestaurantTable | null;
  /** Guests who have just sat down order next. */
  createOrderImmediately?: boolean;
}

interface State {
  session: RestaurantTableSession | null;
  /** Since when this device has heard nothing of it. */
  outdatedSince: Date | null;
  table: RestaurantTable | null;
  loading: boolean;
  refreshing: boolean;
  /**
   * Counts from 0 and is kept within the number of orders, both when a session is shown and while
   * scrolling.
   */
  scrollPageIndex: number;
  hasPrinterCapabilities: boolean;
  /**
   * The order whose menu was opened last. The sheets of the menu are rendered for it, so it is set
   * before the menu appears.
   */
  orderForActionMenu: Order | null;
}

/** Nobody waits longer for the menu of an order because of an entry that is rarely taken. */
const MENU_MS = 500;

const styles = (colors: Palette) => ({
  pages: { flexGrow: 1 },
  page_next: { borderLeftWidth: 1, borderLeftColor: colors.borderContent },
  dots: { height: 20, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 8 },
  dot: {
    width: 8,
    height: 8,
    backgroundColor: colors.primaryContent,
    borderWidth: 1,
    borderColor: colors.thirdText,
    borderRadius: 4,
  },
  dot_active: { backgroundColor: colors.primaryAccent, borderColor: colors.primaryAccent },
});

/**
 * Payment plays no part here: a completed order counts as ended even if money is still due.
 */
const isEnded = ({ orderStatus }: Order) =>
  orderStatus === OrderStatus.COMPLETED || orderStatus === OrderStatus.CANCELED;

/** Of cash that was taken without a network the cloud has still to hear: nobody is asked for it again. */
const withPaidHere = (orders: Order[]) =>
  Promise.all(
    orders.map(async order =>
      (await LiteCheckoutManager.getInstance().holdsPaymentOf(order))
        ? order.copyWith({
            orderStatus: OrderStatus.COMPLETED,
            paymentStatus: OrderPaymentStatus.COMPLETED,
            paid: order.total,
          })
        : order,
    ),
  );

/** With what they have had since the network went, so that nobody orders it again. */
async function withSoldHere(session: RestaurantTableSession) {
  // Corrected first, so that orders paid on this device already read as completed before the local
  // sales are added.
  const orders = await withPaidHere(session.orders ?? []);
  const sold = await LiteCheckoutManager.getInstance().loadSoldAt(session.id);
  // Orders are matched by sequence, and the one from the session wins. With 1 and 2 in the session
  // and 2 and 3 sold here, the result is 1, 2 and 3, with 2 taken from the session.
  const isNews = ({ sequence }: Order) => !orders.some(one => one.sequence === sequence);
  return session.copyWith({ orders: [...orders, ...sold.filter(isNews)] });
}

/** The network may just be back: the cloud frees no table before it has heard of the cash. */
async function sendPaidHere(orders: Order[]) {
  const checkouts = LiteCheckoutManager.getInstance();
  // An order without an id counts as held as well, so a single one is enough to trigger the retry.
  const held = await Promise.all(orders.map(order => !order.id || checkouts.holdsPaymentOf(order)));
  // Awaited, so that whoever calls this can ask for the table to be closed only after the retry
  // has ended.
  if (held.some(Boolean)) await checkouts.retryNow();
}

/** The party at one table: its orders side by side, each with the step that it needs next. */
class TableSessionManagerView extends ScreenComponent<ScreenProps<Params>, State> implements OrderPage {
  /**
   * The table from the route gives the header a name before the session has been read. The printer
   * capabilities start with the value at hand and are replaced once PrinterManager has answered.
   */
  override state: State = {
    ...{
      session: null,
      outdatedSince: null,
      table: this.props.route.params?.restaurantTable ?? null,
      loading: true,
      refreshing: false,
    },
    ...{ scrollPageIndex: 0, orderForActionMenu: null },
    hasPrinterCapabilities: ApplicationManager.getInstance().hasPrinterCapabilities(),
  };
  /** This device frees or moves the table itself: what it then hears is no news. */
  private isClosingSession = false;
  /**
   * Set when the party is closed while another screen is in front. The notice is then shown on the
   * next focus.
   */
  private pendingClosedNotice = false;
  /** How often somebody has told of these guests. */
  private heard = 0;
  /**
   * Mounting already loads the session, so the first focus must not load it a second time.
   */
  private skipFirstFocusReload = true;
  private pager = React.createRef<ScrollView>();
  private choice = React.createRef<InstanceType<typeof ActionSheet>>();
  private share = React.createRef<InstanceType<typeof ShareLinkQRComponent>>();
  private tables = React.createRef<InstanceType<typeof TableSelectorComponent>>();
  /**
   * The orders and the table are passed as a function, so the menu reads them at the moment it
   * needs them and not as they were when this screen was created.
   */
  private orderMenu = new OrderMenu(this, () => ({
    orders: this.savedOrders,
    tableId: this.state.table?.id ?? this.state.session?.restaurantTableId ?? null,
  }));

  private get orders(): Order[] {
    return this.state.session?.orders ?? [];
  }
  /**
   * Orders without an id are left out, as neither the order menu nor the kitchen is given them.
   */
  private get savedOrders() {
    return this.orders.filter(({ id }) => id);
  }
  private getOrdersNeedingCompletion = () => this.orders.filter(canCompleteAtTable);
  private getOrdersNotFullyPaid = () => this.orders.filter(isUnpaidAtTable);
  private get client() {
    return ConnectionManager.getInstance(TablesApi);
  }
  /**
   * The route comes first and the state is only a fallback. After a join or a transfer the route
   * parameter therefore has to change, or reload would go on asking for the former session.
   */
  private get sessionId() {
    return this.props.route.params?.restaurantTableSessionId ?? this.state.session?.id ?? null;
  }

  // What it knows ------------------------------------------------------------------------------------------------------

  override componentDidMount() {
    this.loadSession(this.sessionId);
    this.releases.add(this.props.navigation.addListener('focus', this.handleScreenFocus));
    this.releases.add(followColleagues(() => this.reload()));
    this.releases.add(TableManagementManager.getInstance().follow());
    // Orders and sessions are followed separately: a changed order replaces just that order, while
    // a change of the session may mean that the party moved, joined others or left.
    this.listen(EventType.ORDER_CHANGED, this.handleOrderChanged);
    this.listen(EventType.RESTAURANT_TABLE_SESSION_CHANGED, this.handleSessionStatusChanged);
    void PrinterManager.getInstance()
      .hasPrinterCapabilities()
      .then(hasPrinterCapabilities => this.setState({ hasPrinterCapabilities }));
  }

  /**
   * Without a session id or an owner nothing is read, and only the flags are cleared, so that the
   * screen does not stay blank. A refresh relies on the same clearing at the end, after success as
   * after failure.
   */
  private loadSession(sessionId: number | null) {
    const owner = appSession().getOwner();
    if (!sessionId || !owner) return void this.setState({ loading: false, refreshing: false });
    const tag = 'TableSessionManagerView/loadSession';
    // Remembers the count before reading. If it was 4 and an event makes it 5 meanwhile, the first
    // answer is dropped and the session is read once more. That second answer is taken as it is,
    // so steady news cannot keep the read going for ever.
    const { heard } = this;
    const read = async () => {
      const { session, outdatedSince } = await TableManagementManager.getInstance().readParty(owner, sessionId);
      return { session: await withSoldHere(session), outdatedSince };
    };
    const ask = async () => {
      const found = await read();
      // It may have been on its way while a colleague went on.
      return heard === this.heard ? found : read();
    };
    // Once orders are on the screen the load is marked quiet.
    return this.load(tag, ask, this.showSession, { quiet: this.orders.length > 0 }).finally(() =>
      this.setState({ loading: false, refreshing: false }),
    );
  }
  private reload = () => this.loadSession(this.sessionId);

  private showSession = ({ session, outdatedSince }: KnownParty) => {
    // A session that comes without its table keeps the table already known, so the title does not
    // vanish.
    const table = session.restaurantTable ?? this.state.table;
    // The page index must not point past the end: on the third page (index 2) with two orders
    // left, last is 1 and the index becomes 1. Without orders both are 0.
    const last = Math.max((session.orders?.length ?? 0) - 1, 0);
    const scrollPageIndex = Math.min(this.state.scrollPageIndex, last);
    // It may have joined others at their table meanwhile.
    if (session.id !== this.sessionId) this.props.navigation.setParams({ restaurantTableSessionId: session.id! });
    // The rest waits until the state is applied, because creating an order reads the table from
    // it. A closed party gets its notice and no new order.
    this.setState({ session, outdatedSince, table, scrollPageIndex, loading: false }, () => {
      if (session.closedAt) this.presentAlreadyClosedNotice();
      else if (this.props.route.params?.createOrderImmediately) {
        // Cleared before the order is started, so that a later reload does not open another one.
        this.props.navigation.setParams({ createOrderImmediately: false });
        this.handleCreateOrder();
      }
    });
  };

  // What happens meanwhile ---------------------------------------------------------------------------------------------

  private handleScreenFocus = () => {
    // A pending notice goes before a reload. Any other return to this screen reads the session
    // again, since orders may have changed on the screens opened from here.
    if (this.pendingClosedNotice) this.presentAlreadyClosedNotice();
    else if (!this.skipFirstFocusReload) this.reload();
    this.skipFirstFocusReload = false;
  };

  private handleOrderChanged = async (changed: Order) => {
    if (!changed.id) return;
    // Raised before anything is awaited, so that a read already on its way notices the news and
    // repeats itself.
    this.heard++;
    // There is news, so the network may be back.
    if (this.state.outdatedSince) this.reload();
    // The cloud hears of guests who have shared a bill one after the other.
    const [order] = await withPaidHere([changed]);
    // Several changes may come in one moment: each builds on the one before.
    this.setState(({ session }) => session && { session: withOrder(session, order) });
  };

  private handleSessionStatusChanged = (change: SessionChange) => {
    const { session, table } = this.state;
    // While this device closes or moves the party, its session events are skipped entirely; the
    // action brings the outcome itself.
    if (!session || this.isClosingSession) return;
    // Compared as numbers, so 12 and "12" are the same session. A missing id becomes NaN, which
    // equals nothing, and is treated as a change to another session.
    if (Number(change?.id) !== Number(session.id)) {
      // Others sit at this table now: what has become of these is known to the server.
      const isHere = Number(change?.restaurantTableId) === Number(table?.id);
      // Reloads only if the change concerns this table, names a different current session, and the
      // party shown is still open as far as this screen knows.
      if (isHere && change.currentSessionId !== session.id && !session.closedAt) this.reload();
      return;
    }
    this.heard++;
    // The party now lives in another session, so patching the old one would be pointless: the new
    // one is loaded instead.
    if (change.joinedSessionId) return void this.followParty(change.joinedSessionId);
    // This result only serves to tell whether the party has moved or left. It is not stored,
    // because the session in the state may be newer by the time the update runs.
    const next = withSessionChange(session, change);
    const hasMoved = Number(next.restaurantTableId) !== Number(session.restaurantTableId);
    const hasLeft = !session.closedAt && !!next.closedAt;
    // The change is applied to the session of that moment and its orders are put back, so an order
    // that was patched in meanwhile is not lost.
    this.setState(
      now =>
        now.session && { session: withSessionChange(now.session, change).copyWith({ orders: now.session.orders }) },
      () => {
        // The change carries a new table id, but the title needs the table itself, which the
        // reload brings.
        if (hasMoved) this.reload();
        if (!hasLeft) return;
        // A dialog behind another screen would be missed, so the notice is kept for the next
        // focus.
        if (this.props.navigation.isFocused()) this.presentAlreadyClosedNotice();
        else this.pendingClosedNotice = true;
      },
    );
  };

  private async followParty(sessionId: number) {
    // Awaited, so that the toast names the table of the joined party. When the session arrives,
    // showSession sees its different id and updates the route.
    await this.loadSession(sessionId);
    const { table } = this.state;
    if (table)
      this.toastComponent.current?.present(fillText(texts.table_session_joined, { label: getTableLabel(table) }));
  }

  private presentAlreadyClosedNotice() {
    // Cleared even if the notice is then suppressed, so that it does not surface later for
    // something this device did itself.
    this.pendingClosedNotice = false;
    if (this.isClosingSession) return;
    this.dialogComponent.current?.present({
      title: texts.table_session_closed,
      enablePanDownToClose: false,
      // The dialog cannot be dragged away, so the way on is back to the previous screen.
      buttonPositiveOnPress: () => this.props.navigation.goBack(),
    });
  }

  // What its parts ask for ---------------------------------------------------------------------------------------------

  run = (work: () => Promise<unknown>, done?: string) =>
    this.act('TableSessionManagerView/run', work, answer => {
      // Only work that returns an Order is announced to other listeners. Work that returns
      // something else, or nothing, still leads to the reload below.
      if (answer instanceof Order) EventManager.getInstance().dispatchEvent(EventType.ORDER_CHANGED, answer);
      if (done) this.say(done);
      this.reload();
    });
  ask = <Answer,>(name: string, ask: () => Promise<Answer>, show: (answer: Answer) => void) =>
    void this.act(`TableSessionManagerView/${name}`, ask, show);
  say = (text: string) => this.toastComponent.current?.present(text, 'positive');
  collect = (order: Order, isTransferred = false) =>
    void navigate(this.props.navigation, Screens.SERVICE_PAYMENT_ACTION, {
      orderSerialized: order.getSerialized(),
      autoTriggerBankTransfer: isTransferred,
    });
  offer = (title: string, choices: Action[]) => this.choice.current?.present({ title, actions: choices });
  /**
   * Nothing happens until the positive button is pressed; the other button has no handler, so
   * turning back leaves everything as it was.
   */
  confirm = (question: string, act: string, onConfirm: () => void) =>
    this.dialogComponent.current?.present({
      title: question,
      buttonPositiveTitle: act,
      buttonNegativeTitle: texts.word_back,
      buttonPositiveOnPress: onConfirm,
    });

  /**
   * A closed session gets its own notice instead of a general explanation. If the failure says
   * that this device was overtaken, the explanation is followed by a reload, so that the next
   * attempt starts from the current state.
   */
  protected override presentFailure(failure: unknown) {
    const isClosed = hasReference(failure, ErrorReferences.TABLE_SESSION_CLOSED);
    if (isClosed) return this.presentAlreadyClosedNotice();
    this.dialogComponent.current?.present(actions.explainRefusal(failure, this.props.navigation));
    if (isOvertaken(failure)) this.reload();
  }

  private get place() {
    return this.state.table ? nameTable(this.state.table) : undefined;
  }

  // One order ----------------------------------------------------------------------------------------------------------

  handleCreateOrder = () => {
    const application = ApplicationManager.getInstance();
    const [user, business] = [application.getUser(), application.getBusiness()];
    const { sessionId } = this;
    // With a session the new order belongs to the party; without one it is started as a plain
    // sale. The draft has to be initialized before the order screen opens.
    if (sessionId) OrderManager.getInstance().initializeForTableSession(user, business, sessionId);
    else OrderManager.getInstance().initializeForSale(user, business);
    navigate(this.props.navigation, Screens.ORDER_SALE, { place: this.place });
  };

  private handleOnPressEditOrder = ({ id }: Order) =>
    navigate(this.props.navigation, Screens.ORDER_SALE, { orderId: id!, place: this.place });

  /**
   * The completed order is returned so that run announces it. If it still needs payment, the
   * payment screen is opened with that completed order and not with the one from before.
   */
  private handleOnPressCompleteOrder = (order: Order) =>
    this.run(async () => {
      const completed = await actions.completeOrder(order);
      if (completed.needPayment()) this.collect(completed);
      return completed;
    });

  /**
   * Reads one extra for the menu. A failure is logged and replaced by the empty value from
   * noExtras, so one failing reader costs only its own entries. The async wrapper turns even a
   * direct throw of the reader into a rejection that is caught here.
   */
  private readForMenu = <Name extends 'centers' | 'refunds'>(name: Name, order: Order, owner: Owner) =>
    within(`TableSessionManagerView/${name}`, MENU_MS, async () => extraReaders[name](order, owner)).catch(failure => {
      error(`TableSessionManagerView/${name}`, failure);
      return noExtras[name];
    });

  private handleOpenOrderActionMenu = async (order: Order) => {
    const owner = appSession().getOwner();
    if (!owner) return;
    // Both are read side by side, so they share one limit of 500 ms instead of adding up to 1000.
    const [centers, refunds] = await Promise.all([
      this.readForMenu('centers', order, owner),
      this.readForMenu('refunds', order, owner),
    ]);
    const { navigation } = this.props;
    // The menu opens once the state is applied, so the sheets rendered for the order already
    // belong to the one that was pressed.
    this.setState({ orderForActionMenu: order }, () => {
      const { hasPrinterCapabilities: canPrint } = this.state;
      // The sequence is what the user sees: ordinary actions first, then refunds that are owed,
      // and the entries from ends last.
      const entries: RecordAction<Order>[] = [
        ...this.orderMenu.actions(order, { ...noExtras, canPrint, centers }),
        ...owedRefundActions({ order, refunds, navigation }),
        ...this.orderMenu.ends(order, refunds),
      ];
      this.choice.current?.present({
        actions: entries.map(({ ask, run, onPress, done, ...entry }) => {
          // An entry with its own onPress handles everything itself; otherwise its run goes
          // through this.run, with done as the message afterwards. An entry with ask is confirmed
          // first, in either case.
          const go = () => (onPress ? onPress() : run && this.run(() => run(owner), done));
          return { ...entry, onPress: () => (ask ? this.confirm(ask, entry.title, go) : go()) };
        }),
      });
    });
  };

  // The whole party ----------------------------------------------------------------------------------------------------

  private handleCompleteAllOrders = () =>
    this.confirm(texts.table_session_complete_all_confirmation, texts.table_session_complete_all, () =>
      this.run(async () => {
        const completed: Order[] = [];
        // One after the other, from the list as it is when the user confirms. If one fails, those
        // before it stay completed and those after it are not tried.
        for (const order of this.getOrdersNeedingCompletion()) completed.push(await actions.completeOrder(order));
        // The payment screen takes a single order, so only the first one still due is opened; any
        // others keep their own collect step in their columns.
        const due = completed.find(order => order.needPayment());
        if (due) this.collect(due);
      }),
    );

  /**
   * Whatever this device does to the party itself, it needs no notice of it. After a lost answer it is sent again as what
   * it was, so that nobody reads of a failure when the guests have moved.
   */
  private actOnParty<Answer>(
    name: string,
    work: (client: TablesApi, owner: Owner, sessionId: number) => Promise<Answer>,
    done: (answer: Answer) => void,
  ) {
    const owner = appSession().getOwner();
    // Taken from the loaded session and not from the route, so nothing can be done to a party that
    // has not been read yet.
    const id = this.state.session?.id;
    // The raised flag also keeps a second press from starting another action while the first is
    // running.
    if (this.isClosingSession || !owner || !id) return;
    this.isClosingSession = true;
    let isDone = false;
    const tag = `TableSessionManagerView/${name}`;
    this.act(
      tag,
      () =>
        untilAnswered(tag, this.client, client => work(client, owner, id)).catch(failure => {
          // Lowered before the failure travels on: presentAlreadyClosedNotice stays silent while
          // the flag is up, so the user would otherwise not learn that the party had been closed
          // already.
          this.isClosingSession = false;
          throw failure;
        }),
      answer => {
        // From here on the flag is left to done. Closing keeps it raised because the screen goes
        // away, while a transfer lowers it itself once the new session is loaded.
        isDone = true;
        done(answer);
      },
    ).finally(() => {
      // Covers an end at which done never ran, so that the screen does not stay deaf to session
      // events.
      if (!isDone) this.isClosingSession = false;
    });
  }

  private handleCloseSessionAction = () => {
    if (this.state.session?.closedAt) return this.presentAlreadyClosedNotice();
    // Checked here first, so an unpaid order is refused without asking the server. The server can
    // still refuse for the same reason, and table/unpaid is then given the same words.
    if (this.getOrdersNotFullyPaid().length)
      return this.dialogComponent.current?.present({ title: texts.table_session_close_requires_all_paid });
    this.actOnParty(
      'handleCloseSessionAction',
      async (client, { userId, businessId }, id) => {
        // Payments held on this device have to go out first, or the server would still see those
        // orders as unpaid and refuse to close.
        await sendPaidHere(this.orders);
        return inWords(client.closeTableSession(userId, businessId, id), {
          'table/unpaid': () => texts.table_session_close_requires_all_paid,
        });
      },
      () => this.props.navigation.goBack(),
    );
  };

  /** Guests who join others become one party with them, which nobody takes apart again with one press. */
  private handleOnTargetTable = (table: RestaurantTable) => {
    // A free table is taken at once. A table with a current session means joining its guests, so
    // that is asked first.
    if (!table.currentSession) return this.executeSessionTransfer(table);
    const question = fillText(texts.table_session_join_question, { label: getTableLabel(table) });
    this.confirm(question, texts.table_session_join, () => this.executeSessionTransfer(table));
  };

  private executeSessionTransfer = (table: RestaurantTable) =>
    this.actOnParty(
      'executeSessionTransfer',
      (client, { userId, businessId }, id) => client.transferTableSession(userId, businessId, id, table.id),
      async ({ sessionId }) => {
        // Set before loading, so that a reload from elsewhere already asks for the session that
        // the server named, which may be that of the guests who were joined.
        this.props.navigation.setParams({ restaurantTableSessionId: sessionId, restaurantTable: table });
        await this.loadSession(sessionId);
        // Lowered only after the load, so events that report this very move do not trigger further
        // reloads in between.
        this.isClosingSession = false;
        // Read after the load, so these are the saved orders of the party as it now stands,
        // including those of guests it has joined.
        for (const order of this.savedOrders) tellKitchen(order);
      },
    );

  private handleMarkTableDirty = () => {
    const owner = appSession().getOwner();
    const { table } = this.state;
    if (!owner || !table?.id) return;
    this.act(
      'TableSessionManagerView/handleMarkTableDirty',
      () => this.client.setTableDirty(owner.userId, owner.businessId, table.id),
      marked => {
        // The table in the answer replaces the one in the state, so the screen goes on with what
        // the server returned.
        this.setState({ table: marked });
        this.say(texts.table_session_marked_dirty);
      },
    );
  };

  private openMenu = () => {
    const { table, session } = this.state;
    // Without the shop setting or a code on the table there is no link, and the entry for sharing
    // is left out of the menu.
    const link = DeveloperConstants.TANDREL_SHOP && table?.code ? table.generateShareLink() : null;
    this.choice.current?.present({
      actions: [
        {
          title: texts.table_session_transfer_party,
          icon: 'swap-horizontal',
          // The party's own table is excluded, as moving there would mean nothing.
          onPress: () => this.tables.current?.present({ excludeTableId: table?.id }, this.handleOnTargetTable),
        },
        {
          title: texts.table_session_edit,
          icon: 'account-group-outline',
          onPress: () =>
            table && navigate(this.props.navigation, Screens.TABLE_SESSION_OPEN, { table, session: session! }),
        },
        { title: texts.table_session_mark_dirty, icon: 'broom', onPress: this.handleMarkTableDirty },
        ...(link
          ? [
              {
                title: texts.table_session_share,
                icon: 'qrcode',
                onPress: () => this.share.current?.present({ title: nameTable(table!), link }),
              },
            ]
          : []),
        {
          title: texts.table_session_close_session,
          icon: 'progress-close',
          onPress: this.handleCloseSessionAction,
        },
      ],
    });
  };

  // What is seen ---------------------------------------------------------------------------------------------------------

  private get canClose() {
    const { session } = this.state;
    // The check for at least one order matters: an empty list has nothing unpaid and would pass. A
    // party without orders can therefore be closed from the menu, but gets no button at the
    // bottom.
    return !!session && !session.closedAt && this.orders.length > 0 && !this.getOrdersNotFullyPaid().length;
  }

  /**
   * Completing all is offered only if some order has not ended and at least one can be completed
   * at the table. The other two buttons are always there.
   */
  private handleHeaderRightButton = () => (
    <View style={this.theme.row_center}>
      <IconButton
        icon="plus-circle-outline"
        label={texts.table_session_new_order}
        accent
        onPress={this.handleCreateOrder}
        testID="table-session-add"
      />
      {!this.orders.every(isEnded) && this.getOrdersNeedingCompletion().length > 0 && (
        <IconButton
          icon="clipboard-check"
          label={texts.table_session_complete_all}
          accent
          onPress={this.handleCompleteAllOrders}
          testID="table-session-complete-all"
        />
      )}
      <IconButton
        icon="dots-horizontal"
        label={texts.table_session_menu}
        onPress={this.openMenu}
        testID="table-session-menu"
      />
    </View>
  );

  private handleHorizontalScroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const { contentOffset, layoutMeasurement } = nativeEvent;
    // Before the layout is known the width may be 0, and dividing by it would give no usable page.
    if (layoutMeasurement.width <= 0) return;
    // On a screen 390 wide a page measures 366, so the second page rests at 366 / 390 = 0.94,
    // which rounds to 1. The small difference grows with each page.
    const place = Math.round(contentOffset.x / layoutMeasurement.width);
    // Bouncing past either end gives a place below 0 or beyond the last order, so it is limited to
    // the orders there are.
    const scrollPageIndex = Math.min(Math.max(place, 0), Math.max(this.orders.length - 1, 0));
    // Scroll events arrive in quick succession; the state changes only when another page is
    // reached, which spares a render for each event.
    if (scrollPageIndex !== this.state.scrollPageIndex) this.setState({ scrollPageIndex });
  };

  private renderOrders() {
    const { session, loading, refreshing, scrollPageIndex } = this.state;
    if (loading) return null;
    // Whoever reads that nothing was ordered orders it all again.
    if (!session) return <MissingList failed onRetry={this.reload} />;
    const { orders } = this;
    if (!orders.length)
      return (
        <InfoCardComponent
          icon="receipt"
          title={texts.table_session_manager_empty}
          subtitle={texts.table_session_manager_empty_text}
          buttonTitle={texts.table_session_new_order}
          onPress={this.handleCreateOrder}
          buttonTestID="table-session-empty-add"
          onRefresh={() => this.setState({ refreshing: true }, this.reload)}
          refreshing={refreshing}
        />
      );
    const { width } = Dimensions.get('window');
    // A wide screen shows three columns. On a narrow one several orders leave 24 points free, so
    // that the edge of the next page shows there is more: 390 gives 366. A single order takes the
    // full width.
    const pageWidth = this.wide ? width / 3 : orders.length > 1 ? width - 24 : width;
    const canAct = ApplicationManager.getInstance().isApplicationModeProfessional();
    return (
      <>
        <ScrollView
          ref={this.pager}
          horizontal
          snapToInterval={this.wide ? undefined : pageWidth}
          decelerationRate={this.wide ? undefined : 'fast'}
          showsHorizontalScrollIndicator={false}
          scrollEventThrottle={16}
          onScroll={this.handleHorizontalScroll}
          contentContainerStyle={this.styles.pages}
        >
          {orders.map((order, place) => (
            <View key={order.id ?? order.sequence} style={[{ width: pageWidth }, place > 0 && this.styles.page_next]}>
              <OrderColumn
                order={order}
                canAct={canAct}
                onEdit={this.handleOnPressEditOrder}
                onMenu={this.handleOpenOrderActionMenu}
                onAccept={one => this.orderMenu.decisions.accept(one)}
                onDecline={one => this.orderMenu.decisions.decline(one)}
                onComplete={this.handleOnPressCompleteOrder}
                onCollect={this.collect}
              />
            </View>
          ))}
        </ScrollView>
        {!this.wide && orders.length > 1 && (
          <View style={this.styles.dots}>
            {orders.map(({ id, sequence }, place) => (
              <View
                key={id ?? sequence}
                style={[this.styles.dot, place === scrollPageIndex && this.styles.dot_active]}
              />
            ))}
          </View>
        )}
      </>
    );
  }

  override render() {
    const { table, session, outdatedSince, orderForActionMenu } = this.state;
    // Looked up afresh by id, so the sheets follow changes made after the menu was opened. If that
    // order is gone, or none was chosen, the first order takes its place; without orders no sheets
    // are rendered.
    const menuOrder = this.orders.find(({ id }) => id === orderForActionMenu?.id) ?? this.orders[0];
    const title = table ? nameTable(table) : '';
    return this.frame(
      {
        title: session?.customerLabel ? `${title} · ${session.customerLabel}` : title,
        back: true,
        backTestID: 'table-session-back',
        rightButton: this.handleHeaderRightButton,
      },
      <>
        {outdatedSince && (
          <NoticeStrip
            icon="wifi-off"
            text={fillText(texts.table_outdated, { time: formatDateHour(inShop(outdatedSince)) })}
            testID="table-session-outdated"
          />
        )}
        <View style={this.theme.flex_1}>{this.renderOrders()}</View>
        {this.canClose && (
          <ActionBar
            main={{
              title: texts.table_session_close_session,
              onPress: this.handleCloseSessionAction,
              testID: 'table-session-close',
            }}
          />
        )}
        {menuOrder && this.orderMenu.renderSheets(menuOrder)}
        <ActionSheet ref={this.choice} testID="table-session-choice" />
        <ShareLinkQRComponent ref={this.share} testIDPrefix="table-session-link" />
        <TableSelectorComponent ref={this.tables} />
      </>,
    );
  }
}

export default withAppearance(TableSessionManagerView, styles);

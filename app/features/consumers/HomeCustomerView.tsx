/*
 * Builds a customer's home page from one answer and keeps it current. fetch finds the place, asks
 * for the page and then starts the search for visits not yet rated. Events either load the page
 * again quietly or put a changed service straight into the shown order. Beside that runs a chain
 * of questions: the rating sheet takes one visit at a time, a good rating leads on to a tip, and
 * then the next visit follows. The fields asked and rated tie that chain together, while hasNews
 * and isUnsent decide on focus whether to scroll up.
 */
import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { OrderListsApi } from '@/api/orderLists';
import { OrderStatesApi } from '@/api/orderStates';
import { OrdersApi } from '@/api/orders';
import RatingSelectorComponent from '@/features/appointments/rating/RatingSelectorComponent';
import { OrderManager } from '@/features/draft/OrderManager';
import { NotificationManager } from '@/features/notifications/NotificationManager';
import { followColleagues } from '@/features/orders/followColleagues';
import { hasSaleAtStake } from '@/features/sale/saleLines';
import SubscriptionQRComponent from '@/features/subscriptions/SubscriptionQRComponent';
import { askVisitTip, giveVisitTip, learnTips, visitsToTip } from '@/features/tips/visitTip';
import { type EventPayload, EventType } from '@/foundation/EventManager';
import { formatAmount } from '@/foundation/format/money';
import { error } from '@/foundation/logs/errors';
import { finding } from '@/foundation/texts/consumers/finding';
import { home } from '@/foundation/texts/home';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { tip } from '@/foundation/texts/tips/tip';
import type { User } from '@/models/accounts/User';
import type { Business } from '@/models/business/Business';
import type { Order } from '@/models/orders/Order';
import { RatingType } from '@/models/orders/Rating';
import { type Service, ServiceStatus } from '@/models/orders/Service';
import type { SubscriptionSubscriber } from '@/models/subscriptions/SubscriptionSubscriber';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import PermissionRequestComponent, { Permissions } from '@/ui/dialogs/PermissionRequestComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import Panel from '@/ui/parts/Panel';
import Section from '@/ui/parts/Section';
import { BookingDoor } from './BookingDoor';
import { CustomerTab } from './CustomerTab';
import { HomeWhereComponent } from './HomeWhereComponent';
import { findHere, type Here } from './here';
import MembershipCard from './MembershipCard';
import OrderCustomerComponent from './OrderCustomerComponent';
import { openMembership } from './openMembership';
import { openOrder } from './openOrder';
import { PeopleStrip } from './PeopleStrip';
import SearchDoor from './SearchDoor';
import SearchExplorerComponent from './SearchExplorerComponent';
import { ShopStrip } from './ShopStrip';
import { Strip } from './Strip';
import { findShopOf, isNear, leaveOthers, openShopPage } from './shop';
import TradeGrid from './TradeGrid';
import { findFeatured, isBygone, isOngoing, titleOf } from './visit';

const texts = textsOf(finding, home, tip);
/**
 * Looked up at each call, as is the user below, so nothing from an earlier session is kept in this
 * module.
 */
const api = () => ConnectionManager.getInstance(OrdersApi, OrderListsApi, OrderStatesApi);
const me = () => ApplicationManager.getInstance().getUser();

type Home = Awaited<ReturnType<OrdersApi['retrieveUserCustomerlHome']>> & { here: Here | null };

/** Stars, from which on somebody is asked for a tip. */
const PLEASED = 4;
/** So long a sheet takes to go. */
const SHEET_MS = 500;
/** Until then nobody is asked for anything but what she came for. */
const PERMISSION_MS = 1000;

/** What matters to a customer now: her next visit first. */
class HomeCustomerView extends CustomerTab<Home> {
  /**
   * These point to the sheets that render mounts beside the page. They are null until then, which
   * is why each use allows for null.
   */
  private search = React.createRef<InstanceType<typeof SearchExplorerComponent>>();
  private rating = React.createRef<InstanceType<typeof RatingSelectorComponent>>();
  private code = React.createRef<InstanceType<typeof SubscriptionQRComponent>>();
  private permission = React.createRef<InstanceType<typeof PermissionRequestComponent>>();
  private door = React.createRef<BookingDoor>();
  /** She has ordered something since she was here. */
  private hasNews = false;
  /** She has put something together and left it there. */
  private isUnsent = false;
  /**
   * Replaced as a whole by each answer. What has been asked is remembered apart from it, so a
   * visit that comes again in a new list is not asked about twice.
   */
  private servicesPendingRating: Service[] = [];
  /** Whoever does not want to say anything is asked once. */
  private asked = new Set<number | null>();
  /** That is being asked about. */
  private rated: Service | null = null;

  about() {
    // Read whenever about is called, so the greeting follows the user. A missing or empty first
    // name gives the greeting without a name.
    const name = me()?.firstName;
    return {
      name: 'HomeCustomerView',
      title: name ? fillText(texts.home_welcome, { name }) : texts.home_welcome_nobody,
      testID: 'home-customer',
      event: EventType.ORDER_CHANGED,
    };
  }

  override componentDidMount() {
    super.componentDidMount();
    // Focus has a listener of its own because this page can stay mounted while another one covers
    // it, and mounting alone would not tell of her return.
    this.releases.add(this.props.navigation.addListener('focus', this.handleOnFocus));
    this.releases.add(followColleagues(() => this.loadData(true)));
    this.listen(EventType.SERVICE_CHANGED, this.handleOnServiceChange);
    this.listen(EventType.SERVICE_RATING_CHANGED, this.handleOnRated);
    this.listen(EventType.SUBSCRIPTION_SUBSCRIBER_CHANGED, () => this.loadData(true));
    // Her visit is "tomorrow" no more in the morning.
    this.listen(EventType.APPLICATION_OPENNED, () => this.loadData(true));
  }

  async fetch() {
    // Nothing waits for the badges, so they do not hold up the page.
    NotificationManager.getInstance().loadBadges();
    // Comes first because the question takes the coordinates. Without a place they are sent as
    // null.
    const here = await findHere();
    const answer = await api().retrieveUserCustomerlHome(
      me()?.id ?? null,
      here?.latitude ?? null,
      here?.longitude ?? null,
    );
    // Not awaited, so the page appears without waiting for the ratings. The method catches its own
    // failures, and a failed search for ratings cannot spoil the answer.
    this.loadServicesPendingRatings();
    // Orders that are over or bygone are dropped before they reach the state. Everything later
    // that looks into data.orders therefore sees only what is shown.
    return { ...answer, orders: answer.orders.filter(order => isOngoing(order) && !isBygone(order)), here };
  }

  private handleOnFocus = () => {
    // The draft is compared with the last focus. The first return with something unsent scrolls
    // up; the next one with the same draft does not, unless there is news. Once the draft is gone
    // the field is false again, and a new one counts anew.
    const isUnsent = hasSaleAtStake(OrderManager.getInstance());
    if (this.hasNews || (isUnsent && !this.isUnsent)) this.later(0, () => this.showTop());
    this.isUnsent = isUnsent;
    // Cleared after the test above, so one piece of news scrolls the page once.
    this.hasNews = false;
    // The draft lives in OrderManager and not in the state, so without this the row for the unsent
    // order would stay as it was.
    this.forceUpdate();
  };

  /** Whoever comes back from ordering sees that first. */
  protected override changed(order: Order) {
    // An order that fetch left out is not in the list and counts as news too, and so does any
    // order that comes before the first answer. The flag waits for the next focus.
    if (!this.state.data?.orders.some(({ id }) => id === order.id)) this.hasNews = true;
    super.changed(order);
  }

  /** The order that is shown changes at once; the cloud may know more of it. */
  private handleOnServiceChange = (service: Service) => {
    const { data } = this.state;
    const order = data?.orders.find(({ id }) => id === service.orderId);
    if (order) {
      // Changes the shown order itself. The line below makes a new data object and a new array
      // around the same orders, so the change reaches the state as something new.
      order.addorUpdateService(service);
      this.keep({ data: { ...data!, orders: [...data!.orders] } });
    }
    // Stands outside the condition above, since a finished visit may be waiting for a rating even
    // if its order is not shown.
    if (service.status === ServiceStatus.COMPLETED) this.loadServicesPendingRatings();
  };

  // How it was -----------------------------------------------------------------------------------------------------------

  private async loadServicesPendingRatings() {
    try {
      // On failure the earlier list stays, because it is replaced only after the answer has come.
      // Null stands for nobody signed in.
      this.servicesPendingRating = await api().retrieveServicesPendingRatings(me()?.id ?? null, 'customer');
      this.requestOpenRatingSelector();
    } catch (failure) {
      error('HomeCustomerView/loadServicesPendingRatings', failure);
    }
  }

  /** One at a time, and only while she is here. */
  private requestOpenRatingSelector() {
    const { current } = this.rating;
    // Leaves without marking anything as asked, so the visit is still there for the next call:
    // after a rating, a new list or a reload.
    if (!current || current.isOpenned() || !this.props.navigation.isFocused()) return;
    // Takes the first visit not yet asked about. With visits 7, 8 and 9 waiting and 7 asked, it is
    // the turn of 8.
    const service = this.servicesPendingRating.find(({ id }) => !this.asked.has(id));
    // The list can come twice before the sheet is up.
    if (!service) return;
    // Kept until the rating comes back, because the event is read only for its stars and not for
    // the visit.
    this.rated = service;
    // Marked when the sheet is shown and not when it is answered, so closing it without stars
    // counts as an answer while this page lives.
    this.asked.add(service.id);
    current.present({ service, ratingType: RatingType.PROFESSIONAL_RATING });
  }

  /** Whoever was pleased may want to thank for it. Then, once the sheet has gone, the next visit is asked about. */
  private handleOnRated = async ({ value = 0 }: EventPayload<'SERVICE_RATING_CHANGED'>) => {
    // Taken out and cleared before anything is awaited, so a second event during the tip finds
    // null and offers no second one for the same visit.
    const visit = this.rated;
    this.rated = null;
    // Four stars lead to a tip, three do not, and a rating without a value counts as 0. A rating
    // that was not asked for here has no visit and skips the tip as well.
    if (visit && value >= PLEASED) await this.offerTip(visit);
    // Runs whether or not a tip was offered. Waiting for offerTip first keeps the next rating from
    // coming up over the question about the tip.
    this.later(SHEET_MS, () => this.requestOpenRatingSelector());
  };

  private async offerTip({ id, orderId }: Service) {
    try {
      // The whole order is needed here, as the tip helpers work on it and the rated service only
      // carries its id.
      const order = await api().retrieveOrder(me()?.id ?? null, orderId);
      // Looks for the rated visit among those that can still get a tip; if it is not one of them,
      // the search ends in undefined.
      const visit = visitsToTip(order).find(one => one.id === id);
      // The visit is checked first, so learnTips is not called in vain. If either is missing, she
      // is not asked and sees no message.
      if (!visit || !(await learnTips(order))) return;
      const amount = await askVisitTip(this.props.navigation, order, visit);
      const thank = () => this.toastComponent.current?.present(texts.tip_given, 'positive');
      // An amount of 0 ends it without a call and without thanks. The toast is handed to act as
      // the step that takes the result.
      if (amount > 0) await this.act('HomeCustomerView/giveTip', () => giveVisitTip(visit, amount), thank);
    } catch (failure) {
      // Catches what fails on the way to the question. It is only logged, so handleOnRated goes on
      // to the next visit.
      error('HomeCustomerView/offerTip', failure);
    }
  }

  handleOnPermissionNotificationLoaded = () =>
    this.later(PERMISSION_MS, () => {
      // Looked up after the wait and not before, so a page that has gone by then gives null and
      // nobody is asked.
      const { current } = this.permission;
      if (current?.needPermission()) current.request();
    });

  // Where it leads -------------------------------------------------------------------------------------------------------

  private openOrder = (order: Order) => openOrder(this.props.navigation, order);
  private openBusiness = (business: Business) => openShopPage(this.props.navigation, business);
  /**
   * Goes three steps: find her shop, settle other drafts through leaveOthers, then let the door
   * choose the place. A shop skips all that, because its page opens without starting a booking.
   */
  private openUser = (professional: User) =>
    this.act(
      'HomeCustomerView/openUser',
      () => findShopOf(professional),
      business => leaveOthers(this, business, professional, () => this.door.current?.open(professional, business)),
    );
  /**
   * The sheet with the code belongs to this page, so openMembership is given a function to show
   * it.
   */
  private openMembership = (membership: SubscriptionSubscriber) =>
    openMembership(this.props.navigation, membership, one => this.code.current?.present(one));

  // What is seen ---------------------------------------------------------------------------------------------------------

  protected override tools() {
    // Opens the search with nothing chosen. The same sheet is opened further down with a service
    // type or a category already set.
    return <SearchDoor onPress={() => this.search.current?.present({})} testID="home-customer-search" />;
  }

  private renderOrders(orders: Order[]) {
    // No orders means the card that leads to the search, in the same place where the next visit
    // would stand.
    if (!orders.length) return this.renderNothing();
    // One order is drawn in full and the rest only counted. Of three orders with one featured, the
    // row below says 2; if none is featured, nothing is taken out and it says 3.
    const featured = findFeatured(orders);
    const others = orders.filter(({ id }) => id !== featured?.id);
    return (
      <>
        {featured && (
          <Section title={titleOf(featured)} bare>
            <OrderCustomerComponent order={featured} onPress={this.openOrder} testID="home-customer-order" />
          </Section>
        )}
        {others.length > 0 && (
          <Panel style={this.theme.mt24}>
            <OptionRowComponent
              title={fillText(texts.home_others, { count: others.length })}
              subtitle={texts.home_others_text}
              icon="format-list-text"
              onPress={() => navigate(this.props.navigation, Screens.CUSTOMER_ONGOING_ORDERS)}
              testID="home-customer-others"
            />
          </Panel>
        )}
      </>
    );
  }

  /** Whoever was called away goes on where she was. */
  private renderUnsent() {
    const manager = OrderManager.getInstance();
    // Asked by the same test as on focus, so the row shows exactly when there is something at
    // stake. An order without a total is shown with 0, and a missing owner's name drops out
    // together with its dot.
    const order = hasSaleAtStake(manager) ? manager.getOrder() : null;
    if (!order) return null;
    return (
      <Panel style={this.theme.mt24}>
        <OptionRowComponent
          title={texts.shop_unsent}
          subtitle={[order.getOwnerName(), formatAmount(order.currency, order.total ?? 0)].filter(Boolean).join(' · ')}
          icon="basket-outline"
          onPress={() => navigate(this.props.navigation, Screens.ORDER_REQUEST)}
          testID="home-customer-unsent"
        />
      </Panel>
    );
  }

  private renderNothing() {
    // The button opens the same empty search as the field at the top of the page.
    return (
      <InfoCardComponent
        icon="calendar-heart"
        title={texts.home_nothing}
        subtitle={texts.home_nothing_text}
        buttonTitle={texts.word_search}
        onPress={() => this.search.current?.present({})}
        buttonTestID="home-customer-find"
      />
    );
  }

  private renderMemberships(memberships: SubscriptionSubscriber[]) {
    return (
      <Section title={texts.home_subscriptions} bare>
        <Strip>
          {memberships.map(one => (
            <MembershipCard
              key={one.id}
              membership={one}
              onPress={this.openMembership}
              testID={`home-customer-membership-${one.id}`}
            />
          ))}
        </Strip>
      </Section>
    );
  }

  private renderShops(businesses: Business[], here: Here | null) {
    // The title claims nearness only if each shop is near: with two of three near it is the one
    // for all shops. An empty list would pass the test, but sections does not call this for one.
    return (
      <ShopStrip
        title={businesses.every(one => isNear(one, here)) ? texts.home_quick_pick : texts.explore_all}
        businesses={businesses}
        here={here}
        onPress={this.openBusiness}
        testIDPrefix="home-customer-shop"
      />
    );
  }

  private renderPeople(users: User[], businesses: Business[]) {
    // Her shop's name is looked up among the quick picks by her first businessUsers entry. If she
    // has none, or her shop is not among them, there is no text.
    return (
      <PeopleStrip
        title={texts.home_professionals}
        users={users}
        textOf={({ businessUsers }) => businesses.find(({ id }) => id === businessUsers?.[0]?.businessId)?.name}
        onPress={this.openUser}
        testIDPrefix="home-customer-person"
      />
    );
  }

  sections({ orders, subscriptionSubscribers, quickpicks, categories, here }: Home) {
    const { users, businesses } = quickpicks;
    // The order here is the order on the page. Empty lists give false for a body and the unsent
    // row gives null, while orders and categories have something to show in any case.
    return [
      { side: true, body: this.renderUnsent() },
      { side: true, body: this.renderOrders(orders) },
      { side: true, body: subscriptionSubscribers.length > 0 && this.renderMemberships(subscriptionSubscribers) },
      { body: businesses.length > 0 && this.renderShops(businesses, here) },
      { body: users.length > 0 && this.renderPeople(users, businesses) },
      {
        body: (
          <Section title={texts.home_categories} bare>
            <HomeWhereComponent onPress={serviceType => this.search.current?.present({ serviceType })} />
            <TradeGrid categories={categories} onPress={category => this.search.current?.present({ category })} />
          </Section>
        ),
      },
    ];
  }

  override render() {
    // The sheets stand outside the sections, so loading again does not take away one that is open.
    // Shops and people found in the search use the same handlers as those on the page.
    return (
      <>
        {super.render()}
        <SearchExplorerComponent
          ref={this.search}
          onPressBusiness={this.openBusiness}
          onPressProfessional={this.openUser}
        />
        <SubscriptionQRComponent ref={this.code} testID="home-customer-code" navigation={this.props.navigation} />
        <BookingDoor ref={this.door} navigation={this.props.navigation} />
        <RatingSelectorComponent ref={this.rating} />
        <PermissionRequestComponent
          ref={this.permission}
          permission={Permissions.NOTIFICATIONS}
          onPermissionLoaded={this.handleOnPermissionNotificationLoaded}
        />
      </>
    );
  }
}

export default withAppearance(HomeCustomerView);

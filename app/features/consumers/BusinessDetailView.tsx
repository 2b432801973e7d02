/*
 * Shows one shop to a customer and starts orders, bookings and the use of memberships from there.
 * The shop comes with the route; fetch collects people, goods and memberships, and buildRows turns
 * that answer into rows kept in the state. A draft order for this same shop that already has
 * services narrows the page to the people alone. Presses on a person or on the order card pass
 * through leaveOthers first, and a person then goes either straight to her page or through the
 * BookingDoor.
 */
import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { TeamApi } from '@/api/team';
import { OrderManager } from '@/features/draft/OrderManager';
import SubscriptionQRComponent from '@/features/subscriptions/SubscriptionQRComponent';
import { EventType } from '@/foundation/EventManager';
import { finding } from '@/foundation/texts/consumers/finding';
import { textsOf } from '@/foundation/texts/Localization';
import type { User } from '@/models/accounts/User';
import type { Business, BusinessSerialized } from '@/models/business/Business';
import { ServiceType } from '@/models/orders/Service';
import { OrderType } from '@/models/orders/values';
import type { SubscriptionSubscriber } from '@/models/subscriptions/SubscriptionSubscriber';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import SimpleHeaderComponent from '@/ui/headers/SimpleHeaderComponent';
import type { Row } from '@/ui/lists/RowComponent';
import { RowList } from '@/ui/lists/RowList';
import SpaceComponent from '@/ui/parts/SpaceComponent';
import { BookingDoor } from './BookingDoor';
import CardRow from './CardRow';
import { type Memberships, membershipRows, readMemberships } from './memberships';
import ProfessionalCard from './ProfessionalCard';
import ProfileBar from './ProfileBar';
import SharedMembershipSheet from './SharedMembershipSheet';
import ShopHead from './ShopHead';
import { beginBooking, leaveOthers, openCatalog, openProfessional, sellsGoods } from './shop';

const texts = textsOf(finding);
const manager = () => OrderManager.getInstance();

interface Params {
  businessSerialized: BusinessSerialized;
}
interface Answer extends Memberships {
  people: User[];
  /** Something can be ordered. */
  sells: boolean;
}
interface State {
  rows: Row[];
  refreshing: boolean;
  showInHeader: boolean;
}

/** From there on the head of the page is out of sight. */
const HEAD_GONE = 180;

/** A shop as its customers see it: what it is, what she holds there, and who can be booked. */
class BusinessDetailView extends ScreenComponent<ScreenProps<Params>, State> {
  /**
   * Rows are held here and not built in render, so a scroll that flips showInHeader draws the same
   * rows again without rebuilding them.
   */
  override state: State = { rows: [], refreshing: false, showInHeader: false };
  /**
   * Read once, when the page is made; null if the route has no params. It has to stand above
   * extraService, because fields are set in order and that one reads the id of this shop.
   */
  private business = this.props.route.params?.businessSerialized.deserialize() ?? null;
  /** One more appointment for an order that has some: then only people matter. */
  private extraService = manager().businessId === this.business?.id && manager().getServiceCount() > 0;
  private code = React.createRef<InstanceType<typeof SubscriptionQRComponent>>();
  private shared = React.createRef<InstanceType<typeof SharedMembershipSheet>>();
  private door = React.createRef<BookingDoor>();

  override componentDidMount() {
    // Without a shop the page leaves before it listens or loads. The later uses of business! rest
    // on this return.
    if (!this.business) return this.props.navigation.goBack();
    this.listen(EventType.SUBSCRIPTION_SUBSCRIBER_CHANGED, () => this.loadData(true));
    this.loadData();
  }

  private async fetch(): Promise<Answer> {
    // The three questions are put one after another without waiting, so they run side by side and
    // the page waits about as long as the slowest.
    const api = ConnectionManager.getInstance(TeamApi);
    const { id, code } = this.business!;
    // At work the people are asked for by the shop's id, otherwise by its code through the public
    // call. The same switch is handed, turned round, to sellsGoods.
    const isAtWork = ApplicationManager.getInstance().isApplicationModeProfessional();
    const people = isAtWork
      ? api.retrieveProfessionalsAvailableUsers(id)
      : api.retrieveProfessionalsAvailableUsersPublic(code);
    // With an order under way neither goods nor memberships are asked for. The empty values keep
    // the shape of Answer, so buildRows needs no special case for them.
    const sells = this.extraService ? false : sellsGoods(this.business!, !isAtWork);
    const memberships = this.extraService ? { held: [], plans: [] } : readMemberships(this.business, null);
    // If one of the three fails, fetch fails as a whole and no half answer reaches buildRows.
    return { people: await people, sells: await sells, ...(await memberships) };
  }

  private async loadData(quiet = false) {
    const apply = (answer: Answer) => this.setState({ rows: this.buildRows(answer) });
    await this.load('BusinessDetailView/loadData', () => this.fetch(), apply, { quiet });
    // Ends what handleOnRefresh began. After the first load or one set off by an event the flag
    // was false already, so this changes nothing then.
    this.setState({ refreshing: false });
  }

  handleOnRefresh = () => {
    this.setState({ refreshing: true });
    this.loadData(true);
  };

  handleOnScroll = (offset: number) => {
    const showInHeader = offset >= HEAD_GONE;
    // Scrolling reports many offsets, but the state is set only on crossing the edge: from 179 to
    // 180 it turns true, from 180 to 250 nothing is set.
    if (showInHeader !== this.state.showInHeader) this.setState({ showInHeader });
  };

  // Where it leads -------------------------------------------------------------------------------------------------------

  /** An order that is for somewhere keeps to that. */
  handleOnPressProfessional = (professional: User) => this.afterOthers(() => this.book(professional));

  /**
   * The step to go on is handed over as a function, so it runs only when leaveOthers calls it.
   */
  private afterOthers = (goOn: () => unknown) => leaveOthers(this, this.business, null, goOn);

  private book(professional: User) {
    // Comes before the type is read, so the choice below is made on the draft as beginBooking
    // leaves it.
    beginBooking(this.business!);
    const type = manager().getOrderType();
    // A draft without a type leaves the place open, and the door decides it from what the
    // professional allows.
    if (!type) return this.door.current?.open(professional, this.business);
    // A type other than LOCAL, whichever it is, leads to ON_SITE.
    const place = type === OrderType.LOCAL ? ServiceType.LOCAL : ServiceType.ON_SITE;
    return openProfessional(this.props.navigation, professional, this.business, place);
  }

  handleOnPressUseMembership = (membership: SubscriptionSubscriber) => this.code.current?.present(membership);

  // What is seen ---------------------------------------------------------------------------------------------------------

  private buildOrderRow = (business: Business) =>
    new CardRow({
      title: texts.business_order,
      subtitle: texts.business_order_text,
      icon: 'basket-outline',
      iconSize: 30,
      onPress: () => this.afterOthers(() => openCatalog(this.props.navigation, business)),
      testID: 'business-profile-order',
    });

  private buildRows({ people, sells, held, plans }: Answer): Row[] {
    const business = this.business!;
    const style = this.theme.mh24;
    // Somebody who allows neither place is left out, since BookingDoor would have nowhere to lead
    // for her.
    const bookable = people.filter(
      ({ entityMeta }) => entityMeta?.allowedServiceTypeLocal || entityMeta?.allowedServiceTypeOnsite,
    );
    const head = this.extraService
      ? []
      : [
          new ShopHead({ business }),
          new SpaceComponent({ height: 24 }),
          ...(sells ? [this.buildOrderRow(business)] : []),
          ...membershipRows(
            { held, plans },
            {
              use: this.handleOnPressUseMembership,
              navigation: this.props.navigation,
              // Loads again quietly through the callback given to the sheet, so the membership
              // rows are read anew.
              enter: () => this.shared.current?.present(undefined, () => this.loadData(true)),
            },
            style,
          ),
        ];
    const cards = bookable.map(user => new ProfessionalCard({ user, onPress: this.handleOnPressProfessional }));
    // The heading comes only together with cards, so a shop with nobody to book shows no empty
    // section.
    return [
      ...head,
      ...(cards.length ? [new SimpleHeaderComponent({ title: texts.business_book, style }), ...cards] : []),
    ];
  }

  override render() {
    // The bar names the shop once its head is scrolled away, and from the start for an extra
    // service, because buildRows leaves the head out then.
    const { business, extraService } = this;
    const { rows, refreshing, showInHeader } = this.state;
    return this.frame(
      null,
      <>
        <ProfileBar
          name={business?.name ?? ''}
          picture={business?.getImage() ?? null}
          initials={business?.getInitials() ?? ''}
          named={showInHeader || extraService}
          navigation={this.props.navigation}
          testID="business-profile"
        />
        <RowList
          rows={rows}
          onScroll={this.handleOnScroll}
          onRefresh={this.handleOnRefresh}
          refreshing={refreshing}
          style={this.theme.flex_1}
          contentStyle={[this.theme.tablet_center, this.theme.pb24]}
          testID="business-profile"
        />
        <SubscriptionQRComponent
          ref={this.code}
          testID="business-profile-control-2"
          navigation={this.props.navigation}
        />
        <SharedMembershipSheet ref={this.shared} />
        <BookingDoor ref={this.door} navigation={this.props.navigation} />
      </>,
    );
  }
}

export default withAppearance(BusinessDetailView);

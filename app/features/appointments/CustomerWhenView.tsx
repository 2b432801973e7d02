/*
 * Lets a customer pick a professional and a start for the service that is current in the shared
 * OrderManager. The professionals are looked up on mount and again when the page gets focus with
 * another service. The chosen one decides which times the SlotPicker offers, and the picker
 * reports start and timezone back into the state. Continue hands all of it to keepBooking and goes
 * to the order request. The service itself is a plain field, not state, so whoever changes it must
 * ask for a new render.
 */
import { ActivityIndicator, ScrollView, View } from 'react-native';
import { OrderManager } from '@/features/draft/OrderManager';
import OrderMenuCartButtonComponent from '@/features/orders/OrderMenuCartButtonComponent';
import { formatPlannedHour } from '@/foundation/format/dates';
import { capitalize } from '@/foundation/format/names';
import { businessWhere } from '@/foundation/texts/businesses/businessWhere';
import { textsOf } from '@/foundation/texts/Localization';
import { serviceRecords } from '@/foundation/texts/services/serviceRecords';
import type { User } from '@/models/accounts/User';
import { type Service, ServiceStatus } from '@/models/orders/Service';
import { navigate, replace } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import ActionBar from '@/ui/controls/ActionBar';
import HelpMessageComponent from '@/ui/parts/HelpMessageComponent';
import Section from '@/ui/parts/Section';
import { keepBooking } from './booking/keepBooking';
import { professionalsFor } from './booking/professionalsFor';
import SlotPicker from './booking/SlotPicker';
import UserGridListComponent from './booking/UserGridListComponent';
import ServiceItemSimpleComponent from './ServiceItemSimpleComponent';

const texts = textsOf(serviceRecords, businessWhere);
const manager = () => OrderManager.getInstance();

interface State {
  /** Those who can do all that is wanted; none until they are known. */
  professionals: User[] | null;
  /**
   * Starts as the one the manager already has, and may be replaced once the professionals are
   * known.
   */
  professional: User | null;
  /**
   * Null until the picker reports a time; without it Continue goes nowhere.
   */
  start: Date | null;
  /** Of the clocks by which people come. */
  timezone: string | null;
}

/** A customer chooses who serves her, and when. What she wants has been chosen before. */
class CustomerWhenView extends ScreenComponent<ScreenProps, State> {
  /**
   * Must stay above siblings and begin: class fields are set from top to bottom, and both of those
   * read this.service.
   */
  private service: Service | null = manager().getCurrentService();
  /**
   * The other services of the same order, told apart by their reference. The picker gets them
   * along with the service.
   */
  private siblings = manager()
    .getServices()
    .filter(({ reference }) => reference !== this.service?.reference);
  /** Whoever books one thing more wants it on the same day. */
  private begin = new Date(
    Math.max(Date.now(), Number(this.service?.reservationDate ?? this.siblings[0]?.reservationDate ?? 0)),
  );
  override state: State = {
    professionals: null,
    professional: manager().getProfessionalUser(),
    start: null,
    timezone: null,
  };

  override componentDidMount() {
    this.loadData();
    // addListener returns the function that ends the listening; releases keeps it so that it can
    // be called later.
    this.releases.add(this.props.navigation.addListener('focus', this.handleOnFocus));
  }

  /** She comes back with more to be done in the same visit: not everybody does that, and it takes longer. */
  private handleOnFocus = () => {
    // Focus also comes when the page is first shown, or when she returns without a change. The
    // same object then means that nothing has to be loaded again.
    const service = manager().getCurrentService();
    if (!service || service === this.service) return;
    this.service = service;
    // Setting a field draws nothing. This shows the new items at once, while the professionals are
    // still being looked up.
    this.forceUpdate();
    this.loadData();
  };

  /**
   * Finds who can do the service and settles who is chosen. The choice is read inside the setState
   * function, so a press made while the request ran still counts. If 7 was chosen and the answer
   * holds 3 and 7, it stays 7, now as the object from the answer; if it holds 3 and 5, the choice
   * falls to 3; if it is empty, to null.
   */
  private loadData = () => {
    const { business, user } = manager();
    // Without a business there is nobody to look up: the manager's user is the one professional.
    // If that is missing too, the empty list leads to the message that nobody is there.
    if (!business) return this.setState({ professionals: user ? [user] : [], professional: user });
    this.load(
      'ServiceWhenView/loadData',
      () => professionalsFor(this.service, business),
      professionals =>
        this.setState(({ professional }) => ({
          professionals,
          professional: professionals.find(({ id }) => id === professional?.id) ?? professionals[0] ?? null,
        })),
      { quiet: true },
    );
  };

  // What people do -------------------------------------------------------------------------------------------------------

  private handleOnPressProfessional = (professional: User) => this.setState({ professional });
  /**
   * A null start takes an earlier choice back, and the button loses its time again.
   */
  private handleOnStart = (start: Date | null, timezone: string | null) => this.setState({ start, timezone });

  /** The summary that is open already goes on with this one; else it takes the place of this page. */
  handleOnPressContinue = () => {
    const { professional, start, timezone } = this.state;
    // The button can be pressed before everything is chosen; the dialog answers then, and nothing
    // is kept.
    if (!professional || !start) return this.dialogComponent.current?.present({ title: texts.service_when_invalid });
    // Comes before the navigation, so that the choice has been handed over when the next page is
    // drawn.
    keepBooking({ professional, start, timezone, status: ServiceStatus.REQUESTED, customer: null }, false);
    const { navigation } = this.props;
    // If there is no navigation state, this is undefined and counts as not open, so the page is
    // replaced.
    const isOpen = navigation.getState()?.routes.some(({ name }) => name === Screens.ORDER_REQUEST);
    return (isOpen ? navigate : replace)(navigation, Screens.ORDER_REQUEST);
  };

  // What is seen ---------------------------------------------------------------------------------------------------------

  /** Some take their own time for what they do. */
  private serviceFor({ id }: User, service: Service) {
    // The professional's own settings go onto a copy. Put on the service itself, those of one
    // professional would still be there when another is looked at.
    const own = service.copyWith();
    manager().applyProfessionalCustomization(own, id);
    return own;
  }

  /**
   * The title can be pressed only where the screen for more items can be opened. The keys join
   * itemId with the item's id or, lacking that, its place: two new items with itemId 4 become "4
   * 0" and "4 1" and do not clash.
   */
  private renderWhat({ serviceItems }: Service) {
    const { navigation } = this.props;
    const more = () => navigate(navigation, Screens.ORDER_SERVICE_ITEMS);
    return (
      <Section
        title={texts.service_what}
        onPress={canOpen(Screens.ORDER_SERVICE_ITEMS) ? more : undefined}
        testID="service-when-add-item"
      >
        {serviceItems?.map((item, place) => (
          <ServiceItemSimpleComponent key={`${item.itemId} ${item.id ?? place}`} serviceItem={item} />
        ))}
      </Section>
    );
  }

  private renderWho() {
    const { professionals, professional } = this.state;
    // Null means not known yet and shows the spinner; an empty list means known, and nobody.
    if (!professionals) return <ActivityIndicator style={this.theme.mt24} color={this.colors.secondaryAccent} />;
    if (!professionals.length)
      return (
        <HelpMessageComponent title={texts.service_when_nobody} icon="account-off-outline" style={this.theme.mh24} />
      );
    // Without a business the list holds just the manager's user, so there is nothing to choose.
    if (!manager().business) return null;
    return (
      <Section title={texts.business_where_self_choose}>
        <UserGridListComponent
          users={professionals}
          selectedUserId={professional?.id}
          onPress={this.handleOnPressProfessional}
          testID="service-when-professional"
        />
      </Section>
    );
  }

  /**
   * Offers the times of the chosen professional. The picker begins at this.begin, which is the
   * later of now and the day already reserved: with a sibling booked for next Friday it begins
   * there, with one from yesterday it begins now.
   */
  private renderTimes(whole: Service) {
    const { professional, professionals } = this.state;
    // The professional may be known from the manager before the list is. The times wait for the
    // list, as it can still change the choice.
    if (!professional || !professionals?.length) return null;
    // Adapted first, because the picker and the buffer below both go by this copy.
    const service = this.serviceFor(professional, whole);
    return (
      <SlotPicker
        service={service}
        professionalUserId={professional.id!}
        businessId={manager().businessId}
        begin={this.begin}
        siblings={this.siblings}
        buffer={service.getLastMinuteBufferMinutes(professional.id)}
        onChange={this.handleOnStart}
        testID="service-when"
      />
    );
  }

  /**
   * An arrow function, as render hands it to the frame without calling it.
   */
  private renderCart = () => (
    <OrderMenuCartButtonComponent
      count={manager().getServiceCount()}
      navigation={this.props.navigation}
      testID="service-when-control-1"
    />
  );

  override render() {
    const { service } = this;
    const { start, timezone } = this.state;
    // Stays null without a start; the button then carries its plain word, else the word and the
    // hour.
    const time = start && capitalize(formatPlannedHour(start, timezone));
    // If the manager had no current service, the frame comes with its title and back button but
    // without content.
    return this.frame(
      {
        title: manager().business?.name ?? texts.service_reservation_when,
        back: true,
        rightButton: manager().getServiceCount() ? this.renderCart : undefined,
        testIDPrefix: 'service-when',
        backTestID: 'service-when-back',
      },
      service && (
        <>
          <ScrollView style={this.theme.flex_1} contentContainerStyle={this.theme.pb24}>
            <View style={this.theme.tablet_center}>
              {this.renderWhat(service)}
              {this.renderWho()}
              {this.renderTimes(service)}
            </View>
          </ScrollView>
          <ActionBar
            main={{
              title: time ? `${texts.word_continue} · ${time}` : texts.word_continue,
              onPress: this.handleOnPressContinue,
              testID: 'service-when-continue',
            }}
          />
        </>
      ),
    );
  }
}

export default withAppearance(CustomerWhenView);

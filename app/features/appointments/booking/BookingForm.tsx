/*
 * Asks for everything that makes up an appointment and hands it over when the host calls `read`.
 * What is booked belongs to the host and comes in through the props; customer, professional and
 * whether it is past live in the state, and the chosen time in plain fields. The items decide
 * which professionals can be chosen, and the professional decides which times are offered, so a
 * change of items loads the professionals again. The host may also call `handleTaken` when saving
 * shows that the time is gone.
 */
import React, { type ReactNode } from 'react';
import { ActivityIndicator, ScrollView, View } from 'react-native';
import CustomerPicker, { type CustomerPickerProps } from '@/features/customers/CustomerPicker';
import { OrderManager } from '@/features/draft/OrderManager';
import { isSameService } from '@/features/draft/orderBooking';
import { getInitialsFromName } from '@/foundation/format/names';
import { error } from '@/foundation/logs/errors';
import { businessWhere } from '@/foundation/texts/businesses/businessWhere';
import { textsOf } from '@/foundation/texts/Localization';
import { service as serviceTexts } from '@/foundation/texts/services/service';
import { serviceRecords } from '@/foundation/texts/services/serviceRecords';
import type { User } from '@/models/accounts/User';
import type { Customer } from '@/models/customers/Customer';
import type { Order } from '@/models/orders/Order';
import { type Service, ServiceStatus } from '@/models/orders/Service';
import type { ServiceItem } from '@/models/orders/ServiceItem';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { ProfessionalAssignationViewType } from '@/shell/session/viewChoices';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import DialogComponent from '@/ui/dialogs/DialogComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import PersonRow from '@/ui/lists/PersonRow';
import HelpMessageComponent from '@/ui/parts/HelpMessageComponent';
import Section from '@/ui/parts/Section';
import TwoColumns from '@/ui/parts/TwoColumns';
import ServiceItemSimpleComponent from '../ServiceItemSimpleComponent';
import { professionalsFor, shopFor } from './professionalsFor';
import SlotPicker from './SlotPicker';
import UserGridListComponent from './UserGridListComponent';

const texts = textsOf(serviceTexts, serviceRecords, businessWhere);
const application = () => ApplicationManager.getInstance();

/** Who serves, when, and whether it is still to come. */
export interface Booking {
  professional: User;
  /**
   * For a past appointment this is the current hour, since no time is asked.
   */
  start: Date;
  /** Of the clocks by which people come. */
  timezone?: string | null;
  status: ServiceStatus;
  /**
   * Null is possible where the customer is not required, as when rescheduling.
   */
  customer: Customer | null;
}

interface BookingFormProps {
  service: Service;
  /** The order that it belongs to, unless that is the one in progress. */
  order?: Order | null;
  /** It has its customer and is still to come: only who serves and when are asked. */
  rescheduleMode?: boolean;
  /**
   * Without it the times are offered with a buffer of 0 minutes.
   */
  applyLastMinuteBuffer?: boolean;
  /** The customer is chosen elsewhere. */
  onlyAddToCalendar?: boolean;
  /** Many sell what they have just done: the next sale begins with the same answer. A new appointment is still to come. */
  inSale?: boolean;
  /** Of the screen around it, from which somebody new can be written down. */
  navigation?: CustomerPickerProps['navigation'];
  /**
   * Without it no row for a first item is offered, so the host decides whether items can be added.
   */
  onPressAddItem?: () => void;
  onPressRemoveItem?: (item: ServiceItem) => void;
  /** Follows the time that is chosen. */
  onStart?: (start: Date | null, timezone: string | null) => void;
  testIDPrefix?: string;
}

interface State {
  /** None until they are known. */
  professionals: User[] | null;
  /**
   * Set when loading the professionals fails; a retry row then takes the place of the list.
   */
  failed: boolean;
  professional: User | null;
  customer: Customer | null;
  past: boolean;
  viewType: ProfessionalAssignationViewType;
}

/** Without the minutes, which nobody remembers afterwards. */
const thisHour = () => new Date(new Date().setMinutes(0, 0, 0));

/**
 * The item ids in one string, such as "3,5". Comparing two of them shows whether items were added,
 * removed or put in another order; a missing list counts as no items.
 */
const itemsOf = ({ serviceItems }: Service) => (serviceItems ?? []).map(({ itemId }) => itemId).join();

/** Books an appointment: what, for whom, with whom and when. Its host asks it for the answer. */
class BookingForm extends ManagedComponent<BookingFormProps, State> {
  /**
   * Where the choice between past and coming is hidden, `past` starts as false, because nobody
   * could switch it back there.
   */
  override state: State = {
    professionals: null,
    failed: false,
    professional: this.props.service.professionalUser,
    customer: this.props.service.customer,
    past: !this.hidesWhenOptions && this.startsPast(),
    viewType: application().getProfessionalAssignationViewType(),
  };
  private dialog = React.createRef<InstanceType<typeof DialogComponent>>();
  private customers = React.createRef<InstanceType<typeof CustomerPicker>>();
  private slots = React.createRef<InstanceType<typeof SlotPicker>>();
  /**
   * Time and zone are not in the state: choosing a time need not redraw this form. `read` takes
   * them from here, and the host hears of them through `onStart`.
   */
  private start: Date | null = null;
  private timezone: string | null = null;
  /**
   * Worked out once, when the form is made. Appointments that join the order later are not in it.
   */
  private siblings = this.findSiblings();
  /**
   * Fixed for the life of the form, as it is drawn from the order given at the start.
   */
  private shop = shopFor(this.props.order);

  private startsPast() {
    const { service, inSale } = this.props;
    // A completed appointment is past. In a sale the answer given last time, which the application
    // remembers, decides.
    return service.status === ServiceStatus.COMPLETED || (!!inSale && application().getOrderSalePastReservation());
  }

  /** Nobody moves an appointment into the past, and customers book nothing there. */
  private get hidesWhenOptions() {
    return this.props.rescheduleMode === true || !application().isApplicationModeProfessional();
  }

  /** The rest of the order, as it stands here. */
  private findSiblings() {
    // With an order given, its appointments are used, otherwise those of the draft. The
    // appointment being booked is left out both as the same object and as a copy, or it would
    // stand in its own way when times are sought.
    const { service, order } = this.props;
    const others = order ? (order.services ?? []) : OrderManager.getInstance().getServices();
    return others.filter(other => other !== service && !isSameService(other, service));
  }

  override componentDidMount() {
    this.loadData();
  }

  /**
   * Other items may need other professionals, so these are loaded again. A new customer from the
   * host replaces the one chosen here; without the comparison every redraw of the host would undo
   * that choice.
   */
  override componentDidUpdate({ service }: BookingFormProps) {
    const now = this.props.service;
    if (itemsOf(service) !== itemsOf(now)) this.loadData();
    if (service.customer !== now.customer) this.setState({ customer: now.customer });
  }

  loadData = async () => {
    // Loads can overlap when items change quickly. `isCurrent` tells whether this one still
    // counts, so a slow early answer cannot replace a later one.
    const isCurrent = this.turn('professionals');
    this.setState({ failed: false });
    try {
      const able = await professionalsFor(this.props.service, this.shop);
      // Read after the wait, so a professional picked while loading is still respected.
      const { professional: before } = this.state;
      const isAmong = (people: User[]) => people.some(({ id }) => id === before?.id);
      // Who holds an appointment keeps it, though she takes no new ones of the kind; unless she has left the team.
      const keepsIt = this.props.rescheduleMode && !isAmong(able) && isAmong(await professionalsFor(null, this.shop));
      // Asked after the last wait and before the state is set; any further wait belongs above this
      // line.
      if (!isCurrent()) return;
      const professionals = keepsIt ? [before!, ...able] : able;
      // An order names the professionals of its appointments only by their ids.
      const holder = before?.id ?? this.props.service.professionalUserId;
      // The one chosen or named by the appointment comes first, then the signed-in user, then the
      // first in the list. With 4 and 7 able, 9 named and 7 signed in, 9 is not found and 7 is
      // taken. An empty list gives null.
      const known = [holder, application().getUser()?.id].map(wanted => professionals.find(({ id }) => id === wanted));
      const professional = known[0] ?? known[1] ?? professionals[0] ?? null;
      this.setState({ professionals, professional });
    } catch (failure) {
      error('BookingForm/loadData', failure);
      // The failure of an outdated load is logged but not shown, since a newer one is on its way.
      if (isCurrent()) this.setState({ failed: true });
    }
  };

  /** Whose order it is, until somebody else is named; the order may have learnt that only just now. */
  private get customer() {
    // Read at each use and not copied into the state, so a customer whom the order learns of late
    // still appears at the next drawing.
    return this.state.customer ?? (this.props.order ?? OrderManager.getInstance()).requestCustomer;
  }

  // For the host ---------------------------------------------------------------------------------------------------------

  /** What was chosen; null after saying what is missing. */
  read(): Booking | null {
    // Taken through the getter, so the customer of the order counts even if none was picked here.
    const { customer } = this;
    const { professional, past } = this.state;
    const { rescheduleMode, onlyAddToCalendar } = this.props;
    // Customers who book for themselves are not asked, nor is a customer needed when rescheduling
    // or merely adding to the calendar.
    const needsCustomer = !rescheduleMode && !onlyAddToCalendar && application().isApplicationModeProfessional();
    // One message at a time, in this order: time, professional, customer. A past appointment needs
    // no time. While the professionals are still loading there may be none yet, and that is
    // reported in the same way.
    const missing =
      (!past && !this.start && texts.service_when_invalid) ||
      (!professional && texts.service_when_professional_missing) ||
      (needsCustomer && !customer && texts.service_when_customer_missing);
    if (missing) this.dialog.current?.present({ title: missing });
    if (missing || !professional) return null;
    const status = past ? ServiceStatus.COMPLETED : ServiceStatus.SCHEDULED;
    // A past appointment begins at the full hour: read at 14:37, it says 14:00. The customer is
    // the one the checks above have seen.
    return { professional, customer, status, timezone: this.timezone, start: (!past && this.start) || thisHour() };
  }

  /** Somebody else has booked that time meanwhile. */
  handleTaken() {
    // Says what happened and loads the times again, so the one just taken can disappear from the
    // offer. Customer and professional stay chosen.
    this.dialog.current?.present({ title: texts.service_when_taken });
    this.slots.current?.reload();
  }

  // What people do -------------------------------------------------------------------------------------------------------

  private handleOnStart = (start: Date | null, timezone = this.timezone) => {
    // The fields are set before the host is told, so it can call `read` at once and get the new
    // time. A call without a zone keeps the last one.
    this.start = start;
    this.timezone = timezone;
    this.props.onStart?.(start, timezone);
  };

  handleOnPressWhenOption = (past: boolean) => {
    // The time goes first, here and at the host, whose button would otherwise still name it.
    // Switching back to a coming appointment therefore needs a new choice.
    this.handleOnStart(null);
    // Remembered for the next sale; outside a sale the setting is left alone.
    if (this.props.inSale) application().setOrderSalePastReservation(past);
    this.setState({ past });
  };

  /**
   * Setting the professional redraws the times with her id and her own version of the service.
   */
  handleOnPressProfessionalUser = (professional: User) => this.setState({ professional });

  handleOnPressToggleProfessionalView = () => {
    const { LIST, GRID } = ProfessionalAssignationViewType;
    const viewType = this.state.viewType === GRID ? LIST : GRID;
    // Stored with the application too, so the next form opens in the same view.
    application().setProfessionalAssignationViewType(viewType);
    this.setState({ viewType });
  };

  /**
   * The picker hands over a list, of which the first is taken. Until then the customer shown
   * before stays.
   */
  handleOnPressCustomer = () =>
    this.customers.current?.present(undefined, ([{ customer }]) => this.setState({ customer }));

  // What is seen ---------------------------------------------------------------------------------------------------------

  private testID(role: string) {
    // With the prefix "service-when", the role "customer" gives "service-when-customer"; without a
    // prefix it begins with "booking".
    return `${this.props.testIDPrefix ?? 'booking'}-${role}`;
  }

  /**
   * An item that has no id of its own yet is told apart by its place. The same item added twice
   * gets the keys "5 0" and "5 1" instead of one key for both.
   */
  renderWhat() {
    const { service, onPressAddItem, onPressRemoveItem } = this.props;
    return (
      <Section title={texts.service_what} onPress={onPressAddItem} testID={this.testID('add-item')}>
        {service.serviceItems?.map((item, place) => (
          <ServiceItemSimpleComponent
            key={`${item.itemId} ${item.id ?? place}`}
            serviceItem={item}
            onPress={onPressRemoveItem}
            label={texts.word_remove}
            testID={this.testID('remove-item')}
          />
        ))}
        {!service.hasServiceItems() && onPressAddItem && (
          <OptionRowComponent
            icon="plus"
            title={texts.service_add_item}
            onPress={onPressAddItem}
            testID={this.testID('first-item')}
          />
        )}
      </Section>
    );
  }

  renderWho() {
    const { customer } = this;
    // Hidden in the two modes in which `read` asks for no customer either; the conditions belong
    // together.
    if (this.props.onlyAddToCalendar || this.props.rescheduleMode) return null;
    return (
      <Section title={texts.word_customer}>
        {customer ? (
          <PersonRow
            name={customer.getFullName()}
            picture={customer.getImage()}
            initials={getInitialsFromName(customer.getFullName())}
            onPress={this.handleOnPressCustomer}
            testID={this.testID('customer')}
          />
        ) : (
          <OptionRowComponent
            icon="account-search-outline"
            title={texts.service_choose_customer}
            onPress={this.handleOnPressCustomer}
            testID={this.testID('customer')}
          />
        )}
      </Section>
    );
  }

  renderWhenOptions() {
    const { past, professionals } = this.state;
    // Waits until there is somebody to serve: while the professionals load, or when there are
    // none, the question is left out.
    if (this.hidesWhenOptions || !professionals?.length) return null;
    // Pressing the option that is already chosen does nothing, or it would wipe out the time
    // picked below.
    const option = (value: boolean, icon: string, title: string, control: number) => (
      <OptionRowComponent
        selectable
        selected={past === value}
        icon={icon}
        title={title}
        onPress={() => past !== value && this.handleOnPressWhenOption(value)}
        testID={this.testID(`control-${control}`)}
      />
    );
    return (
      <Section title={texts.service_reservation_when}>
        {option(false, 'calendar-week', texts.service_reservation_add, 2)}
        {option(true, 'history', texts.service_reservation_past, 1)}
      </Section>
    );
  }

  renderProfessionals() {
    // The order of the cases matters: a failed first load also leaves the list null, so without
    // asking for the failure first the spinner would turn for good.
    const { professionals, professional, failed, viewType } = this.state;
    if (failed)
      return (
        <Section title={texts.business_where_self_choose}>
          <OptionRowComponent
            icon="refresh"
            title={texts.business_where_failed}
            subtitle={texts.word_retry}
            onPress={this.loadData}
            testID={this.testID('retry')}
          />
        </Section>
      );
    // Null means still loading, while an empty list means that nobody can do it; the two are shown
    // differently.
    if (!professionals) return <ActivityIndicator style={this.theme.mt24} color={this.colors.secondaryAccent} />;
    // Whoever works alone serves herself.
    const isOwn = professionals.length === 1 && professionals[0].id === application().getUser()?.id;
    // Leaving out the list does not leave out the professional: `loadData` has already chosen one,
    // so times can be shown and `read` succeeds.
    if (!this.shop || (isOwn && !application().resolveBusinessUser().hasMoreProfessionals)) return null;
    if (!professionals.length)
      return (
        <HelpMessageComponent title={texts.service_when_nobody} icon="account-off-outline" style={this.theme.mh24} />
      );
    const isGrid = viewType === ProfessionalAssignationViewType.GRID;
    return (
      <Section
        title={texts.business_where_self_choose}
        link={isGrid ? texts.service_view_list : texts.service_view_grid}
        onPress={this.handleOnPressToggleProfessionalView}
        testID={this.testID('view')}
      >
        {isGrid ? (
          <UserGridListComponent
            users={professionals}
            selectedUserId={professional?.id}
            onPress={this.handleOnPressProfessionalUser}
            testID={this.testID('professional')}
          />
        ) : (
          professionals.map(user => (
            <PersonRow
              key={user.id}
              name={user.getFullName()}
              picture={user.getImage()}
              initials={user.getInitials()}
              height={60}
              selected={user.id === professional?.id}
              onPress={() => this.handleOnPressProfessionalUser(user)}
              testID={this.testID('professional')}
            />
          ))
        )}
      </Section>
    );
  }

  /** Some take their own time for what they do. */
  private serviceFor({ id }: User) {
    // The customization is applied to a copy, so looking at somebody's times does not change the
    // appointment itself. When rescheduling, it is used as it stands.
    const { service, rescheduleMode } = this.props;
    if (rescheduleMode) return service;
    const own = service.copyWith();
    OrderManager.getInstance().applyProfessionalCustomization(own, id);
    return own;
  }

  renderTimes() {
    const { applyLastMinuteBuffer } = this.props;
    const { professionals, professional, past } = this.state;
    // Times need an item and somebody who does it, and a past appointment has none to offer.
    // Without this part no time can be chosen, and `read` then says so for a coming appointment.
    if (past || !professional || !professionals?.length || !this.props.service.hasServiceItems()) return null;
    // Taken for the chosen professional at each drawing, so another choice brings her own
    // durations or settings along.
    const service = this.serviceFor(professional);
    return (
      <SlotPicker
        ref={this.slots}
        service={service}
        professionalUserId={professional.id!}
        businessId={this.shop?.id ?? null}
        begin={this.begin}
        siblings={this.siblings}
        buffer={applyLastMinuteBuffer ? service.getLastMinuteBufferMinutes(professional.id) : 0}
        canOfferExtraDates={application().isApplicationModeProfessional()}
        onChange={this.handleOnStart}
        testID={this.props.testIDPrefix}
      />
    );
  }

  /** Where to begin looking: never in the past. */
  private begin = (() => {
    // Worked out once, so later drawings pass the same date. An appointment of yesterday begins
    // the search now, one for next week begins it there.
    const { reservationDate } = this.props.service;
    return reservationDate && reservationDate > new Date() ? reservationDate : new Date();
  })();

  /**
   * On a wide screen the two parts stand side by side; on others they follow each other in one
   * scrolling column, with what and for whom above who and when.
   */
  private renderColumns(side: ReactNode, main: ReactNode) {
    if (this.wide) return <TwoColumns side={side} main={main} />;
    return (
      <ScrollView style={this.theme.flex_1} contentContainerStyle={{ paddingBottom: 24 }}>
        <View style={this.theme.tablet_center}>
          {side}
          {main}
        </View>
      </ScrollView>
    );
  }

  /**
   * Dialog and customer picker stand outside the columns, so their refs work in both layouts.
   */
  override render() {
    return (
      <View style={this.theme.flex_1}>
        <DialogComponent ref={this.dialog} />
        <CustomerPicker ref={this.customers} navigation={this.props.navigation} />
        {this.renderColumns(
          <>
            {this.renderWhat()}
            {this.renderWho()}
            {this.renderWhenOptions()}
          </>,
          <>
            {this.renderProfessionals()}
            {this.renderTimes()}
          </>,
        )}
      </View>
    );
  }
}

export default withAppearance(BookingForm);

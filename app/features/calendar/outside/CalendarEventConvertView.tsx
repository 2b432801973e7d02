import { ConnectionManager } from '@/api/ConnectionManager';
import { DashboardsApi } from '@/api/dashboards';
import { OrdersApi } from '@/api/orders';
import SlotPicker from '@/features/appointments/booking/SlotPicker';
import { readWholeCatalog } from '@/features/catalog/readWholeCatalog';
import CustomerPickerCardComponent from '@/features/customers/CustomerPickerCardComponent';
import { CustomerManager } from '@/features/draft/caches/CustomerManager/CustomerManager';
import { EventManager, EventType } from '@/foundation/EventManager';
import { formatOrderDateWithHour } from '@/foundation/format/dates';
import { inShop } from '@/foundation/format/shopDays';
import { type Owner, session } from '@/foundation/session';
import { calendar as calendarTexts } from '@/foundation/texts/calendar';
import { textsOf } from '@/foundation/texts/Localization';
import { newUuid } from '@/foundation/uuid';
import { type CalendarEventBlock, parseCalendarEventBlock } from '@/models/calendar/externalCalendar';
import { type Item, ItemType } from '@/models/catalog/Item';
import type { Customer } from '@/models/customers/Customer';
import { Order, OrderBahavior } from '@/models/orders/Order';
import { Service, ServiceStatus } from '@/models/orders/Service';
import { ServiceItem } from '@/models/orders/ServiceItem';
import { OrderType } from '@/models/orders/values';
import { replace } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { Overview } from '@/ui/archetypes/Overview';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import ActionBar from '@/ui/controls/ActionBar';
import ChoiceField from '@/ui/controls/ChoiceField';
import FactRow from '@/ui/lists/FactRow';
import Section from '@/ui/parts/Section';
import { suggestCustomer } from './suggestCustomer';

const texts = textsOf(calendarTexts);

interface Extra {
  customer: Customer | null;
  itemId: number | null;
  professionalUserId: number | null;
  start: Date | null;
}

/** Whoever is signed in may keep the calendar and not know the team. */
function team() {
  const [own, others] = [
    ApplicationManager.getInstance().getUser(),
    ApplicationManager.getInstance().getProfessionalUsers(),
  ];
  return own && !others.some(({ id }) => id === own.id) ? [own, ...others] : others;
}

/** Whoever works alone offers all of it. */
const isOffered = (item: Item, professionalUserId: number | null) =>
  !professionalUserId || !session().getOwner()?.businessId || item.getItemAssignation(professionalUserId) !== null;

/** Makes an appointment of what somebody has written into another calendar. */
class CalendarEventConvertView extends Overview<Item[], ScreenProps<{ event: object }>, Extra> {
  private readonly event: CalendarEventBlock = parseCalendarEventBlock(this.props.route.params?.event ?? {});

  about() {
    return {
      name: 'CalendarEventConvertView',
      title: texts.calendar_convert_title,
      testID: 'calendar-event-convert',
    };
  }
  protected override extra(): Extra {
    return { customer: null, itemId: null, professionalUserId: null, start: null };
  }

  /** The services, with what the event says of professional, service and customer already chosen. */
  async fetch(owner: Owner) {
    const { calendarId, matchItemId } = this.event;
    const userId = session().getUser()?.id;
    const [calendars, { items }, customers] = await Promise.all([
      ConnectionManager.getInstance(DashboardsApi).listConnectedCalendars(userId, owner.businessId),
      readWholeCatalog(owner),
      this.findCustomers(),
    ]);
    const calendar = calendars.find(({ id }) => id === calendarId);
    const services = items.filter(({ type }) => type === ItemType.SERVICE);
    const known = services.find(({ id }) => Number(id) === Number(matchItemId));
    const { customer, itemId } = this.state;
    // Whoever keeps the calendar may have left the team.
    const keeper = team().find(({ id }) => id === calendar?.professionalUserId)?.id;
    const professionalUserId = this.state.professionalUserId ?? keeper ?? (owner.businessId ? null : (userId ?? null));
    const wanted = services.find(({ id }) => id === itemId) ?? known;
    this.setState({
      customer: customer ?? suggestCustomer(customers, this.event),
      itemId: wanted && isOffered(wanted, professionalUserId) ? wanted.id : null,
      professionalUserId,
    });
    return services;
  }

  /** What somebody else does not offer has to be chosen anew. */
  private chooseProfessional = (professionalUserId: number | null) =>
    this.setState(now => {
      if (professionalUserId === now.professionalUserId) return null;
      const item = now.data?.find(({ id }) => id === now.itemId);
      return {
        professionalUserId,
        start: null,
        itemId: item && isOffered(item, professionalUserId) ? now.itemId : null,
      };
    });

  private async findCustomers(): Promise<Customer[]> {
    const words = [...this.event.attendees.map(guest => /[^\s<]+@[^\s>]+/.exec(guest)?.[0]), this.event.clientName];
    const found = await Promise.all(
      words.flatMap(search => (search ? CustomerManager.getInstance().retrieveCustomers({ search, limit: 10 }) : [])),
    );
    return found.flat();
  }

  /** As this professional does it, in her time and at her price. */
  private get service(): Service | null {
    const { itemId, professionalUserId, customer, start } = this.state;
    const item = this.state.data?.find(({ id }) => id === itemId);
    if (!item || !professionalUserId) return null;
    const own = item.copyWith().loadAssignation(professionalUserId);
    return new Service().copyWith({
      reference: newUuid(),
      type: OrderType.LOCAL,
      status: ServiceStatus.SCHEDULED,
      customerId: customer?.id ?? null,
      professionalUserId,
      currency: item.currency,
      reservationDate: start,
      serviceItems: [new ServiceItem().loadFromItem(own).copyWith({ duration: own.duration })],
    } as Partial<Service>);
  }

  handleOnPressConvert = () => {
    const { customer, start } = this.state;
    const { service } = this;
    const owner = session().getOwner();
    if (!owner) return;
    if (!customer?.id || !service || !start)
      return this.dialogComponent.current?.present({ title: texts.calendar_convert_missing });
    const userId = session().getUser()?.id ?? null;
    const order = new Order().copyWith({
      type: OrderType.LOCAL,
      behavior: OrderBahavior.SALE,
      businessId: owner.businessId,
      userId: owner.businessId ? null : userId,
      requestUserId: customer.referenceUserId,
      requestCustomerId: customer.id,
      currency: service.currency,
      services: [service],
    } as Partial<Order>);
    this.act(
      'CalendarEventConvertView/convert',
      () => ConnectionManager.getInstance(OrdersApi).createOrder(userId, order, null, false, false, this.event.id),
      created => {
        EventManager.getInstance().dispatchEvent(EventType.ORDER_CHANGED, created);
        replace(this.props.navigation, Screens.ORDER_DETAIL, { orderId: created.id! });
      },
    );
  };

  // What is seen ---------------------------------------------------------------------------------------------------------

  sections(items: Item[]) {
    const { customer, itemId, professionalUserId } = this.state;
    const { service } = this;
    const offers = items.filter(item => isOffered(item, professionalUserId));
    return [
      {
        side: true,
        body: (
          <>
            <Section title={texts.calendar_convert_event}>
              <FactRow label={this.event.title ?? ''} value={formatOrderDateWithHour(inShop(this.event.startAt))} />
            </Section>
            <CustomerPickerCardComponent
              navigation={this.props.navigation}
              customer={customer}
              onCustomer={chosen => this.setState({ customer: chosen })}
              testIDPrefix="calendar-event-convert-customer"
            />
            <Section fields>
              <ChoiceField
                value={professionalUserId}
                onChange={this.chooseProfessional}
                placeholder={texts.calendar_convert_professional}
                options={team().map(user => ({ value: user.id, title: user.getFullName() }))}
                testID="calendar-event-convert-professional"
              />
              <ChoiceField
                value={itemId}
                onChange={id => this.setState({ itemId: id })}
                placeholder={texts.calendar_convert_service}
                options={offers.map(({ id, name }) => ({ value: id, title: name ?? '' }))}
                testID="calendar-event-convert-item"
              />
            </Section>
          </>
        ),
      },
      {
        body: service && (
          <SlotPicker
            service={service}
            professionalUserId={professionalUserId!}
            businessId={session().getOwner()?.businessId ?? null}
            begin={this.event.startAt}
            siblings={NONE}
            skipCalendarEventId={this.event.id}
            canOfferExtraDates
            onChange={start => this.setState({ start })}
            testID="calendar-event-convert"
          />
        ),
      },
    ];
  }

  override renderData(items: Item[]) {
    return (
      <>
        {super.renderData(items)}
        <ActionBar
          main={{
            title: texts.calendar_convert_title,
            onPress: this.handleOnPressConvert,
            // Until a time is free and chosen there is nothing to book.
            disabled: !this.state.start,
            testID: 'calendar-event-convert-save',
          }}
        />
      </>
    );
  }
}

const NONE: Service[] = [];

export default withAppearance(CalendarEventConvertView);

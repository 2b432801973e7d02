/*
 * Lets the team book a new appointment on one page. The draft lives in the shared OrderManager:
 * items and customer are changed there, and the screen then takes the current service back into
 * its state to redraw. Professional, time and status stay inside the form until the button is
 * pressed, when they are read, kept in the draft and saved. Afterwards the booked appointment
 * opens in place of this screen, or the form is told that the time was taken.
 */
import React from 'react';
import { View } from 'react-native';
import { OrderManager } from '@/features/draft/OrderManager';
import { saveOrder } from '@/features/draft/saveOrder';
import SearchItemSelectorComponent from '@/features/picker/SearchItemSelectorComponent/SearchItemSelectorComponent';
import { EventManager, type EventPayload, EventType } from '@/foundation/EventManager';
import { formatPlannedHour } from '@/foundation/format/dates';
import { capitalize } from '@/foundation/format/names';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { hasReference } from '@/foundation/logs/ServerError';
import { textsOf } from '@/foundation/texts/Localization';
import { serviceRecords } from '@/foundation/texts/services/serviceRecords';
import type { Item } from '@/models/catalog/Item';
import { type Order, OrderStatus } from '@/models/orders/Order';
import type { Service } from '@/models/orders/Service';
import type { ServiceItem } from '@/models/orders/ServiceItem';
import { OrderType } from '@/models/orders/values';
import { replace } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ScreenComponent } from '@/ui/base/ScreenComponent';
import ActionBar from '@/ui/controls/ActionBar';
import BookingForm from './booking/BookingForm';
import { keepBooking } from './booking/keepBooking';

const texts = textsOf(serviceRecords);

/** The appointment that was begun, with the customer who has been chosen for it. Opened directly, it is a new one. */
function begin(): Service | null {
  // Runs before the first drawing and changes the shared draft, not just this screen.
  const manager = OrderManager.getInstance();
  const application = ApplicationManager.getInstance();
  const user = application.getUser();
  // A draft that was begun and not yet saved is carried on, which is how items chosen beforehand
  // arrive here. A new one is begun when there is none or the last was saved, and needs a
  // signed-in user; without one the result can be null.
  if ((!manager.getCurrentService() || manager.isSaved) && user)
    manager.initializeWithSelfProfessional(OrderType.LOCAL, user, application.getBusiness());
  if (manager.requestCustomer) manager.setCurrentServiceCustomer(manager.requestCustomer);
  return manager.getCurrentService();
}

interface State {
  service: Service | null;
  /**
   * Kept for the title of the button alone; the booking itself is read from the form.
   */
  start: Date | null;
  /** Of the clocks by which people come. */
  timezone: string | null;
}

/** Books a new appointment: what, for whom, with whom and when, on one page. */
class ServiceWhenView extends ScreenComponent<ScreenComponent['props'], State> {
  /**
   * The draft is begun along with the state, so the first drawing already has a service to show.
   */
  override state: State = { service: begin(), start: null, timezone: null };
  private form = React.createRef<InstanceType<typeof BookingForm>>();
  private picker = React.createRef<InstanceType<typeof SearchItemSelectorComponent>>();

  override componentDidMount() {
    this.listen(EventType.ORDER_CUSTOMER, this.handleOnCustomer);
    // Whoever books for somebody begins with what she wants.
    if (!this.state.service?.hasServiceItems()) this.later(0, this.handleOnPressAddItem);
  }

  /**
   * Ends the booking in the shared manager, which outlives this screen.
   */
  override componentWillUnmount() {
    OrderManager.getInstance().endBooking();
    super.componentWillUnmount();
  }

  // What people do -------------------------------------------------------------------------------------------------------

  private handleOnCustomer = ({ customer }: EventPayload<'ORDER_CUSTOMER'>) => {
    OrderManager.getInstance().setCurrentServiceCustomer(customer);
    this.refresh();
  };

  /**
   * The manager changes the draft outside React, so nothing is redrawn until the service is set
   * again here. Whatever changes the draft has to call this afterwards.
   */
  private refresh = () => this.setState({ service: OrderManager.getInstance().getCurrentService() });

  handleOnPressAddItem = () => this.picker.current?.present({ showCategories: true });

  handleOnPressItem = (item: Item) => {
    this.picker.current?.handleOnPressConfirm();
    OrderManager.getInstance().addServiceItem(item);
    this.refresh();
  };
  private handleOnPressRemoveItem = (item: ServiceItem) => {
    OrderManager.getInstance().removeServiceItem(item);
    this.refresh();
  };

  private handleOnStart = (start: Date | null, timezone: string | null) => this.setState({ start, timezone });

  /**
   * Items are checked here, the rest in the form. `read` shows its own message when something is
   * missing and answers null, so this stops without a second dialog.
   */
  handleOnPressBook = () => {
    if (!this.state.service?.hasServiceItems())
      return this.dialogComponent.current?.present({ title: texts.service_choose_items });
    const booking = this.form.current?.read();
    if (!booking) return;
    // An appointment without a customer leaves the one in the draft as it is.
    if (booking.customer) OrderManager.getInstance().setRequestCustomer(booking.customer);
    // Must come before saving: `saveOrder` is handed nothing but the status, so the answers have
    // to be in the draft by then.
    keepBooking(booking);
    this.act('ServiceWhenView/handleOnPressBook', () => saveOrder(OrderStatus.IN_PROGRESS), this.open);
  };

  private open = ({ services }: Order) => {
    // The saved order may come back without appointments. Then there is nothing to show and the
    // screen goes back; otherwise the first one is announced and opened.
    const [booked] = services ?? [];
    if (!booked) return this.props.navigation.goBack();
    EventManager.getInstance().dispatchEvent(EventType.SERVICE_CHANGED, booked);
    replace(this.props.navigation, Screens.SERVICE_DETAIL, { serviceSerialized: booked.getSerialized() });
  };

  /** Of two who book the same time, one has to look for another. */
  protected override presentFailure(failure: unknown) {
    // An overlap goes to the form, which says so and loads the times again while the other answers
    // stay. Other failures take the usual way.
    const isTaken = hasReference(failure, ErrorReferences.ORDER_SERVICE_OVERLAP_ERROR);
    if (isTaken) this.form.current?.handleTaken();
    else super.presentFailure(failure);
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  override render() {
    const { service, start, timezone } = this.state;
    // What is booked may stand above the edge of the screen: the button says it again.
    const time = start && capitalize(formatPlannedHour(start, timezone));
    const application = ApplicationManager.getInstance();
    // Without a service the frame and its title stand alone, with neither form nor button.
    return this.frame(
      { title: texts.service_new, back: true, testIDPrefix: 'service-when', backTestID: 'service-when-back' },
      service && (
        <>
          <View style={this.theme.flex_1}>
            <BookingForm
              ref={this.form}
              navigation={this.props.navigation}
              service={service}
              onPressAddItem={this.handleOnPressAddItem}
              onPressRemoveItem={this.handleOnPressRemoveItem}
              onStart={this.handleOnStart}
              testIDPrefix="service-when"
            />
          </View>
          <ActionBar
            main={{
              title: time ? `${texts.service_book} · ${time}` : texts.service_book,
              onPress: this.handleOnPressBook,
              testID: 'service-when-book',
            }}
          />
          <SearchItemSelectorComponent
            ref={this.picker}
            navigation={this.props.navigation as never}
            userId={application.getUser()?.id}
            businessId={application.getBusiness()?.id}
            servicesOnly
            singleSelect
            onPressItem={this.handleOnPressItem}
            testIDPrefix="service-when-picker"
          />
        </>
      ),
    );
  }
}

export default withAppearance(ServiceWhenView);

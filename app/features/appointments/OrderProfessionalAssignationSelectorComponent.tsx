/*
 * A sheet in which the host settles who holds an appointment and when, for a new one or for one
 * being moved. Opening it changes the services of the shared OrderManager, the form inside makes
 * the choice, and closing it gives the manager its own services back. Confirming reads the form,
 * keeps the booking unless it is a move, tells the parent and closes, in that order. A present
 * without its dismissed would leave the order in progress with the wrong services.
 */
import React from 'react';
import { Text, View } from 'react-native';
import { OrderManager } from '@/features/draft/OrderManager';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { service as serviceTexts } from '@/foundation/texts/services/service';
import { serviceRecords } from '@/foundation/texts/services/serviceRecords';
import type { User } from '@/models/accounts/User';
import type { Order } from '@/models/orders/Order';
import type { Service, ServiceStatus } from '@/models/orders/Service';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import ActionBar from '@/ui/controls/ActionBar';
import IconButton from '@/ui/controls/IconButton';
import { SheetComponent } from '@/ui/sheets/SheetComponent';
import BookingForm from './booking/BookingForm';
import { keepBooking } from './booking/keepBooking';

const texts = textsOf(serviceTexts, serviceRecords);

interface AssignationProps {
  /** An appointment that the server has: its host asks that one to move it. Else the order gets the choice. */
  rescheduleMode?: boolean;
  /** Called once, when everything was chosen. */
  onComplete: (professional: User, start: Date, status: ServiceStatus) => void;
  applyLastMinuteBuffer?: boolean;
  /**
   * Reaches the form as it is, and keepBooking turned round: true here becomes false there.
   */
  onlyAddToCalendar?: boolean;
  testIDPrefix?: string;
}

interface Opening {
  service: Service;
  /** The order of the service, unless that is the one in progress. */
  order: Order | null;
}

const styles = (colors: Palette) => ({
  bar: {
    height: 50,
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: 24,
    paddingRight: 8,
    borderBottomWidth: 1,
    borderBottomColor: colors.borderContent,
  },
  title: { flex: 1, fontFamily: FontFamily.special_bold, fontSize: 18, color: colors.primaryText },
  ground: { flex: 1, backgroundColor: colors.primaryBackground },
});

/** Who holds an appointment, and when. */
class OrderProfessionalAssignationSelectorComponent extends SheetComponent<AssignationProps, Opening> {
  /**
   * The choice lives in the form. The sheet holds no copy of it and asks through this reference
   * when somebody confirms.
   */
  private form = React.createRef<InstanceType<typeof BookingForm>>();

  override present({ service, order }: Opening) {
    const manager = OrderManager.getInstance();
    // A service that is being moved, or that brings its own order, is pinned together with that
    // order's services; without an order the list is empty. Otherwise the service is simply set
    // into the order in progress.
    if (this.props.rescheduleMode || order) manager.pinServicesForEdition(order?.services ?? [], service);
    else manager.setServiceForEdition(service);
    // Last, so that the manager is ready before the form is drawn and can read from it.
    super.present({ service, order });
  }

  /** Whatever ended it: the order in progress has its own services again. */
  protected override dismissed() {
    // Also runs after an opening that pinned nothing, so the call has to bear that there is
    // nothing to restore.
    OrderManager.getInstance().restorePinnedServices();
  }

  handleOnPressContinue = () => {
    const booking = this.form.current?.read();
    // Without a complete answer from the form the sheet stays open. The look at isOpen stops a
    // second press once the sheet is no longer open, which would otherwise report the same choice
    // twice.
    if (!booking || !this.sheet.current?.isOpen) return;
    // In a move nothing is written to the order; the choice leaves through onComplete alone.
    if (!this.props.rescheduleMode) keepBooking(booking, !this.props.onlyAddToCalendar);
    this.props.onComplete(booking.professional, booking.start, booking.status);
    // Must come after keepBooking: closing leads to dismissed, which puts the manager's services
    // back.
    this.dismiss();
  };

  private get title() {
    return this.props.rescheduleMode ? texts.service_reschedule : texts.service_assign;
  }

  protected override look() {
    return { snapPoints: ['100%' as const], label: this.title, testID: this.testID('sheet') };
  }

  /**
   * Without a prefix the names begin with "booking": the role "close" gives "booking-close".
   */
  private testID(role: string) {
    return `${this.props.testIDPrefix ?? 'booking'}-${role}`;
  }

  /**
   * Gets the same opening that present passed on. The heading and the button share their words in
   * a move; for a new appointment the button just says confirm.
   */
  protected override content({ service, order }: Opening) {
    const { rescheduleMode, applyLastMinuteBuffer, onlyAddToCalendar, testIDPrefix } = this.props;
    return (
      <>
        <View style={this.styles.bar}>
          <Text style={this.styles.title} accessibilityRole="header">
            {this.title}
          </Text>
          <IconButton icon="close" label={texts.word_close} onPress={this.dismiss} testID={this.testID('close')} />
        </View>
        <View style={this.styles.ground}>
          <BookingForm
            ref={this.form}
            service={service}
            order={order}
            rescheduleMode={rescheduleMode}
            applyLastMinuteBuffer={applyLastMinuteBuffer}
            onlyAddToCalendar={onlyAddToCalendar}
            inSale
            testIDPrefix={testIDPrefix}
          />
        </View>
        <ActionBar
          main={{
            title: rescheduleMode ? texts.service_reschedule : texts.word_confirm,
            onPress: this.handleOnPressContinue,
            testID: this.testID('confirm'),
          }}
        />
      </>
    );
  }
}

export default withAppearance(OrderProfessionalAssignationSelectorComponent, styles);

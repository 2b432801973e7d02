/*
 * Main screen of a customer display. ReadyBoard loads the record and follows payments; this class
 * replaces the ready board with ShownOrder while the record has an order to show, and lays a
 * rating question over either. Display events keep that question in step with the order, and the
 * size of the screen is reported at mount and whenever it changes.
 */
import React from 'react';
import { Dimensions } from 'react-native';
import RatingSelectorComponent from '@/features/appointments/rating/RatingSelectorComponent';
import { isCustomerDisplayOrderingIdleEligible } from '@/features/payments/displays/idleTime';
import { PaymentManager } from '@/features/payments/PaymentManager';
import { EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { textsOf } from '@/foundation/texts/Localization';
import { paymentDevices } from '@/foundation/texts/payments/paymentDevices';
import type { CustomerDisplayRecord } from '@/models/devices/CustomerDisplay';
import { RatingType } from '@/models/orders/Rating';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { type DeviceRecord, ReadyBoard } from './ReadyBoard';
import ShownOrder from './ShownOrder';

const texts = textsOf(paymentDevices);

/** Some shops let their customers see what they pay, and not how the order comes about. */
const isShown = ({ state, order, mirrorOrderInfo }: Partial<CustomerDisplayRecord>) =>
  isCustomerDisplayOrderingIdleEligible({ state, order }) && mirrorOrderInfo !== false;

/** Nobody stands there any more who was asked how it was. */
const RATING_MS = 120_000;

/** The display before the customer: her order, and between two customers whose shop this is. */
class CustomerDisplayMainView extends ReadyBoard {
  /**
   * A display with id 12 and the name Bar is labelled "Bar · CD:12".
   */
  protected readonly mark = 'CD';
  private rating = React.createRef<InstanceType<typeof RatingSelectorComponent>>();

  about() {
    return {
      name: 'CustomerDisplayMainView',
      testID: 'customer-display-main',
      event: 'CUSTOMER_DISPLAY_CHANGED',
      key: 'customerDisplay',
    } as const;
  }

  protected override offersLogout() {
    return false;
  }

  override componentDidMount() {
    super.componentDidMount();
    // Catches its own failure, so it can be called without waiting, and a failed report is logged
    // while the screen carries on.
    const tellSize = () =>
      PaymentManager.getInstance()
        .updatCustomerDisplayResolutionInformation()
        .catch(failure => error('CustomerDisplayMainView/tellSize', failure));
    const resized = Dimensions.addEventListener('change', tellSize);
    // Dimensions outlives this screen, so the subscription has to be removed with it; otherwise it
    // would go on reporting for a display no longer shown.
    this.releases.add(() => resized.remove());
    void tellSize();
    this.listen(EventType.SERVICE_RATING_REQUIRED, ({ service }) => {
      this.rating.current?.present({ service, ratingType: RatingType.PROFESSIONAL_RATING });
      // Marks this question as the latest, so that an older timer cannot close a newer one. With
      // questions at 0 and 100 seconds, the first timer fires at 120 and does nothing, and the
      // second closes its question at 220.
      const isCurrent = this.turn('rating');
      this.later(RATING_MS, () => isCurrent() && this.rating.current?.dismiss());
    });
    // The next customer must not find the question of the one before her.
    this.listen(EventType.CUSTOMER_DISPLAY_CHANGED, ({ customerDisplay }) => {
      // Leaves mirrorOrderInfo out, unlike isShown, so the question also goes in shops that do not
      // show the order.
      if (isCustomerDisplayOrderingIdleEligible(customerDisplay as object)) this.rating.current?.dismiss();
    });
  }

  /** Without a terminal of its own, no till sends a payment here. */
  protected override describeReady(display: Partial<CustomerDisplayRecord>) {
    return display.terminalId ? super.describeReady(display) : texts.payment_device_shows;
  }

  protected readRecord() {
    return ApplicationManager.getInstance().getCustomerDisplay();
  }
  protected follow() {
    return PaymentManager.getInstance().initializePaymentListener();
  }

  /**
   * The rating selector stays in the same place whichever board is drawn below it, so an open
   * question survives the change between order and ready board.
   */
  override board(items: readonly DeviceRecord[]) {
    return (
      <>
        <RatingSelectorComponent ref={this.rating} />
        {this.renderShown(items)}
      </>
    );
  }

  private renderShown(items: readonly DeviceRecord[]) {
    const display = items[0] as Partial<CustomerDisplayRecord>;
    // A display that is gone must not keep showing its last order, so this is checked first and
    // ReadyBoard draws the notice. Before a record is there, items[0] is an empty object.
    if (this.state.isGone || !isShown(display)) return super.board(items);
    return <ShownOrder display={display} />;
  }
}

export default withAppearance(CustomerDisplayMainView);

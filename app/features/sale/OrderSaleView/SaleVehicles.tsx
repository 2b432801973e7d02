/*
 * Lists the cars of a sale and lets the cashier add, correct or remove them. They live in the
 * metadata of the order, not in this component, whose state only says whether the camera can be
 * offered. A car that was read and a plate that was typed both end in add, which changes the order
 * through the screen and then tells the customer's side which plate was seen. A correction is a
 * removal followed by an addition. If the order has a membership, each car is also compared with
 * the ones it covers.
 */
import React from 'react';
import { EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { textsOf } from '@/foundation/texts/Localization';
import { vehicleRecognition } from '@/foundation/texts/vehicles/vehicleRecognition';
import { hasSeenCar, plateOf } from '@/models/customers/plates';
import { UserVehicle } from '@/models/customers/UserVehicle';
import type { Json } from '@/models/Model';
import type { Order } from '@/models/orders/Order';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import IconButton from '@/ui/controls/IconButton';
import PlateSelectorComponent from '../sheets/PlateSelectorComponent';
import type { SaleCustomer } from './SaleCustomer';
import SaleEntryComponent from './SaleEntryComponent';
import type { SaleScreen } from './SaleScreen';

const texts = textsOf(vehicleRecognition);

/** Whether it is the car that the membership was sold for. */
const describeVerdict = (status: unknown) => {
  // The status comes out of loosely typed metadata, so whatever is neither of the two words, null
  // included, gets no text.
  if (status === 'matched') return texts.vehicle_recognition_matched;
  return status === 'unmatched' ? texts.vehicle_recognition_unmatched : null;
};

/** Only car washes need it. */
const fetchSight = () => import('@/features/wash/seeVehicle');

interface Props {
  order: Order;
  screen: SaleScreen;
  customer: SaleCustomer;
}

/** The cars that the sale is for, as the camera of this device has seen them or somebody has typed their plates. */
class SaleVehicles extends ManagedComponent<Props, { showVehicleRecognizer: boolean }> {
  override state = { showVehicleRecognizer: false };
  private plate = React.createRef<InstanceType<typeof PlateSelectorComponent>>();
  /**
   * Read once, when the component is created. A category that is unknown counts as one that needs
   * no vehicle.
   */
  private isForVehicles = ApplicationManager.getInstance().getBusinessCategory()?.vehicleRequired === true;

  override componentDidMount() {
    // Other businesses skip the check, so the wash module is not loaded and neither row for adding
    // a car appears. Cars already in the metadata are still listed.
    if (!this.isForVehicles) return;
    // Another camera may change the answer. Listening starts before the first check, so a change
    // during that check is noticed.
    this.listen(EventType.CAMERA_CHANGED, this.loadVehicleRecognizerCapability);
    void this.loadVehicleRecognizerCapability();
  }

  private loadVehicleRecognizerCapability = async () => {
    // Taken before the first wait and asked after the last, so that an answer which has been
    // overtaken does not set the state.
    const isCurrent = this.turn('capability');
    try {
      const { canSeeVehicles } = await fetchSight();
      const showVehicleRecognizer = await canSeeVehicles();
      if (isCurrent()) this.setState({ showVehicleRecognizer });
    } catch (failure) {
      // The state stays as it was: after a failed first check the plate can still be typed.
      error('OrderSaleView/loadVehicleRecognizerCapability', failure);
    }
  };

  /** The one that the membership was sold for. */
  private getSubscriptionExpectedVehicle() {
    // The first detail with a vehicle wins and details without one are passed over. Null tells the
    // camera that no particular car is expected.
    const details = this.props.order.requestSubscriptionSubscriber?.details;
    return details?.find(({ userVehicle }) => userVehicle)?.userVehicle ?? null;
  }

  handleOnPressVehicleRecognizer = () => {
    const { screen } = this.props;
    // The answer holds either the car that was seen or a problem. A problem is put to the cashier
    // as a question that leads on to typing the plate, so a failed reading is no dead end.
    screen.act(
      'OrderSaleView/handleOnPressVehicleRecognizer',
      async () => (await fetchSight()).seeVehicle(this.getSubscriptionExpectedVehicle()),
      answer => {
        if ('seen' in answer) this.add(answer.seen);
        else
          screen.ask({
            title: answer.problem,
            buttonPositiveTitle: texts.vehicle_plate_type,
            buttonPositiveOnPress: this.handleOnPressType,
            buttonNegativeTitle: texts.word_cancel,
          });
      },
    );
  };

  handleOnPressType = () => this.plate.current?.present(undefined, licensePlate => this.add({ licensePlate }));

  private handleOnPressCorrect = (seen: Json, place: number) =>
    this.plate.current?.present(String(seen.licensePlate ?? ''), licensePlate => {
      // A plate that plateOf finds unchanged leaves the entry alone, with its status and its place
      // in the list.
      if (plateOf(licensePlate) === plateOf(seen.licensePlate)) return;
      // The removal has to come first: place is an index, and add may shift the entries.
      // Correcting A to C in [A, B] gives [B, C]; correcting A to B leaves one B, because add
      // replaces the one already there.
      this.remove(seen, place);
      // What else was seen of the car is kept, but the status was a verdict on the old plate and
      // no longer holds.
      this.add({ ...seen, licensePlate, status: null });
    });

  private remove(seen: Json, place: number) {
    this.props.screen.change(order => order.removeMetadata(place));
    this.props.customer.handleOnVehicleRemoved(String(seen.licensePlate ?? ''));
  }

  /** A second look at a car takes the place of the first. */
  private add = (seen: Json) => {
    // With [A, B] in the order, seeing A again gives [B, A]. An entry without a plate matches
    // nothing, so two such sightings both stay.
    this.props.screen.change(order => {
      const known = order.metadata.findIndex(({ licensePlate }) => licensePlate && licensePlate === seen.licensePlate);
      if (known >= 0) order.removeMetadata(known);
      order.appendMetadata(seen);
    });
    // A car whose plate could not be read is listed, but there is nothing to look up a customer
    // by.
    if (seen.licensePlate) this.props.customer.handleOnVehicleSeen(String(seen.licensePlate));
  };

  /** A membership may be for several cars, and chosen after they were seen. */
  private getVerdict(seen: Json) {
    // Worked out at every render, so a membership chosen after the car was added changes the
    // verdict at once. Without a membership there is none, whatever status the camera recorded.
    const membership = this.props.order.requestSubscriptionSubscriber;
    if (!membership) return null;
    const isOwn = hasSeenCar(membership.getVehicles(), [seen]);
    // Null means that the comparison could not decide, and then the status recorded with the car
    // counts. True and false overrule that status.
    return isOwn === null ? seen.status : isOwn ? 'matched' : 'unmatched';
  }

  private renderVehicle = (seen: Json, place: number) => {
    const vehicle = UserVehicle.from(seen)!;
    const verdict = this.getVerdict(seen);
    const name = vehicle.getDisplayTitle();
    // The plate is left out when it already serves as the title. Parts that are null or blank turn
    // into empty lists, which flatMap drops, so no separator stands alone.
    const parts = [
      vehicle.licensePlate === name ? null : vehicle.licensePlate,
      vehicle.color,
      describeVerdict(verdict),
    ];
    return (
      <SaleEntryComponent
        key={`${vehicle.licensePlate} ${place}`}
        icon={verdict === 'unmatched' ? 'alert-outline' : 'car-outline'}
        title={[name, vehicle.getDisplayYear()].filter(Boolean).join(' ')}
        text={parts.flatMap(part => part?.trim() || []).join(' · ')}
        onPress={() => this.handleOnPressCorrect(seen, place)}
        onRemove={() => this.remove(seen, place)}
        removeLabel={texts.word_remove}
        testID="order-sale-vehicle"
      />
    );
  };

  /**
   * With a camera the row for reading stays, whatever is listed, and carries a pencil for typing.
   * Without one, the row for typing shows only while no car is listed; after that, pressing the
   * car corrects it. The two typing controls share a test id but are never rendered together.
   */
  override render() {
    const metadata = this.props.order.metadata ?? [];
    return (
      <>
        {metadata.map(this.renderVehicle)}
        {this.state.showVehicleRecognizer ? (
          <SaleEntryComponent
            icon="cctv"
            title={texts.vehicle_recognizer_read}
            onPress={this.handleOnPressVehicleRecognizer}
            testID="order-sale-read-plate"
          >
            <IconButton
              icon="pencil"
              label={texts.vehicle_plate_type}
              onPress={this.handleOnPressType}
              testID="order-sale-type-plate"
            />
          </SaleEntryComponent>
        ) : (
          this.isForVehicles &&
          !metadata.length && (
            <SaleEntryComponent
              icon="car-outline"
              title={texts.vehicle_plate_type}
              onPress={this.handleOnPressType}
              testID="order-sale-type-plate"
            />
          )
        )}
        <PlateSelectorComponent ref={this.plate} />
      </>
    );
  }
}

export default withAppearance(SaleVehicles);

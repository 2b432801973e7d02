import { EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { textsOf } from '@/foundation/texts/Localization';
import { vehicleRecognition } from '@/foundation/texts/vehicleRecognition';
import { hasSeenCar } from '@/models/customers/plates';
import { UserVehicle } from '@/models/customers/UserVehicle';
import type { Json } from '@/models/Model';
import type { Order } from '@/models/orders/Order';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import type { SaleCustomer } from './SaleCustomer';
import SaleEntryComponent from './SaleEntryComponent';
import type { SaleScreen } from './SaleScreen';

const texts = textsOf(vehicleRecognition);

/** Whether it is the car that the membership was sold for. */
const describeVerdict = (status: unknown) => {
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

/** The cars that the sale is for, as the camera of this device has seen them. */
class SaleVehicles extends ManagedComponent<Props, { showVehicleRecognizer: boolean }> {
  override state = { showVehicleRecognizer: false };

  override componentDidMount() {
    if (!ApplicationManager.getInstance().getBusinessCategory()?.vehicleRequired) return;
    this.listen(EventType.CAMERA_CHANGED, this.loadVehicleRecognizerCapability);
    void this.loadVehicleRecognizerCapability();
  }

  private loadVehicleRecognizerCapability = async () => {
    const isCurrent = this.turn('capability');
    try {
      const { canSeeVehicles } = await fetchSight();
      const showVehicleRecognizer = await canSeeVehicles();
      if (isCurrent()) this.setState({ showVehicleRecognizer });
    } catch (failure) {
      error('OrderSaleView/loadVehicleRecognizerCapability', failure);
    }
  };

  /** The one that the membership was sold for. */
  private getSubscriptionExpectedVehicle() {
    const details = this.props.order.requestSubscriptionSubscriber?.details;
    return details?.find(({ userVehicle }) => userVehicle)?.userVehicle ?? null;
  }

  handleOnPressVehicleRecognizer = () => {
    const { screen } = this.props;
    screen.act(
      'OrderSaleView/handleOnPressVehicleRecognizer',
      async () => (await fetchSight()).seeVehicle(this.getSubscriptionExpectedVehicle()),
      answer => {
        if ('problem' in answer) screen.ask({ title: answer.problem });
        else this.add(answer.seen);
      },
    );
  };

  /** A second look at a car takes the place of the first. */
  private add = (seen: Json) => {
    this.props.screen.change(order => {
      const known = order.metadata.findIndex(({ licensePlate }) => licensePlate && licensePlate === seen.licensePlate);
      if (known >= 0) order.removeMetadata(known);
      order.appendMetadata(seen);
    });
    if (seen.licensePlate) this.props.customer.handleOnVehicleSeen(String(seen.licensePlate));
  };

  /** A membership may be for several cars, and chosen after they were seen. */
  private getVerdict(seen: Json) {
    const membership = this.props.order.requestSubscriptionSubscriber;
    if (!membership) return null;
    const isOwn = hasSeenCar(membership.getVehicles(), [seen]);
    return isOwn === null ? seen.status : isOwn ? 'matched' : 'unmatched';
  }

  private renderVehicle = (seen: Json, place: number) => {
    const vehicle = UserVehicle.from(seen)!;
    const verdict = this.getVerdict(seen);
    const parts = [vehicle.licensePlate, vehicle.color, describeVerdict(verdict)];
    return (
      <SaleEntryComponent
        key={`${vehicle.licensePlate} ${place}`}
        icon={verdict === 'unmatched' ? 'alert-outline' : 'car-outline'}
        title={[vehicle.getDisplayTitle(), vehicle.getDisplayYear()].filter(Boolean).join(' ')}
        text={parts.flatMap(part => part?.trim() || []).join(' · ')}
        onRemove={() => this.props.screen.change(order => order.removeMetadata(place))}
        removeLabel={texts.word_remove}
        testID="order-sale-vehicle"
      />
    );
  };

  override render() {
    return (
      <>
        {(this.props.order.metadata ?? []).map(this.renderVehicle)}
        {this.state.showVehicleRecognizer && (
          <SaleEntryComponent
            icon="cctv"
            title={texts.vehicle_recognizer_read}
            onPress={this.handleOnPressVehicleRecognizer}
            testID="order-sale-read-plate"
          />
        )}
      </>
    );
  }
}

export default withAppearance(SaleVehicles);

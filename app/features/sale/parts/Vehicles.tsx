/*
 * Keeps the cars of a sale and lets a plate tell who is buying. A car read by the camera or typed
 * by hand goes through `add` into the metadata of the order, and its plate is then looked up; if
 * exactly one person can be meant, the sale becomes hers. `driver` remembers who was chosen that
 * way, so removing the plate can undo it without touching a choice made by the cashier. Lookups
 * are asynchronous, so the order is examined again when they answer.
 */
import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { SubscriptionsApi } from '@/api/subscriptions';
import { OrderManager } from '@/features/draft/OrderManager';
import { EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { isNotFound } from '@/foundation/logs/ServerError';
import { session } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { vehicleRecognition } from '@/foundation/texts/vehicles/vehicleRecognition';
import { hasSeenCar, plateOf } from '@/models/customers/plates';
import { UserVehicle } from '@/models/customers/UserVehicle';
import type { Json } from '@/models/Model';
import { pickMembership } from '@/models/subscriptions/SubscriptionSubscriber';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import IconButton from '@/ui/controls/IconButton';
import { findMembership, sellToAnybody } from '../sellTo';
import PlateSelectorComponent from '../sheets/PlateSelectorComponent';
import SaleEntryComponent from './SaleEntryComponent';
import { SalePart, type SalePartProps } from './SalePart';

const texts = textsOf(vehicleRecognition);

/** Whether it is the car that the membership was sold for. */
const describeVerdict = (status: unknown) => {
  // Any other status, including none, gives null and adds no words to the row.
  if (status === 'matched') return texts.vehicle_recognition_matched;
  return status === 'unmatched' ? texts.vehicle_recognition_unmatched : null;
};

/** Only car washes need it. */
const fetchSight = () => import('@/features/wash/seeVehicle');

/** Who drives the car with this plate, and the memberships that were sold for it. */
async function findByCar(licensePlate: string) {
  // Without an owner in the session both ids are null and the request is made all the same.
  const { userId, businessId } = session().getOwner() ?? { userId: null, businessId: null };
  try {
    // The `await` matters: returning the bare promise would let a rejection pass by the catch
    // below.
    return await ConnectionManager.getInstance(SubscriptionsApi).verifyMembership(
      userId,
      businessId,
      null,
      licensePlate,
    );
  } catch (failure) {
    // Most cars are nobody's that the business knows.
    if (!isNotFound(failure)) error('OrderSaleView/findByCar', failure);
    // A failure looks like an unknown car to the caller, so the sale simply goes on without a
    // driver.
    return { memberships: [], customers: [] };
  }
}

/** The cars that the sale is for, as the camera of this device has seen them or somebody has typed their plates. */
export class Vehicles extends SalePart<{ showVehicleRecognizer: boolean }> {
  static override readonly isAboveLines = true;
  /**
   * Stays false until the device has answered, so typing is offered in the meantime where cars are
   * needed.
   */
  override state = { showVehicleRecognizer: false };
  /** Who was chosen by her car. */
  private driver: { licensePlate: string; customerId: number | null } | null = null;
  private plate = React.createRef<InstanceType<typeof PlateSelectorComponent>>();
  /**
   * A missing category counts as no. It is read once, when the part is created.
   */
  private isForVehicles = ApplicationManager.getInstance().getBusinessCategory()?.vehicleRequired === true;

  override componentDidMount() {
    // Elsewhere the camera is never asked about, so no control for reading plates appears; cars
    // already on the order are still drawn.
    if (!this.isForVehicles) return;
    this.listen(EventType.CAMERA_CHANGED, this.loadVehicleRecognizerCapability);
    void this.loadVehicleRecognizerCapability();
  }

  /** Nobody could say before whose cars these are. */
  override componentDidUpdate({ totals: before }: SalePartProps) {
    const { totals, order } = this.props;
    // The last car that has a plate counts; entries without one are passed over.
    const plate = order.metadata?.findLast(({ licensePlate }) => licensePlate)?.licensePlate;
    // Acts on the moment the connection returns, because asking on each update would repeat the
    // request endlessly. Saved orders keep the customer that they have.
    if (before.isCutOff && !totals.isCutOff && !order.id && plate) void this.handleOnVehicleSeen(String(plate));
  }

  private loadVehicleRecognizerCapability = async () => {
    // Two awaits follow, and another CAMERA_CHANGED may start a newer run meanwhile; the check
    // before setState keeps a late answer from replacing a newer one.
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
    // Details without a vehicle are skipped, and null means that no particular car is expected.
    return details?.find(({ userVehicle }) => userVehicle)?.userVehicle ?? null;
  }

  handleOnPressVehicleRecognizer = () => {
    const { till } = this.props;
    till.act(
      'OrderSaleView/handleOnPressVehicleRecognizer',
      async () => (await fetchSight()).seeVehicle(this.getSubscriptionExpectedVehicle()),
      answer => {
        // An answer holds either what was seen or a problem. With a problem the cashier is offered
        // to type the plate instead.
        if ('seen' in answer) this.add(answer.seen);
        else
          till.ask({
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
      // Compared through plateOf, so an edit that leaves the same plate keeps the car and its
      // customer.
      if (plateOf(licensePlate) === plateOf(seen.licensePlate)) return;
      // Removed before the corrected one is added, while `place` still points at the right entry;
      // this also lets go of a customer who was found by the wrong plate. The new entry keeps the
      // other details, but its status was about the old plate and is cleared.
      this.remove(seen, place);
      this.add({ ...seen, licensePlate, status: null });
    });

  private remove(seen: Json, place: number) {
    // The plate leaves the order first, and then the customer who came with it.
    this.props.till.change(order => order.removeMetadata(place));
    this.handleOnVehicleRemoved(String(seen.licensePlate ?? ''));
  }

  /** A second look at a car takes the place of the first. */
  private add = (seen: Json) => {
    this.props.till.change(order => {
      // Entries without a plate never match, so two unread cars both stay. Seeing A again in [A,
      // B] gives [B, A], which makes the latest look the last one.
      const known = order.metadata.findIndex(({ licensePlate }) => licensePlate && licensePlate === seen.licensePlate);
      if (known >= 0) order.removeMetadata(known);
      order.appendMetadata(seen);
    });
    // Runs after the change, since handleOnVehicleSeen ignores a plate that is not on the order.
    if (seen.licensePlate) void this.handleOnVehicleSeen(String(seen.licensePlate));
  };

  /** The car that has driven up tells who comes, where nobody has said so and only one can be meant. */
  handleOnVehicleSeen = async (licensePlate: string) => {
    const order = OrderManager.getInstance();
    // Remembered before the request, so an answer that arrives after another order was begun can
    // be told apart.
    const generation = order.getOrderGeneration();
    // Open means that no particular customer and no membership is chosen; the general customer
    // does not count. A function, because it is asked before the request and again after it.
    const isOpen = () =>
      (!order.requestCustomer || order.requestCustomer.default) && !order.requestSubscriptionSubscriber;
    // A sale with a membership is not open, so the case of a membership for another car is handled
    // before that check returns.
    const { requestCustomer: chosen, requestSubscriptionSubscriber: known } = order;
    // She may have one for each of her cars.
    if (chosen && known?.isForOtherCar(order.metadata)) return findMembership(this.props.till, chosen);
    if (!isOpen()) return;
    const { memberships, customers } = await findByCar(licensePlate);
    // It may have been read wrongly, and corrected by now.
    if (!order.metadata.some(seen => seen.licensePlate === licensePlate)) return;
    // Of several who drive it the membership says which one.
    const members = customers.filter(({ id }) => memberships.some(one => one.requestCustomerId === id));
    // With customers 3 and 4 and a membership of 3, just 3 is left. With no membership among them
    // both stay, `others` is not empty, and nobody is chosen.
    const [driver, ...others] = members.length ? members : customers;
    if (!isOpen() || order.getOrderGeneration() !== generation || !driver || others.length) return;
    // Noted together with the plate, so handleOnVehicleRemoved can tell this choice from one made
    // by hand.
    this.driver = { licensePlate, customerId: driver.id };
    this.props.till.change(sale => sale.sellTo(driver, pickMembership(memberships)));
  };

  /** Whoever was known by a plate goes with it: it was read wrongly, or is another's. */
  handleOnVehicleRemoved(licensePlate: string) {
    const { driver } = this;
    if (driver?.licensePlate !== licensePlate) return;
    // If 3 came with the plate and the cashier has since chosen 4, the ids differ and 4 stays.
    if (driver.customerId !== OrderManager.getInstance().requestCustomerId) return;
    this.props.till.change(sale => sale.sellTo(null));
    void sellToAnybody(this.props.till);
  }

  /** A membership may be for several cars, and chosen after they were seen. */
  private getVerdict(seen: Json) {
    // Without a membership there is nothing to compare with, so even a status from the camera is
    // not shown.
    const membership = this.props.order.requestSubscriptionSubscriber;
    if (!membership) return null;
    const isForCar = membership.subscription?.vehicleRequired === true;
    // Null leaves the verdict to the status that came with the reading. That happens when the
    // membership is not bound to a car, or when hasSeenCar itself answers null.
    const isOwn = isForCar ? hasSeenCar(membership.getVehicles(), [seen]) : null;
    return isOwn === null ? seen.status : isOwn ? 'matched' : 'unmatched';
  }

  private renderVehicle = (seen: Json, place: number) => {
    const vehicle = UserVehicle.from(seen)!;
    const verdict = this.getVerdict(seen);
    const name = vehicle.getDisplayTitle();
    // The plate is left out when it already serves as the title.
    const parts = [
      vehicle.licensePlate === name ? null : vehicle.licensePlate,
      vehicle.color,
      describeVerdict(verdict),
    ];
    // The place is part of the key, since two cars without a plate would otherwise share one. Null
    // and blank parts vanish in the flatMap, so no stray separators appear.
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

  override render() {
    const metadata = this.props.order.metadata ?? [];
    // With a recognizer, reading and typing are both offered, however many cars there are. Without
    // it, typing is offered where cars are needed and none is listed yet. The two typing controls
    // share a testID but are never drawn together.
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

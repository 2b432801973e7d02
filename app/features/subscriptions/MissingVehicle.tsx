/*
 * Lets somebody give a membership a car, either one the customer already has or a new one. A press
 * loads her cars and opens a chooser with those the membership does not hold yet; if none is left,
 * it goes straight to the screen for a new car. That screen gives no answer back, so the new car
 * is picked up from the event of its creation. Both ways end in onChosen.
 */
import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CustomersApi } from '@/api/customers';
import { EventAction, EventType } from '@/foundation/EventManager';
import { session } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { member as memberTexts } from '@/foundation/texts/member';
import type { UserVehicle } from '@/models/customers/UserVehicle';
import type { SubscriptionSubscriber } from '@/models/subscriptions/SubscriptionSubscriber';
import { type Navigation, push } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import Section from '@/ui/parts/Section';
import VehicleListSelectorComponent from './VehicleListSelectorComponent';

const texts = textsOf(memberTexts);

interface MissingVehicleProps {
  member: SubscriptionSubscriber;
  navigation: Navigation;
  act: <T>(run: () => Promise<T>, done: (answer: T) => void) => void;
  onChosen: (vehicle: UserVehicle) => void;
}

/** Asks for which car of the customer a membership is that has lost its own. */
export class MissingVehicle extends ManagedComponent<MissingVehicleProps, { vehicles: UserVehicle[] }> {
  override state = { vehicles: [] as UserVehicle[] };
  private chooser = React.createRef<InstanceType<typeof VehicleListSelectorComponent>>();
  /**
   * Set while a new car is awaited from here, so that cars created for other reasons are not taken
   * for the answer.
   */
  private isAdding = false;

  override componentDidMount() {
    this.listen(EventType.VEHICLE_CHANGED, ({ action, userVehicle }) => {
      // Converted first, because a strict comparison of "42" with 42 would fail.
      const isHers = Number(userVehicle.customerId) === this.props.member.requestCustomerId;
      if (!this.isAdding || !isHers || action !== EventAction.CREATE) return;
      // Cleared before the car is handed on, so one request for a new car yields one choice.
      this.isAdding = false;
      this.props.onChosen(userVehicle);
    });
  }

  private add = () => {
    // Set before the screen opens, so that the event finds it. The chooser is dismissed as well,
    // since this also runs from its own button.
    this.isAdding = true;
    this.chooser.current?.dismiss();
    push(this.props.navigation, Screens.VEHICLE_DETAIL, { customerId: this.props.member.requestCustomerId });
  };

  private choose = () => {
    const { member, act, onChosen } = this.props;
    const { userId = null, businessId = null } = session().getOwner() ?? {};
    const taken = member.getVehicles().map(({ id }) => id);
    act(
      () =>
        ConnectionManager.getInstance(CustomersApi).retrieveCustomerVehicles(
          userId,
          businessId,
          member.requestCustomerId,
        ),
      all => {
        // With car 4 on the membership and 4 and 9 at the customer, 9 is offered; with 4 alone the
        // chooser would be empty and is skipped.
        const vehicles = all.filter(({ id }) => !taken.includes(id));
        if (!vehicles.length) return this.add();
        // Presented from the callback of setState, when the chooser has been rendered with the new
        // cars; opened earlier, it would still hold the previous list. The first car of the answer
        // is the one that counts.
        this.setState({ vehicles }, () => this.chooser.current?.present([], ([vehicle]) => onChosen(vehicle)));
      },
    );
  };

  override render() {
    return (
      <>
        <Section title={texts.member_vehicles}>
          <OptionRowComponent
            icon="car-outline"
            title={texts.member_vehicle_choose}
            subtitle={texts.member_vehicle_lost}
            onPress={this.choose}
            testID="subscription-subscriber-summary-vehicle"
          />
        </Section>
        <VehicleListSelectorComponent ref={this.chooser} vehicles={this.state.vehicles} onAdd={this.add} />
      </>
    );
  }
}

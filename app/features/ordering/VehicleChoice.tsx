/*
 * Shows the vehicles a membership is for as pressable rows and opens a multi-select sheet to
 * change them. The parent owns the choice: rows and preselection come from `details`, and a
 * confirmed choice goes back through `onChange`. Adding a vehicle closes the sheet and opens the
 * vehicle screen, with a flag raised to remember why she left. The vehicle event that follows
 * lowers the flag and brings the sheet back after a short pause.
 */
import React from 'react';
import VehicleListSelectorComponent from '@/features/subscriptions/VehicleListSelectorComponent';
import { nameVehicle } from '@/foundation/captions/describeVehicle';
import { EventAction, EventType } from '@/foundation/EventManager';
import { joining } from '@/foundation/texts/joining';
import { textsOf } from '@/foundation/texts/Localization';
import type { UserVehicle } from '@/models/customers/UserVehicle';
import { SubscriptionSubscriberDetail } from '@/models/subscriptions/SubscriptionSubscriber';
import { type Navigation, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import Section from '@/ui/parts/Section';

const texts = textsOf(joining);

interface VehicleChoiceProps {
  details: readonly SubscriptionSubscriberDetail[];
  navigation: Navigation;
  onChange: (details: SubscriptionSubscriberDetail[]) => void;
  testID: string;
}

const BACK_MS = 300;

/** For which of her cars a membership is. Whoever has to write one down first comes back to the choice. */
class VehicleChoice extends ManagedComponent<VehicleChoiceProps> {
  private chooser = React.createRef<InstanceType<typeof VehicleListSelectorComponent>>();
  /**
   * Without this flag, a vehicle changed for some other reason would open the sheet unasked.
   */
  private shouldReopenVehicleSelector = false;

  override componentDidMount() {
    this.listen(EventType.VEHICLE_CHANGED, ({ action, userVehicle }) => {
      // A deletion does not use up the flag, so the sheet still returns for the vehicle she went
      // to enter.
      if (!this.shouldReopenVehicleSelector || action === EventAction.DELETE) return;
      // Lowered before the pause begins, so a second event within those 300 ms does not open the
      // sheet twice.
      this.shouldReopenVehicleSelector = false;
      // She has written it down for this.
      this.later(BACK_MS, () => this.present(action === EventAction.CREATE ? [Number(userVehicle.id)] : []));
    });
  }

  private open = () => this.present([]);

  /**
   * Ids are turned into numbers on both sides, and `details` is read when the sheet opens, not
   * when the event came. With vehicles 4 and 7 chosen and 9 just created, it opens with 4, 7 and 9
   * marked. The parent hears nothing until she confirms.
   */
  private present(added: number[]) {
    const chosen = this.props.details.map(({ vehicleId }) => Number(vehicleId));
    this.chooser.current?.present([...chosen, ...added], this.handleOnChosen);
  }

  /**
   * Replaces the whole list: details are built anew from the vehicles alone, and an empty choice
   * hands over an empty list.
   */
  private handleOnChosen = (vehicles: UserVehicle[]) =>
    this.props.onChange(
      vehicles.map(userVehicle =>
        new SubscriptionSubscriberDetail().copyWith({ vehicleId: userVehicle.id, userVehicle }),
      ),
    );

  private handleOnAdd = () => {
    this.shouldReopenVehicleSelector = true;
    this.chooser.current?.dismiss();
    navigate(this.props.navigation, Screens.VEHICLE_DETAIL, {});
  };

  override render() {
    const { details, testID } = this.props;
    return (
      <>
        <VehicleListSelectorComponent ref={this.chooser} multiSelect onAdd={this.handleOnAdd} />
        <Section title={texts.joining_vehicle} onPress={this.open} testID={testID}>
          {details.map(({ vehicleId, userVehicle }) => (
            <OptionRowComponent
              key={vehicleId}
              icon="car-outline"
              title={userVehicle ? nameVehicle(userVehicle) : ''}
              onPress={this.open}
            />
          ))}
          {!details.length && (
            <OptionRowComponent
              icon="car-outline"
              title={texts.joining_vehicle_choose}
              onPress={this.open}
              testID={`${testID}-first`}
            />
          )}
        </Section>
      </>
    );
  }
}

export default withAppearance(VehicleChoice);

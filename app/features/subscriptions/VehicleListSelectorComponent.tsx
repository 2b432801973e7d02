/*
 * Lets somebody pick vehicles in a sheet and answers with the vehicles themselves, although ticks
 * are kept as ids. Opening takes over the ids chosen before and starts a load, which asks the
 * server only if no vehicles were given as a property. Drawing and confirming both work on the
 * list that offered settles on. A press answers at once, or with multiSelect flips a tick until
 * the button confirms.
 */
import { ActivityIndicator, ScrollView } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CustomersApi } from '@/api/customers';
import { nameVehicle } from '@/foundation/captions/describeVehicle';
import { EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { connectionErrorTitle } from '@/foundation/logs/errorTitles';
import { textsOf } from '@/foundation/texts/Localization';
import { membership } from '@/foundation/texts/membership';
import { vehicle } from '@/foundation/texts/vehicles/vehicle';
import type { UserVehicle } from '@/models/customers/UserVehicle';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import ActionBar from '@/ui/controls/ActionBar';
import ChoiceRowComponent from '@/ui/lists/ChoiceRowComponent';
import HelpMessageComponent from '@/ui/parts/HelpMessageComponent';
import Section from '@/ui/parts/Section';

const texts = textsOf(membership, vehicle);

interface VehicleListProps {
  /** Presses tick, and a button confirms; else a press answers. */
  multiSelect?: boolean;
  /** Those to choose from; all of hers unless given. */
  vehicles?: UserVehicle[];
  /** Writes down a new vehicle. */
  onAdd?: () => void;
}

interface State {
  /** None while they are awaited. */
  userVehicles: UserVehicle[] | null;
  /**
   * Held as numbers, and vehicle ids pass through Number before they are compared, since includes
   * makes no conversion.
   */
  selected: number[];
  /**
   * Cleared when a load begins; while set, it is shown in place of any list.
   */
  problem: string | null;
}

/** Which of her own vehicles a member means. It is presented with the ids of those that are chosen already. */
class VehicleListSelectorComponent extends AnswerSheet<VehicleListProps, number[], UserVehicle[], State> {
  override state: State = { userVehicles: null, selected: [], problem: null };

  override componentDidMount() {
    // Until a list has been loaded there is nothing to refresh, so the event is passed over.
    this.listen(EventType.VEHICLE_CHANGED, () => this.state.userVehicles && this.loadData());
  }

  /**
   * Replaces the ticks of an earlier opening. A list loaded back then stays in view until the new
   * one arrives.
   */
  protected override opened(selected: number[]) {
    this.setState({ selected });
    this.loadData();
  }

  private async loadData() {
    if (this.props.vehicles) return;
    // Asked again after the wait, on success and on failure alike, so that a load which is no
    // longer current changes neither the list nor the problem.
    const isCurrent = this.turn('vehicles');
    this.setState({ problem: null });
    try {
      const me = ApplicationManager.getInstance().getUser()?.id ?? null;
      const userVehicles = await ConnectionManager.getInstance(CustomersApi).retrieveUserVehicles(me);
      if (isCurrent()) this.setState({ userVehicles });
    } catch (failure) {
      error('VehicleListSelectorComponent/loadData', failure);
      if (isCurrent()) this.setState({ problem: connectionErrorTitle(failure) });
    }
  }

  private get offered() {
    // An empty list that was given counts as a list; only null means that vehicles are still
    // awaited.
    return this.props.vehicles ?? this.state.userVehicles;
  }

  private handleOnPressObject = (vehicle: UserVehicle) => {
    // A single choice is also answered as an array, so callers handle one shape.
    if (!this.props.multiSelect) return void this.answer([vehicle]);
    const id = Number(vehicle.id);
    // Works from the latest state, so quick presses build on each other. From [4, 9], pressing 9
    // leaves [4], and pressing 7 gives [4, 9, 7].
    this.setState(({ selected }) => ({
      selected: selected.includes(id) ? selected.filter(one => one !== id) : [...selected, id],
    }));
  };

  private handleOnComplete = () => {
    const { selected } = this.state;
    // The answer follows the order of the list, not of the ticks, and ids that are not on offer
    // drop out: [9, 4, 5] against vehicles 4, 7 and 9 answers 4 and 9.
    this.answer((this.offered ?? []).filter(({ id }) => selected.includes(Number(id))));
  };

  protected override look() {
    return { snapPoints: [400], label: texts.membership_vehicles, testID: 'vehicle-list' };
  }

  private renderVehicles() {
    const { selected, problem } = this.state;
    const { offered } = this;
    // Comes before the check for a missing list, because after a failed first load both hold and
    // the spinner would never end.
    if (problem) return <HelpMessageComponent title={problem} icon="cloud-off-outline" style={this.theme.mh24} />;
    if (!offered) return <ActivityIndicator color={this.colors.secondaryAccent} />;
    if (!offered.length)
      return (
        <HelpMessageComponent
          title={texts.membership_vehicle_empty}
          subtitle={texts.membership_vehicle_empty_text}
          icon="car"
          style={this.theme.mh24}
        />
      );
    return offered.map(vehicle => (
      <ChoiceRowComponent
        key={vehicle.id}
        icon="car-outline"
        title={nameVehicle(vehicle)}
        selected={selected.includes(Number(vehicle.id))}
        onPress={() => this.handleOnPressObject(vehicle)}
        testID="vehicle-list-vehicle"
      />
    ));
  }

  protected override content() {
    const { multiSelect, onAdd } = this.props;
    // False or undefined while the list is awaited, as undefined is not 0. Only a list known to be
    // empty turns the confirm button into one that adds a vehicle.
    const isFirst = onAdd && this.offered?.length === 0;
    return (
      <>
        <ScrollView style={this.theme.flex_1}>
          <Section
            title={multiSelect ? texts.membership_vehicles : texts.membership_vehicle}
            onPress={onAdd}
            bare
            testID="vehicle-list-add"
          >
            {this.renderVehicles()}
          </Section>
        </ScrollView>
        {multiSelect && (
          <ActionBar
            main={
              isFirst
                ? { title: texts.vehicle_new, onPress: onAdd, testID: 'vehicle-list-first' }
                : { title: texts.word_confirm, onPress: this.handleOnComplete, testID: 'vehicle-list-confirm' }
            }
          />
        )}
      </>
    );
  }
}

export default withAppearance(VehicleListSelectorComponent);

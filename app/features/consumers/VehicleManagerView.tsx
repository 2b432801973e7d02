/*
 * Lists the current user's vehicles and leads to the screen for a single one. The RecordList base
 * class is given the texts, the request, the row for each vehicle and the way to open one. Rows
 * call open with their vehicle, and the same method accepts null when there is none.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { CustomersApi } from '@/api/customers';
import { describeVehicle } from '@/foundation/captions/describeVehicle';
import { belongings } from '@/foundation/texts/consumers/belongings';
import { textsOf } from '@/foundation/texts/Localization';
import type { UserVehicle } from '@/models/customers/UserVehicle';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import PersonRow from '@/ui/lists/PersonRow';

const texts = textsOf(belongings);

/** The cars with which somebody comes. */
class VehicleManagerView extends RecordList<UserVehicle> {
  /**
   * The const assertion keeps values such as the event and the key as literal types; without it
   * they would widen to plain strings.
   */
  about() {
    return {
      name: 'VehicleManagerView',
      title: texts.vehicle_manager_title,
      testID: 'vehicle-manager',
      empty: texts.vehicle_empty,
      emptyText: texts.vehicle_empty_text,
      icon: 'car-outline',
      add: texts.vehicle_add,
      event: 'VEHICLE_CHANGED',
      key: 'userVehicle',
      lineFrom: 84,
    } as const;
  }

  fetch() {
    const me = ApplicationManager.getInstance().getUser()?.id ?? null;
    return ConnectionManager.getInstance(CustomersApi).retrieveUserVehicles(me);
  }

  row(vehicle: UserVehicle) {
    // The choice uses || and not ??, so an empty licence plate gives way to the display title just
    // as a missing one does.
    return new PersonRow({
      id: vehicle.id,
      name: vehicle.licensePlate || vehicle.getDisplayTitle(),
      text: describeVehicle(vehicle),
      placeholderIcon: 'car-outline',
      onPress: () => this.open(vehicle),
      testID: `vehicle-manager-${vehicle.id}`,
    });
  }

  /**
   * The vehicle travels in serialized form as a navigation parameter. For null the parameters are
   * an empty object, so the screen receives no vehicle to start from.
   */
  open(vehicle: UserVehicle | null) {
    const params = vehicle ? { userVehicleSerialized: vehicle.getSerialized() } : {};
    navigate(this.props.navigation, Screens.VEHICLE_DETAIL, params);
  }
}

export default withAppearance(VehicleManagerView);

/*
 * Lists vehicles as rows under one title, each headed by its plate or, where that is missing or
 * empty, by its display title.
 */
import { describeVehicle } from '@/foundation/captions/describeVehicle';
import { textsOf } from '@/foundation/texts/Localization';
import { member } from '@/foundation/texts/member';
import type { UserVehicle } from '@/models/customers/UserVehicle';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import Section from '@/ui/parts/Section';

const texts = textsOf(member);

interface VehicleFactsProps {
  vehicles: readonly UserVehicle[];
  onPress?: (vehicle: UserVehicle) => void;
}

/** The cars that a membership or an order is for. */
export function VehicleFacts({ vehicles, onPress }: VehicleFactsProps) {
  // Leaves out the whole section, so that its title never stands alone.
  if (!vehicles.length) return null;
  // Without a handler the rows get undefined, not a function that would fail when pressed.
  return (
    <Section title={texts.member_vehicles}>
      {vehicles.map(vehicle => (
        <OptionRowComponent
          key={vehicle.id ?? vehicle.licensePlate}
          icon="car-outline"
          title={vehicle.licensePlate || vehicle.getDisplayTitle()}
          subtitle={describeVehicle(vehicle)}
          onPress={onPress && (() => onPress(vehicle))}
          testID="subscription-vehicle"
        />
      ))}
    </Section>
  );
}

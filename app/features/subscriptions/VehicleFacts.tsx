import { textsOf } from '@/foundation/texts/Localization';
import { member } from '@/foundation/texts/member';
import type { SubscriptionSubscriberDetail } from '@/models/subscriptions/SubscriptionSubscriber';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import Section from '@/ui/parts/Section';
import { describeVehicle } from './describeVehicle';

const texts = textsOf(member);

/** The cars that a membership is for. */
export function VehicleFacts({ details }: { details: readonly SubscriptionSubscriberDetail[] | null }) {
  const vehicles = (details ?? []).flatMap(({ userVehicle }) => userVehicle ?? []);
  if (!vehicles.length) return null;
  return (
    <Section title={texts.member_vehicles}>
      {vehicles.map(vehicle => (
        <OptionRowComponent
          key={vehicle.id}
          icon="car-outline"
          title={vehicle.licensePlate || vehicle.getDisplayTitle()}
          subtitle={describeVehicle(vehicle)}
          testID="subscription-vehicle"
        />
      ))}
    </Section>
  );
}

import type { UserVehicle } from '@/models/customers/UserVehicle';
import type { SubscriptionSubscriber } from '@/models/subscriptions/SubscriptionSubscriber';

/** The membership for one of its cars alone; the one that was given keeps them all. */
export function membershipWithVehicle(
  membership: SubscriptionSubscriber,
  vehicle: UserVehicle | null | undefined,
): SubscriptionSubscriber {
  if (!vehicle) return membership;
  const details = (membership.details ?? []).filter(
    ({ vehicleId, userVehicle }) => vehicleId === vehicle.id || userVehicle?.id === vehicle.id,
  );
  return membership.copyWith({ details });
}

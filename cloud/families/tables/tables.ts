import { randomUUID } from 'node:crypto';
import { RestaurantTableStatus } from '@/models/tables/RestaurantTable';

/** A table without guests. Its code stands in the link that guests scan, so nobody may guess that of the next one. */
export const newTable = (restaurantFloorplanId: number, { label, seats }: { label: string; seats: number | null }) => ({
  ...{ restaurantFloorplanId, label, seats, code: randomUUID().slice(0, 13) },
  ...{ status: RestaurantTableStatus.AVAILABLE, currentSessionId: null },
});

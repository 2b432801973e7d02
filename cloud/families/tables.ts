import { FloorPlan } from '@/models/tables/FloorPlan';
import { RestaurantTable } from '@/models/tables/RestaurantTable';
import type { Family } from '../rest/family';
import { byManager } from '../rest/who';

/** Where guests sit. */
export const tables: Family = {
  resources: {
    'floor-plans': byManager({ model: FloorPlan, list: 'restaurantFloorplans' }),
  },
  models: { 'restaurant-tables': RestaurantTable },
};

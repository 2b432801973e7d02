import { Model } from '../Model';

/** What a professional charges for travelling to the customer, and from where. */
export class UserOnsite extends Model {
  id: number | null = null;
  userId: number | null = null;
  latitude: number | null = null;
  longitude: number | null = null;
  basePrice: number | null = null;
  distancePrice: number | null = null;
  timePrice: number | null = null;
  createdAt: string | null = null;
}

import { Model } from '../Model';
import { Country } from '../places/Country';

/** Where the server believes a user to be, by their network address. */
export class UserGeocode extends Model {
  static override nested = { country: () => Country };
  static override dates = ['createdAt', 'updatedAt'];

  id: number | null = null;
  userId: number | null = null;
  countryId: number | null = null;
  ip: string | null = null;
  latitude: number | null = null;
  longitude: number | null = null;
  createdAt: Date | null = null;
  updatedAt: Date | null = null;
  country: Country | null = null;
}

/*
 * Describes a postal address with its position, where each part may be unknown.
 */
import { Country } from './Country';
import { Model } from './Model';

export class Address extends Model {
  /**
   * The function delays the lookup of the class until it is called.
   */
  static override nested = { country: () => Country };

  id: number | null = null;
  firstLine: string | null = null;
  secondLine: string | null = null;
  city: string | null = null;
  state: string | null = null;
  postalCode: string | null = null;
  sublocalities: unknown = null;
  country: Country | null = null;
  /** The whole address in one line, as the geocoder wrote it. */
  formatted: string | null = null;
  /**
   * Zero is a real coordinate, so test for null, not for falsiness.
   */
  latitude: number | null = null;
  longitude: number | null = null;
  accuracy: number | null = null;
}

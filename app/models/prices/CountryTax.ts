import { Model } from '../Model';

/** A tax that the businesses of a country usually charge. */
export class CountryTax extends Model {
  id: number | null = null;
  countryId: number | null = null;
  name: string | null = null;
  /** A fraction. */
  rate: number | null = null;
}

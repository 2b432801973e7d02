/*
 * Describes kinds of business and the industry each belongs to, with a name, colour and picture to
 * show. Both classes pass themselves to `nameInLanguage`, so both need `nameEs` and `nameEn` under
 * exactly these names.
 */
import { themeColors } from '@/foundation/palette';
import { nameInLanguage } from '@/foundation/texts/Localization';
import { Model } from '../Model';

export class BusinessIndustry extends Model {
  id: number | null = null;
  nameEs: string | null = null;
  nameEn: string | null = null;
  icon: string | null = null;
  mcc: string | null = null;

  getName() {
    return nameInLanguage(this);
  }
}

/** What kind of business it is, and what its bookings ask for. */
export class BusinessCategory extends Model {
  static override nested = { businessIndustry: () => BusinessIndustry };
  static override dates = ['createdAt'];

  id: number | null = null;
  nameEs: string | null = null;
  nameEn: string | null = null;
  /** Hexadecimal, without the "#". */
  color: string | null = null;
  resourceUrl: string | null = null;
  businessIndustry: BusinessIndustry | null = null;
  businessIndustryId: number | null = null;
  professionalRequired: boolean | null = null;
  validateReservationRequired: boolean | null = null;
  vehicleRequired: boolean | null = null;
  petRequired: boolean | null = null;
  propertyRequired: boolean | null = null;
  itemRequired: boolean | null = null;
  mcc: string | null = null;
  createdAt: Date | null = null;

  getName() {
    // Worked out at each call and not kept, so the name follows a change of language.
    return nameInLanguage(this);
  }
  getColor() {
    // "aa00bb" gives "#aa00bb"; null or an empty text gives the theme colour, so callers always
    // get a colour.
    return this.color ? `#${this.color}` : themeColors.primaryContent;
  }
  getImage() {
    // An empty text counts as no picture.
    return this.resourceUrl || null;
  }
}

/*
 * Holds a register entry and picks the name to show for it.
 */
import { Model } from '../Model';

/** A taxpayer as the Dominican register knows it. */
export class DgiiRncCompany extends Model {
  rnc: string | null = null;
  legalName: string | null = null;
  commercialName: string | null = null;
  economicActivity: string | null = null;
  registrationDate: string | null = null;
  status: string | null = null;
  regime: string | null = null;

  getDisplayName() {
    // Blank counts as absent: ' ' gives way to the legal name.
    return this.commercialName?.trim() || this.legalName?.trim() || '';
  }
}

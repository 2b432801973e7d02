/*
 * Declares a model of one person's identity and tax data, each field null until filled, with
 * dateOfBirth listed in both date settings overridden from Model.
 */
import type { UserTaxIdType } from '@/models/accounts/UserDetail';
import { Model } from '@/models/Model';

/** What somebody says of herself. */
export class Particulars extends Model {
  static override dates = ['dateOfBirth'];
  static override wholeDays = ['dateOfBirth'];

  id: number | null = null;
  firstName: string | null = null;
  lastName: string | null = null;
  taxId: string | null = null;
  taxIdType: UserTaxIdType | null = null;
  dateOfBirth: Date | null = null;
}

import { Model } from './Model';

export class Country extends Model {
  id: number | null = null;
  name: string | null = null;
  /** Two letters in lower case. */
  isoCode2: string | null = null;
  /** Without the "+". */
  phoneCode: string | null = null;
}

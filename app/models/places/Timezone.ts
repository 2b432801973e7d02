/*
 * Holds the record of a time zone, adding only fields to Model.
 */
import { Model } from '../Model';

export class Timezone extends Model {
  id: number | null = null;
  code: string | null = null;
  createdAt: string | null = null;
}

import { Model, type OneOf } from './Model';

export const CacheType = {
  COUNTRIES: 'countries',
  BUSINESS_CATEGORIES: 'business_categories',
  BANKS: 'banks',
  TIMEZONES: 'timezones',
  BADGES: 'badges',
} as const;
export type CacheType = OneOf<typeof CacheType>;

/** When the server last changed a list that devices keep. */
export class Cache extends Model {
  static override dates = ['date'];

  id: number | null = null;
  type: CacheType | null = null;
  date: Date | null = null;
}

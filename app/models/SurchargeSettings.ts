import { Model } from './Model';

export class SurchargeSettings extends Model {
  id: number | null = null;
  userId: number | null = null;
  fixed: number | null = null;
  rate: number | null = null;
  enabled = false;
  createdAt: string | null = null;
}

/** The surcharge in force, as the server answers it. Its rates are percentages: 3 is 3 %. */
export type SurchargePolicy = {
  enabled?: boolean | number | string | null;
  rate?: number | string | null;
  fixed?: number | string | null;
  maxRate?: number | string | null;
};

import { Model } from '../Model';

/** The four suggested tips, as fractions: 0.15 is 15 %. */
export class TipSetting extends Model {
  id: number | null = null;
  userId: number | null = null;
  businessId: number | null = null;
  rate1: number | null = null;
  rate2: number | null = null;
  rate3: number | null = null;
  rate4: number | null = null;
  /** Whether they are taken of the price with its taxes: said to customers, who cannot read the shop's options. assumed */
  saleTipIncludeTax: boolean | null = null;
  createdAt: string | null = null;
}

import { Model, type OneOf, twinOf } from '../Model';

export const TaxSettingType = { ITEM: 'item', ORDER: 'order' } as const;
export type TaxSettingType = OneOf<typeof TaxSettingType>;

export const TaxSettingCategory = { FEE: 'fee', TAX: 'tax' } as const;
export type TaxSettingCategory = OneOf<typeof TaxSettingCategory>;

/** The taxes and fees of one order, instead of those that the account would charge. */
export interface TaxConfigurationOverride {
  taxIds: number[];
}

/** A tax or fee, on the items linked to it or on whole orders. */
export class TaxSetting extends Model {
  id: number | null = null;
  userId: number | null = null;
  businessId: number | null = null;
  name: string | null = null;
  type: TaxSettingType | null = null;
  fixed: number | null = null;
  /** A fraction: 0.18 is 18 %. */
  rate: number | null = null;
  /** Added by itself to orders of the type that each flag names. */
  autoQuickOrder: boolean | null = null;
  autoDineIn: boolean | null = null;
  autoTakeOut: boolean | null = null;
  autoDelivery: boolean | null = null;
  category: TaxSettingCategory | null = null;
  enabled: boolean | null = null;
  default: boolean | null = null;
  createdAt: string | null = null;
  generateTips: boolean | null = null;

  getSerialized() {
    return new TaxSettingSerialized(JSON.stringify(this));
  }

  static resolveCategory(setting: { category?: TaxSettingCategory | null } | null) {
    return setting?.category === TaxSettingCategory.FEE ? TaxSettingCategory.FEE : TaxSettingCategory.TAX;
  }

  static isFee(setting: { category?: TaxSettingCategory | null } | null) {
    return TaxSetting.resolveCategory(setting) === TaxSettingCategory.FEE;
  }
}
export class TaxSettingSerialized extends twinOf(() => TaxSetting) {}

import { TaxSettingManager } from '@/features/draft/caches/TaxSettingManager';
import { TaxSetting, TaxSettingType } from '@/models/prices/TaxSetting';

/** Those that can be charged on a single thing: no fee, and none of a whole order. */
export const taxesForItems = () =>
  TaxSettingManager.getInstance()
    .getTaxSettings()
    .filter(tax => tax.enabled !== false && tax.type !== TaxSettingType.ORDER && !TaxSetting.isFee(tax));

import { TaxSettingManager } from '@/features/draft/caches/TaxSettingManager';
import type { CashDiscountSetting } from '@/models/prices/CashDiscountSetting';
import type { Discount } from '@/models/prices/Discount';
import type { TaxSetting } from '@/models/prices/TaxSetting';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { peekAssignedDiscounts } from './caches/AssignedDiscounts';
import { CashDiscountSettingsManager } from './caches/CashDiscountSettingsManager';

/** Everything beside its lines that a sale's price depends on, as this device has read it last. */
export interface PriceBook {
  taxes: readonly TaxSetting[];
  /** Those that come by themselves. */
  discounts: readonly Discount[];
  taxIncluded: boolean;
  /** Where cards pay more than cash. */
  cashDiscount: CashDiscountSetting | null;
  catalogHasCardPrices: boolean;
}

/** Null while some of it has never been read: a price without it might be wrong. */
export function readPriceBook(): PriceBook | null {
  const application = ApplicationManager.getInstance();
  const owner = application.getOwner();
  const options = application.getEntityOption();
  const taxes = TaxSettingManager.getInstance().peekTaxSettings();
  const discounts = peekAssignedDiscounts();
  const hasCashPrices = application.isCashDiscountEnable();
  const cashDiscount = hasCashPrices
    ? CashDiscountSettingsManager.getInstance().peekCashDiscountSetting(owner?.userId, owner?.businessId)
    : null;
  if (!taxes || !discounts || (hasCashPrices && !cashDiscount)) return null;
  return {
    taxes,
    discounts,
    taxIncluded: options?.taxSaleIncluded === true,
    cashDiscount: cashDiscount?.enabled ? cashDiscount : null,
    catalogHasCardPrices: options?.creditCardPriceIncluded === true,
  };
}

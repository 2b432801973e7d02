import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { hasReference } from '@/foundation/logs/ServerError';
import { type CashDiscountSetting, getCardPrice } from '@/models/prices/CashDiscountSetting';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { CashDiscountSettingsManager } from './caches/CashDiscountSettingsManager';

type Id = number | null | undefined;
const app = () => ApplicationManager.getInstance();
const settings = () => CashDiscountSettingsManager.getInstance();

/** Elsewhere prices are shown as the server sends them. */
const isShown = () => app().isCashDiscountEnable() && app().isApplicationModeProfessional();
const rateOf = ({ enabled, rate }: CashDiscountSetting) =>
  enabled && !app().getEntityOption()?.creditCardPriceIncluded ? Number(rate) || 0 : 0;

/**
 * What a card pays on top of the catalog's prices, as a fraction. Null while nobody has asked the server yet.
 */
export const peekCardRate = (userId: Id, businessId: Id): number | null => {
  const setting = isShown() && settings().peekCashDiscountSetting(userId, businessId);
  return setting ? rateOf(setting) : isShown() ? null : 0;
};

export async function loadCardRate(userId: Id, businessId: Id): Promise<number> {
  if (!isShown()) return 0;
  try {
    return rateOf(await settings().getCashDiscountSetting(userId, businessId));
  } catch (failure) {
    if (hasReference(failure, ErrorReferences.CASH_DISCOUNT_NOT_FOUND)) return 0;
    throw failure;
  }
}

export const atCardRate = <Price extends number | null>(price: Price, rate: number): Price | number =>
  getCardPrice(price, { rate }, false);

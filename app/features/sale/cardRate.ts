import { type CashDiscountSetting, getCardPrice } from '@/models/CashDiscountSetting';
import { ApplicationManager } from '@/shell/ApplicationManager';
import { CashDiscountSettingsManager } from './CashDiscountSettingsManager';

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

export const loadCardRate = async (userId: Id, businessId: Id): Promise<number> =>
  isShown() ? rateOf(await settings().getCashDiscountSetting(userId, businessId)) : 0;

export const atCardRate = <Price extends number | null>(price: Price, rate: number): Price | number =>
  getCardPrice(price, { rate }, false);

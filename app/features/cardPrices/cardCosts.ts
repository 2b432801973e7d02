import { truncateToDecimals } from '@/foundation/format/money';
import { getCardPrice } from '@/models/prices/CashDiscountSetting';
import { creditSurchargeAmount, type SurchargePolicy } from '@/models/prices/SurchargeSettings';

/** The part of a card price by which it exceeds the cash price: of 104, the 4 that were added are 3.84 %. */
export const computeCashDiscountProcessingNetValue = (rate: number) =>
  Number((truncateToDecimals((rate / (1 + rate)) * 100, 2) / 100).toFixed(4));

/** What a credit card pays for something that costs this much in cash, once both make it dearer. */
export function costByCreditCard(cash: number, rate: number | null, surcharge: SurchargePolicy): number {
  const price = getCardPrice(cash, { rate }, false);
  return price + creditSurchargeAmount(surcharge, price);
}

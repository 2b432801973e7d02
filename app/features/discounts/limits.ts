import { describeTerms } from '@/foundation/captions/describeDiscount';
import { session } from '@/foundation/session';
import { discount as discountTexts } from '@/foundation/texts/discount';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { toAmount } from '@/models/amounts';
import { Discount, type DiscountDetail } from '@/models/prices/Discount';

const texts = textsOf(discountTexts);

/** The items and categories that a discount is limited to. Each is there once. */
export const isSameLimit = (one: DiscountDetail, other: DiscountDetail) =>
  one.itemId === other.itemId && one.itemCategoryId === other.itemCategoryId;

export const hasTerms = ({ rate, value }: { rate: number | null; value: number | null }) =>
  toAmount(rate) > 0 || toAmount(value) > 0;

/** "−30% · Up to 2 per sale". Without terms of its own it has those of the discount. */
export function describeLimit(detail: DiscountDetail, discount: Discount | null): string {
  const { rate, value } = hasTerms(detail) ? detail : (discount ?? detail);
  const terms = describeTerms(new Discount().copyWith({ rate, value }), session().getCurrency());
  const count = String(Math.max(1, detail.quantity ?? 1));
  return [terms, !detail.applyAll && fillText(texts.discount_up_to, { count })].filter(Boolean).join(' · ');
}

/*
 * Puts the kind of a coupon, what it grants and how often it can be used into short texts, with
 * amounts in the currency of the session.
 */
import { describeTerms } from '@/foundation/captions/describeDiscount';
import { session } from '@/foundation/session';
import { coupons } from '@/foundation/texts/coupons';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { type Coupon, CouponType } from '@/models/prices/Coupon';

const texts = textsOf(coupons);

export const describeCouponType = ({ type }: Coupon) =>
  type === CouponType.ORDER ? texts.coupons_order : texts.coupons_subscription;

/** What its discount takes off, else the days that it gives for nothing. */
export function describeGrant({ discount, trialDays }: Coupon): string {
  // Without a discount this stays falsy, and the trial days get their turn. With neither terms nor
  // days (null or 0) the result is an empty text.
  const terms = discount && describeTerms(discount, session().getCurrency());
  return terms || (trialDays ? fillText(texts.coupons_days, { count: String(trialDays) }) : '');
}

/** "500", or "No limit". */
export const describeUses = (uses: number | null) => (uses ? String(uses) : texts.coupons_no_limit);

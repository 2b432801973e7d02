/*
 * Describes a discount in one line: how it is given, what it covers and, if it is scheduled, when
 * it is valid. Parts that come out empty or false are dropped before joining, so no separator is
 * left over.
 */
import { describeValidity } from '@/foundation/captions/describeValidity';
import { discount as discountTexts } from '@/foundation/texts/discount';
import { textsOf } from '@/foundation/texts/Localization';
import { type Discount, DiscountType } from '@/models/prices/Discount';

const texts = textsOf(discountTexts);

export const describeGiven = ({ type }: Discount) =>
  type === DiscountType.ASSIGN ? texts.discount_automatic : texts.discount_manually;

/** For the whole sale, unless it names items or categories. */
export const isLimited = ({ general, details }: Discount) => general !== true && !!details?.length;

/**
 * A discount marked as general counts for the whole sale even if it still has details; their names
 * appear only when `isLimited` holds.
 */
const describeScope = (discount: Discount) =>
  isLimited(discount) ? (discount.details ?? []).map(detail => detail.getName()).join(', ') : texts.discount_general;

/** "Automatic · Lemon Tart · Monday, Tuesday · 16:00 – 18:00" */
export const describeOffer = (discount: Discount) =>
  [describeGiven(discount), describeScope(discount), discount.scheduled && describeValidity(discount)]
    .filter(Boolean)
    .join(' · ');

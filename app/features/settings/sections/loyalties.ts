/*
 * Groups discounts, coupons, gift cards and loyalty points for an administrator in
 * `professional_mode`. The rows pass no further settings, so they have no subtitle, value or
 * search words, and the section's two conditions are the whole rule stated for them.
 */
import { coupons } from '@/foundation/texts/coupons';
import { discounts } from '@/foundation/texts/discounts';
import { giftCards } from '@/foundation/texts/giftCards';
import { loyalties } from '@/foundation/texts/loyalties';
import { Screens } from '@/shell/navigation/Screens';
import { optionsWith, screen, section } from '../setting';

const option = optionsWith(coupons, discounts, giftCards, loyalties);

export const loyaltiesSection = section(
  'loyalties',
  'settings_loyalties',
  'gift-outline',
  ['professional_mode', 'administrator'],
  option('discounts', 'discounts_discounts', 'sale-outline', screen(Screens.DISCOUNT_MANAGER)),
  option('coupons', 'coupons_coupons', 'ticket-percent-outline', screen(Screens.COUPON_MANAGER)),
  option('gift_cards', 'gift_cards_title', 'gift-outline', screen(Screens.GIFT_CARD_SUMMARY)),
  option('points', 'loyalties_title', 'star-plus-outline', screen(Screens.LOYALTY_MANAGER)),
);

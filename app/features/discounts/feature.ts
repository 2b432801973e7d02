/*
 * Maps each business screen for discounts and coupons to a function that imports its view, so
 * building the map loads none of the views.
 */
import { Screens } from '@/shell/navigation/Screens';

export const discounts = {
  screens: {
    business: {
      [Screens.DISCOUNT_MANAGER]: () => import('./DiscountManageView'),
      [Screens.DISCOUNT_SUMMARY]: () => import('./DiscountSummaryView'),
      [Screens.DISCOUNT_DETAIL]: () => import('./DiscountDetailView'),
      [Screens.COUPON_MANAGER]: () => import('./CouponManageView'),
      [Screens.COUPON_SUMMARY]: () => import('./CouponSummaryView'),
      [Screens.COUPON_DETAIL]: () => import('./CouponDetailView'),
    },
  },
};

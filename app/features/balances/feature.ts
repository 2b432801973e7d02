/*
 * Maps screens to functions that import their views, so a view's module loads when its function is
 * first called; customers and businesses open the movements page through the same loader.
 */
import { Screens } from '@/shell/navigation/Screens';

const movements = { [Screens.BALANCE_MOVEMENTS]: () => import('./BalanceMovementsView') };

export const balances = {
  screens: {
    customer: movements,
    business: {
      [Screens.GIFT_CARD_SUMMARY]: () => import('./GiftCardSummaryView'),
      [Screens.GIFT_CARD_LIST]: () => import('./GiftCardListView'),
      [Screens.GIFT_CARD_PRODUCTS]: () => import('./GiftCardProductsView'),
      [Screens.PLATFORM_CARD_APPEARANCE]: () => import('./PlatformCardAppearanceView'),
      [Screens.BALANCE_MANAGER]: () => import('./BalanceManagerView'),
      ...movements,
    },
  },
};

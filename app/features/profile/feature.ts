/*
 * Maps screens to functions that import their views, so that a view is asked for when its entry is
 * called and not when this table is read. Customers get the four screens of their own, which
 * business users share and extend.
 */
import { Screens } from '@/shell/navigation/Screens';

const own = {
  [Screens.USER_DETAIL]: () => import('./UserDetailView'),
  [Screens.PERSONAL_INFORMATION_EDIT]: () => import('./PersonalInformationEditView'),
  [Screens.USER_ADDRESS_EDIT]: () => import('./UserAddressEditView'),
  [Screens.DELETE_ACCOUNT]: () => import('./DeleteAccountView'),
};

export const profile = {
  screens: {
    business: {
      ...own,
      // Both category screens load the same view.
      [Screens.USER_CATEGORY_EDIT]: () => import('./BusinessCategoryEditView'),
      [Screens.BUSINESS_CATEGORY_EDIT]: () => import('./BusinessCategoryEditView'),
      [Screens.BUSINESS_PROFILE_DETAIL]: () => import('./BusinessProfileDetailView'),
      [Screens.BUSINESS_PROFILE_EDIT]: () => import('./BusinessInformationEditView'),
      [Screens.BUSINESS_ADDRESS_EDIT]: () => import('./BusinessAddressEditView'),
    },
    customer: own,
  },
};

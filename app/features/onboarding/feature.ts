/*
 * Maps screen names to functions that import their views, sorted into the groups newcomer,
 * begunBusiness, opening, liteOnboarding and business. No view is imported until its function is
 * called, so reading this map stays cheap. Screens that show the same view share one loader, and
 * groups that share screens share one map, which is spread into them or used as it is.
 */
import { Screens } from '@/shell/navigation/Screens';

/**
 * Stands behind both the business and the user bank account screens, so a change to that view
 * reaches both.
 */
const bankAccount = () => import('./BankAccountDetailsView');
const information = () => import('./BusinessInformationView');
const waiting = () => import('./join/BusinessJoinWaitingView');

/** Who owns the business, how it is paid and where customers find it can be said before it opens, and at any time after. */
const about = {
  [Screens.BUSINESS_COMMERCIAL_ADDRESS]: () => import('./BusinessCommercialAddressView'),
  [Screens.BANK_ACCOUNT_BUSINESS_DETAIL]: bankAccount,
  [Screens.BANK_ACCOUNT_USER_DETAIL]: bankAccount,
  [Screens.PERCENT_OWNER]: () => import('./OwnershipPercentView'),
  [Screens.OWNERSHIP_DETAIL]: () => import('./OwnershipDetailView'),
  [Screens.OWNER_ADDRESS]: () => import('./OwnerAddressView'),
};

/**
 * The object is liteOnboarding itself and is also spread into business, so a screen added here
 * turns up in both groups.
 */
const joining = {
  [Screens.BUSINESS_JOIN_EXPRESS]: () => import('./join/BusinessJoinExpressView'),
  [Screens.BUSINESS_JOIN_WAITING_EXPRESS]: waiting,
};

/**
 * The spreads copy their entries when this module is first evaluated; a screen put into `about` or
 * `joining` later would not reach opening or business.
 */
export const onboarding = {
  screens: {
    newcomer: {
      [Screens.PERSONAL_INFORMATION]: () => import('./PersonalInformationView'),
      [Screens.PERSONAL_ADDRESS_DETAIL]: () => import('./PersonalAddressView'),
      [Screens.BUSINESS_DECISION]: () => import('./BusinessDecisionView'),
      [Screens.BUSINESS_JOIN]: () => import('./join/BusinessJoinView'),
      [Screens.BUSINESS_JOIN_WAITING]: waiting,
    },
    begunBusiness: {
      [Screens.BUSINESS_EXPRESS]: () => import('./BusinessExpressView'),
    },
    opening: {
      [Screens.BUSINESS_INFORMATION]: information,
      [Screens.BUSINESS_TEAM_INFORMATION]: information,
      [Screens.BUSINESS_ADDRESS_DETAIL]: () => import('./BusinessAddressView'),
      [Screens.BUSINESS_CATEGORY]: () => import('./BusinessCategoryView'),
      [Screens.USER_CATEGORY]: () => import('./UserCategoryView'),
      [Screens.ONBOARDING_LAUNCHER]: () => import('./OnboardingLauncherSetupView'),
      [Screens.ONBOARDING_RESOLUTION]: () => import('./OnboardingResolutionView'),
      [Screens.SHOP_DECISION]: () => import('./ShopDesicionView'),
      ...about,
    },
    liteOnboarding: joining,
    business: {
      ...joining,
      [Screens.MEMBERSHIP_MANAGER]: () => import('./join/ManageMembershipView'),
      [Screens.BUSINESS_USER_MEMBER_DETAIL]: () => import('./join/BusinessUserDetailView'),
      [Screens.BRAND_INFORMATION]: () => import('./alone/BrandInformationView'),
      [Screens.BRAND_ADDRESS]: () => import('./alone/BrandAddressView'),
      [Screens.ONSITE_CONFIGURATION]: () => import('./alone/OnsiteConfigurationDetailsView'),
      [Screens.TAX_PROFILE]: () => import('./alone/TaxProfileView'),
      [Screens.PAYOUT_DISTRIBUTION]: () => import('./PayoutDistributionView'),
      ...about,
    },
  },
};

/*
 * Maps the business screens of this feature to functions that import their modules. A module is
 * requested only when its function is called, so listing a screen here does not load it.
 */
import { Screens } from '@/shell/navigation/Screens';

export const subscriptions = {
  screens: {
    business: {
      // The keys are the same Screens constants that are passed to navigate, so both sides must
      // use the same one.
      [Screens.SUBSCRIPTION_MANAGEMENT]: () => import('./SubscriptionManageView'),
      [Screens.SUBSCRIPTION_SUMMARY]: () => import('./SubscriptionSummaryView'),
      [Screens.SUBSCRIPTION_DETAIL]: () => import('./SubscriptionDetailView'),
      [Screens.SUBSCRIPTION_ITEM_DETAIL]: () => import('./SubscriptionItemDetailView'),
      [Screens.SUBSCRIPTION_SPECIAL_DETAIL]: () => import('./SubscriptionSpecialDetailView'),
      [Screens.SUBSCRIPTION_ACTIVITY_LIST]: () => import('./SubscriptionActivityListView'),
      // The plan's summary opens this with an id alone, but the detail and operator screens with a
      // serialized plan.
      [Screens.SUBSCRIPTION_SUBSCRIBER_LIST]: () => import('./SubscriptionSubscriberListView'),
      [Screens.SUBSCRIPTION_SUBSCRIBER_SUMMARY]: () => import('./SubscriptionSubscriberSummaryView'),
      [Screens.SUBSCRIPTION_SUBSCRIBER_EDIT]: () => import('./SubscriptionSubscriberEditView'),
      [Screens.SUBSCRIPTION_OPERATOR_CREATE]: () => import('./SubscriptionOperatorCreateView'),
      [Screens.SUBSCRIPTION_RECOVERY_MANAGER]: () => import('./SubscriptionRecoveryManagerView'),
      [Screens.SUBSCRIPTION_SUBSCRIBER_RECOVERY]: () => import('./SubscriptionSubscriberRecoveryView'),
    },
  },
};

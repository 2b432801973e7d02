/*
 * Maps each customer screen to a function that imports its view. The import runs only when that
 * function is called, so reading this table loads none of the views.
 */
import { Screens } from '@/shell/navigation/Screens';

/** How customers find shops, and keep what is theirs. */
export const consumers = {
  screens: {
    customer: {
      // Keep the arrow: a bare import() here would start loading the view as soon as this module
      // is evaluated.
      [Screens.HOME_CUSTOMER]: () => import('./HomeCustomerView'),
      [Screens.EXPLORE]: () => import('./ExploreView'),
      [Screens.WALLET_MANAGER]: () => import('./WalletConsumerView'),
      [Screens.STATS_CUSTOMER]: () => import('./StatsConsumerView'),
      [Screens.SHOP_PAGE]: () => import('./BusinessDetailView'),
      [Screens.PROFESSIONAL_PROFILE]: () => import('./ProfessionalDetailView'),
      [Screens.CUSTOMER_MEMBERSHIP]: () => import('./MembershipView'),
      [Screens.CUSTOMER_ONGOING_ORDERS]: () => import('./CustomerOngoingOrdersView'),
      [Screens.CUSTOMER_ADDRESS_MANAGER]: () => import('./AddressManagerView'),
      [Screens.VEHICLE_MANAGER]: () => import('./VehicleManagerView'),
      [Screens.PERSON_MANAGER]: () => import('./PersonManagerView'),
      [Screens.PERSON_DETAIL]: () => import('./PersonDetailView'),
      [Screens.CUSTOMER_TAX_RECEIPT]: () => import('./UserTaxReceiptDetailsView'),
    },
  },
};

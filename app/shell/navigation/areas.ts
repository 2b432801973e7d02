import { NavigationState } from './NavigationState';
import { Screens } from './Screens';
import { cashierTabs, customerTabs, officeTabs, operatorTabs, type TabSet } from './tabs';

/** Screens that can be open together. A feature says in whose hands each of its screens belongs. */
export type Area =
  /** nobody is signed in */
  | 'welcome'
  | 'signIn'
  /** somebody has signed in and still has to show that the e-mail, then the phone, is hers */
  | 'emailProof'
  | 'phoneProof'
  /** somebody new says who she is, and what she wants to do */
  | 'newcomer'
  /** a business that is being set up, and the steps that lead to its first day */
  | 'begunBusiness'
  | 'opening'
  /** somebody who belongs to several accounts chooses for which one she works */
  | 'accounts'
  /** a till that waits for the next cashier */
  | 'cashierAccess'
  /** a shared device that waits for the next operator, or for whoever ends that job */
  | 'operatorAccess'
  /** people at work in their business, on whichever device: what they see there follows their rights */
  | 'business'
  /** people who order, book and pay for themselves; they never get screens of the team */
  | 'customer'
  /** the companion edition: before somebody belongs to an organization, in any case, and once she does */
  | 'companionStart'
  | 'companion'
  | 'organization'
  /** people who order for themselves at a screen of the shop */
  | 'kiosk'
  /** the simple till; before it, nobody is signed in, or the shop has still to register with the tax office */
  | 'lite'
  | 'liteSignIn'
  | 'liteOnboarding'
  /** the first screens of devices with one job, as a kitchen's */
  | 'station'
  | 'everybody';

interface Place {
  first: Screens;
  areas: Area[];
  /** The first screen holds these side by side. */
  tabs?: TabSet;
}

export type Places = { [S in NavigationState]?: Place };

/**
 * What each state of the application opens, and the screen it begins with. An owner, a manager and a professional share
 * the back office. Devices that wait for a PIN have no screen of the business, so that nobody gets past it.
 */
export const places: Places = {
  [NavigationState.WELCOME]: { first: Screens.WELCOME, areas: ['welcome', 'signIn', 'everybody'] },
  [NavigationState.LOGIN_PROFESSIONAL]: { first: Screens.LOGIN, areas: ['signIn', 'everybody'] },
  [NavigationState.EMAIL_SET]: { first: Screens.EMAIL_SET, areas: ['emailProof', 'everybody'] },
  [NavigationState.VERIFY_EMAIL]: { first: Screens.EMAIL_VERIFICATION, areas: ['emailProof', 'everybody'] },
  [NavigationState.VERIFY_PHONE]: { first: Screens.PHONE_VERIFICATION, areas: ['phoneProof', 'everybody'] },
  [NavigationState.COLLECTOR]: { first: Screens.PERSONAL_INFORMATION, areas: ['newcomer', 'opening', 'everybody'] },
  [NavigationState.EXPRESS]: { first: Screens.BUSINESS_EXPRESS, areas: ['begunBusiness', 'opening', 'everybody'] },
  [NavigationState.SELECTOR]: { first: Screens.ACCOUNT_SELECTOR, areas: ['accounts', 'everybody'] },
  [NavigationState.PROFESSIONAL]: { first: Screens.MAIN, areas: ['business', 'everybody'], tabs: officeTabs },
  [NavigationState.CUSTOMER]: { first: Screens.MAIN, areas: ['customer', 'everybody'], tabs: customerTabs },
  [NavigationState.POS_ACCESS]: { first: Screens.POS_ACCESS, areas: ['cashierAccess', 'everybody'] },
  [NavigationState.POS_MAIN]: { first: Screens.MAIN, areas: ['business', 'everybody'], tabs: cashierTabs },
  [NavigationState.OPERATION_ACCESS]: { first: Screens.OPERATION_ACCESS, areas: ['operatorAccess', 'everybody'] },
  [NavigationState.WORKSTATION_KITCHEN]: {
    first: Screens.WORKSTATION_KITCHEN_MAIN,
    areas: ['station', 'business', 'everybody'],
  },
  [NavigationState.WORKSTATION_STATUS]: {
    first: Screens.WORKSTATION_STATUS_MAIN,
    areas: ['station', 'business', 'everybody'],
  },
  [NavigationState.WORKSTATION_TUNNEL]: {
    first: Screens.WORKSTATION_TUNNEL_MAIN,
    areas: ['station', 'business', 'everybody'],
  },
  [NavigationState.PAYMENT_MODE]: {
    first: Screens.PAYMENT_DEVICE_MAIN,
    areas: ['station', 'business', 'everybody'],
  },
  [NavigationState.CUSTOMER_DISPLAY]: {
    first: Screens.CUSTOMER_DISPLAY_MAIN,
    areas: ['station', 'business', 'everybody'],
  },
  [NavigationState.CUSTOMER_KIOSK]: {
    first: Screens.CUSTOMER_KIOSK_MAIN,
    areas: ['kiosk', 'business', 'everybody'],
  },
  [NavigationState.LITE_LOGIN]: { first: Screens.LITE_LOGIN, areas: ['liteSignIn', 'signIn', 'everybody'] },
  [NavigationState.LITE_ONBOARDING]: {
    first: Screens.LITE_ONBOARDING,
    areas: ['liteOnboarding', 'newcomer', 'opening', 'everybody'],
  },
  [NavigationState.LITE_MAIN]: { first: Screens.LITE_SALES, areas: ['lite', 'business', 'everybody'] },
  [NavigationState.OPERATION_MAIN]: { first: Screens.MAIN, areas: ['business', 'everybody'], tabs: operatorTabs },
};

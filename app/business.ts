/*
 * Loads the part of the app for businesses and gathers it in one object for the shell: managers,
 * overlays and a way to fetch what selling needs. Importing the module is enough to set it going,
 * since the texts are registered and the managers obtained while it is evaluated. Two things stay
 * out of this load and are imported on first use: the search through settings and the sale screen.
 */
import { chatOutbox } from './features/chats/ChatOutbox';
import { LiteCheckoutManager } from './features/checkout/LiteCheckoutManager/LiteCheckoutManager';
import RefusedSalesComponent from './features/checkout/RefusedSalesComponent';
import { SyncManager } from './features/customers/SyncManager';
import FulfillmentPlanner from './features/fulfillment/FulfillmentPlanner';
import './features/home/HomeProfessionalView/HomeProfessionalView'; // everybody's first screen comes along
import { provideSettingSearch } from './features/home/launcher/foundSettings';
import { NotificationManager } from './features/notifications/NotificationManager';
import { settingsFollower } from './features/orders/followColleagues';
import { BatchManager } from './features/payments/BatchManager';
import { PaymentManager } from './features/payments/PaymentManager';
import { PrinterManager } from './features/printing/PrinterManager';
import PrintTroubleComponent from './features/printing/PrintTroubleComponent';
import { ProxyDeviceManager } from './features/printing/ProxyDeviceManager';
import { ScannerManager } from './features/scanning/ScannerManager';
import { ShiftManager } from './features/shifts/ShiftManager';
import { provideRefusals } from './foundation/logs/errorTitles';
import { provideContentNames } from './foundation/texts/Localization';
import { refusals } from './foundation/texts/refusals';
import { tradeNames } from './foundation/texts/tradeNames';
import type { Business } from './shell/business';
import './shell/session/serverCalls';

// These calls stand before the object below, so refusals and names are already provided when
// getInstance is called on the managers there.
provideRefusals(refusals);
provideContentNames(tradeNames);
// The search module is imported when somebody searches, so its pages cost nothing at start. The
// result is therefore a promise.
provideSettingSearch(async text => (await import('./features/settings/search')).findPages(text));

/** The second door: what works beside home and the till, fetched while the first screen is being read. */
export const business: Business = {
  managers: {
    scanner: ScannerManager.getInstance(),
    payment: PaymentManager.getInstance(),
    batch: BatchManager.getInstance(),
    proxyDevice: ProxyDeviceManager.getInstance(),
    printer: PrinterManager.getInstance(),
    liteCheckout: LiteCheckoutManager.getInstance(),
    shift: ShiftManager.getInstance(),
    notification: NotificationManager.getInstance(),
    chats: chatOutbox,
    sync: SyncManager.getInstance(),
    settings: settingsFollower,
  },
  overlays: [PrintTroubleComponent, RefusedSalesComponent, FulfillmentPlanner],
  // A static import of OrderSaleView here would pull the sale screen into this module's own load.
  fetchForSale: async () => (await import('./features/sale/OrderSaleView/OrderSaleView')).fetchForSale(),
};

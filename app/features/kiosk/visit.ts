import {
  continueWithDefaultKioskCustomer,
  navigateToFirstKioskPersonScreen,
} from '@/features/checkout/kiosk/kioskCustomer';
import {
  hasVisibleKioskPersonField,
  isAllowLanguageSelection,
  isKioskLoyaltyPromptEnabled,
} from '@/features/checkout/kiosk/kioskSettings';
import { OrderManager } from '@/features/draft/OrderManager';
import { bindDisplay } from '@/features/payments/displays/bindDisplay';
import { PaymentManager } from '@/features/payments/PaymentManager';
import { WorkstationManager } from '@/features/workstations/WorkstationManager';
import { EventManager, EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { session } from '@/foundation/session';
import { CustomerDisplayState } from '@/models/devices/CustomerDisplay';
import type { Workstation } from '@/models/workstations/Workstation';
import { type Navigation, navigate, stayHere } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

// A customer's visit at a kiosk, from her first touch until nothing of it is left.

const station = () => WorkstationManager.getInstance();

let comeToFront = () => {};
/** The screen on which visits begin says how it gets rid of all others. */
export const provideFirstScreen = (come: () => void) => {
  comeToFront = come;
};

/** Codes of the card networks for places where people eat and drink. */
const FOOD = /^581[1-4]$/;
/** A wash has no table, and nothing to carry home. */
export function asksForOrderType() {
  const application = ApplicationManager.getInstance();
  return application.isOrderTypeRequired() || FOOD.test(application.getBusinessCategory()?.mcc ?? '');
}

/** How she takes her order, in which language, who she is: whatever the shop wants to know before she orders. */
export function beginKioskVisit(navigation: Navigation, workstation: Workstation) {
  const application = ApplicationManager.getInstance();
  station().startSession();
  OrderManager.getInstance().initializeForCustomerSale(null, application.getUser(), application.getBusiness());
  if (asksForOrderType() || isAllowLanguageSelection(workstation.kiosk))
    void navigate(navigation, Screens.CUSTOMER_KIOSK_ORDER_TYPE, { workstation });
  else askWhoSheIs(navigation, workstation);
}

export function askWhoSheIs(navigation: Navigation, workstation: Workstation) {
  if (isKioskLoyaltyPromptEnabled(workstation.kiosk))
    void navigate(navigation, Screens.CUSTOMER_KIOSK_PERSON_SEARCH, { workstation });
  else askForDetails(navigation, workstation);
}

/** One question after the other; a kiosk that has none leads to the menu. */
export function askForDetails(navigation: Navigation, workstation: Workstation) {
  if (hasVisibleKioskPersonField(workstation.kiosk)) navigateToFirstKioskPersonScreen(navigation, workstation);
  else void continueWithDefaultKioskCustomer(navigation, workstation);
}

/**
 * Forgets the customer, whatever ended her visit. An answer that is still on its way was asked for her order, and reaches
 * no later one (`getOrderGeneration`). Whoever ends a visit `quiet`ly leads to the next screen and tells the display.
 */
export function endKioskVisit(caller: string, quiet = false) {
  station().clearSessionTimers();
  station().restoreKioskSessionLanguage();
  OrderManager.getInstance().release();
  EventManager.getInstance().dispatchEvent(EventType.ORDER_INTERACTION_CHANGED, { order: null });
  if (quiet) return;
  freeDisplay(caller);
  stayHere();
  comeToFront();
}

/** Nobody orders here: the display beside the kiosk shows its ads. */
export function freeDisplay(caller: string) {
  opsLog(LogAction.ORDER, 'sendcustomerdisplayorderupdate_caller', { message: caller });
  PaymentManager.getInstance()
    .sendCustomerDisplayOrderUpdate({ order: null, state: CustomerDisplayState.AVAILABLE })
    .catch(failure => error(`${caller}/sendCustomerDisplayOrderUpdate`, failure));
}

/** The display that the shop has chosen for its kiosk shows what customers pay. */
export async function bindKioskDisplay({ kiosk }: Workstation) {
  const wanted = kiosk?.customerDisplayId;
  const businessId = session().getOwner()?.businessId;
  if (!wanted || !businessId) return;
  if ((await ApplicationManager.getInstance().getCustomerDisplayBinded())?.id === wanted) return;
  const display = (await PaymentManager.getInstance().getCustomerDisplays(businessId)).find(({ id }) => id === wanted);
  if (display) await bindDisplay(display);
}

/** Nobody's time runs out while her card is being charged. Answers how to let it run again. */
export const holdKioskVisit = () => station().holdSession();

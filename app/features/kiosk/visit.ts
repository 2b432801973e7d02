import { OrderManager } from '@/features/draft/OrderManager';
import { PaymentManager } from '@/features/payments/PaymentManager';
import { WorkstationManager } from '@/features/workstations/WorkstationManager';
import { EventManager, EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { CustomerDisplayState } from '@/models/devices/CustomerDisplay';
import { stayHere } from '@/shell/navigation/navigate';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

// A customer's visit at a kiosk, from her first touch until nothing of it is left.

const station = () => WorkstationManager.getInstance();

let comeToFront = () => {};
/** The screen on which visits begin says how it gets rid of all others. */
export const provideFirstScreen = (come: () => void) => {
  comeToFront = come;
};

export function beginKioskVisit() {
  const application = ApplicationManager.getInstance();
  station().startSession();
  OrderManager.getInstance().initializeForCustomerSale(null, application.getUser(), application.getBusiness());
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
  opsLog(LogAction.ORDER, 'sendcustomerdisplayorderupdate_caller', { message: caller });
  PaymentManager.getInstance()
    .sendCustomerDisplayOrderUpdate({ order: null, state: CustomerDisplayState.AVAILABLE })
    .catch(failure => error(`${caller}/sendCustomerDisplayOrderUpdate`, failure));
  stayHere();
  comeToFront();
}

/** Nobody's time runs out while her card is being charged. Answers how to let it run again. */
export const holdKioskVisit = () => station().holdSession();

/** What the business takes, as its managers have set it up. What nobody has set up yet is taken as ever. */

import { PaymentCollectorMode, PaymentCollectorStatus, PaymentCollectorType } from '@/models/payments/PaymentCollector';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { EntityType } from '@/shell/session/entity';

const app = () => ApplicationManager.getInstance();

function isCollected(type: PaymentCollectorType) {
  const holder = app().resolveEntity()?.entity === EntityType.BUSINESS ? app().getBusiness() : app().getUser();
  const collector = holder?.getPaymentCollectorByTypeAndMode(type, PaymentCollectorMode.PRESENT);
  return collector?.status !== PaymentCollectorStatus.INACTIVE;
}

const takesCards = () => app().getEntityOption()?.cardPayment === true;

export const takesCash = () => isCollected(PaymentCollectorType.CASH);
/** At terminals and readers that the application drives. */
export const takesCardsHere = () => takesCards() && isCollected(PaymentCollectorType.CARD);
/** At a terminal of another system, from which somebody copies the amount. */
export function takesCardsElsewhere() {
  const options = app().getEntityOption();
  return takesCards() && options?.cardExternalTerminal === true && options.requiredTerminalCardPayment !== true;
}
export const takesOtherWays = () => app().getEntityOption()?.customCardPayment !== false;

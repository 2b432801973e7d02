import type { TenderInput } from '@/api/payments';
import type { TipInput } from '@/api/tips';
import { error } from '@/foundation/logs/errors';
import { Localization } from '@/foundation/texts/Localization';
import { CustomerDisplayState } from '@/models/devices/CustomerDisplay';
import type { Order } from '@/models/orders/Order';
import type { OrderPaymentBill } from '@/models/orders/OrderPaymentBill';
import type { OrderTotals } from '@/models/orders/OrderTotals';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { isKiosk } from '@/shell/session/station';
import { compact, type Shown } from './shown';

export interface CustomerDisplayUpdate {
  /** Null releases the display. */
  order: Order | null;
  state: CustomerDisplayState;
  orderPaymentBill?: OrderPaymentBill | null;
  orderTips?: readonly TipInput[] | null;
  /** Of an order in progress; the lines of a saved one say themselves what they cost. */
  orderTotals?: OrderTotals | null;
  tenders?: readonly TenderInput[] | null;
  allowPayAtCounter?: boolean | null;
  noInteractiveOptions?: object | null;
}

interface Link {
  hasDisplay(): boolean;
  show(shown: Shown): Promise<unknown>;
}

/** What was left out is said, too: the next customer must not see it. */
export const describeShown = (update: CustomerDisplayUpdate): Shown => ({
  state: update.state,
  order: compact(update.order),
  orderPaymentBill: compact(update.orderPaymentBill),
  orderTips: update.orderTips ?? null,
  orderTotals: compact(update.orderTotals),
  tenders: update.tenders ?? null,
  allowPayAtCounter: update.allowPayAtCounter ?? null,
  noInteractiveOptions: update.noInteractiveOptions ?? null,
  // A till signs what it shows; a display that frees itself does so for all of them.
  shownBy: null,
  // Whoever comes next may read another one.
  ...(update.state === CustomerDisplayState.AVAILABLE && { language: null }),
});

/** The one that the customer of a kiosk has chosen; null while it speaks its own. */
function chosenLanguage() {
  const chosen = Localization.getLanguage();
  return isKiosk() && chosen !== ApplicationManager.getInstance().getLanguage() ? chosen : null;
}

/** What a till shows to the customer on the display before her. */
export class DisplaySession {
  /** What has not left yet; what is newer takes its place. */
  private waiting: Shown | null = null;
  private sending: Promise<void> | null = null;
  /** What was to be shown before the till knew of its display: whoever has just come begins to sell at once. */
  private missed: CustomerDisplayUpdate | null = null;

  constructor(private readonly link: Link) {}

  sendCustomerDisplayOrderUpdate = async (update: CustomerDisplayUpdate): Promise<void> => {
    this.missed = this.link.hasDisplay() ? null : update;
    if (this.missed) return;
    await this.send({
      ...describeShown(update),
      // At a kiosk she may go on with an empty cart.
      ...(update.state === CustomerDisplayState.AVAILABLE && { language: chosenLanguage() }),
      ...ApplicationManager.getInstance().buildSaleTipBindCustomerDisplayFields(),
    });
  };

  /** The display is there now. */
  catchUp = () => {
    if (this.missed?.order)
      this.sendCustomerDisplayOrderUpdate(this.missed).catch(failure => error('PaymentManager/catchUp', failure));
  };

  /** Somebody else works here next. */
  forget = () => {
    this.missed = null;
  };

  /** The customer of a kiosk has chosen her language. */
  handleLanguageChanged = () => {
    if (!isKiosk() || !this.link.hasDisplay()) return;
    this.send({ language: chosenLanguage() }).catch(failure =>
      error('PaymentManager/sendCustomerDisplayLanguageUpdate', failure),
    );
  };

  /** One after the other: a slow order must not arrive after the customer has gone. */
  private send(shown: Shown) {
    this.waiting = { ...this.waiting, ...shown };
    this.sending ??= this.sendAll().finally(() => {
      this.sending = null;
    });
    return this.sending;
  }

  private async sendAll() {
    while (this.waiting) {
      const next = this.waiting;
      this.waiting = null;
      await this.link.show(next).catch(failure => {
        if (!this.waiting) throw failure;
      });
    }
  }
}

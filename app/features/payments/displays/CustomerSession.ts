import { EventManager, EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { Localization } from '@/foundation/texts/Localization';
import { word } from '@/foundation/texts/word';
import type { CustomerDisplayRecord } from '@/models/devices/CustomerDisplay';
import { CustomerDisplayState } from '@/models/devices/CustomerDisplay';
import { log } from '../log';
import { isCustomerDisplayOrderingIdleEligible, resolveCustomerDisplayOrderingIdleMs } from './idleTime';

/** Longer waits than the clock of a device can take are made of several. */
const LONGEST_MS = 24 * 60 * 60_000;

interface Host {
  /** The customer is paying here. */
  isBusy(): boolean;
  /** Shows that the display is free again, and tells the till. */
  free(): Promise<unknown>;
}

/** One customer before a display: how long her order waits for her, the language that she reads, and who gets her tip. */
export class CustomerSession {
  private display: Partial<CustomerDisplayRecord> = {};
  private timer: ReturnType<typeof setTimeout> | null = null;
  /** That of the display, while a customer reads another one. */
  private ownLanguage: string | null = null;

  constructor(private readonly host: Host) {}

  /** The till has said something, or somebody has changed the settings of the display. */
  take(display: Partial<CustomerDisplayRecord>) {
    this.display = display;
    this.wait();
    this.speak();
  }

  release() {
    this.take({ state: CustomerDisplayState.AVAILABLE });
  }

  // An order that nobody goes on with -----------------------------------------------------------------------------------

  /** From now on, or anew after each touch. */
  wait = () => {
    if (this.timer) clearTimeout(this.timer);
    this.timer = null;
    const idleMs = resolveCustomerDisplayOrderingIdleMs(this.display.orderingIdleMinutes);
    if (idleMs !== null && isCustomerDisplayOrderingIdleEligible(this.display)) this.waitUntil(Date.now() + idleMs);
  };

  private waitUntil(end: number) {
    const left = end - Date.now();
    const goOn = () => (left > LONGEST_MS ? this.waitUntil(end) : this.giveUp());
    this.timer = setTimeout(goOn, Math.min(left, LONGEST_MS));
  }

  private giveUp() {
    if (this.host.isBusy()) return this.wait();
    log('PaymentManager/customerDisplayOrderingIdle fire', { orderId: (this.display.order as { id?: number })?.id });
    this.host.free().catch(failure => error('PaymentManager/fireCustomerDisplayOrderingIdleRelease', failure));
  }

  // Her language ---------------------------------------------------------------------------------------------------------

  private speak() {
    const { language } = this.display;
    if (typeof language === 'string' && language in word.word_ok) {
      this.ownLanguage ??= Localization.getLanguage();
      this.switchTo(language);
    } else if (this.ownLanguage) {
      this.switchTo(this.ownLanguage);
      this.ownLanguage = null;
    }
  }

  private switchTo(language: string) {
    if (Localization.getLanguage() === language) return;
    Localization.setLanguage(language);
    EventManager.getInstance().dispatchEvent(EventType.LANGUAGE_CHANGED);
  }

  // Her tip --------------------------------------------------------------------------------------------------------------

  isTipBound = () => this.display.saleTipBindLoggedUser === true;
  /** Who works at the till, where all tips go to her. */
  tippedUser = () => {
    const user = this.display.saleTipLoggedUser as { id?: number | null } | null | undefined;
    return user?.id ? user : null;
  };
}

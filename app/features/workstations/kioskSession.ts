import { EventManager, EventType } from '@/foundation/EventManager';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { Localization } from '@/foundation/texts/Localization';
import { UserLanguage } from '@/models/accounts/UserDetail';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

/** How long a kiosk waits for somebody who may have left. */
const SESSION_DURATION_MS = 180_000;
export const SESSION_WARNING_BEFORE_MS = 30_000;

const spoken: string[] = [UserLanguage.ENGLISH, UserLanguage.SPANISH, UserLanguage.CHINESE];

/** One customer at a kiosk: how long she may think, and the language that she has chosen. */
export class KioskSession {
  private timers: ReturnType<typeof setTimeout>[] = [];
  private isOpen = false;
  private holders = new Set<object>();
  /** That of the kiosk, while a customer reads another one. */
  private originalLanguage: string | null = null;

  start() {
    opsLog(LogAction.ORDER, 'workstationmanager_startsession');
    this.isOpen = true;
    this.count();
  }

  /** She is still there. */
  touch() {
    if (this.isOpen) this.count();
  }

  private count() {
    this.clear();
    if (this.holders.size) return;
    this.timers = [
      this.announce(EventType.KIOSK_SESSION_ABOUT_TO_EXPIRE, SESSION_DURATION_MS - SESSION_WARNING_BEFORE_MS),
      this.announce(EventType.KIOSK_SESSION_EXPIRED, SESSION_DURATION_MS),
    ];
  }

  private announce(event: 'KIOSK_SESSION_ABOUT_TO_EXPIRE' | 'KIOSK_SESSION_EXPIRED', after: number) {
    return setTimeout(() => {
      opsLog(LogAction.ORDER, 'workstationmanager_session', { event });
      EventManager.getInstance().dispatchEvent(event, {});
    }, after);
  }

  private clear() {
    for (const timer of this.timers.splice(0)) clearTimeout(timer);
  }

  /** The time stands still until all who hold it have let go. Then she has all of it again, if she is still there. */
  hold() {
    const holder = {};
    this.clear();
    this.holders.add(holder);
    return () => {
      if (this.holders.delete(holder)) this.touch();
    };
  }

  end() {
    this.isOpen = false;
    this.holders.clear();
    this.clear();
  }

  // Language -------------------------------------------------------------------------------------------------------------

  hasLanguage = () => this.originalLanguage !== null;

  /** What the customer reads, also on the display beside the kiosk. */
  getLanguage() {
    const current = Localization.getLanguage();
    return spoken.includes(current) ? current : ApplicationManager.getInstance().getLanguage();
  }

  speak(language: UserLanguage) {
    this.originalLanguage ??= Localization.getLanguage();
    this.switchTo(language);
  }

  restoreLanguage() {
    const language = this.originalLanguage;
    this.originalLanguage = null;
    if (language !== null) this.switchTo(language);
  }

  private switchTo(language: string) {
    if (Localization.getLanguage() === language) return;
    Localization.setLanguage(language);
    EventManager.getInstance().dispatchEvent(EventType.LANGUAGE_CHANGED);
  }
}

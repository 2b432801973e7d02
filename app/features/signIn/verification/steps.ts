import { EventManager, EventType } from '@/foundation/EventManager';
import { textsOf } from '@/foundation/texts/Localization';
import { logout } from '@/foundation/texts/logout';
import { verification } from '@/foundation/texts/verification';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { DialogOptions } from '@/ui/dialogs/DialogComponent';

const texts = textsOf(logout, verification);

/** The server knows more of the person now: what comes next follows from that, not from the screen she is on. */
export async function goOn() {
  await ApplicationManager.getInstance().loadUser();
  EventManager.getInstance().dispatchEvent(EventType.NAVIGATION_STATE_REFRESHED);
}

/** Behind the first of these screens is nothing but the way out of the account. */
export const wayOut = (): DialogOptions => ({
  title: texts.verification_leave,
  buttonPositiveTitle: texts.logout_action,
  buttonNegativeTitle: texts.word_cancel,
  buttonPositiveOnPress: () => ApplicationManager.getInstance().logout(),
});

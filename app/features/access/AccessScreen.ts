/*
 * Shared ground of the screens where the people of one device identify themselves. Failures are
 * turned into titles by pinProblem and shown in the dialog that the screen already has, and
 * signing out runs through two questions before ApplicationManager is asked to do it. The business
 * is read from the device's stored preferences, not from a session; a missing, zero or unreadable
 * value becomes null.
 */
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { connectionErrorTitle } from '@/foundation/logs/errorTitles';
import { byReference } from '@/foundation/logs/ServerError';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { textsOf } from '@/foundation/texts/Localization';
import { logout } from '@/foundation/texts/logout';
import { pin } from '@/foundation/texts/pin';
import { pos } from '@/foundation/texts/pos';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';

const texts = textsOf(logout, pin, pos);

/**
 * Maps the reference of a server error to the key of its text. The keys are checked against the
 * pin texts, so a misspelt one does not compile.
 */
const refusals: Record<string, keyof typeof pin> = {
  [ErrorReferences.AUTH_UNAUTHORIZED]: 'pin_incorrect',
  'auth/too-many-requests': 'pin_too_many',
  'pin/taken': 'pin_taken',
};

/** Why a PIN was not taken. */
export function pinProblem(failure: unknown): string {
  // A failure that is not in the table falls through to connectionErrorTitle, so there is a title
  // in either case.
  const known = byReference(failure, refusals);
  return known ? texts[known] : connectionErrorTitle(failure);
}

/** The business whose team uses this device. It is known while nobody is signed in. */
export const businessOfDevice = async (): Promise<number | null> =>
  Number(await DatabaseManager.getInstance().getPreference(ApplicationPreference.BUSINESS)) || null;

/** Base of the screens that stand before a device that several people use. */
export abstract class AccessScreen<P = ScreenProps, S = {}> extends ScreenComponent<P, S> {
  protected override presentFailure(failure: unknown) {
    this.dialogComponent.current?.present({ title: pinProblem(failure) });
  }

  protected signOut() {
    return ApplicationManager.getInstance().logout();
  }

  /** Nobody gets back in without a password, so it takes two answers. */
  protected askForSignOut() {
    const { background_destructive: buttonPositiveStyle } = this.theme;
    // Only prepared here. It runs when the second question is answered with yes, and act carries
    // the name under which it runs.
    const signOut = () => this.act('AccessScreen/askForSignOut', () => this.signOut());
    this.dialogComponent.current?.present({
      title: texts.pos_close_system_logout,
      buttonPositiveTitle: texts.word_continue,
      buttonPositiveStyle,
      buttonNegativeTitle: texts.word_cancel,
      // Both questions use the same dialog component, so the second waits 500 ms after the first
      // is answered instead of being presented while that one is still closing.
      buttonPositiveOnPress: () =>
        this.later(500, () =>
          this.dialogComponent.current?.present({
            title: texts.pos_close_system_logout_confirmation,
            buttonPositiveTitle: texts.logout_action,
            buttonPositiveStyle,
            buttonNegativeTitle: texts.word_cancel,
            buttonPositiveOnPress: signOut,
          }),
        ),
    });
  }
}

import { type NavigationProp, type ParamListBase, StackActions } from '@react-navigation/native';
import type { RefObject } from 'react';
import { EventManager, EventType } from '@/foundation/EventManager';
import { exit } from '@/foundation/texts/exit';
import { textsOf } from '@/foundation/texts/Localization';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { StateManager } from '@/shell/session/StateManager';
import type DialogComponent from '@/ui/dialogs/DialogComponent';
import type PasscodeInputSelectorComponent from './PasscodeInputSelectorComponent';

const texts = textsOf(exit);

/** What the screen that offers it has. */
export interface LeavingFrom {
  navigation: NavigationProp<ParamListBase>;
  dialog: RefObject<InstanceType<typeof DialogComponent> | null>;
  passcode: RefObject<InstanceType<typeof PasscodeInputSelectorComponent> | null>;
}

let isWanted = false;
/** Whether the person who has just ended her turn asked for the exit. She is led there once. */
export function wantsToLeaveRole(): boolean {
  const wanted = isWanted;
  isWanted = false;
  return wanted;
}

async function becomeOrdinary({ navigation }: LeavingFrom) {
  await ApplicationManager.getInstance().setApplicationFocus(ApplicationFocus.NONE);
  if (navigation.canGoBack()) navigation.dispatch(StackActions.popToTop());
  EventManager.getInstance().dispatchEvent(
    EventType.NAVIGATION_STATE_CHANGED,
    StateManager.getInstance().getNavigationState(),
  );
}

function ask(from: LeavingFrom) {
  from.dialog.current?.present({
    title: texts.exit_mode_dialog_title,
    buttonPositiveTitle: texts.exit_mode_dialog_confirm,
    buttonNegativeTitle: texts.word_cancel,
    buttonPositiveOnPress: () => becomeOrdinary(from),
  });
}

/** Makes the device an ordinary one again. A till may ask for the passcode first, a shared one for a manager's PIN. */
export async function leaveRole(from: LeavingFrom) {
  const application = ApplicationManager.getInstance();
  const focus = application.getApplicationFocus();
  if (focus === ApplicationFocus.OPERATION) {
    isWanted = true;
    await application.logoutTransient();
  } else if (focus === ApplicationFocus.POS && application.isSettingsPasscodeRequired()) {
    const storedPasscodeHash = application.getSettingsPasscodeValue();
    from.passcode.current?.present({ mode: 'validate', storedPasscodeHash }, () => ask(from));
  } else ask(from);
}

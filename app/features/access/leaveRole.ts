import { EventManager, EventType } from '@/foundation/EventManager';
import { exit } from '@/foundation/texts/exit';
import { textsOf } from '@/foundation/texts/Localization';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import { getRoutes } from '@/shell/features';
import { type Navigation, navigate } from '@/shell/navigation/navigate';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { StateManager } from '@/shell/session/StateManager';
import type { DialogOptions } from '@/ui/dialogs/DialogComponent';
import type { PasscodeQuestion } from './PasscodeInputSelectorComponent';

const texts = textsOf(exit);

/** What the screen that offers it has. */
interface LeavingFrom {
  navigation: Navigation;
  ask(question: DialogOptions): void;
  askPasscode(question: PasscodeQuestion, then: () => void): void;
}

let isWanted = false;
/** Whether the person who has just ended her turn asked for the exit. She is led there once. */
export function wantsToLeaveRole(): boolean {
  const wanted = isWanted;
  isWanted = false;
  return wanted;
}

async function becomeOrdinary({ navigation }: LeavingFrom) {
  const first = getRoutes().getFirstScreen(StateManager.getInstance().getNavigationState());
  await ApplicationManager.getInstance().setApplicationFocus(ApplicationFocus.NONE);
  // The settings belong to the next role too, and would stay open in it.
  await navigate(navigation, first);
  EventManager.getInstance().dispatchEvent(
    EventType.NAVIGATION_STATE_CHANGED,
    StateManager.getInstance().getNavigationState(),
  );
}

function ask(from: LeavingFrom) {
  const isTill = ApplicationManager.getInstance().getApplicationFocus() === ApplicationFocus.POS;
  from.ask({
    title: isTill ? texts.exit_mode_dialog_title : texts.exit_station_dialog_title,
    buttonPositiveTitle: isTill ? texts.exit_mode_dialog_confirm : texts.exit_station_dialog_confirm,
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
  } else if (
    [ApplicationFocus.POS, ApplicationFocus.LITE].some(one => one === focus) &&
    application.isSettingsPasscodeRequired()
  ) {
    from.askPasscode({ mode: 'validate' }, () => ask(from));
  } else ask(from);
}

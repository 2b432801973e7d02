import { leaveRole } from '@/features/access/leaveRole';
import type { PasscodeQuestion } from '@/features/access/PasscodeInputSelectorComponent';
import { ShiftManager } from '@/features/shifts/ShiftManager';
import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import { EventManager, EventType } from '@/foundation/EventManager';
import { fillText } from '@/foundation/texts/Localization';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import { UserLanguage } from '@/models/accounts/UserDetail';
import { BatchMode } from '@/models/payments/ProcessorTerminal';
import { BusinessUserRole } from '@/models/team/BusinessUser';
import type { ShiftEntry } from '@/models/team/Shift';
import { type Navigation, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { BatchHistoryTerminalScope } from '@/shell/session/viewChoices';
import type { Action } from '@/ui/archetypes/ActionSheet';
import { AppearanceManager, ApplicationTheme } from '@/ui/base/AppearanceManager';
import type { Theme } from '@/ui/base/theme';
import type { DialogOptions } from '@/ui/dialogs/DialogComponent';
import { languages, SettingsActionType, type SettingsNavigation, settingsTexts as texts } from './table';

/** What an action needs of the screen on which it was pressed. */
export interface SettingsActionContext {
  navigation: Navigation;
  theme: Theme;
  ask(question: DialogOptions): void;
  choose(title: string, choices: Action[]): void;
  askPasscode(question: PasscodeQuestion, then: () => void): void;
  /** Runs under the screen's overlay, and shows what fails. */
  act(tag: string, run: () => Promise<unknown>, done?: () => void): Promise<void>;
}

const application = () => ApplicationManager.getInstance();

/** At a shared device only the turn of whoever works there ends. */
export function handleOnPressLogout({ ask, act, theme }: SettingsActionContext) {
  const focus = application().getApplicationFocus();
  const isShared = focus === ApplicationFocus.POS || focus === ApplicationFocus.OPERATION;
  ask({
    title: texts.logout_account,
    buttonPositiveTitle: texts.logout_action,
    buttonPositiveStyle: theme.background_destructive,
    buttonNegativeTitle: texts.word_cancel,
    buttonPositiveOnPress: () =>
      act('settings/logout', () => (isShared ? application().logoutTransient() : application().logout())),
  });
}

export const handleOnPressExitMode = (context: SettingsActionContext) =>
  context.act('settings/exitMode', () => leaveRole(context));

async function changeBusiness(id: number | null) {
  const left = application().getBusiness()?.id;
  try {
    await application().setDefaultBusinessId(id);
    await application().initializeSession();
  } catch (failure) {
    // What is sold next must not go to a business whose name is not on the screen.
    await application().setDefaultBusinessId(left);
    throw failure;
  }
}

const chooseBusiness = ({ choose, act }: SettingsActionContext) =>
  choose(
    texts.settings_switch,
    (application().getUser()?.businesses ?? []).map(({ id, name }) => ({
      title: name ?? '',
      icon: 'storefront-outline',
      selected: id === application().getBusiness()?.id,
      onPress: () =>
        act(
          'settings/changeBusiness',
          () => changeBusiness(id),
          () => EventManager.getInstance().dispatchEvent(EventType.NAVIGATION_STATE_REFRESHED),
        ),
    })),
  );

const chooseLanguage = ({ choose }: SettingsActionContext) =>
  choose(
    texts.settings_language,
    Object.values(UserLanguage).map(language => ({
      title: languages[language],
      selected: language === application().getLanguage(),
      onPress: () => application().setLanguage(language),
    })),
  );

const chooseAppearance = ({ choose }: SettingsActionContext) => {
  const appearance = AppearanceManager.getInstance();
  const one = (title: string, icon: string, theme: ApplicationTheme) => ({
    title,
    icon,
    selected: theme === appearance.getApplicationTheme(),
    onPress: () => appearance.setApplicationTheme(theme),
  });
  choose(texts.settings_appearance, [
    one(texts.settings_light, 'white-balance-sunny', ApplicationTheme.LIGHT),
    one(texts.settings_dark, 'weather-night', ApplicationTheme.DARK),
  ]);
};

/** Whoever does not manage the catalog may read it. */
export function handleCatalog({ navigation }: SettingsActionContext) {
  const isReader = application().resolveEntity()?.role === BusinessUserRole.PROFESSIONAL;
  navigate(navigation, isReader ? Screens.ITEM_SERVICE_CATEGORIES_UNMUTABLE : Screens.ITEM_SERVICE_CATEGORIES, {});
}

export async function handlePaymentBatches({ navigation }: SettingsActionContext) {
  const terminal = await application().getBindedTerminal();
  if (terminal?.batchMode === BatchMode.EMULATED) return navigate(navigation, Screens.BATCH_TRAY_LIST, {});
  await application().setBatchHistoryTerminalScope(BatchHistoryTerminalScope.ALL_TERMINALS);
  return navigate(navigation, Screens.BATCH_HISTORY_LIST, {});
}

/** Clocks in or out, for those hours of a shift that has several. */
export function handleShiftClock({ navigation, act }: SettingsActionContext, entry?: ShiftEntry) {
  const shifts = ShiftManager.getInstance();
  if (shifts.requireCashReconciliation())
    return navigate(navigation, Screens.CASH_RECONCILIATION_DETAIL, { shiftCashReconciliation: true });
  return act('settings/handleShiftClock', () => shifts.processShiftRecord(entry));
}

function askToClock(context: SettingsActionContext) {
  const shifts = ShiftManager.getInstance();
  const isOpen = shifts.getShiftRecord()?.isOpen() === true;
  const hours = isOpen ? [] : shifts.getClockPickEntries();
  if (hours.length > 1) {
    const choices = hours.map(entry => ({
      title: `${entry.start} – ${entry.end}`,
      onPress: () => handleShiftClock(context, entry),
    }));
    context.choose(texts.shift_start, choices);
    return;
  }
  context.ask({
    title: isOpen ? texts.shift_ask_close : texts.shift_ask_open,
    buttonPositiveTitle: isOpen ? texts.shift_close : texts.shift_start,
    buttonNegativeTitle: texts.word_cancel,
    buttonPositiveOnPress: () => handleShiftClock(context, hours[0]),
  });
}

const actions: Record<SettingsActionType, (context: SettingsActionContext) => void> = {
  [SettingsActionType.SWITCH_ACCOUNT]: chooseBusiness,
  [SettingsActionType.LOGOUT]: handleOnPressLogout,
  [SettingsActionType.EXIT_MODE]: handleOnPressExitMode,
  [SettingsActionType.LANGUAGE]: chooseLanguage,
  [SettingsActionType.APPEARANCE]: chooseAppearance,
  [SettingsActionType.CATALOG]: handleCatalog,
  [SettingsActionType.PAYMENT_BATCHES]: handlePaymentBatches,
  [SettingsActionType.SHIFT_CLOCK]: askToClock,
};

/** What a press on a setting does. */
export function executeSettingsNavigation(way: SettingsNavigation, context: SettingsActionContext) {
  if (way.type === 'action') return actions[way.action](context);
  if (way.type === 'screen') return navigate(context.navigation, way.screen, way.params ?? {});
  const url = fillText(texts[way.urlKey], { site: DeveloperConstants.TANDREL_SITE });
  return navigate(context.navigation, Screens.WEBVIEW, { title: texts[way.titleKey], url });
}

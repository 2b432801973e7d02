/*
 * Carries out what a press on a setting asks for: an action, a screen or a web page.
 * executeSettingsNavigation tells these apart by type and looks actions up in a table. The
 * handlers hold no state and reach the pressed screen only through the context they are given, so
 * they work from whichever screen supplies one. Work passed to act runs under that screen's
 * overlay, while questions and choices go through ask and choose.
 */
import { BackHandler } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { leaveRole } from '@/features/access/leaveRole';
import type { PasscodeQuestion } from '@/features/access/PasscodeInputSelectorComponent';
import { LiteCheckoutManager } from '@/features/checkout/LiteCheckoutManager/LiteCheckoutManager';
import { askToClock } from '@/features/shifts/clock';
import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import { EventManager, EventType } from '@/foundation/EventManager';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { legal } from '@/foundation/texts/legal';
import { logout } from '@/foundation/texts/logout';
import { settings } from '@/foundation/texts/settings';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import { UserLanguage } from '@/models/accounts/UserDetail';
import { BatchMode } from '@/models/payments/ProcessorTerminal';
import { handover } from '@/platform/handover';
import { catalogScreen } from '@/shell/launcher/launcherPolicy';
import { NavigationState } from '@/shell/navigation/NavigationState';
import { type Navigation, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { fetchScreen } from '@/shell/navigation/screenFiles';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { BatchHistoryTerminalScope } from '@/shell/session/viewChoices';
import type { Action } from '@/ui/archetypes/ActionSheet';
import type { Theme } from '@/ui/base/theme';
import type { DialogOptions } from '@/ui/dialogs/DialogComponent';
import { languages } from './sections/general';
import { SettingsActionType, type SettingsNavigation } from './setting';

const texts = textsOf(legal, logout, settings);

/** What an action needs of the screen on which it was pressed. */
export interface SettingsActionContext {
  /**
   * Needed by navigate, so handlers that only open another screen take nothing else from the
   * context.
   */
  navigation: Navigation;
  theme: Theme;
  ask(question: DialogOptions): void;
  choose(title: string, choices: Action[]): void;
  askPasscode(question: PasscodeQuestion, then: () => void): void;
  /** Runs under the screen's overlay, and shows what fails. */
  act(tag: string, run: () => Promise<unknown>, done?: () => void): Promise<void>;
}

const application = () => ApplicationManager.getInstance();

/** At a shared device only the turn of whoever works there ends. Nobody leaves money behind that the cloud never hears of. */
export async function handleOnPressLogout({ ask, act, theme }: SettingsActionContext) {
  // Counted before the question is put, because the number decides its wording; the dialog appears
  // only after this and the network check are done.
  const hasSales = (await LiteCheckoutManager.getInstance().getPendingCount()) > 0;
  const focus = application().getApplicationFocus();
  const isShared = focus === ApplicationFocus.POS || focus === ApplicationFocus.OPERATION;
  // The connection is tried only on a shared device, since && stops at the first false. Elsewhere
  // the dialog does not wait for the network.
  const isLockedOut = isShared && !(await ConnectionManager.getInstance().answersNow());
  const isWaitedFor = hasSales ? texts.logout_sales_wait : texts.logout_account;
  // The missing network takes precedence over waiting sales. On a POS device without an answer and
  // with 3 pending sales the title is logout_no_network; with an answer it is logout_sales_wait;
  // with an answer and no sales, logout_account.
  ask({
    title: isLockedOut ? texts.logout_no_network : isWaitedFor,
    buttonPositiveTitle: texts.logout_action,
    buttonPositiveStyle: theme.background_destructive,
    buttonNegativeTitle: texts.word_cancel,
    // Nothing is ended until this button is pressed. The kind of device was settled when the
    // question was put: a shared one ends the transient login, others log out fully.
    buttonPositiveOnPress: () =>
      act('settings/logout', () => (isShared ? application().logoutTransient() : application().logout())),
  });
}

/**
 * leaveRole gets the whole context, since it runs outside the screen and has no other way to reach
 * it.
 */
export const handleOnPressExitMode = (context: SettingsActionContext) =>
  context.act('settings/exitMode', () => leaveRole(context));

/** There is no way back from the choice but a choice, so its screen must be here before it opens. */
const chooseAccount = ({ act }: SettingsActionContext) =>
  act(
    'settings/switchAccount',
    () => fetchScreen(Screens.ACCOUNT_SELECTOR),
    () => EventManager.getInstance().dispatchEvent(EventType.NAVIGATION_STATE_CHANGED, NavigationState.SELECTOR),
  );

/**
 * Offers each value of UserLanguage and marks the current one. A new language therefore needs its
 * title in languages as well.
 */
const chooseLanguage = ({ choose }: SettingsActionContext) =>
  choose(
    texts.settings_language,
    Object.values(UserLanguage).map(language => ({
      title: languages[language],
      selected: language === application().getLanguage(),
      onPress: () => application().setLanguage(language),
    })),
  );

/**
 * The target is worked out at each press, so it follows what catalogScreen answers at that moment.
 */
export const handleCatalog = ({ navigation }: SettingsActionContext) => navigate(navigation, catalogScreen(), {});

export async function handlePaymentBatches({ navigation }: SettingsActionContext) {
  const terminal = await application().getBindedTerminal();
  // Only a terminal with emulated batches leads to the tray list. Another batch mode, or no
  // terminal at all, goes on to the batch history.
  if (terminal?.batchMode === BatchMode.EMULATED) return navigate(navigation, Screens.BATCH_TRAY_LIST, {});
  // Awaited before navigating, so the history opens with the scope already set to all terminals.
  await application().setBatchHistoryTerminalScope(BatchHistoryTerminalScope.ALL_TERMINALS);
  return navigate(navigation, Screens.BATCH_HISTORY_LIST, {});
}

const share = ({ act }: SettingsActionContext) =>
  act('settings/share', () =>
    handover.share({ title: DeveloperConstants.APP_NAME, url: DeveloperConstants.TANDREL_SITE }),
  );

/**
 * Typed as a full Record, so a new SettingsActionType does not compile until it has a handler
 * here.
 */
const actions: Record<SettingsActionType, (context: SettingsActionContext) => void> = {
  [SettingsActionType.SWITCH_ACCOUNT]: chooseAccount,
  [SettingsActionType.LOGOUT]: handleOnPressLogout,
  [SettingsActionType.EXIT_MODE]: handleOnPressExitMode,
  [SettingsActionType.LANGUAGE]: chooseLanguage,
  [SettingsActionType.CATALOG]: handleCatalog,
  [SettingsActionType.PAYMENT_BATCHES]: handlePaymentBatches,
  [SettingsActionType.SHIFT_CLOCK]: askToClock,
  [SettingsActionType.SHARE]: share,
  [SettingsActionType.EXIT_APP]: () => BackHandler.exitApp(),
};

/** What a press on a setting does. */
export function executeSettingsNavigation(way: SettingsNavigation, context: SettingsActionContext) {
  // After the action and screen cases only a web page is left, which TypeScript uses to allow
  // urlKey and titleKey below. A screen without params is opened with an empty object.
  if (way.type === 'action') return actions[way.action](context);
  if (way.type === 'screen') return navigate(context.navigation, way.screen, way.params ?? {});
  // The address is itself a localized text with a place for the site, so it can differ by
  // language.
  const url = fillText(texts[way.urlKey], { site: DeveloperConstants.TANDREL_SITE });
  return navigate(context.navigation, Screens.WEBVIEW, { title: texts[way.titleKey], url });
}

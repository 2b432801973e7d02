import { ShiftManager } from '@/features/shifts/ShiftManager';
import { EventManager, EventType } from '@/foundation/EventManager';
import { themeColors } from '@/foundation/palette';
import { hasManagerRights } from '@/foundation/permissions';
import { home } from '@/foundation/texts/home';
import { textsOf } from '@/foundation/texts/Localization';
import { shiftCard } from '@/foundation/texts/shifts/shiftCard';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import { BusinessType } from '@/models/business/Business';
import { catalogScreen } from '@/shell/launcher/launcherPolicy';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { EntityType } from '@/shell/session/entity';
import type { Shortcut } from '@/ui/parts/ShortcutCardComponent';
import type { Day } from './dayRules';

const texts = textsOf(home, shiftCard);
type Step = 'catalog' | 'hours' | 'rate' | 'join' | 'business' | 'team';

/** Registering begins in the screens of a state of their own, to which the application then changes. */
const register = (type: BusinessType) => () => {
  ApplicationManager.getInstance().setOnboardingExpressBusinesstype(type);
  EventManager.getInstance().dispatchEvent(EventType.NAVIGATION_STATE_REFRESHED);
};

/** Hours that nobody clocks are not paid: it says so where the day begins. */
export const buildShiftTask = (onPress: () => void): Shortcut[] =>
  ShiftManager.getInstance().needToClockIn()
    ? [
        {
          title: texts.shift_prompt,
          subtitle: texts.shift_prompt_text,
          icon: 'clock-check-outline',
          color: themeColors.launcherGreen,
          onPress,
          testID: 'home-task-shift',
        },
      ]
    : [];

/** What is left to set up before the business runs by itself. A till leaves that to the back office. */
export function buildPendingTasks(
  day: Day,
  lacksRate: boolean,
  open: (screen: Screens, params?: object) => void,
): Shortcut[] {
  const application = ApplicationManager.getInstance();
  if (application.getApplicationFocus() !== ApplicationFocus.NONE) return [];
  const acting = application.resolveEntity();
  const business = application.getBusiness();
  const manages = !business || hasManagerRights(acting?.role);
  const sellsServices = !!day.catalog?.localItemsCount || !!day.catalog?.onsiteItemsCount;
  const takesAppointments = manages || application.getUser()?.getBusinessUser(business.id)?.provider === true;
  const worksByAppointment = sellsServices && takesAppointments && !application.isAppointmentsDisabled();

  const steps: [Step, boolean, Screens, icon: string, color: string, (() => void)?][] = [
    [
      'catalog',
      manages && day.catalog?.categoriesCount === 0,
      catalogScreen(),
      'tag-outline',
      themeColors.launcherGreen,
    ],
    [
      'hours',
      worksByAppointment && !day.today?.workingDays?.length,
      Screens.SCHEDULE,
      'clock-outline',
      themeColors.launcherAmber,
      () => open(Screens.SCHEDULE, { entityType: manages ? acting?.entity : EntityType.USER }),
    ],
    ['rate', manages && lacksRate, Screens.CASH_DISCOUNT_SETTINGS, 'percent-outline', themeColors.launcherRed],
    ['join', !business, Screens.BUSINESS_JOIN_EXPRESS, 'account-plus-outline', themeColors.launcherBlue],
    [
      'business',
      !business,
      Screens.BUSINESS_EXPRESS,
      'storefront-outline',
      themeColors.launcherTeal,
      register(BusinessType.REGISTERED),
    ],
    [
      'team',
      !business,
      Screens.BUSINESS_EXPRESS,
      'account-group-outline',
      themeColors.launcherViolet,
      register(BusinessType.TEAM),
    ],
  ];
  return steps
    .filter(([, isPending, screen]) => isPending && canOpen(screen))
    .map(([step, , screen, icon, color, onPress = () => open(screen)]) => ({
      title: texts[`home_task_${step}`],
      subtitle: texts[`home_task_${step}_text`],
      icon,
      color,
      onPress,
      testID: `home-task-${step}`,
    }));
}

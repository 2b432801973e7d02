import { textsOf } from '@/foundation/texts/Localization';
import { launcher } from '@/foundation/texts/launcher';
import { onboardingLauncher } from '@/foundation/texts/onboardings/onboardingLauncher';
import type { BusinessCategory } from '@/models/business/BusinessCategory';
import { APP_LAUNCHER_SECTIONS, type LauncherApp, type LauncherFeature } from '@/shell/launcher/launcherTable';
import { isBuilt } from '@/shell/navigation/screenFiles';

// What a new business is asked about its work. Only what it can switch off as a whole is a question: all else is always
// there.

const texts = textsOf(launcher, onboardingLauncher);

type QuestionKey = 'appointments' | 'tables' | 'cash';
interface LauncherQuestion {
  titleKey: keyof typeof onboardingLauncher;
  textKey: keyof typeof onboardingLauncher;
  appIds: string[];
}

const asked: readonly LauncherFeature[] = ['appointments', 'tables', 'cash'] satisfies QuestionKey[];
const all = APP_LAUNCHER_SECTIONS.flatMap(({ apps }) => apps);
const isAsked = ({ visible }: LauncherApp) => !!visible && asked.includes(visible);

/** Those whose screens this build has. */
export const launcherQuestions = (): LauncherQuestion[] =>
  (asked as QuestionKey[])
    .map(feature => ({
      titleKey: `onboarding_question_${feature}` as const,
      textKey: `onboarding_question_${feature}_text` as const,
      appIds: all.filter(({ visible, screen }) => visible === feature && isBuilt(screen)).map(({ id }) => id),
    }))
    .filter(({ appIds }) => appIds.length);

/** Bakeries, cafés, restaurants and bars, as card networks number them. */
const SERVES_FOOD = /^(5462|581[1-4])$/;

/**
 * What the answers before leave open. Whoever is booked herself has appointments, and in a trade whose bookings ask for no
 * person, car or pet nobody else has. Only food is served at tables.
 */
export function questionsFor(category: BusinessCategory | null, isBooked: boolean): LauncherQuestion[] {
  const books = category?.professionalRequired || category?.vehicleRequired || category?.petRequired;
  const isOpen: Partial<Record<string, boolean>> = {
    onboarding_question_appointments: !isBooked && !!books,
    onboarding_question_tables: !category?.mcc || SERVES_FOOD.test(category.mcc),
  };
  return launcherQuestions().filter(({ titleKey }) => isOpen[titleKey] ?? true);
}

export const questionApps = (appIds: readonly string[]) => appIds.flatMap(id => all.find(app => app.id === id) ?? []);

export const launcherQuestionText = (key: keyof typeof onboardingLauncher) => texts[key];

export const launcherAppTitle = ({ titleKey }: LauncherApp) => texts[titleKey];

/** One line, or all that there is to know. */
export const launcherAppCopy = (appId: string, isWhole: boolean) =>
  texts.getString(`onboarding_app_${appId}${isWhole ? '_more' : ''}`) ?? '';

/** What no business can do without. */
export const isRequiredLauncherApp = (appId: string) => !all.some(app => app.id === appId && isAsked(app));

export const launcherSectionsFor = (appIds: readonly string[]) =>
  APP_LAUNCHER_SECTIONS.map(section => ({
    section,
    apps: section.apps.filter(({ id }) => appIds.includes(id)),
  })).filter(({ apps }) => apps.length);

export function addableLauncherSections(includedIds: readonly string[]) {
  const others = launcherQuestions().flatMap(({ appIds }) => appIds.filter(id => !includedIds.includes(id)));
  return launcherSectionsFor(others);
}

/** Restaurants and bars, as card networks number them. */
const AT_TABLES = ['5812', '5813'];

/** What most businesses of that trade answer, and what follows from how its founder works. */
export function suggestedApps(category: BusinessCategory | null, isBooked: boolean): string[] {
  const suggested: LauncherFeature[] = [];
  if (isBooked || category?.professionalRequired || category?.petRequired) suggested.push('appointments');
  if (AT_TABLES.includes(category?.mcc ?? '')) suggested.push('tables');
  return all.filter(({ visible }) => visible && suggested.includes(visible)).map(({ id }) => id);
}

/** What was said yes to, what was added to that, and what was taken away. */
export interface Choice {
  chosenIds: string[];
  extraIds: string[];
  removedIds: string[];
}

const without = (ids: readonly string[], gone: readonly string[]) => ids.filter(id => !gone.includes(id));
const join = (ids: readonly string[], more: readonly string[]) => [...new Set([...ids, ...more])];

export const answer = (choice: Choice, appIds: readonly string[], isYes: boolean): Choice => ({
  ...choice,
  chosenIds: isYes ? [...without(choice.chosenIds, appIds), ...appIds] : without(choice.chosenIds, appIds),
  removedIds: isYes ? without(choice.removedIds, appIds) : join(choice.removedIds, appIds),
});

export const addApp = (choice: Choice, id: string): Choice => ({
  ...choice,
  extraIds: join(choice.extraIds, [id]),
  removedIds: without(choice.removedIds, [id]),
});

export const removeApp = ({ chosenIds, extraIds, removedIds }: Choice, id: string): Choice => ({
  chosenIds: without(chosenIds, [id]),
  extraIds: without(extraIds, [id]),
  removedIds: join(removedIds, [id]),
});

export const includedIdsOf = ({ chosenIds, extraIds, removedIds }: Choice) =>
  all
    .map(({ id }) => id)
    .filter(
      id =>
        isRequiredLauncherApp(id) || ((chosenIds.includes(id) || extraIds.includes(id)) && !removedIds.includes(id)),
    );

/** As long as any of its apps is wanted. */
export const questionIsOn = ({ chosenIds }: Choice, appIds: readonly string[]) =>
  appIds.some(id => chosenIds.includes(id));

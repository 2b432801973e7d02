import { sanitizeSearchTerm } from '@/foundation/format/names';
import { textsOf } from '@/foundation/texts/Localization';
import { launcher } from '@/foundation/texts/launcher';
import { screenOf } from '@/shell/launcher/launcherPolicy';
import { APP_LAUNCHER_SECTIONS, type LauncherApp } from '@/shell/launcher/launcherTable';

const texts = textsOf(launcher);

export interface ShownApp extends LauncherApp {
  title: string;
}
export interface ShownSection {
  id: string;
  title: string;
  apps: ShownApp[];
}

interface Choice {
  /** Who may see it. */
  isAllowed(app: LauncherApp): boolean;
  /** Whether there is anything to sell. */
  canAdd: boolean;
  /** Whether an appointment can be begun here. */
  canBook?: boolean;
  query?: string;
}

/** What the person finds in the launcher. A search by the name of a section brings all of it. */
export function launcherSections({ isAllowed, canAdd, canBook = false, query = '' }: Choice): ShownSection[] {
  const wanted = sanitizeSearchTerm(query);
  const matches = (text: string) => sanitizeSearchTerm(text).includes(wanted);
  const isMeant = ({ titleKey }: LauncherApp) => {
    const wordsKey = `${titleKey}_words`;
    return matches(texts[titleKey]) || (wordsKey in launcher && matches(texts[wordsKey as keyof typeof launcher]));
  };
  return APP_LAUNCHER_SECTIONS.map(({ id, titleKey, apps }) => {
    const title = texts[titleKey];
    const known = apps
      .filter(
        app => isAllowed(app) && (canAdd || !app.requiresCanAddOrder) && (canBook || app.action !== 'add_service'),
      )
      .map(app => ({ ...app, screen: screenOf(app), title: texts[app.titleKey] }));
    return {
      id,
      title,
      apps: matches(title) ? known : known.filter(isMeant),
    };
  }).filter(({ apps }) => apps.length);
}

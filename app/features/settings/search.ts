import type { FoundSetting } from '@/features/home/launcher/foundSettings';
import { sanitizeTerm } from '@/foundation/format/names';
import { Screens } from '@/shell/navigation/Screens';
import { getSettingsSection, SETTINGS_OPTIONS } from './sections';
import type { SettingsNavigation, SettingsOption } from './setting';
import { isSettingVisible } from './visible';

/** A setting that was found, or something on its page. */
export interface SettingsSearchEntry {
  id: string;
  title: string;
  /** Where it lives, and what it is about. */
  subtitle: string;
  option: SettingsOption;
  navigation: SettingsNavigation;
}

interface Found extends SettingsSearchEntry {
  words: string;
}

const say = (...parts: (string | null | undefined)[]) => parts.filter(Boolean).join(' · ');

function entriesOf(option: SettingsOption): Found[] {
  const { id, sectionId, titleKey, subtitleKey, wordsKey, navigation, inside, texts } = option;
  const [title, place] = [texts[titleKey], texts[getSettingsSection(sectionId)!.titleKey]];
  const about = subtitleKey && texts[subtitleKey];
  const words = [title, about, wordsKey && texts[wordsKey]].join(' ');
  const within = (inside?.() ?? []).map((key): Found => {
    const name = texts[key];
    return {
      id: key,
      title: name,
      subtitle: say(place, title),
      option,
      navigation,
      words: `${name} ${texts[`${key}_text`] ?? ''}`,
    };
  });
  return [{ id, title, subtitle: say(place, about), option, navigation, words }, ...within];
}

/** What this person may set and what the text says, in her language. Whoever types "pin" means no "propina". */
export function searchSettings(text: string): SettingsSearchEntry[] {
  const wanted = sanitizeTerm(text).split(/\s+/).filter(Boolean);
  const finds = (words: string) => wanted.every(word => sanitizeTerm(words).includes(word));
  const begins = (words: string) => wanted.every(word => ` ${sanitizeTerm(words)}`.includes(` ${word}`));
  const found = SETTINGS_OPTIONS.filter(isSettingVisible)
    .flatMap(entriesOf)
    .filter(({ words }) => finds(words));
  const rankOf = ({ title, words }: Found) =>
    [begins(title), begins(words), finds(title), true].findIndex(isFitting => isFitting);
  return found.sort((one, other) => rankOf(one) - rankOf(other));
}

/** For whoever looks for them elsewhere: what is no page of its own leads to its section. */
export const findPages = (text: string): FoundSetting[] =>
  searchSettings(text).map(({ id, title, subtitle, option: { icon, sectionId }, navigation }) => ({
    ...{ id, title, subtitle, icon },
    ...(navigation.type === 'screen'
      ? { screen: navigation.screen, params: navigation.params }
      : { screen: Screens.SETTINGS_SECTION, params: { sectionId } }),
  }));

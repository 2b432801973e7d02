import { inDominican } from '../format/inDominican';
import { connection } from './connection';
import type { Text, Texts } from './Texts';
import { word } from './word';

/** What every screen may say. All other families come with the files that name them: see `textsOf`. */
const base = { ...word, ...connection };

type TextKey = keyof typeof base;
type LanguageCode = keyof Text;
type KeyOf<Family> = Family extends unknown ? keyof Family & string : never;
/** What `textsOf` knows by name. */
export type KeysOf<Families extends Texts[]> = TextKey | KeyOf<Families[number]>;

let language: LanguageCode = 'en';
/** Whether the business is Dominican: whoever knows says so. */
let isDominican = () => false;

const sayInSpanish = (text: string) => (language === 'es' && isDominican() ? inDominican(text) : text);

const say = (text: Text | undefined) => (text && language === 'es' ? sayInSpanish(text.es) : text?.[language]);

const shared = {
  /** Fills {0}, {1} … in order, or {name} from the properties of one record. */
  formatString: (template: string, ...values: (string | number | Record<string, string | number>)[]): string => {
    const named = typeof values[0] === 'object' ? values[0] : values;
    return template.replace(/\{(\w+)\}/g, (token, name) =>
      Object.hasOwn(named, name) ? String((named as Record<string, unknown>)[name]) : token,
    );
  },
  setLanguage: (code: string) => {
    language = Object.hasOwn(word.word_ok, code) ? (code as LanguageCode) : 'en';
  },
  getLanguage: () => language,
  sayWhetherDominican: (answer: () => boolean) => {
    isDominican = answer;
  },
};

function join<Key extends string>(families: Texts[]) {
  const lookups = {
    ...shared,
    /** For keys built at run time; nothing for a key that does not exist. */
    getString: (key: string): string | undefined => say(families.find(family => Object.hasOwn(family, key))?.[key]),
  };
  return new Proxy(lookups, {
    get: (own, key: string) => (Object.hasOwn(own, key) ? Reflect.get(own, key) : own.getString(key)),
  }) as typeof lookups & Readonly<Record<Key, string>>;
}

/** The texts of every screen by their keys, in the current language: `texts.word_ok`. */
export const Localization = join<TextKey>([base]);

export const texts = Localization;

/** These and the texts of some families, for the file that names them: `const texts = textsOf(order, customer)`. */
export const textsOf = <Families extends Texts[]>(...families: Families) => join<KeysOf<Families>>([base, ...families]);

/** Writes something in another language than the screens. It runs at once, so none of them sees it. */
export function inLanguage<Result>(code: string, write: () => Result): Result {
  const before = language;
  shared.setLanguage(code);
  try {
    return write();
  } finally {
    language = before;
  }
}

/** Records with a Spanish and an English name show the Spanish one to those who read it. */
export const usesSpanishContentNames = () => ['es', 'ca'].includes(language);

let contentNames: Text[] = [];
/** What records that come with the cloud are called in all languages. */
export const provideContentNames = (names: Texts) => {
  contentNames = Object.values(names);
};

export const nameInLanguage = ({ nameEs, nameEn }: Record<'nameEs' | 'nameEn', string | null>) =>
  say(contentNames.find(({ en }) => en === nameEn)) ??
  (usesSpanishContentNames() ? nameEs && sayInSpanish(nameEs) : nameEn);

/**
 * Puts values in the place of `%name%` and the like, each at its first occurrence. What was put in is not searched
 * again, so a customer may well be called "100 %total%".
 */
export const fillText = (text: string, values: Record<string, string | number>): string => {
  const left = new Map(Object.entries(values));
  return text.replace(/%(\w+)%/g, (token, name) => {
    const value = left.get(name);
    left.delete(name);
    return value === undefined ? token : String(value);
  });
};

import { texts } from '@/foundation/texts/Localization';
import { Model } from '../Model';
import { Currency } from './Currency';

type FlagImages = (isoCode2: string) => unknown;
let flagImages: FlagImages = () => null;

/** The pictures come from whoever draws them: servers and tools that read countries cannot load images. */
export const provideFlagImages = (images: FlagImages) => {
  flagImages = images;
};

const names = new Map<string, Intl.DisplayNames>();

/** In the person's language, where the engine knows it. */
function localName(isoCode2: string) {
  const language = texts.getLanguage();
  try {
    if (!names.has(language))
      names.set(language, new Intl.DisplayNames(language, { type: 'region', fallback: 'none' }));
    return names.get(language)?.of(isoCode2.toUpperCase());
  } catch {
    return undefined;
  }
}

const EURO_COUNTRIES = 'es fr de it pt nl be lu at ch li mk me rs si hr ba'.split(' ');
const SPANISH_COUNTRIES = 'do es mx ar co pr ve pe cl ec uy py bo gt hn sv ni cr pa cu'.split(' ');

const EUROPEAN: unknown[] = [Currency.EUR, Currency.GBP];
/** As the calendars on the walls do where people pay with this money. */
export const beginsWeekOnMonday = (currency: unknown) => EUROPEAN.includes(currency);

export class Country extends Model {
  id: number | null = null;
  name: string | null = null;
  /** Two letters in lower case. */
  isoCode2: string | null = null;
  /** Without the "+". */
  phoneCode: string | null = null;

  /** Knows the codes as the server writes them, in lower case; the rest of the world pays in dollars. */
  getCurrency() {
    const code = this.isoCode2 ?? '';
    if (code === 'do') return Currency.DOP;
    if (code === 'ca') return Currency.CAD;
    if (code === 'gb') return Currency.GBP;
    return EURO_COUNTRIES.includes(code) ? Currency.EUR : Currency.USD;
  }

  getLanguage() {
    return SPANISH_COUNTRIES.includes((this.isoCode2 ?? '').toLowerCase()) ? 'es' : 'en';
  }

  getName() {
    return localName(this.isoCode2 ?? '') ?? this.name ?? (this.isoCode2 ?? '').toUpperCase();
  }

  getFlag() {
    return flagImages((this.isoCode2 ?? '').toLowerCase());
  }
}

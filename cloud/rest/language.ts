import { provideClock } from '@/foundation/format/clock';
import { inLanguage, texts } from '@/foundation/texts/Localization';
import { Country } from '@/models/places/Country';
import type { Exchange } from '../http';
import type { Call } from './call';
import { countryAt } from './country';
import type { Records } from './records';

/** People are written to on the clock of their language, not on that of the cloud's machine. */
provideClock({ is24Hour: () => texts.getLanguage() !== 'en' });

/** The language in which the caller reads. */
export const languageOf = ({ headers }: Exchange) => (headers['accept-language'] ?? '').slice(0, 2);

/** The language of the country where a business is: for whoever has not said hers. */
export function languageAt(records: Records, businessId: unknown): string | null {
  const country = countryAt(records, `businesses/${Number(businessId)}`);
  return country ? new Country().deserialize(country).getLanguage() : null;
}

let isDominican = false;
texts.sayWhetherDominican(() => isDominican);

const dominican = new WeakMap<Call, boolean>();
/** Whether the account of a call has its words from there. */
function isOfDominican(call: Call): boolean {
  let known = dominican.get(call);
  if (known === undefined) dominican.set(call, (known = countryAt(call.records, call.owner)?.isoCode2 === 'do'));
  return known;
}

function inWordsOf<Result>(call: Call, language: string, write: () => Result): Result {
  const before = isDominican;
  isDominican = isOfDominican(call);
  try {
    return inLanguage(language, write);
  } finally {
    isDominican = before;
  }
}

/** A document or a message in the language of whoever asks for it. */
export const inLanguageOf = <Result>(call: Call, write: () => Result): Result =>
  inWordsOf(call, languageOf(call.exchange), write);

/** The letters of these documents know no Chinese. */
export const onPaperOf = <Result>(call: Call, write: () => Result): Result =>
  inWordsOf(call, languageOf(call.exchange) === 'zh' ? 'en' : languageOf(call.exchange), write);

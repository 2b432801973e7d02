import { provideClock } from '@/foundation/format/clock';
import { inLanguage, texts } from '@/foundation/texts/Localization';
import { Country } from '@/models/places/Country';
import type { Exchange } from '../http';
import type { Call } from './call';
import type { Records } from './records';

/** People are written to on the clock of their language, not on that of the cloud's machine. */
provideClock({ is24Hour: () => texts.getLanguage() !== 'en' });

/** The language in which the caller reads. */
export const languageOf = ({ headers }: Exchange) => (headers['accept-language'] ?? '').slice(0, 2);

/** The language of the country where a business is: for whoever has not said hers. */
export function languageAt(records: Records, businessId: unknown): string | null {
  const country = records.get('businesses', Number(businessId))?.businessDetail?.address?.country;
  return country ? new Country().deserialize(country).getLanguage() : null;
}

/** A document or a message in the language of whoever asks for it. */
export const inLanguageOf = <Result>({ exchange }: Call, write: () => Result): Result =>
  inLanguage(languageOf(exchange), write);

/** The letters of these documents know no Chinese. */
export const onPaperOf = <Result>({ exchange }: Call, write: () => Result): Result =>
  inLanguage(languageOf(exchange) === 'zh' ? 'en' : languageOf(exchange), write);

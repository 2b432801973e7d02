import { provideClock } from '@/foundation/format/clock';
import { inLanguage, texts } from '@/foundation/texts/Localization';
import type { Call } from './call';

/** People are written to on the clock of their language, not on that of the cloud's machine. */
provideClock({ is24Hour: () => texts.getLanguage() !== 'en' });

/** The language in which the caller reads the application. */
const languageOf = ({ exchange }: Call) => (exchange.headers['accept-language'] ?? '').slice(0, 2);

/** A document or a message in the language of whoever asks for it. */
export const inLanguageOf = <Result>(call: Call, write: () => Result): Result => inLanguage(languageOf(call), write);

/** The letters of these documents know no Chinese. */
export const onPaperOf = <Result>(call: Call, write: () => Result): Result =>
  inLanguage(languageOf(call) === 'zh' ? 'en' : languageOf(call), write);

import { sanitizeContent } from '@/foundation/format/names';
import { inLanguage, texts } from '@/foundation/texts/Localization';

/** Everything up to the accented letters of Europe, with the signs and currencies that have a spelling of their own. */
const WITHOUT_SPELLING = /[^\0-\u024f\u02b0-\u036f\u1e00-\u1eff\u2000-\u2bff\ufb00-\ufb06\uff00-\uff5e]/;

let spell: ((text: string) => string) | null = null;
/** Counts the texts that could not be written in full. */
let unspelled = 0;

/**
 * Builds a document. When it names something in another script, the spellings of the world's letters are fetched and it
 * is built again: a kitchen can cook "GongBaoJiDing", but not an empty line.
 */
export async function buildLegibly<Document>(build: () => Promise<Document>): Promise<Document> {
  const before = unspelled;
  const document = await build();
  if (unspelled === before) return document;
  spell ??= (await import('any-ascii')).default;
  return build();
}

export const replaceEuroSymbolForPrint = (text: string) => text.replaceAll('€', 'EUR');

/** As it will stand on paper: one ASCII sign for each column, on one line. Measure it only afterwards. */
export const toPaper = (text: string | null | undefined) => {
  const written = replaceEuroSymbolForPrint(text ?? '');
  const isForeign = WITHOUT_SPELLING.test(written);
  if (isForeign && !spell) unspelled++;
  return sanitizeContent(isForeign && spell ? spell(written) : written).replace(/\n+/g, ' ');
};

/** A till in Chinese prints its labels in English. */
export const inPrintLanguage = <Result>(write: () => Result, language: string = texts.getLanguage()): Result =>
  inLanguage(language === 'zh' ? 'en' : language, write);

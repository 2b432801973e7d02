/*
 * Checks how interface texts are looked up and filled. The cases set the language, the answer
 * about Dominicans and the content names through `Localization` and its neighbours, all of which
 * is module state shared by every lookup. What one case sets is therefore still there for the next
 * unless it is put back.
 */
import { home } from './home';
import { fillText, Localization, nameInLanguage, provideContentNames, texts, textsOf } from './Localization';
import { tradeNames } from './tradeNames';

// Only the language is put back; the Dominican answer and the content names stay as a case left
// them.
afterEach(() => Localization.setLanguage('en'));

it('answers in the current language, and with nothing for an unknown key', () => {
  Localization.setLanguage('ca');
  expect([texts.word_close, Localization.getString('word_close'), Localization.getLanguage()]).toEqual([
    'Tanca',
    'Tanca',
    'ca',
  ]);
  expect(Localization.getString('word_nobody_wrote')).toBeUndefined();
  // `toString` is inherited by every object, so this holds only because families are searched with
  // `Object.hasOwn`.
  expect(Localization.getString('toString')).toBeUndefined();
  // `word_ok` has no `fr`, so the language becomes English rather than staying Catalan.
  Localization.setLanguage('fr');
  expect(texts.word_close).toBe('Close');
});

it('knows the families that a file names, and the base one', () => {
  const own = textsOf(home);
  Localization.setLanguage('es');
  expect([own.word_close, own.getString('home_sale')]).toEqual(['Cerrar', home.home_sale.es]);
  expect(texts.getString('home_sale')).toBeUndefined();
});

it('says what Dominicans say where they have a word of their own, in Spanish only', () => {
  const own = textsOf({ note: { es: 'Albarán', en: 'Delivery note', zh: '送货单', ca: 'Albarà' } });
  const said = (isDominican: boolean, language: string) => {
    Localization.sayWhetherDominican(() => isDominican);
    Localization.setLanguage(language);
    return own.note;
  };
  expect([said(true, 'es'), said(true, 'en'), said(false, 'es')]).toEqual(['Conduce', 'Delivery note', 'Albarán']);
  const wash = { nameEs: 'Lavado de coches', nameEn: 'Car wash' };
  expect(nameInLanguage(wash)).toBe('Lavado de coches');
  Localization.sayWhetherDominican(() => true);
  // The language is still `es` from the last `said` call, so only the new answer changes the name.
  expect(nameInLanguage(wash)).toBe('Car wash');
});

it('names what comes with the cloud in each language, and other records in those that they have', () => {
  provideContentNames(tradeNames);
  Localization.setLanguage('ca');
  const names = [
    { nameEs: 'Peluquería', nameEn: 'Hair salon' },
    { nameEs: 'Zapatería', nameEn: 'Shoe shop' },
  ];
  // `Hair salon` is found among the content names by its English name; `Shoe shop` is not, and
  // Catalan readers then get `nameEs`.
  expect(names.map(nameInLanguage)).toEqual(['Perruqueria', 'Zapatería']);
});

it('fills numbered and named places', () => {
  expect(Localization.formatString('{0} of {1}', 2, 5)).toBe('2 of 5');
  expect(Localization.formatString('Bank {last4} {other}', { last4: '0042' })).toBe('Bank 0042 {other}');
});

it.each([
  ['%name%: %available% left', { name: 'A$$B', available: 0 }, 'A$$B: 0 left'],
  ['%value% and %value%', { value: 1 }, '1 and %value%'],
  ['%name% %total%', { name: '%total%', total: 9 }, '%total% 9'],
])('puts values into "%s"', (text, values, filled) => {
  // The values go in through a function, so `$$` stays as it is, where a replacement string would
  // turn it into `$`.
  expect(fillText(text, values as Record<string, string | number>)).toBe(filled);
});

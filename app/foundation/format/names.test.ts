/*
 * Fixes how names, orders and card numbers are shortened or labelled, and what cleaned or
 * validated text may contain. Many expectations hang on single characters, such as letter case,
 * runs of spaces and control codes, so the literals must not be normalized when edited.
 */
import {
  discreetName,
  formatNameCapitalization,
  formatOrderDisplayLabel,
  formatPlatformCardNumber,
  formatWorkstationTaskOrderLabel,
  getInitialsFromName,
  isEmpty,
  isValidUUID,
  sanitizeContent,
  sanitizeTerm,
  stringToHslColorExtended,
  validateEmail,
} from './names';

test('takes initials from both names, or from the words of one', () => {
  expect(getInitialsFromName('ana', 'pérez')).toBe('AP');
  // Words of a single name keep their case, while separate first and last names give capitals.
  expect(getInitialsFromName('ana maría')).toBe('am');
  expect(getInitialsFromName('Tea Coffee Juice Water Wine', null, 5)).toBe('TCJWW');
  // The '&' yields no initial, and '(iced)' gives its first letter, not the bracket.
  expect(getInitialsFromName('Tea & Chocolate (iced)', null, 5)).toBe('TCi');
  expect([getInitialsFromName('   '), getInitialsFromName(null, 'Pérez')]).toEqual(['', '']);
  expect(formatNameCapitalization('ana de la O')).toBe('Ana De La O');
});

test('strangers read no more of somebody than her first name', () => {
  const names = ['Ana María Gil', ' Ana ', 'ana@example.com', '+1 207 555 0142', '', null];
  // The last word survives as an initial only; an e-mail address or phone number in place of a
  // name gives nothing.
  expect(names.map(discreetName)).toEqual(['Ana G', 'Ana', '', '', '', '']);
});

test('a text keeps its colour on every device', () => {
  // With `?? []` a text that doesn't match fails in the comparison below, as 'NaN', instead of
  // throwing here.
  const [, hue, lightness] = /^hsl\(([\d.]+), 60%, (\d+)%\)$/.exec(stringToHslColorExtended('Drinks')) ?? [];
  expect([Number(hue).toFixed(3), lightness]).toEqual(['158.568', '38']);
  expect(stringToHslColorExtended('DRINKS')).toBe(stringToHslColorExtended('drinks'));
  expect(stringToHslColorExtended('', 40)).toMatch(/^hsl\(57\.58\d*, 40%, 35%\)$/);
});

test('labels orders by their number, else by their id', () => {
  expect(formatWorkstationTaskOrderLabel({ orderSequence: ' A12 ', orderId: 57 })).toBe('A12 #57');
  // An id of 0 is a real id and must not be taken for a missing one.
  expect(formatWorkstationTaskOrderLabel({ orderId: 0, orderReference: 'R-9' })).toBe('#0 R-9');
  expect(formatWorkstationTaskOrderLabel({ orderReference: 'R-9' })).toBe('R-9');
  expect(formatWorkstationTaskOrderLabel(null)).toBe('');
  expect([{ sequence: 'A12', id: 57 }, { id: 57 }, { orderId: 57 }, {}].map(formatOrderDisplayLabel)).toEqual([
    'A12',
    '#57',
    '#57',
    '',
  ]);
  expect(formatPlatformCardNumber('1234-5678 90')).toBe('1234 5678 90');
});

test('a search finds names whatever their accents and capitals', () => {
  expect(sanitizeTerm('  Piña Colada ')).toBe('pina colada');
  expect(sanitizeTerm('咖啡')).toBe('咖啡');
  expect(sanitizeTerm(null)).toBe('');
});

test('printed texts keep their columns and carry no commands for the printer', () => {
  // Replacements may be longer than the original, as '…' becomes three points, but runs of spaces
  // stay as they are.
  expect(sanitizeContent('José  Nº 5…   “ñandú” −$5')).toBe('Jose  No 5...   "nandu" -$5');
  // Without its escape character the '@' is ordinary text; the symbol that has no plain equivalent
  // disappears.
  expect(sanitizeContent('Menu\u001b@\r\n½ l\u00a0☕')).toBe('Menu@\n1/2 l ');
});

test('accepts well-formed addresses and codes only', () => {
  // 64 characters are the most allowed before the '@', and already one too many for a part of the
  // domain.
  const long = 'a'.repeat(64);
  for (const right of ['ana@tandrel.app', `${long}@b.es`, "o'neil+x@mail.co.uk"])
    expect(validateEmail(right)).toBe(true);
  for (const wrong of [null, 'ana', 'ana@b', 'ana@b.1s', 'a b@c.es', '.a@b.es', `${long}a@b.es`, `a@${long}.es`])
    expect(validateEmail(wrong)).toBe(false);
  expect(isValidUUID('6F9619FF-8B86-D011-B42D-00C04FC964FF')).toBe(true);
  expect(isValidUUID('6F9619FF-8B86-D011-B42D')).toBe(false);
  expect([null, '', [], {}, 0].map(isEmpty)).toEqual([true, true, true, true, true]);
  // A date has no keys of its own, yet must not count as empty the way {} does.
  expect(['a', [0], { a: 1 }, new Date()].map(isEmpty)).toEqual([false, false, false, false]);
});

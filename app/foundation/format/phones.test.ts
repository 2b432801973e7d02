/*
 * Checks how phone numbers are written for a country, how they take form during typing and which
 * digits are read from them.
 */
import { formatPhone, formatPhoneNumer, formatTypedPhone, readPhone } from './phones';

test('formats a North American number while it is typed, and again without a change', () => {
  expect(['18095551234', '8095551234', '+1 (809) 555 - 1234'].map(formatPhone)).toEqual(
    Array(3).fill('+1 (809) 555 - 1234'),
  );
  // A lone 1 is taken for the country code and leaves nothing, so the prefix can be deleted.
  expect(['809', '8095', '+1 ', '1', null].map(formatPhone)).toEqual(['+1 (809', '+1 (809) 5', '', '', '']);
});

test.each([
  ['DO', '8095551234', '(809) 555-1234'],
  ['us', '+18095551234', '(809) 555-1234'],
  ['es', '612345678', '612 34 56 78'],
  ['es', '34612345678', '612 34 56 78'],
  ['do', '+34612345678', '+34 612 34 56 78'],
  ['xx', '12', '12'],
  ['es', null, ''],
])('in %s, %s reads %s', (country, number, text) => expect(formatPhoneNumer(country, number)).toBe(text));

test('a number takes form at its end while it is typed, and stays as it is where it is corrected', () => {
  const typed = [...'612345'].reduce((text, digit) => formatTypedPhone('es', text + digit, text), '');
  expect(typed).toBe('612 34 5');
  expect(formatTypedPhone('es', '61 34 5', typed)).toBe('61 34 5');
});

// The 0 that is dialled first in Britain is no part of the number, while Italy's is. A single
// digit cannot be parsed, so its digits come from the text itself.
test.each([
  ['gb', '07911 123456', '7911123456', true],
  ['it', '06 1234 5678', '0612345678', true],
  ['do', '809 555 123', '809555123', false],
  [null, '+34 612 34 56 78', '612345678', true],
  ['es', '6', '6', false],
])('in %s, %s has the digits %s', (country, text, digits, isPossible) =>
  expect(readPhone(country, text)).toMatchObject({ digits, isPossible }),
);

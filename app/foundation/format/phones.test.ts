import { formatPhone, formatPhoneNumer } from './phones';

test('formats a North American number while it is typed, and again without a change', () => {
  expect(['18095551234', '8095551234', '+1 (809) 555 - 1234'].map(formatPhone)).toEqual(
    Array(3).fill('+1 (809) 555 - 1234'),
  );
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

/*
 * Checks country by country which account numbers are accepted. Each row runs through bankFormOf
 * and then areBankNumbers, so the choice of form is tested along with its checks.
 */
import { Country } from '../places/Country';
import { areBankNumbers, type BankNumbers, bankFormOf, groupIban } from './bankNumbers';

const accepts = (isoCode2: string, numbers: BankNumbers) => {
  // Only the code is given, so the Spanish rows also rely on getCurrency finding the euro from it.
  const country = new Country().deserialize({ isoCode2 });
  return areBankNumbers(numbers, bankFormOf(country), isoCode2);
};

// 011000015 weighs 7 + 1 + 7 + 5 = 20, a multiple of ten; ending in 6 it weighs 21. Nine zeros
// weigh 0, which is refused separately.
test.each<[string, BankNumbers, boolean]>([
  ['es', { accountNumber: 'ES91 2100 0418 4502 0005 1332' }, true],
  ['es', { accountNumber: 'ES91 2100 0418 4502 0005 1333' }, false],
  ['es', { accountNumber: '9121000418450200051332' }, false],
  ['do', { accountNumber: 'DO28 BAGR 0000 0001 2124 5361 1324' }, true],
  ['do', { accountNumber: '9601234567' }, true],
  ['us', { routingNumber: '011000015', accountNumber: '12345678' }, true],
  ['us', { routingNumber: '011000016', accountNumber: '12345678' }, false],
  ['us', { routingNumber: '000000000', accountNumber: '12345678' }, false],
  ['ca', { transitNumber: '12345', institutionNumber: '003', accountNumber: '1234567' }, true],
  ['ca', { transitNumber: '1234', institutionNumber: '003', accountNumber: '1234567' }, false],
])('an account in %s, %j: %s', (country, numbers, isRight) => {
  expect(accepts(country, numbers)).toBe(isRight);
});

test('an IBAN is grouped as people read it', () => {
  expect(groupIban('es9121000418450200051332')).toBe('ES91 2100 0418 4502 0005 1332');
});

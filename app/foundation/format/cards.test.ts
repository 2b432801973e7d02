/*
 * Checks how card numbers are grouped and how brands are recognized, from leading digits and from
 * the names that processors send.
 */
import { CardBrand } from '@/models/payments/PaymentMethod';
import { formatCardNumber, getBrandPrettyName, getCardBrandFromBin, getCardBrandFromStripe } from './cards';

test('groups a card number as it stands on the card', () => {
  const { cardNumber, descriptor } = formatCardNumber('4111 1111 1111 1111');
  expect(cardNumber).toBe('4111 1111 1111 1111');
  expect(descriptor).toMatchObject({ gaps: [4, 8, 12], minLength: 16, maxLength: 22 });
  // A number still being typed is grouped as far as it goes.
  expect(formatCardNumber('41111').cardNumber).toBe('4111 1');
  expect(formatCardNumber('378282246310005').cardNumber).toBe('3782 822463 10005');
  // Digits of no known brand are returned without a descriptor, while input without digits gives
  // null for both.
  expect(formatCardNumber('99')).toEqual({ cardNumber: '99', descriptor: null });
  expect(formatCardNumber('x')).toEqual({ cardNumber: null, descriptor: null });
});

// 222100 and 272099 are accepted and 272100 is not, which pins the upper edge of the range. Four
// digits, 2221, are not enough to decide.
test.each([
  ['4', 'VISA'],
  ['222100', 'MASTERCARD'],
  ['272099', 'MASTERCARD'],
  ['272100', 'UNKNOWN'],
  ['2221', 'UNKNOWN'],
  ['34', 'AMERICAN_EXPRESS'],
  ['644', 'DISCOVER'],
  ['649', 'DISCOVER'],
  ['305', 'DINERS_CLUB'],
  ['3529', 'JCB'],
  ['620000', 'UNION_PAY'],
  ['9', 'UNKNOWN'],
  ['', 'UNKNOWN'],
] as const)('a number that starts with %s is of %s', (digits, brand) =>
  expect(getCardBrandFromBin(digits)).toBe(CardBrand[brand]),
);

test('knows the names that processors use, and names every brand but the unknown one', () => {
  expect(getCardBrandFromStripe('American Express')).toBe(CardBrand.AMERICAN_EXPRESS);
  expect([getCardBrandFromStripe('Maestro'), getCardBrandFromStripe(null)]).toEqual(['unknown', 'unknown']);
  const { UNKNOWN, ...brands } = CardBrand;
  // Comparing the nameless brands with an empty list makes a failure show which ones lack a name.
  expect(Object.values(brands).filter(brand => !getBrandPrettyName(brand))).toEqual([]);
  expect(getBrandPrettyName(UNKNOWN)).toBeNull();
});

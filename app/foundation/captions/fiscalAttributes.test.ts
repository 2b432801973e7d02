/*
 * Pins the English captions for tax office statuses, tax number fields and receipt types.
 */
import { getBusinessTaxIdField, getDgiiStatusText, getTaxReceiptAttributes } from './fiscalAttributes';

// " Aceptado Condicional " also fits the pattern for accepted, so its row guards the order of the
// patterns. "signed later" shows that a partial match is not enough there and that unmatched words
// come back unchanged.
test.each([
  [' Aceptado Condicional ', 'Accepted with remarks'],
  ['ACEPTADO', 'Accepted'],
  ['accepted', 'Accepted'],
  ['Rechazado', 'Rejected'],
  ['En Proceso', 'In process'],
  ['Firmado', 'Signed'],
  ['signed later', 'signed later'],
  ['  ', '-'],
  [null, '-'],
])('the tax office says "%s": %s', (status, text) => {
  expect(getDgiiStatusText(status)).toBe(text);
});

test.each([
  ['DO', 'RNC (Optional)'],
  ['us', 'EIN (Optional)'],
  ['ES', 'NIF (Optional)'],
  ['fr', 'Registration number (Optional)'],
  [null, 'Registration number (Optional)'],
])('a business in %s has a number of that country: %s', (country, label) => {
  expect(getBusinessTaxIdField(country).label).toBe(label);
});

test('a receipt of no known type has no name', () => {
  expect([getTaxReceiptAttributes('do-99').text, getTaxReceiptAttributes().text]).toEqual(['', '']);
});

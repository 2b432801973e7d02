/*
 * Checks which field of a new customer a search text ends up in, with the country mocked because
 * it decides which tax number pattern applies.
 */
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { customerFrom } from './newCustomer';

test.each([
  ['es', 'Lucía Vidal', { fullName: 'Lucía Vidal' }],
  ['es', 'Studio 54', { fullName: 'Studio 54' }],
  ['es', '1234 KLM', { fullName: null, taxId: null, phoneNumber: null }],
  ['es', 'B12345674', { fullName: null, taxId: 'B12345674' }],
  ['es', '612 345 678', { taxId: null, phoneNumber: { digits: '612345678' } }],
  ['do', '101001577', { taxId: '101001577', phoneNumber: null }],
  ['do', '809 555 0147', { taxId: null, phoneNumber: { digits: '8095550147' } }],
])('in %s, a search for "%s" fills the field of a new customer that it suits', (isoCode2, typed, expected) => {
  jest.spyOn(ApplicationManager.getInstance(), 'getCountry').mockReturnValue({ isoCode2 } as never);
  // Only the listed fields are compared, so a null states that the text must not land there as
  // well.
  expect(customerFrom(typed)).toMatchObject(expected);
});

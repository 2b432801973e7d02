/*
 * Checks how customers and credit terms are read from the differing forms in which they arrive:
 * server records, rows of the device's table and partial changes. Each test builds a model with
 * `deserialize` and compares the fields, so the rules on missing, null and numeric values are
 * fixed here.
 */
import { CreditProfile } from './CreditProfile';
import { Customer } from './Customer';

const build = (json: object) => new Customer().deserialize(json);
const phoneNumber = { id: 1, digits: '8095551234', country: { id: 2, code: 'do' } };

test("a row of the device's table reads like the server's record", () => {
  const row = build({ localId: 'a1', phoneNumberText: JSON.stringify(phoneNumber), default: 1, disableLoyalty: 0 });
  expect(row).toMatchObject({ id: null, localId: 'a1', default: true, disableLoyalty: false });
  expect(row.phoneNumber).toEqual(build({ phoneNumber }).phoneNumber);
  // Null must stay null, so that an unknown flag differs from one that is switched off.
  expect(build({ default: 0, disableLoyalty: null })).toMatchObject({ default: false, disableLoyalty: null });
  // The JSON breaks off, so parsing throws and the number becomes null while the customer is still
  // read.
  expect(build({ phoneNumberText: '{"digits' }).phoneNumber).toBeNull();
});

test('a change without a phone number leaves the one that is there', () => {
  expect(build({ phoneNumber }).deserialize({ email: 'ana@mail.example' }).phoneNumber?.getDigits()).toBe('8095551234');
});

test('a phone number that was removed does not come back from the row', () => {
  const customer = build({ phoneNumberText: JSON.stringify(phoneNumber) });
  // The null is written out as a `phoneNumber` key, and the presence of that key keeps
  // `deserialize` from reading `phoneNumberText` again.
  customer.phoneNumber = null;
  expect(customer.getSerialized().deserialize().phoneNumber).toBeNull();
});

test('credit terms keep their defaults for what is missing and read texts as numbers', () => {
  expect(new CreditProfile().deserialize({})).toMatchObject({
    billingPeriod: 'monthly',
    active: true,
    generateInvoicesOnDemand: false,
    invoiceDueDays: 30,
  });
  const sent = { limitAmount: '1500.50', invoiceDueDays: '45', generateInvoicesOnDemand: 1, active: null };
  expect(new CreditProfile().deserialize(sent)).toMatchObject({
    limitAmount: 1500.5,
    invoiceDueDays: 45,
    generateInvoicesOnDemand: true,
    active: null,
  });
});

/*
 * Checks that option references and the fields of EntityOption stay in step, and that the getters
 * turn stored texts into usable values or null. Options are set through applyReference or
 * deserialize, as the app would receive them.
 */
import { OrderType } from '../orders/values';
import { EntityOption, EntityOptionReference } from './EntityOption';

it('has a field for every option that can be set', () => {
  for (const [name, reference] of Object.entries(EntityOptionReference)) {
    // A new instance for each reference, so that flags set in an earlier round cannot count as
    // changed.
    const option = new EntityOption();
    const fields = Object.keys(option);
    option.applyReference(reference, true);
    const changed = Object.entries(option).filter(([, value]) => value === true);
    // Exactly one field may turn true, and its name must match: CARD_PAYMENT and cardPayment both
    // become "cardpayment".
    expect([name, changed.map(([field]) => field.toLowerCase())]).toEqual([
      name,
      [name.replaceAll('_', '').toLowerCase()],
    ]);
    // Writing to an undeclared field would add a key, which the name check alone would not notice.
    expect(Object.keys(option)).toEqual(fields);
  }
});

it('keeps the text of the two options that carry one', () => {
  const option = new EntityOption();
  expect([option.getTransactionRefundPolicyDays(), option.getDefaultOrderType()]).toEqual([null, null]);
  option.applyReference(EntityOptionReference.TRANSACTION_REFUND_POLICY_DAYS, true, '30');
  option.applyReference(EntityOptionReference.DEFAULT_ORDER_TYPE, true, OrderType.DINE_IN);
  expect([option.getTransactionRefundPolicyDays(), option.getDefaultOrderType()]).toEqual([30, OrderType.DINE_IN]);
  option.applyReference(EntityOptionReference.TRANSACTION_REFUND_POLICY_DAYS, false, '');
  expect(option.getTransactionRefundPolicyDays()).toBeNull();
});

// Only numbers above zero count: -5 and 'x', which is not a number, give null, while the text
// '150.5' becomes a number.
it.each([
  [0, null],
  [-5, null],
  ['', null],
  ['x', null],
  ['150.5', 150.5],
])('opens the drawer with %p as %p', (cashReconciliationInitialValue, expected) => {
  const option = new EntityOption().deserialize({ cashReconciliationInitialValue });
  expect(option.getCashReconciliationInitialValue()).toBe(expected);
});

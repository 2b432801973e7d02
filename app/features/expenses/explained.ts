import { inWords } from '@/foundation/logs/inWords';
import { expense } from '@/foundation/texts/expense';
import { textsOf } from '@/foundation/texts/Localization';

const texts = textsOf(expense);

const reasons = {
  'expense/not_payable': () => texts.expense_nothing_due,
  'payment/amount_exceeds_due': () => texts.expense_payment_too_much,
  'expense/paid_more': () => texts.expense_refused_paid_more,
  'expense/not_editable': () => texts.expense_refused_closed,
  'expense/not_cancelable': () => texts.expense_refused_paid,
};

/** What is asked of an expense that a colleague may have paid or called off meanwhile. */
export const explained = <Answer>(asked: Promise<Answer>) => inWords(asked, reasons);

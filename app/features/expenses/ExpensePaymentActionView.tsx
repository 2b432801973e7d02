import { ConnectionManager } from '@/api/ConnectionManager';
import { once } from '@/api/core/once';
import { ExpensesApi } from '@/api/expenses';
import DocumentHead from '@/features/invoices/detail/DocumentHead';
import { numberOf } from '@/features/invoices/invoiceRules';
import { getExpensePaymentTypeAttributes } from '@/foundation/captions/documentAttributes';
import { EventManager, EventType } from '@/foundation/EventManager';
import { formatAmount, rightInput, wrongInput } from '@/foundation/format/money';
import type { Owner } from '@/foundation/session';
import { expense as expenseTexts } from '@/foundation/texts/expense';
import { textsOf } from '@/foundation/texts/Localization';
import { payment as paymentTexts } from '@/foundation/texts/payments/payment';
import { toAmount } from '@/models/amounts';
import { type Expense, ExpensePayment } from '@/models/documents/Expense';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import AmountField from '@/ui/controls/AmountField';
import DateField from '@/ui/controls/DateField';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import { ChoiceChips } from '@/ui/lists/ChoiceChips';
import FactRow from '@/ui/lists/FactRow';
import Pair from '@/ui/parts/Pair';
import Panel from '@/ui/parts/Panel';
import Section from '@/ui/parts/Section';
import { canPay, statesOf } from './expenseRules';
import PaymentAccountField from './PaymentAccountField';
import { WAYS, withoutChange } from './PaymentSection';

const texts = textsOf(expenseTexts, paymentTexts);

/** Pays an expense, at once or in parts. */
class ExpensePaymentActionView extends RecordForm<ExpensePayment, ScreenProps<{ expenseId: number }>> {
  /** As the server has told it last. */
  private expense: Expense | null = null;

  about() {
    const { amount } = this.state?.draft ?? {};
    const paid = this.expense && formatAmount(this.expense.currency, Math.min(toAmount(amount), this.due));
    return {
      name: 'ExpensePaymentActionView',
      title: texts.expense_record_payment,
      testID: 'expense-payment-action',
      save: paid ? `${texts.expense_record_payment} ${paid}` : texts.expense_record_payment,
    };
  }

  begin() {
    return new ExpensePayment().copyWith({ paymentType: WAYS[0], paymentDate: new Date() });
  }

  private get due() {
    return this.expense?.getRemainingAmount() ?? 0;
  }

  protected override async fetch({ userId, businessId }: Owner) {
    const client = ConnectionManager.getInstance(ExpensesApi);
    this.expense = await client.retrieveExpense(userId, businessId, this.props.route.params?.expenseId);
    return this.begin().copyWith({ amount: this.due });
  }

  protected override canSave() {
    return !this.expense || canPay(this.expense);
  }

  protected override problem(draft: ExpensePayment) {
    return toAmount(withoutChange(draft, this.due).amount) > this.due ? texts.expense_payment_too_much : null;
  }

  /** After a lost answer it may be an earlier try that has counted. What is open then is still to be paid. */
  async save({ userId, businessId }: Owner, draft: ExpensePayment) {
    const { id } = this.expense!;
    const payment = withoutChange(draft, this.due);
    const client = ConnectionManager.getInstance(ExpensesApi);
    const { answer } = await once(client, `payment of expense ${id}`, null, keyed =>
      keyed.recordExpensePayment(userId, businessId, id, payment),
    );
    this.expense = answer;
    return answer.transactions?.at(-1) ?? draft;
  }

  protected override announce() {
    EventManager.getInstance().dispatchEvent(EventType.EXPENSE_CHANGED, this.expense!);
  }

  private renderHead(expense: Expense) {
    return (
      <DocumentHead
        title={[expense.supplier?.name, expense.supplierBillNumber ?? numberOf(expense)].filter(Boolean).join(' · ')}
        amount={this.due}
        label={canPay(expense) ? texts.expense_remaining : texts.expense_nothing_due}
        currency={expense.currency}
        createdAt={expense.createdAt}
        states={statesOf(expense, this.colors)}
        testID="expense-payment-action-due"
      />
    );
  }

  fields() {
    const { expense } = this;
    if (!expense) return null;
    const { draft } = this.state;
    const change = toAmount(draft.amount) - toAmount(withoutChange(draft, this.due).amount);
    const above = () => (toAmount(draft.amount) > 0 ? rightInput() : wrongInput(texts.expense_payment_amount_invalid));
    return (
      <>
        {this.renderHead(expense)}
        {canPay(expense) && (
          <>
            <Section title={texts.expense_payment_way} bare>
              <ChoiceChips
                {...this.bindChoice('paymentType')}
                choices={WAYS.map(value => ({ value, text: getExpensePaymentTypeAttributes(value).text }))}
              />
            </Section>
            <Panel fields>
              <Pair>
                <AmountField
                  {...this.bindValue('amount')}
                  placeholder={texts.word_amount}
                  currency={expense.currency}
                  onValidate={above}
                  required
                />
                <DateField
                  {...this.bindValue('paymentDate')}
                  placeholder={texts.expense_payment_date}
                  maxDate={new Date()}
                />
              </Pair>
              <PaymentAccountField
                {...this.bindChoice('financialAccountId')}
                paymentType={draft.paymentType}
                currency={expense.currency}
              />
              <TextInputComponent {...this.bind('notes')} placeholder={texts.word_notes} multiline maxLength={512} />
            </Panel>
            {change > 0 && (
              <Section>
                <FactRow label={texts.payment_change} value={formatAmount(expense.currency, change)} strong />
              </Section>
            )}
          </>
        )}
      </>
    );
  }
}

export default withAppearance(ExpensePaymentActionView);

/*
 * Records payments of one expense, in a single way or split over several. The form's draft is the
 * payment being typed, state.entered holds those put aside, and this.expense is the server's last
 * answer; what is due and what is still open are derived from these three. Saving sends the
 * payments one by one and takes over the answer after each, so a failure in the middle leaves only
 * the rest to be tried again. fetch() must have set the expense before save() runs.
 */
import { View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { once } from '@/api/core/once';
import { ExpensesApi } from '@/api/expenses';
import DocumentHead from '@/features/invoices/detail/DocumentHead';
import { numberOf } from '@/features/invoices/invoiceRules';
import { getExpensePaymentTypeAttributes } from '@/foundation/captions/documentAttributes';
import { EventManager, EventType } from '@/foundation/EventManager';
import { formatDateYear } from '@/foundation/format/dates';
import { formatAmount, rightInput, wrongInput } from '@/foundation/format/money';
import { todayInShop } from '@/foundation/format/shopDays';
import type { Owner } from '@/foundation/session';
import { expense as expenseTexts } from '@/foundation/texts/expense';
import { textsOf } from '@/foundation/texts/Localization';
import { payment as paymentTexts } from '@/foundation/texts/payments/payment';
import { newUuid } from '@/foundation/uuid';
import { isDue, sumOf, toAmount } from '@/models/amounts';
import { type Expense, ExpensePayment } from '@/models/documents/Expense';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import AmountField from '@/ui/controls/AmountField';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import DateField from '@/ui/controls/DateField';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import AmountRow from '@/ui/lists/AmountRow';
import { ChoiceChips } from '@/ui/lists/ChoiceChips';
import FactRow from '@/ui/lists/FactRow';
import Pair from '@/ui/parts/Pair';
import Panel from '@/ui/parts/Panel';
import Section from '@/ui/parts/Section';
import { canPay, statesOf } from './expenseRules';
import { explained } from './explained';
import PaymentAccountField from './PaymentAccountField';
import { isTooMuch, WAYS, withoutChange } from './PaymentSection';

const texts = textsOf(expenseTexts, paymentTexts);

interface Entry {
  /** Tells it from the others after a lost answer. */
  key: string;
  payment: ExpensePayment;
}

interface Extra {
  /** What was paid in another way, while the rest is being typed. */
  entered: readonly Entry[];
}

/** Pays an expense, at once or in parts: most people in one way, some with cash and the rest by card. */
class ExpensePaymentActionView extends RecordForm<ExpensePayment, ScreenProps<{ expenseId: number }>, Extra> {
  /** As the server has told it last. */
  private expense: Expense | null = null;
  /**
   * Belongs to the payment in the fields and goes along when that payment moves into entered.
   */
  private key = newUuid();

  about() {
    // Remaining less open is what this save pays. With 100 remaining, 30 entered and 50 typed,
    // open is 20 and the button says 80. With 100 typed, open is 0 and it says 100, not 130, as
    // the surplus is not paid.
    const total = this.expense && formatAmount(this.expense.currency, this.expense.getRemainingAmount() - this.open);
    return {
      name: 'ExpensePaymentActionView',
      title: texts.expense_record_payment,
      testID: 'expense-payment-action',
      save: total ? `${texts.expense_record_payment} ${total}` : texts.expense_record_payment,
    };
  }

  /** Whoever pays a supplier out of the drawer misses that money in the evening, if it was recorded in another way. */
  begin() {
    // No way of payment is set here, and problem() refuses a payment without one.
    return new ExpensePayment().copyWith({ paymentDate: todayInShop() });
  }

  protected override extra(): Extra {
    return { entered: [] };
  }

  /** What is still to be paid beside what was entered already. */
  private get due() {
    // The optional access covers a call before the form has its state.
    const entered = sumOf(this.state?.entered ?? [], ({ payment }) => toAmount(payment.amount));
    // Kept at 0 or above: if only 20 remain after someone else has paid, 30 entered gives 0 and
    // not -10.
    return Math.max(0, toAmount(this.expense?.getRemainingAmount()) - entered);
  }
  /** What is left after all of it. */
  private get open() {
    // Too much typed gives 0, so fields() has no rest to offer for another way.
    return Math.max(0, this.due - toAmount(this.state?.draft.amount));
  }

  private read({ userId, businessId }: Owner) {
    const client = ConnectionManager.getInstance(ExpensesApi);
    return client.retrieveExpense(userId, businessId, this.props.route.params?.expenseId);
  }

  protected override async fetch(owner: Owner) {
    this.expense = await this.read(owner);
    // The whole remaining amount is filled in, so that paying at once needs no typing; for a part
    // it is lowered by hand.
    return this.begin().copyWith({ amount: this.expense.getRemainingAmount() });
  }

  protected override canSave() {
    // Also true before the expense is known; after that only as long as it can be paid.
    return !this.expense || canPay(this.expense);
  }

  protected override problem(draft: ExpensePayment) {
    if (!draft.paymentType) return texts.expense_payment_way_missing;
    // Measured against due and not against the whole remaining amount, since what was entered
    // counts as well.
    return isTooMuch(draft, this.due) ? texts.expense_payment_too_much : null;
  }

  // Several ways ---------------------------------------------------------------------------------------------------------

  private handleOnPressAnotherWay = () => {
    if (!this.isValidated()) return;
    // The entry takes the present key, and open is read from the present draft, before beginWith()
    // replaces both. With 100 due and 30 typed, the entry holds 30 and the new draft starts with
    // 70.
    const entered = [...this.state.entered, { key: this.key, payment: this.state.draft }];
    this.beginWith(this.begin().copyWith({ amount: this.open }), entered);
  };

  /** It comes back into the fields, in place of the rest that stood there. */
  private handleOnPressEntered = (chosen: Entry) =>
    this.beginWith(
      chosen.payment,
      this.state.entered.filter(entry => entry !== chosen),
    );

  private beginWith(draft: ExpensePayment, entered: readonly Entry[]) {
    // Under the old key the new draft would be dropped from waiting in pay() together with the
    // entry that has the same key.
    this.key = newUuid();
    this.setState({ draft, entered });
  }

  // Saving ---------------------------------------------------------------------------------------------------------------

  /**
   * One after the other, and each once: after a failure those that have counted are gone from here. It may be a try of an
   * earlier visit that has counted; what is open then is still to be paid.
   */
  async save(owner: Owner, draft: ExpensePayment) {
    try {
      await explained(this.pay(owner, draft));
    } catch (failure) {
      // A colleague may have paid it meanwhile.
      const known = await this.read(owner).catch(() => null);
      // If this read fails too, the old expense stays, and the failure thrown is still that of the
      // payment.
      if (known) {
        this.expense = known;
        this.announce();
        this.forceUpdate();
      }
      throw failure;
    }
    // The last transaction of the expense stands for what was saved, or the draft if it lists
    // none.
    return this.expense!.transactions?.at(-1) ?? draft;
  }

  private async pay({ userId, businessId }: Owner, draft: ExpensePayment) {
    const { id } = this.expense!;
    const client = ConnectionManager.getInstance(ExpensesApi);
    // What was entered goes first and the payment in the fields last. It is a copy from the start,
    // because the state changes during the loop.
    let waiting: readonly Entry[] = [...this.state.entered, { key: this.key, payment: draft }];
    while (waiting.length && canPay(this.expense!)) {
      const [{ key, payment }] = waiting;
      // Reckoned against what remains now, since the payment before may have lowered it.
      const sent = withoutChange(payment, this.expense!.getRemainingAmount());
      const { answer, about } = await once(client, `payment of expense ${id}`, { key }, keyed =>
        keyed.recordExpensePayment(userId, businessId, id, sent),
      );
      // The next round asks canPay() and the remaining amount of this answer, so it must be stored
      // before the loop goes on.
      this.expense = answer;
      const isKnown = waiting.some(one => one.key === about?.key);
      // With a and b waiting, a counts and leaves [b], then b counts and leaves nothing. A key
      // that is not among them comes from an earlier try: the loop ends, nothing more is sent, and
      // what was typed stays to be looked at against the new remaining amount.
      waiting = isKnown ? waiting.filter(one => one.key !== about.key) : [];
      // The entry must go when the remaining amount falls, or it would be subtracted twice and
      // sent again at the next try. With 100 remaining and 30 entered, due is 70; after that
      // payment it is 70 less 0, the same. The payment in the fields is not in this list, so its
      // key removes nothing.
      this.setState(({ entered }) => ({ entered: entered.filter(one => one.key !== about?.key) }));
      // With more to come, others hear of this part before the next one is sent.
      if (waiting.length) this.announce();
    }
  }

  protected override announce() {
    // Carries the expense and not the payment that the form edits, so this.expense has to be
    // replaced first.
    EventManager.getInstance().dispatchEvent(EventType.EXPENSE_CHANGED, this.expense!);
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  private renderHead(expense: Expense) {
    // The amount is due, which falls as payments are put aside, before anything is sent. Without a
    // supplier the title is the number alone.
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

  private renderEntered({ currency }: Expense) {
    const { entered } = this.state;
    return (
      entered.length > 0 && (
        <Section title={texts.expense_payment_history}>
          {entered.map(entry => {
            // The amount is shown as it was typed; withoutChange() is applied only when pay()
            // sends it.
            const { paymentType, paymentDate, notes, amount } = entry.payment;
            const { text, icon } = getExpensePaymentTypeAttributes(paymentType);
            return (
              <AmountRow
                key={entry.key}
                id={entry.key}
                icon={icon}
                name={text}
                text={[formatDateYear(paymentDate), notes?.trim()].filter(Boolean).join(' · ')}
                amount={formatAmount(currency, amount)}
                onPress={() => this.handleOnPressEntered(entry)}
                testID="expense-payment-action-entered"
              />
            );
          })}
        </Section>
      )
    );
  }

  fields() {
    const { expense } = this;
    // Nothing can be shown before fetch() has set the expense. One that cannot be paid shows its
    // head alone.
    if (!expense) return null;
    const { draft } = this.state;
    // What withoutChange() takes off is the money to hand back: with 70 due and 100 typed, a cut
    // to 70 gives 30. If it takes off nothing, the difference is 0 and the row is left out.
    const change = toAmount(draft.amount) - toAmount(withoutChange(draft, this.due).amount);
    // Checks the lower bound only; the upper one is up to problem().
    const above = () => (toAmount(draft.amount) > 0 ? rightInput() : wrongInput(texts.expense_payment_amount_invalid));
    return (
      <>
        {this.renderHead(expense)}
        {canPay(expense) && (
          <>
            {this.renderEntered(expense)}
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
                  maxDate={todayInShop()}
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
            {toAmount(draft.amount) > 0 && isDue(this.open) && (
              <View style={[this.theme.mh24, this.theme.mt16]}>
                <ButtonComponent
                  title={texts.expense_payment_rest}
                  inverse
                  onPress={this.handleOnPressAnotherWay}
                  testID="expense-payment-action-rest"
                />
              </View>
            )}
          </>
        )}
      </>
    );
  }
}

export default withAppearance(ExpensePaymentActionView);

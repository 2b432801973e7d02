/*
 * Collects a payment that was made along with an expense, behind a switch that says it was paid
 * already. The parent holds a ref: it calls problem before saving, read to get the payment, and
 * isWhole to learn whether the amount was left untouched. What is typed stays in the state here
 * until then, while a payment known from the bank fills that state at creation and shows as a
 * fixed row. The parent also uses withoutChange, so both treat surplus cash alike.
 */
import { getExpensePaymentTypeAttributes } from '@/foundation/captions/documentAttributes';
import { formatDateYear } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import { todayInShop } from '@/foundation/format/shopDays';
import { expense as expenseTexts } from '@/foundation/texts/expense';
import { textsOf } from '@/foundation/texts/Localization';
import { isDue, toAmount } from '@/models/amounts';
import { ExpensePayment } from '@/models/documents/Expense';
import { ExpensePaymentType } from '@/models/documents/values';
import type { Currency } from '@/models/places/Currency';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import AmountField from '@/ui/controls/AmountField';
import DateField from '@/ui/controls/DateField';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import { ChoiceChips } from '@/ui/lists/ChoiceChips';
import FactRow from '@/ui/lists/FactRow';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import Panel from '@/ui/parts/Panel';
import Section from '@/ui/parts/Section';
import PaymentAccountField from './PaymentAccountField';

const texts = textsOf(expenseTexts);

/** In the order in which people pay bills. */
export const WAYS = [ExpensePaymentType.BANK_TRANSFER, ExpensePaymentType.CARD, ExpensePaymentType.CASH] as const;

interface PaymentSectionProps {
  currency: Currency | null;
  /** What the expense comes to. */
  total: number;
  /** A payment that the bank knows of, which is as it is. */
  known?: Pick<State, 'amount' | 'paymentType' | 'paymentDate'> | null;
  testID: string;
}
interface State {
  paidAlready: boolean;
  /** Null: all of it. */
  amount: number | null;
  /** Chosen by whoever paid: the choice lies below the edge of a phone, and a guess would be recorded unseen. */
  paymentType: ExpensePaymentType | null;
  paymentDate: Date | null;
  financialAccountId: number | null;
  notes: string;
}

/** A surplus in cash came back as change. Any other way takes what is due and no more. */
export const withoutChange = (payment: ExpensePayment, due: number) =>
  payment.paymentType === ExpensePaymentType.CASH
    ? payment.copyWith({ amount: Math.min(toAmount(payment.amount), due) })
    : payment;
/**
 * With 950 due, 1000 in cash is first cut to 950 and leaves 0, so change is no surplus. 1000 by
 * card leaves 50, which goes to isDue.
 */
export const isTooMuch = (payment: ExpensePayment, due: number) =>
  isDue(toAmount(withoutChange(payment, due).amount) - due);

/** What was paid with the bill, for whoever enters it afterwards. */
class PaymentSection extends BaseComponent<PaymentSectionProps, State> {
  /**
   * The known payment is spread last so that it replaces the defaults. This happens once, at
   * creation; a later change of the prop doesn't reach the state.
   */
  override state: State = {
    paidAlready: !!this.props.known,
    amount: null,
    paymentType: null,
    paymentDate: todayInShop(),
    financialAccountId: null,
    notes: '',
    ...this.props.known,
  };

  /** Nothing while it is still to be paid. */
  read(): ExpensePayment | null {
    const { paidAlready, amount, ...payment } = this.state;
    if (!paidAlready) return null;
    // A typed 0 stays 0 and is refused by problem, while null becomes the current total.
    return new ExpensePayment().copyWith({ amount: amount ?? this.props.total, ...payment });
  }

  /** Whether all of it was paid, whatever that is once it is saved. */
  isWhole() {
    return this.state.amount === null;
  }

  /**
   * The way is checked first because it is needed even when all of it was paid. An untouched
   * amount then skips the other checks, as it follows the total.
   */
  problem(): string | null {
    const payment = this.read();
    if (!payment) return null;
    if (!payment.paymentType) return texts.expense_payment_way_missing;
    if (this.isWhole()) return null;
    // Put as a negation so that NaN is refused along with 0 and negative amounts.
    if (!(toAmount(payment.amount) > 0)) return texts.expense_payment_amount_invalid;
    return isTooMuch(payment, this.props.total) ? texts.expense_payment_too_much : null;
  }

  private renderFields() {
    const { currency, total, testID, known } = this.props;
    // One row replaces the fields, since a payment known to the bank isn't edited here. The switch
    // still decides whether read returns it.
    if (known)
      return (
        <Panel>
          <FactRow
            label={[getExpensePaymentTypeAttributes(known.paymentType).text, formatDateYear(known.paymentDate)].join(
              ' · ',
            )}
            value={formatAmount(currency, known.amount)}
          />
        </Panel>
      );
    // Until something is typed, the amount field shows the total and follows it, say from 950 to
    // 1180 when a line is added. A cleared field is stored as 0, because null would mean the full
    // total again.
    const { amount, paymentType, paymentDate, financialAccountId, notes } = this.state;
    return (
      <>
        <ChoiceChips
          choices={WAYS.map(value => ({ value, text: getExpensePaymentTypeAttributes(value).text }))}
          value={paymentType}
          onChange={way => this.setState({ paymentType: way })}
          testID={`${testID}-way`}
        />
        <Panel fields>
          <AmountField
            placeholder={texts.word_amount}
            value={amount ?? total}
            currency={currency}
            onChange={typed => this.setState({ amount: typed ?? 0 })}
            testID={`${testID}-amount`}
          />
          <DateField
            placeholder={texts.expense_payment_date}
            value={paymentDate}
            onChange={day => this.setState({ paymentDate: day })}
            maxDate={todayInShop()}
            testID={`${testID}-date`}
          />
          <PaymentAccountField
            {...{ paymentType, currency }}
            value={financialAccountId}
            onChange={accountId => this.setState({ financialAccountId: accountId })}
            testID={`${testID}-account`}
          />
          <TextInputComponent
            placeholder={texts.expense_payment_notes}
            value={notes}
            onChangeText={typed => this.setState({ notes: typed })}
            multiline
            maxLength={512}
            autoCapitalize="sentences"
            testID={`${testID}-notes`}
          />
        </Panel>
      </>
    );
  }

  override render() {
    // Turning the switch off removes the fields but not their values, which stay in this state and
    // show again when it is turned back on.
    const { paidAlready } = this.state;
    return (
      <>
        <Section title={texts.expense_payment_way}>
          <SwitchRowComponent
            title={texts.expense_paid_already}
            active={paidAlready}
            onChange={() => this.setState({ paidAlready: !paidAlready })}
            testID={`${this.props.testID}-paid`}
          />
        </Section>
        {paidAlready && this.renderFields()}
      </>
    );
  }
}

export default withAppearance(PaymentSection);

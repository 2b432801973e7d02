/*
 * Shows what a refund still owes and, once it is known how the last terminal operation ended, the
 * ways to pay it. The lookup in look runs on mount and again on demand, and its answer in open
 * decides what is drawn: the amount alone while undefined, a row for checking again while an
 * operation is open, the ways to pay when null. Offering a way before that answer could let the
 * same money go out twice. The parent adds further ways as children and hears through onFound when
 * a payment turns up.
 */
import type { ReactNode } from 'react';
import { type OperationEnd, setAsideOperations, settleOperations } from '@/features/transactions/terminalOperation';
import { isRefused } from '@/foundation/attempts';
import { formatAmount } from '@/foundation/format/money';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { refund as refundTexts } from '@/foundation/texts/refund';
import { transactionActs } from '@/foundation/texts/transactions/transactionActs';
import type { OrderRefund } from '@/models/orders/OrderRefund';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import FactRow from '@/ui/lists/FactRow';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import Section from '@/ui/parts/Section';
import { describeRefundFailure } from './refundActs';

const texts = textsOf(refundTexts, transactionActs);

interface PayoutChoiceProps {
  refund: OrderRefund;
  currency: string | null;
  onPressCash: () => void;
  /** Other ways to give the money back. */
  children?: ReactNode;
  /** It turns out that a terminal has paid: the refund at hand is out of date. */
  onFound: () => void;
  testID: string;
}

/** Why less than all may go out of the drawer. */
const describeCash = ({ benefitsDue, creditDue }: OrderRefund) => {
  // Benefits outrank credit: when both are due, only the reason about benefits is given.
  if (benefitsDue) return texts.refund_in_cash_benefits;
  return creditDue ? texts.refund_in_cash_credit : texts.refund_in_cash_text;
};

/** What a terminal was asked to give back and has not told the end of. Undefined until it was looked up. */
type Open = OperationEnd | null | undefined;

/**
 * What a refund still owes, and the ways in which it can be paid. While nobody knows whether a terminal has paid it
 * already, there is none.
 */
class PayoutChoice extends ManagedComponent<PayoutChoiceProps, { open: Open }> {
  /**
   * Undefined and not null, because null already means that nothing is open and would offer the
   * ways to pay before the lookup had answered.
   */
  override state = { open: undefined as Open };

  override componentDidMount() {
    this.look();
  }

  look = async () => {
    // Each lookup takes a new turn, and an answer whose turn has passed is dropped below, so that
    // a slow first lookup cannot overwrite a later one.
    const current = this.turn('look');
    const end = await settleOperations({ orderRefundId: Number(this.props.refund.id) });
    if (!current()) return;
    const isFound = end?.name === 'found';
    // A payment that was found is no longer an open question, so it is stored as null, just as if
    // there had been none. The parent is told afterwards, since the refund in the props is its to
    // replace.
    this.setState({ open: isFound ? null : end });
    if (isFound) this.props.onFound();
  };

  private handleOnPressNothing = async () => {
    // Awaited before looking again; otherwise the new lookup could still meet the operation that
    // is being set aside.
    await setAsideOperations({ orderRefundId: Number(this.props.refund.id) });
    this.look();
  };

  private explain(open: OperationEnd) {
    if (open.name === 'missing') return texts.transaction_missing;
    if (open.name !== 'unsaved') return texts.transaction_unknown;
    // For an unsaved payment the cause matters: a refusal is explained with its reason, any other
    // failure with a general text. Names other than missing and unsaved have already been answered
    // as unknown.
    return isRefused(open.failure)
      ? fillText(texts.transaction_unrecorded, { reason: describeRefundFailure(open.failure) })
      : texts.transaction_unsaved;
  }

  renderOpen(open: OperationEnd) {
    const { testID } = this.props;
    // Only a missing operation can be declared as not paid. In the other cases checking again is
    // the one way on, so nobody can wave aside a payment that may have happened.
    return (
      <Section title={texts.refund_method}>
        <OptionRowComponent
          icon="progress-question"
          title={texts.transaction_check_again}
          subtitle={this.explain(open)}
          onPress={this.look}
          testID={`${testID}-check`}
        />
        {open.name === 'missing' && (
          <OptionRowComponent
            icon="cash-remove"
            title={texts.transaction_missing_no}
            onPress={this.handleOnPressNothing}
            testID={`${testID}-nothing`}
          />
        )}
      </Section>
    );
  }

  renderWays() {
    const { refund, currency, onPressCash, children, testID } = this.props;
    // The part that may go out in cash can be less than the whole debt: 5, say, out of 20. At 0
    // the row is dropped if the parent supplies other ways; without them it stays but cannot be
    // pressed, so that its subtitle tells why and the section is not empty.
    const cash = refund.getOutstandingFor(null);
    return (
      <Section title={texts.refund_method}>
        {(cash > 0 || !children) && (
          <OptionRowComponent
            icon="cash"
            title={fillText(texts.refund_in_cash, { amount: formatAmount(currency, cash) })}
            subtitle={describeCash(refund)}
            onPress={cash > 0 ? onPressCash : undefined}
            testID={`${testID}-cash`}
          />
        )}
        {children}
      </Section>
    );
  }

  override render() {
    const { refund, currency, testID } = this.props;
    const { open } = this.state;
    const outstanding = refund.getOutstanding();
    // With nothing left to pay, the row changes to done and shows the refunded sum, and neither an
    // open operation nor a way to pay is drawn below it.
    const owes = outstanding > 0;
    return (
      <>
        <Section>
          <FactRow
            label={owes ? texts.refund_outstanding : texts.refund_done}
            value={formatAmount(currency, owes ? outstanding : refund.getRefunded())}
            strong
            testID={`${testID}-outstanding`}
          />
        </Section>
        {owes && open !== undefined && (open ? this.renderOpen(open) : this.renderWays())}
      </>
    );
  }
}

export default withAppearance(PayoutChoice);

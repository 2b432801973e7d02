/*
 * Shows the payments of a period as a donut card, with a slice for each way of paying. The
 * breakdown becomes slices of count, caption and color; their sum is the card's figure, and those
 * above zero are drawn.
 */
import { getTransactionTenderAttributes } from '@/foundation/captions/paymentAttributes';
import { getPrettyScheduleSegment } from '@/foundation/format/periods';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { transactionActs } from '@/foundation/texts/transactions/transactionActs';
import { sumOf, toAmount } from '@/models/amounts';
import type { TransactionTenderType } from '@/models/payments/TransactionTender';
import { withAppearance } from '@/ui/base/BaseComponent';
import { CHART_CARD_HEIGHT } from '@/ui/charts/ChartCard';
import DonutCard from '@/ui/charts/DonutCard';
import { RowComponent } from '@/ui/lists/RowComponent';

const texts = textsOf(transactionActs);

interface BreakdownSummaryProps {
  /** How many payments came by each way. */
  breakdown?: readonly { type: TransactionTenderType; count?: number | null }[] | null;
  /**
   * Taken from the formatter's own parameter, so the two cannot drift apart.
   */
  segment: Parameters<typeof getPrettyScheduleSegment>[0];
  /** Leads to the payments themselves. */
  onPress?: () => void;
  testID?: string;
}

/** How many payments a period had, and how they were made. */
class BreakdownSummaryComponent extends RowComponent<BreakdownSummaryProps> {
  getSize() {
    return CHART_CARD_HEIGHT;
  }

  override getKey() {
    // The key does not depend on the props, so two of these cards give the same one.
    return 'payments';
  }

  override render() {
    const { breakdown, segment, onPress, testID } = this.props;
    // A breakdown that is null or not there yet gives no slices instead of failing.
    const slices = (breakdown ?? []).map(({ type, count }) => {
      const { text, color } = getTransactionTenderAttributes(type);
      return { value: toAmount(count), text: `${text} · ${toAmount(count)}`, color };
    });
    // Counts of 3, 0 and 2 give the figure 5 and two slices. Leaving out the empty one does not
    // change the sum.
    return (
      <DonutCard
        figure={String(sumOf(slices, ({ value }) => value))}
        title={fillText(texts.transaction_payments_of, { period: getPrettyScheduleSegment(segment) ?? '' })}
        slices={slices.filter(({ value }) => value > 0)}
        onPress={onPress}
        testID={testID}
      />
    );
  }
}

export default withAppearance(BreakdownSummaryComponent);

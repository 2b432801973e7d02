/*
 * Shows one saved cash count: who counted and for which hours, the difference, how the expected
 * amount came about, the pieces counted and the sales paid in other ways. The count arrives
 * serialized in the route params and is rebuilt from there, so opening the page needs no request
 * of its own. The counting page leads here after a save, and so does the list of counts. The
 * figures are those stored with the count; only the sum for each kind of piece is worked out here.
 */
import { PrinterManager } from '@/features/printing/PrinterManager';
import { formatDateDayHour, getPrettyTimeSpan } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import { inShop } from '@/foundation/format/shopDays';
import { cashCounts } from '@/foundation/texts/cash/cashCounts';
import { textsOf } from '@/foundation/texts/Localization';
import { printer } from '@/foundation/texts/printers/printer';
import { toAmount } from '@/models/amounts';
import type { CashReconciliation, CashReconciliationSerialized } from '@/models/payments/CashReconciliation';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordSummary } from '@/ui/archetypes/RecordSummary';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import IconButton from '@/ui/controls/IconButton';
import FactRow from '@/ui/lists/FactRow';
import Section from '@/ui/parts/Section';
import { CashFacts } from './CashFacts';
import { describeDifference } from './cashCount';

const texts = textsOf(cashCounts, printer);

interface Params {
  cashReconciliationSerialized: CashReconciliationSerialized;
}

/** One count, as it was saved. */
class CashReconciliationSummaryView extends RecordSummary<CashReconciliation, ScreenProps<Params>> {
  about() {
    return {
      name: 'CashReconciliationSummaryView',
      title: texts.cash_count,
      testID: 'cash-reconciliation-summary',
      event: 'CASH_RECONCILIATION_CHANGED',
      key: 'cashReconciliation',
    } as const;
  }

  protected override begin() {
    // Null when the page is opened without a count in its params.
    return this.props.route.params?.cashReconciliationSerialized?.deserialize() ?? null;
  }

  /** A count never changes, and comes whole with its list. */
  async fetch() {
    // Goes back to the route params through begin, so loading again shows the same figures.
    return this.begin()!;
  }

  private print = (count: CashReconciliation) =>
    this.act('CashReconciliationSummaryView/print', () => PrinterManager.getInstance().printCashReconciliation(count));

  /** In sight: tills that print nothing unasked are asked here, right after the count. */
  protected override buttons() {
    const { data } = this.state;
    // Without data there is nothing to hand to the printer, so the button waits for it.
    return (
      data && (
        <IconButton
          icon="printer-outline"
          label={texts.word_print}
          onPress={() => this.print(data)}
          testID="cash-reconciliation-summary-print"
        />
      )
    );
  }

  renderResult(count: CashReconciliation) {
    const { reconciliationStartDate, reconciliationEndDate, createdAt, currency, cashierReviewedTotal, userName } =
      count;
    const team = ApplicationManager.getInstance().getTeamUsers();
    // Compared with false itself, so a count that lacks the flag gets no row. Nor does one whose
    // person is not in the team list, since find then gives undefined.
    const collector = count.allBusiness === false && team.find(({ id }) => id === count.focusProfessionalId);
    return (
      <Section>
        {userName && <FactRow label={texts.cash_counted_by} value={userName} />}
        {collector && <FactRow label={texts.cash_whose} value={collector.getDisplayName()} />}
        <FactRow
          label={texts.cash_period}
          value={getPrettyTimeSpan(inShop(reconciliationStartDate), inShop(reconciliationEndDate))}
        />
        <FactRow label={texts.word_date} value={formatDateDayHour(inShop(createdAt))} />
        <FactRow
          label={texts.printer_cash_counted}
          value={formatAmount(currency, toAmount(cashierReviewedTotal))}
          strong
          testID="cash-reconciliation-summary-counted"
        />
        <FactRow
          label={texts.printer_cash_difference}
          value={describeDifference(count)}
          testID="cash-reconciliation-summary-difference"
        />
      </Section>
    );
  }

  renderPieces({ currency, cashierReviewedDetails }: CashReconciliation) {
    // Copied first because sort works in place and would reorder the details inside the count,
    // which print also hands on. Missing details become an empty list, and the smallest value
    // comes first: 0.5, then 1, then 20.
    const pieces = [...(cashierReviewedDetails ?? [])].sort((one, other) => one.value - other.value);
    if (!pieces.length) return null;
    // Each sum is worked out in whole hundredths to keep floating-point noise out: 0.1 * 3 gives
    // 0.30000000000000004, while 10 * 3 / 100 gives 0.3. This relies on values having no more than
    // two decimals.
    return (
      <Section title={texts.printer_cash_counted}>
        {pieces.map(({ denominationId, value, quantity }) => (
          <FactRow
            key={denominationId}
            label={`${quantity} × ${formatAmount(currency, value)}`}
            value={formatAmount(currency, (Math.round(value * 100) * quantity) / 100)}
          />
        ))}
      </Section>
    );
  }

  renderOtherWays(count: CashReconciliation) {
    const { currency, salesCardAmount, salesTransferAmount, salesCreditAmount, salesTotal } = count;
    // Card, transfer and net sales keep their rows even without an amount, hence toAmount for
    // null. Sales on credit appear only when there are some, so that figure is a number by then.
    return (
      <Section title={texts.cash_other_ways}>
        <FactRow label={texts.word_card} value={formatAmount(currency, toAmount(salesCardAmount))} />
        <FactRow label={texts.word_transfer} value={formatAmount(currency, toAmount(salesTransferAmount))} />
        {!!salesCreditAmount && (
          <FactRow label={texts.cash_on_credit} value={formatAmount(currency, salesCreditAmount)} />
        )}
        <FactRow label={texts.cash_net_sales} value={formatAmount(currency, toAmount(salesTotal))} strong />
      </Section>
    );
  }

  sections(count: CashReconciliation) {
    // CashFacts gets the count without addUp, so the expected total is the saved one and is not
    // worked out again. The body for the pieces is null when none were recorded.
    return [
      { side: true, body: this.renderResult(count) },
      { body: <CashFacts count={count} title={texts.cash_should_be} /> },
      { body: this.renderPieces(count) },
      { body: this.renderOtherWays(count) },
    ];
  }
}

export default withAppearance(CashReconciliationSummaryView);

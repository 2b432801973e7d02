/*
 * Shows a batch as a card with two parts: its number, status, terminal, time span and main figure,
 * then a list of labelled counts and amounts. On a wide screen the parts stand side by side,
 * otherwise one below the other, and that same flag also decides which sales figures are shown.
 * Every amount goes through one helper, which settles the currency and the sign for an unknown
 * value.
 */
import { Text, View } from 'react-native';
import { getBatchTransactionStatusAttributes } from '@/foundation/captions/paymentAttributes';
import { formatDateDayHour } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import { inShop } from '@/foundation/format/shopDays';
import type { Palette } from '@/foundation/palette';
import { batch as batchTexts } from '@/foundation/texts/batches/batch';
import { batchRecords } from '@/foundation/texts/batches/batchRecords';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { toAmount } from '@/models/amounts';
import type { BatchTransaction } from '@/models/payments/BatchTransaction';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme } from '@/ui/base/theme';
import { FitText } from '@/ui/parts/FitText';
import StatusBadge from '@/ui/parts/StatusBadge';

const texts = textsOf(batchTexts, batchRecords);

/** What paying by card has cost the customers more, and what the bank will pay in. */
export interface BatchFees {
  /**
   * Null means unknown: the line stays and shows a dash.
   */
  cashDiscount: number | null;
  deposit: number | null;
}

interface BatchCardProps {
  batch: BatchTransaction;
  /**
   * Left out or null, both fee lines disappear, unlike single null values inside it, which keep
   * their line.
   */
  fees?: BatchFees | null;
}

/**
 * The wide style is applied after the container, so its gap of 48 replaces 16; there it separates
 * two parts of equal width instead of stacked ones.
 */
const styles = (colors: Palette) => ({
  container: {
    ...theme(colors).elevation2,
    gap: 16,
    margin: 24,
    padding: 16,
    backgroundColor: colors.secondaryContent,
    borderWidth: 1,
    borderColor: colors.borderContent,
    borderRadius: 8,
  },
  wide: { flexDirection: 'row', gap: 48 },
  part: { flex: 1 },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 16 },
  title: { flexShrink: 1, fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText },
  quiet: { marginTop: 4, fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  figure: { marginTop: 12, fontFamily: FontFamily.bold, fontSize: 36, color: colors.primaryText },
  line: { minHeight: 30 },
  label: { flexShrink: 1, fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  value: { fontFamily: FontFamily.medium, fontSize: 15, color: colors.primaryText },
});

const NONE = '—';

/** What a batch holds. The table of a sideways tablet counts what is left of it, a phone what was sold. */
class BatchCard extends BaseComponent<BatchCardProps> {
  /**
   * Only null becomes the dash; an amount of 0 is formatted as money, so nothing taken and not
   * known stay distinct. A batch without a currency is shown in that of the application.
   */
  private money(amount: number | null) {
    const currency = this.props.batch.currency ?? ApplicationManager.getInstance().getCurrency();
    return amount === null ? NONE : formatAmount(currency, toAmount(amount));
  }

  /**
   * The label doubles as the React key, so no two lines of the card may carry the same one.
   */
  renderLine(label: string, value: string) {
    return (
      <View key={label} style={[this.styles.row, this.styles.line]}>
        <Text style={this.styles.label}>{label}</Text>
        <Text style={this.styles.value}>{value}</Text>
      </View>
    );
  }

  renderTitle() {
    // The amounts are what remains of the batch once the named fields are taken out; the main
    // figure below picks from them.
    const { sequenceNumber, status, openedAt, closedAt, processorTerminal, terminalId, ...amounts } = this.props.batch;
    const { text, color } = getBatchTransactionStatusAttributes(status);
    // An empty terminal name counts as none, and the general word with the id, or with a dash for
    // a missing id, takes its place.
    const terminal = processorTerminal?.name || `${texts.batch_terminal} ${terminalId ?? NONE}`;
    // A batch with only an opening moment shows that one without a separator, and one with neither
    // moment shows the dash. The figure and the caption under it test the same flag, so they have
    // to be changed as a pair: net amount with the grand total, gross sales with the sales
    // caption.
    return (
      <View style={this.wide && this.styles.part}>
        <View style={this.styles.row}>
          <Text style={this.styles.title} accessibilityRole="header">
            {fillText(texts.batch_number, { number: String(sequenceNumber ?? NONE) })}
          </Text>
          <StatusBadge text={text} color={color} />
        </View>
        <Text style={this.styles.quiet}>{terminal}</Text>
        <Text style={this.styles.quiet}>
          {[openedAt, closedAt]
            .filter(Boolean)
            .map(moment => formatDateDayHour(inShop(moment)))
            .join(' – ') || NONE}
        </Text>
        <FitText style={this.styles.figure} testID="batch-total">
          {this.money(this.wide ? amounts.netAmount : amounts.grossSalesAmount)}
        </FitText>
        <Text style={this.styles.quiet}>{this.wide ? texts.batch_field_grand_total : texts.batch_chart_sales}</Text>
      </View>
    );
  }

  renderLines() {
    const { batch, fees } = this.props;
    const { salesCount, voidCount, refundCount } = batch;
    // With 12 sales and 2 voids a wide screen counts 10 and a phone 12, in keeping with the net
    // and gross figures of the title.
    const sales = this.wide ? toAmount(salesCount) - toAmount(voidCount) : salesCount;
    // Puts the count into the label, since the value at the end of these lines is the amount; an
    // unknown count reads as a dash within the text.
    const counted = (text: string, count: number | null) => fillText(text, { count: String(count ?? NONE) });
    const lines: [string, string][] = [
      [texts.batch_sales, String(sales ?? NONE)],
      [counted(texts.batch_voids, voidCount), this.money(batch.voidAmount)],
      [counted(texts.batch_refunds, refundCount), this.money(batch.refundAmount)],
      [texts.batch_field_subtotal, this.money(batch.subtotalAmount)],
      [texts.batch_field_tax, this.money(batch.taxAmount)],
      [texts.batch_field_tip, this.money(batch.tipAmount)],
    ];
    // Pushed after the fixed lines, so the fees come below the tip.
    if (fees)
      lines.push(
        [texts.batch_card_fee, this.money(fees.cashDiscount)],
        [texts.batch_deposit, this.money(fees.deposit)],
      );
    // Each pair is spread into label and value, so their order in the lists above matters.
    return <View style={this.wide && this.styles.part}>{lines.map(line => this.renderLine(...line))}</View>;
  }

  override render() {
    return (
      <View style={[this.styles.container, this.wide && this.styles.wide]} testID="batch-card">
        {this.renderTitle()}
        {this.renderLines()}
      </View>
    );
  }
}

export default withAppearance(BatchCard, styles);

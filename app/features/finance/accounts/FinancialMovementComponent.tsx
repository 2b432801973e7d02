/*
 * Draws one movement of a financial account as a row: an icon for its kind, a block of texts and a
 * signed amount. Module functions turn the movement into strings, and the class lays them out on
 * one line when wide or stacked when narrow. The row's height is worked out from the same transfer
 * text that is drawn, so the two have to change together. The wording of a movement is exported as
 * well, because the detail form shows it for booked lines.
 */
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import { formatDateDayHour, formatDateHour, formatOrderDate } from '@/foundation/format/dates';
import { inShop } from '@/foundation/format/shopDays';
import type { Palette } from '@/foundation/palette';
import { financial } from '@/foundation/texts/financial';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { type FinancialMovement, MovementKind } from '@/models/finance/FinancialMovement';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { goodColor } from '@/ui/base/theme';
import { Touchable } from '@/ui/controls/Touchable';
import { heightOfRow, RowComponent } from '@/ui/lists/RowComponent';
import { Icon } from '@/ui/parts/Icon';
import { signedAmount } from './describeAccount';

const texts = textsOf(financial);

interface FinancialMovementProps {
  line: FinancialMovement;
  /**
   * Used when the line carries no currency of its own.
   */
  currency: string | null;
  /** Striped, where rows have no lines between them. */
  zebra?: boolean;
  /**
   * Without it the row still draws, and a press does nothing.
   */
  onPress?: (line: FinancialMovement) => void;
  /**
   * Applied last, so it wins over the row's own styles, its height included.
   */
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/**
 * The row has no height here, because render adds the one that belongs to its content.
 */
const styles = (colors: Palette) => ({
  row: { flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: 24 },
  row_zebra: { backgroundColor: colors.secondaryContent },
  mark: {
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.primaryContent,
    borderRadius: 20,
  },
  texts: { flex: 1 },
  texts_wide: { flexDirection: 'row', alignItems: 'center', gap: 16 },
  name: { fontFamily: FontFamily.bold, fontSize: 16, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  transfer: { color: colors.secondaryAccent },
  cell: { flex: 1 },
  amount: { minWidth: 96, fontFamily: FontFamily.bold, fontSize: 16, textAlign: 'right', color: colors.primaryText },
  incoming: { color: goodColor(colors) },
});

const icons: Record<string, string> = {
  [MovementKind.TRANSFER]: 'bank-transfer',
  [MovementKind.INCOME]: 'arrow-bottom-left',
  [MovementKind.EXPENSE]: 'arrow-top-right',
};

/** What it was, in the words of whoever has entered it, or as the system calls it. */
export function describeMovement(line: FinancialMovement): string {
  // The first match wins: a description, then a payout, then the kind. A payout described as
  // "March" reads "March", and without that text its direction decides between sales and payout.
  const kind = line.getKind();
  if (line.description) return line.description;
  if (line.payoutId) return line.isIncoming() ? texts.financial_kind_sales : texts.financial_kind_payout;
  if (kind === MovementKind.TRANSFER) return texts.financial_kind_transfer;
  // Whatever is neither a transfer nor income ends up as an expense here.
  return kind === MovementKind.INCOME ? texts.financial_kind_income : texts.financial_kind_expense;
}

/**
 * An empty string means that this is no transfer. Both getSize and renderTexts rely on that to
 * decide whether a narrow row has a third line.
 */
function describeTransfer(line: FinancialMovement): string {
  if (line.getKind() !== MovementKind.TRANSFER) return '';
  // A name of nothing but spaces counts as missing, and the plain word for a transfer takes its
  // place.
  const name = line.counterAccountName?.trim();
  if (!name) return texts.financial_kind_transfer;
  return fillText(line.isIncoming() ? texts.financial_transfer_in : texts.financial_transfer_out, { name });
}

/** The whole date where there is room for it. */
function describeWhen({ transactionDate, status }: FinancialMovement, isWide = true): string {
  // Without a usable date nothing is shown, not even that the movement is pending.
  const date = inShop(transactionDate);
  if (!date) return '';
  const at = isWide ? `${formatOrderDate(date)}  ${formatDateHour(date)}` : formatDateDayHour(date);
  return status === 'pending' ? `${at} · ${texts.financial_status_pending}` : at;
}

/** Money that came to an account or left it. */
class FinancialMovementComponent extends RowComponent<FinancialMovementProps> {
  /**
   * A narrow row needs 84 for three lines of text and 72 for two. Wide rows put the texts side by
   * side, so 60 is enough with or without a transfer.
   */
  getSize() {
    return this.wide ? 60 : describeTransfer(this.props.line) ? 84 : 72;
  }

  override getKey() {
    return String(this.props.line.id);
  }

  private renderTexts() {
    const { line } = this.props;
    const transfer = describeTransfer(line);
    const { cell, name, text, transfer: accent } = this.styles;
    // Either the cell style or false, which React Native skips in a style array. Wide texts thus
    // share the width equally, while narrow ones keep their natural size.
    const wide = this.wide && cell;
    return (
      <View style={[this.styles.texts, this.wide && this.styles.texts_wide]}>
        <Text style={[name, wide]} numberOfLines={1}>
          {describeMovement(line)}
        </Text>
        {this.wide && (
          <Text style={[text, accent, wide]} numberOfLines={1}>
            {transfer}
          </Text>
        )}
        <Text style={[text, wide]} numberOfLines={1}>
          {describeWhen(line, this.wide)}
        </Text>
        {!this.wide && !!transfer && (
          <Text style={[text, accent]} numberOfLines={1}>
            {transfer}
          </Text>
        )}
      </View>
    );
  }

  override render() {
    const { line, currency, zebra, onPress, style, testID } = this.props;
    // The direction gives the sign: 25 stays 25 when incoming and becomes -25 otherwise. A missing
    // amount counts as zero.
    const amount = line.isIncoming() ? (line.amount ?? 0) : -(line.amount ?? 0);
    return (
      <Touchable
        style={[this.styles.row, zebra && this.styles.row_zebra, { height: heightOfRow(this) }, style]}
        onPress={() => onPress?.(line)}
        testID={testID}
      >
        <View style={this.styles.mark}>
          <Icon name={icons[line.getKind()]} size={22} color={this.colors.secondaryAccent} />
        </View>
        {this.renderTexts()}
        <Text style={[this.styles.amount, line.isIncoming() && this.styles.incoming]}>
          {signedAmount(line.currency ?? currency, amount)}
        </Text>
      </Touchable>
    );
  }
}

export default withAppearance(FinancialMovementComponent, styles);

/*
 * Draws one bank transaction as a list row: its name, a badge for how far it is reconciled, its
 * date and its amount. Wording, badge and sign come from the describeBank helpers, so the row
 * decides little beyond layout and colour. The same line object goes back to the caller on a
 * press.
 */
import { Text, View } from 'react-native';
import { getPrettyDateSmallDayMonth } from '@/foundation/format/dates';
import type { Palette } from '@/foundation/palette';
import { type DizizovBankTransaction, reconciliationBadgeFor } from '@/models/finance/bankRecords';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { goodColor } from '@/ui/base/theme';
import { Touchable } from '@/ui/controls/Touchable';
import { heightOfRow, RowComponent } from '@/ui/lists/RowComponent';
import StatusBadge from '@/ui/parts/StatusBadge';
import { describeBadge, nameOfLine, signedMoney } from './describeBank';

interface BankLineRowProps {
  /**
   * Handed back unchanged through onPress, so the caller needs no lookup by id.
   */
  line: DizizovBankTransaction;
  onPress: (line: DizizovBankTransaction) => void;
}

/**
 * The texts take the free width, which keeps the amount at the right edge and lets long names be
 * cut off.
 */
const styles = (colors: Palette) => ({
  row: { flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: 24 },
  texts: { flex: 1 },
  name: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  second: { flexDirection: 'row', alignItems: 'center', gap: 8, marginTop: 2 },
  text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  amount: { fontFamily: FontFamily.bold, fontSize: 18, color: colors.primaryText },
  incoming: { color: goodColor(colors) },
});

/** A line of the bank, and whether it is known what it has paid. */
class BankLineRow extends RowComponent<BankLineRowProps> {
  /**
   * Fixed, because the name and the line below it are each held to a single line whatever their
   * length.
   */
  getSize() {
    return 72;
  }
  /**
   * Built from the line's id, which must therefore differ between the lines of one list.
   */
  override getKey() {
    return String(this.props.line.id);
  }

  /**
   * The height comes through heightOfRow rather than straight from getSize. Incoming money, with
   * the direction 'credit', gets the good colour, and other directions keep the primary text
   * colour.
   */
  override render() {
    const { line, onPress } = this.props;
    return (
      <Touchable
        style={[this.styles.row, { height: heightOfRow(this) }]}
        onPress={() => onPress(line)}
        testID={`dizizov-transaction-${line.id}`}
      >
        <View style={this.styles.texts}>
          <Text style={this.styles.name} numberOfLines={1}>
            {nameOfLine(line)}
          </Text>
          <View style={this.styles.second}>
            <StatusBadge {...describeBadge(reconciliationBadgeFor(line), this.colors)} />
            <Text style={this.styles.text} numberOfLines={1}>
              {getPrettyDateSmallDayMonth(line.transactionDate)}
            </Text>
          </View>
        </View>
        <Text style={[this.styles.amount, line.direction === 'credit' && this.styles.incoming]}>
          {signedMoney(line)}
        </Text>
      </Touchable>
    );
  }
}

export default withAppearance(BankLineRow, styles);

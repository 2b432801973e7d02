/*
 * Draws one transaction as a list row, with its tenders and date on one side and its amount over a
 * status badge on the other. `render` takes the badge from `getState` and reads the rest from the
 * transaction itself. Money that went back is shown negative, so a refund stored as 12.50 appears
 * as -12.50, and an undone transaction has its amount struck through.
 */
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import { getTransactionStateAttributes, getTransactionTypeAttributes } from '@/foundation/captions/paymentAttributes';
import { formatOrderDateWithHour } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import { inShop } from '@/foundation/format/shopDays';
import type { Palette } from '@/foundation/palette';
import { type Transaction, TransactionStatus } from '@/models/payments/Transaction';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { LitePalette } from '@/ui/base/LitePalette';
import { Touchable } from '@/ui/controls/Touchable';
import { RowComponent } from '@/ui/lists/RowComponent';
import { Icon } from '@/ui/parts/Icon';
import StatusBadge from '@/ui/parts/StatusBadge';
import TransactionProtectionBadgeComponent from './TransactionProtectionBadgeComponent';

interface TransactionCellProps {
  transaction: Transaction;
  /**
   * Without it the row is disabled and shows no chevron.
   */
  onPress?: (transaction: Transaction) => void;
  /**
   * Changes the fonts and colours of title and amount alone; the date line and the layout stay the
   * same.
   */
  lite?: boolean;
  /** False where its host keeps the distance from the sides. */
  horizontalPadding?: boolean;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

const styles = (colors: Palette) => ({
  container: { minHeight: 84, flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 24 },
  flush: { paddingHorizontal: 0 },
  texts: { flex: 1, gap: 2 },
  title: { fontFamily: FontFamily.medium, fontSize: 16, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
  end: { alignItems: 'flex-end', gap: 4 },
  amount: { fontFamily: FontFamily.bold, fontSize: 16, color: colors.primaryText },
  undone: { color: colors.secondaryText, textDecorationLine: 'line-through' },
  title_lite: { fontFamily: LitePalette.fontBold, color: LitePalette.ink },
  amount_lite: { fontFamily: LitePalette.fontBlack, color: LitePalette.title },
});

/** One payment of an order, or what was later done with it. */
class OrderTransactionCellComponent extends RowComponent<TransactionCellProps> {
  /**
   * Repeats the `minHeight` of `container`, so a change to one needs the same change to the other.
   */
  getSize() {
    return 84;
  }

  /**
   * Chooses between two captions for the badge. A refund that stands takes the caption of its type
   * even if its state has one, while an undone refund or an ordinary payment takes that of its
   * state. A failed transaction whose state has no caption asks with null, so it is not labelled
   * as the payment it never became.
   */
  private getState() {
    const { transaction } = this.props;
    const { status, state, type } = transaction;
    const { text, color } = getTransactionStateAttributes(state);
    // Of money that went back, that says more than where it stands at the processor.
    return text && (!transaction.isMoneyBack() || transaction.isUndone())
      ? { text, color }
      : getTransactionTypeAttributes(status === TransactionStatus.FAILED ? null : type);
  }

  override render() {
    // Left out, `horizontalPadding` counts as true. The order in the style array matters: `flush`
    // has to follow `container` to remove its side padding, and the host's `style` comes last and
    // overrides both.
    const { transaction, onPress, lite, horizontalPadding = true, style, testID } = this.props;
    const { currency, amount, createdAt, type } = transaction;
    const { text, color } = this.getState();
    return (
      <Touchable
        style={[this.styles.container, !horizontalPadding && this.styles.flush, style]}
        disabled={!onPress}
        onPress={() => onPress?.(transaction)}
        testID={testID}
      >
        <View style={this.styles.texts}>
          <Text style={[this.styles.title, lite && this.styles.title_lite]} numberOfLines={2}>
            {transaction.describeTenders() || getTransactionTypeAttributes(type).text}
          </Text>
          <Text style={this.styles.text} numberOfLines={1}>
            {formatOrderDateWithHour(inShop(createdAt))}
          </Text>
        </View>
        {transaction.isCancellationProtected() && <TransactionProtectionBadgeComponent />}
        <View style={this.styles.end}>
          <Text
            style={[this.styles.amount, lite && this.styles.amount_lite, transaction.isUndone() && this.styles.undone]}
          >
            {formatAmount(currency, transaction.isMoneyBack() ? -Number(amount) : amount)}
          </Text>
          {!!text && <StatusBadge text={text} color={color} />}
        </View>
        {onPress && <Icon name="chevron-right" color={this.colors.iconMuted} />}
      </Touchable>
    );
  }
}

export default withAppearance(OrderTransactionCellComponent, styles);

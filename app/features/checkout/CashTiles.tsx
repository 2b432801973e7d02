/*
 * Offers cash sums as tiles: the exact due, some likely sums, and a way to enter another one. It
 * holds no state and takes no money itself; a press only calls the matching callback. The exact,
 * likely and other tiles pass through renderTile, which gives them the same frame, label and test
 * ID pattern and leaves the content to the caller.
 */
import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import { formatAmount } from '@/foundation/format/money';
import { textsOf } from '@/foundation/texts/Localization';
import { payment } from '@/foundation/texts/payments/payment';
import { transaction } from '@/foundation/texts/transactions/transaction';
import type { Currency } from '@/models/places/Currency';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { Touchable } from '@/ui/controls/Touchable';
import { FitText } from '@/ui/parts/FitText';
import { Icon } from '@/ui/parts/Icon';
import styles from './CashTiles.styles';

const texts = textsOf(payment, transaction);

interface CashTilesProps {
  currency: Currency | null;
  /**
   * Shown on the exact tile and not passed to onPressExact, so the parent has to know the sum
   * itself.
   */
  due: number;
  /** Round sums that the customer may hand over. */
  likely: readonly number[];
  /** Left out where nobody may take the sum as given without counting it. */
  onPressExact?: () => void;
  /**
   * Gets the sum of the pressed tile, unlike the other two callbacks, which get nothing.
   */
  onPressLikely: (amount: number) => void;
  onPressOther: () => void;
  testIDPrefix: string;
}

/** Cash with a single press: what is due, or the note that lies on the counter. */
class CashTiles extends BaseComponent<CashTilesProps> {
  /**
   * The name is both the React key and the end of the test ID, so it must be unique among the
   * tiles: "exact", "1", "2" and so on, and "other" cannot clash. The title is what screen readers
   * hear after the word for cash, as the content may be more than plain text.
   */
  private renderTile(name: string, title: string, onPress: () => void, content: ReactNode, isMain = false) {
    return (
      <Touchable
        key={name}
        style={[this.styles.tile, isMain && this.styles.tile_exact]}
        accessibilityLabel={`${texts.transaction_tender_cash}: ${title}`}
        onPress={onPress}
        testID={`${this.props.testIDPrefix}-cash-${name}`}
      >
        {content}
      </Touchable>
    );
  }

  /**
   * Takes the callback as an argument because the caller has already checked that it is there; the
   * prop itself may be undefined.
   */
  private renderExact(onPress: () => void) {
    const exact = formatAmount(this.props.currency, this.props.due);
    const content = (
      <>
        <Text style={[this.styles.small_text, this.styles.on_colour_text]}>{texts.payment_exact}</Text>
        <FitText style={[this.styles.amount_text, this.styles.on_colour_text]}>{exact}</FitText>
      </>
    );
    // The spoken title joins the caption and the sum, which stand in two separate texts on the
    // tile. The last argument gives it the filled look of the main tile.
    return this.renderTile('exact', `${texts.payment_exact} ${exact}`, onPress, content, true);
  }

  override render() {
    const { currency, likely, onPressExact, onPressLikely, onPressOther } = this.props;
    const other = texts.payment_other_amount;
    const otherContent = (
      <>
        <Icon name="dialpad" size={22} color={this.colors.iconSecondary} />
        <FitText style={this.styles.small_text}>{other}</FitText>
      </>
    );
    return (
      <View style={this.styles.grid}>
        <Text style={this.styles.title_text} accessibilityRole="header">
          {texts.transaction_tender_cash}
        </Text>
        {onPressExact && this.renderExact(onPressExact)}
        {likely.map((amount, place) => {
          // Serves as the visible text and as the spoken title.
          const title = formatAmount(currency, amount);
          const content = <FitText style={this.styles.amount_text}>{title}</FitText>;
          // Named by place, counted from 1, and not by sum, so the test IDs stay the same whatever
          // is due: with the prefix "offline" the first is "offline-cash-1".
          return this.renderTile(String(place + 1), title, () => onPressLikely(amount), content);
        })}
        {this.renderTile('other', other, onPressOther, otherContent)}
      </View>
    );
  }
}

export default withAppearance(CashTiles, styles);

/*
 * Shows one open share with the amount to be paid of it now and, while it is open, a field to
 * change that amount. The row keeps no state: amount and isOpen come in as props, and presses and
 * typed amounts go out with the share's id. The parent's new state then comes back as props, so
 * the heading, the field and the warning show the same number.
 */
import { Text, View } from 'react-native';
import type { PayoutOpenTransfer } from '@/api/finance';
import { formatAmount } from '@/foundation/format/money';
import type { Palette } from '@/foundation/palette';
import { financial } from '@/foundation/texts/financial';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { warningColor } from '@/ui/base/theme';
import AmountField from '@/ui/controls/AmountField';
import AmountRow from '@/ui/lists/AmountRow';

const texts = textsOf(financial);

interface OpenShareRowProps {
  transfer: PayoutOpenTransfer;
  name: string;
  text: string;
  /** What is paid of it now. */
  amount: number;
  /** Somebody pays only a part. */
  isOpen: boolean;
  onPress: (id: number) => void;
  /**
   * Null is passed on as it comes from the field; the settling view counts it as 0.
   */
  onChange: (id: number, amount: number | null) => void;
}

const styles = (colors: Palette) => ({
  wrong: { marginTop: 4, fontFamily: FontFamily.regular, fontSize: 14, color: warningColor(colors) },
});

/** One share that is still to be paid; a press opens the field for a part of it. */
class OpenShareRow extends BasePureComponent<OpenShareRowProps> {
  override render() {
    const { transfer, name, text, amount, isOpen, onPress, onChange } = this.props;
    const { id, currency, remainder } = transfer;
    // With a remainder of 12, an amount of 12 is fine and 12.5 brings up the warning. This only
    // informs: the typed amount is still passed on, and the settling view makes the same
    // comparison before it sends anything.
    const isTooMuch = amount > Number(remainder);
    return (
      <>
        <AmountRow
          id={id}
          name={name}
          text={text}
          amount={formatAmount(currency, amount)}
          onPress={() => onPress(id)}
          testID="financial-payout-settle-transfer"
        />
        {isOpen && (
          <View style={[this.theme.ph24, this.theme.pb24]}>
            <AmountField
              value={amount}
              currency={currency}
              placeholder={fillText(texts.financial_payout_of, { amount: formatAmount(currency, remainder) })}
              onChange={typed => onChange(id, typed)}
              autoFocus
              testID="financial-payout-settle-input"
            />
            {isTooMuch && (
              <Text style={this.styles.wrong} role="alert">
                {fillText(texts.financial_payout_too_much, { amount: formatAmount(currency, remainder) })}
              </Text>
            )}
          </View>
        )}
      </>
    );
  }
}

export default withAppearance(OpenShareRow, styles);

/*
 * Lists the sums that payers have chosen for an order, then what is still left and a row for
 * adding another sum. The amounts and the remainder come from the parent, and presses go back to
 * it through onPress and onRemove, so nothing is kept here. Both prices are written by the same
 * method, for chosen sums and remainder alike.
 */
import { View } from 'react-native';
import { getTransactionTenderAttributes } from '@/foundation/captions/paymentAttributes';
import { formatAmount } from '@/foundation/format/money';
import type { Palette } from '@/foundation/palette';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { orderSplit } from '@/foundation/texts/orders/orderSplit';
import { transaction } from '@/foundation/texts/transactions/transaction';
import { TransactionTenderType } from '@/models/payments/TransactionTender';
import type { Currency } from '@/models/places/Currency';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import IconButton from '@/ui/controls/IconButton';
import FactRow from '@/ui/lists/FactRow';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import Section from '@/ui/parts/Section';
import type { CustomAmount } from './splitBills';

const texts = textsOf(orderSplit, transaction);
/**
 * Used only to look up an icon: CASH for a sum chosen as cash, PRESENT for any other.
 */
const { CASH, PRESENT } = TransactionTenderType;

interface AmountCardsProps {
  amounts: readonly CustomAmount[];
  /** What nobody has taken yet. */
  remainder: Pick<CustomAmount, 'cardAmount' | 'cashAmount'> | null;
  /** Cash and card pay different prices. */
  hasTwoPrices: boolean;
  currency: Currency | null;
  /**
   * An amount asks to edit that one, null asks for a new one.
   */
  onPress: (amount: CustomAmount | null) => void;
  /**
   * Takes the id and not the place, because places shift when a sum before it is removed.
   */
  onRemove: (id: string) => void;
}

/**
 * The palette is not needed, but the styles are handed over as a function of it, as in the other
 * components.
 */
const styles = (_colors: Palette) => ({
  row: { flexDirection: 'row', alignItems: 'center', paddingRight: 12 },
});

/** The sums that payers have chosen, and what is left. */
class AmountCards extends BaseComponent<AmountCardsProps> {
  /**
   * With one price the card sum stands alone. With two, the cash sum follows it after a dot, so a
   * payer sees both before choosing.
   */
  private say({ cardAmount, cashAmount }: Pick<CustomAmount, 'cardAmount' | 'cashAmount'>) {
    const { hasTwoPrices, currency } = this.props;
    const card = formatAmount(currency, cardAmount);
    return hasTwoPrices ? `${card} · ${texts.transaction_tender_cash} ${formatAmount(currency, cashAmount)}` : card;
  }

  /**
   * The number comes from the place in the list: after the first of three is removed, the former
   * second is called 1. The key is the id, so React still knows the row. The label also goes into
   * the names of both buttons, which tells a screen reader which sum they act on.
   */
  private renderAmount = (amount: CustomAmount, place: number) => {
    const { hasTwoPrices, onPress, onRemove } = this.props;
    const label = fillText(texts.order_split_bill, { x: place + 1 });
    // The icon says how this payer chose her sum. It is shown only where cash and card differ in
    // price, since otherwise the choice makes no difference.
    const { icon } = getTransactionTenderAttributes(amount.chip === 'cash' ? CASH : PRESENT);
    return (
      <View key={amount.id} style={this.styles.row}>
        <View style={this.theme.flex_1}>
          <FactRow label={label} value={this.say(amount)} icon={hasTwoPrices ? icon : undefined} strong />
        </View>
        <IconButton
          icon="pencil-outline"
          label={`${texts.word_edit}: ${label}`}
          onPress={() => onPress(amount)}
          testID="order-split-control-10"
        />
        <IconButton
          icon="delete-outline"
          label={`${texts.word_remove}: ${label}`}
          onPress={() => onRemove(amount.id)}
          testID="order-split-control-11"
        />
      </View>
    );
  };

  /**
   * A null remainder means that everything is taken. Then the row for adding goes as well, because
   * there is nothing left to give to another payer.
   */
  override render() {
    const { amounts, remainder, onPress } = this.props;
    return (
      <Section>
        {amounts.map(this.renderAmount)}
        {remainder && <FactRow label={texts.order_split_remainder} value={this.say(remainder)} strong />}
        {remainder && (
          <OptionRowComponent
            icon="plus"
            title={texts.order_split_amount_add}
            onPress={() => onPress(null)}
            testID="order-split-control-12"
          />
        )}
      </Section>
    );
  }
}

export default withAppearance(AmountCards, styles);

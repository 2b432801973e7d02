/*
 * Shows sums of tips and commissions at the top and a list of single shares below. The sums come
 * from totalsOf and cover all the shares passed in, while the list stops after MOST, so with 45
 * shares the rows needn't add up to the total shown. The component relies on the order it is given
 * and does not sort.
 */
import { Text } from 'react-native';
import { formatDateDayHour } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import { formatOrderDisplayLabel } from '@/foundation/format/names';
import { inShop } from '@/foundation/format/shopDays';
import { earnings } from '@/foundation/texts/earnings';
import { textsOf } from '@/foundation/texts/Localization';
import { type TransactionTransfer, TransferType } from '@/models/payments/TransactionTransfer';
import { totalsOf } from '@/models/payments/transferTotals';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import FactRow from '@/ui/lists/FactRow';
import PersonRow from '@/ui/lists/PersonRow';
import Section from '@/ui/parts/Section';

const texts = textsOf(earnings);

interface ShareRowsProps {
  /** The latest first. */
  shares: readonly TransactionTransfer[];
  /**
   * Called only for a share that belongs to an order; other rows can't be pressed.
   */
  onPress: (orderId: number) => void;
  testID: string;
}

/** Of a longer period the sums tell more than a list. */
const MOST = 30;

/** Tips and commissions: what they come to, and the latest of them. */
class ShareRows extends BaseComponent<ShareRowsProps> {
  /**
   * The place in the list is part of the key because an id can occur twice: earnedShares splits a
   * payment's commissions into lines that copy the fields of the transfer. A transfer with id 5
   * and two commissions, at places 0 and 1, gets the keys "5 0" and "5 1".
   */
  private renderShare = (share: TransactionTransfer, place: number) => {
    const { id, type, orderId, orderSequence: sequence, createdAt, currency, amount } = share;
    // Typed as a full record, so a new transfer type without a name here fails to compile.
    const names: Record<TransferType, string> = {
      [TransferType.TIP]: texts.word_tip,
      [TransferType.COMMISSION]: texts.earnings_commission,
      [TransferType.SALE]: texts.earnings_sale,
    };
    return (
      <PersonRow
        key={`${id} ${place}`}
        name={type ? names[type] : ''}
        text={[formatOrderDisplayLabel({ orderId, sequence }), formatDateDayHour(inShop(createdAt))]
          .filter(Boolean)
          .join(' · ')}
        placeholderIcon={type === TransferType.TIP ? 'cash-plus' : 'hand-coin-outline'}
        onPress={orderId ? () => this.props.onPress(orderId) : undefined}
        testID={`${this.props.testID}-share`}
      >
        <Text style={this.styles.amount}>{formatAmount(currency, amount)}</Text>
      </PersonRow>
    );
  };

  override render() {
    const { shares, testID } = this.props;
    // Amounts of different currencies can't be added, so each entry carries its own currency,
    // which also keeps the keys of the rows apart.
    const totals = totalsOf(shares);
    // One currency with commissions is enough to change the heading from tips to shares. The split
    // is decided for each currency: tips of 3 and commissions of 6 give three rows, whereas tips
    // alone give just the total, since a row for the tips would repeat it.
    return (
      <>
        <Section title={totals.some(({ commissions }) => commissions) ? texts.earnings_shares : texts.word_tips}>
          {totals.flatMap(({ currency, tips, commissions, total }) => [
            ...(commissions
              ? [
                  <FactRow key={`${currency} tips`} label={texts.word_tips} value={formatAmount(currency, tips)} />,
                  <FactRow
                    key={`${currency} commissions`}
                    label={texts.earnings_commissions}
                    value={formatAmount(currency, commissions)}
                  />,
                ]
              : []),
            <FactRow
              key={`${currency} total`}
              label={texts.word_total}
              value={formatAmount(currency, total)}
              strong
              testID={`${testID}-total`}
            />,
          ])}
        </Section>
        <Section>{shares.slice(0, MOST).map(this.renderShare)}</Section>
      </>
    );
  }
}

export default withAppearance(ShareRows, colors => ({
  amount: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
}));

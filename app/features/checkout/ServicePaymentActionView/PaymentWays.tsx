import { Text, View } from 'react-native';
import { StoredCards } from '@/features/savedCards/StoredCards';
import { getTransactionTenderAttributes } from '@/foundation/captions/paymentAttributes';
import { formatAmount } from '@/foundation/format/money';
import { textsOf } from '@/foundation/texts/Localization';
import { loyalty } from '@/foundation/texts/loyalty';
import { order } from '@/foundation/texts/orders/order';
import { payment } from '@/foundation/texts/payments/payment';
import { service } from '@/foundation/texts/services/service';
import { transaction } from '@/foundation/texts/transactions/transaction';
import { TransactionTenderType } from '@/models/payments/TransactionTender';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { Touchable } from '@/ui/controls/Touchable';
import { FitText } from '@/ui/parts/FitText';
import { Icon } from '@/ui/parts/Icon';
import CashTiles from '../CashTiles';
import type { PaymentBenefits } from './PaymentBenefits';
import type { PaymentCards } from './PaymentCards';
import type { PaymentTenders } from './PaymentTenders';
import styles from './PaymentWays.styles';

const texts = textsOf(loyalty, order, payment, service, transaction);

interface PaymentWaysProps {
  tenders: PaymentTenders;
  cards: PaymentCards;
  benefits: PaymentBenefits;
  pending: number;
  /** Left out where nobody lets the customer pay later. */
  onPressCredit?: () => void;
  /** Left out where the customer has no part in the programme, or nobody knows who she is. */
  onPressPoints?: () => void;
  /** Several people pay for it; left out where they cannot any more. */
  onPressSplit?: () => void;
  /** Left out while she has paid nothing yet. */
  onPressRestLater?: () => void;
}

interface Way {
  name: string;
  title: string;
  icon: string;
  onPress: () => void;
}

const { CASH, BANK_TRANSFER, PRESENT, CUSTOM, CLIENT_CREDIT, EBT, GIFT_CARD } = TransactionTenderType;

/** Every way to pay what is due, the likely ones with a single press. */
class PaymentWays extends BaseComponent<PaymentWaysProps> {
  renderCash() {
    const { tenders, pending } = this.props;
    return (
      <CashTiles
        currency={tenders.currency}
        due={pending}
        likely={tenders.getLikelyCash()}
        onPressExact={tenders.isCashExactEnabled() ? tenders.handleOnPressExtendedCashExact : undefined}
        onPressLikely={tenders.handleOnPressLikelyCash}
        onPressOther={tenders.handleOnPressExtendedCash}
        testIDPrefix="service-payment-action"
      />
    );
  }

  renderCard() {
    const { tenders, pending } = this.props;
    const { text, icon } = getTransactionTenderAttributes(PRESENT);
    const title = `${text} · ${formatAmount(tenders.currency, pending)}`;
    return (
      <Touchable
        style={[this.styles.tile, this.styles.tile_card]}
        onPress={tenders.handleOnPressExtendedCard}
        testID="service-payment-action-card"
      >
        <Icon name={icon} size={26} color={this.colors.textOnDark} />
        <FitText style={this.styles.card_text}>{title}</FitText>
      </Touchable>
    );
  }

  private renderStoredCards() {
    const { cards, tenders, pending } = this.props;
    return (
      <View style={this.styles.stored}>
        <Text style={this.styles.stored_text} accessibilityRole="header">
          {texts.transaction_stored_payment_methods}
        </Text>
        <StoredCards
          cards={cards.list}
          amount={formatAmount(tenders.currency, pending)}
          onPress={cards.handleOnPressCard}
          small
          testID="service-payment-action-stored-card"
        />
      </View>
    );
  }

  private getOtherWays(): Way[] {
    const { tenders, benefits, onPressCredit, onPressPoints, onPressSplit, onPressRestLater } = this.props;
    const benefitWays = benefits.offered.map(accountType => {
      const { text, icon } = getTransactionTenderAttributes(EBT, accountType);
      return { name: `ebt-${accountType}`, title: text, icon, onPress: () => benefits.handleOnPressEbt(accountType) };
    });
    if (tenders.isEbt) return benefitWays;
    const supported = tenders.getSupportedPaymentTypes();
    const way = (type: TransactionTenderType, onPress: () => void, name: string = type, title?: string | null): Way => {
      const { text, icon } = getTransactionTenderAttributes(type);
      return { name, title: title ?? text, icon, onPress };
    };
    return [
      ...(supported.includes(BANK_TRANSFER) ? [way(BANK_TRANSFER, tenders.handleOnPressExtendedBankTransfer)] : []),
      ...(tenders.isCardExternalTerminalEnabled()
        ? [
            {
              name: 'external-terminal',
              title: texts.transaction_tender_card_external_terminal,
              icon: 'credit-card-wireless',
              onPress: tenders.handleOnPressExtendedCardExternalTerminal,
            },
          ]
        : []),
      ...benefitWays,
      ...(canOpen(Screens.CODE_VERIFIER) ? [way(GIFT_CARD, tenders.handleOnPressGiftCard)] : []),
      ...(onPressPoints
        ? [{ name: 'points', title: texts.loyalty_spend, icon: 'star-outline', onPress: onPressPoints }]
        : []),
      ...(onPressCredit ? [way(CLIENT_CREDIT, onPressCredit)] : []),
      ...(supported.includes(CUSTOM) ? tenders.transactionTenderTypesCustom : []).map(type =>
        way(CUSTOM, () => tenders.handleOnPressExtendedCustom(type), `custom-${type.id}`, type.name),
      ),
      ...tenders.paymentDevices.map(device => ({
        name: `device-${device.id}`,
        title: device.name ?? '',
        icon: 'point-of-sale',
        onPress: () => tenders.handleOnPressPaymentDevice(device),
      })),
      ...(tenders.canPayRestByCard()
        ? [
            {
              name: 'rest-by-card',
              title: texts.payment_rest_by_card,
              icon: 'credit-card-outline',
              onPress: tenders.handleOnPressRestByCard,
            },
          ]
        : []),
      {
        name: 'add',
        title: texts.service_collect_add,
        icon: 'wallet-plus-outline',
        onPress: tenders.handleOnPressAnyTender,
      },
      ...(onPressSplit
        ? [{ name: 'split', title: texts.order_split_payment, icon: 'call-split', onPress: onPressSplit }]
        : []),
      ...(onPressRestLater
        ? [{ name: 'rest-later', title: texts.payment_rest_later, icon: 'clock-outline', onPress: onPressRestLater }]
        : []),
    ];
  }

  private renderOther = ({ name, title, icon, onPress }: Way) => (
    <Touchable
      key={name}
      style={[this.styles.tile, this.styles.tile_other]}
      onPress={onPress}
      testID={`service-payment-action-${name}`}
    >
      <Icon name={icon} color={this.colors.iconSecondary} />
      <FitText style={this.styles.other_text} numberOfLines={2}>
        {title}
      </FitText>
    </Touchable>
  );

  override render() {
    const supported = this.props.tenders.getSupportedPaymentTypes();
    return (
      <View style={this.styles.container}>
        {supported.includes(CASH) && this.renderCash()}
        {supported.includes(PRESENT) && this.props.tenders.hasTerminal && this.renderCard()}
        {this.props.cards.list.length > 0 && this.renderStoredCards()}
        {!this.props.tenders.isCardOnly() && (
          <View style={this.styles.grid}>{this.getOtherWays().map(this.renderOther)}</View>
        )}
      </View>
    );
  }
}

export default withAppearance(PaymentWays, styles);

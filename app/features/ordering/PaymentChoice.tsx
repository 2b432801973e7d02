import React from 'react';
import { Text, View } from 'react-native';
import type { CheckoutCard } from '@/api/savedCards';
import PaymentMethodSimpleComponent from '@/features/payments/PaymentMethodSimpleComponent';
import PaymentPresentSimpleComponent from '@/features/payments/PaymentPresentSimpleComponent';
import { loadOrderCheckoutCard } from '@/features/savedCards/checkoutCard';
import { retrieveCards } from '@/features/savedCards/keepCard';
import PaymentMethodListSelectorComponent from '@/features/savedCards/PaymentMethodListSelectorComponent';
import { error } from '@/foundation/logs/errors';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { orderRequest } from '@/foundation/texts/orders/orderRequest';
import { paymentMethods } from '@/foundation/texts/payments/paymentMethods';
import { savedCards } from '@/foundation/texts/payments/savedCards';
import { PaymentAcceptType } from '@/models/orders/Order';
import type { PaymentMethod } from '@/models/payments/PaymentMethod';
import type { Currency } from '@/models/places/Currency';
import type { Navigation } from '@/shell/navigation/navigate';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import Section from '@/ui/parts/Section';

const texts = textsOf(orderRequest, paymentMethods, savedCards);

interface PaymentChoiceProps {
  /** Who receives the money. */
  businessId: number | null;
  userId?: number | null;
  currency: Currency | null;
  /** None: in person. */
  card: PaymentMethod | null;
  /** She has said how she pays, so that nothing is proposed any more. */
  isChosen: boolean;
  /** When the card is charged. */
  note: string;
  navigation: Navigation;
  onChange: (acceptType: PaymentAcceptType, card: PaymentMethod | null) => void;
  testID: string;
}

const styles = (colors: Palette) => ({
  note: {
    paddingHorizontal: 24,
    paddingBottom: 12,
    fontFamily: FontFamily.regular,
    fontSize: 14,
    color: colors.secondaryText,
  },
});

/** How a customer pays: in person, or with a card of her own where the seller takes those. Her usual card is proposed. */
class PaymentChoice extends ManagedComponent<PaymentChoiceProps, { checkout: CheckoutCard | null }> {
  override state = { checkout: null as CheckoutCard | null };
  private cards = React.createRef<InstanceType<typeof PaymentMethodListSelectorComponent>>();

  override async componentDidMount() {
    const isCurrent = this.turn('load');
    const checkout = await loadOrderCheckoutCard(this.props.businessId);
    if (!isCurrent()) return;
    this.setState({ checkout });
    const { card, isChosen, onChange } = this.props;
    if (card && !card.isUsableFor(checkout)) onChange(PaymentAcceptType.PRESENT, null);
    if (isChosen || !checkout?.onlineCardMerchantId) return;
    const cards = await retrieveCards().catch(failure => {
      error('PaymentChoice/load', failure);
      return [];
    });
    const usual = cards.find(one => one.default && one.isUsableFor(checkout));
    if (usual && isCurrent() && !this.props.isChosen) onChange(PaymentAcceptType.ONLINE, usual);
  }

  private handleOnChange = (acceptType: PaymentAcceptType, card: PaymentMethod | null = null) =>
    this.props.onChange(acceptType, card);

  private open = () => this.cards.current?.present();

  override render() {
    const { businessId, userId, currency, card, note, navigation, testID } = this.props;
    const { checkout } = this.state;
    const takesCards = !!checkout?.onlineCardMerchantId;
    return (
      <>
        <PaymentMethodListSelectorComponent
          ref={this.cards}
          currency={currency}
          navigation={navigation}
          sourceBusinessId={businessId}
          sourceUserId={userId}
          checkout={checkout}
          onPress={this.handleOnChange}
        />
        <Section title={texts.payment_method_title}>
          <View>
            {card ? (
              <PaymentMethodSimpleComponent paymentMethod={card} onPress={this.open} testID={testID} />
            ) : (
              <PaymentPresentSimpleComponent
                currency={currency}
                onPress={takesCards ? this.open : undefined}
                testID={testID}
              />
            )}
            {(card || (checkout && !takesCards)) && (
              <Text style={this.styles.note}>{card ? note : texts.order_request_in_person}</Text>
            )}
          </View>
        </Section>
      </>
    );
  }
}

export default withAppearance(PaymentChoice, styles);

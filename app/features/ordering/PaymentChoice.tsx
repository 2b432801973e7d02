/*
 * Shows how something is to be paid and opens the list of cards to change it. On mounting it loads
 * the checkout terms of the receiving business, has the parent drop a card that does not fit them
 * and, if nothing has been chosen, proposes the customer's default card. The choice belongs to the
 * parent: it comes in as card and goes out through onChange, while the terms alone are state here.
 * A parent can ask needsCard through a ref before it goes on.
 */
import React from 'react';
import { Text, View } from 'react-native';
import type { CheckoutCard } from '@/api/savedCards';
import PaymentMethodSimpleComponent from '@/features/payments/PaymentMethodSimpleComponent';
import PaymentPresentSimpleComponent from '@/features/payments/PaymentPresentSimpleComponent';
import { loadOrderCheckoutCard } from '@/features/savedCards/checkoutCard';
import { retrieveCards } from '@/features/savedCards/keepCard';
import PaymentMethodListSelectorComponent from '@/features/savedCards/PaymentMethodListSelectorComponent';
import { formatAmount } from '@/foundation/format/money';
import { error } from '@/foundation/logs/errors';
import type { Palette } from '@/foundation/palette';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { orderRequest } from '@/foundation/texts/orders/orderRequest';
import { paymentMethods } from '@/foundation/texts/payments/paymentMethods';
import { savedCards } from '@/foundation/texts/payments/savedCards';
import { store } from '@/foundation/texts/presences/store';
import { type Order, PaymentAcceptType } from '@/models/orders/Order';
import type { PaymentMethod } from '@/models/payments/PaymentMethod';
import type { Currency } from '@/models/places/Currency';
import { paidAhead } from '@/models/presence/protection';
import type { Navigation } from '@/shell/navigation/navigate';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import Section from '@/ui/parts/Section';

const texts = textsOf(orderRequest, paymentMethods, savedCards, store);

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
  /** What is ordered, if anything is: a shop may take cards for its plans alone, and a part of a visit ahead. */
  order?: Order;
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

  /**
   * A merchant for online cards is needed in either case, and allowPaymentStore only where there
   * is an order. With a merchant but without that permission, cards are taken when no order is
   * given and refused when one is. Until the terms have loaded the answer is false.
   */
  private takesCards = (checkout: CheckoutCard | null) =>
    !!checkout?.onlineCardMerchantId && (checkout.allowPaymentStore || !this.props.order);

  /** What this order costs ahead. */
  private get ahead() {
    // Zero while the terms are loading and for an order without visits, so that no card is
    // demanded then. A total that is not known counts as zero.
    const { order } = this.props;
    const { checkout } = this.state;
    return checkout && order?.getServiceCount() ? paidAhead(checkout, order.total ?? 0) : 0;
  }

  /** Somebody has to choose a card before she can go on. */
  needsCard = () => this.ahead > 0 && !this.props.card;

  override async componentDidMount() {
    // Asked again after each wait, so that a load which has been overtaken changes neither the
    // state nor the parent's choice.
    const isCurrent = this.turn('load');
    const checkout = await loadOrderCheckoutCard(this.props.businessId);
    if (!isCurrent()) return;
    this.setState({ checkout });
    // Read after the wait, so that a card chosen in the meantime is the one judged.
    const { card, isChosen, order, onChange } = this.props;
    const takesCards = this.takesCards(checkout);
    // What was agreed when an order was sent still holds.
    const isOfUse = card?.isUsableFor(checkout) && (takesCards || !checkout || !!order?.id);
    // Back to paying in person. A usable card stays if the business takes cards, if there are no
    // terms to judge by, or if the order has an id; for a new order at a business that takes none
    // it is dropped.
    if (card && !isOfUse) onChange(PaymentAcceptType.PRESENT, null);
    // Whoever has said how she pays gets no proposal, and where no cards are taken hers are not
    // even fetched.
    if (isChosen || !takesCards) return;
    // A failed fetch is logged and counts as having no cards: there is no proposal, and the page
    // remains usable.
    const cards = await retrieveCards().catch(failure => {
      error('PaymentChoice/load', failure);
      return [];
    });
    const usual = cards.find(one => one.default && one.isUsableFor(checkout));
    // Looks at the props again, as she may have chosen while her cards were on their way, and that
    // choice must not be overwritten.
    if (usual && isCurrent() && !this.props.isChosen) onChange(PaymentAcceptType.ONLINE, usual);
  }

  /**
   * The list may name a way of paying without a card; the parent then receives null.
   */
  private handleOnChange = (acceptType: PaymentAcceptType, card: PaymentMethod | null = null) =>
    this.props.onChange(acceptType, card);

  private open = () => this.cards.current?.present();

  override render() {
    const { businessId, userId, currency, card, note, navigation, testID } = this.props;
    const { checkout } = this.state;
    const { ahead } = this;
    // False until the terms have loaded, so the row for paying in person cannot be pressed before
    // that.
    const takesCards = this.takesCards(checkout);
    // A sum due ahead takes the place of the parent's note. These words appear with a card or a
    // sum ahead; with neither, the line says that payment is in person if the loaded terms allow
    // no card, and is left out otherwise.
    const words = ahead ? fillText(texts.store_ahead, { amount: formatAmount(currency, ahead) }) : note;
    return (
      <>
        <PaymentMethodListSelectorComponent
          ref={this.cards}
          currency={currency}
          navigation={navigation}
          sourceBusinessId={businessId}
          sourceUserId={userId}
          checkout={checkout}
          onlyCard={ahead > 0}
          onPress={this.handleOnChange}
        />
        <Section title={texts.payment_method_title}>
          <View>
            {card ? (
              <PaymentMethodSimpleComponent paymentMethod={card} onPress={this.open} testID={testID} />
            ) : ahead > 0 ? (
              <OptionRowComponent
                icon="credit-card-plus-outline"
                title={texts.payment_method_select}
                onPress={this.open}
                testID={testID}
              />
            ) : (
              <PaymentPresentSimpleComponent
                currency={currency}
                onPress={takesCards ? this.open : undefined}
                testID={testID}
              />
            )}
            {(card || ahead > 0 || (checkout && !takesCards)) && (
              <Text style={this.styles.note}>{card || ahead ? words : texts.order_request_in_person}</Text>
            )}
          </View>
        </Section>
      </>
    );
  }
}

export default withAppearance(PaymentChoice, styles);

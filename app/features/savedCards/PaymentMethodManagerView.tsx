import React from 'react';
import { View } from 'react-native';
import { textsOf } from '@/foundation/texts/Localization';
import { savedCards } from '@/foundation/texts/payments/savedCards';
import type { PaymentMethod } from '@/models/payments/PaymentMethod';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { Overview } from '@/ui/archetypes/Overview';
import { withAppearance } from '@/ui/base/BaseComponent';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import CardMenu from './CardMenu';
import { retrieveCards } from './keepCard';
import StoredCardComponent from './StoredCardComponent';

const texts = textsOf(savedCards);

const styles = () => ({
  cards: { flexDirection: 'row', flexWrap: 'wrap', gap: 16, padding: 24 },
  card: { flexGrow: 1, flexBasis: 272, maxWidth: 342 },
});

/** One's own cards, with which one pays online. */
class PaymentMethodManagerView extends Overview<PaymentMethod[]> {
  private cardMenu = React.createRef<InstanceType<typeof CardMenu>>();

  about() {
    return {
      name: 'PaymentMethodManagerView',
      title: texts.payment_method_manager,
      testID: 'payment-method-manager',
      event: 'PAYMENT_METHOD_CHANGED',
    } as const;
  }

  fetch() {
    return retrieveCards();
  }

  private openForm = () => navigate(this.props.navigation, Screens.CREDIT_CARD_DETAIL, {});

  protected override floating(cards: PaymentMethod[]) {
    return cards.length ? { title: texts.payment_method_add, icon: 'plus', onPress: this.openForm } : null;
  }

  private renderCards = (cards: PaymentMethod[]) => (
    <View style={this.styles.cards}>
      {cards.map(card => (
        <StoredCardComponent
          key={card.id}
          card={card}
          onPress={this.handleOnPressCard}
          style={this.styles.card}
          testID="payment-method-manager-card"
        />
      ))}
    </View>
  );

  private handleOnPressCard = (card: PaymentMethod) => this.cardMenu.current?.present(card);

  sections(cards: PaymentMethod[]) {
    const none = (
      <InfoCardComponent
        icon="credit-card-outline"
        title={texts.payment_method_empty}
        subtitle={texts.payment_method_empty_text}
        buttonTitle={texts.payment_card_new}
        onPress={this.openForm}
        testID="payment-method-manager-control-2"
        buttonTestID="payment-method-manager-action"
      />
    );
    return [{ body: cards.length ? this.renderCards(cards) : none }];
  }

  override render() {
    return (
      <>
        {super.render()}
        <CardMenu ref={this.cardMenu} testID="payment-method-manager-menu" />
      </>
    );
  }
}

export default withAppearance(PaymentMethodManagerView, styles);

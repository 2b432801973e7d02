import { ActivityIndicator, ScrollView, Text, View } from 'react-native';
import type { CheckoutCard } from '@/api/savedCards';
import PaymentMethodSimpleComponent from '@/features/payments/PaymentMethodSimpleComponent';
import PaymentPresentSimpleComponent from '@/features/payments/PaymentPresentSimpleComponent';
import { EventAction, EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { savedCards } from '@/foundation/texts/payments/savedCards';
import { PaymentAcceptType } from '@/models/orders/Order';
import type { PaymentMethod } from '@/models/payments/PaymentMethod';
import type { Currency } from '@/models/places/Currency';
import { type Navigation, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import HelpMessageComponent from '@/ui/parts/HelpMessageComponent';
import { SheetComponent } from '@/ui/sheets/SheetComponent';
import { godaddyCollectFields } from './checkoutCard';
import { retrieveCards } from './keepCard';

const texts = textsOf(savedCards);

interface PaymentMethodListSelectorProps {
  /** Of what is to be paid. */
  currency?: Currency | null;
  navigation: Navigation;
  /** Who receives the money. */
  sourceUserId?: number | null;
  sourceBusinessId?: number | null;
  /** How the receiver takes cards online. Cards that are of no use there are left out. */
  checkout?: CheckoutCard | null;
  /** Whose cards: those that the shop keeps for this customer. Left out, they are those of the signed-in person. */
  customerId?: number | null;
  /** The customer cannot pay in person. */
  onlyCard?: boolean;
  onPress: (acceptType: PaymentAcceptType, paymentMethod?: PaymentMethod) => void;
  onAddPaymentMethod?: () => void;
  testID?: string;
}

const HEIGHT = 400;
/** The card page is still leaving the screen. */
const BACK_MS = 300;

const styles = (colors: Palette) => ({
  content: { width: '100%', maxWidth: 640, alignSelf: 'center', paddingBottom: 24 },
  title: {
    marginTop: 8,
    marginBottom: 12,
    paddingHorizontal: 24,
    fontFamily: FontFamily.special_bold,
    fontSize: 20,
    color: colors.primaryText,
  },
  add: { marginTop: 16, marginHorizontal: 24 },
});

/**
 * Chooses the card that pays. Whoever adds one from here finds the sheet open again when she comes back. Give it a
 * `customerId` where somebody of the team chooses for a customer.
 */
class PaymentMethodListSelectorComponent extends SheetComponent<
  PaymentMethodListSelectorProps,
  void,
  { cards: PaymentMethod[] | null }
> {
  override state = { cards: null as PaymentMethod[] | null };
  private isAdding = false;

  override componentDidMount() {
    this.listen(EventType.PAYMENT_METHOD_CHANGED, ({ action }) => {
      if (this.isAdding && action !== EventAction.DELETE) this.later(BACK_MS, () => this.present());
      else if (this.sheet.current?.isOpen) this.loadData();
    });
  }

  protected override opened() {
    this.isAdding = false;
    this.loadData();
  }

  private async loadData() {
    const isCurrent = this.turn('load');
    try {
      const cards = await retrieveCards(this.props.customerId);
      if (isCurrent()) this.setState({ cards: cards.filter(card => card.isUsableFor(this.props.checkout)) });
    } catch (failure) {
      error('PaymentMethodListSelectorComponent/loadData', failure);
      if (isCurrent()) this.setState(({ cards }) => ({ cards: cards ?? [] }));
    }
  }

  private choose(acceptType: PaymentAcceptType, paymentMethod?: PaymentMethod) {
    this.dismiss();
    this.props.onPress(acceptType, paymentMethod);
  }

  private handleOnPressAdd = () => {
    const { navigation, sourceUserId, sourceBusinessId, customerId, checkout, onAddPaymentMethod } = this.props;
    this.isAdding = true;
    this.dismiss();
    onAddPaymentMethod?.();
    const source = { sourceUserId, sourceBusinessId, customerId };
    navigate(navigation, Screens.CREDIT_CARD_DETAIL, {
      ...source,
      formType: 'card',
      ...godaddyCollectFields(checkout),
    });
  };

  protected override look() {
    const { testID = 'payment-method-selector' } = this.props;
    return { snapPoints: [HEIGHT], label: texts.payment_method_select, testID };
  }

  protected override content() {
    const { currency = null, onlyCard, testID = 'payment-method-selector' } = this.props;
    const { cards } = this.state;
    return (
      <ScrollView contentContainerStyle={this.styles.content}>
        <Text style={this.styles.title} accessibilityRole="header">
          {texts.payment_method_select}
        </Text>
        {!onlyCard && (
          <PaymentPresentSimpleComponent
            currency={currency}
            onPress={() => this.choose(PaymentAcceptType.PRESENT)}
            testID={`${testID}-present`}
          />
        )}
        {!cards && <ActivityIndicator color={this.colors.primaryAccent} />}
        {cards?.map(card => (
          <PaymentMethodSimpleComponent
            key={card.id}
            paymentMethod={card}
            onPress={() => this.choose(PaymentAcceptType.ONLINE, card)}
            testID={`${testID}-card`}
          />
        ))}
        {onlyCard && cards?.length === 0 && (
          <HelpMessageComponent
            icon="credit-card-outline"
            title={texts.payment_method_empty}
            subtitle={texts.payment_method_empty_text}
          />
        )}
        <View style={this.styles.add}>
          <ButtonComponent
            title={cards?.length ? texts.payment_method_add : texts.payment_method_first}
            onPress={this.handleOnPressAdd}
            inverse
            testID={`${testID}-add`}
          />
        </View>
      </ScrollView>
    );
  }
}

export default withAppearance(PaymentMethodListSelectorComponent, styles);

/*
 * Shows the total, the lines and the payment method once more before the order is sent. It reads
 * the order from OrderManager and changes nothing in it. Confirming replaces this screen by the
 * one that sends, with the same route params, while the second button goes back to where the order
 * can be changed.
 */
import { ScrollView, Text, View } from 'react-native';
import { OrderManager } from '@/features/draft/OrderManager';
import PaymentMethodSimpleComponent from '@/features/payments/PaymentMethodSimpleComponent';
import PaymentPresentSimpleComponent from '@/features/payments/PaymentPresentSimpleComponent';
import { formatAmount } from '@/foundation/format/money';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { orderRequest } from '@/foundation/texts/orders/orderRequest';
import { paymentMethods } from '@/foundation/texts/payments/paymentMethods';
import { replace } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import BottomBar from '@/ui/parts/BottomBar';
import Section from '@/ui/parts/Section';
import { OrderLinesSection } from './OrderLinesSection';
import type { RequestParams } from './OrderSummaryView';
import TimerButtonAccentComponent from './TimerButtonAccentComponent';

const texts = textsOf(orderRequest, paymentMethods);

/**
 * A function of the palette, so that the colors follow the appearance. It is handed to
 * withAppearance below, and its result is read as this.styles.
 */
const styles = (colors: Palette) => ({
  head: { alignItems: 'center', gap: 8, paddingHorizontal: 24, paddingVertical: 24 },
  total: { fontFamily: FontFamily.bold, fontSize: 36, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 16, textAlign: 'center', color: colors.secondaryText },
  buttons: { gap: 12 },
});

/** The last look at what is sent, for ten seconds or as long as it takes to press. */
class OrderConfirmationView extends ScreenComponent<ScreenProps<RequestParams>> {
  /**
   * Read once, as the screen is built. If there is no order, only the header is shown and there is
   * no button to confirm with.
   */
  private order = OrderManager.getInstance().getOrder();

  /**
   * The timer can bring this about without a press, even while another screen lies on top; then
   * isFocused is false and nothing is sent. The same check stops a second call once the first has
   * replaced the screen. Because it is replaced and not covered, the way back from sending does
   * not lead to a running timer.
   */
  handleOnPressConfirm = () =>
    this.props.navigation.isFocused() &&
    replace(this.props.navigation, Screens.ORDER_SENDING, this.props.route.params ?? {});

  override render() {
    const { order } = this;
    // An owner's name that is empty gives way to the general title, just as a missing one does.
    // Within the page, a null total is shown as 0, and an order without a payment method gets the
    // component that needs only the currency.
    return this.frame(
      {
        title: order?.getOwnerName() || texts.order_request_title,
        back: true,
        backTestID: 'order-confirmation-back',
        testIDPrefix: 'order-confirmation',
      },
      order && (
        <>
          <ScrollView style={this.theme.flex_1} contentContainerStyle={this.theme.pb24}>
            <View style={this.theme.tablet_center}>
              <View style={this.styles.head}>
                <Text style={this.styles.total}>{formatAmount(order.currency, order.total ?? 0)}</Text>
                <Text style={this.styles.text}>{texts.order_request_check}</Text>
              </View>
              <OrderLinesSection order={order} testID="order-confirmation" />
              <Section title={texts.payment_method_title}>
                {order.paymentMethod ? (
                  <PaymentMethodSimpleComponent paymentMethod={order.paymentMethod} />
                ) : (
                  <PaymentPresentSimpleComponent currency={order.currency} />
                )}
              </Section>
            </View>
          </ScrollView>
          <BottomBar style={this.styles.buttons}>
            <TimerButtonAccentComponent
              title={texts.order_request_confirm}
              onPress={this.handleOnPressConfirm}
              testID="order-confirmation-confirm"
            />
            <ButtonComponent
              title={texts.order_request_back}
              inverse
              onPress={this.props.navigation.goBack}
              testID="order-confirmation-change"
            />
          </BottomBar>
        </>
      ),
    );
  }
}

export default withAppearance(OrderConfirmationView, styles);

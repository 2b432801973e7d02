/*
 * Saves the draft order as soon as the screen is mounted and shows one of three steps: waiting, a
 * problem, or the customer's number. The state decides which: sent wins, then problem, and with
 * both null the order is on its way. A saved order leads either to the payment screen, which
 * replaces this one, or to the number, which ends the visit after a while or on a press. A failure
 * goes through explain, which words it and, where the same order would be refused again, may
 * change the draft before she goes back to it.
 */
import { ActivityIndicator, Text, View } from 'react-native';
import { cancelCustomerOrder } from '@/features/checkout/kiosk/cancelCustomerOrder';
import KioskNumber from '@/features/checkout/kiosk/KioskNumber';
import { ItemManager } from '@/features/draft/caches/ItemManager';
import { OrderManager } from '@/features/draft/OrderManager';
import { saveOrder } from '@/features/draft/saveOrder';
import { endKioskVisit, holdKioskVisit } from '@/features/kiosk/visit';
import { tellKitchen } from '@/features/orders/cancelOrder';
import { PrinterManager } from '@/features/printing/PrinterManager';
import { EventType } from '@/foundation/EventManager';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { error } from '@/foundation/logs/errors';
import { connectionErrorTitle, hasNoAnswer } from '@/foundation/logs/errorTitles';
import { hasReference } from '@/foundation/logs/ServerError';
import type { Palette } from '@/foundation/palette';
import { kioskOrder } from '@/foundation/texts/kioskOrder';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { type Order, OrderStatus } from '@/models/orders/Order';
import { replace } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import { Icon } from '@/ui/parts/Icon';
import { KioskSystemLockHook } from '@/ui/sheets/KioskSystemLockHook';
import type { SendingParams } from '../RequestSending';

const texts = textsOf(kioskOrder);
const manager = () => OrderManager.getInstance();

/** For whoever reads her number, and remembers it. */
const NUMBER_MS = 20_000;

/**
 * What the customer reads when sending failed; isFinal also decides which buttons renderStep gives
 * her.
 */
interface Problem {
  title: string;
  text: string;
  /** Sent as it is, it would be refused again. */
  isFinal?: boolean;
}

/**
 * One line that the server names as sold out; orderReference finds it in the draft and name is
 * shown to the customer.
 */
interface SoldOut {
  orderReference: string;
  name: string;
}

interface State {
  problem: Problem | null;
  sent: Order | null;
}

const styles = (colors: Palette) => ({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 24, padding: 24 },
  title: { fontFamily: FontFamily.special_bold, fontSize: 28, textAlign: 'center', color: colors.primaryText },
  text: { maxWidth: 440, fontFamily: FontFamily.regular, fontSize: 20, textAlign: 'center', color: colors.primaryText },
  button: { width: '100%', maxWidth: 440, height: 72 },
  button_surface: { height: 72, borderRadius: 8 },
  button_text: { fontSize: 22 },
});

/** Sends the order of a kiosk, once, and leads on to its payment or to its number. */
class KioskSending extends ScreenComponent<ScreenProps<SendingParams>, State> {
  override state: State = { problem: null, sent: null };

  private get params() {
    return this.props.route.params ?? {};
  }

  override componentDidMount() {
    // Registered before sending starts, so that an expiry during the first request is heard too.
    this.listen(EventType.KIOSK_SESSION_EXPIRED, this.handleOnSessionExpired);
    this.send();
  }

  /** She has gone, and her order may have arrived though nobody here has heard of it. */
  private handleOnSessionExpired = () => {
    const order = manager().getOrder();
    // Without a problem there is nothing to do here: a request still running is dealt with in send
    // by its generation check, and an order that was sent stays.
    if (order && this.state.problem) void cancelCustomerOrder(order);
  };

  /**
   * Runs on mounting and again for each retry.
   */
  private send = async () => {
    const { orderStatus = OrderStatus.REQUESTED, isPaidHere, workstation } = this.params;
    // Holds the visit while the request runs; the finally block lets it go on every path, the
    // early return included.
    const letVisitGo = holdKioskVisit();
    // Noted before the await. If the draft has been replaced when the answer arrives, the numbers
    // differ and the saved order is cancelled instead of being shown to the next customer.
    const generation = manager().getOrderGeneration();
    // Clears the last failure, so that a retry shows the waiting step again.
    this.setState({ problem: null });
    try {
      manager().isPaidFirst = workstation?.kiosk?.paymentRequired === true;
      const saved = await saveOrder(orderStatus);
      // Its customer has left while it was on its way.
      if (manager().getOrderGeneration() !== generation) return void cancelCustomerOrder(saved);
      // Payment opens only if she chose to pay here and something is still due; an order for the
      // counter, or one with nothing to pay, goes straight to its number.
      if (isPaidHere && saved.needPayment()) this.openPayment(saved);
      else this.showNumber(saved);
    } catch (failure) {
      error('OrderSendingView/send', failure);
      this.setState({ problem: this.explain(failure) });
    } finally {
      letVisitGo();
    }
  };

  /**
   * Sorts failures into final ones, which the same order would meet again, and those worth a
   * retry. Without an answer the order may have arrived all the same, so the text says that this
   * is unknown.
   */
  private explain(failure: unknown): Problem {
    if (hasReference(failure, ErrorReferences.ORDER_SOLD_OUT)) return this.takeOut(failure.details?.lines ?? []);
    const text = hasNoAnswer(failure) ? texts.kiosk_not_sent_unknown : connectionErrorTitle(failure);
    const isFinal = hasReference(failure, ErrorReferences.ITEM_DISCOUNT_MAX_REACHED);
    // The draft is changed before she goes back, so that she finds the cart without the used
    // coupon.
    if (isFinal) this.takeOffCoupon();
    return { title: texts.kiosk_not_sent, text, isFinal };
  }

  /** It has been used up. Of several, only she can say which one she does without. */
  private takeOffCoupon() {
    const { relatedDiscounts } = manager();
    const others = relatedDiscounts.filter(({ coupon }) => !coupon);
    // True only if exactly one discount has a coupon. Of 3 discounts with 1 coupon, 2 are left and
    // 2 === 3 - 1, so it is removed; with 2 coupons 1 is left, and the list stays as it is.
    if (others.length === relatedDiscounts.length - 1) manager().setRelatedDiscounts(others);
  }

  /** What has run out since she chose it leaves her order, and the menu. */
  private takeOut(lines: SoldOut[]): Problem {
    for (const { orderReference } of lines) {
      // The item has to be read before its line is deleted, since the reference leads to it only
      // through the product.
      const item = manager().getProductByReference(orderReference)?.item;
      manager().deleteProduct(orderReference);
      if (item) ItemManager.getInstance().removeItem(item);
    }
    // Two lines of the same item are named once: Tea, Tea, Cake becomes "Tea, Cake".
    const names = [...new Set(lines.map(({ name }) => name))].join(', ');
    return { title: texts.kiosk_sold_out, text: fillText(texts.kiosk_sold_out_text, { names }), isFinal: true };
  }

  /**
   * Replaces this screen instead of stacking on it, so that going back from the payment does not
   * land on a finished sending step.
   */
  private openPayment = (saved: Order) =>
    replace(this.props.navigation, Screens.SERVICE_PAYMENT_ACTION, {
      orderSerialized: saved.getSerialized(),
      workstation: this.params.workstation ?? undefined,
      toldTotal: this.params.toldTotal,
    });

  private showNumber(sent: Order) {
    this.setState({ sent });
    // Not awaited, and a failure is only logged: the order is saved by now, and calling it a
    // problem would invite her to send it again.
    this.print(sent).catch(failure => error('OrderSendingView/print', failure));
    // Leaves by itself after 20 seconds if she does not press the button first.
    this.later(NUMBER_MS, this.leave);
  }

  /** What is paid at the counter gets its receipt there. */
  private async print(sent: Order) {
    const printer = PrinterManager.getInstance();
    // The printer is asked only if the kiosk does not require payment; otherwise, or if it cannot
    // print by itself, the kitchen is told instead.
    const isOwn = this.params.workstation?.kiosk?.paymentRequired !== true && (await printer.canPrintAutomatic());
    await (isOwn ? printer.printOrder(sent) : tellKitchen(sent));
  }

  private leave = () => endKioskVisit('OrderSendingView.handleOnSubmitted (order sent, no kiosk payment flow)');

  // What is seen ---------------------------------------------------------------------------------------------------------

  private renderButton = (title: string, name: string, onPress: () => void, inverse = false) => (
    <ButtonComponent
      title={title}
      inverse={inverse}
      onPress={onPress}
      style={this.styles.button}
      buttonStyle={this.styles.button_surface}
      textStyle={this.styles.button_text}
      testID={`order-sending-${name}`}
    />
  );

  private renderStep() {
    const { problem, sent } = this.state;
    // Checked first, so a number once shown is not displaced by a problem.
    if (sent) {
      const { workstation = null } = this.params;
      const text = sent.needPayment() ? texts.kiosk_pay_next : texts.kiosk_received;
      return (
        <KioskNumber order={sent} workstation={workstation} text={text}>
          {this.renderButton(texts.word_done, 'done', this.leave, true)}
        </KioskNumber>
      );
    }
    if (!problem)
      return (
        <View style={this.styles.page}>
          <Icon name="receipt-text-outline" size={160} color={this.colors.secondaryAccent} />
          <Text style={this.styles.title}>{texts.kiosk_sending}</Text>
          <ActivityIndicator size="large" color={this.colors.primaryAccent} />
        </View>
      );
    // Retry appears only for a problem that is not final, with going back as the inverse button
    // beside it. For a final one going back is the only button and takes the main style.
    return (
      <View style={this.styles.page}>
        <Icon name="alert-circle-outline" size={120} color={this.colors.iconMuted} />
        <Text style={this.styles.title} accessibilityRole="header">
          {problem.title}
        </Text>
        <Text style={this.styles.text} role="alert">
          {problem.text}
        </Text>
        {!problem.isFinal && this.renderButton(texts.word_retry, 'retry', this.send)}
        {this.renderButton(
          problem.isFinal ? texts.kiosk_choose_again : texts.word_back,
          'back',
          () => this.props.navigation.goBack(),
          !problem.isFinal,
        )}
      </View>
    );
  }

  override render() {
    return this.frame(
      null,
      <KioskSystemLockHook navigation={this.props.navigation}>{this.renderStep()}</KioskSystemLockHook>,
    );
  }
}

export default withAppearance(KioskSending, styles);

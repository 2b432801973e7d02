import { Text, View } from 'react-native';
import PriceCard from '@/features/devices/main/PriceCard';
import ShownFrame from '@/features/devices/main/ShownFrame';
import ShownThanks from '@/features/devices/main/ShownThanks';
import { PaymentManager } from '@/features/payments/PaymentManager';
import { getTransactionTenderAttributes } from '@/foundation/captions/paymentAttributes';
import { EventManager, EventType } from '@/foundation/EventManager';
import { formatAmount, formatNumber } from '@/foundation/format/money';
import { error } from '@/foundation/logs/errors';
import type { Palette } from '@/foundation/palette';
import { displayPayment } from '@/foundation/texts/customers/displayPayment';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { toAmount } from '@/models/amounts';
import { Order, SourceEntity } from '@/models/orders/Order';
import { TransactionTenderType } from '@/models/payments/TransactionTender';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import type { ResultOptions } from '@/ui/dialogs/ActionResultComponent';
import { type Earned, findEarned, tellsEarned } from '../charge/findEarned';
import OwnPoints from './OwnPoints';
import type { ReceiptOffer } from './PaymentCompletion';
import { ServicePaymentActionCore } from './ServicePaymentActionCore';

const texts = textsOf(displayPayment);

/** What she may still choose once she has paid: first who gets the points, then the receipt. */
interface Thanks {
  receipt: ReceiptOffer | null;
  points?: Earned | null;
}

/** For whoever reads that she has paid, and has nothing to choose. */
const THANKS_MS = 5_000;

const styles = (colors: Palette) => ({
  question_text: { marginBottom: 8, fontFamily: FontFamily.special_bold, fontSize: 28, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 18, textAlign: 'center', color: colors.secondaryText },
  answer: { alignSelf: 'stretch', height: 72, maxWidth: 'auto' },
  answer_surface: { height: 72, borderRadius: 8 },
  answer_text: { fontSize: 20 },
});

/**
 * The payment as the customer makes it herself, before the display of the till. The order stays where it was; the column
 * beside it asks how she pays, thanks her, and asks for the receipt.
 */
export class ServicePaymentCDActionCore extends ServicePaymentActionCore {
  /** Where the shop wants it so, the customer looks and pays, and the cashier chooses. */
  protected isLimited = ApplicationManager.getInstance().isLimitCustomerInteractionEnabled();
  protected thanks: Thanks | null = null;
  protected thanksMs = THANKS_MS;
  /** What others have paid of the order before her. */
  private paidBefore: number | null = null;

  /** What the till knew of the order may be old: it can be paid already, or carry the price for cash. */
  protected override executeInstantPayment(): void {
    if (this.totals.isPaid() || this.totals.isShareSettled()) return void this.completion.goOn(true, null);
    this.paidBefore ??= toAmount(this.totals.order.paid);
    if (this.totals.priceKind === 'cash') this.totals.handleOnPressTotal('card');
    super.executeInstantPayment();
  }

  /** She reads it in the same column, once the till knows that she has paid. */
  override earned() {
    return null;
  }

  override tellPaid(_text: string, _options: ResultOptions, receipt: ReceiptOffer | null) {
    this.thanks = { receipt: null };
    this.redraw();
    this.completion.handleOnStartActionResult();
    void this.offerPoints(receipt);
  }

  /** Whoever is not known yet may collect what she has earned. A kiosk has asked its customers who they are. */
  private async offerPoints(receipt: ReceiptOffer | null) {
    const { order } = this.totals;
    const { sourceEntity, loyaltyReceiptPointsEarned } = order;
    const isAsked = this.isLimited || sourceEntity === SourceEntity.KIOSK || !!loyaltyReceiptPointsEarned;
    const isOffered = !isAsked && tellsEarned() && order.isPaid();
    const points = isOffered ? await findEarned(order) : null;
    if (!points) return this.thank(receipt);
    this.thanks = { receipt, points };
    this.redraw();
  }

  private handleOnPointsEnd = (order: Order) => {
    this.totals.order = order.copyWith({ loyaltyPromptHandled: true });
    this.thank(this.thanks?.receipt ?? null);
  };

  /** Whoever served her may be rated, once nothing else is asked. */
  override leave(order: Order, startsNewSale: boolean) {
    super.leave(order, startsNewSale);
    const service = this.isLimited ? null : order.getServiceForCustomerDisplayRating();
    if (service) EventManager.getInstance().dispatchEvent(EventType.SERVICE_RATING_REQUIRED, { service });
  }

  protected thank(offered: ReceiptOffer | null) {
    const receipt = this.isLimited ? null : offered;
    this.thanks = { receipt };
    this.redraw();
    // Whoever walks away from the question is not waited for: the display itself ends it.
    if (!receipt) this.later(this.thanksMs, () => this.leave(this.totals.order, false));
  }

  // What she decides -----------------------------------------------------------------------------------------------------

  handleOnPressCash = () => {
    this.submission.whenClear(() => PaymentManager.getInstance().cancelPaymentRequest('cash'));
  };

  private handleOnPressClose = () => this.props.navigation.goBack();

  private handleOnPressPaper = (print: () => Promise<unknown>) => {
    print().catch(failure => error('ServicePaymentCDActionView/printOrderReceipt', failure));
    this.thank(null);
  };

  private handleOnPressSent = ({ order }: ReceiptOffer) =>
    this.receiptSheet.current?.present({ order }, () => this.thank(null));

  // What she sees --------------------------------------------------------------------------------------------------------

  /** After one bill the next one is due, which is none of hers. */
  private getHerOrder() {
    const { order, bills } = this.totals;
    const hers = this.thanks && bills.find(({ id }) => id === this.params.orderPaymentBill?.id);
    return hers?.products?.length || hers?.services?.length
      ? Order.loadFromPaymentBill(order, hers)
      : this.totals.getShownOrder();
  }

  private offersCash() {
    const { totals, isLimited } = this;
    const isCheaper = totals.isCashDiscountEnable() && totals.getFigure('cash') !== null;
    return !isLimited && isCheaper && PaymentManager.getInstance().mayPayAtCounter();
  }

  private renderQuestion() {
    const { totals, tenders } = this;
    const { currency } = totals.order;
    const price = (kind: 'card' | 'cash') => formatAmount(currency, totals.getFigure(kind) ?? 0);
    if (!totals.isLoaded) return null;
    const { ebtAccountType } = totals.bill ?? {};
    // Only such a card pays this bill, at the price for cash.
    const card = ebtAccountType && getTransactionTenderAttributes(TransactionTenderType.EBT, ebtAccountType);
    return (
      <>
        <Text style={this.styles.question_text} accessibilityRole="header">
          {texts.customer_display_pay_question}
        </Text>
        <PriceCard
          title={card ? card.text : texts.customer_display_by_card}
          icon="credit-card"
          amount={card ? formatAmount(currency, totals.getResolvedPending() ?? 0) : price('card')}
          onPress={tenders.handleOnPressExtendedCard}
          testID="service-payment-action-card"
        />
        {!card && this.offersCash() && (
          <PriceCard
            title={texts.customer_display_in_cash}
            icon="cash"
            amount={price('cash')}
            onPress={this.handleOnPressCash}
            testID="service-payment-action-cash"
          />
        )}
      </>
    );
  }

  private renderAnswer = (title: string, name: string, onPress: () => void) => (
    <ButtonComponent
      title={title}
      inverse
      onPress={onPress}
      style={this.styles.answer}
      buttonStyle={this.styles.answer_surface}
      textStyle={this.styles.answer_text}
      testID={`customer-display-receipt-${name}`}
    />
  );

  protected renderReceipt(receipt: ReceiptOffer) {
    const { print, isAsked } = receipt;
    return (
      <>
        <Text style={this.styles.text}>{texts.customer_display_receipt_question}</Text>
        {print &&
          this.renderAnswer(texts.customer_display_receipt_paper, 'paper', () => this.handleOnPressPaper(print))}
        {isAsked &&
          this.renderAnswer(texts.customer_display_receipt_sent, 'sent', () => this.handleOnPressSent(receipt))}
        {this.renderAnswer(texts.customer_display_receipt_none, 'none', () => this.thank(null))}
      </>
    );
  }

  private renderThanks({ receipt, points: offer }: Thanks) {
    const { order } = this.totals;
    const points = order.loyaltyReceiptPointsEarned;
    return (
      <ShownThanks
        label={texts.customer_display_paid}
        figure={formatAmount(order.currency, toAmount(order.paid) - (this.paidBefore ?? 0))}
      >
        {!!points && (
          <Text style={this.styles.text}>
            {fillText(texts.customer_display_points, { points: formatNumber(String(points), order.currency) })}
          </Text>
        )}
        {offer ? <OwnPoints {...offer} onEnd={this.handleOnPointsEnd} /> : receipt && this.renderReceipt(receipt)}
      </ShownThanks>
    );
  }

  override render() {
    const { thanks } = this;
    return this.frame(
      null,
      <View style={this.theme.flex_1}>
        {this.renderSheets()}
        <ShownFrame
          order={this.getHerOrder()}
          side={thanks ? this.renderThanks(thanks) : this.renderQuestion()}
          asks
          onPressClose={thanks || this.isLimited ? undefined : this.handleOnPressClose}
        />
      </View>,
    );
  }
}

export { styles };

export default withAppearance(ServicePaymentCDActionCore, styles);

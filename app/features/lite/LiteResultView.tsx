import { CommonActions } from '@react-navigation/native';
import React from 'react';
import { Dimensions, Linking, Text, View } from 'react-native';
import QRCode from 'react-native-qrcode-svg';
import { ConnectionManager } from '@/api/ConnectionManager';
import { FiscalRecordsApi } from '@/api/fiscalRecords';
import { OrderListsApi } from '@/api/orderLists';
import type { LiteCheckoutFailure } from '@/features/checkout/LiteCheckoutManager/failures';
import { LiteCheckoutManager } from '@/features/checkout/LiteCheckoutManager/LiteCheckoutManager';
import ReceiptCustomerSelectorComponent from '@/features/customers/ReceiptCustomerSelectorComponent';
import { toMinor } from '@/features/draft/liteCart';
import { PrinterManager } from '@/features/printing/PrinterManager';
import { formatAmount } from '@/foundation/format/money';
import { error } from '@/foundation/logs/errors';
import { textsOf } from '@/foundation/texts/Localization';
import { liteTill } from '@/foundation/texts/lites/liteTill';
import { order as orderTexts } from '@/foundation/texts/orders/order';
import { printer } from '@/foundation/texts/printers/printer';
import type { Json } from '@/models/Model';
import { Order } from '@/models/orders/Order';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { LitePalette } from '@/ui/base/LitePalette';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import { Touchable } from '@/ui/controls/Touchable';
import { createSuccessAnimation } from '@/ui/parts/animations/success';
import { Icon } from '@/ui/parts/Icon';
import LottieComponent from '@/ui/parts/LottieComponent';
import BottomSheetSafeAreaMarginComponent from '@/ui/sheets/BottomSheetSafeAreaMarginComponent';
import { LitePayButton } from './LitePayButton';
import { LitePayHeader } from './LitePayHeader';
import styles from './LiteResultView.styles';
import { formatMinor } from './minor';

const texts = textsOf(liteTill, orderTexts, printer);

const POLL_MS = 4_000;
/** Where there is room, the tick is seen from across the counter. */
const TALL = 700;
/** What stands above and below the code. */
const aroundCode = (height: number) => (height > TALL ? 440 : 344);

const liteResultAnimation = createSuccessAnimation(LitePalette.positive);

interface Params {
  order?: Json | null;
  pending?: boolean;
  failed?: LiteCheckoutFailure | null;
  checkoutId?: string;
  totalMinor?: number;
  changeMinor?: number;
}

interface State {
  order: Order | null;
  pending: boolean;
  /** Nobody knows yet whether the card has paid. */
  isChecking: boolean;
  failed: LiteCheckoutFailure | null;
  qrUrl: string | null;
  loadingQr: boolean;
  printerEnabled: boolean;
}

/** What is still to be paid of an order. */
const restMinorOf = ({ total, paid }: Order) => Math.max(0, toMinor(total) - toMinor(paid));

const checkouts = () => LiteCheckoutManager.getInstance();
const printing = () => PrinterManager.getInstance();
const owner = () => ApplicationManager.getInstance().getOwner();

/** It is paid: the customer scans while the cashier prints or goes on. */
class LiteResultView extends ScreenComponent<ScreenProps<Params>, State> {
  private receipt = React.createRef<InstanceType<typeof ReceiptCustomerSelectorComponent>>();
  private printingStarted = false;
  private syncingSale = false;

  override state: State = this.begin();

  private begin(): State {
    const { order, pending, failed } = this.props.route.params ?? {};
    const sold = order ? new Order().deserialize(order) : null;
    return {
      order: sold,
      pending: pending === true,
      isChecking: false,
      failed: failed ?? null,
      qrUrl: null,
      loadingQr: !!sold?.id,
      printerEnabled: false,
    };
  }

  override componentDidMount() {
    this.loadQr();
    this.completePrinting();
    const { checkoutId } = this.props.route.params ?? {};
    if (checkoutId) this.releases.add(() => checkouts().leaveCounter(checkoutId, this.state.pending));
    if (!this.state.pending) return;
    this.releases.add(checkouts().watch(() => this.refreshPendingSale()));
    this.poll();
  }

  // Until the cloud has it -----------------------------------------------------------------------------------------------

  private poll = async () => {
    await this.refreshPendingSale();
    if (this.state.pending) this.later(POLL_MS, this.poll);
  };

  private async refreshPendingSale() {
    const { checkoutId } = this.props.route.params ?? {};
    if (!this.state.pending || this.syncingSale || !checkoutId) return;
    this.syncingSale = true;
    try {
      const order = await checkouts().syncCheckout(checkoutId);
      if (order?.id) return this.take(order);
      const failed = await checkouts().getFailedCheckout(checkoutId);
      if (failed) return this.setState({ pending: false, failed: failed.failure });
      const waiting = await checkouts().getPendingCheckout(checkoutId);
      // It may have gone out between the two questions.
      const sent = waiting ? null : await checkouts().syncCheckout(checkoutId);
      if (sent) this.take(sent);
      else this.setState({ pending: !!waiting, isChecking: waiting?.isCharging === true });
    } catch (failure) {
      error('LiteResultView/refreshPendingSale', failure);
    } finally {
      this.syncingSale = false;
    }
  }

  private take(order: Order) {
    this.printingStarted = false;
    this.setState({ order, pending: false, isChecking: false, loadingQr: true }, () => {
      this.loadQr();
      this.completePrinting();
    });
  }

  private async loadQr() {
    const { order } = this.state;
    if (!order?.id) return;
    const isCurrent = this.turn('qr');
    let qrUrl: string | null = null;
    try {
      const userId = ApplicationManager.getInstance().getUser()?.id;
      const records = order.verifactuRecordId
        ? await ConnectionManager.getInstance(FiscalRecordsApi).retrieveOrderVerifactuRecords(
            userId,
            owner()?.businessId,
            order.id,
          )
        : [];
      qrUrl = records?.find(record => record.qrUrl)?.qrUrl ?? null;
    } catch (failure) {
      error('LiteResultView/loadQr', failure);
    }
    if (isCurrent()) this.setState({ qrUrl, loadingQr: false });
  }

  // Paper ----------------------------------------------------------------------------------------------------------------

  /** The ticket comes by itself, once, where the printer's settings say so. */
  private async completePrinting() {
    if (this.printingStarted) return;
    this.printingStarted = true;
    try {
      const printerEnabled = await printing().hasPrinterCapabilities();
      this.setState({ printerEnabled });
      const { order, pending, failed } = this.state;
      if (pending || failed || !order?.id || restMinorOf(order) || !(await printing().canPrintAutomatic())) return;
      if (await printing().needPrintDialog())
        this.dialogComponent.current?.present({
          title: texts.printer_confirm_print_text,
          buttonPositiveTitle: texts.order_print,
          buttonPositiveOnPress: this.printReceipt,
          buttonNegativeTitle: texts.word_cancel,
        });
      else await this.printReceipt();
    } catch (failure) {
      error('LiteResultView/completePrinting', failure);
    }
  }

  private async print(tag: string, run: (order: Order) => Promise<unknown>) {
    const { order, pending } = this.state;
    if (!order?.id || pending) return;
    try {
      await run(order);
    } catch (failure) {
      error(`LiteResultView/${tag}`, failure);
      this.dialogComponent.current?.present({ title: texts.lite_result_not_printed });
    }
  }

  private printReceipt = () => this.print('printReceipt', order => printing().printLiteTicket(order, 'invoice'));

  /** One slip for each card, in the order in which they paid. */
  private printTransactionReceipt = () =>
    this.print('printTransactionReceipt', async given => {
      const order = await printing().ensureOrderReadyForPrint(given);
      const payments = this.cardPayments(order).sort((one, other) => Number(one.id) - Number(other.id));
      for (const payment of payments) await printing().printLiteSlip(order, payment);
    });

  private cardPayments = (order: Order | null) =>
    order?.getPurchaseTransactions().filter(payment => payment.hasTerminalPayment()) ?? [];

  /** What the bank has said to the card, as customers are asked for when they doubt a payment. */
  private authorizationCode(): string | null {
    const codes = (this.state.order?.transactions ?? []).map(
      payment => payment.getTerminalTransactionInformation().approvalCode ?? payment.authorizationCode,
    );
    return codes.find(Boolean) ?? null;
  }

  // Without paper --------------------------------------------------------------------------------------------------------

  private sendEmail = () => {
    const { order } = this.state;
    if (!order?.id) return;
    const customer = order.requestCustomer;
    const customerId = customer?.default ? null : (customer?.id ?? order.requestCustomerId);
    const isKnown = customerId && customer?.email;
    if (!isKnown) return void this.receipt.current?.present({ order }, this.saySent);
    return this.act(
      'LiteResultView/sendEmail',
      () => {
        const { userId = null, businessId = null } = owner() ?? {};
        const api = ConnectionManager.getInstance(OrderListsApi);
        return api.sendOrderReceipt(userId, businessId, order.id, 'email', Number(customerId));
      },
      this.saySent,
    );
  };

  private saySent = () => this.dialogComponent.current?.present({ title: texts.lite_result_email_sent });

  private openWhatsapp = async () => {
    const { totalMinor } = this.props.route.params ?? {};
    const lines = [texts.lite_result_done, formatMinor(Number(totalMinor) || 0), this.state.qrUrl];
    try {
      await Linking.openURL(`whatsapp://send?text=${encodeURIComponent(lines.filter(Boolean).join('\n'))}`);
    } catch (failure) {
      error('LiteResultView/openWhatsapp', failure);
      this.dialogComponent.current?.present({ title: texts.lite_result_whatsapp_unavailable });
    }
  };

  private newSale = () =>
    this.props.navigation.dispatch(
      CommonActions.reset({ index: 0, routes: [{ name: Screens.LITE_SALES, params: { freshSale: true } }] }),
    );

  // What is seen ---------------------------------------------------------------------------------------------------------

  private renderDelivery(icon: string, label: string, disabled: boolean, onPress: () => unknown) {
    return (
      <Touchable
        key={icon}
        style={[this.styles.delivery, disabled && this.styles.delivery_disabled]}
        activeOpacity={0.8}
        disabled={disabled}
        onPress={onPress}
        accessibilityLabel={label}
        testID="lite-result-press"
      >
        <Icon name={icon} size={40} color={LitePalette.secondaryText} />
        <Text style={this.styles.delivery_text} numberOfLines={2}>
          {label}
        </Text>
      </Touchable>
    );
  }

  private renderDeliveries() {
    const { order, printerEnabled } = this.state;
    return (
      <View style={this.styles.deliveries}>
        {this.renderDelivery('printer-outline', texts.lite_result_print, !printerEnabled, this.printReceipt)}
        {this.renderDelivery(
          'credit-card-outline',
          texts.lite_result_slip,
          !printerEnabled || !this.cardPayments(order).length,
          this.printTransactionReceipt,
        )}
        {this.renderDelivery('email-outline', texts.lite_result_email, false, this.sendEmail)}
        {this.renderDelivery('whatsapp', texts.lite_result_whatsapp, false, this.openWhatsapp)}
      </View>
    );
  }

  /** Where it stands, large enough to be read in passing, and above all cards that come over the page. */
  private renderState(icon: string, color: string, title: string, text?: string) {
    const { totalMinor = 0, changeMinor = 0 } = this.props.route.params ?? {};
    const hasIcon = !!text || Dimensions.get('window').height > TALL;
    return (
      <View style={this.styles.notice} role="status" testID="lite-result-state">
        {hasIcon && <Icon name={icon} size={88} color={color} />}
        <Text style={this.styles.total}>{formatMinor(totalMinor)}</Text>
        {changeMinor > 0 && (
          <Text style={this.styles.notice_title}>
            {texts.formatString(texts.lite_result_change, formatMinor(changeMinor))}
          </Text>
        )}
        <Text style={this.styles.notice_title}>{title}</Text>
        {!!text && <Text style={this.styles.notice_text}>{text}</Text>}
      </View>
    );
  }

  private renderOpen() {
    const { pending, isChecking, failed } = this.state;
    if (failed) return this.renderState('cloud-alert', LitePalette.destructive, texts.lite_result_refused);
    if (isChecking)
      return this.renderState(
        'credit-card-clock-outline',
        '#c77700',
        texts.lite_result_checking,
        texts.lite_result_checking_text,
      );
    if (pending)
      return this.renderState(
        'cloud-upload-outline',
        LitePalette.positive,
        texts.lite_result_waiting,
        texts.lite_result_waiting_text,
      );
    return this.renderState(
      'credit-card-off-outline',
      LitePalette.destructive,
      texts.lite_result_unpaid,
      texts.lite_result_unpaid_text,
    );
  }

  private renderCode() {
    const { qrUrl, loadingQr } = this.state;
    const { width, height } = Dimensions.get('window');
    if (!qrUrl) return <Text style={this.styles.text}>{loadingQr ? texts.lite_result_registering : ''}</Text>;
    return (
      <View style={this.styles.code} testID="lite-result-code">
        <QRCode
          value={qrUrl}
          size={Math.min(width - 64, height - aroundCode(height), 420)}
          ecl="M"
          color={LitePalette.ink}
        />
        <Text style={this.styles.text}>{texts.lite_result_scan}</Text>
      </View>
    );
  }

  /** A card may have less than was asked: the rest comes before the next customer. */
  private renderRest(order: Order, restMinor: number) {
    const paid = formatAmount(order.currency, order.paid);
    return (
      <>
        {this.renderState(
          'credit-card-clock-outline',
          '#c77700',
          texts.formatString(texts.lite_result_rest, formatMinor(restMinor)),
          texts.formatString(texts.lite_result_rest_text, paid),
        )}
        <View style={this.styles.ways}>
          <ButtonComponent
            title={texts.lite_result_new_sale}
            inverse
            onPress={this.newSale}
            testID="lite-result-new-sale"
          />
          <LitePayButton
            title={texts.lite_result_take_rest}
            onPress={() =>
              navigate(this.props.navigation, Screens.SERVICE_PAYMENT_ACTION, {
                orderSerialized: order.getSerialized(),
              })
            }
            testID="lite-result-rest"
          />
        </View>
      </>
    );
  }

  private renderDone() {
    const { totalMinor = 0, changeMinor = 0 } = this.props.route.params ?? {};
    const isTall = Dimensions.get('window').height > TALL;
    const code = this.authorizationCode();
    const paid = code ? texts.formatString(texts.lite_result_authorized, code) : texts.lite_result_paid;
    const said = changeMinor ? texts.formatString(texts.lite_result_change, formatMinor(changeMinor)) : paid;
    return (
      <>
        <View style={[this.styles.paid, isTall && this.styles.paid_tall]}>
          <LottieComponent
            source={liteResultAnimation}
            autoPlay
            style={[this.styles.tick, isTall && this.styles.tick_tall]}
          />
          <View style={isTall && this.styles.texts_tall}>
            <Text style={this.styles.total} accessibilityRole="header" testID="lite-result-total">
              {formatMinor(totalMinor)}
            </Text>
            <Text style={changeMinor ? this.styles.change : this.styles.text}>{said}</Text>
          </View>
        </View>
        {this.renderCode()}
        {this.renderDeliveries()}
      </>
    );
  }

  override render() {
    const { order, pending, failed } = this.state;
    const sold = order?.id && !pending && !failed ? order : null;
    const restMinor = sold ? restMinorOf(sold) : 0;
    return this.frame(
      null,
      <View style={this.styles.page}>
        <LitePayHeader />
        <View style={this.styles.content}>
          {sold && restMinor > 0 ? (
            this.renderRest(sold, restMinor)
          ) : (
            <>
              {sold ? this.renderDone() : this.renderOpen()}
              <LitePayButton title={texts.lite_result_new_sale} onPress={this.newSale} testID="lite-result-new-sale" />
            </>
          )}
        </View>
        <BottomSheetSafeAreaMarginComponent type="bottom" />
        <ReceiptCustomerSelectorComponent ref={this.receipt} />
      </View>,
    );
  }
}

export default withAppearance(LiteResultView, styles);

/*
 * Opens a sheet on which one payment is taken for an order or invoice, and reports the outcome
 * through the props. A request enters through present, and take then picks the path by tender
 * type: cash and externally handled tenders go back to the screen as an entry, gift cards and
 * client credit are settled through settle, and cards are left to CardPayment. State holds the
 * stage shown and isWorking, which blocks a second start, while the request itself is kept in a
 * field. A payment that changed the order ends in finish, which closes the sheet before the screen
 * is told.
 */
import React from 'react';
import type { PaymentDeviceRecord } from '@/api/displays';
import { PrinterManager } from '@/features/printing/PrinterManager';
import { formatAmount } from '@/foundation/format/money';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { error } from '@/foundation/logs/errors';
import { connectionErrorTitle } from '@/foundation/logs/errorTitles';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { hasReference } from '@/foundation/logs/ServerError';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { tender as tenderTexts } from '@/foundation/texts/tender';
import { newUuid } from '@/foundation/uuid';
import { isDue } from '@/models/amounts';
import { Invoice } from '@/models/documents/Invoice';
import { Balance } from '@/models/loyalty/Balance';
import type { PlatformCard } from '@/models/loyalty/PlatformCard';
import type { Order } from '@/models/orders/Order';
import type { Denomination } from '@/models/payments/Denomination';
import { TransactionTenderType } from '@/models/payments/TransactionTender';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import ContainerLoadingComponent, { LoadingStatus } from '@/ui/dialogs/ContainerLoadingComponent';
import DialogComponent from '@/ui/dialogs/DialogComponent';
import { SheetComponent } from '@/ui/sheets/SheetComponent';
import { type Payee, purposeOf } from '../charge/cardPurpose';
import { type CardEnd, settleCharges } from '../charge/cardSale';
import { offeredWays } from '../charge/offeredWays';
import type { RecoveryOptions, TenderSheet, TenderSheetProps, TenderSheetRequest } from '../charge/tenderSheet';
import type { TenderEntry } from '../charge/tenders';
import { whenActive } from '../charge/whenActive';
import SignatureComponent from '../SignatureComponent/SignatureComponent';
import CardPayment from './CardPayment';
import { CashChange } from './CashChange';
import { payByClientCredit, payByGiftCard } from './settledTenders';
import TenderForm from './TenderForm';
import { CARD_HEIGHT, getFormHeight } from './TenderForm.styles';
import { getTenderChoices, type TenderChoice } from './tenderChoices';

const texts = textsOf(tenderTexts);

/**
 * A cash tender above what is pending moves form to change; a card moves it to card. Both can lead
 * back to form, except where the card stage has no value.
 */
type Stage =
  | { name: 'form' }
  | { name: 'change'; tender: TenderEntry }
  /** Without a value nothing is charged: the end of an earlier charge is dealt with. */
  | { name: 'card'; value: number | null; end: CardEnd | null };

interface State {
  stage: Stage;
  /** The terminal or the server is at work on the payment, so the sheet stays. */
  isWorking: boolean;
  /** What a card has changed, while the sheet still explains it. */
  updated: Payee | null;
  /** As they were known when it opened: notes that came later would push the keys from under a finger. */
  denominations: readonly Denomination[];
}

const { CASH, PRESENT, EBT, GIFT_CARD, CLIENT_CREDIT } = TransactionTenderType;

const app = () => ApplicationManager.getInstance();
/**
 * btoa reads each character as one byte, so the bytes are first turned into characters of code 0
 * to 255.
 */
const toBase64 = (bytes: Uint8Array) => btoa(Array.from(bytes, byte => String.fromCharCode(byte)).join(''));
const log = (event: string, data?: object) => opsLog(LogAction.PAYMENT, `AddPaymentSelectorComponent/${event}`, data);

/** Takes one tender: hands it to the screen, or settles it with the terminal and the server by itself. */
class AddPaymentSelectorComponent
  extends SheetComponent<TenderSheetProps, TenderSheetRequest, State>
  implements TenderSheet
{
  override state: State = { stage: { name: 'form' }, isWorking: false, updated: null, denominations: [] };
  private dialog = React.createRef<InstanceType<typeof DialogComponent>>();
  private overlay = React.createRef<InstanceType<typeof ContainerLoadingComponent>>();
  private signature = React.createRef<InstanceType<typeof SignatureComponent>>();
  private card = React.createRef<InstanceType<typeof CardPayment>>();
  private form = React.createRef<InstanceType<typeof TenderForm>>();
  /**
   * Kept apart from the state because prepareOnly stores it without opening anything, and
   * recoverPendingPaymentTransaction later reads from it whose charges to look for.
   */
  private request: TenderSheetRequest | null = null;
  /**
   * True while sign waits for the customer. It lets a skipped recovery answer true instead of
   * false.
   */
  private isSigning = false;

  // For the screen -------------------------------------------------------------------------------------------------------

  override present(request: TenderSheetRequest) {
    // Replacing the request now would change the order under a running payment, since sign and
    // presentFailure read this.request after their waits.
    if (this.state.isWorking) return log('present skipped, a payment is under way', { paid: purposeOf(request).key });
    // An open sheet knows the order already, and has to remember what it was opened for.
    if (request.prepareOnly && this.sheet.current?.isOpen) return;
    this.request = request;
    if (request.prepareOnly) return;
    // A headless request takes the first choice for the whole pending amount, without asking. With
    // 30 pending, take is called with 30.
    const [choice] = getTenderChoices(request);
    if (!request.headless || !choice) this.open({ name: 'form' });
    else this.take(choice, request.pending);
  }

  /**
   * Answers true when an earlier charge was found or is being dealt with, and false when there is
   * nothing to settle or no saved order or invoice to look for.
   */
  recoverPendingPaymentTransaction = async ({ auto, reference }: RecoveryOptions): Promise<boolean> => {
    const { request } = this;
    const paid = request?.order ?? request?.invoice;
    if (!request || !paid?.id || this.state.isWorking) {
      log('recoverPendingPaymentTransaction skipped', { id: paid?.id, reference, isWorking: this.state.isWorking });
      // While the customer signs for it, the charge is in good hands.
      return this.isSigning;
    }
    // A sheet that is closing takes its answers with it.
    if (this.card.current && this.sheet.current?.isOpen) this.card.current.settle();
    else {
      // This can wait for long, so isWorking is read once more afterwards: the check at the top no
      // longer holds by then.
      const end = await settleCharges(purposeOf(request), reference);
      if (!end) return false;
      // Somebody has begun a card payment meanwhile, which has found the same.
      if (this.state.isWorking) return true;
      // With auto, an end that carries an order is reported without opening the sheet. Other ends
      // open the card stage with a null value, so that CardPayment shows the end instead of
      // charging.
      if (auto && 'order' in end) this.finish(end.order);
      else this.open({ name: 'card', value: null, end });
    }
    return true;
  };

  // From start to end ----------------------------------------------------------------------------------------------------

  private open(stage: Stage) {
    if (!this.request) return;
    // Resets what an earlier payment left behind. A leftover updated would make handleOnCardLeft
    // report the previous order.
    this.setState({ stage, isWorking: false, updated: null, denominations: offeredWays().denominations });
    super.present(this.request);
  }

  /**
   * The screen hears of it in the same moment in which it can be pressed again: until then it asks for money that has
   * been paid.
   */
  private finish(paid: Payee) {
    // Order and invoice share this path, and the class of the result decides which callback hears
    // of it.
    this.dismiss();
    this.props.onLoading?.(false);
    if (paid instanceof Invoice) this.props.onInvoiceUpdated?.(paid);
    else this.props.onOrderUpdated?.(paid);
  }

  /**
   * Reports the start of loading but not its end. CardPayment calls this with false before it
   * hands over the result, and releasing the screen here would let it be pressed with the old
   * order. The end is reported by finish, by the card handlers or by the catch in settle.
   */
  private setWorking = (isWorking: boolean) => {
    this.setState({ isWorking });
    if (isWorking) this.props.onLoading?.(true);
  };

  // One tender -----------------------------------------------------------------------------------------------------------

  private take = (choice: TenderChoice, value: number) => {
    const { request } = this;
    if (!request) return;
    const { type, custom, isExternal } = choice;
    // A card on an external terminal is not charged here. It falls through to the plain entry
    // below, marked with cardExternalTerminal.
    const isCard = (type === PRESENT || type === EBT) && !isExternal;
    if (isCard) return this.takeByCard(value);
    // Carries the order as a definite value for the two server payments. For an invoice it is
    // undefined, and the same types then go back to the screen as an ordinary entry.
    const ofOrder = request.order && { ...request, order: request.order };
    if (type === GIFT_CARD && ofOrder)
      return this.settle('handleOnPerformGiftCardPayment', () => payByGiftCard(ofOrder, value));
    if (type === CLIENT_CREDIT && ofOrder)
      return this.settle('reportClientCreditPayment', async () => {
        // Asked for inside settle, so isWorking already holds while the customer signs. A null
        // signature does not stop the payment.
        const signature = app().isTransactionSignatureEnabled() ? await this.sign(value) : null;
        return payByClientCredit(ofOrder, value, signature);
      });

    // An existing tender keeps its id, so the entry can be matched to the one being edited;
    // otherwise a new id is made.
    const tender: TenderEntry = {
      id: request.tender?.id ?? newUuid(),
      type,
      currency: request.currency,
      value,
      ...(custom && { customTypeId: custom.id, customTypeName: custom.name }),
      ...(isExternal && { cardExternalTerminal: true }),
    };
    if (type === CASH) this.openDrawer();
    // With 18 pending and 20 given, the difference of 2 is due to the customer, so the change is
    // shown and handBack waits for a press. An exact 18 leaves 0 and is handed back at once.
    if (type === CASH && isDue(value - request.pending)) this.setState({ stage: { name: 'change', tender } });
    else this.handBack(tender);
  };

  private handBack(tender: TenderEntry) {
    this.props.onPress(tender);
    this.dismiss();
  }

  /** The change lies in it. Nobody waits for it. */
  private openDrawer() {
    PrinterManager.getInstance()
      .openDrawer('cash taken')
      .catch(failure => error('AddPaymentSelectorComponent/openDrawer', failure));
  }

  private takeByCard(value: number) {
    const stage: Stage = { name: 'card', value, end: null };
    // An open sheet changes only its stage, which keeps the form mounted for the way back. A
    // headless request arrives with the sheet closed and has to go through open.
    if (this.sheet.current?.isOpen) this.setState({ stage });
    else this.open(stage);
  }

  // Settled by the server ------------------------------------------------------------------------------------------------

  private async settle(operation: string, pay: () => Promise<Order>) {
    // Runs one server payment at a time. A failure is logged and shown in a dialog rather than
    // thrown, so callers need not catch it, and the sheet stays open for another try.
    if (this.state.isWorking) return log(`${operation} skipped`, { reason: 'already reporting' });
    this.setWorking(true);
    this.overlay.current?.setStatus(LoadingStatus.LOADING);
    try {
      this.finish(await pay());
    } catch (failure) {
      error(`AddPaymentSelectorComponent/${operation}`, failure);
      this.props.onLoading?.(false);
      this.presentFailure(failure);
    }
    this.overlay.current?.setStatus(LoadingStatus.NONE);
    this.setWorking(false);
  }

  /** Another till has taken from the card meanwhile: what is left can still pay. */
  private askWithLess(request: TenderSheetRequest, card: PlatformCard, amount: number) {
    // Works on a copy of the card, so the request that failed keeps its own balance. If 30 was
    // asked and 12 is left, the dialog names 12 and its button presents the request again with 12
    // on the card; at 0 it closes the sheet.
    const platformCard = card.copyWith({
      balance: new Balance().copyWith({ ...card.balance, platformCard: null, amount }),
    });
    this.dialog.current?.present({
      title: fillText(texts.tender_card_balance, { amount: formatAmount(request.currency, amount) }),
      buttonPositiveOnPress: () => (amount > 0 ? this.present({ ...request, platformCard }) : this.dismiss()),
    });
  }

  private presentFailure(failure: unknown) {
    const { request } = this;
    const left = hasReference(failure, ErrorReferences.GIFT_CARD_BALANCE);
    const balance = left ? failure.details?.balance : undefined;
    // The type is tested rather than the truth of the value, because a balance of 0 must also
    // reach askWithLess.
    if (request?.platformCard && typeof balance === 'number')
      return this.askWithLess(request, request.platformCard, balance);
    // Held here for the button, since this.request may be another one by the time it is pressed.
    const order = this.request?.order;
    const isCanceled = hasReference(failure, ErrorReferences.ORDER_CANCELED);
    this.dialog.current?.present({
      title: connectionErrorTitle(failure),
      buttonPositiveOnPress: () => {
        if (!isCanceled || !order) return;
        this.dismiss();
        this.props.onOrderCanceled?.(order);
      },
    });
  }

  // The signature --------------------------------------------------------------------------------------------------------

  private sign = async (value: number) => {
    const amount = formatAmount(this.request?.currency, value);
    // Set before the wait and cleared after it, so it covers the time until the app is active as
    // well as the signing itself.
    this.isSigning = true;
    const signature = await new Promise<Uint8Array | null>(onComplete => {
      // Without the screen there is nobody to sign, and the payment goes on.
      whenActive(() =>
        this.signature.current ? this.signature.current.present({ amount, onComplete }) : onComplete(null),
      );
    });
    this.isSigning = false;
    return signature && toBase64(signature);
  };

  // The card -------------------------------------------------------------------------------------------------------------

  handleOnCardUpdated = (order: Payee, isPlain: boolean) => {
    // When there is something to explain, the order waits in updated and the screen stays in
    // loading until handleOnCardLeft passes it on.
    if (isPlain) this.finish(order);
    else this.setState({ updated: order });
  };

  handleOnCardFailed = () => this.props.onLoading?.(false);

  handleOnCardLeft = () => {
    const { stage, updated } = this.state;
    // Comes first, because a changed order must reach the screen whichever way the card stage is
    // left.
    if (updated) return this.finish(updated);
    this.props.onLoading?.(false);
    const { request } = this;
    // Where the sheet knows cards alone, the other ways stand on the page below.
    const hasOthers = !!request && getTenderChoices(request).length > 1;
    // Going back to the form makes sense only after a charge with an amount, in a sheet that has a
    // form and more than one choice.
    if (stage.name !== 'card' || stage.value === null || request?.headless || !hasOthers) return this.dismiss();
    this.setState({ stage: { name: 'form' } });
  };

  handleOnPressPaymentDevice = (device: PaymentDeviceRecord, amount: number | null) => {
    this.dismiss();
    this.props.onPressPaymentDevice?.(device, amount);
  };

  // What is seen ---------------------------------------------------------------------------------------------------------

  handleOnBackPress = () => {
    if (this.state.isWorking) return;
    // Takes the same way as the leave button, so an order waiting in updated is reported and not
    // lost.
    if (this.state.stage.name === 'card') this.handleOnCardLeft();
    else this.dismiss();
  };

  /** At the terminal nothing is decided by a key that slipped. */
  private handleOnEnter(stage: Stage) {
    if (stage.name === 'form') this.form.current?.submit();
    else if (stage.name === 'change') this.handBack(stage.tender);
  }

  protected override look(request: TenderSheetRequest) {
    // Swiping is also off while updated is set, as that order is handed over by handleOnCardLeft.
    const { isWorking, stage, updated } = this.state;
    return {
      snapPoints: [this.hasForm(request) ? getFormHeight(getTenderChoices(request).length) : CARD_HEIGHT],
      label: texts.word_pay,
      testID: this.props.testIDPrefix,
      enablePanDownToClose: !isWorking && !updated,
      onBackPress: this.handleOnBackPress,
      onEnter: () => this.handleOnEnter(stage),
    };
  }

  protected override content(request: TenderSheetRequest) {
    const { testIDPrefix } = this.props;
    const { stage, denominations } = this.state;
    // The form stays mounted behind the change and card stages and is merely told that it is not
    // shown, so its state survives a step back.
    const isForm = stage.name === 'form';
    return (
      <ContainerLoadingComponent ref={this.overlay}>
        {this.hasForm(request) && (
          <TenderForm
            ref={this.form}
            request={request}
            denominations={denominations}
            isShown={isForm}
            onTake={this.take}
            testIDPrefix={testIDPrefix}
          />
        )}
        {!isForm && this.renderStage(stage, request)}
      </ContainerLoadingComponent>
    );
  }

  /** Whether people choose what is paid, and how. */
  private hasForm({ headless }: TenderSheetRequest) {
    const { stage } = this.state;
    // A card stage without a value only explains an earlier charge, so there is no amount to
    // choose.
    return !headless && !(stage.name === 'card' && stage.value === null);
  }

  private renderStage(stage: Exclude<Stage, { name: 'form' }>, request: TenderSheetRequest) {
    // The device handler is passed on only if the screen gave one; CardPayment lists no devices
    // without it.
    const { testIDPrefix, onPressPaymentDevice } = this.props;
    if (stage.name === 'change')
      return (
        <CashChange
          tender={stage.tender}
          pending={request.pending}
          onContinue={() => this.handBack(stage.tender)}
          onBack={() => this.setState({ stage: { name: 'form' } })}
          testIDPrefix={testIDPrefix}
        />
      );
    return (
      <CardPayment
        ref={this.card}
        request={request}
        value={stage.value}
        end={stage.end}
        sign={this.sign}
        onWorking={this.setWorking}
        onUpdated={this.handleOnCardUpdated}
        onFailed={this.handleOnCardFailed}
        onLeave={this.handleOnCardLeft}
        onPressPaymentDevice={onPressPaymentDevice && this.handleOnPressPaymentDevice}
        testIDPrefix={testIDPrefix}
      />
    );
  }

  override render() {
    // The dialog and the signature stand beside the sheet, because a headless gift card or client
    // credit is settled without opening it.
    return (
      <>
        {super.render()}
        <DialogComponent ref={this.dialog} />
        <SignatureComponent ref={this.signature} />
      </>
    );
  }
}

export default withAppearance(AddPaymentSelectorComponent);

import type { PaymentDeviceRecord } from '@/api/displays';
import { sendCustomerDisplayOrderForPayment } from '@/features/payments/displays/hostPayment';
import { PrinterManager } from '@/features/printing/PrinterManager';
import { roundToTwoDecimals } from '@/foundation/format/money';
import { error } from '@/foundation/logs/errors';
import { textsOf } from '@/foundation/texts/Localization';
import { collectors } from '@/foundation/texts/payments/collectors';
import { payment } from '@/foundation/texts/payments/payment';
import { newUuid } from '@/foundation/uuid';
import { isDue, sumOf, toAmount } from '@/models/amounts';
import type { PlatformCard } from '@/models/loyalty/PlatformCard';
import { TransactionTenderType } from '@/models/payments/TransactionTender';
import type { TransactionTenderTypeCustom } from '@/models/payments/TransactionTenderTypeCustom';
import { CodeVerifierMode } from '@/shell/navigation/CodeVerifierMode';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { facesCustomer } from '@/shell/session/station';
import { takesCardsElsewhere, takesCardsHere, takesOtherWays } from '../charge/collected';
import { isEbtBill, isSnapBill } from '../charge/ebt';
import { likelyCash } from '../charge/likelyCash';
import { findWays, offeredWays } from '../charge/offeredWays';
import { spendableCard } from '../charge/spendableCard';
import type { OrderTenderRequest, TenderSheetRequest } from '../charge/tenderSheet';
import type { TenderEntry } from '../charge/tenders';
import { log } from './log';
import type { PaymentScreen } from './PaymentScreen';

const { CASH, BANK_TRANSFER, PRESENT, CUSTOM, CLIENT_CREDIT, GIFT_CARD } = TransactionTenderType;
const texts = textsOf(collectors, payment);

/** The ways to pay, and what the customer has handed over so far. */
export class PaymentTenders {
  /** Each payer of a split order hands over her own. */
  private byBill = new Map<number | null, readonly TenderEntry[]>();

  constructor(private readonly screen: PaymentScreen) {
    const { tenders = [], orderPaymentBill } = screen.params;
    this.byBill.set(orderPaymentBill?.id ?? null, tenders);
  }

  /** What else can be offered. The screen is of use before it is here, and without it. */
  load = () => findWays(() => this.screen.redraw());

  // What was handed over -----------------------------------------------------------------------------------------------

  private get billId() {
    return this.screen.totals.bill?.id ?? null;
  }

  /** On this screen; the server does not know of it yet. */
  get entered(): readonly TenderEntry[] {
    return this.byBill.get(this.billId) ?? [];
  }

  private set entered(tenders: readonly TenderEntry[]) {
    this.byBill.set(this.billId, tenders);
  }

  getOrderTenders(): TenderEntry[] {
    const { order, bill } = this.screen.totals;
    return order.getTenders(bill?.id).map(tender => ({
      id: String(tender.id),
      type: tender.type!,
      currency: tender.currency,
      value: toAmount(tender.amount),
      terminalTransactionId: tender.processorTerminalTransactionId,
      ebtAccountType: tender.ebtAccountType,
      customTypeName: tender.customTypeName,
      cardExternalTerminal: tender.cardExternalTerminal === true,
      blocked: true,
    }));
  }

  getAllTenders(): TenderEntry[] {
    return this.screen.totals.isPaid() ? this.getOrderTenders() : [...this.getOrderTenders(), ...this.entered];
  }

  /** Records the payment as soon as nothing is due any more. */
  handleOnSetTender = (tender: TenderEntry, submit = true) => {
    const isNew = !this.entered.some(({ id }) => id === tender.id);
    // Whoever comes from the receipt of a transfer has just seen it.
    const mustBeSeen =
      !this.screen.params.autoTriggerBankTransfer &&
      ApplicationManager.getInstance().isRequiredBankTransferPaymentReceipt();
    if (tender.type !== BANK_TRANSFER || !isNew || !mustBeSeen) return this.enter(tender, submit);
    this.screen.ask({
      title: texts.collectors_transfer_question,
      buttonPositiveTitle: texts.collectors_transfer_seen,
      buttonNegativeTitle: texts.word_cancel,
      buttonPositiveOnPress: () => this.enter(tender, submit),
    });
  };

  private enter(tender: TenderEntry, submit: boolean) {
    const { id, type, value } = tender;
    log('handleOnSetTender', { id, type, value });
    const isKnown = this.entered.some(other => other.id === id);
    this.entered = isKnown ? this.entered.map(other => (other.id === id ? tender : other)) : [...this.entered, tender];
    this.screen.redraw();
    const pending = this.screen.totals.getResolvedPending();
    if (submit && pending !== null && !isDue(pending)) this.screen.submission.submitPaymentReceived();
  }

  handleOnRemoveTender = ({ id }: TenderEntry) => {
    this.entered = this.entered.filter(tender => tender.id !== id);
    this.screen.redraw();
  };

  /** Of every payer. */
  getEnteredTotal() {
    return sumOf([...this.byBill.values()].flat(), tender => tender.value);
  }

  giveBack() {
    this.byBill.clear();
  }

  /** They have reached the server. */
  clear(billId: number | null) {
    this.byBill.delete(billId);
  }

  // How it can be paid -------------------------------------------------------------------------------------------------

  getSupportedPaymentTypes(): TransactionTenderType[] {
    const { totals } = this.screen;
    if (this.isEbt) return [];
    const card = takesCardsHere() ? [PRESENT] : [];
    if (this.isCardOnly()) return card;
    const cash = this.screen.isCashTenderAllowed() ? [CASH] : [];
    const transfer = ApplicationManager.getInstance().isBankTransferDisabled() ? [] : [BANK_TRANSFER];
    const others = takesOtherWays() ? [CUSTOM] : [];
    if (!totals.isCashDiscountEnable()) return [...cash, ...transfer, ...card, ...others];
    return totals.priceKind === 'cash' ? [...cash, ...transfer, ...others] : card;
  }

  /** Only food or cash benefits pay this bill. */
  get isEbt() {
    return isEbtBill(this.screen.totals.bill);
  }

  /** The customer herself stands before this device. */
  isCardOnly = () => facesCustomer();

  get currency() {
    return this.screen.totals.order.currency;
  }

  get hasTerminal() {
    return offeredWays().hasTerminal || !!this.cardDisplay;
  }

  /** The customer's display, if it can charge cards. */
  get display() {
    return this.paymentDevices.find(({ isDisplay }) => isDisplay) ?? null;
  }

  /** The same, where cards are charged on it and not here. */
  private get cardDisplay() {
    return ApplicationManager.getInstance().isTerminalCardCustomerDisplayEnabled() ? this.display : null;
  }

  /** The customer's display, where only that can ask for the code of a card. */
  get codeDisplay() {
    return this.cardDisplay ?? (offeredWays().hasTerminal ? null : this.display);
  }

  get paymentDevices() {
    return offeredWays().paymentDevices;
  }

  get transactionTenderTypesCustom() {
    return offeredWays().transactionTenderTypesCustom;
  }

  /** On unless it was switched off. */
  isCashExactEnabled() {
    return ApplicationManager.getInstance().getEntityOption()?.cashExact !== false;
  }

  isCardExternalTerminalEnabled() {
    const { totals } = this.screen;
    const isAtCashPrice = totals.isCashDiscountEnable() && totals.priceKind === 'cash';
    return takesCardsElsewhere() && !isAtCashPrice && !this.isEbt;
  }

  /** Round sums that the customer is likely to hand over. */
  getLikelyCash() {
    return likelyCash(this.screen.totals.getResolvedPending() ?? 0, this.currency, offeredWays().denominations);
  }

  private take(type: TransactionTenderType, value = this.screen.totals.getResolvedPending(), fields = {}) {
    if (value === null || !isDue(value)) return;
    this.screen.submission.whenClear(() => {
      if (type === CASH) this.openDrawer();
      this.handleOnSetTender({ id: newUuid(), type, currency: this.currency, value, ...fields });
    });
  }

  /** Nobody waits for it: a drawer that stays shut must not hold up the payment. */
  private openDrawer() {
    PrinterManager.getInstance()
      .openDrawer('cash taken')
      .catch(failure => error('ServicePaymentActionView/openDrawer', failure));
  }

  /** A tip raises what is due, so it comes before the amount is taken. */
  private start = (isCard: boolean, pay: () => void) => this.screen.tips.before(isCard, pay);

  handleOnPressExtendedCashExact = () => this.start(false, () => this.take(CASH));
  handleOnPressLikelyCash = (value: number) => this.start(false, () => this.take(CASH, value));
  handleOnPressExtendedBankTransfer = () => this.start(false, () => this.take(BANK_TRANSFER));
  handleOnPressExtendedCustom = ({ id, name }: TransactionTenderTypeCustom) =>
    this.start(false, () => this.take(CUSTOM, undefined, { customTypeId: id, customTypeName: name }));

  /** Where cash costs less, the price changes for the rest. */
  canPayRestByCard() {
    const { totals } = this.screen;
    return totals.isCashDiscountEnable() && totals.priceKind === 'cash' && this.entered.length > 0;
  }

  /** What was given so far was agreed at the price for cash, so the server has to know of it first. */
  handleOnPressRestByCard = async () => {
    await this.screen.submission.submitPaymentReceived();
    if (!this.entered.length) this.screen.totals.handleOnPressTotal('card');
  };

  // Through the tender sheet -------------------------------------------------------------------------------------------

  /** Everything that the sheet has to know of what is paid here. */
  request(fields: Partial<TenderSheetRequest> = {}): OrderTenderRequest {
    const { totals, tips } = this.screen;
    return {
      pending: totals.getResolvedPending() ?? 0,
      currency: this.currency,
      supportedTypes: this.getSupportedPaymentTypes(),
      order: totals.order,
      skippedTotal: totals.getSkippedTotal(),
      tips: tips.lines,
      recordEntered: this.screen.submission.recordEntered,
      ...(totals.bill && { paymentBillId: totals.bill.id }),
      ...fields,
    };
  }

  private open = (fields: Partial<TenderSheetRequest>) => this.screen.tenderSheet()?.present(this.request(fields));
  private present = (fields: Partial<TenderSheetRequest>) => this.screen.submission.whenClear(() => this.open(fields));

  /** A card is left out where nothing could charge it, unless the price is for cards alone: then the sheet says so. */
  private getChargeableTypes() {
    const types = this.getSupportedPaymentTypes();
    if (this.hasTerminal || this.paymentDevices.length) return types;
    const others = types.filter(type => type !== PRESENT);
    return others.length ? others : types;
  }

  private get everyWay() {
    const { transactionTenderTypesCustom } = this;
    return {
      supportedTypes: this.getChargeableTypes(),
      transactionTenderTypesCustom,
      allowCardExternalTerminal: this.isCardExternalTerminalEnabled(),
    };
  }

  handleOnPressAnyTender = () => {
    const { submission } = this.screen;
    const { supportedTypes, allowCardExternalTerminal } = this.everyWay;
    this.start(supportedTypes.includes(PRESENT) || allowCardExternalTerminal, () =>
      submission.whenClear(() => submission.whenStillDue(() => this.open(this.everyWay))),
    );
  };
  handleOnPressExtendedCash = () => this.start(false, () => this.present({ supportedTypes: [CASH] }));
  handleOnPressExtendedCard = () => {
    const { ebtAccountType } = this.screen.totals.bill ?? {};
    if (ebtAccountType) return this.screen.benefits.handleOnPressEbt(ebtAccountType);
    const { cardDisplay } = this;
    if (cardDisplay) return this.handleOnPressPaymentDevice(cardDisplay);
    return this.start(true, () =>
      // The sheet itself looks for earlier charges.
      this.screen.submission.whenStillDue(() => this.open({ supportedTypes: [PRESENT], headless: true })),
    );
  };
  handleOnPressExtendedCardExternalTerminal = () =>
    this.start(true, () =>
      this.present({ supportedTypes: [], allowCardExternalTerminal: true, selectCardExternalTerminal: true }),
    );
  handleOnPressClientCredit = () => {
    const creditProfileId = this.screen.totals.order.requestCustomer?.creditProfileId;
    if (creditProfileId) this.present({ supportedTypes: [CLIENT_CREDIT], creditProfileId });
  };

  /** A card is read on a screen of its own, or by a scanner at any time. */
  handleOnPressGiftCard = () =>
    this.start(false, () =>
      this.screen.submission.whenClear(() =>
        navigate(this.screen.navigation, Screens.CODE_VERIFIER, { mode: CodeVerifierMode.GIFT_CARD_VERIFIER }),
      ),
    );
  payByGiftCard = (scanned: PlatformCard) => {
    const platformCard = spendableCard(scanned, this.currency);
    if (!platformCard || !isDue(platformCard.getBalanceAmount()))
      this.screen.ask({ title: texts.payment_gift_card_empty });
    else if (platformCard.balance?.currency !== this.currency)
      this.screen.ask({ title: texts.payment_gift_card_currency });
    else this.open({ supportedTypes: [GIFT_CARD], platformCard });
  };

  /** To change one that was entered here: its own value is free again. */
  handleOnUpdateTender = (tender: TenderEntry) => {
    const pending = roundToTwoDecimals((this.screen.totals.getResolvedPending() ?? 0) + tender.value);
    this.present({ ...this.everyWay, tender, pending });
  };

  /** Hands the order to another device with a card terminal: all that is due, or the amount that was typed. */
  handleOnPressPaymentDevice = (device: PaymentDeviceRecord, amount?: number | null) => {
    const { totals, tips, submission } = this.screen;
    const handOver = () =>
      submission.whenClear(() =>
        this.screen.act(
          'ServicePaymentActionView/handleOnPressPaymentDevice',
          async () => {
            const pending = totals.getResolvedPending() ?? 0;
            const leaves = roundToTwoDecimals(pending - (amount ?? pending));
            // The other device asks for what is left.
            await submission.recordEntered();
            const { order, bill } = totals;
            // Food benefits pay for food alone.
            const given = isSnapBill(bill) ? [] : tips.lines;
            await sendCustomerDisplayOrderForPayment(order, device, { billId: bill?.id, tips: given, leaves });
          },
          () => this.screen.loadData(),
        ),
      );
    // A customer who chooses nothing at her display says here whether she gives a tip.
    const isAskedHere = device.isDisplay && ApplicationManager.getInstance().isLimitCustomerInteractionEnabled();
    return isAskedHere && !this.isEbt ? this.start(true, handOver) : handOver();
  };
}

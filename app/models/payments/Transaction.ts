import { getTransactionTenderAttributes } from '@/foundation/captions/paymentAttributes';
import { formatAmount, roundToTwoDecimals } from '@/foundation/format/money';
import { formatNameCapitalization } from '@/foundation/format/names';
import { textsOf } from '@/foundation/texts/Localization';
import { payment } from '@/foundation/texts/payments/payment';
import { User } from '../accounts/User';
import { sumOf, toAmount } from '../amounts';
import { Business } from '../business/Business';
import { Customer } from '../customers/Customer';
import { Model, type OneOf, twinOf } from '../Model';
import { Order } from '../orders/Order';
import type { Currency } from '../places/Currency';
import { PaymentMethod, PaymentMethodType } from './PaymentMethod';
import { type ProcessingInformation, ProcessorActivity, readProcessingInformation } from './ProcessorActivity';
import { EbtAccountType, TransactionTender, TransactionTenderType } from './TransactionTender';
import { TransactionTransfer, TransferType } from './TransactionTransfer';

const texts = textsOf(payment);

export const TransactionType = {
  SALE: 'sale', // assumed
  AUTHORIZATION: 'authorization', // assumed
  CAPTURE: 'capture', // assumed
  REFUND: 'refund', // assumed
  PARTIAL_REFUND: 'partial-refund', // assumed
  VOID: 'void', // assumed
  TIP_ADJUSTMENT: 'tip-adjustment', // assumed
} as const;
export type TransactionType = OneOf<typeof TransactionType>;

export const TransactionStatus = {
  PENDING: 'pending', // assumed
  COMPLETED: 'completed', // assumed
  FAILED: 'failed', // assumed
} as const;
export type TransactionStatus = OneOf<typeof TransactionStatus>;

/** Where the money stands at the processor. */
export const TransactionState = {
  NONE: 'none', // assumed
  AUTHORIZED: 'authorized', // assumed
  CAPTURED: 'captured', // assumed
  PROCESSED: 'processed', // assumed
  DECLINED: 'declined', // assumed
  VOIDED: 'voided', // assumed
  REFUNDED: 'refunded', // assumed
  PARTIAL_REFUNDED: 'partial-refunded', // assumed
  REVERSED: 'reversed', // assumed
} as const;
export type TransactionState = OneOf<typeof TransactionState>;

/** Where voids, refunds and tip adjustments run: online at the processor, or on the card terminal. */
export const TransactionProcessingStrategy = {
  HOST: 'host', // assumed
  TERMINAL: 'terminal', // assumed
} as const;
export type TransactionProcessingStrategy = OneOf<typeof TransactionProcessingStrategy>;

/** One money movement: a sale, or what was later done to it. */
export class Transaction extends Model {
  static override nested = {
    paymentMethod: () => PaymentMethod,
    transfers: () => TransactionTransfer,
    tenders: () => TransactionTender,
    processorActivity: () => ProcessorActivity,
    user: () => User,
    customer: () => Customer,
    order: () => Order,
    principalUser: () => User,
    business: () => Business,
  };
  static override dates = ['createdAt'];

  id: number | null = null;
  paymentCollectorId: number | null = null;
  paymentIntentId: string | null = null;
  chargeId: string | null = null;
  paymentMethodId: number | null = null;
  merchantId: number | null = null;
  currency: Currency | null = null;
  type: TransactionType | null = null;
  cancellationProtection: boolean | null = null;
  status: TransactionStatus | null = null;
  state: TransactionState | null = null;
  processingStrategy: TransactionProcessingStrategy | null = null;
  onlineActions: string[] | null = null;
  principalUserId: number | null = null;
  collectorUserId: number | null = null;
  businessId: number | null = null;
  userId: number | null = null;
  customerId: number | null = null;
  orderId: number | null = null;
  invoiceId: number | null = null;
  invoiceNumber: string | null = null;
  orderPaymentBillId: number | null = null;
  batchId: number | null = null;
  settled: boolean | null = null;
  /** Everything moved, tips included. */
  amount: number | null = null;
  subtotal: number | null = null;
  tax: number | null = null;
  tips: number | null = null;
  /** The part of the tips for which the order asks itself, as a service charge. */
  askedTips: number | null = null;
  usdAmount: number | null = null;
  collectionFee: number | null = null;
  platformFee: number | null = null;
  surcharge: number | null = null;
  usdFee: number | null = null;
  exchangeRate: number | null = null;
  authorizationCode: string | null = null;
  failureCode: string | null = null;
  authorizedAmount: number | null = null;
  /** Cash given back; the cash tenders are already net of it. */
  change: number | null = null;
  refundedAmount: number | null = null;
  /** What it pays of sales that were made on credit: those were earned on their day. */
  repaidCredit: number | null = null;
  createdAt: Date | null = null;
  paymentMethod: PaymentMethod | null = null;
  transfers: TransactionTransfer[] = [];
  tenders: TransactionTender[] = [];
  processorActivity: ProcessorActivity | null = null;
  user: User | null = null;
  customer: Customer | null = null;
  order: Order | null = null;
  subscriptionSubscriberId: number | null = null;
  principalUser: User | null = null;
  business: Business | null = null;
  processorResult: unknown = null;
  /** The transaction that this refund, void or adjustment acts on. */
  originalTransactionId: number | null = null;

  protected override normalize() {
    this.transfers ??= [];
    this.tenders = this.mergeTipTendersIntoPresent(this.tenders ?? []);
  }

  /** A tip added after the sale arrives as a tender of its own; it belongs to the card it was charged to. */
  mergeTipTendersIntoPresent(tenders: readonly TransactionTender[]) {
    const isTip = (tender: TransactionTender) =>
      (tender.type === TransactionTenderType.PRESENT &&
        tender.processorTerminalTransaction?.type === TransactionType.TIP_ADJUSTMENT) ||
      (tender.type === TransactionTenderType.ONLINE && this.type === TransactionType.TIP_ADJUSTMENT);
    const tips = sumOf(tenders.filter(isTip), tender => tender.amount);
    const rest = tenders.filter(tender => !isTip(tender));
    const card = rest.findIndex(tender => tender.type === TransactionTenderType.PRESENT);
    if (tips > 0 && card >= 0) {
      const merged = new TransactionTender().deserialize(rest[card]);
      merged.amount = roundToTwoDecimals(toAmount(merged.amount) + tips);
      rest[card] = merged;
    }
    return rest;
  }

  /** Older cash sales carry no tender: what completed without one was paid in cash. */
  generateMissingTender() {
    if (this.status !== TransactionStatus.COMPLETED || this.tenders.length) return;
    const { amount, currency, createdAt } = this;
    this.tenders = [
      new TransactionTender().deserialize({ type: TransactionTenderType.CASH, amount, currency, createdAt }),
    ];
  }

  // What may be done with it -------------------------------------------------------------------------------------------

  /** Whether it pays its order, and still does: the order's refunds, voids and adjustments do not. */
  isPurchase() {
    return this.hasTakenMoney() && this.state !== TransactionState.REFUNDED;
  }

  /** Also where that went back later. */
  hasTakenMoney() {
    return isSale(this.type) && this.status === TransactionStatus.COMPLETED && !this.isUndone();
  }

  /** It returns what another one has taken. */
  isMoneyBack() {
    const { REFUND, PARTIAL_REFUND, VOID } = TransactionType;
    return isOneOf(this.type, [REFUND, PARTIAL_REFUND, VOID]);
  }

  /** No money moved in the end. */
  isUndone() {
    const { DECLINED, VOIDED, REVERSED } = TransactionState;
    return isOneOf(this.state, [DECLINED, VOIDED, REVERSED]);
  }

  isSettled() {
    return this.settled === true;
  }

  hasBatch() {
    return this.batchId !== null;
  }

  isCancellationProtected() {
    return this.cancellationProtection === true;
  }

  hasOnlineAction(action: string) {
    return !!this.onlineActions?.includes(action);
  }

  /** Found in the terminal's history after an interruption, and not yet counted as a payment of its order. */
  isHistoryRecoveredUnapplied() {
    return this.undeclared('historyRecoveredUnapplied') === true; // assumed
  }

  canVoid(force = false) {
    return (
      isSale(this.type) &&
      this.status === TransactionStatus.COMPLETED &&
      isOneOf(this.state, MONEY_TAKEN) &&
      (force || !this.isSettled())
    );
  }

  /** Before its batch is settled, money is voided instead. */
  canRefund(force = false) {
    if (!force && this.hasBatch() && !this.isSettled()) return false;
    const rest = roundToTwoDecimals(roundToTwoDecimals(this.amount) - roundToTwoDecimals(this.refundedAmount));
    if (rest <= 0) return false;
    const completed = this.status === TransactionStatus.COMPLETED;
    const { AUTHORIZED, PARTIAL_REFUNDED } = TransactionState;
    const refundable = isOneOf(this.state, [...MONEY_TAKEN, PARTIAL_REFUNDED]);
    if (this.type === TransactionType.AUTHORIZATION) return completed || (refundable && this.state !== AUTHORIZED);
    return this.type === TransactionType.SALE && completed && refundable;
  }

  // Amounts ------------------------------------------------------------------------------------------------------------

  getTransferProfessionalAmount() {
    return sumOf(
      this.transfers.filter(transfer => !transfer.businessId),
      transfer => transfer.amount,
    );
  }

  getTipsAmount() {
    const tips = toAmount(this.tips);
    if (tips > 0) return tips;
    return sumOf(
      this.transfers.filter(transfer => transfer.type === TransferType.TIP),
      transfer => transfer.amount,
    );
  }

  getTotalWithoutTips() {
    return roundToTwoDecimals(toAmount(this.amount) - this.getTipsAmount());
  }

  /** What it pays of the order, without what the customer has given beside that. */
  getPartOfOrder() {
    return roundToTwoDecimals(this.getTotalWithoutTips() + toAmount(this.askedTips));
  }

  /** What the customer handed over, change included. */
  getCashTotalReceived() {
    const cash = this.tenders.filter(tender => tender.type === TransactionTenderType.CASH);
    return cash.length ? sumOf([...cash.map(tender => tender.amount), this.change], amount => amount) : 0;
  }

  // How it was paid ----------------------------------------------------------------------------------------------------

  getTerminalPaymentTender() {
    return (
      this.tenders.find(tender => isCard(tender) && tender.processorTerminalTransaction?.providerReference) ?? null
    );
  }

  hasFoodBenefits() {
    return this.tenders.some(({ ebtAccountType }) => ebtAccountType?.toLowerCase() === EbtAccountType.SNAP);
  }

  /** Nobody has paid for it yet. */
  isOnCredit() {
    return this.tenders.some(({ type }) => type === TransactionTenderType.CLIENT_CREDIT);
  }

  hasTerminalPayment() {
    return !!this.getTerminalResult();
  }

  private getTerminalResult() {
    const results = this.tenders.filter(isCard).map(tender => tender.processorTerminalTransaction?.result);
    return results.find(result => result && Object.keys(result).length > 0) ?? null;
  }

  getTerminalTransactionInformation() {
    return readProcessingInformation(this.getTerminalResult());
  }

  getProcessingInformation(): ProcessingInformation {
    const terminal = this.getTerminalTransactionInformation();
    if ((terminal.approvalCode ?? terminal.transactionId ?? terminal.reference) !== null) return terminal;
    return this.processorActivity?.getProcessorTransactionInformation() ?? readProcessingInformation();
  }

  /** A date alone tells nothing. */
  hasProcessingInformation() {
    const { transactionDate, ...rest } = this.getProcessingInformation();
    return Object.values(rest).some(value => value !== null);
  }

  static walletLabel(walletType: string) {
    return formatNameCapitalization(walletType.replace(/[-_]+/g, ' '));
  }

  /** How each tender is shown, in their order. */
  getTendersAttributes() {
    return this.tenders.map(tender => ({
      ...getTransactionTenderAttributes(tender.type, tender.ebtAccountType, tender.cardExternalTerminal),
      text: this.nameTender(tender),
    }));
  }

  /** Each way with what was paid so, where there are several. */
  describeTenders(nameOf = (tender: TransactionTender) => this.nameTender(tender)) {
    const ways = new Map<string, TransactionTender[]>();
    for (const tender of this.tenders) ways.set(nameOf(tender), [...(ways.get(nameOf(tender)) ?? []), tender]);
    if (ways.size < 2) return [...ways.keys()].join();
    return [...ways]
      .map(
        ([name, tenders]) =>
          `${name} ${formatAmount(
            this.currency,
            sumOf(tenders, ({ amount }) => amount),
          )}`,
      )
      .join(', ');
  }

  private nameTender(tender: TransactionTender): string {
    const { type, ebtAccountType, cardExternalTerminal } = tender;
    return (
      this.getTenderText(tender) ?? getTransactionTenderAttributes(type, ebtAccountType, cardExternalTerminal).text
    );
  }

  private getTenderText(tender: TransactionTender) {
    if (tender.cardExternalTerminal) return null;
    const wallet = tender.getWalletType();
    const last4 = tender.getTerminalTransactionLast4();
    if (wallet) return [Transaction.walletLabel(wallet), last4].filter(Boolean).join(' ');
    if (last4) return nameCard(last4);
    const stored = this.paymentMethod;
    if (tender.type === TransactionTenderType.ONLINE && stored?.last4)
      return stored.type === PaymentMethodType.BANK
        ? texts.formatString(texts.payment_method_bank_ending, { last4: stored.last4 })
        : nameCard(stored.last4);
    if (tender.type === TransactionTenderType.BANK_TRANSFER) return texts.word_transfer;
    if (tender.type === TransactionTenderType.PRESENT) return texts.word_card;
    return (tender.type === TransactionTenderType.CUSTOM && tender.customTypeName) || null;
  }

  /** The business that sold, else the independent professional under their brand or name. */
  getOwnerName() {
    return this.business?.name || this.principalUser?.userBrand?.name || this.principalUser?.getFullName() || '';
  }

  getSerialized() {
    return new TransactionSerialized(JSON.stringify(this));
  }
}
export class TransactionSerialized extends twinOf(() => Transaction) {}

const nameCard = (last4: string) => `${texts.word_card} ${last4}`;
const isOneOf = (value: string | null, values: readonly string[]) => value !== null && values.includes(value);

const isSale = (type: TransactionType | null) => isOneOf(type, [TransactionType.SALE, TransactionType.AUTHORIZATION]);

const isCard = ({ type }: TransactionTender) =>
  isOneOf(type, [TransactionTenderType.PRESENT, TransactionTenderType.ONLINE, TransactionTenderType.EBT]);

const MONEY_TAKEN = [TransactionState.AUTHORIZED, TransactionState.CAPTURED, TransactionState.PROCESSED];

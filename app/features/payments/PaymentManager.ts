import type { PaymentDeviceRecord } from '@/api/displays';
import type { TenderInput } from '@/api/payments';
import type { TipInput } from '@/api/tips';
import type { CustomerDisplayRecord, CustomerDisplayState } from '@/models/CustomerDisplay';
import type { Order } from '@/models/Order';
import type { OrderPaymentBill } from '@/models/OrderPaymentBill';
import type { OrderTotals } from '@/models/OrderTotals';
import type { ProcessorTerminal } from '@/models/ProcessorTerminal';
import type { TransactionType } from '@/models/Transaction';
import type { TransactionTenderTypeCustom } from '@/models/TransactionTenderTypeCustom';
import type { TerminalAnswer } from '@/platform/terminal/contract';
import type { Navigation } from '@/shell/navigate';
import type { NewPendingPayment, PaymentPersistenceContext, PendingPayment } from './pendingPayment';
import {
  buildPaymentEntityKey,
  type EntityKey,
  type SaleGateAnswer,
  type SaleOutcome,
  type SaleRefusal,
} from './saleGate';

type Id = number | null | undefined;

export interface SaleStart {
  trigger: string;
  autoSelectRequestId?: string | null;
  entityKey: EntityKey | null;
  remainingAmount: number;
  channel?: 'sunmi' | 'other';
  pendingKind?: 'none' | 'pending';
}

/** `sale` names the start, so that its end cannot release the lock of a later one. */
export type SaleStartAnswer = { ok: true; sale: number } | { ok: false; reason: SaleRefusal };

export interface CardSaleRequest {
  paymentType: string;
  currency: string;
  amount: number;
  tip?: number;
  cashback?: number;
  surcharge?: number;
  tax?: number;
  taxSecondary?: number;
  merchantFee?: number;
  installments?: number;
  /** Always pass the one of `generateTransactionReference`: the report of the payment needs it. */
  reference?: string;
  version?: string;
}

/** What voids, refunds and tip adjustments send to the terminal, unchanged. */
export interface TerminalRequest {
  reference?: string | null;
  amount?: number;
  currency?: string | null;
  refundType?: string | null;
  [field: string]: unknown;
}

export interface HistoryQuery {
  fromDate: string;
  endDate: string;
  page: number;
  pageSize: number;
  reference?: string;
}

/** One operation as the terminal remembers it. */
export interface HistoryRecord {
  type?: string;
  /** The reference that the operation was started with. */
  orderId: string | null;
  currency?: string;
  approvedAmount?: number;
  transactionId?: string;
  resultCode?: string;
  resultMessage?: string;
  isSettlemented?: boolean;
  [field: string]: unknown;
}

export const IntegratedPaymentType = {
  SUNMI: 'sunmi',
  SUNMI_SUNBAY: 'sunmi_sunbay',
  BRISOLT: 'brisolt',
  ZENTROVA: 'zentrova',
  POYNT: 'poynt',
} as const;
export type IntegratedPaymentType = (typeof IntegratedPaymentType)[keyof typeof IntegratedPaymentType];

export interface CustomerDisplayUpdate {
  /** Null releases the display. */
  order: Order | null;
  state: CustomerDisplayState;
  orderPaymentBill?: OrderPaymentBill | null;
  orderTips?: readonly TipInput[] | null;
  orderTotals?: OrderTotals | null;
  tenders?: readonly TenderInput[] | null;
  allowPayAtCounter?: boolean | null;
  noInteractiveOptions?: object | null;
}

/** Replaced one by one while the terminal's parts are built in this folder. */
const notBuilt = (): never => {
  throw new Error('This operation of the card terminal is not built yet');
};

/** Everything that the device does with its card terminal and with the display that faces the customer. */
export class PaymentManager {
  private static instance: PaymentManager | null = null;
  static getInstance() {
    return (PaymentManager.instance ??= new PaymentManager());
  }

  initialize(): void {}
  release(): void {}

  // While the terminal works -------------------------------------------------------------------------------------------

  isPaymentGuardActive = (): boolean => false;

  // May a card be charged now? -----------------------------------------------------------------------------------------

  buildPaymentEntityKey = buildPaymentEntityKey;
  evaluateTerminalSaleGate = (_start: SaleStart): SaleGateAnswer => notBuilt();
  tryBeginTerminalSale = (_start: SaleStart): SaleStartAnswer => notBuilt();
  completeTerminalSale = (
    _outcome: SaleOutcome,
    _context?: { entityKey?: EntityKey | null; amount?: number | null; sale?: number },
  ): void => notBuilt();
  releaseTerminalSaleLockIfHeld = (
    _outcome: SaleOutcome,
    _reason: string,
    _context?: { entityKey?: EntityKey | null; reference?: string | null },
  ): boolean => notBuilt();
  invalidateLastApprovedSale = (_entityKey?: EntityKey | null, _reason?: string): void => notBuilt();

  // The terminal -------------------------------------------------------------------------------------------------------

  hasIntegratedPayment = async (): Promise<boolean> => notBuilt();
  getIntegratedPaymentType = async (): Promise<{
    type: IntegratedPaymentType | null;
    terminal: ProcessorTerminal | null;
  }> => notBuilt();
  ensurePaymentTerminalReady = async (_timeout?: number): Promise<boolean> => notBuilt();
  sale = async (_request: CardSaleRequest, _context?: PaymentPersistenceContext): Promise<TerminalAnswer> => notBuilt();
  void = async (_request: TerminalRequest, _context?: PaymentPersistenceContext): Promise<TerminalAnswer> => notBuilt();
  /** Without `referenced`, money is given back to any card. */
  refund = async (
    _request: TerminalRequest,
    _context?: PaymentPersistenceContext | null,
    _options?: { referenced?: boolean },
  ): Promise<TerminalAnswer> => notBuilt();
  tipAdjustment = async (_request: TerminalRequest, _context?: PaymentPersistenceContext): Promise<TerminalAnswer> =>
    notBuilt();
  closeBatch = async (): Promise<TerminalAnswer> => notBuilt();
  transactions = async (_query: HistoryQuery): Promise<HistoryRecord[]> => notBuilt();
  getOpenBatchTransactions = async (): Promise<Record<string, HistoryRecord[]>> => notBuilt();
  cancelTerminalTransaction = async (): Promise<void> => notBuilt();
  getAccessToken = async (): Promise<string> => notBuilt();

  // Charges that the server does not know yet --------------------------------------------------------------------------

  generateTransactionReference = (): string => notBuilt();
  addPendingTransaction = async (_entry: NewPendingPayment): Promise<void> => notBuilt();
  resolvePendingTransaction = async (
    _reference: string,
    _payload: Partial<TerminalAnswer>,
    _approvedAmount?: number | null,
  ): Promise<void> => notBuilt();
  setPendingTransactionSignature = async (_reference: string, _signatureBase64: string | null): Promise<void> =>
    notBuilt();
  getPendingTransactionsForOrder = async (_orderId: Id): Promise<PendingPayment[]> => notBuilt();
  getPendingTransactionsForInvoice = async (_invoiceId: Id): Promise<PendingPayment[]> => notBuilt();
  removePendingTransactionByReference = async (_reference: string): Promise<void> => notBuilt();
  removePendingTransactionsForOrder = async (_orderId: Id, _type?: TransactionType | null): Promise<void> => notBuilt();
  removePendingTransactionsForInvoice = async (_invoiceId: Id, _type?: TransactionType | null): Promise<void> =>
    notBuilt();
  removePendingOnlySaleTransactionsForOrder = async (_orderId: Id): Promise<void> => notBuilt();
  hasRecoverablePendingSaleForOrder = async (_orderId: Id): Promise<boolean> => notBuilt();
  hasRecoverablePendingSaleForInvoice = async (_invoiceId: Id): Promise<boolean> => notBuilt();

  // Reporting them once ------------------------------------------------------------------------------------------------

  buildPaymentReportKey = (
    _reference: string | null | undefined,
    _payload: object | null | undefined,
    _orderId?: Id,
    _invoiceId?: Id,
  ): string => notBuilt();
  runExclusivePaymentReport = async <Result>(
    _key: string,
    _report: () => Promise<Result>,
  ): Promise<{ skipped: boolean; result?: Result }> => notBuilt();
  runExclusivePendingRecovery = async (_key: EntityKey, _recover: () => Promise<boolean>): Promise<boolean> =>
    notBuilt();
  holdPendingRecoveryForReport = (_key: EntityKey): void => notBuilt();
  releasePendingRecoveryHold = (_key: EntityKey): void => notBuilt();
  isOrderPendingRecoveryHeld = (_orderId: Id): boolean => notBuilt();
  resolvePendingTransactionFromTerminal = async (_reference: string): Promise<PendingPayment | null> => notBuilt();
  recoverPendingPaymentOnStartup = async (): Promise<void> => notBuilt();
  registerNavigationForRecovery = (_navigation: Navigation): void => notBuilt();

  // The display that faces the customer, and the devices that take payments for others ---------------------------------

  getCustomerDisplayState = (): CustomerDisplayState | null => null;
  sendCustomerDisplayOrderUpdate = async (_update: CustomerDisplayUpdate): Promise<void> => {};
  sendCustomerDisplayOrderForPayment = async (
    _order: Order,
    _state: CustomerDisplayState,
    _onProgress: (display: Partial<CustomerDisplayRecord>) => void,
    _onCompletion: (display: Partial<CustomerDisplayRecord>) => void,
    _orderPaymentBill?: OrderPaymentBill | null,
    _orderTips?: readonly TipInput[] | null,
    _orderTotals?: OrderTotals | null,
    _noInteractiveOptions?: object | null,
    _tenders?: readonly TenderInput[] | null,
    _allowPayAtCounter?: boolean | null,
  ): Promise<void> => notBuilt();
  updateOrderFromCustomerAction = async (
    _order: Order | null,
    _state: CustomerDisplayState,
    _tenders: readonly TenderInput[],
    _noInteractiveOptions: object | null,
    _orderTips: readonly TipInput[] | null,
  ): Promise<void> => notBuilt();
  clearOrderResolvers = (): void => {};
  completePaymentRequest = async (): Promise<void> => {};
  cancelPaymentRequest = async (): Promise<void> => {};
  getCustomerDisplays = async (_businessId: number): Promise<CustomerDisplayRecord[]> => notBuilt();
  getPaymentDevices = async (_businessId: number): Promise<PaymentDeviceRecord[]> => notBuilt();
  getTransactionTenderTypesCustom = async (_userId: Id, _businessId: Id): Promise<TransactionTenderTypeCustom[]> =>
    notBuilt();
}

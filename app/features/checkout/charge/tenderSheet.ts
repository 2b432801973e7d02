import type { NavigationProp, ParamListBase } from '@react-navigation/native';
import type { PaymentDeviceRecord } from '@/api/displays';
import type { Invoice } from '@/models/documents/Invoice';
import type { PlatformCard } from '@/models/loyalty/PlatformCard';
import type { Order } from '@/models/orders/Order';
import type { ProcessorTerminal } from '@/models/payments/ProcessorTerminal';
import type { EbtAccountType, TransactionTenderType } from '@/models/payments/TransactionTender';
import type { TransactionTenderTypeCustom } from '@/models/payments/TransactionTenderTypeCustom';
import type { Currency } from '@/models/places/Currency';
import type { TenderEntry, TipLine } from './tenders';

/** What one tender is asked for. */
export interface TenderSheetRequest {
  /** Still due, with any tender under change taken out; the amount that is proposed. */
  pending: number;
  currency: Currency | null;
  /** The kinds that are offered; none, when the card of an outside terminal stands alone. */
  supportedTypes: readonly TransactionTenderType[];
  /** What is paid: an order, or an invoice in its place. */
  order?: Order;
  invoice?: Invoice;
  skippedTotal: number;
  tips: readonly TipLine[];
  /** The share of a split order that is paid. */
  paymentBillId?: number | null;
  transactionTenderTypesCustom?: readonly TransactionTenderTypeCustom[];
  /** Offers a card taken on a terminal that the application does not drive … */
  allowCardExternalTerminal?: boolean;
  /** … and opens with it chosen. */
  selectCardExternalTerminal?: boolean;
  /** An entered tender to change. */
  tender?: TenderEntry;
  platformCard?: PlatformCard;
  creditProfileId?: number | null;
  ebtAccountType?: EbtAccountType | null;
  /** Where the card is charged, without asking. */
  terminal?: ProcessorTerminal | null;
  /** Runs the one supported kind at once for the whole amount, without showing the choice. */
  headless?: boolean;
  /** Puts on record what the customer has handed over already, before a card is charged beside it. */
  recordEntered?: () => Promise<void>;
  /** Takes the request in and shows nothing, so that a recovery can follow. */
  prepareOnly?: boolean;
}

/** The same for an order, which can also be paid from what people have to their credit. */
export type OrderTenderRequest = TenderSheetRequest & { order: Order };

export interface RecoveryOptions {
  /** Nobody has asked for it: what needs no answer is settled in silence. */
  auto?: boolean;
  /** The terminal's reference of the charge to settle first. */
  reference?: string | null;
}

/** What a payment screen hears from the sheet. */
export interface TenderSheetProps {
  /** Begins the test identifiers of its controls. */
  testIDPrefix: string;
  navigation: NavigationProp<ParamListBase>;
  /** A tender for the screen to record: cash at its full value, a transfer, a custom kind, a card of an outside terminal. */
  onPress(tender: TenderEntry): void;
  /** The server has recorded the payment that the sheet settled: by card, gift card, credit or EBT. */
  onOrderUpdated?(order: Order): void;
  onInvoiceUpdated?(invoice: Invoice): void;
  onOrderCanceled?(order: Order): void;
  /** Always false again before an update is told. */
  onLoading?(loading: boolean): void;
  onPressPaymentDevice?(device: PaymentDeviceRecord, amount?: number | null): void;
}

/** What a payment screen calls, by its reference to the sheet. */
export interface TenderSheet {
  present(request: TenderSheetRequest): void;
  /**
   * Settles the open card charges of what was presented last, with `prepareOnly` if need be, and charges nothing. True:
   * there was one, so no sale may start from here; `onOrderUpdated` follows if it was paid. False: nothing was open.
   */
  recoverPendingPaymentTransaction(options: RecoveryOptions): Promise<boolean>;
}

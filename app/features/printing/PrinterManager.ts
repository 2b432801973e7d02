import type { BatchTransaction } from '@/models/BatchTransaction';
import type { CashReconciliation } from '@/models/CashReconciliation';
import type { Order } from '@/models/Order';
import type { OrderRefund } from '@/models/OrderRefund';
import type { PlatformCard } from '@/models/PlatformCard';
import type { Transaction } from '@/models/Transaction';
import type { TransactionTenderSummary } from '@/models/TransactionTenderSummary';
import type { TransactionTransfer } from '@/models/TransactionTransfer';
import type { User } from '@/models/User';
import * as printers from './printers';

/** The receipt of a payment, or a copy of it, which sends nothing to the kitchen. */
export type OrderReceiptKind = 'payment' | 'standby';

export interface ReceiptOptions {
  loyaltyPointsEarned?: number | null;
}

export interface OnlineProxyOptions {
  onlineProxy?: { proxyId: number; tagSet: 'not-after-payment' | 'after-payment' | 'both' };
}

export interface TenderReportSection {
  tenderType: string | null;
  tenderTypeLabel: string;
  summary: TransactionTenderSummary;
  transactions?: Transaction[];
}

/** For documents that have no paper yet: nothing without a printer, and never a print that did not happen. */
const unbuilt =
  <Args extends unknown[], Result = void>(name: string, withoutPrinter: Result) =>
  async (..._args: Args): Promise<Result> => {
    if (!(await printers.hasBluetoothDevice())) return withoutPrinter;
    throw new Error(`${name} cannot be printed yet`);
  };

/** Everything that this device prints. A table of contents: each operation stands in the module named before it. */
export class PrinterManager {
  private static instance: PrinterManager | null = null;
  static getInstance() {
    return (PrinterManager.instance ??= new PrinterManager());
  }

  // The printer of this device ----------------------------------------------------------------------------------------

  getBluetoothDevice = printers.getBluetoothDevice;
  hasBluetoothDevice = printers.hasBluetoothDevice;
  hasPrinterCapabilities = printers.hasPrinterCapabilities;
  canPrintAutomatic = printers.canPrintAutomatic;
  needPrintDialog = printers.needPrintDialog;
  needPrintCopy = printers.needPrintCopy;
  needPrintCardReceipts = printers.needPrintCardReceipts;
  openDrawer = unbuilt<[]>('The drawer pulse', undefined);

  // Orders -------------------------------------------------------------------------------------------------------------

  printOrder = unbuilt<[order: Order, kind?: OrderReceiptKind, options?: ReceiptOptions]>('The receipt', undefined);
  printOrderItemsFromTags = unbuilt<[order: Order, unused?: null, options?: OnlineProxyOptions]>(
    'The kitchen ticket',
    undefined,
  );
  printOrderTransaction = unbuilt<[order: Order, transaction: Transaction]>('The card receipt', undefined);
  printOrderRefund = unbuilt<[refund: OrderRefund], boolean>('The refund', false);
  printOrderRefundTransaction = unbuilt<[transaction: Transaction]>('The refund', undefined);
  printPlatformCard = unbuilt<[order: Order, card: PlatformCard]>('The card', undefined);
  printLoyaltyCardSlip = unbuilt<[name: string, link: string, cardNumber: string | null]>('The card', undefined);
  printWebPresenceQr = unbuilt<[title: string, subtitle: string | null | undefined, link: string]>(
    'The code',
    undefined,
  );

  // Reports ------------------------------------------------------------------------------------------------------------

  printTenderReports = unbuilt<[dateFrom: Date, dateTo: Date, sections?: TenderReportSection[] | null]>(
    'The report',
    undefined,
  );
  printBatchTray = unbuilt<
    [
      batch: BatchTransaction,
      cashDiscount?: number | null,
      deposit?: number | null,
      transactions?: Transaction[] | null,
    ]
  >('The batch report', undefined);
  printCashReconciliation = unbuilt<[count: CashReconciliation]>('The cash count', undefined);
  printProfessionalSummary = unbuilt<
    [transfers: TransactionTransfer[], dateFrom: Date, dateTo: Date, professional?: User | null]
  >('The summary', undefined);

  // Prints for other devices -------------------------------------------------------------------------------------------

  printFromPayload = async (_payload: string): Promise<void> => {
    if (!(await printers.hasBluetoothDevice())) throw new Error('No local printer is configured');
    throw new Error('Requests of other devices cannot be printed yet');
  };
}

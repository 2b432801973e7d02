/** What a card terminal answers. Codes "00" and "10" are approved. Everything beside the code can be missing. */
export interface TerminalAnswer {
  resultCode: string;
  resultMessage?: string;
  /** Without the surcharge. */
  approvedAmount?: number;
  approvedTip?: number;
  approvedSurcharge?: number;
  transactionId?: string;
  [field: string]: unknown;
}

/** One line of the terminal's own history, as it writes it. */
interface TerminalEntry {
  tranType?: string;
  /** The reference that the operation was started with, where the terminal keeps it. */
  orderId?: string | null;
  respCode?: string;
  respMsg?: string;
  /** True once the batch with it was closed. */
  isSettlemented?: boolean;
  [field: string]: unknown;
}

export interface TerminalHistoryAnswer {
  transactions?: TerminalEntry[];
  resultCode?: string;
  resultMessage?: string;
}

/** A terminal answers once, but it may answer nothing, or never. */
export type Done<Answer = TerminalAnswer | null> = (answer: Answer) => void;

/** The card terminal inside the device. Requests go as JSON text. */
export interface PaymentModule {
  initializeService(kind: string, options: string | null, done: Done<object | null>): void;
  sale(request: string, done: Done): void;
  voidTransaction(request: string, done: Done): void;
  refund(request: string, done: Done): void;
  independentRefund(request: string, done: Done): void;
  tipAdjustment(request: string, done: Done): void;
  closeBatch(done: Done): void;
  transactions(query: string, done: Done<TerminalHistoryAnswer | null>): void;
  /** Keeps the application alive while a card is charged; the request holds the texts of its notification. */
  configurePaymentGuard?(texts: string, done: Done<unknown>): void;
  cancelTransaction?(done: Done<unknown>): void;
  getAccessToken?(done: Done<{ accessToken?: string; resultMessage?: string } | null>): void;
}

/** Keeps a device alive that waits for orders as a customer display, and wakes one whose card batch is to close. */
export interface DeviceModule {
  /** Moments are milliseconds. The application hears of it by the event `onAutomaticBatchCloseDue`. */
  scheduleBatchCloseDue?(at: number): void;
  cancelBatchCloseDue?(): void;
  consumeBatchCloseAlarmFired?(done: Done<unknown>): void;
  releaseBatchCloseWakeLock?(): void;
  startProfessionalBatchKeepAlive?(texts: string): void;
  stopProfessionalBatchKeepAlive?(): void;
  configureCustomerDisplayKeepAlive?(texts: string, done: Done<unknown>): void;
  startCustomerDisplayKeepAlive?(texts: string, done: Done<unknown>): void;
  stopCustomerDisplayKeepAlive?(texts: string, done: Done<unknown>): void;
}

/** Tells the number of the hardware, through the service of its maker. */
export interface DeviceInformationModule {
  initializeService(kind: string, options: null): void;
  getSerialNumber(done: Done<{ serialNumber?: string } | null>): void;
}

export interface TerminalHardware {
  /** Null on devices that lack it, as the others. */
  paymentModule(): PaymentModule | null;
  deviceModule(): DeviceModule | null;
  informationModule(): DeviceInformationModule | null;
  /** The application has to offer a way to stop a charge. Elsewhere the terminal has a key for it. */
  isStoppedHere(): boolean;
}

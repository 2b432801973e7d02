import { Model, type OneOf } from '../Model';

/** What a record tells the Spanish tax agency about. */
export const VerifactuSource = {
  ORDER: 'order',
  INVOICE: 'invoice',
  CORRECTION: 'correction',
  REFUND: 'refund',
  CANCELLATION: 'cancellation',
} as const;
export type VerifactuSource = OneOf<typeof VerifactuSource>;

/** What can be put right in a record. */
const CUSTOMER = 'customer';

/** One link of the chain that a seller reports to the Spanish tax agency. */
export class VerifactuRecord extends Model {
  static override nested = { attempts: () => VerifactuSubmissionAttempt };
  static override dates = ['issueDate', 'createdAt', 'updatedAt'];
  id: number | null = null;
  recordKind: string | null = null;
  sourceKind: VerifactuSource | null = null;
  orderId: number | null = null;
  invoiceId: number | null = null;
  transactionId: number | null = null;
  /** The record that this one corrects or cancels. */
  originalRecordId: number | null = null;
  /** The sale that this one ends: another one stands in its place, or nothing. */
  endedRecordId: number | null = null; // assumed
  previousRecordId: number | null = null;
  invoiceNumber: string | null = null;
  /** `F2` is a simplified invoice, which names no buyer. */
  invoiceType: string | null = null; // assumed
  issueDate: Date | null = null;
  chainPosition: number | null = null;
  hash: string | null = null;
  /** Where anybody can verify the receipt that prints it. */
  qrUrl: string | null = null;
  state: string | null = null;
  subsanacionReasons: string[] = [];
  /** What was sold at each rate, and its tax. */
  rates: { rate: number; net: number; tax: number }[] = []; // assumed
  createdAt: Date | null = null;
  updatedAt: Date | null = null;
  attempts: VerifactuSubmissionAttempt[] = [];

  /** Names no buyer, and needs none. */
  isTicket() {
    return this.invoiceType === 'F2' && this.state !== 'rejected';
  }
  /** Was made later, for somebody who had only got a ticket. */
  replacesTicket() {
    return this.invoiceType === 'F3';
  }

  protected override normalize() {
    const reasons: unknown = this.subsanacionReasons;
    this.subsanacionReasons = Array.isArray(reasons) ? reasons.filter(reason => reason === CUSTOMER) : [];
    this.attempts ??= [];
    this.rates ??= [];
  }
}

export class VerifactuSubmissionAttempt extends Model {
  static override dates = ['nextRetryAt', 'startedAt', 'completedAt', 'createdAt', 'updatedAt'];
  id: number | null = null;
  attemptNumber: number | null = null;
  transportState: string | null = null;
  /** The agency's secure verification code. */
  csv: string | null = null;
  errorCode: string | null = null;
  errorMessage: string | null = null;
  nextRetryAt: Date | null = null;
  startedAt: Date | null = null;
  completedAt: Date | null = null;
  createdAt: Date | null = null;
  updatedAt: Date | null = null;
}

/** The records about these sources that still hold, and about one refund if given: the latest of the chain first. */
export const getLatestRecords = (
  records: readonly VerifactuRecord[],
  sources: readonly VerifactuSource[],
  transactionId: number | null = null,
) =>
  records
    .filter(({ sourceKind }) => sourceKind && sources.includes(sourceKind))
    .filter(({ id }) => !records.some(({ endedRecordId }) => endedRecordId && endedRecordId === id))
    .filter(record => transactionId === null || Number(record.transactionId) === transactionId)
    .sort((one, other) => (other.chainPosition ?? 0) - (one.chainPosition ?? 0));

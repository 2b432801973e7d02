import { error } from '@/foundation/logs/errors';
import { session } from '@/foundation/session';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { TransactionType } from '@/models/payments/Transaction';
import type { TerminalAnswer } from '@/platform/terminal/contract';
import { log } from '../log';
import { buildPaymentEntityKey, type EntityKey } from '../terminal/saleGate';
import { approvedOf } from './approved';
import {
  type Entity,
  type NewPendingPayment,
  type PaymentPersistenceContext,
  type PendingPayment,
  PendingPaymentTransactionState,
} from './pendingPayment';
import { withoutCardSecrets } from './withoutCardSecrets';

type Id = number | null | undefined;
type Entries = PendingPayment[];

const { PENDING, RESOLVED } = PendingPaymentTransactionState;
const { PAYMENT_TRANSACTIONS_PENDING, PAYMENT_TRANSACTIONS_UNREADABLE } = ApplicationPreference;

const isSale = (entry: PendingPayment) => entry.transactionType === TransactionType.SALE;
const keyOf = ({ orderId, invoiceId }: Entity) => buildPaymentEntityKey(orderId, invoiceId);
const isOpenSale = (entry: PendingPayment) => isSale(entry) && !entry.isSetAside;

export const acting = () => ({
  userId: session().getUser()?.id ?? null,
  businessId: session().getBusiness()?.id ?? null,
});

/** Charged by the person who is signed in now, for the business she acts for now. */
export const isOwn = (entry: PendingPayment) => {
  const { userId, businessId } = acting();
  return entry.userId === userId && entry.businessId === businessId;
};

const complete = (entry: NewPendingPayment): PendingPayment => ({
  orderId: null,
  invoiceId: null,
  isCheckout: false,
  state: PENDING,
  approvedAmount: null,
  signatureBase64: null,
  providerType: null,
  recoveryRoute: null,
  tipFlowResolved: false,
  tipsSnapshot: null,
  ebtAccountType: null,
  paymentBillId: null,
  surcharge: null,
  transactionId: null,
  orderRefundId: null,
  createdAtMs: Date.now(),
  guardStartedAtMs: null,
  isReportBegun: false,
  isSetAside: false,
  ...acting(),
  ...entry,
  terminalId: entry.terminalId ?? session().getTerminal()?.id ?? null,
  payload: withoutCardSecrets(entry.payload ?? null),
});

/** Null when the text is not the list that was once written. */
const parse = (text: string | null): Entries | null => {
  try {
    const entries = text ? JSON.parse(text) : [];
    return Array.isArray(entries) ? entries.filter(entry => typeof entry?.reference === 'string') : null;
  } catch {
    return null;
  }
};

/**
 * The card operations whose outcome the server does not know. Each is written down before the terminal is asked, so a
 * charge survives whatever stops the application, and is reported instead of made again.
 */
export class PendingLedger {
  private tail: Promise<unknown> = Promise.resolve();
  /** Whether the latest charge of an order or invoice was made, once somebody who can know has said so. */
  private readonly outcomes = new Map<EntityKey | null, boolean>();

  /** Fails when the store cannot be read: to take that for an empty list would lose charges. */
  private async load() {
    const text = await DatabaseManager.getInstance().getPreference(PAYMENT_TRANSACTIONS_PENDING);
    return { text, entries: parse(text) };
  }

  /** One change after another, each on what the one before it has left. */
  private change(edit: (entries: Entries) => Entries): Promise<{ before: Entries; after: Entries }> {
    const turn = this.tail.then(async () => {
      const store = DatabaseManager.getInstance();
      const { text, entries } = await this.load();
      // Support may still read what this version cannot.
      if (!entries && text) await store.keepPreference(PAYMENT_TRANSACTIONS_UNREADABLE, text);
      const before = entries ?? [];
      const after = edit(before);
      const next = JSON.stringify(after);
      if (next !== text) await store.keepPreference(PAYMENT_TRANSACTIONS_PENDING, next);
      return { before, after };
    });
    this.tail = turn.catch(() => {});
    return turn;
  }

  private async update(reference: string, edit: (entry: PendingPayment) => Partial<PendingPayment>) {
    const { after } = await this.change(entries =>
      entries.map(entry => (entry.reference === reference ? { ...entry, ...edit(entry) } : entry)),
    );
    return after.find(entry => entry.reference === reference) ?? null;
  }

  /** Never fails: an entry that stays is compared with the server's payments before it is reported again. */
  private async remove(
    operation: string,
    isMeant: (entry: PendingPayment) => boolean,
    data: object,
    isCharged = false,
  ) {
    const event = `PaymentManager/${operation}`;
    try {
      const { before, after } = await this.change(entries => entries.filter(entry => !isMeant(entry)));
      for (const entry of before) if (isMeant(entry) && isSale(entry)) this.outcomes.set(keyOf(entry), isCharged);
      log(event, { ...data, removed: before.length - after.length, remaining: after.length });
      // Whose card it was is not to be read from the device's files any more.
      if (after.length < before.length)
        await DatabaseManager.getInstance().withAppDatabase(sql => sql.all('PRAGMA wal_checkpoint(TRUNCATE);'));
    } catch (failure) {
      error(event, failure);
    }
  }

  /** As the changes asked for until now leave it. Fails when the store cannot be read. */
  async all(): Promise<Entries> {
    await this.tail;
    return (await this.load()).entries ?? [];
  }

  private async select(operation: string, isMeant: (entry: PendingPayment) => boolean) {
    try {
      return (await this.all()).filter(isMeant);
    } catch (failure) {
      error(`PaymentManager/${operation}`, failure);
      return [];
    }
  }

  find = async (reference: string) => (await this.all()).find(entry => entry.reference === reference) ?? null;

  /** Accepted by terminals as their order reference, and recognised in their history. */
  generateTransactionReference = () => {
    const random = Array.from({ length: 10 }, () => Math.floor(Math.random() * 36).toString(36)).join('');
    return `TD${Date.now().toString(36)}${random}`.toUpperCase();
  };

  /** Resolves with whether there is an entry now. Fails when it could not be written: then no card may be charged. */
  persistTerminalOperation = async (
    transactionType: TransactionType,
    reference: string,
    context: PaymentPersistenceContext = {},
  ): Promise<boolean> => {
    const { tandrelOrderId: orderId = null, tandrelInvoiceId: invoiceId = null, expectedAmount, ...rest } = context;
    const isNamed =
      rest.isCheckout || [orderId, invoiceId, rest.transactionId, rest.orderRefundId].some(id => id != null);
    log(`PaymentManager/persistTerminalOperation${isNamed ? '' : ' skipped, no entity id'}`, {
      transactionType,
      reference,
    });
    if (!isNamed) return false;
    await this.addPendingTransaction({
      ...rest,
      orderId,
      invoiceId,
      reference,
      transactionType,
      approvedAmount: expectedAmount ?? null,
      recoveryRoute: rest.isCheckout ? null : invoiceId === null ? 'order' : 'invoice',
      guardStartedAtMs: Date.now(),
    });
    return true;
  };

  /** Fails when the entry could not be written. */
  addPendingTransaction = async (entry: NewPendingPayment) => {
    const { reference, transactionType, orderId, invoiceId } = entry;
    log('PaymentManager/addPendingTransaction', { reference, transactionType, orderId, invoiceId });
    if (transactionType === TransactionType.SALE) this.outcomes.delete(keyOf(entry));
    const { after } = await this.change(entries => [
      ...entries.filter(one => one.reference !== reference),
      complete(entry),
    ]);
    log('PaymentManager/addPendingTransaction saved', { count: after.length });
  };

  resolvePendingTransaction = async (
    reference: string,
    payload: Partial<TerminalAnswer>,
    approvedAmount?: number | null,
  ) => {
    const { resultCode, transactionId } = payload;
    log('PaymentManager/resolvePendingTransaction', { reference, approvedAmount, resultCode, transactionId });
    return this.update(reference, entry => ({
      state: RESOLVED,
      payload: withoutCardSecrets(payload),
      approvedAmount: approvedAmount ?? entry.approvedAmount,
      ...(isSale(entry) && entry.approvedAmount && approvedOf(entry, payload)),
      isSetAside: false,
    }));
  };

  setPendingTransactionSignature = async (reference: string, signatureBase64: string | null) => {
    await this.update(reference, () => ({ signatureBase64 }));
  };

  /** From now on the server may know of the payment, whatever becomes of its answer. */
  markReportBegun = (reference: string) => this.update(reference, () => ({ isReportBegun: true }));

  /** `isCharged`: the server has it; else the terminal has said that nothing came of it. */
  removePendingTransactionByReference = (reference: string, isCharged = false) =>
    this.remove(
      'removePendingTransactionByReference',
      entry => entry.reference === reference,
      { reference },
      isCharged,
    );

  removePendingTransactionsForOrder = (orderId: Id, type?: TransactionType | null) =>
    this.remove(
      'removePendingTransactionsForOrder',
      entry => entry.orderId === orderId && (!type || entry.transactionType === type),
      { type: type ?? 'all' },
    );

  removePendingTransactionsForInvoice = (invoiceId: Id, type?: TransactionType | null) =>
    this.remove(
      'removePendingTransactionsForInvoice',
      entry => entry.invoiceId === invoiceId && (!type || entry.transactionType === type),
      { type: type ?? 'all' },
    );

  /** For a cashier who has seen on the terminal that the card was not charged. */
  setAsidePendingSales = async (paid: Entity) => {
    const key = keyOf(paid);
    log('PaymentManager/setAsidePendingSales', { key });
    await this.setAside(entry => keyOf(entry) === key && isSale(entry));
    // The server may have heard of it meanwhile, and then it knows better.
    if (!this.wasCharged(paid)) this.outcomes.set(key, false);
  };

  /** For a cashier who has seen on a reader that the card was charged. It is reported like any other charge. */
  confirmPendingSales = async (paid: Entity) => {
    const key = keyOf(paid);
    const isMeant = (entry: PendingPayment) => keyOf(entry) === key && isSale(entry) && entry.state === PENDING;
    for (const { reference, approvedAmount } of (await this.all()).filter(isMeant))
      await this.resolvePendingTransaction(reference, { resultCode: '00', transactionId: reference }, approvedAmount);
  };

  /** What became of the latest charge, as far as this run of the application has heard; null when nobody has said. */
  wasCharged = (entity: Entity): boolean | null => this.outcomes.get(keyOf(entity)) ?? null;

  setAside = async (isMeant: (entry: PendingPayment) => boolean) => {
    const isOpen = (entry: PendingPayment) => entry.state === PENDING && isMeant(entry);
    await this.change(entries => entries.map(entry => (isOpen(entry) ? { ...entry, isSetAside: true } : entry)));
  };

  getPendingTransactionsForOrder = async (orderId: Id) => {
    const found = await this.select('getPendingTransactionsForOrder', entry => entry.orderId === orderId);
    log('PaymentManager/getPendingTransactionsForOrder', { orderId, count: found.length });
    return found;
  };

  /** Whether a card was charged for it, or may have been, and the server does not know. */
  hasRecoverablePendingSaleForOrder = async (orderId: Id) =>
    (await this.getPendingTransactionsForOrder(orderId)).some(isOpenSale);
  /** The same for whoever would let somebody else take the money: it fails when nobody can tell. */
  requireNoOpenSale = async (orderId: Id) => {
    if ((await this.all()).some(entry => entry.orderId === orderId && isOpenSale(entry)))
      throw new Error('A card may have paid for this order');
  };
  hasRecoverablePendingSaleForInvoice = async (invoiceId: Id) =>
    (await this.getPendingTransactionsForInvoice(invoiceId)).some(isOpenSale);

  getPendingTransactionsForInvoice = (invoiceId: Id) =>
    this.select('getPendingTransactionsForInvoice', entry => entry.invoiceId === invoiceId);
}

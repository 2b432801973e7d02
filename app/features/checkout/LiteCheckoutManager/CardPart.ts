import { fromMinor } from '@/features/draft/liteCart';
import { PaymentManager } from '@/features/payments/PaymentManager';
import { isApprovedAs } from '@/features/payments/pending/approval';
import { approvedOf, takenOf } from '@/features/payments/pending/approved';
import { isRefused } from '@/features/payments/pending/historyRecords';
import { PendingPaymentTransactionState } from '@/features/payments/pending/pendingPayment';
import { withoutCardSecrets } from '@/features/payments/pending/withoutCardSecrets';
import { requestForOriginal } from '@/features/payments/terminal/originalRequest';
import { error } from '@/foundation/logs/errors';
import { toAmount } from '@/models/amounts';
import type { Json } from '@/models/Model';
import { TransactionType } from '@/models/payments/Transaction';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { resolveTerminalSurcharge } from '../charge/cardSurcharge';
import type { CheckoutList } from './CheckoutList';
import { NO_TERMINAL } from './failures';
import type { LiteCheckout, LiteFailedCheckout } from './LiteCheckoutManager';

const app = () => ApplicationManager.getInstance();
const payments = () => PaymentManager.getInstance();

type Paid = Pick<LiteCheckout, 'totals' | 'payment'>;
const notCashOf = ({ totals, payment }: Paid) => Math.max(0, totals.totalMinor - (payment?.cashMinor ?? 0));
/** What of the total a card pays at our terminal. */
export const cardMinorOf = (checkout: Paid) => (checkout.payment?.isElsewhere ? 0 : notCashOf(checkout));
/** What of it a card has paid at a terminal of another system. */
export const elsewhereMinorOf = (checkout: Paid) => (checkout.payment?.isElsewhere ? notCashOf(checkout) : 0);

/** What the card has paid with its surcharge. A card may have less than was asked; then the rest of the order stays open. */
export function chargedOf(checkout: LiteCheckout): { amount: number; surcharge: number } {
  const asked = { approvedAmount: fromMinor(cardMinorOf(checkout)), surcharge: checkout.surcharge };
  const approved = approvedOf(asked, checkout.paymentPayload ?? {});
  return { amount: takenOf(approved), surcharge: approved.surcharge };
}

/**
 * Charges a card for sales that have no order yet. The checkout is on the disk before the terminal is asked, and so is the
 * entry in the ledger of open charges, under the same id. Whenever the device stops, the two tell at the next start whether
 * there is a sale to send or nothing to remember.
 */
export class CardPart {
  private atWork = new Set<string>();

  constructor(private readonly pending: CheckoutList<LiteCheckout>) {}

  /** The customer stands at the terminal. */
  isAtWork = ({ checkoutId }: LiteCheckout) => this.atWork.has(checkoutId);

  /** The checkout as it was paid; null while nobody knows whether it was. It fails where no card was charged. */
  async charge(begun: LiteCheckout): Promise<LiteCheckout | null> {
    const { checkoutId, totals } = begun;
    const terminal = app().getTerminal();
    if (!terminal?.id) throw new Error(NO_TERMINAL);
    const cardMinor = cardMinorOf(begun);
    const amount = fromMinor(cardMinor);
    const tax = fromMinor(Math.round((totals.taxMinor * cardMinor) / totals.totalMinor));
    const surcharge = await resolveTerminalSurcharge(terminal, 'credit', amount);
    const checkout = { ...begun, terminalId: terminal.id, surcharge, isCharging: true };
    this.atWork.add(checkoutId);
    try {
      await this.pending.put(checkout);
      return await this.take(checkout, await this.ask(checkout, amount, tax));
    } catch (failure) {
      if (await this.mayHavePaid(checkoutId)) {
        error('LiteCheckoutManager/charge/unknown', failure);
        return null;
      }
      await this.pending.remove(checkoutId);
      throw failure;
    } finally {
      this.atWork.delete(checkoutId);
    }
  }

  private ask = ({ checkoutId, terminalId, surcharge }: LiteCheckout, amount: number, tax: number): Promise<Json> =>
    payments().sale(
      {
        paymentType: 'credit',
        currency: String(app().getCurrency() ?? 'EUR'),
        amount,
        tip: 0,
        cashback: 0,
        surcharge,
        tax,
        taxSecondary: 0,
        merchantFee: 0,
        installments: 0,
        reference: checkoutId,
        version: 'v2',
      },
      { isCheckout: true, terminalId, expectedAmount: amount, surcharge },
    );

  /** The ledger keeps an entry of whatever the terminal has not refused in so many words. */
  private mayHavePaid = (checkoutId: string) =>
    payments()
      .findPendingTransaction(checkoutId)
      .then(
        entry => entry !== null,
        () => true,
      );

  /** The card has paid: the sale goes on, also where the disk does not take this any more, since the ledger has it. */
  private async take(checkout: LiteCheckout, answer: Json): Promise<LiteCheckout> {
    const terminal = app()
      .getTerminals()
      .find(({ id }) => id === checkout.terminalId);
    const surcharge = terminal?.addsSurcharge() ? toAmount(answer.approvedSurcharge) : checkout.surcharge;
    const paid = { ...checkout, isCharging: false, paymentPayload: withoutCardSecrets(answer), surcharge };
    await this.pending.update(paid).catch(failure => error('LiteCheckoutManager/charge/keep', failure));
    return paid;
  }

  /** Finds out what became of a charge, and never charges. Null: nobody knows yet, or no card was charged and it is gone. */
  async settle(checkout: LiteCheckout): Promise<LiteCheckout | null> {
    const { checkoutId } = checkout;
    if (!checkout.isCharging) return checkout;
    if (this.isAtWork(checkout)) return null;
    const known = await payments().findPendingTransaction(checkoutId);
    const isOpen = known?.state === PendingPaymentTransactionState.PENDING;
    const entry = isOpen ? await payments().resolvePendingTransactionFromTerminal(checkoutId) : known;
    if (isOpen && !entry && (await payments().findPendingTransaction(checkoutId))) return null;
    // Without an entry the terminal was not asked, or the ledger was lost: its history knows.
    const answer = known ? entry?.payload : await this.lookUp(checkoutId);
    if (answer && !isRefused(answer)) return this.take(checkout, answer);
    await this.forget(checkout);
    await this.pending.remove(checkoutId);
    return null;
  }

  private async lookUp(checkoutId: string) {
    if (!(await payments().ensurePaymentTerminalReady())) throw new Error('The terminal cannot be asked');
    return payments().lookupTransactionByReference(checkoutId);
  }

  async setAside(checkoutId: string) {
    if (await payments().findPendingTransaction(checkoutId)) await payments().setAsideCheckout(checkoutId);
    else await this.pending.remove(checkoutId);
  }

  /**
   * Gives the money of a sale that the cloud has refused back to its card. Answers whether it has gone back; null while
   * nobody knows. Its reference is on the disk before the terminal is asked, so that no second press gives it back twice.
   */
  async refund(
    checkout: LiteFailedCheckout,
    keep: (refundReference: string) => Promise<void>,
  ): Promise<boolean | null> {
    const earlier = await this.endOfRefund(checkout.refundReference);
    if (earlier !== false) return earlier;
    const reference = payments().generateTransactionReference();
    await keep(reference);
    const { amount } = chargedOf(checkout);
    const currency = checkout.order.currency ?? app().getCurrency();
    const operation = { type: TransactionType.REFUND, amount, currency };
    const request = requestForOriginal(checkout.paymentPayload ?? {}, operation, app().getTerminal());
    const context = { isCheckout: true, terminalId: checkout.terminalId, expectedAmount: amount };
    try {
      await payments().refund({ ...request, reference }, context, { referenced: true });
      return true;
    } catch (failure) {
      error('LiteCheckoutManager/refund', failure);
      return (await this.mayHavePaid(reference)) ? null : false;
    }
  }

  /** Whether that money has gone back; null while nobody knows. */
  async endOfRefund(reference?: string): Promise<boolean | null> {
    const known = reference ? await payments().findPendingTransaction(reference) : null;
    if (!known) return false;
    const isOpen = known.state === PendingPaymentTransactionState.PENDING;
    const entry = isOpen ? await payments().resolvePendingTransactionFromTerminal(known.reference) : known;
    if (entry) return isApprovedAs(TransactionType.REFUND, entry.payload);
    return (await payments().findPendingTransaction(known.reference)) ? null : false;
  }

  /** The cloud has it, or somebody has dealt with it. */
  async forget(checkout: LiteCheckout & Pick<LiteFailedCheckout, 'refundReference'>) {
    if (cardMinorOf(checkout) > 0) await payments().removePendingTransactionByReference(checkout.checkoutId, true);
    if (checkout.refundReference) await payments().removePendingTransactionByReference(checkout.refundReference);
  }
}

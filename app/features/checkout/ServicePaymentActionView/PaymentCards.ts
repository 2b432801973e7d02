import { describeCard } from '@/features/payments/describeCard';
import { PaymentManager } from '@/features/payments/PaymentManager';
import { findMissing } from '@/features/savedCards/findMissing';
import { retrieveCards } from '@/features/savedCards/keepCard';
import { formatAmount } from '@/foundation/format/money';
import { error } from '@/foundation/logs/errors';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { payment } from '@/foundation/texts/payments/payment';
import type { Order } from '@/models/orders/Order';
import type { PaymentMethod } from '@/models/payments/PaymentMethod';
import type { PaymentScreen } from './PaymentScreen';

const texts = textsOf(payment);

/** The cards that the shop keeps for the customer of the order, and charging one. */
export class PaymentCards {
  private found: { customerId: number | null; cards: readonly PaymentMethod[] } = { customerId: null, cards: [] };
  private charged: PaymentMethod | null = null;

  constructor(private readonly screen: PaymentScreen) {}

  /** Her cards and nobody else's, also while those of the next customer are being read. */
  get list(): readonly PaymentMethod[] {
    const { totals, tenders } = this.screen;
    const isCardPrice = !totals.isCashDiscountEnable() || totals.priceKind === 'card';
    // What a till has handed over is paid by whoever stands here; her own card the till itself can charge.
    const isHandedOver = PaymentManager.getInstance().getPaymentRequestId() !== null;
    const isOffered = isCardPrice && !tenders.isEbt && !tenders.isCardOnly() && !isHandedOver;
    return isOffered && this.found.customerId === totals.order.requestCustomerId ? this.found.cards : [];
  }

  /** They are read with the order, and never fail: cards that came later would push other ways from under a finger. */
  load = async ({ requestCustomerId: customerId }: Order) => {
    if (!customerId) return;
    try {
      this.found = { customerId, cards: await retrieveCards(customerId) };
    } catch (failure) {
      error('ServicePaymentActionView/loadStoredPaymentMethods', failure);
    }
  };

  /** The customer need not be there, so a slip of the finger must not take her money. */
  handleOnPressCard = (card: PaymentMethod) => {
    const { submission, tips, totals } = this.screen;
    tips.before(true, () =>
      submission.whenClear(() =>
        submission.whenStillDue(() =>
          this.screen.ask({
            title: fillText(texts.payment_stored_card_question, {
              amount: formatAmount(totals.order.currency, totals.getResolvedPending() ?? 0),
              card: describeCard(card),
            }),
            buttonPositiveTitle: texts.payment_stored_card_charge,
            buttonNegativeTitle: texts.word_cancel,
            buttonPositiveOnPress: () => this.chargeStoredPaymentMethod(card),
          }),
        ),
      ),
    );
  };

  private chargeStoredPaymentMethod = (card: PaymentMethod) => {
    this.charged = card;
    this.screen.submission.submitPaymentOnlineCapture(card);
  };

  /** What the bank misses is asked for, and the charge tried again. Answers whether that was the reason. */
  complete(failure: unknown): boolean {
    const missing = findMissing(failure, this.charged);
    if (!missing) return false;
    this.screen.cardEntry()?.present({
      ...missing,
      onSuccess: this.chargeStoredPaymentMethod,
      onError: title => this.screen.ask({ title }),
    });
    return true;
  }
}

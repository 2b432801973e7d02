import { couponIn, type Finding, lookUp } from '@/features/scanning/lookUp';
import type { EventPayload } from '@/foundation/EventManager';
import { coupons } from '@/foundation/texts/coupons';
import { textsOf } from '@/foundation/texts/Localization';
import { PlatformCardType } from '@/models/loyalty/PlatformCard';
import type { Coupon } from '@/models/prices/Coupon';
import { CodeVerifierMode } from '@/shell/navigation/CodeVerifierMode';
import { spendableCard } from '../charge/spendableCard';
import type { PaymentScreen } from './PaymentScreen';

const texts = textsOf(coupons);
const { GIFT_CARD_VERIFIER } = CodeVerifierMode;

type Answer = EventPayload<'CODE_VERIFIER_CHANGED'>;

/** What customers bring along to pay with: gift cards, which pay, and coupons, which make it cheaper. */
export class PaymentCodes {
  /** One after the other: a coupon joins those before it, and a scanner is quicker than the cloud. */
  private last: Promise<unknown> = Promise.resolve();
  /** What is being looked up, or waits for that: whoever scans it again has seen nothing happen yet. */
  private waiting = new Set<string>();
  private hasEnded = false;

  constructor(
    private readonly screen: PaymentScreen,
    private readonly addCoupon: (coupon: Coupon) => unknown,
  ) {}

  handleOnCodeChanged = ({ platformCard, mode, coupon = platformCard?.balance?.coupon ?? undefined }: Answer) => {
    if (mode !== GIFT_CARD_VERIFIER) return;
    if (coupon) return this.addCoupon(coupon);
    if (platformCard) this.screen.tenders.payByGiftCard(platformCard);
  };

  /** Nobody has to say first what it is that she scans. */
  handleOnScannerReceive = ({ code }: EventPayload<'SCANNER_RECEIVE_CHANGED'>) => {
    const text = code?.trim();
    if (!text || this.waiting.has(text)) return;
    this.waiting.add(text);
    this.last = this.last.then(() => this.read(text)).finally(() => this.waiting.delete(text));
    return this.last;
  };

  /** The screen has been left: what still waits was for that customer. */
  end() {
    this.hasEnded = true;
  }

  private async read(code: string) {
    const { totals, submission } = this.screen;
    if (this.hasEnded || submission.isPaying) return;
    // The scanner has beeped, and the next customer's goods would leave unpaid.
    if (totals.isPaid()) return this.screen.ask({ title: texts.coupons_sale_paid });
    if (this.screen.isCharging()) return this.screen.ask({ title: texts.coupons_payment_runs });
    let taken: unknown;
    await this.screen.act(
      'ServicePaymentActionView/handleOnScannerReceive',
      () => this.find(code),
      finding => {
        taken = this.take(finding);
      },
    );
    await taken;
  }

  private find = (code: string) => lookUp(GIFT_CARD_VERIFIER, { code, barcode: '' });

  private take = (finding: Finding) => {
    const coupon = couponIn(finding, this.screen.totals.order.relatedDiscounts ?? []);
    if (coupon) return this.addCoupon(coupon);
    if (finding && 'answer' in finding) {
      const { platformCard: card } = finding.answer;
      // A member who has no gift card says who she is.
      if (card?.type === PlatformCardType.LOYALTY && !spendableCard(card, this.screen.totals.order.currency))
        return this.screen.customer.handleOnMemberCardScanned(card);
      return this.handleOnCodeChanged(finding.answer);
    }
    return this.screen.ask({ title: texts.coupons_code_unknown });
  };
}

import { CodeVerifierMode } from '@/features/scanning/CodeVerifierMode';
import { type Finding, lookUp } from '@/features/scanning/lookUp';
import type { EventPayload } from '@/foundation/EventManager';
import { coupons } from '@/foundation/texts/coupons';
import { textsOf } from '@/foundation/texts/Localization';
import type { PlatformCard } from '@/models/loyalty/PlatformCard';
import type { Coupon } from '@/models/prices/Coupon';
import type { PaymentScreen } from './PaymentScreen';

const texts = textsOf(coupons);
const { GIFT_CARD_VERIFIER } = CodeVerifierMode;

type Answer = EventPayload<'CODE_VERIFIER_CHANGED'>;

/** What customers bring along to pay with: gift cards, which pay, and coupons, which make it cheaper. */
export class PaymentCodes {
  constructor(
    private readonly screen: PaymentScreen,
    private readonly addCoupon: (coupon: Coupon) => void,
  ) {}

  handleOnCodeChanged = ({ platformCard, mode, coupon = platformCard?.balance?.coupon ?? undefined }: Answer) => {
    if (mode !== GIFT_CARD_VERIFIER) return;
    if (coupon) this.addCoupon(coupon);
    else if (platformCard) this.screen.tenders.payByGiftCard(platformCard);
  };

  /** Nobody has to say first what it is that she scans. */
  handleOnScannerReceive = ({ code }: EventPayload<'SCANNER_RECEIVE_CHANGED'>) => {
    const text = code?.trim();
    const { totals, submission } = this.screen;
    if (!text || totals.isPaid() || submission.isPaying) return;
    this.screen.act('ServicePaymentActionView/handleOnScannerReceive', () => this.find(text), this.take);
  };

  private find = (code: string) => lookUp(GIFT_CARD_VERIFIER, { code, barcode: '' });

  /** Of several coupons under one number, each scan adds another. */
  private nextOf(cards: PlatformCard[]) {
    const known = this.screen.totals.order.relatedDiscounts ?? [];
    return cards.find(({ balance }) => !known.some(({ coupon }) => coupon?.id === balance?.coupon?.id)) ?? cards[0];
  }

  private take = (finding: Finding) => {
    if (finding && 'answer' in finding) this.handleOnCodeChanged(finding.answer);
    else if (finding && 'cards' in finding)
      this.handleOnCodeChanged({ platformCard: this.nextOf(finding.cards), mode: GIFT_CARD_VERIFIER });
    else this.screen.ask({ title: texts.coupons_code_unknown });
  };
}

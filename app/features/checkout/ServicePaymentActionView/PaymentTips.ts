import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { TipLine } from '../charge/tenders';
import { followBase, getTipBase, getTipsTotal } from '../charge/tips';
import type { PriceKind } from '../charge/totals';
import type { PaymentScreen } from './PaymentScreen';

/** The tips that go with the payment. */
export class PaymentTips {
  lines: readonly TipLine[];

  constructor(private readonly screen: PaymentScreen) {
    this.lines = screen.params.tips ?? [];
  }

  private getBase(kind: PriceKind) {
    return getTipBase(this.screen.totals.payable, kind, ApplicationManager.getInstance().isSaleTipIncludeTax());
  }

  getTotal(kind: PriceKind) {
    return getTipsTotal(this.screen.totals.payable, this.lines, this.getBase(kind));
  }

  /** Those in percent are a part of what is paid, which has just changed. */
  followPrice(kind: PriceKind) {
    this.lines = followBase(this.lines, this.getBase(kind));
  }

  /** They have reached the server. */
  clear() {
    this.lines = [];
  }
}

import { ConnectionManager } from '@/api/ConnectionManager';
import { OrdersApi } from '@/api/orders';
import { isRefused } from '@/foundation/attempts';
import { isDue, toAmount } from '@/models/amounts';
import { EbtAccountType, TransactionTenderType } from '@/models/payments/TransactionTender';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { takesCardsHere } from '../charge/collected';
import { isEbtBill, isSnapBill } from '../charge/ebt';
import { cashToCardAmount, getSnapEligibleRemainder, getSnapTaxForCashAmount } from '../charge/ebtAmounts';
import type { PaymentScreen } from './PaymentScreen';

const { SNAP, BENEFIT } = EbtAccountType;

/** Cards with public benefits: SNAP pays for food and no tax, the other kind for anything that is due. */
export class PaymentBenefits {
  constructor(private readonly screen: PaymentScreen) {}

  /** Where food is sold that they pay for. The card needs its PIN, so a terminal: this device's, or that of its display. */
  get offered(): EbtAccountType[] {
    const { order, bill } = this.screen.totals;
    const { hasTerminal, codeDisplay } = this.screen.tenders;
    if (!takesCardsHere() || !(hasTerminal || codeDisplay)) return [];
    if (bill?.ebtAccountType) return [bill.ebtAccountType];
    // The display knows by the bill which card to ask for.
    if (codeDisplay && this.hasPaymentSplitOrBills()) return [];
    const hasFood =
      toAmount(order.calculations?.[0]?.snapTotal) > 0 ||
      (order.products ?? []).some(({ snapEligible, item }) => snapEligible || item?.snapEligible);
    if (!hasFood) return [];
    return this.hasPaymentSplitOrBills() || !isDue(this.getSnapRemainder()) ? [BENEFIT] : [SNAP, BENEFIT];
  }

  private hasPaymentSplitOrBills() {
    const { order, bills } = this.screen.totals;
    return order.paymentSplit === true || bills.length > 0;
  }

  /** Part of it may have been paid already, by whatever. */
  private getSnapRemainder() {
    const { order, bill } = this.screen.totals;
    return Math.min(getSnapEligibleRemainder(order, bill), this.getDue());
  }

  private getDue = () => this.screen.totals.getResolvedPending() ?? 0;

  handleOnPressEbt = (accountType: EbtAccountType) => {
    const { totals, tips, submission } = this.screen;
    if (accountType === SNAP && this.hasPaymentSplitOrBills() && !isSnapBill(totals.bill)) return;
    const begin = () => submission.whenStillDue(() => this.begin(accountType));
    if (accountType === SNAP) begin();
    else tips.before(true, begin);
  };

  private begin(accountType: EbtAccountType) {
    const { order, bill } = this.screen.totals;
    const maxAmount = accountType === SNAP ? this.getSnapRemainder() : this.getDue();
    if (!isDue(maxAmount)) return;
    if (this.hasPaymentSplitOrBills() || isEbtBill(bill)) return this.startEbtSale(accountType, maxAmount);
    const taxOn = accountType === SNAP ? (amount: number) => getSnapTaxForCashAmount(order, amount) : undefined;
    this.screen
      .ebtAmount()
      ?.present({ maxAmount, currency: order.currency, accountType, taxOn }, amount =>
        this.handleOnConfirmEbtAmount(accountType, amount),
      );
  }

  private startEbtSale(accountType: EbtAccountType, pending: number) {
    const { tenders } = this.screen;
    if (tenders.codeDisplay) return tenders.handleOnPressPaymentDevice(tenders.codeDisplay);
    const sale = { pending, supportedTypes: [TransactionTenderType.EBT], ebtAccountType: accountType, headless: true };
    // Food benefits pay for food alone.
    this.screen.tenderSheet()?.present(tenders.request({ ...sale, ...(accountType === SNAP && { tips: [] }) }));
  }

  /** What they pay becomes a bill of its own, unless they pay everything here. */
  private handleOnConfirmEbtAmount(accountType: EbtAccountType, amount: number) {
    const isWhole = accountType === BENEFIT && !isDue(this.getDue() - amount);
    if (isWhole && !this.screen.tenders.codeDisplay) return this.startEbtSale(accountType, amount);
    this.screen.act(
      'ServicePaymentActionView/handleOnConfirmEbtAmount',
      () => this.split(accountType, amount),
      isSplit => {
        const { totals } = this.screen;
        const bill = totals.bills.find(one => one.ebtAccountType === accountType);
        if (!isSplit || !bill) return;
        if (bill.id !== totals.bill?.id) totals.handleOnPressBill(bill);
        this.startEbtSale(accountType, amount);
      },
    );
  }

  private async split(ebtAccountType: EbtAccountType, cashAmount: number) {
    const { totals, submission } = this.screen;
    const { order } = totals;
    const userId = ApplicationManager.getInstance().getUser()?.id ?? null;
    const amounts = [{ cardAmount: cashToCardAmount(cashAmount, order), cashAmount, ebtAccountType }];
    try {
      await submission.recordEntered();
      await ConnectionManager.getInstance(OrdersApi).splitOrderPaymentAmount(userId, {
        orderId: order.id!,
        ebtAccountType,
        amounts,
      });
    } catch (failure) {
      // Its answer may have been lost the last time, and then the bills are there.
      if (isRefused(failure)) this.screen.loadData();
      throw failure;
    }
    totals.forgetBills(true);
    return this.screen.loadData();
  }
}

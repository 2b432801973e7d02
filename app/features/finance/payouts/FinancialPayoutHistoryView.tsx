/*
 * Lists the payouts of a range of days page by page and lets one of them be voided. The range
 * begins with the days in the route's parameters, lives in the filter state and goes out with each
 * page request. Voiding takes two steps: open asks in a dialog, and its positive button sends the
 * request. Once that has gone through, FINANCIAL_CHANGED is dispatched, the same event that
 * about() names for this list.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { FinanceApi } from '@/api/finance';
import { EventManager, EventType } from '@/foundation/EventManager';
import { getPrettyDateForTitle } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import { inShop } from '@/foundation/format/shopDays';
import { type Owner, session } from '@/foundation/session';
import { financial } from '@/foundation/texts/financial';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import type { Payout } from '@/models/finance/Payout';
import { ScheduleSegment } from '@/models/schedules/ScheduleSegment';
import { type OpenedWith, openedDays } from '@/shell/session/openedDays';
import { PeriodList } from '@/ui/archetypes/PeriodList';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import type { Range } from '@/ui/controls/DateRange';
import PeriodTools from '@/ui/lists/PeriodTools';
import PayoutHistoryRow from './PayoutHistoryRow';
import { nameOf } from './settlement';

const texts = textsOf(financial);

/** What was paid to whom. */
class FinancialPayoutHistoryView extends PeriodList<Payout, Range, ScreenProps<OpenedWith>> {
  about() {
    return {
      name: 'FinancialPayoutHistoryView',
      title: texts.financial_payout_history,
      testID: 'financial-payout-history',
      empty: texts.financial_payout_history_empty,
      icon: 'history',
      event: 'FINANCIAL_CHANGED',
    } as const;
  }

  protected override noFilter(): Range {
    return openedDays(this.props.route.params, ScheduleSegment.TODAY);
  }

  /**
   * Reads the range from the state at the time of the call, so a changed filter applies to the
   * next page requested. Offset and limit are passed on unchanged.
   */
  page({ userId, businessId }: Owner, offset: number, limit: number) {
    const { from, to } = this.state.filter;
    const api = ConnectionManager.getInstance(FinanceApi);
    return api.listPayoutHistory(userId, businessId, from.toISOString(), to.toISOString(), offset, limit);
  }

  /**
   * The heading goes through inShop just as the time in the row does, so both agree on the day of
   * a payout made around midnight.
   */
  protected override day({ paidAt }: Payout) {
    return getPrettyDateForTitle(inShop(paidAt));
  }

  row(item: Payout) {
    return new PayoutHistoryRow({ item, onPress: this.press });
  }

  /** What was entered by mistake is taken back from here. */
  open(payout: Payout | null) {
    // A payout that is already void raises no question; its row has its press disabled for the
    // same status.
    if (!payout || payout.status === 'void') return;
    const values = {
      amount: formatAmount(payout.currency, payout.amount),
      name: nameOf(payout.kind === 'business', payout),
    };
    this.dialogComponent.current?.present({
      title: fillText(texts.financial_payout_void_question, values),
      buttonPositiveTitle: texts.financial_payout_void_confirm,
      buttonPositiveStyle: this.theme.background_destructive,
      buttonNegativeTitle: texts.word_cancel,
      buttonPositiveOnPress: () => this.void(payout),
    });
  }

  /**
   * The owner is read on confirmation, not when the dialog opens, so the request carries the user
   * and business the session holds at that moment. Without an owner nothing is sent.
   */
  private void({ id }: Payout) {
    const owner = session().getOwner();
    if (!owner) return;
    this.act(
      'FinancialPayoutHistoryView/void',
      () => ConnectionManager.getInstance(FinanceApi).voidPayout(owner.userId, owner.businessId, id),
      () => EventManager.getInstance().dispatchEvent(EventType.FINANCIAL_CHANGED),
    );
  }

  protected override filters() {
    return (
      <PeriodTools
        value={this.state.filter}
        onChange={range => this.choose(range)}
        testID="financial-payout-history-dates"
      />
    );
  }
}

export default withAppearance(FinancialPayoutHistoryView);

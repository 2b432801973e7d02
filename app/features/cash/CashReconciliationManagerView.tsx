/*
 * Lists the saved cash counts of a period, newest first and grouped by day, with a way to start a
 * new one. The range in the filter state and the offset and limit handed to page become one server
 * query, whose scope depends on the user's permission. Pressing a row opens the summary of that
 * count, while adding leads to the counting page.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { TendersApi } from '@/api/tenders';
import { getPrettyDateForTitle } from '@/foundation/format/dates';
import { inShop, shopDays } from '@/foundation/format/shopDays';
import type { Owner } from '@/foundation/session';
import { cashCounts } from '@/foundation/texts/cash/cashCounts';
import { textsOf } from '@/foundation/texts/Localization';
import type { CashReconciliation } from '@/models/payments/CashReconciliation';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { PeriodList } from '@/ui/archetypes/PeriodList';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { Range } from '@/ui/controls/DateRange';
import PeriodTools from '@/ui/lists/PeriodTools';
import CashCountRow from './CashCountRow';

const texts = textsOf(cashCounts);

/**
 * Negated in noFilter, so the range reaches back from today.
 */
const DAYS = 30;

/** What was found in the drawer, day by day. */
class CashReconciliationManagerView extends PeriodList<CashReconciliation, Range> {
  about() {
    // The counting page dispatches this event after a save, with the new count under this same
    // key.
    return {
      name: 'CashReconciliationManagerView',
      title: texts.cash_counts,
      testID: 'cash-reconciliation-manage',
      empty: texts.cash_counts_empty,
      icon: 'cash-register',
      add: texts.cash_count_new,
      event: 'CASH_RECONCILIATION_CHANGED',
      key: 'cashReconciliation',
    } as const;
  }

  protected override noFilter(): Range {
    return shopDays(-DAYS);
  }

  /** Whoever may not see everybody's reads her own. */
  page({ userId, businessId }: Owner, from: number, limit: number) {
    // Renamed because from already is the parameter for the row offset, while the filter's from
    // and to are moments in time.
    const { from: startCreatedAt, to: endCreatedAt } = this.state.filter;
    const query = { startCreatedAt, endCreatedAt, orderField: 'created_at', orderDirection: 'desc', from, limit };
    // Both ids depend on it: without the permission the signed-in user's own id goes out with no
    // business, which narrows the query to her counts.
    const seesAll = ApplicationManager.getInstance().hasProfessionalPermission();
    return ConnectionManager.getInstance(TendersApi).retrieveCashReconciliation(
      seesAll ? userId : (ApplicationManager.getInstance().getUser()?.id ?? null),
      seesAll ? businessId : null,
      query,
    );
  }

  protected override canAdd() {
    return true;
  }

  /**
   * Takes the same field that the query sorts by, so counts of one day arrive next to each other.
   */
  protected override day({ createdAt }: CashReconciliation) {
    return getPrettyDateForTitle(inShop(createdAt));
  }

  row(count: CashReconciliation) {
    return new CashCountRow({ count, onPress: this.press, testID: 'cash-reconciliation-manage-count' });
  }

  open(count: CashReconciliation | null) {
    const { navigation } = this.props;
    // Null stands for a new count. The empty params matter: without shiftCashReconciliation,
    // saving there does not end a shift.
    if (!count) return void navigate(navigation, Screens.CASH_RECONCILIATION_DETAIL, {});
    const cashReconciliationSerialized = count.getSerialized();
    navigate(navigation, Screens.CASH_RECONCILIATION_SUMMARY, { cashReconciliationSerialized });
  }

  protected override filters() {
    return (
      <PeriodTools
        value={this.state.filter}
        onChange={range => this.choose(range)}
        testID="cash-reconciliation-manage-dates"
      />
    );
  }
}

export default withAppearance(CashReconciliationManagerView);

/*
 * Shows the payments of a period page by page, below a chart and rows of what each way of paying
 * brought in. The route params give the period to start with and may narrow the list to one person
 * or one revenue center. page reads the chosen period from the filter and, for the first page,
 * also fetches the shares into state, where header picks them up.
 */
import { View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { DashboardsApi } from '@/api/dashboards';
import { TransactionsApi } from '@/api/transactions';
import { getWayAttributes } from '@/foundation/captions/paymentAttributes';
import { formatAmount } from '@/foundation/format/money';
import { type Owner, session } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { paymentLists } from '@/foundation/texts/payments/paymentLists';
import type { UserSerialized } from '@/models/accounts/User';
import { sumOf } from '@/models/amounts';
import type { TransactionTenderType } from '@/models/payments/TransactionTender';
import { type OpenedWith, openedDays } from '@/shell/session/openedDays';
import { orderScope } from '@/shell/session/orderScope';
import { withAppearance } from '@/ui/base/BaseComponent';
import DonutCard from '@/ui/charts/DonutCard';
import type { Range } from '@/ui/controls/DateRange';
import FactRow from '@/ui/lists/FactRow';
import PeriodTools from '@/ui/lists/PeriodTools';
import Section from '@/ui/parts/Section';
import { TransactionBoard } from './TransactionBoard';

const texts = textsOf(paymentLists);

interface Params extends OpenedWith {
  /** Whose payments alone are shown. */
  userSerialized?: UserSerialized;
  /**
   * May arrive as text; limits turns it into a number.
   */
  revenueCenterId?: number | string;
}

/** What came in by one way of paying. */
interface Way {
  tenderType: TransactionTenderType;
  customTypeName?: string | null;
  cardExternalTerminal?: boolean;
  amount: number;
}

/**
 * Null means no limit. '12' becomes 12, while 0, a negative number, undefined or a text that is no
 * number become null.
 */
const positive = (value: unknown) => (Number(value) > 0 ? Number(value) : null);

/** The payments of a period, and what share each way of paying has in them: of everybody, one person or one place. */
class PaymentBreakdownListView extends TransactionBoard<Range, Params, { ways: Way[] | null }> {
  about() {
    const name = this.props.route.params?.userSerialized?.deserialize().getDisplayName();
    return this.aboutPayments('PaymentBreakdownListView', name ?? texts.payments_by_way, 'breakdown-list');
  }

  protected override noFilter(): Range {
    return openedDays(this.props.route.params);
  }
  /**
   * Null until the first breakdown has arrived; header treats that like an empty one and shows
   * nothing.
   */
  protected override extra() {
    return { ...super.extra(), ways: null };
  }

  private get limits() {
    const { userSerialized, revenueCenterId } = this.props.route.params ?? {};
    return { professional: positive(userSerialized?.deserialize().id), center: positive(revenueCenterId) };
  }

  /**
   * When the list is about one person, that person replaces the account the board would otherwise
   * use.
   */
  protected override get account() {
    return this.props.route.params?.userSerialized?.deserialize() ?? super.account;
  }

  protected query() {
    return {};
  }

  /** The shares come with the first page. */
  override async page(_owner: Owner, offset: number, limit: number) {
    const { from, to } = this.state.filter;
    const { professional, center } = this.limits;
    const { userId, businessId } = orderScope();
    const client = ConnectionManager.getInstance(DashboardsApi, TransactionsApi);
    const order = ['created_at', 'desc', null, null] as const;
    // Not awaited yet, so that the breakdown below can run at the same time. Revenue center and
    // professional are passed only where there is a business.
    const page = businessId
      ? client.retrieveBusinessTransactions(businessId, from, to, offset, limit, true, ...order, center, professional)
      : client.retrieveProfessionalTransactions(userId, from, to, offset, limit, true, ...order);
    // The shares cover the whole period and not a page, so later pages leave them alone.
    if (offset) return page;
    // Taken before the wait and asked after it, so that shares arriving late for a former period
    // do not replace newer ones.
    const current = this.turn('ways');
    // If either request fails the whole page fails, and the shares in state stay as they were.
    const [ways, found] = await Promise.all([
      businessId
        ? client.retrieveBusinessTransactionsBreakdown(businessId, from, to, center, professional)
        : client.retrieveUserTransactionsBreakdown(userId, from, to),
      page,
    ]);
    if (current()) this.setState({ ways });
    return found;
  }

  protected override filters() {
    return (
      <PeriodTools value={this.state.filter} onChange={range => this.choose(range)} testID="breakdown-list-dates" />
    );
  }

  protected override header() {
    const currency = session().getCurrency();
    // The figure adds up all ways, also negative ones, but the slices take only those above zero:
    // ways of 10 and -2 give a figure of 8 with one slice of 10, and both get a row.
    const ways = (this.state.ways ?? []).map(way => ({ ...getWayAttributes(way), value: way.amount }));
    if (!ways.length) return null;
    return (
      <View style={this.theme.tablet_center}>
        <View style={[this.theme.mt16, this.theme.ph24]}>
          <DonutCard
            figure={formatAmount(
              currency,
              sumOf(ways, ({ value }) => value),
            )}
            title={texts.payments_taken}
            slices={ways.filter(({ value }) => value > 0)}
            testID="breakdown-list-ways"
          />
        </View>
        <Section title={texts.payments_by_way}>
          {ways.map(({ text, value }) => (
            <FactRow key={text} label={text} value={formatAmount(currency, value)} />
          ))}
        </Section>
      </View>
    );
  }
}

export default withAppearance(PaymentBreakdownListView);

/*
 * Loads what the current user has spent and lays it out as four full-width entries: a six-month
 * chart, the reward balance, the orders and the payments. The CustomerTab base class works from
 * about, fetch and sections, and what fetch resolves to is the argument of sections. Entries
 * without content keep their place with an empty body, while empty order and payment lists show a
 * placeholder. Taps on orders and payments both lead away through the navigation prop.
 */
import { subMonths } from 'date-fns/subMonths';
import { View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CustomerListsApi } from '@/api/customerLists';
import OrderSimpleComponent from '@/features/orders/OrderSimpleComponent';
import TransactionCellComponent from '@/features/payments/TransactionCellComponent';
import { EventType } from '@/foundation/EventManager';
import { getShortMonthOfDate } from '@/foundation/format/dates';
import { formatAmount, formatNumberAbbreviate } from '@/foundation/format/money';
import { belongings } from '@/foundation/texts/consumers/belongings';
import { textsOf } from '@/foundation/texts/Localization';
import { toAmount } from '@/models/amounts';
import type { Order } from '@/models/orders/Order';
import type { Transaction } from '@/models/payments/Transaction';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import BarCard from '@/ui/charts/BarCard';
import FactRow from '@/ui/lists/FactRow';
import EmptySectionComponent from '@/ui/parts/EmptySectionComponent';
import Panel from '@/ui/parts/Panel';
import Section from '@/ui/parts/Section';
import { CustomerTab } from './CustomerTab';
import { openOrder } from './openOrder';

const texts = textsOf(belongings);

/**
 * Derived from the API method, so a change to its result shows up here when types are checked.
 */
type Spending = Awaited<ReturnType<CustomerListsApi['retrieveCustomerStats']>>;

/**
 * Months back from today, oldest first, so the bars run towards the current month at the right.
 * Each number also picks a field: 5 reads last5 and 0 reads last0.
 */
const MONTHS = [5, 4, 3, 2, 1, 0];

/** What somebody has spent as a customer, and where. */
class StatsConsumerView extends CustomerTab<Spending> {
  about() {
    return {
      name: 'StatsConsumerView',
      title: texts.stats_title,
      testID: 'stats-customer',
      event: EventType.ORDER_CHANGED,
    };
  }

  fetch() {
    const me = ApplicationManager.getInstance().getUser()?.id ?? null;
    return ConnectionManager.getInstance(CustomerListsApi).retrieveCustomerStats(me);
  }

  /**
   * Draws the chart from the six monthly amounts. The large figure is the current month's amount,
   * not the sum of all six.
   */
  private renderMonths({ last6Months }: Spending) {
    const amountOf = (ago: number) => toAmount(last6Months?.[`last${ago}`]);
    // One amount other than zero is enough for the chart. If last2 is 40 and the others are 0, all
    // six months get a bar but just that one carries a number; if all six are 0 there is no
    // section.
    if (!MONTHS.some(amountOf)) return null;
    // The statistics' own currency comes first, and the application's stands in when they name
    // none.
    const currency = last6Months?.currency ?? ApplicationManager.getInstance().getCurrency();
    // subMonths falls back to the last day of a shorter month, so no label is skipped: on 31 May,
    // three months back is the end of February. The current month, where ago is 0, gets the accent
    // colour and the strong label.
    return (
      <Section title={texts.stats_six_months} bare>
        <View style={this.theme.mh24}>
          <BarCard
            figure={formatAmount(currency, amountOf(0))}
            title={texts.stats_spent}
            groups={MONTHS.map(ago => ({
              label: getShortMonthOfDate(subMonths(new Date(), ago)),
              bars: [{ value: amountOf(ago), color: ago ? this.colors.aux06 : this.colors.primaryAccent }],
              text: amountOf(ago) > 0 ? formatNumberAbbreviate(amountOf(ago), currency) : undefined,
              strong: !ago,
            }))}
            legend={[]}
            height={300}
          />
        </View>
      </Section>
    );
  }

  /**
   * An arrow field keeps its this when it is handed over as a press handler, and stays the same
   * function from one render to the next.
   */
  private open = (order: Order) => openOrder(this.props.navigation, order);
  /**
   * A payment without an orderId stops at the && and its tap does nothing.
   */
  private openPayment = ({ orderId }: Transaction) =>
    orderId && navigate(this.props.navigation, Screens.ORDER_DETAIL, { orderId });

  sections(spending: Spending) {
    const { orders, transactions, rewardBalance } = spending;
    // Shared by the orders and payments sections, which turn bare whenever their list is empty and
    // this placeholder is shown.
    const none = (icon: string, title: string) => (
      <EmptySectionComponent icon={icon} title={title} style={this.theme.mh24} />
    );
    // The reward balance is turned into a number to test that it is above zero, but is shown as it
    // came. At zero or below, its entry has false as its body.
    return [
      { across: true, body: this.renderMonths(spending) },
      {
        across: true,
        body: toAmount(rewardBalance) > 0 && (
          <Panel style={this.theme.mt24}>
            <FactRow label={texts.stats_rewards} value={String(rewardBalance)} icon="star-outline" strong />
          </Panel>
        ),
      },
      // Their rows lay themselves out over the whole width of a tablet.
      {
        across: true,
        body: (
          <Section title={texts.stats_orders} bare={!orders.length}>
            {orders.length
              ? orders.map(order => <OrderSimpleComponent key={order.id} order={order} onPress={this.open} ofOne />)
              : none('receipt-text-outline', texts.stats_orders_empty)}
          </Section>
        ),
      },
      {
        across: true,
        body: (
          <Section title={texts.stats_payments} bare={!transactions.length}>
            {transactions.length
              ? transactions.map(one => (
                  <TransactionCellComponent key={one.id} transaction={one} onPress={this.openPayment} />
                ))
              : none('credit-card-outline', texts.stats_payments_empty)}
          </Section>
        ),
      },
    ];
  }
}

export default withAppearance(StatsConsumerView);

/*
 * Shows a paged history of membership activity under day headings, topped by key figures and two
 * charts. page() fetches the rows and, for the first page of the unfiltered list, also starts
 * loadInsights(), which puts its answer in state for header() to draw. The two requests run apart,
 * so rows appear without waiting for the figures, and a failure of the figures leaves the rows
 * alone. Opened with a requestCustomerId, the screen asks for the rows of that customer and loads
 * no figures.
 */
import { View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CustomerListsApi } from '@/api/customerLists';
import { SubscriptionsApi } from '@/api/subscriptions';
import { getSubscriptionActivityTypeAttributes } from '@/foundation/captions/subscriptionAttributes';
import { EventType } from '@/foundation/EventManager';
import { formatDateHour, getPrettyDateForTitle, getShortMonthOfDate } from '@/foundation/format/dates';
import { formatAmount, formatPercent } from '@/foundation/format/money';
import { inShop } from '@/foundation/format/shopDays';
import { error } from '@/foundation/logs/errors';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { member } from '@/foundation/texts/member';
import type { SubscriptionActivity, SubscriptionActivityInsights } from '@/models/subscriptions/SubscriptionActivity';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { PagedList } from '@/ui/archetypes/PagedList';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import { besideMonthAgo } from '@/ui/charts/besideMonthAgo';
import DonutCard from '@/ui/charts/DonutCard';
import HourLineCard from '@/ui/charts/HourLineCard';
import KpiStrip from '@/ui/charts/KpiStrip';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';

const texts = textsOf(member);

interface Params {
  /** Only hers, and without the figures of all. */
  requestCustomerId?: number;
}
/**
 * Null until the first figures arrive, and it stays null for a single customer. header() draws
 * nothing as long as it is null.
 */
interface Extra {
  insights: SubscriptionActivityInsights | null;
}

/**
 * The wide variants are laid over the plain ones in header(): charts_wide turns the column into a
 * row, and chart_wide gives both charts an equal share of it.
 */
const styles = () => ({
  header: { gap: 16, marginTop: 16 },
  charts: { gap: 16, marginHorizontal: 24 },
  charts_wide: { flexDirection: 'row' },
  chart_wide: { flex: 1 },
});

/** What happens to the memberships, day by day, under how they are doing. */
class SubscriptionActivityListView extends PagedList<SubscriptionActivity, {}, ScreenProps<Params>, Extra> {
  about() {
    return {
      name: 'SubscriptionActivityListView',
      title: texts.member_activity,
      testID: 'subscription-activities',
      empty: texts.member_activity_empty,
      emptyText: texts.member_activity_empty_text,
      icon: 'account-convert-outline',
      event: 'SUBSCRIPTION_SUBSCRIBER_CHANGED',
    } as const;
  }

  protected override extra() {
    return { insights: null };
  }
  protected override canAdd() {
    return false;
  }
  protected override hasSearch() {
    return false;
  }
  /**
   * Starts the pages over instead of patching a row, because one change to a subscriber can mean a
   * new activity that is not in the list yet.
   */
  protected override changed() {
    this.pages.renew();
  }

  /**
   * Adds two events to the one named in about(). Each of them renews the pages, and asking for the
   * first page again also refreshes the figures.
   */
  override componentDidMount() {
    super.componentDidMount();
    // A new price concerns members, and so does what is paid at a till.
    for (const event of [EventType.SUBSCRIPTION_CHANGED, EventType.ORDER_CHANGED] as const)
      this.listen(event, () => this.pages.renew());
  }

  page({ userId, businessId }: Owner, from: number, limit: number) {
    const { requestCustomerId } = this.props.route.params ?? {};
    // From 0 means the first page, so scrolling on (from 20, say) does not load the figures again.
    // The promise is deliberately not awaited: loadInsights() catches its own failures, and the
    // rows need not wait for it.
    if (!from && !requestCustomerId) void this.loadInsights(businessId);
    const api = ConnectionManager.getInstance(SubscriptionsApi);
    return api.retrieveSubscriptionsActivities(userId, businessId, from, limit, requestCustomerId);
  }

  /** Without the figures there is still the list. */
  private async loadInsights(businessId: Owner['businessId']) {
    // Taken before the request starts, so that the answer can be checked afterwards against any
    // later load.
    const isCurrent = this.turn('insights');
    const api = ConnectionManager.getInstance(CustomerListsApi);
    try {
      // A business id decides which figures are asked for. Without one they are those of the
      // signed-in user, with null passed when no user is loaded.
      const insights = await (businessId
        ? api.retrieveBusinessSubscriptionInsights(businessId)
        : api.retrieveUserSubscriptionInsights(ApplicationManager.getInstance().getUser()?.id ?? null));
      // Several renewals can overlap. Without this check a slow older answer could overwrite the
      // figures of a newer one.
      if (isCurrent()) this.setState({ insights });
    } catch (failure) {
      // State is left as it was, so figures loaded earlier stay on screen, and if there were none
      // the header stays away.
      error('SubscriptionActivityListView/loadInsights', failure);
    }
  }

  /**
   * Uses inShop() just as the hour in row() does, so that the heading and the time below it follow
   * the same clock.
   */
  protected override day({ createdAt }: SubscriptionActivity) {
    return getPrettyDateForTitle(inShop(createdAt));
  }

  row(activity: SubscriptionActivity) {
    const { type, createdAt, subscriptionSubscriber } = activity;
    const { text, icon } = getSubscriptionActivityTypeAttributes(type);
    const plan = subscriptionSubscriber?.subscription?.name;
    // The title uses || after the full name so that an empty name also falls back to the plan,
    // which ?? alone would not do. Missing parts of the subtitle are filtered out before joining:
    // a text and an hour without a plan give "text · hour", with no stray separator.
    return new OptionRowComponent({
      icon: icon ?? undefined,
      title: subscriptionSubscriber?.requestCustomer?.getFullName() || (plan ?? ''),
      subtitle: [text, plan, formatDateHour(inShop(createdAt))].filter(Boolean).join(' · '),
      fixedHeight: true,
      onPress: () => this.open(activity),
      testID: 'subscription-activities-activity',
    });
  }

  open(activity: SubscriptionActivity | null) {
    const subscriber = activity?.subscriptionSubscriber;
    // An activity without a subscriber has nothing to open, so a press on it does nothing. The
    // same line covers the null that the signature allows.
    if (!subscriber) return;
    navigate(this.props.navigation, Screens.SUBSCRIPTION_SUBSCRIBER_SUMMARY, {
      subscriptionSubscriberSerialized: subscriber.getSerialized(),
    });
  }

  // How they are doing ---------------------------------------------------------------------------------------------------

  private renderKpis({ kpi }: SubscriptionActivityInsights) {
    // Handed to besideMonthAgo() for the income only. The count of new members goes without a
    // formatter of its own.
    const amount = (value: number) => formatAmount(ApplicationManager.getInstance().getCurrency(), value);
    const { newSubscribersThisMonth, newSubscribersLastMonth, mrr, mrrLastMonth } = kpi;
    // Four figures, or three when the stats view is limited: the income is spread in from an array
    // that is then empty, which leaves no gap. The churn rate is rounded before it is formatted,
    // so 4.6 is passed on as 5.
    return (
      <KpiStrip
        navigation={this.props.navigation}
        kpis={[
          { title: texts.member_title, value: String(kpi.activeSubscribers) },
          {
            title: texts.member_insights_new,
            ...besideMonthAgo(newSubscribersThisMonth, newSubscribersLastMonth),
          },
          ...(ApplicationManager.getInstance().isStatsViewLimited()
            ? []
            : [{ title: texts.member_insights_income, ...besideMonthAgo(mrr, mrrLastMonth, amount) }]),
          { title: texts.member_insights_left, value: formatPercent(Math.round(kpi.churnRate)) },
        ]}
        testID="subscription-activities-kpi"
      />
    );
  }

  private renderTypes({ activityTypes }: SubscriptionActivityInsights) {
    // filter() makes a new array, so the sort does not reorder the insights held in state. Counts
    // of 2, 0 and 5 become 5 and 2, and the zero gets no slice.
    const counted = activityTypes.filter(({ count }) => count).sort((one, other) => other.count - one.count);
    const slices = counted.map(({ type, count }) => {
      const { text, color } = getSubscriptionActivityTypeAttributes(type);
      // A type without a caption shows its raw value, so that its slice still has a name.
      const name = text || type;
      return { value: count, color: color ?? this.colors.auxContent, text: `${name}: ${count}`, name };
    });
    // Continuing the example, the figure is 7. Starting from 0 makes it "0" when nothing was
    // counted.
    const total = counted.reduce((sum, { count }) => sum + count, 0);
    return <DonutCard figure={String(total)} title={texts.member_insights_types} slices={slices} lead={0} />;
  }

  private renderGrowth({ growth }: SubscriptionActivityInsights) {
    // The headline is the last entry, so growth has to run from the oldest month to the newest; an
    // empty list gives 0. The month comes without a day, and "-01" completes it to a date that can
    // be formatted. The order in values must match the legend: active members first, new ones
    // second. Members are whole, so an axis step such as 2.5 gets an empty label while 3 is
    // written out.
    return (
      <HourLineCard
        figure={String(growth.at(-1)?.activeSubscribers ?? 0)}
        title={texts.member_insights_growth}
        legend={[
          { color: this.colors.primaryAccent, text: texts.member_title },
          { color: this.colors.positive, text: texts.member_insights_joined },
        ]}
        points={growth.map(({ month, activeSubscribers, newSubscribers }) => ({
          label: getShortMonthOfDate(`${month}-01`),
          values: [activeSubscribers, newSubscribers],
        }))}
        formatY={value => (Number.isInteger(value) ? String(value) : '')}
      />
    );
  }

  protected override header() {
    const { insights } = this.state;
    if (!insights) return null;
    // False on a narrow screen, which React Native ignores as a style, so the charts then stand
    // one below the other.
    const half = this.wide && this.styles.chart_wide;
    return (
      <View style={this.styles.header}>
        {this.renderKpis(insights)}
        <View style={[this.styles.charts, this.wide && this.styles.charts_wide]}>
          <View style={half}>{this.renderTypes(insights)}</View>
          <View style={half}>{this.renderGrowth(insights)}</View>
        </View>
      </View>
    );
  }
}

export default withAppearance(SubscriptionActivityListView, styles);

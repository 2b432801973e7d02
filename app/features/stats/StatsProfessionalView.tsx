import { View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CustomerListsApi } from '@/api/customerLists';
import { EntityOptionsApi } from '@/api/entityOptions';
import { RevenueCenterManager } from '@/features/business/RevenueCenterManager';
import { managesTeam, seesResultsOf } from '@/features/team/memberRights';
import { getWayAttributes } from '@/foundation/captions/paymentAttributes';
import { EventType } from '@/foundation/EventManager';
import { formatAmount } from '@/foundation/format/money';
import { error } from '@/foundation/logs/errors';
import { type Owner, session } from '@/foundation/session';
import { figures } from '@/foundation/texts/figures';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import type { User } from '@/models/accounts/User';
import type { RevenueCenter } from '@/models/business/RevenueCenter';
import type { OperationsInsights } from '@/models/insights/OperationsInsights';
import { ScheduleSegment } from '@/models/schedules/ScheduleSegment';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { Overview } from '@/ui/archetypes/Overview';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import DonutCard from '@/ui/charts/DonutCard';
import KpiStrip from '@/ui/charts/KpiStrip';
import OperationsPeriodSelectorComponent, {
  datesOfPeriod,
  type PeriodSelection,
} from '@/ui/controls/OperationsPeriodSelectorComponent';
import { ChoiceChips } from '@/ui/lists/ChoiceChips';
import FactRow from '@/ui/lists/FactRow';
import ListTools from '@/ui/lists/ListTools';
import PersonRow from '@/ui/lists/PersonRow';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import Section from '@/ui/parts/Section';

const texts = textsOf(figures);

interface Extra {
  period: PeriodSelection;
  centers: RevenueCenter[];
  /** The place whose figures alone are shown; null for all. */
  centerId: number | null;
}

const MOST = 10;
const money = (amount: unknown) => formatAmount(session().getCurrency(), amount as number);

/** How the business does, or how somebody does in it. */
class StatsProfessionalView extends Overview<OperationsInsights, ScreenProps, Extra> {
  about() {
    return { name: 'StatsProfessionalView', title: texts.figures_title, testID: 'stats' };
  }

  protected override extra(): Extra {
    const period = { scheduleSegment: ScheduleSegment.MONTH, useCustomDates: false, dateFrom: null, dateTo: null };
    return { period, centers: [], centerId: null };
  }

  override componentDidMount() {
    super.componentDidMount();
    this.loadCenters();
    this.listen(EventType.REVENUE_CENTER_CHANGED, this.loadCenters);
    // As a tab it stays as it was left, while the shop goes on selling.
    this.releases.add(this.props.navigation.addListener('focus', () => this.state.data && this.loadData(true)));
  }

  private loadCenters = async () => {
    const businessId = session().getOwner()?.businessId;
    if (!businessId || !managesTeam()) return;
    try {
      const centers = await RevenueCenterManager.getInstance().load(businessId);
      this.setState({ centers: centers.filter(({ archived }) => !archived) });
    } catch (failure) {
      error('StatsProfessionalView/loadCenters', failure);
    }
  };

  /** Managers see the business, everybody else her own. */
  async fetch({ userId, businessId }: Owner) {
    const { period, centerId } = this.state;
    const { scheduleSegment: segment, dateFrom, dateTo } = period;
    const client = ConnectionManager.getInstance(CustomerListsApi, EntityOptionsApi);
    if (!businessId || !managesTeam())
      return client.retrieveUserOperationsInsights(userId, segment, businessId, dateFrom, dateTo);
    return centerId
      ? client.retrieveRevenueCenterInsights(businessId, centerId, segment, dateFrom, dateTo)
      : client.retrieveBusinessOperationsInsights(businessId, segment, dateFrom, dateTo);
  }

  /** Some roles have it among their tabs, others find it in the launcher. */
  protected override hasWayBack() {
    return super.hasWayBack() && this.props.navigation.getState().type !== 'tab';
  }

  protected override tools() {
    const { period, centers, centerId } = this.state;
    return (
      <ListTools>
        <View style={this.wide && this.styles.tools_wide}>
          <OperationsPeriodSelectorComponent
            selection={period}
            onChange={chosen => this.choose({ period: chosen })}
            style={this.wide && this.styles.period_wide}
            testIDPrefix="stats-period"
          />
          {centers.length > 1 && (
            <ChoiceChips
              choices={[
                { value: null, text: texts.figures_all_places },
                ...centers.map(({ id, name }) => ({ value: id, text: name ?? '' })),
              ]}
              value={centerId}
              onChange={chosen => this.choose({ centerId: chosen })}
              testID="stats-center"
            />
          )}
        </View>
      </ListTools>
    );
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  /** Whatever the period: how things stand, beside the whole time before. */
  private renderTakings({ summary }: OperationsInsights) {
    const before = (text: string, amount: number) => fillText(text, { amount: money(amount) });
    const { today, yesterday, currentWeek, lastWeek, currentMonth, lastMonth, currentYear, lastYear } = summary;
    return (
      <View style={[this.theme.mt16, this.wide && { marginBottom: 16 }]}>
        <KpiStrip
          navigation={this.props.navigation}
          kpis={[
            [texts.figures_today, today, before(texts.figures_yesterday, yesterday)] as const,
            [texts.figures_week, currentWeek, before(texts.figures_last_week, lastWeek)] as const,
            [texts.figures_month, currentMonth, before(texts.figures_last_month, lastMonth)] as const,
            [texts.figures_year, currentYear, before(texts.figures_last_year, lastYear)] as const,
          ].map(([title, amount, subtitle]) => ({ title, value: money(amount), subtitle }))}
          testID="stats-takings"
        />
      </View>
    );
  }

  private renderWays({ kpi, breakdown }: OperationsInsights) {
    const slices = breakdown.map(way => {
      const { text, color } = getWayAttributes(way);
      // More may have gone back than came in.
      return { value: Math.max(0, Number(way.amount)), text: `${text}: ${money(way.amount)}`, color };
    });
    return (
      <View style={[this.theme.mt16, this.theme.ph24]}>
        <DonutCard figure={money(kpi.revenue)} title={texts.figures_taken} slices={slices} />
      </View>
    );
  }

  private renderMember = ({ user, amount }: OperationsInsights['topProfessionals'][number]) =>
    user && (
      <PersonRow
        key={user.id}
        id={user.id}
        name={user.getDisplayName()}
        text={money(amount)}
        picture={user.getImage()}
        initials={user.getInitials()}
        onPress={seesResultsOf(user.id) ? () => this.openMember(user) : undefined}
        testID="stats-member"
      />
    );

  private openMember(user: User) {
    const { dateFrom, dateTo } = datesOfPeriod(this.state.period);
    navigate(this.props.navigation, Screens.PROFESSIONAL_SUMMARY_EXTENDED, {
      userSerialized: user.getSerialized(),
      revenueCenterId: this.state.centerId ?? undefined,
      dateFromMs: dateFrom.getTime(),
      dateToMs: dateTo.getTime(),
    });
  }

  sections(insights: OperationsInsights) {
    const { breakdown, orderItemSummaries, topProfessionals } = insights;
    return [
      { across: true, body: this.renderTakings(insights) },
      {
        body: breakdown.length ? (
          this.renderWays(insights)
        ) : (
          <InfoCardComponent icon="chart-line" title={texts.figures_nothing} />
        ),
      },
      {
        side: true,
        body: orderItemSummaries.length > 0 && (
          <Section title={texts.figures_items}>
            {orderItemSummaries.slice(0, MOST).map(({ itemId, name, quantity, amount }) => (
              <FactRow key={itemId} label={`${quantity} × ${name}`} value={money(amount)} />
            ))}
          </Section>
        ),
      },
      {
        side: true,
        body: topProfessionals.length > 0 && (
          <Section title={texts.figures_team}>{topProfessionals.map(this.renderMember)}</Section>
        ),
      },
    ];
  }

  protected override equalColumns() {
    return true;
  }
}

export default withAppearance(StatsProfessionalView, () => ({
  tools_wide: { flexDirection: 'row', alignItems: 'center' },
  period_wide: { width: 320 },
}));

/*
 * Shows takings, months, payment ways, sales, team, documents and stock for a period, as cards.
 * The period, place and colleague chosen in the tools are kept in state, and `fetch` picks the
 * request that fits them and the rights of the person signed in. The one answer is handed to
 * `sections`, where each render method takes its part and may return null to leave its card out.
 * Places and team members are loaded apart from the figures, so the filters can appear later than
 * the cards. Rows and links lead to more detailed screens and take the choices along.
 */
import { View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CustomerListsApi } from '@/api/customerLists';
import { EntityOptionsApi } from '@/api/entityOptions';
import { RevenueCenterManager } from '@/features/business/RevenueCenterManager';
import { managesTeam, seesResultsOf } from '@/features/team/memberRights';
import { getExpenseTypeAttributes, getInvoiceStatusAttributes } from '@/foundation/captions/documentAttributes';
import { getInventoryTypeAttributes } from '@/foundation/captions/inventoryAttributes';
import { getWayAttributes } from '@/foundation/captions/paymentAttributes';
import { EventType } from '@/foundation/EventManager';
import { getShortMonthOfDate } from '@/foundation/format/dates';
import {
  formatAmount,
  formatNumber,
  formatNumberAbbreviate,
  roundToTwoDecimals as round,
} from '@/foundation/format/money';
import { todayInShop } from '@/foundation/format/shopDays';
import { error } from '@/foundation/logs/errors';
import { type Owner, session } from '@/foundation/session';
import { figures } from '@/foundation/texts/figures';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import type { User } from '@/models/accounts/User';
import { sumOf } from '@/models/amounts';
import type { RevenueCenter } from '@/models/business/RevenueCenter';
import type { OperationsInsights } from '@/models/insights/OperationsInsights';
import { ScheduleSegment } from '@/models/schedules/ScheduleSegment';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { Overview } from '@/ui/archetypes/Overview';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import BarCard from '@/ui/charts/BarCard';
import { CHART_CARD_HEIGHT } from '@/ui/charts/ChartCard';
import DonutCard from '@/ui/charts/DonutCard';
import KpiStrip from '@/ui/charts/KpiStrip';
import ChoicePill from '@/ui/controls/ChoicePill';
import OperationsPeriodSelectorComponent, {
  datesOfPeriod,
  type PeriodSelection,
} from '@/ui/controls/OperationsPeriodSelectorComponent';
import { ChoiceChips } from '@/ui/lists/ChoiceChips';
import ListTools from '@/ui/lists/ListTools';
import RankingCard from '@/ui/lists/RankingCard';

const texts = textsOf(figures);

/**
 * `centers` holds the places on offer; the other fields are what has been chosen. Team members are
 * not kept here but read from the application manager.
 */
interface Extra {
  period: PeriodSelection;
  centers: RevenueCenter[];
  /** The place whose figures alone are shown; null for all. */
  centerId: number | null;
  /** The colleague whose figures alone are shown; null for the whole team. */
  memberId: number | null;
}

/**
 * The rankings cut their rows to this many. They take the first ones in the order received and do
 * not sort.
 */
const MOST = 10;
/** What the line of what was spent takes, where it stands above the ring. */
const FACTS = 44;
const app = () => ApplicationManager.getInstance();
/**
 * The cast is for the type checker alone: nothing is converted, and `formatAmount` gets the value
 * as it came.
 */
const money = (amount: unknown) => formatAmount(session().getCurrency(), amount as number);
const inUnits = (count: unknown) => formatNumber(count as number, session().getCurrency());

/** How the business does, or how somebody does in it. */
class StatsProfessionalView extends Overview<OperationsInsights, ScreenProps, Extra> {
  about() {
    // The title follows the professional permission, whereas `fetch` and the filters go by
    // `managesTeam`.
    const title = app().hasProfessionalPermission() ? texts.figures_title : texts.figures_title_own;
    return { name: 'StatsProfessionalView', title, testID: 'stats' };
  }

  protected override extra(): Extra {
    const period = { scheduleSegment: ScheduleSegment.MONTH, useCustomDates: false, dateFrom: null, dateTo: null };
    return { period, centers: [], centerId: null, memberId: null };
  }

  /**
   * The places are loaded here and again whenever one changes. The focus listener reloads only if
   * figures are already there, so a focus before the first answer starts no second load.
   * `addListener` returns its own unsubscribe function, which is what goes into `releases`.
   */
  override componentDidMount() {
    super.componentDidMount();
    this.loadCenters();
    this.listen(EventType.REVENUE_CENTER_CHANGED, this.loadCenters);
    // As a tab it stays as it was left, while the shop goes on selling.
    this.releases.add(this.props.navigation.addListener('focus', () => this.state.data && this.loadData(true)));
  }

  /**
   * An arrow function, because it is also handed over as an event handler and needs its `this`.
   */
  private loadCenters = async () => {
    const businessId = session().getOwner()?.businessId;
    // Without a business or the right to manage a team, `fetch` takes no notice of place or
    // colleague, so there is nothing to load for the filters.
    if (!businessId || !managesTeam()) return;
    try {
      // The members come before the places on purpose: `tools` reads them straight from the
      // application manager, and setting `centers` below is what draws it again. Members who are
      // already there are not loaded a second time.
      if (!app().getTeamUsers().length) await app().loadBusinessMemberDetails();
      const centers = await RevenueCenterManager.getInstance().load(businessId);
      // Archived places are not offered as a choice.
      const open = centers.filter(({ archived }) => !archived);
      this.setState({ centers: open });
      // The chosen place may have been archived or removed meanwhile. The choice then goes back to
      // all places, or the figures would stay limited to a place that no chip shows.
      if (this.state.centerId && !open.some(({ id }) => id === this.state.centerId)) this.choose({ centerId: null });
    } catch (failure) {
      // A failure is only logged: the filters stay as they were, and the figures do not depend on
      // them.
      error('StatsProfessionalView/loadCenters', failure);
    }
  };

  /** Managers see the business, everybody else her own. */
  async fetch({ userId, businessId }: Owner) {
    const { period, centerId, memberId } = this.state;
    // The period goes out as it was chosen, a segment with dates that are null at the start.
    // `chosen` resolves it to real dates for the screens that are opened from here.
    const { scheduleSegment: segment, dateFrom, dateTo } = period;
    const client = ConnectionManager.getInstance(CustomerListsApi, EntityOptionsApi);
    // This comes first, so a place or colleague in state has no effect for somebody who may see
    // only her own figures.
    if (!businessId || !managesTeam())
      return client.retrieveUserOperationsInsights(userId, segment, businessId, dateFrom, dateTo);
    // The colleague is looked at before the place because this request can take both. With
    // colleague 7 and place 3 chosen it asks for 7 within 3; if the place were tested first, the
    // colleague would be lost.
    if (memberId)
      return client.retrieveBusinessProfessionalOperationsInsights(
        businessId,
        memberId,
        segment,
        dateFrom,
        dateTo,
        centerId,
      );
    // With no colleague chosen, a place narrows the figures to itself, and without one they cover
    // the whole business.
    return centerId
      ? client.retrieveRevenueCenterInsights(businessId, centerId, segment, dateFrom, dateTo)
      : client.retrieveBusinessOperationsInsights(businessId, segment, dateFrom, dateTo);
  }

  /** Some roles have it among their tabs, others find it in the launcher. */
  protected override hasWayBack() {
    // `getState` describes the navigator that holds this screen, and its type is `tab` when the
    // screen is one of the tabs.
    return super.hasWayBack() && this.props.navigation.getState().type !== 'tab';
  }

  protected override tools() {
    const { period, centers, centerId, memberId } = this.state;
    // Read anew at each drawing. Both the colleague pill and the place chips need more than one
    // entry to appear, since a single one leaves nothing to choose.
    const members = managesTeam() ? app().getTeamUsers() : [];
    return (
      <ListTools>
        <View style={this.wide && this.styles.tools_wide}>
          <OperationsPeriodSelectorComponent
            selection={period}
            onChange={chosen => this.choose({ period: chosen })}
            style={this.wide && this.styles.period_wide}
            testIDPrefix="stats-period"
          />
          {members.length > 1 && (
            <View style={this.styles.whose}>
              <ChoicePill
                label={texts.figures_whose}
                choices={[
                  { value: null, title: texts.figures_everybody },
                  ...members.map(user => ({ value: user.id, title: user.getDisplayName() })),
                ]}
                value={memberId}
                onChange={chosen => this.choose({ memberId: chosen })}
                testID="stats-whose"
              />
            </View>
          )}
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

  /** The place whose figures are shown can be changed from here. */
  protected override menu() {
    const { centers, centerId } = this.state;
    // A null `centerId` matches no place, and neither does one that has left the list. The menu is
    // then empty, so the entry to edit is offered only while the figures of one known place are
    // shown.
    const center = centers.find(({ id }) => id === centerId);
    if (!center) return [];
    const edit = () =>
      navigate(this.props.navigation, Screens.REVENUE_CENTER_DETAIL, {
        revenueCenterSerialized: center.getSerialized(),
      });
    return [
      { title: fillText(texts.figures_edit_place, { name: center.name ?? '' }), icon: 'pencil-outline', onPress: edit },
    ];
  }

  // Where it leads -------------------------------------------------------------------------------------------------------

  /** What was chosen here goes along. */
  private chosen() {
    // Segments such as the month are turned into a first and last moment here, so the screens
    // opened get the same range as milliseconds. A null place becomes undefined and so counts as a
    // parameter that was not given.
    const { dateFrom, dateTo } = datesOfPeriod(this.state.period);
    return {
      revenueCenterId: this.state.centerId ?? undefined,
      dateFromMs: dateFrom.getTime(),
      dateToMs: dateTo.getTime(),
    };
  }

  /**
   * A row of the ranking without a user has no person to open, so it leads to the tips summary of
   * the business. Both ways take the period and place along.
   */
  private openMember = (user: User | null) =>
    user
      ? navigate(this.props.navigation, Screens.PROFESSIONAL_SUMMARY_EXTENDED, {
          userSerialized: user.getSerialized(),
          ...this.chosen(),
        })
      : navigate(this.props.navigation, Screens.BUSINESS_TIPS_SUMMARY, this.chosen());
  /**
   * `SoldSummary` takes a segment before any dates, so the segment is sent only when no custom
   * dates are in use; otherwise it would hide them. The dates from `chosen` go along in either
   * case.
   */
  private openSold = () =>
    navigate(this.props.navigation, Screens.ORDER_ITEM_SUMMARY_LIST, {
      ...this.chosen(),
      scheduleSegment: this.state.period.useCustomDates ? undefined : this.state.period.scheduleSegment,
      professionalUserId: this.state.memberId ?? undefined,
    });

  // What is seen ---------------------------------------------------------------------------------------------------------

  /** Whatever the period: how things stand, beside the whole time before. */
  private renderTakings({ summary }: OperationsInsights) {
    // Puts the amount of the earlier period into its text, so that each running period can be read
    // against the one before it.
    const before = (text: string, amount: number) => fillText(text, { amount: money(amount) });
    const { today, yesterday, currentWeek, lastWeek, currentMonth, lastMonth, currentYear, lastYear } = summary;
    return (
      <View style={this.styles.takings}>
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

  /** This month stands out from those before it. */
  private renderMonths({ last6Months: { last0, last1, last2, last3, last4, last5 } }: OperationsInsights) {
    // The answer counts backwards from `last0`, the current month. The list is turned round so
    // that the oldest stands first, and `Number` makes sure the amounts are added and not joined
    // as text.
    const months = [last5, last4, last3, last2, last1, last0].map(Number);
    const { primaryAccent } = this.colors;
    const today = todayInShop();
    return (
      <BarCard
        figure={money(sumOf(months, amount => amount))}
        title={texts.figures_six_months}
        legend={[]}
        groups={months.map((amount, place) => {
          const strong = place === months.length - 1;
          // Months back from today: of six places, the first gives 5 and the last 0. In February,
          // 5 months back is month index -4, which `Date` carries over to September of the year
          // before. The first of the month is used because a day such as the 31st would spill into
          // the next month where a month is shorter.
          const ago = months.length - 1 - place;
          // A month below zero gets a bar of no height, while its text keeps the negative amount.
          // The `66` added to the accent is the alpha of a hex colour, about 40 percent, so the
          // accent has to be written with six hex digits.
          return {
            label: getShortMonthOfDate(new Date(today.getFullYear(), today.getMonth() - ago, 1)),
            bars: [{ value: Math.max(0, amount), color: strong ? primaryAccent : `${primaryAccent}66` }],
            text: formatNumberAbbreviate(Math.round(amount)),
            strong,
          };
        })}
      />
    );
  }

  private renderWays({ kpi, breakdown, expenseSummary }: OperationsInsights) {
    const { revenue, expensesPaid, net } = kpi;
    // The share of the team is what remains of the revenue: with 1000 taken, 200 paid and 500
    // left, it is 300. It is rounded because subtracting decimals can leave tiny fractions.
    const spent = [
      { label: texts.figures_to_team, value: money(round(revenue - expensesPaid - net)) },
      { label: texts.figures_paid, value: money(expensesPaid) },
      { label: texts.figures_left, value: money(net) },
    ];
    // A way of paying with -20 gets a slice of 0, as a ring cannot show less than nothing, but its
    // text still says -20.
    const slices = breakdown.map(way => {
      const { text, color } = getWayAttributes(way);
      // More may have gone back than came in.
      return { value: Math.max(0, Number(way.amount)), name: text, text: `${text}: ${money(way.amount)}`, color };
    });
    // The key is made from the slices, so React mounts a new card when they change and does not
    // update the old one. The facts are passed only when there is an expense summary, and the
    // extra height only when they also stand above the ring, which is on narrow screens.
    return (
      <DonutCard
        key={JSON.stringify(slices)}
        figure={money(revenue)}
        title={texts.figures_taken}
        facts={expenseSummary ? spent : undefined}
        height={expenseSummary && !this.wide ? CHART_CARD_HEIGHT + FACTS : undefined}
        beside={this.wide}
        lead={slices.length ? 0 : undefined}
        slices={slices}
      />
    );
  }

  private renderStock({ inventorySummary }: OperationsInsights) {
    // A missing summary is treated as an empty list, which adds up to 0 units and leaves the card
    // out.
    const { typeCounts = [] } = inventorySummary ?? {};
    // Movements are counted by size, whatever their direction: 5 in and 5 out make 10 units moved.
    // Added with their signs they would cancel out and the card would disappear.
    const units = sumOf(typeCounts, ({ amount }) => Math.abs(Number(amount)));
    if (!units) return null;
    const { positive, primaryAccent, aux03, fourthAccent, destructive, secondaryAccent, aux09 } = this.colors;
    const colors = [positive, primaryAccent, aux03, fourthAccent, destructive, secondaryAccent, aux09];
    // Colours go by position in the list and start again after the seventh, so the eighth type
    // shares the colour of the first. The same type can thus change colour when the list changes.
    const slices = typeCounts.map(({ type, amount }, place) => {
      const { text } = getInventoryTypeAttributes(type);
      const moved = Math.abs(Number(amount));
      return { value: moved, name: text, text: `${text}: ${inUnits(moved)}`, color: colors[place % colors.length] };
    });
    return <DonutCard figure={inUnits(units)} title={texts.figures_stock} beside={this.wide} slices={slices} />;
  }

  /** Invoices by how far they are paid, expenses by their kind. */
  private renderDocuments(
    title: string,
    summary: OperationsInsights['invoiceSummary'],
    describe: (type: string) => { text: string; color: string },
  ) {
    // A missing summary and a total of 0 both leave the card out.
    if (!summary?.total) return null;
    // `describe` gives the caption and colour for a type, which lets invoices and expenses share
    // this method though their types differ.
    const slices = summary.categoryCounts.map(({ type, amount }) => {
      const { text, color } = describe(type);
      return { value: Number(amount), name: text, text: `${text}: ${money(amount)}`, color };
    });
    // The balance still open is written into the title and is not a slice of its own.
    const open = fillText(texts.figures_open, { amount: money(summary.openBalance) });
    return <DonutCard figure={money(summary.total)} title={`${title} · ${open}`} beside={this.wide} slices={slices} />;
  }

  private renderSold({ orderItemSummaries }: OperationsInsights) {
    // This card is returned without rows too, with a text for the empty case. Its link opens the
    // full list, as the rows here are cut to `MOST`.
    return (
      <RankingCard
        title={texts.figures_items}
        link={texts.word_view_all}
        onPress={this.openSold}
        rows={orderItemSummaries.slice(0, MOST).map(({ name, quantity, amount }) => ({
          name,
          text: fillText(texts.figures_sold, { quantity: inUnits(quantity) }),
          amount: money(amount),
        }))}
        empty={{ icon: 'tag-outline', title: texts.figures_nothing }}
        testID="stats-item"
      />
    );
  }

  /** Without categories in the catalog there is nothing to compare. */
  private renderCategories({ topCategories }: OperationsInsights) {
    // One entry with a category ID is enough to show the card. The entry without a category then
    // stands among the others under its own caption; if it is the only one, or the list is empty,
    // there is no card.
    if (!topCategories.some(({ itemCategoryId }) => itemCategoryId)) return null;
    return (
      <RankingCard
        title={texts.figures_categories}
        rows={topCategories.slice(0, MOST).map(({ name, quantity, amount }) => ({
          name: name ?? texts.figures_uncategorized,
          text: fillText(texts.figures_sold, { quantity: inUnits(quantity) }),
          amount: money(amount),
        }))}
        testID="stats-category"
      />
    );
  }

  private renderTeam({ topProfessionals }: OperationsInsights) {
    // An amount without a user is shown under the caption of the house and can be opened by
    // whoever sees it. Rows of people can be pressed only where `seesResultsOf` allows it; the
    // others get no handler but still show their amounts.
    return (
      <RankingCard
        title={texts.figures_team}
        rows={topProfessionals.slice(0, MOST).map(({ user, amount, tipAmount, commissionAmount }) => ({
          name: user?.getDisplayName() ?? texts.figures_house,
          text: fillText(texts.figures_shares, { tips: money(tipAmount), commissions: money(commissionAmount) }),
          amount: money(amount),
          onPress: !user || seesResultsOf(user.id) ? () => this.openMember(user) : undefined,
        }))}
        empty={{ icon: 'hand-coin-outline', title: texts.figures_nobody }}
        testID="stats-member"
      />
    );
  }

  sections(insights: OperationsInsights) {
    const { invoiceSummary, expenseSummary } = insights;
    // The order here is the order on screen. Cards that came back as null are dropped before the
    // pairing, so that the next card moves up and no half row stays empty.
    const cards = [
      this.renderMonths(insights),
      this.renderWays(insights),
      this.renderSold(insights),
      this.renderCategories(insights),
      this.renderTeam(insights),
      this.renderDocuments(texts.figures_invoices, invoiceSummary, getInvoiceStatusAttributes),
      this.renderDocuments(texts.figures_expenses, expenseSummary, getExpenseTypeAttributes),
      this.renderStock(insights),
    ].filter(card => card !== null);
    // Even places start a row and take the next card along, while odd places add nothing. Five
    // cards give the rows 0 and 1, 2 and 3, and 4 alone, as a slice past the end is simply empty.
    const pairs = cards.flatMap((card, place) => (place % 2 ? [] : [[card, ...cards.slice(place + 1, place + 2)]]));
    // The takings and all rows form a single section because the pairing above already decides the
    // layout. On wide screens the cards of a pair share the width; otherwise they stand below each
    // other.
    return [
      {
        across: true,
        body: (
          <>
            {this.renderTakings(insights)}
            {pairs.map((pair, row) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: cards keep their places
              <View key={row} style={[this.styles.cards, this.wide && this.styles.cards_wide]}>
                {pair.map((card, place) => (
                  // biome-ignore lint/suspicious/noArrayIndexKey: cards keep their places
                  <View key={place} style={this.wide && this.theme.flex_1}>
                    {card}
                  </View>
                ))}
              </View>
            ))}
          </>
        ),
      },
    ];
  }
}

/**
 * The wide styles are laid over the basic ones and set little more than the direction, so `cards`
 * keeps its gap and padding in both layouts.
 */
export default withAppearance(StatsProfessionalView, () => ({
  tools_wide: { flexDirection: 'row', alignItems: 'center' },
  period_wide: { width: 320 },
  whose: { flexDirection: 'row', paddingHorizontal: 24, paddingVertical: 8 },
  takings: { marginTop: 16, marginBottom: 16 },
  cards: { gap: 16, paddingHorizontal: 24, paddingBottom: 16 },
  cards_wide: { flexDirection: 'row' },
}));

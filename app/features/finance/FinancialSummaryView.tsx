/*
 * Draws the finance page for one currency and one period: key figures, a cash curve, income
 * against expense by month, and the latest movements. The currency the user chose, or else the
 * session's, goes into fetch, which may ask a second time if the answer points to another one. The
 * currency getter resolves it again by the same rule from the loaded data, so that amounts are
 * written in the currency they were fetched in. Without any currency in the summary, sections
 * offers to add an account and draws no charts.
 */
import { View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { FinanceApi, type FinancialSummary } from '@/api/finance';
import { EventType } from '@/foundation/EventManager';
import { formatAmount, formatNumberAbbreviate } from '@/foundation/format/money';
import { type Owner, session } from '@/foundation/session';
import { financial } from '@/foundation/texts/financial';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { launcher } from '@/foundation/texts/launcher';
import { FinancialAccount } from '@/models/finance/FinancialAccount';
import type { FinancialMovement } from '@/models/finance/FinancialMovement';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { Overview } from '@/ui/archetypes/Overview';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import BarCard from '@/ui/charts/BarCard';
import CurveCard from '@/ui/charts/CurveCard';
import KpiStrip from '@/ui/charts/KpiStrip';
import SimpleHeaderComponent from '@/ui/headers/SimpleHeaderComponent';
import { ChoiceChips } from '@/ui/lists/ChoiceChips';
import ListTools from '@/ui/lists/ListTools';
import EmptySectionComponent from '@/ui/parts/EmptySectionComponent';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import { signedAmount } from './accounts/describeAccount';
import FinancialMovementComponent from './accounts/FinancialMovementComponent';
import { resolveCurrency } from './currencies';
import { financialPeriod } from './financialPeriod';
import { monthLabel, monthName } from './months';

const texts = textsOf(financial, launcher);

/**
 * Shared by both charts, so that they end level when they stand side by side.
 */
const HEIGHT = 360;

/**
 * The container already keeps 24 from the edges, so the headings inside it take no side margin of
 * their own.
 */
const styles = () => ({
  charts: { gap: 16, paddingHorizontal: 24 },
  charts_wide: { flexDirection: 'row' },
  chart: { marginHorizontal: 0 },
});

/** How the business stands: what it has, what came in and went out, and what it still owes. */
class FinancialSummaryView extends Overview<FinancialSummary, ScreenProps, { currency: string | null }> {
  about() {
    return {
      name: 'FinancialSummaryView',
      title: texts.launcher_finances,
      testID: 'financial-summary',
      event: EventType.FINANCIAL_CHANGED,
    };
  }
  protected override extra() {
    // Null means that nobody has chosen yet; the session's currency is used then.
    return { currency: null };
  }

  /** Where there is nothing in the wanted currency, the next one is asked for once. */
  async fetch({ userId, businessId }: Owner) {
    const api = ConnectionManager.getInstance(FinanceApi);
    const [from, to] = financialPeriod();
    // A choice made with the chips goes before the session's currency.
    const wanted = this.state.currency ?? session().getCurrency();
    const summary = await api.retrieveFinancialSummary(userId, businessId, from, to, wanted?.toLowerCase());
    const currency = resolveCurrency(summary.currencies, wanted);
    // Both sides must be in lower case to match. Wanting EUR and resolving to eur returns the
    // first answer; resolving to usd instead leads to the second request, made for usd. That
    // second answer is returned as it is, so there are never more than two requests.
    if (currency === wanted?.toLowerCase()) return summary;
    return api.retrieveFinancialSummary(userId, businessId, from, to, currency);
  }

  private get currency() {
    const { data, currency } = this.state;
    // Before anything is loaded the list of currencies is empty, and the resolver has just the
    // wanted one to go by.
    return resolveCurrency(data?.currencies ?? [], currency ?? session().getCurrency());
  }

  private openLine = (line: FinancialMovement) => {
    const { financialAccountId: id, currency } = line;
    // Ids are compared as numbers, since one side may hold a string and the other a number.
    const known = this.state.data?.accounts.find(one => Number(one.id) === Number(id));
    navigate(this.props.navigation, Screens.FINANCIAL_MOVEMENT_DETAIL, {
      accountSerialized: (known ?? new FinancialAccount().copyWith({ id, currency })).getSerialized(),
      lineSerialized: line.getSerialized(),
    });
  };

  protected override tools() {
    const { currencies = [] } = this.state.data ?? {};
    // With one currency or none there is nothing to choose. The default of an empty array covers
    // the time before data arrives.
    if (currencies.length < 2) return null;
    return (
      <ListTools>
        <ChoiceChips
          choices={currencies.map(value => ({ value, text: value.toUpperCase() }))}
          value={this.currency}
          onChange={currency => this.choose({ currency })}
          testID="financial-summary-currency"
        />
      </ListTools>
    );
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  private renderCash({ series, companyCash }: FinancialSummary) {
    // The series needs at least one month, because its first entry is read at once. The change is
    // counted from that month to the present: 900 then and 1200 now gives 300 more, 700 now gives
    // 200 less. The wording carries the direction, so the amount is written without a sign. With a
    // single month there is nothing to compare, and the title stays empty.
    const [first] = series;
    const change = companyCash - first.cash;
    const text = change < 0 ? texts.financial_summary_less : texts.financial_summary_more;
    const amount = formatAmount(this.currency, Math.abs(change));
    return (
      <View style={this.wide && this.theme.flex_1}>
        <SimpleHeaderComponent title={texts.financial_summary_cash} style={this.styles.chart} />
        <CurveCard
          figure={formatAmount(this.currency, companyCash)}
          title={series.length > 1 ? fillText(text, { amount, month: monthName(first.key) }) : ''}
          legend={[]}
          // A line needs two ends.
          points={(series.length > 1 ? series : [first, first]).map(({ key, cash }) => ({
            label: monthLabel(key),
            value: cash,
          }))}
          color={this.colors.primaryAccent}
          formatY={formatNumberAbbreviate}
          height={HEIGHT}
          testID="financial-summary-cash"
        />
      </View>
    );
  }

  /**
   * The large figure is the net of the period, with its sign; the legend gives the two totals
   * behind it. Each month then gets an income bar and an expense bar in the legend's colors, with
   * the rounded difference as text. Income of 1200 and expense of 900 gives a plus and 300. Where
   * expense is higher, no sign is added, as the difference is already negative, and the month is
   * marked bad. Equal months count as plus. The last month of the series is the strong one.
   */
  private renderIncome({ series, income, expense, net }: FinancialSummary) {
    const { primaryAccent, launcherOrange } = this.colors;
    return (
      <View style={this.wide && this.theme.flex_1}>
        <SimpleHeaderComponent title={texts.financial_summary_income_expense} style={this.styles.chart} />
        <BarCard
          figure={signedAmount(this.currency, net)}
          title={fillText(texts.financial_summary_since, { month: monthName(series[0].key) })}
          legend={[
            {
              color: primaryAccent,
              text: `${texts.financial_summary_income}: ${formatAmount(this.currency, income)}`,
            },
            {
              color: launcherOrange,
              text: `${texts.financial_summary_expense}: ${formatAmount(this.currency, expense)}`,
            },
          ]}
          groups={series.map((month, place) => ({
            label: monthLabel(month.key),
            bars: [
              { value: month.income, color: primaryAccent },
              { value: month.expense, color: launcherOrange },
            ],
            text: `${month.income < month.expense ? '' : '+'}${formatNumberAbbreviate(Math.round(month.income - month.expense))}`,
            bad: month.income < month.expense,
            strong: place === series.length - 1,
          }))}
          height={HEIGHT}
          testID="financial-summary-income"
        />
      </View>
    );
  }

  private renderKpis({ memberUnpaid, businessUnpaid, companyCardDebt, availableCredit }: FinancialSummary) {
    // The four figures differ in title and amount alone; currency and subtitle are shared.
    const kpi = (title: string, amount: number) => ({
      title,
      value: formatAmount(this.currency, amount),
      subtitle: texts.financial_summary_period_subtitle,
    });
    return (
      <View style={this.theme.mt16}>
        <KpiStrip
          kpis={[
            kpi(texts.financial_summary_team, memberUnpaid),
            kpi(texts.financial_summary_sales, businessUnpaid),
            kpi(texts.financial_summary_debt, companyCardDebt),
            kpi(texts.financial_summary_credit, availableCredit),
          ]}
          navigation={this.props.navigation}
          testID="financial-summary-kpis"
        />
      </View>
    );
  }

  /**
   * The empty notice and the rows exclude each other, as both hang on the length of latest.
   * Shading starts with the first row and then takes every second one.
   */
  private renderLatest({ latest }: FinancialSummary) {
    return (
      <>
        <SimpleHeaderComponent title={texts.financial_summary_latest} style={this.theme.mh24} />
        {!latest.length && <EmptySectionComponent title={texts.financial_summary_latest_empty} icon="swap-vertical" />}
        {latest.map((line, place) => (
          <FinancialMovementComponent
            key={line.id}
            line={line}
            currency={this.currency}
            zebra={place % 2 === 0}
            onPress={this.openLine}
            testID="financial-summary-line"
          />
        ))}
      </>
    );
  }

  sections(summary: FinancialSummary) {
    // Comes first because the charts read the first month of the series, while this card needs no
    // figures at all.
    if (!summary.currencies.length)
      return [
        {
          body: (
            <InfoCardComponent
              icon="bank-outline"
              title={texts.financial_accounts_empty}
              subtitle={texts.financial_accounts_empty_text}
              buttonTitle={texts.financial_account_add}
              onPress={() => navigate(this.props.navigation, Screens.FINANCIAL_ACCOUNT_DETAIL, {})}
              buttonTestID="financial-summary-empty-add"
            />
          ),
        },
      ];
    // One part across the full width. On a wide screen the two charts share a row in equal halves;
    // otherwise they stand one below the other.
    return [
      {
        across: true,
        body: (
          <>
            {this.renderKpis(summary)}
            <View style={[this.styles.charts, this.wide && this.styles.charts_wide]}>
              {this.renderCash(summary)}
              {this.renderIncome(summary)}
            </View>
            {this.renderLatest(summary)}
          </>
        ),
      },
    ];
  }
}

export default withAppearance(FinancialSummaryView, styles);

/*
 * Draws the suppliers page of a business from two answers of the cloud, the insights and the first
 * page of suppliers. fetch joins them into one Data object, and sections lays that out as figures,
 * charts, ranked lists and the plain list. Nothing is kept here besides a ref to the selector
 * sheet, which the search button opens. Rows and search results alike lead to the summary of a
 * supplier, and both add buttons to an empty form.
 */
import React from 'react';
import { Text, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { ExpensesApi } from '@/api/expenses';
import { getShortMonthOfDate } from '@/foundation/format/dates';
import { formatAmount, formatNumberAbbreviate } from '@/foundation/format/money';
import type { Palette } from '@/foundation/palette';
import { type Owner, session } from '@/foundation/session';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { supplier as supplierTexts } from '@/foundation/texts/supplier';
import { sumOf } from '@/models/amounts';
import type { Supplier } from '@/models/documents/Supplier';
import type { SupplierInsights } from '@/models/documents/SupplierInsights';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { Overview, type OverviewSection } from '@/ui/archetypes/Overview';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import BarCard from '@/ui/charts/BarCard';
import DonutCard from '@/ui/charts/DonutCard';
import IconButton from '@/ui/controls/IconButton';
import FigureTiles from '@/ui/lists/FigureTiles';
import PersonRow from '@/ui/lists/PersonRow';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import Section from '@/ui/parts/Section';
import SupplierSelectorComponent from './SupplierSelectorComponent';
import { averageOfMonths, slicesOf } from './spending';
import { describeSupplier, portraitOfSupplier } from './supplierRow';

const texts = textsOf(supplierTexts);

/** More than that are found by their names. */
const MOST_LISTED = 50;

/**
 * Both parts arrive together, so the methods that draw need not ask whether one is still absent.
 */
interface Data {
  insights: SupplierInsights;
  /**
   * One page at most, so its length is no count of all suppliers. An empty list does mean that
   * there are none, as the search has no query.
   */
  suppliers: Supplier[];
}
/**
 * Taken from topSuppliers, but renderRanked gets atRiskSuppliers too, so the entries of both lists
 * must keep this shape.
 */
type Ranked = SupplierInsights['topSuppliers'][number];

/**
 * A function of the palette, handed to withAppearance at the end. What it returns is read as
 * this.styles.
 */
const styles = (colors: Palette) => ({
  charts: { gap: 16, marginVertical: 8, paddingHorizontal: 24 },
  amount: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
});

/** Whom the business buys from: what it spends by kind and by month, with whom, and what is overdue. */
class SupplierManagerView extends Overview<Data> {
  /**
   * Empty until the sheet is mounted by render, hence the "?." where it is used.
   */
  private selector = React.createRef<InstanceType<typeof SupplierSelectorComponent>>();

  about() {
    return {
      name: 'SupplierManagerView',
      title: texts.suppliers_title,
      testID: 'supplier-manager',
      event: 'SUPPLIER_CHANGED',
    } as const;
  }

  /**
   * The event named in about() tells of suppliers alone. The sums here come from bills as well, so
   * a changed expense has to load the page again.
   */
  override componentDidMount() {
    super.componentDidMount();
    this.listen('EXPENSE_CHANGED', () => this.loadData(true));
  }

  async fetch({ userId, businessId }: Owner) {
    const client = ConnectionManager.getInstance(ExpensesApi);
    // Asked for at the same time, as neither needs the other. If one of them fails the whole fetch
    // fails, and no half-filled Data gets to sections.
    const [insights, suppliers] = await Promise.all([
      client.retrieveSupplierInsights(userId, businessId),
      client.searchSuppliers(userId, businessId, { query: null, page: 0, pageSize: MOST_LISTED }),
    ]);
    return { insights, suppliers };
  }

  private openSupplier = (supplierId: number) =>
    navigate(this.props.navigation, Screens.SUPPLIER_SUMMARY, { supplierId });
  private handleOnPressAdd = () => navigate(this.props.navigation, Screens.SUPPLIER_DETAIL, {});
  /**
   * The sheet answers with a list, of which the first entry is taken. A supplier found this way
   * need not be among those listed on the page.
   */
  private handleOnPressSearch = () =>
    this.selector.current?.present(undefined, ([supplier]) => this.openSupplier(supplier.id!));

  protected override buttons() {
    return (
      <IconButton
        icon="magnify"
        label={texts.word_search}
        accent
        onPress={this.handleOnPressSearch}
        testID="supplier-manager-search"
      />
    );
  }

  /**
   * With no suppliers the card in sections has an add button of its own, so this one stays away.
   */
  protected override floating({ suppliers }: Data) {
    return suppliers.length ? { title: texts.supplier_add, onPress: this.handleOnPressAdd } : null;
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  private write = (amount: number) => formatAmount(session().getCurrency() as never, amount);

  /**
   * The four values are taken from the insights as they come. Nothing is added up on the device.
   */
  private renderFigures({ totalSpent, totalOwed, owedThisMonth, spentThisMonth }: SupplierInsights) {
    const figures = [
      { label: texts.supplier_spent_month, value: this.write(spentThisMonth), icon: 'calendar-month-outline' },
      { label: texts.supplier_spent_year, value: this.write(totalSpent), icon: 'cart-arrow-down' },
      { label: texts.supplier_owed, value: this.write(totalOwed), icon: 'clock-outline' },
      { label: texts.supplier_owed_month, value: this.write(owedThisMonth), icon: 'calendar-alert' },
    ];
    return (
      <View style={this.theme.mt16}>
        <FigureTiles figures={figures} testID="supplier-manager-figure" />
      </View>
    );
  }

  /**
   * The figure is the sum of the slices themselves, not totalSpent, so it agrees with the parts
   * drawn beneath it.
   */
  private renderKinds(insights: SupplierInsights) {
    const slices = slicesOf(insights);
    return (
      <DonutCard
        figure={this.write(sumOf(slices, ({ value }) => value))}
        title={texts.supplier_spend_by_category}
        slices={slices.map(slice => ({ ...slice, text: `${slice.name}: ${this.write(slice.value)}` }))}
        lead={0}
        beside={this.wide}
      />
    );
  }

  /** On a phone there is room for half of a year. The month that is not over yet stands out. */
  private renderMonths(insights: SupplierInsights) {
    // slice(-6) keeps the last six entries, or all if there are fewer, while slice(0) keeps the
    // whole list. The last bar is marked by its place, so the months must come oldest first. The
    // average is worked out from the insights, not from the bars shown: a phone and a wide screen
    // give the same figure.
    const shown = insights.monthlySpend.slice(this.wide ? 0 : -6);
    return (
      <BarCard
        figure={this.write(averageOfMonths(insights))}
        title={texts.supplier_average_month}
        groups={shown.map(({ period, total }, at) => ({
          label: getShortMonthOfDate(`${period}-01`),
          bars: [{ value: total, color: at === shown.length - 1 ? this.colors.primaryAccent : this.colors.aux06 }],
          text: total > 0 ? formatNumberAbbreviate(total) : undefined,
          strong: at === shown.length - 1,
        }))}
        legend={[]}
      />
    );
  }

  /**
   * The choice of "by" settles both the amount in the row and its testID. An empty list gives
   * false, which React draws as nothing, so no title is left standing alone. An entry without a
   * name is shown by its number, as "#12".
   */
  private renderRanked(title: string, ranked: readonly Ranked[], by: 'totalSpent' | 'totalOwed') {
    return (
      ranked.length > 0 && (
        <Section title={title}>
          {ranked.map(entry => (
            <PersonRow
              key={entry.supplierId}
              name={entry.name ?? `#${entry.supplierId}`}
              text={
                entry.expenseCount === 1
                  ? texts.supplier_bill
                  : fillText(texts.supplier_bills, { count: entry.expenseCount })
              }
              {...portraitOfSupplier(entry.name)}
              onPress={() => this.openSupplier(entry.supplierId)}
              testID={`supplier-manager-${by === 'totalOwed' ? 'risk' : 'top'}`}
            >
              <Text style={this.styles.amount}>{this.write(entry[by])}</Text>
            </PersonRow>
          ))}
        </Section>
      )
    );
  }

  /**
   * Unlike the ranked rows these carry no amount, since a Supplier is described by its own data
   * and not by the insights.
   */
  private renderSuppliers(suppliers: readonly Supplier[]) {
    return (
      <Section title={texts.suppliers_title}>
        {suppliers.map(supplier => (
          <PersonRow
            key={supplier.id}
            name={supplier.name ?? ''}
            text={describeSupplier(supplier)}
            {...portraitOfSupplier(supplier.name)}
            onPress={() => this.openSupplier(supplier.id!)}
            testID="supplier-manager-supplier"
          />
        ))}
      </Section>
    );
  }

  /**
   * Without suppliers the invitation to add one takes the place of everything else, whatever the
   * insights say.
   */
  sections({ insights, suppliers }: Data): OverviewSection[] {
    const { topSuppliers, atRiskSuppliers, spendByType } = insights;
    // Kinds may be listed with a total of 0, so the length of the list would not do. One kind
    // above 0 is enough to show the figures and charts.
    const hasSpent = spendByType.some(({ total }) => total > 0);
    // On a wide screen the two charts stand in a row and share it evenly. Otherwise this is false,
    // which React Native passes over as a style, and they stand one below the other.
    const share = this.wide && this.theme.flex_1;
    if (!suppliers.length)
      return [
        {
          body: (
            <InfoCardComponent
              icon="truck-outline"
              title={texts.supplier_empty}
              subtitle={texts.supplier_empty_text}
              buttonTitle={texts.supplier_add}
              onPress={this.handleOnPressAdd}
              buttonTestID="supplier-manager-empty-add"
            />
          ),
        },
      ];
    return [
      {
        across: true,
        body: hasSpent && (
          <>
            {this.renderFigures(insights)}
            <View style={[this.styles.charts, this.wide && this.theme.row]}>
              <View style={share}>{this.renderMonths(insights)}</View>
              <View style={share}>{this.renderKinds(insights)}</View>
            </View>
          </>
        ),
      },
      {
        body: (
          <>
            {this.renderRanked(texts.supplier_at_risk, atRiskSuppliers, 'totalOwed')}
            {this.renderRanked(texts.supplier_top, topSuppliers, 'totalSpent')}
          </>
        ),
      },
      { side: true, body: this.renderSuppliers(suppliers) },
    ];
  }

  protected override equalColumns() {
    return true;
  }

  /**
   * The sheet stands beside the page and not within a section, so it stays mounted when the
   * sections are exchanged, and the ref goes on pointing to it.
   */
  override render() {
    return (
      <>
        {super.render()}
        <SupplierSelectorComponent ref={this.selector} />
      </>
    );
  }
}

export default withAppearance(SupplierManagerView, styles);

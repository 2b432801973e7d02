/*
 * Shows figures about customers on a page built on Overview: fetch loads them, and sections
 * spreads the same data over key figures, charts and two rankings. A CustomerPicker lies over the
 * page for searching. Search and scan lead through openCustomer, which sends a customer with a
 * server id to the summary and any other to the detail form. A scanned card arrives as an event
 * and ends at one customer, in a narrowed picker or in a question about adding somebody.
 */
import React from 'react';
import { Text, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CustomerListsApi } from '@/api/customerLists';
import { type EventPayload, EventType } from '@/foundation/EventManager';
import { getPrettyDateSmallDayMonth, getShortMonthOfDate } from '@/foundation/format/dates';
import { formatAmount, formatPercent } from '@/foundation/format/money';
import { getInitialsFromName } from '@/foundation/format/names';
import { inShop } from '@/foundation/format/shopDays';
import { hasNoAnswer } from '@/foundation/logs/errorTitles';
import type { Palette } from '@/foundation/palette';
import type { Owner } from '@/foundation/session';
import { customer as customerTexts } from '@/foundation/texts/customers/customer';
import { customerRecords } from '@/foundation/texts/customers/customerRecords';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import type { Customer } from '@/models/customers/Customer';
import { type CustomerInsights, CustomerSegmentType } from '@/models/insights/CustomerInsights';
import type { Json } from '@/models/Model';
import { CodeVerifierMode } from '@/shell/navigation/CodeVerifierMode';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { Overview } from '@/ui/archetypes/Overview';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { besideMonthAgo } from '@/ui/charts/besideMonthAgo';
import DonutCard from '@/ui/charts/DonutCard';
import HourLineCard from '@/ui/charts/HourLineCard';
import KpiStrip, { type Kpi } from '@/ui/charts/KpiStrip';
import FloatingButton from '@/ui/controls/FloatingButton';
import IconButton from '@/ui/controls/IconButton';
import PersonRow from '@/ui/lists/PersonRow';
import EmptySectionComponent from '@/ui/parts/EmptySectionComponent';
import Section from '@/ui/parts/Section';
import CustomerPicker from './CustomerPicker';
import { isCustomerInformationLimited } from './limitedInformation';
import { askToAddFromCard, findScanned } from './platformCards';

const texts = textsOf(customerTexts, customerRecords);

/**
 * Functions and not constants, so that the manager and the currency are read at each use and not
 * once when the module loads.
 */
const app = () => ApplicationManager.getInstance();
const currency = () => app().getCurrency();

const styles = (colors: Palette) => ({
  card: { marginHorizontal: 24, marginTop: 16 },
  amount: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
});

/** Who comes, how often and for how much; and the way to each of them. */
class CustomerManagerView extends Overview<CustomerInsights> {
  private picker = React.createRef<InstanceType<typeof CustomerPicker>>();

  about() {
    return {
      name: 'CustomerManagerView',
      title: texts.customer_title,
      testID: 'customer-manager',
      event: 'CUSTOMER_CHANGED',
    } as const;
  }

  override componentDidMount() {
    super.componentDidMount();
    // The scanner is a screen of its own, opened by handleOnPressScan, and its result comes back
    // as this event and not as a return value.
    this.listenInFront(EventType.CODE_VERIFIER_CHANGED, this.handleOnCodeVerifierChanged);
  }

  /**
   * With a business its customers are counted; without one the figures are those of the user.
   */
  fetch({ userId, businessId }: Owner) {
    const api = ConnectionManager.getInstance(CustomerListsApi);
    return businessId ? api.retrieveBusinessCustomerInsights(businessId) : api.retrieveUserCustomerInsights(userId);
  }

  protected override equalColumns() {
    return true;
  }

  /** Customers are found and added without a connection, too: then only the figures are missing, and the page says so. */
  protected override offerRetry(tag: string, failure: unknown, again: () => unknown) {
    // Only a failure without any answer is passed over in silence. When a server did answer, with
    // an error, the usual offer to try again still appears.
    if (!hasNoAnswer(failure)) super.offerRetry(tag, failure, again);
  }

  // What people do -------------------------------------------------------------------------------------------------------

  private open = (customerId: number | null) => {
    // The limit is checked here as well as in the rankings, because search and scan also arrive at
    // this point. A null id leads nowhere.
    if (customerId && !isCustomerInformationLimited())
      navigate(this.props.navigation, Screens.CUSTOMER_SUMMARY, { customerId });
  };

  /** Whom the server does not know yet has nothing to read about, and can be corrected. */
  private openCustomer = (customer: Customer) => {
    if (customer.id) this.open(customer.id);
    else this.add(customer);
  };

  /**
   * Serves both for adding and for correcting. Without a customer the parameter is undefined, and
   * the form begins with an empty person.
   */
  private add = (customer?: Customer) =>
    navigate(this.props.navigation, Screens.CUSTOMER_DETAIL, { customerSerialized: customer?.getSerialized() });

  /**
   * Opens with nobody chosen beforehand, and the callback takes the first of the answer.
   */
  handleOnPressSearch = () => this.picker.current?.present([], ([found]) => this.openCustomer(found.customer));
  handleOnPressScan = () =>
    navigate(this.props.navigation, Screens.CODE_VERIFIER, { mode: CodeVerifierMode.CUSTOMER_SALE_VERIFIER });

  handleOnCodeVerifierChanged = async (payload: EventPayload<'CODE_VERIFIER_CHANGED'>) => {
    const matches = await findScanned(payload);
    // No result at all ends here quietly. A result with an empty list of customers is something
    // else: it goes on to the offer to add somebody from the card.
    if (!matches) return;
    const { customers, card } = matches;
    if (customers.length === 1) this.openCustomer(customers[0]);
    else if (customers.length) {
      // With several matches the usual search opens first and is then limited to them, so the
      // choice passes through the same callback as any other search.
      this.handleOnPressSearch();
      this.picker.current?.limitTo(matches);
    } else this.dialogComponent.current?.present(askToAddFromCard(card, this.add));
  };

  // What is seen ---------------------------------------------------------------------------------------------------------

  protected override buttons() {
    return (
      <IconButton
        icon="magnify"
        label={texts.word_search}
        onPress={this.handleOnPressSearch}
        testID="customer-manager-search"
      />
    );
  }

  protected override menu() {
    return [{ title: texts.customer_scan, icon: 'card-account-details-outline', onPress: this.handleOnPressScan }];
  }

  /**
   * The press is wrapped in a function of its own. Handing over add directly would let the press
   * event arrive as its customer.
   */
  protected override floating() {
    return { title: texts.customer_new, icon: 'account-plus-outline', onPress: () => this.add() };
  }

  /**
   * The page without figures gets its add button here, from the same properties as floating, so
   * title, icon and action cannot drift apart.
   */
  override renderMissing() {
    return (
      <>
        {super.renderMissing()}
        <FloatingButton {...this.floating()} round testID="customer-manager-add" />
      </>
    );
  }

  /**
   * Money figures pass through ofMoney, which gives a list of one or none, so the spread leaves no
   * gap: five figures in full view, three when the stats are limited. The returning rate is
   * rounded before it is formatted, so 41.6 is shown as 42 percent.
   */
  private renderKpis({ kpi }: CustomerInsights) {
    const amount = (value: number) => formatAmount(currency(), value);
    // What the business takes is not for everybody who serves its customers.
    const ofMoney = (figure: Kpi) => (app().isStatsViewLimited() ? [] : [figure]);
    const { newCustomersThisMonth, newCustomersLastMonth, revenueThisMonth, revenueLastMonth } = kpi;
    return (
      <View style={{ marginTop: 16 }}>
        <KpiStrip
          navigation={this.props.navigation}
          kpis={[
            { title: texts.customer_insights_total, value: String(kpi.totalCustomers) },
            {
              title: texts.customer_insights_new,
              ...besideMonthAgo(newCustomersThisMonth, newCustomersLastMonth),
            },
            ...ofMoney({
              title: texts.customer_insights_revenue,
              ...besideMonthAgo(revenueThisMonth, revenueLastMonth, amount),
            }),
            { title: texts.customer_insights_returning, value: formatPercent(Math.round(kpi.returningRate)) },
            ...ofMoney({ title: texts.customer_insights_average, value: amount(kpi.averageOrderValue) }),
          ]}
        />
      </View>
    );
  }

  private renderSegments({ segments }: CustomerInsights) {
    const { aux02, launcherGold, positive, primaryAccent } = this.colors;
    // Name and colour by segment type. The key is a plain string, so a type that is not listed
    // here finds nothing and needs the fallback below.
    const looks: Record<string, [name: string, color: string]> = {
      [CustomerSegmentType.NEW]: [texts.customer_insights_segment_new, primaryAccent],
      [CustomerSegmentType.RETURNING]: [texts.customer_insights_segment_returning, positive],
      [CustomerSegmentType.VIP]: [texts.customer_insights_segment_vip, launcherGold],
      [CustomerSegmentType.AT_RISK]: [texts.customer_insights_segment_risk, aux02],
    };
    // An unlisted type appears under its raw name in a neutral colour, so it still counts in the
    // total. Segments of nobody are left out, from the ring and from the legend: NEW with 3 and
    // VIP with 0 give one slice and a total of 3.
    const slices = segments.flatMap(({ type, count }) => {
      const [name, color] = looks[type] ?? [type, this.colors.auxContent];
      return count ? [{ value: count, color, text: `${name}: ${count}` }] : [];
    });
    const total = slices.reduce((sum, { value }) => sum + value, 0);
    return (
      <View style={this.styles.card}>
        <DonutCard figure={String(total)} title={texts.customer_insights_segments} slices={slices} />
      </View>
    );
  }

  private renderGrowth({ growth }: CustomerInsights) {
    // The figure is the sum over all months received, not the latest month. Each month must
    // consist of year and month, since the first day is appended to make a full date. The axis
    // names whole numbers only: 2 is written, 2.5 stays blank, as there are no half customers.
    const total = growth.reduce((sum, { newCustomers }) => sum + newCustomers, 0);
    return (
      <View style={this.styles.card}>
        <HourLineCard
          figure={String(total)}
          title={texts.customer_insights_growth}
          legend={[{ color: this.colors.primaryAccent, text: texts.customer_insights_growth }]}
          points={growth.map(({ month, newCustomers }) => ({
            label: getShortMonthOfDate(`${month}-01`),
            values: [newCustomers],
          }))}
          formatY={value => (Number.isInteger(value) ? String(value) : '')}
        />
      </View>
    );
  }

  /**
   * Keeps the order in which the entries arrive; nothing is sorted here, and the place is just the
   * index plus one. The entries are untyped Json, so the compiler would not notice a renamed
   * field. Exactly one order takes the singular text, any other count the plural. Under limited
   * information the rows get no press handler at all. An empty list shows the given text instead.
   */
  private renderRanking(title: string, ranked: Json[], none: string, testID: string) {
    return (
      <Section title={title} bare={!ranked.length}>
        {ranked.map(({ customerId, fullName, orders, amount, lastOrderDate }, place) => (
          <PersonRow
            key={customerId}
            name={`${place + 1}. ${fullName}`}
            text={fillText(orders === 1 ? texts.customer_insights_one_order : texts.customer_insights_orders, {
              count: orders,
              date: getPrettyDateSmallDayMonth(inShop(lastOrderDate)),
            })}
            initials={getInitialsFromName(fullName)}
            onPress={isCustomerInformationLimited() ? undefined : () => this.open(customerId)}
            testID={testID}
          >
            <Text style={this.styles.amount}>{formatAmount(currency(), amount)}</Text>
          </PersonRow>
        ))}
        {!ranked.length && (
          <EmptySectionComponent icon="account-multiple-outline" title={none} style={this.theme.mh24} />
        )}
      </Section>
    );
  }

  /**
   * Both rankings share one renderer and differ in their list, title, test ID and the words for an
   * empty list, as having no orders yet and having nobody at risk are different news.
   */
  sections(data: CustomerInsights) {
    const { topCustomers, atRiskCustomers } = data;
    return [
      { across: true, body: this.renderKpis(data) },
      { side: true, body: this.renderSegments(data) },
      { body: this.renderGrowth(data) },
      {
        side: true,
        body: this.renderRanking(
          texts.customer_insights_top_customers,
          topCustomers,
          texts.customer_last_orders_empty,
          'customer-manager-top',
        ),
      },
      {
        body: this.renderRanking(
          texts.customer_insights_at_risk_customers,
          atRiskCustomers,
          texts.customer_insights_nobody_away,
          'customer-manager-risk',
        ),
      },
    ];
  }

  /**
   * The picker stands beside the page and not within a section, so search can open whether or not
   * the figures have arrived.
   */
  override render() {
    return (
      <>
        {super.render()}
        <CustomerPicker ref={this.picker} navigation={this.props.navigation} ownScans remembers />
      </>
    );
  }
}

export default withAppearance(CustomerManagerView, styles);

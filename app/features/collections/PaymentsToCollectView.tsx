/*
 * Shows what customers owe a business, drawn from one fetched CollectionsInsights: key figures on
 * top, then cards for debt by age, credit profiles in use, unpaid customers and orders without an
 * invoice. sections builds the whole body from that object, and renderCards arranges the cards by
 * screen width. Presses lead on to the invoice list, to one customer's uninvoiced orders or to the
 * credit profiles.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CollectionsApi } from '@/api/collections';
import { formatAmount } from '@/foundation/format/money';
import type { Palette } from '@/foundation/palette';
import { type Owner, session } from '@/foundation/session';
import { credit } from '@/foundation/texts/credit';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { collections } from '@/foundation/texts/payments/collections';
import { sumOf } from '@/models/amounts';
import type { CollectionsInsights } from '@/models/documents/CollectionsInsights';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { Overview } from '@/ui/archetypes/Overview';
import { withAppearance } from '@/ui/base/BaseComponent';
import BarCard from '@/ui/charts/BarCard';
import DonutCard from '@/ui/charts/DonutCard';
import KpiStrip from '@/ui/charts/KpiStrip';
import RankingCard from '@/ui/lists/RankingCard';

const texts = textsOf(collections, credit);

/**
 * Shared by the bar and donut cards, which stand side by side on wide screens and need equal
 * heights to line up.
 */
const CARD_HEIGHT = 338;
/**
 * Palette names, not colours: they are looked up in this.colors while rendering. There are eight,
 * so a ninth slice starts again at the first. The const assertions keep the names literal, which
 * lets them serve as palette keys.
 */
const MARKS = [
  ...(['fourthAccent', 'aux05', 'aux03', 'primaryAccent'] as const),
  ...(['positive', 'aux02', 'secondaryAccent', 'aux01'] as const),
];

const styles = (_: Palette) => ({
  kpis: { marginTop: 16, marginBottom: 16 },
  content: { gap: 16, paddingHorizontal: 24 },
  columns: { flexDirection: 'row', gap: 16 },
});

/**
 * Only exactly 1 takes the singular, so 0 reads as a plural.
 */
const invoices = (count: number) =>
  `${count} ${count === 1 ? texts.payments_to_collect_invoice : texts.payments_to_collect_invoices}`;
const orders = (count: number) =>
  `${count} ${count === 1 ? texts.payments_to_collect_order : texts.payments_to_collect_orders}`;

/** What customers owe, for how long and who most, and what stands on no invoice yet. */
class PaymentsToCollectView extends Overview<CollectionsInsights> {
  about() {
    return {
      name: 'PaymentsToCollectView',
      title: texts.payments_to_collect_title,
      testID: 'payments-to-collect',
      event: 'INVOICE_CHANGED',
    } as const;
  }

  fetch({ userId, businessId }: Owner) {
    return ConnectionManager.getInstance(CollectionsApi).retrieveCollectionsInsights(userId, businessId);
  }

  /**
   * An arrow field, because it is handed over as a bare callback to both the menu and the donut
   * card and must keep its this.
   */
  private openTerms = () => navigate(this.props.navigation, Screens.CREDIT_PROFILE_LIST, {});

  protected override menu() {
    return [{ title: texts.credit_profiles_title, icon: 'credit-card-outline', onPress: this.openTerms }];
  }

  /**
   * One currency serves every amount on the page: that of the key figures, or the session's where
   * they name none.
   */
  private money = (amount: number) => formatAmount(this.state.data?.kpi.currency ?? session().getCurrency(), amount);

  /**
   * With customer 7 the params are unpaidOnly and requestCustomerId 7. Without an id the spread
   * adds nothing, so the list is not narrowed to one customer.
   */
  private showUnpaid = (requestCustomerId?: number) =>
    navigate(this.props.navigation, Screens.INVOICE_LIST, {
      unpaidOnly: true,
      ...(requestCustomerId && { requestCustomerId }),
    });

  // What is seen ---------------------------------------------------------------------------------------------------------

  private renderKpis({ overdue, dueSoon, uninvoiced, collected }: CollectionsInsights['kpi']) {
    // Each entry holds title, figure and subtitle in that order, and the const assertion keeps
    // them as tuples for the destructuring below. The first three subtitles count documents, while
    // the collected one names the period instead.
    const kpis = [
      [texts.payments_to_collect_overdue, overdue, invoices(overdue.count)],
      [texts.payments_to_collect_due_soon, dueSoon, invoices(dueSoon.count)],
      [texts.payments_to_collect_uninvoiced, uninvoiced, orders(uninvoiced.count)],
      [texts.payments_to_collect_collected, collected, texts.payments_to_collect_this_month],
    ] as const;
    return (
      <View style={this.styles.kpis}>
        <KpiStrip
          kpis={kpis.map(([title, { amount }, subtitle]) => ({ title, value: this.money(amount), subtitle }))}
          navigation={this.props.navigation}
          testID="payments-to-collect-kpi"
        />
      </View>
    );
  }

  /** From calm to alarming: the older the debt, the redder. */
  private renderAges({ seniority }: CollectionsInsights) {
    const { positive, gold, launcherAmber, launcherOrange, destructive } = this.colors;
    // Colours go by position, so the buckets have to arrive from youngest to oldest. There are
    // five: a sixth bucket, at index 5, is held at index 4 and stays in the last colour.
    const marks = [positive, gold, launcherAmber, launcherOrange, destructive];
    // The headline is the sum of the bars, so pending amounts of 100, 40 and 10 show 150. Only the
    // 'current' bucket has a translated label; the others show their bucket text as it came.
    return (
      <BarCard
        figure={this.money(sumOf(seniority, ({ pending }) => pending))}
        title={texts.payments_to_collect_seniority}
        legend={[]}
        height={CARD_HEIGHT}
        groups={seniority.map(({ bucket, pending }, at) => ({
          label: bucket === 'current' ? texts.payments_to_collect_current : bucket,
          bars: [{ value: pending, color: marks[Math.min(at, marks.length - 1)] }],
          text: this.money(pending),
        }))}
      />
    );
  }

  private renderProfiles({ creditProfiles }: CollectionsInsights) {
    // Profiles without customers are left out. Since filter returns a new array, the in-place sort
    // does not reorder the insights held by the view.
    const used = creditProfiles
      .filter(({ customerCount }) => customerCount > 0)
      .sort((one, other) => other.customerCount - one.customerCount);
    // Counts of 2, 0 and 5 become slices of 5 and 2 with a figure of 7. Colours are given out
    // after sorting, so they follow a profile's rank and can change when the counts do.
    const slices = used.map(({ name, customerCount }, at) => ({
      value: customerCount,
      color: this.colors[MARKS[at % MARKS.length]],
      name: name ?? '',
      text: `${name}: ${customerCount}`,
    }));
    return (
      <DonutCard
        figure={String(sumOf(used, ({ customerCount }) => customerCount))}
        title={
          used.length ? texts.payments_to_collect_credit_profiles : texts.payments_to_collect_credit_profiles_empty
        }
        slices={slices}
        lead={0}
        beside
        bare={!used.length}
        icon="credit-card-outline"
        height={CARD_HEIGHT}
        onPress={this.openTerms}
        testID="payments-to-collect-terms"
      />
    );
  }

  /**
   * The view-all handler is given only when there are rows to view. A badge appears only for
   * customers with an overdue part; the others get an empty text.
   */
  private renderPending({ pendingCustomers }: CollectionsInsights) {
    return (
      <RankingCard
        title={texts.payments_to_collect_pending}
        link={texts.word_view_all}
        onPress={pendingCustomers.length ? () => this.showUnpaid() : undefined}
        rows={pendingCustomers.map(({ customerId, fullName, quantity, remaining, overdue }) => ({
          name: fullName ?? texts.word_general,
          text: invoices(quantity),
          amount: this.money(remaining),
          badge: overdue > 0 ? fillText(texts.payments_to_collect_overdue_amount, { amount: this.money(overdue) }) : '',
          // Wrapped in an arrow so that the customer comes from this row and no argument of the
          // press can be taken for an id.
          onPress: () => this.showUnpaid(customerId),
        }))}
        empty={{ icon: 'account-clock-outline', title: texts.payments_to_collect_pending_empty }}
        testID="payments-to-collect-pending"
      />
    );
  }

  private renderUninvoiced({ uninvoicedCustomers }: CollectionsInsights) {
    // The first call fixes the customer for a row, and the function it returns runs on the press.
    // The name travels along because the next screen falls back on it when the customer's record
    // yields none.
    const open = (customerId: number, fullName: string | null) => () =>
      navigate(this.props.navigation, Screens.UNINVOICED_ORDERS, { customerId, fullName });
    return (
      <RankingCard
        title={texts.payments_to_collect_uninvoiced}
        rows={uninvoicedCustomers.map(({ customerId, fullName, quantity, amount }) => ({
          name: fullName ?? texts.word_general,
          text: orders(quantity),
          amount: this.money(amount),
          onPress: open(customerId, fullName),
        }))}
        empty={{ icon: 'file-document-outline', title: texts.payments_to_collect_uninvoiced_empty }}
        testID="payments-to-collect-uninvoiced"
      />
    );
  }

  /** Below what is owed stands who owes most. Wide screens have two cards in each line. */
  private renderCards(insights: CollectionsInsights) {
    // The cards are built once here; the two layouts below only place them.
    const ages = this.renderAges(insights);
    const profiles = this.renderProfiles(insights);
    const pending = this.renderPending(insights);
    const uninvoiced = this.renderUninvoiced(insights);
    if (!this.wide) {
      // Where nobody writes invoices, what is owed stands there alone.
      const isInvoiced = insights.pendingCustomers.length > 0;
      // Exactly one of the two conditions holds, so the uninvoiced card appears once: first when
      // no customer has a pending invoice, otherwise right after the pending card.
      return (
        <>
          {!isInvoiced && uninvoiced}
          {ages}
          {pending}
          {isInvoiced && uninvoiced}
          {profiles}
        </>
      );
    }
    // Both halves take flex_1, so they share the line equally whatever they contain.
    const pair = (left: ReactNode, right: ReactNode) => (
      <View style={this.styles.columns}>
        <View style={this.theme.flex_1}>{left}</View>
        <View style={this.theme.flex_1}>{right}</View>
      </View>
    );
    return (
      <>
        {pair(ages, profiles)}
        {pair(pending, uninvoiced)}
      </>
    );
  }

  sections(insights: CollectionsInsights) {
    // The key figures stand outside the content view and so do not take on its side padding of 24.
    const body = (
      <>
        {this.renderKpis(insights.kpi)}
        <View style={this.styles.content}>{this.renderCards(insights)}</View>
      </>
    );
    // A single section is enough, because renderCards lays out its own columns.
    return [{ across: true, body }];
  }
}

export default withAppearance(PaymentsToCollectView, styles);

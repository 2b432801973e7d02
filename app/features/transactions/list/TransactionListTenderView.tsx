/*
 * Reports the completed payments of a period: the totals, the payments behind them, and either on
 * paper. Three parts of the state are kept apart: draft is what is being typed, filter is what the
 * server is asked for, and report is the totals together with the period they belong to. Editing
 * touches the draft alone until the calculate button hands it to choose; page then reads totals
 * and first payments together and fills report. Printing and the links to other screens start from
 * report, so that they agree with the totals on show.
 */
import React from 'react';
import { View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { TransactionsApi } from '@/api/transactions';
import { PrinterManager } from '@/features/printing/PrinterManager';
import { formatAmount } from '@/foundation/format/money';
import { shopDays } from '@/foundation/format/shopDays';
import { type Owner, session } from '@/foundation/session';
import { earnings } from '@/foundation/texts/earnings';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import { paymentLists } from '@/foundation/texts/payments/paymentLists';
import { type Transaction, TransactionStatus } from '@/models/payments/Transaction';
import type { TransactionTenderType } from '@/models/payments/TransactionTender';
import type { TransactionTenderSummary } from '@/models/payments/TransactionTenderSummary';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { orderScope } from '@/shell/session/orderScope';
import type { Action } from '@/ui/archetypes/ActionSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { Range } from '@/ui/controls/DateRange';
import OrderActionButtonComponent from '@/ui/controls/OrderActionButtonComponent';
import { ChoiceChips } from '@/ui/lists/ChoiceChips';
import FactRow from '@/ui/lists/FactRow';
import SelectRow from '@/ui/lists/SelectRow';
import Section from '@/ui/parts/Section';
import MomentRange from './MomentRange';
import { draftOf, momentsOf, type RangeDraft } from './moments';
import { readPayments, TransactionBoard } from './TransactionBoard';
import { REPORTED_TENDERS, tenderLabel, tenderSections } from './tenderSections';

const texts = textsOf(earnings, orderRecords, paymentLists);

/**
 * The period lies flat beside the two choices, so choose can replace one field alone and query can
 * split them with a rest pattern.
 */
interface Filter extends Range {
  /** None for all ways of paying. */
  tenderType: TransactionTenderType | null;
  /** Whose payments are listed; the totals are those of all devices. */
  deviceProfileId: number | null;
}

/** The totals on show, with what they are the totals of. */
interface Report extends Range {
  /**
   * Kept with the totals because the filter may already name another way of paying while the new
   * totals are still being read.
   */
  tenderType: TransactionTenderType | null;
  summary: TransactionTenderSummary;
}

interface Extra {
  /**
   * The hours in the fields, by the shop's clock; they do not reach the filter before the
   * calculate button is pressed.
   */
  draft: RangeDraft;
  /**
   * Null until the first totals have come; until then there is no summary and nothing to print.
   */
  report: Report | null;
  /**
   * False until the printer manager has answered, so the menu offers no printing before that.
   */
  canPrint: boolean;
}

/** How many payments are read at once to be printed. */
const PRINT_PAGE = 100;

/**
 * Chooses between business and person just as readPayments does, so that the totals and the list
 * keep to one scope.
 */
function readSummary({ from, to }: Range, tenderType: TransactionTenderType | null) {
  const { userId, businessId } = orderScope();
  const client = ConnectionManager.getInstance(TransactionsApi);
  return businessId
    ? client.retrieveBusinessTransactionTenderSummary(businessId, from, to, tenderType)
    : client.retrieveUserTransactionTenderSummary(userId, from, to, tenderType);
}

/**
 * Shared by the list and the printing, so both ask for the same payments: completed ones within
 * the period. A null tenderType is passed on and stands for all ways.
 */
const queryOf = ({ from, to }: Range, tenderType: TransactionTenderType | null) => ({
  startCreatedAt: from,
  endCreatedAt: to,
  status: TransactionStatus.COMPLETED,
  tenderTypes: tenderType,
});

/** How much came in during a period, by which way, and each payment that makes it up. */
class TransactionListTenderView extends TransactionBoard<Filter, object, Extra> {
  private range = React.createRef<InstanceType<typeof MomentRange>>();

  about() {
    return this.aboutPayments('TransactionListTenderView', texts.payments_report, 'transaction-list-tender');
  }

  protected override noFilter(): Filter {
    return { ...shopDays(), tenderType: null, deviceProfileId: null };
  }
  protected override extra() {
    // The spread keeps the parent's devices. The draft is made from shopDays, as noFilter is, so
    // the fields and the filter begin with one period.
    return { ...super.extra(), draft: draftOf(shopDays()), report: null, canPrint: false };
  }

  override componentDidMount() {
    super.componentDidMount();
    this.loadDevices();
    // The answer comes after mounting, and the printing entries can join the menu only then.
    void PrinterManager.getInstance()
      .hasPrinterCapabilities()
      .then(canPrint => this.setState({ canPrint }));
  }

  protected query() {
    // With the two choices taken out, what remains is from and to, which queryOf renames for the
    // server. Oldest first is also the order on paper.
    const { tenderType, deviceProfileId, ...range } = this.state.filter;
    return { ...queryOf(range, tenderType), deviceProfileId, orderDirection: 'asc' };
  }

  /** Totals come with the first page, and are shown once both are here. */
  override async page(owner: Owner, from: number, limit: number) {
    // The totals cover the whole period whatever page is read, so later pages, where from is above
    // zero, do not ask for them again.
    if (from) return super.page(owner, from, limit);
    // Held before the wait, so the totals are stored with the period and way they were asked for,
    // even if the filter has changed meanwhile.
    const { filter } = this.state;
    // Has to be taken before the requests go out. It is asked once they are back, and totals whose
    // turn has passed are dropped instead of replacing newer ones.
    const current = this.turn('report');
    // Both requests run at the same time, and if either fails the page fails too, so payments do
    // not appear without their totals.
    const [summary, page] = await Promise.all([readSummary(filter, filter.tenderType), super.page(owner, from, limit)]);
    if (current())
      this.setState({ report: { from: filter.from, to: filter.to, tenderType: filter.tenderType, summary } });
    return page;
  }

  private get isCalculated() {
    const { draft, filter } = this.state;
    // Two Date objects are never equal to each other, so their milliseconds are compared. A draft
    // of 09:30 to 23:59 matches a filter that ends at 23:59:59.999, as momentsOf stretches the
    // last minute. Changing 09:30 to 09:31 makes a difference of 60,000, and the calculate button
    // appears.
    const { from, to } = momentsOf(draft);
    return Number(from) === Number(filter.from) && Number(to) === Number(filter.to);
  }

  handleOnPressCalculate = () => {
    // When the fields give no range, the filter and the totals stay as they are.
    const range = this.range.current?.read();
    if (range) this.choose(range);
  };

  // On paper -----------------------------------------------------------------------------------------------------------

  /** What is on show, whatever has been chosen since. */
  private print(withTransactions: boolean) {
    // Held in a constant, so the whole print keeps to one period even if a new report arrives
    // while it runs.
    const { report } = this.state;
    if (!report) return;
    const all = async (tenderType: TransactionTenderType | null) => {
      const found: Transaction[] = [];
      for (;;) {
        // The number already found is the next offset. With 250 payments the reads start at 0, 100
        // and 200, and the third brings 50, which is short of a full page and ends the loop. With
        // exactly 200 a third, empty read ends it.
        const page = { orderField: 'created_at', orderDirection: 'asc', from: found.length, limit: PRINT_PAGE };
        const next = await readPayments({ ...queryOf(report, tenderType), ...page });
        found.push(...next);
        if (next.length < PRINT_PAGE) return found;
      }
    };
    this.act('TransactionListTenderView/print', async () => {
      // Totals for each single way are asked for here; those of the report itself are passed along
      // and not read again.
      const summaryOf = (type: TransactionTenderType) => readSummary(report, type);
      // Without paymentsOf the sections carry no transactions, so printing totals alone reads no
      // payments at all.
      const sections = await tenderSections(report, { summaryOf, paymentsOf: withTransactions ? all : undefined });
      await PrinterManager.getInstance().printTenderReports(report.from, report.to, sections);
    });
  }

  protected override menu(): Action[] {
    const { canPrint, report } = this.state;
    const lead = (title: string, icon: string, screen: Screens, params = {}) => ({
      title,
      icon,
      onPress: () => void navigate(this.props.navigation, screen, params as never),
    });
    // The plus turns a Date into milliseconds. Without a report this is null, and the screens
    // opened below get empty params.
    const period = report && { dateFromMs: +report.from, dateToMs: +report.to };
    return [
      lead(texts.payments_find, 'magnify', Screens.TRANSACTION_LIST, { find: true }),
      ...(canPrint && report
        ? [
            { title: texts.payments_print_totals, icon: 'printer', onPress: () => this.print(false) },
            { title: texts.payments_print_all, icon: 'printer-outline', onPress: () => this.print(true) },
          ]
        : []),
      lead(texts.payments_by_way, 'chart-donut', Screens.PAYMENT_BREAKDOWN_LIST, period ?? {}),
      lead(texts.earnings_shares, 'account-group-outline', Screens.PROFESSIONAL_SUMMARY_LIST, period ?? {}),
    ];
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  protected override filters() {
    // The chips stand in the order in which the printed report goes through the ways of paying.
    const choices = REPORTED_TENDERS.map(value => ({ value, text: tenderLabel(value) }));
    // Pressing the chip that is already chosen changes nothing, which spares another request.
    return (
      <ChoiceChips<TransactionTenderType | null>
        choices={[{ value: null, text: texts.word_all }, ...choices]}
        value={this.state.filter.tenderType}
        onChange={tenderType => tenderType !== this.state.filter.tenderType && this.choose({ tenderType })}
        testID="transaction-list-tender-type"
      />
    );
  }

  renderFilters() {
    // A change of the period only updates the draft, while a device goes to choose at once,
    // without the calculate button. Only the device is passed then, so hours not yet calculated
    // stay in the draft.
    const { draft, devices, filter } = this.state;
    return (
      <>
        <Section fields>
          <MomentRange
            ref={this.range}
            draft={draft}
            onChange={changed => this.setState({ draft: changed })}
            testID="transaction-list-tender"
          />
          {!this.isCalculated && (
            <OrderActionButtonComponent
              title={texts.payments_calculate}
              icon="hand-coin-outline"
              onPress={this.handleOnPressCalculate}
              testID="transaction-list-tender-calculate"
            />
          )}
        </Section>
        {devices.length > 0 && (
          <Section>
            <SelectRow<number | null>
              title={texts.order_search_device}
              value={filter.deviceProfileId}
              options={[
                { title: texts.word_all, value: null },
                ...devices.map(device => ({ title: device.getDisplayName(), value: Number(device.id) })),
              ]}
              onChange={deviceProfileId => this.choose({ deviceProfileId })}
              testID="transaction-list-tender-device"
            />
          </Section>
        )}
      </>
    );
  }

  /** All payments together tell what was earned; one way of paying tells what was paid in it, for whatever. */
  renderSummary({ summary, tenderType }: Report) {
    const money = (amount: number) => formatAmount(session().getCurrency(), amount);
    const { salesCount, subtotal, tax, tip, grandTotal, earnedBefore } = summary;
    const { refundCount, refundTotal, voidCount, voidTotal } = summary;
    // Of the payments in which somebody has a part, others have earned some, too.
    const isShared = !!session().getOwner()?.businessId && !orderScope().businessId;
    // Money that went back is shown as negative: two refunds of 15 together read as -15. With a
    // count of zero the result is false, which React renders as nothing.
    const back = (text: string, count: number, amount: number) =>
      count > 0 && <FactRow label={fillText(text, { count })} value={money(-amount)} />;
    // The label of the strong line goes by the report's own way of paying first, then by whether
    // the payments are shared, and is otherwise that for money taken.
    return (
      <Section title={texts.word_total}>
        <FactRow label={fillText(texts.payments_count, { count: salesCount })} value={money(summary.getSalesTotal())} />
        {back(texts.payments_voids, voidCount, voidTotal)}
        {back(texts.payments_refunds, refundCount, refundTotal)}
        {earnedBefore !== 0 && <FactRow label={texts.payments_earned_before} value={money(-earnedBefore)} />}
        <FactRow
          label={tenderType ? texts.payments_paid_so : isShared ? texts.payments_all_these : texts.payments_taken}
          value={money(grandTotal)}
          strong
          testID="transaction-list-tender-total"
        />
        <FactRow label={texts.word_subtotal} value={money(subtotal)} />
        <FactRow label={texts.word_tax} value={money(tax)} />
        <FactRow label={texts.word_tips} value={money(tip)} />
      </Section>
    );
  }

  protected override header() {
    const { report } = this.state;
    return (
      <View style={this.theme.tablet_center}>
        {this.renderFilters()}
        {report && this.renderSummary(report)}
      </View>
    );
  }
}

export default withAppearance(TransactionListTenderView);

/*
 * Lists the batches of the owner's terminals by day, the open ones first and then those closed in
 * the chosen period. The filter of days and terminal decides what `page` asks the server for. Open
 * batches come with the first page only; `openOnes` keeps their number so that later pages find
 * the right offset among the closed ones. Opening a batch passes it on in serialized form to the
 * screen of its payments.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { TerminalsApi } from '@/api/terminals';
import { getPrettyDateForTitle } from '@/foundation/format/dates';
import { inShop, shopDays } from '@/foundation/format/shopDays';
import type { Owner } from '@/foundation/session';
import { batchRecords } from '@/foundation/texts/batches/batchRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { type BatchTransaction, BatchTransactionStatus } from '@/models/payments/BatchTransaction';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { BatchHistoryTerminalScope } from '@/shell/session/viewChoices';
import { PeriodList } from '@/ui/archetypes/PeriodList';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import type { Range } from '@/ui/controls/DateRange';
import { ChoiceChips } from '@/ui/lists/ChoiceChips';
import PeriodTools from '@/ui/lists/PeriodTools';
import { BatchManager } from '../BatchManager';
import BatchColumns from './BatchColumns';
import BatchSimpleComponent from './BatchSimpleComponent';
import { keepsBatches } from './batchRules';

const texts = textsOf(batchRecords);

const WEEK = 7;
const app = () => ApplicationManager.getInstance();

interface Filter extends Range {
  /** Null for all. */
  terminalId: number | null;
}

interface Params {
  /** The terminal whose batches are wanted; else the person's last choice counts. */
  terminalId?: number;
}

/** What each terminal has settled, and above it what is still open, whatever the days. */
class BatchHistoryListView extends PeriodList<BatchTransaction, Filter, ScreenProps<Params>> {
  /** Those that are not part of the pages. */
  private openOnes = 0;

  about() {
    return {
      name: 'BatchHistoryListView',
      title: texts.batch_history,
      testID: 'batch-history-list',
      empty: texts.batch_none,
      icon: 'format-list-text',
      event: 'BATCH_CHANGED',
      table: true,
    } as const;
  }

  /**
   * The terminal comes from the route, else from the saved scope: this device's own for
   * THIS_TERMINAL, otherwise null. A device without a terminal also ends at null, and so shows all
   * batches instead of none.
   */
  protected override noFilter(): Filter {
    const isOwn = app().getBatchHistoryTerminalScope() === BatchHistoryTerminalScope.THIS_TERMINAL;
    return {
      ...shopDays(1 - WEEK),
      terminalId: this.props.route.params?.terminalId ?? (isOwn ? (app().getTerminal()?.id ?? null) : null),
    };
  }

  override componentDidMount() {
    super.componentDidMount();
    this.showOwnTerminal();
  }

  /** An operator comes for the terminal that her till uses. */
  private async showOwnTerminal() {
    if (this.props.route.params?.terminalId) return;
    const found = await BatchManager.getInstance().findTerminal();
    // The answer comes after mounting, so the list may start with the filter of `noFilter` and
    // change then. This goes past `chooseTerminal` on purpose of the saved scope: that one records
    // only what is picked by hand.
    if (found && !found.isOwn) this.choose({ terminalId: found.terminal.id });
  }

  /**
   * `loaded` counts open and closed rows together, but `from` has to count closed ones only. With
   * 2 open batches and a limit of 20 the first page brings up to 22 rows; the next call gets
   * loaded = 22 and asks from 22 - 2 = 20. For the first page `&&` yields 0, whatever `openOnes`
   * still holds from an earlier load.
   */
  override async page({ userId, businessId }: Owner, loaded: number, limit: number) {
    const { terminalId, from, to } = this.state.filter;
    const client = ConnectionManager.getInstance(TerminalsApi);
    const only = terminalId ? { terminalId } : {};
    // Not awaited yet, so that both requests run at the same time. The period is left out here,
    // because an open batch has no closing time to compare.
    const open = loaded ? [] : client.retrieveOpenBatchesForEntity(userId, businessId, only);
    const closed = client.retrieveEntityBatches(userId, businessId, {
      ...only,
      status: BatchTransactionStatus.CLOSED,
      startClosedAt: from.toISOString(),
      endClosedAt: to.toISOString(),
      orderField: 'closedAt',
      orderDirection: 'desc',
      from: loaded && loaded - this.openOnes,
      limit,
    });
    const page = [...(await open), ...(await closed)];
    // Awaiting the same promise again gives its settled result without a second request. Later
    // pages must not write here: their `open` is empty and would set the count to 0, which shifts
    // the next offset.
    if (!loaded) this.openOnes = (await open).length;
    return page;
  }

  /**
   * Only two scopes can be saved. Another terminal than the device's own is therefore kept as
   * ALL_TERMINALS, and the exact choice lives in the filter alone.
   */
  private chooseTerminal = (terminalId: number | null) => {
    const isOwn = terminalId !== null && terminalId === app().getTerminal()?.id;
    const { THIS_TERMINAL, ALL_TERMINALS } = BatchHistoryTerminalScope;
    app().setBatchHistoryTerminalScope(isOwn ? THIS_TERMINAL : ALL_TERMINALS);
    this.choose({ terminalId });
  };

  /**
   * Closed batches are grouped by closing day, which fits the order `closedAt` descending that
   * `page` asks for. One opened on Monday evening and closed on Tuesday stands under Tuesday. The
   * other dates step in only when the closing time is null.
   */
  protected override day({ status, closedAt, openedAt, createdAt }: BatchTransaction) {
    if (status === BatchTransactionStatus.OPEN) return texts.batch_open_ones;
    return getPrettyDateForTitle(inShop(closedAt ?? openedAt ?? createdAt));
  }

  protected override header() {
    return this.wide && <BatchColumns />;
  }

  row(batch: BatchTransaction) {
    return new BatchSimpleComponent({ batch, onPress: this.press, testID: 'batch-history-list-batch' });
  }

  open(batch: BatchTransaction | null) {
    if (batch)
      navigate(this.props.navigation, Screens.BATCH_TRAY_LIST_HISTORY, { batchSerialized: batch.getSerialized() });
  }

  renderTerminals() {
    const own = app().getTerminal()?.id;
    const terminals = app().getTerminals().filter(keepsBatches);
    if (terminals.length < 2) return null;
    // An empty name also falls back to the word for a terminal and its id, which `??` would not
    // do.
    const nameOf = ({ id, name }: (typeof terminals)[number]) => name || `${texts.batch_terminal} ${id}`;
    return (
      <ChoiceChips
        choices={[
          { value: null, text: texts.batch_all_terminals },
          ...terminals.map(one => ({
            value: one.id,
            text: one.id === own ? `${nameOf(one)} (${texts.batch_this_terminal})` : nameOf(one),
          })),
        ]}
        value={this.state.filter.terminalId}
        onChange={this.chooseTerminal}
        testID="batch-history-list-terminal"
      />
    );
  }

  protected override filters() {
    return (
      <PeriodTools value={this.state.filter} onChange={range => this.choose(range)} testID="batch-history-list-dates">
        {this.renderTerminals()}
      </PeriodTools>
    );
  }
}

export default withAppearance(BatchHistoryListView);

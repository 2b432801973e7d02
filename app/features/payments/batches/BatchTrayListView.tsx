/*
 * Shows the payments of one batch and lets it be closed and printed. The batch is either `given`
 * by the route or the live one that BatchManager holds; the `batch` getter hides the difference.
 * `fetch` loads the live batch first, then payments and close way together, and leaves the fees to
 * arrive later. Closing runs from the question through `closeBatch` to `finish`, which renews the
 * pages, sees to printing and shows the result. Events renew the pages too, except while
 * `isReading` marks a load of the screen's own.
 */
import React from 'react';
import { Text } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { ReportsApi } from '@/api/reports';
import { TransactionsApi } from '@/api/transactions';
import TransactionCellComponent from '@/features/payments/TransactionCellComponent';
import { PrinterManager } from '@/features/printing/PrinterManager';
import { getTransactionTypeAttributes } from '@/foundation/captions/paymentAttributes';
import { EventType } from '@/foundation/EventManager';
import { endOfDay, getPrettyDateForTitle, startOfDay } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import { inShop } from '@/foundation/format/shopDays';
import { error } from '@/foundation/logs/errors';
import type { Palette } from '@/foundation/palette';
import { type Owner, session } from '@/foundation/session';
import { batchRecords } from '@/foundation/texts/batches/batchRecords';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { sumOf } from '@/models/amounts';
import {
  type BatchTransaction,
  type BatchTransactionSerialized,
  BatchTransactionStatus,
} from '@/models/payments/BatchTransaction';
import { type Transaction, TransactionType } from '@/models/payments/Transaction';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { orderScope } from '@/shell/session/orderScope';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import ActionBar from '@/ui/controls/ActionBar';
import IconButton from '@/ui/controls/IconButton';
import ActionResultComponent from '@/ui/dialogs/ActionResultComponent';
import { ChoiceChips } from '@/ui/lists/ChoiceChips';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import { BatchManager } from '../BatchManager';
import { TerminalFailure } from '../terminal/TerminalFailure';
import BatchCard, { type BatchFees } from './BatchCard';
import { type CloseWay, closeBatch, findCloseWay } from './closeWay';

const texts = textsOf(batchRecords);

/** More than a terminal takes between two settlements. */
const MOST = 1000;
/**
 * Stands in for a missing opening time: 1 January 2000, as months count from zero.
 */
const FIRST = new Date(2000, 0, 1);
const flat = { borderBottomWidth: 0 };

interface Params {
  /** Any batch, open or closed. Without it the one that is open at this device's terminal. */
  batchSerialized?: BatchTransactionSerialized;
}

interface Extra {
  /** The batch that the screen was opened with, and what has become of it. */
  given: BatchTransaction | null;
  /**
   * Null for all. The chips only set this, and `shown` then sifts the payments without a new
   * request.
   */
  type: TransactionType | null;
  /**
   * Null until `fetch` has looked, and also when there is no way to close from here. `renderClose`
   * then shows a hint that names the terminal instead of the button.
   */
  way: CloseWay | null;
  /**
   * Null until they are read, and for good when cash discount is off or reading fails; printing
   * and BatchCard are then given null.
   */
  fees: BatchFees | null;
  /**
   * Begins as true so that the notice about a missing terminal does not appear before the search
   * has answered. With a given batch nobody searches, and it stays true.
   */
  hasTerminal: boolean;
}

const styles = (colors: Palette) => ({
  alert: {
    marginTop: 24,
    marginHorizontal: 24,
    fontFamily: FontFamily.medium,
    fontSize: 16,
    color: colors.primaryText,
  },
  hint: { padding: 24, fontFamily: FontFamily.regular, fontSize: 16, color: colors.primaryText, textAlign: 'center' },
});

const TYPES = [TransactionType.SALE, TransactionType.REFUND, TransactionType.VOID];
/** Refunds of a part are refunds to whoever looks for them. */
const isOfType = ({ type }: Transaction, wanted: TransactionType | null) =>
  !wanted || type === wanted || (wanted === TransactionType.REFUND && type === TransactionType.PARTIAL_REFUND);

/** The card payments between two settlements, and the way to settle them. */
class BatchTrayListView extends RecordList<Transaction, ScreenProps<Params>, Extra> {
  /** The change of the batch is of this screen's own making. */
  private isReading = false;
  private result = React.createRef<InstanceType<typeof ActionResultComponent>>();

  about() {
    return {
      name: 'BatchTrayListView',
      title: texts.batch_title,
      testID: 'batch-tray-list-history',
      empty: texts.batch_empty,
      emptyText: texts.batch_empty_text,
      icon: 'credit-card-outline',
      table: true,
    } as const;
  }

  /**
   * Whether `given` is null decides how the screen works from here on: null means the live batch,
   * which is loaded again with each `fetch`.
   */
  protected override extra(): Extra {
    const given = this.props.route.params?.batchSerialized?.deserialize() ?? null;
    return { given, type: null, way: null, fees: null, hasTerminal: true };
  }

  private get batch() {
    // The live batch is looked up at each access and may be another one after an `await`. Code
    // that has to stay with one batch takes it into a constant first.
    return this.state.given ?? BatchManager.getInstance().getBatch();
  }

  override componentDidMount() {
    super.componentDidMount();
    // An event raised by the load in `readLiveBatch` is passed over; otherwise it would renew the
    // pages, which loads again, and so on without end.
    this.listen(EventType.BATCH_CHANGED, () => {
      if (!this.isReading) this.pages.renew();
    });
    // What only the terminal knows is to be read before the batch is closed.
    if (!this.state.given) void BatchManager.getInstance().lookClosely();
    // A payment that was voided from here, or taken meanwhile.
    this.listen(EventType.ORDER_CHANGED, () => this.pages.renew());
  }

  // Loading --------------------------------------------------------------------------------------------------------------

  async fetch(_owner: Owner) {
    // Has to be finished before `batch` is read below, or the payments would be those of the batch
    // held before the load.
    if (!this.state.given) await this.readLiveBatch();
    const { batch } = this;
    // Neither needs the other, so they run side by side, and if one fails `fetch` fails. Without a
    // batch the result is an empty list and no way to close.
    const [payments, way] = await Promise.all([batch ? this.readPayments(batch) : [], batch && findCloseWay(batch)]);
    this.setState({ way: way || null });
    // Not awaited, so slow fees do not hold up the payments; they are filled in by their own
    // `setState`.
    if (batch) this.readFees(batch);
    return payments;
  }

  private async readLiveBatch() {
    const batches = BatchManager.getInstance();
    const found = await batches.findTerminal();
    this.setState({ hasTerminal: !!found });
    if (!found) return;
    this.isReading = true;
    // `finally` lowers the flag after a failure too. Left up, it would make the screen deaf to
    // each later BATCH_CHANGED. The failure itself still reaches `fetch`.
    await batches.load(found.terminal).finally(() => {
      this.isReading = false;
    });
  }

  private readPayments({ id, openedAt, closedAt }: BatchTransaction): Promise<Transaction[]> {
    const { userId, businessId } = orderScope();
    const client = ConnectionManager.getInstance(TransactionsApi);
    // Widened to whole days: a batch open from the 3rd at 18:00 to the 4th at 02:00 is asked for
    // from the start of the 3rd to the end of the 4th. The batch id at the end of `rest` goes
    // along to single out its payments. For an open batch the period ends with today.
    const period = [startOfDay(openedAt ?? FIRST), endOfDay(closedAt ?? new Date())] as const;
    const rest = [0, MOST, false, 'created_at', 'desc', null, id] as const;
    return businessId
      ? client.retrieveBusinessTransactions(businessId, ...period, ...rest)
      : client.retrieveProfessionalTransactions(userId, ...period, ...rest);
  }

  /** The page does without them. */
  private readFees({ id }: BatchTransaction) {
    if (!ApplicationManager.getInstance().isCashDiscountEnable()) return;
    const { userId = null, businessId = null } = session().getOwner() ?? {};
    // A failure is only logged and leaves `fees` as it was, so list and closing go on.
    ConnectionManager.getInstance(ReportsApi)
      .retrieveCashDiscountBreakdownByBatch(userId, businessId, id)
      .then(fees => this.setState({ fees }))
      .catch(failure => error('BatchTrayListView/readFees', failure));
  }

  // What people do -------------------------------------------------------------------------------------------------------

  handleOnPressCloseBatch = () => {
    // Batch and way are held from the moment of the question, so the answer closes the batch that
    // was asked about, even if BatchManager has moved on to another meanwhile.
    const { batch } = this;
    const { way } = this.state;
    if (!batch || !way) return;
    this.dialogComponent.current?.present({
      title: texts.batch_close_question,
      buttonPositiveTitle: texts.batch_close,
      buttonNegativeTitle: texts.word_cancel,
      buttonPositiveOnPress: () =>
        this.act(
          'BatchTrayListView/handleOnPressCloseBatch',
          () => closeBatch(batch, way, this.tellProgress),
          closed => this.finish(closed),
        ),
    });
  };

  private tellProgress = (current: number, total: number) =>
    this.toastComponent.current?.present(fillText(texts.batch_closing, { current, total }));

  /** Whoever reads this in the evening has to know whether she may go home. */
  protected override presentFailure(failure: unknown) {
    if (!(failure instanceof TerminalFailure)) return super.presentFailure(failure);
    const reason = failure.resultMessage ? `${texts.batch_refused}. ${failure.resultMessage}` : texts.batch_refused;
    // If the terminal may have gone through with it, the outcome is uncertain and must not be told
    // as a refusal. Otherwise the terminal's own message, if it gave one, follows the general text
    // after a full stop.
    this.dialogComponent.current?.present({ title: failure.mayHaveCharged ? texts.batch_silent : reason });
  }

  private async finish(closed: BatchTransaction | null) {
    // `fetch` does not read a given batch again, so without this the old state would stay and
    // `renderClose` would go on offering to close it. The live batch needs no such step, as the
    // renewal loads it.
    if (this.state.given && closed) this.setState({ given: closed });
    this.pages.renew();
    const printer = PrinterManager.getInstance();
    // Not being able to find out counts as no, so that this question cannot keep the result from
    // being shown. A null `closed` skips printing and figure, yet the message still appears.
    const prints = closed && (await printer.canPrintAutomatic().catch(() => false));
    // Three outcomes: no automatic printing does nothing, printing without a dialog starts at
    // once, and with a dialog wanted the print is offered as a button beside the result.
    const isAsked = prints && (await printer.needPrintDialog());
    if (prints && !isAsked) this.print(closed);
    const aside = closed && isAsked ? { title: texts.batch_print, onPress: () => this.print(closed) } : undefined;
    const figure = closed ? formatAmount(closed.currency, closed.netAmount) : undefined;
    this.result.current?.present(texts.batch_closed, { figure, aside });
  }

  /**
   * Without `payments` the printer gets undefined and prints the batch alone. Fees that have not
   * arrived go along as null. Nobody waits for the print, and a failure is logged here, so it
   * cannot disturb the closing.
   */
  private print(batch: BatchTransaction, payments?: Transaction[]) {
    const { cashDiscount = null, deposit = null } = this.state.fees ?? {};
    PrinterManager.getInstance()
      .printBatchTray(batch, cashDiscount, deposit, payments)
      .catch(failure => error('BatchTrayListView/print', failure));
  }

  protected override menu() {
    const { batch } = this;
    if (!batch) return [];
    return [
      { title: texts.batch_print, icon: 'printer-outline', onPress: () => this.print(batch) },
      {
        title: texts.batch_print_all,
        icon: 'printer-outline',
        onPress: () => this.print(batch, this.pages.items ?? []),
      },
    ];
  }

  open(transaction: Transaction | null) {
    if (!transaction) return;
    navigate(this.props.navigation, Screens.TRANSACTION_DETAIL, { transactionSerialized: transaction.getSerialized() });
  }

  handleOnPressHistory = () => navigate(this.props.navigation, Screens.BATCH_HISTORY_LIST, {});

  // What is seen ---------------------------------------------------------------------------------------------------------

  protected override canAdd() {
    return false;
  }

  protected override buttons() {
    // A batch in the route can come from the history list itself, so the button to go there is
    // only for the live batch.
    if (this.props.route.params?.batchSerialized) return null;
    return (
      <IconButton
        icon="history"
        label={texts.batch_history}
        onPress={this.handleOnPressHistory}
        testID="batch-tray-list-history-history"
      />
    );
  }

  protected override day({ createdAt }: Transaction) {
    return getPrettyDateForTitle(inShop(createdAt));
  }

  protected override shown(payments: Transaction[]) {
    return payments.filter(payment => isOfType(payment, this.state.type));
  }

  row(transaction: Transaction) {
    const testID = 'batch-tray-list-history-payment';
    return new TransactionCellComponent({ transaction, underDay: true, onPress: this.press, style: flat, testID });
  }

  protected override filters() {
    return (
      <ChoiceChips
        choices={[
          { value: null, text: texts.word_all },
          ...TYPES.map(value => ({ value, text: getTransactionTypeAttributes(value).text })),
        ]}
        value={this.state.type}
        onChange={type => this.setState({ type })}
        testID="batch-tray-list-history-type"
      />
    );
  }

  private describeUnrecorded() {
    // BatchManager knows these for the device's own terminal, so they say nothing about a given
    // batch.
    const missing = this.state.given ? [] : BatchManager.getInstance().getUnrecorded();
    if (!missing.length) return null;
    // A payment without an approved amount adds 0 to the sum but is still counted: 10, null and 5
    // give a count of 3 and an amount of 15. The session's currency serves when there is no batch.
    const amount = formatAmount(
      this.batch?.currency ?? session().getCurrency(),
      sumOf(missing, ({ approvedAmount }) => approvedAmount ?? 0),
    );
    const text = missing.length === 1 ? texts.batch_one_unrecorded : texts.batch_unrecorded;
    return fillText(text, { count: missing.length, amount });
  }

  protected override header() {
    const { batch } = this;
    // The card describes the whole batch, so it gives way as soon as the list is narrowed to one
    // type.
    if (!batch || this.state.type) return null;
    const unrecorded = this.describeUnrecorded();
    return (
      <>
        {unrecorded && (
          <Text style={this.styles.alert} role="alert">
            {unrecorded}
          </Text>
        )}
        <BatchCard batch={batch} fees={this.state.fees} />
      </>
    );
  }

  /**
   * The order of the cases matters. An empty filter comes first, as it tells nothing about the
   * batch. Unrecorded payments are told here only without a batch, since `header` shows them
   * otherwise. The notice about the terminal is left for when there is neither terminal nor batch.
   */
  override renderNothing() {
    const { hasTerminal, type } = this.state;
    if (type) return <InfoCardComponent icon="credit-card-outline" title={texts.batch_filter_empty} />;
    const unrecorded = !this.batch && this.describeUnrecorded();
    if (unrecorded) return <InfoCardComponent icon="credit-card-outline" title={unrecorded} />;
    if (hasTerminal || this.batch) return super.renderNothing();
    return (
      <InfoCardComponent
        icon="credit-card-wireless-outline"
        title={texts.batch_no_terminal}
        subtitle={texts.batch_no_terminal_text}
        buttonTitle={texts.batch_history}
        onPress={this.handleOnPressHistory}
      />
    );
  }

  renderClose() {
    const { batch } = this;
    // Nothing is offered before the payments are there. `fetch` sets `way` before it returns them,
    // so on the first load the hint below does not show merely because the way is still being
    // looked up.
    if (batch?.status !== BatchTransactionStatus.OPEN || !this.pages.items) return null;
    if (this.state.way)
      return (
        <ActionBar
          main={{
            title: texts.batch_close,
            onPress: this.handleOnPressCloseBatch,
            testID: 'batch-tray-list-history-close-batch',
          }}
        />
      );
    const name = batch.processorTerminal?.name ?? String(batch.terminalId ?? '');
    return <Text style={this.styles.hint}>{fillText(texts.batch_close_at_terminal, { name })}</Text>;
  }

  /**
   * The result component stays mounted whatever the state of the batch, so `finish` still reaches
   * it through its ref when the close bar has gone.
   */
  override renderBoard() {
    return (
      <>
        {super.renderBoard()}
        {this.renderClose()}
        <ActionResultComponent ref={this.result} timeout={1500} />
      </>
    );
  }
}

export default withAppearance(BatchTrayListView, styles);

/*
 * Shows one bank line with its facts and its link to a record of the business, and offers the
 * steps that suit its state. The line from the route comes first, fetch reads a newer one, and
 * each return of the focus reads it again. Confirming, rejecting, ignoring and reconciling all
 * pass through decide, which sends the request, dispatches FINANCIAL_CHANGED and reloads. A rescan
 * keeps the line it has read itself, and making a new expense is left to another screen.
 */
import React from 'react';
import { BankingApi } from '@/api/banking';
import { ConnectionManager } from '@/api/ConnectionManager';
import { EventManager, EventType } from '@/foundation/EventManager';
import { formatOrderDateWithHour } from '@/foundation/format/dates';
import { dizizov } from '@/foundation/texts/dizizov';
import { textsOf } from '@/foundation/texts/Localization';
import {
  activeLink,
  type DizizovAccount,
  type DizizovBankTransaction,
  parseDizizovFinancialTransaction,
  reconciliationBadgeFor,
} from '@/models/finance/bankRecords';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { Overview } from '@/ui/archetypes/Overview';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import FactRow from '@/ui/lists/FactRow';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import Section from '@/ui/parts/Section';
import {
  describeBadge,
  describeLink,
  formatDizizovMoney,
  nameOfLine,
  presentDizizovApiError,
  signedMoney,
} from './describeBank';
import ExpenseCandidateSheet from './ExpenseCandidateSheet';

const texts = textsOf(dizizov);

interface Params {
  businessId: number;
  /** Whose line it is, where somebody has come from there. */
  account?: DizizovAccount;
  /**
   * The complete line and not just its id: begin returns it, and fetch falls back on it when it
   * has nothing better.
   */
  transaction: DizizovBankTransaction;
  /** Begins with the bills that it may have paid. */
  startCandidates?: boolean;
}

/**
 * A function, so that the client is looked up at each call and not once when the module loads.
 */
const api = () => ConnectionManager.getInstance(BankingApi);

/** One line of the bank: what it is, and what somebody says that it has paid. */
class DizizovTransactionDetailView extends Overview<DizizovBankTransaction, ScreenProps<Params>> {
  /**
   * Joins chooseExpense to the sheet that renderData mounts. While the sheet is not mounted,
   * choosing does nothing.
   */
  private candidates = React.createRef<InstanceType<typeof ExpenseCandidateSheet>>();

  about() {
    return {
      name: 'DizizovTransactionDetailView',
      title: texts.dizizov_transaction,
      testID: 'dizizov-transaction-detail',
    };
  }

  private get params() {
    return this.props.route.params!;
  }
  protected override begin() {
    return this.params.transaction;
  }

  override componentDidMount() {
    super.componentDidMount();
    // An expense may have been made of it meanwhile: nobody is offered a second one.
    this.releases.add(this.props.navigation.addListener('focus', () => this.loadData(true)));
    // The reconciliation list sets startCandidates for any line without a link, credits included,
    // so the direction is tested here too. Only a debit that is not ignored opens the sheet,
    // judged by the line in the route and not by a fresh one.
    const { startCandidates, transaction } = this.params;
    if (startCandidates && transaction.direction === 'debit' && transaction.reviewStatus !== 'ignored')
      this.chooseExpense();
  }

  /**
   * An answer that cannot be parsed leaves the line already shown, or else the one from the route.
   * A request that fails still rejects and is not covered by this fallback.
   */
  async fetch() {
    const { businessId, transaction } = this.params;
    const read = parseDizizovFinancialTransaction(await api().getDizizovTransaction(businessId, transaction.id));
    return read ?? this.state.data ?? transaction;
  }

  // What people do -------------------------------------------------------------------------------------------------------

  /** One at a time, whichever it is. */
  private decide(send: (client: BankingApi, line: DizizovBankTransaction) => Promise<unknown>) {
    // Taken once at the press, so a reload in the meantime cannot change which line the request is
    // about. There has to be data by now.
    const line = this.state.data!;
    this.act(
      'DizizovTransactionDetailView/decide',
      () => send(api(), line),
      () => {
        // The event is for other screens, such as the reconciliation list. This one names no event
        // in about(), so it reloads by itself on the next line.
        EventManager.getInstance().dispatchEvent(EventType.FINANCIAL_CHANGED);
        this.loadData(true);
      },
    );
  }
  protected override presentFailure(failure: unknown) {
    this.dialogComponent.current?.present({ title: presentDizizovApiError(failure) });
  }

  /**
   * Needs an active link, or reading its id throws. actionsFor keeps to this by offering both
   * answers only where the link is suggested.
   */
  private answer = (action: 'confirm' | 'reject') =>
    this.decide((client, line) =>
      client.updateDizizovReconciliation(this.params.businessId, activeLink(line)!.id, action),
    );
  private ignore = () => this.decide((client, { id }) => client.ignoreDizizovTransaction(this.params.businessId, id));
  private rescan = () =>
    this.act(
      'DizizovTransactionDetailView/rescan',
      async () => {
        // The rescan covers the whole business and its reply is not used here. It has to finish
        // before fetch, which might otherwise read the line as it was before.
        await api().rescanDizizovReconciliation(this.params.businessId);
        return this.fetch();
      },
      line => {
        // The new line is kept in either case. The dialog comes on top when the rescan has left it
        // without an active link, as the screen would otherwise look unchanged.
        this.keep({ data: line });
        if (!activeLink(line))
          this.dialogComponent.current?.present({ title: texts.dizizov_reconciliation_no_match_found });
      },
    );
  private chooseExpense = () =>
    this.candidates.current?.present([], ([chosen]) => {
      // Just the first choice counts. An empty choice leaves chosen undefined, and no request is
      // sent.
      if (chosen)
        this.decide((client, { id }) => client.reconcileDizizovExpense(this.params.businessId, id, chosen.expenseId));
    });
  /**
   * Sends nothing to the server: it only fills in the expense screen. The focus listener reads the
   * line again when somebody comes back from there.
   */
  private createExpense = () => {
    const {
      id: transactionId,
      amount,
      currency,
      postedDate,
      transactionDate,
      merchantName,
      description,
    } = this.state.data!;
    // The posted date goes before the transaction date, and the merchant before the description: a
    // line not yet posted is dated by its transaction. The cast to never switches off type
    // checking for these params, so the compiler will not notice a renamed field.
    navigate(this.props.navigation, Screens.EXPENSE_SALE, {
      bankTransaction: {
        ...{ businessId: this.params.businessId, transactionId, amount, currency },
        date: postedDate ?? transactionDate,
        description: merchantName ?? description,
      },
    } as never);
  };

  // What is seen ---------------------------------------------------------------------------------------------------------

  private actionsFor(line: DizizovBankTransaction) {
    const link = activeLink(line);
    // This has to stand before the next test, which returns an empty list for any link at all and
    // would swallow the confirm and reject options.
    if (link?.status === 'suggested')
      return [
        {
          ...{ title: texts.dizizov_reconciliation_confirm, icon: 'check-circle-outline', testID: 'confirm' },
          onPress: () => this.answer('confirm'),
        },
        {
          ...{ title: texts.dizizov_reconciliation_reject, icon: 'close-circle-outline', testID: 'reject' },
          onPress: () => this.answer('reject'),
        },
      ];
    // A link that gets this far is no longer a suggestion, so there is nothing left to decide, and
    // the same holds for an ignored line.
    if (link || line.reviewStatus === 'ignored') return [];
    const ignore = { title: texts.dizizov_transaction_ignore, icon: 'eye-off-outline', onPress: this.ignore };
    // Money that came in is not matched with an expense by hand: a credit can only be scanned
    // again or ignored.
    if (line.direction === 'credit')
      return [
        { title: texts.dizizov_reconciliation_rescan, icon: 'magnify', onPress: this.rescan, testID: 'rescan' },
        { ...ignore, testID: 'ignore' },
      ];
    // What remains is a debit without a link that is not ignored. It can be tied to an existing
    // expense, become a new one or be ignored.
    return [
      {
        ...{ title: texts.dizizov_reconcile_existing_expense, icon: 'link-variant', testID: 'reconcile-expense' },
        onPress: this.chooseExpense,
      },
      {
        ...{ title: texts.dizizov_create_expense_from_transaction, icon: 'plus-circle-outline' },
        ...{ onPress: this.createExpense, testID: 'create-expense' },
      },
      { ...ignore, testID: 'ignore' },
    ];
  }

  sections(line: DizizovBankTransaction) {
    // With a link, the record is the label and the badge its value. Without one, the badge moves
    // into the label and the value stays empty.
    const link = activeLink(line);
    const badge = describeBadge(reconciliationBadgeFor(line), this.colors);
    const actions = this.actionsFor(line);
    // The line's own category goes before the provider's. If both are missing, the row is left
    // out.
    const category = line.category ?? line.providerCategory;
    return [
      {
        side: true,
        body: (
          <Section title={nameOfLine(line)}>
            <FactRow label={this.params.account?.name ?? texts.word_amount} value={signedMoney(line)} strong />
            <FactRow label={texts.dizizov_transaction_date} value={formatOrderDateWithHour(line.transactionDate)} />
            {line.description && <FactRow label={texts.dizizov_transaction_description} value={line.description} />}
            {category && <FactRow label={texts.dizizov_transaction_category} value={category} />}
            {line.status === 'pending' && (
              <FactRow label={texts.dizizov_transaction_status} value={texts.dizizov_transaction_pending} />
            )}
          </Section>
        ),
      },
      {
        body: (
          <>
            <Section title={texts.dizizov_reconciliation_title}>
              <FactRow
                label={link ? describeLink(link) : badge.text}
                value={link ? badge.text : ''}
                testID="dizizov-transaction-detail-state"
              />
              {!!link?.amountDifference && (
                <FactRow
                  label={texts.dizizov_reconciliation_difference}
                  value={formatDizizovMoney(link.amountDifference, line.currency)}
                />
              )}
            </Section>
            {actions.length > 0 && (
              <Section>
                {actions.map(({ testID, ...action }) => (
                  <OptionRowComponent key={testID} {...action} testID={`dizizov-transaction-${testID}`} />
                ))}
              </Section>
            )}
          </>
        ),
      },
    ];
  }

  /**
   * The sheet stands beside what the base class draws and gets the id of the line shown, by which
   * it asks for candidates. It has to be mounted before componentDidMount opens it through the
   * ref.
   */
  override renderData(line: DizizovBankTransaction) {
    return (
      <>
        {super.renderData(line)}
        <ExpenseCandidateSheet ref={this.candidates} transactionId={line.id} />
      </>
    );
  }
}

export default withAppearance(DizizovTransactionDetailView);

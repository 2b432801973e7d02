/*
 * Lists the transactions of one bank account, newest range first chosen as 30 days and changeable
 * to 7 or 90. PeriodList asks page for slices, and page turns an offset into the numbered pages of
 * the banking API. When the very first slice is empty, the bank is asked to synchronise, once in
 * the life of the screen. The refresh button synchronises on demand and then renews the list.
 */
import { BankingApi } from '@/api/banking';
import { ConnectionManager } from '@/api/ConnectionManager';
import { getPrettyDateForTitle } from '@/foundation/format/dates';
import { shopDays } from '@/foundation/format/shopDays';
import type { Owner } from '@/foundation/session';
import { dizizov } from '@/foundation/texts/dizizov';
import { textsOf } from '@/foundation/texts/Localization';
import type { DizizovAccount, DizizovBankTransaction } from '@/models/finance/bankRecords';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { PeriodList } from '@/ui/archetypes/PeriodList';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import IconButton from '@/ui/controls/IconButton';
import { ChoiceChips } from '@/ui/lists/ChoiceChips';
import BankLineRow from './BankLineRow';
import { presentDizizovApiError } from './describeBank';

const texts = textsOf(dizizov);

/**
 * Days offered as chips. The default in noFilter has to be one of them, or no chip would match it.
 */
const RANGES = [7, 30, 90] as const;

interface Params {
  businessId: number;
  account: DizizovAccount;
}

/** What the bank says has come and gone, day by day. */
class DizizovActivityView extends PeriodList<DizizovBankTransaction, { days: number }, ScreenProps<Params>> {
  /**
   * Belongs to this instance, not to a range: after one automatic attempt, switching from 30 to 90
   * days doesn't start another.
   */
  private hasSynchronised = false;

  /**
   * The event is the one that the movement form dispatches after a change.
   */
  about() {
    return {
      name: 'DizizovActivityView',
      title: texts.dizizov_activity_title,
      testID: 'dizizov-activity',
      empty: texts.dizizov_activity_empty,
      icon: 'bank-outline',
      event: 'FINANCIAL_CHANGED',
    } as const;
  }

  protected override noFilter() {
    return { days: 30 };
  }
  protected override pageSize() {
    return 50;
  }

  /** A first answer without any line asks the bank once. */
  async page(_: Owner, from: number, limit: number) {
    const { businessId, account } = this.props.route.params!;
    const { days } = this.state.filter;
    const api = ConnectionManager.getInstance(BankingApi);
    // The argument is one less than the range, negated: 30 days give -29 and 7 days give -6.
    const { from: since, to: until } = shopDays(1 - days);
    const [dateFrom, dateTo] = [since, until].map(date => date.toISOString());
    // The API counts pages from 1, while the list counts lines from 0. With a limit of 50, an
    // offset of 0 is page 1 and an offset of 100 is page 3.
    const { data } = await api.getDizizovActivity(
      ...([businessId, account.localId, dateFrom, dateTo, Math.floor(from / limit) + 1, limit] as const),
    );
    // An empty answer further down just means the end of the list, so only an empty start goes on
    // to the bank.
    if (data.length || from || this.hasSynchronised) return data;
    // Set before the wait, so a second call in the meantime, or one after a failure, doesn't ask
    // the bank again.
    this.hasSynchronised = true;
    return (await api.syncDizizovActivity(businessId, account.localId, dateFrom, dateTo)).data;
  }

  /**
   * The lines in the answer are not used directly. Renewing the pages brings the list up to date
   * under the current filter.
   */
  private synchronise = () => {
    const { businessId, account } = this.props.route.params!;
    const now = new Date().toISOString();
    this.act(
      'DizizovActivityView/synchronise',
      () => ConnectionManager.getInstance(BankingApi).syncDizizovActivity(businessId, account.localId, now, now),
      () => this.pages.renew(),
    );
  };
  protected override presentFailure(failure: unknown) {
    this.dialogComponent.current?.present({ title: presentDizizovApiError(failure) });
  }

  protected override day({ transactionDate }: DizizovBankTransaction) {
    return getPrettyDateForTitle(transactionDate);
  }

  row(line: DizizovBankTransaction) {
    return new BankLineRow({ line, onPress: this.press });
  }

  /**
   * Nothing opens for null, as this list has no form for a new line. The account travels along
   * with the transaction.
   */
  open(transaction: DizizovBankTransaction | null) {
    if (!transaction) return;
    const { businessId, account } = this.props.route.params!;
    navigate(this.props.navigation, Screens.DIZIZOV_TRANSACTION_DETAIL, { businessId, account, transaction });
  }

  protected override buttons() {
    return (
      <IconButton
        icon="refresh"
        label={texts.dizizov_refresh}
        accent
        onPress={this.synchronise}
        testID="dizizov-activity-refresh"
      />
    );
  }

  protected override filters() {
    return (
      <ChoiceChips
        choices={RANGES.map(value => ({ value: value as number, text: `${value} ${texts.dizizov_days}` }))}
        value={this.state.filter.days}
        onChange={days => this.choose({ days })}
        testID="dizizov-activity-range"
      />
    );
  }
}

export default withAppearance(DizizovActivityView);

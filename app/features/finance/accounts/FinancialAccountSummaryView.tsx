/*
 * Shows one account with its balance curve above a paged list of movements, and lets people edit
 * it, close it or add a movement. The account from the route fills the page at once; loadAccount
 * then replaces it with the current one and adds the monthly balances. Movements come separately
 * through page, which takes the account id from state. A finance event renews both, since a new
 * movement changes the list as well as the balance. A closed account can no longer be closed or
 * given movements.
 */
import { View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { FinanceApi } from '@/api/finance';
import { EventManager, EventType } from '@/foundation/EventManager';
import { getPrettyDateForTitle } from '@/foundation/format/dates';
import { formatAmount, formatNumberAbbreviate } from '@/foundation/format/money';
import { inShop } from '@/foundation/format/shopDays';
import { error } from '@/foundation/logs/errors';
import { type Owner, session } from '@/foundation/session';
import { financial } from '@/foundation/texts/financial';
import { textsOf } from '@/foundation/texts/Localization';
import type { FinancialAccount, FinancialAccountSerialized } from '@/models/finance/FinancialAccount';
import type { FinancialMovement } from '@/models/finance/FinancialMovement';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import type { Action } from '@/ui/archetypes/ActionSheet';
import { PagedList } from '@/ui/archetypes/PagedList';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import CurveCard from '@/ui/charts/CurveCard';
import IconButton from '@/ui/controls/IconButton';
import { monthLabel } from '../months';
import { describeType } from './describeAccount';
import FinancialMovementComponent from './FinancialMovementComponent';

const texts = textsOf(financial);

type Month = { month: string; balance: number };
interface Extra {
  account: FinancialAccount;
  months: Month[];
}

const styles = () => ({ head: { paddingHorizontal: 24, paddingVertical: 16 } });

/** One account: what is there, how it came there month by month, and each movement. */
class FinancialAccountSummaryView extends PagedList<
  FinancialMovement,
  object,
  ScreenProps<{ accountSerialized: FinancialAccountSerialized }>,
  Extra
> {
  about() {
    return {
      name: 'FinancialAccountSummaryView',
      title: this.state?.account.name ?? '',
      testID: 'financial-account-summary',
      empty: texts.financial_movement_empty,
      icon: 'swap-vertical',
      add: texts.financial_movement_save,
      event: 'FINANCIAL_CHANGED',
      table: true,
    } as const;
  }

  protected override extra(): Extra {
    // The route must bring the account: its id is needed for the first page of movements, before
    // loadAccount has answered.
    return { account: this.props.route.params!.accountSerialized.deserialize(), months: [] };
  }
  protected override pageSize() {
    return 20;
  }
  protected override hasSearch() {
    return false;
  }
  protected override canAdd() {
    // Read from state, so adding ends as soon as a reload shows the account as closed.
    return !this.state.account.isClosed();
  }

  override componentDidMount() {
    super.componentDidMount();
    this.loadAccount();
  }
  protected override changed() {
    this.pages.renew();
    this.loadAccount();
  }

  /**
   * An arrow function, because it is handed on as the retry and has to keep its this.
   */
  private loadAccount = async () => {
    const { userId = null, businessId = null } = session().getOwner() ?? {};
    const api = ConnectionManager.getInstance(FinanceApi);
    const { id } = this.state.account;
    try {
      // The balance and the months are set together or not at all. If one request fails, the page
      // keeps what it had and offers to try again.
      const [accounts, months] = await Promise.all([
        api.listFinancialAccounts(userId, businessId),
        api.listFinancialAccountMonths(userId, businessId, id),
      ]);
      // The account is looked up in the full list, by number, as ids may be strings. If it isn't
      // there, the one already shown stays.
      const account = accounts.find(one => Number(one.id) === Number(id)) ?? this.state.account;
      this.setState({ account, months });
    } catch (failure) {
      error('FinancialAccountSummaryView/loadData', failure);
      this.offerRetry('FinancialAccountSummaryView/loadData', failure, this.loadAccount);
    }
  };

  page({ userId, businessId }: Owner, from: number, limit: number) {
    const api = ConnectionManager.getInstance(FinanceApi);
    return api.listFinancialTransactions(userId, businessId, this.state.account.id, from, limit);
  }

  protected override day({ transactionDate }: FinancialMovement) {
    // The moment is first moved to the shop's time, so that a movement late in the evening falls
    // under the shop's day and not the device's.
    return getPrettyDateForTitle(inShop(transactionDate));
  }

  row(line: FinancialMovement) {
    const { currency } = this.state.account;
    return new FinancialMovementComponent({
      ...{ line, currency, onPress: this.press, testID: 'financial-account-summary-movement' },
    });
  }

  open(line: FinancialMovement | null) {
    navigate(this.props.navigation, Screens.FINANCIAL_MOVEMENT_DETAIL, {
      accountSerialized: this.state.account.getSerialized(),
      ...(line && { lineSerialized: line.getSerialized() }),
    });
  }

  // What people do -------------------------------------------------------------------------------------------------------

  private edit = () =>
    navigate(this.props.navigation, Screens.FINANCIAL_ACCOUNT_DETAIL, {
      accountSerialized: this.state.account.getSerialized(),
    });

  private close = () => {
    const owner = session().getOwner();
    // Without an owner there is no one to close the account for, so nothing is sent.
    if (!owner) return;
    this.act(
      'FinancialAccountSummaryView/close',
      () =>
        ConnectionManager.getInstance(FinanceApi).closeFinancialAccount(
          owner.userId,
          owner.businessId,
          this.state.account.id,
        ),
      () => {
        // Told before leaving, so that the list behind this page learns of the change too.
        EventManager.getInstance().dispatchEvent(EventType.FINANCIAL_CHANGED);
        this.props.navigation.goBack();
      },
    );
  };

  /**
   * The menu leads here and not to close itself; the request is made once the question is answered
   * with the positive button.
   */
  private askToClose = () =>
    this.dialogComponent.current?.present({
      title: texts.financial_account_close_question,
      buttonPositiveTitle: texts.financial_account_close,
      buttonPositiveStyle: this.theme.background_destructive,
      buttonNegativeTitle: texts.word_cancel,
      buttonPositiveOnPress: this.close,
    });

  protected override menu(): Action[] {
    // A closed account has no actions left, and an empty menu says so.
    if (this.state.account.isClosed()) return [];
    const title = texts.financial_account_close;
    return [{ title, icon: 'archive-outline', destructive: true, onPress: this.askToClose }];
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  protected override buttons() {
    return (
      <IconButton
        icon="pencil-outline"
        label={texts.word_edit}
        accent
        onPress={this.edit}
        testID="financial-account-summary-edit"
      />
    );
  }

  protected override header() {
    const { account, months } = this.state;
    const { currency, balance, type } = account;
    // A curve needs two months. With fewer, the card is bare and 104 high instead of 260, leaving
    // the figure and the title. A month without a balance is drawn as 0.
    return (
      <View style={[this.styles.head, !this.wide && this.theme.tablet_center]}>
        <CurveCard
          figure={formatAmount(currency, balance)}
          title={`${describeType(type).text} · ${currency?.toUpperCase()}`}
          legend={[]}
          bare={months.length < 2}
          points={months.map(({ month, balance: value }) => ({ label: monthLabel(month), value: value ?? 0 }))}
          color={this.colors.primaryAccent}
          formatY={formatNumberAbbreviate}
          height={months.length < 2 ? 104 : 260}
          testID="financial-account-summary-balance"
        />
      </View>
    );
  }

  /**
   * An account without movements still has a balance to show, so the header is put above the empty
   * notice.
   */
  override renderNothing() {
    return (
      <>
        {this.header()}
        {super.renderNothing()}
      </>
    );
  }
}

export default withAppearance(FinancialAccountSummaryView, styles);

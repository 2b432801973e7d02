/*
 * Common ground of the payment lists: it reads pages, puts rows under their days and opens the
 * detail of a payment, while a subclass says through query what to ask for. Each page joins that
 * query with order and paging and goes through readPayments, which turns to the business or to the
 * user as orderScope tells. A subclass has to call loadDevices itself once it is mounted, since
 * the answer is put into state, where the subclass finds the devices to offer.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { DeviceProfileApi } from '@/api/deviceProfile';
import { TransactionsApi } from '@/api/transactions';
import TransactionCellComponent from '@/features/payments/TransactionCellComponent';
import { getPrettyDateForTitle } from '@/foundation/format/dates';
import { inShop } from '@/foundation/format/shopDays';
import { error } from '@/foundation/logs/errors';
import { hasManagerRights } from '@/foundation/permissions';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { paymentLists } from '@/foundation/texts/payments/paymentLists';
import type { User } from '@/models/accounts/User';
import type { Business } from '@/models/business/Business';
import type { DeviceProfile } from '@/models/devices/DeviceProfile';
import type { Json } from '@/models/Model';
import type { Transaction } from '@/models/payments/Transaction';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { orderScope } from '@/shell/session/orderScope';
import type { ListAbout } from '@/ui/archetypes/ListScreen';
import { PeriodList } from '@/ui/archetypes/PeriodList';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import AvatarComponent from '@/ui/parts/AvatarComponent';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';

const texts = textsOf(paymentLists);

const flat = { borderBottomWidth: 0 };

/** One page of payments: of the business, or of the person alone who may not see everybody's. */
export function readPayments(query: Json): Promise<Transaction[]> {
  // The scope is read anew at each call, so every page follows what orderScope answers at that
  // moment.
  const { userId, businessId } = orderScope();
  const client = ConnectionManager.getInstance(TransactionsApi);
  return businessId
    ? client.advancedSearchBusinessTransactions(businessId, query)
    : client.advancedSearchUserTransactions(userId, query);
}

/** Payments day by day within a period. */
export abstract class TransactionBoard<
  Filter extends object,
  Params extends object = object,
  Extra extends object = object,
> extends PeriodList<Transaction, Filter, ScreenProps<Params>, Extra & { devices: DeviceProfile[] }> {
  /** What the server is asked for, without the page. */
  protected abstract query(): Json;

  protected aboutPayments(name: string, title: string, testID: string): ListAbout {
    return {
      name,
      title,
      testID,
      empty: texts.payments_none,
      emptyText: texts.payments_none_text,
      icon: 'format-list-text',
      event: 'ORDER_CHANGED',
      table: true,
    };
  }

  protected override extra() {
    // Starts as an empty list, so that subclasses can read its length before loadDevices has
    // answered. A subclass with further state has to spread super.extra() into its own, or devices
    // would be missing.
    return { devices: [] as DeviceProfile[] } as Extra & { devices: DeviceProfile[] };
  }

  /** Without a list of devices, none is offered. */
  protected loadDevices() {
    // Devices are listed by business, so a person alone sends no request. A failure is only
    // logged: the devices stay as they were and the payments are not affected.
    const { businessId } = orderScope();
    if (!businessId) return;
    ConnectionManager.getInstance(DeviceProfileApi)
      .listBusinessDevices(businessId)
      .then(devices => this.setState({ devices } as never))
      .catch(failure => error(`${this.about().name}/loadDevices`, failure));
  }

  page(_owner: Owner, from: number, limit: number) {
    // The order of the spread matters: a query may replace orderField, but from and limit come
    // last and cannot be overridden by it.
    return readPayments({ orderField: 'created_at', ...this.query(), from, limit });
  }

  /** Whose payments these are. */
  protected get account(): User | Business | null {
    // The business goes before the user. With neither the result is null, and buttons then shows
    // nothing.
    const application = ApplicationManager.getInstance();
    return application.getBusiness() ?? application.getUser();
  }

  /** Managers look at several accounts, and see here which one it is. */
  protected override buttons() {
    const { account } = this;
    if (!account || !hasManagerRights(ApplicationManager.getInstance().resolveEntity()?.role)) return null;
    return <AvatarComponent size={35} source={account.getImage()} initials={account.getInitials()} />;
  }

  protected override day({ createdAt }: Transaction) {
    // The creation time is moved to the shop's clock first, so a payment made just after midnight
    // there counts to the shop's new day, wherever the phone is.
    return getPrettyDateForTitle(inShop(createdAt));
  }

  row(transaction: Transaction) {
    const testID = `${this.about().testID}-payment`;
    return new TransactionCellComponent({ transaction, underDay: true, onPress: this.press, style: flat, testID });
  }

  open(transaction: Transaction | null) {
    // Null is accepted and opens nothing.
    if (!transaction) return;
    navigate(this.props.navigation, Screens.TRANSACTION_DETAIL, { transactionSerialized: transaction.getSerialized() });
  }

  override renderNothing() {
    // The way to clear is offered only when a search is active; without one there is nothing to
    // clear, and the usual empty message stands.
    if (!Object.keys(this.state.advanced).length) return super.renderNothing();
    return (
      <InfoCardComponent
        icon="format-list-text"
        title={texts.word_no_results}
        secondaryButtonTitle={texts.word_clear}
        onSecondaryPress={() => this.clear()}
      />
    );
  }
}

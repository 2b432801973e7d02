/*
 * Lists the fiscal records that need attention, page by page, and takes a tap on a row to the
 * order or invoice behind it. Its `page` also settles whether the shop is registered, and `about`
 * and `canAdd` read that flag to switch between the ordinary empty list and an invitation to
 * register. Changes to orders or invoices reload the list, as does coming back to the screen while
 * the shop is unregistered.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { FiscalApi } from '@/api/fiscal';
import { FiscalRecordsApi } from '@/api/fiscalRecords';
import { formatOrderDateWithHour } from '@/foundation/format/dates';
import { inShop } from '@/foundation/format/shopDays';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { refused } from '@/foundation/texts/refused';
import type { VerifactuRecord } from '@/models/fiscal/VerifactuRecord';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { PagedList } from '@/ui/archetypes/PagedList';
import { withAppearance } from '@/ui/base/BaseComponent';
import AmountRow from '@/ui/lists/AmountRow';

const texts = textsOf(refused);

/** Sales and invoices that the tax office has refused, until somebody has put them right. */
class RefusedRecordsView extends PagedList<VerifactuRecord> {
  /**
   * Starts as true so that the invitation to register does not show before `page` has an answer,
   * and so that a focus before then starts no second load.
   */
  private isRegistered = true;

  about() {
    const { isRegistered } = this;
    return {
      name: 'RefusedRecordsView',
      title: texts.refused_title,
      testID: 'refused-records',
      empty: isRegistered ? texts.refused_empty : texts.refused_unregistered,
      emptyText: isRegistered ? texts.refused_empty_text : texts.refused_unregistered_text,
      add: isRegistered ? undefined : texts.refused_registration,
      icon: isRegistered ? 'check-decagram-outline' : 'shield-alert-outline',
      event: 'ORDER_CHANGED',
    } as const;
  }

  override componentDidMount() {
    super.componentDidMount();
    this.listen('INVOICE_CHANGED', () => this.changed());
    // Somebody comes back from the registration.
    this.releases.add(this.props.navigation.addListener('focus', () => this.isRegistered || this.changed()));
  }

  /** A shop that is not registered can do so from here. */
  protected override canAdd() {
    return !this.isRegistered;
  }
  protected override hasSearch() {
    return false;
  }

  /**
   * The status is asked for only when the very first page is empty. With `from` 0 and 3 records
   * the sum is 3, and with `from` 20 and none it is 20, so both skip the second request.
   */
  async page({ userId, businessId }: Owner, from: number, limit: number) {
    const api = ConnectionManager.getInstance(FiscalApi, FiscalRecordsApi);
    const records = await api.retrieveVerifactuAttentionRecords(userId, businessId, from, limit);
    // Where nothing was sent, nothing was taken either.
    this.isRegistered = from + records.length > 0 || !!(await api.retrieveVerifactuStatus(userId, businessId)).enabled;
    return records;
  }

  /** What was put right is here no longer. */
  protected override changed() {
    this.pages.load('refresh');
  }

  row(record: VerifactuRecord) {
    const { id, invoiceNumber, issueDate, attempts } = record;
    return new AmountRow({
      id,
      icon: 'alert-outline',
      name: [invoiceNumber, formatOrderDateWithHour(inShop(issueDate))].filter(Boolean).join(' · '),
      text: attempts.at(-1)?.errorMessage ?? '',
      onPress: () => this.open(record),
      testID: 'refused-records-row',
    });
  }

  /**
   * Null stands for no record and leads to the registration. An order takes precedence over an
   * invoice, and a record with neither opens nothing.
   */
  open(record: VerifactuRecord | null) {
    const { orderId, invoiceId } = record ?? {};
    const { navigation } = this.props;
    if (!record) return navigate(navigation, Screens.TAX_REGISTRATION, {});
    if (orderId) navigate(navigation, Screens.ORDER_DETAIL, { orderId });
    else if (invoiceId) navigate(navigation, Screens.INVOICE_DETAIL, { invoiceId });
  }
}

export default withAppearance(RefusedRecordsView);

import { ConnectionManager } from '@/api/ConnectionManager';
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
  about() {
    return {
      name: 'RefusedRecordsView',
      title: texts.refused_title,
      testID: 'refused-records',
      empty: texts.refused_empty,
      emptyText: texts.refused_empty_text,
      icon: 'check-decagram-outline',
      event: 'ORDER_CHANGED',
    } as const;
  }

  override componentDidMount() {
    super.componentDidMount();
    this.listen('INVOICE_CHANGED', () => this.changed());
  }

  protected override canAdd() {
    return false;
  }
  protected override hasSearch() {
    return false;
  }

  page({ userId, businessId }: Owner, from: number, limit: number) {
    return ConnectionManager.getInstance(FiscalRecordsApi).retrieveVerifactuAttentionRecords(
      userId,
      businessId,
      from,
      limit,
    );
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

  open(record: VerifactuRecord | null) {
    const { orderId, invoiceId } = record ?? {};
    const { navigation } = this.props;
    if (orderId) navigate(navigation, Screens.ORDER_DETAIL, { orderId });
    else if (invoiceId) navigate(navigation, Screens.INVOICE_DETAIL, { invoiceId });
  }
}

export default withAppearance(RefusedRecordsView);

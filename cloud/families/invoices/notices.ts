import { formatAmount } from '@/foundation/format/money';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { notice } from '@/foundation/texts/notifications/notice';
import { MessageType } from '@/models/notifications/Message';
import { managersOf, notify } from '../../rest/notices';
import { ownerFields, type Records, type Row } from '../../rest/records';

const texts = textsOf(notice);

/**
 * Goods came back that their customer has paid for on an invoice, and whoever took them gives her no money for them; or her
 * card was charged when nothing was owed any more.
 */
export function tellOfOverpaid(
  records: Records,
  invoice: Row,
  reason: 'notice_invoice_overpaid_text' | 'notice_invoice_late_text' = 'notice_invoice_overpaid_text',
) {
  const { id, sequence, overpaid, currency, requestCustomerId } = invoice;
  const owner = records.ownerOf(id)!;
  notify(records, null, managersOf(records, owner), {
    type: MessageType.INVOICE,
    entityId: id,
    businessId: ownerFields(owner).businessId,
    words: () => ({
      title: fillText(texts.notice_invoice_overpaid, { amount: formatAmount(currency, overpaid), number: sequence }),
      content: fillText(texts[reason], {
        name: records.get('customers', requestCustomerId)?.fullName ?? '',
      }),
    }),
  });
}

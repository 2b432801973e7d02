import { formatAmount } from '@/foundation/format/money';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { notice } from '@/foundation/texts/notifications/notice';
import { MessageType } from '@/models/notifications/Message';
import { managersOf, type Notice, notify } from '../../rest/notices';
import { ownerFields, type Records, type Row } from '../../rest/records';

const texts = textsOf(notice);

const nameOf = (records: Records, { requestCustomerId }: Row) =>
  records.get('customers', requestCustomerId)?.fullName ?? '';

function tellManagers(records: Records, { id }: Row, words: Notice['words']) {
  const owner = records.ownerOf(id)!;
  const { businessId } = ownerFields(owner);
  notify(records, null, managersOf(records, owner), { type: MessageType.INVOICE, entityId: id, businessId, words });
}

/** An invoice that nobody has asked for lies there until somebody sends it. */
export function tellOfIssued(records: Records, invoice: Row) {
  const { sequence, total, currency } = invoice;
  tellManagers(records, invoice, () => ({
    title: fillText(texts.notice_invoice_issued, {
      number: sequence,
      name: nameOf(records, invoice),
      amount: formatAmount(currency, total),
    }),
    content: texts.notice_invoice_issued_text,
  }));
}

/**
 * Goods came back that their customer has paid for on an invoice, and whoever took them gives her no money for them; or her
 * card was charged when nothing was owed any more.
 */
export function tellOfOverpaid(
  records: Records,
  invoice: Row,
  reason: 'notice_invoice_overpaid_text' | 'notice_invoice_late_text' = 'notice_invoice_overpaid_text',
) {
  const { sequence, overpaid, currency } = invoice;
  tellManagers(records, invoice, () => ({
    title: fillText(texts.notice_invoice_overpaid, { amount: formatAmount(currency, overpaid), number: sequence }),
    content: fillText(texts[reason], { name: nameOf(records, invoice) }),
  }));
}

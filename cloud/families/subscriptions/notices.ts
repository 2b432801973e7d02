import { formatAmount } from '@/foundation/format/money';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { notice } from '@/foundation/texts/notifications/notice';
import { MessageType } from '@/models/notifications/Message';
import { managersOf, notify } from '../../rest/notices';
import { ownerFields, type Records, type Row } from '../../rest/records';
import { dueAmount } from './members';

const texts = textsOf(notice);

/** Her card was refused, and is not tried again by itself. Managers hear of those who have no account of their own. */
export function tellOfRefusedCard(records: Records, member: Row) {
  const { id, userId, requestCustomerId, subscriptionId, currency } = member;
  const owner = records.ownerOf(id)!;
  const { businessId } = ownerFields(owner);
  notify(records, null, userId ? [userId] : managersOf(records, owner), {
    type: MessageType.PAYMENT_COLLECTION,
    // Only the team has a page of the member.
    entityId: userId ? null : id,
    businessId: userId ? null : businessId,
    words: () => ({
      title: fillText(texts.notice_fee_refused, { plan: records.get('subscriptions', subscriptionId)?.name ?? '' }),
      content: [
        userId
          ? records.get('businesses', businessId ?? 0)?.name
          : records.get('customers', requestCustomerId)?.fullName,
        fillText(texts.notice_fee_refused_text, { amount: formatAmount(currency, dueAmount(member)) }),
      ]
        .filter(Boolean)
        .join(' · '),
    }),
  });
}

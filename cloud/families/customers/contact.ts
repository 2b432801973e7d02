import { Refusal } from '../../http';
import type { Row } from '../../rest/records';

/** Where a customer of the shop gets a message: on her telephone, or by mail. */
export function contactOf({ phoneNumber: phone, email }: Row, channel: unknown): string {
  const to = channel === 'sms' ? phone?.digits && `+${phone.country?.phoneCode ?? ''}${phone.digits}` : email;
  if (!to) throw new Refusal(400, 'customer/no_address', 'This customer cannot be reached in that way');
  return to;
}

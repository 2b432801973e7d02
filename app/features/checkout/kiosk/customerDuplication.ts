/*
 * Turns a failure to create a customer into the sentence shown to the user, or passes on its own
 * message when it carries no duplication.
 */
import { customer } from '@/foundation/texts/customer';
import { fillText, textsOf } from '@/foundation/texts/Localization';

const texts = textsOf(customer);

const fieldLabels = (): Record<string, string> => ({
  taxId: texts.customer_duplicated_field_tax_id,
  email: texts.customer_duplicated_field_email,
  phone: texts.customer_duplicated_field_phone,
});

/** Says which customer is there already, and by what she was recognised. */
export function buildCustomerDuplicationUserMessage(failure: {
  message: string;
  details?: Record<string, any> | null;
}) {
  const duplication = failure.details?.customerDuplication;
  if (!duplication) return failure.message;
  const { field, existingCustomerName } = duplication;
  // An unlisted field appears under its raw key; a missing or blank name becomes the text for an
  // unknown customer.
  return fillText(texts.customer_duplicated_alert_body, {
    field: fieldLabels()[field] ?? field,
    name: existingCustomerName?.trim() || texts.customer_duplicated_unknown_customer,
  });
}

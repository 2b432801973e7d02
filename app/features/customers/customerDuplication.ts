import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { hasReference, type ServerError } from '@/foundation/logs/ServerError';
import { customer } from '@/foundation/texts/customers/customer';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { Customer } from '@/models/customers/Customer';
import type { DialogOptions } from '@/ui/dialogs/DialogComponent';

const texts = textsOf(customer);

const fieldLabels = (): Record<string, string> => ({
  taxId: texts.customer_duplicated_field_tax_id,
  email: texts.customer_duplicated_field_email,
  phone: texts.customer_duplicated_field_phone,
});

const isDuplicate = (failure: unknown): failure is ServerError =>
  hasReference(failure, ErrorReferences.CUSTOMER_DUPLICATED);

/** Whom a refused customer resembles, where that is known. */
export const resolveExistingDuplicatedCustomer = (failure: unknown): Customer | null => {
  const existing = isDuplicate(failure) && failure.details?.customerDuplication?.existingCustomer;
  return existing ? new Customer().deserialize(existing) : null;
};

/** Says which customer is there already, and by what she was recognised. */
function buildCustomerDuplicationUserMessage({ message, details }: ServerError, nameOf: (name: string) => string) {
  const duplication = details?.customerDuplication;
  if (!duplication) return message;
  const { field, existingCustomerName } = duplication;
  return fillText(texts.customer_duplicated_alert_body, {
    field: fieldLabels()[field] ?? field,
    name: nameOf(existingCustomerName?.trim() ?? '') || texts.customer_duplicated_unknown_customer,
  });
}

/**
 * The question whether a customer is to be saved who resembles another; null when the failure is none of that kind.
 * `nameOf` says how much of the other's name may be read.
 */
export const askAboutDuplicate = (
  failure: unknown,
  saveAnyway: () => void,
  { isNew = true, nameOf = (name: string) => name } = {},
): DialogOptions | null =>
  isDuplicate(failure)
    ? {
        title: `${texts.customer_duplicated_alert_title}\n\n${buildCustomerDuplicationUserMessage(failure, nameOf)}`,
        buttonPositiveTitle: isNew ? texts.customer_duplicated_create_anyway : texts.customer_duplicated_save_anyway,
        buttonPositiveOnPress: saveAnyway,
        buttonNegativeTitle: texts.word_cancel,
      }
    : null;

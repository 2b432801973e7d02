import { business } from '@/foundation/texts/businesses/business';
import { UserTaxIdType } from '@/models/accounts/UserDetail';
import { TaxReceiptType } from '@/models/fiscal/values';
import { dgii } from '../texts/dgii';
import { document } from '../texts/document';
import { tax } from '../texts/tax';
import { captionsOf, type Value } from './displayAttributes';

const { captions, texts } = captionsOf(business, dgii, document, tax);

/** The key is the member's name: DO_01 has `tax_receipt_do_01`. */
export const getTaxReceiptAttributes = (type?: Value) => {
  const [member] = Object.entries(TaxReceiptType).find(([, value]) => value === type) ?? [''];
  return { text: texts.getString(`tax_receipt_${member.toLowerCase()}`) ?? '' };
};

const identityDocument = captions(() => ({
  [UserTaxIdType.GOVERNMENT_ID]: 'document_type_id',
  [UserTaxIdType.DRIVER_LICENSE]: 'document_type_license',
  [UserTaxIdType.PASSPORT]: 'document_type_passport',
}));
export const getUserTaxIdTypeAttributes = (type: Value) => ({ text: identityDocument(type) });

const taxIdCaption = captions(
  () => ({ do: 'business_tax_rnc', us: 'business_tax_ein', es: 'business_tax_nif' }),
  'business_registration_number',
);
const taxIdHint = captions(
  () => ({
    do: 'business_tax_rnc_placeholder',
    us: 'business_tax_ein_placeholder',
    es: 'business_tax_nif_placeholder',
  }),
  'business_registration_number_placeholder',
);
/** How the form of a business asks for its tax number, which each country names in its own way. */
export const getBusinessTaxIdField = (country: Value) => {
  const code = country?.toLowerCase();
  const name = taxIdCaption(code);
  return { name, label: `${name} (${texts.word_optional})`, placeholder: taxIdHint(code) };
};

/** The tax office answers in words of its own, in two languages: the first pattern that fits counts. */
const dgiiStatuses = [
  [/^pending$/, 'dgii_status_pending'],
  [/^sending$/, 'dgii_status_sending'],
  [/^(signed|firmado)$/, 'dgii_status_signed'],
  [/proceso/, 'dgii_status_in_process'],
  [/condicional/, 'dgii_status_accepted_conditional'],
  [/^rejected$|rechaz/, 'dgii_status_rejected'],
  [/^accepted$|acept/, 'dgii_status_accepted'],
] as const;

/** What became of a Dominican electronic receipt. */
export const getDgiiStatusText = (status: Value): string => {
  const given = (status ?? '').trim().toLowerCase();
  const [, key] = dgiiStatuses.find(([pattern]) => pattern.test(given)) ?? [];
  if (!status || !given) return '-';
  return key ? texts[key] : status;
};

import { inWords } from '@/foundation/logs/inWords';
import { textsOf } from '@/foundation/texts/Localization';
import { ncf } from '@/foundation/texts/ncf';

const texts = textsOf(ncf);

const reasons = {
  'tax_office/not_connected': () => texts.ncf_refused_office,
  'tax_receipt/no_number': () => texts.ncf_refused_number,
  'tax_receipt/no_certificate': () => texts.ncf_refused_certificate,
  'tax_receipt/of_orders': () => texts.ncf_refused_orders,
};

/** What is asked of the Dominican tax office, or of the numbers that it has granted. */
export const explained = <Answer>(asked: Promise<Answer>) => inWords(asked, reasons);

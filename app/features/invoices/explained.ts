import { inWords } from '@/foundation/logs/inWords';
import { invoice } from '@/foundation/texts/invoice';
import { textsOf } from '@/foundation/texts/Localization';
import { quotation } from '@/foundation/texts/quotation';

const texts = textsOf(invoice, quotation);

const reasons = {
  'invoice/not_editable': () => texts.invoice_refused_closed,
  'invoice/not_payable': () => texts.invoice_payment_not_payable,
  'payment/amount_exceeds_due': () => texts.invoice_refused_too_much,
  'invoice/item_discount': () => texts.invoice_refused_item_discount,
  'invoice/order_billed': () => texts.invoice_refused_billed,
  'invoice/nothing_open': () => texts.invoice_refused_billed,
  'quotation/not_open': () => texts.quotation_refused,
  'quotation/closed': () => texts.quotation_refused,
};

/** What is asked of an invoice or an offer that a colleague may have changed, paid or called off meanwhile. */
export const explained = <Answer>(asked: Promise<Answer>) => inWords(asked, reasons);

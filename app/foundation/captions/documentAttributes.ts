/*
 * Gives invoices, quotations and expenses the captions, colours and icons of their statuses and
 * types, and names payment processors and reports. Most lookups go through tables whose fallback
 * row answers for null and for values without a row, so callers need no check of their own. Where
 * a caption can't be listed in a table, its key is built from the value and the table supplies
 * just colour and icon.
 */
import {
  ExpensePaymentStatus,
  ExpensePaymentType,
  ExpenseStatus,
  ExpenseType,
  InvoiceStatus,
  InvoiceType,
  QuotationStatus,
} from '@/models/documents/values';
import { ProcessorProvider } from '@/models/payments/ProcessorMerchant';
import { capitalize } from '../format/names';
import { expense } from '../texts/expense';
import { invoice } from '../texts/invoice';
import { processor } from '../texts/processor';
import { quotation } from '../texts/quotation';
import { report } from '../texts/report';
import { captionsOf, type Value } from './displayAttributes';

/**
 * Rows may use the caption keys of these families, so a key from another family needs that family
 * added here.
 */
const { attributes, describe, texts } = captionsOf(expense, invoice, processor, quotation, report);

// Invoices and quotations ---------------------------------------------------------------------------------------------

const openInvoice = ['invoice_status_open', 'aux06', 'file-document-outline'] as const;
/**
 * Open is the fallback: a draft, paid, void or canceled invoice has its own look, and any other
 * value, null included, shows as open.
 */
export const getInvoiceStatusAttributes = attributes(
  () => ({
    [InvoiceStatus.DRAFT]: ['invoice_status_draft', 'aux05', 'file-edit-outline'],
    [InvoiceStatus.PAID]: ['invoice_status_paid', 'positiveDark', 'check'],
    [InvoiceStatus.VOID]: ['invoice_status_void', 'aux07', 'close'],
    [InvoiceStatus.CANCELED]: ['invoice_status_canceled', 'aux07', 'close'],
  }),
  openInvoice,
);

/**
 * A type without a row looks like a quick invoice.
 */
const invoiceTypeAttributes = attributes(
  () => ({
    [InvoiceType.BALANCE_RENEWAL]: ['invoice_type_balance_renewal', 'indigo', 'autorenew', 'textOnDark'],
    [InvoiceType.ON_DEMAND]: ['invoice_type_on_demand', 'launcherCyan', 'file-plus-outline', 'textOnDark'],
  }),
  ['invoice_type_quick', 'amber', 'flash-outline', 'textOnDark'],
);
/**
 * Null and undefined stand for no filter and read as all types. An empty string isn't null, so it
 * goes on to the table and comes out as a quick invoice.
 */
export const getInvoiceTypeFilterAttributes = (type?: Value) =>
  type == null
    ? describe(['invoice_type_all', 'primaryContent', 'format-list-bulleted-type', 'primaryText'])
    : invoiceTypeAttributes(type);

/**
 * Quotations have no paid or void row, so such a value would show as open.
 */
export const getQuotationStatusAttributes = attributes(
  () => ({
    [QuotationStatus.DRAFT]: ['quotation_status_draft', 'aux05', 'file-edit-outline'],
    [QuotationStatus.CONVERTED]: ['quotation_status_converted', 'positiveDark', 'check'],
    [QuotationStatus.CANCELED]: ['quotation_status_canceled', 'aux07', 'close'],
  }),
  ['quotation_status_open', 'aux06', 'file-document-edit-outline'],
);

// Expenses ------------------------------------------------------------------------------------------------------------

export const getExpenseStatusAttributes = attributes(
  () => ({
    [ExpenseStatus.DRAFT]: ['expense_status_draft', 'aux05', 'file-edit-outline'],
    [ExpenseStatus.PAID]: ['expense_status_paid', 'positiveDark', 'check'],
    [ExpenseStatus.VOID]: ['expense_status_void', 'aux07', 'close'],
    [ExpenseStatus.CANCELED]: ['expense_status_canceled', 'aux07', 'close'],
  }),
  ['expense_status_open', 'aux06', 'file-document-outline'],
);

/**
 * Payment progress is kept apart from the status of the expense; what is neither partial nor
 * completed shows as pending.
 */
export const getExpensePaymentStatusAttributes = attributes(
  () => ({
    [ExpensePaymentStatus.PARTIAL]: ['expense_payment_status_partial', 'amber', 'credit-card-outline'],
    [ExpensePaymentStatus.COMPLETED]: ['expense_payment_status_completed', 'positiveDark', 'check'],
  }),
  ['expense_payment_status_pending', 'aux03', 'credit-card-clock-outline'],
);

/**
 * The fallback has no caption on purpose: its empty text tells getExpensePaymentTypeAttributes
 * that the type is not listed.
 */
const paymentTypeAttributes = attributes(
  () => ({
    [ExpensePaymentType.CASH]: ['expense_payment_cash', 'aux07', 'cash'],
    [ExpensePaymentType.BANK_TRANSFER]: ['expense_payment_transfer', 'aux09', 'bank'],
    [ExpensePaymentType.CARD]: ['expense_payment_card', 'aux06', 'credit-card'],
  }),
  [null, 'aux07', 'cash'],
);
/** A type of a newer server shows its own name. */
export const getExpensePaymentTypeAttributes = (type: Value) => {
  // A listed type keeps its caption. For an unlisted "voucher" the text is empty, so "voucher"
  // itself is shown with the cash icon; null ends as the empty text.
  const known = paymentTypeAttributes(type);
  return { ...known, text: known.text || (type ?? '') };
};

/**
 * Captions are null here because getExpenseTypeAttributes sets the text itself. A new type needs a
 * row for its look and a text under its key.
 */
const expenseTypeAttributes = attributes(
  () => ({
    [ExpenseType.RENT]: [null, 'indigo', 'home-city-outline'],
    [ExpenseType.UTILITIES]: [null, 'amber', 'flash-outline'],
    [ExpenseType.PAYROLL]: [null, 'positiveDark', 'account-cash-outline'],
    [ExpenseType.SUPPLIES]: [null, 'aux06', 'package-variant-closed'],
    [ExpenseType.REPAIRS]: [null, 'aux05', 'wrench-outline'],
    [ExpenseType.MARKETING]: [null, 'aux07', 'bullhorn-outline'],
    [ExpenseType.FEES]: [null, 'aux08', 'file-percent-outline'],
    [ExpenseType.FIXED_ASSETS]: [null, 'aux04', 'office-building-cog-outline'],
    [ExpenseType.FINANCIAL]: [null, 'aux09', 'bank-outline'],
    [ExpenseType.EXTRAORDINARY]: [null, 'aux03', 'alert-decagram-outline'],
    [ExpenseType.COST_OF_SALES]: [null, 'aux06', 'cash-register'],
    [ExpenseType.ASSET_ACQUISITIONS]: [null, 'aux05', 'package-variant-plus'],
    [ExpenseType.INSURANCE]: [null, 'positiveDark', 'shield-check-outline'],
  }),
  [null, 'primaryContent', 'dots-horizontal'],
);
/** The key of the caption holds the type as it is, hyphens included. */
export const getExpenseTypeAttributes = (given: Value) => {
  // A missing type counts as OTHER, which has no row and so takes the fallback look with the dots.
  const type = given ?? ExpenseType.OTHER;
  // Describing a row with just a text colour resolves that colour in the palette of this moment.
  const { textColor } = describe([null, null, null, type === ExpenseType.OTHER ? 'primaryText' : 'textOnDark']);
  // Text and textColor come after the spread, since the table leaves both empty. A type without a
  // text shows its raw value.
  return { ...expenseTypeAttributes(type), text: texts.getString(`expense_type_${type}`) ?? type, textColor };
};

// Names ---------------------------------------------------------------------------------------------------------------

export const getPrettyProcessorProvider = (provider: Value) => {
  // The key is built just for listed providers; null, an unlisted provider or a missing text gives
  // the empty text.
  const known = Object.values(ProcessorProvider) as string[];
  return (provider && known.includes(provider) && texts.getString(`processor_${provider}`)) || '';
};

/** Title of a generated report or document; one without a name of its own is called by its kind. */
export const getPrettyReportName = (type: Value) =>
  texts.getString(`report_name_${(type ?? '').replaceAll('-', '_')}`) ?? capitalize((type ?? '').replaceAll('-', ' '));

/*
 * Gathers what shapes a sale: the sale itself, fulfillment, taxes, tips, card prices, credit,
 * receipts and numbering. The section asks for `professional_mode` and `administrator`, and some
 * rows add a country, a kind of business or a feature. For the sale and tips rows, the titles
 * inside come from functions of those features, handed over here without being called, so their
 * lists are kept there and not repeated.
 */
import { saleSwitchTitles } from '@/features/sale/settings/saleSwitches';
import { tipSwitchTitles } from '@/features/tips/tipSwitches';
import { cardPrices } from '@/foundation/texts/cardPrices';
import { credit } from '@/foundation/texts/credit';
import { fulfillment } from '@/foundation/texts/fulfillment';
import { ncf } from '@/foundation/texts/ncf';
import { printerSettings } from '@/foundation/texts/printers/printerSettings';
import { refused } from '@/foundation/texts/refused';
import { revenueCenters } from '@/foundation/texts/revenueCenters';
import { saleSettings } from '@/foundation/texts/sales/saleSettings';
import { sequence } from '@/foundation/texts/sequence';
import { tax } from '@/foundation/texts/tax';
import { tipping } from '@/foundation/texts/tips/tipping';
import { Screens } from '@/shell/navigation/Screens';
import { optionsWith, screen, section } from '../setting';

/**
 * The families widen the set of keys that `option` accepts. A row that uses a key from a new
 * family does not compile until that family is added here, and its texts then reach all rows of
 * the section through the shared `texts`.
 */
const option = optionsWith(
  cardPrices,
  credit,
  fulfillment,
  ncf,
  printerSettings,
  refused,
  revenueCenters,
  saleSettings,
  sequence,
  tax,
  tipping,
);

/**
 * Country rows depend on one condition each: `dominican_republic` brings `tax_receipts`, `spain`
 * brings `tax_registration` and `tax_refused`, and elsewhere only the plain `taxes` row is left of
 * the four. Order numbers need `order_sequence_enabled`, but `invoicing` does not, so invoice and
 * quotation numbers stay within reach when order numbers are off.
 */
export const salesSection = section(
  'sales',
  'settings_sales',
  'handshake-outline',
  ['professional_mode', 'administrator'],
  option('sale', 'sale_settings', 'point-of-sale', screen(Screens.POS_SETTINGS), {
    subtitleKey: 'settings_sale_subtitle',
    inside: saleSwitchTitles,
  }),
  option(
    'fulfillment_delivery_settings',
    'fulfillment_settings',
    'truck-delivery-outline',
    screen(Screens.FULFILLMENT_DELIVERY_SETTINGS),
    {
      subtitleKey: 'fulfillment_settings_subtitle',
      wordsKey: 'fulfillment_settings_words',
      // Delivery has no row of its own in this section, so its title is listed here to lead to
      // fulfillment.
      inside: () => ['fulfillment_settings_on', 'fulfillment_settings_ask', 'fulfillment_settings_delivery'],
    },
  ),
  option('taxes', 'tax_taxes', 'percent-outline', screen(Screens.TAX_SETTINGS), {
    subtitleKey: 'settings_taxes_subtitle',
    wordsKey: 'settings_taxes_words',
    // Whether prices include tax is set on the tax page, so that title leads here and not to the
    // sale row.
    inside: () => ['tax_management_title', 'tax_sale_included'],
  }),
  option('tax_receipts', 'ncf_title', 'file-certificate-outline', screen(Screens.TAX_RECEIPT_SETTINGS), {
    subtitleKey: 'ncf_subtitle',
    conditions: ['dominican_republic'],
    wordsKey: 'ncf_words',
  }),
  option('tax_registration', 'refused_registration', 'shield-check-outline', screen(Screens.TAX_REGISTRATION), {
    subtitleKey: 'refused_registration_subtitle',
    conditions: ['spain'],
    wordsKey: 'refused_registration_words',
  }),
  option('tax_refused', 'refused_title', 'file-alert-outline', screen(Screens.TAX_RECORDS_REFUSED), {
    subtitleKey: 'refused_subtitle',
    conditions: ['spain'],
    wordsKey: 'refused_words',
  }),
  option('tips', 'tip_settings', 'hand-coin-outline', screen(Screens.TIP_SETTINGS), {
    subtitleKey: 'tip_settings_subtitle',
    inside: tipSwitchTitles,
  }),
  option('cash_discount', 'word_cash_discount', 'cash', screen(Screens.CASH_DISCOUNT_SETTINGS), {
    subtitleKey: 'card_prices_discount_subtitle',
    // The included price and the rate are listed for the cash discount alone; the surcharge row
    // below has no `inside` and is found by its title and subtitle.
    inside: () => ['card_prices_discount_on', 'card_prices_included', 'card_prices_rate'],
  }),
  option('surcharge', 'word_surcharge', 'credit-card-plus-outline', screen(Screens.SURCHARGE_SETTINGS), {
    subtitleKey: 'card_prices_surcharge_subtitle',
  }),
  option('credit_terms', 'credit_profiles_title', 'credit-card-clock-outline', screen(Screens.CREDIT_PROFILE_LIST), {
    subtitleKey: 'credit_profiles_subtitle',
    wordsKey: 'credit_profiles_words',
  }),
  option('receipt', 'printer_receipt_upload_title', 'image-outline', screen(Screens.PRINTER_RECEIPT_UPLOAD), {
    subtitleKey: 'settings_receipt_subtitle',
  }),
  option('numbering', 'sequence_orders', 'numeric', screen(Screens.ORDER_SEQUENCE_SETTINGS), {
    subtitleKey: 'settings_numbering_subtitle',
    conditions: ['order_sequence_enabled'],
    wordsKey: 'settings_numbering_words',
  }),
  option('invoicing', 'sequence_invoicing', 'file-document-outline', screen(Screens.INVOICE_SETTINGS), {
    subtitleKey: 'sequence_numbers',
    // One page numbers both kinds of document, so a search for either invoices or quotations ends
    // at this row.
    inside: () => ['sequence_invoices', 'sequence_quotations'],
  }),
  option('revenue_centers', 'revenue_center_title', 'store-outline', screen(Screens.REVENUE_CENTER_MANAGER), {
    subtitleKey: 'revenue_center_subtitle',
    conditions: ['business_entity'],
  }),
);

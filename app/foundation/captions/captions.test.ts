/*
 * Checks the caption lookups together: which text, colour and icon a value gets, what stands in
 * for a value nobody listed, and whether texts exist for keys that are put together at run time.
 * Language and palette are shared state that the lookups read when called, so tests set them
 * before asking, and both go back to English and dark afterwards. Expectations written with a text
 * key check the choice of the text; those written out check its English wording too.
 */
import { batch } from '@/foundation/texts/batches/batch';
import { order } from '@/foundation/texts/orders/order';
import { transaction } from '@/foundation/texts/transactions/transaction';
import { Allergen } from '@/models/catalog/Allergen';
import { ItemUnits } from '@/models/catalog/ItemUnits';
import { PrinterSize } from '@/models/devices/Printer';
import { ExpenseType } from '@/models/documents/values';
import { TaxReceiptType } from '@/models/fiscal/values';
import { SOURCE_ENTITY_POS_FILTER, SourceEntity, UberEatsDenyReasonType } from '@/models/orders/Order';
import { ProcessorProvider } from '@/models/payments/ProcessorMerchant';
import { TransactionTenderType } from '@/models/payments/TransactionTender';
import { getPrettyPaperSize } from '../format/labels';
import { darkColors, lightColors, setCurrentPalette } from '../palette';
import { expense } from '../texts/expense';
import { invoice } from '../texts/invoice';
import { textsOf, usesSpanishContentNames } from '../texts/Localization';
import { getItemTypeAttributes, getPrettyAllergenesAttributes } from './catalogAttributes';
import {
  getExpensePaymentTypeAttributes,
  getExpenseTypeAttributes,
  getInvoiceStatusAttributes,
  getInvoiceTypeFilterAttributes,
  getPrettyProcessorProvider,
  getPrettyReportName,
} from './documentAttributes';
import { getTaxReceiptAttributes } from './fiscalAttributes';
import { getInventoryMovementAttributes, getInventoryTypeAttributes } from './inventoryAttributes';
import {
  getBalanceOperationAttributes,
  getBalanceTypeAttributes,
  getPrettyPlatformCardStatusAttributes,
} from './loyaltyAttributes';
import {
  getOrderTypeAttributes,
  getOrderTypeFilterAttributes,
  getSourceEntityAttributes,
  getSourceEntityFilterAttributes,
} from './orderAttributes';
import {
  getBatchTransactionStatusAttributes,
  getTransactionStateAttributes,
  getTransactionTenderAttributes,
} from './paymentAttributes';
import { getPrettySubscriptionFrequency, getSubscriptionStatusAttributes } from './subscriptionAttributes';
import {
  getUberEatsDenyReasonPrettyName,
  getUberEatsReadyForPickupLabel,
  getUberEatsReadyForPickupOptions,
  UBER_EATS_READY_FOR_PICKUP_MINUTES,
} from './uberEats';
import { getPrettyMeasure, getPrettyUnit } from './units';

/**
 * Gives access to the texts of these five groups; the language set through it is the one the
 * lookups read.
 */
const texts = textsOf(batch, expense, invoice, order, transaction);

// The tests below compare with English words and darkColors, so a language or palette left behind
// by one would fail the next.
afterEach(() => {
  texts.setLanguage('en');
  setCurrentPalette(darkColors);
});

test('a record keeps the language and palette of its making, and the next one has the new', () => {
  // Made before the change. The record holds finished strings, so a screen has to look the value
  // up again after a change of language or palette.
  const before = getTransactionStateAttributes('none');
  texts.setLanguage('es');
  setCurrentPalette(lightColors);
  expect(before).toMatchObject({ text: 'Not processed', color: darkColors.thirdText, icon: 'scan-helper' });
  expect(getTransactionStateAttributes('none')).toMatchObject({ text: 'Sin procesar', color: lightColors.thirdText });
});

test('a tender without a look of its own shows nothing, not even for names that every object has', () => {
  // Every field is an empty string and not undefined, so the whole record can be compared and
  // shown without checks.
  const empty = { text: '', color: '', icon: '', textColor: '', nameLabel: '', extra: '', description: '' };
  // 'constructor' is found on any plain object through its prototype; a lookup that did not ask
  // for own keys would return a function here.
  for (const type of [null, '', 'barter', 'constructor']) expect(getTransactionTenderAttributes(type)).toEqual(empty);
});

test('an EBT tender names its account, any other tender ignores it', () => {
  const caption = (type: string, account?: string) => getTransactionTenderAttributes(type, account).text;
  const { EBT, CASH } = TransactionTenderType;
  // The accounts come in different cases on purpose, and the last pair shows that cash ignores an
  // account.
  expect([caption(EBT, 'SNAP'), caption(EBT, 'Benefit'), caption(EBT), caption(CASH, 'snap')]).toEqual([
    texts.transaction_tender_ebt_snap,
    texts.transaction_tender_ebt_benefit,
    texts.transaction_tender_ebt,
    texts.transaction_tender_cash,
  ]);
});

test('values of a newer server take the row that stands in for them', () => {
  const { positiveDark, aux06 } = darkColors;
  // An unknown batch status shows its own word in the closed colour, and a missing one a dash.
  expect(['open', 'settling', null].map(getBatchTransactionStatusAttributes)).toMatchObject([
    { text: texts.batch_status_open, color: aux06 },
    { text: 'settling', color: positiveDark },
    { text: '-', color: positiveDark },
  ]);
  expect(getOrderTypeAttributes('drive-in').text).toBe(texts.order_type_local);
  expect(getInvoiceStatusAttributes('lost').text).toBe(texts.invoice_status_open);
  expect(getExpensePaymentTypeAttributes('cheque')).toMatchObject({ text: 'cheque', icon: 'cash' });
  expect(getExpenseTypeAttributes('fixed-assets').text).toBe('Fixed assets');
  // A missing type and an unknown one differ: null reads 'Other' in the primary text colour, while
  // 'travel' below keeps its own word in the colour for dark grounds.
  expect(getExpenseTypeAttributes(null)).toMatchObject({ text: 'Other', textColor: darkColors.primaryText });
  expect(getExpenseTypeAttributes('travel')).toMatchObject({
    text: 'travel',
    icon: 'dots-horizontal',
    textColor: darkColors.textOnDark,
  });
  // 'tax-606' comes out as its own words, with a space for the hyphen and a capital at the start.
  expect([getPrettyReportName('quotation-invoice'), getPrettyReportName('tax-606')]).toEqual(['Quotation', 'Tax 606']);
});

test('filter chips caption no choice, the point of sale and each value', () => {
  expect(getOrderTypeFilterAttributes().text).toBe(texts.order_filter_all_types);
  expect(getOrderTypeFilterAttributes(null, { useNoSelectedLabel: true }).text).toBe(texts.order_filter_no_selected);
  // For invoices an empty string is a real type, the quick one, and only a missing value means
  // all. A test for truth would mix the two up.
  expect([getInvoiceTypeFilterAttributes(), getInvoiceTypeFilterAttributes('')].map(({ text }) => text)).toEqual([
    texts.invoice_type_all,
    texts.invoice_type_quick,
  ]);
  const pos = getSourceEntityFilterAttributes(SOURCE_ENTITY_POS_FILTER);
  expect(pos).toMatchObject({ text: texts.order_source_pos, icon: 'cash-register' });
  // The same record is expected by both ways: the filter's own value, and a staff source with pos
  // set.
  expect(getSourceEntityAttributes(SourceEntity.PROFESSIONAL, { pos: true })).toEqual(pos);
  expect(getSourceEntityAttributes(SourceEntity.KIOSK, { pos: true }).text).toBe(texts.order_source_kiosk);
  expect(getSourceEntityFilterAttributes().text).toBe(texts.order_filter_all_sources);
  // Outside a filter a missing source is unknown, not 'all sources', hence the question mark
  // without a text.
  expect(getSourceEntityAttributes(null)).toMatchObject({ text: '', icon: 'help-circle-outline' });
});

test('says when an order can be picked up', () => {
  // Whole hours are split off and a rest of 0 is left out: 135 is 2 × 60 + 15, while 120 is just
  // '2 hours'. Exactly 60 takes the singular.
  expect([0, 45, 60, 90, 120, 135].map(getUberEatsReadyForPickupLabel)).toEqual([
    'Ready now',
    '45 min',
    '1 hour',
    '1 hour 30 min',
    '2 hours',
    '2 hours 15 min',
  ]);
  // Options carry the minutes as strings, in the order of the list of minutes.
  expect(getUberEatsReadyForPickupOptions()[0].value).toBe(String(UBER_EATS_READY_FOR_PICKUP_MINUTES[0]));
});

// Keys such as expense_type_ plus a value are made at run time, so a member added without its text
// would show up as a blank caption. Going through all members finds it here.
test('every member whose key is built at run time has a text', () => {
  // An enum with numbers also lists its names among its values, because TypeScript maps them both
  // ways; the filter keeps the sizes themselves.
  const sizes = Object.values(PrinterSize).filter(size => typeof size === 'number');
  const captions = [
    ...Object.values(UberEatsDenyReasonType).map(getUberEatsDenyReasonPrettyName),
    ...Object.values(ProcessorProvider).map(getPrettyProcessorProvider),
    ...Object.values(ExpenseType).map(type => texts.getString(`expense_type_${type}`)),
    ...sizes.map(getPrettyPaperSize),
    ...Object.values(ItemUnits).map(getPrettyUnit),
    ...Object.values(TaxReceiptType).map(type => getTaxReceiptAttributes(type).text),
  ];
  expect(captions.filter(caption => !caption)).toEqual([]);
  // Values outside the enums must not fail: the first two give an empty text, the paper size gives
  // null.
  expect([getUberEatsDenyReasonPrettyName('rain'), getPrettyProcessorProvider('cash'), getPrettyPaperSize(1)]).toEqual([
    '',
    '',
    null,
  ]);
});

test('Catalan readers see the Spanish names of reference records, Chinese readers the English ones', () => {
  const spanish = ['es', 'ca', 'en', 'zh'].map(language => {
    // The language is set inside the loop, right before the question, because the answer depends
    // on the language of that moment.
    texts.setLanguage(language);
    return usesSpanishContentNames();
  });
  expect(spanish).toEqual([true, true, false, false]);
});

test('what only a newer server knows looks like what it most likely is', () => {
  const { auxContent, launcherSlate, positive } = darkColors;
  const product = { text: 'Product', nameLabel: 'Product name', icon: 'package-variant' };
  expect([getItemTypeAttributes('voucher'), getItemTypeAttributes(null)]).toMatchObject([product, product]);
  // Sesame has the same colour, so the empty text is what marks an allergen as unknown.
  expect(getPrettyAllergenesAttributes('garlic')).toMatchObject({ text: '', color: launcherSlate });
  expect(getBalanceTypeAttributes('miles')).toMatchObject({
    text: 'Balance',
    color: auxContent,
    icon: 'wallet-outline',
  });
  expect(getBalanceOperationAttributes('gift')).toMatchObject({ text: 'Balance', icon: 'swap-horizontal' });
  expect(getPrettyPlatformCardStatusAttributes(null)).toMatchObject({ text: 'Active', color: positive });
  for (const look of [getInventoryTypeAttributes, getInventoryMovementAttributes, getSubscriptionStatusAttributes])
    expect(Object.values(look('lost')).filter(Boolean)).toEqual([]);
});

test('names what is sold, counted and paid', () => {
  // A raffle has its own text but no name label of its own, so the label falls back to that of a
  // product.
  expect(getItemTypeAttributes('raffle')).toMatchObject({ text: 'Raffle', nameLabel: 'Product name' });
  expect(getPrettyAllergenesAttributes(Allergen.FISH).text).toBe('Fish');
  expect(getInventoryTypeAttributes('transfer')).toMatchObject({ extra: 'From one warehouse to another.' });
  // An unlisted measure is spelled out with a capital on each word, whereas an unlisted unit below
  // stays empty.
  expect(['weight', 'shelf space', '', null].map(getPrettyMeasure)).toEqual(['Weight', 'Shelf Space', '', '']);
  expect(['square meter', 'handful', null].map(getPrettyUnit)).toEqual(['Square meter', '', '']);
  // An unknown frequency is still readable: 'every-decade' becomes 'Every decade'.
  expect(['monthly', 'every-decade'].map(getPrettySubscriptionFrequency)).toEqual(['Every month', 'Every decade']);
});

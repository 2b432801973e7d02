/*
 * Checks the simple till's papers: the tax rows, the invoice and proforma, the receipt of one
 * payment, and the helpers for cash and address. The session is opened as a Spanish café where
 * country matters, and the calls to the server are replaced by spies on the shared clients.
 * Printed bytes are turned into text by the test helper, so the patterns check both what is
 * printed and in which order.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { CustomersApi } from '@/api/customers';
import { FiscalRecordsApi } from '@/api/fiscalRecords';
import { Customer } from '@/models/customers/Customer';
import { VerifactuRecord } from '@/models/fiscal/VerifactuRecord';
import { Order } from '@/models/orders/Order';
import { Transaction } from '@/models/payments/Transaction';
import { Address } from '@/models/places/Address';
import {
  buildLiteTicket,
  buildLiteTransactionReceipt,
  isLiteCashTransaction,
  liteAddressLine,
  liteIvaRows,
} from './liteTicket';
import { openCafe, write } from './testing';

/**
 * The spies reach the tested code only because it asks for the same class and gets this same
 * instance.
 */
const client = ConnectionManager.getInstance(FiscalRecordsApi);
/**
 * Without an item id a product is printed only when customPricing is true, so both are set here.
 * The rate is a fraction: 0.21 is 21%.
 */
const typed = (price: number, taxRate: number, fields: object = {}) => ({
  ...{ itemId: null, customPricing: true, quantity: 1, name: 'Repair', price, taxRate },
  ...fields,
});
const order = (fields: object) =>
  new Order().deserialize({ id: 341, businessId: 3, userId: 8, currency: 'eur', ...fields });

const registered = { activationStatus: 'active', legalName: 'Ana SL', taxId: 'B12345674' };

test('each rate has its base and tax, and the highest takes what rounding has left', async () => {
  await openCafe({ country: 'es' });
  // The products give 0.50 and 2.10 of tax, together 2.60. The order says 2.61, so the missing
  // cent goes to the 21% row and makes it 2.11.
  const { rows } = liteIvaRows(order({ products: [typed(10, 0.21), typed(5, 0.1)], tax: 2.61 }));
  expect(rows).toEqual([
    { rate: 10, base: 5, cuota: 0.5, total: 5.5 },
    { rate: 21, base: 10, cuota: 2.11, total: 12.11 },
  ]);
});

test('a registered sale is printed with its number and code, or not at all', async () => {
  await openCafe({ country: 'es' });
  jest.spyOn(client, 'retrieveLiteVerifactuState').mockResolvedValue(registered);
  const record = {
    sourceKind: 'order',
    chainPosition: 3,
    invoiceNumber: 'T-000007',
    qrUrl: 'https://prewww2.aeat.es/x',
  };
  const read = jest
    .spyOn(client, 'retrieveOrderVerifactuRecords')
    .mockResolvedValue([new VerifactuRecord().deserialize(record)]);
  // The first two are alike and become "2 Repair"; the note keeps the third on a line of its own.
  const products = [typed(10, 0.21), typed(10, 0.21), typed(10, 0.21, { notes: 'left' })];
  const sold = order({ verifactuRecordId: 1, products, tax: 6.3, total: 36.3 });
  // The address of the code comes first in the pattern since it is printed above the name of the
  // shop.
  expect(write(await buildLiteTicket(sold, 48, 'invoice'))).toMatch(
    /prewww2[\s\S]*Ana SL[\s\S]*NIF B12345674[\s\S]*Simplified invoice[\s\S]*T-000007[\s\S]*2 Repair +21%[\s\S]*1 Repair +21%[\s\S]*left/,
  );
  // With a name and tax id for the buyer, the same sale becomes a full invoice and shows the
  // address too.
  const buyer = { id: 5, fullName: 'Luz SL', taxId: 'B12345674' };
  const place = { firstLine: 'Calle Mayor 1', postalCode: '28013', city: 'Madrid', country: { isoCode2: 'es' } };
  jest
    .spyOn(ConnectionManager.getInstance(CustomersApi), 'retrieveCustomerAddresses')
    .mockResolvedValue([new Address().deserialize(place)]);
  const hers = sold.copyWith({ requestCustomer: new Customer().deserialize(buyer) });
  expect(write(await buildLiteTicket(hers, 48, 'invoice'))).toMatch(
    />Invoice<[\s\S]*Luz SL[\s\S]*NIF +B12345674\nCalle Mayor 1, 28013 Madrid/,
  );
  // She was named only after the office had heard of the sale.
  read.mockResolvedValue([new VerifactuRecord().deserialize({ ...record, invoiceType: 'F2' })]);
  expect(write(await buildLiteTicket(hers, 48, 'invoice'))).toContain('Simplified invoice');
  // A failed read must reach the caller instead of giving a paper without its number.
  read.mockRejectedValue(new Error('no network'));
  await expect(buildLiteTicket(sold, 48, 'invoice')).rejects.toThrow('no network');
  // The read still fails at this point, so this also shows that a proforma never asks for the
  // records.
  const proforma = write(await buildLiteTicket(sold, 48, 'proforma'));
  expect(proforma).toContain('This is not an invoice');
  expect(proforma).not.toContain('T-000007');
});

test('the receipt of one payment names its invoice', async () => {
  await openCafe({ country: 'es' });
  jest.spyOn(client, 'retrieveLiteVerifactuState').mockResolvedValue(registered);
  // This record has no code to scan, yet its number is enough for the receipt.
  const known = [new VerifactuRecord().deserialize({ sourceKind: 'order', invoiceNumber: 'T-000007' })];
  jest.spyOn(client, 'retrieveOrderVerifactuRecords').mockResolvedValue(known);
  const paid = new Transaction().deserialize({ amount: 12.1, currency: 'eur', tenders: [{ type: 'cash' }] });
  expect(write(await buildLiteTransactionReceipt(order({ verifactuRecordId: 1 }), paid, 48))).toMatch(
    /Ana SL[\s\S]*Payment receipt[\s\S]*T-000007[\s\S]*12[.,]10[\s\S]*Payment: Cash/,
  );
});

// One card tender is enough to make a mixed payment not cash, and store credit is neither card nor
// cash.
test.each([
  [['cash'], true],
  [['cash', 'present'], false],
  [['client_credit'], false],
])('paid with %j, it is a cash payment: %p', (types, expected) => {
  const tenders = types.map(type => ({ type }));
  expect(isLiteCashTransaction(new Transaction().deserialize({ tenders }))).toBe(expected);
});

// The cases cover both halves with the dot between them, a city with stray blanks and no address
// at all.
test.each([
  [{ firstLine: '5 Pier Road', postalCode: '04101', city: 'Portland' }, '5 Pier Road · 04101 Portland'],
  [{ city: ' Portland ' }, 'Portland'],
  [null, ''],
])('writes where the shop is: %j', (address, line) => expect(liteAddressLine(address)).toBe(line));

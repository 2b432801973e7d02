/*
 * Prints sales, payments and refunds for a Spanish and a Dominican café and checks the fiscal
 * parts of the text that comes out. Each test opens a café for its country first, because the
 * resolvers and the layout depend on it, then feeds built models through the print builders to
 * `write`. In the first two tests the API reads are replaced by fixed lists, and these are made to
 * fail at the end, since the failing mock stays in place for whatever is printed after it.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { FiscalRecordsApi } from '@/api/fiscalRecords';
import { EntityOption } from '@/models/accounts/EntityOption';
import { DgiiOrderDocument } from '@/models/fiscal/DgiiOrderDocument';
import { VerifactuRecord } from '@/models/fiscal/VerifactuRecord';
import { Order } from '@/models/orders/Order';
import { OrderRefund } from '@/models/orders/OrderRefund';
import { Transaction } from '@/models/payments/Transaction';
import { buildPrintTransaction } from './cardReceipt';
import { resolveEcfReceipt, resolveVerifactuRecord } from './fiscal';
import { buildPrintOrder } from './receipt';
import { buildPrintOrderRefund } from './refund';
import { openCafe, write } from './testing';

/**
 * The spies are set on this object, so they work only as long as the resolvers get the same
 * instance from `ConnectionManager`.
 */
const client = ConnectionManager.getInstance(FiscalRecordsApi);
const order = (fields: object) =>
  new Order().deserialize({ id: 341, businessId: 3, business: { id: 3, name: 'Bar' }, userId: 8, ...fields });

test('a Spanish receipt begins with the code of its newest record, and each refund with its own', async () => {
  await openCafe({ country: 'es' });
  // Position 6 is the newest correction but has no `qrUrl`, so a sale falls back to position 5,
  // T-000004. The refund at 8 belongs to payment 78 and must not show up for payment 77.
  const records = [
    { id: 1, sourceKind: 'order', chainPosition: 3, invoiceNumber: 'T-000003', qrUrl: 'https://prewww2.aeat.es/sale' },
    {
      sourceKind: 'correction',
      chainPosition: 5,
      qrUrl: 'https://prewww2.aeat.es/corrected',
      invoiceNumber: 'T-000004',
      rates: [
        { rate: 0.1, net: 13.64, tax: 1.36 },
        { rate: 0.21, net: 14.88, tax: 3.12 },
      ],
    },
    { sourceKind: 'correction', chainPosition: 6 },
    {
      sourceKind: 'refund',
      chainPosition: 7,
      transactionId: 77,
      originalRecordId: 1,
      invoiceType: 'R5',
      qrUrl: 'https://prewww2.aeat.es/refund',
      invoiceNumber: 'R-000002',
    },
    { sourceKind: 'refund', chainPosition: 8, transactionId: 78, qrUrl: 'https://prewww2.aeat.es/other' },
  ].map(json => new VerifactuRecord().deserialize(json));
  const read = jest.spyOn(client, 'retrieveOrderVerifactuRecords').mockResolvedValue(records);
  // Without a `verifactuRecordId` the resolver returns null before it asks the API.
  expect(await resolveVerifactuRecord(order({}))).toBeNull();
  expect(read).not.toHaveBeenCalled();

  const sold = order({ verifactuRecordId: 1 });
  const refund = new Transaction().deserialize({ id: 77, type: 'partial-refund' });
  // Payment 77 leads to the refund at position 7; its `originalRecordId` 1 is looked up in the
  // same list and gives T-000003, not the newer T-000004.
  expect(write(await buildPrintTransaction(sold, refund, 48))).toMatch(
    /aeat\.es\/refund.*Simplified invoice +R-000002\nCorrects invoice +T-000003\n/s,
  );
  // The `^` proves that nothing is printed above the code. The net amounts 13.64 and 14.88 are
  // those in the correction's `rates`; the order itself carries none.
  expect(write(await buildPrintOrder(sold, 48))).toMatch(
    /^<init><single><center>QR tributario:\n\n<center>.*https:\/\/prewww2\.aeat\.es\/corrected.*\n<center>VERI\*FACTU\n.*PRACTICE.*Bar.*Simplified invoice +T-000004.*Net 10.*13[.,]64.*Net 21.*14[.,]88/s,
  );
  const paid = new Transaction().deserialize({ id: 76, type: 'sale' });
  expect(write(await buildPrintTransaction(sold, paid, 48))).toMatch(/\nSimplified invoice +T-000004\n/);
  // A tax number makes the title a full invoice here because the record's type is neither F2 nor
  // R5. The leading `\n` in the pattern keeps "Simplified invoice" from matching.
  const buyer = { requestCustomer: { id: 5, taxId: 'B12345674' } };
  expect(write(await buildPrintTransaction(order({ verifactuRecordId: 1, ...buyer }), paid, 48))).toMatch(
    /\nInvoice +T-000004\n/,
  );
  // The refund must carry `orderId`, or no records are read; its payment ids then select the
  // record.
  const back = new OrderRefund().deserialize({ id: 12, orderId: 341, businessId: 3, transactions: [{ id: 77 }] });
  expect(write(await buildPrintOrderRefund(back, 48))).toMatch(
    /^<init><single><center>QR tributario:\n\n<center>.*aeat\.es\/refund.*Number +R-000002\nCorrects invoice +T-000003\n/s,
  );
  // `ask` turns the failure into null, so the receipt still prints and starts with the business
  // name instead of the code.
  read.mockRejectedValue(new Error('no network'));
  expect(write(await buildPrintOrder(sold, 48))).toMatch(/^<init><single><b><center>Bar/);
});

test('an electronic Dominican receipt says what its own document says, and at least its number', async () => {
  await openCafe({ country: 'do' });
  // The first two share a number, but only the second has a security code and a signing date,
  // which the receipt must show. The third has another number and is reached through payment 77,
  // as the credit note of the refund.
  const documents = [
    { encf: 'E320000000001' },
    { encf: 'E320000000001', securityCode: 'a+b/c=', fechaFirma: '02-01-2027 09:00:00' },
    { encf: 'E340000000001', securityCode: 'zzzzzz', consultaUrl: 'https://ecf.dgii.gov.do/ecf/x', transactionId: 77 },
  ].map(json => new DgiiOrderDocument().deserialize(json));
  const read = jest.spyOn(client, 'retrieveOrderDgiiDocuments').mockResolvedValue(documents);
  // A number of the B series is not electronic, so there is nothing to resolve.
  expect(await resolveEcfReceipt(order({ taxReceiptSequence: 'B0200000001' }))).toBeNull();
  const sold = order({ taxReceiptSequence: 'E320000000001' });
  expect(write(await buildPrintOrder(sold, 48))).toMatch(/Security code: a\+b\/c=\n.*Signed on: 02-01-2027 09:00:00/s);
  const buyer = { fullName: 'Ferretería Ochoa', taxId: '101001577' };
  const back = { id: 12, orderId: 341, businessId: 3, requestCustomer: buyer, transactions: [{ id: 77 }] };
  expect(write(await buildPrintOrderRefund(new OrderRefund().deserialize(back), 48))).toMatch(
    /E340000000001\n.* 101001577\n.*Security code: zzzzzz/s,
  );
  // With no documents to read, `readEcf` falls back to the number held by the order.
  read.mockRejectedValue(new Error('no network'));
  expect(write(await buildPrintOrder(sold, 48))).toContain('E320000000001');
});

test('a company that still waits for its number reads so on the receipt of what it has paid', async () => {
  const { application } = await openCafe({ country: 'do' });
  const requestCustomer = { id: 5, fullName: 'Old Port Books', taxId: '101500009', taxReceiptType: 'do-01' };
  // The same order is printed three times, with one change before each later print: first the
  // entity option, then the number.
  const sold = order({ paymentStatus: 'completed', requestCustomer });
  expect(write(await buildPrintOrder(sold, 48))).not.toContain('NCF');
  jest.spyOn(application, 'getEntityOption').mockReturnValue(new EntityOption().deserialize({ taxReceipt: true }));
  expect(write(await buildPrintOrder(sold, 48))).toMatch(/NCF +To follow\n/);
  // Once the order has a number, it takes the place of "To follow".
  sold.taxReceiptSequence = 'B0100000041';
  expect(write(await buildPrintOrder(sold, 48))).toMatch(/NCF +B0100000041\n/);
});

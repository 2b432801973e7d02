/*
 * Prints whole documents and compares them with the text expected on paper. openCafe prepares the
 * shop, the builders return bytes, and write turns these into text in which commands show as tags
 * such as <b>, <center> or <cut>. The function order makes the common order of 21.60, of which
 * each test overrides just the fields it is about. Some tests compare the full print, others one
 * passage, and the one for codes looks at the bytes themselves. The chosen language is shared by
 * all tests, so those that change it set it back.
 */
import { texts } from '@/foundation/texts/Localization';
import type { PrinterSize } from '@/models/devices/Printer';
import { Order } from '@/models/orders/Order';
import { OrderRefund } from '@/models/orders/OrderRefund';
import { Transaction } from '@/models/payments/Transaction';
import { TransactionTenderSummary } from '@/models/payments/TransactionTenderSummary';
import { buildCategorizedItemsFromOrder } from '../kitchen/comparison';
import { getDetails } from '../kitchen/details';
import { buildPrintInvoice } from './billed';
import { buildPrintTransaction } from './cardReceipt';
import { buildPrintOrderKitchen, buildPrintOrderTasks } from './kitchenTicket';
import { buildPrintOrder } from './receipt';
import { drawQr } from './receiptQr';
import { buildPrintOrderRefund } from './refund';
import { buildPrintTenderReports } from './tenderReport';
import { openCafe, write } from './testing';

/**
 * The price includes the choices: with two portions of oat milk at 0.50, the receipt splits 4.50
 * into 3.50 for the latte and 1.00 for the milk.
 */
const latte = { id: 1, itemId: 1, type: 'product', name: 'Latte', quantity: 1, price: 4.5 };
const water = { id: 2, itemId: 2, type: 'product', name: 'Agua', quantity: 12, price: 1.5 };
const oat = { name: 'Oat milk', price: 0.5, quantity: 2 };

/**
 * Pays the order in full. The last four digits of the masked number become Card(4242) on the
 * receipts. Several tests spread this object, so it must not be changed in place.
 */
const card = {
  id: 900,
  type: 'sale',
  status: 'completed',
  state: 'processed',
  currency: 'usd',
  createdAt: new Date(2026, 6, 3, 10, 26),
  amount: 21.6,
  tenders: [
    {
      type: 'present',
      amount: 21.6,
      processorTerminalTransaction: {
        result: { approvalCode: 'A1B2C3', maskedPan: '424242******4242', cardName: 'VISA', resultMessage: 'Approved' },
      },
    },
  ],
};

/**
 * The sums agree: 4.50 and 12 times 1.50 make 22.50, less 2.50 is 20.00, and 8% tax of 1.60 brings
 * 21.60. The given fields come last and replace whole values: passing products drops both lines
 * set here. Months count from zero, so 6 is July.
 */
const order = (fields: object = {}) =>
  new Order().deserialize({
    id: 341,
    sequence: 'A-12',
    reference: 'R341',
    businessId: 3,
    business: { id: 3, name: "Ana's Café" },
    createdAt: new Date(2026, 6, 3, 10, 24),
    orderStatus: 'completed',
    paymentStatus: 'completed',
    currency: 'usd',
    products: [{ ...latte, modifiersDetails: [oat], notes: 'Very hot' }, water],
    subtotal: 22.5,
    discount: 2.5,
    tax: 1.6,
    taxDetails: [{ name: 'Sales tax', rate: 0.08, amount: 1.6 }],
    total: 21.6,
    transactions: [card],
    requestCustomer: { fullName: 'Leo Park' },
    ...fields,
  });

const lines = (...text: string[]) => text.join('\n');

test('a receipt in dollars, with its tax added and paid by card', async () => {
  await openCafe();
  // Bold wraps its line together with the line feed, so </b> after the total shows at the start of
  // the next line. Letters lose their accents on the way to paper: the é of the shop's name is
  // expected as a plain e.
  expect(write(await buildPrintOrder(order(), 32))).toBe(
    lines(
      "<init><single><b><center>Ana's Cafe</b>",
      '<center>5 Pier Road',
      '<center>Portland ME, 04101,',
      '<center>United States',
      '<left>--------------------------------',
      'Order A-12                  #341',
      'Date         07/03/2026 10:24 am',
      '<left>Customer                Leo Park',
      '--------------------------------',
      '<left>Items                     Amount',
      '<left><left> 1 Latte                   $3.50',
      '    2 Oat milk             $1.00',
      '    Very hot',
      '<left>12 Agua                   $18.00',
      '<left>--------------------------------',
      'Subtotal                  $22.50',
      'Discount                  -$2.50',
      'Sales tax (8%)             $1.60',
      '<tall><b>TOTAL                     $21.60',
      '</b><normal>Card(4242)                $21.60',
      '--------------------------------',
      '',
      'Approval                  A1B2C3',
      'Card                        VISA',
      'Card no.        ************4242',
      'Result                  Approved',
      '--------------------------------',
      '',
      '<b><center>Thank you for your visit!</b>',
      '',
      '<center>07/03/2026 10:30 am',
      'User: Ana Nunez',
      'Tandrel v2.5.0_7',
      '<left>',
      '',
      '',
      '',
      '',
      '<cut>',
    ),
  );
});

test('a receipt printed again says what has gone back since', async () => {
  await openCafe();
  // The refund has an id of its own but keeps the card tender of 21.60; the line printed for it
  // shows the 5.00 of the transaction, with a minus sign.
  const back = { ...card, id: 901, type: 'partial-refund', amount: 5 };
  const text = write(await buildPrintOrder(order({ transactions: [card, back] }), 32));
  expect(text).toContain('Card(4242)                $21.60\nRefund                    -$5.00\n');
});

test('a bill of which a part is paid says what is left', async () => {
  await openCafe();
  // Both the amount and the tender are replaced, so that nothing of the card payment remains. Of
  // 21.60, 10.00 is paid in cash, which leaves 11.60.
  const part = { ...card, amount: 10, tenders: [{ type: 'cash', amount: 10 }] };
  const open = { orderStatus: 'in-progress', paymentStatus: 'partial', paid: 10, transactions: [part] };
  const text = write(await buildPrintOrder(order(open), 32, 'standby'));
  expect(text).toContain('Cash                      $10.00\nAmount due                $11.60\n');
});

test('a till in Chinese prints the same receipt as one in English', async () => {
  await openCafe();
  const english = write(await buildPrintOrder(order(), 32));
  texts.setLanguage('zh');
  const chinese = write(await buildPrintOrder(order(), 32));
  // Set back before the expectation, so a failure here does not leave the later tests in Chinese.
  texts.setLanguage('en');
  expect(chinese).toBe(english);
});

test('a receipt in euros with its tax included, for a printer that cannot centre', async () => {
  // With emulateCenter the spaces are in the text itself: the shop's name has 10 characters, so 19
  // spaces stand before it on 48 columns. No <center> is expected anywhere in this print.
  await openCafe({ emulateCenter: true, country: 'es' });
  // The amount is what was kept, not what was handed over: 22.50 with 7.50 change prints as 30,00
  // in cash and 7,50 back.
  const cash = { ...card, currency: 'eur', amount: 22.5, change: 7.5, tenders: [{ type: 'cash', amount: 22.5 }] };
  // Here the prices hold the tax: 4.50 and 18.00 make the total of 22.50, which is 20.45 and 2.05
  // tax. With sequence null, the order line shows the id on the left and the reference on the
  // right.
  const spanish = order({
    sequence: null,
    currency: 'eur',
    subtotal: 20.45,
    discount: 0,
    tax: 2.05,
    taxDetails: [{ name: 'IVA', rate: 0.1, amount: 2.05 }],
    total: 22.5,
    transactions: [cash],
    requestCustomer: { fullName: 'Zoë Ibáñez', taxId: '12345678Z' },
  });
  expect(write(await buildPrintOrder(spanish, 48, 'standby', { loyaltyPointsEarned: 22.5 }))).toBe(
    lines(
      "<init><single><b><left>                   Ana's Cafe</b>",
      '<left>                  5 Pier Road',
      '<left>              Portland ME, 04101,',
      '<left>                     Spain',
      '<left><left>                      COPY',
      '------------------------------------------------',
      'Order #341                                  R341',
      'Date                         07/03/2026 10:24 am',
      '<left>Customer                              Zoe Ibanez',
      'NIF                                    12345678Z',
      '------------------------------------------------',
      '<left>Items                                     Amount',
      '<left><left> 1 Latte                                3,50 EUR',
      '    2 Oat milk                          1,00 EUR',
      '    Very hot',
      '<left>12 Agua                                18,00 EUR',
      '<left>------------------------------------------------',
      'Subtotal                               20,45 EUR',
      'IVA (10%)                               2,05 EUR',
      '<tall><b>TOTAL                                  22,50 EUR',
      '</b><normal>Cash                                   30,00 EUR',
      'Change                                  7,50 EUR',
      '------------------------------------------------',
      'Points earned                              22.50',
      '',
      '<b><left>           Thank you for your visit!</b>',
      '',
      '<left>              07/03/2026 10:30 am',
      '                User: Ana Nunez',
      '                Tandrel v2.5.0_7',
      '',
      '',
      '',
      '',
      '',
      '<cut>',
    ),
  );
});

test('the kitchen reads its own language, whatever the customer before the device speaks', async () => {
  await openCafe();
  // Stands for a customer's choice of language; the ticket is expected in English all the same. It
  // is undone before the expectation, as a failing one would end the test first.
  texts.setLanguage('es');
  const ticket = write(await buildPrintOrderKitchen(order(), 42));
  texts.setLanguage('en');
  expect(ticket).toContain('Order no.');
});

test.each(['take-out', 'delivery', 'dine-in'])('the kitchen reads whether it packs what is ordered: %s', async type => {
  await openCafe();
  // dine-in is not in the table and gives undefined, which means that no such line is expected on
  // the ticket.
  const packed = { 'take-out': 'Take out', delivery: 'Delivery' }[type];
  // Without header and order information nothing else in tall bold type comes ahead of the line
  // looked for.
  const parts = { hasReceiptHeader: false, hasOrderInformation: false };
  const tickets = [
    buildPrintOrderKitchen(order({ type }), 42),
    buildPrintOrderTasks(order({ type }), [], 42, null, parts),
  ];
  // Takes the first tall bold line of each ticket. Where there is none, exec returns null and the
  // optional chaining makes it undefined, which matches the dine-in case.
  for (const ticket of await Promise.all(tickets)) expect(/<tall><b>(.*)/.exec(write(ticket))?.[1]).toBe(packed);
});

test('a kitchen ticket, and what the kitchen hears of later changes', async () => {
  await openCafe();
  // The kitchen sees quantities, choices and notes but no prices, and its title is the sequence,
  // with the id in the line below.
  expect(write(await buildPrintOrderKitchen(order(), 42))).toBe(
    lines(
      '<init><single><center><large>Order: A-12<normal>',
      '<left>Order no.                             #341',
      'Date                   07/03/2026 10:24 am',
      '------------------------------------------',
      '<left><left> 1 Latte',
      '    2 Oat milk',
      '    Very hot',
      '<left>12 Agua',
      '<left>------------------------------------------',
      '',
      '',
      '',
      '',
      '<cut>',
    ),
  );

  const cake = { id: 3, itemId: 3, type: 'product', name: 'Plum cake', quantity: 1, price: 3 };
  const soy = { name: 'Soy milk', quantity: 1 };
  // Holds one change of each kind against the common order: the cake is new, the latte goes from 1
  // to 2 and swaps oat milk for soy, and the water is gone.
  const changed = order({ products: [{ ...latte, quantity: 2, modifiersDetails: [soy] }, cake] });
  // The details of the changed order go in before those the kitchen already knows; the other way
  // round, new and removed lines would trade places.
  const { tasks, comparison } = buildCategorizedItemsFromOrder(changed, getDetails(changed), getDetails(order()));
  const parts = { hasReceiptHeader: false, hasOrderInformation: false };
  // The groups come in the order new, changed, removed. A changed line names its former quantity,
  // and the choice that was dropped stands below the one that was added, marked REMOVE.
  expect(write(await buildPrintOrderTasks(changed, tasks, 42, comparison, parts))).toBe(
    lines(
      '<init><single><center><large>Order: A-12<normal>',
      '<left>------------------------------------------',
      '<normal><left>Order A-12                            #341',
      'Date                   07/03/2026 10:24 am',
      '------------------------------------------',
      '<tall><b>NEW',
      '</b><normal><left> 1 Plum cake',
      '<tall><b>CHANGED',
      '</b><normal><left> 2 Latte (was 1)',
      '<b><wide>    1 Soy milk',
      '</b><normal>  REMOVE   2 Oat milk',
      '</b><normal><tall><b>REMOVE',
      '</b><normal><left>12 Agua',
      '<left>------------------------------------------',
      '<center>07/03/2026 10:30 am',
      'User: Ana Nunez',
      'Tandrel v2.5.0_7',
      '<left>',
      '',
      '',
      '',
      '',
      '<cut>',
    ),
  );
});

test('a changed ticket breaks long choices between their words', async () => {
  await openCafe();
  const extras = (...names: string[]) => names.map(name => ({ name, quantity: 1 }));
  const withExtras = (...names: string[]) => order({ products: [{ ...latte, modifiersDetails: extras(...names) }] });
  const changed = withExtras('Oat milk from the farm', 'Strawberries');
  // What the kitchen knew before: the same latte with one other choice, so that the changed ticket
  // adds two and removes one.
  const known = getDetails(withExtras('Semi-skimmed lactose-free milk'));
  const { tasks, comparison } = buildCategorizedItemsFromOrder(changed, getDetails(changed), known);
  // Wide letters take two columns each, so 32 columns hold 16 of them. The first choice breaks
  // after "Oat milk", since "from" would make 18. Strawberries needs 17 with its indent and has no
  // space to break at, so it is printed tall at normal width. The removed choice is in normal
  // type, and its second line starts below the name, after 12 columns.
  expect(write(await buildPrintOrderTasks(changed, tasks, 32, comparison))).toContain(
    lines(
      '<b><wide>   1 Oat milk',
      '     from the',
      '     farm',
      '<b><tall>   1 Strawberries',
      '</b><normal>  REMOVE  1 Semi-skimmed',
      '            lactose-free milk',
    ),
  );
});

test('suggested totals hold everything that is due, and a Spanish invoice names the NIF', async () => {
  const { application } = await openCafe();
  jest.spyOn(application, 'isSaleTip').mockReturnValue(true);
  // The tip is 15% of 20.00, which is the subtotal less the discount and without tax, while the
  // suggested total adds it to the full 21.60 and so gives 24.60. The s flag lets the dot cross
  // line ends, so other lines may stand before the one with 15%.
  expect(write(await buildPrintOrder(order({ notes: 'Birthday' }), 48))).toMatch(
    /Leo Park\nBirthday\n-+\n.*15%: \(Tip 3\.00 Total 24\.60\)/s,
  );
  await openCafe({ country: 'es' });
  const invoice = { id: 5, createdAt: new Date(2026, 6, 3), currency: 'eur', requestCustomer: { taxId: '12345678Z' } };
  // The order serves to turn the plain data into a Customer, because buildPrintInvoice calls
  // getFullName on it.
  const customer = new Order().deserialize(invoice).requestCustomer;
  // The width is 32, and one match is enough here; the layout of the rest of the invoice is not
  // compared.
  expect(write(await buildPrintInvoice({ ...invoice, currency: 'eur', requestCustomer: customer }, 32))).toMatch(
    /\nNIF +12345678Z\n/,
  );
});

test('a code fits on the paper: as a picture where the printer would draw it too wide', () => {
  // Asks for a picture with dots so large that the code would not fit, which makes drawQr choose a
  // smaller size.
  const picture = drawQr('x'.repeat(120), 32, false, true, { moduleDots: 10 });
  // In the ESC/POS raster command the byte at index 4 is the low part of the width, counted in
  // bytes of eight dots; 384 dots are 48 of them.
  expect(picture[4]).toBeLessThanOrEqual(384 / 8);
  // 0x76 is the second byte of the raster command, so it tells a picture from a code that the
  // printer draws. Pictures are not asked for here, so where one comes, drawQr has chosen it for
  // want of room.
  const isPicture = (link: string, width: PrinterSize) => drawQr(link, width, false, false)[1] === 0x76;
  const [short, long] = ['https://a.example/o/7', 'x'.repeat(120)];
  // Both content and paper count: the short link is drawn by the printer on 32 columns but not on
  // 24, the long one on 48 but not on 32.
  expect([isPicture(short, 32), isPicture(short, 24), isPicture(long, 32), isPicture(long, 48)]).toEqual([
    false,
    true,
    true,
    false,
  ]);
});

test('what a card terminal says is read whole on narrow paper', async () => {
  await openCafe();
  const [tender] = card.tenders;
  const { result } = tender.processorTerminalTransaction;
  // Copies the result and replaces its message alone; the card shared by the other tests stays as
  // it is.
  const said = { result: { ...result, resultMessage: 'APPROVED OR COMPLETED SUCCESSFULLY' } };
  const paid = order({ transactions: [{ ...card, tenders: [{ ...tender, processorTerminalTransaction: said }] }] });
  // The message has 34 characters and does not fit into 32 columns even on a line of its own. So
  // the label stands alone, and the message breaks before its last word.
  expect(write(await buildPrintTransaction(paid, paid.transactions![0], 32))).toMatch(
    /\nResult\nAPPROVED OR COMPLETED\nSUCCESSFULLY\n/,
  );
});

test('the slip of one of two cards', async () => {
  await openCafe();
  // Half of the total, but the tender inside is still that of the full card. That is why the slip
  // below shows 21.60 beside the card and 10.80 as its total.
  const half = { ...card, amount: 10.8, tips: 0 };
  const both = order({ transactions: [{ ...half, id: 899 }, half] });
  // The second payment is printed, hence 2/2 in the title. Its share is half of each amount, and
  // 11.25 less 1.25 plus 0.80 gives the 10.80 of the total. The date is that of the payment, two
  // minutes after the order.
  expect(write(await buildPrintTransaction(both, both.transactions![1], 32))).toBe(
    lines(
      "<init><single><b><center>Ana's Cafe</b>",
      '<center>5 Pier Road',
      '<center>Portland ME, 04101,',
      '<center>United States',
      '<left><center><large>Sale 2/2<normal>',
      '<left>--------------------------------',
      'Order A-12                  #341',
      'Date         07/03/2026 10:26 am',
      'Payment                     #900',
      '--------------------------------',
      'Subtotal                  $11.25',
      'Discount                  -$1.25',
      'Sales tax (8%)             $0.80',
      '<tall><b>TOTAL                     $10.80',
      '</b><normal>Card(4242)                $21.60',
      '--------------------------------',
      'Approval                  A1B2C3',
      'Card                        VISA',
      'Card no.        ************4242',
      'Result                  Approved',
      '--------------------------------',
      '<center>07/03/2026 10:30 am',
      'User: Ana Nunez',
      'Tandrel v2.5.0_7',
      '<left>',
      '',
      '',
      '',
      '',
      '<cut>',
    ),
  );
});

test('a refund of some lines', async () => {
  await openCafe();
  // The two tenders, 5 in cash and 10 on the card, add up to the 15 of the transaction.
  const back = {
    ...card,
    type: 'refund',
    amount: 15,
    tenders: [
      { type: 'cash', amount: 5 },
      { ...card.tenders[0], amount: 10 },
    ],
  };
  // Sets no total: the 19.44 expected on paper is 18.00 and 1.44 tax. The 15.00 in the line
  // "Partly refunded" is what the transaction gave back, less than that total.
  const refund = new OrderRefund().deserialize({
    id: 12,
    reference: 'F12',
    orderId: 341,
    status: 'partial',
    currency: 'usd',
    createdAt: new Date(2026, 6, 3, 10, 29),
    subtotal: 18,
    tax: 1.44,
    products: [{ name: 'Agua', price: 1.5, quantity: 12 }],
    transactions: [back],
  });
  // The first lines name the refund by its own reference and the order by its id. The lines of
  // goods show 12 at 1.50 as 18.00, and each tender has its own line below the total.
  expect(write(await buildPrintOrderRefund(refund, 32))).toBe(
    lines(
      "<init><single><b><center>Ana's Cafe</b>",
      '<center>5 Pier Road',
      '<center>Portland ME, 04101,',
      '<center>United States',
      '<left><center><large>Refund<normal>',
      '<left>--------------------------------',
      'Reference                    F12',
      'Order                       #341',
      'Date         07/03/2026 10:29 am',
      '--------------------------------',
      '12 Agua                   $18.00',
      '--------------------------------',
      'Subtotal                  $18.00',
      'Tax                        $1.44',
      '<tall><b>TOTAL                     $19.44',
      '</b><normal>Cash                       $5.00',
      'Card(4242)                $10.00',
      '--------------------------------',
      'Partly refunded           $15.00',
      '',
      '<center>07/03/2026 10:30 am',
      'User: Ana Nunez',
      'Tandrel v2.5.0_7',
      '<left>',
      '',
      '',
      '',
      '',
      '<cut>',
    ),
  );
});

test('a tender report on the narrowest paper shows every amount in full', async () => {
  await openCafe();
  // The parts make up the grand total: 1100.00, 100.00 tax and 34.56 in tips are 1,234.56. Voids
  // and refunds are left unset.
  const summary = new TransactionTenderSummary().deserialize({
    salesCount: 61,
    grandTotal: 1234.56,
    subtotal: 1100,
    tax: 100,
    tip: 34.56,
  });
  // Without a value the report prints two dashes, unlike the refunds, which show $0.00.
  summary.voidTotal = undefined as never;
  // The id has 13 digits and the column takes 12, so the last digit is expected to be missing,
  // while the amount must not lose anything.
  const payment = new Transaction().deserialize({ id: 1234567890123, amount: 12.5, tips: 1.5 });
  const section = { tenderType: 'present', tenderTypeLabel: 'Card', summary, transactions: [payment] };
  // The second section has the same summary but no payments: its heading is followed by the totals
  // at once, without the list and its column titles.
  const report = await buildPrintTenderReports(
    new Date(2026, 6, 1, 0, 0),
    new Date(2026, 6, 3, 10, 0),
    [section, { ...section, transactions: [] }],
    24,
  );
  // An amount that does not fit beside its columns fills a line of its own at the right edge. The
  // two halves of 24 characters follow each other without a line feed, since paper of 24 columns
  // goes on to the next line by itself.
  const ownLine = (head: string, amount: string) => head.padEnd(24) + amount.padStart(24);
  // Expected in both sections, as they share one summary. Lines that fit keep their amount beside
  // the label; the one for sales is too long with 61 and $1,234.56 and takes two.
  const totals = [
    ownLine('Payment       No.', 'Amount'),
    ownLine('Sales         61', '$1,234.56'),
    'Voids          0      --',
    'Refunds        0   $0.00',
    '------------------------',
    'Subtotal       $1,100.00',
    'Tax              $100.00',
    'Tips              $34.56',
    '------------------------',
    '<b>Grand total    $1,234.56</b>',
    '',
  ];
  // Repeated for each section, so a part torn off still names its tender and its period.
  const head = [
    '<center><tall>Card<normal>',
    '<center>Payments report',
    '<left>From      Jul 1 12:00 am',
    'To        Jul 3 10:00 am',
    '------------------------',
  ];
  expect(write(report)).toBe(
    lines(
      "<init><single><b><center>Ana's Cafe</b>",
      '<center>5 Pier Road',
      '<center>Portland ME, 04101,',
      '<center>United States',
      '<left>------------------------',
      ...head,
      ownLine('Number       Tips', 'Amount'),
      ownLine('123456789012 $1.50', '$12.50'),
      '------------------------',
      ...totals,
      '------------------------',
      '------------------------',
      ...head,
      ...totals,
      '<center>07/03/2026 10:30 am',
      'User: Ana Nunez',
      'Tandrel v2.5.0_7',
      '<left>',
      '',
      '',
      '',
      '',
      '',
      '<cut>',
    ),
  );
});

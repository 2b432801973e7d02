/*
 * Checks the order model by building orders from plain objects, much as they arrive as data, and
 * asking them questions. Small factories at the top make the orders and payments, and some groups
 * add their own for services, receipts, tenders and refunds. Most expectations go through methods
 * of Order, which hand receipts and refunds on to helpers in other modules, so a failure here can
 * come from either side. Only the constants for web addresses are replaced; one shared object
 * stands for them, which the test of the links fills before it asks. Dates, texts and amounts are
 * compared as people read them, so a changed caption or currency format shows up here as well.
 */
import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import { ItemType } from '../catalog/Item';
import { CardBrand, PaymentMethodType } from '../payments/PaymentMethod';
import { TransactionState, TransactionStatus, TransactionType } from '../payments/Transaction';
import { TransactionTenderType } from '../payments/TransactionTender';
import { Currency } from '../places/Currency';
import {
  buildPendingActionOrdersSearchQuery,
  CancellationReasonType,
  Order,
  OrderPaymentStatus,
  OrderState,
  OrderStatus,
  PaymentAcceptType,
  SourceEntity,
} from './Order';
import { OrderPaymentBill } from './OrderPaymentBill';
import { OrderRefund, OrderRefundStatus } from './OrderRefund';
import { refundedOf, refundedOnReceipt } from './orderRefunds';
import { Service, ServiceStatus } from './Service';
import { OrderType } from './values';

// Jest lifts this above the imports, so the model gets this same empty object. That works because
// generateQuickLookLink reads the addresses when it is called, not when its module loads.
jest.mock('@/foundation/DeveloperConstants', () => ({ DeveloperConstants: {} }));

/**
 * Dollars come first in the spread, so a test can still name another currency. The receipt tests
 * depend on this default for the $ in their amounts.
 */
const make = (fields: object) => new Order().deserialize({ currency: Currency.USD, ...fields });
const sale = { type: TransactionType.SALE, status: TransactionStatus.COMPLETED };
/**
 * The given fields come last, so the same helper makes refunds by overriding the type. The id
 * matters too: purchases are sorted by it.
 */
const payment = (id: number, fields: object = {}) => ({ id, ...sale, ...fields });

// Figures that cannot be read become 0, so sums never meet NaN: '4.50' gives 4.5 and 'x' gives 0.
// Metadata ends up as a list or as null.
it('reads figures and metadata in whatever form they come', () => {
  const order = make({ snapPaidAmount: '4.50', snapTaxExempted: 'x', metadata: '{"a":1}' });
  expect(order).toMatchObject({ snapPaidAmount: 4.5, snapTaxExempted: 0, metadata: [{ a: 1 }] });
  // Broken text makes JSON.parse throw, which is caught and gives an empty list; null further down
  // stays null, so the two cases can be told apart.
  expect(make({ metadata: '{' }).metadata).toEqual([]);
  // A single object is wrapped, so readers can count on a list.
  expect(make({ metadata: { a: 1 } }).metadata).toEqual([{ a: 1 }]);
  expect(make({ metadata: null }).metadata).toBeNull();
});

// Covers keys that no model declares, one on the order and one inside a transaction: they have to
// survive the trip, or an older application would drop what a newer server sends.
it('travels as text with all that hangs on it', () => {
  const json = {
    id: 5,
    services: [{ id: 1, reservationDate: '2024-05-01T10:00:00.000Z', serviceItems: [{ id: 2, item: { id: 3 } }] }],
    transactions: [payment(1, { tenders: [{ type: TransactionTenderType.CASH, amount: 3 }], newKey: [1] })],
    requestCustomer: { id: 4, fullName: 'Ana' },
    unknown: { kept: true },
  };
  const order = make(json);
  const back = order.getSerialized().deserialize();
  // Both sides pass through JSON first, which turns dates into ISO texts and models into plain
  // objects. Whether the date is a Date again is therefore asked separately at the end.
  expect(JSON.parse(JSON.stringify(back))).toEqual(JSON.parse(JSON.stringify(order)));
  expect(JSON.parse(JSON.stringify(back))).toMatchObject(json);
  expect(back.services?.[0].reservationDate).toEqual(new Date(json.services[0].reservationDate));
});

describe('where it stands', () => {
  const { REQUESTED, IN_PROGRESS, COMPLETED, CANCELED } = OrderStatus;
  // The order has no products, so its services count as visits; with a product beside them it
  // would never be shown as scheduled.
  const withService = (status: string) => ({ orderStatus: IN_PROGRESS, services: [{ status }] });
  const givenBack = (amount: number) => ({
    transactions: [payment(1, { amount: 10 }), payment(2, { type: TransactionType.REFUND, amount })],
  });

  // After the fields come isEditable, canClose and the caption; rows without a caption accept any
  // text. Of 10 paid, 10 given back leaves nothing and reads as refunded, while 4 given back
  // leaves 6 and reads as partly refunded. With a total of 10 and only 4 paid, a finished order
  // still awaits payment.
  it.each([
    ['requested', { orderStatus: REQUESTED }, true, false, 'Requested'],
    ['to be accepted', { orderStatus: REQUESTED, orderState: OrderState.PENDING_REQUEST_APPROVAL }, false, false],
    ['in progress', { orderStatus: IN_PROGRESS }, true, true, 'In progress'],
    ['accepted for later', withService(ServiceStatus.SCHEDULED), true, false, 'Scheduled'],
    ['with a customer waiting', withService(ServiceStatus.WAITING), true, false],
    ['with a customer who did not come', withService(ServiceStatus.ABSENT), true, true],
    ['finished and unpaid', { orderStatus: COMPLETED, total: '10', paid: 4 }, false, false, 'Awaiting payment'],
    ['finished and paid', { orderStatus: COMPLETED, total: 10, paid: 10 }, false, false, 'Completed'],
    ['refunded', { ...givenBack(10), orderStatus: COMPLETED, total: 10, paid: 10 }, false, false, 'Refunded'],
    [
      'refunded in part',
      { ...givenBack(4), orderStatus: COMPLETED, total: 10, paid: 10 },
      false,
      false,
      'Partly refunded',
    ],
    ['canceled', { orderStatus: CANCELED, total: 10 }, false, false, 'Canceled'],
  ])('%s', (_, fields, isEditable, canClose, text = expect.any(String)) => {
    const order = make(fields);
    expect([order.isEditable(), order.canClose()]).toEqual([isEditable, canClose]);
    expect(order.getStatusAttributes()).toMatchObject({ text });
  });

  // An order is in progress from the moment it is accepted, so the history has to look at the
  // services to tell a booking from work that has begun.
  it('tells since when appointments were only booked, and since when somebody works on them', () => {
    const [booked, begun, ended] = ['2027-01-02T10:00Z', '2027-01-09T16:00Z', '2027-01-09T16:30Z'].map(
      at => new Date(at),
    );
    const orderStatusChanges = [{ orderStatus: IN_PROGRESS, createdAt: booked }];
    const tellHistory = (order: Order) => order.getStatusHistory().map(({ text, createdAt }) => [text, createdAt]);
    // No service has begun, so the earliest start is Math.min of nothing, which is Infinity. The
    // change to in progress lies before that, and so reads as scheduled, with no further entry.
    expect(tellHistory(make({ ...withService(ServiceStatus.SCHEDULED), orderStatusChanges }))).toEqual([
      ['Scheduled', booked],
    ]);
    const serviceStatusChanges = [{ status: ServiceStatus.IN_PROGRESS, createdAt: begun }];
    const visited = make({
      services: [{ serviceStatusChanges }],
      orderStatusChanges: [...orderStatusChanges, { orderStatus: COMPLETED, createdAt: ended }],
    });
    // The start on 9 January lies after the booking on 2 January, so the booking becomes scheduled
    // and an entry for the start is added. It is appended, not sorted in, which is why it follows
    // the completion.
    expect(tellHistory(visited)).toEqual([
      ['Scheduled', booked],
      ['Completed', ended],
      ['In progress', begun],
    ]);
    // Of 60 only 20 is paid, so 40 is due and even a past completion is told as awaiting payment.
    const deposit = { total: '60', paid: 20, orderStatusChanges: [{ orderStatus: COMPLETED, createdAt: ended }] };
    expect(tellHistory(make(deposit))).toEqual([['Awaiting payment', ended]]);
  });

  // 0.02 is due after 9.98, but the 0.005 left after 9.995 counts as rounding. A payment status of
  // completed settles the matter, even with 1 missing.
  it('needs payment while more than a rounding difference is due', () => {
    expect(make({ total: 10, paid: 9.98 }).needPayment()).toBe(true);
    expect(make({ total: 10, paid: 9.995 }).needPayment()).toBe(false);
    expect(make({ total: 10, paid: 9, paymentStatus: OrderPaymentStatus.COMPLETED }).needPayment()).toBe(false);
    expect(make({ total: 0 }).needPayment()).toBe(false);
  });

  // One unprotected payment among them is enough to refuse, and so is having no payment: without
  // that check an empty list would pass as fully protected.
  it('closes around payments that are protected, all of them', () => {
    const kept = payment(1, { cancellationProtection: true });
    expect(make({ transactions: [kept] }).canCloseWithCancellationProtection()).toBe(true);
    expect(make({ transactions: [kept, payment(2)] }).canCloseWithCancellationProtection()).toBe(false);
    expect(make({}).canCloseWithCancellationProtection()).toBe(false);
  });

  // The type decides whether anything is told: without one, even a written comment stays hidden. A
  // blank comment falls back to a sentence for the known type, and an unknown type such as 'storm'
  // gets the general title and no sentence.
  it('says why it was canceled', () => {
    const { BUSINESS_DECISION, CUSTOMER_DECISION } = CancellationReasonType;
    const tell = (cancellationReasonType: string | null, cancellationReasonComment?: string) => {
      const order = make({ cancellationReasonType, cancellationReasonComment });
      return [order.getCancellationReasonTypeLabel(), order.getCancellationReasonCommentDisplay()];
    };
    expect(tell(null, 'late')).toEqual([null, null]);
    expect(tell(CUSTOMER_DECISION, ' late ')).toEqual(['Canceled by the customer', 'late']);
    expect(tell(BUSINESS_DECISION, ' ')).toEqual(['Canceled by the business', 'The business gave no reason.']);
    expect(tell('storm')).toEqual(['Reason for canceling', null]);
  });
});

describe('people and times', () => {
  // Months count from 0, so 4 is May. The hours are local, which keeps the expected 10:00 and
  // 12:00 the same in whatever time zone the tests run.
  const service = (id: number, hour: number, minutes: number, professionalUser: object | null = null) => ({
    id,
    reservationDate: new Date(2024, 4, 1, hour),
    serviceItems: [{ duration: minutes }],
    professionalUser,
  });

  // The earliest start is 10:00; the ends are 11:30 and 12:00, of which the later counts, although
  // it belongs to the service that starts first. The service without a date is ignored for both.
  it('spans its appointments', () => {
    const order = make({ services: [service(1, 11, 30), service(2, 10, 120), { id: 3 }] });
    expect(order.getReservationDate()).toEqual(new Date(2024, 4, 1, 10));
    expect(order.getTimeSpan()).toMatch(/10:00.*12:00/);
    expect(make({ services: [{ id: 3 }] }).getTimeSpan()).toBe('');
  });

  // Leo comes first because his service does, and his second service does not move him. The
  // service without a professional must not leave a gap in the list.
  it('lists each professional once', () => {
    const [ana, leo] = [
      { id: 1, firstName: 'Ana' },
      { id: 2, firstName: 'Leo' },
    ];
    const order = make({
      services: [service(1, 9, 5, leo), service(2, 9, 5), service(3, 9, 5, ana), service(4, 9, 5, leo)],
    });
    expect(order.getProfessionals().map(person => person.id)).toEqual([2, 1]);
  });

  // Whoever requested the order goes before the customer on record, and both before the customers
  // of the services, of whom those without a name are skipped.
  it('names the customer', () => {
    const served = { services: [{ customer: { fullName: 'Eva' } }, {}, { customer: { fullName: 'Ian' } }] };
    expect(make({ ...served, requestUser: { firstName: 'Mia', lastName: 'Sol' } }).getCustomerName()).toBe('Mia Sol');
    expect(make({ ...served, requestCustomer: { fullName: 'Tom' } }).getCustomerName()).toBe('Tom');
    expect(make(served).getCustomerName()).toBe('Eva, Ian');
    // A blank name is not null, so the services are not asked; the general caption takes its
    // place.
    expect(make({ requestCustomer: { fullName: ' ' } }).getCustomerName()).toBe('Walk-in customer');
  });

  // The list starts as null, and the third call brings id 1 again: it must take the first place,
  // not become a third entry.
  it('replaces a service in its place, or adds it', () => {
    const order = make({});
    for (const id of [1, 2, 1]) order.addorUpdateService(new Service().deserialize({ id, reference: `${id}` }));
    expect(order.services?.map(({ id }) => id)).toEqual([1, 2]);
  });
});

describe('the receipt', () => {
  const modifiers = (quantity?: number) => [{ name: 'Cheese', price: 2, quantity }];
  const burger = (fields: object = {}) => ({ itemId: 1, name: 'Burger', price: 10, quantity: 1, ...fields });

  // A modifier without a quantity counts as one, so the first and third burgers merge: 10 less 2
  // for the cheese is 8, twice is 16. Two cheeses on one burger make another line, at 10 less 4.
  // Notes are compared without outer spaces, so 1 and 1.5 add up to 2.5.
  it('merges lines that print alike and shows modifiers apart', () => {
    const products = [
      burger({ modifiersDetails: modifiers() }),
      burger({ notes: 'no salt ' }),
      burger({ modifiersDetails: modifiers(1) }),
      burger({ modifiersDetails: modifiers(2) }),
      burger({ notes: 'no salt', quantity: '1.5' }),
    ];
    const order = make({ products });
    expect(order.getDetailsForPrint()).toMatchObject([
      { description: 'Burger', quantity: '2', price: '$8.00', value: '$16.00', modifiers: modifiers(2), notes: null },
      { quantity: '2.5', price: '$10.00', value: '$25.00', notes: 'no salt' },
      { quantity: '1', price: '$6.00', modifiers: modifiers(2) },
    ]);
    // Merging must work on copies: the product of the order still has its modifier without a
    // quantity, though the receipt shows 2.
    expect(order.products?.[0].modifiersDetails).toEqual([{ name: 'Cheese', price: 2 }]);
  });

  // Both professionals are called Ana, so only their ids can keep the lines apart. The canceled
  // cut would otherwise raise the first quantity to 3.
  it('keeps the work of two professionals apart, and leaves out what was called off', () => {
    const cut = (id: number, firstName: string) => ({
      professionalUserId: id,
      professionalUser: { id, firstName },
      serviceItems: [{ itemId: 3, name: 'Cut', price: 20 }],
    });
    const calledOff = { ...cut(1, 'Ana'), status: ServiceStatus.CANCELED };
    const order = make({ services: [cut(1, 'Ana'), cut(2, 'Ana'), cut(1, 'Ana'), calledOff] });
    expect(order.getDetailsForPrint()).toMatchObject([
      { quantity: '2', professional: 'Ana' },
      { quantity: '1', professional: 'Ana' },
    ]);
  });

  // A rate of 0 is not printed, a line without an amount is dropped, and one without a name is
  // called by the general word.
  it('names taxes with their rates', () => {
    const taxDetails = [
      { name: 'IVA', rate: 0.21, amount: '2.10' },
      { name: 'Bag', rate: 0, amount: 0.1 },
      { name: 'Unknown', rate: 0.1 },
      { rate: 0.1, amount: 1 },
    ];
    expect(make({ taxDetails }).getTaxDetailLines()).toEqual([
      { name: 'IVA (21%)', amount: 2.1 },
      { name: 'Bag', amount: 0.1 },
      { name: 'Tax (10%)', amount: 1 },
    ]);
    // When no detail has an amount, the tax of the order itself stands in as a single line.
    expect(make({ taxDetails: [{ name: 'IVA' }], tax: 3 }).getTaxDetailLines()).toEqual([{ name: 'Tax', amount: 3 }]);
  });

  // The figures agree with each other: 90 less 10 plus 20 is 100. The discount of 10 includes the
  // 4 for cash, so receipts print 6 and 4 apart.
  const amounts = { subtotal: 90, discount: 10, cashDiscountTotal: 4, tax: 20, total: 100, cashTotal: 96 };
  const paid = (fields: object) => make({ ...amounts, transactions: [payment(1, fields)] });

  it('leaves out tips and surcharges that are not there', () => {
    expect(make(amounts).getTotalsForPrint()).toEqual({
      subtotal: '$90.00',
      discount: '$6.00',
      cashDiscount: '$4.00',
      tax: '$20.00',
      tip: null,
      total: '$100.00',
      cashTotal: '$96.00',
      surcharge: null,
    });
  });

  // 25 of 100 is a quarter, so 90 becomes 22.50 and the tax of 20 becomes 5. The tip reads $0.00
  // here, where the receipt of the whole order gives null.
  it('shares the totals out to one payment of several', () => {
    const order = paid({ amount: 25 });
    const [transaction] = order.getPurchaseTransactions();
    expect(order.getTotalsForPrintSplitted(transaction)).toEqual({
      subtotal: '$22.50',
      discount: '$1.50',
      cashDiscount: '$1.00',
      tax: '$5.00',
      tip: '$0.00',
      total: '$25.00',
      surcharge: null,
    });
    expect(order.getTaxDetailsSplittedForPrint(transaction)).toEqual([{ name: 'Tax', amount: '$5.00' }]);
    // Without an amount no share can be worked out, so the totals of the whole order are printed.
    const [unknown] = paid({}).getPurchaseTransactions();
    expect(order.getTotalsForPrintSplitted(unknown)).toEqual(order.getTotalsForPrint());
  });

  // Rounding the lines one by one could leave them a cent away from the total. These figures are
  // odd on purpose, but exact as a whole: 10.01 less 0.68 plus 0.66 is 9.99.
  it('adds up on the receipt of each part, to the cent', () => {
    const taxDetails = [
      { name: 'City', rate: 0.02, amount: 0.19 },
      { name: 'State', rate: 0.05, amount: 0.47 },
    ];
    const figures = { subtotal: 10.01, discount: 0.68, cashDiscountTotal: 0.31, tax: 0.66, taxDetails, total: 9.99 };
    // Whole cents can be added and compared exactly; rounding removes the error of multiplying a
    // decimal fraction by 100.
    const cents = (text: string) => Math.round(Number(text.replace('$', '')) * 100);
    // Goes from 0.01 to 9.95 in steps of 7 cents, so that many different roundings occur without
    // trying each cent.
    for (let part = 1; part < 999; part += 7) {
      const [payment] = make({ ...figures, transactions: [{ ...sale, amount: part / 100 }] }).getPurchaseTransactions();
      const order = make(figures);
      const { subtotal, discount, cashDiscount, total } = order.getTotalsForPrintSplitted(payment);
      const taxes = order.getTaxDetailsSplittedForPrint(payment).map(({ amount }) => cents(amount));
      const lines = cents(subtotal) - cents(discount) - cents(cashDiscount) + taxes[0] + taxes[1];
      // The part stands on both sides only so that a failure shows which payment it was.
      expect([part, lines]).toEqual([part, cents(total)]);
    }
  });

  // Without the tip nothing remains of the total, and a share of it would be 0 / 0.
  it('prints amounts, not NaN, for an order that is all tip', () => {
    const order = make({ subtotal: 0, tax: 0, total: 5, tip: 5, transactions: [payment(1, { amount: 5, tips: 5 })] });
    const [transaction] = order.getPurchaseTransactions();
    expect(order.getTotalsForPrintSplitted(transaction)).toMatchObject({
      subtotal: '$0.00',
      tax: '$0.00',
      tip: '$5.00',
      total: '$5.00',
    });
    expect(order.getTaxDetailsSplittedForPrint(transaction)).toEqual([{ name: 'Tax', amount: '$0.00' }]);
  });
});

describe('payments', () => {
  const { ONLINE, PRESENT } = PaymentAcceptType;
  const tender = (type: string, amount: number, result?: object) => ({
    type,
    amount,
    processorTerminalTransaction: result && { result },
  });

  // Amounts repeat the ids, so they show which payment a tender came from. The refund is left out,
  // and the null tender has to be gone by the time the list is read.
  it('lists the tenders of what pays it, oldest first, or of one bill', () => {
    const transactions = [
      payment(9, { orderPaymentBillId: 2, tenders: [tender(TransactionTenderType.CASH, 9)] }),
      payment(3, { tenders: [tender(TransactionTenderType.CASH, 3), null] }),
      payment(5, { type: TransactionType.REFUND, tenders: [tender(TransactionTenderType.CASH, 5)] }),
    ];
    const order = make({ transactions });
    expect(order.getTenders().map(({ amount }) => amount)).toEqual([3, 9]);
    expect(order.getTenders(2).map(({ amount }) => amount)).toEqual([9]);
  });

  // A payment of 35 each, of which some is no longer counted as paid: it went back for an appointment that was called off.
  it.each([
    ['a part', [{ back: 10 }], 35, 10, 10],
    ['all of it', [{ back: 35 }], 35, 35, 35],
    ['all that somebody paid who did not come', [{ back: 35 }, { back: 0 }], 35, 0, 0],
    ['a part for somebody who did not come', [{ back: 15 }], 20, 0, 15],
  ])('tells what went back: %s', (_, payments, paidNow, refunded, onReceipt) => {
    // Refunds get ids from 10 upwards, clear of the payments. In the last row 35 was taken and 20
    // still counts as paid, so the 15 that went back are already deducted and refundedOf gives 0;
    // the receipt still tells them. In the first row nothing was deducted, so both give 10.
    const transactions = payments.flatMap(({ back }, at) => [
      payment(at + 1, { amount: 35, state: back === 35 ? TransactionState.REFUNDED : null }),
      ...(back ? [payment(at + 10, { type: TransactionType.REFUND, amount: back })] : []),
    ]);
    const order = make({ paid: paidNow, transactions });
    expect([refundedOf(order), refundedOnReceipt(order)]).toEqual([refunded, onReceipt]);
  });

  // The first payment has no tenders and must be passed over. The last digits come from the end of
  // the masked number, and an order paid in person gives null for the same transactions.
  it('finds the card that paid an online order', () => {
    const result = { approvalCode: 'A', maskedPan: '************1234', cardName: 'AMERICAN_EXPRESS' };
    const transactions = [payment(1), payment(2, { tenders: [tender(TransactionTenderType.ONLINE, 1, result)] })];
    expect(make({ paymentAcceptType: ONLINE, transactions }).displayPaymentMethod()).toMatchObject({
      type: PaymentMethodType.CARD,
      brand: CardBrand.AMERICAN_EXPRESS,
      last4: '1234',
    });
    expect(make({ paymentAcceptType: PRESENT, transactions }).displayPaymentMethod()).toBeNull();
    // A wallet may tell nothing about the card behind it, so the brand is unknown but the wallet
    // is named.
    const wallet = { walletType: 'google-pay' };
    const paidByPhone = [payment(1, { tenders: [tender(TransactionTenderType.ONLINE, 1, wallet)] })];
    expect(make({ paymentAcceptType: ONLINE, transactions: paidByPhone }).displayPaymentMethod()).toMatchObject({
      type: PaymentMethodType.WALLET,
      brand: CardBrand.UNKNOWN,
      wallet: 'google-pay',
    });
  });

  // The fields of the bill are laid over those of the order: total and products change, while the
  // notes stay. The id must remain 1, that of the order, not 8, that of the bill.
  it('shows one payer their share', () => {
    const order = make({ id: 1, total: 30, notes: 'table 4', products: [{ name: 'A' }, { name: 'B' }] });
    const bill = new OrderPaymentBill().deserialize({ id: 8, orderId: 1, total: 10, products: [{ name: 'B' }] });
    const share = Order.loadFromPaymentBill(order, bill);
    expect(share).toMatchObject({ id: 1, total: 10, notes: 'table 4', products: [{ name: 'B' }] });
    // Calling a method proves that the products are models again and not plain data; without a
    // price the total is 0.
    expect(share.products?.[0].getTotalPrice()).toBe(0);
    expect(order.total).toBe(30);
  });
});

describe('refunds by item', () => {
  // By default this order can be refunded by item. Of its services only item 21 qualifies: one has
  // no id to refer to, and 22 belongs to a canceled service.
  const order = (fields: object = {}) =>
    make({
      orderStatus: OrderStatus.COMPLETED,
      paymentStatus: OrderPaymentStatus.COMPLETED,
      transactions: [payment(1)],
      products: [{ id: 11, quantity: 2 }],
      services: [
        { status: ServiceStatus.COMPLETED, serviceItems: [{ id: 21 }, { name: 'not saved' }] },
        { status: ServiceStatus.CANCELED, serviceItems: [{ id: 22 }] },
      ],
      ...fields,
    });
  const refund = (fields: object) => new OrderRefund().deserialize(fields);
  // Ids and quantities come as text here, while the order has numbers, so matching them must not
  // depend on the type.
  const goods = refund({ products: [{ orderProductId: '11', quantity: '1.5' }] });
  const work = refund({ serviceItems: [{ serviceItemId: '21', quantity: 1 }] });
  const canceled = refund({ status: OrderRefundStatus.CANCELED, products: [{ orderProductId: 11, quantity: 2 }] });

  // Of 2 pieces 1.5 went back, which leaves 0.5; the canceled refund of 2 would otherwise leave
  // nothing.
  it('knows what is left', () => {
    const [product] = order().products ?? [];
    expect(order().getRemainingRefundQuantity(product, [goods, canceled])).toBe(0.5);
    expect(
      order()
        .getRefundableServiceItems([])
        .map(({ id }) => id),
    ).toEqual([21]);
    expect(order().getRefundableServiceItems([work])).toEqual([]);
  });

  const partly = { transactions: [payment(1), payment(2, { type: TransactionType.PARTIAL_REFUND })] };
  // Together with the 1.5 before it this uses up both pieces, and with the service item refunded
  // too, nothing is left to choose.
  const rest = refund({ products: [{ orderProductId: 11, quantity: 0.5 }] });
  // Part payment, or a refund of a mere amount, rules out refunds by item, unless one by item has
  // been made already: then the rest can follow in the same way.
  it.each([
    ['a paid order', {}, [], true],
    ['one that is not paid in full', { paymentStatus: OrderPaymentStatus.PARTIAL }, [], false],
    ['the same after a first item', { paymentStatus: OrderPaymentStatus.PARTIAL }, [work], true],
    ['one of which an amount was refunded', partly, [], false],
    ['the same with a refunded item', partly, [goods], true],
    ['one refunded to the last line', {}, [goods, rest, work], false],
    ['one without payments', { transactions: [] }, [], false],
    ['an open one', { orderStatus: OrderStatus.IN_PROGRESS }, [], false],
  ])('of %s', (_, fields, refunds, expected) => {
    expect(order(fields).canRefundByItem(refunds)).toBe(expected);
  });
});

// Take-out alone does not make a pickup order; it has to come from the delivery provider as well.
// Likewise, a user id means an independent seller only while there is no business.
it('knows where it comes from', () => {
  const uber = make({ sourceEntity: SourceEntity.UBER_EATS, type: OrderType.TAKE_OUT });
  expect([uber.isExternalProviderOrder(), uber.isPickupOrder(), uber.isEcommerceOrder()]).toEqual([true, true, false]);
  expect(make({ type: OrderType.TAKE_OUT }).isPickupOrder()).toBe(false);
  expect(make({ userId: 3 }).isForIndependentUser()).toBe(true);
  expect(make({ userId: 3, businessId: 4 }).isForIndependentUser()).toBe(false);
  expect(make({ products: [{ type: ItemType.GIFT_CARD }] }).hasGeneratedProducts()).toBe(true);
});

// 3 pieces, 1 for the 0.75 that is weighed, and 1 for the service make 5.
it('counts pieces, and one for what is weighed', () => {
  const products = [{ quantity: 3 }, { quantity: '0.75' }];
  expect(make({ products, services: [{}] }).getTotalItemCount()).toBe(5);
});

// The second reference would change the path or add a query if it were not encoded: the slash,
// question mark and equals sign are escaped, so it stays one segment.
it.each([
  ['production', 'AB-12', 'https://s.test/o/AB-12'],
  ['production', '../x?y=1', 'https://s.test/o/..%2Fx%3Fy%3D1'],
  ['qa', 'AB-12', 'https://shop.test/orders/quicklook/AB-12'],
])('links in %s the reference %s to its quick look', (CURRENT_ENVIRONMENT, reference, link) => {
  const addresses = { SHORT_DOMAIN: 'https://s.test', TANDREL_SHOP: 'https://shop.test' };
  // The object is shared between the rows and keeps what was set, so each row writes the
  // environment and both addresses anew.
  Object.assign(DeveloperConstants, { CURRENT_ENVIRONMENT, ...addresses });
  expect(make({ reference }).generateQuickLookLink()).toBe(link);
});

// Completed orders are searched too, since the state, not the status, says that a decision is
// pending. Both lists travel as text joined by commas, and without an argument the latest change
// comes first.
it('asks for the orders that wait for a decision', () => {
  expect(buildPendingActionOrdersSearchQuery()).toMatchObject({
    orderStatuses: 'requested,in-progress,completed',
    orderStates: 'pending-request-approval,pending-attachment-approval',
    orderDirection: 'desc',
  });
});

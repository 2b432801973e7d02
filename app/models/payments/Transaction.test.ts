/*
 * Checks what a transaction derives from its raw fields: merged tip tenders, what may still be
 * done with it, its amounts, the names of its tenders and the details of the card payment. Nearly
 * all cases start from one completed sale of 10 dollars and override what they are about.
 * Deserializing already normalizes, so the tenders seen here are the merged ones. The last test
 * groups transfers directly, without a transaction.
 */
import { Currency } from '../places/Currency';
import { PaymentMethodType } from './PaymentMethod';
import { Transaction, TransactionState, TransactionStatus, TransactionType } from './Transaction';
import { TransactionTenderType as Tender } from './TransactionTender';
import { TransactionTransfer, TransferType } from './TransactionTransfer';

/**
 * The given fields are spread last, so they replace the defaults; a case that names only a state
 * is still a completed sale of 10.
 */
const make = (fields: object) =>
  new Transaction().deserialize({
    id: 1,
    type: TransactionType.SALE,
    status: TransactionStatus.COMPLETED,
    state: TransactionState.CAPTURED,
    currency: Currency.USD,
    amount: 10,
    ...fields,
  });
/**
 * The terminal's fields can replace the type SALE, which is how a tip tender is made below.
 */
const card = (amount: number, terminal: object = {}) => ({
  type: Tender.PRESENT,
  amount,
  processorTerminalTransaction: { type: TransactionType.SALE, ...terminal },
});
const amountsOf = (transaction: Transaction) => transaction.tenders.map(({ type, amount }) => [type, amount]);

describe('tips charged after the sale', () => {
  const tip = (amount: number) => card(amount, { type: TransactionType.TIP_ADJUSTMENT });

  it('join the card that they were charged to', () => {
    // The tips stand on both sides of the card and one is text: 1.1 and 1.4 make 2.5, which brings
    // the card to 12.5. The cash keeps its amount and its place.
    const tenders = [{ type: Tender.CASH, amount: 5 }, tip(1.1), card(10), tip('1.4' as unknown as number)];
    expect(amountsOf(make({ tenders }))).toEqual([
      [Tender.CASH, 5],
      [Tender.PRESENT, 12.5],
    ]);
  });

  // Without a present card the tip tenders still leave the list, and their amount is added to no
  // other tender. An online tender counts as a tip only if the transaction itself is a tip
  // adjustment.
  it('go nowhere without a card', () => {
    expect(amountsOf(make({ tenders: [tip(2), { type: Tender.CASH, amount: 5 }] }))).toEqual([[Tender.CASH, 5]]);
    const online = { type: TransactionType.TIP_ADJUSTMENT, tenders: [{ type: Tender.ONLINE, amount: 2 }] };
    expect(make(online).tenders).toEqual([]);
  });

  // The copy is normalized again. The tip tender is gone after the first merge, so nothing is
  // added a second time and the card stays at 12.5 instead of reaching 15.
  it('stay where they are when the record is copied', () => {
    const transaction = make({ tenders: [card(10), tip(2.5)] });
    expect(amountsOf(transaction.getSerialized().deserialize())).toEqual([[Tender.PRESENT, 12.5]]);
  });
});

const { AUTHORIZED, CAPTURED, DECLINED, PARTIAL_REFUNDED, REFUNDED, REVERSED, VOIDED } = TransactionState;
const { AUTHORIZATION } = TransactionType;
const { PENDING } = TransactionStatus;

// The three answers differ on purpose. A refund of 9.99 leaves 0.01, so more can be refunded, but
// a partly refunded sale can no longer be voided. In an open batch a void is possible and a refund
// is not; once settled, it is the other way round. A captured authorization can be refunded even
// while its status is pending, whereas one merely authorized must be completed first.
it.each([
  ['a captured sale', {}, true, true, true],
  ['refunded but for a cent', { refundedAmount: '9.99', state: PARTIAL_REFUNDED }, true, false, true],
  ['refunded in full', { refundedAmount: 10, state: REFUNDED }, false, false, false],
  ['in an open batch', { batchId: 7 }, true, true, false],
  ['settled', { batchId: 7, settled: true }, true, false, true],
  ['still pending', { status: PENDING }, false, false, false],
  ['voided', { state: VOIDED }, false, false, false],
  ['reversed', { state: REVERSED }, false, false, false],
  ['declined', { state: DECLINED }, false, false, false],
  ['an authorization', { type: AUTHORIZATION, state: AUTHORIZED }, true, true, true],
  ['a pending authorization', { type: AUTHORIZATION, state: AUTHORIZED, status: PENDING }, false, false, false],
  ['a capture that is late to report', { type: AUTHORIZATION, state: CAPTURED, status: PENDING }, false, false, true],
  ['a refund', { type: TransactionType.REFUND }, false, false, false],
  ['a kind we do not know', { type: 'later' }, false, false, false],
])('tells of %s whether it pays, can be voided, can be refunded', (_, fields, pays, canVoid, canRefund) => {
  const transaction = make(fields);
  expect([transaction.isPurchase(), transaction.canVoid(), transaction.canRefund()]).toEqual([
    pays,
    canVoid,
    canRefund,
  ]);
});

// Forcing lifts only the batch and settlement conditions. With 10 of 10 refunded nothing is left,
// so even a forced refund is refused.
it('voids and refunds against the batch when forced', () => {
  expect(make({ settled: true }).canVoid(true)).toBe(true);
  expect(make({ batchId: 7 }).canRefund(true)).toBe(true);
  expect(make({ batchId: 7, refundedAmount: 10 }).canRefund(true)).toBe(false);
});

// With tips at 0 the tip transfers are summed, 1.1 + 2.2 = 3.3, which leaves 6.7 of the 10. The
// professional's part skips the transfer with a businessId: 1.1 + 4 = 5.1. Cash received is 10 +
// 5.5 = 15.5, but change without a cash tender counts as 0. Tips of 2 on the transaction itself
// win over the transfers.
it('counts tips, what is left without them, and the cash handed over', () => {
  const transfers = [
    { type: TransferType.TIP, amount: '1.1' },
    { type: TransferType.TIP, amount: 2.2, businessId: 3 },
    { type: TransferType.COMMISSION, amount: 4 },
  ];
  const transaction = make({ tips: 0, transfers, tenders: [{ type: Tender.CASH, amount: 10 }], change: '5.5' });
  expect(transaction.getTipsAmount()).toBe(3.3);
  expect(transaction.getTotalWithoutTips()).toBe(6.7);
  expect(transaction.getTransferProfessionalAmount()).toBe(5.1);
  expect(transaction.getCashTotalReceived()).toBe(15.5);
  expect(make({ change: 5 }).getCashTotalReceived()).toBe(0);
  expect(make({ tips: 2, transfers }).getTipsAmount()).toBe(2);
});

// Deserializing does not add the cash tender; it takes this call, and a pending payment stays
// without one.
it('takes a completed payment without tenders for cash', () => {
  const transaction = make({ amount: 20, createdAt: '2024-03-01T10:00:00Z' });
  transaction.generateMissingTender();
  expect(transaction.tenders).toMatchObject([{ type: Tender.CASH, amount: 20, currency: Currency.USD }]);
  expect(transaction.tenders[0].createdAt).toEqual(transaction.createdAt);
  const pending = make({ status: PENDING });
  pending.generateMissingTender();
  expect(pending.tenders).toEqual([]);
});

// A stored card ending in 4242 is present in every row, yet only the online tender takes its
// digits. A present card without digits of its own is called just Card.
it.each([
  ['the digits that the terminal read', card(1, { last4: '5678' }), 'Card 5678'],
  ['the end of a masked number', card(1, { maskedCardNumber: '411111******5678' }), 'Card 5678'],
  ['a wallet with the digits', card(1, { last4: '5678', result: { walletType: 'apple_pay' } }), 'Apple Pay 5678'],
  ['a card without digits', card(1), 'Card'],
  ['a transfer', { type: Tender.BANK_TRANSFER }, 'Transfer'],
  ['the stored card', { type: Tender.ONLINE }, 'Card 4242'],
  ['a tender of the business', { type: Tender.CUSTOM, customTypeName: 'Voucher' }, 'Voucher'],
])('names a tender by %s', (_, tender, text) => {
  const transaction = make({ tenders: [tender], paymentMethod: { type: PaymentMethodType.CARD, last4: '4242' } });
  expect(transaction.getTendersAttributes()).toMatchObject([{ text }]);
});

it('names a stored bank account', () => {
  const paymentMethod = { type: PaymentMethodType.BANK, last4: '6789' };
  const [{ text }] = make({ tenders: [{ type: Tender.ONLINE }], paymentMethod }).getTendersAttributes();
  expect(text).toBe('Account ending in 6789');
});

describe('what the card payment reported', () => {
  const processorActivity = { approvalCode: 'P1', merchantId: 77 };

  it('comes from the terminal, else from the processor', () => {
    // The empty date counts as no value and becomes null, and the number 12 is given back as text.
    const result = { approvalCode: 'T1', retrievalReferenceNum: 12, maskedPan: '****1234', transactionDate: '' };
    const atTerminal = make({ tenders: [card(10, { result })], processorActivity });
    expect(atTerminal.hasTerminalPayment()).toBe(true);
    // The payment has a terminal result but no provider reference, and this lookup asks for the
    // latter.
    expect(atTerminal.getTerminalPaymentTender()).toBeNull();
    expect(atTerminal.getProcessingInformation()).toMatchObject({
      approvalCode: 'T1',
      reference: '12',
      transactionDate: null,
    });
    // An empty result counts as no answer, so the processor's record is read instead.
    const unanswered = make({ tenders: [card(10, { result: {} })], processorActivity });
    expect(unanswered.hasTerminalPayment()).toBe(false);
    expect(unanswered.getProcessingInformation()).toMatchObject({ approvalCode: 'P1', merchantId: '77' });
  });

  it('is nothing when only a date is known', () => {
    expect(make({ processorActivity: { transactionDate: '2024-01-01' } }).hasProcessingInformation()).toBe(false);
    expect(make({ processorActivity }).hasProcessingInformation()).toBe(true);
  });
});

// The tips 1, 2 and '3' share user and transaction and become one entry of 6 at the place of the
// first, with fees of 3 × 0.1 = 0.3. A dollar fee known for one of them is kept, while a dollar
// amount known for none stays null. The commission and the other user's tip remain apart.
it('groups the tips of one professional, order and payment', () => {
  const transfer = (fields: object) =>
    new TransactionTransfer().deserialize({ type: TransferType.TIP, userId: 1, transactionId: 9, fee: 0.1, ...fields });
  const transfers = [
    transfer({ amount: 1 }),
    transfer({ amount: 7, type: TransferType.COMMISSION }),
    transfer({ amount: 2, usdFee: 0.5 }),
    transfer({ amount: 5, userId: 2 }),
    transfer({ amount: '3' }),
  ];
  expect(TransactionTransfer.groupTipTransfers(transfers)).toMatchObject([
    { amount: 6, fee: 0.3, usdFee: 0.5, usdAmount: null },
    { amount: 7 },
    { amount: 5 },
  ]);
  // The sum goes into a new transfer; the ones passed in keep their amounts.
  expect(transfers[0].amount).toBe(1);
});

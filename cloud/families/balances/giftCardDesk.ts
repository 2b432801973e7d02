import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { sumOf, toAmount } from '@/models/amounts';
import { BalanceOperationType } from '@/models/loyalty/Balance';
import { PlatformCardStatus } from '@/models/loyalty/PlatformCard';
import { Refusal } from '../../http';
import { publicPerson } from '../../identity/people';
import { type Call, hasRight, missing, ownRecord } from '../../rest/call';
import { clockOf } from '../../rest/clocks';
import type { Rules } from '../../rest/family';
import type { Records, Row } from '../../rest/records';
import { type Listing, searchOf, type Where } from '../../rest/search';
import { type Answer, byManager, byStaff } from '../../rest/who';
import { insertGiftCard, MOST } from '../orders/giftCards';
import { refreshOrder } from '../orders/refresh';
import { currencyOf } from '../orders/save';

const COLLECTION = 'platform-cards';
const GIFTS: Where = { type: 'gift' };
/** Deleted cards stay, so that money which a payment gives back finds its way. */
const LISTED: Where = { ...GIFTS, isDeleted: { not: [true, 1] } };

/** Whose card it is: somebody who is a customer here, or who keeps it in an account of her own. */
export const withCustomer = (records: Records, card: Row) => ({
  ...card,
  user: card.userId ? publicPerson(records.get('users', card.userId)) : null,
  customer: card.customerId ? records.get('customers', card.customerId) : null,
});

const isKnownWhole = ({ records, caller, owner }: Call) => hasRight(records, caller, owner);

/** Whoever knows a gift card's number can pay with it: managers read the whole, and all others how it ends. */
export const seenBy = (call: Call, card: Row): Row =>
  card.type !== 'gift' || isKnownWhole(call)
    ? card
    : { ...card, cardNumber: card.cardNumber?.slice(-4) ?? null, code: null };

const inList = (call: Call) => (card: Row) => withCustomer(call.records, seenBy(call, card));

// Finding --------------------------------------------------------------------------------------------------------------

const listing: Listing = {
  filters: ['status', 'balance.amount as amount', 'createdAt'],
  order: ['-createdAt', '-balance.amount'],
  page: 20,
};

/** Cards show their number in groups. */
const withoutGaps = (text: string) => (/^[\d\s-]+$/.test(text) ? text.replace(/[\s-]/g, '') : text);

/** One text as both the printed number and the scanned code means either; two texts mean both. */
function textsOf(query: URLSearchParams): Record<string, string> {
  const [cardNumber, code] = ['cardNumber', 'code'].map(name => withoutGaps(query.get(name)?.trim() ?? ''));
  if (cardNumber === code) return cardNumber ? { 'cardNumber|code': code } : {};
  return { ...(cardNumber && { cardNumber }), ...(code && { code }) };
}

const search: Answer = call => {
  const { records, owner, query } = call;
  if (query.get('orderField') === 'amount') query.set('orderField', 'balance.amount');
  const asked = searchOf(query, listing);
  // Number by number, a part would tell the whole.
  const texts = Object.entries(textsOf(query)).map(([field, text]) => [
    field,
    isKnownWhole(call) ? { part: text } : text,
  ]);
  const where = { ...asked.where, ...LISTED, ...Object.fromEntries(texts) };
  return {
    platformCards: records.find(COLLECTION, owner, { ...asked, words: '', where }).map(inList(call)),
    total: records.count(COLLECTION, owner, { where }),
  };
};

const MONTHS = 12;
const TOP = 5;
const balanceOf = ({ balance }: Row) => toAmount(balance?.amount);

/** What was put onto new cards in each month, and what cards have paid, less what came back. */
function months({ records, owner }: Call, cards: readonly Row[]) {
  const sums = clockOf(records, owner)
    .months(MONTHS)
    .map(({ from: month }) => ({ month, issuedAmount: 0, change: 0 }));
  const sumAt = (moment: string) => sums.findLast(({ month }) => month <= moment);
  for (const { createdAt, issuedAmount } of cards) {
    const sum = sumAt(createdAt);
    if (sum) sum.issuedAmount += toAmount(issuedAmount);
  }
  const where = { operationType: BalanceOperationType.GIFT_CARD, createdAt: { from: sums[0].month } };
  for (const { createdAt, amount } of records.find('balance-details', owner, { where }))
    sumAt(createdAt)!.change += amount;
  return sums.map(({ month, issuedAmount, change }) => ({
    month,
    issuedAmount: round(issuedAmount),
    redeemedAmount: round(issuedAmount - change),
  }));
}

const summary: Answer = call => {
  const { records, owner } = call;
  const all = records.find(COLLECTION, owner, { where: GIFTS });
  const cards = all.filter(({ isDeleted }) => !isDeleted);
  const monthly = months(call, all);
  const count = (status: string) => cards.filter(card => card.status === status).length;
  // Cards that were brought back owe nobody anything.
  const owed = cards.filter(({ status }) => status !== PlatformCardStatus.INACTIVE);
  return {
    outstandingLiability: round(sumOf(owed, balanceOf)),
    issuedCount: cards.length,
    redeemedThisPeriod: monthly.at(-1)!.redeemedAmount,
    ...Object.fromEntries(Object.values(PlatformCardStatus).map(status => [`${status}Count`, count(status)])),
    currency: currencyOf(records, owner),
    statusMix: Object.values(PlatformCardStatus).map(status => ({ status, quantity: count(status) })),
    monthly,
    topBalances: owed
      .filter(balanceOf)
      .sort((one, other) => balanceOf(other) - balanceOf(one))
      .slice(0, TOP)
      .map(inList(call)),
  };
};

// Changing -------------------------------------------------------------------------------------------------------------

const wrong = (reason: string, message: string, details?: object) =>
  new Refusal(400, `platform_card/${reason}`, message, details);

function giftCard(call: Call): Row {
  const card = ownRecord(call, COLLECTION, call.params.platformCardId);
  if (card.type !== 'gift') throw missing();
  return card;
}

const customerIdOf = (call: Call): number | null =>
  call.body.customerId ? ownRecord(call, 'customers', call.body.customerId).id : null;

/** Cards that the house gives away, or sells elsewhere. */
const generate: Answer = call => {
  const { records, owner, body } = call;
  const [amount, quantity] = [round(toAmount(body.amount)), Number(body.quantity)];
  if (amount <= 0) throw wrong('amount', 'A gift card needs an amount');
  if (!Number.isInteger(quantity) || quantity < 1 || quantity > MOST)
    throw wrong('quantity', 'That is no number of gift cards', { most: MOST });
  const currency = body.currency || currencyOf(records, owner);
  const about = { customerId: customerIdOf(call) };
  return {
    platformCards: Array.from({ length: quantity }, () =>
      withCustomer(records, insertGiftCard(records, owner, amount, currency, about)),
    ),
  };
};

const assign: Answer = call => {
  const { records } = call;
  const [card, customerId] = [giftCard(call), customerIdOf(call)];
  const balance = records.get('balances', card.balance.id);
  if (balance) records.update(balance, { businessCustomerId: customerId });
  return withCustomer(records, records.update(card, { customerId }));
};

const setStatus: Answer = call => {
  const { status } = call.body;
  if (!Object.values(PlatformCardStatus).includes(status)) throw wrong('status', 'There is no such status');
  const { records, caller } = call;
  const card = records.update(giftCard(call), { status });
  // One whose order was given back stays as it is: nobody has paid for it.
  if (card.orderId) refreshOrder(records, card.orderId, caller.user.id);
  return withCustomer(records, records.get(COLLECTION, card.id)!);
};

/** Nobody loses money: a card that still holds some is blocked instead. */
const remove: Answer = call => {
  const card = giftCard(call);
  if (balanceOf(card) > 0) throw new Refusal(409, 'platform_card/holds_money', 'There is still money on this card');
  call.records.update(card, { isDeleted: true });
};

/** Where the house looks after its gift cards. */
export const giftCardRules: Rules = {
  'GET PLATFORM_CARD_GIFT_MANAGE_BUSINESS': byStaff(search),
  'GET PLATFORM_CARD_GIFT_SUMMARY_BUSINESS': byStaff(summary),
  'POST PLATFORM_CARD_GIFT_GENERATE_BUSINESS': byManager(generate),
  'PUT PLATFORM_CARD_GIFT_CUSTOMER_BUSINESS': byManager(assign),
  'PUT PLATFORM_CARD_GIFT_STATUS_BUSINESS': byManager(setStatus),
  'DELETE PLATFORM_CARD_GIFT_DELETE_BUSINESS': byManager(remove),
};

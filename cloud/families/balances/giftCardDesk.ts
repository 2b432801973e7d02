import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { sumOf, toAmount } from '@/models/amounts';
import { PlatformCardStatus } from '@/models/loyalty/PlatformCard';
import { Refusal } from '../../http';
import { publicPerson } from '../../identity/people';
import { type Call, hasRight, missing, ownRecord } from '../../rest/call';
import type { Rules } from '../../rest/family';
import type { Records, Row } from '../../rest/records';
import { type Listing, searchOf, type Where } from '../../rest/search';
import { type Answer, byManager, byStaff } from '../../rest/who';
import { hasPaid, insertGiftCard, MOST, used } from '../orders/giftCards';
import { PURCHASES } from '../orders/refresh';
import { currencyOf } from '../orders/save';

const COLLECTION = 'platform-cards';
const GIFTS: Where = { type: 'gift' };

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

/** One text is sent as both the printed number and the scanned code. */
const search: Answer = call => {
  const { records, owner, query } = call;
  const asked = searchOf(query, listing);
  const text = (query.get('cardNumber') || query.get('code'))?.trim();
  // Number by number, a part would tell the whole.
  const where = {
    ...asked.where,
    ...GIFTS,
    ...(text && { 'cardNumber|code': isKnownWhole(call) ? { part: text } : text }),
  };
  return {
    platformCards: records.find(COLLECTION, owner, { ...asked, words: '', where }).map(inList(call)),
    total: records.count(COLLECTION, owner, { where }),
  };
};

const MONTHS = 6;
const TOP = 5;
const balanceOf = ({ balance }: Row) => toAmount(balance?.amount);

/** What cards have paid since the month began. */
function redeemedSince({ records, owner }: Call, from: string): number {
  const where = { ...PURCHASES, createdAt: { from }, 'tenders[].type': 'gift-card' };
  const tenders = records
    .find('transactions', owner, { where, order: 'createdAt' })
    .flatMap(payment => payment.tenders);
  return round(sumOf(tenders, ({ type, amount }) => (type === 'gift-card' ? amount : 0)));
}

const summary: Answer = call => {
  const { records, owner } = call;
  const cards = records.find(COLLECTION, owner, { where: GIFTS });
  const today = new Date();
  const monthAgo = (count: number) => new Date(today.getFullYear(), today.getMonth() - count, 1).toISOString();
  const issued = (from: string, to: string) =>
    round(sumOf(cards, ({ createdAt, issuedAmount }) => (createdAt >= from && createdAt < to ? issuedAmount : 0)));
  const count = (status: string) => cards.filter(card => card.status === status).length;
  // Cards that were brought back owe nobody anything.
  const owed = cards.filter(({ status }) => status !== PlatformCardStatus.INACTIVE);
  return {
    outstandingLiability: round(sumOf(owed, balanceOf)),
    issuedCount: cards.length,
    redeemedThisPeriod: redeemedSince(call, monthAgo(0)),
    ...Object.fromEntries(Object.values(PlatformCardStatus).map(status => [`${status}Count`, count(status)])),
    currency: currencyOf(records, owner),
    statusMix: Object.values(PlatformCardStatus).map(status => ({ status, quantity: count(status) })),
    monthly: Array.from({ length: MONTHS }, (_, at) => MONTHS - 1 - at).map(ago => ({
      month: monthAgo(ago),
      issuedAmount: issued(monthAgo(ago), monthAgo(ago - 1)),
    })),
    topBalances: owed
      .filter(balanceOf)
      .sort((one, other) => balanceOf(other) - balanceOf(one))
      .slice(0, TOP)
      .map(inList(call)),
  };
};

// Changing -------------------------------------------------------------------------------------------------------------

const wrong = (message: string) => new Refusal(400, 'platform_card/invalid', message);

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
  if (amount <= 0) throw wrong('A gift card needs an amount');
  if (!Number.isInteger(quantity) || quantity < 1 || quantity > MOST) throw wrong('That is no number of gift cards');
  const currency = body.currency || currencyOf(records, owner);
  const about = { customerId: customerIdOf(call) };
  return {
    platformCards: Array.from({ length: quantity }, () =>
      withCustomer(records, insertGiftCard(records, owner, amount, currency, about)),
    ),
  };
};

const assign: Answer = call =>
  withCustomer(call.records, call.records.update(giftCard(call), { customerId: customerIdOf(call) }));

const setStatus: Answer = call => {
  const { status } = call.body;
  if (!Object.values(PlatformCardStatus).includes(status)) throw wrong('There is no such status');
  return withCustomer(call.records, call.records.update(giftCard(call), { status }));
};

/** Whoever has bought a card, or paid with it, can ask for it: such a card is blocked instead. */
const remove: Answer = call => {
  const card = giftCard(call);
  if (card.orderId || hasPaid(card)) throw used();
  call.records.remove(card.id);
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

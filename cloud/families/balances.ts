/*
 * Serves gift cards, loyalty cards and coupons: lookups by number, code or order, the pictures on
 * the cards, and lists of balances, their movements and the cards. Lookups by number pass through
 * cardsOf, which tells an unknown card from an inactive one, and those by order end in soldWith.
 * The three lists are read-only, and a compose function fits their rows for the caller or adds
 * what belongs to them.
 */
import { Balance, BalanceDetail } from '@/models/loyalty/Balance';
import { PlatformCard } from '@/models/loyalty/PlatformCard';
import { PlatformCardAppearance } from '@/models/loyalty/PlatformCardAppearance';
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { Refusal } from '../http';
import { type Call, missing } from '../rest/call';
import type { Family } from '../rest/family';
import type { Row } from '../rest/records';
import { singleOf } from '../rest/resources';
import { type Answer, atWork, byAnybody, byCustomerToo, byManager, byStaff, inLauncher } from '../rest/who';
import { keepPicture } from './accounts';
import { giftCardRules, seenBy, withCustomer } from './balances/giftCardDesk';
import { cardFields, ownCardRules, withOrder } from './balances/ownCards';
import { openOrder } from './orders/access';
import { giftCardsWith } from './orders/giftCards';
import { balanceAmounts, cardBalances } from './orders/ledger';
import { cardsOfCoupons } from './orders/soldCoupons';

/** The account's cards of that number which are good for something now. */
function cardsOf(call: Call, ...types: string[]) {
  const { records, owner, query } = call;
  const cardNumber = query.get('cardNumber') ?? '';
  // Looks under this owner alone, so the card of another business counts as unknown. The types
  // keep a coupon's number from answering where a gift card is asked for.
  const known = records.list('platform-cards', owner, { cardNumber }).filter(({ type }) => types.includes(type));
  if (!known.length) throw missing();
  const cards = known.filter(({ status }) => status === 'active');
  // The reference carries the status of the first card found, such as platform_card/blocked, so
  // that the till can say why the card does not pay. One active card among several is enough to
  // get past this.
  if (!cards.length) throw new Refusal(409, `platform_card/${known[0].status}`, 'This card is not active');
  // Never empty here, which is why the rules below can take the first one without a check.
  return cards.map(card => withGiftCards(call, withCustomer(records, card)));
}

/** With what its member can pay with it. */
const withGiftCards = (call: Call, card: Row): Row =>
  card.type === 'loyalty'
    ? { ...card, giftCards: giftCardsWith(call.records, card).map(one => seenBy(call, one)) }
    : card;

function cardOfCode({ records, query }: Call) {
  // Anybody may ask, so there is no owner to search under and the code alone has to find the card.
  // An unknown code and an inactive card end in the same refusal.
  const [card] = records.list('platform-cards', null, { code: query.get('code') ?? '' });
  if (card?.status !== 'active') throw missing();
  return card;
}

/** The gift cards and coupons that an order has sold, for whoever may see the order. */
const soldWith = ({ records }: Call, order: Row | null) => {
  // The lookup by reference passes null when no order has it.
  if (!order) throw missing();
  // Cards point to their order by orderId, while coupons are worked out from the order itself and
  // put after them.
  return {
    platformCards: [...records.list('platform-cards', null, { orderId: order.id }), ...cardsOfCoupons(records, order)],
  };
};
/**
 * The usual card fields and the label besides; both order lookups answer with this shape.
 */
const soldCardFields = { platformCards: { ...cardFields, label: true as const } };

/**
 * The time comes after the change in the object, so a change can't bring its own.
 */
const setLook = (call: Call, change: object) =>
  call.records.update(singleOf(call, 'card-appearance'), { ...change, updatedAt: new Date().toISOString() });

/** A picture of the cards in a telephone's wallet. */
const uploadAs =
  (idField: string, urlField: string): Answer =>
  async call => {
    // The picture is kept first, because that has to be awaited; the atomic step holds just the
    // change of the record. Id and address are written together, so they belong to the same
    // picture.
    const { id, url } = await keepPicture(call);
    return call.records.atomically(() => setLook(call, { [idField]: id, [urlField]: url }));
  };

/** With the card that it lies on and the customer who has it, unless nobody wants to know. */
const withHolder = (call: Call) => {
  // Runs once for a call and returns the function that is then used on the rows, so the query is
  // read in one place for all of them.
  const { records, owner, query } = call;
  // Only the exact text false leaves something out: includePlatformCard=false skips the card,
  // while a missing parameter or any other value includes it.
  const wants = (what: string) => query.get(`include${what}`) !== 'false';
  return (balance: Row): Row => {
    // False when the card is not wanted, which becomes null in the answer just like a card that
    // isn't found. Unlike the lookups by number, this passes the card through seenBy.
    const card = wants('PlatformCard') && records.getOwn(owner, 'platform-cards', balance.platformCardId);
    return {
      ...balance,
      platformCard: card ? withCustomer(records, seenBy(call, card)) : null,
      businessCustomer: wants('BusinessCustomer')
        ? records.getOwn(owner, 'customers', balance.businessCustomerId)
        : null,
    };
  };
};

/** What customers have left on their cards and accounts. Only payments and refunds change it. */
export const balances: Family = {
  rules: {
    ...giftCardRules,
    ...ownCardRules,
    'GET PLATFORM_CARD_ORDER_CARDS_RETRIEVE': atWork(
      byCustomerToo(soldCardFields, call => soldWith(call, openOrder(call, call.query.get('orderId')).order)),
    ),
    'GET PLATFORM_CARD_ORDER_CARDS_RETRIEVE_FROM_REFERENCE': byAnybody(soldCardFields, call =>
      soldWith(call, call.records.list('orders', null, { reference: call.query.get('orderCode') ?? '' })[0] ?? null),
    ),
    'PUT PLATFORM_CARD_APPEARANCE_LOGO': byManager(uploadAs('resourceId', 'logoUrl')),
    'DELETE PLATFORM_CARD_APPEARANCE_LOGO': byManager(call => setLook(call, { resourceId: null, logoUrl: null })),
    'PUT PLATFORM_CARD_APPEARANCE_STRIP': byManager(uploadAs('stripResourceId', 'stripUrl')),
    'DELETE PLATFORM_CARD_APPEARANCE_STRIP': byManager(call =>
      setLook(call, { stripResourceId: null, stripUrl: null }),
    ),
    'GET PLATFORM_CARD_QUICKLOOK': byAnybody(cardFields, cardOfCode),
    'GET PLATFORM_CARD_MEMBER_CARD_BUSINESS_RETRIEVE': atWork(byStaff(call => cardsOf(call, 'loyalty')[0])),
    'GET PLATFORM_CARD_GIFT_CARD_BUSINESS_RETRIEVE': atWork(byStaff(call => cardsOf(call, 'gift', 'loyalty')[0])),
    'GET PLATFORM_CARD_COUPON_CARD_BUSINESS_RETRIEVE': atWork(
      byStaff(call => ({ platformCards: cardsOf(call, 'coupon') })),
    ),
  },
  resources: {
    balances: inLauncher(
      [Permission.LAUNCHER_CUSTOMERS],
      byStaff({
        model: Balance,
        list: 'balances',
        readOnly: true,
        guarded: balanceAmounts,
        filters: ['id', 'type', 'businessCustomerId as customerId', 'createdAt'],
        order: ['-createdAt'],
        links: ['platformCardId', 'businessCustomerId'],
        page: 25,
        compose: withHolder,
      }),
    ),
    'balance-details': inLauncher(
      [Permission.LAUNCHER_CUSTOMERS],
      byStaff({
        model: BalanceDetail,
        list: 'balanceDetails',
        readOnly: true,
        filters: ['balanceId', 'createdAt'],
        order: ['-createdAt'],
        asked: ['operationType'],
        links: ['orderId'],
        page: 25,
        compose: withOrder,
      }),
    ),
    'platform-cards': inLauncher(
      [Permission.LAUNCHER_CUSTOMERS],
      byStaff({
        model: PlatformCard,
        list: 'platformCards',
        readOnly: true,
        guarded: cardBalances,
        filters: ['customerId', 'parentId'],
        order: ['createdAt'],
        links: ['orderId'],
        views: { loyalty: { type: 'loyalty' } },
        // Fits the card to the caller in the same way as withHolder does, so this list and the
        // balances show a card alike.
        compose: call => card => seenBy(call, card),
      }),
    ),
    'card-appearance': byManager({ model: PlatformCardAppearance, list: 'cardAppearances', single: {} }),
  },
};

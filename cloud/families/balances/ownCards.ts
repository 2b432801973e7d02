import { Refusal } from '../../http';
import { businessFields } from '../../identity/people';
import { type Call, missing } from '../../rest/call';
import { findByCode } from '../../rest/codes';
import type { Rules } from '../../rest/family';
import { type OwnerPath, ownerFields, type Records, type Row } from '../../rest/records';
import { pick, shown } from '../../rest/shown';
import { type Answer, atWork, byCustomerToo, byStaff } from '../../rest/who';
import { pointBalances } from '../loyalty/points';
import { publicShop } from '../presence/storeTerms';

/** In one answer. */
const MOST = 100;

/** Whoever holds a card may see what is on it. */
export const cardFields = shown('id type status cardNumber code businessId userId customerId createdAt', {
  balance: shown('amount currency'),
});

/** The money on gift cards, as one of the things that somebody has to her credit. */
export const balancesOn = (cards: readonly Row[]) =>
  cards
    .filter(({ type, status, balance }) => type === 'gift' && status === 'active' && balance)
    .map(card => ({ id: card.id, type: 'customer-gift-card-balance', ...card.balance, platformCard: card }));

/** From whichever shop; what that shop knows of its customers is not told. */
const cardsOf = ({ records, caller }: Call) =>
  records.list('platform-cards', null, { userId: caller.user.id }).map(card => pick(cardFields, card) as Row);

/** Of several by which shops know her, the first is her main one. */
const ownCards: Answer = call => {
  const cards = cardsOf(call);
  const main = cards.find(({ type, status }) => type === 'loyalty' && status === 'active');
  return { platformCards: cards.map(card => ({ ...card, main: card === main })) };
};

/** Her own of this account: what lies on her cards, and what the shop owes her as its customer. */
function balancesAt(records: Records, owner: OwnerPath, userId: number): Row[] {
  const known = records.list('customers', owner, { referenceUserId: userId });
  const cards = records.list('platform-cards', owner, { userId }).filter(({ type }) => type === 'gift');
  const onCards = cards
    .filter(({ status }) => status === 'active')
    .flatMap(card =>
      records
        .list('balances', owner, { platformCardId: card.id })
        .map(balance => ({ ...balance, platformCard: pick(cardFields, card) })),
    );
  return [...onCards, ...known.flatMap(({ id }) => pointBalances(records, owner, id))];
}

const balanceFields = shown('id businessId userId type amount currency createdAt', {
  business: businessFields,
  platformCard: cardFields,
});

/** Where she holds a card or is known as a customer. */
const shopsOf = (records: Records, userId: number) =>
  new Set(
    [
      ...records.list('platform-cards', null, { userId }),
      ...records.list('customers', null, { referenceUserId: userId }),
    ].map(({ id }) => records.ownerOf(id)!),
  );

/** All that she has to her credit, each with the shop that owes it; the newest first. */
const wallet: Answer = ({ records, caller, query }) => {
  const { id: userId } = caller.user;
  const balances = [...shopsOf(records, userId)].flatMap(owner => {
    const { businessId = 0 } = ownerFields(owner);
    const business = publicShop(records, records.get('businesses', businessId));
    return balancesAt(records, owner, userId).map(balance => ({ ...balance, business }) as Row);
  });
  const newestFirst = balances.sort((one, other) => String(other.createdAt).localeCompare(String(one.createdAt)));
  const from = Math.max(0, Number(query.get('from')) || 0);
  return { balances: pick(balanceFields, newestFirst.slice(from, from + (Number(query.get('limit')) || MOST))) };
};

/** What has moved a balance, with the number by which people know its order. */
export const withOrder =
  ({ records }: Pick<Call, 'records'>) =>
  (movement: Row): Row => ({
    ...movement,
    orderSequence: movement.orderId ? (records.get('orders', movement.orderId)?.sequence ?? null) : null,
  });

/** What has moved one of them. Nobody reads that of somebody else. */
const movements: Answer = ({ records, caller, query }) => {
  const balanceId = Number(query.get('balanceId'));
  const owner = records.ownerOf(balanceId);
  const isHers = owner && balancesAt(records, owner, caller.user.id).some(({ id }) => id === balanceId);
  if (!isHers) throw missing();
  const page = { from: Number(query.get('from')) || 0, limit: Number(query.get('limit')) || MOST };
  const found = records.find('balance-details', owner, { where: { balanceId }, order: '-createdAt', ...page });
  const fields = shown('id balanceId operationType orderId orderSequence amount createdAt');
  return { balanceDetails: pick(fields, found.map(withOrder({ records }))) };
};

/** Whoever holds a card knows its number. Once it is somebody's, it stays hers. */
const keepCard: Answer = call => {
  const { records, caller, body, access } = call;
  const cardNumber = String(body.cardNumber ?? '');
  const card = findByCode(call, 'card', 'system', () =>
    records.list('platform-cards', null, { cardNumber }).find(({ status }) => status === 'active'),
  );
  if (card.userId && card.userId !== caller.user.id)
    throw new Refusal(409, 'platform_card/assigned', 'This card belongs to somebody else');
  access.enter(records.ownerOf(card.id)!);
  return records.update(card, { userId: caller.user.id });
};

/** The cards that people hold themselves. */
export const ownCardRules: Rules = {
  'GET PLATFORM_CARD_MEMBER_RETRIEVE': byStaff(ownCards),
  'POST PLATFORM_CARD_ASSIGN': atWork(byCustomerToo(cardFields, keepCard)),
  'GET USER_WALLET_BALANCE': byStaff(wallet),
  'GET USER_BALANCE_DETAILS': atWork(byStaff(movements)),
};

import { Refusal } from '../../http';
import type { Call } from '../../rest/call';
import { findByCode } from '../../rest/codes';
import type { Rules } from '../../rest/family';
import type { Row } from '../../rest/records';
import { pick, shown } from '../../rest/shown';
import { type Answer, atWork, byCustomerToo, byStaff } from '../../rest/who';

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

const ownCards: Answer = call => ({ platformCards: cardsOf(call) });
const wallet: Answer = call => ({ balances: balancesOn(cardsOf(call)) });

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
};

import { AccountsApi } from '@/api/accounts';
import { BalancesApi } from '@/api/balances';
import { ConnectionManager } from '@/api/ConnectionManager';
import { DiscountsApi } from '@/api/discounts';
import { SubscriptionsApi } from '@/api/subscriptions';
import { within } from '@/foundation/attempts';
import type { EventPayload } from '@/foundation/EventManager';
import { isValidUUID } from '@/foundation/format/names';
import { error } from '@/foundation/logs/errors';
import { noneIfNotFound } from '@/foundation/logs/ServerError';
import { session } from '@/foundation/session';
import type { Customer } from '@/models/customers/Customer';
import { type PlatformCard, PlatformCardType } from '@/models/loyalty/PlatformCard';
import type { OrderDiscount } from '@/models/orders/OrderDiscount';
import { type Coupon, CouponType } from '@/models/prices/Coupon';
import type { SubscriptionSubscriber } from '@/models/subscriptions/SubscriptionSubscriber';
import { CodeVerifierMode as Mode } from '@/shell/navigation/CodeVerifierMode';
import { parseWowDeepLink, parseWowQr } from '@/shell/navigation/partnerLink';
import { cardOf } from './cardOf';

const CARD_MS = 3_000;

type Answer = EventPayload<'CODE_VERIFIER_CHANGED'>;

/** What a code stands for. */
export type Finding =
  | { answer: Answer }
  /** A customer may have several, or none; several customers may share a phone number. */
  | { memberships: SubscriptionSubscriber[]; customerPlatformCard: PlatformCard | null; customers?: Customer[] }
  /** One number carries several coupons. */
  | { cards: PlatformCard[] }
  | { assigned: PlatformCard }
  | null;

/** A code as a camera or a scanner reads it, or a number that stands below the bars and can be typed. */
export interface Reading {
  code: string;
  barcode: string;
}

const api = () => ConnectionManager.getInstance(AccountsApi, BalancesApi, DiscountsApi, SubscriptionsApi);
const owner = () => session().getOwner() ?? { userId: null, businessId: null };
const textOf = ({ code, barcode }: Reading) => code || barcode;

/** Nothing where the server knows no such code. */
const known = <T>(answer: Promise<T>): Promise<T | null> => answer.catch(noneIfNotFound);

function verify({ code, barcode }: Reading) {
  const { userId, businessId } = owner();
  return known(api().verifyMembership(userId, businessId, cardOf(code) || null, cardOf(barcode) || null));
}

async function findMemberships(reading: Reading) {
  const result = await verify(reading);
  const own = result?.subscriptionCode?.subscriptionSubscriber;
  return {
    memberships: own ? [own] : (result?.memberships ?? []),
    customerPlatformCard: result?.card ?? null,
    customers: result?.customers ?? [],
  };
}

type Find = 'retrieveAvailableMemberCard' | 'retrieveAvailableGiftCard';

/** Cards carry both: a code for cameras, and a number for bars and people. */
async function askForCard(find: Find, text: string) {
  const { userId, businessId } = owner();
  return known(isValidUUID(text) ? api().retrievePlatformCardFromCode(text) : api()[find](userId, businessId, text));
}

/** The code of a member’s card opens the card alone; its number tells the shop what she can pay with it. */
async function withGiftCards(card: PlatformCard | null) {
  if (card?.type !== PlatformCardType.LOYALTY || card.giftCards || !card.cardNumber) return card;
  const { userId, businessId } = owner();
  return known(api().retrieveAvailableGiftCard(userId, businessId, card.cardNumber));
}

const answerWith = (platformCard: PlatformCard | null, mode: Mode): Finding =>
  platformCard && { answer: { platformCard, mode } };

const ways: Record<Mode, (reading: Reading) => Promise<Finding>> = {
  [Mode.SUBSCRIPTION_VERIFIER]: async reading => {
    const { memberships } = await findMemberships(reading);
    return memberships.length ? { memberships, customerPlatformCard: null } : null;
  },
  [Mode.CUSTOMER_SALE_VERIFIER]: async reading => {
    const found = await findMemberships(reading);
    return found.memberships.length || found.customerPlatformCard || found.customers?.length ? found : null;
  },
  [Mode.EXTERNAL_LOGIN_VERIFIER]: async reading => {
    const customToken = await known(api().loginWithAccessCode(textOf(reading)));
    return customToken ? { answer: { customToken } } : null;
  },
  [Mode.WOW_LINK_VERIFIER]: async reading => {
    const partnerLink = parseWowQr(textOf(reading)) ?? parseWowDeepLink(textOf(reading));
    return partnerLink && { answer: { mode: Mode.WOW_LINK_VERIFIER, partnerLink } };
  },
  [Mode.MEMBER_CARD_VERIFIER]: async reading =>
    answerWith(await askForCard('retrieveAvailableMemberCard', cardOf(textOf(reading))), Mode.MEMBER_CARD_VERIFIER),
  [Mode.GIFT_CARD_VERIFIER]: async reading => {
    const text = cardOf(textOf(reading));
    const card = await withGiftCards(await askForCard('retrieveAvailableGiftCard', text));
    if (card || isValidUUID(text)) return answerWith(card, Mode.GIFT_CARD_VERIFIER);
    const { userId, businessId } = owner();
    const cards = await known(api().retrieveAvailableCouponCard(userId, businessId, text));
    if (cards?.length) return { cards };
    const coupon = await known(api().retrieveCouponFromCode(userId, businessId, text, CouponType.ORDER));
    return coupon && { answer: { coupon, mode: Mode.GIFT_CARD_VERIFIER } };
  },
  [Mode.PLATFORM_CARD_ASSIGN_VERIFIER]: async reading => {
    const card = await known(api().assignPlatformCard(session().getUser()?.id, cardOf(textOf(reading))));
    return card && { assigned: card };
  },
  [Mode.ITEM_VERIFIER]: async reading => ({ answer: { mode: Mode.ITEM_VERIFIER, code: textOf(reading) } }),
  [Mode.EVENT_TICKET_VERIFIER]: async reading => ({
    answer: { mode: Mode.EVENT_TICKET_VERIFIER, code: textOf(reading) },
  }),
};

/** The coupon that a code stands for; of several under one number the next that the order does not have yet. */
export function couponIn(finding: Finding, taken: readonly OrderDiscount[]): Coupon | null {
  if (finding && 'answer' in finding)
    return finding.answer.coupon ?? finding.answer.platformCard?.balance?.coupon ?? null;
  const coupons = finding && 'cards' in finding ? finding.cards.flatMap(({ balance }) => balance?.coupon ?? []) : [];
  const isNew = ({ id }: Coupon) => !taken.some(({ coupon }) => coupon?.id === id);
  return coupons.find(isNew) ?? coupons[0] ?? null;
}

/** Asks the server, or the code itself, what it stands for in this mode; nothing for an unknown one. */
export const lookUp = (mode: Mode, reading: Reading) => ways[mode](reading);

/** The membership whose member shows this code on her phone. Digits that are somebody's phone number name nobody here. */
async function findShownMembership(code: string): Promise<Finding> {
  const shown = await verify({ code, barcode: code });
  const membership = shown?.subscriptionCode?.subscriptionSubscriber;
  return membership ? { memberships: [membership], customerPlatformCard: null } : null;
}

/** What a scanned code stands for that is no item’s. A sale does not wait long for that, nor fail with it. */
export async function findCard(code: string): Promise<Finding> {
  try {
    return await within(
      'findCard',
      CARD_MS,
      async () => (await lookUp(Mode.GIFT_CARD_VERIFIER, { code, barcode: '' })) ?? findShownMembership(code),
    );
  } catch (failure) {
    error('findCard', failure);
    return null;
  }
}

/*
 * Requests customers' balances and the cards that carry them: member, gift, coupon and loyalty
 * cards, and how those look in a telephone's wallet. Filters become a query string through
 * `buildQueryString`, the address is filled by `at` or `atOwner`, and a reader turns the answer
 * into models. The two lookups that work without a session send `applicationKey` and the
 * `anonymous` option instead. The class keeps no state, so a caller has to replace its own copy of
 * a card or an appearance with the one that a change answers.
 */
import { buildQueryString } from '@/foundation/requests';
import { Balance, BalanceDetail } from '@/models/loyalty/Balance';
import { GiftCardSummary } from '@/models/loyalty/GiftCardSummary';
import { PlatformCard, type PlatformCardStatus } from '@/models/loyalty/PlatformCard';
import { PlatformCardAppearance } from '@/models/loyalty/PlatformCardAppearance';
import type { Json } from '@/models/Model';
import type { Currency } from '@/models/places/Currency';
import { ApiCore, type Id } from './core/ApiCore';
import { at, atOwner } from './core/address';
import { list, listOrNone, nothing, one } from './core/answers';
import { applicationKey } from './core/applicationKey';
import { form, type Upload } from './core/forms';
import { url } from './urls/balances';

/** Which gift cards, in which sequence, and from where on. */
interface GiftCardQuery {
  /**
   * Null and undefined both mean the start of the list; `searchGiftPlatformCards` puts 0 in their
   * place, and 20 for a missing `limit`.
   */
  from?: number | null;
  limit?: number | null;
  cardNumber?: string | null;
  code?: string | null;
  status?: PlatformCardStatus | null;
  /**
   * This field and those below it are not touched by the search: they reach `buildQueryString`
   * just as the caller gave them.
   */
  minAmount?: number | null;
  maxAmount?: number | null;
  startCreatedAt?: Date | string | null;
  endCreatedAt?: Date | string | null;
  orderField?: string | null;
  orderDirection?: 'asc' | 'desc' | null;
}

/**
 * Readers are plain functions of the body, so they are built once and shared.
 * `retrieveAvailableCouponCard` also calls this one directly.
 */
const cards = list(PlatformCard, 'platformCards');
/**
 * The reader for searches, newly generated cards and loyalty cards. The search takes `length` from
 * its result, so it has to answer an array even when there are no cards.
 */
const cardsOrNone = listOrNone(PlatformCard, 'platformCards');

/** What customers have to their credit, and the cards that carry it. */
export class BalancesApi extends ApiCore {
  retrieveBalances(userId: Id, businessId: Id, filters: object = {}) {
    const address = atOwner(url.USER_BALANCE, { userId, businessId, query: buildQueryString(filters) });
    return this.get(address, list(Balance, 'balances'));
  }

  /** What somebody has with all businesses. */
  retrieveBalancesWallet(userId: Id, filters: object = {}) {
    const address = at(url.USER_WALLET_BALANCE, { userId, query: buildQueryString(filters) });
    return this.get(address, list(Balance, 'balances'));
  }

  retrieveBalanceDetails(userId: Id, businessId: Id, balanceId: Id, filters: object = {}) {
    // The balance is already named in the address. Setting `balanceId` to null after the spread
    // overrides one that came with the filters: `{ balanceId: 7, limit: 5 }` becomes `{ balanceId:
    // null, limit: 5 }`. Placed before the spread, the caller's value would win.
    const query = buildQueryString({ ...filters, balanceId: null });
    const address = atOwner(url.USER_BALANCE_DETAILS, { userId, businessId, balanceId, query });
    return this.get(address, list(BalanceDetail, 'balanceDetails'));
  }

  // Cards --------------------------------------------------------------------------------------------------------------

  retrieveOrderPlatformCards(userId: Id, orderId: Id) {
    return this.get(at(url.PLATFORM_CARD_ORDER_CARDS_RETRIEVE, { userId, orderId }), cards);
  }

  /** For whoever holds the receipt; nobody needs to be signed in. */
  retrieveOrderPlatformCardsFromReference(orderCode: string) {
    // The order's code and the application's key stand in for a session, so the code alone decides
    // which cards are shown.
    const values = { orderCode, key: applicationKey() };
    return this.get(at(url.PLATFORM_CARD_ORDER_CARDS_RETRIEVE_FROM_REFERENCE, values), cards, { anonymous: true });
  }

  retrievePlatformCardFromCode(code: string) {
    const address = at(url.PLATFORM_CARD_QUICKLOOK, { code, key: applicationKey() });
    return this.get(address, one(PlatformCard), { anonymous: true });
  }

  retrieveMemberPlatformCards(userId: Id) {
    return this.get(at(url.PLATFORM_CARD_MEMBER_RETRIEVE, { userId }), cards);
  }

  retrieveAvailableMemberCard(userId: Id, businessId: Id, cardNumber: string) {
    const address = atOwner(url.PLATFORM_CARD_MEMBER_CARD_USER_RETRIEVE, { userId, businessId, cardNumber });
    return this.get(address, one(PlatformCard));
  }

  retrieveAvailableGiftCard(userId: Id, businessId: Id, cardNumber: string) {
    const address = atOwner(url.PLATFORM_CARD_GIFT_CARD_USER_RETRIEVE, { userId, businessId, cardNumber });
    return this.get(address, one(PlatformCard));
  }

  /** One number may carry several coupons. */
  retrieveAvailableCouponCard(userId: Id, businessId: Id, cardNumber: string) {
    const address = atOwner(url.PLATFORM_CARD_COUPON_CARD_USER_RETRIEVE, { userId, businessId, cardNumber });
    // The answer comes in two shapes: an object with a `platformCards` array, or the card itself
    // as the whole body. The second is wrapped, so callers get an array either way, with one entry
    // for a single card.
    return this.get(address, body => (Array.isArray(body.platformCards) ? cards(body) : [one(PlatformCard)(body)]));
  }

  /** Makes the card the signed-in person's own. */
  assignPlatformCard(userId: Id, cardNumber: string) {
    return this.post(at(url.PLATFORM_CARD_ASSIGN, { userId }), { cardNumber }, one(PlatformCard));
  }

  // Gift cards ---------------------------------------------------------------------------------------------------------

  searchGiftPlatformCards(userId: Id, businessId: Id, filters: GiftCardQuery = {}) {
    // Takes out the four fields that need a default or cleaning; the rest stay in `others`, so the
    // spread below cannot bring the raw values back.
    const { from, limit, cardNumber, code, ...others } = filters;
    // `??` keeps a zero, while `||` also turns an empty search box into null. For example `{ from:
    // 40, cardNumber: '' }` gives from 40, limit 20 and cardNumber null.
    const page = { from: from ?? 0, limit: limit ?? 20, cardNumber: cardNumber || null, code: code || null };
    const query = buildQueryString({ ...page, ...others });
    return this.get(atOwner(url.PLATFORM_CARD_GIFT_MANAGE_USER, { userId, businessId, query }), (body: Json) => {
      const found = cardsOrNone(body);
      // `total` counts all matches, not this page: 20 cards may come with a total of 57. Without
      // one from the server it falls back to the cards in hand, so a caller that pages by it would
      // stop here. A total of 0 is kept.
      return { cards: found, total: Number(body.total ?? found.length) };
    });
  }

  retrieveGiftCardSummary(userId: Id, businessId: Id) {
    return this.get(atOwner(url.PLATFORM_CARD_GIFT_SUMMARY_USER, { userId, businessId }), one(GiftCardSummary));
  }

  generateMerchantGiftCards(
    userId: Id,
    businessId: Id,
    amount: number,
    quantity: number,
    currency: Currency,
    customerId: Id = null,
  ) {
    const address = atOwner(url.PLATFORM_CARD_GIFT_GENERATE_USER, { userId, businessId });
    // `customerId` is sent even when it is null, which leaves the new cards without a customer.
    return this.post(address, { amount, quantity, currency, customerId }, cardsOrNone);
  }

  /** Nobody's, without a customer. */
  assignGiftPlatformCardCustomer(userId: Id, businessId: Id, platformCardId: Id, customerId: Id = null) {
    const address = atOwner(url.PLATFORM_CARD_GIFT_CUSTOMER_USER, { userId, businessId, platformCardId });
    // Leaving the customer out does not mean "no change": the default null goes to the server and
    // takes the card from whoever had it.
    return this.put(address, { customerId }, one(PlatformCard));
  }

  updateGiftPlatformCardStatus(userId: Id, businessId: Id, platformCardId: Id, status: PlatformCardStatus) {
    const address = atOwner(url.PLATFORM_CARD_GIFT_STATUS_USER, { userId, businessId, platformCardId });
    return this.put(address, { status }, one(PlatformCard));
  }

  deleteGiftPlatformCard(userId: Id, businessId: Id, platformCardId: Id) {
    // No card comes back, unlike after a change of status, so the caller has to drop it from its
    // own list.
    return this.delete(atOwner(url.PLATFORM_CARD_GIFT_DELETE_USER, { userId, businessId, platformCardId }), nothing);
  }

  // Loyalty cards ------------------------------------------------------------------------------------------------------

  /** Oldest first: the first one is the customer's own. With a parent, the cards that belong to it. */
  retrieveBusinessLoyaltyCards(businessId: Id, customerId: Id, parentId: Id = null) {
    // One request of at most 100 and no further pages. Because of the ascending order, it is the
    // newest cards that are missing beyond that, never the customer's first one.
    const sequence = { limit: 100, orderField: 'createdAt', orderDirection: 'asc' };
    const query = buildQueryString({ customerId, ...sequence, parentId: parentId || null });
    // Here the query goes in as a request option and not as a value of the address, as it does in
    // the methods above.
    return this.get(at(url.PLATFORM_CARD_LOYALTY_BUSINESS, { businessId }), cardsOrNone, { query });
  }

  /**
   * `customerId` and `userId` must both be named, though an `Id` may be null. With `parentId` the
   * new card belongs to another one and is found again by passing that parent to
   * `retrieveBusinessLoyaltyCards`.
   */
  createBusinessLoyaltyCard(
    businessId: Id,
    card: { customerId: Id; userId: Id; parentId?: Id; label?: string | null },
  ) {
    return this.post(at(url.PLATFORM_CARD_LOYALTY_BUSINESS, { businessId }), card, one(PlatformCard));
  }

  // How the cards look in a telephone's wallet -------------------------------------------------------------------------

  retrieveWalletGooglePassDownload(platformCardCode: string): Promise<string> {
    const address = at(url.WALLET_GOOGLE_PASS_DOWNLAOD, { platformCardCode, key: applicationKey() });
    // Here a request is made, and the address for saving the pass comes out of its answer.
    return this.get(address, ({ saveUrl }) => saveUrl);
  }

  /** The address that the telephone opens by itself. */
  retrieveWalletApplePassDownload(platformCardCode: string): string {
    // Sends nothing and returns at once, without a promise. A wrong code therefore shows only when
    // the telephone opens the address.
    return at(url.WALLET_APPLE_PASS_DOWNLOAD, { platformCardCode }).url;
  }

  retrievePlatformCardAppearance(businessId: Id) {
    return this.get(at(url.PLATFORM_CARD_APPEARANCE, { businessId }), one(PlatformCardAppearance));
  }

  updatePlatformCardAppearance(businessId: Id, appearance: Partial<PlatformCardAppearance>) {
    // The body may hold just some of the fields, while the answer is read as a whole appearance.
    // The methods for logo and strip answer the same model.
    return this.put(at(url.PLATFORM_CARD_APPEARANCE, { businessId }), appearance, one(PlatformCardAppearance));
  }

  uploadPlatformCardAppearanceLogo(businessId: Id, file: Upload) {
    const address = at(url.PLATFORM_CARD_APPEARANCE_LOGO, { businessId });
    return this.put(address, form({ file }), one(PlatformCardAppearance));
  }

  deletePlatformCardAppearanceLogo(businessId: Id) {
    // Same address as the upload, told apart by the HTTP method; the strip works the same way.
    return this.delete(at(url.PLATFORM_CARD_APPEARANCE_LOGO, { businessId }), one(PlatformCardAppearance));
  }

  uploadPlatformCardAppearanceStrip(businessId: Id, file: Upload) {
    const address = at(url.PLATFORM_CARD_APPEARANCE_STRIP, { businessId });
    return this.put(address, form({ file }), one(PlatformCardAppearance));
  }

  deletePlatformCardAppearanceStrip(businessId: Id) {
    return this.delete(at(url.PLATFORM_CARD_APPEARANCE_STRIP, { businessId }), one(PlatformCardAppearance));
  }

  /** Brings the cards that people hold already in line. */
  syncPlatformCardAppearance(businessId: Id) {
    // None of the methods above calls this. After changing colours, logo or strip, the caller has
    // to ask for it separately if cards already handed out should follow.
    return this.post(at(url.PLATFORM_CARD_APPEARANCE_SYNC, { businessId }), {}, one(PlatformCardAppearance));
  }
}

/** What a code is read for. */
export const CodeVerifierMode = {
  SUBSCRIPTION_VERIFIER: 'subscription_verifier',
  CUSTOMER_SALE_VERIFIER: 'customer_sale_verifier',
  EXTERNAL_LOGIN_VERIFIER: 'external_login_verifier',
  WOW_LINK_VERIFIER: 'wow_link_verifier',
  MEMBER_CARD_VERIFIER: 'member_card_verifier',
  GIFT_CARD_VERIFIER: 'gift_card_verifier',
  PLATFORM_CARD_ASSIGN_VERIFIER: 'platform_card_assign_verifier',
  /** Gives the code itself, as it stands on an article. */
  ITEM_VERIFIER: 'item_verifier',
  /** Gives the code itself, as it stands on a ticket for an event. */
  EVENT_TICKET_VERIFIER: 'event_ticket_verifier',
} as const;
export type CodeVerifierMode = (typeof CodeVerifierMode)[keyof typeof CodeVerifierMode];

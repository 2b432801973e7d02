/*
 * Gathers the figures of a gift card report. Counts start at 0 and lists empty, so only `currency`
 * can be null at first; `topBalances` become cards, the other lists stay plain JSON.
 */
import type { Json } from '../Model';
import type { Currency } from '../places/Currency';
import { Summary } from '../Summary';
import { PlatformCard } from './PlatformCard';

/** What a seller's gift cards come to. */
export class GiftCardSummary extends Summary {
  static override nested = { topBalances: () => PlatformCard };
  /** Still owed on issued cards. */
  outstandingLiability = 0;
  issuedCount = 0;
  redeemedThisPeriod = 0;
  frozenCount = 0;
  blockedCount = 0;
  activeCount = 0;
  inactiveCount = 0;
  currency: Currency | null = null;
  statusMix: Json[] = [];
  monthly: ({ issuedAmount: number } & Json)[] = [];
  topBalances: PlatformCard[] = [];
}

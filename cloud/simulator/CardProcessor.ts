import { getCardBrandFromBin } from '@/foundation/format/cards';
import type { CardBrand } from '@/models/payments/PaymentMethod';
import { Refusal } from '../http';
import type { Tokens } from '../identity/tokens';
import type { Records, Row } from '../rest/records';

/** What a bank says to a charge; all but the first are refusals. */
export type Verdict = 'approved' | 'declined' | 'funds' | 'expired' | 'code';

/** The published test cards, by their last digits. No other one is taken, since no money moves here. */
const VERDICTS: Record<string, Verdict> = {
  '4242': 'approved',
  '0002': 'declined',
  '9995': 'funds',
  '0069': 'expired',
  '0127': 'code',
};
const CARDS = Object.keys(VERDICTS).map(last4 => (last4 === '4242' ? '4242'.repeat(4) : `400000000000${last4}`));

const TOKEN_MS = 15 * 60 * 1000;
/** For somebody who looks for her card first. */
const PAGE_MS = 30 * 60 * 1000;
/** What the introduction of a card page is for. */
const CARD_PAGE = 'card';

/** All that is ever kept of a card. */
interface CardFacts {
  brand: CardBrand;
  last4: string;
  expirationMonth: number;
  expirationYear: number;
}

/** What somebody has typed on the card page: a whole card, or only the code of one that is known. */
export interface Typed {
  number?: unknown;
  expiry?: unknown;
  code?: unknown;
}

const wrong = (field: string) => new Refusal(400, `card/${field}`, `The ${field} of the card is wrong`);
const digitsOf = (value: unknown) => String(value ?? '').replace(/[\s/]/g, '');

function readCode({ code }: Typed) {
  if (!/^\d{3,4}$/.test(digitsOf(code))) throw wrong('code');
  return {};
}

function readCard({ number, expiry }: Typed): CardFacts {
  const digits = digitsOf(number);
  if (!CARDS.includes(digits)) throw wrong('number');
  const [, month, year] = /^(0[1-9]|1[0-2])(\d\d)$/.exec(digitsOf(expiry)) ?? [];
  const [expirationMonth, expirationYear] = [Number(month), 2000 + Number(year)];
  if (!month || new Date(expirationYear, expirationMonth) <= new Date()) throw wrong('expiry');
  return { brand: getCardBrandFromBin(digits), last4: digits.slice(-4), expirationMonth, expirationYear };
}

/**
 * Stands in for a card processor, and serves only merchants that are marked for practice. What is typed on its page leaves
 * it as a token that serves once; the number and the code are forgotten with the request that brought them.
 */
export class CardProcessor {
  constructor(
    private readonly records: Records,
    private readonly tokens: Tokens,
  ) {}

  /** Whoever has opened a card page; nobody with a token that is for something else, or has run out. */
  openPage(token: unknown): { userId: number } | null {
    const page = this.tokens.find('introduction', token);
    if (page?.more.origin !== CARD_PAGE) return null;
    this.tokens.prolong(page.id, PAGE_MS);
    return { userId: page.more.userId };
  }

  /** A whole card, for whoever charges it at once. */
  read(typed: Typed): CardFacts {
    readCode(typed);
    return readCard(typed);
  }

  /** Takes what was typed, and gives a token for it. */
  take(pageToken: unknown, typed: Typed): { token: string } & Partial<CardFacts> {
    const page = this.openPage(pageToken);
    if (!page) throw new Refusal(401, 'card/page', 'This page has run out');
    const facts = typed.number === undefined ? readCode(typed) : this.read(typed);
    const { secret } = this.tokens.open('card', `person ${page.userId}`, TOKEN_MS, { userId: page.userId, facts });
    return { token: secret, ...facts };
  }

  /** What a token stands for, once, for the person who has typed it; nothing but the code where no card came with it. */
  redeem(token: unknown, userId: number): Partial<CardFacts> {
    const typed = this.tokens.find('card', token);
    if (typed?.more.userId !== userId) throw new Refusal(409, 'card/token', 'This card was saved already, or too late');
    this.tokens.close(typed.id);
    return typed.more.facts;
  }

  /** Charges a stored card. One key is one charge, however often it comes. */
  charge(card: Row, key: string, amount: number, currency: string): Verdict {
    const { id: cardId, last4, isCodeRight } = card;
    const [known] = this.records.list('practice-charges', 'system', { onceKey: key });
    if (known) {
      if (known.card !== cardId || known.amount !== amount) throw new Error('This key has charged something else');
      return 'approved';
    }
    const said = VERDICTS[last4] ?? 'approved';
    const verdict = said === 'code' && isCodeRight ? 'approved' : said;
    if (verdict === 'approved')
      this.records.insert('practice-charges', 'system', {
        ...{ onceKey: key, card: cardId, last4, amount, currency },
        createdAt: new Date().toISOString(),
      });
    return verdict;
  }
}

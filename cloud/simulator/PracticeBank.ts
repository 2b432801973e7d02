import { createHash } from 'node:crypto';
import { startOfDay } from '@/foundation/format/dates';
import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { sumOf, toAmount } from '@/models/amounts';
import type { OwnerPath, Records, Row } from '../rest/records';

/** A line of an account, as the bank tells it. */
interface BankLine {
  externalId: string;
  transactionDate: string;
  merchantName: string | null;
  description: string;
  amount: number;
  currency: string;
  direction: 'credit' | 'debit';
  type: string;
}

const DAY_MS = 24 * 60 * 60 * 1000;
const MONTHS = 3;
/** Further back it tells nothing. */
const DAYS_TOLD = 60;
const OPENING = 12_000;
/** Set aside every week, at another bank. */
const SAVED = { since: Date.UTC(2026, 0, 5), weekly: 100 };
/** What any bank account sees now and then, and no book of a shop explains. */
const STRAY: [day: number, name: string, amount: number, direction: BankLine['direction']][] = [
  [3, 'Account fee', 12, 'debit'],
  [11, 'City Parking', 38.5, 'debit'],
  [19, 'Cash deposit', 260, 'credit'],
];

/**
 * A bank to practise with, for shops whose card processing is for practice, too. It stands outside the cloud as a real one
 * would. Its lines follow from what such a shop has written down: each closed card batch arrives a day later, each bill
 * that was paid by transfer leaves, and a few lines fit nothing. No money moves.
 */
export class PracticeBank {
  constructor(private readonly records: Records) {}

  serves(owner: OwnerPath): boolean {
    return this.records.list('merchants', owner).some(({ isPractice }) => isPractice === true);
  }

  /** What a real bank would show its customer, as a code and as text; nobody ever calls that address. */
  linkFor(owner: OwnerPath) {
    const code = createHash('sha256').update(`practice bank ${owner}`).digest('base64url').slice(0, 16);
    return { v: '1', partner: 'tandrel', code, api: 'https://practice-bank.invalid' };
  }

  accepts(owner: OwnerPath, { code, api }: Record<string, unknown>): boolean {
    const link = this.linkFor(owner);
    return this.serves(owner) && code === link.code && api === link.api;
  }

  private currencyOf(owner: OwnerPath): string {
    return this.records.list('payment-collectors', owner)[0]?.currency ?? 'usd';
  }

  lines(owner: OwnerPath): BankLine[] {
    if (!this.serves(owner)) return [];
    const currency = this.currencyOf(owner);
    const now = Date.now();
    const batches = this.records
      .list('batches', owner, { status: 'closed' })
      .filter(({ netAmount }) => netAmount > 0)
      .map(
        (batch): BankLine => ({
          externalId: `deposit-${batch.id}`,
          transactionDate: new Date(Date.parse(batch.closedAt) + DAY_MS).toISOString(),
          merchantName: 'Card deposit',
          description: `CARD SETTLEMENT ${batch.sequenceNumber}`,
          amount: round(batch.netAmount),
          currency: batch.currency,
          direction: 'credit',
          type: 'deposit',
        }),
      );
    const bills = this.records.list('expenses', owner).flatMap(expense =>
      ((expense.transactions ?? []) as Row[])
        .filter(({ paymentType, isFromBank }) => paymentType === 'bank-transfer' && !isFromBank)
        .map((payment): BankLine => {
          const supplier = this.records.getOwn(owner, 'suppliers', expense.supplierId);
          return {
            externalId: `transfer-${expense.id}-${payment.id}`,
            transactionDate: new Date(payment.paymentDate ?? payment.createdAt).toISOString(),
            merchantName: supplier?.name ?? null,
            description: `TRANSFER ${expense.supplierBillNumber ?? expense.sequence ?? ''}`.trim(),
            amount: toAmount(payment.amount),
            currency: expense.currency,
            direction: 'debit',
            type: 'transfer',
          };
        }),
    );
    const stray = Array.from({ length: MONTHS }, (_, ago) => new Date(now).getMonth() - ago).flatMap(month =>
      STRAY.map(([day, name, amount, direction]): BankLine => {
        const date = startOfDay(new Date(new Date(now).getFullYear(), month, day));
        date.setHours(12);
        return {
          externalId: `stray-${date.getFullYear()}-${date.getMonth()}-${day}`,
          transactionDate: date.toISOString(),
          ...{ merchantName: name, description: name.toUpperCase(), amount, currency, direction, type: 'other' },
        };
      }),
    );
    return [...batches, ...bills, ...stray].filter(({ transactionDate }) => {
      const age = now - Date.parse(transactionDate);
      return age >= 0 && age < DAYS_TOLD * DAY_MS;
    });
  }

  /** Business names under which somebody else has an account there already. */
  conflictsOf(owner: OwnerPath, name: string) {
    const same = (one: Row) => one.name?.trim().toLowerCase() === name.trim().toLowerCase();
    return this.records
      .list('businesses', 'system')
      .filter(one => same(one) && `businesses/${one.id}` !== owner && this.serves(`businesses/${one.id}`))
      .map(one => ({ nickName: one.name }));
  }

  /** Savings at another bank, which this one only asks about when it is told to. */
  outsideAccount(owner: OwnerPath, askedAt: string) {
    const weeks = Math.floor((Date.parse(askedAt) - SAVED.since) / (7 * DAY_MS));
    const balance = Math.max(0, weeks * SAVED.weekly);
    return {
      ...{ id: 'practice-2', localId: null, name: 'Practice Savings', mask: '0077', type: 'savings', kind: 'CASH' },
      ...{ source: 'EXTERNAL', institutionName: 'Another Practice Bank', status: 'open' },
      ...{ currency: this.currencyOf(owner), currentBalance: balance, availableBalance: balance },
    };
  }

  /** Its one account, as the bank knows it. */
  account(owner: OwnerPath) {
    const balance = sumOf(this.lines(owner), ({ amount, direction }) => (direction === 'credit' ? amount : -amount));
    return {
      ...{ id: 'practice-1', name: 'Practice Checking', mask: '0042', type: 'checking', kind: 'CASH' },
      ...{ source: 'INTERNAL', institutionName: 'Practice Bank', status: 'open', currency: this.currencyOf(owner) },
      currentBalance: round(OPENING + balance),
      availableBalance: round(OPENING + balance),
    };
  }
}

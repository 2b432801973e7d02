/*
 * Plays a payment terminal in software. An operation that needs a card goes through perform, which
 * waits in present for a timer or a pressed key, books the outcome in the ledger and shapes it
 * into an answer. The script given with the call decides how long the card takes, whether it is
 * declined and whether the caller hears of it, so money can move while the reply stays empty. The
 * running field is set for the length of the wait, and other work that arrives meanwhile is turned
 * away as busy.
 */
import { randomInt } from 'node:crypto';
import { roundToTwoDecimals } from '@/foundation/format/money';
import {
  HONEST,
  type Key,
  type LedgerEntry,
  type TerminalReply,
  type TerminalScript,
  type TerminalState,
} from '@/platform/terminal/simulated/script';
import type { TerminalLedger } from './terminalLedger';

type Fields = Record<string, any>;

const CARD_MS = 1_200;
/** When the application has told the terminal to stop and given it up. */
const LATE_MS = 135_000;

const DECLINED = { respCode: '05', respMsg: 'Declined by the issuer' };
const CANCELLED = { respCode: '17', respMsg: 'Cancelled' };
const APPROVED = { respCode: '00', respMsg: 'Approved' };

const CARD = { cardType: 'VISA', cardName: 'ALEX EXAMPLE', maskedPan: '476173******0119' };

/**
 * Operations that are not listed keep their own name as the type of the ledger entry.
 */
const TYPES: Record<string, string> = {
  sale: 'sale',
  voidTransaction: 'void',
  refund: 'refund',
  independentRefund: 'refund',
  tipAdjustment: 'tip',
};

/**
 * Draws from 10^(count-1) up to but not including 10^count, so digits(6) lies between 100000 and
 * 999999 and has no leading zero.
 */
const digits = (count: number) => String(randomInt(10 ** (count - 1), 10 ** count));

/** One terminal with a card before it. It works on whether or not the application still listens. */
export class SimulatedTerminal {
  private running: TerminalState['running'] = null;
  /**
   * Does nothing until a card is first awaited. Afterwards it holds the resolver of the latest
   * wait, and a key pressed once that wait is over changes nothing, because a promise settles
   * once.
   */
  press: (key: Key) => void = () => {};
  /**
   * Newest first, as each is put in at the front.
   */
  private readonly overlaps: string[] = [];

  constructor(
    private readonly serial: string,
    private readonly ledger: TerminalLedger,
  ) {}

  state(): TerminalState {
    return { running: this.running, ledger: this.ledger.list(this.serial), overlaps: this.overlaps };
  }

  async perform(operation: string, request: Fields, script: TerminalScript): Promise<TerminalReply> {
    if (operation === 'cancelTransaction') {
      // Ends the wait of the other perform call, which then books nothing and answers as
      // cancelled. This call answers with an empty object whether or not the script obeys.
      if (script.cancel === 'obeyed') this.press('cancel');
      return { answer: {} };
    }
    const isAsked = operation === 'transactions';
    if (this.running && !(isAsked && script.history === 'hasty')) {
      // After a silence the application may ask what was done, and nothing else.
      if (!isAsked) this.overlaps.unshift(`${operation} during ${this.running.operation}`);
      return { answer: { resultCode: 'error', resultMessage: 'The terminal is busy' } };
    }
    if (isAsked) return { answer: this.history(request, script) };
    const key = await this.present(operation, request, script);
    this.running = null;
    const answer = operation === 'closeBatch' ? this.settle(script) : this.enter(operation, request, script, key);
    // Decided after the ledger is written: 'silent' and 'throws' leave the answer out of the
    // reply, while 'nothing' puts null in its place.
    const isHeard = script.answer !== 'silent' && script.answer !== 'throws';
    return isHeard ? { answer: script.answer === 'nothing' ? null : answer } : {};
  }

  /** Reads a card that is to be kept. No money moves, so the ledger has nothing of it. */
  async readCard(): Promise<{ end: Key | 'busy'; card: typeof CARD | null }> {
    if (this.running) return { end: 'busy', card: null };
    const end = await this.present('saveCard', {}, HONEST);
    this.running = null;
    return { end, card: end === 'card' ? CARD : null };
  }

  /** Waits for the card: the script holds it there, unless somebody at the panel is faster. */
  private present(operation: string, request: Fields, script: TerminalScript) {
    const { amount = 0, surcharge = 0, currency = '', reference = null } = request;
    return new Promise<Key>(resolve => {
      const wait = script.answer === 'late' ? LATE_MS : CARD_MS;
      const held = script.answer === 'declined' ? 'decline' : 'card';
      // Without a timer the promise stays open until a key is pressed. Otherwise timer and key
      // race, and the first to resolve wins.
      const timer = script.answer === 'by-hand' ? undefined : setTimeout(() => resolve(held), wait);
      this.running = { operation, amount: amount + surcharge, currency, reference };
      this.press = key => {
        clearTimeout(timer);
        resolve(key);
      };
    });
  }

  /** Writes down what happened to the card. */
  private enter(operation: string, request: Fields, { answer, charges }: TerminalScript, key: Key) {
    // With these three answers the caller learns no result, and charges says whether the card was
    // charged all the same. If it was not, the outcome is a cancellation without a ledger entry. A
    // decline is entered in any case, with nothing approved.
    const isOpen = ['nothing', 'throws', 'silent'].includes(answer);
    if (key === 'cancel' || (key === 'card' && isOpen && !charges)) return this.toAnswer(CANCELLED);
    // An answer of digits alone is taken as the response code of an otherwise full approval: '85'
    // gives code 85 with the message 'Approved'.
    const approval = /^\d+$/.test(answer) ? { ...APPROVED, respCode: answer } : APPROVED;
    const isPartial = answer === 'partial';
    // Scales amount and surcharge alike: asked for 9.18, a partial approval enters 4.59 and a
    // decline enters 0.
    const part = key === 'decline' ? 0 : isPartial ? 0.5 : 1;
    const approve = (asked: unknown) => roundToTwoDecimals(Number(asked ?? 0) * part);
    const entry: LedgerEntry = {
      tranType: TYPES[operation] ?? operation,
      orderId: request.reference ?? null,
      currency: request.currency ?? '',
      approvedAmount: approve(request.amount),
      approvedTip: Number((operation === 'tipAdjustment' ? request.amount : request.tip) ?? 0),
      approvedSurcharge: approve(request.surcharge),
      transactionId: digits(12),
      approvalCode: digits(6),
      retrievalReferenceNum: digits(12),
      ...CARD,
      ...(key === 'decline' ? DECLINED : isPartial ? { respCode: '10', respMsg: 'Approved in part' } : approval),
      isSettlemented: false,
      at: new Date().toISOString(),
    };
    this.ledger.add(this.serial, entry);
    return this.toAnswer(entry);
  }

  private toAnswer({ respCode, respMsg, ...entry }: Partial<LedgerEntry>) {
    return { resultCode: respCode, resultMessage: respMsg, ...entry };
  }

  private settle({ answer }: TerminalScript) {
    if (answer === 'declined') return { resultCode: '96', resultMessage: 'The processor refuses the settlement' };
    // A terminal with no entries lands here too, since every holds for an empty list.
    if (this.ledger.list(this.serial).every(entry => entry.isSettlemented))
      return { resultCode: '99', resultMessage: 'The batch is empty' };
    this.ledger.settle(this.serial);
    return { resultCode: '00', resultMessage: 'Settled' };
  }

  private history({ reference, page = 1, pageSize = 20 }: Fields, { history }: TerminalScript) {
    if (history === 'nothing') return null;
    if (history === 'failing') return { resultCode: 'error', resultMessage: 'The history cannot be read' };
    // Without a reference the whole ledger is listed. The two excepted scripts ignore a reference
    // that was given, so the caller gets entries of other orders as well.
    const isFiltered = reference && history !== 'unfiltered' && history !== 'anonymous';
    // Pages count from 1 and are cut after the filter: page 2 of size 20 holds matches 21 to 40.
    // The 'settled' script changes the reported copies and leaves the ledger as it is.
    return {
      transactions: this.ledger
        .list(this.serial)
        .filter(entry => !isFiltered || entry.orderId === reference)
        .slice((page - 1) * pageSize, page * pageSize)
        .map(({ at, ...entry }) => ({
          ...entry,
          orderId: history === 'anonymous' ? null : entry.orderId,
          isSettlemented: entry.isSettlemented || history === 'settled',
        })),
    };
  }
}

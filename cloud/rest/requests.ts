import { deflateSync, inflateSync } from 'node:zlib';
import { Refusal } from '../http';
import type { Vault } from '../identity/Vault';
import type { Store } from '../store';
import { accountsOf, type Call, type Caller, forbidden, JsonText } from './call';

const KEPT_MS = 30 * 24 * 60 * 60 * 1000;
/** Answers that open doors are not kept, nor what was asked about other requests. */
const FORGOTTEN = /^\/v1\/(auth|requests)\//;

interface Kept {
  accounts: string;
  /** Null when the request was withdrawn before it came. */
  answer: Buffer | null;
}

const textOf = (result: unknown) => (result instanceof JsonText ? result : new JsonText(JSON.stringify(result ?? {})));

/** Carries out each write once, however often it arrives: its sender's key is kept with the answer and what it changed. */
export class Requests {
  /** Those that wait for something meanwhile. */
  private readonly running = new Map<string, Promise<unknown>>();

  constructor(
    private readonly store: Store,
    private readonly vault: Vault,
  ) {
    store.prepare('DELETE FROM kept_requests WHERE at < ?').run(Date.now() - KEPT_MS);
  }

  /** What waits for nothing is carried out whole or not at all; the rest uses `atomically` where it must. */
  carryOut(call: Call, work: () => unknown): unknown {
    const { records, caller } = call;
    const key = keyOf(call);
    if (key && this.running.has(key)) return this.running.get(key);
    let result: unknown;
    records.atomically(() => {
      result = key && this.repeat(key, caller);
      if (result) return;
      const before = this.changes();
      result = work();
      if (!key || result instanceof Promise || this.changes() === before) return;
      result = this.keep(key, caller, textOf(result));
    });
    if (!key || !(result instanceof Promise)) return result;
    const answer = result.then(body => this.keep(key, caller, textOf(body))).finally(() => this.running.delete(key));
    this.running.set(key, answer);
    return answer;
  }

  /** Answers what came of a request, or sees to it that nothing will. */
  async withdraw(key: string, caller: Caller): Promise<JsonText> {
    await this.running.get(key)?.catch(() => {});
    const known = this.find(key, caller);
    if (!known) this.keep(key, caller, null);
    return new JsonText(`{"answer":${known?.answer ? inflateSync(this.vault.open(known.answer)) : null}}`);
  }

  private repeat(key: string, caller: Caller): JsonText | null {
    const known = this.find(key, caller);
    if (!known) return null;
    if (!known.answer) throw new Refusal(409, 'request/withdrawn', 'This was withdrawn before it came');
    return new JsonText(String(inflateSync(this.vault.open(known.answer))));
  }

  private changes = () => this.store.prepare('SELECT total_changes()').pluck().get();

  /** Only who has asked, or works with her, hears of it. */
  private find(key: string, caller: Caller): Kept | null {
    const kept = this.store.prepare('SELECT accounts, answer FROM kept_requests WHERE key = ?').get(key) as
      | Kept
      | undefined;
    if (!kept) return null;
    if (!accountsOf(caller).some(account => JSON.parse(kept.accounts).includes(account))) throw forbidden();
    return kept;
  }

  private keep<Text extends JsonText | null>(key: string, caller: Caller, answer: Text): Text {
    this.store
      .prepare('INSERT INTO kept_requests (key, accounts, answer, at) VALUES (?, ?, ?, ?)')
      .run(key, JSON.stringify(accountsOf(caller)), answer && this.vault.lock(deflateSync(answer.text)), Date.now());
    return answer;
  }
}

function keyOf({ exchange, caller }: Call): string | null {
  const key = exchange.headers['x-tandrel-idempotency-key'];
  return caller.user.id && typeof key === 'string' && !FORGOTTEN.test(exchange.path) ? key : null;
}

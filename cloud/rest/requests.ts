import { createHash } from 'node:crypto';
import { deflateSync, inflateSync } from 'node:zlib';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { Refusal } from '../http';
import type { Vault } from '../identity/Vault';
import type { Store } from '../store';
import { accountsOf, type Call, type Caller, forbidden, JsonText } from './call';

const KEPT_MS = 30 * 24 * 60 * 60 * 1000;
/** Answers that open doors are not kept, nor what was asked about other requests, nor anything of a certificate's password. */
const FORGOTTEN = /^\/v1\/(auth|requests)\/|\/tax-receipt-certificate$/;

interface Kept {
  accounts: string;
  /** What was asked; unknown where it was withdrawn before it came. */
  digest: string | null;
  /** Null when the request was withdrawn before it came. */
  answer: Buffer | null;
}

interface Running {
  digest: string;
  answer: Promise<unknown>;
}

const textOf = (result: unknown) => (result instanceof JsonText ? result : new JsonText(JSON.stringify(result ?? {})));

/** Carries out each write once, however often it arrives: its sender's key is kept with the answer and what it changed. */
export class Requests {
  /** Those that wait for something meanwhile. */
  private readonly running = new Map<string, Running>();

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
    const digest = key ? digestOf(call) : '';
    const running = key ? this.running.get(key) : null;
    if (running) {
      requireSame(running, digest);
      return running.answer;
    }
    let result: unknown;
    records.atomically(() => {
      result = key && this.repeat(key, caller, digest);
      if (result) return;
      const before = this.changes();
      result = work();
      if (!key || result instanceof Promise || this.changes() === before) return;
      result = this.keep(key, caller, digest, textOf(result));
    });
    if (!key || !(result instanceof Promise)) return result;
    const answer = result
      .then(body => this.keep(key, caller, digest, textOf(body)))
      .finally(() => this.running.delete(key));
    this.running.set(key, { digest, answer });
    return answer;
  }

  /** Answers what came of a request, or sees to it that nothing will. */
  async withdraw(key: string, caller: Caller): Promise<JsonText> {
    await this.running.get(key)?.answer.catch(() => {});
    const known = this.find(key, caller);
    if (!known) this.keep(key, caller, null, null);
    return new JsonText(`{"answer":${known?.answer ? inflateSync(this.vault.open(known.answer)) : null}}`);
  }

  private repeat(key: string, caller: Caller, digest: string): JsonText | null {
    const known = this.find(key, caller);
    if (!known) return null;
    if (!known.answer) throw new Refusal(409, 'request/withdrawn', 'This was withdrawn before it came');
    requireSame(known, digest);
    return new JsonText(String(inflateSync(this.vault.open(known.answer))));
  }

  private changes = () => this.store.prepare('SELECT total_changes()').pluck().get();

  /** Only who has asked, or works with her, hears of it. */
  private find(key: string, caller: Caller): Kept | null {
    const kept = this.store.prepare('SELECT accounts, digest, answer FROM kept_requests WHERE key = ?').get(key) as
      | Kept
      | undefined;
    if (!kept) return null;
    if (!accountsOf(caller).some(account => JSON.parse(kept.accounts).includes(account))) throw forbidden();
    return kept;
  }

  private keep<Text extends JsonText | null>(key: string, caller: Caller, digest: string | null, answer: Text): Text {
    this.store
      .prepare('INSERT INTO kept_requests (key, accounts, digest, answer, at) VALUES (?, ?, ?, ?, ?)')
      .run(
        key,
        JSON.stringify(accountsOf(caller)),
        digest,
        answer && this.vault.lock(deflateSync(answer.text)),
        Date.now(),
      );
    return answer;
  }
}

const digestOf = ({ exchange: { method, path, query }, body, file }: Call): string =>
  createHash('sha256')
    .update(JSON.stringify([method, path, String(query), body, file?.size ?? null]))
    .digest('base64');

/** Whoever asks for something else under a used key must not take the old answer for its own. */
function requireSame({ digest }: Pick<Kept, 'digest'>, asked: string) {
  if (digest && digest !== asked)
    throw new Refusal(409, ErrorReferences.REQUEST_KEY_USED, 'This key has named another request');
}

function keyOf({ exchange, caller }: Call): string | null {
  const key = exchange.headers['x-tandrel-idempotency-key'];
  return caller.user.id && typeof key === 'string' && !FORGOTTEN.test(exchange.path) ? key : null;
}

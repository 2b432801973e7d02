import { createHash, randomBytes } from 'node:crypto';
import type { Store } from '../store';
import type { Vault } from './Vault';

/** What a token is good for, so that none serves in another's place. */
type Use =
  | 'sign-in'
  | 'custom'
  | 'recovery'
  | 'known-device'
  | 'session'
  | 'introduction'
  | 'device'
  | 'card'
  | 'drawing'
  | 'certificate';

export interface Opened {
  id: number;
  /** Who has opened it: the identity of a person, or the business whose till waits for the next one. */
  owner: string;
  more: Record<string, any>;
}

interface Claims {
  /** The row without which it is good for nothing. */
  row: number;
  sub: string;
  /** Seconds since 1970. */
  exp: number;
  [claim: string]: unknown;
}

const encode = (value: string | Buffer) => Buffer.from(value).toString('base64url');
const HEADER = encode(JSON.stringify({ alg: 'HS256', typ: 'JWT' }));
const digest = (token: unknown) => createHash('sha256').update(String(token)).digest('hex');

/**
 * All that people have opened, a row for each. A device keeps a secret, of which only the digest lies here, and short
 * tokens that are signed and name the row. Both are good only while the row stands.
 */
export class Tokens {
  constructor(
    private readonly store: Store,
    private readonly vault: Vault,
  ) {}

  open(use: Use, owner: string, ms: number, more: object = {}): { row: number; secret: string } {
    const secret = randomBytes(32).toString('base64url');
    const now = Date.now();
    this.store.prepare('DELETE FROM opened WHERE until < ?').run(now);
    const { lastInsertRowid } = this.store
      .prepare('INSERT INTO opened (digest, use, owner, more, until) VALUES (?, ?, ?, ?, ?)')
      .run(digest(secret), use, owner, JSON.stringify(more), now + ms);
    return { row: Number(lastInsertRowid), secret };
  }

  find(use: Use, secret: unknown): Opened | null {
    return this.read('digest', digest(secret), use);
  }

  /** For what serves once. */
  spend(use: Use, secret: unknown): Opened | null {
    const opened = this.find(use, secret);
    if (opened) this.close(opened.id);
    return opened;
  }

  prolong(id: number, ms: number) {
    this.store.prepare('UPDATE opened SET until = ? WHERE id = ?').run(Date.now() + ms, id);
  }

  close(id: number) {
    this.store.prepare('DELETE FROM opened WHERE id = ?').run(id);
  }

  /** For what is good only until somebody opens the next one. */
  closeAll(use: Use, owner: string) {
    this.store.prepare('DELETE FROM opened WHERE use = ? AND owner = ?').run(use, owner);
  }

  stands = (id: number) => !!this.store.prepare('SELECT 1 FROM opened WHERE id = ? AND until > ?').get(id, Date.now());

  /**
   * Ends everything that somebody has opened, on whatever device: after a new password or e-mail, and when she is sent
   * away. A till that waits for the next person is none of hers.
   */
  endAll(owner: string) {
    this.store.prepare('DELETE FROM opened WHERE owner = ?').run(owner);
  }

  /** A short token for what was opened. */
  sign(row: number, sub: string, seconds: number, more: object = {}): string {
    const claims: Claims = { ...more, row, sub, exp: Math.floor(Date.now() / 1000) + seconds };
    const body = `${HEADER}.${encode(JSON.stringify(claims))}`;
    return `${body}.${encode(this.vault.mac(body))}`;
  }

  /** What a token says that is genuine and in time, and whose row stands; else nothing. */
  verify(use: Use, token: unknown): (Claims & { opened: Opened }) | null {
    const [header, payload, signature] = typeof token === 'string' ? token.split('.') : [];
    if (!signature || !this.vault.isMac(`${header}.${payload}`, Buffer.from(signature, 'base64url'))) return null;
    const claims: Claims = JSON.parse(Buffer.from(payload, 'base64url').toString('utf8'));
    const opened = claims.exp * 1000 > Date.now() ? this.read('id', claims.row, use) : null;
    return opened && { ...claims, opened };
  }

  private read(column: 'id' | 'digest', value: string | number, use: Use): Opened | null {
    const sql = `SELECT id, owner, more FROM opened WHERE ${column} = ? AND use = ? AND until > ?`;
    const row = this.store.prepare(sql).get(value, use, Date.now()) as { id: number; owner: string; more: string };
    return row ? { ...row, more: JSON.parse(row.more) } : null;
  }
}

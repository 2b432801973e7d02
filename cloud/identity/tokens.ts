import { createHmac, randomBytes, timingSafeEqual } from 'node:crypto';
import type { Store } from '../store';

interface Claims {
  /** What the token is good for, so that none serves in another's place. */
  use: string;
  sub: string;
  /** Seconds since 1970. */
  exp: number;
  [claim: string]: unknown;
}

const encode = (value: string | Buffer) => Buffer.from(value).toString('base64url');
const HEADER = encode(JSON.stringify({ alg: 'HS256', typ: 'JWT' }));

/** Signs and checks the cloud's own tokens with a secret that is made at the first start and never leaves the store. */
export class Tokens {
  private readonly secret: Buffer;

  constructor(store: Store) {
    store.exec('CREATE TABLE IF NOT EXISTS secrets (name TEXT PRIMARY KEY, value BLOB NOT NULL)');
    store.prepare("INSERT OR IGNORE INTO secrets VALUES ('signing', ?)").run(randomBytes(32));
    this.secret = store.prepare("SELECT value FROM secrets WHERE name = 'signing'").pluck().get() as Buffer;
  }

  sign(use: string, sub: string, seconds: number, more: object = {}): string {
    const claims: Claims = { ...more, use, sub, exp: Math.floor(Date.now() / 1000) + seconds };
    const body = `${HEADER}.${encode(JSON.stringify(claims))}`;
    return `${body}.${encode(this.mac(body))}`;
  }

  /** The claims of a token that is genuine, meant for this use and still in time; else nothing. */
  verify(use: string, token: unknown): Claims | null {
    const [header, payload, signature] = typeof token === 'string' ? token.split('.') : [];
    if (!signature) return null;
    const expected = this.mac(`${header}.${payload}`);
    const given = Buffer.from(signature, 'base64url');
    if (given.length !== expected.length || !timingSafeEqual(given, expected)) return null;
    const claims: Claims = JSON.parse(Buffer.from(payload, 'base64url').toString('utf8'));
    return claims.use === use && claims.exp * 1000 > Date.now() ? claims : null;
  }

  private mac(text: string) {
    return createHmac('sha256', this.secret).update(text).digest();
  }
}

import { createCipheriv, createDecipheriv, createHmac, randomBytes, timingSafeEqual } from 'node:crypto';
import { existsSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import type { Store } from '../store';

const CIPHER = 'aes-256-gcm';
const NONCE_BYTES = 12;
const TAG_BYTES = 16;

const KEY_BYTES = 32;

/** The key lies beside the database, which tells nothing without it. */
function keyOf(store: Store): Buffer {
  if (store.memory) return randomBytes(KEY_BYTES);
  const file = join(dirname(store.name), 'vault.key');
  if (!existsSync(file)) {
    // It gets its name once it is whole.
    writeFileSync(`${file}.part`, randomBytes(KEY_BYTES), { mode: 0o600 });
    renameSync(`${file}.part`, file);
  }
  const key = readFileSync(file);
  if (key.length === KEY_BYTES) return key;
  throw new Error(`${file} is damaged: put back the one that was copied together with this database.`);
}

/** Keeps what must be read again later, such as the passwords of a shop's equipment, and signs what devices bring back. */
export class Vault {
  private readonly key: Buffer;

  constructor(store: Store) {
    this.key = keyOf(store);
  }

  lock(content: string | Buffer): Buffer {
    const nonce = randomBytes(NONCE_BYTES);
    const cipher = createCipheriv(CIPHER, this.key, nonce);
    const locked = Buffer.concat([cipher.update(content), cipher.final()]);
    return Buffer.concat([nonce, cipher.getAuthTag(), locked]);
  }

  open(locked: Buffer): Buffer {
    const cipher = createDecipheriv(CIPHER, this.key, locked.subarray(0, NONCE_BYTES));
    cipher.setAuthTag(locked.subarray(NONCE_BYTES, NONCE_BYTES + TAG_BYTES));
    return Buffer.concat([cipher.update(locked.subarray(NONCE_BYTES + TAG_BYTES)), cipher.final()]);
  }

  mac = (text: string): Buffer => createHmac('sha256', this.key).update(`signed ${text}`).digest();

  isMac(text: string, given: Buffer): boolean {
    const expected = this.mac(text);
    return given.length === expected.length && timingSafeEqual(given, expected);
  }
}

import { createCipheriv, createDecipheriv, createHmac, randomBytes, timingSafeEqual } from 'node:crypto';
import { readFileSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import type { Store } from '../store';

const CIPHER = 'aes-256-gcm';
const NONCE_BYTES = 12;
const TAG_BYTES = 16;

/** The key lies beside the database, which tells nothing without it. */
function keyOf(store: Store): Buffer {
  if (store.memory) return randomBytes(32);
  const file = join(dirname(store.name), 'vault.key');
  try {
    writeFileSync(file, randomBytes(32), { flag: 'wx', mode: 0o600 });
  } catch (failure) {
    if ((failure as NodeJS.ErrnoException).code !== 'EEXIST') throw failure;
  }
  return readFileSync(file);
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

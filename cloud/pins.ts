import { randomBytes, scrypt, timingSafeEqual } from 'node:crypto';
import { promisify } from 'node:util';
import { Refusal } from './http';
import type { OwnerPath, Records, Row } from './rest/records';

const PIN = /^\d{4,8}$/;
const TRIES = 5;
const PAUSE_MS = 60_000;

const derive = promisify<string, string, number, Buffer>(scrypt);

/** The PINs by which members sign in on the devices of their business; no two members share one. */
export class Pins {
  /** Wrong tries by business and device; a restart forgives them. */
  private readonly failures = new Map<string, { count: number; until: number }>();

  constructor(private readonly records: Records) {}

  /** One salt for the whole business: finding a member takes one slow hash, not one for each. */
  private async hash(owner: OwnerPath, pin: unknown) {
    const [known] = this.records.list('pins', owner);
    const salt: string = known?.salt ?? randomBytes(16).toString('hex');
    return { salt, hash: await derive(String(pin), salt, 32) };
  }

  private matching(owner: OwnerPath, hash: Buffer): Row | undefined {
    return this.records.list('pins', owner).find(row => timingSafeEqual(Buffer.from(row.hash, 'hex'), hash));
  }

  async set(owner: OwnerPath, member: Row, pin: unknown) {
    if (!PIN.test(String(pin))) throw new Refusal(400, 'pin/invalid', 'A PIN has 4 to 8 digits');
    const { salt, hash } = await this.hash(owner, pin);
    const { userId } = member;
    this.records.atomically(() => {
      const holder = this.matching(owner, hash);
      if (holder && holder.userId !== userId) throw new Refusal(409, 'pin/taken', 'Choose another PIN');
      for (const old of this.records.list('pins', owner, { userId })) this.records.remove(old.id);
      this.records.insert('pins', owner, { userId, salt, hash: hash.toString('hex') });
      this.records.update(member, { hasOperationPin: true });
    });
  }

  /** Whose PIN this is; after a few wrong ones the device has to wait. */
  async find(owner: OwnerPath, device: string, pin: unknown): Promise<number | null> {
    const key = `${owner} ${device}`;
    const failed = this.failures.get(key);
    const isRecent = failed && failed.until > Date.now();
    if (isRecent && failed.count >= TRIES)
      throw new Refusal(429, 'auth/too_many_tries', 'Too many wrong PINs: wait a minute');
    // Counted before the slow part, or tries sent together would all pass.
    this.failures.set(key, { count: isRecent ? failed.count + 1 : 1, until: Date.now() + PAUSE_MS });
    const found = this.matching(owner, (await this.hash(owner, pin)).hash);
    if (!found) return null;
    this.failures.delete(key);
    return found.userId;
  }
}

import { randomBytes, scrypt, timingSafeEqual } from 'node:crypto';
import { promisify } from 'node:util';
import { Refusal } from '../http';
import { missing } from '../rest/call';
import type { OwnerPath, Records, Row } from '../rest/records';
import { Tries } from './tries';

const PIN = /^\d{4,8}$/;
const MINUTE = 60_000;

const newSalt = () => randomBytes(16).toString('hex');
const derive = promisify<string, string, number, Buffer>(scrypt);

/** A PIN as it is kept: nobody can read it. */
export interface SealedPin {
  salt: string;
  hash: string;
}

/** The PINs by which members sign in on the devices of their business; no two members share one. */
export class Pins {
  /** One device alone cannot use up the tries of the whole business. */
  private readonly onDevice = new Tries(5, MINUTE);
  private readonly inBusiness = new Tries(60, 10 * MINUTE);
  /** Hearing that a PIN is taken tells whose it may be. */
  private readonly changes = new Tries(10, 60 * MINUTE);

  constructor(private readonly records: Records) {}

  /** One salt for the whole business: finding a member takes one slow hash, not one for each. */
  private async hash(owner: OwnerPath, pin: unknown) {
    const [known] = this.records.list('pins', owner);
    const salt: string = known?.salt ?? newSalt();
    return { salt, hash: await derive(String(pin), salt, 32) };
  }

  private matching(owner: OwnerPath, hash: Buffer): Row | undefined {
    return this.records.list('pins', owner).find(row => timingSafeEqual(Buffer.from(row.hash, 'hex'), hash));
  }

  /** For the team of a new business. */
  seal(pins: string[]): Promise<SealedPin[]> {
    const salt = newSalt();
    return Promise.all(pins.map(async pin => ({ salt, hash: (await derive(pin, salt, 32)).toString('hex') })));
  }

  async set(owner: OwnerPath, { id, userId }: Row, pin: unknown) {
    if (!PIN.test(String(pin))) throw new Refusal(400, 'pin/invalid', 'A PIN has 4 to 8 digits');
    this.changes.count(`${owner} ${userId}`);
    const { salt, hash } = await this.hash(owner, pin);
    this.records.atomically(() => {
      const member = this.records.get('business-users', id);
      if (!member) throw missing();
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
    this.onDevice.count(key);
    this.inBusiness.count(owner);
    const found = this.matching(owner, (await this.hash(owner, pin)).hash);
    if (!found) return null;
    this.onDevice.forgive(key);
    this.inBusiness.forgive(owner);
    return found.userId;
  }
}

import { pbkdf2, randomBytes, scrypt, timingSafeEqual } from 'node:crypto';
import { promisify } from 'node:util';
import { Refusal } from '../http';
import { missing } from '../rest/call';
import type { OwnerPath, Records, Row } from '../rest/records';
import { GrowingWaits, Tries } from './tries';

const MINUTE = 60_000;

/** What a PIN opens: the till, where its owner has picked herself from the list, or the launcher, which it alone opens. */
export type PinUse = 'till' | 'launcher';
const forms: Record<PinUse, { pattern: RegExp; rule: string }> = {
  till: { pattern: /^\d{4}$/, rule: 'This PIN has 4 digits' },
  launcher: { pattern: /^\d{4,32}$/, rule: 'This PIN has 4 to 32 digits' },
};

const newSalt = () => randomBytes(16).toString('hex');
const derive = promisify<string, string, number, Buffer>(scrypt);
const derivePasscode = promisify(pbkdf2);

/** A PIN as it is kept: nobody can read it. */
export interface SealedPin {
  salt: string;
  hash: string;
}

/** The PINs by which members sign in on the devices of their business; no two members share one. */
export class Pins {
  /** One device alone cannot use up the tries of the whole business. */
  private readonly onDevice = new GrowingWaits();
  private readonly inBusiness = new Tries(60, 10 * MINUTE);
  /** Hearing that a PIN is taken tells whose it may be. */
  private readonly changes = new Tries(10, 60 * MINUTE);
  private readonly passcodes = new GrowingWaits();

  constructor(private readonly records: Records) {}

  /** One salt for the whole business: finding a member takes one slow hash, not one for each. */
  private async hash(owner: OwnerPath, pin: unknown) {
    const [known] = this.records.list('pins', owner);
    const salt: string = known?.salt ?? newSalt();
    return { salt, hash: await derive(String(pin), salt, 32) };
  }

  /** One without a use is good for both. */
  private pinsFor(use: PinUse, owner: OwnerPath, where = {}): Row[] {
    return this.records.list('pins', owner, where).filter(row => !row.use || row.use === use);
  }

  private matching(use: PinUse, owner: OwnerPath, hash: Buffer): Row | undefined {
    return this.pinsFor(use, owner).find(row => timingSafeEqual(Buffer.from(row.hash, 'hex'), hash));
  }

  /** For the team of a new business. */
  seal(pins: string[]): Promise<SealedPin[]> {
    const salt = newSalt();
    return Promise.all(pins.map(async pin => ({ salt, hash: (await derive(pin, salt, 32)).toString('hex') })));
  }

  has = (use: PinUse, owner: OwnerPath, userId: number) => this.pinsFor(use, owner, { userId }).length > 0;

  async set(use: PinUse, owner: OwnerPath, { id, userId }: Row, pin: unknown) {
    const { pattern, rule } = forms[use];
    // A text: its zeros at the beginning count.
    if (typeof pin !== 'string' || !pattern.test(pin)) throw new Refusal(400, 'pin/invalid', rule);
    this.changes.count(`${owner} ${userId}`);
    const { salt, hash } = await this.hash(owner, pin);
    this.records.atomically(() => {
      const member = this.records.get('business-users', id);
      if (!member) throw missing();
      const holder = this.matching(use, owner, hash);
      if (holder && holder.userId !== userId) throw new Refusal(409, 'pin/taken', 'Choose another PIN');
      for (const old of this.pinsFor(use, owner, { userId })) {
        if (old.use) this.records.remove(old.id);
        else this.records.update(old, { use: use === 'till' ? 'launcher' : 'till' });
      }
      this.records.insert('pins', owner, { userId, use, salt, hash: hash.toString('hex') });
      if (use === 'launcher') this.records.update(member, { hasOperationPin: true });
    });
  }

  /** Whose PIN this is; after a few wrong ones the device has to wait. */
  async find(use: PinUse, owner: OwnerPath, device: string, pin: unknown): Promise<number | null> {
    const key = `${owner} ${device}`;
    this.onDevice.count(key);
    this.inBusiness.count(owner);
    const found = this.matching(use, owner, (await this.hash(owner, pin)).hash);
    if (!found) return null;
    this.onDevice.forgive(key);
    this.inBusiness.forgive(owner);
    return found.userId;
  }

  /** The passcode of the settings, of which devices have told the digest only. */
  async checkPasscode(owner: OwnerPath, passcode: unknown) {
    const [options] = this.records.list('entity-options', owner);
    const [, rounds, salt, digest] = String(options?.settingsPasscodeValue ?? '').split('$');
    if (!digest) throw new Refusal(403, 'passcode/missing', 'A manager sets PINs in the back office');
    this.passcodes.count(owner);
    const expected = Buffer.from(digest, 'hex');
    const given = await derivePasscode(String(passcode ?? ''), salt, Number(rounds), expected.length, 'sha256');
    if (!timingSafeEqual(given, expected)) throw new Refusal(403, 'passcode/wrong', 'This is not the passcode');
    this.passcodes.forgive(owner);
  }
}

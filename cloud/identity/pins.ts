import { pbkdf2, randomBytes, scrypt, timingSafeEqual } from 'node:crypto';
import { promisify } from 'node:util';
import { PASSCODE_LENGTH } from '@/foundation/passcode';
import { Refusal } from '../http';
import { missing } from '../rest/call';
import type { OwnerPath, Records, Row } from '../rest/records';
import type { Store } from '../store';
import { GrowingWaits, Tries } from './tries';

const MINUTE = 60_000;

/** What a PIN opens: the till, where its owner has picked herself from the list, or the launcher, which it alone opens. */
export type PinUse = 'till' | 'launcher';
const forms: Record<PinUse, { pattern: RegExp; reason: string; rule: string }> = {
  till: { pattern: /^\d{4}$/, reason: 'till_form', rule: 'This PIN has 4 digits' },
  launcher: { pattern: /^\d{4,32}$/, reason: 'launcher_form', rule: 'This PIN has 4 to 32 digits' },
};

const newSalt = () => randomBytes(16).toString('hex');
const derive = promisify<string, string, number, Buffer>(scrypt);
const derivePasscode = promisify(pbkdf2);
const PASSCODE_ROUNDS = 200_000;

/** A PIN as it is kept: nobody can read it. */
export interface SealedPin {
  salt: string;
  hash: string;
}

interface KeptPin extends SealedPin {
  id: number;
  userId: number;
  /** Without one it is good for both. */
  use: PinUse | null;
}

/**
 * The PINs by which members sign in on the devices of their business, of which no two members share one, and the passcode
 * of its settings. They lie apart from the records, so that no answer can tell what is made of them: whoever wants to know
 * whether one is right asks here, where the tries are counted.
 */
export class Pins {
  /** One device alone cannot use up the tries of the whole business. */
  private readonly onDevice = new GrowingWaits();
  private readonly inBusiness = new Tries(60, 10 * MINUTE);
  /** Hearing that a PIN is taken tells whose it may be. */
  private readonly changes = new Tries(10, 60 * MINUTE);
  private readonly passcodes = new GrowingWaits();

  constructor(
    private readonly store: Store,
    private readonly records: Records,
  ) {}

  /** One salt for the whole business: finding a member takes one slow hash, not one for each. */
  private async hash(owner: OwnerPath, pin: unknown) {
    const salt = this.pinsOf(owner)[0]?.salt ?? newSalt();
    return { salt, hash: await derive(String(pin), salt, 32) };
  }

  private pinsOf = (owner: OwnerPath) =>
    this.store.prepare('SELECT * FROM pins WHERE owner = ? ORDER BY id').all(owner) as KeptPin[];

  private pinsFor = (use: PinUse, owner: OwnerPath) => this.pinsOf(owner).filter(pin => !pin.use || pin.use === use);

  private matching = (use: PinUse, owner: OwnerPath, hash: Buffer) =>
    this.pinsFor(use, owner).find(pin => timingSafeEqual(Buffer.from(pin.hash, 'hex'), hash));

  /** For the team of a new business. */
  seal(pins: string[]): Promise<SealedPin[]> {
    const salt = newSalt();
    return Promise.all(pins.map(async pin => ({ salt, hash: (await derive(pin, salt, 32)).toString('hex') })));
  }

  keep(owner: OwnerPath, userId: number, { salt, hash }: SealedPin, use: PinUse | null = null) {
    const sql = 'INSERT INTO pins (owner, userId, use, salt, hash) VALUES (?, ?, ?, ?, ?)';
    this.store.prepare(sql).run(owner, userId, use, salt, hash);
  }

  has = (use: PinUse, owner: OwnerPath, userId: number) => this.pinsFor(use, owner).some(pin => pin.userId === userId);

  forget(owner: OwnerPath, userId: number) {
    this.store.prepare('DELETE FROM pins WHERE owner = ? AND userId = ?').run(owner, userId);
  }

  /** They are another record's from now on. */
  hand(owner: OwnerPath, from: number, to: number) {
    this.store.prepare('UPDATE pins SET userId = ? WHERE owner = ? AND userId = ?').run(to, owner, from);
  }

  async set(use: PinUse, owner: OwnerPath, { id, userId }: Row, pin: unknown) {
    const { pattern, reason, rule } = forms[use];
    // A text: its zeros at the beginning count.
    if (typeof pin !== 'string' || !pattern.test(pin)) throw new Refusal(400, `pin/${reason}`, rule);
    this.changes.count(`${owner} ${userId}`);
    const { salt, hash } = await this.hash(owner, pin);
    this.records.atomically(() => {
      const member = this.records.get('business-users', id);
      if (!member) throw missing();
      const holder = this.matching(use, owner, hash);
      if (holder && holder.userId !== userId) throw new Refusal(409, 'pin/taken', 'Choose another PIN');
      const other = use === 'till' ? 'launcher' : 'till';
      this.store.prepare('DELETE FROM pins WHERE owner = ? AND userId = ? AND use = ?').run(owner, userId, use);
      this.store
        .prepare('UPDATE pins SET use = ? WHERE owner = ? AND userId = ? AND use IS NULL')
        .run(other, owner, userId);
      this.keep(owner, userId, { salt, hash: hash.toString('hex') }, use);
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

  // The passcode of the settings ---------------------------------------------------------------------------------------

  async setPasscode(owner: OwnerPath, passcode: unknown) {
    if (typeof passcode !== 'string' || passcode.length < PASSCODE_LENGTH)
      throw new Refusal(400, 'passcode/short', `A passcode has at least ${PASSCODE_LENGTH} characters`);
    const salt = newSalt();
    const digest = await derivePasscode(passcode, salt, PASSCODE_ROUNDS, 32, 'sha256');
    this.keepPasscode(owner, ['pbkdf2-sha256', PASSCODE_ROUNDS, salt, digest.toString('hex')].join('$'));
  }

  private keepPasscode = (owner: OwnerPath, sealed: string) =>
    this.store.prepare('INSERT OR REPLACE INTO passcodes VALUES (?, ?)').run(owner, sealed);

  /** Whoever tries has to wait after a few wrong ones, and locks nobody out but herself. */
  async checkPasscode(owner: OwnerPath, tries: string, passcode: unknown) {
    const sealed = this.store.prepare('SELECT sealed FROM passcodes WHERE owner = ?').pluck().get(owner);
    if (!sealed) throw new Refusal(403, 'passcode/missing', 'A manager sets PINs in the back office');
    const [, rounds, salt, digest] = String(sealed).split('$');
    const key = `${owner} ${tries}`;
    this.passcodes.count(key);
    const expected = Buffer.from(digest, 'hex');
    const given = await derivePasscode(String(passcode ?? ''), salt, Number(rounds), expected.length, 'sha256');
    if (!timingSafeEqual(given, expected)) throw new Refusal(403, 'passcode/wrong', 'This is not the passcode');
    this.passcodes.forgive(key);
  }
}

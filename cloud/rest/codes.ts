import { randomInt } from 'node:crypto';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { Refusal } from '../http';
import { Guesses } from '../identity/tries';
import { actsFor, type Call } from './call';
import type { OwnerPath } from './records';

/** Without the letters and digits that people mistake for others. */
const LETTERS = 'ABCDEFGHJKLMNPQRSTUVWXYZ23456789';
/** One that nobody guesses, and everybody can read out. */
export const randomCode = (length: number) => Array.from({ length }, () => LETTERS[randomInt(LETTERS.length)]).join('');

const guesses = new Guesses({ each: 30, all: 300, whileMs: 60 * 60 * 1000 });

/**
 * What somebody gets by telling its code: a coupon, a card, a share of a membership. Strangers who try codes are counted
 * by the place that they try from, since anybody can have many accounts. The team reads codes all day.
 */
export function findByCode<Found>(
  { caller, exchange }: Call,
  what: string,
  owner: OwnerPath,
  find: () => Found | null | undefined,
): Found {
  const isStaff = owner !== 'system' && actsFor(caller, owner);
  const forgive = isStaff ? () => {} : guesses.count(`${what} ${owner}`, exchange.address);
  const found = find();
  if (!found) throw new Refusal(404, ErrorReferences.GENERAL_RECORD_NOT_FOUND, 'Nothing has this code');
  forgive();
  return found;
}

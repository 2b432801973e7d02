import { pbkdf2 } from './pbkdf2';
import { newUuid } from './uuid';

// The passcode of the settings. Every member's device holds its digest, so finding it must cost a thief dearly: it is
// slow to make and salted. Salt and rounds stand in the text, and can change one day.

export const PASSCODE_LENGTH = 6;
const ROUNDS = 10_000;

const write = (passcode: string, salt: string, rounds: number) => {
  const digits = Array.from(pbkdf2(passcode, salt, rounds), byte => byte.toString(16).padStart(2, '0'));
  return ['pbkdf2-sha256', rounds, salt, digits.join('')].join('$');
};

/** What is kept in place of the passcode. */
export const sealPasscode = (passcode: string) => write(passcode, newUuid(), ROUNDS);

export function isPasscode(passcode: string, sealed: string): boolean {
  const [, rounds, salt] = sealed.split('$');
  return write(passcode, salt ?? '', Number(rounds) || 1) === sealed;
}

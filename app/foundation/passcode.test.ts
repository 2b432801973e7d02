/** @jest-environment node */
import { pbkdf2Sync } from 'node:crypto';
import { isPasscode, sealPasscode } from './passcode';
import { pbkdf2 } from './pbkdf2';

// Node serves as the reference. The rows cover a single round, where the loop does not run,
// characters of several bytes, and a salt and a text of more than 64 bytes.
test.each([
  ['249 Harbor', 'salt', 1],
  ['contraseña 密码', 'a salt that is longer than one block of the digest, and so needs a second one to fit', 3],
  ['a passcode so long that it has to be made shorter before it can serve as the key of anything', 's', 2],
])('the slow digest of %p is that of others', (text, salt, rounds) => {
  expect(Buffer.from(pbkdf2(text, salt, rounds))).toEqual(pbkdf2Sync(text, salt, rounds, 32, 'sha256'));
});

test('a sealed passcode is known again, and no other one', () => {
  const sealed = sealPasscode('harbor');
  expect(sealed).not.toContain('harbor');
  // Sealing the same passcode twice gives different results, so sealed ones cannot be compared
  // with each other; isPasscode has to judge.
  expect(sealPasscode('harbor')).not.toBe(sealed);
  expect([isPasscode('harbor', sealed), isPasscode('harbour', sealed), isPasscode('harbor', '')]).toEqual([
    true,
    false,
    false,
  ]);
});

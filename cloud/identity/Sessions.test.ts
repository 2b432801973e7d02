import { Records } from '../rest/records';
import { openStore } from '../store';
import { Sessions } from './Sessions';
import { Tokens } from './tokens';

const DAY_MS = 24 * 60 * 60 * 1000;

test('a renewal whose answer was lost may be asked for again, until the new session is used', () => {
  const store = openStore(':memory:');
  const records = new Records(store);
  const sessions = new Sessions(records, new Tokens(store));
  const { id } = records.insert('users', 'system', { firstName: 'Ana' });
  const start = Date.now();
  const pass = (days: number) => jest.spyOn(Date, 'now').mockReturnValue(start + days * DAY_MS);

  const first = sessions.open(id);
  sessions.renew(first.refreshToken);
  pass(5);
  const second = sessions.renew(first.refreshToken);
  expect(sessions.authenticate(second.token).user.id).toBe(id);
  const third = sessions.renew(second.refreshToken);
  expect(() => sessions.renew(first.refreshToken)).toThrow('Sign in again');

  pass(64);
  const last = sessions.renew(third.refreshToken);
  pass(125);
  expect(() => sessions.renew(last.refreshToken)).toThrow('Sign in again');
  jest.restoreAllMocks();
});

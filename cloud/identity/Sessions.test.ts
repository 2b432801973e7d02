import { Records } from '../rest/records';
import { openStore } from '../store';
import { Sessions } from './Sessions';
import { Tokens } from './tokens';

const DAY_MS = 24 * 60 * 60 * 1000;

function open() {
  const store = openStore(':memory:');
  const records = new Records(store);
  const [ana, eva] = ['Ana', 'Eva'].map(firstName => records.insert('users', 'system', { firstName }).id);
  return { sessions: new Sessions(records, new Tokens(store)), ana, eva };
}

test('a renewal whose answer was lost may be asked for again, until the new session is used', () => {
  const { sessions, ana: id } = open();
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

test('whoever is sent away is out everywhere, and the till that she left still waits for the next one', () => {
  const { sessions, ana, eva } = open();
  const phone = sessions.open(ana);
  const till = sessions.leave(sessions.open(ana).refreshToken);
  sessions.end(ana, eva);
  expect(() => sessions.authenticate(phone.token)).toThrow('Sign in again');
  expect(() => sessions.renew(phone.refreshToken)).toThrow('Sign in again');
  expect(sessions.authenticate(till.token)).toMatchObject({ user: { id: eva }, atDoor: true });
  expect(sessions.authenticate(sessions.renew(till.refreshToken).token)).toMatchObject({ user: { id: eva } });
});

import { Documents } from '../backend/documents';
import { Records } from '../rest/records';
import { openStore } from '../store';
import { Sessions } from './Sessions';
import { Tokens } from './tokens';

const DAY_MS = 24 * 60 * 60 * 1000;

function open() {
  const store = openStore(':memory:');
  const records = new Records(store, new Documents(store));
  const ana = records.insert('users', 'system', { firstName: 'Ana' }).id;
  for (const businessId of [1, 2])
    records.insert('business-users', `businesses/${businessId}`, { userId: ana, businessId, status: 'active' });
  return { sessions: new Sessions(records, new Tokens(store)), records, ana };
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
  const { sessions, records, ana } = open();
  const phone = sessions.open(ana);
  const till = sessions.leave(sessions.open(ana).refreshToken, 2);
  for (const { id } of records.list('business-users')) records.remove(id);
  sessions.end(ana);
  expect(() => sessions.authenticate(phone.token)).toThrow('Sign in again');
  expect(() => sessions.renew(phone.refreshToken)).toThrow('Sign in again');
  for (const { token } of [till, sessions.renew(till.refreshToken)])
    expect(sessions.authenticate(token)).toMatchObject({ memberships: [{ businessId: 2 }], atDoor: true });
});

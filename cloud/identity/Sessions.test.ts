/*
 * Checks when a device may go on with its tokens and when it must sign in again, with records,
 * tokens and identities working together on a store in memory. Each case calls open() for a store
 * of its own, so nothing carries over. The objects it returns share that store: what identity or
 * records change shows in the next call on sessions.
 */
import { Documents } from '../backend/documents';
import { Records } from '../rest/records';
import { openStore } from '../store';
import { Identity, type SignIn } from './Identities';
import { Sessions } from './Sessions';
import { Tokens } from './tokens';
import { Vault } from './Vault';

const DAY_MS = 24 * 60 * 60 * 1000;
const [EMAIL, PASSWORD] = ['ana@shop.example', 'correct horse 7'];

/**
 * The person is active in two businesses, so leaving a till has to name one: with a single
 * membership, leave() would pick it unasked.
 */
async function open() {
  const store = openStore(':memory:');
  const records = new Records(store, new Documents(store));
  const tokens = new Tokens(store, new Vault(store));
  const identity = new Identity(store, tokens);
  const firebaseId = await identity.createAccount(EMAIL, PASSWORD);
  const ana = records.insert('users', 'system', { firstName: 'Ana', firebaseId }).id;
  for (const businessId of [1, 2])
    records.insert('business-users', `businesses/${businessId}`, { userId: ana, businessId, status: 'active' });
  return { sessions: new Sessions(records, tokens), identity, records, ana, firebaseId };
}

test('a renewal whose answer was lost may be asked for again, until the new session is used', async () => {
  const { sessions, ana: id } = await open();
  const start = Date.now();
  // Days count from the start of the test, not from the previous call.
  const pass = (days: number) => jest.spyOn(Date, 'now').mockReturnValue(start + days * DAY_MS);

  const first = sessions.open(id);
  // The answer is dropped, as if it never reached the device. The first session stays open,
  // because renewing closes only the predecessor of the session shown.
  sessions.renew(first.refreshToken);
  pass(5);
  const second = sessions.renew(first.refreshToken);
  expect(sessions.authenticate(second.token).user.id).toBe(id);
  // Using the second session closes the first, which it replaced.
  const third = sessions.renew(second.refreshToken);
  expect(() => sessions.renew(first.refreshToken)).toThrow('Sign in again');

  // The third session dates from day 5, so it is renewed after 59 days; the last one, from day 64,
  // is refused after 61.
  pass(64);
  const last = sessions.renew(third.refreshToken);
  pass(125);
  expect(() => sessions.renew(last.refreshToken)).toThrow('Sign in again');
  jest.restoreAllMocks();
});

test('whoever is sent away is out everywhere, and the till that she left still waits for the next one', async () => {
  const { sessions, records, ana } = await open();
  const phone = sessions.open(ana);
  const till = sessions.leave(sessions.open(ana).refreshToken, 2);
  // The till's membership comes from its session, not from these records, so it outlasts them.
  for (const { id } of records.list('business-users')) records.remove(id);
  sessions.end(ana);
  expect(() => sessions.authenticate(phone.token)).toThrow('Sign in again');
  expect(() => sessions.renew(phone.refreshToken)).toThrow('Sign in again');
  // The list is built first, so the old till token is checked after its renewal and must still
  // work.
  for (const { token } of [till, sessions.renew(till.refreshToken)])
    expect(sessions.authenticate(token)).toMatchObject({ memberships: [{ businessId: 2 }], atDoor: true });
});

type Opened = Awaited<ReturnType<typeof open>> & { signIn: SignIn };
test.each<[string, (opened: Opened) => unknown]>([
  ['a new password', ({ identity }) => identity.recover(identity.startRecovery(EMAIL)!, 'another horse 8')],
  ['a new e-mail', ({ identity, firebaseId }) => identity.updateEmail(firebaseId, 'ana@mail.example', PASSWORD)],
  ['signing out', ({ identity, signIn }) => identity.signOut(signIn.refreshToken)],
])('%s ends every token that was given out, however often it was renewed', async (_, end) => {
  const opened = await open();
  const { identity, sessions, ana } = opened;
  const signIn = await identity.signInWithPassword(EMAIL, PASSWORD, { address: 'here' });
  // Ties the session to this sign-in; renewals pass the tie on.
  const first = sessions.open(ana, identity.verifyIdToken(signIn.idToken));
  const second = sessions.renew(first.refreshToken);
  const third = sessions.renew(second.refreshToken);
  expect(sessions.authenticate(third.token).user.id).toBe(ana);

  await end({ ...opened, signIn });
  // The first was already closed when the second was renewed; the other two stood until now.
  for (const { token } of [first, second, third]) expect(() => sessions.authenticate(token)).toThrow('Sign in again');
  for (const use of [
    () => sessions.renew(third.refreshToken),
    () => identity.verifyIdToken(signIn.idToken),
    () => identity.refresh(signIn.refreshToken),
  ])
    expect(use).toThrow('Sign in again');
});

test('whoever sits at the device of somebody else does not take over her account with another e-mail', async () => {
  const { identity, firebaseId } = await open();
  for (const guess of [undefined, 'a wrong guess'])
    await expect(identity.updateEmail(firebaseId, 'eve@mail.example', guess)).rejects.toMatchObject({ status: 401 });
  // The old address still signs in with its password, so neither attempt changed anything.
  expect(identity.signInMethods(EMAIL)).toEqual(['password']);
});

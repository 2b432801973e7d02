/*
 * Exercises the account, team and PIN calls over HTTP, through the API client, against one cloud
 * opened for the whole suite. The tests share that cloud, its records and the client's current
 * session, so their order matters: a sign-in, a registered device or a passcode set in one test is
 * still there in the next. Tests that need a certain person sign her in again first. Refusals are
 * checked by status or reference, since these tell why a call was turned down. The last test
 * stands apart and starts clouds of its own on a temporary directory.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { AccountsApi } from '@/api/accounts';
import { BusinessApi } from '@/api/business';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogApi } from '@/api/catalog';
import { CustomersApi } from '@/api/customers';
import { EntityOptionsApi } from '@/api/entityOptions';
import { TaxesApi } from '@/api/taxes';
import { TeamApi } from '@/api/team';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { Customer } from '@/models/customers/Customer';
import { Address } from '@/models/places/Address';
import { PhoneNumber } from '@/models/places/PhoneNumber';
import { startCloud } from '../startCloud';
import { DEMO_PASSWORD, openTestCloud } from '../testing';

/**
 * The methods called on this client come from the API classes passed here, so a test that needs
 * another family of calls has to add its class.
 */
const client = ConnectionManager.getInstance(
  AccountsApi,
  BusinessApi,
  CatalogApi,
  CustomersApi,
  EntityOptionsApi,
  TaxesApi,
  TeamApi,
);

/**
 * Filled before the first test and shared by those that follow. What one test changes in the
 * records or the session is what the next one finds.
 */
let cloud: Awaited<ReturnType<typeof openTestCloud>>;
let businessId: number;
beforeAll(async () => {
  cloud = await openTestCloud();
  businessId = cloud.user.businesses![0].id!;
});
afterAll(() => cloud.close());

const dot =
  'data:image/png;base64,iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==';
const picture = { uri: dot, type: 'image/png', name: 'me.png' };

/** A code reaches its owner on the page of messages. */
async function codeOf(request: () => Promise<unknown>, receiver: string) {
  // The request has to finish before the page is read, or its message would not be there yet. The
  // pattern takes the first line made of six digits alone, whichever message holds it, so the
  // wanted message has to stand first when there are several. Without such a line the match is
  // null and the test fails here.
  await request();
  const page = await (await fetch(`${cloud.origin}/messages`)).text();
  expect(page).toContain(`<b>${receiver}</b>`);
  return /^\d{6}$/m.exec(page)![0];
}

test('a person keeps her profile, address and pictures', async () => {
  const { user } = cloud;
  // Null in place of a user id means the signed-in person. The next call names her by id and
  // reaches the same record.
  expect((await client.updateProfile(null, 'Elena', 'Ruiz Vega')).getFullName()).toBe('Elena Ruiz Vega');
  const pictured = await client.updateProfile(user.id, 'Elena', 'Ruiz', '123', 'passport', null, picture);
  expect(pictured.lastName).toBe('Ruiz');
  const shown = await fetch(pictured.getImage()!);
  // The size shows that the picture is stored as it was sent, byte for byte in number, unlike the
  // receipt logo further down, which is redrawn.
  expect([shown.headers.get('content-type'), (await shown.blob()).size]).toEqual(['image/png', 70]);

  const [spain] = (await client.retrieveCountries()).filter(country => country.isoCode2 === 'es');
  const address = new Address().deserialize({ firstLine: 'Calle Mayor 1', city: 'Madrid', country: spain });
  expect((await client.updateUserAddress(null, address)).country?.name).toBe('Spain');
  // The same address goes out again with just the city changed. The country has to come back with
  // it, which shows that the basic form does not lose it.
  address.city = 'Toledo';
  expect(await client.updateUserAddressBasic(null, address)).toMatchObject({
    city: 'Toledo',
    country: { isoCode2: 'es' },
  });

  expect((await client.updateProfileImage(null, picture)).action).toBe('updated');
  expect((await client.updateBusinessProfileImage(businessId, picture)).action).toBe('updated');
  await client.uploadBusinessReceiptResource(businessId, picture);
  await client.uploadUserReceiptResource(user.id, picture);
  const me = await client.retrieveUserExtended();
  // The URL is read before the logo is deleted, because afterwards the detail holds null and there
  // would be nothing left to fetch.
  const receiptUrl = me.businesses![0].businessDetail!.receiptResourceUrl!;
  // Black and white, a bit for each dot.
  const logo = Buffer.from(await (await fetch(receiptUrl)).arrayBuffer());
  // A BMP file opens with the letters BM and keeps its bits per pixel as a 16-bit little-endian
  // number at byte 28. A PNG went in, so this proves the conversion as well as the depth.
  expect([logo.toString('latin1', 0, 2), logo.readUInt16LE(28)]).toEqual(['BM', 1]);
  await client.deleteBusinessReceiptResource(businessId);
  await client.deleteUserReceiptResource(user.id);
  // Deleting has to remove the stored file too, not just the link to it: the old URL no longer
  // answers.
  expect((await fetch(receiptUrl)).status).toBe(404);
  expect((await client.retrieveUserBusinessUsers(user.id))[0].role).toBe('administrator');
  // The declared type is text/html, and keepPicture takes nothing whose type does not begin with
  // image/.
  const page = { uri: 'data:text/html,<script></script>', type: 'text/html', name: 'me.html' };
  await expect(client.updateProfileImage(null, page)).rejects.toMatchObject({ status: 400 });
});

test('what was emptied stays empty when a new picture comes with it', async () => {
  const { user } = cloud;
  const born = new Date('1990-05-01');
  // Gives the record a tax id and a date of birth first, so that the next call has something to
  // empty.
  await client.updateProfile(user.id, 'Elena', 'Ruiz', '123', 'passport', born);
  // The nulls must reach the server as nulls although a file travels with them. If they were
  // dropped on the way they would count as not given, and the old values would stay.
  const me = await client.updateProfile(user.id, 'Elena', 'Ruiz', null, null, null, picture);
  expect(me.toJSON()).toMatchObject({ taxId: null, dateOfBirth: null });

  const phone = user.businesses![0].businessDetail!.phoneNumber!;
  // Only the tax id and the file vary between the two calls. Passing businessId at the end makes
  // this a change of the existing business.
  const describe = (taxId: string | null, file?: typeof picture) =>
    client.createOrUpdateBusiness('registered', user.id, 'Harbor Café', taxId, null, phone, null, file, businessId);
  await describe('12-3456789');
  expect((await describe(null, picture)).businessDetail!.taxId).toBeNull();

  const ana = new Customer().deserialize({ fullName: 'Ana Sol', email: 'ana@mail.example', notes: 'Window seat' });
  const known = await client.createCustomer(null, businessId, ana);
  // The name is not mentioned and stays, while null has to count as a value that empties the
  // field.
  const changed = known.copyWith({ email: null, notes: null });
  const pictured = await client.updateCustomer(null, businessId, changed, picture);
  expect(pictured).toMatchObject({ fullName: 'Ana Sol', email: null, notes: null });
  expect(pictured.getImage()).toBeTruthy();
});

test('a code proves an e-mail or a phone, once and not by guessing', async () => {
  const code = await codeOf(
    () => client.requestEmailVerificationCode(null, 'ruiz@harbor.example'),
    'ruiz@harbor.example',
  );
  // The wait is 60 seconds from sending, so more than 50 must be left as long as the test gets
  // here within ten seconds.
  expect((await client.retrieveVerificationCode(null, 'email-verification')).secondsToResend()).toBeGreaterThan(50);
  await expect(client.resendVerificationCode(null, 'email-verification')).rejects.toMatchObject({ status: 429 });
  // The code is random and might be 000000 itself. In that case 000001 is the wrong one.
  const wrong = code === '000000' ? '000001' : '000000';
  await expect(client.verifyVerificationCode(null, wrong, 'email-verification')).rejects.toMatchObject({
    reference: 'verification/wrong_code',
  });
  expect((await client.verifyVerificationCode(null, code, 'email-verification')).action).toBe('validated');
  // The right code fails the second time because its first use marked it as used.
  await expect(client.verifyVerificationCode(null, code, 'email-verification')).rejects.toMatchObject({ status: 400 });
  expect((await client.retrieveUserSummary()).email).toBe('ruiz@harbor.example');

  const [country] = (await client.retrieveCountries()).filter(({ isoCode2 }) => isoCode2 === 'es');
  const phone = new PhoneNumber().deserialize({ digits: '612345678', country });
  // The receiver is written as the server writes it in the message: a plus, the calling code of
  // the country, a space and the digits.
  const askForCode = () => codeOf(() => client.requestPhoneVerificationCode(null, phone), '+34 612345678');
  const sent = await askForCode();
  // Uses up the five guesses. The refusals are swallowed here, since what counts is the answer to
  // the sixth try.
  for (let tries = 0; tries < 5; tries++)
    await client.verifyVerificationCode(null, 'x', 'phone-verification').catch(() => undefined);
  const tooMany = { status: 429 };
  // Even the right code is refused now, because a try is counted before the code is compared.
  await expect(client.verifyVerificationCode(null, sent, 'phone-verification')).rejects.toMatchObject(tooMany);
  // A fresh request is not held back by the resend wait, but it brings no fresh guesses: the count
  // belongs to the person and not to the code.
  const next = await askForCode();
  await expect(client.verifyVerificationCode(null, next, 'phone-verification')).rejects.toMatchObject(tooMany);
});

test('reference lists arrive with the date that devices keep them by', async () => {
  expect(await client.retrieveBanks()).toContainEqual(expect.objectContaining({ name: 'Camden National Bank' }));
  expect(await client.retrieveTimezones()).toContainEqual(expect.objectContaining({ code: 'America/New_York' }));
  expect((await client.retrieveDenominations()).filter(one => one.currency === 'usd')).toHaveLength(13);
  expect((await client.retrieveBadges())[0].getColor()).toMatch(/^#\w{6}$/);
  const [dominican] = (await client.retrieveCountries()).filter(country => country.isoCode2 === 'do');
  expect((await client.retrieveCountriesTaxes(dominican.id))[0]).toMatchObject({ name: 'ITBIS', rate: 0.18 });
  expect((await client.retrieveCaches()).map(cache => cache.type)).toContain('countries');
  expect(await client.retrieveTerminalProfessionalUsage('sunmi-p3-mix', 'SIM-SUNMI-1')).toBe(false);
  await client.agreeUserApplicationTermOfService(null, 'stripe');
  // An empty list changes nothing and still succeeds, so a client need not check for it
  // beforehand.
  expect((await client.updateBatchOnboardingComplete([])).action).toBe('updated');
  // Id 1 is no onboarding of hers, which is answered as not found.
  await expect(client.updateOnboardingComplete(1)).rejects.toMatchObject({ status: 404 });
});

test('a PIN opens a session only on devices of the business, and not by guessing', async () => {
  const { backend, user } = cloud;
  // A function and not a stored promise, because the same PIN is tried at several points and has
  // to give different answers as the state changes.
  const enter = () => client.loginWithOperationPin(businessId, '3003');
  await expect(enter()).rejects.toMatchObject({ status: 403 });
  // The device belongs to the café once a member has used it there.
  const { provideSession, session } = await import('@/foundation/session');
  // Keeps the rest of the session and replaces just the question of which business is current, so
  // that the device counts as used in the café.
  provideSession({ ...session(), getBusiness: () => user.businesses![0] });
  const { DatabaseManager } = await import('@/foundation/store/DatabaseManager');
  // Without a listener, writing the preference on the next line sets off nothing else.
  DatabaseManager.onPreferenceChanged = null;
  await DatabaseManager.getInstance().setPreference(ApplicationPreference.KEEP_SCREEN_ON, 'true');
  await client.registerDeviceProfile();
  // Matching against an array also checks its length, so exactly one device may be registered.
  expect(await client.listBusinessDevices(businessId)).toMatchObject([{ os: 'web', lastAccess: expect.any(Date) }]);
  // The PIN yields a custom token, which is traded for an id token and then for a session. From
  // here on the client acts as Aisha.
  await backend.auth.signInWithCustomToken(await enter());
  const aisha = await client.login(await backend.auth.idToken());
  expect(aisha.firstName).toBe('Aisha');

  // The leading zeros have to survive, so a PIN is text throughout. This one also takes the place
  // of 3003, which is refused further down.
  await client.createOperationPIN(businessId, aisha.id, '0077889900');
  const taken = client.createOperationPIN(businessId, aisha.id, '2002');
  await expect(taken).rejects.toMatchObject({ reference: 'pin/taken' });
  await client.createUserPIN(businessId, aisha.id, '0077');
  // Too short, five digits, and a letter among the digits: three ways to miss the form that a till
  // accepts.
  for (const pin of ['12', '00778', '12a4'])
    await expect(client.createUserPIN(businessId, aisha.id, pin)).rejects.toMatchObject({ reference: 'pin/till_form' });
  await expect(client.createUserPIN(businessId, user.id, '4444')).rejects.toMatchObject({ status: 403 });
  expect(await client.loginWithPin(businessId, aisha.id, '0077')).toEqual(expect.any(String));
  expect(await client.loginWithOperationPin(businessId, '0077889900')).toEqual(expect.any(String));
  await expect(enter()).rejects.toMatchObject({ status: 403 });
  await expect(client.loginWithPin(businessId, user.id, '0077')).rejects.toMatchObject({ status: 403 });
  // Eight wrong PINs, 9900 to 9907, go out at once. All of them are expected to fail; if one got
  // in it would have no reason, and reading its status would throw.
  const guesses = await Promise.allSettled(
    Array.from({ length: 8 }, (_, at) => client.loginWithOperationPin(businessId, `990${at}`)),
  );
  expect(guesses.map(one => (one as PromiseRejectedResult).reason.status)).toContain(429);
  // The right personal PIN is refused as well, so guessing at the one kind of PIN also closes the
  // other.
  await expect(client.loginWithPin(businessId, aisha.id, '0077')).rejects.toMatchObject({ status: 429 });
});

test('whoever stands before a till can do no more than come in, or set a PIN with the passcode', async () => {
  // Reads ids straight from the records, because the session at the till could not ask for them by
  // itself.
  const personOf = (firstName: string) => cloud.records.list('users', 'system', { firstName })[0].id;
  await cloud.signIn('elena@harbor.example');
  // Kept so that the end of the test can try it again after she has left.
  const former = await client.getSession();
  await client.leaveSession();

  const members = await client.retrieveBusinessUsers(businessId);
  expect(members.map(({ user }) => user?.firstName)).toContain('Elena');
  // The till needs names to offer a choice of people, but their addresses must not be handed out
  // there.
  expect(members.map(({ user }) => user?.email)).not.toContain('elena@harbor.example');
  for (const asked of [client.retrieveUserSummary(), client.retrieveTaxes(null, businessId)])
    await expect(asked).rejects.toMatchObject({ reference: 'auth/pin_required' });
  // Renewing the session must not turn a till back into a signed-in person.
  await client.refreshSessionSingleFlight(true);
  await expect(client.retrieveUserSummary()).rejects.toMatchObject({ reference: 'auth/pin_required' });

  const setPin = (passcode?: string, who = 'Tom') => client.createUserPIN(businessId, personOf(who), '6161', passcode);
  // The business has no passcode yet, so none can be right, and the refusal says missing and not
  // wrong.
  await expect(setPin('harbor')).rejects.toMatchObject({ reference: 'passcode/missing' });
  // Setting the passcode needs Elena, so the session of the till is put aside and brought back
  // once she is done.
  const till = (await client.getSession())!;
  await cloud.signIn('elena@harbor.example');
  await client.updateEntityOption(null, businessId, 'settings-passcode-required', true, 'harbor');
  await client.setSession(till);
  await expect(setPin()).rejects.toMatchObject({ reference: 'passcode/wrong' });
  // It is no way to become a manager.
  for (const manager of ['Elena', 'Marcus'])
    await expect(setPin('harbor', manager)).rejects.toMatchObject({ reference: 'pin/manager' });
  // The same call with the same passcode that failed for the managers goes through for Tom. A
  // refusal would reject and fail the test.
  await setPin('harbor');

  // What she took with her has ended too.
  await client.setSession(former!);
  await expect(client.retrieveUserSummary()).rejects.toThrow();
});

test('only an administrator looks through the eyes of a member', async () => {
  const { backend } = cloud;
  const marcus = await cloud.signIn('marcus@harbor.example');
  // The list is read as Marcus, and Aisha's membership supplies the id for the attempt below.
  const [aisha] = (await client.retrieveBusinessUsers(businessId)).filter(one => one.user?.firstName === 'Aisha');
  await expect(client.impersonate(aisha.userId)).rejects.toMatchObject({ status: 403 });
  await expect(client.createUserPIN(businessId, cloud.user.id, '515151')).rejects.toMatchObject({ status: 403 });
  await cloud.signIn('elena@harbor.example');
  // The token makes the client act as Marcus, which the names and ids in the following answers
  // confirm. The last refusal is therefore given to him and not to Elena.
  await backend.auth.signInWithCustomToken(await client.impersonate(marcus.id));
  expect((await client.login(await backend.auth.idToken())).firstName).toBe('Marcus');
  expect(await client.createExternalToken(marcus.id, businessId)).toMatchObject({ userId: marcus.id, businessId });
  await expect(client.loginWithSerial('SIM-SUNMI-1')).rejects.toMatchObject({ status: 403 });
});

test('nobody reaches the records of others by their ids', async () => {
  const { backend } = cloud;
  await cloud.signIn('elena@harbor.example');
  // Real ids of the café, fetched while Elena is signed in. With made-up ids the later refusals
  // would prove nothing.
  const [coffee] = await client.retrieveItemsCategories(null, businessId);
  const [tax] = await client.retrieveTaxes(null, businessId);
  await backend.auth.createUser('stranger@mail.example', DEMO_PASSWORD);
  const stranger = await cloud.signIn('stranger@mail.example');
  const refused = { status: 403 };
  await expect(client.retrieveItemsCategories(null, businessId)).rejects.toMatchObject(refused);
  await expect(client.retrieveBusinessUsers(businessId)).rejects.toMatchObject(refused);
  await expect(client.retrieveUserSummary(cloud.user.id)).rejects.toMatchObject(refused);
  await expect(client.businessUserInvitationRequestPublic('harbor-cafe', stranger.id)).rejects.toMatchObject(refused);

  // Her own catalog works, and is no way into somebody else's.
  const own = await client.createItemsCategories(stranger.id, null, 'Mine', 0);
  // Her own path has to work first, so that the refusals below are down to the foreign ids and not
  // to the path.
  expect(own.id).not.toBe(null);
  // Naming the café as owner is refused with 403. Here she names herself as owner and slips in an
  // id of the café, which is not found among her records and gives 404.
  const missing = { status: 404 };
  await expect(client.deleteItemsCategories(stranger.id, null, coffee.id)).rejects.toMatchObject(missing);
  await expect(client.retrieveTax(stranger.id, null, tax.id)).rejects.toMatchObject(missing);
  await expect(client.retrieveItem(stranger.id, null, coffee.items![0].id)).rejects.toMatchObject(missing);
  await expect(
    client.reorderItemsCategories(stranger.id, null, [{ id: coffee.id, priority: 5 }]),
  ).rejects.toMatchObject(missing);
});

test('a password given at a later start replaces the old one; without one everything stays', async () => {
  // One directory for all three starts, since the accounts have to outlive the cloud that made
  // them.
  const dataDirectory = mkdtempSync(join(tmpdir(), 'tandrel-'));
  const enter = async (demoPassword: string | undefined, password: string) => {
    // Port 0 lets the system pick a free one, so the address below is built from the port that the
    // cloud reports.
    const restarted = await startCloud({ host: '127.0.0.1', port: 0, dataDirectory, demoPassword });
    const body = JSON.stringify({ email: 'tom@harbor.example', password });
    const headers = { 'content-type': 'application/json' };
    const address = `http://localhost:${restarted.port}/backend/auth/sign-in`;
    const { status } = await fetch(address, { method: 'POST', headers, body });
    // Closed before the status is returned, so that the next start does not share the directory
    // with a running cloud.
    await restarted.close();
    return status;
  };
  expect(await enter('the first one', 'the first one')).toBe(200);
  expect(await enter('another one', 'the first one')).toBe(401);
  // The third start gives no password, and the one from the second start still opens the account.
  expect(await enter(undefined, 'another one')).toBe(200);
  rmSync(dataDirectory, { recursive: true });
});

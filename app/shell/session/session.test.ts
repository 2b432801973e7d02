/** @jest-environment node */
import { EntityOptionReference } from '@/models/accounts/EntityOption';
import { openTestDevice, type TestDevice } from './testing';

/**
 * `startNew` gives each test a fresh device, while `box.start()` inside a test restarts the same
 * one with what it has stored. The restart returns another object, so `device` has to be assigned
 * again or later calls would go to the application from before.
 */
let box: Awaited<ReturnType<typeof openTestDevice>>;
let device: TestDevice;
beforeAll(async () => {
  box = await openTestDevice();
});
afterAll(() => box.close());
beforeEach(async () => {
  device = await box.startNew();
});

test('the person who has signed in is still there after a restart', async () => {
  await device.signIn('marcus@harbor.example');
  expect(device.app.resolveEntity()).toMatchObject({ entity: 'business', role: 'manager' });

  device = await box.start();
  // Asked for before the session starts, because an event that is dispatched during the start
  // would be missed afterwards. Waiting for it at the end keeps the background load from running
  // on into the next test.
  const softLoaded = device.next('USER_LOAD_SOFT');
  await device.app.initializeSession();
  expect(device.app.getUser()?.firstName).toBe('Marcus');
  expect(device.app.getBusiness()?.name).toBe('Harbor Café');
  await softLoaded;
});

test('a setting stays as it was switched, also when the person was being read meanwhile', async () => {
  await device.signIn('marcus@harbor.example');
  const { id } = device.app.getBusiness()!;
  const read = device.client.retrieveUserSummary;
  // Does nothing at first, so reads pass unhindered until the test arms it below.
  let hold = async () => {};
  const asked = jest.spyOn(device.client, 'retrieveUserSummary').mockImplementation(async (...whom) => {
    // The answer is fetched before it is held back, so it carries the setting as it was before the
    // switch.
    const answer = await read.apply(device.client, whom);
    await hold();
    return answer;
  });
  const before = device.app.isCashDiscountEnable();
  hold = async () => {
    // Disarms itself first: the switch falls into the first read alone, and the second one passes
    // without another change.
    hold = async () => {};
    await device.app.updateEntityOption(null, id, EntityOptionReference.CASH_DISCOUNT, !before);
  };
  await device.app.loadUser();
  expect(device.app.isCashDiscountEnable()).toBe(!before);
  // The first answer is older than the switch, so taking it would undo the setting. The summary is
  // read a second time instead.
  expect(asked).toHaveBeenCalledTimes(2);
});

test('who manages a device chooses its language, and each colleague her own', async () => {
  await device.keep('LANGUAGE', 'ca'); // as an earlier build has left it
  // Gives two languages: the one spoken while the person is signed in, and the one the device
  // falls back to once she has left.
  const speak = async (email: string, chosen?: 'es' | 'zh') => {
    await device.signIn(email);
    if (chosen) await device.app.setLanguage(chosen);
    const spoken = device.app.getLanguage();
    await device.app.logout();
    return [spoken, device.app.getLanguage()];
  };
  expect(await speak('elena@harbor.example')).toEqual(['ca', 'ca']);
  // Elena manages the device, so her choice outlasts her sign-out. Aisha's `zh` below holds for
  // herself alone: after her the device is back at `es`.
  expect(await speak('elena@harbor.example', 'es')).toEqual(['es', 'es']);
  expect(await speak('aisha@harbor.example', 'zh')).toEqual(['zh', 'es']);
  device = await box.start();
  // Marcus has chosen nothing and hears the device's `es`, also after a restart, while Aisha gets
  // her own `zh` again.
  expect(await speak('marcus@harbor.example')).toEqual(['es', 'es']);
  expect(await speak('aisha@harbor.example')).toEqual(['zh', 'es']);
});

describe('signing out', () => {
  test('keeps the money that is not reported yet, and leaves no way back in', async () => {
    await device.signIn('marcus@harbor.example');
    // Kept as text and compared as text further down, so even a record that is merely rewritten in
    // another form would be noticed.
    const charged = '[{"orderId":7,"state":"resolved","approvedAmount":12.5}]';
    await device.keep('PAYMENT_TRANSACTIONS_PENDING', charged);
    await device.keep('LITE_PENDING_CHECKOUTS', '[{"checkoutId":"a"}]');
    await device.keep('PRINTER_INFORMATION', '{"name":"Counter"}');

    await device.app.logout();
    expect(device.shown).toEqual(['welcome']);
    expect(await device.preference('PAYMENT_TRANSACTIONS_PENDING')).toBe(charged);
    expect(await device.preference('LITE_PENDING_CHECKOUTS')).toBe('[{"checkoutId":"a"}]');
    // The printer leaves the device's settings but is not lost: it comes back below when Marcus
    // signs in again, and Elena, who signs in after him, does not get it.
    expect(await device.preference('PRINTER_INFORMATION')).toBeNull();

    // The restart shows that the sign-out has reached the storage and not just the memory.
    device = await box.start();
    await device.app.initializeSession();
    expect([device.app.isConnected(), device.app.isLogged(), device.app.getUser()]).toEqual([false, false, null]);
    // The platform keeps a sign-in of its own besides the application's. If it stayed, it would be
    // a way back in.
    expect(device.backend.auth.currentUser()).toBeNull();

    await device.signIn('marcus@harbor.example');
    expect(await device.preference('PRINTER_INFORMATION')).toBe('{"name":"Counter"}');
    await device.app.logout();
    await device.signIn('elena@harbor.example');
    expect(await device.preference('PRINTER_INFORMATION')).toBeNull();
  });

  test('reaches its end whatever fails on the way, once for all who ask', async () => {
    await device.signIn('marcus@harbor.example');
    const { sessionSteps } = await import('./steps');
    // One step that fails and, below, one call that never settles: the sign-out may neither stop
    // at the first nor wait for the second without limit.
    sessionSteps.logout.add(() => Promise.reject(new Error('The batch service hangs')));
    const heard = jest.fn();
    device.events.subscribeEvent('USER_LOGOUT', heard);
    jest.spyOn(device.backend.auth, 'signOut').mockReturnValue(new Promise(() => {})); // it is never answered

    // Both calls come before either has finished. They have to share one sign-out, so the event is
    // heard once and one screen is shown.
    await Promise.all([device.app.logout(), device.app.logout()]);
    expect(heard).toHaveBeenCalledTimes(1);
    expect(device.shown).toEqual(['welcome']);
    expect(device.app.isConnected()).toBe(false);
  });

  test('follows when the server ends the session', async () => {
    await device.signIn('marcus@harbor.example');
    // Nobody here calls `logout`, so there is no promise of it to wait for. The change of screen
    // tells that the sign-out is through, and it must be listened for before the session is lost.
    const left = device.next('NAVIGATION_STATE_CHANGED');
    device.client.markSessionLost();
    await left;
    expect(device.app.getUser()).toBeNull();
  });

  test('overtakes a change of colleague that has begun', async () => {
    await device.signIn('marcus@harbor.example');
    // Deliberately not awaited, so that the full sign-out begins while this one is under way.
    // `pos_access` must not appear, neither before `welcome` nor after it.
    const turn = device.app.logoutTransient();
    await device.app.logout();
    await turn;
    expect(device.shown).toEqual(['welcome']);
  });

  test('drops what is still on its way for the person who left', async () => {
    await device.signIn('marcus@harbor.example');
    // This load may fail once its person is gone, and that is fine here. The members' load has no
    // such catch: it must end quietly by itself.
    const loading = device.app.loadUser().catch(() => null);
    const members = device.app.loadBusinessMemberDetails(true);
    await device.app.logout();
    await Promise.all([loading, members]);
    expect(device.app.getUser()).toBeNull();
    expect(device.app.getBusinessUsers()).toEqual([]);
    // Late answers must not reach the storage either, or the next start would find the business of
    // somebody who has left.
    expect(await device.preference('BUSINESS')).toBeNull();
  });
});

describe('a till that several people use', () => {
  /** The owner prepares it. The server knows a till once it has sent its settings. */
  async function becomeTill(focus: 'pos' | 'operation') {
    await device.signIn('elena@harbor.example');
    await device.client.syncDevicePreferences();
    await device.app.setApplicationFocus(focus);
    return device.app.getBusiness()!.id!;
  }
  // Searches the first business of the user whom the application still holds after `becomeTill`. A
  // name that is not among its members makes this throw.
  const idOf = (name: string) =>
    device.app.getUser()!.businesses![0].businessUsers!.find(({ user }) => user?.firstName === name)!.userId;

  test('passes from one to the next by PIN, and never opens without one', async () => {
    const businessId = await becomeTill('pos');
    const aisha = idOf('Aisha');
    expect(device.shown).toEqual(['pos_access']);

    device = await box.start();
    await device.app.initializeSession();
    // Connected but not logged is a till that waits: the device still has its access to the
    // server, but nobody is at work until a PIN is entered.
    expect([device.app.isConnected(), device.app.isLogged()]).toEqual([true, false]);

    // The server checks the PIN before `loginWithPin` closes anything, so a wrong one leaves the
    // till waiting as it was.
    await expect(device.app.loginWithPin(businessId, aisha, '9999')).rejects.toMatchObject({
      reference: 'auth/unauthorized',
    });
    // `loginWithPin` returns as soon as the application is open and loads the account behind it.
    // Without this wait the checks could run before that load is done.
    const loaded = device.next('USER_LOAD_SOFT');
    await device.app.loginWithPin(businessId, aisha, '3003');
    await loaded;
    expect(device.app.getUser()?.firstName).toBe('Aisha');
    expect(device.app.hasProfessionalPermission()).toBe(false);

    device = await box.start();
    await device.app.initializeSession();
    expect(device.app.getUser()?.firstName).toBe('Aisha');

    await device.app.logoutTransient();
    // A change of colleague closes the till but leaves the last person's data in place, so
    // `isLogged` and not `getUser` tells whether somebody is at work.
    expect([device.app.isLogged(), device.app.getUser()?.firstName]).toEqual([false, 'Aisha']);
    device = await box.start();
    await device.app.initializeSession();
    expect(device.app.isLogged()).toBe(false);
  });

  test('waits for the next one when the server ends the session of whoever works there', async () => {
    const businessId = await becomeTill('pos');
    const [aisha, tom] = [idOf('Aisha'), idOf('Tom')];
    const loaded = device.next('USER_LOAD_SOFT');
    await device.app.loginWithPin(businessId, aisha, '3003');
    await loaded;
    await device.client.refreshSessionSingleFlight(true);
    const left = device.next('NAVIGATION_STATE_CHANGED');
    device.client.markSessionLost();
    await left;
    // A till goes back to its PIN screen and keeps its role, where a device without one would show
    // `welcome`.
    expect([device.shown.at(-1), device.app.getApplicationFocus()]).toEqual(['pos_access', 'pos']);

    device = await box.start();
    await device.app.initializeSession();
    expect([device.app.isConnected(), device.app.isLogged()]).toEqual([true, false]);
    // Another colleague can still enter by PIN, so losing Aisha's session has not cost the till
    // its own access.
    await device.app.loginWithPin(businessId, tom, '4004');
    expect(device.app.getUser()?.firstName).toBe('Tom');
  });

  test('gives nobody the rights of an owner who left while there was no network', async () => {
    // The token cannot be renewed while the owner hands the till over, so she leaves without the
    // server hearing of it.
    const offline = jest.spyOn(device.client, 'refreshToken').mockRejectedValue(new Error('offline'));
    const businessId = await becomeTill('pos');
    // The network is back before the attempt, so the 403 is a refusal by the server and not a
    // failed connection.
    offline.mockRestore();
    const change = device.client.createUserPIN(businessId, idOf('Elena'), '7777', 'a guess');
    await expect(change).rejects.toMatchObject({ status: 403 });
  });

  test('stays closed when it is signed out while a PIN is being checked', async () => {
    const businessId = await becomeTill('pos');
    // Not awaited: the PIN is still on its way to the server when the spy below is put in place,
    // so the sign-in runs into it.
    const entering = device.app.loginWithPin(businessId, idOf('Aisha'), '3003');
    const signIn = device.backend.auth.signInWithCustomToken;
    jest.spyOn(device.backend.auth, 'signInWithCustomToken').mockImplementation(async token => {
      // The sign-out is complete before the token is traded, so the session that opens next
      // belongs to nobody. `enter` notices that, cancels it and throws.
      await device.app.logout();
      await signIn(token);
    });
    await expect(entering).rejects.toThrow();
    expect([device.app.isConnected(), device.app.isLogged()]).toEqual([false, false]);
    expect(await device.client.getSession()).toBeNull();
  });

  test('leaves the operation role only for a manager', async () => {
    const businessId = await becomeTill('operation');
    const loaded = device.next('USER_LOAD_SOFT');
    // 3003 is Aisha's PIN here as well. The launcher finds out from the PIN alone who she is,
    // without being given a user.
    await device.app.loginWithOperationPin(businessId, '3003');
    await loaded;
    expect(device.app.getUser()?.firstName).toBe('Aisha');
    expect(device.app.isBusinessSelected()).toBe(true);

    // The PIN is valid, so the sign-in itself succeeds and her role is looked at afterwards. The
    // refusal therefore has to clear the user again, while the device stays in its role.
    await expect(device.app.exitOperationModeWithOperationPin(businessId, '3003')).rejects.toThrow(
      'operation_exit_not_manager',
    );
    expect([device.app.isLogged(), device.app.getUser(), device.app.getApplicationFocus()]).toEqual([
      false,
      null,
      'operation',
    ]);

    await device.app.exitOperationModeWithOperationPin(businessId, '2002');
    expect(device.app.getUser()?.firstName).toBe('Marcus');
    expect(device.app.getApplicationFocus()).toBe('none');
  });
});

test('an administrator looks through the eyes of a colleague', async () => {
  await device.signIn('elena@harbor.example');
  const tom = device.app.getBusinessUsers().find(({ user }) => user?.firstName === 'Tom')!;
  // `impersonate` reports its failures instead of throwing them, so one would show up here as an
  // event that does not come.
  const loaded = device.next('USER_LOAD_SOFT');
  await device.app.impersonate(tom.userId);
  await loaded;
  expect(device.app.getUser()?.firstName).toBe('Tom');
  expect(device.app.getBusiness()?.name).toBe('Harbor Café');
  expect(await device.app.getImpersonation()).toBe(true);
});

test('settings belong to a person and a business', async () => {
  await device.signIn('elena@harbor.example');
  const cafe = device.app.getBusiness()!.id;
  await device.app.setScannerSkuBestMatchEnabled(true);
  // Without a business another set of settings applies, in which the switch is off. What was
  // stored for the café has to survive the change and count again on return.
  await device.app.setDefaultBusinessId(null);
  expect(device.app.isScannerSkuBestMatchEnabled()).toBe(false);
  await device.app.setDefaultBusinessId(cafe);
  expect(device.app.isScannerSkuBestMatchEnabled()).toBe(true);
});

test('a device that becomes a payment terminal starts anew, without its earlier roles', async () => {
  await device.signIn('elena@harbor.example');
  await device.keep('WORKSTATION_DEVICE', '{"id":4}');
  await device.app.setApplicationFocus('payment');
  expect(device.shown).toEqual(['initializing']);
  // An empty record, unlike null, says that the device had this role and has lost it.
  expect(await device.app.getWorkstation()).toEqual({});
  await device.app.initializeSession();
  expect([device.app.isLogged(), device.app.getApplicationFocus()]).toEqual([true, 'payment']);
});

test.each([
  ['kitchen screen', 'workstation_kitchen', 'WORKSTATION_DEVICE'],
  ['payment device', 'payment', 'PAYMENT_DEVICE'],
] as const)(
  'a %s whose account is gone goes on with a colleague, and with nobody from elsewhere',
  async (_, focus, place) => {
    await device.signIn('marcus@harbor.example');
    // The business in the record decides who may take the device over: Aisha works there too, Iker
    // does not.
    const record = JSON.stringify({ id: 4, businessId: device.app.getBusiness()!.id });
    await device.keep(place, record);
    await device.app.setApplicationFocus(focus);
    device.client.markSessionLost();
    await device.next('NAVIGATION_STATE_CHANGED');

    device = await box.start();
    await device.app.initializeSession();
    // The account is gone but the role is kept, so that a colleague can carry on with the device.
    expect([device.app.isConnected(), device.app.getApplicationFocus()]).toEqual([false, focus]);
    await device.signIn('aisha@harbor.example');
    await (await import('./station')).takeOverStation();
    expect([device.app.getApplicationFocus(), await device.preference(place)]).toEqual([focus, record]);

    await device.signIn('iker@olmedo.example');
    await (await import('./station')).takeOverStation();
    expect([device.app.getApplicationFocus(), await device.preference(place)]).toEqual(['none', '{}']);
  },
);

test('a damaged record counts as absent', async () => {
  // JSON that breaks off in the middle, as a write that was cut short would leave it.
  for (const name of ['CUSTOMER_DISPLAY_DEVICE', 'PERSISTED_OVER_SESSIONS'] as const) await device.keep(name, '{"id":');
  expect(await device.app.getCustomerDisplay()).toBeNull();
  await device.signIn('elena@harbor.example');
  await device.app.logout();
  expect(await device.app.getPersistedOverSessionEntries()).toEqual([]);
});

test('a key to the server that cannot be read any more leads to the sign-in', async () => {
  await device.signIn('elena@harbor.example');
  // Broken off in the same way. The start must not fail on it, and the next sign-in must be able
  // to replace it.
  localStorage.setItem('tandrel.secure.session', '{"token":');
  device = await box.start();
  await device.app.initializeSession();
  expect([device.app.isConnected(), device.app.isLogged()]).toEqual([false, false]);
  await device.signIn('elena@harbor.example');
  expect(device.app.getUser()?.firstName).toBe('Elena');
});

test('a customer is one also on a device that has lost its preferences', async () => {
  await device.signIn('clara@mail.example');
  device = await box.start();
  await device.app.initializeSession();
  // Where no mode is stored, `recogniseCustomer` goes by the person: a consumer who belongs to no
  // business makes this a customer's device.
  expect(device.app.isApplicationModeCustomer()).toBe(true);
});

test('lists that rarely change come from the device until the server has newer ones', async () => {
  await device.signIn('elena@harbor.example');
  // The spy lets the calls through and counts them, so the lists are real and each request shows.
  const asked = jest.spyOn(device.client, 'retrieveCountries');
  const countries = await device.app.getCountries();
  expect((await device.app.getCountries()).length).toBe(countries.length);
  // The list writes `do`, the caller `DO`: both sides are compared in lower case. This lookup,
  // too, is served from the device's copy.
  expect(await device.app.getCountryByCode('DO')).toMatchObject({ isoCode2: 'do' });
  expect(asked).toHaveBeenCalledTimes(1);

  await device.app.loadSoft();
  await device.app.getCountries();
  expect(asked).toHaveBeenCalledTimes(1);
  // A stamp of 1 is one millisecond after the start of 1970, older than the server's date for the
  // list. `dropRenewedLists` then removes the stamp, and the next call fetches the list again.
  await device.keep('COUNTRY_TIMESTAMP', '1');
  await device.app.loadSoft();
  await device.app.getCountries();
  expect(asked).toHaveBeenCalledTimes(2);
});

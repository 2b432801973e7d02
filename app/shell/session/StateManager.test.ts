/*
 * Checks which group of screens StateManager picks for a session, and when it announces it. The
 * rows assign parts of a session onto the shared state object and ask the manager directly; a
 * further test replaces the application id to reach the companion edition. The last one goes
 * through the events instead, and so needs initialize before the refresh is dispatched.
 */
import { EventManager, EventType } from '@/foundation/EventManager';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import { ApplicationMode } from '@/models/accounts/ApplicationMode';
import { User } from '@/models/accounts/User';
import { device } from '@/platform/device';
import { setHasOrganization } from './organization';
import { StateManager } from './StateManager';
import { resetSession, state } from './state';

const descriptors = (...references: string[]) => references.map(reference => ({ reference }));
/**
 * An onboarding passed in may replace the status 'none', and the last spread lets a row override
 * the base record, as email: null does. Without an onboarding the list is empty, so the person
 * herself has nothing pending.
 */
const person = (onboarding?: object, more?: object) =>
  new User().deserialize({
    id: 7,
    email: 'nora@quay.example',
    phoneVerified: false,
    onboardings: onboarding ? [{ status: 'none', ...onboarding }] : [],
    ...more,
  });
/**
 * This type is looked for in professional mode only, so the same record leads to verify_phone
 * there and to customer in customer mode.
 */
const professional = (...references: string[]) => ({
  onboardingType: { type: 'stripe-user', onboardingDescriptors: descriptors(...references) },
});
/**
 * The business is consulted only when the person has nothing pending, so its row passes no
 * onboarding for her and selects this one with businessId 3.
 */
const unfinishedBusiness = {
  businesses: [{ id: 3, onboardings: [{ status: 'none', onboardingType: { type: 'generic-business' } }] }],
};

afterEach(() => {
  // Rows assign onto one shared state and leave out what they don't care about, so it has to be
  // put back each time: the row with {} counts on nobody being connected.
  resetSession();
  Object.assign(state, { mode: ApplicationMode.PROFESSIONAL, applicationFocus: ApplicationFocus.NONE });
});

const signedIn = { connected: true, logged: true, user: person() };

it.each<[string, string, Partial<typeof state>]>([
  ['nobody is signed in', 'welcome', {}],
  ['nobody is signed in to a small till', 'lite_login', { applicationFocus: 'lite' }],
  ['somebody runs a business', 'professional', signedIn],
  ['somebody is a customer', 'customer', { ...signedIn, mode: 'customer' }],
  ['a till waits for a PIN', 'pos_access', { connected: true, applicationFocus: 'pos' }],
  ['a till has a cashier', 'pos_main', { ...signedIn, applicationFocus: 'pos' }],
  ['a launcher waits for a PIN', 'operation_access', { connected: true, applicationFocus: 'operation' }],
  [
    'a kitchen display works, whoever set it up',
    'workstation_kitchen',
    {
      ...signedIn,
      user: person(professional('phone')),
      applicationFocus: 'workstation_kitchen',
    },
  ],
  [
    'somebody new has still to prove her phone at a small till',
    'verify_phone',
    { ...signedIn, user: person(professional('phone')), applicationFocus: 'lite' },
  ],
  ['a small till has no fiscal registration', 'lite_onboarding', { ...signedIn, applicationFocus: 'lite' }],
  [
    'a small till puts it off',
    'lite_main',
    { ...signedIn, applicationFocus: 'lite', liteVerifactuSetupDeferred: true },
  ],
  ['an e-mail is missing', 'email_set', { ...signedIn, user: person(professional('email', 'phone'), { email: null }) }],
  ['a phone number is to be proved', 'verify_phone', { ...signedIn, user: person(professional('phone')) }],
  [
    'a customer need not prove what only a professional must',
    'customer',
    {
      ...signedIn,
      user: person(professional('phone')),
      mode: 'customer',
    },
  ],
  ['a business is half set up', 'express', { ...signedIn, user: person(undefined, unfinishedBusiness), businessId: 3 }],
  ['a new business is begun', 'express', { ...signedIn, expressBusinessType: 'team' }],
])('when %s, the screens are those of %s', (_, expected, session) => {
  Object.assign(state, session);
  expect(StateManager.getInstance().getNavigationState()).toBe(expected);
});

it.each([
  [false, 'orvane_empty'],
  [true, 'orvane_main'],
])('in the companion edition, somebody who belongs to an organization (%s) gets %s', (has, expected) => {
  const profile = jest.spyOn(device, 'profile');
  // The spread calls the spy while it still passes through to the real profile, so only
  // applicationId differs. It contains '.orvane', which is what isOrvaneApp looks for.
  profile.mockReturnValue({ ...device.profile(), applicationId: 'app.tandrel.orvane' });
  Object.assign(state, signedIn);
  setHasOrganization(has);
  expect(StateManager.getInstance().getNavigationState()).toBe(expected);
  profile.mockRestore();
});

it('announces the state of the session as it is when everything asked for has run', async () => {
  const announced = jest.fn();
  const events = EventManager.getInstance();
  events.subscribeEvent(EventType.NAVIGATION_STATE_CHANGED, announced);
  StateManager.getInstance().initialize();
  events.dispatchEvent(EventType.NAVIGATION_STATE_REFRESHED);
  // Signed in only after the refresh was asked for: an answer worked out at once would have been
  // welcome, not professional.
  Object.assign(state, signedIn);
  // This timer is set after the one of the announcement and has the same delay, so it fires after
  // it.
  await new Promise(resolve => setTimeout(resolve));
  expect(announced.mock.calls).toEqual([['professional']]);
  // The instance outlives the test, and would go on answering refreshes if it stayed subscribed.
  StateManager.getInstance().release();
});

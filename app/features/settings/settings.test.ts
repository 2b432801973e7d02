/*
 * Puts invented people into the session and checks which settings sections, options and search
 * results they get. signIn writes straight into the shared session state, so a test asks for
 * sections or searches after it, and a second call replaces the person before. The pages that
 * settings lead to are registered beforehand as empty ones, because a setting whose screen cannot
 * be opened stays hidden. The language is shared too, and is put back to English at the end.
 */
import { Localization } from '@/foundation/texts/Localization';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import { ApplicationMode } from '@/models/accounts/ApplicationMode';
import { User } from '@/models/accounts/User';
import type { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { keepScreenFile } from '@/shell/navigation/screenFiles';
import { resetSession, state } from '@/shell/session/state';
import { searchSettings } from './search';
import { SETTINGS_OPTIONS } from './sections';
import { visibleOptions, visibleSections } from './visible';

interface Person {
  role?: string;
  /** Of the role that the business made for her; without it she has none. */
  permissions?: Permission[];
  focus?: ApplicationFocus;
  mode?: ApplicationMode;
  alone?: boolean;
}

/**
 * Without permissions the member has no custom role at all; with an empty list she has one that
 * grants nothing, and the two cases give different sections. The same member goes into the user's
 * own list and into that of the business. Somebody alone gets neither, and business 0.
 */
function signIn({ role = 'professional', permissions, focus, mode, alone }: Person) {
  const rolePermissions = permissions?.map(permissionId => ({ permissionId }));
  const customRole = rolePermissions && { id: 5, roleType: 'professional', rolePermissions };
  const member = { businessId: 3, userId: 7, status: 'active', role, customRoleId: customRole && 5, customRole };
  const businesses = alone ? {} : { businessUsers: [member], businesses: [{ id: 3, businessUsers: [member] }] };
  resetSession();
  Object.assign(state, {
    mode: mode ?? ApplicationMode.PROFESSIONAL,
    applicationFocus: focus ?? ApplicationFocus.NONE,
    user: new User().deserialize({ id: 7, ...businesses }),
    businessId: alone ? 0 : 3,
  });
}

const { OPERATION, POS, WORKSTATION_KITCHEN } = ApplicationFocus;

beforeAll(() => {
  // Options that are actions or web pages have no screen of their own in their navigation, so
  // nothing is registered for them.
  for (const { navigation } of SETTINGS_OPTIONS)
    if (navigation.type === 'screen') keepScreenFile(navigation.screen, async () => ({ default: () => null }));
});
afterAll(() => Localization.setLanguage('en'));

// The ids are compared in order, so moving a section in the table breaks these rows. Devices falls
// away between the two professionals: the first has no custom role, the second has an empty one.
it.each<[string, Person, string[]]>([
  [
    'an owner',
    { role: 'administrator' },
    [
      ...[
        'account',
        'business',
        'employees_staff',
        'catalog',
        'sales',
        'expenses',
        'loyalties',
        'payments',
        'financial',
        'devices',
        'calendar',
        'restaurant',
      ],
      ...['ecommerce_online_ordering', 'general', 'help'],
    ],
  ],
  [
    'somebody who works alone',
    { alone: true },
    [
      'account',
      'business',
      'catalog',
      'sales',
      'expenses',
      'loyalties',
      'payments',
      'financial',
      'devices',
      'calendar',
      'restaurant',
      ...['ecommerce_online_ordering', 'general', 'help'],
    ],
  ],
  ['a professional', {}, ['account', 'devices', 'calendar', 'general', 'help']],
  ['a professional whose role lists no settings', { permissions: [] }, ['account', 'calendar', 'general', 'help']],
  ['an operator of a shared device', { focus: OPERATION, permissions: [] }, ['account', 'calendar', 'general', 'help']],
  [
    'whoever stands before a kitchen display',
    { role: 'manager', focus: WORKSTATION_KITCHEN },
    ['account', 'devices', 'general', 'help'],
  ],
  ['a customer', { role: 'administrator', mode: ApplicationMode.CUSTOMER }, ['account', 'customer', 'general', 'help']],
])('shows %s her sections', (_, person, expected) => {
  signIn(person);
  expect(visibleSections().map(({ id }) => id)).toEqual(expected);
});

it('offers revenue centres to businesses alone: nobody else has a place for them', () => {
  const has = (person: Person) => {
    signIn(person);
    return visibleOptions('sales').some(({ id }) => id === 'revenue_centers');
  };
  expect([has({ role: 'administrator' }), has({ alone: true })]).toEqual([true, false]);
});

it('keeps the use of the device out of reach while people share it, also from the search', () => {
  // Gives two answers for one focus, whether the option is on the devices page and whether the
  // search finds it. They must agree: [true, true] without a focus, [false, false] at a till or on
  // a shared device.
  const ways = (focus?: ApplicationFocus) => {
    signIn({ role: 'manager', focus });
    const found = searchSettings('what this device is for').map(({ id }) => id);
    return [visibleOptions('devices').some(({ id }) => id === 'device_mode'), found.includes('device_mode')];
  };
  expect([ways(), ways(POS), ways(OPERATION)]).toEqual([
    [true, true],
    [false, false],
    [false, false],
  ]);
});

it.each([
  ['en', 'Dark mode', 'appearance'],
  ['es', 'cajon', 'printer_settings_drawer'],
  ['es', 'pin', 'device_mode_till_pins'],
  ['ca', 'impressores', 'printers'],
  ['zh', '语言', 'language'],
  ['en', 'sign screen', 'sale_settings_transaction_signature'],
  ['en', 'clock', 'shifts'],
  ['en', 'password', 'device_mode'],
  ['es', 'festivos', 'schedule_events'],
])('finds settings in %s by "%s"', (language, text, id) => {
  Localization.setLanguage(language);
  signIn({ role: 'administrator' });
  // Just the first find counts, so these rows guard the ranking as well; others may follow it. The
  // id can belong to a title inside a page, such as printer_settings_drawer.
  expect(searchSettings(text)[0]?.id).toBe(id);
  // A plain professional may not see the sales section, so the Spanish word for taxes must give
  // her nothing.
  signIn({});
  expect(searchSettings('impuestos')).toEqual([]);
});

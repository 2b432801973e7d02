/*
 * Checks which launcher apps, tabs and settings a signed-in member gets from her role, her listed
 * permissions and the options of the business. `signIn` fills the shared session state, and the
 * policies are then asked without being told who is signed in. Each expectation therefore belongs
 * to the latest `signIn`, and the order of the two matters.
 */
import { ApplicationMode } from '@/models/accounts/ApplicationMode';
import { User } from '@/models/accounts/User';
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { Screens } from '../navigation/Screens';
import { keepScreenFile } from '../navigation/screenFiles';
import { cashierTabs, officeTabs, operatorTabs } from '../navigation/tabs';
import { resetSession, state } from '../session/state';
import { isLauncherAppAllowed, isProfessionalHomeAppAllowed } from './launcherPolicy';
import { APP_LAUNCHER_SECTIONS } from './launcherTable';
import { isProfessionalSettingsOptionAllowed } from './settingsPolicy';

const file = async () => ({ default: () => null });
const apps = APP_LAUNCHER_SECTIONS.flatMap(section => section.apps);

/** Signs in somebody whose role lists these permissions; without a list she has no role of the business. */
function signIn({
  role = 'professional',
  type = 'professional',
  options = {},
  permissions = null as unknown[] | null,
}) {
  // An empty list is truthy and makes a role that permits nothing, whereas null makes no role at
  // all. The tests expect different tabs for the two.
  const customRole = permissions && { id: 5, roleType: type, rolePermissions: permissions };
  const member = { businessId: 3, userId: 7, status: 'active', role, customRoleId: customRole && 5, customRole };
  const business = { id: 3, name: 'Harbor', entityOption: options, businessUsers: [member] };
  // Comes before the assignment, which sets three fields and leaves the rest of the state as it
  // finds it.
  resetSession();
  Object.assign(state, {
    mode: ApplicationMode.PROFESSIONAL,
    user: new User().deserialize({ id: 7, businessUsers: [member], businesses: [business] }),
    businessId: 3,
  });
}
const shownApps = () => apps.filter(isProfessionalHomeAppAllowed).map(({ id }) => id);
const tables = { tableManagement: true };

beforeAll(() => {
  // Gives every launcher screen but the gift card summary a file with an empty component. The
  // first test accordingly expects 'gift_cards' to be missing.
  for (const { screen } of apps) if (screen !== Screens.GIFT_CARD_SUMMARY) keepScreenFile(screen, file);
});

it('shows all that the business uses and the build has to members without a role of the business', () => {
  signIn({ options: { ...tables, fulfillment: true, deliveryTracking: true } });
  const forTrusted = ['expenses', 'accounts', 'finances', 'bank', 'payouts', 'commissions'];
  const unseen = ['gift_cards', 'washes', 'cash', 'order_refunds', ...forTrusted];
  // Built from the launcher table itself, so the order of the apps is checked along with their
  // presence.
  expect(shownApps()).toEqual(apps.map(({ id }) => id).filter(id => !unseen.includes(id)));
  signIn({ role: 'manager' });
  expect(shownApps()).toContain('order_refunds');
  signIn({ options: { appointmentHide: true } });
  expect(shownApps()).not.toContain('calendar');
  // This last `signIn` sets none of the options that the first one had, so the apps that depend on
  // them must be gone.
  for (const id of ['tables', 'fulfillment', 'delivery']) expect(shownApps()).not.toContain(id);
});

it('shows what a role lists, whichever way its entries are written, and the settings', () => {
  // The first entry names its permission by `permissionId`, as text; the second nests it, and
  // there 25 counts, not the outer `id` of 1.
  signIn({ permissions: [{ permissionId: String(Permission.LAUNCHER_ORDERS) }, { id: 1, permission: { id: 25 } }] });
  expect(shownApps()).toEqual(['orders', 'reservations', 'events', 'expenses', 'settings']);
  // On a shared device the role must list those, too.
  const shared = apps.filter(isLauncherAppAllowed).map(({ id }) => id);
  expect(shared).toEqual(['orders', 'reservations', 'events', 'expenses']);
});

// Each row holds the words for the title, the argument of `signIn`, the office tabs and the
// operator tabs, in the order in which they appear. An empty role leaves only the first tab and
// the settings; having no role keeps the order tray and the figures too.
it.each<[string, Parameters<typeof signIn>[0], Screens[], Screens[]]>([
  [
    'nothing in her role',
    { permissions: [] },
    [Screens.HOME_PROFESSIONAL, Screens.SETTINGS_PROFESSIONAL],
    [Screens.OPERATION_LAUNCHER, Screens.SETTINGS_PROFESSIONAL],
  ],
  [
    'no role of the business, which hides appointments',
    { options: { appointmentHide: true } },
    [Screens.HOME_PROFESSIONAL, Screens.ORDER_TRAY, Screens.STATS_PROFESSIONAL, Screens.SETTINGS_PROFESSIONAL],
    [Screens.OPERATION_LAUNCHER, Screens.ORDER_TRAY, Screens.STATS_PROFESSIONAL, Screens.SETTINGS_PROFESSIONAL],
  ],
])('gives tabs to somebody with %s', (_, person, office, operator) => {
  signIn(person);
  expect(officeTabs.screens.filter(officeTabs.isVisible)).toEqual(office);
  expect(operatorTabs.screens.filter(operatorTabs.isVisible)).toEqual(operator);
});

it('gives cashiers the launcher where they may not see the figures of home', () => {
  const first = (permissions: unknown[]) => {
    signIn({ permissions });
    return cashierTabs.screens.filter(cashierTabs.isVisible)[0];
  };
  expect(first([])).toBe(Screens.HOME_PROFESSIONAL);
  // This permission takes away instead of giving: once the role lists it, home is no longer the
  // first visible tab.
  expect(first([{ permissionId: Permission.LIMIT_STATS_VIEW }])).toBe(Screens.OPERATION_LAUNCHER);
});

it('opens settings to managers, and to others by what their role lists and the business uses', () => {
  const allowed = () => isProfessionalSettingsOptionAllowed('floor_plan', [Permission.LAUNCHER_FINE_DINING]);
  const lists = [{ permissionId: Permission.LAUNCHER_FINE_DINING }];
  const seen = [
    { role: 'manager', permissions: [] },
    { role: 'administrator', permissions: [] },
    { permissions: lists, options: tables },
    { permissions: lists },
  ].map(person => {
    // The answer is read straight after each sign-in, as the next person replaces this one in the
    // session.
    signIn(person);
    return allowed();
  });
  // A manager passes with an empty role, an administrator does not. The listed permission suffices
  // only with `tableManagement`, which is why the third person passes and the fourth fails.
  expect(seen).toEqual([true, false, true, false]);
});

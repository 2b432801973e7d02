/*
 * Sets a person and a business in the shared `state` and checks what the device concludes from
 * them: whose account acts, what she may do, whom she sees, and which country, options, order
 * type, tips, tax detail and terminal apply. The person comes from `worker`, who has two
 * businesses, or from `alone`, who has none. The questions take no acting account as an argument,
 * so a test changes `state` and asks again to show that the answers follow it.
 */
import { BusinessApi } from '@/api/business';
import { ConnectionManager } from '@/api/ConnectionManager';
import { startOfDay } from '@/foundation/format/dates';
import { session } from '@/foundation/session';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import { ApplicationMode } from '@/models/accounts/ApplicationMode';
import { User } from '@/models/accounts/User';
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { ApplicationManager } from './ApplicationManager';
import { resetSession, state } from './state';

const app = ApplicationManager.getInstance();

/** Works in the businesses 3 and 4; `member` tells how in business 3. */
const worker = (member: object = {}, business: object = {}) => {
  // `member` is spread last, so it can replace any default. The same object serves as her own
  // membership and as the entry in business 3, unless `business` brings another list.
  const own = { businessId: 3, userId: 7, status: 'active', role: 'professional', ...member };
  return new User().deserialize({
    id: 7,
    firstName: 'Ana',
    lastName: 'Roca',
    businessUsers: [own, { businessId: 4, userId: 7, status: 'active' }],
    businesses: [
      { id: 3, name: 'Harbor', type: 'registered', businessUsers: [own], ...business },
      { id: 4, name: 'Pier', type: 'team', businessUsers: [] },
    ],
  });
};
/**
 * Without a membership she acts for herself even in professional mode, whatever business id
 * `state` holds.
 */
const alone = (fields: object = {}) => new User().deserialize({ id: 7, firstName: 'Ana', ...fields });

beforeEach(() => {
  // The reset comes first, and the two fields then give each test the same start: professional
  // mode and no special role.
  resetSession();
  state.mode = ApplicationMode.PROFESSIONAL;
  state.applicationFocus = ApplicationFocus.NONE;
});

// The second row matters most: in professional mode a member without a selection gets null, and
// does not fall back to her own account, which would put business work on her name. The small
// till's row shows that its role outweighs customer mode as long as a business is selected.
test.each([
  ['a member with a business selected', worker(), 3, {}, { userId: null, businessId: 3 }],
  ['a member without a selection', worker(), 0, {}, null],
  ['a member who shops for herself', worker(), 3, { mode: ApplicationMode.CUSTOMER }, { userId: 7, businessId: null }],
  [
    'a small till, in either mode',
    worker(),
    3,
    { mode: ApplicationMode.CUSTOMER, applicationFocus: ApplicationFocus.LITE },
    { userId: null, businessId: 3 },
  ],
  ['somebody who works alone', alone(), 3, {}, { userId: 7, businessId: null }],
  ['nobody', null, 3, {}, null],
])('%s acts for the right account', (_, user, businessId, more, expected) => {
  // `more` is spread last, so that a row can replace the mode and role set before each test.
  Object.assign(state, { user, businessId, ...more });
  expect(session().getOwner()).toEqual(expected);
});

test('a professional may do what her role lists, a manager everything', () => {
  const customRole = { rolePermissions: [{ permissionId: Permission.ORDER_CANCEL }] };
  Object.assign(state, { user: worker({ customRole }), businessId: 3 });
  expect(app.hasProfessionalPermission(Permission.ORDER_CANCEL)).toBe(true);
  expect(app.hasProfessionalPermission(Permission.ORDER_REOPEN)).toBe(false);
  // Asked without a permission, the question is whether she works alone or manages the business,
  // so a listed permission does not help.
  expect(app.hasProfessionalPermission()).toBe(false);
  state.user = worker({ role: 'manager' });
  expect(app.hasProfessionalPermission(Permission.ORDER_REOPEN)).toBe(true);
  state.mode = ApplicationMode.CUSTOMER;
  // In customer mode she acts for herself, which would count as working alone if the mode were not
  // checked first.
  expect(app.hasProfessionalPermission(Permission.ORDER_REOPEN)).toBe(false);
});

test('the colleagues come after the person herself, and only for those who may see them', () => {
  // She stands last in this list and must come out first, while 9 is left out as inactive. The
  // entry in the business names her a manager although her own membership says professional, and
  // she may look.
  const others = [
    { userId: 8, status: 'active', provider: true },
    { userId: 9, status: 'inactive', provider: true },
    { userId: 7, businessId: 3, status: 'active', provider: true, role: 'manager' },
  ];
  Object.assign(state, { user: worker({}, { businessUsers: others }), businessId: 3 });
  expect(app.resolveBusinessUser().businessUsers.map(({ userId }) => userId)).toEqual([7, 8]);
  // With this entry changed nothing gives her the right to look, so even her own entry is missing
  // from the answer.
  others[2].role = 'professional';
  state.user = worker({}, { businessUsers: others });
  expect(app.resolveBusinessUser()).toEqual({ businessUsers: [], hasMoreProfessionals: false });
});

test('a selection lasts while the person is an active member there', () => {
  Object.assign(state, { user: worker(), businessId: 4 });
  expect(app.resolveSelectedBusinessIdForCurrentUser()).toBe(4);
  // Business 3 is still selected, but her membership there is no longer active, so the choice
  // moves to 4, where it is.
  state.businessId = 3;
  state.user = worker({ status: 'inactive' });
  expect(app.resolveSelectedBusinessIdForCurrentUser()).toBe(4);
});

test('currency and country are those of the business, else of the person', () => {
  const country = (isoCode2: string) => ({ address: { country: { isoCode2 } } });
  // The business names no currency of its own, so it is derived from the country: 'do' gives
  // 'dop'.
  Object.assign(state, { user: worker({}, { businessDetail: country('do') }), businessId: 3 });
  expect([app.getCountry()?.isoCode2, app.getCurrency()]).toEqual(['do', 'dop']);
  // The brand's address goes before the personal one, so 'gb' wins over 'es'.
  state.user = alone({ userDetail: country('es'), userBrand: country('gb') });
  expect([app.getCountry()?.isoCode2, app.getCurrency()]).toEqual(['gb', 'gbp']);
  // With no address at all, the country of the phone number is the last resort.
  state.user = alone({ userDetail: { phoneNumber: { country: { isoCode2: 'es' } } } });
  expect(app.getCurrency()).toBe('eur');
  state.user = null;
  expect([app.getCountry(), app.getCurrency()]).toEqual([null, null]);
});

// The first two rows differ only in the setting, the second and third only in the role: a missing
// permission for cards is reported to the manager, not to the professional. Both answers can be
// false together, so neither is the opposite of the other.
test.each([
  ['registered', 'manager', true, { supports: true, needs: false }],
  ['registered', 'manager', false, { supports: false, needs: true }],
  ['registered', 'professional', false, { supports: false, needs: false }],
  ['team', 'professional', true, { supports: false, needs: false }],
])('card payments in a %s business, for a %s, allowed: %s', (type, role, allowedCardPayment, expected) => {
  Object.assign(state, { user: worker({ role }, { type, entityMeta: { allowedCardPayment } }), businessId: 3 });
  expect({ supports: app.entitySupportCardPayment(), needs: app.needCardPayment() }).toEqual(expected);
});

test('options follow the selected business, and a change shows at once', () => {
  const user = worker(
    {},
    { entityOption: { transactionRefundPolicyDays: true, transactionRefundPolicyDaysValue: '1' } },
  );
  // Her own account allows tips, yet the answer below is false, because the selected business has
  // its own options.
  user.deserialize({ entityOption: { saleTip: true } });
  Object.assign(state, { user, businessId: 3 });
  expect(app.isSaleTip()).toBe(false);
  app.applyEntityOptionReferenceLocally(null, 3, 'sale-tip', true, null);
  expect(app.isSaleTip()).toBe(true);

  // Minus one day ago is tomorrow. With a policy of 1 day, a sale of today passes, while yesterday
  // and tomorrow do not.
  const daysAgo = (days: number) => startOfDay(new Date(), -days);
  expect([0, 1, -1].map(days => app.isTransactionRefundWithinPolicy(daysAgo(days)))).toEqual([true, false, false]);
  // Under a policy an unknown date is refused; business 4 sets none, so there the same null
  // passes.
  expect(app.isTransactionRefundWithinPolicy(null)).toBe(false);
  state.businessId = 4;
  expect(app.isTransactionRefundWithinPolicy(null)).toBe(true);
});

test('a sale starts with the type that is set, else with the last one', () => {
  const start = (entityOption: object) => {
    state.user = alone({ entityOption });
    return app.getInitialSaleOrderType();
  };
  // A remembered type that is no longer known is ignored, which leaves 'local', or 'quick-order'
  // where a type is required.
  state.lastOrderType = 'a type that is no more';
  expect(start({})).toBe('local');
  expect(start({ orderTypeRequired: true })).toBe('quick-order');
  app.setLastOrderType('take-out');
  expect(start({ orderTypeRequired: true })).toBe('take-out');
  // Whoever eats at the counter after a phone call is sent nothing.
  app.setLastOrderType('delivery');
  expect(start({ orderTypeRequired: true })).toBe('take-out');
  // A default that is set goes before the remembered type.
  expect(start({ orderTypeRequired: true, defaultOrderType: true, defaultOrderTypeValue: 'dine-in' })).toBe('dine-in');
});

test('tips are suggested as set, the others as usual', () => {
  // Only the label is rounded: 0.125 shows as 13% but is still charged as 0.125. The two rates not
  // given keep the usual 15% and 20%.
  app.setTipSetting({ rate1: 0.125, rate2: 0.18 } as never);
  expect(app.generateTipValues()).toEqual([
    { label: '13%', value: 0.125 },
    { label: '18%', value: 0.18 },
    { label: '15%', value: 0.15 },
    { label: '20%', value: 0.2 },
  ]);
});

test('a receipt never carries the tax detail of another business', async () => {
  const country = { businessDetail: { address: { country: { isoCode2: 'do' } } } };
  const user = worker({}, country);
  // Business 4 becomes registered and gets the same country, so that the two differ in nothing
  // that decides about the tax detail.
  user.businesses![1].deserialize({ ...country, type: 'registered' });
  Object.assign(state, { user, businessId: 3 });
  const asked = jest.spyOn(ConnectionManager.getInstance(BusinessApi), 'retrieveBusinessTaxDetail');
  asked.mockImplementation(async id => `RNC ${id}`);
  const printed = async (businessId: number) => {
    state.businessId = businessId;
    return (await app.resolveBusinessPrinterExtras(businessId)).taxId;
  };
  // The calls run one after another, since each is awaited within the list. Three receipts cause
  // two requests: the answer for 3 is still remembered after 4 was asked for.
  expect([await printed(3), await printed(4), await printed(3)]).toEqual(['RNC 3', 'RNC 4', 'RNC 3']);
  expect(asked).toHaveBeenCalledTimes(2);
});

test('a terminal inside the device is known by its serial number, any other by the installation', async () => {
  const { device } = await import('@/platform/device');
  const own = device.profile();
  // The first terminal fits only by serial number, the second only by the installation's id. Both
  // are written in another case than the device's own, which must not matter.
  const terminals = [
    { id: 1, reference: 'other', serialNumber: 'sn-1' },
    { id: 2, reference: own.uniqueId.toUpperCase() },
  ];
  app.setMerchants([{ mid: 'M9', processorTerminals: terminals }] as never);
  expect((await app.getBindedTerminal())?.id).toBe(2);
  expect(app.getProcessorMerchantMid({ id: 2 } as never)).toBe('M9');
  jest.spyOn(device, 'profile').mockReturnValue({ ...own, serialNumber: 'SN-1' });
  // The second terminal still fits by its reference, but inside such a device the serial number
  // decides.
  state.sunmiDevice = true;
  expect((await app.getBindedTerminal())?.id).toBe(1);
});

/*
 * Decides which settings the person in the current session can see. Conditions are small named
 * functions over the session, the user and the device, and the table refers to them by name.
 * isSettingVisible joins them with the limits for shared devices and the permissions of the role;
 * an option appears only if all of these agree. The lists of options and of sections are both
 * filtered through it, so a section disappears together with its last option.
 */
import { ShiftManager } from '@/features/shifts/ShiftManager';
import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import { hasManagerRights } from '@/foundation/permissions';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import { type User, UserRole } from '@/models/accounts/User';
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { device } from '@/platform/device';
import { handover } from '@/platform/handover';
import { isProfessionalSettingsOptionAllowed } from '@/shell/launcher/settingsPolicy';
import { canBeCustomer } from '@/shell/navigation/canBeCustomer';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { EntityType, isDominican, isSpainBusiness } from '@/shell/session/entity';
import { isKiosk, isStation } from '@/shell/session/station';
import { getSettingsSection, SETTINGS_SECTIONS } from './sections';
import type { SettingsNavigation, SettingsOption } from './setting';

// Who finds which setting. Nothing is kept: each answer holds for the session as it is when somebody asks.

const application = () => ApplicationManager.getInstance();
/**
 * The device has one focus at a time, so this is true when that focus is among the jobs given, and
 * false for an empty list.
 */
const works = (...jobs: ApplicationFocus[]) => jobs.includes(application().getApplicationFocus());
const isWorkstation = () =>
  works(ApplicationFocus.WORKSTATION_KITCHEN, ApplicationFocus.WORKSTATION_STATUS, ApplicationFocus.WORKSTATION_TUNNEL);
const takesCards = () => works(ApplicationFocus.PAYMENT, ApplicationFocus.CUSTOMER_DISPLAY);
/**
 * False when there is no entity at all, as the optional access then gives undefined.
 */
const acts = (entity: EntityType) => application().resolveEntity()?.entity === entity;
/**
 * Compares with true, so an option that is missing, or an entity without options, counts as off.
 */
const option = (name: 'cashDiscount' | 'cashReconciliation' | 'orderSequence' | 'saleTip') =>
  application().getEntityOption()?.[name] === true;

/** What a setting may depend on. */
const conditions = {
  professional_mode: () => application().isApplicationModeProfessional(),
  customer_mode: () => !application().isApplicationModeProfessional(),
  // Somebody who acts for herself has no role in a business and counts as administrator of her own
  // account. In a business the role must carry manager rights. In customer mode it is false for
  // everybody.
  administrator: () =>
    application().isApplicationModeProfessional() &&
    (acts(EntityType.USER) || hasManagerRights(application().resolveEntity()?.role)),
  // Looks at the user's own role and not at her role in a business, so an owner does not pass by
  // being one.
  administrator_role: user => user?.role === UserRole.ADMIN,
  pos_mode: () => works(ApplicationFocus.POS),
  operation_mode: () => works(ApplicationFocus.OPERATION),
  kiosk_mode: isKiosk,
  payment_mode: () => works(ApplicationFocus.PAYMENT),
  workstation_mode: isWorkstation,
  not_pos_mode: () => !works(ApplicationFocus.POS),
  not_operation_mode: () => !works(ApplicationFocus.OPERATION),
  not_kiosk_mode: () => !isKiosk(),
  not_payment_mode: () => !works(ApplicationFocus.PAYMENT),
  not_workstation_mode: () => !isWorkstation(),
  // Wider than isStation: a till and a shared operation device count as well. It is this one that
  // hides the options marked notShared.
  device_with_role: () => isStation() || works(ApplicationFocus.POS, ApplicationFocus.OPERATION),
  has_business_users: user => user?.hasBusinessUsers() ?? false,
  // Without a user this is true while has_business_users is false, so the two remain opposites.
  no_business_users: user => !user?.hasBusinessUsers(),
  // Where the person can also be a customer, that side counts as one more account: a single
  // business is enough (1 > 0). Otherwise it takes two (2 > 1).
  several_accounts: user => (user?.businesses?.length ?? 0) > (canBeCustomer() ? 0 : 1),
  business_entity: () => acts(EntityType.BUSINESS),
  not_partner_managed: () => !application().isEntityPartnerManaged(),
  dominican_republic: isDominican,
  spain: isSpainBusiness,
  android: () => device.profile().platform === 'android',
  cash_discount_enabled: () => option('cashDiscount'),
  cash_reconciliation_enabled: () => option('cashReconciliation'),
  order_sequence_enabled: () => option('orderSequence'),
  sale_tip_enabled: () => option('saleTip'),
  settings_passcode_required_enabled: () => application().isSettingsPasscodeRequired(),
  allow_device_management: () =>
    !!application().getBusiness() && application().hasProfessionalPermission(Permission.ALLOW_DEVICE_MANAGEMENT),
  /** At a till, and where only cards are taken, the payments page shows these and nothing else. */
  restrict_payments_to_batch: () => works(ApplicationFocus.POS) || takesCards(),
  force_professional_usage: () => application().isForceProfessionalUsage(),
  supports_lite_app: () => application().supportsLiteApp(),
  has_professional_profile: user => user?.hasProfessionalProfile() ?? false,
  vehicle_required: () => application().getBusinessCategory()?.vehicleRequired === true,
  /** There is something to send, and a way to send it. */
  can_share: () => !!DeveloperConstants.TANDREL_SITE && handover.canShare(),
  shift_enabled: () => !!ShiftManager.getInstance().getShift() || ShiftManager.getInstance().clocks(),
} satisfies Record<string, (user: User | null) => boolean>;
/**
 * Drawn from the keys above, so a misspelt condition in the table does not compile.
 */
export type SettingsCondition = keyof typeof conditions;

/**
 * The default user is read at each call. The cast gives the entries one signature, since satisfies
 * keeps their own and some take no argument.
 */
export const evaluateSettingsCondition = (name: SettingsCondition, user: User | null = application().getUser()) =>
  (conditions[name] as (user: User | null) => boolean)(user);

/** Whether this build has what it leads to. */
function leadsSomewhere(navigation: SettingsNavigation) {
  if (navigation.type === 'screen') return canOpen(navigation.screen);
  return navigation.type === 'action' || (canOpen(Screens.WEBVIEW) && !!DeveloperConstants.TANDREL_SITE);
}

/** The one rule, for pages and search. */
export function isSettingVisible({
  id,
  sectionId,
  navigation,
  needs,
  conditions = [],
  permissions,
  notShared,
  atStation,
  deviceLocal,
}: SettingsOption) {
  const section = getSettingsSection(sectionId);
  // Comes first because a setting that leads nowhere is of no use to anybody. An action names the
  // screen it opens in needs, since its navigation does not tell.
  if (!section || !leadsSomewhere(navigation) || (needs && !canOpen(needs))) return false;
  if (notShared && evaluateSettingsCondition('device_with_role')) return false;
  // Either mark is enough at a station: logout stays by atStation, printers by deviceLocal.
  // Passing here does not excuse an option from the conditions below.
  if (isStation() && !atStation && !deviceLocal) return false;
  const isForTill = conditions.includes('restrict_payments_to_batch');
  // At a till the cash option lacks the condition and is dropped, while batches has it and stays.
  if (sectionId === 'payments' && !isForTill && evaluateSettingsCondition('restrict_payments_to_batch')) return false;
  return (
    [...section.conditions, ...conditions].every(name => evaluateSettingsCondition(name)) &&
    isProfessionalSettingsOptionAllowed(id, permissions)
  );
}

/**
 * An unknown section gives an empty list instead of an error.
 */
export const visibleOptions = (sectionId: string) =>
  getSettingsSection(sectionId)?.options.filter(isSettingVisible) ?? [];

/** A section without anything for this person is left out. */
export const visibleSections = () => SETTINGS_SECTIONS.filter(({ id }) => visibleOptions(id).length > 0);

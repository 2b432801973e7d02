import { hasManagerRights, hasPermission } from '@/foundation/permissions';
import type { Owner } from '@/foundation/session';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import { ApplicationMode } from '@/models/accounts/ApplicationMode';
import type { Country } from '@/models/places/Country';
import type { Currency } from '@/models/places/Currency';
import type { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { type BusinessUser, type BusinessUserRole, BusinessUserStatus } from '@/models/team/BusinessUser';
import { getBusiness, getBusinessById } from './business';
import { state } from './state';

export const EntityType = { USER: 'user', BUSINESS: 'business' } as const;
export type EntityType = (typeof EntityType)[keyof typeof EntityType];

/** On whose account the device acts now: a person's own, or that of a business she works for. */
interface ActingEntity {
  entity: EntityType;
  entityId: number;
  role: BusinessUserRole | null;
  businessUser: BusinessUser | null;
}

const actAs = (entity: EntityType, entityId: number | null, member: BusinessUser | null = null): ActingEntity | null =>
  entityId ? { entity, entityId, role: member?.role ?? null, businessUser: member } : null;

/** Worked out at every call, so it follows each change of person, business, mode and role at once. */
export function resolveEntity(): ActingEntity | null {
  const { user, mode, applicationFocus } = state;
  if (!user) return null;
  const businessId = getBusiness()?.id ?? null;
  const forBusiness = () => actAs(EntityType.BUSINESS, businessId, user.getBusinessUser(businessId));
  if (applicationFocus === ApplicationFocus.LITE && businessId) return forBusiness();
  // Whoever registers one more business does so as herself.
  const isRegistering = !businessId && state.expressBusinessType;
  if (mode === ApplicationMode.PROFESSIONAL && user.hasBusinessUsers() && !isRegistering) return forBusiness();
  return actAs(EntityType.USER, user.id);
}

/** The acting entity as server calls take it. */
export function getOwner(): Owner | null {
  const acting = resolveEntity();
  if (!acting) return null;
  const isBusiness = acting.entity === EntityType.BUSINESS;
  return { userId: isBusiness ? null : acting.entityId, businessId: isBusiness ? acting.entityId : null };
}

/** The colleagues who perform services, as far as this person may see them; her own entry comes first. */
export function resolveBusinessUser() {
  const acting = resolveEntity();
  const mayLook =
    state.mode === ApplicationMode.PROFESSIONAL &&
    (hasManagerRights(acting?.role) || hasPermission(acting?.businessUser, Permission.VIEW_ALL_APPOINTMENTS));
  const professionals = (mayLook && getBusiness()?.getBusinessUsersProfessionals()) || [];
  const active = professionals.filter(member => member.status === BusinessUserStatus.ACTIVE);
  const isOwn = (member: BusinessUser) => member.userId === state.user?.id;
  const others = active.filter(member => !isOwn(member));
  return { businessUsers: [...active.filter(isOwn), ...others], hasMoreProfessionals: others.length > 0 };
}

/** Without a permission: whether the person works alone or manages the business. */
export function hasProfessionalPermission(permission?: BusinessRolePermissionsEnum): boolean {
  const acting = resolveEntity();
  if (!acting || state.mode !== ApplicationMode.PROFESSIONAL) return false;
  if (acting.entity === EntityType.USER || hasManagerRights(acting.role)) return true;
  return permission !== undefined && hasPermission(acting.businessUser, permission);
}

export function getCountry(): Country | null {
  const acting = resolveEntity();
  if (!acting) return null;
  if (acting.entity === EntityType.BUSINESS)
    return getBusinessById(acting.entityId)?.businessDetail?.address?.country ?? null;
  const { userBrand, userDetail } = state.user ?? {};
  // Whoever has told no address yet has proven a phone number.
  return (
    userBrand?.address?.country ??
    userDetail?.address?.country ??
    state.user?.getLastGeocode()?.country ??
    userDetail?.phoneNumber?.country ??
    null
  );
}

const isIn = (isoCode2: string) => getCountry()?.isoCode2?.toLowerCase() === isoCode2;
export const isDominican = () => isIn('do');
export const isSpainBusiness = () => isIn('es');

export function getCurrency(): Currency | null {
  return getBusinessById(getOwner()?.businessId)?.businessDetail?.currency ?? getCountry()?.getCurrency() ?? null;
}

/** The name at the head of printed documents. */
export const getOwnerName = () => getBusiness()?.name || state.user?.userBrand?.name || state.user?.getFullName() || '';

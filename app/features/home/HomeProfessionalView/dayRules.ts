import type { DashboardsApi } from '@/api/dashboards';
import { EventManager, EventType } from '@/foundation/EventManager';
import { dayDifference } from '@/foundation/format/dates';
import { inShop } from '@/foundation/format/shopDays';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { error } from '@/foundation/logs/errors';
import { hasReference } from '@/foundation/logs/ServerError';
import { hasPermission } from '@/foundation/permissions';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { type CanAdd, setCanAdd } from '@/shell/session/canAdd';

/** How the day goes, as the server answers it. */
export type Day = Awaited<ReturnType<DashboardsApi['retrieveUserProfessionalHomeDashboard']>>;
export type StatusCounts = Day['orderCounts'];

const application = () => ApplicationManager.getInstance();

/** Whether another day, or the hours of today, have begun or ended since somebody asked. */
export function isStale({ today }: Pick<Day, 'today'>, askedAt: Date, now = new Date()): boolean {
  if (dayDifference(inShop(askedAt), inShop(now))) return true;
  if (!today?.start || !today.end) return false;
  const { status, start, end } = today;
  return (status === 'available' && now > end) || (status === 'unavailable' && now > start && now < end);
}

/** Before there is anything to count, charts would only be empty. */
export function hasMinimumRequirementsForCharts({ catalog, today, orderCounts, serviceCounts }: Day): boolean {
  const isSetUp = !!catalog?.categoriesCount && (today?.status ?? 'unknown') !== 'unknown';
  const hasWorked = !!orderCounts?.total || !!serviceCounts?.total;
  return isSetUp || hasWorked || (dayDifference(new Date(), application().getUser()?.createdAt ?? new Date()) ?? 0) > 7;
}

/** On a device that has never asked: whoever works in a business most probably sells, and books where others do. */
export const guessCanAdd = (): CanAdd => ({
  canAddOrder: !!application().getBusiness(),
  canAddService: !!application().getBusiness() && !application().isAppointmentsDisabled(),
});

/** What the person can sell and book. Calendar, trays and the operators' launcher read it from this device. */
export async function resolveCanAddService({ today, catalog }: Pick<Day, 'today' | 'catalog'>): Promise<CanAdd> {
  if (!today && !catalog) return { canAddService: false, canAddOrder: false };
  const [user, business] = [application().getUser(), application().getBusiness()];
  const member = business && user?.getBusinessUser(business.id);
  const viewsAll = !!member && hasPermission(member, BusinessRolePermissionsEnum.VIEW_ALL_APPOINTMENTS);
  const hasServices = !!catalog?.localItemsCount || !!catalog?.onsiteItemsCount;
  const offersServices = hasServices || viewsAll;
  const isReady = !!user && ![user, business].some(account => account?.getPendingOnboardings().length);
  const canAddOrder = !!catalog?.productItemsCount || offersServices;
  const canAddService = !!today?.workingDays?.length && offersServices && isReady;

  await setCanAdd({ canAddService, canAddOrder });
  const { allowedServiceTypeLocal, allowedServiceTypeOnsite } = user?.entityMeta ?? {};
  const knowsPlaces = allowedServiceTypeLocal === true || allowedServiceTypeOnsite === true;
  // With nobody else to book, an appointment begins where she performs her services: she may have added the first just now.
  const isAlone = !application().resolveBusinessUser().hasMoreProfessionals;
  if (canAddService && hasServices && (!viewsAll || isAlone) && !knowsPlaces) await application().loadUser();
  EventManager.getInstance().dispatchEvent(EventType.USER_PROFESSIONAL_CAN_ADD_SERVICE_CHANGED);
  return { canAddService, canAddOrder };
}

/** Cards are meant to cost more than cash, but nobody has said how much. */
export async function isCashDiscountSettingEmpty(): Promise<boolean> {
  const owner = application().getOwner();
  if (!owner || !application().isCashDiscountEnable() || application().isEntityPartnerManaged()) return false;
  // The till's own door: home needs it for few accounts.
  const { CashDiscountSettingsManager } = await import('@/features/draft/caches/CashDiscountSettingsManager');
  try {
    const manager = CashDiscountSettingsManager.getInstance();
    const { rate } = await manager.getCashDiscountSetting(owner.userId, owner.businessId);
    return !(Number(rate) > 0);
  } catch (failure) {
    if (hasReference(failure, ErrorReferences.CASH_DISCOUNT_NOT_FOUND)) return true;
    error('HomeProfessionalView/resolveCashDiscountSettingEmpty', failure);
    return false;
  }
}

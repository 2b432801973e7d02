import { ConnectionManager } from '@/api/ConnectionManager';
import { SchedulesApi } from '@/api/schedules';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { hasReference } from '@/foundation/logs/ServerError';
import type { Owner } from '@/foundation/session';
import { User, type UserSerialized } from '@/models/accounts/User';
import type { Business } from '@/models/business/Business';
import { Schedule } from '@/models/schedules/Schedule';
import { type Navigation, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { EntityType } from '@/shell/session/entity';

const application = () => ApplicationManager.getInstance();

/** Whose hours a page is about: those of the acting business, or of a professional. */
export interface ScheduleOwnerParams {
  entityType: EntityType;
  /** The signed-in person unless given. */
  userSerialized?: UserSerialized;
}

export const ownerParams = (account: User | Business): ScheduleOwnerParams =>
  account instanceof User
    ? { entityType: EntityType.USER, userSerialized: account.getSerialized() }
    : { entityType: EntityType.BUSINESS };

export const accountOf = ({ entityType, userSerialized }: ScheduleOwnerParams): User | Business | null =>
  entityType === EntityType.BUSINESS
    ? application().getBusiness()
    : (userSerialized?.deserialize() ?? application().getUser());

/** As server calls take it: colleagues are reached through the business, oneself directly. */
export function ownerIds(account: User | Business | null): Owner {
  const businessId = application().getBusiness()?.id ?? null;
  if (!(account instanceof User)) return { userId: null, businessId };
  const isColleague = account.id !== null && account.id !== application().getUser()?.id;
  return { userId: account.id, businessId: isColleague ? businessId : null };
}

/** Whether a schedule that was changed somewhere is the one of this account. */
export const isScheduleOf = (
  { userId, businessId }: Pick<Schedule, 'userId' | 'businessId'>,
  account: User | Business,
) => (account instanceof User ? userId === account.id : !userId && businessId === account.id);

const hasNoSchedule = (failure: unknown) => hasReference(failure, ErrorReferences.SCHEDULE_NOT_FOUND);

/** Null for whoever has set no hours yet. */
export async function findSchedule(account: User | Business): Promise<Schedule | null> {
  const { userId, businessId } = ownerIds(account);
  try {
    return await ConnectionManager.getInstance(SchedulesApi).retrieveSchedule(userId, businessId);
  } catch (failure) {
    if (hasNoSchedule(failure)) return null;
    throw failure;
  }
}

async function findScheduleOfBusiness(account: User | Business) {
  const business = application().getBusiness();
  return account instanceof User && business ? findSchedule(business) : null;
}

/** The hours that hold for somebody, from which her days may differ: her own, else those of the business. */
export const findHours = async (account: User | Business) =>
  (await findSchedule(account)) ?? (await findScheduleOfBusiness(account));

/** What somebody's first hours begin with: for a professional those of the business, which have held for her so far. */
export async function firstScheduleOf(account: User | Business) {
  const shop = await findScheduleOfBusiness(account);
  const first = shop?.copyWith({ id: null, userId: null, businessId: null, shiftId: null, scheduleAdjustments: null });
  return first ?? new Schedule();
}

export async function openFirstSchedule(navigation: Navigation, account: User | Business) {
  const scheduleSerialized = (await firstScheduleOf(account)).getSerialized();
  await navigate(navigation, Screens.SCHEDULE_DETAIL, { scheduleSerialized, ...ownerParams(account) });
}

/** Leads to the days that differ; where nobody has set hours yet, those come first. */
export async function openScheduleAdjustments(navigation: Navigation, account: User | Business, day?: Date) {
  const schedule = await findHours(account);
  if (!schedule) return openFirstSchedule(navigation, account);
  await navigate(navigation, Screens.SCHEDULE_ADJUSTMENTS, {
    scheduleId: schedule.id,
    dayMs: day?.getTime(),
    ...ownerParams(account),
  });
}

/** Whether it is the person who is signed in. */
export const isOwn = (account: User | Business | null) =>
  account instanceof User && account.id === application().getUser()?.id;

/** Everybody keeps her own hours; those of others and of the business are kept by its managers. */
export const mayChange = (account: User | Business | null) =>
  isOwn(account) || application().hasProfessionalPermission();

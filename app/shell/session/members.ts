/*
 * Loads the members of the selected business and its professionals into `state`, where the getters
 * read them without waiting. `loadBusinessMemberDetails` takes the members first and the
 * professionals second, and callers who ask at the same time share the work. An answer is stored
 * only if the session and the business are still those it was asked for.
 * `professionalUsersLoadedBusinessId` holds the business whose professionals were read, and
 * decides whether a later load asks again.
 */
import { coalesceByKey } from '@/api/core/coalesce';
import { error } from '@/foundation/logs/errors';
import { ApplicationMode } from '@/models/accounts/ApplicationMode';
import type { User } from '@/models/accounts/User';
import { type BusinessUser, BusinessUserStatus } from '@/models/team/BusinessUser';
import { answerTo, sendAhead } from './ahead';
import { getBusiness } from './business';
import { resolveBusinessUser } from './entity';
import { server } from './server';
import { inThisSession, sameSession, state } from './state';

export const getBusinessUsers = () => state.businessUsers;
export const getProfessionalUsers = () => state.professionalUsers;

/** The next load of the members asks for the professionals again. */
export const invalidateProfessionalUsersCache = () => {
  state.professionalUsersLoadedBusinessId = null;
};

async function retrieveProfessionals(): Promise<User[]> {
  const business = getBusiness();
  if (!business) throw new Error('No business is selected');
  const api = await server();
  // The key must stay the same as in `askForMembersAhead`, or an answer requested ahead is not
  // found here.
  return state.mode === ApplicationMode.PROFESSIONAL
    ? answerTo(`professionals/${business.id}`, () => api.retrieveProfessionalsAvailableUsers(business.id))
    : api.retrieveProfessionalsAvailableUsersPublic(business.code);
}

/** Null when they could not be read. */
const readProfessionals = () =>
  coalesceByKey(`ApplicationManager/loadProfessionalUsers:${getBusiness()?.id}`, async () => {
    try {
      return await retrieveProfessionals();
    } catch (failure) {
      error('ApplicationManager/loadProfessionalUsers', failure);
      // Null is kept apart from an empty list: `refreshProfessionals` marks the business as loaded
      // after an empty list, but not after null.
      return null;
    }
  });

export const loadProfessionalUsers = async (): Promise<User[]> => (await readProfessionals()) ?? [];

async function refreshProfessionals() {
  const isCurrent = sameSession();
  const businessId = getBusiness()?.id ?? null;
  const found = resolveBusinessUser().hasMoreProfessionals ? await readProfessionals() : [];
  // The business may change during the wait. Both sides turn a missing id into null, so that no
  // business equals no business.
  if (!isCurrent() || businessId !== (getBusiness()?.id ?? null)) return;
  const { user } = state;
  // The signed-in person is taken out and put back first, as the object in `state`: for user 7, a
  // list of 8 and 7 becomes 7 and 8. If the list lacks her, she is not added.
  const others = (found ?? []).filter(other => other.id !== user?.id);
  const isAmongThem = others.length < (found ?? []).length;
  state.professionalUsers = user && isAmongThem ? [user, ...others] : others;
  // After a failure the next load tries again.
  state.professionalUsersLoadedBusinessId = found && businessId;
}

/** The people of the selected business, read once for each business unless forced. */
export function loadBusinessMemberDetails(force = false): Promise<void> {
  const businessId = getBusiness()?.id ?? null;
  // A forced load has a key of its own, so it does not join a soft one under way that may skip the
  // requests.
  const key = `ApplicationManager/loadBusinessMemberDetails:${force ? 'force' : 'soft'}:${businessId}`;
  return coalesceByKey(key, async () => {
    try {
      const upToDate = businessId !== null && businessId === state.professionalUsersLoadedBusinessId;
      await inThisSession(
        () => (force || !upToDate || !state.businessUsers.length) && loadBusinessUsers(),
        () => (force || !upToDate) && refreshProfessionals(),
      );
    } catch (failure) {
      error('ApplicationManager/loadBusinessMemberDetails', failure);
    }
  });
}

/** Those who are known stay until the new list is here. */
export async function loadBusinessUsers() {
  const isCurrent = sameSession();
  const businessId = getBusiness()?.id;
  // Members of another business go before the wait, so they do not appear under the new one.
  if (state.businessUsers.some(member => member.businessId !== businessId)) state.businessUsers = [];
  if (!businessId) return;
  try {
    const members = await refreshBusinessUsers(businessId);
    // Looked up afresh, since the selection may have changed during the wait and the list must
    // land on the current object.
    const business = getBusiness();
    if (!isCurrent() || business?.id !== businessId) return;
    state.businessUsers = members;
    business.businessUsers = members;
  } catch (failure) {
    error('ApplicationManager/loadBusinessUsers', failure);
  }
}

export const refreshBusinessUsers = async (businessId: number): Promise<BusinessUser[]> => {
  const api = await server();
  return answerTo(`members/${businessId}`, () => api.retrieveBusinessUsers(businessId));
};

/** Sends the questions about a business that `loadBusinessMemberDetails` will ask. */
export async function askForMembersAhead(businessId: number) {
  const api = await server();
  sendAhead(`professionals/${businessId}`, () => api.retrieveProfessionalsAvailableUsers(businessId));
  sendAhead(`members/${businessId}`, () => api.retrieveBusinessUsers(businessId));
}

const peopleWho = (works: (member: BusinessUser) => boolean): User[] => {
  // Without a business `works` is not applied: the person alone stands for the team.
  if (!getBusiness()) return state.user ? [state.user] : [];
  return state.businessUsers.flatMap(member =>
    member.status === BusinessUserStatus.ACTIVE && works(member) && member.user ? [member.user] : [],
  );
};

/** Everybody who works there: many who sell are never booked. */
export const getTeamUsers = () => peopleWho(() => true);
export const getFulfillmentUsers = () => peopleWho(member => !!member.seller || !!member.provider);
export const getCommissionUsers = () => peopleWho(member => !!member.commission);

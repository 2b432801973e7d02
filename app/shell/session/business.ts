import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import type { Business, BusinessType } from '@/models/business/Business';
import { upsertById } from '@/models/lists';
import { BusinessUserStatus } from '@/models/team/BusinessUser';
import { applyPersistedOverSession, normalizeBusinessId, savePersistedOverSession } from './keptPreferences';
import { loadPreferences } from './preferences';
import { sameSession, state } from './state';
import { write } from './stored';

/** The selected business. Without a selection, one that is still being set up counts. */
export function getBusiness(): Business | null {
  const { user, businessId } = state;
  if (businessId) return getBusinessById(businessId);
  return (user?.getPendingOnboardings().length && user.businesses?.[0]) || null;
}

export const getBusinessById = (id: number | null | undefined): Business | null =>
  (id && state.user?.businesses?.find(business => business.id === id)) || null;

/** A selection lasts only while the person is an active member of that business. */
export function resolveSelectedBusinessIdForCurrentUser(): number | null {
  const selected = normalizeBusinessId(state.businessId);
  const isMember = state.user?.businessUsers?.some(
    member => member.businessId === selected && member.status === BusinessUserStatus.ACTIVE,
  );
  return selected && isMember ? selected : (state.user?.getFirstBusinessUser()?.businessId ?? null);
}

/** Selects a business, and with it the settings that this person keeps for it on this device. */
export async function setDefaultBusinessId(
  businessId: number | null | undefined,
  { saveCurrentScope = true, restorePersistedScope = true } = {},
) {
  const isCurrent = sameSession();
  const old = normalizeBusinessId(state.businessId);
  const next = normalizeBusinessId(businessId);
  const changes = old !== next && !!state.user?.id;
  if (changes && saveCurrentScope) await savePersistedOverSession(old);
  if (!isCurrent()) return;
  state.businessId = next ?? 0;
  // Nobody waits for it: whatever is read from the store later comes behind it.
  write(ApplicationPreference.BUSINESS, String(next ?? 0));
  const business = getBusinessById(next);
  if (business) state.expressBusinessType = business.getPendingOnboardings().length ? business.type : null;
  if (!changes || !restorePersistedScope || !isCurrent()) return;
  await applyPersistedOverSession(next);
  await loadPreferences();
}

/** A fresh copy from the server takes the place of the one held, and becomes the selected business. */
export function setBusiness(business: Business) {
  if (state.user) state.user.businesses = upsertById(state.user.businesses, business);
  state.businessId = business.id ?? 0;
}

export function deleteBusiness(id: number) {
  if (state.user?.businesses) state.user.businesses = state.user.businesses.filter(business => business.id !== id);
}

export const isBusinessSelected = () => state.businessSelected;
export async function setBusinessSelected(selected: boolean) {
  state.businessSelected = selected;
}

/** The kind of business that the person has begun to register. */
export const getOnboardingExpressBusinesstype = () => state.expressBusinessType;
export const setOnboardingExpressBusinesstype = (type: BusinessType) => {
  state.expressBusinessType = type;
};
export const releaseOnboardingExpressBusinesstype = () => {
  state.expressBusinessType = null;
};

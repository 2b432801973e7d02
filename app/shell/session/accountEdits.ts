/*
 * Applies single edits to the user and businesses held in the shared session state. The functions
 * find the record, by id or as the current one, and change it in place; they send nothing to the
 * server and dispatch no event, so a caller that needs other screens has to ask for a refresh
 * itself. All finish at once except the one that completes a person's onboarding, which first
 * waits for a preference.
 */
import { ApplicationMode } from '@/models/accounts/ApplicationMode';
import { OnboardingStatus, OnboardingTypeReference } from '@/models/accounts/Onboarding';
import type { UserType } from '@/models/accounts/User';
import type { BankAccount } from '@/models/business/BankAccount';
import type { BusinessCategory } from '@/models/business/BusinessCategory';
import type { BusinessOwner } from '@/models/business/BusinessOwner';
import { upsertById } from '@/models/lists';
import type { PaymentCollector } from '@/models/payments/PaymentCollector';
import type { BusinessUser } from '@/models/team/BusinessUser';
import { getBusiness, getBusinessById } from './business';
import { setOnboardingCompleted } from './preferences';
import { state } from './state';

// What a screen has just changed on the server, changed here too, so that nobody needs to load the person again. Without
// the person or the business there is nothing to change.

export function setBusinessOwner(businessId: number, owner: BusinessOwner) {
  const business = getBusinessById(businessId);
  // A business that came without a list of owners is left so, rather than given a list with this
  // one owner that would look complete.
  if (business?.owners) business.owners = upsertById(business.owners, owner);
}

export function deleteBusinessOwner(businessId: number, ownerId: number) {
  const business = getBusinessById(businessId);
  // Builds a new array, so whoever holds the old one doesn't see the change. An unknown id removes
  // nothing.
  if (business?.owners) business.owners = business.owners.filter(owner => owner.id !== ownerId);
}

export function setBusinessCategory(businessId: number, category: BusinessCategory) {
  const business = getBusinessById(businessId);
  if (business) business.businessCategory = category;
}

export function setBusinessPaymentCollector(businessId: number, collector: PaymentCollector) {
  const business = getBusinessById(businessId);
  // Unlike the owners, the present list is passed on unchecked, so upsertById has to cope with a
  // business that has none.
  if (business) business.paymentCollectors = upsertById(business.paymentCollectors, collector);
}

export function setBusinessBankAccount(businessId: number, bankAccount: BankAccount) {
  const detail = getBusinessById(businessId)?.businessDetail;
  // The account is kept in the detail record; where that is missing, none is created and the edit
  // has no effect.
  if (detail) detail.bankAccount = bankAccount;
}

export function setBusinessOnboardingCompleted(businessId: number) {
  // Completes every onboarding of the business, whatever its type or status.
  for (const onboarding of getBusinessById(businessId)?.onboardings ?? [])
    onboarding.status = OnboardingStatus.COMPLETED;
}

export function setBusinessImage(resourceUrl: string) {
  // Takes no id: this is the selected business or, without a selection, possibly the first one of
  // a person who still has onboardings pending.
  const business = getBusiness();
  if (business) business.resourceUrl = resourceUrl;
}

export function setUserPaymentCollector(collector: PaymentCollector) {
  if (state.user) state.user.paymentCollectors = upsertById(state.user.paymentCollectors, collector);
}

/** The record of a person has no field for it, and keeps it among what the server sends besides. */
export const setUserBankAccount = (bankAccount: BankAccount) => {
  state.user?.deserialize({ bankAccount });
};

export function setUserCategory(category: BusinessCategory) {
  if (state.user) state.user.businessCategory = category;
}

export function setUserImage(resourceUrl: string) {
  if (state.user) state.user.resourceUrl = resourceUrl;
}

export function setUserType(type: UserType) {
  if (state.user) state.user.type = type;
}

/** The person's own memberships. */
export function setBusinessUsers(members: BusinessUser[]) {
  // Replaces the whole list. The selected business stays as it is here, but
  // resolveSelectedBusinessIdForCurrentUser checks it against these members and falls back to
  // another if it is no longer an active one.
  if (state.user) state.user.businessUsers = members;
}

/** A customer completes only what customers are asked. */
export async function setUserOnboardingCompleted() {
  // Without a person the preference is not written either.
  if (!state.user) return;
  // Comes first, so if it fails the error reaches the caller and the onboardings keep their
  // status.
  await setOnboardingCompleted(true);
  for (const onboarding of state.user.onboardings ?? []) {
    const isCustomers = onboarding.onboardingType?.type === OnboardingTypeReference.GENERIC_CUSTOMER;
    // With one onboarding of each type, customer mode completes just the GENERIC_CUSTOMER one and
    // leaves STRIPE_USER for later; professional mode completes both.
    if (isCustomers || state.mode === ApplicationMode.PROFESSIONAL) onboarding.status = OnboardingStatus.COMPLETED;
  }
}

import { StackActions } from '@react-navigation/native';
import { AccountsApi } from '@/api/accounts';
import { BusinessApi } from '@/api/business';
import { ConnectionManager } from '@/api/ConnectionManager';
import { EventAction, EventManager, EventType } from '@/foundation/EventManager';
import { hasManagerRights } from '@/foundation/permissions';
import type { Business } from '@/models/business/Business';
import { BusinessType } from '@/models/business/Business';
import { BusinessUserStatus } from '@/models/team/BusinessUser';
import { type Navigation, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { isLiteFocus } from '@/ui/base/LitePalette';

// What a business tells before it opens. Each answer is in the cloud as soon as somebody continues, and what comes next
// follows from what is there: so it goes on at the same step on whichever device she takes it up again.

const application = () => ApplicationManager.getInstance();

/** The entries of the launcher that were chosen already; null before. */
export const chosenAppsOf = (business: Business): string[] | null => {
  const [onboarding] = business.getPendingOnboardings();
  return (onboarding?.undeclared('apps') as string[] | undefined) ?? null;
};

/** What is asked next, in this order. */
export function nextStepOf(business: Business): Screens {
  if (!business.businessDetail?.address?.firstLine) return Screens.BUSINESS_ADDRESS_DETAIL;
  if (!business.businessCategory) return Screens.BUSINESS_CATEGORY;
  if (!application().getUser()?.businessCategory) return Screens.USER_CATEGORY;
  return chosenAppsOf(business) ? Screens.ONBOARDING_RESOLUTION : Screens.ONBOARDING_LAUNCHER;
}

export const informationScreenOf = ({ type }: Business) =>
  type === BusinessType.REGISTERED ? Screens.BUSINESS_INFORMATION : Screens.BUSINESS_TEAM_INFORMATION;

/** The way back leads to the question before, which takes another answer. */
export function openNextStep(navigation: Navigation, asked?: Screens) {
  const business = application().getBusiness();
  if (!business) return;
  const next = asked ?? nextStepOf(business);
  // Whoever opens a simple till wants to sell: all but the address can wait.
  if (isLiteFocus() && next !== Screens.BUSINESS_ADDRESS_DETAIL) return navigation?.dispatch(StackActions.popToTop());
  return navigate(navigation, next);
}

/** The server knows that she has passed before the application opens, so no other device asks her again. */
export async function completeOpening(business: Business | null) {
  const client = ConnectionManager.getInstance(AccountsApi, BusinessApi);
  const pending = application().getUser()?.getPendingOnboardings() ?? [];
  if (pending.length) await client.updateBatchOnboardingComplete(pending.map(({ id }) => id!));
  const isManager = hasManagerRights(application().resolveEntity()?.role);
  if (business?.id && isManager && business.getPendingOnboardings().length) {
    await client.updateBusinessOnboarding(business.id);
    application().setBusinessOnboardingCompleted(business.id);
  }
  await application().setUserOnboardingCompleted();
  application().releaseOnboardingExpressBusinesstype();
  await application().loadUser();
  await application().initializeSession();
}

/** For whom she worked before she began to open one more business. */
let workedFor: number | null = null;

/** Begins to register a business. She works for none of her others until she has done so, or puts it off. */
export async function beginOpening(type: BusinessType) {
  workedFor = application().getBusiness()?.id ?? null;
  await application().setDefaultBusinessId(null);
  application().setOnboardingExpressBusinesstype(type);
}

/** Where she can work while another business is not open yet. */
export function findOpenBusiness(): Business | null {
  const user = application().getUser();
  const open = (user?.businesses ?? []).filter(
    business =>
      user?.getBusinessUser(business.id)?.status === BusinessUserStatus.ACTIVE &&
      !business.getPendingOnboardings().length,
  );
  return open.find(({ id }) => id === workedFor) ?? open[0] ?? null;
}

/** What was said so far waits for her in the cloud. */
export async function putOffOpening() {
  application().releaseOnboardingExpressBusinesstype();
  const business = findOpenBusiness();
  if (!business) return;
  await application().setDefaultBusinessId(business.id);
  await application().initializeSession();
}

/** Reads what the cloud has now, and shows it to whoever lies below. */
export async function readAgain(businessId?: number | null) {
  application().forgetTaxDetails();
  await application().loadUser();
  if (businessId && application().getBusiness()?.id !== businessId)
    await application().setDefaultBusinessId(businessId);
  EventManager.getInstance().dispatchEvent(EventType.BUSINESS_CHANGED, { action: EventAction.UPDATE });
}

/** The application has another place for her now. */
export const moveOn = () => EventManager.getInstance().dispatchEvent(EventType.NAVIGATION_STATE_REFRESHED);

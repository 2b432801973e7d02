/*
 * Prepares and opens the application for a GoDaddy Payments account. The requirements are listed
 * with what is already known and can be checked for gaps; prepareGoDaddySignup then asks the
 * server for the address of the form, and its result goes to openGoDaddySignup, which shows either
 * the form or a message. Passing null as the business means that the person applies for herself.
 */
import { AccountsApi } from '@/api/accounts';
import { ConnectionManager } from '@/api/ConnectionManager';
import { TerminalsApi } from '@/api/terminals';
import { Particulars } from '@/features/onboarding/Particulars';
import { EventManager, EventType } from '@/foundation/EventManager';
import { writePhone } from '@/foundation/format/phones';
import { isNotConnected } from '@/foundation/logs/ServerError';
import { textsOf } from '@/foundation/texts/Localization';
import { cardProviders } from '@/foundation/texts/payments/cardProviders';
import { merchants } from '@/foundation/texts/payments/merchants';
import type { User } from '@/models/accounts/User';
import type { Business } from '@/models/business/Business';
import { type Navigation, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import type DialogComponent from '@/ui/dialogs/DialogComponent';

const texts = textsOf(cardProviders, merchants);

/** What GoDaddy Payments asks of whoever applies, and of her business. */
export type Requirement = 'name' | 'birth' | 'address' | 'businessTaxId' | 'businessPhone' | 'businessAddress';

/** On whose behalf it is: whoever applies answers for the account. */
export const resolveGoDaddyOwner = (): Promise<User> =>
  ConnectionManager.getInstance(AccountsApi).retrieveUserExtended();

/** Each with what is known of it. Somebody who works alone has no business to tell of. */
export function requirementsOf(
  owner: User,
  business: Business | null,
): [Requirement, string | Date | null | undefined][] {
  // Falls back to an empty object, so a missing business or one without details gives undefined
  // values instead of an error.
  const { taxId, phoneNumber, address } = business?.businessDetail ?? {};
  return [
    ['name', owner.getFullName()],
    ['birth', new Particulars().deserialize(owner.toJSON()).dateOfBirth],
    ['address', owner.userDetail?.address?.getSanitizedText()],
    ...(business
      ? ([
          ['businessTaxId', taxId],
          ['businessPhone', writePhone(phoneNumber)],
          ['businessAddress', address?.getSanitizedText()],
        ] as [Requirement, string | null | undefined][])
      : []),
  ];
}

/**
 * An empty text counts as missing, just as null does. Without a business three values are checked,
 * with one six.
 */
export const meetsGoDaddyRequirements = (owner: User, business: Business | null) =>
  requirementsOf(owner, business).every(([, value]) => !!value);

interface GoDaddySignup {
  /** False where the processor is not connected. */
  ok: boolean;
  url?: string;
  context?: object;
}

export async function prepareGoDaddySignup(owner: User, business: Business | null): Promise<GoDaddySignup> {
  try {
    // The account belongs to one or the other: with a business the person's id is sent as null,
    // without one the business id is undefined.
    const { url, context } = await ConnectionManager.getInstance(TerminalsApi).startGoDaddySignup(
      business ? null : owner.id,
      business?.id,
    );
    // An answer without a url is not ok either, as there would be no page to open.
    return { ok: !!url, url: url ?? undefined, context };
  } catch (failure) {
    // Only this failure becomes a result, which the person is told in a dialog. Others go on to
    // the caller.
    if (isNotConnected(failure)) return { ok: false };
    throw failure;
  }
}

/** Its form is a page of the processor. */
export function openGoDaddySignup(
  navigation: Navigation,
  { ok, url = '', context }: GoDaddySignup,
  dialog: InstanceType<typeof DialogComponent> | null,
) {
  if (!ok) return dialog?.present({ title: texts.merchant_not_connected });
  EventManager.getInstance().dispatchEvent(EventType.GODADDY_ONBOARDING);
  // The title and the url come after the context, so nothing of the same name in it can replace
  // them.
  return navigate(navigation, Screens.WEBVIEW, { ...context, title: texts.card_provider_godaddy, url });
}

/*
 * Answers what the app asks about people and businesses: their full views, profile, address,
 * pictures, proof of e-mail and phone, and onboardings. An answer takes a call, reads or changes
 * records under an owner path such as users/7, and returns what the caller may see. Changes to the
 * profile and proven codes both end in noteKnown, which moves the onboardings forward. The table
 * at the end ties the answers to their routes and to who may call them. Between calls the module
 * itself keeps just the count of code guesses; the rest lives in the records and files.
 */
import { randomInt } from 'node:crypto';
import { validateEmail } from '@/foundation/format/names';
import { textsOf } from '@/foundation/texts/Localization';
import { recovery } from '@/foundation/texts/recovery';
import {
  OnboardingDescriptorReference as Descriptor,
  Onboarding,
  OnboardingStatus,
  OnboardingTypeReference,
} from '@/models/accounts/Onboarding';
import { User } from '@/models/accounts/User';
import { Business } from '@/models/business/Business';
import { Resource } from '@/models/business/Resource';
import { aside } from '../aside/aside';
import { Refusal } from '../http';
import { proveEmail } from '../identity/addresses';
import { sendMessage } from '../identity/outbox';
import { memberView, publicBusiness, roleOf, servicePlacesOf } from '../identity/people';
import { Tries } from '../identity/tries';
import { type Call, hasRight, missing, ownRecord } from '../rest/call';
import { timeZoneOf } from '../rest/clocks';
import type { Family } from '../rest/family';
import { inLanguageOf } from '../rest/language';
import type { OwnerPath, Records, Row } from '../rest/records';
import { shown } from '../rest/shown';
import { type Answer, byAnybody, byManager, byStaff } from '../rest/who';
import { changeAddress, countryById, referenceRules } from './accounts/references';
import { bankAccountOf } from './paymentMethods';

const texts = textsOf(recovery);

/**
 * The settings that an account starts with. Its bank's terminal takes cards before one of ours does, and something always
 * lies on the counter that nobody has put into the catalog.
 */
export const initialOptions = {
  cardPayment: true,
  cardExternalTerminal: true,
  cashExact: true,
  customCardPayment: true,
  showCustomTip: true,
  appointmentCloseOrder: true,
  // Asks nothing until somebody earns one.
  commissionAssignation: true,
  allowCreateCustomItem: true,
};

/**
 * Ten minutes, used both for the life of a code and for the window in which guesses are counted.
 */
const CODE_MS = 10 * 60 * 1000;
/**
 * One minute, checked when a code is sent again and not when one is newly requested.
 */
const RESEND_MS = 60 * 1000;
/** By person: asking for a new code brings no new guesses. */
const codeTries = new Tries(5, CODE_MS);

// What callers read of an account -----------------------------------------------------------------------------------

const first = (records: Records, collection: string, owner: OwnerPath) => records.list(collection, owner)[0] ?? null;

/**
 * Joins each collector with its merchant and terminal, so that callers need no second request. One
 * without such an id gets null there.
 */
function collectors(records: Records, owner: OwnerPath): Row[] {
  return records.list('payment-collectors', owner).map(collector => ({
    ...collector,
    processorMerchant: collector.merchantId ? records.get('merchants', collector.merchantId) : null,
    processorTerminal: collector.terminalId ? records.get('terminals', collector.terminalId) : null,
  }));
}

/**
 * The part that people and businesses have in common; the owner path decides whose it is. An owner
 * without stored options is shown the initial ones, and nothing is written by reading.
 */
function account(records: Records, owner: OwnerPath) {
  return {
    entityMeta: first(records, 'entity-meta', owner),
    entityOption: first(records, 'entity-options', owner) ?? initialOptions,
    paymentCollectors: collectors(records, owner),
    onboardings: records.list('onboardings', owner),
  };
}

/**
 * Gives null for an unknown id. The list of owners is left empty on purpose: this view needs no
 * call, so it cannot know who is asking, and ownBusinessView fills the list for those with the
 * right to it.
 */
export function businessView(records: Records, businessId: number): Row | null {
  const business = records.get('businesses', businessId);
  const owner = `businesses/${businessId}` as const;
  return business && { ...business, ...account(records, owner), timezone: timeZoneOf(records, owner), owners: [] };
}

/** Who owns it, and the bank account into which it is paid, is between the business and those who manage it. */
function ownBusinessView({ records, caller }: Call, businessId: number): Row | null {
  const business = businessView(records, businessId);
  const owner = `businesses/${businessId}` as const;
  // Without the right, the caller gets the plain view, in which owners is empty and no bank
  // account is added to the detail.
  if (!business || !hasRight(records, caller, owner)) return business;
  const bankAccount = bankAccountOf(records, owner);
  return {
    ...business,
    owners: records.list('owners', owner),
    businessDetail: { ...business.businessDetail, bankAccount },
  };
}

/** A business as the devices of its team hold it, with everybody who works there. */
export const heldBusiness = (call: Call, businessId: number) => ({
  ...ownBusinessView(call, businessId),
  businessUsers: call.records.list('business-users', `businesses/${businessId}`).map(one => memberView(call, one)),
});

/** The signed-in person with the businesses she works for. */
function userView(call: Call): Row {
  const { records, caller } = call;
  const { user, memberships } = caller;
  // Memberships of every status are listed under businessUsers, but only active ones open the
  // business itself with its team.
  const working = memberships.filter(one => one.status === 'active');
  const withRole = (member: Row) => ({
    ...member,
    business: publicBusiness(records.get('businesses', member.businessId)),
    customRole: roleOf(records, member),
  });
  // Spread after the user, so these fields win over fields of the same name in her record. Her
  // entityMeta may be null, which spreads to nothing, and the service places are still added.
  const own = account(records, `users/${user.id}`);
  return {
    ...user,
    ...own,
    entityMeta: { ...own.entityMeta, ...servicePlacesOf(records, user.id) },
    bankAccount: bankAccountOf(records, `users/${user.id}`),
    userOnsite: first(records, 'onsite-prices', `users/${user.id}`),
    userTaxReceipt: first(records, 'tax-profiles', `users/${user.id}`),
    businessUsers: memberships.map(withRole),
    businesses: working.map(({ businessId }) => heldBusiness(call, businessId)),
  };
}

// Profile -----------------------------------------------------------------------------------------------------------

/** The signed-in person as she is now: other calls may have changed her since this one began. */
const me = ({ records, caller }: Call): Row => records.get('users', caller.user.id)!;

/** Changes the signed-in person's own record; paths of somebody else never get this far. */
const changeUser = (call: Call, change: object) => call.records.update(me(call), change);

/**
 * Starts from the detail as it is now and lays the new fields over it. Setting the address
 * therefore leaves the phone number alone, while the address itself is replaced as a whole.
 */
const changeDetail = (call: Call, detail: object) =>
  changeUser(call, { userDetail: { ...me(call).userDetail, ...detail } });

const updateProfile: Answer = async call => {
  const { firstName, lastName, taxId, taxIdType, dateOfBirth } = call.body;
  // The picture is stored before the record is touched, so a refused file leaves the profile as it
  // was.
  const picture = call.file ? { resourceUrl: (await keepPicture(call)).url } : {};
  const given = Object.entries({ firstName, lastName, taxId, taxIdType, dateOfBirth });
  // Undefined means not given and is dropped; null means emptied and is kept. With firstName
  // 'Elena', taxId null and no dateOfBirth, the name is set, the tax id is cleared and the date
  // stays.
  const change = Object.fromEntries(given.filter(([, value]) => value !== undefined));
  changeUser(call, { ...change, ...picture });
  // Has to follow the change, because it reads the person afresh to see whether her names are
  // known now.
  noteKnown(call);
  // The view is built from caller.user, which was read when the call began. Without the fresh row
  // the answer could show the old name.
  return userView({ ...call, caller: { ...call.caller, user: me(call) } });
};

const updateAddress: Answer = call => {
  // Works from the address held so far together with the body. The result is both stored and
  // returned, so the caller sees exactly what was kept.
  const address = changeAddress(call.caller.user.userDetail?.address, call.body);
  changeDetail(call, { address });
  return address;
};

/**
 * Refuses a call without a file just as it refuses one of another type, since a missing type does
 * not start with image/. The file is kept under the owner of the call, and callers link the
 * returned url or id in a record.
 */
export async function keepPicture(call: Call): Promise<Row> {
  if (!call.file?.type.startsWith('image/')) throw new Refusal(400, 'request/not_a_picture', 'Choose a picture');
  return call.files.keep(call.owner, call.file);
}

/**
 * Meant for routes with a businessId in the path. The result is taken as present, so it must not
 * be used where that id may be absent.
 */
const businessOf = ({ records, params }: Call): Row => records.get('businesses', Number(params.businessId))!;

/** Black and white, as printers draw it. */
async function toReceiptBitmap(file: File): Promise<File> {
  // Drawing fails on data that is no readable picture, and that becomes a refusal the person can
  // act on. The result is named image/bmp, which lets it pass the check in keepPicture.
  const dots = await aside('drawDots', new Uint8Array(await file.arrayBuffer())).catch(() => {
    throw new Refusal(400, 'request/unreadable_picture', 'Choose a picture in PNG or JPEG');
  });
  return new File([new Uint8Array(dots)], 'receipt.bmp', { type: 'image/bmp' });
}

/** The logo on receipts, in the detail of a business or person. */
const changeReceiptPicture =
  (upload: boolean): Answer =>
  async call => {
    // One answer serves both kinds of owner. The path decides whether the logo goes into
    // businessDetail of the business or userDetail of the person.
    const isBusiness = call.owner.startsWith('businesses/');
    // Without a file nothing is drawn, and keepPicture gives the refusal. A removal skips all this
    // and leaves null.
    const picture = upload
      ? await keepPicture({ ...call, file: call.file && (await toReceiptBitmap(call.file)) })
      : null;
    const row = isBusiness ? businessOf(call) : me(call);
    const field = isBusiness ? 'businessDetail' : 'userDetail';
    // The old file goes after the new one has been stored, so an upload that fails leaves the old
    // logo in place.
    call.files.remove(row[field]?.receiptResourceId);
    // On removal both fields are set to null and not left out, because the old values would
    // otherwise survive the spread below.
    const detail = { receiptResourceId: picture?.id ?? null, receiptResourceUrl: picture?.url ?? null };
    call.records.update(row, { [field]: { ...row[field], ...detail } });
    return { action: upload ? 'updated' : 'deleted' };
  };

// Verification ------------------------------------------------------------------------------------------------------

const codesOf = ({ records, owner }: Call, type: unknown) =>
  records.list('verification-codes', owner, { type: String(type) });

/**
 * Takes out the code and its receiver. The code may travel in the message alone, for an answer
 * that carried it would prove nothing about the address or phone.
 */
const shownCode = ({ code, to, ...shown }: Row) => shown;

/**
 * Country code 34 with digits 612345678 gives "+34 612345678". A country that is not found leaves
 * the bare plus.
 */
const phoneText = ({ countryId, digits }: Row) => `+${countryById(countryId)?.phoneCode ?? ''} ${digits}`;

function sendCode(call: Call, type: unknown, to: { email?: string; phoneNumber?: any }) {
  // Older codes of this type go first, so an owner has at most one per type. That is why the other
  // answers can take the first in the list as the latest.
  for (const old of codesOf(call, type)) call.records.remove(old.id);
  // A random number from 0 to 999999, padded to six places: 42 becomes "000042". It stays text, or
  // the zeros would be lost.
  const code = String(randomInt(1_000_000)).padStart(6, '0');
  const now = Date.now();
  const [sentAt, expiresAt] = [now, now + CODE_MS].map(time => new Date(time).toISOString());
  const userId = call.caller.user.id;
  // The receiver is either an address or a phone. If there is no e-mail, the phone number must be
  // given.
  const receiver = to.email ?? phoneText(to.phoneNumber);
  const title = inLanguageOf(call, () => texts.recovery_code);
  sendMessage(call.records, { to: receiver, title, text: code });
  const data = { userId, type, to, code, sentAt, expiresAt, usedAt: null, createdAt: sentAt };
  return shownCode(call.records.insert('verification-codes', call.owner, data));
}

/** An address that nobody has proven yet gives way to the one that is to be proven now. */
const sendCodeByMail: Answer = call => {
  const email = String(call.body.email ?? '').trim();
  if (!validateEmail(email)) throw new Refusal(400, 'request/invalid_email', 'This is not an e-mail address');
  const { email: known, emailVerified } = me(call);
  // A proven address stays on the record until the new one is proven too; verifyCode then hands
  // the new one to proveEmail. Only an explicit false counts as unproven, so a record without that
  // field keeps its address.
  if (!known || emailVerified === false) changeUser(call, { email, emailVerified: false });
  return sendCode(call, call.body.type, { email });
};

const sendCodeByPhone: Answer = call => {
  const { countryId, digits } = call.body.phoneNumber ?? {};
  // Takes 4 to 15 digits and nothing else, so spaces or a leading plus are refused. A body without
  // a phone number ends here as well, because its digits read as the word undefined.
  if (!countryById(countryId) || !/^\d{4,15}$/.test(String(digits)))
    throw new Refusal(400, 'request/invalid_phone', 'This is not a phone number');
  return sendCode(call, call.body.type, { phoneNumber: { countryId, digits: String(digits) } });
};

const resendCode: Answer = call => {
  const [last] = codesOf(call, call.body.type);
  if (!last) throw missing();
  // A code sent 20 seconds ago is refused with 429; after 60 seconds a new one may go out.
  if (Date.now() - Date.parse(last.sentAt) < RESEND_MS)
    throw new Refusal(429, 'verification/too_soon', 'Wait a minute before the next code');
  // Sends a new code to the same receiver as before. The old row is removed on the way, but its
  // type and receiver have already been read.
  return sendCode(call, last.type, last.to);
};

const verifyCode: Answer = call => {
  const [last] = codesOf(call, call.body.type);
  // No code, a used one and an expired one all get the same answer, and none of them costs a
  // guess.
  const isOpen = last && !last.usedAt && Date.parse(last.expiresAt) > Date.now();
  if (!isOpen) throw new Refusal(400, 'verification/expired', 'Ask for a new code');
  // Counted before comparing, so once the five guesses are spent even the right code is refused.
  // Comparing first would let guessing go on without end.
  codeTries.count(call.owner);
  if (String(call.body.code) !== last.code) throw new Refusal(400, 'verification/wrong_code', 'This code is wrong');
  // Success clears the count, so earlier slips do not weigh on the next code.
  codeTries.forgive(call.owner);
  // Marked as used before anything follows from it, so the same code cannot be played a second
  // time.
  call.records.update(last, { usedAt: new Date().toISOString() });
  const { email, phoneNumber } = last.to;
  if (email) proveEmail(call, email);
  if (phoneNumber) {
    const { countryId, digits } = phoneNumber;
    // The code row holds the id of the country, while the detail holds the country itself, as
    // readers of the profile expect it.
    changeDetail(call, { phoneNumber: { country: countryById(countryId), digits } });
    changeUser(call, { phoneVerified: true });
  }
  noteKnown(call);
  return { action: 'validated' };
};

/** An onboarding ends once all that it asks for is known. Who she is comes after the proof that she can be reached. */
function noteKnown(call: Call) {
  // Reads the person afresh, so callers must store their changes first. An empty or missing value
  // counts as not known.
  const { records, owner } = call;
  const { emailVerified, phoneVerified, firstName, lastName } = me(call);
  const known: Record<string, unknown> = {
    [Descriptor.EMAIL]: emailVerified,
    [Descriptor.PHONE]: phoneVerified,
    [Descriptor.FIRST_NAME]: firstName,
    [Descriptor.LAST_NAME]: lastName,
  };
  for (const onboarding of records.list('onboardings', owner)) {
    const asked: string[] = onboarding.onboardingType.onboardingDescriptors.map(({ reference }: Row) => reference);
    // A completed onboarding is not opened again, even if a name is emptied later. One that asks
    // for nothing is passed over, because every() is true for an empty list and would complete it
    // at once.
    if (onboarding.status === OnboardingStatus.COMPLETED || !asked.length) continue;
    // A descriptor that is not in the table above is never known, so it keeps its onboarding from
    // completing here. With e-mail and phone proven but no last name, the status becomes in
    // progress; with the e-mail alone it does not change.
    if (asked.every(one => known[one])) records.update(onboarding, { status: OnboardingStatus.COMPLETED });
    else if (emailVerified && phoneVerified) records.update(onboarding, { status: OnboardingStatus.IN_PROGRESS });
  }
}

/** What everybody is asked for after the first sign-in: how to reach her, and the name under which shops expect her. */
export function askNewcomer(records: Records, userId: number) {
  // Both onboardings ask for the same four things, so one call of noteKnown can complete them
  // together.
  const references = [Descriptor.EMAIL, Descriptor.PHONE, Descriptor.FIRST_NAME, Descriptor.LAST_NAME];
  for (const type of [OnboardingTypeReference.STRIPE_USER, OnboardingTypeReference.GENERIC_CUSTOMER])
    records.insert('onboardings', `users/${userId}`, {
      userId,
      status: OnboardingStatus.NONE,
      onboardingType: { type, onboardingDescriptors: references.map(reference => ({ reference })) },
      createdAt: new Date().toISOString(),
    });
}

// Onboarding --------------------------------------------------------------------------------------------------------

const updateOnboardings = (call: Call, ids: unknown[]) => {
  // Looks the id up through ownRecord, so that an onboarding of somebody else is not changed. One
  // status from the body applies to all ids, and an empty list still answers updated.
  for (const id of ids) call.records.update(ownRecord(call, 'onboardings', id), { status: call.body.status });
  return { action: 'updated' };
};

/**
 * Lists memberships of every status with the public side of their business, without the custom
 * role that userView adds.
 */
const memberships: Answer = ({ records, caller }) => ({
  businessUsers: caller.memberships.map(member => ({
    ...member,
    business: publicBusiness(records.get('businesses', member.businessId)),
  })),
});

const changeOwnPicture: Answer = async call => {
  // The picture is stored before changeUser runs, so the record is read after the wait and not
  // before it.
  changeUser(call, { resourceUrl: (await keepPicture(call)).url });
  return { action: 'updated' };
};
const changeBusinessPicture: Answer = async call => {
  const { url: resourceUrl } = await keepPicture(call);
  call.records.update(businessOf(call), { resourceUrl });
  return { action: 'updated' };
};

const lastCode: Answer = call => {
  // The type comes from the query here, since this is a GET; the other code answers read it from
  // the body.
  const [last] = codesOf(call, call.query.get('type'));
  if (!last) throw missing();
  return shownCode(last);
};

const agreeToTerms: Answer = ({ records, owner, body }) => {
  // Adds a row for each agreement and returns nothing, so agreeing twice leaves two rows with
  // their own times.
  records.insert('agreed-terms', owner, { type: body.type, createdAt: new Date().toISOString() });
};

/** Whether a terminal may only be used by professionals. */
const terminalUsage: Answer = ({ records, body }) => {
  // Serial numbers are compared as text. An unknown serial, another type or a terminal without the
  // flag all give false.
  const known = records.list('terminals', null, { serialNumber: String(body.serialNumber) });
  return { forceProfessionalUsage: known.some(one => one.type === body.type && one.forceProfessionalUsage === true) };
};

/**
 * A key is the HTTP method and the name of the route. The wrapper around an answer states who may
 * call it, so a new route needs the right one: managers for what belongs to a business, staff for
 * a person's own things. The route open to anybody also names the one field it shows.
 */
export const accounts: Family = {
  models: { users: User, businesses: Business, onboardings: Onboarding, resources: Resource },
  rules: {
    ...referenceRules,
    'GET USER_SUMMARY': byStaff(userView),
    'GET USER_EXTENDED': byStaff(userView),
    'GET USER_BUSINESS_USERS': byStaff(memberships),
    'PUT USER_UPDATE_PROFILE': byStaff(updateProfile),
    'PUT USER_UPDATE_PROFILE_EXTENDED': byStaff(updateProfile),
    'PUT USER_UPDATE_ADDRESS': byStaff(updateAddress),
    'PUT USER_UPDATE_ADDRESS_BASIC': byStaff(updateAddress),
    'PUT USER_PROFILE_IMAGE': byStaff(changeOwnPicture),
    'PUT BUSINESS_PROFILE_IMAGE': byManager(changeBusinessPicture),
    'PUT BUSINESS_RECEIPT_RESOURCE': byManager(changeReceiptPicture(true)),
    'DELETE BUSINESS_RECEIPT_RESOURCE': byManager(changeReceiptPicture(false)),
    'GET VERIFICATION_CODE_RETRIEVE': byStaff(lastCode),
    'POST VERIFICATION_CODE_EMAIL': byStaff(sendCodeByMail),
    'POST VERIFICATION_CODE_PHONE': byStaff(sendCodeByPhone),
    'POST VERIFICATION_CODE_RESEND': byStaff(resendCode),
    'POST VERIFICATION_CODE_VERIFY': byStaff(verifyCode),
    'PUT ONBOARDING_UPDATE': byStaff(call => updateOnboardings(call, [call.params.onboardingId])),
    'PUT ONBOARDING_BATCH_UPDATE': byStaff(call => updateOnboardings(call, call.body.onboardingIds ?? [])),
    'POST USER_TERMS_AGREE': byStaff(agreeToTerms),
    'POST BUSINESS_TERMS_AGREE': byManager(agreeToTerms),
    'POST SYSTEM_TERMINAL_USAGE': byAnybody(shown('forceProfessionalUsage'), terminalUsage),
  },
};

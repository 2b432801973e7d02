/*
 * Sends the requests for a person's account, pictures, verification codes, reference lists,
 * onboarding and the other ways to sign in. A method fills an address template with `at`, hands it
 * with a body to the request methods inherited from ApiCore, and names the reader that turns the
 * answer into models, a token or a plain value. The class keeps no fields of its own; what
 * outlives a call are the reference lists, which `readReferences` writes to the device's
 * preferences together with the server's date. Order matters in two places: the profile's text
 * goes out before its picture, and a list is stored before its date.
 */
import { writeDay } from '@/foundation/format/readDate';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import type { ApplicationTosType } from '@/models/accounts/ApplicationTosType';
import { Badge } from '@/models/accounts/Badge';
import { OnboardingStatus } from '@/models/accounts/Onboarding';
import { User } from '@/models/accounts/User';
import type { UserTaxIdType } from '@/models/accounts/UserDetail';
import { VerificationCode, VerificationCodeType } from '@/models/accounts/VerificationCode';
import { Bank } from '@/models/business/Bank';
import { Cache } from '@/models/Cache';
import type { Kind, Model, OneOf } from '@/models/Model';
import { Denomination } from '@/models/payments/Denomination';
import { Address } from '@/models/places/Address';
import { Country } from '@/models/places/Country';
import type { PhoneNumber } from '@/models/places/PhoneNumber';
import { Timezone } from '@/models/places/Timezone';
import { CountryTax } from '@/models/prices/CountryTax';
import { BusinessUser } from '@/models/team/BusinessUser';
import { ApiCore, type Id } from './core/ApiCore';
import { at } from './core/address';
import { list, nothing, one, simple } from './core/answers';
import { applicationKey } from './core/applicationKey';
import type { Upload } from './core/forms';
import { form } from './core/forms';
import { addressRecord, phoneRecord } from './core/wire';
import { url } from './urls/accounts';
import { url as sessionUrl } from './urls/session';

/** What a page outside is for, or a code that another device reads to sign in. */
export const ExternalTokenOrigin = {
  VERIFACTU: 'verifactu',
  SIGN_IN: 'sign-in',
  CARD: 'card',
  FLOOR_PLAN: 'floor-plan',
} as const;
/**
 * The type shares its name with the constant, so one import serves both for values and for
 * annotations.
 */
export type ExternalTokenOrigin = OneOf<typeof ExternalTokenOrigin>;

/**
 * The two ids may be null, so check them before building an address from them. The shape is only
 * declared: nothing compares the answer with it at run time.
 */
interface ExternalToken {
  token: string;
  userId: number | null;
  businessId: number | null;
}

/**
 * Shared by the four sign-in methods below. They stop at the token: opening the session with it is
 * left to the caller.
 */
const customToken = (body: { token: string }) => body.token;

/** The signed-in person's own account, the lists that every form needs, and the tokens of the other ways to sign in. */
export class AccountsApi extends ApiCore {
  // Profile ------------------------------------------------------------------------------------------------------------

  /** A picture comes after the rest: a form cannot say what was emptied. */
  async updateProfile(
    userId: Id,
    firstName: string | null,
    lastName: string | null,
    taxId?: string | null,
    taxIdType?: UserTaxIdType | null,
    dateOfBirth?: Date | null,
    file?: Upload | null,
  ) {
    // The names go out even when they are null, which is how a field gets emptied. An empty
    // `userId` (null, 0 or an empty text) becomes 'me' in the address, here and wherever the same
    // fallback stands.
    const body = { firstName, lastName, taxId, taxIdType, dateOfBirth: writeDay(dateOfBirth) };
    // Awaited before the picture is looked at: if this request fails, the method throws and no
    // picture is sent.
    const saved = await this.put(at(url.USER_UPDATE_PROFILE, { userId: userId || 'me' }), body, one(User));
    if (!file) return saved;
    // The second request repeats the text fields beside the picture, and its answer is the one
    // returned, not `saved`. If it fails, the caller gets an error although the first request has
    // already gone through.
    return this.updateProfileExtended(userId, firstName, lastName, taxId, taxIdType, dateOfBirth, file);
  }

  updateProfileExtended(
    userId: Id,
    firstName: string | null,
    lastName: string | null,
    taxId: string | null | undefined,
    taxIdType: UserTaxIdType | null | undefined,
    dateOfBirth: Date | null | undefined,
    file: Upload,
  ) {
    // The type of the tax number travels only with a number. With `taxId` null or empty both
    // fields are left out of the form, so this call cannot clear them; `updateProfile` does that
    // with its first request.
    const identity = taxId ? { taxIdType, taxId } : {};
    const body = form({ file, firstName, lastName, ...identity, dateOfBirth: writeDay(dateOfBirth) });
    return this.put(at(url.USER_UPDATE_PROFILE_EXTENDED, { userId: userId || 'me' }), body, one(User));
  }

  updateUserAddress(userId: Id, address: Address) {
    return this.put(at(url.USER_UPDATE_ADDRESS, { userId: userId || 'me' }), addressRecord(address), one(Address));
  }

  updateUserAddressBasic(userId: Id, address: Address) {
    // Takes `countryId` out of the record and sends the rest, so a country changed in `address`
    // does not reach the server this way. Use `updateUserAddress` for that.
    const { countryId, ...body } = addressRecord(address);
    return this.put(at(url.USER_UPDATE_ADDRESS_BASIC, { userId: userId || 'me' }), body, one(Address));
  }

  /**
   * There is no fallback to 'me' here, nor in the two methods for a person's receipt resource: the
   * id goes into the address as it is given.
   */
  retrieveUserBusinessUsers(userId: Id) {
    return this.get(at(url.USER_BUSINESS_USERS, { userId }), list(BusinessUser, 'businessUsers'));
  }

  // Pictures -----------------------------------------------------------------------------------------------------------

  updateProfileImage(userId: Id, file: Upload) {
    return this.put(at(url.USER_PROFILE_IMAGE, { userId: userId || 'me' }), form({ file }), simple);
  }

  updateBusinessProfileImage(businessId: Id, file: Upload) {
    return this.put(at(url.BUSINESS_PROFILE_IMAGE, { businessId }), form({ file }), simple);
  }

  uploadBusinessReceiptResource(businessId: Id, file: Upload) {
    return this.put(at(url.BUSINESS_RECEIPT_RESOURCE, { businessId }), form({ file }), simple);
  }

  /**
   * Uses the same address as the upload; only the HTTP method tells removing from replacing.
   */
  deleteBusinessReceiptResource(businessId: Id) {
    return this.delete(at(url.BUSINESS_RECEIPT_RESOURCE, { businessId }), simple);
  }

  uploadUserReceiptResource(userId: Id, file: Upload) {
    return this.put(at(url.USER_RECEIPT_RESOURCE, { userId }), form({ file }), simple);
  }

  deleteUserReceiptResource(userId: Id) {
    return this.delete(at(url.USER_RECEIPT_RESOURCE, { userId }), simple);
  }

  // Verification -------------------------------------------------------------------------------------------------------

  retrieveVerificationCode(userId: Id, type: VerificationCodeType) {
    const address = at(url.VERIFICATION_CODE_RETRIEVE, { userId: userId || 'me' });
    // A GET has no body, so the type goes into the query.
    return this.get(address, one(VerificationCode), { query: { type } });
  }

  requestEmailVerificationCode(userId: Id, email: string) {
    const address = at(url.VERIFICATION_CODE_EMAIL, { userId: userId || 'me' });
    return this.post(address, { type: VerificationCodeType.EMAIL_VERIFICATION, email }, one(VerificationCode));
  }

  requestPhoneVerificationCode(userId: Id, phoneNumber: PhoneNumber) {
    const body = { type: VerificationCodeType.PHONE_VERIFICATION, phoneNumber: phoneRecord(phoneNumber) };
    return this.post(at(url.VERIFICATION_CODE_PHONE, { userId: userId || 'me' }), body, one(VerificationCode));
  }

  resendVerificationCode(userId: Id, type: VerificationCodeType) {
    return this.post(at(url.VERIFICATION_CODE_RESEND, { userId: userId || 'me' }), { type }, one(VerificationCode));
  }

  /**
   * The type has to match the one under which the code was requested. The two request methods set
   * it themselves, so pass EMAIL_VERIFICATION after the one for e-mail and PHONE_VERIFICATION
   * after the one for telephones.
   */
  verifyVerificationCode(userId: Id, code: string, type: VerificationCodeType) {
    return this.post(at(url.VERIFICATION_CODE_VERIFY, { userId: userId || 'me' }), { type, code }, simple);
  }

  // Reference lists ----------------------------------------------------------------------------------------------------

  retrieveCountries() {
    const { COUNTRY_CACHED, COUNTRY_TIMESTAMP } = ApplicationPreference;
    return readReferences(this, url.SYSTEM_COUNTRIES, Country, 'countries', COUNTRY_CACHED, COUNTRY_TIMESTAMP);
  }

  retrieveBanks() {
    const { BANK_CACHED, BANK_TIMESTAMP } = ApplicationPreference;
    return readReferences(this, url.SYSTEM_BANKS, Bank, 'banks', BANK_CACHED, BANK_TIMESTAMP);
  }

  retrieveTimezones() {
    const { TIMEZONE_CACHED, TIMEZONE_TIMESTAMP } = ApplicationPreference;
    return readReferences(this, url.SYSTEM_TIMEZONES, Timezone, 'timezones', TIMEZONE_CACHED, TIMEZONE_TIMESTAMP);
  }

  retrieveDenominations() {
    const { DENOMINATIONS_CACHED: cached, DENOMINATIONS_TIMESTAMP: timestamp } = ApplicationPreference;
    return readReferences(this, url.SYSTEM_DENOMINATIONS, Denomination, 'denominations', cached, timestamp);
  }

  retrieveBadges() {
    const { BADGE_CACHED, BADGE_TIMESTAMP } = ApplicationPreference;
    return readReferences(this, url.SYSTEM_BADGES, Badge, 'badges', BADGE_CACHED, BADGE_TIMESTAMP);
  }

  /**
   * Depends on the country, so it does not go through `readReferences`, which has a single pair of
   * preferences for each list. Nothing is stored here.
   */
  retrieveCountriesTaxes(countryId: Id) {
    return this.get(at(url.SYSTEM_COUNTRY_TAX, { countryId }), list(CountryTax, 'countriesTaxes'));
  }

  /** When the server last changed each list, so that devices know which of theirs are old. */
  retrieveCaches() {
    return this.get(at(url.SYSTEM_CACHES, {}), list(Cache, 'caches'));
  }

  // Onboarding and terminals -------------------------------------------------------------------------------------------

  updateOnboardingComplete(onboardingId: Id) {
    // Takes no user: the address has 'me' fixed in it, and so has the one for several steps at
    // once.
    const address = at(url.ONBOARDING_UPDATE, { userId: 'me', onboardingId });
    return this.put(address, { status: OnboardingStatus.COMPLETED }, simple);
  }

  updateBatchOnboardingComplete(onboardingIds: number[]) {
    const address = at(url.ONBOARDING_BATCH_UPDATE, { userId: 'me' });
    // The ids travel in the body, so one request completes them all. An empty array is sent too;
    // callers with nothing to complete should not call.
    return this.put(address, { status: OnboardingStatus.COMPLETED, onboardingIds }, simple);
  }

  /** Whether a terminal may only be used by professionals. */
  retrieveTerminalProfessionalUsage(type: string | null, serialNumber: string | null) {
    const address = at(url.SYSTEM_TERMINAL_USAGE, { key: applicationKey() });
    // Only a literal `true` counts. A missing body, a missing field or the text "true" all give
    // false, so the terminal then passes as unrestricted.
    return this.post(address, { type, serialNumber }, body => body?.forceProfessionalUsage === true, {
      anonymous: true,
    });
  }

  // Other ways to sign in ----------------------------------------------------------------------------------------------

  /** Answers a custom token that signs in as somebody else; an administrator's session is needed. */
  impersonate(userId: Id) {
    return this.post(at(sessionUrl.IMPERSONATE, {}), { userId }, customToken);
  }

  loginWithPin(businessId: Id, userId: Id, pin: string) {
    // Nobody has a session yet at this point, hence `anonymous`, as in the two methods that
    // follow.
    return this.post(at(sessionUrl.ACCESS_PIN, {}), { businessId, userId, pin }, customToken, { anonymous: true });
  }

  loginWithOperationPin(businessId: Id, pin: string) {
    // Names no person, unlike `loginWithPin`: the server has only the business and the PIN to tell
    // who it is.
    return this.post(at(sessionUrl.OPERATION_PIN_LOGIN, {}), { businessId, pin }, customToken, { anonymous: true });
  }

  /** For a code that another device of the same person shows. */
  loginWithAccessCode(code: string) {
    // The code goes out under the name `token`, not `code`.
    return this.post(at(sessionUrl.EXTERNAL_LOGIN, {}), { token: code }, customToken, { anonymous: true });
  }

  /** For links into outside editors. The token is a credential: never log it. */
  createExternalToken(userId: Id, businessId: Id, origin?: ExternalTokenOrigin) {
    const address = at(sessionUrl.EXTERNAL_TOKEN_CREATE, {});
    // The annotation on the reader only gives the answer its type; the body is passed on
    // unchanged.
    return this.post(address, { userId, businessId, origin }, (body): ExternalToken => body);
  }

  /** The one for the till. While that waits for somebody, the server asks for the passcode of the settings. */
  createUserPIN(businessId: Id, userId: Id, pin: string, passcode?: string) {
    return this.post(at(url.BUSINESS_USERS_PIN_CREATE, { businessId }), { userId, pin, passcode }, nothing);
  }

  /** The one for the launcher that several people use. */
  createOperationPIN(businessId: Id, userId: Id, pin: string) {
    // Has an address of its own, so setting this PIN sends nothing about the one for the till.
    return this.post(at(url.BUSINESS_USERS_OPERATION_PIN_CREATE, { businessId }), { userId, pin }, nothing);
  }

  agreeUserApplicationTermOfService(userId: Id, type: ApplicationTosType) {
    return this.post(at(url.USER_TERMS_AGREE, { userId: userId || 'me' }), { type }, nothing);
  }
}

/** Keeps the list on the device with the server's date; without one, the next reader asks the server again. */
async function readReferences<M extends Model>(
  api: ApiCore,
  template: string,
  kind: Kind<M>,
  field: string,
  cached: ApplicationPreference,
  timestamp: ApplicationPreference,
): Promise<M[]> {
  // Reads the entries and the date from the same answer, so that they belong together.
  // `Date.parse` gives milliseconds, 86400000 for one day after the epoch, and NaN when the date
  // is missing or unreadable.
  const read = (body: any) => ({ entries: list(kind, field)(body), changedAt: Date.parse(body.cacheDate) });
  const { entries, changedAt } = await api.call(at(template, {}), {}, read);
  // NaN is falsy, so a list without a usable date is returned but not stored. An empty list is not
  // stored either, which leaves the copy from an earlier call in place.
  if (entries.length && changedAt) {
    const database = DatabaseManager.getInstance();
    // The list goes first. If this write fails, the date is not touched and the old list keeps its
    // old date; the other way round, an old list could end up with a new date and pass for
    // current. A failed write also rejects the whole call, although the entries had arrived.
    await database.setPreference(cached, JSON.stringify(entries));
    await database.setPreference(timestamp, String(changedAt));
  }
  return entries;
}

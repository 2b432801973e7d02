import { DeveloperConstants } from '@/foundation/DeveloperConstants';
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
import { device } from '@/platform/device';
import { ApiCore, type Id } from './core/ApiCore';
import { list, nothing, one, simple } from './core/answers';
import type { Upload } from './core/forms';
import { addressRecord, phoneRecord } from './core/wire';
import type { UrlKey } from './urls';

/** What a link into an outside editor is for. */
export const ExternalTokenOrigin = { VERIFACTU: 'verifactu' } as const;
export type ExternalTokenOrigin = OneOf<typeof ExternalTokenOrigin>;

export interface ExternalToken {
  token: string;
  userId: number | null;
  businessId: number | null;
}

/** The key that stands for this application where nobody is signed in. */
export const applicationKey = () =>
  device.profile().platform === 'android' ? DeveloperConstants.TANDREL_ANDROID_KEY : DeveloperConstants.TANDREL_IOS_KEY;

const customToken = (body: { token: string }) => body.token;

/** The signed-in person's own account, the lists that every form needs, and the tokens of the other ways to sign in. */
export class AccountsApi extends ApiCore {
  // Profile ------------------------------------------------------------------------------------------------------------

  updateProfile(
    userId: Id,
    firstName: string | null,
    lastName: string | null,
    taxId?: string | null,
    taxIdType?: UserTaxIdType | null,
    dateOfBirth?: Date | null,
    file?: Upload | null,
  ) {
    if (file) return this.updateProfileExtended(userId, firstName, lastName, taxId, taxIdType, dateOfBirth, file);
    const body = { firstName, lastName, taxId, taxIdType, dateOfBirth: writeDay(dateOfBirth) };
    return this.call('USER_UPDATE_PROFILE', { userId: userId || 'me' }, { method: 'PUT', body }, one(User));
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
    const identity = taxId ? { taxIdType, taxId } : {};
    const form = { file, firstName, lastName, ...identity, dateOfBirth: writeDay(dateOfBirth) };
    return this.call('USER_UPDATE_PROFILE_EXTENDED', { userId: userId || 'me' }, { method: 'PUT', form }, one(User));
  }

  updateUserAddress(userId: Id, address: Address) {
    const call = { method: 'PUT', body: addressRecord(address) } as const;
    return this.call('USER_UPDATE_ADDRESS', { userId: userId || 'me' }, call, one(Address));
  }

  updateUserAddressBasic(userId: Id, address: Address) {
    const { countryId, ...body } = addressRecord(address);
    return this.call('USER_UPDATE_ADDRESS_BASIC', { userId: userId || 'me' }, { method: 'PUT', body }, one(Address));
  }

  retrieveUserBusinessUsers(userId: Id) {
    return this.call('USER_BUSINESS_USERS', { userId }, {}, list(BusinessUser, 'businessUsers'));
  }

  // Pictures -----------------------------------------------------------------------------------------------------------

  updateProfileImage(userId: Id, file: Upload) {
    return this.call('USER_PROFILE_IMAGE', { userId: userId || 'me' }, { method: 'PUT', form: { file } }, simple);
  }

  updateBusinessProfileImage(businessId: Id, file: Upload) {
    return this.call('BUSINESS_PROFILE_IMAGE', { businessId }, { method: 'PUT', form: { file } }, simple);
  }

  uploadBusinessReceiptResource(businessId: Id, file: Upload) {
    return this.call('BUSINESS_RECEIPT_RESOURCE', { businessId }, { method: 'PUT', form: { file } }, simple);
  }

  deleteBusinessReceiptResource(businessId: Id) {
    return this.call('BUSINESS_RECEIPT_RESOURCE', { businessId }, { method: 'DELETE' }, simple);
  }

  uploadUserReceiptResource(userId: Id, file: Upload) {
    return this.call('USER_RECEIPT_RESOURCE', { userId }, { method: 'PUT', form: { file } }, simple);
  }

  deleteUserReceiptResource(userId: Id) {
    return this.call('USER_RECEIPT_RESOURCE', { userId }, { method: 'DELETE' }, simple);
  }

  // Verification -------------------------------------------------------------------------------------------------------

  retrieveVerificationCode(userId: Id, type: VerificationCodeType) {
    const call = { query: { type } };
    return this.call('VERIFICATION_CODE_RETRIEVE', { userId: userId || 'me' }, call, one(VerificationCode));
  }

  requestEmailVerificationCode(userId: Id, email: string) {
    const call = { method: 'POST', body: { type: VerificationCodeType.EMAIL_VERIFICATION, email } } as const;
    return this.call('VERIFICATION_CODE_EMAIL', { userId: userId || 'me' }, call, one(VerificationCode));
  }

  requestPhoneVerificationCode(userId: Id, phoneNumber: PhoneNumber) {
    const body = { type: VerificationCodeType.PHONE_VERIFICATION, phoneNumber: phoneRecord(phoneNumber) };
    const call = { method: 'POST', body } as const;
    return this.call('VERIFICATION_CODE_PHONE', { userId: userId || 'me' }, call, one(VerificationCode));
  }

  resendVerificationCode(userId: Id, type: VerificationCodeType) {
    const call = { method: 'POST', body: { type } } as const;
    return this.call('VERIFICATION_CODE_RESEND', { userId: userId || 'me' }, call, one(VerificationCode));
  }

  verifyVerificationCode(userId: Id, code: string, type: VerificationCodeType) {
    const call = { method: 'POST', body: { type, code } } as const;
    return this.call('VERIFICATION_CODE_VERIFY', { userId: userId || 'me' }, call, simple);
  }

  // Reference lists ----------------------------------------------------------------------------------------------------

  retrieveCountries() {
    const { COUNTRY_CACHED, COUNTRY_TIMESTAMP } = ApplicationPreference;
    return readReferences(this, 'SYSTEM_COUNTRIES', Country, 'countries', COUNTRY_CACHED, COUNTRY_TIMESTAMP);
  }

  retrieveBanks() {
    const { BANK_CACHED, BANK_TIMESTAMP } = ApplicationPreference;
    return readReferences(this, 'SYSTEM_BANKS', Bank, 'banks', BANK_CACHED, BANK_TIMESTAMP);
  }

  retrieveTimezones() {
    const { TIMEZONE_CACHED, TIMEZONE_TIMESTAMP } = ApplicationPreference;
    return readReferences(this, 'SYSTEM_TIMEZONES', Timezone, 'timezones', TIMEZONE_CACHED, TIMEZONE_TIMESTAMP);
  }

  retrieveDenominations() {
    const { DENOMINATIONS_CACHED: cached, DENOMINATIONS_TIMESTAMP: timestamp } = ApplicationPreference;
    return readReferences(this, 'SYSTEM_DENOMINATIONS', Denomination, 'denominations', cached, timestamp);
  }

  retrieveBadges() {
    const { BADGE_CACHED, BADGE_TIMESTAMP } = ApplicationPreference;
    return readReferences(this, 'SYSTEM_BADGES', Badge, 'badges', BADGE_CACHED, BADGE_TIMESTAMP);
  }

  retrieveCountriesTaxes(countryId: Id) {
    return this.call('SYSTEM_COUNTRY_TAX', { countryId }, {}, list(CountryTax, 'countriesTaxes'));
  }

  /** When the server last changed each list, so that devices know which of theirs are old. */
  retrieveCaches() {
    return this.call('SYSTEM_CACHES', {}, {}, list(Cache, 'caches'));
  }

  // Onboarding and terminals -------------------------------------------------------------------------------------------

  updateOnboardingComplete(onboardingId: Id) {
    const call = { method: 'PUT', body: { status: OnboardingStatus.COMPLETED } } as const;
    return this.call('ONBOARDING_UPDATE', { userId: 'me', onboardingId }, call, simple);
  }

  updateBatchOnboardingComplete(onboardingIds: number[]) {
    const call = { method: 'PUT', body: { status: OnboardingStatus.COMPLETED, onboardingIds } } as const;
    return this.call('ONBOARDING_BATCH_UPDATE', { userId: 'me' }, call, simple);
  }

  /** Whether a terminal may only be used by professionals. */
  retrieveTerminalProfessionalUsage(type: string | null, serialNumber: string | null) {
    const call = { method: 'POST', body: { type, serialNumber }, anonymous: true } as const;
    return this.call(
      'SYSTEM_TERMINAL_USAGE',
      { key: applicationKey() },
      call,
      body => body?.forceProfessionalUsage === true,
    );
  }

  // Other ways to sign in ----------------------------------------------------------------------------------------------

  /** Answers a custom token that signs in as somebody else; an administrator's session is needed. */
  impersonate(userId: Id) {
    return this.call('IMPERSONATE', {}, { method: 'POST', body: { userId } }, customToken);
  }

  loginWithPin(businessId: Id, userId: Id, pin: string) {
    const call = { method: 'POST', body: { businessId, userId, pin }, anonymous: true } as const;
    return this.call('ACCESS_PIN', {}, call, customToken);
  }

  loginWithOperationPin(businessId: Id, pin: string) {
    const call = { method: 'POST', body: { businessId, pin }, anonymous: true } as const;
    return this.call('OPERATION_PIN_LOGIN', {}, call, customToken);
  }

  /** For links into outside editors. The token is a credential: never log it. */
  createExternalToken(userId: Id, businessId: Id, origin?: ExternalTokenOrigin) {
    const call = { method: 'POST', body: { userId, businessId, origin } } as const;
    return this.call('EXTERNAL_TOKEN_CREATE', {}, call, (body): ExternalToken => body);
  }

  createUserPIN(businessId: Id, userId: Id, pin: string) {
    const call = { method: 'POST', body: { userId, pin } } as const;
    return this.call('BUSINESS_USERS_PIN_CREATE', { businessId }, call, nothing);
  }

  agreeUserApplicationTermOfService(userId: Id, type: ApplicationTosType) {
    return this.call('USER_TERMS_AGREE', { userId: userId || 'me' }, { method: 'POST', body: { type } }, nothing);
  }
}

/** Keeps the list on the device with the server's date; without one, the next reader asks the server again. */
async function readReferences<M extends Model>(
  api: ApiCore,
  key: UrlKey,
  kind: Kind<M>,
  field: string,
  cached: ApplicationPreference,
  timestamp: ApplicationPreference,
): Promise<M[]> {
  const read = (body: any) => ({ entries: list(kind, field)(body), changedAt: Date.parse(body.cacheDate) });
  const { entries, changedAt } = await api.call(key, {}, {}, read);
  if (entries.length && changedAt) {
    const database = DatabaseManager.getInstance();
    await database.setPreference(cached, JSON.stringify(entries));
    await database.setPreference(timestamp, String(changedAt));
  }
  return entries;
}

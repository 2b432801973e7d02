/*
 * Turns what the app knows of a business, its owners and those who work alone into requests, and
 * the answers into models. Shared builders such as `profileRecord` and `brandRecord` shape the
 * plain fields, and `form` carries them when a picture goes along. Saving a profile or a brand
 * therefore has two routes, chosen by whether a file is given, and for a profile also by whether
 * the business exists already. Industries and categories are sorted by name on arrival. Nothing is
 * kept between calls.
 */
import type { ApplicationTosType } from '@/models/accounts/ApplicationTosType';
import { UserBrand } from '@/models/accounts/UserBrand';
import { UserOnsite } from '@/models/accounts/UserOnsite';
import { Business, type BusinessType } from '@/models/business/Business';
import { BusinessCategory, BusinessIndustry } from '@/models/business/BusinessCategory';
import type { BusinessStructure } from '@/models/business/BusinessDetail';
import { BusinessOwner } from '@/models/business/BusinessOwner';
import { UserTaxReceipt } from '@/models/fiscal/UserTaxReceipt';
import { Address } from '@/models/places/Address';
import type { PhoneNumber } from '@/models/places/PhoneNumber';
import { ApiCore, type Id } from './core/ApiCore';
import { at } from './core/address';
import { list, listOrNone, nothing, one, simple } from './core/answers';
import { form, type Upload } from './core/forms';
import { addressRecord, phoneRecord, pick } from './core/wire';
import { url } from './urls/business';

/** In the order of the alphabet that people read. */
const byName =
  <Named extends { getName(): string | null }>(read: (body: any) => Named[]) =>
  (body: any) =>
    read(body).sort((one, other) => (one.getName() ?? '').localeCompare(other.getName() ?? ''));
/**
 * One reader for the three requests that answer with categories. `byName` sorts the list that was
 * just read, and a missing name counts as '', so it comes first: null, 'Bakery', 'Cafe' is the
 * order for those three.
 */
const categories = byName(list(BusinessCategory, 'businessCategories'));

/**
 * The order is a contract: `createOrUpdateBusiness` and its extended twin take the file and the id
 * with `slice(7)`, at places 7 and 8. An element put in before them moves both, and the cast at
 * the slice hides that from the compiler.
 */
type Profile = [
  businessType: BusinessType,
  userId: Id,
  name: string | null,
  taxId: string | null,
  webAddress: string | null,
  phoneNumber: PhoneNumber,
  customerServicePhoneNumber?: PhoneNumber | null,
  file?: Upload | null,
  businessId?: Id,
];

const profileRecord = (...profile: Profile) => {
  // The gap between the two commas skips the file, which cannot travel among plain fields.
  const [businessType, userId, name, taxId, webAddress, phoneNumber, customerService, , businessId] = profile;
  // Spreading a missing value adds no key, so without a customer service number the field is
  // absent, not null. `allowCardPresentPayments` goes along only while there is no id, that is at
  // registration; a later change of the profile leaves that switch alone.
  return {
    name,
    businessType,
    userId,
    taxId,
    url: webAddress,
    phoneNumber: phoneRecord(phoneNumber),
    ...(customerService && { customerServicePhoneNumber: phoneRecord(customerService) }),
    ...(!businessId && { allowCardPresentPayments: true }),
  };
};

/**
 * Read by place, as `Profile` is: `brandRecord` skips places 0 and 2, the user and the file, and
 * the methods pick up just those two.
 */
type Brand = [
  userId: Id,
  name: string,
  file?: Upload | null,
  address?: Address | null,
  customerServicePhoneNumber?: PhoneNumber | null,
];

/**
 * Address and phone number are left out when missing, so a save without them does not mention them
 * at all.
 */
const brandRecord = (...[, name, , address, customerService]: Brand) => ({
  name,
  ...(customerService && { customerServicePhoneNumber: phoneRecord(customerService) }),
  ...(address && { address: addressRecord(address) }),
});

/**
 * An id of 0 counts as no business here, as does a body that is null or has no id.
 */
const businessOrNone = (body: any) => (body?.id ? one(Business)(body) : null);

/** The business's own account. */
export class BusinessApi extends ApiCore {
  // What it is -----------------------------------------------------------------------------------------------------------

  /**
   * Registers a business, or changes what is known of the one that is named. Its new logo comes after the rest then: a form
   * cannot say what was emptied.
   */
  async createOrUpdateBusiness(...profile: Profile) {
    const [file, businessId] = profile.slice(7) as [Upload?, Id?];
    // A new business has nothing that could have been emptied, so one form with the logo is
    // enough.
    if (file && !businessId) return this.createOrUpdateBusinessExtended(...profile);
    const fields = profileRecord(...profile);
    // With an id the plain request goes first, since its fields can carry null for what was
    // cleared. It is awaited: if it fails, the logo is not sent.
    const saved = businessId
      ? await this.put(at(url.BUSINESS_UPDATE_PROFILE, { businessId }), fields, one(Business))
      : await this.post(at(url.BUSINESS_CREATE_PROFILE, {}), fields, one(Business));
    // With a file the caller gets the business from the second answer, which came after both
    // changes; otherwise the one saved above.
    return file ? this.createOrUpdateBusinessExtended(...profile) : saved;
  }

  /** The same with its logo. */
  createOrUpdateBusinessExtended(...profile: Profile) {
    const [file, businessId] = profile.slice(7) as [Upload?, Id?];
    const fields = profileRecord(...profile);
    // An empty tax number, '', becomes null before it reaches the form. The plain request sends it
    // as it was given.
    const body = form({ file, ...fields, taxId: fields.taxId || null });
    return businessId
      ? this.put(at(url.BUSINESS_UPDATE_PROFILE_EXTENDED, { businessId }), body, one(Business))
      : this.post(at(url.BUSINESS_CREATE_PROFILE_EXTENDED, {}), body, one(Business));
  }

  /** As those who manage it know it. */
  retrieveBusinessExtended(businessId: Id) {
    return this.get(at(url.BUSINESS_EXTENDED, { businessId }), one(Business));
  }

  retrieveBusinessSummary(businessId: Id) {
    return this.get(at(url.BUSINESS_SUMMARY, { businessId }), one(Business));
  }

  /** Its tax number, and the name that the tax office knows with it, as receipts print them; null for nothing. */
  retrieveBusinessTaxDetail(businessId: Id) {
    // The tax number decides: '123' with 'Acme' gives '123, Acme', and '123' alone gives '123'
    // without a trailing comma. A legal name without a number gives null.
    const read = (body: any): string | null =>
      body?.taxId ? [body.taxId, body.legalName].filter(Boolean).join(', ') : null;
    return this.get(at(url.BUSINESS_TAX_DETAIL, { businessId }), read);
  }

  agreeBusinessApplicationTermOfService(businessId: Id, type: ApplicationTosType) {
    return this.post(at(url.BUSINESS_TERMS_AGREE, { businessId }), { type }, nothing);
  }

  // Where it is ----------------------------------------------------------------------------------------------------------

  updateBusinessAddress(businessId: Id, address: Address) {
    return this.put(at(url.BUSINESS_UPDATE_ADDRESS, { businessId }), addressRecord(address), one(Address));
  }

  /** It stays in its country. */
  updateBusinessAddressBasic(businessId: Id, address: Address) {
    // `countryId` is named only to take it out; the rest of the address is what gets sent.
    const { countryId, ...body } = addressRecord(address);
    return this.put(at(url.BUSINESS_UPDATE_ADDRESS_BASIC, { businessId }), body, one(Address));
  }

  /** Where customers find it; null where that is its own address. */
  updateBusinessCommercialAddress(businessId: Id, address: Address | null) {
    // For null the key is still sent, as `{ address: null }`, which tells the server to clear the
    // address rather than leaving it unmentioned.
    const body = { address: address && addressRecord(address) };
    return this.put(at(url.BUSINESS_UPDATE_COMMERCIAL_ADDRESS, { businessId }), body, simple);
  }

  /** Where it does business, besides its own address. */
  retrieveBusinessAddresses(businessId: Id) {
    return this.get(at(url.BUSINESS_ADDRESSES, { businessId }), listOrNone(Address, 'addresses'));
  }

  createBusinessAddress(businessId: Id, address: Address) {
    return this.post(at(url.BUSINESS_ADDRESSES, { businessId }), addressRecord(address), one(Address));
  }

  // Until it opens -------------------------------------------------------------------------------------------------------

  updateBusinessOnboarding(businessId: Id) {
    return this.put(at(url.BUSINESS_UPDATE_ONBOARDING, { businessId }), {}, simple);
  }

  /** As if it had never been registered. */
  deleteBusinessOnboarding(businessId: Id) {
    return this.delete(at(url.BUSINESS_DELETE_ONBOARDING, { businessId }), nothing);
  }

  /** The entries of the launcher that it begins with. */
  seedOnboardingLauncher(businessId: Id, apps: readonly string[]) {
    return this.post(at(url.BUSINESS_ONBOARDING_LAUNCHER, { businessId }), { apps }, nothing);
  }

  // Who owns it ----------------------------------------------------------------------------------------------------------

  updateBusinessRepresentative(
    businessId: Id,
    userId: Id,
    userRelationship: string | null,
    ownership: number | string | null,
    structure: BusinessStructure | null,
  ) {
    const body = { userId, userRelationship, structure, ownership };
    return this.put(at(url.BUSINESS_UPDATE_REPRESENTATIVE, { businessId }), body, one(BusinessOwner));
  }

  createOrUpdateBusinessOwner(businessId: Id, owner: BusinessOwner) {
    const { address } = owner;
    // Only these four fields and the address leave the app; a new field of `BusinessOwner` must be
    // added to the list before it is saved.
    const fields = pick(owner, 'firstName', 'lastName', 'email', 'ownership');
    const body = { ...fields, ...(address && { address: addressRecord(address) }) };
    // The id on the owner chooses between changing and adding, so an owner just added should be
    // replaced by the one answered. Saving the old object again, still without an id, adds
    // another.
    return owner.id
      ? this.put(at(url.BUSINESS_UPDATE_OWNER, { businessId, businessOwnerId: owner.id }), body, one(BusinessOwner))
      : this.post(at(url.BUSINESS_CREATE_OWNER, { businessId }), body, one(BusinessOwner));
  }

  deleteBusinessOwner(businessId: Id, businessOwnerId: Id) {
    return this.delete(at(url.BUSINESS_DELETE_OWNER, { businessId, businessOwnerId }), simple);
  }

  // What it does ---------------------------------------------------------------------------------------------------------

  retrieveIndustries() {
    return this.get(at(url.BUSINESS_INDUSTRIES, {}), byName(list(BusinessIndustry, 'businessIndustries')));
  }

  retrieveCategories() {
    return this.get(at(url.BUSINESS_CATEGORIES, {}), categories);
  }

  retrieveCategoriesInUse() {
    return this.get(at(url.BUSINESS_CATEGORIES_USED, {}), categories);
  }

  retrieveIndustryCategories(businessIndustryId: Id) {
    return this.get(at(url.BUSINESS_INDUSTRIES_CATEGORIES, { businessIndustryId }), categories);
  }

  updateBusinessCategory(businessId: Id, businessCategoryId: Id) {
    return this.put(at(url.BUSINESS_UPDATE_CATEGORY, { businessId }), { businessCategoryId }, simple);
  }

  updateUserCategory(userId: Id, businessCategoryId: Id) {
    // Without a user id, null, 0 or '', the address says 'me'.
    return this.put(at(url.USER_UPDATE_CATEGORY, { userId: userId || 'me' }), { businessCategoryId }, simple);
  }

  // Found by others ------------------------------------------------------------------------------------------------------

  /** Businesses by the words of their names. */
  retrieveAutocomplete(term: string) {
    return this.get(at(url.BUSINESS_AUTOCOMPLETE, {}), list(Business, 'businesses'), { query: { term } });
  }

  /** Where a professional works; null for somebody who works alone. */
  retrieveUserBusiness(userId: Id) {
    return this.get(at(url.USER_BUSINESS_RETRIEVE, { userId }), businessOrNone);
  }

  /** The same for whoever has only her code. */
  retrieveUserBusinessPublic(userCode: string) {
    return this.get(at(url.USER_BUSINESS_RETRIEVE_PUBLIC, { userCode }), businessOrNone);
  }

  // Of whoever works alone -----------------------------------------------------------------------------------------------

  createOrUpdateUserBrand(...brand: Brand) {
    const [userId, , file] = brand;
    // One form holds everything here; unlike for a business, no plain request goes ahead of it.
    if (file) return this.createOrUpdateUserBrandExtended(...brand);
    return this.put(at(url.USER_BRAND, { userId }), brandRecord(...brand), one(UserBrand));
  }

  /** The same with its logo. */
  createOrUpdateUserBrandExtended(...brand: Brand) {
    const [userId, , file] = brand;
    const { name, ...others } = brandRecord(...brand);
    // The user is named twice, in the address and among the fields of the form. An address or
    // phone number that was not given stays out of `others`, and so out of the form.
    return this.put(at(url.USER_BRAND_EXTENDED, { userId }), form({ file, name, userId, ...others }), one(UserBrand));
  }

  /**
   * Sends the picture alone, so the name and the other details of the brand need not be known to
   * the caller.
   */
  updateUserBrandImage(userId: Id, file: Upload) {
    return this.put(at(url.USER_BRAND_IMAGE, { userId }), form({ file }), simple);
  }

  /** What the way to a customer costs. */
  updateOnsitePrice(userId: Id, prices: Partial<UserOnsite>) {
    // The prices are posted as given, without a builder in between; the answer is read as a whole
    // `UserOnsite`.
    return this.post(at(url.USER_ONSITE_CONFIGURATIONS, { userId }), prices, one(UserOnsite));
  }

  updateTaxProfile(userId: Id, profile: Partial<UserTaxReceipt>) {
    return this.post(at(url.USER_TAX_PROFILE_CONFIGURATIONS, { userId }), profile, one(UserTaxReceipt));
  }
}

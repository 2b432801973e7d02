/*
 * Models a person together with what the server sends along: brand, businesses, memberships,
 * onboardings and payment data. `deserialize` fills the fields, and the methods work their answers
 * out from them on each call, storing nothing and accepting lists that are null. Display names,
 * display pictures and addresses come from the brand first and from the person after that.
 * Memberships arrive by two routes, the person's own `businessUsers` and the member lists inside
 * `businesses`, and a method reads one or the other, never both.
 */
import { localizedFormat } from '@/foundation/format/dates';
import { getInitialsFromName } from '@/foundation/format/names';
import { textsOf } from '@/foundation/texts/Localization';
import { user } from '@/foundation/texts/user';
import { BankAccount } from '../business/BankAccount';
import { Business } from '../business/Business';
import { BusinessCategory } from '../business/BusinessCategory';
import type { UserTaxReceipt } from '../fiscal/UserTaxReceipt';
import { type Json, Model, type OneOf, twinOf } from '../Model';
import { PaymentCollector, type PaymentCollectorMode, type PaymentCollectorType } from '../payments/PaymentCollector';
import { PaymentMethod } from '../payments/PaymentMethod';
import { BusinessUser, BusinessUserStatus } from '../team/BusinessUser';
import { ApplicationMode } from './ApplicationMode';
import { EntityMeta } from './EntityMeta';
import { EntityOption } from './EntityOption';
import { Onboarding, OnboardingStatus, OnboardingTypeReference } from './Onboarding';
import { UserBrand } from './UserBrand';
import { UserDetail } from './UserDetail';
import { UserGeocode } from './UserGeocode';
import type { UserOnsite } from './UserOnsite';

/**
 * `user` is the group of texts imported above, not a person.
 */
const texts = textsOf(user);

/**
 * The constant and the type below share one name, so a single import gives both the values and the
 * type. `as const` keeps the exact texts; without it each would be just a string.
 */
export const UserStatus = {
  ACTIVE: 'active',
  INACTIVE: 'inactive',
} as const;
export type UserStatus = OneOf<typeof UserStatus>;

export const UserState = {
  NORMAL: 'normal',
  PASSWORD_INITIALIZE: 'password-initialize',
} as const;
export type UserState = OneOf<typeof UserState>;

export const UserType = {
  CONSUMER: 'consumer',
  PROFESSIONAL: 'professional',
} as const;
export type UserType = OneOf<typeof UserType>;

/** How a professional works in one of their accounts; worked out by the screens, stored nowhere. */
export const ProfessionalType = {
  BUSINESS_MEMBER: 'business-member',
  TEAM_MEMBER: 'team-member',
  INDEPENDENT: 'independent',
} as const;
export type ProfessionalType = OneOf<typeof ProfessionalType>;

/** The person's role on the platform itself; roles in a business stand in `BusinessUser`. */
export const UserRole = {
  CLIENT: 'client',
  ADMIN: 'admin',
  SUPPORT: 'support',
  SUPERVISOR: 'supervisor',
} as const;
export type UserRole = OneOf<typeof UserRole>;

/** A person: who is signed in, a team member, a professional, a consumer. */
export class User extends Model {
  /**
   * Each class stands inside a function, so it is looked up only when that function is called;
   * modules that import each other can then load in either order.
   */
  static override nested = {
    userDetail: () => UserDetail,
    businesses: () => Business,
    onboardings: () => Onboarding,
    businessCategory: () => BusinessCategory,
    paymentCollectors: () => PaymentCollector,
    paymentMethods: () => PaymentMethod,
    userBrand: () => UserBrand,
    businessUsers: () => BusinessUser,
    // Needed for more than its type: only a real `BankAccount` leaves out `bankAccountDetails` in
    // its `toJSON` when the user is written as text.
    bankAccount: () => BankAccount,
    userGeocodes: () => UserGeocode,
    entityMeta: () => EntityMeta,
    entityOption: () => EntityOption,
  };
  static override dates = ['createdAt'];

  id: number | null = null;
  firebaseId: string | null = null;
  type: UserType | null = null;
  role: UserRole | null = null;
  firstName: string | null = null;
  lastName: string | null = null;
  email: string | null = null;
  /** Public code, used in links and in the public catalog. */
  code: string | null = null;
  resourceUrl: string | null = null;
  state: UserState | null = null;
  status: UserStatus | null = null;
  createdAt: Date | null = null;
  userDetail: UserDetail | null = null;
  businesses: Business[] | null = null;
  onboardings: Onboarding[] | null = null;
  businessCategory: BusinessCategory | null = null;
  paymentCollectors: PaymentCollector[] | null = null;
  paymentMethods: PaymentMethod[] | null = null;
  userBrand: UserBrand | null = null;
  /** Where she is paid out when she works by herself. */
  bankAccount: BankAccount | null = null;
  /** As they came. */
  userOnsite: Partial<UserOnsite> | null = null;
  userTaxReceipt: Partial<UserTaxReceipt> | null = null;
  /** The person's own memberships, in every status. */
  businessUsers: BusinessUser[] | null = null;
  userGeocodes: UserGeocode[] | null = null;
  /** As they came: `getSubscriptionSubscribers` reads them. */
  subscriptionSubscribers: Json[] | null = null;
  /** Flags and options for the person acting alone. */
  entityMeta: EntityMeta | null = null;
  entityOption: EntityOption | null = null;

  // Name and picture ---------------------------------------------------------------------------------------------------

  getFullName() {
    // Missing and empty parts drop out before joining, so "Ana" without a last name gets no
    // trailing space, and no names at all give an empty text.
    return [this.firstName, this.lastName].filter(Boolean).join(' ');
  }

  getInitials() {
    return getInitialsFromName(this.firstName, this.lastName);
  }

  getImage() {
    return this.resourceUrl || null;
  }

  hasBrand() {
    return !!this.userBrand?.name;
  }

  /** The name and picture under which a professional is known to customers. */
  getDisplayName() {
    // `||` rather than `??`, because a brand may exist with an empty name, which must not hide the
    // person's own.
    return this.userBrand?.name || this.getFullName();
  }
  getDisplayImage() {
    // `??` is enough here, since `UserBrand.getImage` has already turned an empty text into null.
    return this.userBrand?.getImage() ?? this.getImage();
  }

  getCategoryName() {
    return this.businessCategory?.getName() ?? '';
  }

  getDescriptionWithCategory() {
    // Without a category the name is an empty text, which selects the general wording instead of a
    // sentence with a gap.
    const category = this.getCategoryName();
    return category ? texts.formatString(texts.user_professional_category, { category }) : texts.user_professional;
  }

  getJoinedDate() {
    return this.createdAt
      ? texts.formatString(texts.user_joined, { date: localizedFormat(this.createdAt, 'LLLL yyyy') })
      : '';
  }

  // Where they are -----------------------------------------------------------------------------------------------------

  getAddress() {
    // An address is taken whole from one source. A brand address with blank fields still wins, as
    // only null or undefined passes on to the personal one.
    return this.userBrand?.address ?? this.userDetail?.address ?? null;
  }
  hasAddress() {
    return this.getAddress() !== null;
  }

  getLastGeocode() {
    // `Number` turns a date into milliseconds and null into 0, so the newest comes first and
    // entries without a date come last.
    const latestFirst = (one: UserGeocode, other: UserGeocode) => Number(other.createdAt) - Number(one.createdAt);
    // `sort` changes the list it works on, so a copy is sorted and `userGeocodes` keeps its order.
    // An empty list has no first entry and gives null.
    return [...(this.userGeocodes ?? [])].sort(latestFirst)[0] ?? null;
  }

  // Onboarding ---------------------------------------------------------------------------------------------------------

  private findOnboarding(type: OnboardingTypeReference) {
    // The first entry of the type wins, and an entry without a type matches nothing. The result is
    // null, not undefined, when none is found; `hasProfessionalProfile` compares with null and
    // relies on that.
    return this.onboardings?.find(onboarding => onboarding.onboardingType?.type === type) ?? null;
  }

  /**
   * That the onboarding exists is enough, whatever its status: one still in progress counts too.
   */
  hasProfessionalProfile() {
    return this.findOnboarding(OnboardingTypeReference.STRIPE_USER) !== null;
  }

  getOnboarding(mode: ApplicationMode) {
    if (mode === ApplicationMode.CUSTOMER) return this.findOnboarding(OnboardingTypeReference.GENERIC_CUSTOMER);
    if (mode === ApplicationMode.PROFESSIONAL) return this.findOnboarding(OnboardingTypeReference.STRIPE_USER);
    return null;
  }

  getPendingOnboardings() {
    // Everything but completed counts, including an onboarding that has not begun or has no
    // status.
    return (this.onboardings ?? []).filter(onboarding => onboarding.status !== OnboardingStatus.COMPLETED);
  }

  needsAskForEmail() {
    return !this.email;
  }

  /** Asked only of those whom the server calls unverified: nobody is held up by an answer without the flag. */
  needsEmailVerification() {
    // Without an email there is nothing to verify; `needsAskForEmail` covers that case, so the two
    // are never true together.
    return !!this.email && this.undeclared('emailVerified') === false; // assumed
  }
  needsPhoneVerification() {
    return this.undeclared('phoneVerified') === false; // assumed
  }

  // Businesses and memberships -----------------------------------------------------------------------------------------

  private findMember(matches: (member: BusinessUser) => boolean) {
    // Joins the member lists of all businesses in their order and returns the first match.
    // Businesses without a list add nothing.
    return (this.businesses ?? []).flatMap(business => business.businessUsers ?? []).find(matches) ?? null;
  }

  /** The person's own membership as the business lists it. */
  getBusinessUser(businessId: number | null) {
    // The lists hold colleagues as well, so the user id must match along with the business.
    return this.findMember(member => member.userId === this.id && member.businessId === businessId);
  }

  /**
   * Gives the first request found in any listed business; a request that stands only in the
   * person's own `businessUsers` is not seen.
   */
  getBusinessUserPendingRequest() {
    return this.findMember(member => member.userId === this.id && member.status === BusinessUserStatus.REQUESTED);
  }

  getFirstBusinessUser() {
    // Reads the person's own list, not those of the businesses, and takes the first active entry
    // in the order it came.
    return this.businessUsers?.find(member => member.status === BusinessUserStatus.ACTIVE) ?? null;
  }

  /** Whether the person works in a business; invitations and requests count only when asked for. */
  hasBusinessUsers(includePending = false) {
    // With `includePending` any entry at all is enough, whatever its status. A person with a
    // single requested membership gives false by default and true with the flag.
    return includePending ? !!this.businessUsers?.length : this.getFirstBusinessUser() !== null;
  }

  // Payment ------------------------------------------------------------------------------------------------------------

  getDefaultPaymentMethod() {
    // Nothing stands in for a missing default: methods without one marked give null, not the first
    // of them.
    return this.paymentMethods?.find(method => method.default === true) ?? null;
  }

  getPaymentCollectorByTypeAndMode(type: PaymentCollectorType, mode: PaymentCollectorMode) {
    return this.paymentCollectors?.find(collector => collector.type === type && collector.mode === mode) ?? null;
  }

  /**
   * The text is a snapshot, so later changes to this user do not reach it. `UserSerialized` is
   * declared further down, which works because it is looked up only when the method runs.
   */
  getSerialized() {
    return new UserSerialized(JSON.stringify(this));
  }
}
export class UserSerialized extends twinOf(() => User) {}

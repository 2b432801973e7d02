import { Business } from './Business';
import { BusinessCategory } from './BusinessCategory';
import { BusinessUser } from './BusinessUser';
import { EntityMeta } from './EntityMeta';
import { EntityOption } from './EntityOption';
import { Model, type OneOf, twinOf } from './Model';
import { Onboarding } from './Onboarding';
import { PaymentCollector } from './PaymentCollector';
import { PaymentMethod } from './PaymentMethod';
import { SubscriptionSubscriber } from './SubscriptionSubscriber';
import { UserBrand } from './UserBrand';
import { UserDetail } from './UserDetail';
import { UserGeocode } from './UserGeocode';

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
  static override nested = {
    userDetail: () => UserDetail,
    businesses: () => Business,
    onboardings: () => Onboarding,
    businessCategory: () => BusinessCategory,
    paymentCollectors: () => PaymentCollector,
    paymentMethods: () => PaymentMethod,
    userBrand: () => UserBrand,
    businessUsers: () => BusinessUser,
    userGeocodes: () => UserGeocode,
    subscriptionSubscribers: () => SubscriptionSubscriber,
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
  /** The person's own memberships, in every status. */
  businessUsers: BusinessUser[] | null = null;
  userGeocodes: UserGeocode[] | null = null;
  subscriptionSubscribers: SubscriptionSubscriber[] | null = null;
  /** Flags and options for the person acting alone. */
  entityMeta: EntityMeta | null = null;
  entityOption: EntityOption | null = null;

  getSerialized() {
    return new UserSerialized(JSON.stringify(this));
  }
}
export class UserSerialized extends twinOf(() => User) {}

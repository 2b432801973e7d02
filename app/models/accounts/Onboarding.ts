/*
 * Models the onboarding of a user or business as a chain: an onboarding has one type, and the type
 * lists descriptors, each naming one piece of data. A question about a piece of data starts at the
 * onboarding and is passed down to the type, which searches its list. Status is kept on the
 * onboarding itself and plays no part in that search.
 */
import { Model, type OneOf } from '../Model';

export const OnboardingStatus = {
  NONE: 'none',
  IN_PROGRESS: 'in-progress',
  COMPLETED: 'completed',
} as const;
export type OnboardingStatus = OneOf<typeof OnboardingStatus>;

export const OnboardingTypeReference = {
  GENERIC_CUSTOMER: 'generic-customer',
  GENERIC_BUSINESS: 'generic-business',
  STRIPE_USER: 'stripe-user',
  STRIPE_BUSINESS_DO: 'stripe-business-do',
  STRIPE_BUSINESS_CA: 'stripe-business-ca',
  STRIPE_BUSINESS_US: 'stripe-business-us',
  TEAM_GROUP: 'team-group',
} as const;
export type OnboardingTypeReference = OneOf<typeof OnboardingTypeReference>;

/**
 * These words use underscores where the type references use hyphens. The search compares them
 * exactly, so a changed spelling would simply find nothing.
 */
export const OnboardingDescriptorReference = {
  PHONE: 'phone',
  EMAIL: 'email',
  TAX_ID: 'tax_id',
  ADDRESS: 'address',
  DATE_OF_BIRTH: 'date_of_birth',
  LAST_NAME: 'last_name',
  FIRST_NAME: 'first_name',
  LIVENES: 'liveness',
  TERM_OF_SERVICE: 'term_of_service',
  TYPE: 'type',
  RELATIONSHIP: 'relationship',
  OWNERS: 'owners',
  DESCRIPTOR: 'descriptor',
  MCC: 'mcc',
  URL: 'url',
  STRUCTURE: 'structure',
  NAME: 'name',
  DECISION: 'decision',
} as const;
export type OnboardingDescriptorReference = OneOf<typeof OnboardingDescriptorReference>;

/** One piece of data that an onboarding asks for. */
export class OnboardingDescriptor extends Model {
  static override dates = ['createdAt'];

  id: number | null = null;
  onboardingTypeId: number | null = null;
  reference: OnboardingDescriptorReference | null = null;
  createdAt: Date | null = null;
}

export class OnboardingType extends Model {
  static override nested = { onboardingDescriptors: () => OnboardingDescriptor };
  static override dates = ['createdAt'];

  id: number | null = null;
  type: OnboardingTypeReference | null = null;
  onboardingDescriptors: OnboardingDescriptor[] | null = null;
  createdAt: Date | null = null;

  /**
   * True on the first descriptor that matches. A list that is null or empty gives false, so false
   * can also mean that the descriptors were not loaded.
   */
  hasOnboardingDescriptorReference(reference: OnboardingDescriptorReference) {
    return !!this.onboardingDescriptors?.some(descriptor => descriptor.reference === reference);
  }
}

/** What a user or business still has to tell before it can work. */
export class Onboarding extends Model {
  /**
   * The type has to be a real OnboardingType, because hasReference calls a method on it; a plain
   * object from JSON would lack that method.
   */
  static override nested = { onboardingType: () => OnboardingType };
  static override dates = ['createdAt'];

  id: number | null = null;
  userId: number | null = null;
  businessId: number | null = null;
  onboardingType: OnboardingType | null = null;
  status: OnboardingStatus | null = null;
  createdAt: Date | null = null;

  /**
   * Tells whether the type asks for this data, not whether it was already given. Without a type,
   * the optional call yields undefined, which the double negation turns into false.
   */
  hasReference(reference: OnboardingDescriptorReference) {
    return !!this.onboardingType?.hasOnboardingDescriptorReference(reference);
  }
}

import { Model, type OneOf } from '../Model';

export const EntityMetaType = {
  INDEPENDENT: 'independent',
  BUSINESS: 'business',
  BUSINESS_MEMBER: 'business-member',
  TEAM_MEMBER: 'team-member',
} as const;
export type EntityMetaType = OneOf<typeof EntityMetaType>;

/** What the server works out for a user or business. A flag counts only when it is exactly true. */
export class EntityMeta extends Model {
  id: number | null = null;
  userId: number | null = null;
  businessId: number | null = null;
  highlighted: boolean | null = null;
  entityMetaType: EntityMetaType | null = null;
  serviceProvider: boolean | null = null;
  allowedServiceTypeOnsite: boolean | null = null;
  allowedServiceTypeLocal: boolean | null = null;
  allowedCardPayment: boolean | null = null;
  allowedSubscriptions: boolean | null = null;
  scheduleInitialized: boolean | null = null;
  onboarded: boolean | null = null;
  needMatch: boolean | null = null;
  needPayoutSetup: boolean | null = null;
  needWebPresence: boolean | null = null;
  assignationRequired: boolean | null = null;
  /** The card-processing account lacks information. */
  needAdditionalInformation: boolean | null = null;
  requirePhoneNumber: boolean | null = null;
  requirePhoneValidation: boolean | null = null;
}

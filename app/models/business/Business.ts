import { getInitialsFromName } from '@/foundation/format/names';
import { EntityMeta } from '../accounts/EntityMeta';
import { EntityOption } from '../accounts/EntityOption';
import { Onboarding, OnboardingStatus } from '../accounts/Onboarding';
import { Model, type OneOf, twinOf } from '../Model';
import { PaymentCollector, type PaymentCollectorMode, type PaymentCollectorType } from '../payments/PaymentCollector';
import { BusinessUser } from '../team/BusinessUser';
import { BusinessCategory } from './BusinessCategory';
import { BusinessDetail } from './BusinessDetail';
import { BusinessOwner } from './BusinessOwner';

/** A registered company with owners and a legal structure, or a team of professionals. */
export const BusinessType = {
  REGISTERED: 'registered', // assumed
  TEAM: 'team', // assumed
} as const;
export type BusinessType = OneOf<typeof BusinessType>;

export class Business extends Model {
  static override nested = {
    businessDetail: () => BusinessDetail,
    businessCategory: () => BusinessCategory,
    entityMeta: () => EntityMeta,
    entityOption: () => EntityOption,
    paymentCollectors: () => PaymentCollector,
    owners: () => BusinessOwner,
    onboardings: () => Onboarding,
    businessUsers: () => BusinessUser,
  };

  id: number | null = null;
  name: string | null = null;
  /** Public code, used in links and in the public catalog. */
  code: string | null = null;
  type: BusinessType | null = null;
  resourceUrl: string | null = null;
  /** Of the clocks in the shop, by which its days begin. */
  timezone: string | null = null; // assumed
  businessDetail: BusinessDetail | null = null;
  businessCategory: BusinessCategory | null = null;
  entityMeta: EntityMeta | null = null;
  entityOption: EntityOption | null = null;
  paymentCollectors: PaymentCollector[] | null = null;
  owners: BusinessOwner[] | null = null;
  onboardings: Onboarding[] | null = null;
  businessUsers: BusinessUser[] | null = null;

  /** The logo; callers without one show the initials. */
  getImage() {
    return this.resourceUrl || null;
  }
  getInitials() {
    return getInitialsFromName(this.name);
  }

  getPendingOnboardings() {
    return (this.onboardings ?? []).filter(onboarding => onboarding.status !== OnboardingStatus.COMPLETED);
  }

  /** The members who perform services. */
  getBusinessUsersProfessionals() {
    return (this.businessUsers ?? []).filter(member => member.provider === true);
  }

  getPaymentCollectorByTypeAndMode(type: PaymentCollectorType, mode: PaymentCollectorMode) {
    return this.paymentCollectors?.find(collector => collector.type === type && collector.mode === mode) ?? null;
  }

  getSerialized() {
    return new BusinessSerialized(JSON.stringify(this));
  }
}
export class BusinessSerialized extends twinOf(() => Business) {}

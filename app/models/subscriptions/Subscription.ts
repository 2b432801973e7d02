import { User } from '../accounts/User';
import { Business } from '../business/Business';
import { Item } from '../catalog/Item';
import { Tag } from '../catalog/Tag';
import { Model, type OneOf, twinOf } from '../Model';
import type { Currency } from '../places/Currency';
import { TaxSetting } from '../prices/TaxSetting';

export const SubscriptionType = {
  /** Sold by a professional or a business. */
  USER: 'user', // assumed
  /** Sold by the platform itself. */
  SYSTEM: 'system', // assumed
} as const;
export type SubscriptionType = OneOf<typeof SubscriptionType>;

export const SubscriptionFrequency = {
  WEEKLY: 'weekly', // assumed
  MONTHLY: 'monthly', // assumed
  QUARTERLY: 'quarterly', // assumed
  YEARLY: 'yearly', // assumed
} as const;
export type SubscriptionFrequency = OneOf<typeof SubscriptionFrequency>;

/** A membership plan that a professional or a business sells. */
export class Subscription extends Model {
  static override nested = {
    items: () => SubscriptionItem,
    specials: () => SubscriptionSpecial,
    subscriptionTaxes: () => SubscriptionTax,
    subscriptionTagAssignations: () => SubscriptionTagAssignation,
    user: () => User,
    business: () => Business,
  };
  id: number | null = null;
  reference: string | null = null;
  type: SubscriptionType | null = null;
  name: string | null = null;
  description: string | null = null;
  /** For one period. */
  price: number | null = null;
  groupPrice: number | null = null;
  currency: Currency | null = null;
  frequency: SubscriptionFrequency | null = null;
  /** Days from joining to the first payment. */
  trialDays: number | null = null;
  /** Uses in a period and in a day; each limits only above 0. */
  maxUse: number | null = null;
  maxDailyUse: number | null = null;
  allowedTaxes: boolean | null = null;
  /** Each member is a vehicle. */
  vehicleRequired: boolean | null = null;
  items: SubscriptionItem[] | null = null;
  specials: SubscriptionSpecial[] | null = null;
  subscriptionTaxes: SubscriptionTax[] | null = null;
  subscriptionTagAssignations: SubscriptionTagAssignation[] | null = null;
  /** How many members pay what it costs, and so a new price too. */
  payers: number | null = null; // assumed
  userId: number | null = null;
  businessId: number | null = null;
  user: User | null = null;
  business: Business | null = null;

  /** Nobody who sells it may change it. */
  isSystem() {
    return this.type === SubscriptionType.SYSTEM;
  }

  getSerialized() {
    return new SubscriptionSerialized(JSON.stringify(this));
  }
}
export class SubscriptionSerialized extends twinOf(() => Subscription) {}

/** What members get cheaper, or for nothing. */
export class SubscriptionItem extends Model {
  static override nested = { item: () => Item };
  static override dates = ['createdAt'];
  id: number | null = null;
  subscriptionId: number | null = null;
  itemId: number | null = null;
  item: Item | null = null;
  /** A fraction of its price: 0.5 is half of it, 1 makes it free. */
  rate: number | null = null;
  /** Taken off where there is no rate. */
  value: number | null = null;
  quantity: number | null = null;
  maxDailyUse: number | null = null;
  dailyChoice: boolean | null = false;
  /** What one member has left. */
  remainingPeriod: number | null = null;
  remainingToday: number | null = null;
  createdAt: Date | null = null;

  getSerialized() {
    return new SubscriptionItemSerialized(JSON.stringify(this));
  }
}
export class SubscriptionItemSerialized extends twinOf(() => SubscriptionItem) {}

/** A time in which the plan itself is cheaper. */
export class SubscriptionSpecial extends Model {
  static override dates = ['createdAt'];
  static override wholeDays = ['startedAt', 'endedAt'];
  id: number | null = null;
  subscriptionId: number | null = null;
  name: string | null = null;
  rate: number | null = null;
  value: number | null = null;
  startedAt: Date | null = null;
  endedAt: Date | null = null;
  /** Weekdays as a bit mask. */
  days: number | null = null;
  dayStartHour: string | null = null;
  dayEndHour: string | null = null;
  scheduled: boolean | null = true;
  /** For how many periods after the first it stays so. */
  followingPeriods: number | null = 0;
  createdAt: Date | null = null;

  getSerialized() {
    return new SubscriptionSpecialSerialized(JSON.stringify(this));
  }
}
export class SubscriptionSpecialSerialized extends twinOf(() => SubscriptionSpecial) {}

export class SubscriptionTax extends Model {
  static override nested = { taxSetting: () => TaxSetting };
  static override dates = ['createdAt'];
  id: number | null = null;
  subscriptionId: number | null = null;
  taxId: number | null = null;
  createdAt: Date | null = null;
  taxSetting: TaxSetting | null = null;
}

export class SubscriptionTagAssignation extends Model {
  static override nested = { tag: () => Tag };
  static override dates = ['createdAt'];
  id: number | null = null;
  subscriptionId: number | null = null;
  tagId: number | null = null;
  createdAt: Date | null = null;
  tag: Tag | null = null;
}

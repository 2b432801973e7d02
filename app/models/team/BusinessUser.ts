import { User } from '../accounts/User';
import { Business } from '../business/Business';
import { Model, type OneOf, twinOf } from '../Model';
import { BusinessRole } from './BusinessRole';

export const BusinessUserRole = {
  ADMINISTRATOR: 'administrator', // assumed
  MANAGER: 'manager', // assumed
  PROFESSIONAL: 'professional', // assumed
} as const;
export type BusinessUserRole = OneOf<typeof BusinessUserRole>;

/** Only active members work; invited ones were asked by the business, requested ones asked to join. */
export const BusinessUserStatus = {
  ACTIVE: 'active', // assumed
  INACTIVE: 'inactive', // assumed
  INVITED: 'invited', // assumed
  REQUESTED: 'requested', // assumed
  DECLINED: 'declined', // assumed
} as const;
export type BusinessUserStatus = OneOf<typeof BusinessUserStatus>;

/** The membership of one user in one business. */
export class BusinessUser extends Model {
  static override nested = { user: () => User, business: () => Business, customRole: () => BusinessRole };

  id: number | null = null;
  userId: number | null = null;
  businessId: number | null = null;
  user: User | null = null;
  /** As everybody sees it: she may not work there yet. */
  business: Business | null = null;
  role: BusinessUserRole | null = null;
  status: BusinessUserStatus | null = null;
  customRoleId: number | null = null;
  customRole: BusinessRole | null = null;
  /** What the business keeps of the member's sales, from 0 to 100. */
  businessPercent: number | null = null;
  provider: boolean | null = null;
  seller: boolean | null = null;
  tip: boolean | null = null;
  commission: boolean | null = null;
  /** Sent back as it came. */
  depositDuty: unknown = null;
  shiftId: number | null = null;
  /** Opens the launcher; `hasPin` is for the till. */
  hasOperationPin: boolean | null = null;
  hasPin: boolean | null = null; // assumed
  anonymous: boolean | null = null;

  getSerialized() {
    return new BusinessUserSerialized(JSON.stringify(this));
  }
}
export class BusinessUserSerialized extends twinOf(() => BusinessUser) {}

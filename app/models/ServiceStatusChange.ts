/*
 * Holds two plain records that belong to a service through serviceId: its status changes and its
 * on-site costs. Fields start as null, so an unfilled record can be told from one holding zeros.
 */
import { Model, type OneOf } from './Model';
import type { ServiceStatus } from './Service';

export const ServiceStatusChangeReason = {
  TIME_PASSED: 'time-passed',
  CUSTOMER_ABSENT: 'customer-absent',
  PROFESSIONAL_BUSY: 'professional-busy',
  KILLED: 'killed',
  PROFESSIONAL_ACTION: 'professional-action',
  CUSTOMER_ACTION: 'customer-action',
} as const;
export type ServiceStatusChangeReason = OneOf<typeof ServiceStatusChangeReason>;

/** A status that a service entered, why, and where the device was. */
export class ServiceStatusChange extends Model {
  /**
   * JSON has no date type, so the field declared as Date is named here; ServiceOnsite names none
   * and keeps its createdAt as text.
   */
  static override dates = ['createdAt'];

  id: number | null = null;
  serviceId: number | null = null;
  userId: number | null = null;
  status: ServiceStatus | null = null;
  /**
   * Limited to the values of the constant above.
   */
  reason: ServiceStatusChangeReason | null = null;
  createdAt: Date | null = null;
  latitude: number | null = null;
  longitude: number | null = null;
  accuracy: number | null = null;
}

/** What it costs to perform a service at the customer's address. */
export class ServiceOnsite extends Model {
  id: number | null = null;
  serviceId: number | null = null;
  userId: number | null = null;
  onsiteBaseAmount: number | null = null;
  onsiteDistanceAmount: number | null = null;
  onsiteTimeAmount: number | null = null;
  createdAt: string | null = null;
}

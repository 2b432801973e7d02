/*
 * Records which status a service entered and why, and turns the stored reason into a text for
 * people. The reason alone picks the text, except when time has passed: then the status counts
 * too. A separate plain record holds the cost of working at the customer's address, split into
 * three amounts.
 */
import { textsOf } from '@/foundation/texts/Localization';
import { service } from '@/foundation/texts/services/service';
import { Model, type OneOf } from '../Model';
import { ServiceStatus } from './Service';

const texts = textsOf(service);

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
  static override dates = ['createdAt'];

  id: number | null = null;
  serviceId: number | null = null;
  userId: number | null = null;
  status: ServiceStatus | null = null;
  reason: ServiceStatusChangeReason | null = null;
  createdAt: Date | null = null;
  latitude: number | null = null;
  longitude: number | null = null;
  accuracy: number | null = null;

  /**
   * Reads the fields as they are at the call. A null reason, or one without a case here, gives
   * null, so callers must cope with having no text; a new reason needs its own case.
   */
  getReasonDescription() {
    switch (this.reason) {
      case ServiceStatusChangeReason.KILLED:
        return texts.service_status_reason_killed;
      case ServiceStatusChangeReason.CUSTOMER_ABSENT:
        return texts.service_status_reason_customer_absent;
      case ServiceStatusChangeReason.PROFESSIONAL_BUSY:
        return texts.service_status_reason_professional_busy;
      case ServiceStatusChangeReason.PROFESSIONAL_ACTION:
        return texts.service_status_reason_professional_action;
      case ServiceStatusChangeReason.CUSTOMER_ACTION:
        return texts.service_status_reason_customer_action;
      case ServiceStatusChangeReason.TIME_PASSED:
        // With 'time-passed', a canceled and a delayed service each get their own text; any other
        // status, null included, falls through to the general one.
        if (this.status === ServiceStatus.CANCELED) return texts.service_status_reason_time_passed_canceled;
        if (this.status === ServiceStatus.DELAYED) return texts.service_status_reason_time_passed_delayed;
        return texts.service_status_reason_time_passed;
      default:
        return null;
    }
  }
}

/** What it costs to perform a service at the customer's address. */
export class ServiceOnsite extends Model {
  id: number | null = null;
  serviceId: number | null = null;
  userId: number | null = null;
  onsiteBaseAmount: number | null = null;
  onsiteDistanceAmount: number | null = null;
  onsiteTimeAmount: number | null = null;
  /**
   * Typed as text, unlike the Date in ServiceStatusChange.
   */
  createdAt: string | null = null;
}

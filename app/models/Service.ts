import { Address } from './Address';
import type { Currency } from './Currency';
import { Customer } from './Customer';
import { Model, type OneOf, twinOf } from './Model';
import type { PaymentAcceptType } from './Order';
import { OrderProduct } from './OrderProduct';
import { ServiceItem } from './ServiceItem';
import { ServiceOnsite, ServiceStatusChange } from './ServiceStatusChange';
import { User } from './User';

export const ServiceStatus = {
  REQUESTED: 'requested', // assumed
  SCHEDULED: 'scheduled', // assumed
  WAITING: 'waiting', // assumed
  ON_THE_WAY: 'on-the-way', // assumed
  IN_PROGRESS: 'in-progress', // assumed
  DELAYED: 'delayed', // assumed
  ABSENT: 'absent', // assumed
  COMPLETED: 'completed', // assumed
  CANCELED: 'canceled', // assumed
} as const;
export type ServiceStatus = OneOf<typeof ServiceStatus>;

/** Whether the professional receives the customer or travels to them. */
export const ServiceType = {
  LOCAL: 'local', // assumed
  ON_SITE: 'on-site', // assumed
} as const;
export type ServiceType = OneOf<typeof ServiceType>;

export const ServicePaymentStatus = {
  COMPLETED: 'completed', // assumed
  FAILED: 'failed', // assumed
} as const;
export type ServicePaymentStatus = OneOf<typeof ServicePaymentStatus>;

/** One appointment of an order: what one professional does for one customer at a reserved time. */
export class Service extends Model {
  static override nested = {
    address: () => Address,
    customer: () => Customer,
    relatedPersonCustomer: () => Customer,
    requestUser: () => User,
    professionalUser: () => User,
    products: () => OrderProduct,
    serviceItems: () => ServiceItem,
    serviceStatusChanges: () => ServiceStatusChange,
    serviceOnsites: () => ServiceOnsite,
  };
  static override dates = ['startAt', 'endAt', 'reservationDate', 'createdAt'];

  /** How late the service is expected to start; the calendar works it out for each day it lays out. */
  delayedMinutes: number | null = 0;
  id: number | null = null;
  orderId: number | null = null;
  reference: string | null = null;
  type: ServiceType | null = null;
  status: ServiceStatus | null = null;
  customerId: number | null = null;
  requestUserId: number | null = null;
  /** The person served, when the customer booked for someone else. */
  relatedPersonCustomerId: number | null = null;
  professionalUserId: number | null = null;
  businessId: number | null = null;
  /** When it really started and ended; the booked start is `reservationDate`. */
  startAt: Date | null = null;
  endAt: Date | null = null;
  address: Address | null = null;
  customer: Customer | null = null;
  relatedPersonCustomer: Customer | null = null;
  requestUser: User | null = null;
  professionalUser: User | null = null;
  products: OrderProduct[] | null = null;
  reservationDate: Date | null = null;
  currency: Currency | null = null;
  createdAt: Date | null = null;
  serviceItems: ServiceItem[] | null = null;
  serviceStatusChanges: ServiceStatusChange[] | null = null;
  tip: number | null = null;
  subtotal: number | null = null;
  tax: number | null = null;
  discount: number | null = null;
  total: number | null = null;
  serviceOnsites: ServiceOnsite[] | null = null;
  paymentAcceptType: PaymentAcceptType | null = null;
  paymentStatus: ServicePaymentStatus | null = null;

  getSerialized() {
    return new ServiceSerialized(JSON.stringify(this));
  }
}
export class ServiceSerialized extends twinOf(() => Service) {}

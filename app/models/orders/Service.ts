import { addMinutes } from 'date-fns/addMinutes';
import { differenceInMinutes } from 'date-fns/differenceInMinutes';
import { getServiceStatusAttributes } from '@/foundation/captions/orderAttributes';
import { placeOfZone, shownAt } from '@/foundation/format/clock';
import { getPrettyDuration, getPrettyTimeSpan, startOfDay, timeDifferenceMinutes } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { service } from '@/foundation/texts/services/service';
import { User } from '../accounts/User';
import { sumOf, toAmount } from '../amounts';
import { Customer } from '../customers/Customer';
import { Model, type OneOf, twinOf } from '../Model';
import { Address } from '../places/Address';
import type { Currency } from '../places/Currency';
import { Location } from '../places/Location';
import { ExtraOrderStatus, type PaymentAcceptType } from './Order';
import { OrderProduct } from './OrderProduct';
import { ServiceItem } from './ServiceItem';
import { ServiceOnsite, ServiceStatusChange, ServiceStatusChangeReason } from './ServiceStatusChange';

const texts = textsOf(service);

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
  /** Of the clocks by which people come. */
  timezone: string | null = null; // assumed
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

  protected override normalize() {
    this.serviceItems?.sort(byCreation);
  }

  // What is done, for whom ---------------------------------------------------------------------------------------------

  hasServiceItems() {
    return !!this.serviceItems?.length;
  }

  getDisplayName() {
    return (this.serviceItems ?? [])
      .map(item => item.getName())
      .filter(Boolean)
      .join(', ');
  }

  /** Null when nothing in it takes time; the first one of equal length. */
  getLongestServiceItem() {
    const longest = Math.max(0, ...(this.serviceItems ?? []).map(({ duration }) => toAmount(duration)));
    return this.serviceItems?.find(({ duration }) => longest > 0 && toAmount(duration) === longest) ?? null;
  }

  updateLongestServiceItemPrice(price: number, customPricing: boolean) {
    const item = this.getLongestServiceItem();
    if (!item) return;
    item.price = price;
    item.customPricing = customPricing;
  }

  /** Call it once after receiving the service: see `OrderLine`. */
  normalizeForUpdate() {
    for (const item of this.serviceItems ?? []) item.normalizeForUpdate();
  }

  /** The person served, else the customer who booked. */
  getCustomer() {
    return this.relatedPersonCustomer ?? this.customer;
  }
  hasCustomer() {
    return this.getCustomer() !== null;
  }

  hasRequestUser() {
    return this.requestUser !== null;
  }

  getCustomerName() {
    return (this.getCustomer() ?? this.requestUser)?.getFullName() ?? null;
  }

  isCurrentProfessional(user: User | null) {
    return !!user?.id && user.id === this.professionalUserId;
  }
  isCurrentRequestUser(user: User | null) {
    return !!user?.id && user.id === this.requestUserId;
  }

  // When ---------------------------------------------------------------------------------------------------------------

  getServiceItemsDurationMinutes() {
    return sumOf(this.serviceItems, item => item.duration);
  }

  private getEndFrom(start: Date | null) {
    return start && addMinutes(start, this.getServiceItemsDurationMinutes());
  }

  getQuantityOf15Minutes() {
    return Math.ceil(this.getServiceItemsDurationMinutes() / 15);
  }

  /** What was planned; once it is over, what it took. */
  getDuration() {
    const { startAt, endAt } = this;
    const took = startAt && endAt && Math.max(1, differenceInMinutes(endAt, startAt, { roundingMethod: 'round' }));
    return getPrettyDuration(took || this.getServiceItemsDurationMinutes());
  }

  getBeginingDate() {
    return this.startAt ?? this.reservationDate;
  }
  getEndingDate() {
    return this.endAt ?? this.getEndFrom(this.getBeginingDate());
  }

  /** What the clocks where it takes place show at a moment, wherever this device is. */
  shownThere(moment: Date): Date {
    return shownAt(this.timezone, moment);
  }

  getReservationDate() {
    return this.reservationDate && this.shownThere(this.reservationDate);
  }

  /** It is for another day than the one that has begun there. */
  isForLaterDay() {
    const date = this.getReservationDate();
    return date !== null && startOfDay(date) > this.shownThere(new Date());
  }

  /** Whose clocks those are; nothing where they show the same as here. */
  getClocks() {
    const start = this.getBeginingDate() ?? new Date();
    const isSame = +this.shownThere(start) === +start;
    return isSame ? '' : fillText(texts.service_clocks, { place: placeOfZone(this.timezone!) });
  }

  getTimespan() {
    const [start, end] = [this.getBeginingDate(), this.getEndingDate()];
    if (!start || !end) return '';
    return [getPrettyTimeSpan(this.shownThere(start), this.shownThere(end)), this.getClocks()]
      .filter(Boolean)
      .join(', ');
  }

  /** With the delay that the day has gathered so far. */
  getProjectedStartDate() {
    return this.startAt ?? (this.reservationDate && addMinutes(this.reservationDate, this.delayedMinutes ?? 0));
  }

  /** A running service never ends in the past. */
  getProjectedEndDate() {
    const end = this.endAt ?? this.getEndFrom(this.getProjectedStartDate());
    const isOverdue = !this.endAt && this.status === ServiceStatus.IN_PROGRESS && end && end.getTime() < Date.now();
    return isOverdue ? new Date() : end;
  }

  /** As booked. */
  getOriginalEndDate() {
    return this.endAt ?? this.getEndFrom(this.reservationDate);
  }

  hasStartedOnDifferentDate() {
    if (!this.startAt) return toAmount(this.delayedMinutes) > 0;
    return Math.abs(timeDifferenceMinutes(this.reservationDate, this.startAt)) > 1;
  }

  /** When the customer was told to come, as long as that is not when it begins. */
  getToldDate() {
    return this.isPending() && this.hasStartedOnDifferentDate() ? this.reservationDate : null;
  }

  /** Minutes that must stay free before a booking for today. */
  getLastMinuteBufferMinutes(professionalUserId: number | null) {
    const buffers = (this.serviceItems ?? []).map(({ item, lastMinuteBuffer }) =>
      toAmount(item ? item.getEffectiveLastMinuteBuffer(professionalUserId) : lastMinuteBuffer),
    );
    return Math.max(0, ...buffers);
  }

  // Where it stands ----------------------------------------------------------------------------------------------------

  /** Whoever did not come is told apart from whoever called it off. */
  getShownStatus() {
    const isMissed = this.serviceStatusChanges?.some(
      ({ reason }) => reason === ServiceStatusChangeReason.CUSTOMER_ABSENT,
    );
    return isMissed ? ServiceStatus.ABSENT : this.status;
  }

  getStatusAttributes() {
    return getServiceStatusAttributes(this.isUnanswered() ? ExtraOrderStatus.UNANSWERED : this.getShownStatus());
  }

  /** Its time has come, and nobody has said whether it suits. */
  isUnanswered() {
    return this.status === ServiceStatus.REQUESTED && !!this.reservationDate && this.reservationDate < new Date();
  }

  /** Somebody still waits for it, or it is under way. */
  isPending() {
    return !isOneOf(this.status, [ServiceStatus.COMPLETED, ServiceStatus.CANCELED, ServiceStatus.ABSENT]);
  }

  /** Whether the professional can take its next step: travel, start or complete. */
  canStart() {
    return this.isPending() && this.status !== ServiceStatus.REQUESTED;
  }

  needTravel() {
    const isWaiting = this.canStart() && !isOneOf(this.status, [ServiceStatus.ON_THE_WAY, ServiceStatus.IN_PROGRESS]);
    return isWaiting && this.type === ServiceType.ON_SITE;
  }

  /** A running service is completed or set back, not changed. */
  isEditable() {
    return this.isPending() && this.status !== ServiceStatus.IN_PROGRESS;
  }

  needCountDown() {
    return this.isEditable() && this.reservationDate !== null && this.reservationDate.getTime() > Date.now();
  }

  /** When it last entered the status. */
  getStatusChangeDate(status: ServiceStatus) {
    const changes = (this.serviceStatusChanges ?? []).filter(change => change.status === status);
    return [...changes].sort(newestFirst)[0]?.createdAt ?? null;
  }

  getTimespanFromStatus(status: ServiceStatus) {
    const start = this.getStatusChangeDate(status);
    return start && getPrettyTimeSpan(start, addMinutes(start, this.getServiceItemsDurationMinutes()));
  }

  /** Leaves the history sorted, newest first. */
  getStatusBefore() {
    return this.serviceStatusChanges?.sort(newestFirst)[1]?.status ?? null;
  }

  getStatusLocation(status: ServiceStatus) {
    const change = this.serviceStatusChanges?.find(entry => entry.status === status);
    return change ? new Location(change.latitude, change.longitude, change.accuracy) : null;
  }

  // Money --------------------------------------------------------------------------------------------------------------

  getAmount() {
    return formatAmount(this.currency, this.total ?? sumOf(this.serviceItems, item => item.getTotalPrice()));
  }

  needPayment() {
    if (this.status === ServiceStatus.CANCELED || this.paymentStatus === ServicePaymentStatus.COMPLETED) return false;
    return toAmount(this.total) > 0;
  }

  getOnsiteTotals() {
    return {
      base: sumOf(this.serviceOnsites, costs => costs.onsiteBaseAmount),
      distance: sumOf(this.serviceOnsites, costs => costs.onsiteDistanceAmount),
      time: sumOf(this.serviceOnsites, costs => costs.onsiteTimeAmount),
    };
  }

  getSerialized() {
    return new ServiceSerialized(JSON.stringify(this));
  }
}
export class ServiceSerialized extends twinOf(() => Service) {}

const isOneOf = (status: ServiceStatus | null, statuses: readonly string[]) =>
  status !== null && statuses.includes(status);

const newestFirst = (one: ServiceStatusChange, other: ServiceStatusChange) =>
  Number(other.createdAt) - Number(one.createdAt);

/** Oldest first, then those without a date by their ids. */
const byCreation = (one: ServiceItem, other: ServiceItem) => {
  if (one.createdAt && other.createdAt) return one.createdAt.getTime() - other.createdAt.getTime();
  return Number(!one.createdAt) - Number(!other.createdAt) || toAmount(one.id) - toAmount(other.id);
};

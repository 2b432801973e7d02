import { formatDateDayHour } from '@/foundation/format/dates';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { notice } from '@/foundation/texts/notifications/notice';
import { MessageType } from '@/models/notifications/Message';
import type { KitchenTicket } from '@/models/orders/KitchenTicket';
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { fullNameOf } from '../../identity/people';
import { type Call, findsEntry, hasRight } from '../../rest/call';
import { clockOf } from '../../rest/clocks';
import { type Notice, notify, peopleOf, tell } from '../../rest/notices';
import { type OwnerPath, ownerFields, type Records, type Row } from '../../rest/records';
import { isPending } from './schedule';

type Fields = Record<string, any>;
const texts = textsOf(notice);

const customerOf = (records: Records, { customerId, requestCustomerId, requestUserId }: Fields): string | null =>
  records.get('customers', customerId ?? requestCustomerId)?.fullName ??
  fullNameOf(records.get('users', requestUserId));

/** On the clocks of the shop, wherever the cloud stands. */
function hourOf(records: Records, { id, reservationDate }: Fields) {
  return formatDateDayHour(clockOf(records, records.ownerOf(id)!).shown(reservationDate));
}

/** Who comes when for what. */
const describe = (records: Records, service: Fields) =>
  [
    hourOf(records, service),
    customerOf(records, service),
    ...(service.serviceItems ?? []).map(({ name }: Fields) => name),
  ]
    .filter(Boolean)
    .join(' · ');

const timeOf = ({ reservationDate }: Fields) => (reservationDate ? +new Date(reservationDate) : null);

const hoursOf = (records: Records, services: readonly Row[]) =>
  services.flatMap(one => (one.reservationDate ? [hourOf(records, one)] : []));

export type News = 'booked' | 'moved' | 'canceled' | 'given';

/** What its professional hears of an appointment. */
export const appointmentNotice = (records: Records, owner: OwnerPath, service: Row, news: News): Notice => ({
  type: MessageType.APPOINTMENT,
  entityId: service.id,
  businessId: ownerFields(owner).businessId,
  words: () => ({ title: texts[`notice_appointment_${news}`], content: describe(records, service) }),
});

/**
 * Tells the professional what others have done with an appointment, and a colleague who had it before that she is free.
 * Null stands for one that there was not before, or is no longer.
 */
export function tellProfessional(call: Call, owner: OwnerPath, before: Row | null, after: Row | null) {
  const say = (service: Row, news: News) =>
    tell(call, [service.professionalUserId ?? null], appointmentNotice(call.records, owner, service, news));
  const [was, is] = [before, after].map(one => (one && isPending(one) ? one : null));
  if (was && !is && (!after || after.status === 'canceled')) say(was, 'canceled');
  if (!is) return;
  if (was?.professionalUserId !== is.professionalUserId) {
    if (was) say(was, 'given');
    say(is, 'booked');
  } else if (timeOf(was!) !== timeOf(is)) say(is, 'moved');
}

/** Those who find the orders in their launcher, or only those among them who see everybody's. */
const whoSeesOrders = (records: Records, owner: OwnerPath, seeingAll = false) =>
  peopleOf(records, owner, member => {
    const caller = { user: { id: member.userId }, memberships: [member] };
    const isMeant = !seeingAll || hasRight(records, caller, owner, Permission.VIEW_ALL_ORDERS);
    return isMeant && findsEntry(records, caller, owner, Permission.LAUNCHER_ORDERS);
  });

/**
 * What a customer has ordered is for those who see orders. The professionals of its appointments have heard already, and
 * these are no matter of colleagues who see only their own.
 */
export function tellOfOrder(call: Call, owner: OwnerPath, order: Row, services: readonly Row[]) {
  const { records } = call;
  const told = services.map(({ professionalUserId }) => professionalUserId);
  const others = whoSeesOrders(records, owner, services.length > 0).filter(id => !told.includes(id));
  tell(call, others, orderNotice(records, owner, order, services));
}

/** Whoever is near looks at the terminal of the device and says what became of the card. */
export function tellOfUnclearCard(records: Records, order: Row, name: string) {
  const owner = records.ownerOf(order.id)!;
  notify(records, null, whoSeesOrders(records, owner), {
    type: MessageType.ORDER,
    entityId: order.id,
    businessId: ownerFields(owner).businessId,
    words: () => ({
      title: fillText(texts.notice_card_unclear, { sequence: order.sequence ?? order.id }),
      content: fillText(texts.notice_card_unclear_text, { name }),
    }),
  });
}

/** Whoever hears of it sees to it that the kitchen learns what its printer has not printed. */
export const unprintedNotice = (records: Records, order: Row, printer: string, ticket: KitchenTicket): Notice => ({
  type: MessageType.ORDER,
  entityId: order.id,
  businessId: ownerFields(records.ownerOf(order.id)!).businessId,
  words: () => ({
    title: fillText(texts.notice_ticket_returned, { sequence: order.sequence ?? order.id, name: printer }),
    content: ticket.lines.map(({ name, quantity }) => `${quantity} × ${name}`).join(', '),
  }),
});

/** The guest before a kiosk can do nothing about the printer of the kitchen. */
export const tellOfSilentPrinter = (records: Records, order: Row, ticket: KitchenTicket) =>
  notify(
    records,
    null,
    whoSeesOrders(records, records.ownerOf(order.id)!),
    unprintedNotice(records, order, records.get('printers', Number(ticket.printer))?.name ?? '', ticket),
  );

export function orderNotice(records: Records, owner: OwnerPath, order: Row, services: readonly Row[] = []): Notice {
  const lines: Fields[] = [...(order.products ?? []), ...services.flatMap(({ serviceItems }) => serviceItems)];
  return {
    type: MessageType.ORDER,
    entityId: order.id,
    businessId: ownerFields(owner).businessId,
    words: () => ({
      title: fillText(texts.notice_order, { sequence: order.sequence }),
      content: [...hoursOf(records, services), customerOf(records, order), lines.map(({ name }) => name).join(', ')]
        .filter(Boolean)
        .join(' · '),
    }),
  };
}

/** What a customer hears of her order when the shop has decided something about it. */
export function tellCustomer(call: Call, order: Row, news: 'accepted' | 'moved' | 'canceled' | 'missed') {
  const { records } = call;
  const business = records.get('businesses', order.businessId)?.name ?? fullNameOf(records.get('users', order.userId));
  const services = records.list('services', null, { orderId: order.id });
  const lines: Fields[] = [...services.flatMap(({ serviceItems }) => serviceItems), ...(order.products ?? [])];
  // Often nothing but the person has changed, such as when somebody is ill.
  const people = new Set(services.map(one => fullNameOf(records.get('users', one.professionalUserId))));
  tell(call, [order.requestUserId ?? null], {
    type: MessageType.ORDER,
    entityId: order.id,
    words: () => ({
      title: fillText(texts[`notice_request_${news}`], { business }),
      content: [...hoursOf(records, services), lines.map(({ name }) => name).join(', '), ...people]
        .filter(Boolean)
        .join(' · '),
    }),
  });
}

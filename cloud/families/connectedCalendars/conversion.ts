import type { Call } from '../../rest/call';
import type { Row } from '../../rest/records';

// An event of a calendar kept elsewhere that became an appointment here.

const eventOf = ({ records, caller, query }: Call) =>
  records.getOwn(`users/${caller.user.id}`, 'calendar-events', Number(query.get('calendarEventId')));

/** The order that was made of the event already, whoever asks for it again. */
export function orderOfEvent(call: Call): Row | null {
  const event = eventOf(call);
  const service = event?.isConverted ? call.records.get('services', event.serviceId) : null;
  return service && call.records.get('orders', service.orderId);
}

/** From now on the appointment takes the time, and the event no more. */
export function linkEvent(call: Call, { id: orderId }: Row) {
  const event = eventOf(call);
  const [service] = event ? call.records.list('services', null, { orderId }) : [];
  if (event && service) call.records.update(event, { serviceId: service.id, isConverted: true });
}

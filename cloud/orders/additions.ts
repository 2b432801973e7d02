import { type Call, missing } from '../rest/call';
import type { Row } from '../rest/records';
import { openOrderAsStaff } from './access';
import { servicesOf } from './refresh';
import { writeOrder } from './save';
import { serviceComposer } from './view';

type Fields = Record<string, any>;

/** Changes what an appointment consists of, and totals its order anew. */
function changeItems(call: Call, change: (items: Fields[]) => Fields[]): Row {
  const { records, params } = call;
  const id = Number(params.serviceId);
  const service = records.get('services', id);
  if (!service) throw missing();
  const access = openOrderAsStaff(call, service.orderId);
  const services = servicesOf(records, service.orderId).map(one =>
    one.id === id ? { ...one, serviceItems: change(one.serviceItems) } : one,
  );
  writeOrder(call, access, { ...access.order, services });
  return serviceComposer(records, access.owner)(records.get('services', id)!);
}

export const addServiceItem = (call: Call): Row => {
  const { records, body } = call;
  const item = records.get('items', Number(body.itemId));
  if (!item) throw missing();
  const { id: itemId, name, duration } = item;
  const added = Array.from({ length: Math.max(1, Number(body.quantity) || 1) }, () => ({
    itemId,
    name,
    duration,
    modifiersDetails: [],
    createdAt: new Date().toISOString(),
  }));
  return changeItems(call, items => [...items, ...added]);
};

export const removeServiceItem = (call: Call): Row =>
  changeItems(call, items => items.filter(one => one.id !== Number(call.query.get('serviceItemId'))));

import { formatOrderDisplayLabel } from '@/foundation/format/names';
import { texts } from '@/foundation/texts/Localization';
import type { OrderWorkstationTask } from '@/models/workstations/OrderWorkstationTask';

/** The car by what can be seen of it, where a plate is known; what it gets; and whose it is. */
export function describeWash(task: OrderWorkstationTask) {
  const { licensePlate, name, modifiersDetails, orderCustomerName, orderId, orderSequence } = task;
  const order = formatOrderDisplayLabel({ sequence: orderSequence, id: orderId });
  return {
    car: licensePlate?.replaceAll(' ', ' · ') || order,
    programme: [name ?? texts.word_undefined, ...(modifiersDetails ?? []).map(one => one.name)].join(' · '),
    details: [licensePlate && order, orderCustomerName].filter(Boolean) as string[],
  };
}

import { formatWorkstationTaskOrderLabel } from '@/foundation/format/names';
import { texts } from '@/foundation/texts/Localization';
import type { OrderWorkstationTask } from '@/models/workstations/OrderWorkstationTask';

/** The car by what can be seen of it, where a plate is known; what it gets; and whose it is. */
export function describeWash(task: OrderWorkstationTask) {
  const { licensePlate, name, modifiersDetails, orderCustomerName } = task;
  const order = formatWorkstationTaskOrderLabel(task as never);
  return {
    car: licensePlate?.replaceAll(' ', ' · ') || order,
    programme: [name ?? texts.word_undefined, ...(modifiersDetails ?? []).map(one => one.name)].join(' · '),
    details: [licensePlate && order, orderCustomerName].filter(Boolean) as string[],
  };
}

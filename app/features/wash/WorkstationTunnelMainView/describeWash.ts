import { formatOrderDisplayLabel } from '@/foundation/format/names';
import { textsOf } from '@/foundation/texts/Localization';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import type { OrderWorkstationTask } from '@/models/workstations/OrderWorkstationTask';

const texts = textsOf(orderRecords);

/** The car by what can be seen of it, where a plate is known; what it gets; and whose it is. */
export function describeWash(task: OrderWorkstationTask) {
  const { licensePlate, name, modifiersDetails, orderCustomerName, orderId, orderSequence } = task;
  const order = `${texts.order_number} ${formatOrderDisplayLabel({ sequence: orderSequence, id: orderId })}`;
  return {
    car: licensePlate?.replaceAll(' ', ' · ') || order,
    programme: [name ?? texts.word_undefined, ...(modifiersDetails ?? []).map(one => one.name)].join(' · '),
    details: [licensePlate && order, orderCustomerName].filter(Boolean) as string[],
  };
}

import { addMinutes } from 'date-fns/addMinutes';
import { ConnectionManager } from '@/api/ConnectionManager';
import { OrderStatesApi } from '@/api/orderStates';
import { error } from '@/foundation/logs/errors';
import { type Item, ItemType } from '@/models/catalog/Item';
import type { Service } from '@/models/orders/Service';

/** What the professional does next, before which an appointment must end. */
export class NextAppointment {
  private next: Service | null = null;

  /** Without an answer, the one that was known stays. */
  async load(userId: number | null | undefined) {
    try {
      const [next] = await ConnectionManager.getInstance(OrderStatesApi).retrieveUserProfessionalNextServices(userId);
      this.next = next ?? this.next;
    } catch (failure) {
      error('SearchItemSelectorComponent/loadNextService', failure);
    }
  }

  /** Whether the appointment, longer by this item, would run into it. */
  isReachedBy(service: Service | null | undefined, item: Item): boolean {
    const end = service?.getEndingDate();
    const start = this.next?.getBeginingDate();
    if (item.type !== ItemType.SERVICE || !end || !start || this.next?.id === service?.id) return false;
    return addMinutes(end, item.duration ?? 0) > start;
  }
}

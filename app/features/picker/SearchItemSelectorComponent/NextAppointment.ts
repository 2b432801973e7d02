import { addDays } from 'date-fns/addDays';
import { addMinutes } from 'date-fns/addMinutes';
import { ConnectionManager } from '@/api/ConnectionManager';
import { OrderStatesApi } from '@/api/orderStates';
import { error } from '@/foundation/logs/errors';
import { type Item, ItemType } from '@/models/catalog/Item';
import type { Service } from '@/models/orders/Service';

/** The visit itself, those that were called off, and the one that is looked for. */
const MOST = 20;

/** What the professional of an appointment does after it, before which it must end. */
export class NextAppointment {
  private next: Service | null = null;
  private asked: Service | null = null;

  async load(userId: number | null | undefined, visit: Service | null | undefined) {
    const start = visit?.getBeginingDate();
    this.next = null;
    this.asked = visit ?? null;
    if (!visit?.professionalUserId || !start) return;
    const { id, businessId, professionalUserId } = visit;
    try {
      const following = await ConnectionManager.getInstance(OrderStatesApi).retrieveUserProfessionalServices(
        userId ?? null,
        businessId,
        start,
        addDays(start, 1),
        0,
        MOST,
        false,
        professionalUserId,
        null,
        'asc',
      );
      if (this.asked === visit) this.next = following.find(one => one.id !== id && one.isPending()) ?? null;
    } catch (failure) {
      error('SearchItemSelectorComponent/loadNextService', failure);
    }
  }

  /** Whether the appointment, longer by this item, would run into it. */
  isReachedBy(visit: Service | null | undefined, item: Item): boolean {
    const end = visit?.getEndingDate();
    const start = this.next?.getBeginingDate();
    if (item.type !== ItemType.SERVICE || !end || !start) return false;
    return addMinutes(end, item.duration ?? 0) > start;
  }
}

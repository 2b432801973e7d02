import { addMinutes } from 'date-fns';
import { type Item, ItemType } from '@/models/Item';
import type { Service } from '@/models/Service';

/** Whether the appointment, longer by this item, would run into the professional's next one. */
export function wouldOverlap(item: Item, service: Service | null | undefined, next: Service | null): boolean {
  const end = service?.getEndingDate();
  const start = next?.getBeginingDate();
  if (item.type !== ItemType.SERVICE || !end || !start || next?.id === service?.id) return false;
  return addMinutes(end, item.duration ?? 0) > start;
}

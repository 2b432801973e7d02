import { Item } from '../catalog/Item';
import { OrderLine } from './OrderLine';

/** One catalog service performed within an appointment. */
export class ServiceItem extends OrderLine {
  static override nested = { item: () => Item };
  static override dates = ['createdAt'];

  createdAt: Date | null = null;
  /** What the professional takes for it, in minutes. */
  personalDuration: number | null = null;
  /** Minutes that must stay free when booked for the same day. */
  lastMinuteBuffer: number | null = null;

  override loadFromItem(item: Item) {
    this.personalDuration = item.duration;
    this.lastMinuteBuffer = item.lastMinuteBuffer;
    return super.loadFromItem(item);
  }
}

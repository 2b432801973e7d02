/*
 * Holds the terms under which one professional offers one item. An `Item` keeps a list of these,
 * finds the entry by `userId` and copies its terms onto itself. The amount, duration and buffer
 * getters only format what is stored here.
 */
import { getPrettyDuration } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import { User } from '../accounts/User';
import { Model, twinOf } from '../Model';
import type { Currency } from '../places/Currency';

/** One professional's own terms for an item. */
export class ItemAssignation extends Model {
  static override nested = { user: () => User };
  id: number | null = null;
  itemId: number | null = null;
  currency: Currency | null = null;
  userId: number | null = null;
  /**
   * `Item.loadAssignation` copies this over the item's own price even when it is null; only the
   * buffer falls back.
   */
  price: number | null = null;
  duration: number | null = null;
  /** Null: the item's own buffer applies. */
  lastMinuteBuffer: number | null = null;
  status: string | null = null;
  allowedServiceTypeLocal: boolean | null = null;
  allowedServiceTypeOnSite: boolean | null = null;
  createdAt: string | null = null;
  user: User | null = null;

  getSerialized() {
    return new ItemAssignationSerialized(JSON.stringify(this));
  }

  getAmount() {
    return formatAmount(this.currency, this.price);
  }

  getDuration() {
    return getPrettyDuration(this.duration);
  }

  /**
   * A null buffer is formatted as 0 here, because the item's own is not at hand.
   */
  getLastMinuteBuffer() {
    return getPrettyDuration(this.lastMinuteBuffer ?? 0);
  }
}
export class ItemAssignationSerialized extends twinOf(() => ItemAssignation) {}

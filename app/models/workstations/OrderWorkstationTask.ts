import { getDateFromFirestoreTimesTamp } from '@/foundation/format/readDate';
import { type Json, Model, type OneOf } from '../Model';
import type { OrderType } from '../orders/values';

export const OrderWorkstationTaskStatus = {
  PENDING: 'pending',
  PREPARING: 'preparing',
  COMPLETED: 'completed',
  CANCELED: 'canceled',
} as const;
export type OrderWorkstationTaskStatus = OneOf<typeof OrderWorkstationTaskStatus>;

export type TaskModifier = { name: string; quantity?: number | null } & Json;

/** One order line as a kitchen display, status board or wash tunnel works on it. */
export class OrderWorkstationTask extends Model {
  static override dates = [
    ...['startedAt', 'completedAt', 'cancelledAt', 'estimatedCompletionAt'],
    ...['createdAt', 'updatedAt'],
  ];
  /** A live document's id is a text. */
  id: number | string | null = null;
  orderId: number | null = null;
  orderProductId: number | null = null;
  serviceItemId: number | null = null;
  subscriptionSubscriberId: number | null = null;
  itemId: number | null = null;
  subscriptionId: number | null = null;
  tagId: number | null = null;
  workstationId: number | string | null = null;
  orderCustomerName: string | null = null;
  orderReference: string | null = null;
  orderSequence: number | string | null = null;
  orderType: OrderType | null = null;
  sourceEntity: string | null = null;
  /** Of the car, or several with a space between them. */
  licensePlate: string | null = null; // assumed
  name: string | null = null;
  modifiersDetails: TaskModifier[] | null = null;
  notes: string | null = null;
  itemNotes: string | null = null;
  quantity: number | null = null;
  status: OrderWorkstationTaskStatus | null = null;
  startedAt: Date | null = null;
  completedAt: Date | null = null;
  cancelledAt: Date | null = null;
  estimatedCompletionAt: Date | null = null;
  /** The line before its last change, so that a display can show what is new. */
  previousData: ({ quantity?: number | null; modifiersDetails?: TaskModifier[] | null } & Json) | null = null;
  marked: boolean | null = null;
  createdAt: Date | null = null;
  updatedAt: Date | null = null;

  protected override normalize() {
    this.createdAt = getDateFromFirestoreTimesTamp(this.createdAt);
    this.updatedAt = getDateFromFirestoreTimesTamp(this.updatedAt);
  }
}

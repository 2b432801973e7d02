import { Model, twinOf } from '../Model';
import type { Currency } from '../places/Currency';

/** A membership plan that a professional or a business sells. */
export class Subscription extends Model {
  id: number | null = null;
  name: string | null = null;
  description: string | null = null;
  price: number | null = null;
  currency: Currency | null = null;
  userId: number | null = null;
  businessId: number | null = null;

  getSerialized() {
    return new SubscriptionSerialized(JSON.stringify(this));
  }
}
export class SubscriptionSerialized extends twinOf(() => Subscription) {}

/*
 * Keeps a way of paying as a model with two date fields, and hands out a serialized twin built
 * from its JSON text, not from the instance itself.
 */
import { Model, twinOf } from '../Model';

/** A way of paying that the business defines itself. */
export class TransactionTenderTypeCustom extends Model {
  static override dates = ['createdAt', 'updatedAt'];
  id: number | null = null;
  userId: number | null = null;
  businessId: number | null = null;
  name: string | null = null;
  createdAt: Date | null = null;
  updatedAt: Date | null = null;

  getSerialized() {
    return new TransactionTenderTypeCustomSerialized(JSON.stringify(this));
  }
}
export class TransactionTenderTypeCustomSerialized extends twinOf(() => TransactionTenderTypeCustom) {}

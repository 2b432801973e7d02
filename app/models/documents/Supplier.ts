/*
 * Holds the record of somebody the business buys from, with each field null until it is filled.
 * Expense nests this class, so the supplier of a bill is read into it as well.
 */
import { Model, type OneOf } from '../Model';

export const SupplierType = { PERSON: 'person', BUSINESS: 'business' } as const;
export type SupplierType = OneOf<typeof SupplierType>;

/** Somebody the business buys from. */
export class Supplier extends Model {
  static override dates = ['createdAt', 'updatedAt'];
  id: number | null = null;
  ownerBusinessId: number | null = null;
  ownerUserId: number | null = null;
  name: string | null = null;
  type: SupplierType | null = null;
  taxId: string | null = null;
  email: string | null = null;
  phone: string | null = null;
  notes: string | null = null;
  createdAt: Date | null = null;
  updatedAt: Date | null = null;
}

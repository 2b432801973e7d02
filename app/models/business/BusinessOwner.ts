import { Model, twinOf } from '../Model';
import { Address } from '../places/Address';

/** A declared owner of a registered business; with `userId` when they use the platform themselves. */
export class BusinessOwner extends Model {
  static override nested = { address: () => Address };
  static override dates = ['createdAt'];

  id: number | null = null;
  businessId: number | null = null;
  firstName: string | null = null;
  lastName: string | null = null;
  email: string | null = null;
  ownership: number | string | null = null;
  userId: number | null = null;
  createdAt: Date | null = null;
  userRelationship: string | null = null;
  /** Banks ask where those live who own a large part. */
  address: Address | null = null;

  getFullName() {
    return [this.firstName, this.lastName].filter(Boolean).join(' ');
  }

  getSerialized() {
    return new BusinessOwnerSerialized(JSON.stringify(this));
  }
}
export class BusinessOwnerSerialized extends twinOf(() => BusinessOwner) {}

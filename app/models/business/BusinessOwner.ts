import { Model, twinOf } from '../Model';

/** A declared owner of a registered business; with `userId` when they use the platform themselves. */
export class BusinessOwner extends Model {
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

  getFullName() {
    return [this.firstName, this.lastName].filter(Boolean).join(' ');
  }

  getSerialized() {
    return new BusinessOwnerSerialized(JSON.stringify(this));
  }
}
export class BusinessOwnerSerialized extends twinOf(() => BusinessOwner) {}

/*
 * Describes a vehicle, gives the texts by which it is shown, and passes it on in serialized form.
 */
import { Model, twinOf } from '../Model';

/** A vehicle of a user or of a customer. */
export class UserVehicle extends Model {
  static override dates = ['createdAt'];

  id: number | null = null;
  userId: number | null = null;
  customerId: number | null = null;
  brand: string | null = null;
  model: string | null = null;
  licensePlate: string | null = null;
  color: string | null = null;
  year: number | null = null;
  createdAt: Date | null = null;

  /**
   * An instance comes back as it is, not copied, so changes to the result also reach the caller's
   * object.
   */
  static from(value?: object | null): UserVehicle | null {
    if (!value) return null;
    return value instanceof UserVehicle ? value : new UserVehicle().deserialize(value);
  }

  getDisplayTitle() {
    // Blank parts drop out before joining: no brand and the model ' Van ' give 'Van'. The plate
    // serves only when both are blank.
    const title = [this.brand, this.model]
      .map(part => (part ?? '').trim())
      .filter(Boolean)
      .join(' ');
    return title || (this.licensePlate ?? '').trim();
  }

  getDisplayYear() {
    return this.year === null ? '' : String(this.year);
  }

  getSerialized() {
    return new UserVehicleSerialized(JSON.stringify(this));
  }
}
export class UserVehicleSerialized extends twinOf(() => UserVehicle) {}

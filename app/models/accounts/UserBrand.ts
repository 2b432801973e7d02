/*
 * Holds the name, picture, address and service number of a professional's brand, which `User`
 * prefers to the person's own when it shows them.
 */
import { Model } from '../Model';
import { Address } from '../places/Address';
import { PhoneNumber } from '../places/PhoneNumber';

/** The brand under which an independent professional works. */
export class UserBrand extends Model {
  static override nested = { address: () => Address, customerServicePhoneNumber: () => PhoneNumber };
  static override dates = ['createdAt'];

  address: Address | null = null;
  customerServicePhoneNumber: PhoneNumber | null = null;
  id: number | null = null;
  userId: number | null = null;
  name: string | null = null;
  resourceUrl: string | null = null;
  createdAt: Date | null = null;

  getImage() {
    // Turns an empty text into null, so that `??` in `User.getDisplayImage` moves on.
    return this.resourceUrl || null;
  }
}

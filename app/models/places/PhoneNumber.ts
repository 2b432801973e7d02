import { Model } from '../Model';
import { Country } from './Country';

export class PhoneNumber extends Model {
  static override nested = { country: () => Country };

  id: number | null = null;
  /** The national number, digits only. */
  digits: string | null = null;
  country: Country | null = null;
  createdAt: string | null = null;

  getDigits() {
    return String(this.digits || '');
  }

  getCountry() {
    return this.country ?? new Country();
  }

  getFullPhoneNumber() {
    const { phoneCode } = this.getCountry();
    return phoneCode ? `+${phoneCode}${this.getDigits()}` : this.getDigits();
  }

  /** The same to be read: a country alone is no number. */
  getWritten() {
    return this.getDigits() && this.getFullPhoneNumber();
  }
}

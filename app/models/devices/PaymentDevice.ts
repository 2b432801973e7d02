import { Model } from '../Model';

/** A device that takes card payments for the tills of its business. */
export class PaymentDevice extends Model {
  id: number | null = null;
  name: string | null = null;
  status: string | null = null;
}

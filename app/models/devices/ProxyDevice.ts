import { Model } from '../Model';

/** A device with a printer that prints for the other devices of its business. */
export class ProxyDevice extends Model {
  id: number | null = null;
  name: string | null = null;
  status: string | null = null;
}

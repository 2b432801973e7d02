/*
 * Carries the record of a tunnel and hands it on as JSON text in its twin, a snapshot that later
 * changes miss.
 */
import { Model, twinOf } from '../Model';

/** A car-wash tunnel. */
export class Tunnel extends Model {
  id: number | null = null;
  userId: number | null = null;
  businessId: number | null = null;
  reference: string | null = null;
  name: string | null = null;
  createdAt: string | null = null;

  getSerialized() {
    return new TunnelSerialized(JSON.stringify(this));
  }
}
export class TunnelSerialized extends twinOf(() => Tunnel) {}

import { Model, twinOf } from '../Model';

/** An IP camera. It carries a password: never log it, and keep it in the secure store only. */
export class Camera extends Model {
  id: number | null = null;
  userId: number | null = null;
  businessId: number | null = null;
  name: string | null = null;
  ip: string | null = null;
  port: number | null = 80;
  username: string | null = null;
  password: string | null = null;
  channel: number | null = 101;
  createdAt: string | null = null;

  protected override normalize() {
    if (this.port !== null) this.port = Number(this.port);
    if (this.channel !== null) this.channel = Number(this.channel);
  }

  getSerialized() {
    return new CameraSerialized(JSON.stringify(this));
  }
}
export class CameraSerialized extends twinOf(() => Camera) {}

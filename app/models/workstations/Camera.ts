import { Model, twinOf } from '../Model';

/** An IP camera. Whoever manages devices gets it with its password: never log that, and keep it on no device. */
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
/** Where a camera has the picture of what stands before it. */
export const picturePath = ({ channel }: Pick<Camera, 'channel'>) => `/ISAPI/Streaming/channels/${channel}/picture`; // assumed

export class CameraSerialized extends twinOf(() => Camera) {}

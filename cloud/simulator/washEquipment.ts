import { withLockedPassword } from '../families/workstations/cameras';
import type { Tools } from '../rest/call';
import { CAMERA_LOGIN, SimulatedCamera } from './SimulatedCamera';
import { SimulatedTunnel } from './SimulatedTunnel';

/** What stands in the demo car wash. */
export class SimulatedWash {
  readonly tunnel = new SimulatedTunnel();
  readonly camera = new SimulatedCamera();

  /** Clouds that run side by side have equipment of their own, at the same addresses after each start. */
  async listen(cloudPort: number) {
    const first = cloudPort && 30_000 + (cloudPort % 1_000) * 2;
    await Promise.all([this.tunnel.listen(first), this.camera.listen(first && first + 1)]);
  }

  state() {
    return { tunnel: this.tunnel.state(), camera: this.camera.state() };
  }

  close() {
    this.tunnel.close();
    this.camera.close();
  }
}

/** Registers the equipment with the car washes of a new cloud. A port may have been taken by another program since. */
export function registerEquipment({ records, vault }: Tools, { camera }: SimulatedWash, isNew: boolean) {
  const [ip, port] = camera.state().reference.split(':');
  const place = { ip, port: Number(port) };
  for (const one of records.list('cameras', null, { ip })) records.update(one, place);
  if (!isNew) return;
  const createdAt = new Date().toISOString();
  for (const { id, businessCategory } of records.list('businesses', 'system')) {
    if (!businessCategory?.vehicleRequired) continue;
    const owner = `businesses/${id}` as const;
    const of = { businessId: id, createdAt };
    const entrance = { ...of, name: 'Entrance', ...place, ...CAMERA_LOGIN, channel: 101 };
    records.insert('cameras', owner, withLockedPassword(vault, entrance));
    records.insert('tunnels', owner, { ...of, name: 'Tunnel', reference: 'T1' });
  }
}

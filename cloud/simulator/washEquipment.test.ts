/*
 * Runs the application's tunnel and camera managers against the simulated wash over real TCP
 * connections on this machine. The socket layer is replaced by a thin one over Node's, so the
 * managers' own protocol code is what gets tested. All tests share one wash and one tunnel
 * manager; each test of the tunnel therefore configures the manager or passes the address itself.
 */
import { connect as mockConnect } from 'node:net';
import { CameraManager } from '@/features/wash/CameraManager';
import { CommandInDoubt, TunnelManager } from '@/features/wash/TunnelManager/TunnelManager';
import { Camera } from '@/models/workstations/Camera';
import { cars } from '@/platform/simulator/wash/equipment';
import type { Socket } from '@/platform/sockets/contract';
import { proveLogin } from '../families/workstations/cameraProof';
import { CAMERA_LOGIN } from './SimulatedCamera';
import { SimulatedWash } from './washEquipment';

// Jest lifts this call above the imports and lets its factory use outside variables only if their
// names begin with 'mock', hence the name of the imported connect.
jest.mock('@/platform/sockets', () => ({
  sockets: {
    connect: (host: string, port: number) =>
      new Promise((resolve, reject) => {
        const tcp = mockConnect({ host, port });
        const socket: Pick<Socket, 'write' | 'destroy' | 'on'> = {
          write: bytes => new Promise(sent => tcp.write(bytes, () => sent())),
          destroy: () => tcp.destroy(),
          on: (event: string, run: (value?: any) => void) => {
            tcp.on(event, run);
            return () => void tcp.off(event, run);
          },
        };
        // After the connection stands, a rejection has no effect, but the listener still keeps a
        // late error from being thrown as unhandled.
        tcp.on('connect', () => resolve(socket)).on('error', reject);
      }),
  },
}));

const wash = new SimulatedWash();
const { tunnel } = wash;
const manager = TunnelManager.getInstance();
let place: { host: string; port: number };

beforeAll(async () => {
  // Zero asks for free ports, so the real address must be read from the state afterwards.
  await wash.listen(0);
  const [host, port] = tunnel.state().reference.split(':');
  place = { host, port: Number(port) };
});
afterAll(() => wash.close());
// The mood outlives a test: the one about failures ends with the tunnel off.
beforeEach(() => tunnel.setMood('ready'));

const coils = async (address: number, quantity: number) =>
  (await manager.readCoils(place.host, place.port, address, quantity)).data.map(Number).join('');

test('a command switches its channels on and all others off, from the address of the first', async () => {
  manager.configure({ ...place, address: 100, channels: 10 });
  await manager.execute([2, 4]);
  // Of ten channels, 11 and 0 lie outside and must be dropped.
  await manager.execute([1, 3, 10, 11, 0]);
  // Reading starts one coil before the first channel: channels 1, 3 and 10 are coils 100, 102 and
  // 109, at positions 1, 3 and 10 of this text. Channel 2 from the command before is off again.
  expect(await coils(99, 12)).toBe('010100000010');
  expect(tunnel.state().washes.map(({ outputs }) => outputs)).toEqual([
    [1, 3, 10],
    [2, 4],
  ]);
  // The address of an earlier installation must not stay: wrong outputs would switch.
  manager.configure({ ...place, address: 0, channels: 4 });
  await manager.execute([4]);
  // Channel 4 now is coil 3. Coil 100 stays on from the earlier command, because the new range
  // does not reach it.
  expect([await coils(0, 5), await coils(100, 1)]).toEqual(['00010', '1']);
});

test('registers and single coils are written and read, and a controller tells of itself', async () => {
  const { host, port } = place;
  await manager.writeMultipleRegisters(host, port, 36, [7, 65_535]);
  await manager.writeSingleRegister(host, port, 38, 300);
  await manager.writeSingleCoil(host, port, 4001, true);
  // The last register was not written and reads 0.
  expect((await manager.readHoldingRegisters(host, port, 36, 4)).data).toEqual([7, 65_535, 300, 0]);
  expect((await manager.readDiscreteInputs(host, port, 0, 2)).data).toEqual([false, false]);
  expect(await coils(4001, 2)).toBe('10');
  await expect(manager.writeMultipleRegisters(host, port, 0, new Array(128).fill(0))).rejects.toThrow('so many');
  await manager.readAllInformation();
});

test('it is told apart whether a failed command may have started a wash', async () => {
  manager.configure(place);
  const fails = () =>
    manager.execute([1]).then(
      () => null,
      failure => [failure instanceof CommandInDoubt, failure.message],
    );
  await tunnel.setMood('refuses');
  expect(await fails()).toEqual([false, 'Modbus exception (6): Server Device Busy']);
  expect(await manager.testConnection()).toBe(false);
  await tunnel.setMood('mute');
  // Kept before the spy is set, or the replacement would call itself. Waiting is cut to a
  // twentieth.
  const later = setTimeout;
  const patience = jest.spyOn(globalThis, 'setTimeout').mockImplementation((run, wait = 0) => later(run, wait / 20));
  // The command went out and no answer came, so a wash may have begun. A refusal, a failed
  // connection or a missing address leaves no such doubt.
  expect(await fails()).toEqual([true, 'Modbus request timed out']);
  patience.mockRestore();
  await tunnel.setMood('off');
  expect(await fails()).toEqual([false, expect.stringContaining('ECONNREFUSED')]);
  manager.configure({});
  expect(await fails()).toEqual([false, 'The tunnel has no address yet']);
});

test('a camera shows what stands before it to whoever proves to know its password', async () => {
  const [ip, port] = wash.camera.state().reference.split(':');
  const camera = new Camera().deserialize({ ip, port });
  const prove = (login: typeof CAMERA_LOGIN) => async (_: Camera, challenge: string) =>
    proveLogin({ ...login, channel: 101 }, challenge);
  const { captureSnapshot } = CameraManager.getInstance();
  wash.camera.car = cars[0];
  const { uri, type } = await captureSnapshot(camera, prove(CAMERA_LOGIN));
  expect([type, atob(uri.split(',')[1])]).toEqual(['image/svg+xml', expect.stringContaining('TWK4821')]);
  await expect(captureSnapshot(camera, prove({ ...CAMERA_LOGIN, password: 'wrong' }))).rejects.toThrow('401');
});

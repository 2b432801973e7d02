/*
 * Plays the controller of a car wash over Modbus TCP. A write of several coils is kept as a wash,
 * newest first, and state reports the list. Connections arrive at a server of their own and are
 * then handed to the Modbus library, so that the mood at the moment of connecting decides how each
 * is treated.
 */
import { createServer, Server, type Socket } from 'node:net';
import { server as modbus } from 'jsmodbus';
import type { TunnelMood, WashEquipment } from '@/platform/simulator/wash/equipment';
import { listenNear } from './listenNear';

const KEPT = 20;
const BUSY = 6;

/** The controller of a wash tunnel: whatever its outputs are told begins with the next car. */
export class SimulatedTunnel {
  mood: TunnelMood = 'ready';
  private washes: WashEquipment['tunnel']['washes'] = [];
  private lastId = 0;
  private port = 0;
  private server: Server | null = null;
  /** Hands connections to the controller's memory; it listens nowhere itself. */
  private readonly lines = new Server();

  constructor() {
    const controller = new modbus.TCP(this.lines);
    controller.on('preWriteMultipleCoils', ({ body }) => {
      const asked = (body as unknown as { valuesAsArray: boolean[] }).valuesAsArray;
      // Outputs count from 1: coils [true, false, true] become [1, 3].
      const outputs = asked.flatMap((isOn, at) => (isOn ? [at + 1] : []));
      this.washes = [{ id: ++this.lastId, outputs }, ...this.washes.slice(0, KEPT - 1)];
    });
  }

  async listen(port: number) {
    this.server = createServer(socket => this.serve(socket));
    this.port = await listenNear(this.server, port);
  }

  private serve(socket: Socket) {
    socket.on('error', () => socket.destroy());
    // Answers with a Modbus exception: the transaction number is echoed, 3 is the length of what
    // follows, and the function code gets its high bit, so 0x0F comes back as 0x8F.
    if (this.mood === 'refuses')
      socket.on('data', ([high, low, , , , , unit, code]) =>
        socket.write(Buffer.from([high, low, 0, 0, 0, 3, unit, code | 0x80, BUSY])),
      );
    else {
      // Replies are swallowed but requests still reach the controller, so a wash is recorded
      // although the sender hears nothing.
      if (this.mood === 'mute') socket.write = () => true;
      this.lines.emit('connection', socket);
    }
  }

  async setMood(mood: TunnelMood) {
    this.mood = mood;
    // Closing stops new connections and leaves open ones alone. Any other mood listens again on
    // the port used before, if nothing is listening.
    if (mood === 'off') this.close();
    else if (!this.server) await this.listen(this.port);
  }

  state(): WashEquipment['tunnel'] {
    return { reference: `127.0.0.1:${this.port}`, mood: this.mood, washes: this.washes };
  }

  close() {
    this.server?.close();
    this.server = null;
  }
}

/*
 * Switches the channels of a tunnel controller and reads its state, one Modbus request per
 * connection. Public reads and writes build a request and pass through `ask`, which numbers it,
 * and `executeRequest`, which opens the socket, waits for a complete answer and closes again.
 * `configure` sets the address that commands, the connection test and the information log use; the
 * single reads and writes take theirs as arguments. Failures before the frame is sent are plain
 * errors, while a timeout or broken connection after it becomes `CommandInDoubt`, so a caller must
 * not simply repeat the command.
 */
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { NEW_TUNNEL, type TunnelSettings } from '@/models/workstations/Workstation';
import { sockets } from '@/platform/sockets';
import type { Socket } from '@/platform/sockets/contract';
import * as modbus from './modbus';

/**
 * Covers connecting, sending and the answer together.
 */
const ANSWER_MS = 5_000;

/** The command has left, and nobody knows what came of it: the tunnel may have started. */
export class CommandInDoubt extends Error {}

const log = (type: string, data: object) => opsLog(LogAction.HARDWARE, type, data);
const textOf = (failure: unknown) => (failure instanceof Error ? failure.message : String(failure));

/** What a controller tells of itself, for whoever has to find out why a tunnel stands still. */
const INFORMATION: [read: 'coils' | 'inputs' | 'holding' | 'input', address: number, quantity: number, name: string][] =
  [
    ['coils', 4001, 16, 'do_value'],
    ['coils', 7001, 16, 'n_ndo_pulse_status'],
    ['holding', 32, 1, 'n_ndo_value_all_channels'],
    ['inputs', 4096, 16, 'n_np2p_connect_status'],
    ['inputs', 4112, 16, 'n_np2p_output_safe_flag'],
    ['coils', 8000, 16, 'n_nclear_p2p_flag'],
    ['coils', 7500, 1, 'n_nclear_watch_dog_alarm'],
    ['holding', 36, 16, 'n_ndo_pulse_count'],
    ['holding', 52, 16, 'n_ndo_pulse_on_width'],
    ['holding', 68, 16, 'n_ndo_pulse_off_width'],
    ['input', 5000, 10, 'n_nmodel_name'],
    ['input', 5040, 30, 'n_ndevice_name'],
    ['input', 5020, 2, 'n_ndevice_up_time'],
    ['input', 5029, 2, 'n_nfirmware_version'],
    ['input', 5031, 2, 'n_nfirmware_date'],
    ['input', 5024, 3, 'n_nmac_address'],
    ['input', 5027, 2, 'n_nip_address'],
  ];

/** Switches the programmes of a wash tunnel through its controller, over Modbus TCP. Each request has its own connection. */
export class TunnelManager {
  private static instance: TunnelManager | null = null;
  static getInstance() {
    return (TunnelManager.instance ??= new TunnelManager());
  }

  private config = NEW_TUNNEL;
  /**
   * Shared by all requests of this instance, whatever host they go to.
   */
  private lastTransactionId = 0;

  /** What the settings leave open is as in a new installation, whatever was set before. */
  configure(settings: TunnelSettings) {
    // Only null and undefined count as left open: 0, false and an empty string are kept as given.
    const given = Object.entries(settings).filter(([, value]) => value !== null && value !== undefined);
    // Spread over `NEW_TUNNEL` and not over the present config, so nothing of an earlier tunnel
    // lingers. The result is a new object, which leaves the shared default unchanged.
    this.config = { ...NEW_TUNNEL, ...Object.fromEntries(given) };
  }

  // Commands -------------------------------------------------------------------------------------------------------------

  /** Fails with `CommandInDoubt` when the tunnel may have started all the same. */
  execute = (numbers: readonly number[]) => this.processTunnelCommand(numbers);

  /** The channels named are switched on, and all others off, in one write: number 1 is the first channel. */
  async processTunnelCommand(numbers: readonly number[]) {
    // Taken once at the start: a `configure` during the command does not change where it goes.
    const { host, port, address, channels } = this.config;
    log('tunnel_processing', {
      detail: `Processing command - coils to activate: ${numbers.join()}, channels: ${channels}`,
    });
    // With 4 channels, [1, 3] gives on, off, on, off. Numbers outside 1 to `channels` match
    // nothing, and an empty list switches everything off.
    const coils = Array.from({ length: channels }, (_, at) => numbers.includes(at + 1));
    log('tunnel_coils', { detail: `Coils array: ${coils.join()}` });
    try {
      await this.writeMultipleCoils(host, port, address, coils);
    } catch (failure) {
      log('tunnel_error', { detail: `Error executing command: ${textOf(failure)}` });
      // The same failure is passed on, not wrapped, so that callers can still tell
      // `CommandInDoubt` from the rest.
      throw failure;
    }
    log('tunnel_command', { message: 'Command executed successfully' });
    return true;
  }

  /**
   * Reads a single coil at the configured address and switches nothing. A failure becomes false
   * instead of being thrown.
   */
  async testConnection() {
    const { host, port, address } = this.config;
    try {
      await this.readCoils(host, port, address, 1);
    } catch (failure) {
      log('tunnel_connection', { detail: `Connection test failed: ${textOf(failure)}` });
      return false;
    }
    log('tunnel_connection', { message: 'Connection test successful' });
    return true;
  }

  /** Writes into the log what the controller tells of itself, up to the first thing that it does not know. */
  async readAllInformation() {
    const { host, port } = this.config;
    // These can be taken off the instance without losing `this`, because `readAs` returns arrow
    // functions.
    const reads = {
      coils: this.readCoils,
      inputs: this.readDiscreteInputs,
      holding: this.readHoldingRegisters,
      input: this.readInputRegisters,
    };
    try {
      // One read after the other, each on its own connection. The first that fails leaves the
      // loop, and since the failure is only logged, the caller never sees it.
      for (const [read, address, quantity, name] of INFORMATION)
        log(name, await reads[read](host, port, address, quantity));
    } catch (failure) {
      log('tunnel_error', { detail: `Error reading information: ${textOf(failure)}` });
    }
  }

  // Reads and writes -----------------------------------------------------------------------------------------------------

  private readAs =
    <Value>(code: number, read: (response: modbus.ModbusResponse, quantity: number) => Value[]) =>
    async (host: string, port: number, address: number, quantity: number) => ({
      data: read(await this.ask(host, port, modbus.readRequest(code, address, quantity)), quantity),
    });

  /**
   * Class fields are set in order, so `readAs` must stay above these four. The quantity goes to
   * the reader too: Modbus packs bits into whole bytes, so an answer for 1 coil still carries 8
   * bits.
   */
  readCoils = this.readAs(modbus.READ_COILS, modbus.readBits);
  readDiscreteInputs = this.readAs(modbus.READ_DISCRETE_INPUTS, modbus.readBits);
  readHoldingRegisters = this.readAs(modbus.READ_HOLDING_REGISTERS, modbus.readWords);
  readInputRegisters = this.readAs(modbus.READ_INPUT_REGISTERS, modbus.readWords);

  /**
   * True means only that `ask` did not throw; the content of the answer is not handed on.
   */
  private async write(host: string, port: number, request: readonly number[]) {
    await this.ask(host, port, request);
    return true;
  }

  writeSingleCoil = (host: string, port: number, address: number, isOn: boolean) =>
    this.write(host, port, modbus.coilRequest(address, isOn));
  writeSingleRegister = (host: string, port: number, address: number, value: number) =>
    this.write(host, port, modbus.registerRequest(address, value));
  /**
   * Being async, it turns a throw while the request is built into a rejection. The two single
   * writes above would throw at once.
   */
  writeMultipleRegisters = async (host: string, port: number, address: number, values: readonly number[]) =>
    this.write(host, port, modbus.registersRequest(address, values));

  async writeMultipleCoils(host: string, port: number, address: number, coils: readonly boolean[]) {
    await this.write(host, port, modbus.coilsRequest(address, coils));
    log('tunnel_wrote', { detail: `Wrote ${coils.length} coils starting at address ${address}` });
    return true;
  }

  // The connection -------------------------------------------------------------------------------------------------------

  private getNextTransactionId() {
    // Runs from 1 to 65535 and then begins at 1 again, since 65535 % 65535 + 1 = 1. It therefore
    // fits the two bytes that Modbus TCP has for it and is never 0.
    this.lastTransactionId = (this.lastTransactionId % 0xffff) + 1;
    return this.lastTransactionId;
  }

  /**
   * The number is drawn once and given both to the frame and to the parser, so that the answer can
   * be matched with its request.
   */
  private ask(host: string, port: number, request: readonly number[]) {
    const transactionId = this.getNextTransactionId();
    return this.executeRequest(host, port, modbus.frameOf(transactionId, request), transactionId);
  }

  private async executeRequest(host: string, port: number, frame: Uint8Array, transactionId: number) {
    // Checked before a socket is opened, hence a plain error: nothing was sent.
    if (!host) throw new Error('The tunnel has no address yet');
    let socket: Socket | undefined;
    // Kept outside the promise because it is parsed only after the socket is closed.
    let received = new Uint8Array();
    let hasLeft = false;
    let isOver = false;
    let timer: ReturnType<typeof setTimeout> | undefined;
    try {
      await new Promise<void>((resolve, reject) => {
        // Reads and writes share this path, so an interrupted read also ends in `CommandInDoubt`.
        // The promise settles once: whatever calls this later changes nothing.
        const fail = (message: string) => reject(hasLeft ? new CommandInDoubt(message) : new Error(message));
        timer = setTimeout(() => fail('Modbus request timed out'), ANSWER_MS);
        const talk = async (opened: Socket) => {
          // The connection may open after the time is up, when the cleanup below found no socket
          // to close. Without this line it would stay open, and the command would still go out
          // after the caller was told that it had failed.
          if (isOver) return opened.destroy();
          socket = opened;
          log('tunnel_connected', { message: 'Connected to Modbus device' });
          opened.on('data', bytes => {
            // TCP may deliver an answer in several pieces, so they are joined and tested for
            // completeness after each one.
            received = Uint8Array.from([...received, ...bytes]);
            if (modbus.isComplete(received)) resolve();
          });
          opened.on('error', failure => {
            log('tunnel_connection', { detail: `Connection error: ${failure.message}` });
            fail(failure.message);
          });
          // Counts as a failure only while the answer is incomplete; after `resolve` it merely
          // leaves a line in the log.
          opened.on('close', () => {
            log('tunnel_connection', { message: 'Connection closed' });
            fail('The tunnel has hung up');
          });
          // Set before the write and not after it: a write that fails halfway may already have
          // reached the controller.
          hasLeft = true;
          await opened.write(frame);
        };
        // The `catch` stands after `then(talk)`, so it also receives a failed write, which by then
        // counts as in doubt.
        sockets
          .connect(host, port)
          .then(talk)
          .catch(failure => {
            log('tunnel_connection', { detail: `Connection error: ${textOf(failure)}` });
            fail(textOf(failure));
          });
      });
    } finally {
      // Tells a `talk` that has yet to run that nobody is waiting any more.
      isOver = true;
      clearTimeout(timer);
      socket?.destroy();
    }
    // Reached only with a complete answer, as a failure has left through the `finally` above.
    return modbus.parseResponse(received, transactionId);
  }
}

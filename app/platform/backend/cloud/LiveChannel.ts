import type { HostedDocument, HostedFailure, Query } from '../contract';
import { failure } from '../failure';
import { inOrder } from '../order';
import { decode, encode } from '../values';

interface Listener {
  request: { path?: string; query?: Query };
  /** What was delivered last: of a query only changes come, and a new connection repeats all of it. */
  last?: any;
  deliver(answer: any): void;
  fail(error: HostedFailure): void;
}

/** A dead connection says nothing by itself, so the cloud is asked whether it is there. */
const PULSE_MS = 8_000;
const FIRST_RETRY_MS = 500;
const LONGEST_RETRY_MS = 3_000;

function withChanges(known: HostedDocument[], changed: HostedDocument[], gone: string[], query?: Query) {
  const all = new Map(known.map(document => [document.path, document]));
  for (const path of gone) all.delete(path);
  for (const document of changed) all.set(document.path, document);
  return inOrder([...all.values()], query?.orderBy);
}

/** One web socket for all listeners of the device; it comes back by itself and then asks for everything anew. */
export class LiveChannel {
  #listeners = new Map<number, Listener>();
  #socket: WebSocket | null = null;
  /** The cloud knows who this device is, so it may ask. */
  #isReady = false;
  #retry: ReturnType<typeof setTimeout> | null = null;
  #failures = 0;
  #nextId = 1;
  #pulse: ReturnType<typeof setInterval> | null = null;
  /** Something has come since the cloud was last asked. */
  #isAlive = false;
  #isConnected: boolean | null = null;
  #watchers = new Set<(isConnected: boolean) => void>();

  constructor(
    private readonly address: string,
    private readonly token: () => Promise<string | null>,
  ) {
    // Browsers know at once when their network goes and comes; elsewhere the pulse tells.
    globalThis.addEventListener?.('offline', () => this.#socket && this.#lose(this.#socket));
    globalThis.addEventListener?.('online', () => {
      if (!this.#retry) return;
      clearTimeout(this.#retry);
      this.#connect();
    });
  }

  listen(request: Listener['request'], deliver: Listener['deliver'], fail: Listener['fail']) {
    const id = this.#nextId++;
    this.#listeners.set(id, { request, deliver, fail });
    if (!this.#socket && !this.#retry) this.#connect();
    this.#send({ listen: id, request });
    return () => {
      if (!this.#listeners.delete(id)) return;
      if (this.#listeners.size) this.#send({ stop: id });
      else this.#close();
    };
  }

  /** Tells whether what listeners hold is current, at each change. */
  watch(tell: (isConnected: boolean) => void) {
    this.#watchers.add(tell);
    if (this.#isConnected !== null) tell(this.#isConnected);
    return () => void this.#watchers.delete(tell);
  }

  #connected(isConnected: boolean) {
    if (this.#isConnected === isConnected) return;
    this.#isConnected = isConnected;
    for (const tell of this.#watchers) tell(isConnected);
  }

  /** After a change of the signed-in user everything is asked for in the new name. */
  restart() {
    this.#close();
    if (this.#listeners.size) this.#connect();
  }

  #connect() {
    this.#retry = null;
    const socket = new WebSocket(`${this.address.replace(/^http/, 'ws')}/backend/live`);
    this.#socket = socket;
    socket.onopen = async () => {
      try {
        const token = await this.token();
        if (socket !== this.#socket) return;
        socket.send(encode({ token }));
        this.#isReady = true;
        for (const [id, { request }] of this.#listeners) this.#send({ listen: id, request });
      } catch {
        socket.close();
      }
    };
    socket.onmessage = ({ data }) => socket === this.#socket && this.#receive(String(data));
    socket.onclose = () => this.#lose(socket);
    this.#isAlive = true;
    this.#pulse = setInterval(() => {
      if (!this.#isAlive) return this.#lose(socket);
      this.#isAlive = false;
      this.#send({ pulse: true });
    }, PULSE_MS);
  }

  #lose(socket: WebSocket) {
    if (socket !== this.#socket) return;
    this.#close();
    this.#connected(false);
    const wait = Math.min(FIRST_RETRY_MS * 2 ** this.#failures++, LONGEST_RETRY_MS);
    this.#retry = setTimeout(() => this.#connect(), wait);
  }

  #close() {
    if (this.#retry) clearTimeout(this.#retry);
    this.#retry = null;
    if (this.#pulse) clearInterval(this.#pulse);
    this.#pulse = null;
    this.#isReady = false;
    const socket = this.#socket;
    this.#socket = null;
    socket?.close();
  }

  #send(message: unknown) {
    if (this.#isReady) this.#socket?.send(encode(message));
  }

  #receive(text: string) {
    this.#failures = 0;
    this.#isAlive = true;
    this.#connected(true);
    const { id, answer, changed, gone, error } = decode(text);
    const listener = this.#listeners.get(id);
    if (!listener) return;
    if (error) {
      this.#listeners.delete(id);
      if (!this.#listeners.size) this.#close();
      return listener.fail(failure(error));
    }
    if (!changed && encode(answer) === encode(listener.last)) return;
    listener.last = changed ? withChanges(listener.last, changed, gone, listener.request.query) : answer;
    listener.deliver(listener.last);
  }
}

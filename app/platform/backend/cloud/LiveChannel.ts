import type { HostedFailure } from '../contract';
import { decode, encode } from '../values';
import { failure } from './request';

interface Listener {
  request: unknown;
  /** The last answer as it came, since a new connection repeats it. */
  last: string;
  deliver(answer: any): void;
  fail(error: HostedFailure): void;
}

const FIRST_RETRY_MS = 500;
const LONGEST_RETRY_MS = 10_000;

/** One web socket for all listeners of the device; it comes back by itself and then asks for everything anew. */
export class LiveChannel {
  #listeners = new Map<number, Listener>();
  #socket: WebSocket | null = null;
  /** The cloud knows who this device is, so it may ask. */
  #isReady = false;
  #retry: ReturnType<typeof setTimeout> | null = null;
  #failures = 0;
  #nextId = 1;

  constructor(
    private readonly address: string,
    private readonly token: () => Promise<string | null>,
  ) {}

  listen(request: unknown, deliver: Listener['deliver'], fail: Listener['fail']) {
    const id = this.#nextId++;
    this.#listeners.set(id, { request, last: '', deliver, fail });
    if (!this.#socket && !this.#retry) this.#connect();
    this.#send({ listen: id, request });
    return () => {
      if (!this.#listeners.delete(id)) return;
      if (this.#listeners.size) this.#send({ stop: id });
      else this.#close();
    };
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
    socket.onclose = () => {
      if (socket !== this.#socket) return;
      this.#close();
      const wait = Math.min(FIRST_RETRY_MS * 2 ** this.#failures++, LONGEST_RETRY_MS);
      this.#retry = setTimeout(() => this.#connect(), wait);
    };
  }

  #close() {
    if (this.#retry) clearTimeout(this.#retry);
    this.#retry = null;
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
    const { id, answer, error } = decode(text);
    const listener = this.#listeners.get(id);
    if (!listener || listener.last === text) return;
    listener.last = text;
    if (!error) return listener.deliver(answer);
    this.#listeners.delete(id);
    if (!this.#listeners.size) this.#close();
    listener.fail(failure(error));
  }
}

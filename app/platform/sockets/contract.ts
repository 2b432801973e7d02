/** A TCP connection: to a printer, a customer display, a controller. Every `on` returns a function that ends it. */
export interface Socket {
  /** Resolves when the bytes have been handed to the network; bytes leave in the order of the calls. */
  write(bytes: Uint8Array): Promise<void>;
  setNoDelay(on: boolean): void;
  /** Says that nothing more will be written; the other side may still answer, and then closes. */
  end(): void;
  /** Closes the connection; `close` follows. */
  destroy(): void;
  on(event: 'data', run: (bytes: Uint8Array) => void): () => void;
  /** `close` follows. */
  on(event: 'error', run: (error: Error) => void): () => void;
  on(event: 'close', run: () => void): () => void;
}

export interface SocketServer {
  on(event: 'connection', run: (socket: Socket) => void): () => void;
  on(event: 'error', run: (error: Error) => void): () => void;
  /** Stops listening; open connections stay. */
  close(): Promise<void>;
}

export interface Sockets {
  /** Whether this device reaches others at all. A page does by the local cloud alone, and not from another server. */
  reachesOthers(): Promise<boolean>;
  connect(host: string, port: number): Promise<Socket>;
  /** Rejects with a message that contains `EADDRINUSE` when the port is taken. */
  listen(port: number): Promise<SocketServer>;
}

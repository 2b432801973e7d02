/**
 * Readers that are cabled to the device or near it. They read a card and say what it answered; a service far away charges
 * it. Requests and answers are JSON text.
 */
export interface MagtekModule {
  getDevices(request: string): Promise<string>;
  connect(reader: string): Promise<string>;
  disconnect?(): Promise<void>;
  getConnectionState?(): Promise<string>;
  sale(request: string): Promise<string>;
  cancelTransaction(request: string): Promise<void>;
  /** The reader passes for a card itself, and phones held to it read the text. */
  startCardEmulation?(request: string): Promise<string>;
  /** What the reader reports by itself. */
  onEvent(run: (event: { payload?: string }) => void): { remove(): void };
}

export interface CardReaderHardware {
  /** Null where the device or its build has none. */
  magtekModule(): MagtekModule | null;
}

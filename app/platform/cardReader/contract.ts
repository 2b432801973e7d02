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

/** Phones that take contactless cards themselves, for an account at a processor. The phone shows that, with a way to stop. */
export interface TapToPayModule {
  /**
   * `request` has the `token` that the processor gave for this terminal, `amount`, `currency` and `reference`. Null where
   * the phone does not know whether the card was charged; a failure means that no card was asked for.
   */
  sale(request: string): Promise<string | null>;
}

export interface CardReaderHardware {
  /** Null where the device or its build has none. */
  magtekModule(): MagtekModule | null;
  tapToPayModule(): TapToPayModule | null;
}

/** Why the system ended the previous run of the application. */
export interface ExitReason {
  reasonName: string;
  importance?: number;
  status?: number;
  timestamp?: number;
  description?: string | null;
  trace?: string | null;
}

/** The native half of the Android build: passes its log lines on and knows how the previous run ended. */
export interface DebugModule {
  start?(): void;
  stop?(): void;
  getLastExitReason?(): Promise<ExitReason | null>;
  /** Calls the listener with a text or a record for each line, until the returned function is called. */
  listen(listener: (message: unknown) => void): () => void;
}

export interface Position {
  latitude: number;
  longitude: number;
  accuracy: number | null;
}

export interface LocationService {
  /** Where the device is; null when it cannot or may not say so within a few seconds. */
  current(): Promise<Position | null>;
  /** Tells each new position until the returned function is called; never, if the device may not say. */
  watch(onChange: (position: Position) => void): () => void;
}

/** Nobody waits longer for a position: some devices never answer. */
export const LONGEST_MS = 5000;

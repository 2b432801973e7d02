/** A code scanner that is part of the device or connected to it. */
export interface Scanner {
  /** Starts to hear it; the returned function ends that. */
  listen(listener: ScannerListener): () => void;
}

export interface ScannerListener {
  onCode(code: string): void;
  /** Whether anybody waits for a code now. What nobody waits for stays in the text field that it was read into. */
  isWanted(): boolean;
}

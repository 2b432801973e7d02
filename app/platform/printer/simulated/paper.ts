/** How a simulated printer behaves from now on; `busy` passes by itself. */
export type PrinterMood = 'ready' | 'slow' | 'busy' | 'no-paper' | 'off' | 'holds-line';

export interface PrintedDocument {
  id: number;
  at: string;
  /** Base64 of what came in: bytes, or the JSON of rows. */
  data: string;
}

export interface SimulatedPrinterState {
  name: string;
  /** Where it is reached on the network; null for the one inside the device. */
  reference: string | null;
  /** Characters in a line. */
  size: number;
  mood: PrinterMood;
  /** Taken in and not printed for want of paper. */
  waiting: number;
  /** Newest first. */
  documents: PrintedDocument[];
}

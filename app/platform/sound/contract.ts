/** A few notes, one after another; 0 is a rest. */
export interface Tune {
  /** In hertz. */
  notes: readonly number[];
  /** Of each note, in milliseconds. */
  length: number;
}

export interface SoundPlayer {
  play(tune: Tune): void;
  /** Browsers stay silent until somebody touches the page. */
  isMuted(): boolean;
  /** Call it from a touch. */
  unmute(): Promise<void>;
}

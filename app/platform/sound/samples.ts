import type { Tune } from './contract';

export const SAMPLE_RATE = 22_050;
/** How long a note swells and fades, so that it does not click. */
const EDGE_MS = 8;

/** The tune as the positions of a loudspeaker, from -1 to 1. */
export function samplesOf({ notes, length }: Tune): Float32Array<ArrayBuffer> {
  const perNote = Math.round((length / 1000) * SAMPLE_RATE);
  const edge = (EDGE_MS / 1000) * SAMPLE_RATE;
  return Float32Array.from({ length: notes.length * perNote }, (_, at) => {
    const place = at % perNote;
    const swell = Math.min(1, place / edge, (perNote - place) / edge);
    return 0.6 * swell * Math.sin((2 * Math.PI * notes[Math.floor(at / perNote)] * place) / SAMPLE_RATE);
  });
}

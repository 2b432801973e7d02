/** What a trade sells, as its catalog begins. */
export interface Shelf {
  names: [en: string, es: string];
  /** Hexadecimal, without the "#". */
  color: string;
  services: Offer[];
  /** Whether all of it washes cars. */
  isWash?: boolean;
}

export interface Offer {
  sign: string;
  names: [en: string, es: string];
  /** Minutes; products take none. */
  minutes: number | null;
  /** What it costs beside the service that most people come for. */
  factor: number;
}

/** A line for each: its sign, names in both languages, minutes or a dash, and the factor. */
export const shelf = (names: Shelf['names'], color: string, lines: string): Shelf => ({
  names,
  color,
  services: lines
    .trim()
    .split('\n')
    .map(line => {
      const [sign, en, es, minutes, factor] = line.split('|').map(cell => cell.trim());
      return { sign, names: [en, es], minutes: minutes === '-' ? null : Number(minutes), factor: Number(factor) };
    }),
});

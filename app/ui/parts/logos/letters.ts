/**
 * Builds the path of a word by setting single-stroke letters side by side. Each table entry gives
 * a letter's width, its path from a left edge, and a top or bottom where it leaves the usual 14 to
 * 34; writeWord adds up the widths and gathers the outermost edges.
 */
interface Letter {
  width: number;
  top?: number;
  bottom?: number;
  path: (x: number) => string;
}

/**
 * A full circle in relative steps that starts and ends at its rightmost point, so the path must
 * first move to x + 20, 24.
 */
const BOWL = 'a10 10 0 1 1 -20 0 a10 10 0 1 1 20 0';

/** The letters of the logos as single strokes. Short ones stand between 14 and 34. */
const letters: Record<string, Letter> = {
  a: { width: 20, path: x => `M${x + 20} 24 ${BOWL} M${x + 20} 14 V34` },
  b: { width: 20, top: 2, path: x => `M${x + 20} 24 ${BOWL} M${x} 2 V34` },
  d: { width: 20, top: 2, path: x => `M${x + 20} 24 ${BOWL} M${x + 20} 2 V34` },
  e: { width: 20, path: x => `M${x} 24 H${x + 20} A10 10 0 1 0 ${x + 17} 31` },
  l: { width: 0, top: 2, path: x => `M${x} 2 V34` },
  m: { width: 28, path: x => `M${x} 14 V34 M${x} 21 a7 7 0 0 1 14 0 V34 M${x + 14} 21 a7 7 0 0 1 14 0 V34` },
  n: { width: 18, path: x => `M${x} 14 V34 M${x} 23 a9 9 0 0 1 18 0 V34` },
  o: { width: 20, path: x => `M${x + 20} 24 ${BOWL}` },
  p: { width: 20, bottom: 44, path: x => `M${x + 20} 24 ${BOWL} M${x} 14 V44` },
  r: { width: 9, path: x => `M${x} 14 V34 M${x} 24 a10 10 0 0 1 9 -10` },
  t: { width: 13, top: 5, path: x => `M${x + 5} 5 V26 a8 8 0 0 0 8 8 M${x} 14 H${x + 13}` },
};

export const GAP = 9;

/** The strokes of a word that starts at `x`, and the room they take. */
export const writeWord = (word: string, x = 0) => {
  // A character without an entry in the table, capitals included, makes the next step throw.
  const drawn = [...word].map(letter => letters[letter]);
  let end = x;
  const strokes = drawn.map(({ width, path }) => {
    const stroke = path(end);
    end += width + GAP;
    return stroke;
  });
  // The gap after the last letter is taken off again: "el" from 0 puts the l at 29 and ends at 29.
  // An empty word gives x - GAP, Infinity and -Infinity, which leaves the initial's own extent in
  // Logo for a one-letter name.
  return {
    path: strokes.join(' '),
    end: end - GAP,
    top: Math.min(...drawn.map(({ top = 14 }) => top)),
    bottom: Math.max(...drawn.map(({ bottom = 34 }) => bottom)),
  };
};

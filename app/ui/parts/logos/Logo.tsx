/*
 * Turns a name into stroke data with writeWord, fits a view box around it and hands both to
 * Drawing, which paints them. The proportions of the given size pick one of two layouts.
 */
import { Drawing } from './Drawing';
import { GAP, writeWord } from './letters';

interface LogoProps {
  width: number;
  height: number;
  name: string;
  brand: string;
  ink: string;
}

/**
 * Half the pen's width: a stroke reaches this far beyond its path, so the view box is widened by
 * it on each side.
 */
const EDGE = 5.5 / 2;
const pen = { strokeWidth: 2 * EDGE, strokeLinecap: 'round', strokeLinejoin: 'round', fill: 'none' } as const;

export interface DrawingProps {
  width: number;
  height: number;
  viewBox: string;
  label: string;
  tile?: { width: number; height: number; rx: number; fill: string };
  lines: (typeof pen & { d: string; stroke: string; transform?: string })[];
}

/** The name in a wide place, its first letter in the brand's colour; that letter alone, on a tile, in a square one. */
export const Logo = ({ width, height, name, brand, ink }: LogoProps) => {
  // The name needs at least one letter, or this throws.
  const label = name[0].toUpperCase() + name.slice(1);
  const initial = writeWord(name[0]);
  // 100 by 60 gets the tile, 120 by 60 the whole name.
  if (width < height * 2) {
    // Centres the letter in the tile: a "t" ends at 13 and stands between 5 and 34, so it moves by
    // 29.5 and 16.5.
    const transform = `translate(${36 - initial.end / 2} ${36 - (initial.top + initial.bottom) / 2})`;
    return (
      <Drawing
        {...{ width, height, label }}
        viewBox="0 0 72 72"
        tile={{ width: 72, height: 72, rx: 20, fill: brand }}
        lines={[{ ...pen, d: initial.path, strokeWidth: 6.5, stroke: '#ffffff', transform }]}
      />
    );
  }
  const rest = writeWord(name.slice(1), initial.end + GAP);
  const top = Math.min(initial.top, rest.top) - EDGE;
  const bottom = Math.max(initial.bottom, rest.bottom) + EDGE;
  return (
    <Drawing
      {...{ width, height, label }}
      viewBox={`${-EDGE} ${top} ${rest.end + 2 * EDGE} ${bottom - top}`}
      lines={[
        { ...pen, d: initial.path, stroke: brand },
        { ...pen, d: rest.path, stroke: ink },
      ]}
    />
  );
};

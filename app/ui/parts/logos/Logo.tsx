import Svg, { Path, Rect } from 'react-native-svg';
import { GAP, writeWord } from './letters';

interface LogoProps {
  width: number;
  height: number;
  name: string;
  brand: string;
  ink: string;
}

const pen = { strokeWidth: 5.5, strokeLinecap: 'round', strokeLinejoin: 'round', fill: 'none' } as const;
const EDGE = pen.strokeWidth / 2;

/** The name in a wide place, its first letter in the brand's colour; that letter alone, on a tile, in a square one. */
export const Logo = ({ width, height, name, brand, ink }: LogoProps) => {
  const label = name[0].toUpperCase() + name.slice(1);
  const initial = writeWord(name[0]);
  if (width < height * 2) {
    const shift = `translate(${36 - initial.end / 2} ${36 - (initial.top + initial.bottom) / 2})`;
    return (
      <Svg width={width} height={height} viewBox="0 0 72 72" role="img" aria-label={label}>
        <Rect width={72} height={72} rx={20} fill={brand} />
        <Path d={initial.path} {...pen} strokeWidth={6.5} stroke="#ffffff" transform={shift} />
      </Svg>
    );
  }
  const rest = writeWord(name.slice(1), initial.end + GAP);
  const top = Math.min(initial.top, rest.top) - EDGE;
  const bottom = Math.max(initial.bottom, rest.bottom) + EDGE;
  const viewBox = `${-EDGE} ${top} ${rest.end + 2 * EDGE} ${bottom - top}`;
  return (
    <Svg width={width} height={height} viewBox={viewBox} role="img" aria-label={label}>
      <Path d={initial.path} {...pen} stroke={brand} />
      <Path d={rest.path} {...pen} stroke={ink} />
    </Svg>
  );
};

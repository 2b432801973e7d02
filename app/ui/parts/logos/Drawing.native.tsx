/*
 * Paints a logo's optional tile and then its lines over it, through react-native-svg.
 */
import Svg, { Path, Rect } from 'react-native-svg';
import type { DrawingProps } from './Logo';

export const Drawing = ({ label, tile, lines, ...place }: DrawingProps) => (
  <Svg {...place} role="img" aria-label={label}>
    {tile && <Rect {...tile} />}
    {lines.map(line => (
      <Path key={line.d} {...line} />
    ))}
  </Svg>
);

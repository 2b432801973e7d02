import type { DrawingProps } from './Logo';

/** The browser draws it itself: the first picture needs no library for that. */
export const Drawing = ({ label, tile, lines, ...place }: DrawingProps) => (
  <svg {...place} role="img" aria-label={label}>
    {tile && <rect {...tile} />}
    {lines.map(line => (
      <path key={line.d} {...line} />
    ))}
  </svg>
);

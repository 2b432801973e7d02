/**
 * Turns path strings into an SVG document no larger than the drawing needs. The points found in
 * the strokes give the outermost x and y, and each pair is then moved so that the drawing begins
 * at the margin. `clamp` keeps a value within its bounds, for callers that record points.
 */
export const clamp = (value: number, min: number, max: number) => Math.max(min, Math.min(value, max));

const MARGIN = 16;
/**
 * Finds `M` or `L` with one comma-separated pair. Other commands are not matched and stay
 * unchanged in the output.
 */
const POINT = /([ML])\s*(-?\d+(?:\.\d+)?)\s*,\s*(-?\d+(?:\.\d+)?)/gi;

/** A drawing of its own, cut to the strokes with a margin around them. Without a point it keeps the size of the area. */
export function buildCroppedSignatureSvg(
  strokes: readonly string[],
  strokeColor: string,
  width: number,
  height: number,
): string {
  const points = strokes.flatMap(stroke => [...stroke.matchAll(POINT)].map(([, , x, y]) => [Number(x), Number(y)]));
  let size = { width, height };
  let paths = strokes;
  if (points.length) {
    const span = (axis: 0 | 1) => {
      const places = points.map(point => point[axis]);
      return places.reduce(
        ([least, most], place) => [Math.min(least, place), Math.max(most, place)],
        [places[0], places[0]],
      );
    };
    const [[left, right], [top, bottom]] = [span(0), span(1)];
    // Rounded up so that a fraction is not cut off. A single dot still gets 0 + 2 * 16 = 32.
    const extent = (from: number, to: number) => Math.max(1, Math.ceil(to - from + 2 * MARGIN));
    size = { width: extent(left, right), height: extent(top, bottom) };
    // The smallest value lands on 16.0; with a start of 10, 12.5 becomes 18.5.
    const place = (text: string, start: number) => (Number(text) - start + MARGIN).toFixed(1);
    paths = strokes.map(stroke =>
      stroke.replace(POINT, (_, command, x, y) => `${command}${place(x, left)},${place(y, top)}`),
    );
  }
  const look = `stroke="${strokeColor}" stroke-width="3" fill="none" stroke-linecap="round" stroke-linejoin="round"`;
  return [
    '<?xml version="1.0" encoding="UTF-8"?>',
    `<svg width="${size.width}" height="${size.height}" viewBox="0 0 ${size.width} ${size.height}" xmlns="http://www.w3.org/2000/svg">`,
    ...paths.map(path => `<path d="${path}" ${look}/>`),
    '</svg>',
  ].join('');
}

/*
 * Checks the cropping on a 300 by 200 area by reading size and paths back from the SVG text.
 */
import { buildCroppedSignatureSvg } from './signatureSvg';

const drawn = (...strokes: string[]) => {
  const svg = buildCroppedSignatureSvg(strokes, '#000', 300, 200);
  // The `\1 \2` makes the match fail unless the viewBox repeats the width and height.
  const size = /^<\?xml version="1.0" encoding="UTF-8"\?><svg width="(\d+)" height="(\d+)" viewBox="0 0 \1 \2" /.exec(
    svg,
  );
  return [size?.slice(1).map(Number), ...[...svg.matchAll(/<path d="([^"]*)"/g)].map(([, path]) => path)];
};

// First case: x runs from 10 to 30, so 20 + 2 * 16 = 52.
test.each([
  [['M 10,20 L30,40', 'M12.5,22L14,25'], [52, 52], 'M16.0,16.0 L36.0,36.0', 'M18.5,18.0L20.0,21.0'],
  [['M7,7'], [32, 32], 'M16.0,16.0'],
  [['M-5,-2.5L5,7.5'], [42, 42], 'M16.0,16.0L26.0,26.0'],
  [['C1 2 3 4'], [300, 200], 'C1 2 3 4'],
])('cuts %j to its own size', (strokes, ...expected) => {
  expect(drawn(...strokes)).toEqual(expected);
});

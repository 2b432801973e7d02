/*
 * Checks with worked numbers how a placing is held within its limits and which part of the picture
 * is then cut out.
 */
import { cutOf, hold } from './cropping';

const photo = { width: 4000, height: 3000 };
const square = { width: 300, height: 300 };
const target = { width: 1280, height: 1280 };
/**
 * A scale of 0 lies below every limit, so hold raises it to the farthest one.
 */
const anywhere = { scale: 0, x: 0, y: 0 };

test('a photo fills its frame, however far it is pushed away', () => {
  // The width would fit at 0.075 and the height at 0.1; the larger wins. The photo is then 400
  // wide, leaving 50 on each side.
  const pushed = hold(photo, square, false, { scale: 0.01, x: 9_000, y: -500 });
  expect(pushed).toMatchObject({ scale: 0.1, x: 50 });
  // Pushed to the right, its left edge shows.
  const { crop, resize } = cutOf(photo, square, pushed, target);
  expect(crop).toEqual({ originX: 0, originY: 0, width: 3000, height: 3000 });
  expect(resize).toEqual(target);
});

test('a wide logo stays whole, and is not blown up', () => {
  const logo = { width: 900, height: 150 };
  const frame = { width: 320, height: 160 };
  const cut = cutOf(logo, frame, hold(logo, frame, true, anywhere), { width: 1280, height: 640 });
  expect(cut).toEqual({ crop: { originX: 0, originY: 0, ...logo }, resize: logo });
});

test('what was enlarged and moved is cut where the frame shows it', () => {
  // The frame sees 300 / 0.2 = 1500 dots; originX is 1250 + 500, originY 750 - 300.
  const near = hold(photo, square, false, { scale: 0.2, x: -100, y: 60 });
  expect(cutOf(photo, square, near, target)).toEqual({
    crop: { originX: 1750, originY: 450, width: 1500, height: 1500 },
    resize: target,
  });
});

/*
 * Checks the arithmetic of sheet heights in a window mocked as 800 high, from snap points lifted
 * above the bottom bar to the place where a released sheet rests.
 */
import { Dimensions } from 'react-native';
import { keepSafeArea, withBottomSafeAreaSnapPoints } from './safeArea';
import { placeAt, restAfter, snapHeights } from './snapHeights';

const inset = (bottom: number) => keepSafeArea({ top: 0, right: 0, bottom, left: 0 });
beforeEach(() => jest.spyOn(Dimensions, 'get').mockReturnValue({ width: 400, height: 800, scale: 1, fontScale: 1 }));
// The insets live in a variable of their module, so a bar left by one case would lift the points
// of the next.
afterEach(() => inset(0));

it.each([
  [400, 424],
  ['80%', 664],
  ['12.5%', 124],
  ['100%', '100%'],
  ['150%', '150%'],
  ['half%', 'half%'],
  ['50', '50'],
])('lifts %s above a bar of 24', (point, lifted) => {
  inset(24);
  expect(withBottomSafeAreaSnapPoints([point])).toEqual([lifted]);
});

it('leaves the points alone where there is no bar', () => {
  const points = [400, '80%'];
  expect(withBottomSafeAreaSnapPoints(points)).toBe(points);
});

it('never lets a sheet grow past the room that the status bar and the keyboard leave', () => {
  expect(snapHeights([300, '100%'], 800, 460)).toEqual([300, 460]);
  expect(snapHeights([720], 800, 460)).toEqual([460]);
});

it('counts its place in snap points, also between them', () => {
  // 150 is halfway up to 300, hence -0.5; 700 is above the highest point and stays at 1.
  expect([0, 150, 300, 450, 600, 700].map(shown => placeAt([300, 600], shown))).toEqual([-1, -0.5, 0, 0.5, 1, 1]);
});

it.each([
  ['back to where it was', 290, 0, true, 0],
  ['up to the next height', 480, 0, true, 1],
  ['closed when dragged low', 120, 0, true, -1],
  ['closed by a flick', 280, 0.8, true, -1],
  ['open when it may not be dragged away', 20, 2, false, 0],
])('comes to rest %s', (_, shown, velocity, closes, rest) => {
  // The velocity counts 250 times: 280 - 0.8 * 250 = 80 is nearer to 0 than to 300, which closes
  // the sheet.
  expect(restAfter([300, 600], shown, velocity, closes)).toBe(rest);
});

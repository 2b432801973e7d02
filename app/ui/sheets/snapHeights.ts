import { Dimensions } from 'react-native';
import { type SnapPoint, safeArea, withBottomSafeAreaSnapPoints } from './safeArea';

/** The heights at which a sheet rests, lowest first; none is higher than the room for sheets. */
export const snapHeights = (points: SnapPoint[], windowHeight: number, room: number) =>
  withBottomSafeAreaSnapPoints(points)
    .map(point => {
      const height = typeof point === 'number' ? point : (windowHeight * Number.parseFloat(point)) / 100;
      return Math.min(room, Number.isFinite(height) ? height : room);
    })
    .sort((one, other) => one - other);

/** How much of the window a sheet takes when it opens. */
export const lowestHeight = (points: SnapPoint[]) => {
  const { height } = Dimensions.get('window');
  return snapHeights(points, height, height - safeArea().top)[0];
};

/**
 * A sheet's place is counted in snap points: -1 is closed, 0 the lowest of them, halves lie between.
 * Given the height of which it shows, says at which place it stands.
 */
export const placeAt = (heights: number[], shown: number) => {
  const above = heights.findIndex(height => shown < height);
  if (above < 0) return heights.length - 1;
  const from = above === 0 ? 0 : heights[above - 1];
  return above - 1 + (shown - from) / (heights[above] - from);
};

/** Where a released sheet comes to rest; a flick carries it on. */
export const restAfter = (heights: number[], shown: number, velocity: number, closes: boolean) => {
  const aim = shown - velocity * 250;
  const rests = closes ? [0, ...heights] : heights;
  const nearest = rests.reduce((best, height) => (Math.abs(height - aim) < Math.abs(best - aim) ? height : best));
  return heights.indexOf(nearest);
};

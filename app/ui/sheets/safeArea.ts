import { Dimensions } from 'react-native';
import type { EdgeInsets } from 'react-native-safe-area-context';

/** A height in points from the bottom edge, or a share of the window's height such as "80%". */
export type SnapPoint = number | string;

let insets: EdgeInsets = { top: 0, right: 0, bottom: 0, left: 0 };

/** The root's sheet host keeps them up to date. */
export const keepSafeArea = (current: EdgeInsets) => {
  insets = current;
};
export const safeArea = () => insets;

/** Lifts snap points above the system's bar at the bottom. Sheets do this by themselves. */
export const withBottomSafeAreaSnapPoints = (points: SnapPoint[]): SnapPoint[] => {
  const { bottom } = insets;
  if (!bottom) return points;
  const { height } = Dimensions.get('window');
  return points.map(point => {
    if (typeof point === 'number') return point + bottom;
    const share = point.endsWith('%') ? Number.parseFloat(point) : Number.NaN;
    return share < 100 ? (height * share) / 100 + bottom : point;
  });
};

import { Dimensions } from 'react-native';
import { device } from '@/platform/device';
import {
  collectOpenRouteNamesFromNavigationState,
  getActiveRouteNameFromNavigationState,
  type NavigationTree,
} from '../navigation/navigationTree';

// What the roots tell of the window, and screens ask.

interface Insets {
  top: number;
  right: number;
  bottom: number;
  left: number;
}
let insets: Insets = { top: 0, right: 0, bottom: 0, left: 0 };
let tree: NavigationTree | null = null;

export const getInsets = () => insets;
export const setInsets = (current: Insets) => {
  insets = current;
};

let tablet: boolean | null = null;

/** A tablet held sideways has room for two panes. A window that shares the screen counts by its own shape. */
export function isTabletHorizontal() {
  // Every row of a list asks: reading the device each time would be felt.
  tablet ??= device.profile().tablet;
  const { width, height } = Dimensions.get('window');
  return tablet && width > height;
}

const sizeOf = (of: 'window' | 'screen') => {
  const { width, height } = Dimensions.get(of);
  return { width, height };
};
/** As devices with one job tell it to the back office. */
export const readDimensions = () => ({ window: sizeOf('window'), screen: sizeOf('screen') });

export const updateNavigationRoutes = (current: NavigationTree | null) => {
  tree = current;
};
export const getOpenNavigationRouteNames = () => collectOpenRouteNamesFromNavigationState(tree);
export const getActiveNavigationRouteName = () => getActiveRouteNameFromNavigationState(tree);

import type { GestureResponderEvent, NativeScrollEvent, NativeSyntheticEvent } from 'react-native';
import { followFinger } from './followFinger';

/** After a drag the browser reports a click on whatever lies under the mouse. A busy device hears of it late. */
const CLICK_MS = 500;

const isMouse = ({ nativeEvent }: GestureResponderEvent) =>
  ((nativeEvent as { type?: string }).type ?? '').startsWith('mouse');

/** Lets the mouse drag a row sideways that a finger scrolls. */
export function mouseDrag(scrollTo: (x: number) => void) {
  let offset = 0;
  let grabbedAt = 0;
  let draggedAt = 0;
  const panHandlers = followFinger({
    // What is pressed from now on is meant.
    onStartShouldSetPanResponderCapture: () => {
      draggedAt = 0;
      return false;
    },
    onMoveShouldSetPanResponderCapture: (event, { dx }) => isMouse(event) && Math.abs(dx) > 4,
    onPanResponderGrant: () => {
      grabbedAt = offset;
    },
    onPanResponderMove: (_, { dx }) => scrollTo(grabbedAt - dx),
    onPanResponderRelease: () => {
      draggedAt = Date.now();
    },
  });
  return {
    panHandlers,
    /** For the row's `onScroll`. */
    follow: ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
      offset = nativeEvent.contentOffset.x;
    },
    /** Whether a click is only the end of a drag. */
    hasJustEnded: () => Date.now() - draggedAt <= CLICK_MS,
  };
}

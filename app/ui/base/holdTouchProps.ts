import type { View } from 'react-native';

/** While something is held, a finger that moves over the view carries it and scrolls nothing. Returns the way to end that. */
export type HoldTouch = (view: View | null, isHeld: () => boolean) => () => void;

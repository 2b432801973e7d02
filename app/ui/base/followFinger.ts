import { PanResponder, type PanResponderCallbacks } from 'react-native';

type Question = PanResponderCallbacks['onMoveShouldSetPanResponder'];

const NO_WAY = { dx: 0, dy: 0 };

/**
 * A `PanResponder` that counts the way of a finger from where it touched, also if it is taken over only once it moves.
 * A device that stood still hears of the whole way at once: without this nothing of it would be left to follow.
 */
export function followFinger(callbacks: PanResponderCallbacks) {
  let before = NO_WAY;
  const withWay = (question: Question): Question =>
    question &&
    ((event, gesture) => {
      before = { dx: gesture.dx, dy: gesture.dy };
      return question(event, gesture);
    });
  return PanResponder.create({
    ...callbacks,
    onStartShouldSetPanResponderCapture: (event, gesture) => {
      before = NO_WAY;
      return callbacks.onStartShouldSetPanResponderCapture?.(event, gesture) ?? false;
    },
    onMoveShouldSetPanResponder: withWay(callbacks.onMoveShouldSetPanResponder),
    onMoveShouldSetPanResponderCapture: withWay(callbacks.onMoveShouldSetPanResponderCapture),
    onPanResponderGrant: (event, gesture) => {
      Object.assign(gesture, before);
      callbacks.onPanResponderGrant?.(event, gesture);
      if (before !== NO_WAY) callbacks.onPanResponderMove?.(event, gesture);
    },
  }).panHandlers;
}

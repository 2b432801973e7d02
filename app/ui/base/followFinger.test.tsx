/*
 * Checks that a drag is counted from where the mouse went down, although the responder takes over
 * only after more than 10 points.
 */
import { fireEvent, render } from '@testing-library/react';
import { View } from 'react-native';
import { followFinger } from './followFinger';

it.each([
  ['at once', [40], [-60, -60]],
  ['step by step', [105, 150, 170], [50, 70, 70]],
])('follows all of a way that is heard of %s', (_, places, expected) => {
  // From 100, a single move to 40 gives -60, and the release repeats it. In steps, 105 is refused,
  // 150 gives 50 and 170 gives 70.
  const ways: number[] = [];
  const handlers = followFinger({
    onMoveShouldSetPanResponder: (_, { dx }) => Math.abs(dx) > 10,
    onPanResponderMove: (_, { dx }) => ways.push(dx),
    onPanResponderRelease: (_, { dx }) => ways.push(dx),
  });
  const view = render(<View {...handlers} testID="strip" />);
  const mouse = (type: string, x: number, timeStamp: number) => {
    const event = new MouseEvent(type, { bubbles: true, buttons: 1 });
    const at = Object.getOwnPropertyDescriptors({ pageX: x, pageY: 0, timeStamp });
    fireEvent(view.getByTestId('strip'), Object.defineProperties(event, at));
  };
  mouse('mousedown', 100, 1);
  places.forEach((x, place) => void mouse('mousemove', x, 2 + place));
  mouse('mouseup', places[places.length - 1], 9);
  expect(ways).toEqual(expected);
});

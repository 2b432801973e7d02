/*
 * Simulates a mouse drag and a plain click on a chip in the strip, and checks that only the plain
 * click reaches its handler.
 */
import { fireEvent, render } from '@testing-library/react';
import { Touchable } from '../controls/Touchable';
import { HorizontalStrip } from './HorizontalStrip';

it('presses nothing where a drag of the mouse ends', () => {
  const press = jest.fn();
  const view = render(
    <HorizontalStrip>{[<Touchable key={1} onPress={press} accessibilityLabel="Paid" />]}</HorizontalStrip>,
  );
  const chip = view.getByRole('button');
  const mouse = (type: string, pageX: number, timeStamp: number) => {
    const event = new MouseEvent(type, { bubbles: true, buttons: 1 });
    // MouseEvent's init has no pageX, and timeStamp is a read-only getter on the prototype, so own
    // properties are defined on the event to shadow them.
    fireEvent(chip, Object.defineProperties(event, Object.getOwnPropertyDescriptors({ pageX, pageY: 0, timeStamp })));
  };
  const drag = (way: number) => {
    mouse('mousedown', 100, 1);
    if (way) mouse('mousemove', 100 - way, 2);
    mouse('mouseup', 100 - way, 3);
    fireEvent.click(chip);
  };
  drag(60);
  expect(press).not.toHaveBeenCalled();
  drag(0);
  expect(press).toHaveBeenCalledTimes(1);
});

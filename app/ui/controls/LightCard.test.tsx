import { fireEvent, render } from '@testing-library/react';
import { LightCard } from './LightCard';

type Step = [type: string, at: number, x: number];
const [DOWN, MOVE, UP] = ['pointerdown', 'pointermove', 'pointerup'];

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

// A device that stood still hears of everything at once, before or after its own clock says that the time is up.
it.each<[string, number, Step[], string[]]>([
  [
    'moves after it has held',
    0,
    [
      [DOWN, 0, 0],
      [MOVE, 400, 60],
    ],
    ['held'],
  ],
  [
    'moves at once',
    0,
    [
      [DOWN, 0, 0],
      [MOVE, 40, 60],
      [MOVE, 500, 90],
    ],
    [],
  ],
  [
    'presses shortly',
    600,
    [
      [DOWN, 0, 0],
      [UP, 90, 0],
    ],
    ['held', 'pressed'],
  ],
  [
    'holds and lets go',
    400,
    [
      [DOWN, 0, 0],
      [UP, 450, 0],
    ],
    ['held'],
  ],
])('knows by the times of the events that a finger %s', (_, late, steps, expected) => {
  const heard: string[] = [];
  const view = render(
    <LightCard
      lines={[]}
      accessibilityLabel="10:00"
      onPress={() => heard.push('pressed')}
      onLongPress={() => heard.push('held')}
    />,
  );
  const card = view.getByRole('button');
  for (const [type, at, x] of steps) {
    if (type === UP) jest.advanceTimersByTime(late);
    const event = new MouseEvent(type, { bubbles: true, clientX: x });
    fireEvent(card, Object.defineProperty(event, 'timeStamp', { value: at || 1 }));
    if (type === UP) fireEvent.click(card, { detail: 1 });
  }
  jest.advanceTimersByTime(1000);
  expect(heard).toEqual(expected);
});

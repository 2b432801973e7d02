/*
 * Checks the course of a result: what is shown, and which callbacks run in which order. The
 * callbacks write words into one shared list, so a test compares the whole sequence at once. Time
 * is faked and moved on by hand, and screen changes are sent through the real EventManager.
 */
import { NavigationContext } from '@react-navigation/native';
import { act, render } from '@testing-library/react';
import React from 'react';
import { EventManager, EventType } from '@/foundation/EventManager';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { SheetHost } from '../sheets/SheetHost';
import ActionResultComponent from './ActionResultComponent';

type Props = React.ComponentProps<typeof ActionResultComponent>;

/**
 * Emptied in place before each test, never replaced, because the callbacks made by `tell` push
 * into this very array.
 */
const told: string[] = [];
const tell = (word: string) => () => {
  told.push(word);
};
/**
 * Timers that fire set state, so time moves inside act.
 */
const pass = (ms: number) => act(() => jest.advanceTimersByTime(ms));

/**
 * The given props come last and can replace the standard callbacks. With isFocused false, another
 * screen lies in front and the result counts as late. `leave` takes the component out of the tree
 * while the host stays.
 */
const mount = (props: Props = {}, isFocused = true) => {
  const result = React.createRef<InstanceType<typeof ActionResultComponent>>();
  const element = (
    <ActionResultComponent
      ref={result}
      onStart={tell('start')}
      onTimeout={tell('goes on')}
      onPress={tell('end')}
      {...props}
    />
  );
  const navigation = { isFocused: () => isFocused } as React.ContextType<typeof NavigationContext>;
  const view = render(
    <SheetHost>
      <NavigationContext value={navigation}>{element}</NavigationContext>
    </SheetHost>,
  );
  return { view, sheet: result.current!, leave: () => view.rerender(<SheetHost>{null}</SheetHost>) };
};

beforeEach(() => {
  jest.useFakeTimers();
  told.length = 0;
  // The name the component remembers when it shows a result. A change to any other screen, such as
  // 'orders', ends the presentation.
  jest.spyOn(ApplicationManager.getInstance(), 'getActiveNavigationRouteName').mockReturnValue('till');
});
afterEach(() => jest.useRealTimers());

// The second present() returns at once, so 'start' is told a single time. At 1999 ms nothing has
// happened; one more reaches the 2000, and the last 5000 show that nothing runs twice.
test('closes by itself and lets the screen go on once; a second result meanwhile is not shown', () => {
  const { sheet, view } = mount({ timeout: 2000 });
  act(() => sheet.present('Paid'));
  act(() => sheet.present('Paid again'));
  expect(told).toEqual(['start']);
  expect(view.queryByText('Paid again')).toBeNull();
  pass(1999);
  expect(told).toEqual(['start']);
  pass(1);
  pass(500);
  expect(told).toEqual(['start', 'goes on', 'end']);
  pass(5000);
  expect(told).toHaveLength(3);
});

// A figure keeps the timer from starting, so even a minute changes nothing. The button's own
// action runs before the sheet closes and the screen goes on.
test('leaves a figure to be read until somebody closes it, and does what its button says first', () => {
  const { sheet, view } = mount({ timeout: 2000 });
  act(() => sheet.present('Change', { figure: '$1.60', button: { title: 'New sale', onPress: tell('new sale') } }));
  pass(60_000);
  view.getByText('$1.60');
  act(() => view.getByText('New sale').click());
  pass(500);
  expect(told).toEqual(['start', 'new sale', 'goes on', 'end']);
});

// The change of screen closes the result without continuing: 'goes on' is missing, but 'end' is
// told all the same.
test('does not pull back a person who has moved on', () => {
  const { sheet } = mount({ timeout: 2000 });
  act(() => sheet.present());
  act(() => EventManager.getInstance().dispatchEvent(EventType.NAVIGATION_SCREEN_CHANGED, { screen: 'orders' }));
  pass(5000);
  expect(told).toEqual(['start', 'end']);
});

// Both calls share one act, so the presentation is already over when the state has been drawn, and
// the sheet is not opened.
test('lies over no screen to which somebody went before it was drawn', () => {
  const { sheet, view } = mount({ timeout: 2000 });
  act(() => {
    sheet.present('Paid');
    EventManager.getInstance().dispatchEvent(EventType.NAVIGATION_SCREEN_CHANGED, { screen: 'orders' });
  });
  expect(view.queryByText('Paid')).toBeNull();
  expect(told).toEqual(['start', 'end']);
});

test('tells whoever has moved on only what she must give back, and leaves her where she is', () => {
  const { sheet, view } = mount({ timeout: 2000 }, false);
  act(() => sheet.present('Paid'));
  expect(view.queryByText('Paid')).toBeNull();
  // Without a figure the late result runs unseen, but still for its 2000 ms. Until it has ended,
  // the next present() would be ignored.
  pass(2000);
  act(() => sheet.present('Change', { figure: '$1.60', button: { title: 'New sale' } }));
  view.getByText('$1.60');
  expect(view.queryByText('New sale')).toBeNull();
  act(() => view.getByTestId('action-result-close').click());
  pass(500);
  expect(told).toEqual(['start', 'end', 'start', 'end']);
});

// The timer is not tied to the component's life: taken out of the tree, a hidden result still
// finishes after its 1000 ms and tells the same three words.
test('goes on also when its screen has gone, and when nothing was shown', () => {
  const shown = mount({ timeout: 2000 });
  act(() => shown.sheet.present());
  shown.leave();
  pass(5000);
  expect(told).toEqual(['start', 'goes on', 'end']);
  told.length = 0;
  const hidden = mount({ timeout: 1000 });
  act(() => hidden.sheet.presentHeadless());
  hidden.leave();
  pass(1000);
  expect(told).toEqual(['start', 'goes on', 'end']);
});

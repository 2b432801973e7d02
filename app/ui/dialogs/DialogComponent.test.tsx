/*
 * Drives DialogComponent through real sheets inside a SheetHost, on fake timers. `open` renders
 * the tree and returns helpers: a test presents dialogs, presses their buttons and calls `settle`
 * to let the movement run out, while `calls` records the order of the callbacks. What is checked
 * before `settle` is therefore the state while a sheet is still opening or closing.
 */
import { act, fireEvent, render } from '@testing-library/react';
import React from 'react';
import { TextInput } from 'react-native';
import AppearanceProvider from '../base/AppearanceContext';
import { SheetHost } from '../sheets/SheetHost';
import DialogComponent, { type DialogOptions } from './DialogComponent';

// A fixed start time keeps the clock the same on each run.
beforeEach(() => jest.useFakeTimers({ now: 1_000_000 }));
afterEach(() => jest.useRealTimers());

const open = () => {
  const ref = React.createRef<InstanceType<typeof DialogComponent>>();
  const calls: string[] = [];
  const note = (name: string) => () => void calls.push(name);
  const view = render(
    <AppearanceProvider>
      <SheetHost>
        <TextInput testID="field" />
        <DialogComponent ref={ref} onDismiss={note('dismissed')} />
      </SheetHost>
    </AppearanceProvider>,
  );
  return {
    ...view,
    calls,
    note,
    dialog: () => ref.current!,
    present: (options: DialogOptions) => act(() => ref.current!.present(options)),
    // Two cards can be mounted at once, each with the same test ids. The last match belongs to the
    // dialog presented last.
    press: (testID: string) => fireEvent.click(view.getAllByTestId(testID).at(-1)!),
    // Half a second of fake time is enough here for a closing dialog to be gone.
    settle: () => act(() => void jest.advanceTimersByTime(500)),
  };
};

it('lets a button open the next dialog at once, while its own is still closing', () => {
  const { present, press, settle, dialog, getByText, queryByText } = open();
  // The inner `present` runs during the press itself, before the first card has left the list.
  present({ title: 'Delete it?', buttonPositiveOnPress: () => dialog().present({ title: 'Deleted' }) });
  press('dialog-positive');
  // No time has passed since the press, so the second dialog did not wait for the first to go.
  expect(getByText('Deleted')).toBeTruthy();
  settle();
  expect(queryByText('Delete it?')).toBeNull();
  expect(getByText('Deleted')).toBeTruthy();
});

it('keeps a question that a later message lay on top of', () => {
  const { present, press, settle, getByText, queryByText } = open();
  present({ title: 'Print a copy?', buttonNegativeTitle: 'No' });
  present({ title: 'The terminal is offline' });
  // Both dialogs have a positive button; this presses the one of the later message.
  press('dialog-positive');
  settle();
  expect(queryByText('The terminal is offline')).toBeNull();
  expect(getByText('Print a copy?')).toBeTruthy();
});

it('runs what was scheduled only once the right dialog has gone', () => {
  const { present, press, settle, calls, note, dialog } = open();
  // No dialog exists yet, so the callback waits until the next `present` takes it over.
  dialog().scheduleAfterDismiss(note('before'));
  present({
    title: 'First',
    buttonPositiveOnPress: () => {
      note('pressed')();
      // Scheduled while the button's callback runs, so it joins the dialog being answered rather
      // than one to come.
      dialog().scheduleAfterDismiss(note('from the button'));
    },
  });
  expect(calls).toEqual([]);
  press('dialog-positive');
  expect(calls).toEqual(['pressed']);
  settle();
  // "before" was attached on presenting and "from the button" was added behind it during the
  // press. `onDismiss` comes after both.
  expect(calls).toEqual(['pressed', 'before', 'from the button', 'dismissed']);
});

it('leaves a dialog that must be answered open on Escape, and closes others without an answer', () => {
  const { present, settle, calls, note, queryByText } = open();
  const answers = { buttonPositiveOnPress: note('yes'), buttonNegativeOnPress: note('no') };
  const pressEscape = () => {
    fireEvent.keyDown(document.body, { key: 'Escape' });
    settle();
  };
  present({ title: 'Must', enablePanDownToClose: false, ...answers });
  pressEscape();
  expect(queryByText('Must')).toBeTruthy();
  // "Must" is still open beneath this one, so the next Escape has to reach the upper dialog alone.
  present({ title: 'May', ...answers });
  pressEscape();
  expect(queryByText('May')).toBeNull();
  // One dismissal in all: "Must" reported none, and closing "May" ran neither of its answers.
  expect(calls).toEqual(['dismissed']);
});

it('is read by Enter, but neither by a second one of the hand that opened it nor by that of a scanned code', () => {
  const { present, calls, note } = open();
  present({ title: 'It is saved', buttonPositiveOnPress: note('read') });
  // `at` is the time of the key in milliseconds, set by hand so that the gaps between keys are
  // exact.
  const key = (name: string, at: number) => {
    const event = new KeyboardEvent('keydown', { key: name, bubbles: true });
    // The inherited `timeStamp` has no setter, so an own property is laid over it.
    Object.defineProperty(event, 'timeStamp', { value: at });
    // As a keyboard sends it: what scripts dispatch is trusted by nobody.
    const [inside] = Object.getOwnPropertySymbols(event);
    // jsdom keeps the object behind each wrapper under a symbol that the event and the body share.
    // `isTrusted` can be changed there, but not on the wrapper.
    const [sent, body] = [event, document.body].map(one => (one as any)[inside]);
    sent.isTrusted = true;
    act(() => void body._dispatch(sent));
  };
  // No time has passed since `present`, so this Enter counts as part of the action that opened the
  // dialog.
  key('Enter', 4000);
  expect(calls).toEqual([]);
  act(() => void jest.advanceTimersByTime(500));
  key('7', 5000);
  // It follows the 7 by 10 ms, as when a scanner types a code and ends it with Enter. The next one
  // comes 990 ms later and counts.
  key('Enter', 5010);
  expect(calls).toEqual([]);
  key('Enter', 6000);
  expect(calls).toEqual(['read']);

  present({ title: 'Delete it?', buttonNegativeTitle: 'Keep it', buttonPositiveOnPress: note('deleted') });
  act(() => void jest.advanceTimersByTime(500));
  // The wait has passed and no other key came just before, so only the negative button holds this
  // Enter back.
  key('Enter', 7000);
  expect(calls).not.toContain('deleted');
});

it('takes the focus from the screen and gives it back', () => {
  const { present, press, getByTestId } = open();
  getByTestId('field').focus();
  present({ title: 'Type a name' });
  expect(document.activeElement).toBe(getByTestId('dialog'));
  press('dialog-positive');
  // There was no `settle`: the focus returns when the closing starts, not when the dialog has
  // gone.
  expect(document.activeElement).toBe(getByTestId('field'));
});

it('takes presses only while it stands', () => {
  const { present, press, settle, getByTestId } = open();
  // As browsers inherit it.
  const takes = (element: Element | null = getByTestId('dialog-positive')): boolean => {
    // An element without a value of its own defers to its parent, and past the root the answer is
    // true. A "none" on any ancestor in between thus blocks the button.
    const own = element && getComputedStyle(element).pointerEvents;
    return own ? own !== 'none' : !element || takes(element.parentElement);
  };
  present({ title: 'Delete it?' });
  const whileRising = takes();
  settle();
  const standing = takes();
  press('dialog-positive');
  // The last `takes()` runs right after the press, while the closing card is still mounted.
  expect([whileRising, standing, takes()]).toEqual([false, true, false]);
});

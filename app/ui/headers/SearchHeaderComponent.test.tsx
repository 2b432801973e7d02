/*
 * Drives the search field through its rendered input on a fake clock, so that pauses pass without
 * real waiting. The tests cover typing that settles, clearing, and texts that come from the screen
 * through the ref or the prop.
 */
import { act, fireEvent, render } from '@testing-library/react';
import { createRef } from 'react';
import SearchHeaderComponent from './SearchHeaderComponent';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/**
 * The given props are spread after the mocks, so a test can set the delay or replace a callback.
 */
const open = (props: object = {}) => {
  const onStart = jest.fn();
  const onChangeText = jest.fn();
  const onInputText = jest.fn();
  const field = createRef<InstanceType<typeof SearchHeaderComponent>>();
  const view = render(<SearchHeaderComponent ref={field} {...{ onStart, onChangeText, onInputText }} {...props} />);
  const input = view.getByTestId('search-input') as HTMLInputElement;
  const type = (text: string) => fireEvent.change(input, { target: { value: text } });
  const wait = (ms: number) => act(() => jest.advanceTimersByTime(ms));
  return { view, field, input, type, wait, onStart, onChangeText, onInputText };
};

it('reports a burst of typing once, after the pause', () => {
  const { type, wait, onStart, onChangeText } = open();
  for (const text of ['c', 'ca', 'caf']) {
    type(text);
    // Shorter than the default delay, so each key restarts the wait. The further 100 below makes
    // 300 since 'caf', and only then is it reported.
    wait(200);
  }
  expect(onStart).toHaveBeenCalledTimes(1);
  expect(onChangeText).not.toHaveBeenCalled();
  wait(100);
  expect(onChangeText.mock.calls).toEqual([['caf']]);
  // The report has ended the first burst, so this key begins a second one.
  type('cafe');
  expect(onStart).toHaveBeenCalledTimes(2);
});

it('reports an emptied field at once and forgets the pending search', () => {
  const { view, type, wait, onStart, onChangeText, onInputText } = open({ searchDelay: 1000 });
  type('tea');
  fireEvent.click(view.getByTestId('search-clear'));
  // Twice the delay, so the timer of 'tea' would have fired by now if clearing had left it
  // running.
  wait(2000);
  expect(onChangeText.mock.calls).toEqual([['']]);
  expect(onInputText.mock.calls).toEqual([['']]);
  expect(onStart).toHaveBeenCalledTimes(1);
});

it('takes a text from its screen, but never an echo over what is being typed', () => {
  const { view, field, input, type, wait, onStart, onChangeText } = open();
  act(() => field.current?.setSearchText('843700'));
  // Equal to the last reported text, so it is dropped and onChangeText stays at one call.
  act(() => field.current?.setSearchText('843700'));
  expect(onChangeText.mock.calls).toEqual([['843700']]);
  expect(onStart).not.toHaveBeenCalled();

  type('843');
  wait(300);
  type('8437');
  // '843' was reported before '8437' was typed, so this prop is an echo and leaves the input
  // alone. The empty text below is a real change and replaces the typing.
  view.rerender(<SearchHeaderComponent ref={field} searchText="843" onChangeText={onChangeText} />);
  expect(input.value).toBe('8437');
  view.rerender(<SearchHeaderComponent ref={field} searchText="" onChangeText={onChangeText} />);
  expect(input.value).toBe('');
});

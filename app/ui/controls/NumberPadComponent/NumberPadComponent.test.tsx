import { act, fireEvent, render } from '@testing-library/react';
import React from 'react';
import CodeElementsComponent from '@/ui/parts/CodeElementsComponent';
import { keysBetween } from './keysBetween';
import NumberPadComponent, { type NumberPadProps } from './NumberPadComponent';

const open = (props: Omit<NumberPadProps, 'testID'>) => {
  const keys: string[] = [];
  const view = render(
    <NumberPadComponent
      onValuePress={value => keys.push(value)}
      onBackPress={() => keys.push('back')}
      onDotPress={() => keys.push('dot')}
      testID="pad"
      {...props}
    />,
  );
  return { ...view, keys };
};

it.each([
  ['operation-pin', false, ['7', 'back']],
  ['operation-pin', true, ['7', 'back']],
  ['propietary-numeric', false, ['7', 'back']],
  ['propietary-numeric', true, ['7', 'dot', 'back']],
] as const)('the keypad %s, decimal %s, answers %s', (type, decimal, expected) => {
  const pressed = open({ type, decimal });
  for (const key of ['7', '.', 'back']) fireEvent.click(pressed.getByTestId(`pad-${key}`));
  expect(pressed.keys).toEqual(expected);
  pressed.keys.length = 0;
  for (const key of ['7', '.', 'x', 'Backspace']) fireEvent.keyDown(document.body, { key });
  expect(pressed.keys).toEqual(expected);
});

it.each([
  ['soft-numeric', ['1', 'dot', '2']],
  ['soft-alpha-numeric', ['1', 'A', 'dot', '2']],
] as const)('the hidden field of %s reports %s', (type, expected) => {
  const { getByTestId, keys } = open({ type });
  fireEvent.change(getByTestId('pad'), { target: { value: ' 1a.-2' } });
  expect(keys).toEqual(expected);
});

it.each([
  [' ', ' 1', ['1']],
  [' 12', ' 1', ['Backspace']],
  [' ', '', ['Backspace']],
  [' ', '123456', ['1', '2', '3', '4', '5', '6']],
  [' 12', ' 19', ['Backspace', '9']],
])('reads the keys between "%s" and "%s"', (before, after, keys) => {
  expect(keysBetween(before, after)).toEqual(keys);
});

it('fills the cells from the left and tells the whole code once', () => {
  const ref = React.createRef<InstanceType<typeof CodeElementsComponent>>();
  const completed = jest.fn();
  render(<CodeElementsComponent ref={ref} size={3} onCodeCompleted={completed} testIDPrefix="code" />);
  const cells = ref.current!;
  act(() => {
    for (const key of ['1', '2']) cells.addCode(key);
    cells.removeCode();
    for (const key of ['3', '4', '5']) cells.addCode(key);
  });
  expect(completed.mock.calls).toEqual([['134']]);
});

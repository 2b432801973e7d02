import { fireEvent, render } from '@testing-library/react';
import { useState } from 'react';
import { Text } from 'react-native';
import AmountField, { type AmountFieldProps } from './AmountField';

const held = jest.fn();
const Form = ({ start, ...props }: Partial<AmountFieldProps> & { start: number | null }) => {
  const [value, setValue] = useState(start);
  held(value);
  return (
    <>
      <AmountField {...props} value={value} onChange={setValue} testID="field" />
      <Text onPress={() => setValue(start)}>reset</Text>
    </>
  );
};

it.each([
  ['price', 'usd', 1234.5, '$1,234.50', '1999.999', '$1,999.99', 1999.99],
  ['price', 'eur', 1234.5, '1.234,50', '1999,999', '1.999,99', 1999.99],
  ['price', 'usd', 0, '$0.00', '', '', null],
  ['rate', 'usd', 0.08, '8', '8.8759', '8.875', 0.08875],
  ['rate', 'eur', 0.055, '5,5', '8,5', '8,5', 0.085],
  ['rate', 'usd', 0, '', '0.7', '0.7', 0.007],
  ['count', 'usd', 1200, '1,200', '3 pieces', '3', 3],
  ['measure', 'usd', 5, '5', '-5', '-5', null],
  ['price', 'usd', 5, '$5.00', '−$5.00', '-$5.00', null],
] as const)('writes and reads a %s in %s', (kind, currency, start, shown, typed, tidy, value) => {
  const view = render(<Form kind={kind} currency={currency} start={start} />);
  const input = view.getByTestId('field') as HTMLInputElement;
  expect(input.value).toBe(shown);
  fireEvent.change(input, { target: { value: typed } });
  expect([input.value, held.mock.lastCall?.[0]]).toEqual([tidy, value]);
  fireEvent.click(view.getByText('reset'));
  expect(input.value).toBe(shown);
});

/*
 * Checks what the text field accepts and how it marks what it refuses. The tests ask isValid()
 * through a shared ref, then read the alert that was drawn; the table also compares the aria
 * attributes, since the answer and the marks must agree. Form holds the value as a real form
 * would, because the field itself keeps no text.
 */
import { act, fireEvent, render } from '@testing-library/react';
import { createRef, useState } from 'react';
import TextInputComponent, { type TextInputComponentProps } from './TextInputComponent';

const ref = createRef<InstanceType<typeof TextInputComponent>>();
const Form = ({ initial = '', ...props }: TextInputComponentProps & { initial?: string }) => {
  const [value, setValue] = useState(initial);
  return <TextInputComponent {...props} ref={ref} testID="field" value={value} onChangeText={setValue} />;
};
/**
 * Asks for "not >= 0" instead of "< 0", so that what is no number is wrong too: 'x' becomes NaN,
 * and NaN >= 0 is false.
 */
const negative = (text: string) => ({ value: !(Number(text) >= 0), text: 'Wrong value' });
/**
 * isValid() sets state, so it runs inside act: the mark is drawn before the answer is looked at.
 */
const check = () => {
  let valid: unknown;
  act(() => {
    valid = ref.current?.isValid();
  });
  return valid;
};

// Two spaces count as empty, because the text is trimmed first; an empty text never reaches
// onValidate.
it.each([
  ['required and empty', { required: true, initial: '  ' }, false, 'Required'],
  ['optional and empty, whatever the check says of nothing', { onValidate: () => ({ value: true, text: 'No' }) }, true],
  ['refused by its check', { onValidate: negative, initial: '-3' }, false, 'Wrong value'],
  ['accepted by its check', { required: true, onValidate: negative, initial: '3' }, true],
])('%s', (_, props, valid, message = '') => {
  const view = render(<Form {...props} />);
  expect(check()).toBe(valid);
  expect(view.queryByRole('alert')?.textContent ?? '').toBe(message);
  const input = view.getByTestId('field');
  const told = document.getElementById(input.getAttribute('aria-describedby') ?? '')?.textContent ?? '';
  expect([input.getAttribute('aria-invalid'), told]).toEqual([String(!valid), message]);
});

// The formatter sees typed text alone, so the initial 'x' is judged as it stands and refused.
it('shows and reports the formatted text, and drops the mark once the text is right', () => {
  const view = render(<Form initial="x" formatter={text => text.replace(/[^\d-]/g, '')} onValidate={negative} />);
  const input = view.getByTestId('field') as HTMLInputElement;
  expect(check()).toBe(false);
  fireEvent.change(input, { target: { value: '12 €' } });
  expect(input.value).toBe('12');
  expect(view.queryByRole('alert')).toBeNull();
});

// No change event is fired here: the new value comes through the props, and componentDidUpdate
// judges it again.
it('drops the mark also when the text is chosen elsewhere', () => {
  const view = render(<TextInputComponent ref={ref} value="" required />);
  expect([check(), view.queryByRole('alert')?.textContent]).toEqual([false, 'Required']);
  view.rerender(<TextInputComponent ref={ref} value="Haircut" required />);
  expect(view.queryByRole('alert')).toBeNull();
});

/*
 * Checks that the open sheet follows its options: it is opened with one option, a second arrives
 * by a new render, and pressing that one reports its value.
 */
import { fireEvent, render } from '@testing-library/react';
import { SheetHost } from '../sheets/SheetHost';
import ChoiceField from './ChoiceField';

it('offers what arrives while its sheet is open', () => {
  const printers = ['None', 'Bar'].map(title => ({ title, value: title }));
  const onChange = jest.fn();
  const form = (count: number) => (
    <SheetHost>
      <ChoiceField
        value="None"
        onChange={onChange}
        options={printers.slice(0, count)}
        placeholder="Printer"
        testID="at"
      />
    </SheetHost>
  );
  const view = render(form(1));
  fireEvent.click(view.getByTestId('at'));
  // The sheet stays open here; it is not presented again.
  view.rerender(form(2));
  fireEvent.click(view.getByText('Bar'));
  expect(onChange).toHaveBeenCalledWith('Bar');
});

import { fireEvent, render } from '@testing-library/react';
import { provideClock } from '@/foundation/format/clock';
import HourField from './HourField';

afterEach(() => provideClock(null));

const open = (is24Hour: boolean, hour: string) => {
  provideClock({ is24Hour: () => is24Hour });
  const told: string[] = [];
  const tell = (next: string) => told.push(next);
  const view = render(<HourField hour={hour} onChange={tell} label="From" testID="hour" />);
  const field = () => view.getByTestId('hour') as HTMLInputElement;
  const type = (text: string) => fireEvent.change(field(), { target: { value: text } });
  const show = (next: string) => view.rerender(<HourField hour={next} onChange={tell} label="From" testID="hour" />);
  return { told, type, field, show, press: () => fireEvent.click(view.getByTestId('hour-marker')) };
};

it('shows the hours of a twelve-hour clock and hands out those of the day', () => {
  const { told, type, field, show, press } = open(false, '17:15');
  expect(field().value).toBe('05:15');
  type('12:30');
  press();
  show('05:45');
  expect([...told, field().value]).toEqual(['12:30', '00:30', '05:45']);
  type('16:00');
  expect([told.at(-1), field().value]).toEqual(['16:00', '04:00']);
});

it('takes an hour as people type it', () => {
  const { told, type } = open(true, '');
  for (const text of ['9', '1:', '2130', '21305']) type(text);
  expect(told).toEqual(['09', '01', '21:30', '21:30']);
});

it('takes the hour alone for the full one, on either clock', () => {
  const { told, type, field } = open(false, '09:00');
  for (const text of ['10', '17']) {
    type(text);
    fireEvent.blur(field());
  }
  expect([told.at(1), told.at(-1), field().value]).toEqual(['10:00', '17:00', '05:00']);
});

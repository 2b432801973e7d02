import { fireEvent, render } from '@testing-library/react';
import * as known from '@/foundation/session';
import AppearanceProvider from '../base/AppearanceContext';
import { SheetHost } from '../sheets/SheetHost';
import { DateRange } from './DateRange';

afterEach(() => jest.useRealTimers());

it.each([
  ['Pacific/Kiritimati', '2026-03-07T10:00:00.000Z', '2026-03-08T09:59:59.999Z'],
  ['Pacific/Honolulu', '2026-03-08T10:00:00.000Z', '2026-03-09T09:59:59.999Z'],
])('offers, shows and gives the days of a shop in %s', (timezone, from, to) => {
  jest.spyOn(known, 'session').mockReturnValue({ ...known.session(), getBusiness: () => ({ timezone }) as never });
  // There it is 8 March.
  jest.useFakeTimers({ now: new Date(from) });
  const onChange = jest.fn();
  const view = render(
    <AppearanceProvider>
      <SheetHost>
        <DateRange value={{ from: new Date(from), to: new Date(to) }} onChange={onChange} testID="days" />
      </SheetHost>
    </AppearanceProvider>,
  );
  expect(view.getByTestId('days-to').textContent).toContain('Mar 8, 2026');
  fireEvent.click(view.getByTestId('days-from'));
  const day = (date: number) => view.getByTestId(`days-calendar-day-${date}`);
  expect([8, 9].map(date => day(date).getAttribute('aria-disabled') === 'true')).toEqual([false, true]);
  fireEvent.click(day(7));
  expect(onChange).toHaveBeenCalledWith({ from: new Date(Date.parse(from) - 86_400_000), to: new Date(to) });
});

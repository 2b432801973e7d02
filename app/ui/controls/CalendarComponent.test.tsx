/*
 * Tests the calendar through its sheet with the clock held at 15 May 2024, 10:30. A helper
 * presents it, records the picked days and reads back the shown month and which days are open. The
 * cases cover the default range, both ends of a given range, and the way through years and months.
 */
import { act, fireEvent, render } from '@testing-library/react';
import React from 'react';
import { SheetHost } from '../sheets/SheetHost';
import CalendarComponent, { type CalendarOptions } from './CalendarComponent';

// Months count from 0, so 4 is May.
beforeEach(() => jest.useFakeTimers({ now: new Date(2024, 4, 15, 10, 30) }));
afterEach(() => jest.useRealTimers());

const open = (options?: CalendarOptions) => {
  const ref = React.createRef<InstanceType<typeof CalendarComponent>>();
  const picked: Date[] = [];
  const view = render(
    <SheetHost>
      <CalendarComponent ref={ref} />
    </SheetHost>,
  );
  // Without options the calendar gets undefined and falls back on its defaults; an onSelectDate in
  // the options would replace the recorder.
  const present = () =>
    act(() => ref.current!.present(options && { onSelectDate: day => picked.push(day), ...options }));
  present();
  const press = (role: string) => fireEvent.click(view.getByTestId(`calendar-${role}`));
  const month = () => view.getByTestId('calendar-month').textContent;
  const settle = () => act(() => void jest.advanceTimersByTime(500));
  const isOpen = (day: number) => view.getByTestId(`calendar-day-${day}`).getAttribute('aria-disabled') !== 'true';
  return { ...view, picked, present, press, month, settle, isOpen };
};

it('offers today alone unless told otherwise', () => {
  const { month, isOpen } = open();
  expect(month()).toBe('May 2024');
  expect([14, 15, 16].map(isOpen)).toEqual([false, true, false]);
});

it('counts whole days at both ends, and hands out a date of its own each time', () => {
  // The late hour of the first day and the early one of the last must not close either day.
  const range = { minDate: new Date(2024, 4, 10, 18), maxDate: new Date(2024, 4, 20, 9) };
  const { picked, press, present, settle, isOpen } = open(range);
  expect([9, 10, 20, 21].map(isOpen)).toEqual([false, true, true, false]);
  press('day-20');
  settle();
  picked[0].setHours(23);
  present();
  press('day-20');
  expect(picked.map(day => day.getHours())).toEqual([23, 0]);
});

it('keeps to the months that have something to choose', () => {
  const { month, press, getByText, isOpen } = open({
    date: new Date(2030, 0, 1),
    minDate: new Date(2022, 9, 5),
    maxDate: new Date(2024, 1, 29),
  });
  // 2030 lies past the end, so the month of 29 February 2024 is shown.
  expect(month()).toBe('February 2024');
  press('next');
  expect(month()).toBe('February 2024');
  press('month');
  // February 2022 comes before 5 October 2022, hence October.
  fireEvent.click(getByText('2022'));
  expect(month()).toBe('October 2022');
  fireEvent.click(getByText('Dec'));
  press('previous');
  press('previous');
  press('previous');
  expect(month()).toBe('October 2022');
  expect([4, 5].map(isOpen)).toEqual([false, true]);
});

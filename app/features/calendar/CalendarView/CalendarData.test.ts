/*
 * Tests how CalendarData.retrieveMonth deals with answers that may be out of date. The API call is
 * replaced by a mock: the first test holds its answer back while a change is merged, the second
 * calls the mayRecall callback itself.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { DashboardsApi } from '@/api/dashboards';
import { Business } from '@/models/business/Business';
import { Service } from '@/models/orders/Service';
import { CalendarData } from './CalendarData';

const noon = new Date(2026, 2, 10, 12);
/**
 * The same id throughout, so that merge takes the two visits for one appointment.
 */
const visit = (reservationDate: Date) => new Service().deserialize({ id: 4, reservationDate });

const api = ConnectionManager.getInstance(DashboardsApi);
const asked = jest.spyOn(api, 'retrieveUserProfessionalCalendar');

test('an appointment that was moved while the month was being read stays where it was put', async () => {
  const answer = { services: [visit(noon)], schedule: null, memberSchedules: [] };
  // Replaced by the mock once the request is made; calling it lets the answer through.
  let send = () => {};
  asked.mockImplementation(() => new Promise(resolve => (send = () => resolve(answer as never))));
  const data = new CalendarData(new Business().copyWith({ id: 7 }));
  const month = data.retrieveMonth(noon);
  const later = new Date(2026, 2, 10, 15);
  data.merge([visit(later)]);
  send();
  // The month resolves to a function, and the answer is taken in when that is called.
  (await month)();
  expect(data.services.map(({ reservationDate }) => reservationDate)).toEqual([later]);
});

test.each([
  [2026, true],
  [2025, false],
])('without a network, what is known of March %i stands for March 2026: %p', async (year, isRecalled) => {
  const kept = { services: [{ id: 4, reservationDate: new Date(year, 2, 10, 12).toISOString() }] };
  asked.mockImplementation(async (_user, _business, _period, details) => {
    expect(details?.mayRecall?.(kept)).toBe(isRecalled);
    return { services: [], schedule: null, memberSchedules: [] } as never;
  });
  await new CalendarData(new Business().copyWith({ id: 7 })).retrieveMonth(noon);
  // Makes the test fail if the mock, and the expectation in it, never ran.
  expect.assertions(1);
});

/*
 * Pins which typed addresses httpsFeedUrl repairs and which it refuses: other schemes, inner
 * spaces, a missing host and empty input give null.
 */
import { httpsFeedUrl } from './httpsFeedUrl';

test.each([
  ['webcal://a.example/me.ics', 'https://a.example/me.ics'],
  [' HTTPS://A.example/Me.ics ', 'https://A.example/Me.ics'],
  ['//a.example/me.ics', 'https://a.example/me.ics'],
  ['/a.example/me.ics', 'https://a.example/me.ics'],
  ['ftp://a.example/me.ics', null],
  ['a.example/my calendar.ics', null],
  ['https://', null],
  ['', null],
])('%s is kept as %s', (typed, kept) => {
  expect(httpsFeedUrl(typed)).toBe(kept);
});

/*
 * Sends two inputs that are costly to read through `aside` at once and measures how long the event
 * loop of this thread is held up meanwhile.
 */
import { monitorEventLoopDelay } from 'node:perf_hooks';
import { aside } from './aside';

const DOT = 'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==';

test('neither a picture that unfolds to gigabytes nor a calendar without end holds up anybody', async () => {
  const eachSecond = ['BEGIN:VEVENT', 'UID:a', 'DTSTART:20200101T000000Z', 'RRULE:FREQ=SECONDLY', 'END:VEVENT'];
  const calendar = ['BEGIN:VCALENDAR', ...eachSecond, 'END:VCALENDAR'].join('\r\n');
  const vast = Buffer.from(DOT, 'base64');
  // The width of a PNG stands at byte 16, its height at byte 20: 3.6 billion points, against the
  // 50 million that are allowed.
  for (const side of [16, 20]) vast.writeUInt32BE(60_000, side);

  const place = { timeZone: 'UTC', owners: [] };
  const delay = monitorEventLoopDelay({ resolution: 10 });
  delay.enable();
  const answers = await Promise.all([
    aside('readFeed', calendar, { startAt: new Date('2026-01-01'), endAt: new Date('2027-01-01') }, place),
    aside('drawDots', new Uint8Array(vast)).catch(({ message }) => message),
  ]);
  delay.disable();
  expect(answers).toEqual([[], 'This picture is too large']);
  // The histogram counts in nanoseconds, so this compares milliseconds.
  expect(delay.max / 1e6).toBeLessThan(500);
});

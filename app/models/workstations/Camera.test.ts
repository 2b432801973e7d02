/*
 * Checks that a text port becomes a number, while null survives and missing fields keep defaults.
 */
import { Camera } from './Camera';

test.each([
  [{ port: '8080' }, 8080, 101],
  [{ channel: null }, 80, null],
])('a camera sent as %j listens on port %p, channel %p', (json, port, channel) => {
  expect(new Camera().deserialize(json)).toMatchObject({ port, channel });
});

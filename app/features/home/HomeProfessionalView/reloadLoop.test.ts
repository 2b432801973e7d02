import { ReloadLoop } from './reloadLoop';

it.each([
  [[true, true, true], true],
  [[true, false], false],
  [[false, true], false],
])('answers requests in the background (%j) that come during a load with one more load', async (requests, quiet) => {
  const finish: (() => void)[] = [];
  const load = jest.fn(() => new Promise<void>(resolve => finish.push(resolve)));
  const loop = new ReloadLoop(load);
  const whole = loop.request();
  for (const background of requests) loop.request(background);
  expect(load.mock.calls).toEqual([[false]]);
  finish[0]();
  await Promise.resolve();
  finish[1]();
  await whole;
  expect(load.mock.calls).toEqual([[false], [quiet]]);
});

it('goes on after a load that failed', async () => {
  const load = jest.fn(async () => {}).mockRejectedValueOnce(new Error('no network'));
  const loop = new ReloadLoop(load);
  const failed = loop.request();
  loop.request(true);
  await expect(failed).rejects.toThrow('no network');
  expect(load.mock.calls).toEqual([[false], [true]]);
});

/*
 * Drives `StartedWashes` through presses, failures and a restart, with the station, the tunnel and
 * the sound replaced by spies. The list itself goes through the database calls of the class, so a
 * second instance loads what the first one kept. Each press leaves a report running that nobody
 * awaits, which is why the tests rest before they look at the list or at what the cloud was told.
 */
import { SoundManager } from '@/features/workstations/SoundManager';
import { WorkstationManager } from '@/features/workstations/WorkstationManager';
import { Tag } from '@/models/catalog/Tag';
import { OrderWorkstationTask } from '@/models/workstations/OrderWorkstationTask';
import { CommandInDoubt, TunnelManager } from '../TunnelManager/TunnelManager';
import { StartedWashes } from './StartedWashes';

const station = WorkstationManager.getInstance();
const tunnel = TunnelManager.getInstance();
const task = (id: number) =>
  new OrderWorkstationTask().deserialize({ id, name: 'The Works', tagId: 7, workstationId: 3 });

let washes: StartedWashes;
let execute: jest.SpyInstance;
let tell: jest.SpyInstance;
let take: jest.SpyInstance;
/**
 * One row for each status update: the first task id and the status. Taking a task is another call
 * and does not show up here.
 */
const told = () => tell.mock.calls.map(([[id], status]) => [id, status]);
const held = () => washes.list.map(({ taskId, outcome, isReported }) => [taskId, outcome, isReported]);
/** What runs on after a press has settled. */
const rest = () => new Promise(resolve => setTimeout(resolve, 50));

beforeEach(async () => {
  jest.spyOn(SoundManager.getInstance(), 'play').mockReturnValue();
  jest.spyOn(station, 'loadTags').mockResolvedValue();
  jest.spyOn(station, 'getTag').mockReturnValue(new Tag().deserialize({ id: 7, command: '2x, 1.5, a' }));
  // The managers are single instances, so a spy can outlive its test; the reset drops its recorded
  // calls and queued answers.
  tell = jest.spyOn(station, 'updateTaskStatus').mockReset().mockResolvedValue(true);
  // Null is a cloud that does not answer: the wash then starts on what is known here, and remains
  // to be reported.
  take = jest.spyOn(station, 'takeTask').mockReset().mockResolvedValue(null);
  execute = jest.spyOn(tunnel, 'execute').mockReset().mockResolvedValue(true);
  washes = new StartedWashes(() => {});
  await washes.load(3);
});

test('a wash that runs while the cloud is away is reported later, and not run again after a restart', async () => {
  tell.mockResolvedValue(false);
  // The first press marks itself as commanding before it awaits anything, so the second finds it
  // there and answers undefined.
  expect(await Promise.all([washes.start(task(1), ''), washes.start(task(1), '')])).toEqual(['running', undefined]);
  await rest();
  expect(held()).toEqual([[1, 'running', false]]);

  // A new instance knows only what is on the disk, as after a restart. The wash is found there, so
  // the next press returns before any command is sent.
  washes = new StartedWashes(() => {});
  await washes.load(3);
  await washes.start(task(1), '');
  expect(execute.mock.calls).toEqual([[[2, 1]]]);
  // The press has begun a report of its own, and `reportAll` returns at once while one is under
  // way.
  await rest();
  tell.mockResolvedValue(true);
  await washes.reportAll();
  expect([held(), told().at(-1)]).toEqual([[], [1, 'completed']]);
});

test('a command that fails counts as done until it is sent again or the car is put back', async () => {
  // An ordinary error ends as `failed`, a `CommandInDoubt` as `unsure`. Both are still reported as
  // completed and stay in the list.
  execute.mockRejectedValueOnce(new Error('refused')).mockRejectedValueOnce(new CommandInDoubt('no answer'));
  await washes.start(task(1), '');
  await washes.start(task(2), '');
  await rest();
  expect(held()).toEqual([
    [1, 'failed', true],
    [2, 'unsure', true],
  ]);
  const [first, second] = washes.list;
  await washes.putBack(first);
  await washes.sendAgain(second);
  await rest();
  expect(held()).toEqual([]);
  // Sending the second again adds no row: it had been reported already, so once it runs it is only
  // forgotten.
  expect(told()).toEqual([
    [1, 'completed'],
    [2, 'completed'],
    [1, 'preparing'],
  ]);
});

test('without its programme no wash begins, and the car goes on waiting', async () => {
  // The programme is looked up before anything is written or taken, so the error leaves no trace
  // on the disk or in the cloud.
  jest.spyOn(station, 'getTag').mockReturnValue(undefined);
  await expect(washes.start(task(1), '')).rejects.toThrow('not known');
  expect([held(), execute.mock.calls, told()]).toEqual([[], [], []]);
});

test('of two screens that serve one tunnel, the one that is first in the cloud washes the car', async () => {
  // The first task was taken elsewhere and is forgotten without a command. The second is ours, and
  // taking it counts as the report, so no status update follows.
  take.mockResolvedValueOnce(false).mockResolvedValueOnce(true);
  expect([await washes.start(task(1), ''), await washes.start(task(2), '')]).toEqual(['gone', 'running']);
  await rest();
  expect([held(), execute.mock.calls.length, told()]).toEqual([[], 1, []]);
  // Without the cloud, what is known here decides.
  expect([await washes.start(task(3), '', () => false), await washes.start(task(4), '')]).toEqual(['gone', 'running']);
});

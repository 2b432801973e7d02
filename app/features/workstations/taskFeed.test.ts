/*
 * Runs a feed against a mocked backend whose documents all live in one array. What the clean-up
 * writes there is what the next listening reads, so the order of canceling first and widening the
 * time range afterwards is covered too.
 */
import { backend } from '@/platform/backend';
import type { HostedDocument, Query } from '@/platform/backend/contract';
import { TaskFeed } from './taskFeed';

jest.mock('@/foundation/logs/errors', () => ({ error: jest.fn() }));

const inHours = (hours: number) => new Date(Date.now() + hours * 60 * 60_000);
const task = (id: string, updated: number, due: number | null): HostedDocument => ({
  id,
  path: `workstations/3/tasks/${id}`,
  data: { name: id, status: 'pending', updatedAt: inHours(updated), estimatedCompletionAt: due && inHours(due) },
});

it('a display that starts anew keeps what is made for longer than a night, and gives up what nobody waits for', async () => {
  const all = [task('brisket', -15, 5), task('soup', -15, -14), task('toast', -1, null)];
  const { documents } = backend;
  jest.spyOn(documents, 'find').mockResolvedValue(all);
  jest.spyOn(documents, 'transaction').mockImplementation(work => {
    const update = (path: string, fields: object) => Object.assign(all.find(one => one.path === path)!.data!, fields);
    return work({ update } as never);
  });
  // Answers at once and heeds only the time. The first listening reaches back 12 hours and hears
  // just the toast; the second starts a millisecond before the brisket's last update, so the
  // strict comparison lets it through.
  jest.spyOn(documents, 'listenToQuery').mockImplementation(({ where = [] }: Query, hear) => {
    const since = Number(where.find(([field]) => field === 'updatedAt')![2]);
    hear(all.filter(({ data }) => Number(data!.updatedAt) > since));
    return () => {};
  });
  const feed = new TaskFeed({ id: 3, type: 'kitchen-display' }, jest.fn(), jest.fn());
  feed.start();
  // start() does not wait for its clean-up, so the test gives it time to finish.
  await new Promise(resolve => setTimeout(resolve, 10));
  expect(feed.tasks.map(({ name }) => name).sort()).toEqual(['brisket', 'toast']);
  expect(all.map(({ data }) => data!.status)).toEqual(['pending', 'canceled', 'pending']);
  feed.stop();
});

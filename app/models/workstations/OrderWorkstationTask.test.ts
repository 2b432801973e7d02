/*
 * Checks how a task reads its dates from raw data, and that a field it does not declare stays
 * reachable.
 */
import { OrderWorkstationTask } from './OrderWorkstationTask';

test("dates come from the live document's time stamps and from texts", () => {
  const startedAt = '2026-03-02T09:30:00.000Z';
  const seconds = Date.parse(startedAt) / 1000;
  const task = new OrderWorkstationTask().deserialize({
    createdAt: { seconds, nanoseconds: 0 },
    startedAt,
    silent: true,
  });
  expect(task).toMatchObject({ createdAt: new Date(startedAt), startedAt: new Date(startedAt), completedAt: null });
  expect(task.undeclared('silent')).toBe(true);
});

test('a task without a creation time counts from now', () => {
  // Taken before the task is made, so the default time may equal it but not precede it.
  const before = Date.now();
  expect(new OrderWorkstationTask().deserialize({}).createdAt?.getTime()).toBeGreaterThanOrEqual(before);
});

/*
 * Runs the one task it is given and posts back either its answer or, when it throws, the text of
 * the failure.
 */
import { parentPort, workerData } from 'node:worker_threads';
import { tasks } from './tasks';

// The thread of one task.

const { name, given } = workerData as { name: keyof typeof tasks; given: unknown[] };

async function answer() {
  const task = tasks[name] as (...given: unknown[]) => unknown;
  return { answer: await task(...given) };
}
answer()
  .catch(failure => ({ failure: String(failure?.message ?? failure) }))
  .then(message => parentPort!.postMessage(message));

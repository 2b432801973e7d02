import { join } from 'node:path';
import { Worker } from 'node:worker_threads';
import { Refusal } from '../http';
import type { tasks } from './tasks';

type Tasks = typeof tasks;

/** Nothing honest takes an ordinary machine so long. */
const LONGEST_MS = 15_000;
/** But for these, which nobody else waits for: they stand in a line of their own. */
const SLOW: Partial<Record<keyof Tasks, number>> = { readPaper: 120_000 };

const last = { quick: Promise.resolve() as Promise<unknown>, slow: Promise.resolve() as Promise<unknown> };

/**
 * Reads what people have sent on a thread of its own, one after the other: however long it takes, no till waits for it.
 */
export function aside<Name extends keyof Tasks>(
  name: Name,
  ...given: Parameters<Tasks[Name]>
): Promise<Awaited<ReturnType<Tasks[Name]>>> {
  const line = name in SLOW ? 'slow' : 'quick';
  const answer = last[line].then(() => run(name, given));
  last[line] = answer.catch(() => {});
  return answer as Promise<Awaited<ReturnType<Tasks[Name]>>>;
}

async function run(name: keyof Tasks, given: unknown[]) {
  const worker = new Worker(join(__dirname, 'worker.ts'), {
    workerData: { name, given },
    execArgv: ['--require', 'tsx/cjs'],
    resourceLimits: { maxOldGenerationSizeMb: 512 },
  });
  let patience: NodeJS.Timeout | undefined;
  try {
    return await new Promise((resolve, reject) => {
      const giveUp = () => reject(new Refusal(400, 'request/too_much', 'This takes too long to read'));
      patience = setTimeout(giveUp, SLOW[name] ?? LONGEST_MS);
      worker.once('error', giveUp).once('exit', giveUp);
      worker.once('message', ({ answer, failure }) => (failure ? reject(new Error(failure)) : resolve(answer)));
    });
  } finally {
    clearTimeout(patience);
    worker.terminate();
  }
}

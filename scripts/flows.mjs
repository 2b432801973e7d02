import { availableParallelism } from 'node:os';
import { run } from 'node:test';

// Each file of flows is a process with a cloud and a browser of its own; half of the processors keeps them all brisk.
const concurrency = Math.max(1, Math.floor(availableParallelism() / 2));

/** The lines of a stack that stand in a flow, without the machinery around them. */
const ownLines = stack => (stack ?? '').split('\n').filter(line => /\.flow\.ts/.test(line));

let passed = 0;
let failed = 0;
run({ files: process.argv.slice(2), concurrency })
  .on('test:pass', ({ details }) => {
    if (details.type !== 'suite') passed++;
  })
  .on('test:fail', ({ name, details: { error, type } }) => {
    if (type === 'suite') return;
    failed++;
    const cause = error.cause ?? error;
    console.log(['', `✖ ${name}`, cause.message ?? cause, ...ownLines(cause.stack)].join('\n'));
  })
  .on('test:stdout', ({ message }) => process.stdout.write(message))
  .on('test:stderr', ({ message }) => process.stdout.write(message))
  .on('end', () => console.log(`\n${passed} passed, ${failed} failed`))
  .resume();

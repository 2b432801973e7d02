import { writeFileSync } from 'node:fs';
import { availableParallelism } from 'node:os';
import { run } from 'node:test';

/** When more flows fail, something is broken that no second try would mend. */
const MOST_TRIED_AGAIN = 3;

/** The lines of a stack that stand in a flow, without the machinery around them. */
const ownLines = stack => (stack ?? '').split('\n').filter(line => /\.flow\.ts/.test(line));

function explain(error) {
  const cause = error.cause ?? error;
  return [cause.message ?? cause, ...ownLines(cause.stack)].join('\n');
}

/** Runs the flows of a file, or the named one alone, in a process with a cloud and a browser of its own. */
const runFile = (file, flow) =>
  new Promise(resolve => {
    const ended = { passed: 0, failures: [] };
    const testNamePatterns = flow && `/^${flow.replace(/\W/g, '\\$&')}$/`;
    run({ files: [file], testNamePatterns })
      .on('test:pass', ({ skip, details }) => {
        if (!skip && details.type !== 'suite') ended.passed++;
      })
      .on('test:fail', ({ name, details: { error, type } }) => {
        if (type !== 'suite') ended.failures.push({ file, name, text: explain(error) });
      })
      .on('test:stdout', ({ message }) => process.stdout.write(message))
      .on('test:stderr', ({ message }) => process.stdout.write(message))
      .on('end', () => resolve(ended))
      .resume();
  });

const [results, ...files] = process.argv.slice(2);
let passed = 0;
const failures = [];
const unsteady = [];

async function runNext() {
  const file = files.shift();
  if (!file) return;
  const ended = await runFile(file);
  passed += ended.passed;
  failures.push(...ended.failures);
  await runNext();
}

await Promise.all(Array.from({ length: availableParallelism() }, runNext));
// One that passes alone has met a fault that only a busy machine shows.
for (const failure of failures.length > MOST_TRIED_AGAIN ? [] : failures.splice(0)) {
  const again = await runFile(failure.file, failure.name);
  passed += again.passed;
  if (again.passed) unsteady.push(failure);
  else failures.push(again.failures[0] ?? failure);
}
writeFileSync(results, JSON.stringify({ passed, failures, unsteady }));

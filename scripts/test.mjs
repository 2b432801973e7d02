/*
 * Runs the checks, the jest tests and the flows in a browser, and ends with one tally and an exit
 * code. Packages and browser are made ready first; then the checks and jest run side by side, and
 * the flows follow by themselves. Each piece of work resolves to its passed and failed counts and
 * its output, which report adds to the shared totals and prints. A scratch directory takes the
 * bundles and result files.
 */
import { existsSync, mkdtempSync, readdirSync, readFileSync, rmSync, statSync } from 'node:fs';
import { availableParallelism, tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { stripVTControlCharacters } from 'node:util';
import { findChromium } from './chromium.mjs';
import { installPackages } from './packages.mjs';
import { run, runPackage } from './processes.mjs';
import { buildSettings, buildWeb } from './web.mjs';

process.chdir(fileURLToPath(new URL('..', import.meta.url)));
const scratch = mkdtempSync(join(tmpdir(), 'tandrel-test-'));
// Exit handlers cannot wait for anything, hence the synchronous removal.
process.on('exit', () => rmSync(scratch, { recursive: true, force: true }));
const tsx = ['--import', 'tsx'];

/** Words after `npm test --` choose the checks and test files whose name holds one of them. */
const words = process.argv.slice(2);
/**
 * Without words everything is chosen; the word types picks both type checks, and android both
 * bundles.
 */
const isChosen = name => !words.length || words.some(word => name.includes(word));

const LINES_SHOWN = 60;
const shorten = output => output.split('\n').slice(0, LINES_SHOWN).join('\n');

async function check(command) {
  const { code, output } = await command();
  // A check counts as one, whatever the number of complaints in its output.
  return { passed: code ? 0 : 1, failed: code ? 1 : 0, output: shorten(output) };
}

const checks = {
  'format and lint': () =>
    runPackage('@biomejs/biome/bin/biome', ['ci', '--error-on-warnings', '--colors=off', '--max-diagnostics=20', '.']),
  'types in the browser': () => runPackage('typescript/bin/tsc', ['-p', '.', '--pretty', 'false']),
  'types on devices': () => runPackage('typescript/bin/tsc', ['-p', 'tsconfig.native.json', '--pretty', 'false']),
  'direction of imports': () => run(process.execPath, [...tsx, 'scripts/imports.ts']),
  'android bundle': () =>
    runPackage('expo/bin/cli', ['export', '-p', 'android', '--output-dir', join(scratch, 'android')], {
      env: { ...buildSettings, EXPO_PUBLIC_SIMULATOR: '' },
    }),
  // The whole application with it would be the same as above but for this.
  'android bundle of Firebase': () =>
    runPackage('expo/bin/cli', [
      ...['export:embed', '--platform', 'android', '--dev', 'false', '--minify', 'false'],
      ...['--entry-file', 'app/platform/backend/firebase/index.native.ts'],
      ...['--bundle-output', join(scratch, 'firebase.js')],
    ]),
};

async function unitsAndComponents() {
  const results = join(scratch, 'jest.json');
  // Half the processors, since the checks run at the same time: 8 give 4 workers, and a single one
  // still gives 1.
  const workers = `--maxWorkers=${Math.max(1, Math.floor(availableParallelism() / 2))}`;
  const { output } = await runPackage('jest/bin/jest.js', [
    ...['--silent', '--passWithNoTests', '--json', `--outputFile=${results}`],
    ...[workers, '--forceExit', ...words],
  ]);
  let jest;
  try {
    jest = JSON.parse(readFileSync(results, 'utf8'));
  } catch {
    // Without a readable result file jest did not get as far as reporting, so its printed output
    // stands in as one failure.
    return { passed: 0, failed: 1, output: shorten(output) };
  }
  const broken = jest.testResults.filter(file => file.status === 'failed');
  // A suite that could not run counts as a failure beside the failed tests. If both counts are 0
  // and jest still reports no success, the sum falls through to 1.
  return {
    passed: jest.numPassedTests,
    failed: jest.numFailedTests + jest.numRuntimeErrorTestSuites || Number(!jest.success),
    output: broken.map(file => `${file.name}\n${shorten(file.message)}`).join('\n\n'),
  };
}

/** What a flow has shown, with its file. */
const tell = ({ file, name, text }) => `${name} (${file})\n${text}`;

async function flows(files, browser) {
  // Commands started by run inherit this environment, which is how the browser's path and the
  // build's folder reach scripts/flows.mjs.
  process.env.CHROMIUM_PATH = await browser;
  process.env.WEB_DIR = await buildWeb();
  const results = join(scratch, 'flows.json');
  const { output } = await run(process.execPath, [...tsx, 'scripts/flows.mjs', results, ...files]);
  if (!existsSync(results)) return { passed: 0, failed: 1, output };
  const { passed, failures, unsteady } = JSON.parse(readFileSync(results, 'utf8'));
  return {
    passed,
    failed: failures.length,
    output: [output, ...failures.map(failure => `✖ ${tell(failure)}`)].join('\n\n').trim(),
    unsteady: unsteady.map(tell),
  };
}

let passed = 0;
let failed = 0;
/** Flows that failed among the others and passed alone. */
const unsteady = [];
const seconds = since => `${((Date.now() - since) / 1000).toFixed(1)} s`;

async function report(name, work) {
  const since = Date.now();
  // A rejection becomes one failure here, so the other work in the same Promise.all is still
  // waited for and reported.
  const result = await work().catch(error => ({ passed: 0, failed: 1, output: error.message }));
  passed += result.passed;
  failed += result.failed;
  unsteady.push(...(result.unsteady ?? []));
  const count = result.passed + result.failed;
  // Nothing matched the words, as when jest finds no test, so no line is printed.
  if (!count) return;
  const sum = result.failed ? `${result.failed} of ${count} failed` : count > 1 ? `${count} passed` : 'passed';
  console.log(`${result.failed ? '✖' : '✔'} ${name}: ${sum} in ${seconds(since)}`);
  if (result.failed) console.log(`\n${stripVTControlCharacters(result.output)}\n`);
}

/** The longest come first, so that none is left to run alone at the end. */
const flowFiles = readdirSync('tests/flows', { recursive: true })
  .filter(name => name.endsWith('.flow.ts') && isChosen(name))
  .map(name => join('tests/flows', name))
  .sort((a, b) => statSync(b).size - statSync(a).size);

try {
  // The search for the browser starts only if a flow was chosen, and runs while the packages are
  // being installed.
  const browser = flowFiles.length ? findChromium() : null;
  await Promise.all([installPackages(), browser]);
  await Promise.all([
    ...Object.keys(checks)
      .filter(isChosen)
      .map(name => report(name, () => check(checks[name]))),
    report('units and components', unitsAndComponents),
  ]);
  // They come last: whoever clicks needs a machine that is not compiling meanwhile.
  if (flowFiles.length) await report('flows', () => flows(flowFiles, browser));
} catch (error) {
  console.log(error.message);
  failed++;
}
// Zero on both sides means that the words matched nothing; this counts as a failure, so a mistyped
// name does not look like success.
if (!passed && !failed) {
  console.log(`No test or check is called ${words.join(' or ')}.`);
  failed++;
}
for (const one of unsteady) console.log(`\n⚠ unsteady, begin with it: ${one}\n`);
process.exitCode = failed ? 1 : 0;
console.log(`${passed} passed, ${failed} failed`);

import { spawn } from 'node:child_process';
import { constants } from 'node:os';

const LONGEST_MINUTES = 15;
const SIGNALS = ['SIGINT', 'SIGTERM', 'SIGHUP'];
const running = new Set();

function end({ pid }) {
  try {
    process.kill(-pid, 'SIGTERM');
  } catch {} // it has just ended by itself
}
const endAll = () => running.forEach(end);
const leave = signal => process.exit(128 + constants.signals[signal]);

/**
 * Runs a command to its end and gives its exit code and all it printed.
 * It gets a process group of its own, so that nothing it starts outlives this process.
 */
export function run(command, args, { env = {} } = {}) {
  if (!running.size) {
    process.on('exit', endAll);
    for (const signal of SIGNALS) process.on(signal, leave);
  }
  const child = spawn(command, args, {
    detached: true,
    env: { ...process.env, ...env },
    stdio: ['ignore', 'pipe', 'pipe'],
  });
  running.add(child);
  let output = '';
  for (const stream of [child.stdout, child.stderr]) stream.setEncoding('utf8').on('data', text => (output += text));
  const limit = setTimeout(() => {
    output += `\nStopped, since it took more than ${LONGEST_MINUTES} minutes.`;
    end(child);
  }, LONGEST_MINUTES * 60_000);

  return new Promise(resolve => {
    const finish = code => {
      clearTimeout(limit);
      running.delete(child);
      if (!running.size) {
        process.off('exit', endAll);
        for (const signal of SIGNALS) process.off(signal, leave);
      }
      resolve({ code: code ?? 1, output: output.trim() });
    };
    child.on('close', finish).on('error', error => {
      output += error.message;
      finish(1);
    });
  });
}

/** The command line of a package, without the wrapper that would leave its children behind. */
export const runPackage = (file, args, options) => run(process.execPath, [`node_modules/${file}`, ...args], options);

import { spawn } from 'node:child_process';
import { constants } from 'node:os';

const running = new Set();
const SIGNALS = ['SIGINT', 'SIGTERM', 'SIGHUP'];

function endAll() {
  for (const { pid } of running) {
    try {
      process.kill(-pid, 'SIGTERM');
    } catch {} // it has just ended by itself
  }
}
const leave = signal => process.exit(128 + constants.signals[signal]);

/**
 * Runs a command to its end and gives its exit code and all it printed; with `show`, it prints as it goes.
 * It gets a process group of its own, so that nothing it starts outlives this process.
 */
export function run(command, args, { env = {}, show = false } = {}) {
  if (!running.size) {
    process.on('exit', endAll);
    for (const signal of SIGNALS) process.on(signal, leave);
  }
  const child = spawn(command, args, {
    detached: true,
    env: { ...process.env, ...env },
    stdio: ['ignore', show ? 'inherit' : 'pipe', show ? 'inherit' : 'pipe'],
  });
  running.add(child);
  let output = '';
  for (const stream of [child.stdout, child.stderr]) stream?.setEncoding('utf8').on('data', text => (output += text));
  return new Promise(resolve => {
    const end = code => {
      running.delete(child);
      if (!running.size) {
        process.off('exit', endAll);
        for (const signal of SIGNALS) process.off(signal, leave);
      }
      resolve({ code: code ?? 1, output: output.trim() });
    };
    child.on('close', end).on('error', error => {
      output += error.message;
      end(1);
    });
  });
}

/** The command line of a package, without the wrapper that would leave its children behind. */
export const runPackage = (file, args, options) => run(process.execPath, [`node_modules/${file}`, ...args], options);

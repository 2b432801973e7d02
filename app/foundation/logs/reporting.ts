import type { LogAction } from './opsLog';

/** Takes the records of the operations log and the crash reports. */
export interface Reporting {
  record(action: LogAction, data: unknown): void;
  crash(failure: unknown): void;
}

const MAX_WAITING = 100;
const waiting: ((to: Reporting) => void)[] = [];
let reporting: Reporting | null = null;

/** The operations log registers here, so that records and pure functions can report without knowing the device. */
export const provideReporting = (port: Reporting | null) => {
  reporting = port;
  if (port) for (const send of waiting.splice(0)) send(port);
};

/** What is reported before the log has been loaded waits for it. */
export const report = (send: (to: Reporting) => void) => {
  if (reporting) send(reporting);
  else if (waiting.length < MAX_WAITING) waiting.push(send);
};

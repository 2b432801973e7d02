/*
 * Listens to the native debug module and passes what it says to the log function given to the
 * constructor. Starting also looks up how the previous run ended; that is always recorded if
 * known, and reported as an error too if it is among the crashes. Platforms without a debug module
 * do nothing.
 */
import { debugModule } from '@/platform/debug';
import { error } from './errors';
import { LogAction } from './opsLog';

/** Endings that point at a fault of the application, not at the person or the system closing it. */
const CRASHES = [
  'CRASH',
  'CRASH_NATIVE',
  'ANR',
  'LOW_MEMORY',
  'INITIALIZATION_FAILURE',
  'EXCESSIVE_RESOURCE_USAGE',
  'SIGNALED',
  'DEPENDENCY_DIED',
];

/** Brings the native side's log lines, and the reason why the previous run ended, into the operations log. */
export class NativeRelay {
  /**
   * Set while listening, which makes a second `start` do nothing.
   */
  #stopListening: (() => void) | null = null;

  constructor(private readonly log: (action: LogAction, data: unknown) => void) {}

  start() {
    if (!debugModule || this.#stopListening) return;
    try {
      this.#record({ message: 'starting DebugModule' });
      debugModule.start?.();
      this.#stopListening = debugModule.listen(this.onLogReceive);
      // Not awaited: it catches its own failures and must not hold up the start.
      void this.reportLastExitReason();
    } catch (failure) {
      console.log('LogManager/start error:', failure);
      error('LogManager/start', failure);
    }
  }

  stop() {
    try {
      debugModule?.stop?.();
    } catch (failure) {
      console.log('LogManager/release DebugModule.stop', failure);
    }
    // Outside the `try`, so that the listener is removed even if the module fails to stop.
    this.#stopListening?.();
    this.#stopListening = null;
  }

  /**
   * An arrow function, because `listen` receives it without its object.
   */
  onLogReceive = (message: unknown) => {
    if (message === undefined || message === null) return;
    const isRecord = typeof message === 'object' && !Array.isArray(message);
    this.#record(isRecord ? message : { message });
  };

  async reportLastExitReason() {
    try {
      const exit = await debugModule?.getLastExitReason?.();
      if (!exit) return;
      const { reasonName, importance, status, timestamp, description, trace } = exit;
      this.#record({ type: 'previous_app_exit', reason: reasonName, importance, status, timestamp, description });
      if (!CRASHES.includes(reasonName)) return;
      const summary = `Previous app exit: ${reasonName} (status=${status}) ${description ?? ''}`;
      error('AppExitReason', new Error(trace ? `${summary}\n${trace}` : summary));
    } catch (failure) {
      console.log('reportLastExitReason error:', failure);
    }
  }

  #record(data: object) {
    // The data comes last, so its own `type` replaces the default.
    this.log(LogAction.GENERAL, { type: 'native_debug', ...data });
  }
}

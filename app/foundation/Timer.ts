import { EventManager, EventType } from './EventManager';
import { error } from './logs/errors';

/** Repeats a callback while the application is in the foreground. */
export class Timer {
  #tick: ReturnType<typeof setTimeout> | null = null;
  #interrupted = false;
  #subscriptions = [
    EventManager.getInstance().subscribeEvent(EventType.APPLICATION_OPENNED, () => this.resume()),
    EventManager.getInstance().subscribeEvent(EventType.APPLICATION_CLOSED, () => this.pause()),
  ];

  constructor(
    private interval: number,
    private callback: () => void,
  ) {}

  start() {
    this.resume();
  }

  resume() {
    if (this.interval <= 0) return;
    this.#interrupted = false;
    this.#schedule();
  }

  /** The tick that is already waiting still fires once. */
  pause() {
    this.#interrupted = true;
  }

  /** Counts from the next tick that is scheduled. */
  setInterval(milliseconds: number) {
    this.interval = milliseconds;
  }

  isInterrupted() {
    return this.#interrupted;
  }

  release() {
    this.interval = 0;
    this.#interrupted = true;
    this.callback = () => {};
    for (const subscription of this.#subscriptions) subscription.unsubscribe();
  }

  #schedule() {
    this.#tick ??= setTimeout(() => {
      this.#tick = null;
      try {
        this.callback();
      } catch (failure) {
        error('Timer/tick', failure);
      }
      if (!this.#interrupted && this.interval > 0) this.#schedule();
    }, this.interval);
  }
}

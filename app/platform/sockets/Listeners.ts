/** Who wants to hear of which event. What happens while nobody listens waits for the next listener. */
export class Listeners {
  #all = new Map<string, Set<(value?: any) => void>>();
  #missed: { event: string; value: unknown }[] = [];

  on = (event: string, run: (value?: any) => void) => {
    const set = this.#all.get(event) ?? new Set();
    this.#all.set(event, set.add(run));
    const early = this.#missed.filter(one => one.event === event);
    this.#missed = this.#missed.filter(one => one.event !== event);
    queueMicrotask(() => {
      for (const { value } of early) run(value);
    });
    return () => void set.delete(run);
  };

  tell(event: string, value?: unknown) {
    const runs = [...(this.#all.get(event) ?? [])];
    if (!runs.length) this.#missed.push({ event, value });
    for (const run of runs) run(value);
  }
}

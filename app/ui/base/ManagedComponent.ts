import { EventManager, type EventPayload, type EventType } from '@/foundation/EventManager';
import { BaseComponent } from './BaseComponent';

/** What it starts ends with it: subscriptions, timers, and answers that come too late. */
export class ManagedComponent<P = {}, S = {}> extends BaseComponent<P, S> {
  protected releases = new Set<() => void>();
  private turns = new Map<string, object>();

  /** `hears`: whether it is meant now. */
  protected listen<Type extends EventType>(
    type: Type,
    handler: (payload: EventPayload<Type>) => void,
    hears?: () => boolean,
  ) {
    const subscriber = EventManager.getInstance().subscribeEvent(type, handler, hears);
    this.releases.add(() => subscriber.unsubscribe());
  }

  protected later(ms: number, run: () => void) {
    const release = () => clearTimeout(timer);
    const timer = setTimeout(() => {
      this.releases.delete(release);
      run();
    }, ms);
    this.releases.add(release);
  }

  /** Begins a turn of that name. What it returns answers whether this is still the newest one. */
  protected turn(name: string) {
    const turn = {};
    this.turns.set(name, turn);
    return () => this.turns.get(name) === turn;
  }

  override componentWillUnmount() {
    this.turns.clear();
    for (const release of this.releases) release();
    this.releases.clear();
  }
}

import type { PresenceChange } from '@/api/presence';
import type { WebPresence } from '@/models/presence/WebPresence';

/**
 * Saves one change after the other, so that of two quick ones the later counts. What was refused stays as people have left
 * it, and goes along with the next change.
 */
export class PresenceSaver {
  private unsaved: PresenceChange = {};
  private last: Promise<unknown> = Promise.resolve();

  constructor(private readonly send: (change: PresenceChange) => Promise<unknown>) {}

  /** The record as people have arranged it. */
  show = (saved: WebPresence) => saved.copyWith(this.unsaved as Partial<WebPresence>);

  forget(name: keyof PresenceChange) {
    delete this.unsaved[name];
  }

  save(change: PresenceChange): Promise<void> {
    Object.assign(this.unsaved, change);
    const run = async () => {
      const sent = { ...this.unsaved };
      if (!Object.keys(sent).length) return;
      await this.send(sent);
      for (const name of Object.keys(sent) as (keyof PresenceChange)[])
        if (this.unsaved[name] === sent[name]) delete this.unsaved[name];
    };
    const turn = this.last.then(run, run);
    this.last = turn.catch(() => {});
    return turn;
  }
}

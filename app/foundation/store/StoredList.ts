import { error } from '@/foundation/logs/errors';
import type { ApplicationPreference } from './ApplicationPreference';
import { DatabaseManager } from './DatabaseManager';

/** A short list that outlives the application. Whatever changes it at once does so one after the other, and loses nothing. */
export class StoredList<Entry> {
  private turn: Promise<unknown> = Promise.resolve();

  constructor(
    private readonly preference: ApplicationPreference,
    private readonly revive: (stored: any) => Entry = stored => stored,
  ) {}

  private async load(): Promise<Entry[]> {
    const stored = await DatabaseManager.getInstance().getPreference(this.preference);
    return JSON.parse(stored || '[]').map((one: unknown) => this.revive(one));
  }

  /** With every change that was asked for before. */
  async read(): Promise<Entry[]> {
    await this.turn;
    return this.load();
  }

  /** Never fails: what could not be written is reported, and the list stays as it was. */
  change(work: (entries: Entry[]) => Entry[]): Promise<unknown> {
    this.turn = this.turn
      .then(async () => {
        const entries = work(await this.load());
        await DatabaseManager.getInstance().setPreference(this.preference, JSON.stringify(entries));
      })
      .catch(failure => error(`StoredList/change ${this.preference}`, failure));
    return this.turn;
  }
}

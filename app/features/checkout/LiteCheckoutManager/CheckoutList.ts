import { error } from '@/foundation/logs/errors';
import type { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';

/** A list of checkouts on the device's disk, the oldest first. Its changes follow each other, so that none is lost. */
export class CheckoutList<Entry extends { checkoutId: string }> {
  private turn: Promise<unknown> = Promise.resolve();

  constructor(
    private readonly preference: ApplicationPreference,
    private readonly changed: () => void,
    /** Hears how many there will be, and has them saved. */
    private readonly counted = (_count: number, save: () => Promise<void>) => save(),
  ) {}

  load = async (): Promise<Entry[]> => {
    const text = await DatabaseManager.getInstance().getPreference(this.preference);
    try {
      const list = JSON.parse(text || '[]');
      return Array.isArray(list) ? list : [];
    } catch (failure) {
      error('LiteCheckoutManager/load', failure);
      return [];
    }
  };

  save = async (list: readonly Entry[]) => {
    const store = DatabaseManager.getInstance();
    await this.counted(list.length, () =>
      list.length
        ? store.setPreference(this.preference, JSON.stringify(list))
        : store.removePreference(this.preference),
    );
    this.changed();
  };

  private change(edit: (list: Entry[]) => Entry[]): Promise<void> {
    const change = this.turn.then(async () => this.save(edit(await this.load())));
    this.turn = change.catch(() => {});
    return change;
  }

  /** An earlier record of the same checkout gives way to this one. */
  put = (entry: Entry) => this.change(list => [...list.filter(one => one.checkoutId !== entry.checkoutId), entry]);
  /** The record as it is now, in its place; nothing if it has gone. */
  update = (entry: Entry) => this.change(list => list.map(one => (one.checkoutId === entry.checkoutId ? entry : one)));
  remove = (checkoutId: string) => this.change(list => list.filter(one => one.checkoutId !== checkoutId));
  find = async (checkoutId: string) => (await this.load()).find(one => one.checkoutId === checkoutId) ?? null;
}

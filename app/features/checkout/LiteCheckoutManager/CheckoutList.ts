import { error } from '@/foundation/logs/errors';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';

const { LITE_CHECKOUTS_UNREADABLE } = ApplicationPreference;
const store = () => DatabaseManager.getInstance();

/** Support may still read what this build cannot, whatever was put aside before. */
async function putAside(text: string) {
  const before = await store().getPreference(LITE_CHECKOUTS_UNREADABLE);
  await store().keepPreference(LITE_CHECKOUTS_UNREADABLE, [before, text].filter(Boolean).join('\n'));
}

/** A list of checkouts on the device's disk, the oldest first. Its changes follow each other, so that none is lost. */
export class CheckoutList<Entry extends { checkoutId: string }> {
  private turn: Promise<unknown> = Promise.resolve();

  constructor(
    private readonly preference: ApplicationPreference,
    private readonly changed: () => void,
    /** Hears how many there were and will be, and has them saved. */
    private readonly counted = (_before: number, _after: number, save: () => Promise<void>) => save(),
  ) {}

  /** Null for a text that is no list. */
  private async read(): Promise<{ text: string | null; list: Entry[] | null }> {
    const text = await store().getPreference(this.preference);
    try {
      const list = JSON.parse(text || '[]');
      return { text, list: Array.isArray(list) ? list : null };
    } catch (failure) {
      error('LiteCheckoutManager/load', failure);
      return { text, list: null };
    }
  }

  load = async (): Promise<Entry[]> => (await this.read()).list ?? [];
  save = (list: readonly Entry[]) => this.change(() => [...list]);

  /** Fails unless the list lies on the disk afterwards. */
  private change(edit: (list: Entry[]) => Entry[]): Promise<void> {
    const change = this.turn.then(async () => {
      const { text, list } = await this.read();
      if (text && !list) await putAside(text);
      const before = list ?? [];
      const after = edit(before);
      await this.counted(before.length, after.length, () =>
        after.length
          ? store().keepPreference(this.preference, JSON.stringify(after))
          : store().removePreference(this.preference),
      );
      this.changed();
    });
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

import { ConnectionManager } from '@/api/ConnectionManager';
import { type MediaAdEvent, MediaApi } from '@/api/media';
import { error } from '@/foundation/logs/errors';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { newUuid } from '@/foundation/uuid';
import type { RailScope } from './MediaAdRailManager';

interface Item extends MediaAdEvent {
  /** The key of the request that takes it along. Should its answer get lost, the same one goes out again. */
  request?: string;
}

const SEND_EVERY_MS = 5 * 60_000;

/** What customers have seen and the server has yet to hear of. It stays on the device's disk over a restart. */
export class AdBatch {
  private last: Promise<unknown> = Promise.resolve();
  private isSending = false;

  async getBatchItems(): Promise<Item[]> {
    try {
      const text = await DatabaseManager.getInstance().getPreference(ApplicationPreference.MEDIA_AD_BATCH_ITEMS);
      const items = text ? JSON.parse(text) : [];
      return Array.isArray(items) ? items : [];
    } catch (failure) {
      error('MediaAdRailManager/getBatchItems', failure);
      return [];
    }
  }

  private async getLastBatchDate() {
    const text = await DatabaseManager.getInstance().getPreference(ApplicationPreference.MEDIA_AD_BATCH_DATE);
    return Number.parseInt(text ?? '', 10) || 0;
  }
  private setLastBatchDate = (at: number) =>
    DatabaseManager.getInstance().setPreference(ApplicationPreference.MEDIA_AD_BATCH_DATE, String(at));

  /** One change after the other: what is seen while others are being sent is not lost with them. */
  private change(edit: (items: Item[]) => Item[]): Promise<Item[]> {
    const turn = this.last.then(async () => {
      const before = await this.getBatchItems();
      const items = edit(before);
      if (items !== before)
        await DatabaseManager.getInstance().setPreference(
          ApplicationPreference.MEDIA_AD_BATCH_ITEMS,
          JSON.stringify(items),
        );
      return items;
    });
    this.last = turn.catch(() => {});
    return turn;
  }

  async addToBatch(event: MediaAdEvent) {
    try {
      await this.change(items => [...items, event]);
    } catch (failure) {
      error('MediaAdRailManager/addToBatch', failure);
    }
  }

  async checkAndSendBatch(scope: RailScope) {
    try {
      const isDue = Date.now() - (await this.getLastBatchDate()) >= SEND_EVERY_MS;
      const [first] = await this.getBatchItems();
      if (isDue || first?.request) await this.send(scope);
    } catch (failure) {
      error('MediaAdRailManager/checkAndSendBatch', failure);
    }
  }

  async forceSendBatch(scope: RailScope) {
    try {
      await this.send(scope);
    } catch (failure) {
      error('MediaAdRailManager/forceSendBatch', failure);
    }
  }

  private async send({ userId, businessId }: RailScope) {
    if (this.isSending) return;
    this.isSending = true;
    try {
      let key = await this.takeAlong();
      for (; key; key = await this.takeAlong()) {
        const items = (await this.getBatchItems()).filter(({ request }) => request === key);
        const events = items.map(({ mediaAdId, type }) => ({ mediaAdId, type }));
        await ConnectionManager.getInstance(MediaApi).withKey(key).incrementMediaAdBatch(userId, businessId, events);
        await this.change(all => all.filter(({ request }) => request !== key));
      }
      await this.setLastBatchDate(Date.now());
    } finally {
      this.isSending = false;
    }
  }

  /** The key under which something has to go out: that of an earlier try, or a new one for all that is there. */
  private async takeAlong(): Promise<string | undefined> {
    const request = newUuid();
    const [first] = await this.change(items =>
      !items.length || items[0].request ? items : items.map(item => ({ ...item, request })),
    );
    return first?.request;
  }
}

import { AssistanceApi } from '@/api/assistance';
import { ConnectionManager } from '@/api/ConnectionManager';
import { OrderManager } from '@/features/draft/OrderManager';
import { EventManager, EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { session } from '@/foundation/session';
import { SyncEntityType } from '@/models/customers/Sync';
import type { Order } from '@/models/orders/Order';
import { backend } from '@/platform/backend';
import type { Condition, HostedDocument } from '@/platform/backend/contract';

const MOST = 20;
/** The feed is kept whole since its listener began; after so many changes it begins anew. */
const LONG_FEED = 200;
const AGAIN_MS = 30_000;

/** Listens to what colleagues do with orders and with working hours, and tells it here as if it were done on this device. */
class ColleagueFeed {
  private stop: (() => void) | null = null;
  private again: ReturnType<typeof setTimeout> | null = null;
  private isOver = false;
  private reached = 0;
  /** When each order was changed last, as far as anybody here was told. */
  private changedAt = new Map<number | null, number>();
  private subscriber = EventManager.getInstance().subscribeEvent(EventType.ORDER_CHANGED, ({ id, updatedAt }) => {
    this.changedAt.set(id, Number(updatedAt));
  });

  async begin() {
    const owner = session().getOwner();
    const firebaseId = session().getUser()?.firebaseId;
    if (!owner || !firebaseId) return;
    try {
      this.reached ||= await ConnectionManager.getInstance(AssistanceApi).retrieveCounters(
        owner.userId,
        owner.businessId,
      );
      if (!this.isOver) this.listen(firebaseId);
    } catch (failure) {
      this.beginAgain(failure);
    }
  }

  private beginAgain = (failure: unknown) => {
    error('followColleagues', failure);
    if (!this.isOver) this.again = setTimeout(() => this.begin(), AGAIN_MS);
  };

  private listen(firebaseId: string) {
    this.stop?.();
    const where: Condition[] = [
      ['version', '>', this.reached],
      ['entity', 'in', [SyncEntityType.ORDER, SyncEntityType.SCHEDULE]],
    ];
    this.stop = backend.documents.listenToQuery(
      { collection: `users/${firebaseId}/syncs`, where, orderBy: ['version', 'asc'] },
      documents => {
        this.handleOnChanges(documents);
        if (documents.length > LONG_FEED) this.listen(firebaseId);
      },
      this.beginAgain,
    );
  }

  /** The feed comes whole each time. After a long sleep only the newest changes are worth a request each. */
  private handleOnChanges(documents: HostedDocument[]) {
    const fresh = documents.flatMap(({ data }) => (data && Number(data.version) > this.reached ? [data] : []));
    if (!fresh.length) return;
    this.reached = Number(fresh.at(-1)!.version);
    // An answer that is on its way already may not know of them.
    EventManager.getInstance().told++;
    const orders = fresh.filter(({ entity }) => entity === SyncEntityType.ORDER);
    if (orders.length < fresh.length) EventManager.getInstance().dispatchEvent(EventType.SCHEDULE_ADJUSTMENT_CHANGED);
    const ids = [...new Set(orders.flatMap(({ entityId }) => (entityId ? [Number(entityId)] : [])))].slice(-MOST);
    for (const id of ids) this.tell(id).catch(failure => error('followColleagues/tell', failure));
  }

  private async tell(id: number) {
    const order = await OrderManager.getInstance().retrieveOrder(session().getUser()?.id ?? null, id);
    if (!this.isOver && !this.isOutdated(order))
      EventManager.getInstance().dispatchEvent(EventType.ORDER_CHANGED, order);
  }

  /** A late answer must not undo what somebody has done since. */
  private isOutdated({ id, updatedAt }: Order) {
    return Number(updatedAt) < (this.changedAt.get(id) ?? 0);
  }

  end() {
    this.isOver = true;
    if (this.again) clearTimeout(this.again);
    this.subscriber.unsubscribe();
    this.stop?.();
  }
}

let feed: ColleagueFeed | null = null;
let followers = 0;

/** For as long as a screen shows orders or calendars; all of them share one connection. Gives how to end it. */
export function followColleagues(): () => void {
  followers++;
  if (!feed) {
    feed = new ColleagueFeed();
    void feed.begin();
  }
  let isFollowing = true;
  return () => {
    if (!isFollowing) return;
    isFollowing = false;
    if (--followers) return;
    feed?.end();
    feed = null;
  };
}

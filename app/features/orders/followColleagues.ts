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

/** Listens to what colleagues do with orders and with working hours, and tells it here as if it were done on this device. */
class ColleagueFeed {
  private stop: (() => void) | null = null;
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
    this.reached = await ConnectionManager.getInstance(AssistanceApi).retrieveCounters(owner.userId, owner.businessId);
    if (this.isOver) return;
    const where: Condition[] = [
      ['version', '>', this.reached],
      ['entity', 'in', [SyncEntityType.ORDER, SyncEntityType.SCHEDULE]],
    ];
    this.stop = backend.documents.listenToQuery(
      { collection: `users/${firebaseId}/syncs`, where, orderBy: ['version', 'asc'] },
      this.handleOnChanges,
      failure => error('followColleagues', failure),
    );
  }

  /** The feed comes whole each time. After a long sleep only the newest changes are worth a request each. */
  private handleOnChanges = (documents: HostedDocument[]) => {
    const fresh = documents.flatMap(({ data }) => (data && Number(data.version) > this.reached ? [data] : []));
    if (!fresh.length) return;
    this.reached = Number(fresh.at(-1)!.version);
    // An answer that is on its way already may not know of them.
    EventManager.getInstance().told++;
    const orders = fresh.filter(({ entity }) => entity === SyncEntityType.ORDER);
    if (orders.length < fresh.length) EventManager.getInstance().dispatchEvent(EventType.SCHEDULE_ADJUSTMENT_CHANGED);
    const ids = [...new Set(orders.map(({ entityId }) => Number(entityId)))].slice(-MOST);
    for (const id of ids) this.tell(id).catch(failure => error('followColleagues/tell', failure));
  };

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
    feed.begin().catch(failure => error('followColleagues/begin', failure));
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

import { AssistanceApi } from '@/api/assistance';
import { ConnectionManager } from '@/api/ConnectionManager';
import { InvoicesApi } from '@/api/invoices';
import { OrderManager } from '@/features/draft/OrderManager';
import { isRefused } from '@/foundation/attempts';
import { EventAction, EventManager, EventType, type Subscriber } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { session } from '@/foundation/session';
import { EntityAction, SyncEntityType } from '@/models/customers/Sync';
import type { Order } from '@/models/orders/Order';
import { backend } from '@/platform/backend';
import type { Condition, Fields, HostedDocument } from '@/platform/backend/contract';
import type { Manager } from '@/shell/business';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

/** More than these are not worth a request each: whoever shows them reads them anew. */
const MOST = 20;
/** The feed is kept whole since its listener began; after so many changes it begins anew. */
const LONG_FEED = 200;
const AGAIN_MS = 30_000;
/** An order whose answer was lost is wrong on the screen until then. */
const MISSED_MS = 5_000;

const { ORDER, INVOICE, ITEM, SCHEDULE, MEMBER, RESERVATION, EVENT, OPTIONS, TIPS, TERMINAL } = SyncEntityType;
const FOLLOWED = [ORDER, INVOICE, ITEM, SCHEDULE, MEMBER, RESERVATION, EVENT, OPTIONS, TIPS, TERMINAL];

/** What has become of each record; without a number where changes were missed. */
const lastOf = (changes: readonly Fields[]) =>
  new Map(
    changes.map(({ action, entityId }) => [
      Number(entityId) || undefined,
      action === EntityAction.DELETED ? EventAction.DELETE : EventAction.UPDATE,
    ]),
  );

/** What is switched on or off at one till holds at all of them. */
function followOptions(businessId: number | null, options: object) {
  ApplicationManager.getInstance().applyEntityOptionsLocally(session().getUser()?.id ?? null, businessId, options);
  EventManager.getInstance().dispatchEvent(EventType.TAB_BAR_OPTION_CHANGED);
}

/**
 * Listens to what colleagues do with orders, reservations, events, working hours, the team and the settings, and to what
 * runs out, and tells it here as if it were done on this device.
 */
class ColleagueFeed {
  private stop: (() => void) | null = null;
  private again: ReturnType<typeof setTimeout> | null = null;
  private late: ReturnType<typeof setTimeout> | null = null;
  private isCutOff = false;
  private stopWatching: () => void;
  private isOver = false;
  private reached = 0;
  /** Changed orders whose answer was lost. */
  private missed = new Set<number>();
  /** When each order was changed last, as far as anybody here was told. */
  private changedAt = new Map<number | null, number>();
  private subscriber = EventManager.getInstance().subscribeEvent(EventType.ORDER_CHANGED, ({ id, updatedAt }) => {
    this.changedAt.set(id, Number(updatedAt));
  });

  constructor(private readonly readAnew: () => void) {
    this.stopWatching = backend.documents.watchConnection(this.handleOnConnection);
  }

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
      ['entity', 'in', FOLLOWED],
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

  /** The feed comes whole each time, and only as far back as it is kept. */
  private handleOnChanges(documents: HostedDocument[]) {
    const fresh = documents.flatMap(({ data }) => (data && Number(data.version) > this.reached ? [data] : []));
    if (!fresh.length) return;
    this.reached = Number(fresh.at(-1)!.version);
    // An answer that is on its way already may not know of them.
    EventManager.getInstance().told++;
    const of = (type: SyncEntityType) => fresh.filter(({ entity }) => entity === type);
    const orders = of(SyncEntityType.ORDER);
    if (of(SyncEntityType.SCHEDULE).length)
      EventManager.getInstance().dispatchEvent(EventType.SCHEDULE_ADJUSTMENT_CHANGED);
    if (of(MEMBER).length) void this.readTeam();
    for (const { payload, businessId } of of(OPTIONS).slice(-1))
      followOptions(Number(businessId) || null, payload as object);
    if (of(TIPS).length) void ApplicationManager.getInstance().loadTipSetting();
    if (of(TERMINAL).length) EventManager.getInstance().dispatchEvent(EventType.MERCHANT_CHANGED);
    if (of(ITEM).length)
      EventManager.getInstance().dispatchEvent(EventType.CATEGORY_CHANGED, { action: EventAction.UPDATE });
    for (const [reservationId, action] of lastOf(of(RESERVATION)))
      EventManager.getInstance().dispatchEvent(EventType.RESERVATION_CHANGED, { action, reservationId });
    for (const [eventId, action] of lastOf(of(EVENT)))
      EventManager.getInstance().dispatchEvent(EventType.EVENT_CHANGED, { action, eventId });
    const idsOf = (changes: typeof fresh) => [
      ...new Set(changes.flatMap(({ entityId }) => (entityId ? [Number(entityId)] : []))),
    ];
    const ids = idsOf(orders);
    for (const id of idsOf(of(SyncEntityType.INVOICE)).slice(-MOST)) this.tellInvoice(id);
    // A device with one job shows none of them.
    if (!followers.size) return;
    if (ids.length > MOST || orders.some(({ action }) => action === EntityAction.MISSED)) this.readAnew();
    else this.tellAll(ids);
  }

  private tellAll(ids: Iterable<number>) {
    for (const id of ids)
      this.tell(id).catch(failure => {
        error('followColleagues/tell', failure);
        if (this.isOver) return;
        if (isRefused(failure)) EventManager.getInstance().dispatchEvent(EventType.ORDER_HIDDEN, { id });
        else this.tellAgain(id);
      });
  }

  /** Also after a change on this very device: screens need not read it themselves. */
  private async readTeam() {
    await ApplicationManager.getInstance().loadBusinessMemberDetails(true);
    if (!this.isOver) EventManager.getInstance().dispatchEvent(EventType.BUSINESS_USER_CHANGED, undefined);
  }

  /** Only devices that show invoices ask for it. */
  private async tellInvoice(id: number) {
    const { userId = null, businessId = null } = session().getOwner() ?? {};
    if (!invoiceFollowers.size) return;
    try {
      const invoice = await ConnectionManager.getInstance(InvoicesApi).retrieveInvoice(userId, businessId, id);
      if (!this.isOver) EventManager.getInstance().dispatchEvent(EventType.INVOICE_CHANGED, invoice);
    } catch (failure) {
      error('followColleagues/tellInvoice', failure);
    }
  }

  private tellAgain(id: number) {
    this.missed.add(id);
    this.late ??= setTimeout(this.tellMissed, MISSED_MS);
  }

  private tellMissed = () => {
    if (this.late) clearTimeout(this.late);
    this.late = null;
    const ids = [...this.missed];
    this.missed.clear();
    this.tellAll(ids);
  };

  private handleOnConnection = (isConnected: boolean) => {
    const isBack = this.isCutOff && isConnected;
    this.isCutOff = !isConnected;
    if (!isBack) return;
    this.readAnew();
    this.tellMissed();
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
    for (const timer of [this.again, this.late]) if (timer) clearTimeout(timer);
    this.stopWatching();
    this.subscriber.unsubscribe();
    this.stop?.();
  }
}

let feed: ColleagueFeed | null = null;
const holders = new Set<object>();
const followers = new Set<() => void>();
const invoiceFollowers = new Set<() => void>();

/** All share one connection. */
function holdFeed(): () => void {
  const holder = {};
  holders.add(holder);
  if (!feed) {
    feed = new ColleagueFeed(() => {
      for (const read of followers) read();
    });
    void feed.begin();
  }
  return () => {
    if (!holders.delete(holder) || holders.size) return;
    feed?.end();
    feed = null;
  };
}

/**
 * For as long as a screen shows orders, reservations or calendars. `readAnew` is called when changes may have been missed,
 * as after a long sleep or without a network. Gives how to end it.
 */
export function followColleagues(readAnew: () => void = () => {}): () => void {
  const follower = () => readAnew();
  followers.add(follower);
  const stop = holdFeed();
  return () => {
    followers.delete(follower);
    stop();
  };
}

let subscriptions: Subscriber[] = [];
let stopSettings = () => {};

/** Displays, kiosks and workstations run for weeks: they too go by what somebody has set since. */
export const settingsFollower: Manager = {
  initialize() {
    const events = EventManager.getInstance();
    subscriptions = [
      events.subscribeEvent(EventType.USER_LOAD_SOFT, () => {
        const stop = stopSettings;
        stopSettings = holdFeed();
        stop();
      }),
      events.subscribeEvent(EventType.USER_LOGOUT, () => stopSettings()),
    ];
  },
  release() {
    for (const subscription of subscriptions.splice(0)) subscription.unsubscribe();
    stopSettings();
  },
};

/** The same, for a screen that shows invoices. */
export function followInvoices(readAnew: () => void): () => void {
  const stop = followColleagues(readAnew);
  invoiceFollowers.add(stop);
  return () => {
    invoiceFollowers.delete(stop);
    stop();
  };
}

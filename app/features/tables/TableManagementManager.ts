import { ConnectionManager } from '@/api/ConnectionManager';
import { findAnswer, keepAnswer } from '@/api/core/keptAnswers';
import { followQuery } from '@/api/follow';
import { TablesApi } from '@/api/tables';
import { EventManager, EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { hasNoAnswer } from '@/foundation/logs/errorTitles';
import { type Owner, session } from '@/foundation/session';
import type { Json } from '@/models/Model';
import type { Order } from '@/models/orders/Order';
import type { FloorPlan } from '@/models/tables/FloorPlan';
import type { RestaurantTable } from '@/models/tables/RestaurantTable';
import { RestaurantTableSession } from '@/models/tables/RestaurantTableSession';
import type { Condition, HostedDocument } from '@/platform/backend/contract';
import { sessionSteps } from '@/shell/session/steps';
import { type SessionChange, withOrder, withTableChange } from './sessionChange';

/** The name under which the device keeps them. */
const PARTIES = 'parties';
const KEEP_MS = 200;

export interface KnownParty {
  session: RestaurantTableSession;
  /** Null where the cloud has just told of it. */
  outdatedSince: Date | null;
}

type AccountId = number | null;
const nameOf = (userId: AccountId, businessId: AccountId) => (userId ? `users/${userId}` : `businesses/${businessId}`);

/** The rooms of each account as this device knows them, and what colleagues do at their tables meanwhile. */
export class TableManagementManager {
  private static instance: TableManagementManager | null = null;
  static getInstance() {
    return (TableManagementManager.instance ??= new TableManagementManager());
  }

  constructor() {
    sessionSteps.logout.add(this.forget);
  }

  private selected = new Map<string, number>();
  private tables = new Map<string, RestaurantTable[]>();

  getFloorPlansForEntity(userId: AccountId, businessId: AccountId) {
    return ConnectionManager.getInstance(TablesApi).retrieveFloorPlans(userId, businessId);
  }

  resolveSelectedFloorPlan(plans: readonly FloorPlan[], userId: AccountId, businessId: AccountId): FloorPlan | null {
    const id = this.selected.get(nameOf(userId, businessId));
    return plans.find(plan => plan.id === id) ?? plans[0] ?? null;
  }

  setSelectedFloorPlanId(userId: AccountId, businessId: AccountId, planId: number) {
    this.selected.set(nameOf(userId, businessId), planId);
  }

  getCachedTablesForFloorPlan(userId: AccountId, businessId: AccountId, planId: number): RestaurantTable[] | null {
    return this.tables.get(`${nameOf(userId, businessId)}/${planId}`) ?? null;
  }

  setTablesCacheForFloorPlan(userId: AccountId, businessId: AccountId, planId: number, tables: RestaurantTable[]) {
    this.tables.set(`${nameOf(userId, businessId)}/${planId}`, tables);
  }

  // Parties --------------------------------------------------------------------------------------------------------------

  /**
   * As this device has read them last, for a time without a network, in which it may even start anew. Those who have left
   * are forgotten.
   */
  private parties = new Map<number, KnownParty>();
  private recalled: Promise<void> | null = null;
  private keeping: ReturnType<typeof setTimeout> | null = null;

  private know(id: number, party: KnownParty | null) {
    if (party) this.parties.set(id, party);
    else this.parties.delete(id);
    this.keeping ??= setTimeout(() => {
      this.keeping = null;
      keepAnswer(Promise.resolve(PARTIES), [...this.parties.values()], undefined, () => !!session().getOwner());
    }, KEEP_MS);
  }

  private recall = () => (this.recalled ??= this.readKept());

  private async readKept() {
    const kept = (await findAnswer(PARTIES))?.body as { session: Json; outdatedSince: string }[] | undefined;
    for (const one of kept ?? [])
      if (!this.parties.has(one.session.id))
        this.parties.set(one.session.id, {
          session: new RestaurantTableSession().deserialize(one.session),
          outdatedSince: new Date(one.outdatedSince),
        });
  }

  private forget = () => {
    this.parties.clear();
    this.unread.clear();
    clearTimeout(this.keeping ?? undefined);
    this.keeping = null;
  };

  async readParty({ userId, businessId }: Owner, sessionId: number): Promise<KnownParty> {
    try {
      const session = await ConnectionManager.getInstance(TablesApi).getTableSession(userId, businessId, sessionId);
      this.know(sessionId, session.closedAt ? null : { session, outdatedSince: new Date() });
      return { session, outdatedSince: null };
    } catch (failure) {
      if (!hasNoAnswer(failure)) throw failure;
      await this.recall();
      const known = this.parties.get(sessionId);
      if (!known) throw failure;
      error('TableManagementManager/readParty', failure);
      return known;
    }
  }

  /** Parties of which there is news since this device has read them. */
  private unread = new Set<number>();
  private isReading = false;

  /** Guests can pay while the network is gone, whoever has served them. */
  private async readAhead() {
    const owner = session().getOwner();
    if (this.isReading || !owner) return;
    this.isReading = true;
    for (const sessionId of this.unread) {
      this.unread.delete(sessionId);
      if (await this.reaches(owner, sessionId)) continue;
      this.unread.add(sessionId);
      break;
    }
    this.isReading = false;
  }

  /** Whether the cloud has said anything of a party, be it that she may not see it. */
  private reaches = (owner: Owner, sessionId: number) =>
    this.readParty(owner, sessionId).then(
      ({ outdatedSince }) => !outdatedSince,
      failure => {
        error('TableManagementManager/readAhead', failure);
        return !hasNoAnswer(failure);
      },
    );

  private handleOnOrderChanged = (order: Order) => {
    if (!order.id) return;
    for (const [id, party] of this.parties) {
      const changed = withOrder(party.session, order);
      if (changed !== party.session) this.know(id, { ...party, session: changed });
    }
  };

  // Colleagues -----------------------------------------------------------------------------------------------------------

  private followers = 0;
  private stop: (() => void) | null = null;
  /** What was told of each table last. */
  private heard = new Map<string, SessionChange>();

  /** For as long as a screen shows tables. Each change comes as an event. Gives how to end it. */
  follow(): () => void {
    if (!this.followers++) this.begin();
    let isOver = false;
    return () => {
      if (isOver) return;
      isOver = true;
      if (--this.followers) return;
      this.stop?.();
      this.stop = null;
      this.heard.clear();
    };
  }

  private begin() {
    // Else the first party that is read would take the place of all that were kept.
    void this.recall();
    const ask = () => {
      const owner = session().getOwner();
      const where: Condition[] = owner?.businessId
        ? [['businessId', '==', owner.businessId]]
        : [['memberIds', 'array-contains', session().getUser()?.firebaseId ?? '']];
      return { collection: 'tables', where };
    };
    const orders = EventManager.getInstance().subscribeEvent(EventType.ORDER_CHANGED, this.handleOnOrderChanged);
    const stop = followQuery('TableManagementManager/follow', ask, this.handleOnDocuments);
    this.stop = () => {
      orders.unsubscribe();
      stop();
    };
  }

  /** They come all together each time. */
  private handleOnDocuments = (documents: HostedDocument[]) => {
    const seated = new Map(
      documents.map(({ data }) => [Number(data?.restaurantTableId), Number(data?.currentSessionId)]),
    );
    for (const [id, party] of [...this.parties])
      if ((seated.get(Number(party.session.restaurantTableId)) ?? id) !== id) this.know(id, null);
    for (const { id, data } of documents) {
      const change = data as SessionChange | null;
      if (!change || Number(this.heard.get(id)?.updatedAt) === Number(change.updatedAt)) continue;
      this.heard.set(id, change);
      if (change.currentSessionId) this.unread.add(change.currentSessionId);
      EventManager.getInstance().dispatchEvent(EventType.RESTAURANT_TABLE_SESSION_CHANGED, change);
    }
    void this.readAhead();
  };

  /** An answer may have been on its way while colleagues went on. */
  withNews = (tables: RestaurantTable[]): RestaurantTable[] =>
    tables.map(table => {
      const change = this.heard.get(String(table.id));
      return change && Number(change.updatedAt) > Date.parse(table.updatedAt ?? '0')
        ? withTableChange(table, change)
        : table;
    });
}

import { AssistanceApi } from '@/api/assistance';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CustomerManager, type Reached } from '@/features/draft/caches/CustomerManager/CustomerManager';
import { EventManager, EventType, type Subscriber } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { type Owner, session } from '@/foundation/session';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { EntityAction, Sync, SyncEntityType } from '@/models/customers/Sync';
import { backend } from '@/platform/backend';
import type { HostedDocument } from '@/platform/backend/contract';
import { device } from '@/platform/device';
import { sessionSteps } from '@/shell/session/steps';

/** After a server that did not answer, or while changes of this device still wait. */
const AGAIN_MS = 30_000;
/** The feed is delivered whole since its listener began; after so many changes it begins anew. */
const LONG_FEED = 200;

/** How often lists hear of new customers, however many arrive. */
const NEWS_MS = 1000;

/** Whose customers are followed and how far that has come, beside a full load that has not ended yet. */
interface Progress {
  account: string;
  version: number;
  loading?: Reached;
}

const write = ({ account, version, loading }: Progress) =>
  [account, version, ...(loading ? [loading.list, loading.after] : [])].join(' ');

const read = (text: string): Progress | null => {
  const [account, version, list, after] = text.split(' ');
  if (!version) return null;
  return { account, version: Number(version), ...(after && { loading: { list: Number(list), after: Number(after) } }) };
};

const log = (event: string, about?: object) => opsLog(LogAction.SYNC, event, about);
const customers = () => CustomerManager.getInstance();
const nameOf = ({ userId, businessId }: Owner) => (businessId ? `businesses/${businessId}` : `users/${userId}`);

/**
 * Keeps this device's customers in step with the server for as long as somebody is signed in: reads them all once for
 * each account, follows every change from there, and sends what was changed here without a connection.
 */
export class SyncManager {
  private static instance: SyncManager | null = null;
  static getInstance() {
    return (SyncManager.instance ??= new SyncManager());
  }

  private subscriptions: Pick<Subscriber, 'unsubscribe'>[] = [];
  private stops: (() => void)[] = [];
  private stopFeed: (() => void) | null = null;
  private again: ReturnType<typeof setTimeout> | null = null;
  private news: ReturnType<typeof setTimeout> | null = null;
  /** Loads and changes are applied one after the other. */
  private turn: Promise<unknown> = Promise.resolve();
  /** Null when the customers have to be read anew. */
  private progress: Progress | null = null;
  /** The sign-in that is served; a load for an earlier one ends. */
  private served = {};

  initialize() {
    log('initialized');
    const events = EventManager.getInstance();
    this.subscriptions = [
      events.subscribeEvent(EventType.USER_LOAD_SOFT, () => this.begin()),
      events.subscribeEvent(EventType.USER_LOGOUT, () => this.releaseSession()),
      { unsubscribe: sessionSteps.logout.add(() => this.forget()) },
    ];
    if (session().getUser()) this.begin();
  }

  release() {
    this.releaseSession();
    for (const subscription of this.subscriptions.splice(0)) subscription.unsubscribe();
    customers()
      .release()
      .catch(failure => error('SyncManager/release', failure));
  }

  releaseSession() {
    this.served = {};
    for (const stop of this.stops.splice(0)) stop();
    this.stopFeed?.();
    this.stopFeed = null;
    if (this.again) clearTimeout(this.again);
    this.again = null;
    if (this.news) clearTimeout(this.news);
    this.news = null;
  }

  /** A device that somebody takes home tells nobody who buys in the shop. What is being read now may come first. */
  private forget() {
    this.releaseSession();
    this.inTurn(() => customers().forgetKnown());
  }

  private begin() {
    this.releaseSession();
    let wasConnected = true;
    const stop = device.watchNetwork(({ isConnected }) => {
      if (isConnected && !wasConnected) this.performInitialSync();
      wasConnected = isConnected;
    });
    this.stops.push(stop);
    this.performInitialSync();
  }

  /** Not everybody is here yet: who is not found may still come. */
  isReading = () => !!this.progress?.loading;

  private inTurn(work: () => Promise<unknown>) {
    this.turn = this.turn.then(work).catch(failure => error('SyncManager/sync_all_error', failure));
    return this.turn;
  }

  /** Reads all customers where they are missing, or when forced, and follows their changes. It never fails. */
  performInitialSync(force = false) {
    return this.inTurn(async () => {
      const owner = session().getOwner();
      const user = session().getUser();
      if (!owner || !user) return;
      log('perform_initial_sync', { force });
      let isDone = false;
      try {
        await customers().setup();
        const isSent = await customers().syncOffline();
        await this.readProgress(owner);
        if (force) this.progress = null;
        if (!(await this.readAll(owner))) {
          isDone = true;
          return;
        }
        if (user.firebaseId && !this.stopFeed) this.follow(user.firebaseId, this.progress!.version);
        isDone = isSent;
      } finally {
        if (!isDone) this.tryAgain();
      }
    });
  }

  private tryAgain() {
    if (this.again) clearTimeout(this.again);
    this.again = setTimeout(() => this.performInitialSync(), AGAIN_MS);
  }

  // How far the device has come ------------------------------------------------------------------------------------------

  /** The account stands beside the number: after a change of business there is none yet. */
  private async readProgress(owner: Owner) {
    const stored = read((await DatabaseManager.getInstance().getPreference(ApplicationPreference.SYNC_COUNTER)) ?? '');
    this.progress = stored?.account === nameOf(owner) ? stored : null;
  }

  private keepProgress(progress: Progress | null) {
    this.progress = progress;
    const text = progress ? write(progress) : '';
    return DatabaseManager.getInstance().setPreference(ApplicationPreference.SYNC_COUNTER, text);
  }

  /**
   * Reads what is missing, and goes on where an earlier start was interrupted. False: somebody else is signed in now. The
   * number is asked for first: what changes while the customers travel then comes with the feed.
   */
  private async readAll(owner: Owner): Promise<boolean> {
    const { userId, businessId } = owner;
    const { served } = this;
    if (!this.progress) {
      const version = await ConnectionManager.getInstance(AssistanceApi).retrieveCounters(userId, businessId);
      await this.keepProgress({ account: nameOf(owner), version, loading: { list: 0, after: 0 } });
    }
    const { loading, ...progress } = this.progress!;
    if (!loading) return true;
    const keep = async (reached: Reached) => {
      await this.keepProgress({ ...progress, loading: reached });
      this.tellNews();
      return served === this.served;
    };
    const isWhole = await customers().syncAll(userId, businessId, loading, keep);
    if (isWhole) await this.keepProgress(progress);
    this.tellNews();
    return isWhole;
  }

  private tellNews() {
    this.news ??= setTimeout(() => {
      this.news = null;
      EventManager.getInstance().dispatchEvent(EventType.CUSTOMERS_RECEIVED);
    }, NEWS_MS);
  }

  // The feed -------------------------------------------------------------------------------------------------------------

  private follow(firebaseId: string, version: number) {
    this.stopFeed?.();
    this.stopFeed = backend.documents.listenToQuery(
      {
        collection: `users/${firebaseId}/syncs`,
        where: [
          ['version', '>', version],
          ['entity', 'in', [SyncEntityType.CUSTOMER]],
        ],
        orderBy: ['version', 'asc'],
      },
      documents => this.inTurn(() => this.apply(firebaseId, documents)),
      failure => {
        error('SyncManager/sync_subscription', failure);
        this.stopFeed = null;
        this.tryAgain();
      },
    );
  }

  private async apply(firebaseId: string, documents: HostedDocument[]) {
    for (const { data } of documents) {
      const change = new Sync().deserialize(data);
      const { progress } = this;
      if (!progress || !change.version || change.version <= progress.version) continue;
      if (change.action === EntityAction.MISSED) {
        await this.keepProgress(null);
        void this.performInitialSync();
        return;
      }
      try {
        // Once more: a database that was busy may not be so for long.
        await customers()
          .processSyncDocument(change)
          .catch(() => customers().processSyncDocument(change));
        await this.keepProgress({ ...progress, version: change.version });
        this.tellNews();
      } catch (failure) {
        error('SyncManager/sync_subscription_process_error', failure);
        // This change would be missing for ever, so everything is read anew.
        await this.keepProgress(null);
        this.tryAgain();
      }
    }
    if (documents.length > LONG_FEED && this.progress && this.stopFeed) this.follow(firebaseId, this.progress.version);
  }
}

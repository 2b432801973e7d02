import { AssistanceApi } from '@/api/assistance';
import { ConnectionManager } from '@/api/ConnectionManager';
import { EventManager, EventType, type Subscriber } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { type Owner, session } from '@/foundation/session';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { Sync, SyncEntityType } from '@/models/customers/Sync';
import { backend } from '@/platform/backend';
import type { HostedDocument } from '@/platform/backend/contract';
import { device } from '@/platform/device';
import { CustomerManager } from './CustomerManager/CustomerManager';

/** After a server that did not answer, or while changes of this device still wait. */
const AGAIN_MS = 30_000;
/** The feed is delivered whole since its listener began; after so many changes it begins anew. */
const LONG_FEED = 200;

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

  private subscriptions: Subscriber[] = [];
  private stops: (() => void)[] = [];
  private stopFeed: (() => void) | null = null;
  private again: ReturnType<typeof setTimeout> | null = null;
  /** Loads and changes are applied one after the other. */
  private turn: Promise<unknown> = Promise.resolve();
  /** Whose customers are followed, and how far that has come; null when they have to be read anew. */
  private progress: { account: string; version: number } | null = null;

  initialize() {
    log('initialized');
    const events = EventManager.getInstance();
    this.subscriptions = [
      events.subscribeEvent(EventType.USER_LOAD_SOFT, () => this.begin()),
      events.subscribeEvent(EventType.USER_LOGOUT, () => this.releaseSession()),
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
    for (const stop of this.stops.splice(0)) stop();
    this.stopFeed?.();
    this.stopFeed = null;
    if (this.again) clearTimeout(this.again);
    this.again = null;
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
        const reached = force ? null : await this.readProgress(owner);
        const version = reached ?? (await this.readAll(owner));
        if (user.firebaseId && !this.stopFeed) this.follow(user.firebaseId, version);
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
  private async readProgress(owner: Owner): Promise<number | null> {
    const stored = await DatabaseManager.getInstance().getPreference(ApplicationPreference.SYNC_COUNTER);
    const [account, version] = (stored ?? '').split(' ');
    const isSet = account === nameOf(owner) && !!version;
    this.progress = isSet ? { account, version: Number(version) } : null;
    return this.progress?.version ?? null;
  }

  private keepProgress(progress: { account: string; version: number } | null) {
    this.progress = progress;
    const text = progress ? `${progress.account} ${progress.version}` : '';
    return DatabaseManager.getInstance().setPreference(ApplicationPreference.SYNC_COUNTER, text);
  }

  /** The number is asked for first: what changes while the customers travel then comes with the feed. */
  private async readAll(owner: Owner): Promise<number> {
    const { userId, businessId } = owner;
    await this.keepProgress(null);
    const version = await ConnectionManager.getInstance(AssistanceApi).retrieveCounters(userId, businessId);
    await customers().syncAll(userId, businessId);
    await this.keepProgress({ account: nameOf(owner), version });
    return version;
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
      try {
        // Once more: a database that was busy may not be so for long.
        await customers()
          .processSyncDocument(change)
          .catch(() => customers().processSyncDocument(change));
        await this.keepProgress({ ...progress, version: change.version });
      } catch (failure) {
        error('SyncManager/sync_subscription_process_error', failure);
        // This change would be missing for ever, so the next start reads everything.
        await this.keepProgress(null);
      }
    }
    if (documents.length > LONG_FEED && this.progress && this.stopFeed) this.follow(firebaseId, this.progress.version);
  }
}

/*
 * Listens for the answer to a request to join a business and brings the session up to date when it
 * comes. Changes of the user start `follow`, which keeps at most one listener, and only while a
 * request is pending. New notifications go to `hear`, which loads the user and announces the
 * change. That announcement runs `follow` again, so listening ends once no request is left.
 */
import { EventManager, EventType, type Subscriber } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { MessageType } from '@/models/notifications/Message';
import { BusinessUserStatus } from '@/models/team/BusinessUser';
import { backend } from '@/platform/backend';
import type { HostedDocument } from '@/platform/backend/contract';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

const application = () => ApplicationManager.getInstance();
const tell = (type: 'BUSINESS_USER_CHANGED' | 'NAVIGATION_STATE_REFRESHED') =>
  EventManager.getInstance().dispatchEvent(EventType[type], undefined);

/** Lets somebody who has asked to join a business in at the moment in which a manager accepts. */
export class MembershipManager {
  private static instance: MembershipManager | null = null;
  static getInstance() {
    // Made at the first call and shared afterwards, so there is one set of subscriptions and one
    // listener.
    return (MembershipManager.instance ??= new MembershipManager());
  }

  private subscriptions: Subscriber[] = [];
  private stop: (() => void) | null = null;
  /**
   * Whom the running listener belongs to; `null` when there is none. It is set and cleared
   * together with `stop`.
   */
  private followed: string | null = null;
  /**
   * Ids of notifications already taken up. `end` leaves them, so a new listener does not handle
   * them twice.
   */
  private heard = new Set<string>();

  initialize() {
    const events = EventManager.getInstance();
    this.subscriptions = [
      events.subscribeEvent(EventType.USER_LOAD_SOFT, this.follow),
      events.subscribeEvent(EventType.BUSINESS_USER_CHANGED, this.follow),
      events.subscribeEvent(EventType.USER_LOGOUT, () => this.end()),
    ];
    // A request may be pending already, before any event arrives.
    this.follow();
  }

  release() {
    // `splice(0)` empties the list as it hands it over, so a second release finds nothing to
    // unsubscribe.
    for (const subscription of this.subscriptions.splice(0)) subscription.unsubscribe();
    this.end();
  }

  private end() {
    this.stop?.();
    this.stop = null;
    this.followed = null;
  }

  /** Only who waits for an answer listens for one. */
  private follow = () => {
    const user = application().getUser();
    const isWaiting = user?.businessUsers?.some(({ status }) => status === BusinessUserStatus.REQUESTED);
    const wanted = (isWaiting && user?.firebaseId) || null;
    // Events come more often than the answer changes; the listener that fits is kept.
    if (wanted === this.followed) return;
    this.end();
    if (!wanted) return;
    this.followed = wanted;
    this.stop = backend.documents.listenToQuery(
      { collection: `users/${wanted}/notifications`, where: [['type', '==', MessageType.BUSINESS_JOIN_RESPONSE]] },
      documents => void this.hear(documents),
      failure => {
        // Ending clears `followed` too, so the next event can start a new listener.
        error('MembershipManager/follow', failure);
        this.end();
      },
    );
  };

  private async hear(documents: HostedDocument[]) {
    const news = documents.filter(({ id }) => !this.heard.has(id));
    // Marked before the first `await`, so a delivery during the loading does not count them again.
    for (const { id } of news) this.heard.add(id);
    if (!news.length) return;
    try {
      // Asked before the user is loaded, since the loading may bring the very business.
      const hadBusiness = !!application().getBusiness();
      await application().loadUser();
      // Whoever sells for another business goes on there.
      if (!hadBusiness) {
        await application().initializeSession();
        tell('NAVIGATION_STATE_REFRESHED');
      }
      tell('BUSINESS_USER_CHANGED');
    } catch (failure) {
      error('MembershipManager/hear', failure);
    }
  }
}

import { AssistanceApi } from '@/api/assistance';
import { ConnectionManager } from '@/api/ConnectionManager';
import { followQuery } from '@/api/follow';
import { runWithIncreasingRetry } from '@/foundation/attempts';
import { EventManager, EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import { DeviceEnvironment, DeviceOs } from '@/models/devices/Device';
import { Message, MessageStatus, MessageType } from '@/models/notifications/Message';
import { backend } from '@/platform/backend';
import type { HostedDocument, PushPermission } from '@/platform/backend/contract';
import { device } from '@/platform/device';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { provideNotificationPermission } from '@/ui/dialogs/notificationPermission';

/** They show one thing to people who are not signed in. */
const QUIET: ApplicationFocus[] = [
  ApplicationFocus.CUSTOMER_DISPLAY,
  ApplicationFocus.WORKSTATION_KITCHEN,
  ApplicationFocus.WORKSTATION_STATUS,
  ApplicationFocus.WORKSTATION_TUNNEL,
  ApplicationFocus.CUSTOMER_KIOSK,
];

/** A till may open without a network, and gets one later. */
const AGAIN_MS = 30_000;

const log = (event: string, about?: object) => opsLog(LogAction.GENERAL, event, about);
const application = () => ApplicationManager.getInstance();
const api = () => ConnectionManager.getInstance(AssistanceApi);
const isGranted = (permission?: PushPermission) => permission === 'authorized' || permission === 'provisional';

/** Brings whoever is signed in what she is told, by live documents and, where a service sends them, by push messages. */
export class NotificationManager {
  private static instance: NotificationManager | null = null;
  static getInstance() {
    return (NotificationManager.instance ??= new NotificationManager());
  }

  private subscriptions: { unsubscribe(): void }[] = [];
  /** Whose messages are followed. */
  private firebaseId: string | null = null;
  private firestoreSubscription: (() => void) | null = null;
  private stopWatching: (() => void) | null = null;
  private wasAway = false;
  private again?: ReturnType<typeof setTimeout>;
  private stopPushes: (() => void) | null = null;
  private registering = false;
  /** What has come already, by document or push. */
  private recentMessages = new Set<number>();
  /** The chat that is open: its messages are seen as they come. */
  private focusedEntity: { entityId: Message['entityId']; messageType: MessageType } | null = null;

  initialize() {
    log('notificationmanager_initialized');
    const events = EventManager.getInstance();
    this.subscriptions = [
      events.subscribeEvent(EventType.USER_LOGIN, () => this.handleOnUserLogin()),
      events.subscribeEvent(EventType.USER_LOGOUT, this.handleOnUserLogout),
    ];
    // Nobody is asked for leave to get what nobody sends.
    if (backend.push) provideNotificationPermission(() => this.requestPermissions());
    if (application().getUser()) void this.handleOnUserLogin();
  }

  release() {
    for (const subscription of this.subscriptions.splice(0)) subscription.unsubscribe();
    this.handleOnUserLogout();
  }

  // Who is signed in -----------------------------------------------------------------------------------------------------

  /** Only what is new from now on is told; all else lies behind the bell. */
  handleOnUserLogin = async () => {
    const firebaseId = application().getUser()?.firebaseId;
    if (!firebaseId || firebaseId === this.firebaseId) return;
    log('handleonuserlogin', { firebaseId });
    this.releaseFirestoreSubscription();
    this.firebaseId = firebaseId;
    this.loadBadges();
    // Whoever was away for long has missed the words that tell her devices to count anew. The cloud also hangs up on
    // somebody whom it no longer knows: then this is how she learns that her session has ended.
    this.stopWatching = backend.documents.watchConnection(isConnected => {
      if (isConnected === this.wasAway) this.loadBadges();
      this.wasAway = !isConnected;
    });
    void this.startListening();
    const collection = `users/${firebaseId}/notifications`;
    const newest = { collection, orderBy: ['id', 'desc'] as ['id', 'desc'], limit: 1 };
    try {
      const [last] = await runWithIncreasingRetry('NotificationManager/retrieveLastNotification', () =>
        backend.documents.find(newest),
      );
      if (this.firebaseId !== firebaseId) return;
      const lastId = Number(last?.data?.id ?? 0);
      log('notification_lastid', { lastId });
      this.firestoreSubscription = followQuery(
        'NotificationManager/firestoreSubscription',
        () => ({ collection, where: [['id', '>', lastId]] }),
        this.handleOnDocuments,
      );
    } catch (failure) {
      error('NotificationManager/handleOnUserLogin', failure);
      if (this.firebaseId !== firebaseId) return;
      this.firebaseId = null;
      this.again = setTimeout(this.handleOnUserLogin, AGAIN_MS);
    }
  };

  /** The next person on this device begins afresh. */
  handleOnUserLogout = () => {
    this.releaseFirestoreSubscription();
    this.stopPushes?.();
    this.stopPushes = null;
    this.firebaseId = null;
    this.registering = false;
    this.recentMessages.clear();
    this.focusedEntity = null;
  };

  releaseFirestoreSubscription() {
    clearTimeout(this.again);
    this.firestoreSubscription?.();
    this.firestoreSubscription = null;
    this.stopWatching?.();
    this.stopWatching = null;
  }

  /** All that has come since the listener began is delivered each time. */
  private handleOnDocuments = (documents: HostedDocument[]) => {
    for (const { data } of documents) {
      const message = new Message().deserialize(data);
      if (message.id === null || this.recentMessages.has(message.id)) continue;
      log('notification_from_firestore', { reference: message.reference });
      if (message.internal) this.processNotificationInternally(message);
      else this.buildNotification(message, true);
    }
  };

  /** Something has changed behind the bell, here or on another device of hers, of which nobody has to be told. */
  processNotificationInternally({ id, type, extra }: Message) {
    this.recentMessages.add(id!);
    if (type === MessageType.CONFIGURATION && extra)
      EventManager.getInstance().dispatchEvent(EventType.LITE_STATUS_CHANGED, { activationStatus: extra });
    this.loadBadges();
  }

  // Push messages --------------------------------------------------------------------------------------------------------

  async checkPermission() {
    const permission = await backend.push?.permission();
    log('notificationmanager_checkpermission', { permission });
    return isGranted(permission);
  }

  async requestPermissions() {
    const permission = await backend.push?.requestPermission();
    log('notificationmanager_requestpermissions', { permission });
    if (isGranted(permission)) void this.startListening();
    return isGranted(permission);
  }

  /** Has push messages sent to this device, once she has allowed them. */
  async startListening() {
    const { push } = backend;
    if (!push || this.stopPushes) return;
    try {
      if (!(await this.checkPermission()) || this.stopPushes) return;
      this.stopPushes = push.listen(this.onNotification);
      const token = await push.token();
      if (token) await this.onRegister({ token });
    } catch (failure) {
      error('NotificationManager/startListening', failure);
    }
  }

  /** Tells the server where to reach her. The token is written to no log. */
  async onRegister({ token }: { token: string }) {
    if (this.registering) return;
    if (await application().getImpersonation()) {
      log('notification_registration_skip_for_impersonation');
      return;
    }
    const user = application().getUser();
    if (!user || this.registering) return;
    this.registering = true;
    try {
      const isIos = device.profile().platform === 'ios';
      const os = isIos ? DeviceOs.IOS : DeviceOs.ANDROID;
      const known = await api().notificationRegisterDevice(user.id, token, DeviceEnvironment.PRODUCTION, os);
      if (!known.token) return;
      const database = DatabaseManager.getInstance();
      await database.setPreference(ApplicationPreference.NOTIFICATION_TOKEN, known.token);
      if (isIos) await database.setPreference(ApplicationPreference.IOS_NOTIFICATION_TOKEN, token);
    } catch (failure) {
      error('NotificationManager/onRegister', failure);
      this.registering = false;
    }
  }

  onNotification = (data: Record<string, string>) => {
    const id = Number(data.notificationId);
    log('onnotification_push', { id, type: data.type });
    if (!id) return;
    const { reference, type, entityid, extra, body, title } = data;
    const message = new Message().deserialize({
      ...{ id, reference, type, title, entityId: entityid || null, extra: extra || null, content: body },
      status: MessageStatus.SENT,
      createdAt: new Date(),
    });
    this.buildNotification(message, true);
  };

  // Telling her ----------------------------------------------------------------------------------------------------------

  /** Whichever way it comes first: she hears of it once. */
  buildNotification(message: Message, alert: boolean) {
    if (this.recentMessages.has(message.id!)) {
      log('notification_already_exists', { id: message.id });
      return;
    }
    this.recentMessages.add(message.id!);
    this.handleOnNotification(message, alert);
  }

  handleOnNotification(message: Message, alert = true) {
    const { id } = message;
    const doNotDisturb = application().isNotificationDoNotDisturbEnabled();
    log('dispatching_notification', { id, alert, doNotDisturb });
    const events = EventManager.getInstance();
    events.dispatchEvent(EventType.MESSAGE, message);
    // Whoever wants to be left alone sees no numbers grow.
    if (!doNotDisturb) this.loadBadges();
    if (!alert || doNotDisturb || this.needToSkipAlert(message)) {
      log('skipped_not_showing_alert', { id });
      return;
    }
    events.dispatchEvent(EventType.MESSAGE_ALERT, message);
  }

  needToSkipAlert({ type, entityId }: Message): boolean {
    const user = application().getUser();
    const { focusedEntity } = this;
    return (
      (focusedEntity?.messageType === type && focusedEntity?.entityId === entityId) ||
      !user ||
      user.getPendingOnboardings().length > 0 ||
      QUIET.includes(application().getApplicationFocus())
    );
  }

  setFocusedEntity(entityId: Message['entityId'], messageType: MessageType) {
    this.focusedEntity = { entityId, messageType };
  }
  /** Unless another one has taken its place. */
  releaseFocusedEntity(entityId = this.focusedEntity?.entityId) {
    if (this.focusedEntity?.entityId === entityId) this.focusedEntity = null;
  }

  /** Has the bell of every screen show what is unread now. */
  loadBadges() {
    setTimeout(async () => {
      const user = application().getUser();
      if (!user) return;
      try {
        await api().notificationRetrieveMessagesCounts(user.id);
        EventManager.getInstance().dispatchEvent(EventType.MESSAGE_COUNT);
      } catch (failure) {
        error('loadBadges', failure);
      }
    });
  }
}

/*
 * Holds the one working session of a device that serves as a workstation: a task feed or a status
 * board, and a listener on the station's live record. Opening a screen starts the session or, if
 * it already runs for that station, repeats the current tasks. What the cloud sends goes into the
 * feed or board and from there out as events to the screen in focus. Changes made on the device
 * take the opposite way: they are sent first, and the tasks in the answer are fed back. Logging
 * out or leaving the workstation focus first marks the station inactive, then ends the session.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { TaxesApi } from '@/api/taxes';
import { WorkstationsApi } from '@/api/workstations';
import { AdsNews } from '@/features/payments/displays/AdsNews';
import { isRefused, within } from '@/foundation/attempts';
import { EventAction, EventManager, EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { session } from '@/foundation/session';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import type { UserLanguage } from '@/models/accounts/UserDetail';
import type { Tag } from '@/models/catalog/Tag';
import { type OrderWorkstationTask, OrderWorkstationTaskStatus } from '@/models/workstations/OrderWorkstationTask';
import { type Workstation, WorkstationStatus, WorkstationType } from '@/models/workstations/Workstation';
import { backend } from '@/platform/backend';
import type { HostedDocument, HostedFailure } from '@/platform/backend/contract';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { readDimensions } from '@/shell/session/screen';
import { sessionSteps } from '@/shell/session/steps';
import { KioskSession } from './kioskSession';
import { SoundManager, SoundType } from './SoundManager';
import { StatusBoard } from './statusBoard';
import { TaskFeed } from './taskFeed';

/**
 * Time limit in milliseconds for one write into the station's live record.
 */
const WRITE_MS = 5_000;
/** A car stands before the tunnel meanwhile. */
const TAKE_MS = 2_000;
/** How a device keeps that it is no workstation. */
const NONE = '{}';

const application = () => ApplicationManager.getInstance();
/**
 * Replaces the stored record of which station this device is.
 */
const keep = (record: string) =>
  DatabaseManager.getInstance().setPreference(ApplicationPreference.WORKSTATION_DEVICE, record);

/** What runs while the device works as one station. */
interface Running {
  station: Workstation;
  /**
   * Built for each type of station but not started for a status display, whose orders come through
   * `board`.
   */
  feed: TaskFeed;
  /**
   * Null unless the station is a status display.
   */
  board: StatusBoard | null;
  stopRecord: () => void;
}

/** Keeps a device that works as a workstation in touch with what there is to do, and tells the cloud what is done. */
export class WorkstationManager {
  private static instance: WorkstationManager | null = null;
  static getInstance() {
    return (WorkstationManager.instance ??= new WorkstationManager());
  }

  /**
   * Null while no session runs. Asynchronous methods copy it into a local first, because it can be
   * replaced or cleared while they wait.
   */
  private running: Running | null = null;
  private tags: Tag[] = [];
  /**
   * Undoes what `initialize` has subscribed. A filled list also marks that this has been done.
   */
  private ends: (() => void)[] = [];
  private readonly kiosk = new KioskSession();
  private readonly ads = new AdsNews();
  /** The cloud is there and tells this device nothing: no network would help. */
  isRefused = false;

  initialize() {
    // Each opening screen comes through here; without this check one logout would run `giveUp`
    // once for every screen opened.
    if (this.ends.length) return;
    const subscriber = EventManager.getInstance().subscribeEvent(EventType.USER_LOGOUT, () => this.releaseSession());
    this.ends = [
      () => subscriber.unsubscribe(),
      sessionSteps.focusLeft.add(() => this.giveUp()),
      sessionSteps.logout.add(() => this.giveUp()),
    ];
  }

  release() {
    this.releaseSession();
    // `splice(0)` empties the list while handing out its entries, so a later `initialize`
    // subscribes anew.
    for (const end of this.ends.splice(0)) end();
  }

  // The session ----------------------------------------------------------------------------------------------------------

  /** Screens call it when they open; the event of the device's job follows, now and at each change. */
  async initializeWorkstationListener() {
    this.initialize();
    const station = (await application().getWorkstation()) as Workstation | null;
    if (!station?.id) return this.releaseSession();
    // The same station keeps its feed and listeners; the screen that has just opened merely needs
    // the present state.
    if (this.running?.station.id === station.id) return this.dispatchTasksUpdate();
    // The former station's feed, board and listener have to stop before new ones start, or both
    // would go on reporting.
    this.releaseSession();
    const isBoard = station.type === WorkstationType.STATUS_DISPLAY;
    const running: Running = {
      station,
      feed: new TaskFeed(station, this.dispatchTasksUpdate, this.noteAnswer),
      board: isBoard ? new StatusBoard(station.id, this.dispatchTasksUpdate, this.noteAnswer) : null,
      stopRecord: backend.documents.listen(
        `workstations/${station.id}`,
        document => void this.hearRecord(document).catch(failure => error('WorkstationManager/hearRecord', failure)),
        this.hearRefusal,
      ),
    };
    // Has to be set before the start below, since `dispatchTasksUpdate` reads tasks and orders
    // through `this.running`.
    this.running = running;
    if (running.board) running.board.start();
    else running.feed.start();
    // Not awaited, so a slow write does not hold up the session; `tell` catches its own failures.
    void this.updateWorkstationResolutionInformation();
    if (station.type === WorkstationType.TUNNEL_DISPLAY) await this.loadTags();
  }

  /** Somebody in the back office has renamed the station, or taken it away. */
  private async hearRecord({ data }: HostedDocument) {
    // An answer may arrive after the session has ended, or carry another station's id; both are
    // dropped.
    const { running } = this;
    if (!running || (data && data.id !== running.station.id)) return;
    // When the record is gone, the last known station still goes out with the DELETE event, so
    // that listeners can tell which one it was.
    const workstation = (data ?? running.station) as Workstation;
    const action = data ? EventAction.UPDATE : EventAction.DELETE;
    running.station = workstation;
    // The stored copy is renewed before the event goes out, so a restart finds the new name too.
    if (data) await keep(JSON.stringify(workstation));
    this.ads.hear(data?.adsChangedAt);
    EventManager.getInstance().dispatchEvent(EventType.WORKSTATION_CHANGED, {
      action,
      workstation: { ...workstation },
    });
  }

  /**
   * Gets the outcome of the feed and of the board, null where nothing failed. Any failure other
   * than a denied permission counts as not refused, so losing the network after a refusal clears
   * the flag.
   */
  private noteAnswer = (failure: HostedFailure | null) => {
    const isRefused = failure?.code === 'documents/permission-denied';
    // Only a change is announced: three refusals in a row make one event, and the first other
    // answer makes the second.
    if (isRefused === this.isRefused) return;
    this.isRefused = isRefused;
    const workstation = { ...this.running?.station };
    EventManager.getInstance().dispatchEvent(EventType.WORKSTATION_CHANGED, {
      action: EventAction.UPDATE,
      workstation,
    });
  };

  /** Whoever has set the station up may have left the team. No order would come here any more, and nobody would know. */
  private hearRefusal = async (failure: unknown) => {
    error('WorkstationManager/recordListener', failure);
    const client = ConnectionManager.getInstance(WorkstationsApi);
    try {
      // The list itself is not used. The request just finds out whether the cloud still accepts
      // this session.
      await client.retrieveWorkstations(session().getOwner()?.businessId);
    } catch (refusal) {
      // Any other failure, such as a missing network, proves nothing about the session and leaves
      // it alone.
      if (isRefused(refusal)) client.markSessionLost();
    }
  };

  /**
   * Ends the work but keeps the subscriptions of `initialize`, so a next session can follow.
   * Without a running session it merely resets the fields.
   */
  releaseSession() {
    const { running } = this;
    // Cleared before anything is stopped, so a callback that still comes in finds no session and
    // no tasks.
    this.running = null;
    this.isRefused = false;
    this.tags = [];
    this.kiosk.end();
    running?.feed.stop();
    running?.board?.stop();
    running?.stopRecord();
  }

  /** The device leaves the station, which another one may take. */
  private async giveUp() {
    // The id is noted now because `releaseSession` clears `running` before it is compared below.
    const id = this.running?.station.id;
    if (!id) return;
    // Goes first, while the device still knows its station: `tell` looks the id up there. A failed
    // write does not stop the rest, as `tell` does not throw.
    await this.inactivateWorkstation();
    this.releaseSession();
    // While this waited, the device may have been given another station; that record must not be
    // overwritten.
    if ((await application().getWorkstation())?.id === id) await keep(NONE);
  }

  inactivateWorkstation = () => this.tell('inactivateWorkstation', { status: WorkstationStatus.INACTIVE });

  updateWorkstationResolutionInformation() {
    return this.tell('updateWorkstationResolutionInformation', { dimensions: readDimensions() });
  }

  /** Writes into the station's live record. A failure is reported and goes no further. */
  private async tell(operation: string, fields: object) {
    const tag = `WorkstationManager/${operation}`;
    try {
      // Takes the id from the application, not from `running`, so it also works without a session.
      // With no station nothing is written.
      const id = (await application().getWorkstation())?.id;
      if (id) await within(tag, WRITE_MS, () => backend.documents.update(`workstations/${id}`, { ...fields }));
    } catch (failure) {
      error(tag, failure);
    }
  }

  // Customers at a kiosk -------------------------------------------------------------------------------------------------

  startSession() {
    // Other types of station have no customer sessions, so the call does nothing there.
    if (this.running?.station.type === WorkstationType.KIOSK_DISPLAY) this.kiosk.start();
  }
  clearSessionTimers = () => this.kiosk.end();
  touchSession = () => this.kiosk.touch();
  holdSession = () => this.kiosk.hold();
  speakKioskLanguage = (language: UserLanguage) => this.kiosk.speak(language);
  getKioskSessionLanguage = () => this.kiosk.getLanguage();
  hasActiveKioskLanguageSession = () => this.kiosk.hasLanguage();
  restoreKioskSessionLanguage = () => this.kiosk.restoreLanguage();

  // Tasks ----------------------------------------------------------------------------------------------------------------

  getTasks = (): OrderWorkstationTask[] => this.running?.feed.tasks ?? [];
  /**
   * Compares strictly and without converting: the text "7" does not find the tag with the number
   * 7.
   */
  getTag = (tagId: unknown) => this.tags.find(({ id }) => id === tagId);

  /**
   * A failure is reported and leaves the present list as it is, so a tunnel still starts without
   * its tags and `getTag` then finds nothing.
   */
  async loadTags() {
    const owner = session().getOwner();
    if (!owner) return;
    try {
      this.tags = await ConnectionManager.getInstance(TaxesApi).retrieveTags(owner.userId, owner.businessId);
      opsLog(LogAction.ORDER, 'workstationmanager_loadtags', { count: this.tags.length });
    } catch (failure) {
      error('WorkstationManager/loadTags', failure);
    }
  }

  /**
   * An arrow function because the feed and the board get it as a bare callback and would otherwise
   * lose `this`. Only the screen in focus is told; one that opens later gets the state through
   * `initializeWorkstationListener`.
   */
  private dispatchTasksUpdate = () => {
    const events = EventManager.getInstance();
    const focus = application().getApplicationFocus();
    const tasks = this.getTasks();
    if (focus === ApplicationFocus.WORKSTATION_KITCHEN)
      events.dispatchEvent(EventType.WORKSTATION_KITCHEN_TASK_CHANGED, { tasks });
    if (focus === ApplicationFocus.WORKSTATION_TUNNEL)
      events.dispatchEvent(EventType.WORKSTATION_TUNNEL_CHANGED, { tasks });
    if (focus === ApplicationFocus.WORKSTATION_STATUS)
      events.dispatchEvent(EventType.WORKSTATION_STATUS_CHANGED, {
        workstationOrderStatuses: this.running?.board?.orders ?? [],
      });
  };

  /** Answers whether the cloud has taken it; why not is reported. */
  private async change(
    operation: string,
    ask: (businessId: number, stationId: Workstation['id']) => Promise<OrderWorkstationTask[]>,
  ) {
    // Held in a local so that the answer reaches the feed that asked, even if the session changes
    // meanwhile.
    const { running } = this;
    const businessId = session().getOwner()?.businessId;
    if (!running || !businessId) return false;
    try {
      // The answer carries the changed tasks, which go straight into the feed without waiting for
      // its next news.
      running.feed.take(await ask(businessId, running.station.id));
      return true;
    } catch (failure) {
      error(`WorkstationManager/${operation}`, failure);
      return false;
    }
  }

  /** What is done without having gone well is not `heard`. */
  async updateTaskStatus(
    taskIds: readonly OrderWorkstationTask['id'][],
    status: OrderWorkstationTaskStatus,
    isHeard = true,
  ) {
    const isTaken = await this.change('updateTaskStatus', (businessId, stationId) =>
      ConnectionManager.getInstance(WorkstationsApi).updateWorkstationTasksStatus(
        businessId,
        stationId,
        taskIds,
        status,
      ),
    );
    // The sound confirms what the cloud has taken, so a failed request stays silent.
    if (isTaken && isHeard && status === OrderWorkstationTaskStatus.COMPLETED)
      SoundManager.getInstance().play(SoundType.BEEP_POSITIVE);
    return isTaken;
  }

  /** For what must not be done twice: whether this station may begin it, and null while the cloud is silent. */
  async takeTask(taskId: OrderWorkstationTask['id']): Promise<boolean | null> {
    const { running } = this;
    const businessId = session().getOwner()?.businessId;
    if (!running || !businessId) return null;
    const client = ConnectionManager.getInstance(WorkstationsApi);
    try {
      const take = () => client.takeWorkstationTask(businessId, running.station.id, taskId);
      // Waits two seconds at most, as nothing may begin before the answer.
      running.feed.take(await within('WorkstationManager/takeTask', TAKE_MS, take));
      return true;
    } catch (failure) {
      error('WorkstationManager/takeTask', failure);
      // False is a clear no. Null leaves it open whether the task was taken, so a caller must keep
      // the two apart and not test for falsy alone.
      return isRefused(failure) ? false : null;
    }
  }

  updateTaskMarked = (taskId: OrderWorkstationTask['id'], marked: boolean) =>
    this.change('updateTaskMarked', (businessId, stationId) =>
      ConnectionManager.getInstance(WorkstationsApi).updateWorkstationTasksMarked(
        businessId,
        stationId,
        [taskId],
        marked,
      ),
    );
}

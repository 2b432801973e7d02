/*
 * Shows the wash tasks waiting at one workstation and starts them on the tunnel controller. Typed
 * text, scanned codes and plates read by the camera all end in searchByOrderReference, whose finds
 * go through present to a sheet and from there through command to StartedWashes. Two sources are
 * held against each other throughout: the board's items, and the washes started here, which take a
 * task out of the waiting list. That is why start loads the started washes before the base class
 * goes on. Answers overtaken by a newer request are dropped wherever isCurrent is asked.
 */
import React from 'react';
import { ScrollView, Text, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { type TaskQuery, WorkstationsApi } from '@/api/workstations';
import { WorkstationBoard } from '@/features/workstations/WorkstationBoard';
import { WorkstationManager } from '@/features/workstations/WorkstationManager';
import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import { EventType } from '@/foundation/EventManager';
import { formatOrderDate } from '@/foundation/format/dates';
import { inShop } from '@/foundation/format/shopDays';
import { error } from '@/foundation/logs/errors';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import type { Palette } from '@/foundation/palette';
import { session } from '@/foundation/session';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { vehicleRecognition } from '@/foundation/texts/vehicles/vehicleRecognition';
import { tunnelStation } from '@/foundation/texts/workstations/tunnelStation';
import { workstationBoards } from '@/foundation/texts/workstations/workstationBoards';
import {
  type OrderWorkstationTask,
  OrderWorkstationTaskStatus as Status,
} from '@/models/workstations/OrderWorkstationTask';
import type { Workstation } from '@/models/workstations/Workstation';
import { sockets } from '@/platform/sockets';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import IconButton from '@/ui/controls/IconButton';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import NoticeStrip from '@/ui/parts/NoticeStrip';
import { canSeeVehicles, seeVehicle } from '../seeVehicle';
import { TunnelManager } from '../TunnelManager/TunnelManager';
import { describeWash } from './describeWash';
import { SearchKeys } from './SearchKeys';
import { type Outcome, ProgrammeUnknown, type StartedWash, StartedWashes } from './StartedWashes';
import UnsureWashCard from './UnsureWashCard';
import WashCard from './WashCard';
import WorkstationTunnelExecutionSelector from './WorkstationTunnelExecutionSelector';
import WorkstationTunnelTaskFoundSelector from './WorkstationTunnelTaskFoundSelector';
import { isComplete, isSearchable, isWashOf, resolveOrderReferenceFromSearchInput } from './washSearch';

const texts = textsOf(tunnelStation, vehicleRecognition, workstationBoards);

/** Whoever comes later than that is looked up. */
const RECENT_MS = 3 * 60 * 60 * 1000;
/**
 * Ten seconds between two runs of catchUp.
 */
const CATCH_UP_MS = 10_000;
/** So many may have been sent by mistake, or been stopped on their way. */
const WASHED = 4;

/**
 * A task in one of these two states can still be started; a completed one can only be shown or put
 * back.
 */
const isOpen = ({ status }: OrderWorkstationTask) => status === Status.PENDING || status === Status.PREPARING;
/**
 * A task without updatedAt gets time 0, so it sorts before the dated ones and counts as older, not
 * recent.
 */
const timeOf = ({ updatedAt }: OrderWorkstationTask) => updatedAt?.getTime() ?? 0;

/**
 * The programme text includes the names of the modifiers, so the same wash with one extra more
 * counts as different. The plate is not compared: two cars of one order with equal programmes are
 * alike.
 */
const isSameWash = (one: OrderWorkstationTask, other: OrderWorkstationTask) =>
  one.orderId === other.orderId && describeWash(one).programme === describeWash(other).programme;

interface More {
  /**
   * What the search field shows. A search that has got its answer empties it.
   */
  searchText: string;
  /** The controller has answered last time. */
  isReachable: boolean;
  /** A page of another server than the local cloud reaches no tunnel, however often it tries. */
  isInstalled: boolean;
  /**
   * Decides whether the button for reading a plate is drawn.
   */
  hasCamera: boolean;
  /** The latest ones, newest first. */
  washed: OrderWorkstationTask[];
}

/**
 * On a wide screen side and main share the row one to two. On a narrow one side goes unstyled and
 * main fills what the tools leave.
 */
const styles = (colors: Palette) => ({
  page: { flex: 1 },
  page_wide: { flexDirection: 'row' },
  tools: { flexDirection: 'row', alignItems: 'center', gap: 12, padding: 16, backgroundColor: colors.secondaryContent },
  search: { flex: 1 },
  side: { flex: 1, borderRightWidth: 1, borderRightColor: colors.borderContent },
  main: { flex: 2 },
  cards: { gap: 12, padding: 16 },
  title: { marginTop: 12, fontFamily: FontFamily.special_bold, fontSize: 18, color: colors.primaryText },
  older: {
    paddingVertical: 12,
    fontFamily: FontFamily.regular,
    fontSize: 15,
    textAlign: 'center',
    color: colors.secondaryText,
  },
});

/** The cars that wait for the tunnel. From here their washes are started. */
class WorkstationTunnelMainView extends WorkstationBoard<OrderWorkstationTask, More> {
  /**
   * Both sheets are opened through their refs, so a call made while they are not mounted does
   * nothing.
   */
  private execution = React.createRef<InstanceType<typeof WorkstationTunnelExecutionSelector>>();
  private found = React.createRef<InstanceType<typeof WorkstationTunnelTaskFoundSelector>>();
  /**
   * Lets handleOnTyping put the focus into the field when SearchKeys asks for it.
   */
  private search = React.createRef<InstanceType<typeof TextInputComponent>>();
  /** Of the controller, as they are in use. */
  private settings: string | undefined = '';
  /**
   * Its list lives outside the state of this component, so it is handed forceUpdate as the means
   * to have the screen drawn again.
   */
  private started = new StartedWashes(() => this.forceUpdate());

  about() {
    return {
      name: 'WorkstationTunnelMainView',
      testID: 'tunnel',
      event: 'WORKSTATION_TUNNEL_CHANGED',
      key: 'tasks',
    } as const;
  }

  protected override more(): More {
    // Both connection flags begin as true, so that the notice does not flash up before the first
    // test has answered.
    return { searchText: '', isReachable: true, isInstalled: true, hasCamera: false, washed: [] };
  }

  // How it starts --------------------------------------------------------------------------------------------------------

  override componentDidMount() {
    super.componentDidMount();
    this.listenInFront(EventType.SCANNER_RECEIVE_CHANGED, ({ code }) => this.applyScannerCode(code));
    this.listen(EventType.WORKSTATION_CHANGED, ({ workstation }) => {
      // Changes to other workstations are passed over; their settings must not reach this
      // controller.
      if (workstation.id === this.state.workstation?.id) void this.configure(workstation as Workstation);
    });
    // The washed tasks are held apart from the board's items and come from a query of their own,
    // so they need their own reload.
    this.listen(EventType.WORKSTATION_TUNNEL_CHANGED, () => {
      void this.started.reportAll();
      void this.loadWashed();
    });
    this.listen(EventType.CAMERA_CHANGED, this.loadCamera);
    const timer = setInterval(this.catchUp, CATCH_UP_MS);
    // A timer left running would go on calling catchUp after the screen has gone.
    this.releases.add(() => clearInterval(timer));
    void this.loadCamera();
  }

  /** What has failed for want of a connection is tried again. */
  private catchUp = () => {
    // Reports are tried at each tick, the connection only while it is marked as lost. As command
    // also clears isReachable when a wash does not run, a failed start sets these tests going as
    // well.
    void this.started.reportAll();
    if (!this.state.isReachable) void this.handleOnPressTest();
  };

  /** What has been started here is known before anything can be started again. */
  protected override async start() {
    const station = (await ApplicationManager.getInstance().getWorkstation()) as Workstation | null;
    // Without a station nothing is loaded or configured here, but the base class still starts.
    if (station) {
      // Must be awaited: getWaiting leaves out what has been started, and with that list still
      // empty a started wash would be offered again.
      await this.started.load(station.id);
      // Not awaited, since a slow or silent controller must not hold up the list of tasks.
      void this.configure(station);
    }
    await super.start();
  }

  /** Its record also changes for reasons that the tunnel has nothing to do with. */
  private configure = async ({ tunnel }: Workstation) => {
    // Compared as text, so an unchanged tunnel ends here without a new test. The field begins as
    // an empty string while JSON.stringify(undefined) gives undefined, so the first call goes
    // through even for a station without tunnel settings.
    const settings = JSON.stringify(tunnel);
    if (settings === this.settings) return;
    // Noted before the test is awaited, so that a second event with the same settings arriving
    // meanwhile returns early.
    this.settings = settings;
    TunnelManager.getInstance().configure(tunnel ?? {});
    opsLog(LogAction.HARDWARE, 'workstation_tunnel_configured', { tunnelConfig: tunnel });
    await this.handleOnPressTest();
  };

  handleOnPressTest = async () => {
    // New settings, the timer and a press on the notice can each begin a test, and these may
    // overlap. Only the current one may write its result.
    const isCurrent = this.turn('test');
    const isReachable = await TunnelManager.getInstance().testConnection();
    // The second question is asked only after a failed test, because a controller that answers
    // proves that it can be reached from here. The notice picks its text by this: unreachable but
    // installed means trouble with the tunnel, not installed means the wrong kind of page.
    const isInstalled = isReachable || (await sockets.reachesOthers());
    if (isCurrent()) this.keep({ isReachable, isInstalled });
    if (isReachable) await TunnelManager.getInstance().readAllInformation();
  };

  private loadCamera = async () => this.keep({ hasCamera: await canSeeVehicles() });

  private loadWashed = async () => {
    const isCurrent = this.turn('washed');
    const query: TaskQuery = {
      statuses: [Status.COMPLETED],
      orderField: 'updated_at',
      orderDirection: 'desc',
      limit: WASHED,
    };
    // A failure is only logged; the washes loaded before stay on the screen.
    try {
      const washed = await this.ask(query);
      if (isCurrent()) this.keep({ washed });
    } catch (failure) {
      error('WorkstationTunnelMainView/loadWashed', failure);
    }
  };

  private say(text: string) {
    this.toastComponent.current?.present(text, 'negative');
  }

  // Finding a wash -------------------------------------------------------------------------------------------------------

  handleSearchTextChange = (text: string) => {
    // Typing "AB12CD " gives the reference "AB12CD", equal to the trimmed text, so the space stays
    // in the field. A pasted link ending in /AB12CD is replaced by "AB12CD".
    const reference = resolveOrderReferenceFromSearchInput(text);
    // A link gives way to what it names; all else stays as it is being typed.
    const searchText = reference === text.trim() ? text : reference;
    this.keep({ searchText });
    // Taken on each change, even when the text is too short to search. So deleting from six
    // characters to five also makes the search that is still pending do nothing when its time
    // comes.
    const isCurrent = this.turn('typing');
    // Six characters are needed here: "AB12C" waits for more, "AB12CD" is searched after the
    // delay.
    if (isSearchable(searchText))
      this.later(
        DeveloperConstants.SEARCH_TIMEOUT,
        () => isCurrent() && this.searchByOrderReference(searchText, 'typed'),
      );
  };

  handleSearchSubmitEditing = () => {
    const { searchText } = this.state;
    // Submitting takes shorter texts than typing does, so an order number such as 42 can be looked
    // up this way.
    if (isComplete(searchText)) void this.searchByOrderReference(searchText, 'typed');
  };

  handleOnTyping = () => this.search.current?.focus();

  /**
   * Scans skip the typing delay, as a code arrives whole. Links are resolved as in the field, and
   * a code of fewer than six characters is ignored.
   */
  applyScannerCode(code: string) {
    const reference = resolveOrderReferenceFromSearchInput(code);
    if (isSearchable(reference)) void this.searchByOrderReference(reference, 'scan');
  }

  /** The car that stands before the camera. */
  handleOnPressReadPlate = () =>
    this.act(
      'WorkstationTunnelMainView/handleOnPressReadPlate',
      () => seeVehicle(),
      answer => {
        // The answer holds either a problem to be told or what was seen; a read plate then takes
        // the same way as typed text.
        if ('problem' in answer) this.say(answer.problem);
        else void this.searchByOrderReference(String(answer.seen.licensePlate ?? ''), 'camera');
      },
    );

  /** Among what waits here; the cloud knows what has been washed already. */
  async searchByOrderReference(text: string, source: string) {
    // What was typed is being looked for: its timer must not do so once more.
    const isCurrent = this.turn('typing');
    const wanted = text.trim();
    opsLog(LogAction.ORDER, 'search_by_order_reference', { source });
    try {
      // The tasks at hand are matched by reference, order number or plate. Only when none fits is
      // the cloud asked, with the same text as orderReference.
      const here = [...this.getWaiting(), ...this.state.washed].filter(task => isWashOf(task, wanted));
      const known = here.length ? here : await this.ask({ orderReference: wanted });
      // Another search or keystroke may have come during the request. Without this check the late
      // answer would wipe the newer text and open a sheet for the older one.
      if (!isCurrent()) return;
      this.keep({ searchText: '' });
      this.present(known, wanted);
    } catch (failure) {
      error('WorkstationTunnelMainView/searchByOrderReference', failure);
      if (isCurrent()) this.say(texts.workstation_tunnel_search_failed);
    }
  }

  private async ask(query: TaskQuery) {
    const businessId = session().getOwner()?.businessId;
    const stationId = this.state.workstation?.id;
    // With no owner or no station the result is empty, which a search reports as not found rather
    // than as a failure.
    if (!businessId || !stationId) return [];
    const api = ConnectionManager.getInstance(WorkstationsApi);
    return api.retrieveWorkstationTasks(businessId, stationId, query);
  }

  private present(tasks: OrderWorkstationTask[], wanted: string) {
    // Filtered once more because tasks from the cloud have not passed through getWaiting and may
    // include one that was started here.
    const waiting = tasks.filter(task => isOpen(task) && !this.started.find(task.id));
    const done = tasks.find(({ status }) => status === Status.COMPLETED);
    // Undefined when nothing waits, and it has to be checked, since every() is true for an empty
    // list. Waiting tasks go before completed ones: with one waiting and one done, the waiting one
    // is presented and the date of the other is not mentioned.
    const [first] = waiting;
    // Of several that are alike, the one is as good as the other.
    if (first && waiting.every(task => isSameWash(task, first))) this.handleOnExecute(first);
    else if (waiting.length) this.found.current?.present(waiting, this.handleOnExecute);
    else if (done?.completedAt)
      this.say(fillText(texts.workstation_tunnel_search_done, { date: formatOrderDate(inShop(done.completedAt)) }));
    else this.say(fillText(texts.workstation_tunnel_search_not_found, { value: wanted }));
  }

  // Washing --------------------------------------------------------------------------------------------------------------

  handleOnExecute = (task: OrderWorkstationTask) =>
    this.execution.current?.present(task, this.handleOnExecuteFromSelector);

  /**
   * While somebody was about to start it, the till may have changed it for a better wash or given the money back, and
   * another screen may have started it.
   */
  private handleOnExecuteFromSelector = (task: OrderWorkstationTask) => {
    const { car } = describeWash(task);
    // A function and not a value, so that it reads the items at the moment StartedWashes calls it
    // and not those at the time of the press.
    const isKnown = () => !!this.state.items?.some(one => one.id === task.id && isOpen(one));
    return this.command(car, async () => {
      const outcome = await this.started.start(task, car, isKnown);
      // A task that has gone is told here and yields undefined. That makes command stop before it
      // touches isReachable, for a vanished task says nothing about the connection.
      if (outcome !== 'gone') return outcome;
      this.say(fillText(texts.workstation_tunnel_search_not_found, { value: car }));
    });
  };

  handleOnAgain = (wash: StartedWash) => this.command(wash.about, () => this.started.sendAgain(wash));

  /** What has gone wrong stands on the screen until somebody has dealt with it. */
  private async command(car: string, send: () => Promise<Outcome | undefined>) {
    try {
      const outcome = await send();
      if (!outcome) return;
      // An outcome other than running brings up the notice and lets catchUp test the connection
      // until it answers.
      this.keep({ isReachable: outcome === 'running' });
      if (outcome === 'running')
        this.toastComponent.current?.present(`${car}: ${texts.workstation_tunnel_runs}`, 'positive');
    } catch (failure) {
      error('WorkstationTunnelMainView/command', failure);
      // A thrown failure leaves isReachable as it was. An unknown programme has a text of its own;
      // the rest goes to the general handler.
      if (failure instanceof ProgrammeUnknown) this.say(texts.workstation_tunnel_no_programme);
      else this.presentFailure(failure);
    }
  }

  handleOnRuns = (wash: StartedWash) => void this.started.confirm(wash);
  handleOnPutBack = async (wash: StartedWash) => {
    // Only a result of exactly false is told as not saved.
    if ((await this.started.putBack(wash)) === false) this.say(texts.workstation_not_saved);
  };

  /** It was another car, or the tunnel was stopped: the paid wash waits again. */
  private handleOnWaitAgain = async ({ id }: OrderWorkstationTask) => {
    // The status is changed for a list of ids, here of one. The lists on the screen are not
    // touched by this method.
    if (!(await WorkstationManager.getInstance().updateTaskStatus([id], Status.PENDING)))
      this.say(texts.workstation_not_saved);
  };

  // What is seen ---------------------------------------------------------------------------------------------------------

  /** The one that has waited longest comes first. */
  private getWaiting() {
    // Started tasks are left out whatever their outcome, so none can be started twice from the
    // list. Since filter makes a new array, sorting it does not reorder the items in the state.
    return (this.state.items ?? [])
      .filter(task => isOpen(task) && !this.started.find(task.id))
      .sort((one, other) => timeOf(one) - timeOf(other));
  }

  protected override header() {
    return {
      title: this.state.workstation?.name ?? '',
      testIDPrefix: 'tunnel',
      rightButton: () => (
        <IconButton
          icon="cog-outline"
          label={texts.workstation_settings}
          onPress={this.handleOnPressSettings}
          testID="tunnel-settings"
        />
      ),
    };
  }

  private renderTools() {
    // SearchKeys shares value and handlers with the field, so what is entered there passes the
    // same checks and the same delay.
    return (
      <View style={this.styles.tools}>
        <TextInputComponent
          value={this.state.searchText}
          placeholder={texts.workstation_tunnel_search}
          onChangeText={this.handleSearchTextChange}
          onSubmitEditing={this.handleSearchSubmitEditing}
          autoCapitalize="none"
          autoCorrect={false}
          returnKeyType="search"
          style={this.styles.search}
          ref={this.search}
          testID="tunnel-search"
        />
        {!ApplicationManager.getInstance().isScannerBroadcastEnabled() && (
          <SearchKeys
            value={this.state.searchText}
            onChangeText={this.handleSearchTextChange}
            onSubmitEditing={this.handleSearchSubmitEditing}
            onFocus={this.handleOnTyping}
          />
        )}
        {this.state.hasCamera && (
          <IconButton
            icon="cctv"
            label={texts.vehicle_recognizer_read}
            accent
            onPress={this.handleOnPressReadPlate}
            testID="tunnel-read-plate"
          />
        )}
      </View>
    );
  }

  private renderUnreachable() {
    const { isInstalled } = this.state;
    return (
      <NoticeStrip
        icon="alert-outline"
        text={isInstalled ? texts.workstation_tunnel_unreachable : texts.workstation_tunnel_browser}
        onPress={this.handleOnPressTest}
        testID="tunnel-unreachable"
      />
    );
  }

  private renderTroubles() {
    // A running wash gets no card here, and while it stands in the started list it is missing from
    // the waiting and the washed ones too.
    return this.started.list
      .filter(({ outcome }) => outcome !== 'running')
      .map(wash => (
        <UnsureWashCard
          key={wash.taskId}
          wash={wash}
          loading={this.started.isCommanding(wash.taskId)}
          onAgain={this.handleOnAgain}
          onPutBack={this.handleOnPutBack}
          onRuns={this.handleOnRuns}
        />
      ));
  }

  private renderWashed() {
    // The cloud counts what has failed here as done until somebody puts it back.
    const washed = this.state.washed.filter(
      ({ id }) => !this.started.find(id) && !this.state.items?.some(task => task.id === id && isOpen(task)),
    );
    // The heading goes as well when the filter leaves nothing.
    if (!washed.length) return null;
    return (
      <>
        <Text style={this.styles.title} accessibilityRole="header">
          {texts.workstation_tunnel_washed}
        </Text>
        {washed.map(task => (
          <WashCard key={task.id} task={task} loading={false} onExecute={this.handleOnWaitAgain} done />
        ))}
      </>
    );
  }

  private renderWashes(now: number) {
    const waiting = this.getWaiting();
    // At 12:00, tasks last updated at 08:30, 10:00 and 11:00 give two cards and a count of one
    // older. The older one is still among getWaiting, so a search finds it. With older ones only,
    // the empty card and the count appear together.
    const recent = waiting.filter(task => now - timeOf(task) < RECENT_MS);
    const older = waiting.length - recent.length;
    return (
      <>
        {recent.map(task => (
          <WashCard
            key={task.id}
            task={task}
            loading={this.started.isCommanding(task.id)}
            onExecute={this.handleOnExecute}
          />
        ))}
        {!recent.length && (
          <InfoCardComponent
            icon="car-wash"
            title={texts.workstation_tunnel_empty_title}
            subtitle={texts.workstation_tunnel_empty_text}
            testID="tunnel-empty"
          />
        )}
        {older > 0 && (
          <Text style={this.styles.older}>{fillText(texts.workstation_tunnel_older, { count: older })}</Text>
        )}
      </>
    );
  }

  board(_tasks: readonly OrderWorkstationTask[], now: number) {
    // The tasks passed in go unused, as getWaiting reads them from the state. Until the started
    // washes are loaded no task is offered.
    return this.started.isLoaded ? this.renderAround(this.renderWashes(now)) : this.waiting();
  }

  /** What has been started here can be mended without the cloud. */
  protected override waiting() {
    return this.renderAround(super.waiting());
  }

  private renderAround(washes: React.ReactNode) {
    // Built once and placed in one of two spots: in the side column on a wide screen, above the
    // waiting washes on a narrow one.
    const troubles = this.renderTroubles();
    // The two sheets belong to this frame, which also surrounds the waiting view, so their refs
    // are filled before the tasks have arrived.
    return (
      <>
        {this.withNotices(
          <>
            {!this.state.isReachable && this.renderUnreachable()}
            <View style={[this.styles.page, this.wide && this.styles.page_wide]}>
              <View style={this.wide && this.styles.side}>
                {this.renderTools()}
                {this.wide && (
                  <ScrollView contentContainerStyle={this.styles.cards}>
                    {troubles}
                    {this.renderWashed()}
                  </ScrollView>
                )}
              </View>
              <ScrollView style={this.styles.main} contentContainerStyle={this.styles.cards}>
                {!this.wide && troubles}
                {washes}
                {!this.wide && this.renderWashed()}
              </ScrollView>
            </View>
          </>,
        )}
        <WorkstationTunnelExecutionSelector ref={this.execution} />
        <WorkstationTunnelTaskFoundSelector ref={this.found} />
      </>
    );
  }
}

export default withAppearance(WorkstationTunnelMainView, styles);

/*
 * Shows the appointments of one account as a day, week, month, summary or list of external events.
 * The state says what is looked at, while this.data holds the months read so far for the account
 * on show. A change of date or view goes through show, which draws what is known and then has
 * loadData fetch what is not. Answers and outside events are merged into this.data, which is not
 * state, so they end in forceUpdate and afterCalendarBuild. The layout getter turns the data into
 * services and columns, and Highlight keeps track of one appointment among them.
 */
import React from 'react';
import { View } from 'react-native';
import LoggedAccountSelectorComponent from '@/features/accounts/LoggedAccountSelectorComponent';
import { professionalsFor } from '@/features/appointments/booking/professionalsFor';
import { addAppointment } from '@/features/home/addAppointment';
import ServiceTypeSelectorComponent from '@/features/home/ServiceTypeSelectorComponent';
import { followColleagues } from '@/features/orders/followColleagues';
import { explainRefusal } from '@/features/orders/orderActions';
import { closeDay } from '@/features/schedules/closeDay';
import { mayChange, openScheduleAdjustments, ownerParams } from '@/features/schedules/scheduleOwner';
import { EventType } from '@/foundation/EventManager';
import { dayDifference, formatDateHour, getMonthNameFromDate, startOfDay } from '@/foundation/format/dates';
import { capitalize } from '@/foundation/format/names';
import { getDatesInBoundary, getDateWeekBoundaries } from '@/foundation/format/periods';
import { inShop, momentInShop, todayInShop } from '@/foundation/format/shopDays';
import { error } from '@/foundation/logs/errors';
import { Timer } from '@/foundation/Timer';
import { calendar } from '@/foundation/texts/calendar';
import { textsOf } from '@/foundation/texts/Localization';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import { schedule } from '@/foundation/texts/schedule';
import { serviceRecords } from '@/foundation/texts/services/serviceRecords';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import { User } from '@/models/accounts/User';
import type { CalendarEventBlock } from '@/models/calendar/externalCalendar';
import type { Order } from '@/models/orders/Order';
import { type Service, ServiceStatus } from '@/models/orders/Service';
import { ScheduleSegment } from '@/models/schedules/ScheduleSegment';
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen, fetchAhead } from '@/shell/navigation/screenFiles';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { getCanAdd } from '@/shell/session/canAdd';
import { CalendarViewType } from '@/shell/session/viewChoices';
import ActionSheet, { type Action } from '@/ui/archetypes/ActionSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import IconButton from '@/ui/controls/IconButton';
import OperationsPeriodSelectorComponent, {
  type PeriodSelection,
} from '@/ui/controls/OperationsPeriodSelectorComponent';
import { LoadingStatus } from '@/ui/dialogs/ContainerLoadingComponent';
import { ChoiceChips } from '@/ui/lists/ChoiceChips';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import { openHours } from '../dayRows';
import { calculateDelays } from '../delays';
import HourGrid, { type TitledColumn } from '../HourGrid/HourGrid';
import MonthGrid from '../MonthGrid';
import { getMonthGridWeeks, getMonthOffsetFromDate, getMonthStartFromOffset } from '../monthWeeks';
import { type Move, movesFor } from '../movesFor';
import type { GridColumn } from '../overlaps';
import AccountButton from './AccountButton';
import AppointmentBar from './AppointmentBar';
import AppointmentsSheet from './AppointmentsSheet';
import { decideService, moveServices } from './appointmentActions';
import { CalendarPeriodSelectorComponent, CalendarViewTypeInlineButtonComponent } from './CalendarControls';
import {
  type Account,
  CalendarData,
  type Days,
  retrieveExternalEvents,
  retrieveSummary,
  type Summary,
} from './CalendarData';
import styles from './CalendarView.styles';
import { dayColumns, weekColumns } from './columns';
import DayList from './DayList';
import { Highlight } from './Highlight';
import { questionToClose, questionToMove } from './questions';
import SummaryList from './SummaryList';

const texts = textsOf(calendar, schedule, serviceRecords, orderRecords);
const application = () => ApplicationManager.getInstance();

const MINUTE_MS = 60_000;
const QUARTER_MS = 15 * MINUTE_MS;
/** The width of one professional's lane in a day of the week. */
const LANE = 56;
/**
 * One shared map, because layout compares byDay by identity: a new empty map each time would undo
 * its cache.
 */
const NO_DAYS: Days = new Map();
const { TIMELINE, BUSY, MONTH, SUMMARY, EXTERNAL } = CalendarViewType;

interface State {
  viewType: CalendarViewType;
  selectedDate: Date;
  /**
   * Null when there is neither a business to show nor a user; no calendar data exists then.
   */
  summaryAccount: Account | null;
  summaryPeriod: PeriodSelection;
  selectedStatus: string | null;
  summary: Summary | null;
  externalEvents: readonly CalendarEventBlock[];
  /** Only the calendar, without what chooses its period. */
  dayExpanded: boolean;
  refreshing: boolean;
  /** There was no first answer. */
  missing: boolean;
  now: Date;
}

/** What is drawn, for as long as nothing that it depends on is another one. */
interface Drawn {
  /**
   * Compared place by place with a new one; see layout.
   */
  key: unknown[];
  services: readonly Service[];
  columns: TitledColumn[];
}
/**
 * The part of the state that decides which appointments are on show, so servicesOf can be asked
 * about a state that is not set yet.
 */
type Period = Pick<State, 'viewType' | 'selectedDate'>;

const weekOf = (date: Date) => {
  const { startDate, endDate } = getDateWeekBoundaries(date, application().isInitialMonday());
  return getDatesInBoundary(startDate, endDate);
};

const canViewBusiness = () => application().hasProfessionalPermission(Permission.VIEW_ALL_APPOINTMENTS);

/** Managers begin with the whole team, everybody else with her own day. */
const firstAccount = (): Account | null => {
  const business = application().getBusiness();
  // Needs both the permission and more than one professional: a manager who works alone starts
  // with her own calendar.
  const isTeam = canViewBusiness() && application().getProfessionalUsers().length > 1;
  return (isTeam ? business : null) ?? application().getUser();
};

/**
 * A user and a business can have the same number as id, so user 7 and business 7 are told apart by
 * their class. Two nulls count as the same.
 */
const sameAccount = (one: Account | null, other: Account | null) =>
  one?.id === other?.id && one instanceof User === other instanceof User;

/** The appointment book of a professional or a business. */
class CalendarView extends ScreenComponent<ScreenProps<{ flow?: string }>, State> {
  /**
   * Has to stand before state, which starts on this date; fields are set in the order in which
   * they are written.
   */
  private today = todayInShop();
  override state: State = {
    viewType: application().getCalendarViewType(),
    selectedDate: this.today,
    summaryAccount: firstAccount(),
    summaryPeriod: { scheduleSegment: ScheduleSegment.WEEK, useCustomDates: false, dateFrom: null, dateTo: null },
    selectedStatus: null,
    summary: null,
    externalEvents: [],
    dayExpanded: false,
    refreshing: false,
    missing: false,
    now: new Date(),
  };
  /**
   * Comes after state because it reads the account from there. The months belong to this account,
   * so another one gets a new CalendarData.
   */
  private data = this.state.summaryAccount && new CalendarData(this.state.summaryAccount);
  private drawn?: Drawn;
  private highlight = new Highlight();
  private timer = new Timer(MINUTE_MS, () => this.tick());
  /**
   * The business at the last look, for handleOnUserLoad to notice a switch.
   */
  private businessId = application().getBusiness()?.id;
  /**
   * Set when hours change while the screen is covered, and cleared on the next focus.
   */
  private isStale = false;
  /** When the calendar was last asked for, and when people have gone on to another screen. */
  private readAt = 0;
  /**
   * Zero until the first blur, so the first focus does not count as a return.
   */
  private leftAt = 0;
  /** Somebody has said whose calendar she wants to see. */
  private hasChosen = false;
  private accountSelector = React.createRef<InstanceType<typeof LoggedAccountSelectorComponent>>();
  private serviceTypeSelector = React.createRef<InstanceType<typeof ServiceTypeSelectorComponent>>();
  private appointmentsSheet = React.createRef<InstanceType<typeof AppointmentsSheet>>();
  private optionsSheet = React.createRef<InstanceType<typeof ActionSheet>>();

  override componentDidMount() {
    this.loadData();
    fetchAhead([Screens.SERVICE_DETAIL]);
    // The events carry changes made on other screens. Those of services and orders are merged as
    // they are; those of the schedule and the team lead to reading again.
    this.listen(EventType.SERVICE_CHANGED, this.handleOnServiceChange);
    this.listen(EventType.ORDER_CHANGED, this.handleOnOrderChange);
    this.listen(EventType.USER_PROFESSIONAL_CAN_ADD_SERVICE_CHANGED, () => this.forceUpdate());
    this.listen(EventType.BUSINESS_USER_CHANGED, this.handleOnTeamChanged);
    this.listen(EventType.SCHEDULE_CHANGED, this.handleOnScheduleChanged);
    this.listen(EventType.SCHEDULE_ADJUSTMENT_CHANGED, this.handleOnScheduleChanged);
    this.listen(EventType.USER_LOGIN, this.handleOnUserLoad);
    this.listen(EventType.APPLICATION_OPENNED, this.tick);
    this.listen(EventType.USER_LOAD_SOFT, this.handleOnUserLoad);
    this.releases.add(this.props.navigation.addListener('focus', this.handleOnFocus));
    this.releases.add(
      this.props.navigation.addListener('blur', () => {
        this.leftAt = Date.now();
      }),
    );
    // Colleagues' changes arrive without the hours, so the present month is asked for again; what
    // followColleagues gives back goes to releases with the other subscriptions.
    this.releases.add(followColleagues(this.reload));
    this.timer.start();
  }

  override componentWillUnmount() {
    super.componentWillUnmount();
    // The timer is not among the releases, so it has to be stopped here.
    this.timer.release();
  }

  /** Whoever has left it open on today finds the new day in the morning. */
  private tick = () => {
    // Asked before today is replaced, or the old day could not be recognised. With 10 March
    // selected and on show as today, the first tick after midnight moves on to 11 March; a
    // selected 14 March stays.
    const wasToday = +this.state.selectedDate === +this.today;
    this.today = todayInShop();
    this.setState({ now: new Date() });
    // On most ticks the day is the same, and handleDateOnchange then does nothing; what remains is
    // the new now.
    if (wasToday) this.handleDateOnchange(this.today);
  };

  // Loading --------------------------------------------------------------------------------------------------------------

  /** Reads what the present view shows. Months that were read before stay as they are. */
  loadData = async ({ quiet = false, again = false } = {}) => {
    const { viewType } = this.state;
    // Returning null from the updater spares a drawing when neither flag changes.
    const tell = (change: Pick<State, 'missing' | 'refreshing'>) =>
      this.setState(now => (now.missing === change.missing && now.refreshing === change.refreshing ? null : change));
    tell({ missing: false, refreshing: this.state.refreshing });
    // Started without waiting, so that in the external view the month and the events are read side
    // by side.
    const loads = [viewType === SUMMARY ? this.loadSummary(quiet) : this.loadMonth(quiet, again)];
    if (viewType === EXTERNAL) loads.push(this.loadExternalEvents());
    const answered = await Promise.all(loads);
    // A month that nobody could read is not a free one.
    const hasNothing = viewType === SUMMARY ? !this.state.summary : !this.data?.hasMonth(this.state.selectedDate);
    // Both must hold: nothing to show, and a load that gave no answer. When a refresh fails over a
    // month that is already held, the month stays on show.
    tell({ refreshing: false, missing: hasNothing && !answered.every(Boolean) });
  };

  private async loadMonth(quiet: boolean, again: boolean) {
    const { data } = this;
    const { selectedDate } = this.state;
    // True counts as answered, so a month that is still fresh is not reported as missing. A pull
    // to refresh passes again and gets past this.
    if (!data || (data.isFresh(selectedDate) && !again)) return true;
    return this.load(
      'CalendarView/loadData',
      () => data.retrieveMonth(selectedDate),
      keep => {
        // What people have turned to is shown from its first appointment; a refresh leaves them where they are.
        const isNew = !data.schedule || (!quiet && !again);
        // isNew has to be settled before this, because keep fills in the schedule it looks at.
        keep();
        this.readAt = Date.now();
        // The account may have been switched while the answer was on its way. The former data
        // still takes it in, but it is not drawn.
        if (data === this.data) this.forceUpdate(() => this.afterCalendarBuild(isNew));
        if (data.isRecalled) this.toastComponent.current?.present(texts.calendar_recalled);
      },
      { quiet },
    );
  }

  private loadSummary(quiet: boolean) {
    const { summaryAccount, summaryPeriod, selectedStatus } = this.state;
    // Without an account there is nothing to ask, and that is no failure.
    if (!summaryAccount) return true;
    const ask = () => retrieveSummary(summaryAccount, summaryPeriod, selectedStatus);
    return this.load('CalendarView/loadSummary', ask, summary => this.setState({ summary }), { quiet });
  }

  /** Nobody waits for the events of other calendars: those shown before stay. */
  private async loadExternalEvents() {
    // Taken before the request, so that an answer for weeks people have left again can be turned
    // away.
    const current = this.turn('externalEvents');
    try {
      const externalEvents = await retrieveExternalEvents(this.weeks);
      if (current())
        this.setState({ externalEvents }, () => this.highlight.month.current?.scrollToDate(this.state.selectedDate));
    } catch (failure) {
      error('CalendarView.loadExternalEvents', failure);
    }
    // True even after a failure: missing events are logged and do not replace the calendar with
    // the retry card.
    return true;
  }

  protected override canGoOn() {
    const { viewType, selectedDate, refreshing } = this.state;
    // True while the selected month is already held and nobody is pulling to refresh. The summary
    // is left out, since it does not come from the months.
    return viewType !== SUMMARY && !refreshing && !!this.data?.hasMonth(selectedDate);
  }

  handleOnRefresh = () => {
    this.setState({ refreshing: true });
    // again asks for a month that is fresh; both flags keep the highlight where it is, as isNew in
    // loadMonth shows.
    this.loadData({ quiet: true, again: true });
  };

  private reload = () => {
    // Marks the months as stale without dropping them: the present one is read again now and stays
    // visible meanwhile, the others when somebody turns to them.
    this.data?.forget();
    this.loadData({ quiet: true });
  };

  /** Hours change while another screen lies above this one: they are read once people come back. Whose, the team says. */
  handleOnScheduleChanged = () => {
    // Comes first, because it may switch the account, and the reload should then ask for the new
    // one.
    this.handleOnUserLoad();
    if (this.props.navigation.isFocused()) this.reload();
    else this.isStale = true;
  };

  private handleOnFocus = () => {
    // Brings today up to date first, so that what follows asks for the right day.
    this.tick();
    // Whoever has seen to something else meanwhile looks for who comes next.
    if (this.leftAt && Date.now() - this.leftAt >= QUARTER_MS) this.show({});
    // Colleagues tell of their appointments, not of their hours.
    const isOld = this.readAt > 0 && Date.now() - this.readAt > MINUTE_MS;
    // A calendar read 61 seconds ago is read again, one of 30 seconds ago is not. A readAt of 0
    // means that no month has arrived yet, and the first load is then left to finish.
    if (this.isStale || isOld) this.reload();
    else if (this.state.viewType === EXTERNAL) this.loadExternalEvents();
    this.isStale = false;
  };

  /** Each of the team has a calendar of her own. */
  private handleOnTeamChanged = () => {
    this.handleOnScheduleChanged();
    this.forceUpdate();
  };

  /** Another business has another calendar; what somebody may see can change too. */
  private handleOnUserLoad = () => {
    const businessId = application().getBusiness()?.id;
    const { summaryAccount } = this.state;
    // The calendar of the whole business needs a permission that can be withdrawn; a user's
    // calendar is not affected.
    const isLost = summaryAccount !== null && !(summaryAccount instanceof User) && !canViewBusiness();
    const isOther = businessId !== this.businessId || isLost;
    // The team may be known only now.
    if (isOther || !this.hasChosen) this.showAccount(firstAccount());
    // Stored after the comparison, which needs the former value.
    this.businessId = businessId;
  };

  // Changes from elsewhere -------------------------------------------------------------------------------------------------

  handleOnServiceChange = (service: Service) => this.mergeServices([service]);

  handleOnOrderChange = ({ services }: Order) => {
    // An order may come without its services, and then there is nothing to merge.
    if (services?.length) this.mergeServices(services);
  };

  private mergeServices(changed: readonly Service[]) {
    const { data } = this;
    // Without an account there is no calendar that a change could belong to.
    if (!data) return;
    // Only the server can say how many there are of each kind, also of those that are not on show.
    if (this.state.viewType === SUMMARY) this.loadSummary(true);
    // merge returns false when the change neither concerns this account nor replaces something
    // held, for example a colleague's appointment in one's own calendar. Nothing is drawn again
    // then.
    if (data.merge(changed)) this.forceUpdate(() => this.afterCalendarBuild());
  }

  // What people do -------------------------------------------------------------------------------------------------------

  handleOnPressService = (service: Service) => {
    // The route carries the appointment in serialized form, not the object itself.
    navigate(this.props.navigation, Screens.SERVICE_DETAIL, { serviceSerialized: service.getSerialized() });
  };

  handleOnPressOverlapGroup = (services: Service[]) => this.appointmentsSheet.current?.present(services);

  handleOnPressMonthDayMore = (day: Date) => {
    if (this.state.viewType === EXTERNAL) {
      // External events are no services, so they are offered as actions that open the conversion,
      // not in the sheet of appointments.
      const actions = this.externalEventsOf(day).map(event => ({
        title: `${formatDateHour(inShop(event.startAt))} ${event.title || event.clientName || texts.calendar_convert_title}`,
        onPress: () => this.openExternalEvent(event),
      }));
      return this.optionsSheet.current?.present({ title: texts.calendar_external, actions });
    }
    // byDay is keyed by the time of midnight, so the day must come as a midnight too, as the days
    // of the grid do.
    const services = this.byDay.get(day.getTime());
    if (services) this.appointmentsSheet.current?.present(services);
  };

  /** The row answers at once, and goes back if the server refuses. */
  handleOnPressServiceDecision = (service: Service, accepted: boolean) => {
    const decide = async () => {
      const status = accepted ? ServiceStatus.SCHEDULED : ServiceStatus.CANCELED;
      // Merged before the server is asked. A declined visit gets the status CANCELED, which byDay
      // leaves out, so it disappears from the calendar at once.
      this.mergeServices([service.copyWith({ status })]);
      try {
        await decideService(service, accepted);
      } catch (failure) {
        error('CalendarView/handleOnPressServiceDecision', failure);
        // The service as it was before takes the place of the changed copy, because merge replaces
        // by id. It goes in before the dialog explains why.
        this.mergeServices([service]);
        this.presentRefusal(failure);
      }
    };
    this.dialogComponent.current?.present({
      title: accepted ? texts.service_decision_positive : texts.service_decision_negative,
      buttonPositiveTitle: accepted ? texts.service_accept : texts.service_decline,
      buttonPositiveStyle: accepted ? this.theme.background_positive : this.theme.background_destructive,
      buttonNegativeTitle: texts.word_cancel,
      buttonPositiveOnPress: decide,
    });
  };

  /**
   * The one way to explain a refusal, for a decision as well as for a move.
   */
  private presentRefusal(failure: unknown) {
    this.dialogComponent.current?.present(explainRefusal(failure, this.props.navigation));
  }

  /** A finger has let go of it: nothing moves before people have seen to when, and to whom. */
  handleOnMove = (service: Service, date: Date, column: GridColumn) => {
    // A column without a person of its own leaves the appointment with whoever has it.
    const professionalUserId = column.userId ?? service.professionalUserId;
    const { date: day } = column;
    // One drop can give several moves. The day's other appointments are passed along, with those
    // of the evening before that run past midnight.
    const moves = movesFor({ service, date, professionalUserId }, this.servicesSince(day));
    const isSamePerson = professionalUserId === service.professionalUserId;
    // The visit before it takes all the time that it was carried back.
    if (isSamePerson && +moves[0].date === Number(service.reservationDate))
      return this.dialogComponent.current?.present({ title: texts.order_error_service_overlaps });
    // The hours of the person who would get the appointment, not of the one who has it.
    const hours = openHours(this.scheduleForColumn({ ...column, userId: professionalUserId }), day);
    // able is null when the professional stays the same and nobody had to be looked up; otherwise
    // it is the answer of professionalsFor.
    const ask = (able: User[] | null) =>
      this.dialogComponent.current?.present({
        ...questionToMove(moves, hours, able),
        buttonNegativeTitle: texts.word_cancel,
        buttonPositiveOnPress: () => this.move(moves),
      });
    // With the same person the question comes at once; with another it waits for the list of
    // professionals.
    if (isSamePerson) ask(null);
    else this.act('CalendarView/handleOnMove', () => professionalsFor(service), ask);
  };

  private async move(moves: Move[]) {
    // All moves are drawn together before the server answers, so the grid does not show the card
    // jumping back in between.
    this.mergeServices(
      moves.map(({ service, date, professionalUserId }) =>
        service.copyWith({ reservationDate: date, professionalUserId }),
      ),
    );
    try {
      await moveServices(moves);
      this.toastComponent.current?.present(texts.calendar_moved);
    } catch (failure) {
      error('CalendarView/handleOnMove', failure);
      // Puts back the services that the moves were made from. As in a refused decision, merge
      // finds them by id.
      this.mergeServices(moves.map(({ service }) => service));
      this.presentRefusal(failure);
    }
  }

  /** Shows another period, or the same in another way, in one drawing. */
  private show(change: Partial<Pick<State, 'viewType' | 'selectedDate'>>) {
    // The state that will be. An empty change gives the present one, which begins the highlight
    // afresh without moving anywhere.
    const next = { ...this.state, ...change };
    // Done before setState, so that the new period is drawn with its highlight from the start. It
    // works with what is already known; loadMonth begins again once a new month has arrived.
    this.highlight.begin(this.servicesOf(next), next.selectedDate);
    this.setState(change as State, () => {
      // Scrolls to what is there first, then loads: a month that is held does not wait for the
      // network.
      this.showHighlighted(false);
      this.loadData();
    });
  }

  handleOnPressViewType = (viewType: CalendarViewType) => {
    // Handed to the application, where the next calendar to open reads its first view type.
    application().setCalendarViewType(viewType);
    this.show({ viewType });
  };

  handleDateOnchange = (date: Date) => {
    // Cut to midnight, because byDay, today and the layout key compare days by that time.
    const selectedDate = startOfDay(date);
    // The same day again would begin the highlight anew and scroll people away from where they
    // are.
    if (+selectedDate !== +this.state.selectedDate) this.show({ selectedDate });
  };

  /**
   * Pressing a day in the week opens it as a day view, in a single show, so both changes are drawn
   * and loaded once.
   */
  private handleOnPressDay = (selectedDate: Date) => {
    application().setCalendarViewType(TIMELINE);
    this.show({ viewType: TIMELINE, selectedDate });
  };

  handleOnAccount = (account: Account) => {
    // From now on a change of user or team no longer puts the first account back, unless the
    // business is another one or its calendar may no longer be seen.
    this.hasChosen = true;
    this.showAccount(account);
  };

  private showAccount(summaryAccount: Account | null) {
    // Keeps the months already read when the account is the one on show, for instance after a
    // login event.
    if (sameAccount(summaryAccount, this.state.summaryAccount)) return;
    // Replaced before the state, so an answer still under way for the former account fails the
    // check in loadMonth. The summary is cleared with it, as its numbers belong to the former
    // account.
    this.data = summaryAccount && new CalendarData(summaryAccount);
    this.setState({ summaryAccount, summary: null }, () => this.loadData());
  }
  handleOnPressSummaryAccount = () => this.accountSelector.current?.present();

  /**
   * Loads in the callback, because loadSummary reads the period from the state.
   */
  handleOnPressSummaryPeriodChange = (summaryPeriod: PeriodSelection) =>
    this.setState({ summaryPeriod }, () => this.loadData());
  handleOnStatus = (selectedStatus: string | null) =>
    this.setState({ selectedStatus }, () => this.loadData({ quiet: true }));

  handleOnPressDayFocus = () => this.setState(({ dayExpanded }) => ({ dayExpanded: !dayExpanded }));

  /** Whoever looks at a later day books for that one. */
  handleOnPressAddOrder = () => {
    const { selectedDate } = this.state;
    // A later day is passed on as the wished time. Today and past days go without a date, and the
    // time is chosen on the way.
    if (selectedDate > this.today) this.handleOnPressFree(momentInShop(selectedDate));
    else addAppointment(this.props.navigation, this.serviceTypeSelector.current);
  };

  /** Whoever presses a free time has said when, and mostly with whom. */
  private handleOnPressFree = (from: Date, userId: number | null = null) => {
    const now = new Date();
    // A time that began a quarter of an hour ago or more is over, and pressing it does nothing.
    if (+now - +from >= QUARTER_MS) return;
    // Takes the later of the pressed time and now, and rounds up to a quarter. At 10:07 a press on
    // 10:00 gives 10:15, a press on 14:00 stays 14:00.
    const date = new Date(Math.ceil(Math.max(+from, +now) / QUARTER_MS) * QUARTER_MS);
    const { summaryAccount } = this.state;
    const own = summaryAccount instanceof User ? summaryAccount : null;
    const team = application().getProfessionalUsers();
    // First the person of the pressed lane, or else the account on show, as found in the team;
    // then that account itself; then the single member of a team of one. Otherwise it is null and
    // the booking has to ask.
    const professional =
      team.find(({ id }) => id === (userId ?? own?.id)) ?? own ?? (team.length === 1 ? team[0] : null);
    addAppointment(this.props.navigation, this.serviceTypeSelector.current, { date, professional });
  };
  private get canAdd() {
    // Two conditions: the user may add services, and the screen that asks for the time can be
    // opened.
    return !!getCanAdd()?.canAddService && canOpen(Screens.SERVICE_WHEN);
  }

  /**
   * Compares days as they are in the shop, since an event late in the evening can fall on another
   * date on the device.
   */
  private externalEventsOf = (day: Date) =>
    this.state.externalEvents.filter(({ startAt }) => dayDifference(inShop(startAt), day) === 0);
  /** What a route carries is plain text. */
  openExternalEvent = ({ startAt, endAt, ...event }: CalendarEventBlock) => {
    // The two dates are turned into text and laid over the rest of the event, which goes along
    // unchanged.
    const dates = { startAt: startAt.toISOString(), endAt: endAt.toISOString() };
    navigate(this.props.navigation, Screens.CALENDAR_EVENT_CONVERT, { event: { ...event, ...dates } } as never);
  };

  private handleOnPressCloseDay = (account: Account) => {
    const { selectedDate } = this.state;
    // The appointments of that day, which may be none; questionToClose words its question by them.
    const ofDay = this.byDay.get(+selectedDate) ?? [];
    this.dialogComponent.current?.present({
      ...questionToClose(account, ofDay, this.isBusinessDayView()),
      buttonNegativeTitle: texts.word_cancel,
      buttonPositiveOnPress: () => this.act('CalendarView/closeDay', () => closeDay(account, selectedDate)),
    });
  };

  private handleOnPressPerson = (user: User) => {
    // The way to this person's calendar comes first; what can be done with her hours is added when
    // the user may change them.
    const show = {
      title: texts.calendar_of_person,
      icon: 'calendar-account',
      onPress: () => this.handleOnAccount(user),
    };
    this.optionsSheet.current?.present({ title: user.getFullName(), actions: [show, ...this.hoursOptions(user)] });
  };

  /** Everybody keeps her own hours; those of others and of the business are kept by its managers. */
  private hoursOptions(account: Account): Action[] {
    const { navigation } = this.props;
    const { viewType, selectedDate } = this.state;
    // Callers spread the result into their menus, so an empty list simply adds nothing.
    if (!mayChange(account)) return [];
    const close: Action = {
      title: texts.calendar_close,
      icon: 'calendar-lock',
      onPress: () => this.handleOnPressCloseDay(account),
    };
    // Closing is offered in the day view for today or later, because it applies to the selected
    // date and a past day has nothing left to close.
    return [
      ...(viewType === TIMELINE && selectedDate >= this.today ? [close] : []),
      {
        title: account instanceof User ? texts.schedule_title : texts.schedule_title_business,
        icon: 'clock-outline',
        onPress: () => navigate(navigation, Screens.SCHEDULE, ownerParams(account)),
      },
      {
        title: texts.schedule_events,
        icon: 'calendar-remove',
        onPress: () =>
          this.act('CalendarView/openScheduleAdjustments', () =>
            openScheduleAdjustments(navigation, account, selectedDate),
          ),
      },
    ];
  }

  private get options(): Action[] {
    const { summaryAccount: account } = this.state;
    const own = application().getUser();
    const business = application().getBusiness();
    // The account on show if the user may change it, else her own: whoever looks at a colleague's
    // calendar still finds her own hours here.
    const whose = account && mayChange(account) ? account : own;
    const today: Action = {
      title: texts.calendar_today,
      icon: 'calendar-today',
      onPress: () => this.handleDateOnchange(this.today),
    };
    const messages: Action = {
      title: texts.calendar_messages,
      icon: 'message-text-outline',
      onPress: this.handleOnPressMessages,
    };
    const team: Action = {
      title: texts.calendar_team,
      icon: 'account-group-outline',
      onPress: () => navigate(this.props.navigation, Screens.USER_MANAGER),
    };
    // Messages stand in this menu where the header has no room for them; renderRightButton shows
    // them as a button when the layout is wide.
    return [
      today,
      ...(whose ? this.hoursOptions(whose) : []),
      ...(business && mayChange(business) && canOpen(Screens.USER_MANAGER) ? [team] : []),
      ...(this.hasMessages && !this.wide ? [messages] : []),
    ];
  }

  private get hasMessages() {
    const isAtTill = application().getApplicationFocus() === ApplicationFocus.POS;
    // With the focus on POS, messages are offered when the route was opened with the flow view,
    // and not otherwise.
    return canOpen(Screens.MESSAGES_MANAGER) && (!isAtTill || this.props.route.params?.flow === 'view');
  }
  handleOnPressMessages = () => navigate(this.props.navigation, Screens.MESSAGES_MANAGER);

  // Layout ---------------------------------------------------------------------------------------------------------------

  private get weeks() {
    return getMonthGridWeeks(this.state.selectedDate, application().isInitialMonday());
  }

  isBusinessDayView() {
    const { summaryAccount } = this.state;
    // Looks at the account and the team, not at the view type: the week and the summary ask it
    // too, to know whether several people are shown.
    return (
      summaryAccount !== null && !(summaryAccount instanceof User) && application().getProfessionalUsers().length > 1
    );
  }

  /** One professional's day is a list where the hours would be too narrow a column. */
  private isDayList() {
    return this.state.viewType === TIMELINE && !this.wide && !this.isBusinessDayView();
  }

  private get byDay() {
    return this.data?.byDay ?? NO_DAYS;
  }

  private get layout(): Drawn {
    const { viewType, selectedDate, summaryAccount } = this.state;
    // The dates are in it as numbers, since two Date objects for the same day are not identical.
    // byDay is another map as soon as the appointments are replaced, which makes the layout be
    // built again.
    const key = [this.byDay, viewType, +selectedDate, +this.today, summaryAccount, this.context];
    const { drawn } = this;
    // Returning the same object keeps services and columns identical between drawings, for example
    // when a tick changes nothing but now.
    if (drawn && key.every((one, place) => one === drawn.key[place])) return drawn;
    const services = this.servicesOf(this.state);
    // Null stands for a single person's calendar; a team gets its members as columns of the day or
    // as lanes in the week.
    const team = this.isBusinessDayView() ? application().getProfessionalUsers() : null;
    const columns =
      viewType === BUSY
        ? weekColumns(weekOf(selectedDate), this.today, selectedDate, team ?? [], services, this.handleOnPressDay)
        : dayColumns(selectedDate, team, services, this.handleOnPressPerson);
    return (this.drawn = { key, services, columns });
  }

  /**
   * The person's own hours come first, then those that came with the calendar. Null means that no
   * hours have been read.
   */
  scheduleForColumn = ({ userId }: GridColumn) =>
    (userId !== null && this.data?.memberSchedulesByUser.get(userId)) || this.data?.schedule || null;

  // The highlighted appointment ----------------------------------------------------------------------------------------------

  /** Whoever was booked in the evening before may still be there after midnight. */
  private servicesSince(day: Date) {
    const before = this.byDay.get(+startOfDay(day, -1)) ?? [];
    // A visit from 23:30 to 00:30 is kept, one that ends exactly at midnight is not.
    const midnight = +momentInShop(day);
    return [...before.filter(one => Number(one.getProjectedEndDate()) > midnight), ...(this.byDay.get(+day) ?? [])];
  }

  /** All that the view shows, in the order of time. */
  private servicesOf({ viewType, selectedDate }: Period): Service[] {
    const days = () => {
      if (viewType === MONTH) return getMonthGridWeeks(selectedDate, application().isInitialMonday()).flat();
      if (viewType === BUSY) return weekOf(selectedDate);
      return viewType === TIMELINE ? [selectedDate] : [];
    };
    // The summary and the external view give no days, so first is undefined and the result is
    // empty.
    const [first, ...others] = days();
    // In the month a visit stands on the day it starts, so the evening before is not added: it
    // would bring in an entry that has no cell.
    if (viewType === MONTH || !first) return days().flatMap(day => this.byDay.get(+day) ?? []);
    // Just the first day needs the evening before; for the other days it is already in the list as
    // part of the day in front.
    return [...this.servicesSince(first), ...others.flatMap(day => this.byDay.get(+day) ?? [])];
  }

  /** Keeps the highlight on its appointment, wherever that has gone. */
  private afterCalendarBuild(isNew = false) {
    const { highlight } = this;
    const { services } = this.layout;
    // Remembered before follow or begin changes them, to see below whether the highlight has
    // moved.
    const { id, place } = highlight;
    // follow looks for the highlighted appointment in the new list. When it is gone, or the period
    // is new, a first one is chosen again.
    if (isNew || !highlight.follow(services)) highlight.begin(services, this.state.selectedDate);
    // The drawing comes first, because scrolling needs the new rows in place.
    if (isNew) this.forceUpdate(() => this.showHighlighted(false));
    else if (highlight.id !== id || highlight.place !== place) this.forceUpdate();
  }

  private showHighlighted = (animated: boolean) => {
    const { services } = this.layout;
    this.highlight.show({ services, date: this.state.selectedDate, schedule: this.data?.schedule ?? null }, animated);
    // The shake waits a moment, so that it is not lost while the list is still scrolling to its
    // place.
    if (animated) this.later(300, () => this.highlight.shake.start());
  };
  /**
   * Given to the month and hour grids, which can be scrolled to the highlight once they report
   * that they are ready.
   */
  private handleOnReady = () => this.showHighlighted(false);

  handleOnPressNextAppointment = () => {
    const { services } = this.layout;
    if (!services.length) return;
    // The highlight is no state, so it takes a forceUpdate to draw it before the view scrolls
    // there.
    this.highlight.goOn(services);
    this.forceUpdate(() => this.showHighlighted(true));
  };

  // What is seen ---------------------------------------------------------------------------------------------------------

  /** A phone's header has room for its title and two buttons. */
  renderRightButton = () => {
    return (
      <>
        {this.hasMessages && this.wide && (
          <IconButton
            icon="message-text-outline"
            label={texts.calendar_messages}
            onPress={this.handleOnPressMessages}
            testID="calendar-view-control-4"
          />
        )}
        <CalendarViewTypeInlineButtonComponent
          viewType={this.state.viewType}
          showExternal={canOpen(Screens.CALENDAR_EVENT_CONVERT)}
          onPress={this.handleOnPressViewType}
          testIDPrefix="calendar-view-view-type"
        />
        <IconButton
          icon="dots-horizontal"
          label={texts.word_actions}
          onPress={() => this.optionsSheet.current?.present({ actions: this.options })}
          testID="calendar-view-control-5"
        />
      </>
    );
  };

  private hasSummaryAccountSelector() {
    return canViewBusiness() && application().getProfessionalUsers().length > 1;
  }

  renderSummarySelectors() {
    const { viewType, dayExpanded, summaryAccount, summaryPeriod, selectedDate } = this.state;
    // The summary and the external view offer no button to leave the full screen, so they keep
    // their selectors even when it was turned on in another view.
    if (dayExpanded && viewType !== SUMMARY && viewType !== EXTERNAL) return null;
    // The external view is drawn as a month, so it also steps by months.
    const mode = viewType === BUSY ? 'week' : viewType === TIMELINE ? 'day' : 'month';
    return (
      <View style={this.styles.selectors}>
        {this.hasSummaryAccountSelector() && summaryAccount && (
          <AccountButton account={summaryAccount} onPress={this.handleOnPressSummaryAccount} />
        )}
        {viewType === SUMMARY ? (
          <OperationsPeriodSelectorComponent
            selection={summaryPeriod}
            onChange={this.handleOnPressSummaryPeriodChange}
            style={this.styles.period}
            testIDPrefix="calendar-view-summary-period-change"
          />
        ) : (
          <CalendarPeriodSelectorComponent
            mode={mode}
            date={selectedDate}
            onChange={this.handleDateOnchange}
            style={this.styles.period}
            testIDPrefix="calendar-view-calendar-period-change"
          />
        )}
      </View>
    );
  }

  /** The year ahead. */
  renderMonthSelector() {
    const { viewType, selectedDate, dayExpanded } = this.state;
    if ((viewType !== MONTH && viewType !== EXTERNAL) || dayExpanded) return null;
    // Offsets count from the month of today: in March, 0 is March and 11 is February of the next
    // year.
    const choices = Array.from({ length: 12 }, (_, offset) => ({
      value: offset,
      text: capitalize(getMonthNameFromDate(getMonthStartFromOffset(offset, this.today))) ?? '',
    }));
    return (
      <ChoiceChips
        choices={choices}
        value={getMonthOffsetFromDate(selectedDate, this.today)}
        onChange={offset => this.handleDateOnchange(getMonthStartFromOffset(offset, this.today))}
        style={{ backgroundColor: this.colors.secondaryContent }}
        testID="calendar-view-control-6"
      />
    );
  }

  renderButtonAdd() {
    const { viewType, dayExpanded } = this.state;
    const isGrid = viewType !== SUMMARY && viewType !== EXTERNAL;
    const { canAdd } = this;
    // The external view has no bar. The summary gets one just for adding, so without that right it
    // has none either.
    if (viewType === EXTERNAL || (!isGrid && !canAdd)) return null;
    // A total of 0 hides the button for the next appointment, which the summary has no highlight
    // for.
    return (
      <AppointmentBar
        total={isGrid ? this.layout.services.length : 0}
        place={this.highlight.place}
        expanded={dayExpanded}
        onAdd={canAdd ? this.handleOnPressAddOrder : undefined}
        onNext={this.handleOnPressNextAppointment}
        onExpand={isGrid ? this.handleOnPressDayFocus : undefined}
      />
    );
  }

  renderCalendar() {
    const { viewType, selectedDate, summary, selectedStatus, refreshing, now } = this.state;
    // What the different views share: the refresh by pulling, and the way to an appointment.
    const common = { refreshing, onRefresh: this.handleOnRefresh, onPress: this.handleOnPressService };
    if (viewType === SUMMARY)
      return (
        summary && (
          <SummaryList
            {...common}
            services={summary.services}
            counts={summary.counts}
            status={selectedStatus}
            isTeam={this.isBusinessDayView()}
            onChangeStatus={this.handleOnStatus}
          />
        )
      );
    // The schedule comes with the first month that is taken in; until then there are no hours to
    // draw.
    if (!this.data?.schedule) return null;
    const { services, columns } = this.layout;
    const highlight = { highlightedId: this.highlight.id, now };
    // The key makes a new grid when the view changes between month and external, so neither takes
    // over the scroll position of the other.
    if (viewType === MONTH || viewType === EXTERNAL)
      return (
        <MonthGrid
          key={viewType}
          ref={this.highlight.month}
          {...common}
          {...highlight}
          shake={this.highlight.shake}
          month={new Date(selectedDate.getFullYear(), selectedDate.getMonth(), 1)}
          weeks={this.weeks}
          entriesOf={day => (viewType === MONTH ? this.byDay.get(day.getTime()) : this.externalEventsOf(day))}
          onReady={this.handleOnReady}
          onPressExternal={this.openExternalEvent}
          onPressMore={this.handleOnPressMonthDayMore}
        />
      );
    // Runs before the lists are drawn. Its result is not used: it leaves what it finds on the
    // services themselves, measured against now.
    if (application().hasAppointmentDelay()) calculateDelays(services, now);
    if (this.isDayList())
      return (
        <DayList
          ref={this.highlight.list}
          {...common}
          {...highlight}
          services={services}
          date={selectedDate}
          schedule={this.data.schedule}
          onPressDecision={this.handleOnPressServiceDecision}
          onPressFree={this.canAdd ? this.handleOnPressFree : undefined}
        />
      );
    // Lanes decide how narrow a column may get: three of them need 168, while one or none falls
    // back on 100.
    return (
      <HourGrid
        key={viewType}
        ref={this.highlight.grid}
        {...common}
        {...highlight}
        shake={this.highlight.shake}
        services={services}
        columns={columns}
        smallestColumn={Math.max(100, LANE * (columns[0]?.lanes?.length ?? 0))}
        scheduleOf={this.scheduleForColumn}
        schedulesKey={this.data.memberSchedulesByUser}
        onPressGroup={this.handleOnPressOverlapGroup}
        onMove={this.handleOnMove}
        onPressFree={this.canAdd ? this.handleOnPressFree : undefined}
        onReady={this.handleOnReady}
        testID="calendar-view-grid"
      />
    );
  }

  renderMissing() {
    return (
      <InfoCardComponent
        icon="cloud-off-outline"
        title={texts.calendar_not_loaded}
        buttonTitle={texts.word_retry}
        onPress={() => this.loadData()}
        buttonTestID="calendar-view-retry"
      />
    );
  }

  override render() {
    const { missing } = this.state;
    // The selectors and the bar stay around the retry card, so people can turn to a period that
    // was read before. The sheets and selectors at the end are mounted all the time, because the
    // handlers open them through their refs.
    return this.frame(
      {
        title: texts.calendar_title,
        rightButton: this.renderRightButton,
        testIDPrefix: 'calendar-view',
      },
      <>
        {this.renderSummarySelectors()}
        {this.renderMonthSelector()}
        <View style={this.theme.flex_1}>{missing ? this.renderMissing() : this.renderCalendar()}</View>
        {this.renderButtonAdd()}
        <LoggedAccountSelectorComponent
          ref={this.accountSelector}
          title={texts.calendar_whose}
          showProfessionals
          onPressUser={this.handleOnAccount}
          onPressBusiness={this.handleOnAccount}
        />
        <ServiceTypeSelectorComponent ref={this.serviceTypeSelector} />
        <AppointmentsSheet ref={this.appointmentsSheet} onPress={this.handleOnPressService} />
        <ActionSheet ref={this.optionsSheet} testID="calendar-view-options" />
      </>,
      LoadingStatus.LOADING,
    );
  }
}

export default withAppearance(CalendarView, styles);

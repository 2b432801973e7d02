/*
 * Shows the weekly hours of one account, a professional or the business, and leads on to editing
 * them or to the days that differ. The route params settle the account when the view is
 * constructed, and the loading, the event check and the links all go by it. What fetch returns is
 * the data that the menu and the sections are built from; an account without hours is sent to the
 * detail screen instead. A change event replaces that data in place.
 */
import AccountCardComponent from '@/features/accounts/AccountCardComponent';
import { shownHour } from '@/foundation/format/clock';
import { getDayOfWeekByIndex } from '@/foundation/format/dates';
import { capitalize } from '@/foundation/format/names';
import { textsOf } from '@/foundation/texts/Localization';
import { schedule } from '@/foundation/texts/schedule';
import { User } from '@/models/accounts/User';
import { Schedule } from '@/models/schedules/Schedule';
import { WEEK_DAYS } from '@/models/schedules/WeeklyHours';
import { navigate, replace } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { Overview } from '@/ui/archetypes/Overview';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import FactRow from '@/ui/lists/FactRow';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import Section from '@/ui/parts/Section';
import {
  accountOf,
  findSchedule,
  firstScheduleOf,
  isScheduleOf,
  mayChange,
  ownerParams,
  type ScheduleOwnerParams,
} from './scheduleOwner';

const texts = textsOf(schedule);

/** When a professional works or a business is open, day by day. */
class ScheduleView extends Overview<Schedule, ScreenProps<ScheduleOwnerParams>> {
  /**
   * Null when the params lead to no business or user, which is why the methods below check it
   * before use.
   */
  private account = accountOf(this.props.route.params!);

  about() {
    const isPerson = this.account instanceof User;
    return {
      name: 'ScheduleView',
      title: isPerson ? texts.schedule_title : texts.schedule_title_business,
      testID: 'business-schedule',
      event: 'SCHEDULE_CHANGED',
    } as const;
  }

  /** Whoever has no hours yet sets them first, and does not come back to an empty page. */
  async fetch() {
    const { account } = this;
    const found = account && (await findSchedule(account));
    if (found) return found;
    // For a professional this is a copy of the business hours with the ids cleared, so saved hours
    // of the shop are not passed on under their own id.
    const none = account ? await firstScheduleOf(account) : new Schedule();
    // The lookups above take time, and by then the user may have gone elsewhere; only a page still
    // in front may be swapped for another.
    if (account && this.props.navigation.isFocused())
      replace(this.props.navigation, Screens.SCHEDULE_DETAIL, {
        scheduleSerialized: none.getSerialized(),
        ...ownerParams(account),
      });
    return none;
  }

  /** Hours of somebody else change nothing here. */
  protected override changed(payload: unknown) {
    const changed = new Schedule().deserialize((payload as { schedule: object }).schedule);
    // A professional is matched by user id, the business only where no user id is set: hours with
    // userId 3 and businessId 7 do not replace those of business 7.
    if (this.account && isScheduleOf(changed, this.account)) this.keep({ data: changed, refreshing: false });
  }

  handleOnPressEditSchedule = () => {
    const { data } = this.state;
    if (data && this.account)
      navigate(this.props.navigation, Screens.SCHEDULE_DETAIL, {
        scheduleSerialized: data.getSerialized(),
        ...ownerParams(this.account),
      });
  };

  handleOnPressAvailabilities = () => {
    const { data } = this.state;
    // The next screen is given just the schedule's id, so hours that were not saved yet cannot
    // lead there.
    if (data?.id && this.account)
      navigate(this.props.navigation, Screens.SCHEDULE_ADJUSTMENTS, {
        scheduleId: data.id,
        ...ownerParams(this.account),
      });
  };

  /** Hours that come from a shift are changed with the shift. */
  protected override menu() {
    const { data } = this.state;
    if (!data?.id || data.hasShift() || !mayChange(this.account)) return [];
    return [{ title: texts.schedule_edit, icon: 'pencil-outline', onPress: this.handleOnPressEditSchedule }];
  }

  private renderDay(hours: Schedule, place: number) {
    // The two day lists start apart: place 0 asks for day index 1, and place 6 wraps round to 0.
    const day = WEEK_DAYS[place];
    // Both ends must be set, else the row says day off. Midnight as '00:00' is a non-empty string
    // and still counts as an hour.
    const [start, end] = [hours[`${day}Start`], hours[`${day}End`]];
    return (
      <FactRow
        key={day}
        label={capitalize(getDayOfWeekByIndex((place + 1) % 7)) ?? ''}
        value={start && end ? `${shownHour(start)} - ${shownHour(end)}` : texts.schedule_day_off}
        testID={`business-schedule-${day}`}
      />
    );
  }

  sections(hours: Schedule) {
    if (!hours.id) return [];
    return [
      { body: <Section>{this.account && <AccountCardComponent account={this.account} />}</Section> },
      {
        body: <Section>{WEEK_DAYS.map((_, place) => this.renderDay(hours, place))}</Section>,
      },
      {
        body: (
          <Section>
            <OptionRowComponent
              icon="calendar-remove"
              title={texts.schedule_events}
              subtitle={texts.schedule_events_text}
              onPress={this.handleOnPressAvailabilities}
              testID="business-schedule-availabilities"
            />
          </Section>
        ),
      },
    ];
  }
}

export default withAppearance(ScheduleView);

/*
 * Edits the weekly hours and the time zone of one owner's schedule, on top of WeekForm, which
 * supplies the rows for the days and the copy sheet. The route names the owner and may bring a
 * schedule; begin decides whether its hours are kept or an ordinary week is filled in. Saving
 * creates or updates depending on the id. From here people also reach the adjustments, once the
 * schedule has been stored.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { SchedulesApi } from '@/api/schedules';
import AccountCardComponent from '@/features/accounts/AccountCardComponent';
import { EventAction } from '@/foundation/EventManager';
import { getTimeZone } from '@/foundation/format/clock';
import { zoneOfShop } from '@/foundation/format/shopDays';
import { textsOf } from '@/foundation/texts/Localization';
import { schedule } from '@/foundation/texts/schedule';
import { User } from '@/models/accounts/User';
import { Timezone } from '@/models/places/Timezone';
import { Schedule, type ScheduleSerialized } from '@/models/schedules/Schedule';
import { WEEK_DAYS } from '@/models/schedules/WeeklyHours';
import { leaveFor } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import SelectorTimezoneComponent from '@/ui/controls/SelectorTimezoneComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import Section from '@/ui/parts/Section';
import type { WeekDay } from './ScheduleCopySelectorComponent';
import {
  accountOf,
  isOwn,
  mayChange,
  openScheduleAdjustments,
  ownerIds,
  ownerParams,
  type ScheduleOwnerParams,
} from './scheduleOwner';
import { fieldsOf, type Hours, WeekForm } from './WeekForm';

const texts = textsOf(schedule);

interface Params extends ScheduleOwnerParams {
  scheduleSerialized: ScheduleSerialized;
}

/**
 * Fills the working days of a first schedule and is what usual returns.
 */
const USUAL: Hours = { start: '09:00', end: '18:00' };
const WORKING_DAYS: readonly WeekDay[] = ['mon', 'tue', 'wed', 'thu', 'fri'];

/** The weekly hours of a business or a professional. */
class ScheduleDetailView extends WeekForm<Schedule, ScreenProps<Params>> {
  /**
   * May be null, which is why the account card and the pause row check for it.
   */
  private account = accountOf(this.props.route.params!);

  about() {
    return {
      name: 'ScheduleDetailView',
      title: this.account instanceof User ? texts.schedule_title : texts.schedule_title_business,
      testID: 'schedule-detail',
      event: 'SCHEDULE_CHANGED',
      key: 'schedule',
    } as const;
  }

  /** Where nobody has kept any, hours begin with an ordinary week, by the clocks of this device. */
  begin() {
    // Without params a blank schedule takes the place of the one from the route.
    const known = this.props.route.params?.scheduleSerialized.deserialize() ?? new Schedule();
    // A stored id or a start on a single day is enough to count as kept hours. Those stay
    // untouched, even where all days are closed, and only a missing time zone is filled in, with
    // that of the shop.
    if (known.id !== null || WEEK_DAYS.some(day => known[`${day}Start`]))
      return known.copyWith({ timezone: known.timezone ?? zoneOfShop() });
    // Merges the fields of five days into one object, so Monday to Friday get 09:00 to 18:00 while
    // Saturday and Sunday stay as they were.
    const week = Object.assign({}, ...WORKING_DAYS.map(day => fieldsOf(day, USUAL)));
    return known.copyWith({ ...week, timezone: getTimeZone() });
  }

  protected usual() {
    return USUAL;
  }

  /**
   * Depends on begin leaving the id alone: the prefilled week still has null and is therefore
   * created.
   */
  save(_: unknown, draft: Schedule) {
    const { userId, businessId } = ownerIds(this.account);
    const api = ConnectionManager.getInstance(SchedulesApi);
    return draft.id === null
      ? api.createSchedule(userId, businessId, draft)
      : api.updateSchedule(userId, businessId, draft.id, draft);
  }

  protected override canSave() {
    return mayChange(this.account);
  }

  /** Many set their first hours because they want a day off: the page of their hours leads there. */
  protected override leave(saved: Schedule, action: EventAction) {
    const { navigation } = this.props;
    // Holds for people's own hours and their first save only; later saves, and hours of somebody
    // else, leave in the usual way.
    if (isOwn(this.account) && action === EventAction.CREATE)
      leaveFor(navigation, Screens.SCHEDULE, ownerParams(this.account!));
    else super.leave(saved, action);
  }

  /**
   * An arrow function, so that this still points to the view when the row calls it.
   */
  private openAdjustments = () => {
    const { navigation } = this.props;
    // The account is certain here, since the row gets this handler only when there is one.
    this.act('ScheduleDetailView/openAdjustments', () => openScheduleAdjustments(navigation, this.account!));
  };

  /**
   * The pause row can be pressed only for a stored schedule, because adjustments are kept under a
   * schedule's id and a new one has none.
   */
  fields() {
    const { ref, testID } = this.bindValue('timezone');
    // The draft holds just the zone's code; the selector wants a Timezone, so the code is wrapped
    // on the way in and taken out again on change.
    const { timezone } = this.state.draft;
    return (
      <>
        {this.account && (
          <Section>
            <AccountCardComponent account={this.account} />
          </Section>
        )}
        <Section fields>{WEEK_DAYS.map(this.renderDay)}</Section>
        <Section>
          <OptionRowComponent
            icon="timer-pause-outline"
            title={texts.schedule_pause}
            subtitle={texts.schedule_pause_text}
            onPress={this.account && !this.isNew ? this.openAdjustments : undefined}
            testID="schedule-detail-pause"
          />
        </Section>
        <Section fields>
          <SelectorTimezoneComponent
            ref={ref as never}
            timezone={timezone ? new Timezone().deserialize({ code: timezone }) : null}
            onChange={({ code }) => this.change({ timezone: code })}
            required
            testID={testID}
          />
        </Section>
        {this.renderCopySheet()}
      </>
    );
  }
}

export default withAppearance(ScheduleDetailView);

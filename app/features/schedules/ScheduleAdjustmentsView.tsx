/*
 * Lists the adjustments of one schedule and leads to the screen that edits or adds them. The
 * account and the schedule's id start from the route but live in the state, because a manager can
 * switch to another account here. Fetching, filtering of events and opening the detail screen all
 * read that pair from the state. Adding first asks for the kind, then prepares an adjustment of
 * that kind, then opens it.
 */
import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { SchedulesApi } from '@/api/schedules';
import AccountCardComponent from '@/features/accounts/AccountCardComponent';
import LoggedAccountSelectorComponent from '@/features/accounts/LoggedAccountSelectorComponent';
import type { EventAction } from '@/foundation/EventManager';
import { dayDifference, startOfDay } from '@/foundation/format/dates';
import { momentInShop, nowInShop, shownInShop } from '@/foundation/format/shopDays';
import { hasManagerRights } from '@/foundation/permissions';
import { textsOf } from '@/foundation/texts/Localization';
import { schedule } from '@/foundation/texts/schedule';
import { User } from '@/models/accounts/User';
import type { Business } from '@/models/business/Business';
import { ScheduleAdjustment, ScheduleAdjustmentType } from '@/models/schedules/ScheduleAdjustment';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import ActionSheet from '@/ui/archetypes/ActionSheet';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import Section from '@/ui/parts/Section';
import ScheduleAdjustmentComponent from './ScheduleAdjustmentComponent';
import {
  accountOf,
  findHours,
  mayChange,
  openFirstSchedule,
  ownerIds,
  ownerParams,
  type ScheduleOwnerParams,
} from './scheduleOwner';

const texts = textsOf(schedule);

interface Params extends ScheduleOwnerParams {
  /**
   * With null the list stays empty and nothing can be opened, as fetch and edit both stop on it.
   */
  scheduleId: number | null;
  /** Which one people are looking at: what is new begins there. */
  dayMs?: number;
}

/**
 * These two belong together: the requests send the owner and the schedule's id side by side, so
 * replace them in one setState.
 */
interface Extra {
  account: User | Business | null;
  scheduleId: number | null;
}

/**
 * Number turns false into 0 and true into 1, so the active ones come first; only within the same
 * group does the later start win. Active on 3 and 9 May and inactive on 1 May gives 9, 3, 1.
 */
const newestFirst = (one: ScheduleAdjustment, other: ScheduleAdjustment) =>
  Number(one.isInactive()) - Number(other.isInactive()) || Number(other.startAt) - Number(one.startAt);

/** The days on which the hours of a business or a professional differ: those to come before those that are over. */
class ScheduleAdjustmentsView extends RecordList<ScheduleAdjustment, ScreenProps<Params>, Extra> {
  /**
   * Asks whether hours get blocked or added.
   */
  private kinds = React.createRef<InstanceType<typeof ActionSheet>>();
  private selector = React.createRef<InstanceType<typeof LoggedAccountSelectorComponent>>();

  about() {
    return {
      name: 'ScheduleAdjustmentsView',
      title: texts.schedule_events,
      testID: 'schedule-adjustments',
      empty: texts.schedule_events,
      emptyText: texts.schedule_events_text,
      icon: 'calendar-clock',
      add: texts.schedule_edit,
      event: 'SCHEDULE_ADJUSTMENT_CHANGED',
      key: 'scheduleAdjustment',
    } as const;
  }

  /**
   * Opened without params, the view has neither an account nor a schedule.
   */
  protected override extra() {
    const { params } = this.props.route;
    return { account: params ? accountOf(params) : null, scheduleId: params?.scheduleId ?? null };
  }

  async fetch() {
    const { account, scheduleId } = this.state;
    if (!scheduleId) return [];
    const { userId, businessId } = ownerIds(account);
    return ConnectionManager.getInstance(SchedulesApi).retrieveScheduleAdjustments(userId, businessId, scheduleId);
  }

  /** Those of other people change elsewhere. */
  protected override changed(adjustment: ScheduleAdjustment | null, action: EventAction) {
    const { account, scheduleId } = this.state;
    // For a business this is null, so only adjustments that belong to no user pass the test below.
    const userId = account instanceof User ? account.id : null;
    // An event without an adjustment cannot be matched to an owner and is passed on.
    if (!adjustment || (adjustment.scheduleId === scheduleId && adjustment.userId === userId))
      super.changed(adjustment, action);
  }

  /**
   * Sorts a copy, because sort would reorder the array it was given.
   */
  protected override shown(adjustments: ScheduleAdjustment[]) {
    return [...adjustments].sort(newestFirst);
  }
  /**
   * The heading a row stands under. It rests on the same isInactive that newestFirst sorts by
   * first, so each heading covers one unbroken run of rows.
   */
  protected override day(adjustment: ScheduleAdjustment) {
    return adjustment.isInactive() ? texts.schedule_hours_inactive : texts.schedule_hours_active;
  }
  protected override canAdd() {
    return mayChange(this.state.account);
  }

  /**
   * Hands back a component instance, made with new, rather than an element.
   */
  row(scheduleAdjustment: ScheduleAdjustment) {
    return new ScheduleAdjustmentComponent({
      scheduleAdjustment,
      inactive: scheduleAdjustment.isInactive(),
      onPress: this.press,
      testID: 'schedule-adjustments-row',
    });
  }

  /**
   * Null means that people want to add one, and the kind has to be known first, since the detail
   * screen offers no way to change it.
   */
  open(adjustment: ScheduleAdjustment | null) {
    if (adjustment) return this.edit(adjustment);
    // Calling create only fixes the type; the adjustment itself is made when its action is
    // pressed.
    const create = (type: ScheduleAdjustmentType) => () => this.edit(this.begin(type));
    this.kinds.current?.present({
      actions: [
        {
          title: `${texts.schedule_hours_block}: ${texts.schedule_hours_blocked}`,
          icon: 'calendar-remove',
          onPress: create(ScheduleAdjustmentType.UNAVAILABLE),
        },
        {
          title: `${texts.schedule_hours_add}: ${texts.schedule_hours_extra}`,
          icon: 'calendar-plus',
          onPress: create(ScheduleAdjustmentType.AVAILABLE),
        },
      ],
    });
  }

  /**
   * Gives a new adjustment of this type, moved to the day people were looking at where that is
   * possible.
   */
  private begin(type: ScheduleAdjustmentType) {
    const created = new ScheduleAdjustment().copyWith({ type });
    const { dayMs } = this.props.route.params ?? {};
    const { startAt, endAt } = created;
    // Keeps the default times when no day came along or when dayMs lies before now. Midnight of
    // the current day is already past, so today keeps the defaults as well.
    if (!dayMs || dayMs < +nowInShop() || !startAt || !endAt) return created;
    // Days and hours are read by the shop's clocks; on the device's clocks the same moment could
    // fall on another day.
    const [start, end] = [startAt, endAt].map(shownInShop);
    // Keeps the distance in days between start and end. For 10 May, a start at 23:00 and an end at
    // midnight become 10 May 23:00 and 11 May 00:00. Only the hour is copied; the minutes are
    // those of the start of the day.
    const onDay = (date: Date) => {
      const day = startOfDay(new Date(dayMs), dayDifference(start, date) ?? 0);
      day.setHours(date.getHours());
      // Turns the shop's clock time back into a real moment, the reverse of shownInShop above.
      return momentInShop(day);
    };
    return created.copyWith({ startAt: onDay(start), endAt: onDay(end) });
  }

  /**
   * The adjustment travels serialized, and the detail screen deserializes it in its begin.
   */
  private edit(adjustment: ScheduleAdjustment) {
    const { account, scheduleId } = this.state;
    if (!account || !scheduleId) return;
    navigate(this.props.navigation, Screens.SCHEDULE_ADJUSTMENTS_DETAIL, {
      scheduleAdjustmentSerialized: adjustment.getSerialized(),
      scheduleId,
      ...ownerParams(account),
    });
  }

  /** Where nobody has set hours yet, those come first. */
  resolveSchedule = (account: User | Business) =>
    this.act(
      'ScheduleAdjustmentsView/resolveSchedule',
      () => findHours(account),
      found => {
        // Loading waits for the callback of setState, because fetch reads the account and the
        // schedule from the state and would otherwise ask for the former ones. Without a schedule
        // the state stays as it was.
        if (found) this.setState({ account, scheduleId: found.id }, () => this.pages.load('first'));
        else
          this.act('ScheduleAdjustmentsView/openFirstSchedule', () =>
            openFirstSchedule(this.props.navigation, account),
          );
      },
    );

  /**
   * Without manager rights the card still shows whose days these are, but pressing it does
   * nothing.
   */
  protected override header() {
    const { account } = this.state;
    const isManager = hasManagerRights(ApplicationManager.getInstance().resolveEntity()?.role);
    return (
      account && (
        <Section>
          <AccountCardComponent
            account={account}
            onPress={isManager ? () => this.selector.current?.present() : undefined}
            testID="schedule-adjustments-account"
          />
        </Section>
      )
    );
  }

  /**
   * The sheet and the selector have to be mounted along with the board, as open and the header
   * reach them through their refs.
   */
  override renderBoard() {
    return (
      <>
        {super.renderBoard()}
        <ActionSheet ref={this.kinds} testID="schedule-adjustments-kind" />
        <LoggedAccountSelectorComponent
          ref={this.selector}
          title={texts.schedule_events}
          showProfessionals
          onPressUser={this.resolveSchedule}
          onPressBusiness={this.resolveSchedule}
        />
      </>
    );
  }
}

export default withAppearance(ScheduleAdjustmentsView);

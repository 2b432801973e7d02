/*
 * Lists the connected calendars, grouped by direction, and leads to the detail screen for an
 * existing or a new one. fetch loads them, shown sorts them, day titles them and row draws each
 * with its owner and state. A press on a row passes its calendar along, while a new one first asks
 * for a direction on the action sheet. The list loads again whenever the screen gets the focus, so
 * changes made on the detail screen show up on return.
 */
import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { DashboardsApi } from '@/api/dashboards';
import { formatDateDayHour } from '@/foundation/format/dates';
import { type Owner, session } from '@/foundation/session';
import { calendar as calendarTexts } from '@/foundation/texts/calendar';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { CalendarDirection, type ConnectedCalendar } from '@/models/calendar/externalCalendar';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import ActionSheet from '@/ui/archetypes/ActionSheet';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import AmountRow from '@/ui/lists/AmountRow';
import { titleOfDirection } from './titleOfDirection';

const texts = textsOf(calendarTexts);

/**
 * The position in this array is the sort rank: inbound 0, both 1, outbound 2. A direction missing
 * here would get -1 and come first.
 */
const ORDER: CalendarDirection[] = [CalendarDirection.INBOUND, CalendarDirection.BOTH, CalendarDirection.OUTBOUND];
const placeOf = ({ direction }: ConnectedCalendar) => ORDER.indexOf(direction);

/** Whose it is, where more than one person works. */
function ownerOf({ professionalUserId, businessId }: ConnectedCalendar): string | null {
  const team = ApplicationManager.getInstance().getProfessionalUsers();
  // Null leaves the owner out of the row, here for a calendar without a business or a team of
  // fewer than two.
  if (!businessId || team.length < 2) return null;
  if (!professionalUserId) return texts.calendar_sync_scope_business;
  // An owner who is no longer among the professionals gives null too, so the row shows no name.
  return team.find(({ id }) => id === professionalUserId)?.getFullName() ?? null;
}

/** What stands below its name: what went wrong, or when it was read last. */
const describe = ({ lastError, lastSyncedAt, publishUrl }: ConnectedCalendar) =>
  lastError ? texts.calendar_sync_error : lastSyncedAt ? whenRead(lastSyncedAt) : (publishUrl ?? '');
const whenRead = (date: string) => fillText(texts.calendar_sync_last, { time: formatDateDayHour(date) });

/** The calendars that somebody keeps elsewhere, and the appointments that she publishes for them. */
class CalendarSyncSettingsView extends RecordList<ConnectedCalendar> {
  private kinds = React.createRef<InstanceType<typeof ActionSheet>>();

  about() {
    return {
      name: 'CalendarSyncSettingsView',
      title: texts.calendar_sync_title,
      testID: 'calendar-sync',
      empty: texts.calendar_sync_empty,
      emptyText: texts.calendar_sync_inbound_text,
      icon: 'calendar-sync-outline',
      add: texts.calendar_sync_add,
      lineFrom: 80,
    } as const;
  }

  override componentDidMount() {
    super.componentDidMount();
    // addListener returns the function that ends the subscription, and releases keeps it.
    this.releases.add(this.props.navigation.addListener('focus', () => this.pages.load('refresh')));
  }

  fetch({ businessId }: Owner) {
    return ConnectionManager.getInstance(DashboardsApi).listConnectedCalendars(session().getUser()?.id, businessId);
  }

  protected override day(calendar: ConnectedCalendar) {
    return titleOfDirection(calendar.direction);
  }
  /**
   * Sorting puts calendars with the same title from day next to each other. toSorted leaves the
   * given array as it is and is stable, so calendars of one direction keep the order in which they
   * came.
   */
  protected override shown(calendars: ConnectedCalendar[]) {
    return calendars.toSorted((one, other) => placeOf(one) - placeOf(other));
  }

  /**
   * The filter drops a null owner and an empty description, so the dot stands only between two
   * parts that exist. With the owner Ana Soto and a lastError the text is her name, the dot and
   * the error text; without an owner it is the error text alone.
   */
  row(calendar: ConnectedCalendar) {
    return new AmountRow({
      id: calendar.id,
      icon: calendar.direction === CalendarDirection.OUTBOUND ? 'calendar-export' : 'calendar-import',
      iconColor: calendar.color,
      name: calendar.name ?? '',
      text: [ownerOf(calendar), describe(calendar)].filter(Boolean).join(' · '),
      onPress: () => this.press(calendar),
      testID: 'calendar-sync-calendar',
    });
  }

  private begin = (direction: CalendarDirection) =>
    navigate(this.props.navigation, Screens.CALENDAR_SYNC_DETAIL, { direction });

  /**
   * Null means a new calendar. The sheet offers inbound and outbound only; BOTH can appear on a
   * calendar that is already there, but is not offered here.
   */
  open(calendar: ConnectedCalendar | null) {
    if (calendar) return navigate(this.props.navigation, Screens.CALENDAR_SYNC_DETAIL, { calendar });
    this.kinds.current?.present({
      actions: [
        {
          title: texts.calendar_sync_inbound_title,
          icon: 'calendar-import',
          onPress: () => this.begin(CalendarDirection.INBOUND),
        },
        {
          title: texts.calendar_sync_outbound_title,
          icon: 'calendar-export',
          onPress: () => this.begin(CalendarDirection.OUTBOUND),
        },
      ],
    });
  }

  override renderBoard() {
    return (
      <>
        {super.renderBoard()}
        <ActionSheet ref={this.kinds} testID="calendar-sync-kind" />
      </>
    );
  }
}

export default withAppearance(CalendarSyncSettingsView);

/*
 * Adds, changes or deletes one session of an event in a form. fetch loads the whole event and
 * takes the session named by the route out of it, or prepares a new one. problem checks the draft,
 * save sends its two times as ISO strings, and remove deletes the session by its id. announce
 * tells the rest of the app that the event has changed.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { EventsApi } from '@/api/events';
import { EventAction, EventManager, EventType } from '@/foundation/EventManager';
import { eventServerErrorTitle } from '@/foundation/logs/bookingTitles';
import type { Owner } from '@/foundation/session';
import { events } from '@/foundation/texts/events';
import { textsOf } from '@/foundation/texts/Localization';
import { TandrelEventSession } from '@/models/events/TandrelEvent';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import DateTimeField from '@/ui/controls/DateTimeField';
import Section from '@/ui/parts/Section';

const texts = textsOf(events);

/** One of the times at which an event takes place. */
class EventSessionEditView extends RecordForm<
  TandrelEventSession,
  ScreenProps<{ eventId: number; sessionId?: number }>
> {
  about() {
    return {
      name: 'EventSessionEditView',
      title: this.props.route.params?.sessionId ? texts.events_session_edit : texts.events_session_add,
      testID: 'event-session',
    };
  }

  begin() {
    return new TandrelEventSession();
  }

  /** A new one begins on the day of its event. */
  protected override async fetch({ businessId }: Owner) {
    const { eventId, sessionId } = this.props.route.params!;
    // The sessions are read as part of their event, which also supplies the day on which a new one
    // starts.
    const event = await ConnectionManager.getInstance(EventsApi).retrieveBusinessEvent(businessId, eventId);
    // The route's id is made a number for the strict comparison in find. For a new session
    // Number(undefined) is NaN, which equals no id, so find gives undefined and a fresh session is
    // made. An id that is not among the sessions ends the same way.
    const { startDate } = event;
    return (
      event.sessions?.find(({ id }) => id === Number(sessionId)) ??
      new TandrelEventSession().copyWith({ startDatetime: startDate })
    );
  }

  protected override presentFailure(failure: unknown) {
    this.dialogComponent.current?.present({ title: eventServerErrorTitle(failure) });
  }

  /**
   * Gives the text of the first problem, or null if the draft may be saved. The start is required
   * and the end is not. Only an end before the start is refused: with a start at 20:00, 19:59
   * fails and 20:00 passes.
   */
  protected override problem({ startDatetime, endDatetime }: TandrelEventSession) {
    if (!startDatetime) return texts.events_session_start_missing;
    return endDatetime && endDatetime < startDatetime ? texts.events_end_before_start : null;
  }

  save({ businessId }: Owner, { id, startDatetime, endDatetime }: TandrelEventSession) {
    // toISOString writes the times in UTC, so 20:00 at two hours ahead of it goes out as 18:00Z. A
    // missing time is sent as null and not left out, which lets an end that was cleared reach the
    // server.
    const body = {
      startDatetime: startDatetime?.toISOString() ?? null,
      endDatetime: endDatetime?.toISOString() ?? null,
    };
    const api = ConnectionManager.getInstance(EventsApi);
    // The id comes from the draft and not from the route, so it belongs to the same object as the
    // times being sent.
    return api.saveBusinessEventSession(businessId, this.props.route.params?.eventId, id, body);
  }

  protected override remove({ businessId }: Owner, { id }: TandrelEventSession) {
    const api = ConnectionManager.getInstance(EventsApi);
    return api.deleteBusinessEventSession(businessId, this.props.route.params?.eventId, id);
  }

  protected override announce() {
    const { eventId } = this.props.route.params!;
    // The action is UPDATE even if the session was added or deleted, because seen from the event
    // each of these is a change to it.
    EventManager.getInstance().dispatchEvent(EventType.EVENT_CHANGED, { action: EventAction.UPDATE, eventId });
  }

  fields() {
    // The start chosen in the draft is the earliest date for the end. It is read on each render,
    // so the limit moves along when the start is changed. Null becomes undefined, which means no
    // limit.
    const { startDatetime } = this.state.draft;
    return (
      <Section fields>
        <DateTimeField
          {...this.bindValue('startDatetime')}
          placeholder={texts.events_start}
          hourPlaceholder={texts.events_start_hour}
          hour="20:00"
          required
        />
        <DateTimeField
          {...this.bindValue('endDatetime')}
          placeholder={texts.events_end}
          hourPlaceholder={texts.events_end_hour}
          hour="22:00"
          minDate={startDatetime ?? undefined}
        />
      </Section>
    );
  }
}

export default withAppearance(EventSessionEditView);

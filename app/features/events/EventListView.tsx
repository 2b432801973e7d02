/*
 * Lists the events of a business under two headings, coming and past, and leads on to selling,
 * checking in and editing. RecordList asks this class for the records, their order and their rows.
 * Whether the list holds something changes what the add button says and does: an empty list leads
 * to a first event, a filled one to the sale of tickets.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { EventsApi } from '@/api/events';
import { followColleagues } from '@/features/orders/followColleagues';
import type { Owner } from '@/foundation/session';
import { events } from '@/foundation/texts/events';
import { textsOf } from '@/foundation/texts/Localization';
import type { TandrelEvent } from '@/models/events/TandrelEvent';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import IconButton from '@/ui/controls/IconButton';
import EventSimpleComponent from './EventSimpleComponent';
import { isPast } from './ticketLimit';

const texts = textsOf(events);

/** What comes next stands first; what is over follows, the latest before the others. */
function inOrder(found: readonly TandrelEvent[]) {
  // Works on a copy, because sort changes the array it is called on. A startDate of null counts as
  // 0 and so comes before the dated events.
  const byStart = [...found].sort((one, other) => Number(one.startDate) - Number(other.startDate));
  // With past events on 1 and 5 May and coming ones on 10 and 20 May, the order is 10, 20, 5, 1.
  return [...byStart.filter(one => !isPast(one)), ...byStart.filter(isPast).reverse()];
}

/** The events of the business. From here tickets are sold, and read at the door. */
class EventListView extends RecordList<TandrelEvent> {
  /**
   * The add title has to agree with open(null), which sells tickets or creates an event by the
   * same test. The optional chaining lets this be read while pages is not set yet.
   */
  about() {
    return {
      name: 'EventListView',
      title: texts.events_title,
      testID: 'event-list',
      empty: texts.events_empty,
      emptyText: texts.events_empty_text,
      icon: 'calendar-star',
      add: this.pages?.items?.length ? texts.events_sell : texts.events_add,
      event: 'EVENT_CHANGED',
      table: true,
      lineFrom: 112,
    } as const;
  }

  override componentDidMount() {
    super.componentDidMount();
    this.releases.add(followColleagues(() => this.pages.renew()));
  }

  async fetch({ businessId }: Owner) {
    // Without a business the list is empty and no request is made.
    if (!businessId) return [];
    return inOrder(await ConnectionManager.getInstance(EventsApi).retrieveBusinessEvents(businessId));
  }

  /**
   * Joining turns a missing description or address into empty text, so the words "null" and
   * "undefined" do not get in.
   */
  override words = (event: TandrelEvent) =>
    [event.name, event.description, event.address?.getSanitizedText()].join(' ');

  /**
   * Uses the same test as inOrder, which keeps the events of one heading together; with another
   * test the headings could alternate down the list.
   */
  protected override day(event: TandrelEvent) {
    return isPast(event) ? texts.events_past : texts.events_coming;
  }

  row(event: TandrelEvent) {
    return new EventSimpleComponent({
      event,
      wide: this.wide,
      onPress: this.press,
      testID: `event-list-item-${event.id}`,
    });
  }

  private mayEdit() {
    return ApplicationManager.getInstance().hasProfessionalPermission();
  }

  /** Whoever has none yet begins with the first one; then tickets are sold all day. */
  protected override canAdd() {
    // With events in the list everybody may press the button, as it sells tickets. With none it
    // would create an event, which takes the permission.
    return !!this.pages?.items?.length || this.mayEdit();
  }

  /**
   * Called with an event for a pressed row and with null for the add button. Null means a sale if
   * there are events, and the form for a first event otherwise.
   */
  open(event: TandrelEvent | null) {
    const { navigation } = this.props;
    if (event) navigate(navigation, Screens.EVENT_DETAIL, { eventId: event.id! });
    else if (this.pages.items?.length) navigate(navigation, Screens.EVENT_RESERVATION_CREATE, {});
    else this.addEvent();
  }

  private addEvent = () => navigate(this.props.navigation, Screens.EVENT_EDIT, {});

  protected override buttons() {
    // Without events there is nothing to read at the door, and the add button already leads to the
    // form, so both buttons are left out.
    if (!this.pages.items?.length) return null;
    return (
      <>
        <IconButton
          icon="qrcode-scan"
          label={texts.events_door_scan}
          accent
          onPress={() => navigate(this.props.navigation, Screens.EVENT_DOOR, {})}
          testID="event-list-door"
        />
        {this.mayEdit() && (
          <IconButton icon="plus" label={texts.events_add} accent onPress={this.addEvent} testID="event-list-new" />
        )}
      </>
    );
  }
}

export default withAppearance(EventListView);

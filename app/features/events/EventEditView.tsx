/*
 * Edits one event, either a fresh draft or a saved one that is fetched by the eventId of the
 * route. The class fills in the steps of RecordForm: where the record comes from, what is wrong
 * with a draft, how it is saved or deleted, and where to go afterwards. The fields change the
 * draft, while the saved record stays available for comparison. A newly picked cover is held in
 * two places: the file in state for the upload, and its uri in the draft for the preview.
 */
import React from 'react';
import { Text } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import type { Upload } from '@/api/core/forms';
import { EventsApi } from '@/api/events';
import AddressListSelectorComponent from '@/features/customers/AddressListSelectorComponent';
import { EventAction, EventManager, EventType } from '@/foundation/EventManager';
import { eventServerErrorTitle } from '@/foundation/logs/bookingTitles';
import type { Owner } from '@/foundation/session';
import { session } from '@/foundation/session';
import { events } from '@/foundation/texts/events';
import { textsOf } from '@/foundation/texts/Localization';
import { sumOf } from '@/models/amounts';
import { TandrelEvent } from '@/models/events/TandrelEvent';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import AmountField from '@/ui/controls/AmountField';
import DateTimeField from '@/ui/controls/DateTimeField';
import PressField from '@/ui/controls/PressField';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import { Touchable } from '@/ui/controls/Touchable';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import Section from '@/ui/parts/Section';
import PickerSelectorComponent from '@/ui/sheets/PickerSelectorComponent/PickerSelectorComponent';
import EventCover from './EventCover';
import hintStyles from './hint.styles';

const texts = textsOf(events);

/**
 * Months count from zero, so this is 1 January 2024. It bounds the start, and the end as long as
 * no start is chosen.
 */
const EARLIEST = new Date(2024, 0, 1);
/**
 * How many years ahead of today the two date fields reach.
 */
const YEARS = 5;
/** As wide as a ticket shows it, in the dots that it is sent with. */
const COVER = { width: 1200, height: 616 };

/** What an event is, when and where, new or saved. */
class EventEditView extends RecordForm<TandrelEvent, ScreenProps<{ eventId?: number }>, { cover: Upload | null }> {
  /**
   * The address list and the picture picker are opened by calling them through these refs, not by
   * state.
   */
  private addresses = React.createRef<InstanceType<typeof AddressListSelectorComponent>>();
  private covers = React.createRef<InstanceType<typeof PickerSelectorComponent>>();

  about() {
    return {
      name: 'EventEditView',
      title: this.props.route.params?.eventId ? texts.events_edit : texts.events_add,
      testID: 'event-edit',
    };
  }

  /**
   * Both payment flags begin as false, so a new event is free until somebody switches that.
   */
  begin() {
    return new TandrelEvent().copyWith({ isPaid: false, payAtVenue: false });
  }
  /**
   * No file picked yet. The cover is sent along with the save, so null means that there is no new
   * picture to upload.
   */
  protected override extra() {
    return { cover: null };
  }
  /**
   * The eventId of the route decides between fetching and starting anew, by the same test that
   * picks the title.
   */
  protected override mustFetch() {
    return !!this.props.route.params?.eventId;
  }
  protected override fetch({ businessId }: Owner) {
    return ConnectionManager.getInstance(EventsApi).retrieveBusinessEvent(businessId, this.props.route.params?.eventId);
  }

  protected override presentFailure(failure: unknown) {
    this.dialogComponent.current?.present({ title: eventServerErrorTitle(failure) });
  }

  /**
   * Gives the text of the first problem found, or null if the draft may be saved.
   */
  protected override problem({ startDate, endDate, capacity }: TandrelEvent) {
    // Compared just when both dates are set. The same moment for start and end passes; an end one
    // minute before the start does not.
    if (startDate && endDate && endDate < startDate) return texts.events_end_before_start;
    // Adds up the tickets of the saved record, not of the draft, because this form does not edit
    // tickets.
    const offered = sumOf(this.record.tickets, ({ quantityAvailable }) => quantityAvailable);
    // Just a changed capacity is checked. Say 110 tickets are offered and the saved capacity is
    // 100: a new name can still be saved, changing the capacity to 105 is refused, and 110 passes.
    // An emptied capacity is null and passes too.
    const isNew = capacity !== null && capacity !== this.record.capacity;
    return isNew && capacity < offered ? texts.events_capacity_below_tickets : null;
  }

  /**
   * Turns the draft into the plain values of the request; of the address its id alone is sent.
   */
  save({ businessId }: Owner, draft: TandrelEvent) {
    const { startDate, endDate, capacity, isPaid, payAtVenue, address, resourceId } = draft;
    // Missing texts become empty strings and missing dates become null; dates go out in UTC
    // through toISOString. payAtVenue counts just together with isPaid: its switch is hidden when
    // isPaid is turned off but keeps its value, so a draft with isPaid false and payAtVenue true
    // is sent with both false.
    const body = {
      name: draft.name?.trim() ?? '',
      description: draft.description?.trim() ?? '',
      startDate: startDate?.toISOString() ?? null,
      endDate: endDate?.toISOString() ?? null,
      capacity,
      isPaid: isPaid === true,
      payAtVenue: isPaid === true && payAtVenue === true,
      addressId: address?.id ?? null,
      resourceId,
    };
    // The picked file travels beside the body and not in it; the uri in the draft's resourceUrl is
    // not sent.
    return ConnectionManager.getInstance(EventsApi).saveBusinessEvent(businessId, draft.id, body, this.state.cover);
  }

  protected override remove({ businessId }: Owner, { id }: TandrelEvent) {
    return ConnectionManager.getInstance(EventsApi).deleteBusinessEvent(businessId, id);
  }
  protected override removeQuestion() {
    return texts.events_delete_confirm;
  }

  /**
   * Passes on what was done and to which event, so that listeners can tell a deletion from a
   * change.
   */
  protected override announce({ id }: TandrelEvent, action: EventAction) {
    EventManager.getInstance().dispatchEvent(EventType.EVENT_CHANGED, { action, eventId: id! });
  }

  /** What is new waits for its tickets. */
  protected override leave({ id }: TandrelEvent, action: EventAction) {
    const { navigation } = this.props;
    // After a deletion, going back one step could land on the details of the event that is gone,
    // so the list is opened instead.
    if (action === EventAction.DELETE) navigate(navigation, Screens.EVENT_LIST, {});
    else if (action === EventAction.CREATE) {
      // The form is left first, so that going back from the new event's details does not lead into
      // the form again.
      navigation.goBack();
      navigate(navigation, Screens.EVENT_DETAIL, { eventId: id! });
    } else navigation.goBack();
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  renderCover() {
    // Either the address of the saved picture or the uri of one just picked. Preview, label, hint
    // and the remove choice all follow from it, so they also fit before anything is saved.
    const { resourceUrl } = this.state.draft;
    return (
      <Section title={texts.events_image} fields>
        <Touchable
          onPress={() => this.covers.current?.present()}
          accessibilityLabel={resourceUrl ? texts.events_image : texts.events_image_add}
          testID="event-edit-cover"
        >
          <EventCover event={{ resourceUrl }} style={this.styles.cover} />
        </Touchable>
        {!resourceUrl && <Text style={this.styles.hint}>{texts.events_image_add}</Text>}
        <PickerSelectorComponent
          ref={this.covers}
          title={texts.events_image}
          cropWidth={COVER.width}
          cropHeight={COVER.height}
          showRemove={!!resourceUrl}
          onPickerResolved={cover => {
            // Both steps are needed: the state holds the file to upload, and the draft shows it at
            // once. Without the first the picture would appear here but not be sent.
            this.setState({ cover });
            this.change({ resourceUrl: cover.uri });
          }}
          onRemove={() => {
            // The picked file is dropped as well, or it would still be uploaded with the next
            // save. Clearing resourceId makes the body say that the event has no picture.
            this.setState({ cover: null });
            this.change({ resourceUrl: null, resourceId: null });
          }}
          testID="event-edit-cover-picker"
        />
      </Section>
    );
  }

  renderWhen() {
    const { startDate } = this.state.draft;
    const now = new Date();
    // The same day five years on, at midnight. Where that day does not exist Date rolls over: 29
    // February 2028 gives 1 March 2033.
    const latest = new Date(now.getFullYear() + YEARS, now.getMonth(), now.getDate());
    // The end cannot be picked before the chosen start, yet problem still has to compare the two,
    // because the start may be moved after the end was chosen. The hours given here differ on
    // purpose: 00:00 for the start and 23:59 for the end, so one and the same day makes a valid
    // span.
    return (
      <Section title={texts.events_when} fields>
        <DateTimeField
          {...this.bindValue('startDate')}
          placeholder={texts.events_start}
          hourPlaceholder={texts.events_start_hour}
          hour="00:00"
          minDate={EARLIEST}
          maxDate={latest}
        />
        <DateTimeField
          {...this.bindValue('endDate')}
          placeholder={texts.events_end}
          hourPlaceholder={texts.events_end_hour}
          hour="23:59"
          minDate={startDate ?? EARLIEST}
          maxDate={latest}
        />
      </Section>
    );
  }

  renderWhere() {
    const { address } = this.state.draft;
    const businessId = session().getOwner()?.businessId;
    // Does nothing without a business or while the address list is not mounted. The chosen address
    // goes into the draft as a whole, since the field shows its text and save needs its id.
    const choose = () =>
      businessId && this.addresses.current?.presentBusiness(businessId, one => this.change({ address: one }));
    return (
      <Section title={texts.events_address} fields>
        <PressField
          text={address?.getSanitizedText() ?? ''}
          placeholder={texts.events_address_empty}
          onPress={choose}
          testID="event-edit-address"
        />
        <AddressListSelectorComponent ref={this.addresses} />
      </Section>
    );
  }

  fields() {
    // The choice to pay at the venue is drawn for a paid event alone. Hiding it does not reset it;
    // save takes care of that.
    const { isPaid } = this.state.draft;
    return (
      <>
        <Section fields>
          <TextInputComponent
            {...this.bind('name')}
            placeholder={texts.events_name}
            required
            autoFocus={this.isNew}
            maxLength={100}
          />
          <TextInputComponent {...this.bind('description')} placeholder={texts.events_description} multiline />
        </Section>
        {this.renderWhen()}
        {this.renderWhere()}
        <Section title={texts.events_tickets} fields>
          <AmountField {...this.bindValue('capacity')} kind="count" placeholder={texts.events_capacity} />
          <Text style={this.styles.hint}>{texts.events_capacity_text}</Text>
        </Section>
        <Section>
          <SwitchRowComponent {...this.bindSwitch('isPaid')} title={texts.events_paid} />
          {isPaid && (
            <SwitchRowComponent
              {...this.bindSwitch('payAtVenue')}
              title={texts.events_pay_at_venue}
              subtitle={texts.events_pay_at_venue_text}
            />
          )}
        </Section>
        {this.renderCover()}
      </>
    );
  }
}

export default withAppearance(EventEditView, hintStyles);

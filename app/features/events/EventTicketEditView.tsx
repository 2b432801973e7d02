/*
 * Edits one kind of ticket of an event, or adds a new one when the route has no ticketId. Loading
 * brings in the tax settings and the event, picks the ticket out of it and notes how many places
 * the other kinds leave free. The fields and the tax list write into the draft in the state, and
 * saving turns that draft into a request body. The class supplies these steps and leaves calling
 * them to RecordForm.
 */
import React from 'react';
import { Text } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { EventsApi } from '@/api/events';
import LinkedRecords from '@/features/catalog/LinkedRecords';
import ItemTaxSelectorComponent from '@/features/catalog/pickers/ItemTaxSelectorComponent';
import { TaxSettingManager } from '@/features/draft/caches/TaxSettingManager';
import { describeCharge } from '@/features/taxes/describeTax';
import { EventAction, EventManager, EventType } from '@/foundation/EventManager';
import { eventServerErrorTitle } from '@/foundation/logs/bookingTitles';
import { error } from '@/foundation/logs/errors';
import type { Owner } from '@/foundation/session';
import { events } from '@/foundation/texts/events';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { sumOf, toAmount } from '@/models/amounts';
import { type TandrelEvent, TandrelEventTicket } from '@/models/events/TandrelEvent';
import { TaxSettingType } from '@/models/prices/TaxSetting';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import AmountField from '@/ui/controls/AmountField';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import Section from '@/ui/parts/Section';
import hintStyles from './hint.styles';

const texts = textsOf(events);

/** How many tickets of this kind the event has room for; null for any number. */
const roomIn = ({ capacity, tickets }: TandrelEvent, ticketId: number) => {
  // Null is passed on as "no limit", and the form then leaves out the sentence about room.
  if (capacity === null) return null;
  // The ticket's own quantity is left out, as it is the number being decided here. For a new
  // ticket the id arrives as NaN, which equals no id, so all the existing kinds count as others.
  const others = (tickets ?? []).filter(({ id }) => id !== ticketId);
  // A capacity of 100 beside other kinds of 60 and 30 leaves 10. When the others already exceed
  // the capacity, the answer is 0 and not a negative number.
  return Math.max(0, capacity - sumOf(others, ({ quantityAvailable }) => quantityAvailable));
};

/** A kind of ticket: what it costs, how many there are and how it is taxed. */
class EventTicketEditView extends RecordForm<
  TandrelEventTicket,
  ScreenProps<{ eventId: number; ticketId?: number }>,
  { capacityRemaining: number | null }
> {
  /**
   * Opens the tax selector, which is mounted at the end of renderTaxes.
   */
  private taxes = React.createRef<InstanceType<typeof ItemTaxSelectorComponent>>();

  about() {
    return {
      name: 'EventTicketEditView',
      title: this.props.route.params?.ticketId ? texts.events_ticket_edit : texts.events_ticket_add,
      testID: 'event-ticket',
    };
  }

  begin() {
    return new TandrelEventTicket();
  }
  /**
   * Until the event is loaded the form looks as it does for an event without a limit.
   */
  protected override extra() {
    return { capacityRemaining: null };
  }

  protected override async fetch({ businessId }: Owner) {
    const { eventId, ticketId } = this.props.route.params!;
    // The taxes come first because renderTaxes reads them from the manager without waiting. A
    // failure is logged and swallowed, so that the ticket can still be edited when the taxes
    // cannot be loaded.
    await TaxSettingManager.getInstance()
      .ensureTaxSettingsLoaded()
      .catch(failure => error('EventTicketEditView/taxes', failure));
    const event = await ConnectionManager.getInstance(EventsApi).retrieveBusinessEvent(businessId, eventId);
    // Number turns a missing ticketId into NaN, and a route parameter that is a string into
    // something that strict comparison can match.
    this.setState({ capacityRemaining: roomIn(event, Number(ticketId)) });
    // With no ticketId, or with one that the event does not have, the form starts from an empty
    // ticket instead of failing.
    return event.tickets?.find(({ id }) => id === Number(ticketId)) ?? new TandrelEventTicket();
  }

  protected override presentFailure(failure: unknown) {
    this.dialogComponent.current?.present({ title: eventServerErrorTitle(failure) });
  }

  save({ businessId }: Owner, draft: TandrelEventTicket) {
    const { id, name, description, price, quantityAvailable, maxPerOrder, ticketTaxIds } = draft;
    // A description of nothing but spaces is sent as null, and missing taxes as an empty list. The
    // status is written as available on each save, whatever the ticket had before.
    const body = {
      name: name?.trim(),
      description: description?.trim() || null,
      price: toAmount(price),
      ...{ quantityAvailable, maxPerOrder },
      status: 'available',
      ticketTaxIds: ticketTaxIds ?? [],
    };
    const api = ConnectionManager.getInstance(EventsApi);
    return api.saveBusinessEventTicket(businessId, this.props.route.params?.eventId, id, body);
  }

  protected override remove({ businessId }: Owner, { id }: TandrelEventTicket) {
    const api = ConnectionManager.getInstance(EventsApi);
    return api.deleteBusinessEventTicket(businessId, this.props.route.params?.eventId, id);
  }
  protected override removeQuestion() {
    return texts.events_ticket_delete_confirm;
  }

  /**
   * The action is UPDATE with the event's id even for a new ticket, because it is the event that
   * has changed.
   */
  protected override announce() {
    const { eventId } = this.props.route.params!;
    EventManager.getInstance().dispatchEvent(EventType.EVENT_CHANGED, { action: EventAction.UPDATE, eventId });
  }

  renderTaxes() {
    const ids = this.state.draft.ticketTaxIds ?? [];
    // The manager holds the settings and the draft just their ids, so the ids are looked up here.
    // Taxes of the ORDER type are kept out of the list.
    const chosen = TaxSettingManager.getInstance()
      .getTaxSettings()
      .filter(({ id, type }) => id && ids.includes(id) && type !== TaxSettingType.ORDER);
    // Replaces the whole list of ids, so callers must pass every id that is to stay.
    const set = (ticketTaxIds: number[]) => this.change({ ticketTaxIds });
    return (
      <>
        <LinkedRecords
          title={texts.word_tax}
          records={chosen.map(tax => ({
            key: tax.id!,
            name: tax.name ?? '',
            value: describeCharge(tax),
            // Filters ids and not chosen, so an id that the list does not show survives the
            // removal of another.
            onRemove: () => set(ids.filter(id => id !== tax.id)),
          }))}
          onPress={() => this.taxes.current?.present(chosen, taxes => set(taxes.flatMap(({ id }) => id ?? [])))}
          empty={texts.events_ticket_taxes_empty}
          icon="percent-outline"
          testID="event-ticket-tax"
        />
        <ItemTaxSelectorComponent ref={this.taxes} />
      </>
    );
  }

  fields() {
    // Null is tested by itself, so a room of 0 is still told to the user. The leading space parts
    // the sentence from the fixed hint before it.
    const { capacityRemaining: count } = this.state;
    const room = count === null ? '' : ` ${fillText(texts.events_ticket_room, { count })}`;
    return (
      <>
        <Section fields>
          <TextInputComponent
            {...this.bind('name')}
            placeholder={texts.events_ticket_name}
            required
            autoFocus={this.isNew}
            maxLength={100}
          />
          <TextInputComponent {...this.bind('description')} placeholder={texts.events_description} multiline />
          <AmountField
            {...this.bindValue('price')}
            // Nothing typed is nothing to pay.
            value={this.state.draft.price || null}
            onChange={price => this.change({ price: price ?? 0 })}
            placeholder={texts.events_ticket_price}
          />
        </Section>
        <Section fields>
          <AmountField
            {...this.bindValue('quantityAvailable')}
            kind="count"
            placeholder={texts.events_ticket_quantity}
          />
          <Text style={this.styles.hint}>{texts.events_ticket_quantity_text + room}</Text>
          <AmountField {...this.bindValue('maxPerOrder')} kind="count" placeholder={texts.events_ticket_max} />
        </Section>
        {this.renderTaxes()}
      </>
    );
  }
}

export default withAppearance(EventTicketEditView, hintStyles);

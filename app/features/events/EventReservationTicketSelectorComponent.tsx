/*
 * Shows a single ticket in a sheet, from which it can be shared as a link or its guest marked as
 * in or out. The owner hands over the reservation, the ticket and a callback, and content decides
 * from the two statuses whether any action is offered. applyStatus writes to the server, renews
 * the sheet with a changed copy and then calls the owner back to reload. handleShare has a link
 * published and presents it. Both report a failure through fail, in a dialog inside the sheet.
 */
import React from 'react';
import { ScrollView, Text, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { EventsApi } from '@/api/events';
import ShareLinkQRComponent from '@/features/documents/ShareLinkQRComponent';
import { formatOrderDateWithHour } from '@/foundation/format/dates';
import { inShop } from '@/foundation/format/shopDays';
import { eventServerErrorTitle } from '@/foundation/logs/bookingTitles';
import { error } from '@/foundation/logs/errors';
import type { Palette } from '@/foundation/palette';
import { session } from '@/foundation/session';
import { events } from '@/foundation/texts/events';
import { textsOf } from '@/foundation/texts/Localization';
import {
  EventReservationStatus as Status,
  type TandrelEventReservation,
  type TandrelEventReservationItem,
} from '@/models/events/TandrelEventReservation';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import ActionBar from '@/ui/controls/ActionBar';
import DialogComponent from '@/ui/dialogs/DialogComponent';
import { SheetComponent } from '@/ui/sheets/SheetComponent';
import TicketCard from './TicketCard';

const texts = textsOf(events);

/**
 * Handed whole to each action, so a handler works on the ticket that was on show when its button
 * was pressed.
 */
interface ShownTicket {
  reservation: TandrelEventReservation;
  item: TandrelEventReservationItem;
  /** Runs after the ticket has changed. */
  onChanged: () => void;
}

/**
 * Two flags, so that each button shows its own progress and a running share does not hold up a
 * guest at the door.
 */
interface State {
  updating: boolean;
  sharing: boolean;
}

const styles = (colors: Palette) => ({
  page: { flexGrow: 1, gap: 16, padding: 16, backgroundColor: colors.thirdAccent },
  state: { fontFamily: FontFamily.medium, fontSize: 16, color: colors.textOnDark, textAlign: 'center' },
});

/** One ticket, to be shown or handed to its guest, and to let her in by hand. */
class EventReservationTicketSelectorComponent extends SheetComponent<{}, ShownTicket, State> {
  override state: State = { updating: false, sharing: false };
  private dialog = React.createRef<InstanceType<typeof DialogComponent>>();
  private share = React.createRef<InstanceType<typeof ShareLinkQRComponent>>();

  /**
   * The same instance serves one ticket after another, so both flags start afresh with each
   * opening.
   */
  protected override opened() {
    this.setState({ updating: false, sharing: false });
  }

  private get api() {
    return ConnectionManager.getInstance(EventsApi);
  }

  /**
   * The step goes only into the log, as in EventReservationTicketSelector/applyStatus. The user
   * sees a title made from the failure itself.
   */
  private fail(step: string, failure: unknown) {
    error(`EventReservationTicketSelector/${step}`, failure);
    this.dialog.current?.present({ title: eventServerErrorTitle(failure) });
  }

  applyStatus = async ({ reservation, item, onChanged }: ShownTicket, status: Status) => {
    const businessId = session().getOwner()?.businessId;
    // Leaves quietly if there is no business or ticket id, if an update is still running, or if
    // the ticket already has the wanted status, which saves a needless request.
    if (!businessId || !item.id || this.state.updating || status === item.status) return;
    const { id, eventId } = reservation;
    this.setState({ updating: true });
    try {
      await this.api.updateBusinessEventReservationItem(businessId, eventId, id, item.id, { status });
      // What the server took holds, also if it cannot be read again now.
      const checkedInAt = status === Status.CONFIRMED ? new Date() : null;
      // Shows the new status at once, before the owner has reloaded. The time is this device's own
      // until fresh data replaces the copy: a ticket let in now carries the current moment, one
      // let out carries null. The item handed in is not changed, only copied.
      this.renew({ reservation, item: item.copyWith({ status, checkedInAt }), onChanged });
      // Not awaited, so the button is free again while the owner may still be loading.
      onChanged();
    } catch (failure) {
      this.fail('applyStatus', failure);
    }
    // Reached after a failure too, since the catch does not throw again. Otherwise the button
    // would go on loading and the guard above would refuse each further try.
    this.setState({ updating: false });
  };

  handleShare = async ({ reservation, item }: ShownTicket) => {
    // Keeps a second press from publishing again while the first is still under way.
    if (this.state.sharing) return;
    this.setState({ sharing: true });
    try {
      const businessId = session().getOwner()?.businessId;
      const link = await this.api.publishBusinessEventTicket(businessId, reservation.eventId, reservation.id, item.id);
      this.share.current?.present({ link, title: item.ticket?.name || texts.events_view_ticket });
    } catch (failure) {
      this.fail('handleShare', failure);
    }
    this.setState({ sharing: false });
  };

  protected override look() {
    return { snapPoints: ['95%' as const], label: texts.events_view_ticket, testID: 'event-ticket-sheet' };
  }

  protected override content(shown: ShownTicket) {
    const { reservation, item } = shown;
    const { updating, sharing } = this.state;
    // Both levels count. A ticket of a reservation that is still pending, or a cancelled ticket in
    // a confirmed one, is shown on its card but gets no state line and no buttons.
    const isGood = reservation.status === Status.CONFIRMED && item.status !== Status.CANCELLED;
    const isIn = item.status === Status.CONFIRMED;
    // For a used ticket the moment of entry follows the word. If that text is empty it is filtered
    // out, together with its separator.
    const state = isIn
      ? [texts.events_ticket_used, formatOrderDateWithHour(inShop(item.checkedInAt))].filter(Boolean).join(' · ')
      : texts.events_ticket_unused;
    return (
      <View style={this.theme.flex_1}>
        <ScrollView contentContainerStyle={this.styles.page}>
          <TicketCard reservation={reservation} item={item} isGood={isGood} ground={this.colors.thirdAccent} />
          {isGood && <Text style={this.styles.state}>{state}</Text>}
        </ScrollView>
        {isGood && (
          <ActionBar
            main={{
              title: texts.events_ticket_share,
              loading: sharing,
              onPress: () => this.handleShare(shown),
              testID: 'event-ticket-share',
            }}
            other={{
              title: isIn ? texts.events_ticket_let_out : texts.events_ticket_let_in,
              loading: updating,
              // Works as a switch. Letting a guest out sets the ticket back to PENDING, after
              // which the same button lets her in again.
              onPress: () => this.applyStatus(shown, isIn ? Status.PENDING : Status.CONFIRMED),
              testID: 'event-ticket-status',
            }}
          />
        )}
        <DialogComponent ref={this.dialog} />
        <ShareLinkQRComponent ref={this.share} testIDPrefix="event-ticket-link" />
      </View>
    );
  }
}

export default withAppearance(EventReservationTicketSelectorComponent, styles);

/*
 * Makes the PDF of one ticket and answers with its address. The facts to be printed are gathered
 * first and compared with those of the last paper, and a new file is written only if they differ
 * or the old one is gone. The item remembers its paper, so the next call finds it.
 */
import { formatOrderDateWithHour } from '@/foundation/format/dates';
import { events } from '@/foundation/texts/events';
import { textsOf } from '@/foundation/texts/Localization';
import { writeTicket } from '../../papers/ticketPaper';
import { clockOf } from '../../rest/clocks';
import { inLanguageOf } from '../../rest/language';
import type { Row } from '../../rest/records';
import type { Answer } from '../../rest/who';
import { reservationOf, reservationView } from './booking';
import { requireGood } from './door';

const texts = textsOf(events);

/**
 * The ticket at an address that nobody can guess, for the telephone of its guest. She opens it again at the door, so it
 * stays there; only another time or place makes a new one.
 */
export const publishTicket: Answer = call => {
  const { records, files, owner } = call;
  const reservation = reservationOf(call);
  const item = reservation.items.find(({ id }: Row) => id === Number(call.query.get('itemId')));
  requireGood(call, reservation, item);
  const { event, eventSession, customer } = reservationView(call)(reservation);
  // The time of the chosen session goes before that of the event, which may last for days.
  const begins = eventSession?.startDatetime ?? event?.startDate;
  const paper = inLanguageOf(call, () => ({
    event: event?.name ?? texts.events_untitled,
    kind: item.name ?? texts.events_view_ticket,
    code: item.code,
    facts: [
      [texts.events_start, formatOrderDateWithHour(begins && clockOf(records, owner).shown(begins))],
      [texts.events_address, event?.address?.formatted ?? event?.address?.firstLine ?? ''],
      [texts.events_guest, customer?.fullName ?? ''],
    ].filter((fact): fact is [string, string] => !!fact[1]),
    house: records.get('businesses', Number(owner.split('/')[1]))?.name ?? '',
  }));
  // All that is printed takes part in the comparison, so a guest's new name also makes a new
  // paper.
  const about = JSON.stringify(paper);
  // A file that has been deleted since comes back as nothing and is written again.
  const known = item.paper?.about === about ? records.getOwn(owner, 'resources', item.paper.resourceId) : null;
  if (known) return { resourceUrl: known.url };
  // The file name shows 8 of the 36 characters of the code, not enough to check in with.
  const file = { name: `${item.code.slice(0, 8)}.pdf`, type: 'application/pdf' };
  const { id: resourceId, url: resourceUrl } = files.write(owner, writeTicket(paper), file);
  // Replaces the paper of this item alone; the other seats keep theirs.
  const items = reservation.items.map((one: Row) => (one === item ? { ...one, paper: { resourceId, about } } : one));
  records.update(reservation, { items });
  return { resourceUrl };
};

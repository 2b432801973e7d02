import { newUuid } from '@/foundation/uuid';
import { asQuantity } from '../amounts';
import type { KitchenLine, KitchenTicket } from './KitchenTicket';

// What the kitchen's printers must be told of an order. The cloud and a till without a network work it out alike.

/** A line to be made, and the printers that its tags name: each hears of it at once, or when the money is there. */
export interface KitchenWork {
  line: KitchenLine;
  printers: readonly { name: string; isTimeUp: boolean }[];
  /** So many units are finished: no paper takes them back, though their money goes back. */
  made?: number;
}

interface KitchenOrder {
  work: readonly KitchenWork[];
  notes: string | null;
  place?: string | null;
  isCanceled: boolean;
}

type Tickets = readonly KitchenTicket[];
type Content = Pick<KitchenTicket, 'lines' | 'notes' | 'place' | 'isCanceled'>;

/** In place of a printer: what none is told has been said across the counter. */
const BY_VOICE = '';

/** Somebody may find that the last ones never came out. */
const KEPT = 3;

export const isDue = ({ dueSince }: KitchenTicket) => !!dueSince;

/** What a printer has read last. */
export const lastTold = (tickets: Tickets, printer: string) =>
  tickets.findLast(ticket => ticket.printer === printer && !isDue(ticket)) ?? null;

const NAMES = ['serviceItemId', 'reference', 'orderProductId'] as const;
type Named = Pick<KitchenLine, (typeof NAMES)[number]>;

/** A new line has no number yet, and the tickets of earlier releases know nothing but numbers. */
export function isSameLine(one: Named, other: Named): boolean {
  const name = NAMES.find(candidate => one[candidate] && other[candidate]);
  return !!name && one[name] === other[name];
}
export const findLine = (lines: readonly KitchenLine[], line: Named) => lines.find(other => isSameLine(other, line));

/** An appointment's work has no reference of its own. */
export const serviceReference = (service: string | null, place: number) => service && `${service} ${place}`;

const asRead = ({ quantity, modifiers, notes }: KitchenLine) =>
  JSON.stringify([quantity, modifiers.map(({ name, quantity }) => [name, quantity]), notes]);

const isForSameTime = ({ wantedAt: one }: KitchenLine, { wantedAt: other }: KitchenLine) =>
  one === undefined || other === undefined || one === other;

/** Whoever carries the dishes goes to the table that stands on the paper. */
export const hasMoved = (now: Pick<Content, 'place'>, before: Pick<Content, 'place'>) =>
  !!now.place && !!before.place && now.place !== before.place;

const saysTheSame = (one: Content, other: Content) =>
  one.isCanceled === other.isCanceled &&
  !hasMoved(one, other) &&
  one.notes === other.notes &&
  one.lines.length === other.lines.length &&
  one.lines.every(line => {
    const same = findLine(other.lines, line);
    return same && asRead(same) === asRead(line) && isForSameTime(same, line);
  });

/**
 * The tickets of an order as it is now: of each printer what it has read, and what it must still read, if anything. One
 * that joins later, as when a station gets a printer, is not told what the kitchen knows already. Of an order without any
 * tickets (`null`) nobody took down what was told: it is served, or being made.
 */
export function refreshTickets(
  { work, notes, place, isCanceled }: KitchenOrder,
  before: Tickets | null,
): KitchenTicket[] {
  const known = before ?? [];
  const shares = new Map<string, KitchenWork[]>(known.map(({ printer }) => [printer, []]));
  for (const one of work)
    for (const name of one.printers.length ? new Set(one.printers.map(({ name }) => name)) : [BY_VOICE])
      shares.set(name, [...(shares.get(name) ?? []), one]);
  const heard = [...shares.keys()].flatMap(printer => lastTold(known, printer)?.lines ?? []);

  return [...shares].flatMap(([printer, share]) => {
    const told = known.filter(ticket => ticket.printer === printer && !isDue(ticket)).slice(-KEPT);
    const isTimeUp = ({ printers }: KitchenWork) => printers.some(one => one.name === printer && one.isTimeUp);
    const begin = (): KitchenTicket => {
      const lines = share.flatMap(one => {
        const units = before ? (findLine(heard, one.line)?.quantity ?? 0) : isTimeUp(one) ? one.line.quantity : 0;
        const quantity = Math.min(units, one.line.quantity);
        return quantity ? { ...one.line, quantity } : [];
      });
      return { id: newUuid(), printer, lines, notes, place, isCanceled: false };
    };
    const last = told.pop() ?? begin();
    if (printer === BY_VOICE) return [{ ...last, lines: share.map(({ line }) => line) }];

    // Whoever takes a station or an article out of the catalog takes no dish back that is being made.
    const isFor = (one: KitchenWork) => isTimeUp(one) || !!findLine(last.lines, one.line);
    const asWanted = ({ line, made = 0 }: KitchenWork) => {
      const told = findLine(last.lines, line)?.quantity ?? 0;
      const quantity = Math.max(line.quantity, Math.min(told, made));
      return quantity ? { ...line, quantity } : [];
    };
    const now: Content = {
      lines: isCanceled ? [] : work.filter(isFor).flatMap(asWanted),
      notes,
      place,
      isCanceled,
    };
    // A line that has come from another order has another number by now.
    const lines = last.lines.map(line => {
      const { orderProductId = line.orderProductId } = findLine(now.lines, line) ?? {};
      return { ...line, orderProductId };
    });
    told.push({ ...last, lines });
    const isOver = last.isCanceled || !(lines.length || now.lines.length);
    return isOver || saysTheSame(now, last) ? told : [...told, dueTicket(printer, now, last.id, known)];
  });
}

/** It stays the same ticket for as long as it says the same; whoever prints an earlier one is still at it. */
function dueTicket(printer: string, now: Content, after: string, known: Tickets): KitchenTicket {
  const earlier = known.find(ticket => ticket.printer === printer && isDue(ticket));
  const same = earlier && saysTheSame(now, earlier) ? earlier : { id: newUuid(), dueSince: new Date().toISOString() };
  return { ...same, printer, ...now, after, takenAt: earlier?.takenAt ?? null };
}

/** Units of a line that leave an order for another, where a line may go by the same reference already. */
export interface MovedLine extends Named {
  units: number;
  newReference?: string;
}

/** What has been told of these lines goes with them: nobody makes anything twice because guests change their table. */
export function moveTold(from: Tickets, to: Tickets, moved: readonly MovedLine[], notes: string | null) {
  const left = [...from];
  const joined = [...to];
  for (const printer of new Set(from.map(ticket => ticket.printer))) {
    const last = lastTold(from, printer);
    if (!last) continue;
    const taken: KitchenLine[] = [];
    const lines = last.lines.flatMap(line => {
      const goes = moved.find(one => isSameLine(one, line));
      const units = Math.min(line.quantity, goes?.units ?? 0);
      if (!goes || !units) return line;
      taken.push({ ...line, reference: goes.newReference ?? goes.reference, orderProductId: null, quantity: units });
      const quantity = asQuantity(line.quantity - units);
      return quantity ? { ...line, quantity } : [];
    });
    if (!taken.length) continue;
    left[from.indexOf(last)] = { ...last, lines };
    const known = lastTold(to, printer);
    if (known) joined[to.indexOf(known)] = { ...known, lines: [...known.lines, ...taken] };
    else joined.push({ id: newUuid(), printer, lines: taken, notes, place: last.place, isCanceled: false });
  }
  return { left, joined };
}

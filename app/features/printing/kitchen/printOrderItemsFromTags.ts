import { ConnectionManager } from '@/api/ConnectionManager';
import { KitchenApi, type TakenTickets } from '@/api/kitchen';
import { isRefused } from '@/foundation/attempts';
import { error } from '@/foundation/logs/errors';
import { textsOf } from '@/foundation/texts/Localization';
import { printer as printerTexts } from '@/foundation/texts/printers/printer';
import type { Tag } from '@/models/catalog/Tag';
import type { KitchenTicket } from '@/models/orders/KitchenTicket';
import { isDue, lastTold } from '@/models/orders/kitchenTickets';
import { Order, OrderStatus } from '@/models/orders/Order';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { Bytes } from '../escpos/bytes';
import { buildLegibly } from '../escpos/paperText';
import { findTable } from '../findTable';
import { passOn } from '../print';
import { type AnyPrinter, getBluetoothDevice, readPrinter } from '../printers';
import { outbox, type Renewed, type TicketKey } from '../queue/Outbox';
import { Turns } from '../queue/Turns';
import { isGone, retrievePrinters } from '../registeredPrinters';
import { getIntegratedPrinterDevice, INTEGRATED_PRINTER_ID } from '../transports/integrated';
import { KitchenNews } from './KitchenNews';
import { type OnlineProxy, shareOf, tagsFor, ticketsHere } from './kitchenOrder';

const texts = textsOf(printerTexts);

/** For what another device is about to print, or what the cloud could not be asked. */
const LOOK_AGAIN_MS = 30_000;

const news = new KitchenNews();
export const catchUpWithKitchen = news.catchUp;

// What is due ----------------------------------------------------------------------------------------------------------

const keyOf = (order: Order) => order.id ?? order;
const report = (failure: unknown) => error('PrinterManager/printOrderItemsFromTags', failure);

const looks = new Map<unknown, ReturnType<typeof setTimeout>>();

function lookAgain(order: Order) {
  const key = keyOf(order);
  clearTimeout(looks.get(key));
  const look = () => {
    looks.delete(key);
    printOrderItemsFromTags(order).catch(report);
  };
  looks.set(key, setTimeout(look, LOOK_AGAIN_MS));
}

/** Asks for nothing more by itself. */
export function restKitchen() {
  for (const look of looks.values()) clearTimeout(look);
}

/** Of what this device knows by itself: what it has neither printed nor about to print. */
function dueHere(order: Order): TakenTickets {
  const isLeft = (ticket: KitchenTicket) => isDue(ticket) && !news.outcomeOf(ticket) && !outbox.holds(ticket);
  return { order, tickets: (order.kitchenTickets ?? []).filter(isLeft), isBusy: false };
}

/** What the cloud says of an order, once it has heard what this device knows. */
async function take(orderId: number, held?: KitchenTicket): Promise<TakenTickets> {
  await news.catchUp();
  if (news.isBehind(orderId)) throw new Error('The cloud has not heard of the tickets that were printed here');
  const userId = ApplicationManager.getInstance().getUser()?.id;
  return ConnectionManager.getInstance(KitchenApi).takeKitchenTickets(userId, orderId, held);
}

/** The order says what its printers must still read. Without an answer, the order at hand does. */
async function findDue(order: Order): Promise<TakenTickets> {
  if (!order.id) {
    await news.load();
    return dueHere(order);
  }
  try {
    const taken = await take(order.id);
    if (taken.isBusy) lookAgain(order);
    return taken;
  } catch (failure) {
    error('PrinterManager/takeKitchenTickets', failure);
    if (!isRefused(failure)) lookAgain(order);
    return dueHere(order);
  }
}

// From ticket to paper -------------------------------------------------------------------------------------------------

/** One that nobody knows any more, or that this device has not got, leaves its tickets to the printer of the counter. */
async function findPrinter({ printer }: KitchenTicket, tag: Tag | undefined): Promise<AnyPrinter | null> {
  const id = Number(printer);
  const isOwn = id === INTEGRATED_PRINTER_ID;
  const here = isOwn ? await getIntegratedPrinterDevice() : (await retrievePrinters()).find(one => one.id === id);
  const remembered = readPrinter(tag?.printerDetails ?? null);
  const isThere = remembered && !isOwn && !isGone(remembered);
  return here ?? (isThere ? remembered : ((await getBluetoothDevice()) ?? remembered));
}

async function buildTicket(printer: AnyPrinter, order: Order, ticket: KitchenTicket): Promise<Bytes[]> {
  const [{ buildKitchenTicket }, session] = await Promise.all([import('../documents/kitchenTicket'), findTable(order)]);
  const last = order.kitchenTickets?.find(({ id }) => id === ticket.after) ?? null;
  const share = { printer, ticket, order: shareOf(order, ticket), tags: tagsFor(order, ticket.printer) };
  return buildLegibly(() => buildKitchenTicket(share, last?.lines.length ? last : null, session));
}

/** Puts the ticket in its printer's line. One that cannot be built stays due. */
async function queueTicket(order: Order, ticket: KitchenTicket, isForProxy: boolean) {
  const printer = await findPrinter(ticket, tagsFor(order, ticket.printer)[0]);
  try {
    if (!printer) throw new Error(`No printer for ${ticket.lines[0]?.name ?? ticket.printer}`);
    const document = await buildTicket(printer, order, ticket);
    const key = isForProxy ? undefined : { orderId: order.id ?? news.orderOf(ticket), ticket };
    return { printer, job: await outbox.keep(printer, document, key) };
  } catch (failure) {
    await news.tell(order.id, ticket, 'failed');
    if (printer) lookAgain(order);
    throw failure;
  }
}

/** What each of its printers has read last of an order that is still made. */
export const lastTickets = ({ kitchenTickets, orderStatus }: Order): KitchenTicket[] => {
  const tickets = (orderStatus !== OrderStatus.CANCELED && kitchenTickets) || [];
  const printers = new Set(tickets.flatMap(({ printer }) => printer || []));
  return [...printers].flatMap(name => lastTold(tickets, name) ?? []).filter(({ lines }) => lines.length);
};

/** The same once more, for a ticket that was lost. It is marked as a copy, so that nobody cooks it again unasked. */
export async function printKitchenCopies(order: Order): Promise<void> {
  const copy = order.copyWith({ notes: [texts.printer_copy, order.notes?.trim()].filter(Boolean).join(' · ') });
  const prints = lastTickets(order).map(async ticket => {
    const printer = await findPrinter(ticket, tagsFor(order, ticket.printer)[0]);
    if (!printer) throw new Error(`No printer for ${ticket.lines[0].name}`);
    const document = await buildTicket(printer, copy, { ...ticket, after: null });
    passOn(printer, await outbox.send(await outbox.keep(printer, document)));
  });
  for (const one of await Promise.allSettled(prints)) if (one.status === 'rejected') throw one.reason;
}

const turns = new Turns();

/**
 * Tells the kitchen what it must still hear of an order: each printer gets one ticket with the lines whose tags name it,
 * and later only what has changed. It may be called at every step, on any device.
 */
export async function printOrderItemsFromTags(
  order: Order,
  _unused: null = null,
  { onlineProxy }: { onlineProxy?: OnlineProxy } = {},
): Promise<void> {
  // Only the queueing waits for the step before: the next ticket need not wait for its paper.
  const queued = await turns.take(keyOf(order), async () => {
    const asked = onlineProxy?.ticket ? [onlineProxy.ticket] : null;
    const due = onlineProxy
      ? { order, tickets: asked ?? ticketsHere(order, onlineProxy).filter(isDue) }
      : await findDue(order);
    return Promise.allSettled(due.tickets.map(ticket => queueTicket(due.order ?? order, ticket, !!onlineProxy)));
  });
  const prints = await Promise.allSettled(
    queued.map(async one => {
      if (one.status === 'rejected') throw one.reason;
      passOn(one.value.printer, await outbox.send(one.value.job));
    }),
  );
  const failed = prints.find(one => one.status === 'rejected');
  if (failed) throw failed.reason;
}

// What waits for its printer -------------------------------------------------------------------------------------------

/** Whoever has worked on the order since may have printed the ticket, changed it or called it off. */
async function renew({ orderId, ticket }: TicketKey, printer: AnyPrinter): Promise<Renewed> {
  if (!orderId) return 'same';
  try {
    const { order, tickets, isBusy } = await take(orderId, ticket);
    const [due] = tickets;
    if (!order || !due) return isBusy ? 'later' : 'gone';
    return { document: await buildTicket(printer, order, due), ticket: { orderId, ticket: due } };
  } catch (failure) {
    // A kitchen that hears something twice is better off than one that never does.
    error('PrinterManager/renewTicket', failure);
    return 'same';
  }
}

outbox.kitchen = { renew, settle: ({ orderId, ticket }, outcome) => news.tell(orderId, ticket, outcome) };
news.onMore = id => void printOrderItemsFromTags(new Order().deserialize({ id })).catch(report);

// A sale without a network ---------------------------------------------------------------------------------------------

/** Its tickets as far as this device has printed them: the order that it becomes knows them from the start. */
export async function toldHere(tickets: readonly KitchenTicket[]): Promise<KitchenTicket[]> {
  await news.load();
  return tickets.map(ticket => {
    const outcome = news.outcomeOf(ticket);
    return outcome === 'printed' ? { ...ticket, dueSince: null } : { ...ticket, isDropped: outcome === 'dropped' };
  });
}

/** It has become an order; or nobody wants it any more, without a number. */
export async function joinKitchen(tickets: readonly KitchenTicket[], orderId: number | null) {
  if (orderId) await outbox.join(tickets, orderId);
  await news.join(tickets, orderId);
}

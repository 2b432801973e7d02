import { getOrderTypeAttributes } from '@/foundation/captions/orderAttributes';
import { formatPrintDate } from '@/foundation/format/dateFields';
import { formatOrderDisplayLabel } from '@/foundation/format/names';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { printer } from '@/foundation/texts/printers/printer';
import { workstation } from '@/foundation/texts/workstations/workstation';
import type { Tag } from '@/models/catalog/Tag';
import type { PrinterSize } from '@/models/devices/Printer';
import type { KitchenLine, KitchenTicket } from '@/models/orders/KitchenTicket';
import { hasMoved } from '@/models/orders/kitchenTickets';
import type { Order } from '@/models/orders/Order';
import { OrderType } from '@/models/orders/values';
import type { RestaurantTableSession } from '@/models/tables/RestaurantTableSession';
import type { OrderWorkstationTask } from '@/models/workstations/OrderWorkstationTask';
import type { Bytes } from '../escpos/bytes';
import { PrinterCommand } from '../escpos/commands';
import { drawHangingText } from '../escpos/text';
import { buildCategorizedItemsFromOrder, isNews, type OrderComparison } from '../kitchen/comparison';
import type { AnyPrinter } from '../printers';
import { bold, columnLine, headline, rule, titleOf } from './blocks';
import { frameDocument } from './frame';
import { buildCustomerInformation, buildTableSessionHeader } from './header';
import { buildOrderDetailsKitchen, buildOrderLine } from './orderLines';
import { buildOrderTaskDetails } from './taskLines';

const texts = textsOf(printer, workstation);

const { ALIGN, LINE_FEED, TEXT_SIZE } = PrinterCommand;

/** Large, so that nobody puts on a plate what leaves the house. */
function buildWayOut({ type }: Order, width: number): Bytes[] {
  if (type !== OrderType.TAKE_OUT && type !== OrderType.DELIVERY) return [];
  const text = drawHangingText('', getOrderTypeAttributes(type).text, width);
  return [TEXT_SIZE.DOUBLE_HEIGHT, ...bold(...text), TEXT_SIZE.NORMAL];
}

const buildTitle = (order: Order, width: PrinterSize, emulate: boolean) =>
  titleOf(`${texts.word_order}: ${formatOrderDisplayLabel(order)}`, width, emulate);

/** Large, and marked when the kitchen has not read it before: it may name an allergy. */
function buildOrderNotes({ notes }: Order, width: number, before: string | null | undefined): Bytes[] {
  const now = notes?.trim() || null;
  const isNews = before !== undefined && before !== now;
  const write = (text: string) => bold(...drawHangingText('', text, width));
  if (!now && !isNews) return [];
  return [
    ...rule(width),
    TEXT_SIZE.DOUBLE_HEIGHT,
    ...(isNews && now ? write(before ? texts.printer_ticket_changed : texts.printer_ticket_new) : []),
    ...write(now ?? `${texts.workstation_task_removed} ${before}`),
    TEXT_SIZE.NORMAL,
  ];
}

/** Large, so that nobody begins today with what is for tomorrow. Dishes for several times are named. */
function buildWantedTimes(lines: readonly KitchenLine[], width: number): Bytes[] {
  const times = [...new Set(lines.map(({ wantedAt }) => wantedAt ?? ''))].sort();
  const write = (time: string) => {
    const text = fillText(texts.printer_ticket_wanted, { date: formatPrintDate(new Date(time)) });
    const names = lines.flatMap(({ wantedAt, name }) => (wantedAt === time ? name : []));
    return bold(...drawHangingText('', times.length > 1 ? `${text}: ${names.join(', ')}` : text, width));
  };
  const texted = times.filter(Boolean).flatMap(write);
  return texted.length ? [TEXT_SIZE.DOUBLE_HEIGHT, ...texted, TEXT_SIZE.NORMAL] : [];
}

const buildMove = (table: string, width: number) => [
  TEXT_SIZE.DOUBLE_HEIGHT,
  ...bold(...drawHangingText('', fillText(texts.printer_ticket_moved, { table }), width)),
  TEXT_SIZE.NORMAL,
];

/** By which the order is found; without a network it has none yet. */
function buildOrderNumber({ sequence, id, reference }: Order, width: number): Bytes[] {
  if (sequence) return id ? columnLine(texts.workstation_status_order_id, `#${id}`, width) : [];
  return columnLine(texts.word_reference, reference, width);
}

/** What to make, with the number to call in the largest type. */
export const buildPrintOrderKitchen = (
  order: Order,
  width: PrinterSize,
  session: RestaurantTableSession | null = null,
  lines: readonly KitchenLine[] = [],
): Promise<Bytes[]> => {
  const write = (emulate: boolean) => [
    ...buildTitle(order, width, emulate),
    ...buildOrderNumber(order, width),
    ...columnLine(texts.word_date, formatPrintDate(order.createdAt), width),
    ...buildWantedTimes(lines, width),
    ...buildTableSessionHeader(session, width),
    ...buildWayOut(order, width),
    ...buildOrderNotes(order, width, undefined),
    ...buildOrderDetailsKitchen(order, width),
  ];
  return frameDocument(width, write, { head: null, hasFoot: false, isForTeam: true, feeds: 4 });
};

interface TicketParts {
  session?: RestaurantTableSession | null;
  /** Without the head of a receipt the ticket has the large number of a kitchen ticket. */
  hasReceiptHeader?: boolean;
  hasOrderInformation?: boolean;
  isCanceled?: boolean;
  /** The order's note as the kitchen knows it; left out on a first ticket. */
  notesBefore?: string | null;
  /** They say for when they are wanted. */
  lines?: readonly KitchenLine[];
  /** To which table it goes now, where the kitchen knows another one. */
  movedTo?: string | null;
}

/** A ticket that names the order in full, or tells what has changed since the last one. */
export async function buildPrintOrderTasks(
  order: Order,
  tasks: readonly OrderWorkstationTask[],
  width: PrinterSize,
  comparison: OrderComparison | null,
  {
    session = null,
    hasReceiptHeader = true,
    hasOrderInformation = true,
    isCanceled,
    notesBefore,
    lines = [],
    movedTo,
  }: TicketParts = {},
): Promise<Bytes[]> {
  opsLog(LogAction.PRINTER, 'printermanager_buildprintordertasks_ordercomparison', comparison);
  const write = (emulate: boolean, userName: string) => [
    ...(hasReceiptHeader ? [] : buildTitle(order, width, emulate)),
    ...(isCanceled ? [...headline(texts.printer_ticket_canceled, width, emulate), TEXT_SIZE.NORMAL, LINE_FEED] : []),
    ...rule(width),
    TEXT_SIZE.NORMAL,
    ALIGN.LEFT,
    ...buildOrderLine(order, width),
    ...(hasOrderInformation ? columnLine(texts.word_employee, userName, width) : []),
    ...columnLine(texts.word_date, formatPrintDate(order.createdAt), width),
    ...buildWantedTimes(lines, width),
    ...buildTableSessionHeader(session, width),
    ...buildWayOut(order, width),
    ...(movedTo ? buildMove(movedTo, width) : []),
    ...(hasOrderInformation ? buildCustomerInformation(order, width, null) : []),
    ...buildOrderNotes(order, width, notesBefore),
    ...buildOrderTaskDetails(tasks, width, comparison),
  ];
  return frameDocument(width, write, { head: hasReceiptHeader ? order : null, isForTeam: true });
}

interface Share {
  printer: AnyPrinter;
  ticket: KitchenTicket;
  /** With the lines of the ticket only. */
  order: Order;
  tags: readonly Tag[];
}

/** What one printer is told of its share of an order, in the form that the tags ask for. */
export async function buildKitchenTicket(
  { printer, ticket, order, tags }: Share,
  last: KitchenTicket | null,
  session: RestaurantTableSession | null,
): Promise<Bytes[]> {
  const width = printer.getPrinterSize();
  const { isCanceled, lines } = ticket;
  const hasReceiptHeader = tags.some(tag => tag.showReceiptHeaders);
  const hasOrderInformation = tags.some(tag => tag.showReceiptOrderInformation);
  const isPlain = !last && !hasReceiptHeader && !hasOrderInformation;
  const { tasks, comparison } = buildCategorizedItemsFromOrder(order, ticket.lines, last?.lines ?? null);
  const movedTo = last && hasMoved(ticket, last) ? ticket.place : null;
  // What is carried elsewhere is named, though it stays as it was.
  const hasOnlyNews = comparison !== null && !movedTo && tags.every(tag => tag.printOnlyChanges);
  const shown = hasOnlyNews ? tasks.filter(task => isNews(task, comparison)) : tasks;
  const parts = {
    session,
    hasReceiptHeader,
    hasOrderInformation,
    isCanceled,
    notesBefore: last?.notes,
    lines,
    movedTo,
  };
  const document = isPlain
    ? await buildPrintOrderKitchen(order, width, session, lines)
    : await buildPrintOrderTasks(order, shown, width, comparison, parts);
  return tags.some(tag => tag.printTwoCopies) ? [...document, ...document] : document;
}

import { formatPrintDate } from '@/foundation/format/dateFields';
import { formatOrderDisplayLabel } from '@/foundation/format/names';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { textsOf } from '@/foundation/texts/Localization';
import { printer } from '@/foundation/texts/printer';
import { workstation } from '@/foundation/texts/workstation';
import type { PrinterSize } from '@/models/devices/Printer';
import type { Order } from '@/models/orders/Order';
import type { RestaurantTableSession } from '@/models/tables/RestaurantTableSession';
import type { OrderWorkstationTask } from '@/models/workstations/OrderWorkstationTask';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { Bytes } from '../escpos/bytes';
import { PrinterCommand } from '../escpos/commands';
import { inPrintLanguage } from '../escpos/paperText';
import type { OrderComparison } from '../kitchen/comparison';
import { printPreferences } from '../preferences';
import { closing, columnLine, headline, opening, rule, textLine, titleOf } from './blocks';
import { buildPrintUser } from './footer';
import { buildCustomerInformation, buildHeaderInformation } from './header';
import { buildOrderDetailsKitchen, buildOrderLine } from './orderLines';
import { buildOrderTaskDetails } from './taskLines';

const texts = textsOf(printer, workstation);

const { ALIGN, LINE_FEED, TEXT_SIZE } = PrinterCommand;

/** Where the guests sit. */
export function buildTableSessionHeader(session: RestaurantTableSession | null, width: number): Bytes[] {
  const table = session?.restaurantTable;
  const floor = table?.floorPlan?.name?.trim() ?? '';
  const place = table?.label || table?.id;
  const customer = session?.customerLabel?.trim() ?? '';
  if (!floor && !place) return customer ? [ALIGN.LEFT, ...textLine(customer)] : [];
  const right = place ? `${texts.printer_table} #${place} ${customer}` : customer;
  return [ALIGN.LEFT, ...columnLine(floor, right, width)];
}

const buildTitle = (order: Order, width: PrinterSize, emulate: boolean) =>
  titleOf(`${texts.word_order}: ${formatOrderDisplayLabel(order)}`, width, emulate);

/** What to make, with the number to call in the largest type. */
export async function buildPrintOrderKitchen(
  order: Order,
  width: PrinterSize,
  session: RestaurantTableSession | null = null,
): Promise<Bytes[]> {
  const emulate = await printPreferences.emulateCenter();
  return inPrintLanguage(() => [
    ...opening,
    ...buildTitle(order, width, emulate),
    ...(order.sequence
      ? columnLine(texts.workstation_status_order_id, `#${order.id}`, width)
      : columnLine(texts.word_reference, order.reference, width)),
    ...columnLine(texts.word_date, formatPrintDate(order.createdAt), width),
    ...buildTableSessionHeader(session, width),
    ...buildOrderDetailsKitchen(order, width),
    ...closing(4),
  ]);
}

interface TicketParts {
  session?: RestaurantTableSession | null;
  /** Without the head of a receipt the ticket has the large number of a kitchen ticket. */
  hasReceiptHeader?: boolean;
  hasOrderInformation?: boolean;
  isCanceled?: boolean;
}

/** A ticket that names the order in full, or tells what has changed since the last one. */
export async function buildPrintOrderTasks(
  order: Order,
  tasks: readonly OrderWorkstationTask[],
  width: PrinterSize,
  comparison: OrderComparison | null,
  { session = null, hasReceiptHeader = true, hasOrderInformation = true, isCanceled = false }: TicketParts = {},
): Promise<Bytes[]> {
  opsLog(LogAction.PRINTER, 'printermanager_buildprintordertasks_ordercomparison', comparison);
  const emulate = await printPreferences.emulateCenter();
  const header = hasReceiptHeader
    ? await buildHeaderInformation(order.userId, order.businessId, width, order.getOwnerName())
    : null;
  const name = ApplicationManager.getInstance().getUser()?.getFullName() ?? '';
  return inPrintLanguage(() => [
    ...opening,
    ...(header ?? buildTitle(order, width, emulate)),
    ...(isCanceled ? [...headline(texts.printer_ticket_canceled, width, emulate), TEXT_SIZE.NORMAL, LINE_FEED] : []),
    ...rule(width),
    TEXT_SIZE.NORMAL,
    ALIGN.LEFT,
    ...buildOrderLine(order, width),
    ...(hasOrderInformation ? columnLine(texts.word_employee, name, width) : []),
    ...columnLine(texts.word_date, formatPrintDate(order.createdAt), width),
    ...buildTableSessionHeader(session, width),
    ...(hasOrderInformation ? buildCustomerInformation(order, width, null) : []),
    ...buildOrderTaskDetails(tasks, width, comparison),
    ...buildPrintUser(name, width, emulate),
    ...closing(5),
  ]);
}

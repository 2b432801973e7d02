/*
 * Lays out workstation tasks as ticket lines, grouped into new, changed, removed and unchanged
 * ones. Tasks first become plain lines, like lines within a group are merged, and only then are
 * the column widths measured, because merging can make a quantity longer. Drawing comes last and
 * uses the same widths for all groups, so names line up down the whole ticket. Bold and size are
 * printer state that lasts until it is switched off, so the order of commands around modifiers
 * matters.
 */
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { printer } from '@/foundation/texts/printers/printer';
import { workstation } from '@/foundation/texts/workstations/workstation';
import { addPrintModifierQuantities, formatPrintQuantity, printModifiersGroupKey } from '@/models/orders/orderReceipt';
import type { OrderWorkstationTask, TaskModifier } from '@/models/workstations/OrderWorkstationTask';
import type { Bytes } from '../escpos/bytes';
import { PrinterCommand } from '../escpos/commands';
import { toPaper } from '../escpos/paperText';
import { drawHangingText } from '../escpos/text';
import {
  getReplacedModifiers,
  hasModifierChangesFromComparison,
  isNew,
  isNews,
  type OrderComparison,
} from '../kitchen/comparison';
import { bold, INDENT, rule, textLine } from './blocks';

/**
 * Holds the labels for both the group headings and the mark in front of removed modifiers.
 */
const texts = textsOf(printer, workstation);

const { ALIGN, BOLD, TEXT_SIZE } = PrinterCommand;

/**
 * Asks for no more than a name and a quantity, so current and earlier modifiers both fit.
 */
type Modifiers = readonly { name?: string | null; quantity?: number | null }[];

/** The modifiers as they are now, then those to take away. With emphasis the text stays large: its caller ends that. */
export function buildTaskModifiersFromComparison(
  current: Modifiers,
  previous: Modifiers,
  quantityWidth: number,
  modifierWidth: number,
  emphasis = false,
  width = Number.POSITIVE_INFINITY,
): Bytes[] {
  // Blank space as wide as the quantity column, which puts modifiers to the right of it.
  const space = ' '.repeat(quantityWidth);
  // A missing quantity counts as 1. With a `modifierWidth` of 2 the quantity 3 becomes " 3 ", so
  // it lines up under 12.
  const leadOf = ({ quantity }: Modifiers[number]) => `${String(quantity ?? 1).padStart(modifierWidth)} `;
  const write = (lead: string, modifier: Modifiers[number], room: number) =>
    drawHangingText(lead + leadOf(modifier), modifier.name, room);
  // Wide letters take two columns each, so only half of the width is there for them: 32 columns
  // leave room for 16. With a lead of 5 and a quantity of 2 characters, the longest word may have
  // 9; with 10 the text is made tall instead and keeps all 32. Words are measured after `toPaper`,
  // since spelling a sign out can lengthen it. An infinite width always chooses wide letters.
  const emphasize = (modifier: Modifiers[number]) => {
    const lead = INDENT + space;
    const room = Math.floor(width / 2);
    const longestWord = Math.max(
      ...toPaper(modifier.name)
        .split(' ')
        .map(({ length }) => length),
    );
    // A word that wide letters would break grows upwards.
    return lead.length + leadOf(modifier).length + longestWord <= room
      ? [BOLD.ENABLE, TEXT_SIZE.DOUBLE_WIDTH, ...write(lead, modifier, room)]
      : [BOLD.ENABLE, TEXT_SIZE.DOUBLE_HEIGHT, ...write(lead, modifier, width)];
  };
  // Bold and size are reset before each removed modifier, because an emphasized one may have left
  // them on.
  return [
    ...current.flatMap(modifier => (emphasis ? emphasize(modifier) : write(INDENT + space, modifier, width))),
    ...getReplacedModifiers(current, previous).flatMap(modifier => [
      BOLD.DISABLE,
      TEXT_SIZE.NORMAL,
      ...write(`${INDENT}${texts.workstation_task_removed} ${space}`, modifier, width),
    ]),
  ];
}

/**
 * `quantity` and `modifiers` grow while lines are merged, so a line made from a task must not
 * share them with it.
 */
interface Line {
  quantity: number;
  name: string;
  modifiers: TaskModifier[];
  notes: string | null;
  previous: OrderWorkstationTask['previousData'];
}

/**
 * Each modifier is copied, since merging adds to them in place and would otherwise change the task
 * itself. Notes of nothing but blanks become null, so they neither print nor keep two equal lines
 * apart.
 */
const lineOf = (task: OrderWorkstationTask): Line => ({
  quantity: task.quantity ?? 1,
  name: task.name ?? '',
  modifiers: (task.modifiersDetails ?? []).map(modifier => ({ ...modifier })),
  notes: task.notes?.trim() || null,
  previous: task.previousData,
});

/** Two guests who order the same make one line. */
function mergeLike(lines: readonly Line[]) {
  // A map keeps insertion order, so a merged line stays where its first task stood.
  const merged = new Map<unknown, Line>();
  for (const line of lines) {
    // A changed line is its own key and never merges, because its earlier quantity and modifiers
    // belong to it alone. Others must agree in name, notes and modifier key.
    const key = line.previous ? line : JSON.stringify([line.name, line.notes, printModifiersGroupKey(line.modifiers)]);
    const known = merged.get(key);
    // Lines of 2 and 1 become one line of 3, with the modifier quantities added as well.
    if (known) {
      known.quantity += line.quantity;
      addPrintModifierQuantities(known.modifiers, line.modifiers);
    } else merged.set(key, line);
  }
  return [...merged.values()];
}

export function buildOrderTaskDetails(
  tasks: readonly OrderWorkstationTask[],
  width: number,
  comparison: OrderComparison | null,
): Bytes[] {
  // Without a comparison the last title is null, so those tasks print as a plain list with no
  // heading.
  const groups: [title: string | null, lines: Line[]][] = [
    [texts.printer_ticket_new, tasks.filter(task => isNew(task, comparison)).map(lineOf)],
    [texts.printer_ticket_changed, tasks.filter(task => task.previousData).map(lineOf)],
    [texts.workstation_task_removed, (comparison?.removed ?? []).map(detail => ({ ...detail, previous: null }))],
    [comparison && texts.printer_ticket_unchanged, tasks.filter(task => !isNews(task, comparison)).map(lineOf)],
  ];
  // Groups left empty are dropped here, so no heading stands alone.
  const shown = groups.map(([title, lines]) => [title, mergeLike(lines)] as const).filter(([, lines]) => lines.length);
  const all = shown.flatMap(([, lines]) => lines);
  // The 0 matters when there are no values, as `Math.max` of nothing is minus infinity.
  const longest = (values: unknown[]) => Math.max(0, ...values.map(value => String(value).length));
  // Measured over all groups: with quantities 2 and 12 the width is 2, and the 2 gets a blank in
  // front.
  const quantityWidth = longest(all.map(line => formatPrintQuantity(line.quantity)));
  const modifierWidth = longest(all.flatMap(line => line.modifiers.map(({ quantity }) => quantity ?? 1)));

  const draw = ({ quantity, name, modifiers, notes, previous }: Line) => {
    const before = previous?.modifiersDetails ?? [];
    const hasNewModifiers = !!previous && hasModifierChangesFromComparison(modifiers, before);
    // The old quantity is mentioned only if it is known and differs from the present one.
    const hadOther = previous?.quantity != null && previous.quantity !== quantity;
    const was = hadOther ? ` (${fillText(texts.printer_ticket_was, { quantity: previous.quantity ?? 0 })})` : '';
    // Without modifier changes the list is passed as its own predecessor, so it is compared with
    // itself. When there are changes, bold and size are reset afterwards, before the notes and the
    // next line.
    return [
      ALIGN.LEFT,
      ...drawHangingText(`${formatPrintQuantity(quantity).padStart(quantityWidth)} `, name + was, width),
      ...buildTaskModifiersFromComparison(
        modifiers,
        hasNewModifiers ? before : modifiers,
        quantityWidth,
        modifierWidth,
        hasNewModifiers,
        width,
      ),
      ...(hasNewModifiers ? [BOLD.DISABLE, TEXT_SIZE.NORMAL] : []),
      ...(notes ? drawHangingText(INDENT + ' '.repeat(quantityWidth), notes, width) : []),
    ];
  };
  return [
    ...rule(width),
    ...shown.flatMap(([title, lines]) => [
      ...(title ? [TEXT_SIZE.DOUBLE_HEIGHT, ...bold(...textLine(title)), TEXT_SIZE.NORMAL] : []),
      ...lines.flatMap(draw),
    ]),
    ALIGN.LEFT,
    ...rule(width),
  ];
}

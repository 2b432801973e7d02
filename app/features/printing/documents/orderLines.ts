/*
 * Turns an order into the item block of a printed document, as a list of byte chunks that the
 * caller splices into its own. One builder prints the lines with their amounts, the other prints
 * the same lines for the kitchen with none. Both read the order's print lines once and have the
 * whole list measured before anything is drawn, so that quantities stand in one column from the
 * first item to the last. Nothing is remembered between calls.
 */
import { formatAmount } from '@/foundation/format/money';
import { formatOrderDisplayLabel } from '@/foundation/format/names';
import { textsOf } from '@/foundation/texts/Localization';
import { order } from '@/foundation/texts/orders/order';
import type { Order } from '@/models/orders/Order';
import type { ModifierDetail } from '@/models/orders/OrderLine';
import type { ReceiptLine } from '@/models/orders/orderReceipt';
import type { Bytes } from '../escpos/bytes';
import { PrinterCommand } from '../escpos/commands';
import { drawHangingText } from '../escpos/text';
import { columnLine, INDENT, rule } from './blocks';

const texts = textsOf(order);

const { ALIGN } = PrinterCommand;

/**
 * The leading 0 covers an empty list: Math.max of nothing is -Infinity, and repeating a space that
 * many times throws.
 */
const longest = (values: readonly unknown[]) => Math.max(0, ...values.map(value => String(value).length));
/**
 * A missing quantity counts as one, but an explicit 0 stays 0.
 */
const quantityOf = (modifier: ModifierDetail) => modifier.quantity ?? 1;

/** What leads each line: quantities stand in a column as wide as the longest of them. */
const leadsOf = (lines: readonly ReceiptLine[]) => {
  // Measured over the whole order: with quantities 2 and 10 the width is 2, so the leads read " 2
  // " and "10 ".
  const quantityWidth = longest(lines.map(line => line.quantity));
  // Modifiers get a width of their own, also shared across all items, so those of one item align
  // with those of the next.
  const modifierWidth = longest(lines.flatMap(line => line.modifiers.map(quantityOf)));
  const below = INDENT + ' '.repeat(quantityWidth);
  return {
    line: ({ quantity }: ReceiptLine) => `${quantity.padStart(quantityWidth)} `,
    modifier: (modifier: ModifierDetail) => `${below}${String(quantityOf(modifier)).padStart(modifierWidth)} `,
    below,
  };
};

/** The number that people call out, and the one by which the order is found. */
export const buildOrderLine = (order: Order, width: number): Bytes[] =>
  columnLine(
    `${texts.word_order} ${formatOrderDisplayLabel(order)}`,
    order.sequence && order.id ? `#${order.id}` : order.reference,
    width,
  );

export function buildOrderDetails(order: Order, width: number): Bytes[] {
  const lines = order.getDetailsForPrint();
  const leads = leadsOf(lines);
  return [
    ...rule(width),
    ALIGN.LEFT,
    ...columnLine(texts.order_items_ordered, texts.word_amount, width),
    ALIGN.LEFT,
    ...lines.flatMap(line => [
      ALIGN.LEFT,
      ...columnLine(leads.line(line) + line.description, line.value, width, true),
      ...(line.professional ? drawHangingText(leads.below, line.professional, width) : []),
      ...line.modifiers.flatMap(modifier => {
        // The quantity is the modifier's own and is not multiplied by that of its line: 2 at 1.50
        // prints 3.00. Without a price the value is 0.
        const value = quantityOf(modifier) * (modifier.price ?? 0);
        const lead = leads.modifier(modifier);
        // Only a positive value earns an amount column. A modifier that costs nothing is written
        // as hanging text instead, which leaves it the full width.
        return value > 0
          ? columnLine(lead + (modifier.name ?? ''), formatAmount(order.currency, value), width, true)
          : drawHangingText(lead, modifier.name, width);
      }),
      ...(line.notes?.trim() ? drawHangingText(leads.below, line.notes.trim(), width) : []),
    ]),
    ALIGN.LEFT,
    ...rule(width),
  ];
}

/** The same without prices: the kitchen cooks them all alike. */
export function buildOrderDetailsKitchen(order: Order, width: number): Bytes[] {
  const lines = order.getDetailsForPrint();
  const leads = leadsOf(lines);
  return [
    ...rule(width),
    ALIGN.LEFT,
    ...lines.flatMap(line => [
      ALIGN.LEFT,
      ...drawHangingText(leads.line(line), line.description, width),
      ...(line.professional ? drawHangingText(leads.below, line.professional, width) : []),
      ...line.modifiers.flatMap(modifier => drawHangingText(leads.modifier(modifier), modifier.name, width)),
      ...(line.notes?.trim() ? drawHangingText(leads.below, line.notes.trim(), width) : []),
    ]),
    ALIGN.LEFT,
    ...rule(width),
  ];
}

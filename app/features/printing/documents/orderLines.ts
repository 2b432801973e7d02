import { texts } from '@/foundation/Localization';
import { formatAmount } from '@/foundation/money';
import { formatOrderDisplayLabel } from '@/foundation/names';
import type { Order } from '@/models/Order';
import type { ModifierDetail } from '@/models/OrderLine';
import type { ReceiptLine } from '@/models/orderReceipt';
import type { Bytes } from '../escpos/bytes';
import { PrinterCommand } from '../escpos/commands';
import { columnLine, INDENT, rule, textLine } from './blocks';

const { ALIGN } = PrinterCommand;

const longest = (values: readonly unknown[]) => Math.max(0, ...values.map(value => String(value).length));
const quantityOf = (modifier: ModifierDetail) => modifier.quantity ?? 1;

/** Quantities stand in a column as wide as the longest of them. */
const columnsOf = (lines: readonly ReceiptLine[]) => {
  const quantityWidth = longest(lines.map(line => line.quantity));
  const modifierWidth = longest(lines.flatMap(line => line.modifiers.map(quantityOf)));
  const below = INDENT + ' '.repeat(quantityWidth);
  return {
    title: ({ quantity, description }: ReceiptLine) => `${quantity.padStart(quantityWidth)} ${description}`,
    below: (text: string) => below + text,
    modifier: (modifier: ModifierDetail) =>
      `${below}${String(quantityOf(modifier)).padStart(modifierWidth)} ${modifier.name ?? ''}`,
  };
};

/** The number that people call out, and the one by which the order is found. */
export const buildOrderLine = (order: Order, width: number): Bytes[] =>
  columnLine(
    `${texts.word_order} ${formatOrderDisplayLabel(order)}`,
    order.sequence ? `#${order.id}` : order.reference,
    width,
  );

export function buildOrderDetails(order: Order, width: number): Bytes[] {
  const lines = order.getDetailsForPrint();
  const { title, below, modifier: nameOf } = columnsOf(lines);
  return [
    ...rule(width),
    ALIGN.LEFT,
    ...columnLine(texts.order_items_ordered, texts.word_amount, width),
    ALIGN.LEFT,
    ...lines.flatMap(line => [
      ALIGN.LEFT,
      ...columnLine(title(line), line.value, width, true),
      ...(line.professional ? textLine(below(line.professional)) : []),
      ...line.modifiers.flatMap(modifier => {
        const value = quantityOf(modifier) * (modifier.price ?? 0);
        return value > 0
          ? columnLine(nameOf(modifier), formatAmount(order.currency, value), width, true)
          : textLine(nameOf(modifier));
      }),
      ...(line.notes?.trim() ? textLine(below(line.notes.trim())) : []),
    ]),
    ALIGN.LEFT,
    ...rule(width),
  ];
}

/** The same without prices: the kitchen cooks them all alike. */
export function buildOrderDetailsKitchen(order: Order, width: number): Bytes[] {
  const lines = order.getDetailsForPrint();
  const { title, below, modifier: nameOf } = columnsOf(lines);
  return [
    ...rule(width),
    ALIGN.LEFT,
    ...lines.flatMap(line => [
      ALIGN.LEFT,
      ...textLine(title(line)),
      ...(line.professional ? textLine(below(line.professional)) : []),
      ...line.modifiers.flatMap(modifier => textLine(nameOf(modifier))),
      ...(line.notes?.trim() ? textLine(below(line.notes.trim())) : []),
    ]),
    ALIGN.LEFT,
    ...rule(width),
  ];
}

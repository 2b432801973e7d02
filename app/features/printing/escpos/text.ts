import { PrinterSize } from '@/models/devices/Printer';
import { type Bytes, toUtf8 } from './bytes';
import { PrinterCommand } from './commands';
import { toPaper } from './paperText';

export type Line = string | null | undefined;

const { LINE_FEED, TEXT_SIZE } = PrinterCommand;

const write = (text: string): Bytes => toUtf8(text);
const lastOf = (text: string, count: number) => (count > 0 ? text.slice(-count) : '');

export const drawText = (text: Line) => write(toPaper(text));

export const drawLine = (width: number) => write('-'.repeat(width));

/** Where the customer signs. */
export const drawLineWithPrefix = (prefix: string, width: number) => write(prefix.padEnd(width, '_').slice(0, width));

const spacesBefore = (text: string, width: number) => ' '.repeat(Math.max(0, Math.floor((width - text.length) / 2)));

export const centerText = (text: string, width: number) => (spacesBefore(text, width) + text).padEnd(width);

/** Breaks between words. A word that no line can hold stays uncut, on a line of its own. */
const wrap = (text: string, width: number) => {
  const lines: string[] = [];
  let current = '';
  for (const word of text.split(/\s+/).filter(Boolean)) {
    if (word.length >= width) {
      if (current) lines.push(current);
      lines.push(word);
      current = '';
    } else if (!current) current = word;
    else if (current.length + 1 + word.length <= width) current += ` ${word}`;
    else {
      lines.push(current);
      current = word;
    }
  }
  return current ? [...lines, current] : lines;
};

/** What is too long for one line goes on below itself, clear of what leads it: an indent, a quantity. */
export const drawHangingText = (lead: string, text: Line, width: number): Bytes[] => {
  const whole = toPaper(text);
  const lines = lead.length + whole.length <= width ? [whole] : wrap(whole, width - lead.length);
  return lines.flatMap((line, at) => [write((at ? ' '.repeat(lead.length) : lead) + line), LINE_FEED]);
};

/** What is too long for one line fills the first ones to their end, where the printer itself begins a new one. */
export const drawCenteredLine = (text: Line, width: number) => {
  const whole = (line: string) => centerText(line, width).padEnd(Math.ceil(line.length / width) * width);
  return write(wrap(toPaper(text), width).map(whole).join('').trimEnd());
};

/** The right text, mostly an amount, stays whole and ends at the edge; the left one gives way. */
export const drawColumnText = (left: Line, right: Line, width: number, keepSpaces = false) => {
  const [one, other] = [left, right].map(text => (keepSpaces ? toPaper(text) : toPaper(text).trim()));
  const amount = lastOf(other, width - 1);
  const label = one.slice(0, Math.max(width - amount.length - 1, 0));
  return write(label + ' '.repeat(Math.max(width - label.length - amount.length, 1)) + amount);
};

export const drawTextExtended = (text: Line, width: number, align: 'left' | 'center' = 'left'): Bytes[] =>
  wrap(toPaper(text), width).flatMap(line => [write(align === 'center' ? centerText(line, width) : line), LINE_FEED]);

// Reports ------------------------------------------------------------------------------------------------------------

const NAME_WIDTH = 12;
export const COUNT_WIDTH = 7;

/** Text, count and amount. An amount too long for its column takes the line below, for half a sum would be a lie. */
export const drawBatchThreeColumnLine = (first: Line, second: Line, third: Line, width: number) => {
  const [name, count, amount] = [first, second, third].map(text => toPaper(text).trim());
  const rest = Math.max(1, width - NAME_WIDTH - COUNT_WIDTH);
  const head = name.slice(0, NAME_WIDTH).padEnd(NAME_WIDTH) + centerText(count.slice(0, COUNT_WIDTH), COUNT_WIDTH);
  if (amount.length <= rest) return write(head + amount.padStart(rest));
  return write(head.padEnd(width).slice(0, width) + lastOf(amount, width).padStart(width));
};

/** A short first column, and two for amounts. */
export const drawBatchThreeColumnLine2 = (first: Line, second: Line, third: Line, width: number) => {
  const [name, one, other] = [first, second, third].map(text => toPaper(text).trim());
  const rest = Math.max(0, width - 4);
  const half = Math.floor(rest / 2);
  const right = (text: string, room: number) => lastOf(text, room).padStart(room);
  return write(name.slice(0, 4).padEnd(4) + right(one, half) + right(other, rest - half));
};

// Headlines ----------------------------------------------------------------------------------------------------------

/** On the narrowest paper a headline grows in height only, or it would hold three syllables. */
const isNarrow = (size: PrinterSize) => size < PrinterSize.SIZE_58MM;

export const resolveDoubleSize = (size: PrinterSize) =>
  isNarrow(size) ? TEXT_SIZE.DOUBLE_HEIGHT : TEXT_SIZE.DOUBLE_WIDTH_HEIGHT;

export const effectiveCharWidthForResolveDoubleSize = (size: PrinterSize) =>
  isNarrow(size) ? size : Math.floor(size / 2);

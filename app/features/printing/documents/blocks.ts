import type { PrinterSize } from '@/models/devices/Printer';
import type { Bytes } from '../escpos/bytes';
import { PrinterCommand } from '../escpos/commands';
import { toPaper } from '../escpos/paperText';
import {
  drawCenteredLine,
  drawColumnText,
  drawHangingText,
  drawLine,
  drawText,
  effectiveCharWidthForResolveDoubleSize,
  type Line,
  resolveDoubleSize,
} from '../escpos/text';

const { ALIGN, BOLD, LINE_FEED, INIT, TEXT_MODE_SINGLE_BYTE, TEXT_SIZE, CUT } = PrinterCommand;

/** Stands before whatever belongs to the line above. */
export const INDENT = '  ';

export const opening = [INIT, TEXT_MODE_SINGLE_BYTE];
export const feed = (lines: number): Bytes[] => Array(lines).fill(LINE_FEED);
/** The blank lines bring the last one past the knife. */
export const closing = (lines: number) => [...feed(lines), CUT.FULL];

export const rule = (width: number) => [drawLine(width), LINE_FEED];
export const textLine = (text: Line) => [drawText(text), LINE_FEED];
export const columnLine = (left: Line, right: Line, width: number, keepSpaces = false) => [
  drawColumnText(left, right, width, keepSpaces),
  LINE_FEED,
];

/** Label and value stay whole: what does not fit beside the one stands below it. */
export function factLine(label: Line, value: Line, width: number): Bytes[] {
  const [one, other] = [label, value].map(text => toPaper(text).trim().length);
  if (one + 1 + other <= width) return columnLine(label, value, width);
  const below = other < width ? columnLine('', value, width) : drawHangingText('', value, width);
  return [...drawHangingText('', label, width), ...below];
}

/** For the printer to centre; it would break long names in the middle of a word. */
const drawToCentre = (text: Line, width: number) => drawHangingText('', text, width).slice(0, -1);
export const centred = (text: Line, width: number, emulate: boolean) =>
  emulate ? [ALIGN.LEFT, drawCenteredLine(text, width)] : [ALIGN.CENTER, ...drawToCentre(text, width)];

export const bold = (...buffers: Bytes[]) => [BOLD.ENABLE, ...buffers, BOLD.DISABLE];

/** A line in the size of headlines. */
export function headline(text: Line, size: PrinterSize, emulate: boolean): Bytes[] {
  const width = effectiveCharWidthForResolveDoubleSize(size);
  return emulate
    ? [ALIGN.LEFT, resolveDoubleSize(size), drawCenteredLine(text, width)]
    : [ALIGN.CENTER, resolveDoubleSize(size), ...drawToCentre(text, width)];
}

/** What the document is, above everything that it says. */
export const titleOf = (text: Line, width: PrinterSize, emulate: boolean): Bytes[] => [
  ...headline(text, width, emulate),
  TEXT_SIZE.NORMAL,
  LINE_FEED,
  ALIGN.LEFT,
];

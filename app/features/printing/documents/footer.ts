/*
 * Builds the lines that close a printed document and a small test page. Both carry the same
 * version text, read from the device profile when they are built.
 */
import { formatPrintDate } from '@/foundation/format/dateFields';
import { texts } from '@/foundation/texts/Localization';
import type { PrinterSize } from '@/models/devices/Printer';
import { device } from '@/platform/device';
import type { Bytes } from '../escpos/bytes';
import { PrinterCommand } from '../escpos/commands';
import { drawCenteredLine, drawLine, drawText } from '../escpos/text';
import { printPreferences } from '../preferences';
import { closing, headline, opening } from './blocks';

const { ALIGN, LINE_FEED, TEXT_SIZE } = PrinterCommand;

/**
 * Gives for instance "Tandrel v2.1_87" when the version is 2.1 and the build number 87.
 */
const version = () => {
  const { version, buildNumber } = device.profile();
  return `Tandrel v${version}_${buildNumber}`;
};

/** When it was printed, by whom, and with which build. */
export function buildPrintUser(name: string, width: number, emulate: boolean): Bytes[] {
  const lines = [formatPrintDate(new Date()), `${texts.word_user}: ${name}`, version()];
  const draw = (line: string) => (emulate ? drawCenteredLine(line, width) : drawText(line));
  // Without emulation the printer itself centres, and it keeps that mode until told otherwise, so
  // the last entry sets it back to the left.
  return [
    emulate ? ALIGN.LEFT : ALIGN.CENTER,
    ...lines.flatMap(line => [draw(line), LINE_FEED]),
    ...(emulate ? [] : [ALIGN.LEFT]),
  ];
}

export async function buildPrintTest(size: PrinterSize): Promise<Bytes[]> {
  return [
    ...opening,
    ...headline(version(), size, await printPreferences.emulateCenter()),
    LINE_FEED,
    TEXT_SIZE.NORMAL,
    ALIGN.LEFT,
    drawLine(size),
    ...closing(7),
  ];
}

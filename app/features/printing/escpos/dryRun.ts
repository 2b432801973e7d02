/*
 * Reads a printer document back as text and logs it line by line in development or simulator
 * builds. It goes buffer by buffer and not byte by byte, so a command is recognised only at the
 * start of a buffer of its own.
 */
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { fromUtf8 } from './bytes';

const ALIGNMENTS = ['LEFT', 'CENTER', 'RIGHT'];
const SIZES: Record<number, string> = {
  0: 'NORMAL',
  16: 'DOUBLE_WIDTH',
  32: 'DOUBLE_HEIGHT',
  48: 'DOUBLE_WIDTH_HEIGHT',
};
const CUTS = ['FULL', 'PARTIAL'];

/** A document as lines that people can read. */
export function bufferToString(document: readonly Uint8Array[]): string[] {
  const lines: string[] = [];
  let text = '';
  let bold = false;
  let size = 'NORMAL';
  // `lines.push` with no value gives a bare name in brackets, otherwise name and value.
  const label = (name: string, value?: unknown) =>
    lines.push(value === undefined ? `[${name}]` : `[${name}: ${value}]`);
  // The line is marked with the size and weight in force when it ends.
  const endLine = () => {
    lines.push((size === 'NORMAL' ? '' : `[${size}]`) + (bold ? `**${text}**` : text));
    text = '';
  };

  // Values outside the known ones add no label and leave bold and size as they were.
  const obey = (command: number, value: number) => {
    if (command === 64) label('INIT');
    else if (command === 97 && ALIGNMENTS[value]) label('ALIGN', ALIGNMENTS[value]);
    else if (command === 69 && value <= 1) label('BOLD', (bold = value === 1) ? 'ON' : 'OFF');
    else if (command === 33 && SIZES[value]) label('TEXT_SIZE', (size = SIZES[value]));
    else if (command === 51) label('LINE_SPACING', value);
    else if (command === 74) label('FEED_PAPER', value);
    else if (command === 45 && value <= 1) label('UNDERLINE', value ? 'ON' : 'OFF');
    else if (command === 112) label('OPEN_DRAWER');
  };

  // A feed after text ends that line; a feed with none waiting adds an empty one. Buffers starting
  // with 28 are left out.
  for (const buffer of document) {
    const [first, second, third] = buffer;
    if (buffer.length >= 2 && first === 27) obey(second, third);
    else if (buffer.length >= 3 && first === 29 && second === 86) {
      if (CUTS[third]) label('CUT', CUTS[third]);
    } else if (buffer.length === 1 && first === 10) {
      if (text) endLine();
      else lines.push('');
    } else if (first !== 28) text += fromUtf8(buffer);
  }
  if (text) endLine();
  return lines;
}

/**
 * Matches 12 to 19 digits, with single blanks or hyphens allowed between them.
 */
const CARD_LIKE = /\d(?:[ -]?\d){11,18}/g;

/** Receipts name people, tax numbers and cards, so no release writes them to the log. */
export async function printDryRun(document: readonly Uint8Array[]) {
  if (!__DEV__ && process.env.EXPO_PUBLIC_SIMULATOR !== '1') return;
  opsLog(LogAction.PRINTER, 'dry_run_print_output');
  bufferToString(document).forEach((line, at) => {
    // A digit is masked if at least four more follow in the match: 1234 5678 9012 3456 becomes
    // **** **** **** 3456.
    const masked = line.replace(CARD_LIKE, digits => digits.replace(/\d(?=(?:[ -]?\d){4})/g, '*'));
    opsLog(LogAction.PRINTER, 'log', { message: `${String(at + 1).padStart(3)}: ${masked}` });
  });
  opsLog(LogAction.PRINTER, 'end_dry_run');
}

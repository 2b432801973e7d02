/*
 * Runs a print and turns its outcome into something to show: null when it resolves, a text when it
 * fails. The failure is logged first, then explainFailure picks the text from the obstacle, the
 * paper state and the kind of printer, in that order of tests.
 */
import { error } from '@/foundation/logs/errors';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { printer as printerTexts } from '@/foundation/texts/printers/printer';
import { printerSettings } from '@/foundation/texts/printers/printerSettings';
import { PrinterType } from '@/models/devices/Printer';
import type { AnyPrinter } from '../printers';
import { PrintFailure } from './PrintFailure';
import { isOtherDevice } from './transmit';

const texts = textsOf(printerTexts, printerSettings);

/** A person at a printer needs that long to look at the paper. */
export const REST_MS = 5_000;

/** Prints, and answers why nothing came out; none when the paper is there. */
export async function explainTry(printer: AnyPrinter, print: () => Promise<unknown>): Promise<string | null> {
  // Whatever print resolves with is dropped, so even a resolved false counts as success; only a
  // rejection or a throw leads to a text.
  try {
    await print();
    return null;
  } catch (failure) {
    error('PrinterManager/explainTry', failure);
    return explainFailure(printer, failure);
  }
}

/** What to look at, for whoever stands at the printer. */
function explainFailure(printer: AnyPrinter, failure: unknown): string {
  const { paper = 'none', obstacle = null } = failure instanceof PrintFailure ? failure : {};
  // Only a network printer has an address to show. A reference of blanks trims to an empty string,
  // which is falsy, so the last choice falls to the silent text.
  const address = printer.type === PrinterType.NETWORK && 'reference' in printer ? printer.reference?.trim() : null;
  const choose = () => {
    // A known obstacle outranks the paper state: 'unplugged' together with 'unsure' tells to plug
    // the printer in.
    if (obstacle === 'access') return texts.printer_failed_access;
    if (obstacle === 'unplugged') return texts.printer_failed_unplugged;
    if (obstacle === 'unable') return texts.printer_failed_unable;
    if (obstacle === 'browser') return texts.printer_failed_browser;
    if (paper === 'held') return `${texts.printer_trouble_held} ${texts.printer_trouble_held_text}`;
    if (isOtherDevice(printer)) return texts.printer_failed_device;
    if (paper === 'unsure') return `${texts.printer_trouble_unsure} ${texts.printer_trouble_unsure_text}`;
    return address ? texts.printer_failed_address : texts.printer_failed_silent;
  };
  return fillText(choose(), { name: printer.name || texts.printer_trouble_printer, address: address ?? '' });
}

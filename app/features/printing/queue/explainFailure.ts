/*
 * Turns a failed print into one sentence for the person at the printer. It reads the obstacle and
 * the paper state from a PrintFailure, picks the text by the first condition that fits, and fills
 * in the printer's name and address.
 */
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { printer as printerTexts } from '@/foundation/texts/printer';
import { printerSettings } from '@/foundation/texts/printerSettings';
import { PrinterType } from '@/models/devices/Printer';
import type { AnyPrinter } from '../printers';
import { PrintFailure } from './PrintFailure';
import { isOtherDevice } from './transmit';

const texts = textsOf(printerTexts, printerSettings);

/** Why nothing came out, and what to look at, for whoever stands at the printer. */
export function explainFailure(printer: AnyPrinter, failure: unknown): string {
  // Any other error has neither field, so it reads as nothing printed and no known obstacle.
  const { paper = 'none', obstacle = null } = failure instanceof PrintFailure ? failure : {};
  const address = printer.type === PrinterType.NETWORK && 'reference' in printer ? printer.reference?.trim() : null;
  // The order decides: an unsure print on a payment device gets the device text, because
  // isOtherDevice is asked before 'unsure'.
  const choose = () => {
    if (obstacle === 'access') return texts.printer_failed_access;
    if (obstacle === 'unplugged') return texts.printer_failed_unplugged;
    if (obstacle === 'unable') return texts.printer_failed_unable;
    if (paper === 'held') return `${texts.printer_trouble_held} ${texts.printer_trouble_held_text}`;
    if (isOtherDevice(printer)) return texts.printer_failed_device;
    if (paper === 'unsure') return `${texts.printer_trouble_unsure} ${texts.printer_trouble_unsure_text}`;
    return address ? texts.printer_failed_address : texts.printer_failed_silent;
  };
  return fillText(choose(), { name: printer.name || texts.printer_trouble_printer, address: address ?? '' });
}

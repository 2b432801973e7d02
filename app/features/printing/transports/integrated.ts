/*
 * Finds out whether the device has a printer built in, selects it when no other has been chosen,
 * and prints on it. Detection, record and printing are separate steps: the type decides if there
 * is a printer at all, the record makes it selectable like others, and the document is handed over
 * in the form the hardware module takes.
 */
import { error } from '@/foundation/logs/errors';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { Printer, PrinterType } from '@/models/devices/Printer';
import { device } from '@/platform/device';
import { hardware } from '@/platform/hardware';
import { printerHardware } from '@/platform/printer';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { type Bytes, join, toBase64 } from '../escpos/bytes';
import { convertEscPosToJson } from '../escpos/rows';
import { leaveOpen, PrintFailure } from '../queue/PrintFailure';
import { selectFirst } from '../selectedPrinter';

/** Stands for the printer inside the device wherever printers are chosen. */
export const INTEGRATED_PRINTER_ID = 9999999999;

/**
 * Compared with the whole device name, so a longer name that merely contains one of these does not
 * match.
 */
const HANDHELDS = ['Q2', 'Q3', 'Q5'];

const nameOfDevice = async () => (await hardware.details()).deviceName ?? device.profile().model;

/**
 * Null means no built-in printer. The name is looked up last, and only for devices that are no
 * tablets, since it needs an asynchronous call.
 */
export async function getIntegratedPrinterType() {
  const { platform, tablet } = device.profile();
  if (platform !== 'android') return null;
  const application = ApplicationManager.getInstance();
  if (application.isSunmiDevice()) return 'sunmi';
  if (application.isZentrovaDevice()) return 'zentrova';
  return !tablet && HANDHELDS.includes(await nameOfDevice()) ? 'iposq' : null;
}

export async function getIntegratedPrinterDevice(): Promise<Printer | null> {
  if (!(await getIntegratedPrinterType())) return null;
  const printer = new Printer().deserialize({
    id: INTEGRATED_PRINTER_ID,
    type: PrinterType.INTEGRATED,
    name: await nameOfDevice(),
  });
  printer.setPrinterDefaults();
  return printer;
}

/** A device with a printer of its own prints on it until somebody chooses another. */
export async function initializeIntegratedPrinter() {
  try {
    // The function itself is passed, leaving it to selectFirst when to look for the printer. A
    // failure is only logged, so it does not stop the caller.
    await selectFirst(getIntegratedPrinterDevice);
  } catch (failure) {
    error('PrinterManager/initializeIntegratedPrinter', failure);
  }
}

export async function printIntegrated(_printer: Printer, buffers: readonly Bytes[]) {
  opsLog(LogAction.PRINTER, 'printintegrated', buffers.length);
  try {
    const module = printerHardware.printerModule();
    if (!module) throw new PrintFailure('This device has no printer of its own', 'none', 'unable');
    const document = join(buffers);
    const isSunmi = ApplicationManager.getInstance().isSunmiDevice();
    // Sunmi devices get the raw commands as base64, all others the same document turned into JSON
    // rows.
    await module.print(isSunmi ? toBase64(document) : JSON.stringify(convertEscPosToJson(document))).catch(leaveOpen);
  } catch (failure) {
    error('printIntegrated', failure);
    throw failure;
  }
}

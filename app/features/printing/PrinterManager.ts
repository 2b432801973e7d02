/*
 * Gathers the printing functions of many modules on one shared object and runs their common life
 * cycle. `initialize` subscribes to the user events, resumes the outbox and starts the service of
 * a built-in printer; once a user is loaded, a chain of steps sets up the printer and then catches
 * up with waiting work. `release` undoes the subscriptions, rests outbox and kitchen, and lets go
 * of the hardware. The long list of fields only passes module functions on, without logic of its
 * own.
 */
import { EventManager, EventType, type Subscriber } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { bluetoothHardware } from '@/platform/bluetooth';
import { printerHardware } from '@/platform/printer';
import * as discovery from './discovery';
import { PrinterCommand } from './escpos/commands';
import * as text from './escpos/text';
import { ticketsHere } from './kitchen/kitchenOrder';
import {
  catchUpWithKitchen,
  joinKitchen,
  printKitchenCopies,
  printOrderItemsFromTags,
  restKitchen,
  toldHere,
} from './kitchen/printOrderItemsFromTags';
import { handedOver } from './others/HandedOver';
import * as printing from './print';
import * as printers from './printers';
import * as entries from './queue/entries';
import { outbox } from './queue/Outbox';
import * as testPages from './testPages';
import { printBluetooth } from './transports/bluetooth';
import * as integrated from './transports/integrated';
import { printNetwork } from './transports/network';
import * as remote from './transports/remote';
import * as usb from './transports/usb';

/** The bundler leaves out what this condition excludes, in this form only. */
const simulator = () => {
  // The module is required inside the condition, so it is loaded only when the variable is '1'.
  // Otherwise callers get null and skip their step with `?.`.
  if (process.env.EXPO_PUBLIC_SIMULATOR === '1') return require('./simulator') as typeof import('./simulator');
  return null;
};

/** Everything that this device prints. A table of contents: each operation stands in the module named before it. */
export class PrinterManager {
  private static instance: PrinterManager | null = null;
  /**
   * Made at the first call and kept from then on, so that subscriptions are held in one place.
   */
  static getInstance() {
    return (PrinterManager.instance ??= new PrinterManager());
  }

  /**
   * Filled by `initialize` and emptied by `release`. As `initialize` replaces the list, `release`
   * has to come before it is called again, or the earlier subscriptions can no longer be ended.
   */
  private subscriptions: Pick<Subscriber, 'unsubscribe'>[] = [];

  /**
   * Subscribes before anything else, so that a user event during the start is not missed. The
   * returned promise covers only the built-in printer; the check of capabilities runs on its own.
   */
  initialize = () => {
    opsLog(LogAction.PRINTER, 'printermanager_initialized');
    const events = EventManager.getInstance();
    this.subscriptions = [
      events.subscribeEvent(EventType.USER_LOAD_SOFT, this.handleOnEventUserLoadSoft),
      events.subscribeEvent(EventType.USER_LOGIN, this.hasPrinterCapabilities),
    ];
    simulator()?.showPrinters();
    outbox.resume();
    this.hasPrinterCapabilities();
    return this.startIntegratedPrinter();
  };

  /**
   * Failures are logged and not passed on, so a device without a working printer service still
   * starts. Without a type or a native module there is nothing to start, and it ends early.
   */
  private async startIntegratedPrinter() {
    try {
      const type = await integrated.getIntegratedPrinterType();
      const module = printerHardware.printerModule();
      if (!type || !module) return opsLog(LogAction.PRINTER, 'no_integrated_printer_found');
      opsLog(LogAction.PRINTER, 'integrated_printer_type', type);
      // Has its own catch, so that a failing service is logged under another tag than a failing
      // look for the type.
      await module.initializeService(type).catch(failure => error('PrinterManager/initializeService', failure));
    } catch (failure) {
      error('PrinterManager/getIntegratedPrinterType', failure);
    }
  }

  /** The person's settings are here, and with them the printer she chose; else the device's own takes its place. */
  private handleOnEventUserLoadSoft = async () => {
    // The steps wait for each other in this order: the printer has to be settled before
    // capabilities are worked out, and both before handed-over and kitchen work is taken up. A
    // failure in the simulator step is logged and the chain goes on; a rejection in another step
    // ends it.
    await integrated.initializeIntegratedPrinter();
    await simulator()
      ?.selectFirstPrinter()
      .catch(failure => error('PrinterManager/selectFirstPrinter', failure));
    await this.hasPrinterCapabilities();
    await handedOver.follow();
    await catchUpWithKitchen();
  };

  /**
   * `splice(0)` empties the list while handing over its former content, so a second call finds
   * nothing left to unsubscribe.
   */
  release = () => {
    for (const subscription of this.subscriptions.splice(0)) subscription.unsubscribe();
    outbox.rest();
    restKitchen();
    return this.releaseSession();
  };

  /** Lets go of radio and printer, so that another application can use them. */
  releaseSession = async () => {
    // Scanning is stopped before the Bluetooth client behind it is destroyed.
    discovery.stopDeviceScan();
    // With allSettled, a rejection in one does not keep the others from being waited for, nor does
    // it reach the caller. A missing module yields undefined and counts as done; the printer
    // service is released only where a type was found.
    await Promise.allSettled([
      bluetoothHardware.classicBluetooth()?.cancelDiscovery(),
      bluetoothHardware.bleClient()?.destroy(),
      integrated.getIntegratedPrinterType().then(type => type && printerHardware.printerModule()?.releaseService()),
    ]);
  };

  // The printer of this device -----------------------------------------------------------------------------------------

  getBluetoothDevice = printers.getBluetoothDevice;
  hasBluetoothDevice = printers.hasBluetoothDevice;
  hasPrinterCapabilities = printers.hasPrinterCapabilities;
  canPrintAutomatic = printers.canPrintAutomatic;
  needPrintDialog = printers.needPrintDialog;
  needPrintCopy = printers.needPrintCopy;
  needPrintCardReceipts = printers.needPrintCardReceipts;
  getIntegratedPrinterType = integrated.getIntegratedPrinterType;
  getIntegratedPrinterDevice = integrated.getIntegratedPrinterDevice;
  initializeIntegratedPrinter = integrated.initializeIntegratedPrinter;

  // Printers near by ---------------------------------------------------------------------------------------------------

  waitUntilStatePoweredOn = discovery.waitUntilStatePoweredOn;
  startDeviceScan = discovery.startDeviceScan;
  startDeviceScanClassic = discovery.startDeviceScanClassic;
  pairDevice = discovery.pairDevice;

  // Documents on their way ---------------------------------------------------------------------------------------------

  print = printing.print;
  printFromPayload = printing.printFromPayload;
  openDrawer = printing.openDrawer;
  getDrawerDevice = printing.getDrawerDevice;
  printTest = testPages.printTest;
  printTestReceiptImage = testPages.printTestReceiptImage;

  // The ways to a printer; `print` chooses among them ------------------------------------------------------------------

  printBluetooth = printBluetooth;
  printSerialUsb = usb.printSerialUsb;
  printHostUsb = usb.printHostUsb;
  printNetwork = printNetwork;
  printIntegrated = integrated.printIntegrated;
  printRemote = remote.printRemote;
  printWithRemoteDevice = remote.printWithRemoteDevice;

  // What documents are made of; the documents themselves are loaded when they are printed --------------------------------

  readonly PrinterCommand = PrinterCommand;
  readonly drawText = text.drawText;
  readonly drawLine = text.drawLine;
  readonly drawLineWithPrefix = text.drawLineWithPrefix;
  readonly drawCenteredLine = text.drawCenteredLine;
  readonly centerText = text.centerText;
  readonly drawColumnText = text.drawColumnText;
  readonly drawTextExtended = text.drawTextExtended;

  // Orders and their payments ------------------------------------------------------------------------------------------

  ensureOrderReadyForPrint = entries.ensureOrderReadyForPrint;
  fetchSaleDocuments = entries.fetchSaleDocuments;
  printOrder = entries.printOrder;
  /**
   * This and the next four come from the kitchen modules, not from the queue entries around them.
   * Catching up and resting are left out, as the manager does both itself.
   */
  printOrderItemsFromTags = printOrderItemsFromTags;
  printKitchenCopies = printKitchenCopies;
  ticketsHere = ticketsHere;
  toldHere = toldHere;
  joinKitchen = joinKitchen;
  printOrderTransaction = entries.printOrderTransaction;
  printLiteTicket = entries.printLiteTicket;
  printLiteSlip = entries.printLiteSlip;
  printLiteTransactionReceipt = entries.printLiteTransactionReceipt;
  printOrderRefund = entries.printOrderRefund;
  printOrderRefundTransaction = entries.printOrderRefundTransaction;

  // Cards and codes to take along --------------------------------------------------------------------------------------

  printPlatformCards = entries.printPlatformCards;
  printLoyaltyCardSlip = entries.printLoyaltyCardSlip;
  printWebPresenceQr = entries.printWebPresenceQr;

  // Reports and bills --------------------------------------------------------------------------------------------------

  printTenderReports = entries.printTenderReports;
  printBatchTray = entries.printBatchTray;
  printCashReconciliation = entries.printCashReconciliation;
  printProfessionalSummary = entries.printProfessionalSummary;
  printInvoice = entries.printInvoice;
  printQuotation = entries.printQuotation;
}

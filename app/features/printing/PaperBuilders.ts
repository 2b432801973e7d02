/*
 * Gathers the pieces that printed documents are built from, from single lines of text up to whole
 * receipts, kitchen tickets and reports, as fields of one object. Creating an instance only copies
 * references from the imported modules; it builds and prints nothing. Callers go through the
 * instance and need not know which module holds a builder, so a function can move to another
 * module as long as its field keeps its name and type. The headings group the fields by use, and
 * one module may serve several of them.
 */
import * as billed from './documents/billed';
import * as cardReceipt from './documents/cardReceipt';
import * as cards from './documents/cards';
import * as footer from './documents/footer';
import * as header from './documents/header';
import * as kitchenTicket from './documents/kitchenTicket';
import * as orderLines from './documents/orderLines';
import * as payments from './documents/payments';
import * as receipt from './documents/receipt';
import * as receiptQr from './documents/receiptQr';
import * as refund from './documents/refund';
import * as taskLines from './documents/taskLines';
import * as tenderReport from './documents/tenderReport';
import { PrinterCommand } from './escpos/commands';
import * as dryRun from './escpos/dryRun';
import * as paperText from './escpos/paperText';
import * as qr from './escpos/qr';
import * as raster from './escpos/raster';
import * as receiptImage from './escpos/receiptImage';
import * as rows from './escpos/rows';
import * as text from './escpos/text';
import * as comparison from './kitchen/comparison';
import * as details from './kitchen/details';
import { resolveOrderTableSession } from './kitchen/printOrderItemsFromTags';
import { printPreferences } from './preferences';

/** Everything that documents are made of, by name. */
export class PaperBuilders {
  /**
   * The bare name on the right is the import, not the field being set: a field would need `this.`
   * in front.
   */
  readonly PrinterCommand = PrinterCommand;

  // Letters, columns and pictures --------------------------------------------------------------------------------------

  readonly getEmulateCenterAlignmentPreference = printPreferences.emulateCenter;
  /**
   * The reference is taken once, when the instance is created. Replacing a module's export later
   * does not reach instances that already exist.
   */
  readonly printerDotWidth = raster.printerDotWidth;
  readonly replaceEuroSymbolForPrint = paperText.replaceEuroSymbolForPrint;
  readonly drawText = text.drawText;
  readonly drawLine = text.drawLine;
  readonly drawLineWithPrefix = text.drawLineWithPrefix;
  readonly drawCenteredLine = text.drawCenteredLine;
  readonly centerText = text.centerText;
  readonly drawColumnText = text.drawColumnText;
  readonly drawTextExtended = text.drawTextExtended;
  readonly drawBatchThreeColumnLine = text.drawBatchThreeColumnLine;
  /**
   * A separate export beside drawBatchThreeColumnLine. Both stay available under their own names,
   * so a caller chooses its variant by the field it calls.
   */
  readonly drawBatchThreeColumnLine2 = text.drawBatchThreeColumnLine2;
  readonly resolveDoubleSize = text.resolveDoubleSize;
  readonly effectiveCharWidthForResolveDoubleSize = text.effectiveCharWidthForResolveDoubleSize;
  readonly buildQrCodeBuffer = qr.buildQrCodeBuffer;
  readonly fiscalQrModuleDots = qr.fiscalQrModuleDots;
  readonly buildQrCodeAsRasterBuffer = qr.buildQrCodeAsRasterBuffer;
  readonly buildQrCodeImageBase64 = qr.buildQrCodeImageBase64;
  /**
   * Pictures draw on two modules: this one and the download come from receiptImage, the centring
   * helpers below from raster.
   */
  readonly buildImageAsRasterBuffer = receiptImage.buildImageAsRasterBuffer;
  readonly rasterBufferForCentering = raster.rasterBufferForCentering;
  readonly centerGsV0Raster = raster.centerGsV0Raster;
  readonly ensureReceiptImageDownloaded = receiptImage.ensureReceiptImageDownloaded;
  readonly buildReceiptImageHeader = receiptImage.buildReceiptImageHeader;
  readonly bufferToString = dryRun.bufferToString;
  readonly printDryRun = dryRun.printDryRun;
  readonly convertEscPosToJson = rows.convertEscPosToJson;

  // Receipts -----------------------------------------------------------------------------------------------------------

  readonly buildPrintTest = footer.buildPrintTest;
  /**
   * Comes from footer together with the test print, although both are listed among the receipts.
   */
  readonly buildPrintUser = footer.buildPrintUser;
  readonly buildPrintOrder = receipt.buildPrintOrder;
  readonly buildHeaderInformation = header.buildHeaderInformation;
  readonly buildCustomerInformation = header.buildCustomerInformation;
  readonly buildSubscriptionInformation = header.buildSubscriptionInformation;
  /**
   * orderLines serves receipts here and kitchen tickets through buildOrderDetailsKitchen, so check
   * both kinds of paper after a change to that module.
   */
  readonly buildOrderDetails = orderLines.buildOrderDetails;
  readonly orderHasDividerBelowTotal = payments.orderHasDividerBelowTotal;
  readonly buildPaymentMethodTransactionDetail = payments.buildPaymentMethodTransactionDetail;
  readonly buildOrderCardProcessingSections = payments.buildOrderCardProcessingSections;
  readonly buildCardProcessingFieldBuffers = payments.buildCardProcessingFieldBuffers;
  readonly buildTipSuggestions = receipt.buildTipSuggestions;
  readonly buildRaffleTicketBuffers = receipt.buildRaffleTicketBuffers;
  /**
   * Has a module of its own in documents, apart from the general QR builders above, which come
   * from escpos.
   */
  readonly buildReceiptQr = receiptQr.buildReceiptQr;

  // Kitchen tickets ----------------------------------------------------------------------------------------------------

  readonly buildPrintOrderKitchen = kitchenTicket.buildPrintOrderKitchen;
  readonly buildOrderDetailsKitchen = orderLines.buildOrderDetailsKitchen;
  readonly buildPrintOrderTasks = kitchenTicket.buildPrintOrderTasks;
  readonly buildOrderTaskDetails = taskLines.buildOrderTaskDetails;
  readonly buildTaskModifiersFromComparison = taskLines.buildTaskModifiersFromComparison;
  /**
   * The comparison helpers are offered beside the ticket builders, so that a caller can ask for a
   * comparison without building a ticket.
   */
  readonly hasModifierChangesFromComparison = comparison.hasModifierChangesFromComparison;
  readonly buildCategorizedItemsFromOrder = comparison.buildCategorizedItemsFromOrder;
  readonly compareModifiers = comparison.compareModifiers;
  readonly deduplicateRemovedDetails = details.deduplicateRemovedDetails;
  readonly getItemIdKeyFromDetail = details.getItemIdKeyFromDetail;
  readonly getNotesForDetailFromOrder = details.getNotesForDetailFromOrder;
  /**
   * Imported by name from a module named after something else, so look in printOrderItemsFromTags
   * for it. The import and the field may share their name, as with PrinterCommand.
   */
  readonly resolveOrderTableSession = resolveOrderTableSession;
  readonly buildTableSessionHeader = kitchenTicket.buildTableSessionHeader;

  // Everything else ----------------------------------------------------------------------------------------------------

  readonly buildTransactionReceipt = cardReceipt.buildTransactionReceipt;
  readonly buildPrintTransaction = cardReceipt.buildPrintTransaction;
  /**
   * Carries a refund in its name but lives in cardReceipt; the other refund fields, just below,
   * come from refund.
   */
  readonly buildOrderRefundTransactionTenders = cardReceipt.buildOrderRefundTransactionTenders;
  readonly buildPrintOrderRefund = refund.buildPrintOrderRefund;
  readonly orderRefundStatusText = refund.orderRefundStatusText;
  readonly buildPrintTenderReports = tenderReport.buildPrintTenderReports;
  readonly buildPrintTenderReportSection = tenderReport.buildPrintTenderReportSection;
  readonly buildPrintWebPresenceQr = cards.buildPrintWebPresenceQr;
  readonly buildPrintOrderPlatformCards = cards.buildPrintOrderPlatformCards;
  readonly buildPrintPlatformCards = cards.buildPrintPlatformCards;
  /**
   * Invoices and quotations share the module billed, so a change to what they have in common there
   * shows on both papers.
   */
  readonly buildPrintInvoice = billed.buildPrintInvoice;
  readonly buildPrintQuotation = billed.buildPrintQuotation;
}

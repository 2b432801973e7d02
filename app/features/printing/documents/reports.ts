/*
 * Builds three printed reports: a settled card batch, a cash drawer count and a professional's
 * earnings over a period. Each builder hands `frameDocument` a callback that returns the body as a
 * flat list of byte buffers, and the framed document comes back as a promise. The figures are laid
 * out as they arrive, apart from the product on each counted coin row and the sums fetched from
 * `totalsByDay` and `totalsOf`. No state is kept between calls, but the professional summary reads
 * the session's currency when its callback runs.
 */
import { formatPrintDate, getFormattedDate } from '@/foundation/format/dateFields';
import { timeDifferenceMinutes } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import { formatOrderDisplayLabel } from '@/foundation/format/names';
import { batch } from '@/foundation/texts/batches/batch';
import { textsOf } from '@/foundation/texts/Localization';
import { printer } from '@/foundation/texts/printers/printer';
import { transaction } from '@/foundation/texts/transactions/transaction';
import type { User } from '@/models/accounts/User';
import { toAmount } from '@/models/amounts';
import type { PrinterSize } from '@/models/devices/Printer';
import type { BatchTransaction } from '@/models/payments/BatchTransaction';
import type { CashReconciliation } from '@/models/payments/CashReconciliation';
import type { Transaction } from '@/models/payments/Transaction';
import { type TransactionTransfer, TransferType } from '@/models/payments/TransactionTransfer';
import { totalsByDay, totalsOf } from '@/models/payments/transferTotals';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { Bytes } from '../escpos/bytes';
import { PrinterCommand } from '../escpos/commands';
import { drawBatchThreeColumnLine } from '../escpos/text';
import { bold, columnLine, factLine, rule, titleOf } from './blocks';
import { frameDocument } from './frame';
import { dateTime } from './tenderReport';

/**
 * Labels are looked up on this object while a document is being built; none is copied into a
 * constant at load.
 */
const texts = textsOf(batch, printer, transaction);

/**
 * The same buffer object is put into a document many times, so it must not be written to in place.
 */
const { LINE_FEED } = PrinterCommand;

/** Six days and the last one up to its end. */
const WEEK_MINUTES = 6 * 24 * 60;

/** The card payments between two settlements, with each of them when they are given. */
export const buildPrintBatch = (
  batch: BatchTransaction,
  cashDiscount: number | null | undefined,
  deposit: number | null | undefined,
  transactions: readonly Transaction[] | null | undefined,
  width: PrinterSize,
): Promise<Bytes[]> =>
  frameDocument(width, emulate => {
    // `toAmount` comes first because callers pass values of unknown type, and every amount of this
    // report is shown in the batch's own currency.
    const money = (amount: unknown) => formatAmount(batch.currency, toAmount(amount));
    const line = (label: string, value: string) => columnLine(label, value, width);
    // The drawn row has no line end, so the feed belongs to it. A missing count leaves its column
    // blank, while a count of 0 is printed as 0; the column heading goes through here too, with a
    // text as its count.
    const three = (label: string, count: unknown, amount: string) => [
      drawBatchThreeColumnLine(label, String(count ?? ''), amount, width),
      LINE_FEED,
    ];
    // Only null or undefined falls back to the id: without a sequence number a batch with id 812
    // prints #812, but a sequence number of 0 would print #0.
    const number = batch.sequenceNumber ?? batch.id;
    // Optional parts bring their own rows or an empty list, so nothing blank is printed for them.
    // An empty transaction list also drops its closing rule, otherwise two rules would follow each
    // other. Cash discount and deposit are tested against null and not for truth, so an amount of
    // 0 still gets its row.
    return [
      ...titleOf(texts.printer_batch, width, emulate),
      ...rule(width),
      ...line(texts.transaction_print_number, `#${number}`),
      ...(batch.openedAt ? line(texts.printer_opened, formatPrintDate(batch.openedAt)) : []),
      ...(batch.closedAt ? line(texts.printer_closed, formatPrintDate(batch.closedAt)) : []),
      ...rule(width),
      ...(transactions?.length
        ? [
            ...transactions.flatMap(payment =>
              line(`#${payment.id} ${payment.createdAt ? dateTime(payment.createdAt) : ''}`, money(payment.amount)),
            ),
            ...rule(width),
          ]
        : []),
      ...three(texts.word_transaction, texts.batch_print_count, texts.word_amount),
      ...three(texts.batch_chart_sales, batch.salesCount, money(batch.grossSalesAmount)),
      ...three(texts.batch_chart_voids, batch.voidCount, money(batch.voidAmount)),
      ...three(texts.batch_chart_refunds, batch.refundCount, money(batch.refundAmount)),
      ...rule(width),
      ...line(texts.batch_field_subtotal, money(batch.subtotalAmount)),
      ...line(texts.batch_field_tax, money(batch.taxAmount)),
      ...line(texts.batch_field_tip, money(batch.tipAmount)),
      ...(cashDiscount == null ? [] : line(texts.word_cash_discount, money(cashDiscount))),
      ...(deposit == null ? [] : line(texts.printer_deposit, money(deposit))),
      ...rule(width),
      ...bold(...line(texts.printer_batch_net, money(batch.netAmount))),
      LINE_FEED,
    ];
  });

/** What should be in the drawer, what is, and which coins and notes were counted. */
export const buildPrintCashReconciliation = (count: CashReconciliation, width: PrinterSize): Promise<Bytes[]> =>
  frameDocument(width, emulate => {
    // The count carries its own currency, which need not be that of the session.
    const money = (amount: unknown) => formatAmount(count.currency, toAmount(amount));
    // Fixes the paper width, so that a row below needs only its label and its value.
    const line = (label: string, value: string) => columnLine(label, value, width);
    // Expected total, counted total and difference are printed as stored in the count; they are
    // not worked out again from the rows. Only the coin rows are multiplied here: a value of 5
    // counted 3 times reads "3 x" the formatted 5, with 15 at the edge. Without counted details
    // those rows vanish and the counted total stays.
    return [
      ...titleOf(texts.printer_cash_count, width, emulate),
      ...rule(width),
      ...line(texts.word_date_from, formatPrintDate(count.reconciliationStartDate)),
      ...line(texts.word_date_to, formatPrintDate(count.reconciliationEndDate)),
      ...rule(width),
      ...line(texts.printer_cash_initial, money(count.cashierInitialAmount)),
      ...line(texts.printer_cash_sales, money(count.salesCashAmount)),
      ...line(texts.printer_cash_expenses, money(count.cashierExpenses)),
      ...line(texts.printer_cash_refunds, money(count.cashierRefunds)),
      ...bold(...line(texts.printer_cash_expected, money(count.cashierExpectedTotal))),
      ...rule(width),
      ...(count.cashierReviewedDetails ?? []).flatMap(({ value, quantity }) =>
        line(`${quantity} x ${money(value)}`, money(quantity * value)),
      ),
      ...bold(...line(texts.printer_cash_counted, money(count.cashierReviewedTotal))),
      ...rule(width),
      ...bold(...line(texts.printer_cash_difference, money(count.cashierDifference))),
      LINE_FEED,
    ];
  });

/** What a professional has earned beside her wage, or what was given to the house. */
export const buildPrintProfessionalSummary = (
  transfers: readonly TransactionTransfer[],
  dateFrom: Date,
  dateTo: Date,
  professional: User | null | undefined,
  width: PrinterSize,
): Promise<Bytes[]> =>
  frameDocument(width, emulate => {
    // Stands in for transfers that name no currency of their own.
    const own = ApplicationManager.getInstance().getCurrency();
    // The currency is a parameter here because one list of transfers may mix several.
    const money = (currency: TransactionTransfer['currency'], amount: unknown) =>
      formatAmount(currency ?? own, toAmount(amount));
    // Keyed by plain string, so that a type without an entry can be looked up as well.
    const labels: Record<string, string> = {
      [TransferType.TIP]: texts.word_tip,
      [TransferType.COMMISSION]: texts.printer_commission,
      [TransferType.SALE]: texts.transaction_sale,
    };
    // An unknown or missing type gives an empty string, which `filter(Boolean)` later removes
    // together with its blank.
    const nameOf = ({ type }: TransactionTransfer) => labels[type ?? ''] ?? '';
    // The limit is 6 * 24 * 60 = 8640 minutes. Monday 00:00 to Saturday 23:59 is 8639 minutes and
    // lists each transfer; up to Sunday 23:59 it is 10079 and prints one row for each entry of
    // `totalsByDay`. The closing totals come from the full list in both cases, each in its own
    // currency, and no amount is converted into another.
    return [
      ...titleOf(texts.printer_professional_summary, width, emulate),
      ...(professional ? columnLine(texts.word_employee, professional.getFullName(), width) : []),
      ...columnLine(texts.word_date_from, dateTime(dateFrom), width),
      ...columnLine(texts.word_date_to, dateTime(dateTo), width),
      ...rule(width),
      // A year of them would be metres of paper.
      ...(timeDifferenceMinutes(dateFrom, dateTo) >= WEEK_MINUTES
        ? totalsByDay(transfers).flatMap(({ date, currency, total }) =>
            columnLine(getFormattedDate(date), money(currency, total), width),
          )
        : transfers.flatMap(transfer =>
            factLine(
              [
                nameOf(transfer),
                formatOrderDisplayLabel({ orderId: transfer.orderId, sequence: transfer.orderSequence }),
                transfer.createdAt && dateTime(transfer.createdAt),
              ]
                .filter(Boolean)
                .join(' '),
              money(transfer.currency, transfer.amount),
              width,
            ),
          )),
      ...rule(width),
      ...totalsOf(transfers).flatMap(({ currency, tips, commissions, total }) => [
        ...(commissions ? columnLine(texts.word_tips, money(currency, tips), width) : []),
        ...(commissions ? columnLine(texts.printer_commission, money(currency, commissions), width) : []),
        ...bold(...columnLine(texts.word_total, money(currency, total), width)),
      ]),
      LINE_FEED,
    ];
  });

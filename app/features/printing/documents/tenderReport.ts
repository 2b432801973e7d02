/*
 * Prints a summary of takings for each kind of tender over one period, one section after another
 * in a single document. The section builder returns bare buffers and can be used without a frame;
 * the report builder repeats it for each section and has `frameDocument` wrap the result. Amounts
 * use the currency of the current session, read anew for each section. The date format defined
 * here also serves other reports.
 */
import { formatDateHour, getPrettyDateSmallDayMonth } from '@/foundation/format/dates';
import { formatAmount, formatAmountWithoutPrefix } from '@/foundation/format/money';
import { inShop } from '@/foundation/format/shopDays';
import { batch } from '@/foundation/texts/batches/batch';
import { textsOf } from '@/foundation/texts/Localization';
import { transaction } from '@/foundation/texts/transactions/transaction';
import type { PrinterSize } from '@/models/devices/Printer';
import type { Transaction } from '@/models/payments/Transaction';
import type { TransactionTenderSummary } from '@/models/payments/TransactionTenderSummary';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { Bytes } from '../escpos/bytes';
import { PrinterCommand } from '../escpos/commands';
import { toPaper } from '../escpos/paperText';
import { COUNT_WIDTH, drawBatchThreeColumnLine, drawColumnText } from '../escpos/text';
import { bold, centred, columnLine, headline, rule } from './blocks';
import { frameDocument } from './frame';

const texts = textsOf(batch, transaction);

/**
 * Alignment and size stay in force until the next such command, so a section sets both again after
 * its headline.
 */
const { ALIGN, LINE_FEED, TEXT_SIZE } = PrinterCommand;

/**
 * `transactions` may be missing or empty; the section then shows its totals without a list.
 */
export interface TenderReportSection {
  tenderType: string | null;
  tenderTypeLabel: string;
  summary: TransactionTenderSummary;
  transactions?: Transaction[] | null;
}

/**
 * Marks a value that is not known, as distinct from a known 0.
 */
const NOTHING = '--';
/**
 * The moment is passed through `inShop` before formatting, so the day and the hour are both taken
 * from the same converted date.
 */
export const dateTime = (moment: Date) => {
  const date = inShop(moment);
  return `${getPrettyDateSmallDayMonth(date)} ${formatDateHour(date)}`;
};

/**
 * `emulate` is handed on to the headline and the centred title only; the other rows do their own
 * layout from `width`.
 */
export function buildPrintTenderReportSection(
  label: string,
  summary: TransactionTenderSummary,
  dateFrom: Date,
  dateTo: Date,
  width: PrinterSize,
  emulate: boolean,
  transactions?: readonly Transaction[] | null,
): Bytes[] {
  // The summary is formatted without a currency of its own, so the session must have the right one
  // before this is called.
  const currency = ApplicationManager.getInstance().getCurrency();
  // Only null and undefined give the dashes; 0 is formatted like any other amount.
  const money = (amount: number | null | undefined) => (amount == null ? NOTHING : formatAmount(currency, amount));
  /** Its column is too narrow for the sign of some currencies. */
  const tips = (amount: number) =>
    toPaper(money(amount)).length > COUNT_WIDTH ? formatAmountWithoutPrefix(amount, currency) : money(amount);
  // Null or undefined in the middle prints dashes, but an empty string stays blank, which the row
  // for earlier earnings relies on.
  const three = (first: string, second: unknown, third: string) => [
    drawBatchThreeColumnLine(first, String(second ?? NOTHING), third, width),
    LINE_FEED,
  ];
  // The size returns to normal before the title, and the alignment to the left before the first
  // column row, since those rows are padded to the full width. Earlier earnings appear with their
  // sign turned, so 12.5 prints as minus 12.5, and 0 or none leaves the row out. `drawColumnText`
  // gives a row without a line end, hence the feed after the grand total.
  return [
    ...headline(label, width, emulate),
    TEXT_SIZE.NORMAL,
    LINE_FEED,
    ...centred(texts.transaction_tender_summary_title, width, emulate),
    LINE_FEED,
    ALIGN.LEFT,
    ...columnLine(texts.word_date_from, dateTime(dateFrom), width),
    ...columnLine(texts.word_date_to, dateTime(dateTo), width),
    ...rule(width),
    ...(transactions?.length
      ? [
          ...three(texts.transaction_print_number, texts.word_tips, texts.word_amount),
          ...transactions.flatMap(payment =>
            three(String(payment.id ?? NOTHING), tips(payment.getTipsAmount()), money(payment.amount)),
          ),
          ...rule(width),
        ]
      : []),
    ...three(texts.word_transaction, texts.batch_print_count, texts.word_amount),
    ...three(texts.batch_chart_sales, summary.salesCount, money(summary.getSalesTotal())),
    ...three(texts.batch_chart_voids, summary.voidCount, money(summary.voidTotal)),
    ...three(texts.batch_chart_refunds, summary.refundCount, money(summary.refundTotal)),
    ...(summary.earnedBefore ? three(texts.transaction_tender_earned_before, '', money(-summary.earnedBefore)) : []),
    ...rule(width),
    ...columnLine(texts.batch_field_subtotal, money(summary.subtotal), width),
    ...columnLine(texts.batch_field_tax, money(summary.tax), width),
    ...columnLine(texts.batch_field_tip, money(summary.tip), width),
    ...rule(width),
    ...bold(drawColumnText(texts.batch_field_grand_total, money(summary.grandTotal), width)),
    LINE_FEED,
  ];
}

/**
 * Every section gets the same two dates. The index is 0 for the first section, so the feed and
 * double rule appear only between sections, never before the first. With no sections the body is
 * one rule and a feed.
 */
export const buildPrintTenderReports = (
  dateFrom: Date,
  dateTo: Date,
  sections: readonly TenderReportSection[],
  width: PrinterSize,
): Promise<Bytes[]> =>
  frameDocument(
    width,
    emulate => [
      ...rule(width),
      ...sections.flatMap(({ tenderTypeLabel, summary, transactions }, at) => [
        ...(at ? [LINE_FEED, ...rule(width), ...rule(width)] : []),
        ...buildPrintTenderReportSection(tenderTypeLabel, summary, dateFrom, dateTo, width, emulate, transactions),
      ]),
      LINE_FEED,
    ],
    { feeds: 6 },
  );

import type { TenderReportSection } from '@/features/printing/documents/tenderReport';
import { getTransactionTenderAttributes } from '@/foundation/captions/paymentAttributes';
import { texts } from '@/foundation/texts/Localization';
import type { Transaction } from '@/models/payments/Transaction';
import { TransactionTenderType } from '@/models/payments/TransactionTender';
import type { TransactionTenderSummary } from '@/models/payments/TransactionTenderSummary';

const { ONLINE, PRESENT, CASH, BANK_TRANSFER, GIFT_CARD, CLIENT_CREDIT, CREDIT_NOTE, CUSTOM, EBT } =
  TransactionTenderType;

/** The ways of paying that a report knows, in its order. */
export const REPORTED_TENDERS = [
  ONLINE,
  PRESENT,
  CASH,
  BANK_TRANSFER,
  GIFT_CARD,
  CLIENT_CREDIT,
  CREDIT_NOTE,
  CUSTOM,
  EBT,
] as const;

export const tenderLabel = (type: TransactionTenderType) => getTransactionTenderAttributes(type).text || type;

type Tender = TransactionTenderType | null;

interface Report {
  /** None for all of them. */
  tenderType: Tender;
  summary: TransactionTenderSummary;
}

interface Sources {
  summaryOf: (tender: TransactionTenderType) => Promise<TransactionTenderSummary>;
  /** Every payment of that way; without it only totals are printed. */
  paymentsOf?: (tender: Tender) => Promise<Transaction[]>;
}

const hasActivity = ({ salesCount, voidCount, refundCount }: TransactionTenderSummary) =>
  salesCount + voidCount + refundCount > 0;

/** What is printed: the report on show, and after that of all payments one for each way in which something was paid. */
export async function tenderSections(
  { tenderType, summary }: Report,
  { summaryOf, paymentsOf }: Sources,
): Promise<TenderReportSection[]> {
  const section = async (type: Tender, sums: TransactionTenderSummary): Promise<TenderReportSection> => ({
    tenderType: type,
    tenderTypeLabel: type ? tenderLabel(type) : texts.word_all,
    summary: sums,
    transactions: await paymentsOf?.(type),
  });
  if (tenderType) return [await section(tenderType, summary)];
  if (!hasActivity(summary)) return [];
  const sections = [await section(null, summary)];
  const summaries = await Promise.all(REPORTED_TENDERS.map(summaryOf));
  for (const [place, sums] of summaries.entries())
    if (hasActivity(sums)) sections.push(await section(REPORTED_TENDERS[place], sums));
  return sections;
}

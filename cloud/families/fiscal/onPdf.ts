import { dgii } from '@/foundation/texts/dgii';
import { textsOf } from '@/foundation/texts/Localization';
import { tax } from '@/foundation/texts/tax';
import type { FiscalMark } from '../../papers/invoicePaper';
import type { PdfLine } from '../../pdf';
import type { Tools } from '../../rest/call';
import type { Row } from '../../rest/records';
import { ecfsOf, signed } from './dominican';
import { chainOf } from './spain';

const texts = textsOf(dgii, tax);

const BARE = { title: '', code: null, foot: '' };

const practice = (isPractice: boolean): PdfLine[] => (isPractice ? [{ text: texts.tax_practice, bold: true }] : []);

/** What the Spanish office wants to see above everything else, in its own words. */
export function spanishLines({ records }: Pick<Tools, 'records'>, orderId: number): PdfLine[] {
  const record = chainOf(records, { kind: 'order', id: orderId }).findLast(
    ({ sourceKind }) => sourceKind === 'order' || sourceKind === 'correction',
  );
  if (!record) return [];
  return [
    { text: 'QR tributario:' },
    { code: record.qrUrl },
    { text: 'VERI*FACTU' },
    { text: record.invoiceNumber, bold: true },
    ...practice(record.isPractice),
    {},
  ];
}

/** What an electronic Dominican receipt says of itself at its end. */
export function dominicanLines(
  tools: Pick<Tools, 'records' | 'vault'>,
  orderId: number,
  encf: string | null,
): PdfLine[] {
  const known = ecfsOf(tools.records, { kind: 'order', id: orderId }).find(one => one.encf === encf);
  if (!known) return encf ? [{ text: `${texts.tax_receipt_do_tax_sequence}: ${encf}` }] : [];
  const { typeName, securityCode, fechaFirma, consultaUrl, isPractice } = signed(tools, known);
  return [
    { text: `${typeName} · ${texts.dgii_encf}: ${encf}` },
    ...(consultaUrl ? [{ code: consultaUrl }] : []),
    { text: `${texts.dgii_security_code}: ${securityCode ?? ''}` },
    { text: `${texts.dgii_signature_date}: ${fechaFirma ?? ''}` },
    ...practice(isPractice),
  ];
}

/** The same for an invoice, which has a place of its own for it. */
export function markOfInvoice(tools: Pick<Tools, 'records' | 'vault'>, invoice: Row): FiscalMark | null {
  const document = { kind: 'invoice', id: invoice.id } as const;
  const record = chainOf(tools.records, document).findLast(
    ({ sourceKind }) => sourceKind === 'invoice' || sourceKind === 'correction',
  );
  const linesOf = (isPractice: boolean) => practice(isPractice).flatMap(({ text }) => text ?? []);
  if (record)
    return { title: 'QR tributario:', code: record.qrUrl, foot: 'VERI*FACTU', lines: linesOf(record.isPractice) };
  const encf: string | null = invoice.taxReceiptSequence ?? null;
  const known = ecfsOf(tools.records, document).find(one => one.encf === encf);
  if (!known) return encf ? { ...BARE, lines: [`${texts.tax_receipt_do_tax_sequence}: ${encf}`] } : null;
  const { typeName, securityCode, fechaFirma, consultaUrl, isPractice } = signed(tools, known);
  const lines = [
    ...[typeName, `${texts.dgii_encf}: ${encf}`],
    `${texts.dgii_security_code}: ${securityCode ?? ''}`,
    `${texts.dgii_signature_date}: ${fechaFirma ?? ''}`,
    ...linesOf(isPractice),
  ];
  return { ...BARE, code: consultaUrl, lines };
}

import { dgii } from '@/foundation/texts/dgii';
import { textsOf } from '@/foundation/texts/Localization';
import { liteTicket } from '@/foundation/texts/lites/liteTicket';
import { tax } from '@/foundation/texts/tax';
import type { FiscalMark } from '../../papers/invoicePaper';
import type { PdfLine } from '../../pdf';
import type { Tools } from '../../rest/call';
import type { OwnerPath, Records, Row } from '../../rest/records';
import { type FiscalDocument, registeredAs } from './document';
import { ecfsOf, signed } from './dominican';
import { chainOf } from './spain';

const texts = textsOf(dgii, liteTicket, tax);

const BARE = { title: '', code: null, foot: '' };

const practice = (isPractice: boolean): PdfLine[] => (isPractice ? [{ text: texts.tax_practice, bold: true }] : []);

/** What the Spanish office knows of a sale or an invoice by now. */
const latestOf = (records: Records, document: Pick<FiscalDocument, 'kind' | 'id'>) =>
  chainOf(records, document).findLast(({ sourceKind }) => sourceKind === document.kind || sourceKind === 'correction');

/** Whoever gets her receipt by a link has a right to the same as on paper. */
export function invoiceForCustomer(records: Records, owner: OwnerPath, orderId: number) {
  const record = latestOf(records, { kind: 'order', id: orderId });
  if (!record) return null;
  const { invoiceNumber, invoiceType, qrUrl, issuerTaxId } = record;
  const { taxId, legalName } = { taxId: issuerTaxId, ...registeredAs(records, owner) };
  return { invoiceNumber, invoiceType, qrUrl, taxId, legalName };
}

/** By which anybody can check an electronic Dominican receipt. */
const proofOf = ({ securityCode, fechaFirma }: Row) => [
  `${texts.dgii_security_code}: ${securityCode ?? ''}`,
  `${texts.dgii_signature_date}: ${fechaFirma ?? ''}`,
];

const onPaper = (encf: string) => `${texts.tax_receipt_do_tax_sequence}: ${encf}`;

/** What the Spanish office wants to see above everything else, in its own words. */
export function spanishLines({ records }: Pick<Tools, 'records'>, orderId: number): PdfLine[] {
  const record = latestOf(records, { kind: 'order', id: orderId });
  if (!record) return [];
  const title = record.invoiceType === 'F2' ? texts.lite_ticket_invoice : texts.lite_ticket_full_invoice;
  return [
    { text: 'QR tributario:' },
    { code: record.qrUrl },
    { text: 'VERI*FACTU' },
    { text: `${title} ${record.invoiceNumber}`, bold: true, size: 14 },
    // The goods were ordered on another day, perhaps.
    { text: record.day.replaceAll('-', '/') },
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
  if (!known) return encf ? [{ text: onPaper(encf) }] : [];
  const receipt = signed(tools, known);
  const { typeName, consultaUrl, isPractice } = receipt;
  return [
    { text: `${typeName} · ${texts.dgii_encf}: ${encf}` },
    ...(consultaUrl ? [{ code: consultaUrl }] : []),
    ...proofOf(receipt).map(text => ({ text })),
    ...practice(isPractice),
  ];
}

/** The same for an invoice, which has a place of its own for it. */
export function markOfInvoice(tools: Pick<Tools, 'records' | 'vault'>, invoice: Row): FiscalMark | null {
  const document = { kind: 'invoice', id: invoice.id } as const;
  const record = latestOf(tools.records, document);
  const linesOf = (isPractice: boolean) => (isPractice ? [texts.tax_practice] : []);
  if (record)
    return { title: 'QR tributario:', code: record.qrUrl, foot: 'VERI*FACTU', lines: linesOf(record.isPractice) };
  const encf: string | null = invoice.taxReceiptSequence ?? null;
  const known = ecfsOf(tools.records, document).find(one => one.encf === encf);
  if (!known) return encf ? { ...BARE, lines: [onPaper(encf)] } : null;
  const receipt = signed(tools, known);
  const { typeName, consultaUrl, isPractice } = receipt;
  const lines = [typeName, `${texts.dgii_encf}: ${encf}`, ...proofOf(receipt), ...linesOf(isPractice)];
  return { ...BARE, code: consultaUrl, lines };
}

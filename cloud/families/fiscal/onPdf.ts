import { dgii } from '@/foundation/texts/dgii';
import { textsOf } from '@/foundation/texts/Localization';
import { tax } from '@/foundation/texts/tax';
import type { PdfLine } from '../../pdf';
import type { Tools } from '../../rest/call';
import { ecfsOf, signed } from './dominican';
import { chainOf } from './spain';

const texts = textsOf(dgii, tax);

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

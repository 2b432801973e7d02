import { createHash } from 'node:crypto';
import { aheadOfUtc } from '@/foundation/format/clock';
import { roundToTwoDecimals as round } from '@/foundation/format/money';

// What the Spanish tax office asks of every link of a seller's chain, word for word.

/** As the office writes amounts: 123.45, but 241.4. */
const writeAmount = (amount: number) => String(round(amount) || 0);

const ZONE = 'Europe/Madrid';

/** `2024-01-01T19:20:30+01:00` */
export function momentInSpain(moment: Date): string {
  const ahead = aheadOfUtc(moment, ZONE);
  const there = new Date(moment.getTime() + ahead).toISOString().slice(0, 19);
  return `${there}+${String(ahead / 3_600_000).padStart(2, '0')}:00`;
}

/** `01-01-2024` */
export const dayInSpain = (moment: Date) => momentInSpain(moment).slice(0, 10).split('-').reverse().join('-');

const sha256 = (fields: Record<string, string>) =>
  createHash('sha256')
    .update(
      Object.entries(fields)
        .map(([name, value]) => `${name}=${value.trim()}`)
        .join('&'),
    )
    .digest('hex')
    .toUpperCase();

/** What a link of the chain is made of. */
export interface Link {
  issuerTaxId: string;
  invoiceNumber: string;
  /** As `dayInSpain` writes it. */
  day: string;
  previousHash: string | null;
  /** As `momentInSpain` writes it. */
  generatedAt: string;
}

export interface SaleLink extends Link {
  /** F1 names its buyer, F2 is a ticket; R1 and R5 give money back on them. */
  invoiceType: string;
  tax: number;
  total: number;
}

export const hashOfSale = (link: SaleLink) =>
  sha256({
    IDEmisorFactura: link.issuerTaxId,
    NumSerieFactura: link.invoiceNumber,
    FechaExpedicionFactura: link.day,
    TipoFactura: link.invoiceType,
    CuotaTotal: writeAmount(link.tax),
    ImporteTotal: writeAmount(link.total),
    Huella: link.previousHash ?? '',
    FechaHoraHusoGenRegistro: link.generatedAt,
  });

export const hashOfCancellation = (link: Link) =>
  sha256({
    IDEmisorFacturaAnulada: link.issuerTaxId,
    NumSerieFacturaAnulada: link.invoiceNumber,
    FechaExpedicionFacturaAnulada: link.day,
    Huella: link.previousHash ?? '',
    FechaHoraHusoGenRegistro: link.generatedAt,
  });

const OFFICE = 'https://www2.agenciatributaria.gob.es';
const TEST_OFFICE = 'https://prewww2.aeat.es';

/** Where anybody can verify a receipt. */
export const addressOfReceipt = (
  { issuerTaxId, invoiceNumber, day, total }: Pick<SaleLink, 'issuerTaxId' | 'invoiceNumber' | 'day' | 'total'>,
  isPractice: boolean,
) => {
  const about = `nif=${issuerTaxId}&numserie=${encodeURIComponent(invoiceNumber)}&fecha=${day}&importe=${writeAmount(total)}`;
  return `${isPractice ? TEST_OFFICE : OFFICE}/wlpl/TIKE-CONT/ValidarQR?${about}`;
};

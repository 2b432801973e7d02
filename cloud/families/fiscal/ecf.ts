import { SignedXml } from 'xml-crypto';
import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { sumOf } from '@/models/amounts';
import type { SigningKey } from './certificate';
import type { FiscalLine, Party } from './document';

// The electronic receipts of the Dominican Republic, as its tax office reads them.

/** All that a receipt says, settled when it gets its number. */
export interface Ecf {
  encf: string;
  /** `dd-mm-yyyy`, as all days here. */
  day: string;
  /** Of the range that its number comes from; what consumers get and what goes back has no last day. */
  fechaVencimiento: string | null;
  seller: Party & { address: string | null };
  buyer: Party | null;
  /** Until when it is to be paid, where it was sold on credit. */
  fechaLimitePago: string | null;
  total: number;
  tax: number;
  lines: FiscalLine[];
  /** The receipt that a credit note changes, and how. */
  ncfModificado: string | null;
  modificationCode: number | null;
}

/** The two digits of its kind: 31 for companies, 32 for consumers, 34 for what goes back. */
const kindOf = ({ encf }: Pick<Ecf, 'encf'>) => encf.slice(1, 3);

const ESCAPED: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' };
const toXml = (text: string) =>
  // Control characters cannot stand in a document at all.
  text.replace(/[\0-\x08\x0b\x0c\x0e-\x1f]/g, '').replace(/[&<>"]/g, one => ESCAPED[one]);

type Content = string | number | null | undefined | [string, Content][];
const element = ([name, content]: [string, Content]): string => {
  if (content === null || content === undefined || content === '') return '';
  return `<${name}>${Array.isArray(content) ? content.map(element).join('') : toXml(String(content))}</${name}>`;
};
const money = (amount: number) => amount.toFixed(2);
const shown = (amount: number) => (amount ? money(amount) : null);

/** The usual rate and the reduced one, in percent. */
const [RATE, REDUCED] = [18, 16];
/** Small taxes are rounded, so it is the nearer one. */
const isReduced = ({ amount, tax }: Pick<FiscalLine, 'amount' | 'tax'>) =>
  tax > 0 && (tax * 100) / amount < (RATE + REDUCED) / 2;

/** One thing in place of all that an amount is for: what its tax does not explain was exempt. */
export function linesFor(name: string, { total, tax }: Pick<Ecf, 'total' | 'tax'>): FiscalLine[] {
  const amount = round(total - tax);
  const restAt = (rate: number) => round(amount - (tax * 100) / rate);
  // Taxes are rounded line by line.
  const isWhole = !tax || [RATE, REDUCED].some(rate => Math.abs(restAt(rate)) <= 0.2);
  const exempt = isWhole ? 0 : restAt(RATE);
  return [{ amount: round(amount - exempt), tax }, ...(exempt ? [{ amount: exempt, tax: 0 }] : [])].map(part => ({
    ...{ name, quantity: 1, isService: false },
    ...part,
  }));
}

/** From this amount on a consumer's receipt is sent whole, and names its buyer. */
const LARGE = 250_000;

const writeLine = ({ name, quantity, amount, tax, isService }: FiscalLine, at: number): [string, Content] => [
  'Item',
  [
    ['NumeroLinea', at + 1],
    ['IndicadorFacturacion', tax ? (isReduced({ amount, tax }) ? 2 : 1) : 4],
    ['NombreItem', name.slice(0, 80)],
    ['IndicadorBienoServicio', isService ? 2 : 1],
    ['CantidadItem', quantity],
    ['PrecioUnitarioItem', (amount / (quantity || 1)).toFixed(4)],
    ['MontoItem', money(amount)],
  ],
];

/** `signedAt` is written `dd-mm-yyyy hh:mm:ss`. */
export function writeEcf(ecf: Ecf, signedAt: string): string {
  const { encf, day, fechaVencimiento, fechaLimitePago, seller, buyer, total, tax, lines } = ecf;
  const { ncfModificado, modificationCode } = ecf;
  const exempt = tax ? sumOf(lines, line => (line.tax ? 0 : line.amount)) : total - tax;
  const taxed = round(total - tax - exempt);
  const reduced = lines.filter(isReduced);
  const [taxed2, tax2] = [sumOf(reduced, line => line.amount), sumOf(reduced, line => line.tax)];
  const [taxed1, tax1] = [round(taxed - taxed2), round(tax - tax2)];
  return element([
    'ECF',
    [
      [
        'Encabezado',
        [
          ['Version', '1.0'],
          [
            'IdDoc',
            [
              ['TipoeCF', kindOf(ecf)],
              ['eNCF', encf],
              ['FechaVencimientoSecuencia', fechaVencimiento],
              ['IndicadorMontoGravado', 0],
              ['TipoIngresos', '01'],
              ['TipoPago', fechaLimitePago ? 2 : 1],
              ['FechaLimitePago', fechaLimitePago],
            ],
          ],
          [
            'Emisor',
            [
              ['RNCEmisor', seller.taxId],
              ['RazonSocialEmisor', seller.name],
              ['DireccionEmisor', seller.address],
              ['FechaEmision', day],
            ],
          ],
          [
            'Comprador',
            buyer && [
              ['RNCComprador', buyer.taxId],
              ['RazonSocialComprador', buyer.name],
            ],
          ],
          [
            'Totales',
            [
              ['MontoGravadoTotal', shown(taxed)],
              ['MontoGravadoI1', shown(taxed1)],
              ['MontoGravadoI2', shown(taxed2)],
              ['MontoExento', shown(exempt)],
              ['ITBIS1', tax1 ? RATE : null],
              ['ITBIS2', tax2 ? REDUCED : null],
              ['TotalITBIS', shown(tax)],
              ['TotalITBIS1', shown(tax1)],
              ['TotalITBIS2', shown(tax2)],
              ['MontoTotal', money(total)],
            ],
          ],
        ],
      ],
      ['DetallesItems', lines.map(writeLine)],
      [
        'InformacionReferencia',
        ncfModificado
          ? [
              ['NCFModificado', ncfModificado],
              ['CodigoModificacion', modificationCode],
            ]
          : null,
      ],
      ['FechaHoraFirma', signedAt],
    ],
  ]);
}

const SHA256 = 'http://www.w3.org/2001/04/xmlenc#sha256';
const SCHEME = {
  canonicalizationAlgorithm: 'http://www.w3.org/TR/2001/REC-xml-c14n-20010315',
  signatureAlgorithm: 'http://www.w3.org/2001/04/xmldsig-more#rsa-sha256',
} as const;

/** The signed document, and the six characters by which a receipt on paper is known to belong to it. */
export function signEcf(ecf: Ecf, signedAt: string, { privateKey, certificate }: SigningKey) {
  const signer = new SignedXml({ ...SCHEME, privateKey, publicCert: certificate });
  const transforms = ['http://www.w3.org/2000/09/xmldsig#enveloped-signature'];
  signer.addReference({ xpath: '/*', transforms, digestAlgorithm: SHA256, uri: '', isEmptyUri: true });
  signer.computeSignature(writeEcf(ecf, signedAt));
  const xml = signer.getSignedXml();
  const securityCode = /<SignatureValue>\s*(.{6})/.exec(xml)![1];
  return { xml, securityCode };
}

/** Where anybody can verify a receipt. */
export function addressOfEcf(
  { encf, seller, buyer, day, total }: Pick<Ecf, 'encf' | 'day' | 'total'> & { seller: Party; buyer: Party | null },
  { signedAt, securityCode, isPractice }: { signedAt: string; securityCode: string; isPractice: boolean },
): string {
  const place = isPractice ? 'testecf' : 'ecf';
  const code = `codigoseguridad=${encodeURIComponent(securityCode)}`;
  const issuer = `rncemisor=${seller.taxId}`;
  const amount = `montototal=${money(total)}`;
  if (kindOf({ encf }) === '32' && total < LARGE)
    return `https://fc.dgii.gov.do/${place}/consultatimbrefc?${issuer}&encf=${encf}&${amount}&${code}`;
  const parts = [
    issuer,
    ...(buyer ? [`rnccomprador=${buyer.taxId}`] : []),
    `encf=${encf}`,
    `fechaemision=${day}`,
    amount,
    `fechafirma=${signedAt.replace(' ', '%20')}`,
    code,
  ];
  return `https://ecf.dgii.gov.do/${place}/consultatimbre?${parts.join('&')}`;
}

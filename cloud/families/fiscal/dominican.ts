import { getTaxReceiptAttributes } from '@/foundation/captions/fiscalAttributes';
import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { inLanguage } from '@/foundation/texts/Localization';
import { sumOf } from '@/models/amounts';
import { TaxReceiptType } from '@/models/fiscal/values';
import type { Tools } from '../../rest/call';
import type { OwnerPath, Records, Row } from '../../rest/records';
import { openKey } from './certificate';
import {
  buyerOf,
  type FiscalDocument,
  type FiscalLine,
  nameOf,
  type ReceiptFor,
  type Register,
  sellerOf,
  toldWrong,
  type Worth,
} from './document';
import { addressOfEcf, type Ecf, linesFor, signEcf } from './ecf';
import { post, UNSENT } from './outbox';
import { inSantoDomingo, isElectronic, isOnPaper, takeTaxNumber, tellOfMissing } from './ranges';

/** What the office hears of by wire, and the credit notes for receipts on paper, of which it reads in the month's report. */
export const ECF = 'ecf-documents';
/** Sales and invoices for which no number was left. */
export const OWED = 'tax-receipts-owed';

const { DO_01, DO_02, DO_04, DO_14, DO_15, DO_31, DO_32, DO_34, DO_44, DO_45 } = TaxReceiptType;

/** What a customer who was given paper gets where receipts are electronic. */
const ELECTRONIC: Partial<Record<TaxReceiptType, TaxReceiptType>> = {
  [DO_01]: DO_31,
  [DO_02]: DO_32,
  [DO_14]: DO_44,
  [DO_15]: DO_45,
};
export const electronicTypeOf = (type: TaxReceiptType | null | undefined): TaxReceiptType =>
  (type && ELECTRONIC[type]) ?? type ?? DO_32;

/** `2026-03-01` as `01-03-2026` */
const writeDominicanDay = (day: string | null | undefined) => day?.slice(0, 10).split('-').reverse().join('-');
const dayOf = (moment: Date) => writeDominicanDay(inSantoDomingo(moment))!;
const timeOf = (moment: Date) => `${dayOf(moment)} ${inSantoDomingo(moment).slice(11, 19)}`;

/** How a credit note changes a receipt. */
const CHANGES = { 1: 'Anula el NCF modificado', 3: 'Corrige montos del NCF modificado' };

/** Their numbers have no last day. */
const ENDLESS: TaxReceiptType[] = [DO_32, DO_34];

/** What was sold is sold, and gets its number as soon as there is one. Nobody may have thought of numbers of this type. */
function owe(records: Records, owner: OwnerPath, document: Pick<FiscalDocument, 'kind' | 'id'>, type: TaxReceiptType) {
  if (records.list(OWED, null, nameOf(document)).length) return;
  if (!records.list(OWED, owner).length) tellOfMissing(records, owner, type);
  records.insert(OWED, owner, nameOf(document));
}

interface Issue {
  type: TaxReceiptType;
  customerId: number | null;
  receiptFor?: ReceiptFor | null;
  total: number;
  tax: number;
  lines: FiscalLine[];
  issuedAt?: string;
  dueDate?: string | null;
  changes?: { encf: string; code: keyof typeof CHANGES };
  transactionId?: number;
}

/** Gives a receipt its number and settles what it says. Null when no number is left: the sale itself goes on. */
export function issueEcf(
  { records, owner, account }: Register,
  document: Pick<FiscalDocument, 'kind' | 'id'>,
  { type, customerId, receiptFor, total, tax, lines, issuedAt, dueDate, changes, transactionId }: Issue,
): Row | null {
  const taken = takeTaxNumber(records, owner, type);
  if (!taken) {
    owe(records, owner, document, type);
    return null;
  }
  const content: Ecf = {
    ...{ encf: taken.number, total, tax, lines },
    day: dayOf(issuedAt ? new Date(issuedAt) : new Date()),
    fechaVencimiento: ENDLESS.includes(type) ? null : (writeDominicanDay(taken.expiredAt) ?? null),
    fechaLimitePago: writeDominicanDay(dueDate) ?? null,
    seller: sellerOf(records, owner),
    buyer: receiptFor ? { taxId: receiptFor.taxId, name: receiptFor.name } : buyerOf(records, customerId),
    ncfModificado: changes?.encf ?? null,
    modificationCode: changes?.code ?? null,
  };
  const row = records.insert(ECF, owner, {
    ...{ ...nameOf(document), ...content, ...UNSENT, transactionId: transactionId ?? null, type },
    typeName: inLanguage('es', () => getTaxReceiptAttributes(type).text),
    modificationName: changes ? CHANGES[changes.code] : null,
    dgiiEnv: account.isPractice ? 'testecf' : 'ecf',
    isPractice: account.isPractice,
    createdAt: new Date().toISOString(),
  });
  post(records, owner, row);
  return row;
}

export const ecfsOf = (records: Records, document: Pick<FiscalDocument, 'kind' | 'id'>): Row[] =>
  records.list(ECF, null, nameOf(document));

/** The receipts among these that no credit note has called off. */
export const standingIn = (known: readonly Row[]) => {
  const ended = known.filter(one => one.modificationCode === 1).map(one => one.ncfModificado);
  return known.filter(({ type, encf }) => type !== DO_34 && type !== DO_04 && !ended.includes(encf));
};

/** Calls a whole receipt off. */
export const creditWhole = (register: Register, document: Pick<FiscalDocument, 'kind' | 'id'>, whole: Row) =>
  issueEcf(register, document, {
    ...{ type: DO_34, customerId: null, total: whole.total, tax: whole.tax, lines: whole.lines },
    changes: { encf: whole.encf, code: 1 },
  });

interface Receipt {
  taxReceiptSequence?: string | null;
}

/** What goes back of a receipt on paper takes a credit note, or the office would believe that all of it was earned. */
function creditOnPaper(records: Records, owner: OwnerPath, document: FiscalDocument) {
  const { taxReceipt, customerId, receiptFor, total, refunds } = document;
  const known = ecfsOf(records, document);
  for (const refund of refunds) {
    if (known.some(one => one.transactionId === refund.transactionId)) continue;
    const taken = takeTaxNumber(records, owner, DO_04);
    if (!taken) return owe(records, owner, document, DO_04);
    const code = refund.total >= total ? 1 : 3;
    const now = new Date();
    records.insert(ECF, owner, {
      ...{ ...nameOf(document), ...refund, type: DO_04, encf: taken.number, ncfModificado: taxReceipt },
      ...{ modificationCode: code, modificationName: CHANGES[code], buyer: receiptFor ?? buyerOf(records, customerId) },
      ...{ day: dayOf(now), typeName: inLanguage('es', () => getTaxReceiptAttributes(DO_04).text) },
      createdAt: now.toISOString(),
    });
  }
}

/**
 * Where receipts are on paper, a number is for whoever wants one: somebody who has asked for this one in her name, and a
 * company that is known to take them.
 */
export function numberOnPaper(records: Records, owner: OwnerPath, document: FiscalDocument): Receipt {
  const { receiptFor, customerId, isIssued, taxReceipt, total } = document;
  if (isOnPaper(taxReceipt)) creditOnPaper(records, owner, document);
  if (!isIssued || taxReceipt || total <= 0) return {};
  const isOffered = records.list('entity-options', owner)[0]?.taxReceipt === true;
  const known = isOffered && customerId ? records.get('customers', customerId)?.taxReceiptType : null;
  const type: TaxReceiptType | null = receiptFor ? (receiptFor.type ?? DO_02) : known;
  if (!type || isElectronic(type)) return {};
  const taken = takeTaxNumber(records, owner, type);
  if (!taken) {
    owe(records, owner, document, type);
    return {};
  }
  creditOnPaper(records, owner, { ...document, taxReceipt: taken.number });
  return { taxReceiptSequence: taken.number };
}

/** Where a shop's receipts are electronic, each sale gets its own, and what goes back a credit note. */
export function registerInDominicana(register: Register, document: FiscalDocument): Receipt {
  const { records } = register;
  const { customerId, receiptFor, total, tax, issuedAt, refunds } = document;
  const known = ecfsOf(records, document);
  const standing = standingIn(known);

  if (document.isCalledOff) {
    const ended = standing.map(receipt => creditWhole(register, document, receipt));
    return ended.length && ended.every(Boolean) ? { taxReceiptSequence: null } : {};
  }

  // What has come back whole was sold all the same, and gets no second receipt.
  const returned = known.filter(one => one.transactionId && one.modificationCode === 1).map(one => one.ncfModificado);
  const sold = [...standing, ...known.filter(({ encf }) => returned.includes(encf))];
  const told = (field: 'total' | 'tax') => sumOf(sold, one => one[field]);
  const [more, moreTax] = [round(total - told('total')), round(tax - told('tax'))];
  // A receipt on paper, issued by hand, says all that there is to say.
  const onPaper = isOnPaper(document.taxReceipt) ? { encf: document.taxReceipt!, total } : undefined;
  const sell = (worth: Worth, lines: FiscalLine[], issuedAt?: string) => {
    const buyer = customerId ? records.get('customers', customerId) : null;
    const type = electronicTypeOf(receiptFor ? receiptFor.type : buyer?.taxReceiptType);
    const dueDate = document.dueDate(register);
    const issued = issueEcf(register, document, { type, customerId, receiptFor, ...worth, issuedAt, dueDate, lines });
    // Some of it may have gone back before there was a number for it.
    return issued ? { ...registerInDominicana(register, document), taxReceiptSequence: issued.encf } : {};
  };
  if (document.isIssued && more > 0 && !onPaper) {
    const lines = standing.length ? linesFor('Consumo adicional', { total: more, tax: moreTax }) : document.lines();
    return sell({ total: more, tax: moreTax }, lines, issuedAt);
  }

  const receipt = standing.at(-1) ?? onPaper;
  for (const refund of receipt ? refunds : [])
    if (!known.some(one => one.transactionId === refund.transactionId))
      issueEcf(register, document, {
        ...{ type: DO_34, customerId, receiptFor, ...refund, lines: linesFor('Devolución', refund) },
        changes: { encf: receipt!.encf, code: refund.total >= receipt!.total ? 1 : 3 },
      });
  // A payment was undone and she took less in the end, or goods with other taxes for the same money.
  const wrong = document.isIssued && !onPaper ? toldWrong(standing, { total: -more, tax: -moreTax }) : [];
  for (const { sale, left } of wrong) {
    if (!creditWhole(register, document, sale)) return {};
    // Today, like its credit note: a month of which the office has read already stays as it was.
    if (left.total) return sell(left, linesFor('Consumo', left));
  }
  return wrong.length ? { taxReceiptSequence: standing.at(-wrong.length - 1)?.encf ?? null } : {};
}

/**
 * The document with its signature. It is signed when it is first wanted, on its way to the office or on paper: the till does
 * not wait for that while money is being taken.
 */
export function signed(tools: Pick<Tools, 'records' | 'vault'>, row: Row): Row {
  if (row.securityCode || !isElectronic(row.type)) return row;
  const { records } = tools;
  const owner = records.ownerOf(row.id)!;
  const key = openKey(tools, owner);
  if (!key) return row;
  const fechaFirma = timeOf(new Date());
  const { xml, securityCode } = signEcf(row as unknown as Ecf, fechaFirma, key);
  const code = { signedAt: fechaFirma, securityCode, isPractice: row.isPractice };
  const consultaUrl = addressOfEcf(row as unknown as Ecf, code);
  return records.update(row, { fechaFirma, securityCode, consultaUrl, xml, state: 'signed' });
}

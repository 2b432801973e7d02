import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { CustomerType } from '@/models/customers/Customer';
import { TaxReceiptType } from '@/models/fiscal/values';
import { Refusal } from '../../http';
import { fullNameOf } from '../../identity/people';
import type { Call } from '../../rest/call';
import type { OwnerPath, Records, Row } from '../../rest/records';

/** A sale or an invoice, as far as tax offices want to know of it. All amounts are without tips. */
export interface FiscalDocument {
  kind: 'order' | 'invoice';
  id: number;
  /** The number that it has already, as invoices do; others get one of the register's own. */
  number?: string | null;
  /** The Dominican tax receipt that it has already. */
  taxReceipt?: string | null;
  customerId: number | null;
  /** In whose name the customer has asked for the tax receipt, where that is not as the shop knows her. */
  receiptFor?: ReceiptFor | null;
  /** When the customer got it. */
  issuedAt: string;
  total: number;
  tax: number;
  /** The customer has it, as a receipt or an invoice. */
  isIssued: boolean;
  /** It holds no longer, and nobody has paid anything for it. */
  isCalledOff: boolean;
  refunds: readonly FiscalRefund[];
  /** What the office was told of the same goods when they were bought: this document stands in its place. */
  replacedRecordIds?: readonly number[];
  /** What was sold, asked for only when a document is made. */
  lines(): FiscalLine[];
  /** Until when it is to be paid, where that was not at once. */
  dueDate(shop: Pick<Register, 'records' | 'owner'>): string | null | undefined;
}

export interface FiscalRefund {
  transactionId: number;
  total: number;
  tax: number;
}

/** What the office counts of a sale. */
export interface Worth {
  total: number;
  tax: number;
}

/** Refunds and visits round their share of a tax each by itself: that is no reason for another document. */
const ROUNDED = 0.05;

/**
 * Which of these sales were told wrong when all of them together come to so much less, the last first, and what is left of
 * each. What is left gets a document of its own: a receipt names one, and says the same amount.
 */
export function toldWrong(sales: readonly Row[], { total, tax }: Worth): { sale: Row; left: Worth }[] {
  const sale = sales.at(-1);
  if (!sale || (!total && Math.abs(tax) <= ROUNDED)) return [];
  const left = { total: round(sale.total - total), tax: round(sale.tax - tax) };
  if (left.total >= 0) return [{ sale, left }];
  const more = { total: -left.total, tax: -left.tax };
  return [{ sale, left: { total: 0, tax: 0 } }, ...toldWrong(sales.slice(0, -1), more)];
}

export interface FiscalLine {
  name: string;
  quantity: number;
  /** Of all of it, without tax. */
  amount: number;
  tax: number;
  isService: boolean;
}

/** Where something is written down about a document. */
export interface Register {
  records: Records;
  owner: OwnerPath;
  /** How the shop is known to its tax office. */
  account: Row;
}

const ACCOUNTS = 'tax-accounts';

/**
 * The tax office that a shop is connected with. None is reached from here but the practice office, and that one serves
 * shops that were marked for practice when they were opened.
 */
export const taxAccountOf = (records: Records, owner: OwnerPath): Row | null =>
  records.list(ACCOUNTS, owner).find(({ isPractice }) => isPractice) ?? null;

export const notConnected = () => new Refusal(501, 'tax_office/not_connected', 'The tax office is not connected here');

/** Nobody sends electronic receipts without the office. */
export function requireOffice(records: Records, owner: OwnerPath) {
  if (taxAccountOf(records, owner)) return;
  throw new Refusal(501, 'tax_receipt/paper_only', 'Without the tax office receipts are on paper');
}

/** How far a shop has come with its tax office, connected or not. */
export const accountOf = (records: Records, owner: OwnerPath): Row | null => records.list(ACCOUNTS, owner)[0] ?? null;

/** Who sells, once the tax office knows her: that holds before what was typed about the business. */
export function registeredAs(records: Records, owner: OwnerPath): { taxId?: string; legalName?: string } {
  const account = accountOf(records, owner);
  const { taxId, legalName }: Partial<Row> = account?.activationStatus === 'active' ? account : {};
  return { ...(taxId && { taxId }), ...(legalName && { legalName }) };
}

export const openAccount = (records: Records, owner: OwnerPath, fields: object) =>
  records.insert(ACCOUNTS, owner, { ...fields, createdAt: new Date().toISOString() });

/** Marks a new shop for practice: from now on the practice office hears of what it sells. */
export const openPractice = (records: Records, owner: OwnerPath, country: 'es' | 'do', fields: object = {}) =>
  openAccount(records, owner, { country, isPractice: true, activationStatus: 'active', ...fields });

/** Documents name their records by their own kind. */
export const nameOf = ({
  kind,
  id,
}: Pick<FiscalDocument, 'kind' | 'id'>): { orderId: number } | { invoiceId: number } =>
  kind === 'order' ? { orderId: id } : { invoiceId: id };

/** Everything else about the number of a taxpayer is for the office to judge. */
export const cleanTaxId = (taxId: unknown): string | null =>
  String(taxId ?? '')
    .replace(/[\s.-]/g, '')
    .toUpperCase() || null;

export interface Party {
  taxId: string | null;
  name: string | null;
}
export interface ReceiptFor extends Party {
  type: TaxReceiptType | null;
}

/** Only Dominican businesses give their customers numbered tax receipts. */
export const givesTaxReceipts = (records: Records, owner: OwnerPath): boolean => {
  const [kind, id] = owner.split('/');
  return records.get(kind, Number(id))?.businessDetail?.address?.country?.isoCode2 === 'do';
};

/** What somebody has said in her account about her tax receipts. */
export function receiptForCaller({ records, caller }: Call, owner: OwnerPath): ReceiptFor | null {
  if (!givesTaxReceipts(records, owner)) return null;
  const [profile] = records.list('tax-profiles', `users/${caller.user.id}`);
  const taxId = cleanTaxId(profile?.taxId);
  if (!taxId) throw new Refusal(409, 'tax_receipt/profile_missing', 'Say first in whose name the tax receipt is');
  const usual = profile.type === CustomerType.BUSINESS ? TaxReceiptType.DO_01 : null;
  return { taxId, name: profile.fullName ?? null, type: profile.taxReceiptType ?? usual };
}

export function sellerOf(records: Records, owner: OwnerPath): Party & { address: string | null } {
  const [kind, id] = owner.split('/');
  const account = records.get(kind, Number(id));
  const detail = account?.businessDetail ?? account?.userDetail;
  const { taxId, address }: Row = { ...detail, ...registeredAs(records, owner) };
  const name = account?.name ?? fullNameOf(account);
  return { taxId: cleanTaxId(taxId), name: name || null, address: address?.formatted ?? null };
}

export function buyerOf(records: Records, customerId: number | null): Party | null {
  const customer = customerId ? records.get('customers', customerId) : null;
  const taxId = cleanTaxId(customer?.taxId);
  return customer && taxId ? { taxId, name: customer.fullName ?? null } : null;
}

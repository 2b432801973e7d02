import { toAmount } from '@/models/amounts';
import { readDiscount, taxesInForce } from '@/models/orders/saleTerms';
import type { Sale } from '@/models/orders/saleTotals';
import type { OwnerPath, Records, Row } from '../../rest/records';
import { applyMembership } from '../subscriptions/uses';
import { discountsOf } from './discounts';
import { SaleReader } from './SaleReader';

type Fields = Record<string, any>;

/** An order as a device sends it, beside what is already known of it. */
export interface OrderDraft {
  record: Fields;
  /** The saved order that is being edited: what was agreed then still holds. */
  saved: { order: Row; services: Row[] } | null;
  /** The user who orders for herself, at the prices of the house. Staff may set prices and discounts. */
  customerId: number | null;
}

/** The lines of an order in the sequence in which they are totalled: products, then what appointments hold. */
interface ReadSale {
  sale: Sale;
  products: Fields[];
  services: Fields[];
  relatedDiscounts: Fields[];
  /** What the buyer's membership gives. */
  membershipUses: Fields[];
}

/** Taxes that something names, as far as they are in force. */
export const taxesNamed = (records: Records, owner: OwnerPath, ids: number[] = []) =>
  taxesInForce(records.list('taxes', owner), {}).ofItem(ids);

/** The discount for paying in cash, when the account gives one. */
export function cashProgramme(
  records: Records,
  owner: OwnerPath,
): { setting: Row; catalogHasCardPrices: boolean } | null {
  const [options] = records.list('entity-options', owner);
  const [setting] = records.list('cash-discount-settings', owner);
  if (options?.cashDiscount !== true || !(toAmount(setting?.rate) > 0)) return null;
  return { setting: { ...setting, enabled: true }, catalogHasCardPrices: options.creditCardPriceIncluded === true };
}

export function readSale(records: Records, owner: OwnerPath, draft: OrderDraft): ReadSale {
  const { record, saved } = draft;
  const options = records.list('entity-options', owner)[0] ?? {};
  const programme = cashProgramme(records, owner);
  const reader = new SaleReader(records, owner, draft);
  const products = (record.products ?? []).map(reader.readProduct);
  const services = (record.services ?? []).map(reader.readService);
  const { lines, taxes } = reader;
  const reducible = lines.filter(({ isCredit }) => !isCredit);
  const membership = applyMembership(records, owner, draft, reducible);
  const applied = discountsOf(records, owner, draft, reducible);
  return {
    sale: {
      lines,
      carried: saved?.order.carriedTax,
      discounts: applied.map(({ terms, keys }) => ({ ...readDiscount(terms), keys })),
      orderTaxes: taxes.ofOrder,
      taxIncluded: options.taxSaleIncluded === true,
      roundsLines: options.roundsLines === true,
      cashDiscount: programme && {
        rate: toAmount(programme.setting.rate),
        catalogHasCardPrices: programme.catalogHasCardPrices,
        isOffered: saved?.order.cashDiscountRefused !== true,
      },
    },
    products,
    services,
    relatedDiscounts: [...membership.entries, ...applied.map(({ entry }) => entry)],
    membershipUses: membership.uses,
  };
}

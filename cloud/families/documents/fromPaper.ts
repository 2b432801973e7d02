import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { isSameAmount, sumOf } from '@/models/amounts';
import { readSupplierBill, type SupplierBill } from '../../papers/supplierBill';
import type { SupplierLine } from '../../papers/supplierLines';
import type { Call } from '../../rest/call';
import { countryAt } from '../../rest/country';
import { readCells } from '../inventory/fromFile';

/** What the photo or PDF says that was sent, with its days written as in the country of the shop. */
export async function readPaper(call: Call): Promise<{ bill: SupplierBill; country?: string }> {
  const country = countryAt(call.records, call.owner)?.isoCode2;
  return { country, bill: readSupplierBill(await readCells(call), country === 'us') };
}

/** The taxes of the whole bill, where its lines and its end agree on them. */
export function taxesOf({ records, owner }: Call, { tax, total, lines }: SupplierBill) {
  const sum = sumOf(lines, costOf);
  if (!tax || !total || !(sum > 0)) return {};
  const taxIncluded = isSameAmount(sum, total);
  if (!taxIncluded && !isSameAmount(sum + tax, total)) return {};
  const rate = Number((tax / (total - tax)).toFixed(3));
  const known = records
    .list('taxes', owner)
    .find(one => one.category !== 'fee' && isSameAmount(one.rate * 100, rate * 100));
  const taxDetails = [{ id: known?.id ?? null, name: known?.name ?? '', rate: known?.rate ?? rate, fixed: 0 }];
  return { taxIncluded, taxDetails, taxRate: taxDetails[0].rate };
}

/** As it is written, else worked out. */
export const costOf = ({ quantity, price, total }: SupplierLine) => total ?? round(quantity * (price ?? 0));

import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { isSameAmount, sumOf } from '@/models/amounts';
import { readSupplierBill, type SupplierBill } from '../../papers/supplierBill';
import type { SupplierLine } from '../../papers/supplierLines';
import type { Call } from '../../rest/call';
import { countryAt } from '../../rest/country';
import type { Row } from '../../rest/records';
import { readCells } from '../inventory/fromFile';

/** What the photo or PDF says that was sent, with its days written as in the country of the shop. */
export async function readPaper(call: Call): Promise<{ bill: SupplierBill; country?: string }> {
  const country = countryAt(call.records, call.owner)?.isoCode2;
  return { country, bill: readSupplierBill(await readCells(call), country === 'us') };
}

/** The taxes of a line, where all lines and the end of the bill agree on them: its own, if it says so. */
export function taxesOf({ records, owner }: Call, { tax, total, lines }: SupplierBill) {
  const sum = sumOf(lines, costOf);
  const taxIncluded = isSameAmount(sum, total ?? 0);
  if (!tax || !total || !(sum > 0) || !(taxIncluded || isSameAmount(sum + tax, total))) return () => ({});
  const taxes = records.list('taxes', owner).filter(({ category }) => category !== 'fee');
  const isEach = isSameAmount(
    sumOf(lines, line => line.tax ?? 0),
    tax,
  );
  return (line: SupplierLine) => {
    const [charged, cost] = isEach ? [line.tax ?? 0, costOf(line)] : [tax, sum];
    const net = taxIncluded ? cost - charged : cost;
    if (!charged || !(net > 0)) return { taxIncluded, taxDetails: [], taxRate: 0 };
    const missOf = ({ rate }: Row) => Math.abs(rate * net - charged);
    const [known] = taxes.filter(one => isSameAmount(missOf(one), 0)).sort((one, other) => missOf(one) - missOf(other));
    const plain = Number((charged / net).toFixed(3));
    const rate = known?.rate ?? (isSameAmount(plain * net, charged) ? plain : charged / net);
    return {
      taxIncluded,
      taxDetails: [{ id: known?.id ?? null, name: known?.name ?? '', rate, fixed: 0 }],
      taxRate: rate,
    };
  };
}

/** As it is written, else worked out. Some papers write it with the tax that stands beside it. */
export function costOf({ quantity, price, total, tax }: SupplierLine) {
  const cost = round(quantity * (price ?? 0));
  return total === null || (tax && isSameAmount(cost + tax, total)) ? cost : total;
}

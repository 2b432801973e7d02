/*
 * Adds up tips and commissions by currency, over a whole list or day by day. The daily version
 * sorts transfers into days first and then runs each day through the overall one, so both count
 * alike.
 */
import { writeDay } from '@/foundation/format/readDate';
import { inShop } from '@/foundation/format/shopDays';
import { sumOf, toAmount } from '../amounts';
import type { Currency } from '../places/Currency';
import { type TransactionTransfer, TransferType } from './TransactionTransfer';

interface TransferTotals {
  currency: Currency | null;
  tips: number;
  commissions: number;
  total: number;
}

/** What somebody gets beside her wage, for each currency. Sales are no part of it. */
export function totalsOf(transfers: readonly TransactionTransfer[]): TransferTotals[] {
  // Currencies keep the order in which they first appear. Sales count here too, so a currency with
  // nothing but sales still gets a row, with zeros.
  const currencies = [...new Set(transfers.map(({ currency }) => currency))];
  return currencies.map(currency => {
    const sum = (wanted: TransferType) =>
      sumOf(
        transfers.filter(one => one.currency === currency && one.type === wanted),
        ({ amount }) => amount,
      );
    const [tips, commissions] = [sum(TransferType.TIP), sum(TransferType.COMMISSION)];
    return { currency, tips, commissions, total: sumOf([tips, commissions], toAmount) };
  });
}

/** The same for each day of the shop, the first one first. */
export function totalsByDay(transfers: readonly TransactionTransfer[]) {
  const days = new Map<string, TransactionTransfer[]>();
  for (const transfer of transfers) {
    // A transfer for which no day can be written goes under the empty key, which sorts before the
    // others.
    const day = writeDay(inShop(transfer.createdAt)) ?? '';
    days.set(day, [...(days.get(day) ?? []), transfer]);
  }
  return [...days]
    .sort(([one], [other]) => one.localeCompare(other))
    .flatMap(([, ofDay]) => totalsOf(ofDay).map(totals => ({ date: inShop(ofDay[0].createdAt), ...totals })));
}

import { textsOf } from '@/foundation/texts/Localization';
import { raffle } from '@/foundation/texts/raffles/raffle';
import { toAmount } from '@/models/amounts';
import type { OrderProduct } from '@/models/orders/OrderProduct';
import { type Item, ItemType } from './Item';

const texts = textsOf(raffle);

export type RaffleConfig = NonNullable<Item['raffleConfig']>;

/** The settings of a raffle as a record that the caller may change and store back. */
export const parseRaffleConfig = (config: RaffleConfig | string | null | undefined): RaffleConfig => {
  if (typeof config !== 'string') return { ...config };
  try {
    return { ...JSON.parse(config) };
  } catch {
    return {};
  }
};

/** Entries that can still be sold; a raffle without a number of them never sells out. */
export const raffleRemaining = ({ initialQuantity }: RaffleConfig, generated: number | null): number =>
  initialQuantity == null ? Number.POSITIVE_INFINITY : Math.max(0, toAmount(initialQuantity) - toAmount(generated));

/**
 * Why a cart's raffle entries cannot be sold, as far as the device can tell. Their period and what one customer may buy
 * are the server's to judge.
 */
export function raffleCartError(lines: readonly OrderProduct[]): string | null {
  const wanted = new Map<Item, number>();
  for (const line of lines) {
    const { type, item, quantity } = line;
    if (type !== ItemType.RAFFLE || !item) continue;
    if (!Number.isInteger(Number(quantity)) || Number(quantity) < 1) return texts.raffle_quantity_invalid;
    const known = [...wanted.keys()].find(other => other.id === item.id) ?? item;
    // A saved order has its entries already.
    const more = Number(quantity) - line.getRaffleTicketLabels().length;
    wanted.set(known, (wanted.get(known) ?? 0) + more);
  }
  const isSoldOut = ([item, quantity]: [Item, number]) =>
    quantity > raffleRemaining(parseRaffleConfig(item.raffleConfig), item.raffleEntriesGenerated);
  return [...wanted].some(isSoldOut) ? texts.raffle_sold_out : null;
}
